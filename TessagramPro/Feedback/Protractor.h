#pragma once

#include "QuorCommon/TGLine.h"

#include <functional>

class TGObject;
class TGStrokeworks;

// The protractor of tools that measure or draw an angle, and the marks of a line that has snapped
// perpendicular or tangent to something. All keep their size on screen.

/// For a tool that works in a plane of its own: maps points and objects from there to the drawing. By
/// default, nothing moves.
struct ToolPlane
{
    std::function<void(TGPoint&)> mapPoint = [](TGPoint&) {};
    std::function<void(TGObject&)> mapObject = [](TGObject&) {};
};

/// Draws a small corner at the line's first point, or a dash along the line.
void DrawPerpSnapMark(TGStrokeworks* env, const TGLine& line, const ToolPlane& plane = {});
void DrawTangSnapMark(TGStrokeworks* env, const TGLine& line, const ToolPlane& plane = {});

/// Draws the protractor from the arm's point over the sweep of the arc, with a tick for each degree. It
/// becomes smaller if the pointer comes near or inside, so that the two do not overlap.
void DrawProtractor(TGStrokeworks* env, const TGPoint& center, TGPoint arm, const TGPoint& pointer,
                    const TGObject& arc, const ToolPlane& plane = {});

// The parts of the protractor. Lengths are in drawing units, but the width of a tick is measured on screen.

/// These two only draw arcs and Beziers.
void FrameObjectAsGuide(TGStrokeworks* env, const TGObject& object, const ToolPlane& plane = {});
void DrawBackgroundBand(TGStrokeworks* env, const TGObject& object);
/// Draws the band outside the arc.
void DrawProtractorBackground(TGStrokeworks* env, const TGObject& arc, double width,
                              const ToolPlane& plane = {});
void CalcProtractorTickLengths(double zoom, double& longLength, double& shortLength);
/// Uses the current color.
void DrawTickMark(TGStrokeworks* env, TGPoint from, TGPoint to, double width, const ToolPlane& plane = {});
/// The sweep is in degrees, counterclockwise.
void DrawProtractorTicks(TGStrokeworks* env, double longLength, double shortLength, const TGPoint& center,
                         const TGPoint& start, double sweep, const ToolPlane& plane = {});
