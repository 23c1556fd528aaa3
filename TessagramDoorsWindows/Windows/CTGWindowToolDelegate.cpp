/*
 * Ties the window tool's life cycle to its dock, option panes and openings. Activation creates the
 * dock and deactivation destroys it. In between, a new opening starts from the values gWindSet and
 * gWindOptions have at that moment, so later changes in the panes don't reach an opening that
 * already exists unless it takes the live settings.
 */
#include "TessagramDoorsWindows/Windows/CTGWindowToolDelegate.h"

#include "TessagramDoorsWindows/Windows/WindowBtnDock.h"
#include "TessagramDoorsWindows/Windows/WindowOpening.h"
#include "TessagramDoorsWindows/Windows/WindowOptions.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

void CTGWindowToolDelegate::becomeActive()
{
    ActivateWindowTool(true);
}

void CTGWindowToolDelegate::becomeInactive()
{
    ActivateWindowTool(false);
}

std::unique_ptr<QWidget> CTGWindowToolDelegate::toolSettingsViewController()
{
    return TGWindowToolOptionsController::controller();
}

std::unique_ptr<QWidget> CTGWindowToolDelegate::toolSettingsPopoverViewController()
{
    return TGWindowToolXOptionsController::controller();
}

std::unique_ptr<WallOpening> CTGWindowToolDelegate::NewOpening() const
{
    return std::make_unique<WindowOpening>(db(), gWindSet, gWindOptions);
}

void CTGWindowToolDelegate::updateDoor()
{
    // Passes the real-world width from gWindSet; WindowJob scales its own copy separately.
    MarkOpening(tool(), tool()->rawTrackPt(), gWindSet.WindWide);
}

namespace {

const ProceduralTool kWindowTool({
    .id = kWindowToolID,
    .capabilities = kControlsOfAPen,
    .needs = ToolNeeds::shapeToChange,
    .takes = kTakesOneFace,
    .delegate = []() -> std::unique_ptr<CTGDrawingToolDelegate> {
        return std::make_unique<CTGWindowToolDelegate>();
    },
});

} // namespace
