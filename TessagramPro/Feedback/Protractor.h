#pragma once

#include "QuorCommon/TGLine.h"

#include <functional>

class TGObject;
class TGStrokeworks;

// The protractor of the tools that measure or draw an angle, and the marks of a line that has snapped at a
// right angle or as a tangent. All keep their size on screen.

/// Carries what a tool works out in its own plane to where it is shown. By default nothing moves.
struct ToolPlane
{
    std::function<void(TGPoint&)> mapPoint = [](TGPoint&) {};
    std::function<void(TGObject&)> mapObject = [](TGObject&) {};
};

/// At the line's first point: a small corner, and a dash along the line.
void DrawPerpSnapMark(TGStrokeworks* env, const TGLine& line, const ToolPlane& plane = {});
void DrawTangSnapMark(TGStrokeworks* env, const TGLine& line, const ToolPlane& plane = {});

/// From the arm's point over the sweep of the arc, with a tick for each degree. It shrinks so as to stay
/// clear of a pointer that comes near or inside.
void DrawProtractor(TGStrokeworks* env, const TGPoint& center, TGPoint arm, const TGPoint& pointer,
                    const TGObject& arc, const ToolPlane& plane = {});

// Its pieces. Lengths are drawing units, the width of a tick is measured on screen.

/// These two show arcs and Beziers only.
void FrameObjectAsGuide(TGStrokeworks* env, const TGObject& object, const ToolPlane& plane = {});
void DrawBackgroundBand(TGStrokeworks* env, const TGObject& object);
/// The band, outside the arc.
void DrawProtractorBackground(TGStrokeworks* env, const TGObject& arc, double width,
                              const ToolPlane& plane = {});
void CalcProtractorTickLengths(double zoom, double& longLength, double& shortLength);
/// In the surface's colour.
void DrawTickMark(TGStrokeworks* env, TGPoint from, TGPoint to, double width, const ToolPlane& plane = {});
/// The sweep is in degrees, counterclockwise.
void DrawProtractorTicks(TGStrokeworks* env, double longLength, double shortLength, const TGPoint& center,
                         const TGPoint& start, double sweep, const ToolPlane& plane = {});
