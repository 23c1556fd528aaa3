#pragma once

#include "TessagramProTools/Balloons/BalloonTextJob.h"
#include "Tessagramdb/External/PlainTools.h"

/// The palette's balloon tool. The press sets the tip of the leader, the release places the balloon, and the
/// numbers of gBalloon advance.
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
    std::optional<BaseBallText> mPlaced; ///< set while a balloon is being placed
};

/// While the tool is active, the drawing in front uses gBallTextState as its text style.
void ActivateBallTextTool(bool activating);
