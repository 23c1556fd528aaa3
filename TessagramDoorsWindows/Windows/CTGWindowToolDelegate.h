#pragma once

#include "TessagramDoorsWindows/Walls/WallToolDelegate.h"

/// The palette's window tool.
class CTGWindowToolDelegate : public WallToolDelegate
{
public:
    void becomeActive() override;
    void becomeInactive() override;
    std::unique_ptr<QWidget> toolSettingsViewController() override;
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override;

protected:
    std::unique_ptr<WallOpening> NewOpening() const override;
    void createObjectsForPreEdit() override { updateDoor(); }

private:
    /// Marks the ends of the window on the line under the pointer.
    void updateDoor();
};
