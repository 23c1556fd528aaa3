/*
 * Holds the steps that turn two picks at a corner into changed objects: finding the corner of a
 * shape, trimming a line, choosing the list for the new object, and swapping the old object for
 * its new piece. CutAtCorner and GoodOnePoly work on the objects they are given and leave the
 * drawing alone; only ReplacePicked changes it.
 */
#include "TessagramPro/Tools/Corners/CornerPieces.h"

#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <limits>

bool CutAtCorner(TGPoint cut, TGPoint corner, TGObject& line)
{
    constexpr double kNothingLeft = 1e-6;
    TGPoint start, end;
    line.GetLinePts(start, end);
    const TGPoint away = (cut - corner).Normalized();
    // With the corner at (0, 0) and the cut at (10, 0), a line from (2, 0) to (50, 0) gives -8 and
    // 40, so its end is kept and it becomes (10, 0) to (50, 0).
    const bool keepsStart = (start - cut).Dot(away) > (end - cut).Dot(away);
    const TGPoint kept = keepsStart ? start : end;
    if (SamePoint(kept, cut) && !SamePoint(cut, corner)) {
        line = TGObject();
        return true;
    }
    // A line that ends at (8, 0) in that example gives -2: it stops short of the cut, and trimming
    // would turn it round. The negated test also rejects a result that is not a number.
    if (!((kept - cut).Dot(away) > kNothingLeft))
        return false;
    // A cut that is off by a rounding error would tilt the line, so it takes over the exact
    // coordinate of the kept end.
    if (IsHorizontal(start, end))
        cut.v = kept.v;
    else if (IsVertical(start, end))
        cut.h = kept.h;
    line.SetLinePts(keepsStart ? start : cut, keepsStart ? cut : end);
    RemoveArrowAt(line, cut);
    return true;
}

TGObjectList ListForBoth(TGPtr<TGDB> db, const CornerPick& first, const CornerPick& second)
{
    const TGObjectList list = first.object.TheObjS().List();
    // A list counts as shared only if both objects may be changed.
    const bool together = first.MayChange() && second.MayChange() && list == second.object.TheObjS().List();
    if (together)
        return list;
    const bool areOnOneLayer = first.object.LayerList() == second.object.LayerList();
    return areOnOneLayer ? ListForResult(db, db->CurrentList(), first.object.LayerList()) : db->CurrentList();
}

void ReplacePicked(TGPtr<TGDB> db, const CornerPick& pick, TGObject piece)
{
    if (!pick.MayChange())
        return;
    piece.SetChanged();
    piece.Bounds();
    ReplaceKeepingSelection(db, pick.object.TheObjS(),
                            piece.EmptyObject() ? std::vector<TGObject>() : std::vector{piece});
}

std::optional<ClickedCorner> GoodOnePoly(TGPtr<TGDB> db, const TGObject& polygon, TGPoint firstClick,
                                         TGPoint secondClick)
{
    const std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(polygon.PolygonRef());
    const auto legAt = [&](TGPoint click) {
        std::pair<size_t, long> nearest;
        double least = std::numeric_limits<double>::infinity();
        for (size_t k = 0; k < outlines.size(); ++k) {
            // Each outline is tried alone, in a copy, so that the leg found counts from the start
            // of that outline and can be used as an index into its points.
            TGObject outline = polygon.Copy();
            outline.SetPolygonRef(outlines[k]);
            long leg = 0;
            TGPoint foot;
            PickPolyLeg(db, click, outline, leg, foot);
            if (const double distance = LineLength(click, foot); distance < least) {
                least = distance;
                nearest = {k, leg};
            }
        }
        return nearest;
    };
    const auto [outline, first] = legAt(firstClick);
    const auto [secondOutline, second] = legAt(secondClick);
    const std::vector<TGPoint>& points = outlines[outline].Points();
    const long legs = long(points.size()) - 1;
    // Leg k runs from point k to point k + 1. Fewer than two legs have no corner, and legs of
    // different outlines don't meet.
    if (legs < 2 || outline != secondOutline)
        return {};
    // In a closed square with 5 points and 4 legs, leg 0 also follows leg 3; they meet at point 0.
    const auto follows = [&, closed = polygon.Closed()](long leg, long before) {
        return leg == before + 1 || (closed && leg == 0 && before == legs - 1);
    };
    // The corner is the start of the later leg. In a closed outline of two legs each follows the
    // other, and this case wins.
    if (follows(second, first))
        return ClickedCorner{outline, second, points[second], points[first], points[second + 1], false};
    if (follows(first, second))
        return ClickedCorner{outline, first, points[first], points[first + 1], points[second], true};
    return {};
}
