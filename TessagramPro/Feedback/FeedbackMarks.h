#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"

class FernBuffer;

// The small marks and thin lines of tools, of one size on screen at any zoom. What takes a FernBuffer is one
// whole frame of it.

/// The star that shows where a point was snapped, in the snap colour on a white halo.
void DrawExplodePt(const FeedbackTarget& target, const TGPoint& point);
void DrawExplodePt(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point);
void DrawExplodeWorldPt(const FeedbackTarget& target, const TGPoint& point);
void ExplodePt(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& point);
/// No halo covers a neighbour's star.
void ExplodePts(const FeedbackTarget& target, std::span<const TGPoint> points);
void ExplodePts(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void ExplodePts(TGPtr<TGDB> db, TGStrokeworks* env, const TGPolygonRef& points);
void ExplodePts(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);
/// Without points the frame of before stays.
void ExplodePts(TGPtr<TGDB> db, FernBuffer& buffer, const TGPolygonRef& points);
/// The bare star, in the surface's pen or in a given one.
void DrawOneExplodeWorldPt(TGStrokeworks* env, const TGPoint& point);
void DrawOneExplodeWorldPt(const FeedbackTarget& target, const TGPoint& point, double width,
                           const Platform::Color& color);

/// A small plus in the surface's pen.
void DrawPoint(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point);

// Fine lines: in a given colour or the surface's, in that of guide lines, in grey.

void DrawScreenLine(const FeedbackTarget& target, const TGLine& line, const Platform::Color& color);
void DrawScreenLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void DrawScreenLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);
void DrawScreenGuideLine(const FeedbackTarget& target, const TGLine& line);
void DrawScreenGuideLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void DrawScreenGuideLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);
void DrawGrayScreenLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
void DrawGrayScreenLine(TGPtr<TGDB> db, FernBuffer& buffer, const TGPoint& a, const TGPoint& b);

/// As wide as the surface's pen, which keeps the colour of guide lines afterwards.
void DrawWorldGuideLine(TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
/// Through a line object and across the whole drawing.
void DrawColorGuideLine(const FeedbackTarget& target, const Platform::Color& color, const TGObject& line);
void FrameGuideLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& line);
/// A thin black line on a yellow band.
void YellowHiliteLine(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& a, const TGPoint& b);
/// Grey radii to the ends of an upright arc.
void FrameArcStartEndLines(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& arc);
