/*
 * Works out the factor and the anchor for an object and applies them to its shape, its pens or
 * both. ScaleJob takes the anchor from the bounds and hands over to ScaleShapeOrPens, which leaves
 * the shape to Scale1ObjectSpecial; that one descends into groups and adjusts the text of
 * dimensions. Callers ask IsUsable first, since the scaling methods here don't test the factor.
 */
#include "TessagramProTools/Scale/ScaleJob.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

TGPoint AnchorOf(const TGRect& bounds, short choice)
{
    const double across[] = {bounds.left, bounds.MidPt().h, bounds.right};
    const double down[] = {bounds.top, bounds.MidPt().v, bounds.bottom};
    // Anchors count in rows of three: 5 gives column 5 % 3 = 2 and row 5 / 3 = 1, the middle of
    // the right edge.
    return {across[choice % aScaleToolSet::kAnchorsInARow], down[choice / aScaleToolSet::kAnchorsInARow]};
}

double ScaledTextSize(double size, double factor)
{
    constexpr double kRounding = 1e-6;
    constexpr double kLargest = std::numeric_limits<short>::max();
    // Sizes are cut to whole points before and after scaling: 10.7 at 1.5 becomes 10, then 15. The
    // rounding term keeps a product like 14.9999999 from dropping to 14, and the result is at
    // least 1.
    return std::clamp(std::trunc(factor * std::trunc(size) + kRounding), 1.0, kLargest);
}

} // namespace

ScaleJob::ScaleJob(const aScaleToolSet& settings, bool inverse)
    : mSettings(settings), mFactor(inverse ? 1 / settings.ScaleAmt : settings.ScaleAmt)
{
}

bool ScaleJob::IsUsable() const
{
    // The inverse is tested as well, since a tiny amount has a huge inverse.
    return GoodScaleFactor(mSettings.ScaleAmt) && GoodScaleFactor(mFactor);
}

void ScaleJob::ScaleAnObject(TGObject& object) const
{
    ScaleAnObject(object, object.Bounds());
}

void ScaleJob::ScaleAnObject(TGObject& object, const TGRect& bounds) const
{
    ScaleShapeOrPens(object, mSettings.ScaleWhat, mFactor, AnchorOf(bounds, mSettings.AboutChoice));
}

void Scale1ObjectSpecial(TGObject& object, bool aboutOwnCentre, double h, double v, TGPoint centre)
{
    // Linked copies also scale their distances, and a dimension point updates its coordinates.
    const bool scalesByItself(ExternalProcedure(&object, &TGMethodTable::Map));
    // Scales a group member by member around the same center, so dimensions nested at any depth
    // get their text scaled too.
    if (HasMembers(object) && !scalesByItself) {
        for (TGObject& member : object.GroupList())
            Scale1ObjectSpecial(member, aboutOwnCentre, h, v, centre);
        return object.SetChanged();
    }
    ScaleTheObj(object, aboutOwnCentre, h, v, centre);
    if (object.WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc)) {
        object.SetTextSize(ScaledTextSize(object.TextSize(), h));
        RecalDimTextRect(ActiveDrawingWindow(), object);
    }
}

void ScaleShapeOrPens(TGObject& object, aScaleWhat what, double factor, TGPoint centre)
{
    if (factor == 1)
        return;
    if (what != kScalePens)
        Scale1ObjectSpecial(object, false, factor, factor, centre);
    if (what != kScaleObjects)
        ScaleObjectPenSize(factor, object);
    SayUntilNextPress(u"Line weights are scaled, too: the options can turn that off"_qs,
                      what == kScaleObjectsAndPens);
}
