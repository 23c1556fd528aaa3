/*
 * Drives a marquee whose result depends on the shapes it encloses. Drawing and placing both go
 * through Result, which calls the ResultOf of the subclass only when the set of caught shapes has
 * changed, so what is placed matches the last preview.
 */
#include "TessagramProTools/Clip/ShapesMarquee.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

bool VisibleShapes(const TGObject* object)
{
    return AllVisNonRefObjs(object) && IsCombinable(*object);
}

} // namespace

TGObject ShapesMarquee::FilledOutline(const TGSharedResource<TGColor>& color)
{
    TGObject look(TGObjectType::poly);
    GetOutlineStyle(&look);
    look.SetFillPattern(kBlackPat());
    look.SetFillColor(color);
    return look;
}

const std::vector<TGObject>& ShapesMarquee::Result()
{
    CaughtObjects shapes = EnclosedObjects(mDB, ourObject, VisibleShapes, RequestedLayers);
    // Enlarging the marquee without catching another shape reuses mResult. Both lists start empty,
    // so a marquee that has caught nothing yet doesn't call ResultOf.
    if (shapes != mShapes) {
        mShapes = std::move(shapes);
        mResult = ResultOf(mShapes);
    }
    return mResult;
}

void ShapesMarquee::DrawOurObject()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawObj(mDB, env, ourObject, kGuidelineDraw);
        for (const TGObject& polygon : Result())
            DrawObj(mDB, env, polygon, kStrongDraw);
    });
}

void ShapesMarquee::PlaceOurObject(bool)
{
    // Result also brings mShapes up to date, so it has to run before the test below. Shapes that
    // were caught but gave no result bring the missed sound without the message.
    mWorking = !PlaceDrawnObjects(mDB, Result(), false);
    if (mShapes.empty())
        SayUntilNextPress(kNothingEnclosed);
    mWorking ? PlayMissedPickSnd() : PlayClosePolySnd();
}
