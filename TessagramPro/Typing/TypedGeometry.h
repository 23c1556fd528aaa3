#pragma once

#include "TessagramPro/Typing/CoupledEdits.h"

// Each offers the present geometry in the edit bar and tells whether the user has accepted. The result is
// always written: after a cancel, and when nothing was typed, it is exactly what was offered.

/// At the typed distance from a, towards b.
bool EditLengthPts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result);
/// At the typed angle from a, as far away as b.
bool EditAnglePts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result);
/// Length and angle. From the middle, the values are those of the whole line of which a is the middle.
bool EditTwoPoints(FernEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result);
/// The same with the deltas.
bool EditTwoLinePoints(FernTwoPtEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result);
/// The line's new end.
bool EditLengthToEndPt(FernTwoPtEdit& edit, const TGObject& line, TGPoint& result);
/// A copy of the line that keeps its middle, or its start.
bool EditLine(FernEdit& edit, bool centred, const TGObject& line, TGObject& result);

/// From the anchor towards the corner, or round the anchor. A negative size goes the other way.
bool EditRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGRect& result);
bool EditRectInfoPlusAreaPerimeter(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                   TGRect& result);
/// Two opposite corners of that rectangle, the second on the side of `corner`. In an entry that began at
/// typed coordinates it lies the typed way, which is that of the axes unless another is given.
bool EditRectPts(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGPoint& first,
                 TGPoint& second, TGPoint typedWay = {});
