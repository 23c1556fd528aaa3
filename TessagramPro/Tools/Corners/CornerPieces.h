#pragma once

#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/Object/TGObject.h"

// What the corner tools do with the objects that they work between.

/// Ends a line at a point of it, where the corner begins, and keeps the side that leads away from it; a line
/// that stops short is lengthened. False when the point lies beyond the line's far end.
bool CutAtCorner(TGPoint cut, TGPoint corner, TGObject& line);

/// For what is made between the two: beside them, if they lie together, or else in the current layer.
TGObjectList ListForBoth(TGPtr<TGDB> db, const CornerPick& first, const CornerPick& second);
/// As selected as it was, in the undo step that the caller has opened. What may not change stays.
void ReplacePicked(TGPtr<TGDB> db, const CornerPick& pick, TGObject piece);

/// Two clicked sides that meet: the corner and the far end of each. The cuts of a region are no sides.
struct ClickedCorner
{
    size_t outline; ///< among those of OutlinesWithoutCuts
    long index;     ///< of the corner among the outline's points
    TGPoint corner;
    TGPoint firstEnd;
    TGPoint secondEnd;
    bool backwards; ///< the second side comes before the first
};
std::optional<ClickedCorner> GoodOnePoly(TGPtr<TGDB> db, const TGObject& polygon, TGPoint firstClick,
                                         TGPoint secondClick);
