#include "TessagramPro/Tools/Corners/CornerStroke.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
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

std::vector<CornerPick> CornerStroke::CrossedLines() const
{
    CaughtObjects lines = CrossedObjects(mDB, mStart, mEnd, FreeLines);
    if (lines.size() > 2)
        lines.erase(lines.begin(), lines.end() - 2);
    const auto distance = [this](const TGObjectSpec& line) {
        TGPoint a, b, crossing = mStart;
        line->GetLinePts(a, b);
        Intersection(mStart, mEnd, a, b, crossing);
        return LineLength(mStart, crossing);
    };
    std::ranges::stable_sort(lines, {}, distance);

    std::vector<CornerPick> picks;
    for (const TGObjectSpec& line : lines) {
        CornerPick& pick = picks.emplace_back(mDB);
        pick.object.SetTheObjS(line);
        pick.where = picks.size() == 1 ? mStart : mEnd;
    }
    return picks;
}

void CornerStroke::DrawOurLine(TGStrokeworks* env)
{
    const std::vector<CornerPick> picks = CrossedLines();
    for (const CornerPick& pick : picks)
        DrawObj(mDB, env, pick.Object(), kHiliteDraw);
    if (picks.size() == 2)
        mAction.show(env, picks[0], picks[1]);
}

bool CornerStroke::LineAction()
{
    const std::vector<CornerPick> picks = CrossedLines();
    return picks.size() == 2 && mAction.place(picks[0], picks[1]);
}
