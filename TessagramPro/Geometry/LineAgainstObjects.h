#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

// Tests whether a segment a–b crosses objects, and extends it to the edges of the drawing.

/// Tests the outline of shapes, the frame of bitmaps and the members of groups. For symbols, hatches,
/// pictures and text, tests the bounds.
bool LineCrossesObj(TGPoint a, TGPoint b, const TGObject& object);
bool LineCrossesLine(TGPoint a, TGPoint b, const TGObject& line);
bool LineCrossesPoly(TGPoint a, TGPoint b, const TGObject& polygon);
/// Tests only the bounds, for any kind of object.
bool LineCrossesAnyObj(TGPoint a, TGPoint b, const TGObject& object);
/// Whether the segment meets a line, arc, polygon or curve in exactly one point.
bool GotPtOnObj(TGPoint a, TGPoint b, const TGObject& object, TGPoint& at);

/// Finds where the infinite line p1–p2 crosses the segment p3–p4.
bool GoodIntersection(TGPoint p1, TGPoint p2, TGPoint p3, TGPoint p4, TGPoint& out);
/// Moves both points along their line to the edges of the drawing. Returns false and does not change them if
/// the line does not cross the drawing.
bool SetOurGuideLine(const TGPtr<TGDB>& db, TGPoint& a, TGPoint& b);
/// Called for one point after the other: `first` becomes the first of them, `second` the latest.
void ConsiderE(TGPoint point, TGPoint& first, TGPoint& second, bool& haveFirst, bool& haveSecond);
/// Moves p onto the line a–b if that line is horizontal or vertical or, with `slanted`, if it is neither.
void ConstrainHOrV(bool slanted, TGPoint a, TGPoint b, TGPoint& p);
