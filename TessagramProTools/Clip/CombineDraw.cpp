#include "TessagramProTools/Clip/CombineDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramProTools/Trim/TrimPicks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

/// What was common to both, or not, would be hard to tell from the shapes themselves.
void PaintInSnapColor(TGObject& look)
{
    const TGSharedResource<TGColor> color{TGColor(TGUserDefaults::SnapIndicatorColor())};
    look.SetPenColor(color);
    look.SetFillColor(color);
    look.SetFillPattern(kBlackPat());
}

} // namespace

bool CombineDraw::PressBeside()
{
    mWorking = !MissedPick(mDB, mFirstPt);
    return !mWorking;
}

const CombineDraw::Result& CombineDraw::ResultWithSecond()
{
    if (mShapes.empty()) {
        mShapes.push_back(*GoodCombinePick(mFirst));
        mArea = AreaOf(*mShapes[0]);
    }
    const TGObjectSpec second = GoodCombinePick(mSecond).value_or(TGObjectSpec());
    if (!mResult || !(mResult->second == second) || mResult->operation != Operation()) {
        mResult = {second, Operation(), {}, {}};
        Combine(*mResult);
    }
    return *mResult;
}

void CombineDraw::Combine(Result& result) const
{
    if (!result.second || std::ranges::count(mShapes, result.second) > 0)
        return;
    const T_clip_polygon area = AreaOf(*result.second);
    result.crossings = BorderCrossings(mArea, area);
    if (result.crossings.empty())
        return;
    if (result.operation == TPolyOp::Union)
        result.area = United(mArea, area);
    else if (mArea.Clip(area, TPolyOp::Intersection).NumContours() > 0)
        result.area = area.Clip(mArea, result.operation);
    if (result.area && result.area->NumContours() == 0)
        result.area.reset();
}

void CombineDraw::DrawResult(TGStrokeworks* env)
{
    const Result& result = ResultWithSecond();
    if (!result.area && mShapes.size() < 2)
        return;
    TGObject look = LookOf(*mShapes[0]);
    if (result.operation == TPolyOp::Difference)
        look = LookOf(*result.second);
    else if (result.operation != TPolyOp::Union)
        PaintInSnapColor(look);
    else if (look.FillPattern() == kNonePat())
        look.SetFillPattern(kWhitePat()); // over the borders that vanish
    for (const TGObject& polygon : PolygonsOf(result.area ? *result.area : mArea, look))
        DrawObj(mDB, env, polygon, kStrongDraw);
    if (result.operation == TPolyOp::Difference)
        ExplodePts({mDB, env}, result.crossings);
}

bool CombineDraw::Join()
{
    return TakeSecond() && Place();
}

bool CombineDraw::TakeSecond()
{
    const Result& result = ResultWithSecond();
    if (!result.area)
        return false;
    mArea = *result.area;
    mShapes.push_back(result.second);
    mResult.reset();
    return true;
}

bool CombineDraw::Place()
{
    if (mShapes.size() < 2)
        return false;
    const bool cutsSecond = Operation() == TPolyOp::Difference;
    if (cutsSecond)
        mShapes.erase(mShapes.begin());
    TGObject look = LookOf(*mShapes[0]);
    if (Operation() == TPolyOp::ExclusiveOr)
        PaintInSnapColor(look);

    std::vector<Successors> replaced;
    for (const TGObjectSpec& shape : std::exchange(mShapes, {}))
        replaced.push_back({shape, {}});
    replaced[0].pieces = PolygonsOf(mArea, look);
    ReplaceObjects(mDB, std::move(replaced));
    Operation() == TPolyOp::Union ? PlayClosePolySnd() : PlaySnipSnd();
    return true;
}

void HiliteShapeAtPointer(TGPtr<TGDB> db, TGStrokeworks* env)
{
    HiliteAtPointer(db, env, [](const PickInfoRec& pick) { return GoodCombinePick(pick).has_value(); });
}
