#pragma once

#include "TessagramPro/Tools/Corners/PickTwoDraw.h"
#include "Tessagramdb/Object/TGObject.h"

// Functions for the objects that the corner tools work on.

/// Trims or extends a line to `cut`, a point on it at which the new corner starts. Keeps the part that leads
/// away from `corner`: an empty object if `cut` is the line's far end. Returns false if it is beyond that.
bool CutAtCorner(TGPoint cut, TGPoint corner, TGObject& line);

/// Returns the list for a new object between the two picks: the list of both, if they are in the same one, or
/// else the current layer.
TGObjectList ListForBoth(TGPtr<TGDB> db, const CornerPick& first, const CornerPick& second);
/// Replaces the picked object and keeps its selection, in the undo step that the caller has opened. An empty
/// piece deletes it. Does nothing if the object may not be changed.
void ReplacePicked(TGPtr<TGDB> db, const CornerPick& pick, TGObject piece);

/// The corner between two clicked sides, and the far end of each. The cuts between the outlines of a region
/// don't count as sides.
struct ClickedCorner
{
    size_t outline; ///< index in the result of OutlinesWithoutCuts
    long index;     ///< index of the corner in the outline's points
    TGPoint corner;
    TGPoint firstEnd;
    TGPoint secondEnd;
    bool backwards; ///< the second side comes before the first
};
std::optional<ClickedCorner> GoodOnePoly(TGPtr<TGDB> db, const TGObject& polygon, TGPoint firstClick,
                                         TGPoint secondClick);
