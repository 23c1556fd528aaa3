/*
 * Creates drawing objects, saves and restores their state, and fits geometry to the pixel grid.
 * State is split between mState and the context, so SaveGState and RestoreGState must change both
 * stacks together. Grid fitting derives its alignment from the context's current line width, so
 * the pen has to be set first.
 */
#include "Strokeworks/TGStrokeworks.h"

#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGPolygonRef.h"

#include <cmath>

bool TGStrokeworks::mGreeking = true;
double TGStrokeworks::mGreekSize = 3;
bool TGStrokeworks::mScalePatterns = true;

void InitStrokeworks()
{
    TGPolygonRef::SetBuilPathProc([](TGPolygonRef polygon) { return CreatePolyPath(polygon); });
}

std::unique_ptr<TGStrokeworks> TGStrokeworks::Create(Platform::GraphicsContext* context, double zoom,
                                                     bool wysiwygLineWeights, double minimumThinLine)
{
    // A null context is logged but still gives a usable object that draws nothing.
    if (!context)
        TGLogError("NULL_PTR_CHECK ptr == nullptr");
    return std::unique_ptr<TGStrokeworks>(
        new TGStrokeworks(context, zoom, wysiwygLineWeights, minimumThinLine));
}

TGStrokeworks::TGStrokeworks(Platform::GraphicsContext* context, double zoom, bool wysiwygLineWeights,
                             double minimumThinLine)
    : mContext(context), mZoom(zoom), mWYSIWYGLineWeights(wysiwygLineWeights)
{
    mState.minimumThinLine = minimumThinLine;
    SetLineCap(Platform::PenCap::Round);
    SetLineJoin(Platform::PenJoin::Miter);
    if (mContext)
        mContext->SetLineWidth(1);
}

std::unique_ptr<TGStrokeworks> TGStrokeworks::ForPart(Platform::GraphicsContext* context) const
{
    // Both contexts must exist here, as neither is checked.
    const Platform::GraphicsContext& whole = *mContext;
    auto part = Create(context, mZoom, mWYSIWYGLineWeights, mState.minimumThinLine);
    context->SetLineWidth(whole.LineWidth());
    context->SetLineCap(whole.LineCap());
    context->SetLineJoin(whole.LineJoin());
    // Replaces the defaults set by Create. Saved states are not copied, so the part cannot restore
    // beyond its own saves.
    part->mState = mState;
    part->mHandleSize = mHandleSize;
    return part;
}

void TGStrokeworks::SaveGState()
{
    mSavedStates.push_back(mState);
    if (mContext)
        mContext->Save();
}

void TGStrokeworks::RestoreGState()
{
    // An unmatched call is ignored before it reaches the context, which keeps both stacks equally
    // deep.
    if (mSavedStates.empty())
        return;
    mState = mSavedStates.back();
    mSavedStates.pop_back();
    if (mContext)
        mContext->Restore();
}

bool TGStrokeworks::GridFitPenOdd() const
{
    const double width = mContext ? mContext->LineWidth() : 1;
    // Widths up to 0.2 above a whole number count as that number: 1.1 gives 1, which is odd, while
    // 1.5 gives 2.
    return std::fmod(std::ceil(width - 0.2), 2) == 1;
}

void TGStrokeworks::GridFit(TGPoint& point) const
{
    if (mState.gridAdjust)
        point.GridFit(GridFitPenOdd());
}

void TGStrokeworks::GridFit(TGRect& rect) const
{
    if (mState.gridAdjust)
        rect.GridFit(GridFitPenOdd());
}

void TGStrokeworks::GridFit(TGPolygonRef& polygon) const
{
    if (!mState.gridAdjust)
        return;
    const bool toCentre = GridFitPenOdd();
    polygon = polygon.Copy();
    for (TGPoint& point : polygon.Vertices())
        point.GridFit(toCentre);
    // The vertices were changed directly, so bounds computed earlier no longer hold.
    polygon.InvalBounds();
}
