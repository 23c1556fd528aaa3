#pragma once

#include "TessagramDoorsWindows/Walls/WallToolDelegate.h"

/// The palette's door tool.
class CTGDoorToolDelegate : public WallToolDelegate
{
public:
    void becomeActive() override;
    void becomeInactive() override;
    std::unique_ptr<QWidget> toolSettingsViewController() override;
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override;

    /// Marks the ends of the door's frame on the line under the pointer.
    void updateDoor();

protected:
    std::unique_ptr<WallOpening> NewOpening() const override;
};

void ActivateDoorTool(bool activating);
