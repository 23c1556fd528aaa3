#include "TessagramProTools/Clip/ShapesMarquee.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"

TGObject ShapesMarquee::FilledOutline(const TGSharedResource<TGColor>& color)
{
    TGObject look(TGObjectType::poly);
    GetOutlineStyle(&look);
    look.SetFillPattern(kBlackPat());
    look.SetFillColor(color);
    return look;
}

std::vector<TGObjectSpec> ShapesMarquee::ShapesInside() const
{
    const TGRect marquee = ourObject.Bounds();
    std::vector<TGObjectSpec> shapes;
    TGObjectIterator objects(mDB, false, AllVisNonRefObjs, RequestedLayers);
    for (objects.Within(marquee); objects.Next();)
        if (IsCombinable(*objects.Object()) && marquee.Contains(objects.Object()->Bounds()))
            shapes.push_back(objects.Spec());
    return shapes;
}

const std::vector<TGObject>& ShapesMarquee::Result()
{
    if (std::vector<TGObjectSpec> shapes = ShapesInside(); shapes != mShapes) {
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
    const std::vector<TGObject>& result = Result();
    if (result.empty())
        return PlayMissedPickSnd();
    mDB->UnselectAll();
    mDB->SetUndo();
    for (const TGObject& polygon : result)
        SetTheObject(mDB, polygon.Copy());
    PlayClosePolySnd();
    mWorking = false;
}
