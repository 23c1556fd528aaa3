/*
 * Turns a drag across two lines into the two picks that clicks would have made, and passes them to
 * the action to show or place. Drawing and placing both work out the picks anew from the current
 * start and end.
 */
#include "TessagramPro/Tools/Corners/CornerStroke.h"

#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

bool FreeLines(const TGObject* object)
{
    return AllVisUnlockedNonRefObjs(object) && object->ObjectType() == TGObjectType::line;
}

} // namespace

std::vector<CornerPick> PicksAcross(TGPtr<TGDB> db, TGPoint start, TGPoint end)
{
    CaughtObjects lines = CrossedObjects(db, start, end, FreeLines);
    // This must come before the sort, which replaces the order from back to front by the order
    // along the drag.
    if (lines.size() > 2)
        lines.erase(lines.begin(), lines.end() - 2);
    const auto distance = [=](const TGObjectSpec& line) {
        TGPoint a, b, crossing = start;
        line->GetLinePts(a, b);
        Intersection(start, end, a, b, crossing);
        return LineLength(start, crossing);
    };
    std::ranges::stable_sort(lines, {}, distance);

    std::vector<CornerPick> picks;
    for (const TGObjectSpec& line : lines) {
        CornerPick& pick = picks.emplace_back(db);
        pick.object.SetTheObjS(line);
        // The first line gets the start of the drag and the second its end, which tells a chamfer
        // which side of each line to keep.
        pick.where = picks.size() == 1 ? start : end;
    }
    return picks;
}

void CornerStroke::DrawOurLine(TGStrokeworks* env)
{
    const std::vector<CornerPick> picks = PicksAcross(mDB, mStart, mEnd);
    for (const CornerPick& pick : picks)
        pick.Show(mDB, env);
    if (picks.size() == 2)
        mAction.show(env, picks[0], picks[1]);
}

bool CornerStroke::LineAction()
{
    const std::vector<CornerPick> picks = PicksAcross(mDB, mStart, mEnd);
    return picks.size() == 2 && mAction.place(picks[0], picks[1]);
}
