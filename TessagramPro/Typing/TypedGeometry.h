#pragma once

#include "TessagramPro/Typing/CoupledEdits.h"

// Each of these shows the current geometry in the edit bar, and returns whether the user has accepted. The
// result is always set. If the user cancels or types nothing, it is exactly the current geometry.

/// Finds the point at the typed distance from a, toward b.
bool EditLengthPts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result);
/// If only the length was typed, and a Shift-click has accepted it, constrains the angle.
void ConstrainTypedLength(const FernEdit& edit, TGPoint start, TGPoint& end);
/// Finds the point at the typed angle from a, at the same distance as b.
bool EditAnglePts(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& result);

// A value that is typed without a sign leads to the side of the pointer. A size, an offset or an angle with a
// sign, and every value in an entry that began at typed coordinates, leads in its own direction.

/// Edits length and angle. With `fromMiddle`, these are the values of the whole line, of which a is the
/// center. The pointer is at b, unless `pointer` is given.
bool EditTwoPoints(FernEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result,
                   std::optional<TGPoint> pointer = {});
/// Also edits the deltas.
bool EditTwoLinePoints(FernTwoPtEdit& edit, TGPoint a, TGPoint b, bool fromMiddle, TGPoint& result,
                       std::optional<TGPoint> pointer = {});
/// Returns a copy of the line that keeps its center if `centred` is true, otherwise its start.
bool EditLine(FernEdit& edit, bool centred, const TGObject& line, TGPoint pointer, TGObject& result);

/// Edits the distance of the point from the start, along a direction of length 1. The point only moves in
/// this direction.
bool EditWay(FernEdit& edit, TGPoint start, TGPoint direction, TGPoint& point);
/// Edits the distance of the point from the line a–b. A typed distance leads to the right, as seen from a
/// toward b.
bool EditHeight(FernEdit& edit, TGPoint a, TGPoint b, TGPoint& point);

/// Edits the size of a rectangle from the anchor to the corner or, with `fromCentre`, around the anchor.
bool EditRectInfo(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGRect& result);
bool EditRectInfoPlusAreaPerimeter(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre,
                                   TGRect& result);
/// Finds two opposite corners of that rectangle, the second on the side of `corner`. A typed size leads along
/// the axes, unless `typedWay` gives another direction. One typed size and a Shift-click make a square.
bool EditRectPts(FernEdit& edit, TGPoint anchor, TGPoint corner, bool fromCentre, TGPoint& first,
                 TGPoint& second, TGPoint typedWay = {});
