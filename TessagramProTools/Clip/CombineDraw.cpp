/*
 * Turns a drag between two crossing shapes into one area, for whichever operation the subclass
 * names. The preview and the release both get their area from ResultWithSecond, which keeps the
 * last result until the second shape or the operation changes. Join makes that area the new first
 * area and passes it to Place, which swaps the objects in the drawing. When no area comes out,
 * SayWhyNot repeats the tests of Combine in order to find the reason.
 */
#include "TessagramProTools/Clip/CombineDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/SelectCaught.h"
#include "TessagramProTools/Trim/TrimPicks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

bool Overlap(const T_clip_polygon& a, const T_clip_polygon& b)
{
    return CombineAreas(TPolyOp::Intersection, a, b).NumContours() > 0;
}

/// Without a color of its own, an intersection or its opposite would be hard to tell from the shapes
/// themselves.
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
    SayWhyNot(mFirst);
    mWorking = !MissedPick(mDB, mFirstPt);
    return !mWorking;
}

const CombineDraw::Result& CombineDraw::ResultWithSecond()
{
    // Runs once, before the first result. After a join, mShapes and mArea already describe the
    // joined shape, so mFirst is not read again. The pick must be a good one by then, since it is
    // dereferenced without a test.
    if (mShapes.empty()) {
        mShapes.push_back(*GoodCombinePick(mFirst));
        mArea = AreaOf(*mShapes[0]);
    }
    const TGObjectSpec second = GoodCombinePick(mSecond).value_or(TGObjectSpec());
    // The operation belongs to the comparison because a subclass may derive it from a key that
    // changes during the drag. A result without an area is kept too, so resting on an unsuitable
    // shape costs no new calculation.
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
    // Without crossings there is no area, so a shape that lies wholly inside the other is refused
    // for every operation, even for a union.
    if (result.crossings.empty())
        return;
    if (result.operation == TPolyOp::Union)
        result.area = United(mArea, area);
    else if (Overlap(mArea, area))
        result.area = CombineAreas(result.operation, area, mArea);
    // An area without contours counts as none, so callers need to test only whether there is an
    // area.
    if (result.area && result.area->NumContours() == 0)
        result.area.reset();
}

void CombineDraw::DrawResult(TGStrokeworks* env)
{
    const Result& result = ResultWithSecond();
    if (!result.area)
        return;
    TGObject look = LookOf(*mShapes[0]);
    if (result.operation == TPolyOp::Difference)
        look = LookOf(*result.second);
    else if (result.operation != TPolyOp::Union)
        PaintInSnapColor(look);
    else if (look.FillPattern() == kNonePat())
        look.SetFillPattern(kWhitePat()); // hides the borders that will disappear
    for (const TGObject& polygon : PolygonsOf(*result.area, look))
        DrawObj(mDB, env, polygon, kStrongDraw);
    if (result.operation == TPolyOp::Difference)
        ExplodePts({mDB, env}, result.crossings);
}

bool CombineDraw::Join()
{
    const Result& result = ResultWithSecond();
    if (!result.area) {
        SayWhyNot(mSecond);
        return false;
    }
    // The area and the second shape are taken out before the reset, because result refers to the
    // contents of mResult. The reset is needed since a result for the old mArea would otherwise be
    // reused.
    mArea = *result.area;
    mShapes.push_back(result.second);
    mResult.reset();
    Place();
    return true;
}

void CombineDraw::Place()
{
    if (Operation() == TPolyOp::Difference)
        mShapes.erase(mShapes.begin()); // the first shape stays in the drawing
    TGObject look = LookOf(*mShapes[0]);
    // Only the opposite of an intersection keeps the snap color in the drawing. An intersection
    // has it in the preview, but is placed with the look of the first shape.
    if (Operation() == TPolyOp::ExclusiveOr)
        PaintInSnapColor(look);

    std::vector<Successors> replaced;
    for (const TGObjectSpec& shape : mShapes)
        replaced.push_back({shape, {}});
    // All pieces are entered as successors of the first listed shape. The others have an empty
    // list, so the pieces stand for all of them together.
    replaced[0].pieces = PolygonsOf(mArea, look);
    ReplaceObjects(mDB, std::move(replaced));
    mShapes = SelectedObjectsOf(mDB);
    mWorking = false;
    Operation() == TPolyOp::Union ? PlayClosePolySnd() : PlaySnipSnd();
}

void CombineDraw::SayWhyNot(const PickInfoRec& pick) const
{
    const TGObjectSpec shape = PickedShape(pick);
    if (!shape || std::ranges::count(mShapes, shape) > 0)
        return;
    if (!GoodCombinePick(pick))
        return SayWhyNotTaken(mDB, shape, IsCombinable(*shape) ? QString() : kTakesShapes);
    const T_clip_polygon area = AreaOf(*shape);
    // Past this test the operation is a difference and the shapes overlap. If the second is a
    // small square inside the first, nothing of it remains and isCovered is true. If the first is
    // the small square inside the second, a ring remains, and the message is kCutsNoHole.
    if (Operation() != TPolyOp::Difference || !Overlap(mArea, area))
        return SayUntilNextPress(u"The outlines must cross"_qs);
    const bool isCovered = CombineAreas(TPolyOp::Difference, area, mArea).NumContours() == 0;
    SayUntilNextPress(isCovered ? kLeavesNothing : kCutsNoHole);
}

void HiliteShapeAtPointer(TGPtr<TGDB> db, TGStrokeworks* env)
{
    HiliteAtPointer(db, env, [](const PickInfoRec& pick) { return GoodCombinePick(pick).has_value(); });
}
