/*
 * Draws a balloon while the mouse is dragged, from the settings in gBalloon. toolBeginEditing
 * prepares one job for balloons with a leader and one for those without, createObjects then builds
 * the objects anew in the tracking and insertion phases, and toolEndEditing notes what was placed.
 * Outside this span there are no jobs, and createObjects returns an empty list.
 */
#include "TessagramProTools/Balloons/TGBalloonTextDelegate.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Text/LentTextState.h"
#include "TessagramProTools/Balloons/BalloonCount.h"
#include "TessagramProTools/Balloons/BalloonOptions.h"

void ActivateBallTextTool(bool activating)
{
    ActivateLeaderStyleTool(activating);
    LendTextState(activating, gBallTextState);
    activating ? SetUpFavoriteBalloons() : ShutDownFavoriteBalloons();
}

void TGBalloonTextDelegate::becomeActive()
{
    ActivateBallTextTool(true);
}

void TGBalloonTextDelegate::becomeInactive()
{
    ActivateBallTextTool(false);
}

void TGBalloonTextDelegate::cursorUpdate()
{
    SetDrawOrConvertCursor();
}

void TGBalloonTextDelegate::clearDelegateSettings()
{
    mJob.reset();
    mBalloonOnlyJob.reset();
    mStarted = false;
}

void TGBalloonTextDelegate::toolBeginEditing()
{
    clearDelegateSettings();
    mJob.emplace(db(), gBalloon);
    mBalloonOnlyJob.emplace(db(), gBalloon);
}

TGObjectList TGBalloonTextDelegate::createObjects(TGDrawingPhase phase)
{
    if (!mJob || (phase != TGDrawingPhase::tracking && phase != TGDrawingPhase::insertion))
        return {};
    const TGObjectList objects = createObjectsForTracking();
    if (phase == TGDrawingPhase::insertion) {
        // The text is copied before the numbers advance, so that NoteBalloon gets it as it was
        // placed.
        mPlaced = gBalloon.Txt();
        gBalloon.AdvanceNumbers();
    }
    return objects;
}

void TGBalloonTextDelegate::toolEndEditing()
{
    // The exchange empties mPlaced, so a placed balloon is noted once, and an edit that ends
    // without an insertion notes nothing.
    if (const auto placed = std::exchange(mPlaced, std::nullopt))
        NoteBalloon(db(), *placed);
    clearDelegateSettings();
}

TGObjectList TGBalloonTextDelegate::createObjectsForTracking()
{
    const TGPoint tip = tool()->pointAtIndex(0), pointer = tool()->pointAtIndex(1);
    if (gBalloon.LeaderType == kNoLeader) {
        TGObject balloon;
        mBalloonOnlyJob->Setup().Ball() = gBalloon.Ball();
        mBalloonOnlyJob->CreateBallOnlyObj(pointer, balloon, false);
        return {db(), balloon};
    }
    // Only the first call with a leader sets the tip, later ones just follow the pointer.
    // clearDelegateSettings resets the flag for the next edit.
    if (!std::exchange(mStarted, true))
        mJob->InitBallStuff(db(), tip, true);
    mJob->Follow(pointer);
    return {db(), mJob->CreateObject()};
}

std::unique_ptr<QWidget> TGBalloonTextDelegate::toolSettingsViewController()
{
    return TGBalloonTextToolOptionsController::controller();
}

std::unique_ptr<QWidget> TGBalloonTextDelegate::toolSettingsPopoverViewController()
{
    return BalloonTxtDialog::controller();
}
