/*
 * Connects the door tool of the palette to the settings of doors. The entry at the end names the
 * tool's needs and makes its delegate on request. The delegate then switches the normal style tool
 * on and off, supplies the two option views, and builds openings from the global door settings.
 */
#include "TessagramDoorsWindows/Doors/CTGDoorToolDelegate.h"

#include "TessagramDoorsWindows/Doors/DoorOpening.h"
#include "TessagramDoorsWindows/Doors/DoorOptions.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

void ActivateDoorTool(bool activating)
{
    ActivateANormalStyleTool(activating);
}

void CTGDoorToolDelegate::becomeActive()
{
    ActivateDoorTool(true);
}

void CTGDoorToolDelegate::becomeInactive()
{
    ActivateDoorTool(false);
}

std::unique_ptr<QWidget> CTGDoorToolDelegate::toolSettingsViewController()
{
    return TGDoorToolOptionsController::controller();
}

std::unique_ptr<QWidget> CTGDoorToolDelegate::toolSettingsPopoverViewController()
{
    return TGDoorToolXOptionsController::controller();
}

std::unique_ptr<WallOpening> CTGDoorToolDelegate::NewOpening() const
{
    return std::make_unique<DoorOpening>(db(), gDoorSet, gDoorOptions);
}

void CTGDoorToolDelegate::updateDoor()
{
    // A frame adds its width on both sides, a plain jamb nothing: a door 36 wide with a frame of 2
    // is marked 40 wide.
    const double frames = gDoorSet.Frame == kPlainJamb ? 0 : 2 * gDoorSet.FrameWide;
    MarkOpening(tool(), tool()->rawPointAtIndex(0), gDoorSet.DoorWide + frames);
}

namespace {

const ProceduralTool kDoorTool({
    .id = kDoorToolID,
    .capabilities = kControlsOfAPen,
    .needs = ToolNeeds::shapeToChange,
    .takes = kTakesOneFace,
    .delegate = []() -> std::unique_ptr<CTGDrawingToolDelegate> {
        return std::make_unique<CTGDoorToolDelegate>();
    },
});

} // namespace
