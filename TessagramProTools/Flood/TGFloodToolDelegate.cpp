/*
 * Handles one click of the flood tool. Tracking and insertion both go through decide, which works
 * out the result at the first call and keeps it in the members, so that later phases return the
 * same object. Insertion also changes the fill of an existing shape. The members are cleared when
 * editing begins and ends; otherwise the next click would repeat the last result.
 */
#include "TessagramProTools/Flood/TGFloodToolDelegate.h"

#include "QuorCommon/TGLog.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Tools/Flood/FloodTool.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"

TGObjectList TGFloodToolDelegate::createObjects(TGDrawingPhase phase)
{
    switch (phase) {
    case TGDrawingPhase::tracking:
        return createObjectsForTracking();
    case TGDrawingPhase::insertion:
        return createObjectsForInsertion();
    case TGDrawingPhase::beforeEditing:
    case TGDrawingPhase::cancellation:
        return {};
    }
    TGLog("TGDrawingPhase not handled. phase: %d", int(phase));
    return {};
}

void TGFloodToolDelegate::cursorUpdate()
{
    SetFloodToolCursor();
}

void TGFloodToolDelegate::clearDelegateSettings()
{
    mDone = mFloodFound = mChangeExisting = false;
    mFloodObject = TGObject();
    mExistingSpec.Reset();
}

void TGFloodToolDelegate::decide()
{
    // The flag is set before the work starts, and isDone reports the same flag.
    if (std::exchange(mDone, true))
        return;
    // A snapped point could be on the boundary, or in the next area.
    const TGPoint point = tool()->rawTrackPt();
    // After picking up attributes, mFloodFound and mChangeExisting are still false, so the release
    // neither creates nor refills a shape.
    if (optionDown())
        AdoptFlood(db(), point);
    else
        mFloodFound = DrawFloodTool(db(), point, mFloodObject, mChangeExisting, mExistingSpec);
}

TGObjectList TGFloodToolDelegate::createObjectsForTracking()
{
    decide();
    TGObjectList objects;
    if (mFloodFound && mFloodObject.NotEmptyObject())
        objects.Append(db(), mFloodObject);
    return objects;
}

TGObjectList TGFloodToolDelegate::createObjectsForInsertion()
{
    const TGObjectList objects = createObjectsForTracking();
    // Not done while tracking, so a click that ends in the cancellation phase leaves the shape as
    // it was.
    if (mChangeExisting && mExistingSpec.Valid())
        refill();
    return objects;
}

void TGFloodToolDelegate::refill()
{
    const TGPickboardItemRef item = CurrentTool();
    if (!item)
        return;
    // Changes a copy first. If the shape already has this fill, the function ends without an undo
    // step or a redraw.
    TGAttributeRec filled = mExistingSpec->Attributes();
    filled.SetFillPattern(item->FillPattern());
    filled.SetFillColor(item->FillColor());
    filled.SetGradient(item->Attributes().Gradient()); // the old gradient would hide the color
    if (filled == mExistingSpec->Attributes())
        return;
    // Comes before SetAttributes, while the shape still has its old fill.
    db()->SetObjectUndo(mExistingSpec);
    mExistingSpec->SetAttributes(filled);
    db()->InvalObject(mExistingSpec);
}

namespace {

const StoredSetting kFloodOffscreen("FloodOffscreen", gFloodOffScreen);

const ProceduralTool kFloodTool({
    .id = fwFloodToolID,
    .capabilities = kControlsOfAShape,
    .needs = ToolNeeds::object,
    .start = [] { gFloodToolNum = TGPickboard::GetToolByToolID(fwFloodToolID); },
    .delegate = []() -> std::unique_ptr<CTGDrawingToolDelegate> {
        return std::make_unique<TGFloodToolDelegate>();
    },
});

} // namespace
