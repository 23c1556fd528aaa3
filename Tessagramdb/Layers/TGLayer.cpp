/*
 * Implements a layer's list, color and scale. Changes are reported to the owning drawing, if there
 * is one. A layer without its own scale uses the drawing's default, or 1 without an owner. Scale
 * setters note the old effective scale, store the new one, and then have labels and dimensions
 * remeasured.
 */
#include "Tessagramdb/Layers/TGLayer.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"

#include <cmath>

namespace {

constexpr double kNoScale = 1e-12;

bool IsScale(double scale)
{
    return std::abs(scale) > kNoScale;
}

QString Decimal(double scale)
{
    return QString::number(scale, 'g', 15);
}

} // namespace

std::shared_ptr<TGLayer> TGLayer::Create(TGPtr<TGDB> db)
{
    std::shared_ptr<TGLayer> layer(new TGLayer);
    layer->mOwner = db;
    layer->mList.SetOwner(db);
    return layer;
}

void TGLayer::NoteChange()
{
    if (mOwner)
        mOwner->NoteChange();
}

void TGLayer::SetLayerList(TGObjectList list)
{
    mList = std::move(list);
    if (mOwner)
        mList.SetOwner(mOwner);
    NoteChange();
}

void TGLayer::SetLayerColor(bool on, const TGSharedResource<TGColor>& color)
{
    mHasColor = on;
    Set(mColor, color);
}

double TGLayer::EffectiveScale() const
{
    if (HasCustomScale())
        return mScale;
    return mOwner ? mOwner->DefaultDrawingScale() : 1;
}

bool TGLayer::HasCustomScale() const
{
    return mHasScale && IsScale(mScale);
}

/// Updates what labels and dimensions say about the size of the objects.
void TGLayer::ScaleChanged(double before)
{
    RemeasureLabels(mList);
    const MeasuringBase now = MeasuringBaseOf(mList);
    if (mOwner)
        RemeasureDimensions(mOwner, mList, {before, now.zeroPoint}, now);
}

void TGLayer::SetEffectiveScale(double scale)
{
    // Must be read before the fields change, since dimensions are remeasured from the old scale to
    // the new one.
    const double before = EffectiveScale();
    const double usual = mOwner ? mOwner->DefaultDrawingScale() : 1;
    const double difference = std::abs(scale - usual);
    // The tolerance is relative: with a default of 50 it is 0.0000005, so 50.0000001 counts as the
    // default, while 100 becomes the layer's own scale. A scale of zero also removes it.
    const bool own = IsScale(scale) && difference > kNoScale &&
                     difference > 1e-8 * std::max(std::abs(scale), std::abs(usual));
    mScale = own ? scale : 0;
    mScaleString = own ? Decimal(scale) : QStringLiteral("");
    Set(mHasScale, own);
    ScaleChanged(before);
}

void TGLayer::SetCustomScale(double scale)
{
    const double before = EffectiveScale();
    mScaleString = Decimal(scale);
    Set(mScale, scale);
    ScaleChanged(before);
}

QString TGLayer::ScaleString() const
{
    // An empty text means that none was stored, so the number is written out.
    return mScaleString.isEmpty() ? Decimal(EffectiveScale()) : mScaleString;
}
