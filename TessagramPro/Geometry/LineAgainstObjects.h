#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGObject;

// How the segment a–b that a tool draws meets the objects and the page.

/// Shapes by their outline, bitmaps by their frame, groups by their members; symbols, hatches, pictures and
/// texts by their bounds.
bool LineCrossesObj(TGPoint a, TGPoint b, const TGObject& object);
bool LineCrossesLine(TGPoint a, TGPoint b, const TGObject& line);
bool LineCrossesPoly(TGPoint a, TGPoint b, const TGObject& polygon);
/// By the bounds, whatever the kind.
bool LineCrossesAnyObj(TGPoint a, TGPoint b, const TGObject& object);
/// Whether it meets a line, arc, polygon or curve in exactly one point.
bool GotPtOnObj(TGPoint a, TGPoint b, const TGObject& object, TGPoint& at);

/// Where the endless line p1–p2 crosses the segment p3–p4.
bool GoodIntersection(TGPoint p1, TGPoint p2, TGPoint p3, TGPoint p4, TGPoint& out);
/// Moves both points along their line to the edges of the drawing. False, and they stay, when the line passes
/// it by.
bool SetOurGuideLine(const TGPtr<TGDB>& db, TGPoint& a, TGPoint& b);
/// Of the points that it is given one after the other, keeps the first and the last.
void ConsiderE(TGPoint point, TGPoint& first, TGPoint& second, bool& haveFirst, bool& haveSecond);
/// Moves p onto the line a–b when that is level or upright; with `slanted`, when it is neither.
void ConstrainHOrV(bool slanted, TGPoint a, TGPoint b, TGPoint& p);
