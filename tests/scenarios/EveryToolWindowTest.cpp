// Opens the options and the help of every tool, with a large font and in the dark theme.

#include "Onlooker.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/PlotPaletteItem.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

namespace {

using EveryToolWindow = ThemedScenario;

} // namespace

TEST_P(EveryToolWindow, OptionsAndHelpShowAllTheirText)
{
    Given({LineShape({100, 100}, {400, 100})});
    PerformCommand(cmdToggleSidebar, document); // saves time, since the sidebar would update for each tool
    Onlooker onlooker(theme);
    for (const TGPickboardItemRef& tool : TGPickboard::GlobalToolList()) {
        if (!tool->DrawingTool())
            continue;
        SetCurrentTool(tool);
        player->Run();
        const int before = onlooker.Windows();
        player->Do([&] { OpenToolOptions(tool->ToolID()); }).Run();
        if (QWidget* const popover = QApplication::activePopupWidget()) {
            onlooker.LookAt(*popover);
            popover->close();
        }
        EXPECT_TRUE(onlooker.Windows() > before || !ToolHasOptions(tool)) << qPrintable(tool->ToolName());
        auto& bound = dynamic_cast<TGDrawingToolBase&>(*tool->DrawingTool());
        const auto lookAt = [&](std::unique_ptr<QWidget> pane) {
            if (!pane)
                return;
            pane->setWindowTitle(u"Options "_qs + tool->ToolName());
            pane->show();
            player->Run();
            onlooker.LookAt(*pane);
        };
        lookAt(bound.toolSettingsPopoverViewController());
        lookAt(bound.toolSettingsViewController());
        player->Do([&] { ShowToolHelp(tool->ToolID(), db); });
        player->Run();
    }
}

TEST_P(EveryToolWindow, PalettesFitOnASmallScreen)
{
    Onlooker onlooker(theme);
    for (TGPickboardWindow* const window : TGPickboardWindow::All()) {
        window->show();
        player->Run();
        onlooker.LookAt(*window);
    }
}

// The large font must come first, since shared windows are created only once.
INSTANTIATE_TEST_SUITE_P(, EveryToolWindow, testing::Values("large", "dark"));
