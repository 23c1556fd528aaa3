#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"

class FernBuffer;

// Small marks and thin lines for tools, which keep their size on screen at any zoom. Functions with a
// FernBuffer draw a complete frame.

/// The star that shows where a point was snapped, in the snap color with a white halo.
void DrawExplodePt(const FeedbackTarget& target, const TGPoint& point);
void DrawExplodePt(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point);
void DrawExplodeWorldPt(const FeedbackTarget& target, const TGPoint& point);
void ExplodePt(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& point);
/// Draws all halos first, so that none covers another star.
void ExplodePts(const FeedbackTarget& target, std::span<const TGPoint> points);
void ExplodePts(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void ExplodePts(TGPtr<TGDB> db, TGStrokeworks* env, const TGPolygonRef& points);
void ExplodePts(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);
/// Without points, the previous frame stays.
void ExplodePts(TGPtr<TGDB> db, FernBuffer& buffer, const TGPolygonRef& points);
/// Draws only the star, with the current pen or with the given one.
void DrawOneExplodeWorldPt(TGStrokeworks* env, const TGPoint& point);
void DrawOneExplodeWorldPt(const FeedbackTarget& target, const TGPoint& point, double width,
                           const Platform::Color& color);

/// Draws a small plus with the current pen.
void DrawPoint(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point);

// Thin lines, in the given color or that of the current pen, in the color of guide lines, or in gray.

void DrawScreenLine(const FeedbackTarget& target, const TGLine& line, const Platform::Color& color);
void DrawScreenLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void DrawScreenLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);
void DrawScreenGuideLine(const FeedbackTarget& target, const TGLine& line);
void DrawScreenGuideLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void DrawScreenGuideLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);
void DrawGrayScreenLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void DrawGrayScreenLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);

/// Uses the width of the current pen, and sets its color to that of guide lines.
void DrawWorldGuideLine(TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
/// Draws an infinite line through a line object, across the whole drawing.
void DrawColorGuideLine(const FeedbackTarget& target, const Platform::Color& color, const TGObject& line);
void FrameGuideLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& line);
/// A thin black line on a yellow band.
void YellowHiliteLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
/// Draws gray radii to the ends of an unrotated arc.
void FrameArcStartEndLines(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& arc);
