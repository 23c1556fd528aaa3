#pragma once

#include "TessagramPro/Typing/CoupledEdits.h"

// Each offers the present geometry in the edit bar and tells whether the user has accepted. The result is
// always written: after a cancel, and when nothing was typed, it is exactly what was offered.

/// At the typed distance from a, towards b.
bool EditLengthPts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result);
/// At the typed angle from a, as far away as b.
bool EditAnglePts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result);

// What is drawn leads to where the pointer is, if it was typed without a sign. A size, an offset or an angle
// with one, and each in an entry that began at typed coordinates, leads the way that it says.

/// Length and angle. From the middle, the values are those of the whole line of which a is the middle. The
/// pointer is at b, unless another place is given.
bool EditTwoPoints(FernEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result,
                   std::optional<TGPoint> pointer = {});
/// The same with the deltas.
bool EditTwoLinePoints(FernTwoPtEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result,
                       std::optional<TGPoint> pointer = {});
/// A copy of the line that keeps its middle, or its start.
bool EditLine(FernEdit& edit, bool centred, const TGObject& line, TGPoint pointer, TGObject& result);

/// How far the point lies from the start, along a direction of length 1. Square to that it stays where it is.
bool EditWay(FernEdit& edit, TGPoint start, TGPoint direction, TGPoint& point);
/// How far it lies off the line from a to b: the typed way is to the right, as seen from a.
bool EditHeight(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& point);

/// From the anchor to the corner, or round the anchor.
bool EditRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGRect& result);
bool EditRectInfoPlusAreaPerimeter(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                   TGRect& result);
/// Two opposite corners of that rectangle, the second on the side of `corner`. What is typed counts along the
/// axes, unless another way is given.
bool EditRectPts(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGPoint& first,
                 TGPoint& second, TGPoint typedWay = {});
