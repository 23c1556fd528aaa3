#pragma once

#include "TessagramProTools/Balloons/BalloonTextJob.h"
#include "Tessagramdb/External/PlainTools.h"

/// The palette's balloon tool: the press is the leader's tip, the release places the balloon, and the numbers
/// of gBalloon count on.
class TGBalloonTextDelegate : public CTGDrawingToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) override;
    bool isDone() override { return true; }

    void becomeActive() override;
    void becomeInactive() override;
    void toolBeginEditing() override;
    void toolEndEditing() override;
    void cursorUpdate() override;

    std::unique_ptr<QWidget> toolSettingsViewController() override;
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override;

private:
    void clearDelegateSettings();
    TGObjectList createObjectsForTracking();

    std::optional<BalloonTextJob> mJob;
    std::optional<BalloonOnlyTextJob> mBalloonOnlyJob;
    bool mStarted = false;
    std::optional<BaseBallText> mPlaced; ///< in the entry that is ending
};

/// While the tool is active, whichever drawing is in front writes in gBallTextState.
void ActivateBallTextTool(bool activating);
