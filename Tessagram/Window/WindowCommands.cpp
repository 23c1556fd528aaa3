// The commands that show and hide the parts of a drawing window.

#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/EditTextWindow/TGTextInspectorController.h"
#include "Tessagram/Inspectors/InspectorCatalogue.h"
#include "Tessagram/Inspectors/InspectorSidebar.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Pickboard/ToolMenu.h"
#include "Tessagram/Window/Bars/TGToolbar.h"
#include "Tessagram/Window/CanvasSplitViewController.h"
#include "Tessagram/Window/SidebarsSplitViewController.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/TGKeyStep.h"

namespace {

using namespace TGAssignedUUID;
using Document = TGDrawingDocument;
using Manager = TGFloatingInspectorManager;

// The document must already have its window controller, since the pointer is dereferenced without
// a test. The commands below reach the window through here.
TGDrawingWindowController& WindowOf(Document& document)
{
    return *document.drawingWindowController();
}

CanvasSplitViewController& BodyOf(Document& document)
{
    return *WindowOf(document).canvasSplitViewController();
}

// An empty sidebar has no tabs to show, so this is the condition for both toggling and showing it.
bool HasSidebar(Document& document)
{
    return !BodyOf(document).sidebarIsEmpty();
}

// The test for emptiness comes first: a sidebar without tabs counts as hidden even if its visible
// flag is still set. The result serves as the state of the toggle command and as the condition for
// hiding.
bool ShowsSidebar(Document& document)
{
    return HasSidebar(document) && BodyOf(document).sidebarVisible();
}

// The identifier is a template argument, so the lambdas can use it without capturing anything. It
// is bound by reference and therefore must name an object with static storage.
template <const QLatin1String& tab>
Command TabCommand(qint64 number)
{
    // The condition asks the same question as selectInspectorTab, which does nothing for a tab
    // that is not shown and otherwise also opens the sidebar.
    return {number, [](Document& d) { WindowOf(d).selectInspectorTab(tab); },
            [](Document& d) { return WindowOf(d).tabbedInspectorController()->showsTabWithIdentifier(tab); }};
}

void InvokeEditWindow(Document& document)
{
    TGDrawingCanvas& canvas = *WindowOf(document).drawingCanvas();
    // Emitting the canvas's signal takes the same path as a request from the canvas itself: the
    // window connects it to invokeEditWindow, which takes no argument and so ignores the flag.
    emit canvas.editWindowInvoked(canvas.inEditingSession());
}

void ChooseInspector(const QString& uuid)
{
    // The key is read when the item is chosen, not when the menu is filled, so Option can still be
    // pressed while the menu is open.
    if (TGKeyStep::HasModifierOfMouse(BMU::kOptionKey))
        Manager::sharedManager().tearOffInspectorWithUUID(uuid);
    else
        Manager::sharedManager().revealWithUUID(uuid);
}

void FillInspectors(Document&, QMenu& menu)
{
    for (const InspectorKind* kind : InspectorCatalogue()) {
        // Skipping a kind leaves a gap in the command numbers instead of moving the later ones:
        // the kind at place 3 gets cmdFirstPaletteWindow + 3 even if the one at place 2 cannot
        // float. The numbers must stay within the range that the table gives for this menu.
        if (!kind->canFloat())
            continue;
        // The action keeps the pointer, so the catalogue entry must outlive the menu item.
        TGMenuItem* const item = AddMenuItem(menu, kind->name(), cmdFirstPaletteWindow + kind->place(),
                                             [kind] { ChooseInspector(kind->uuidString); });
        CheckMenuItem(*item, Manager::viewWithUUIDIsFloating(kind->uuidString));
    }
}

// clang-format off
const Commands kCommands(Commands::KeepingTheEntry, {
    {cmdToggleToolbar, [](Document& d) { WindowOf(d).toolbar()->toggleShown(); }, {},
     [](Document& d) { return !WindowOf(d).toolbar()->isHidden(); }},
    {kToggleTextBar, [](Document& d) { WindowOf(d).toggleTextBar(); }, {},
     [](Document& d) { return !WindowOf(d).textInspectorController()->isHidden(); }},
    {cmdToggleToolSettings, [](Document& d) { WindowOf(d).sidebarsSplitViewController()->toggleInspector(); }, {},
     [](Document& d) { return !WindowOf(d).sidebarsSplitViewController()->inspectorCollapsed(); }},
    {kShowToolMenu, [](Document& d) { ToolMenu::popUpOver(*WindowOf(d).drawingCanvas()); }},
    SwitchOfDrawing<&TGDB::ShowPosition, &TGDB::SetShowPosition>(cmdShiwHidePositionIndicator),

    {cmdToggleSidebar, [](Document& d) { BodyOf(d).toggleSidebar(); }, HasSidebar, ShowsSidebar},
    {cmdShowSidebar, [](Document& d) { BodyOf(d).setSidebarVisible(true); }, HasSidebar},
    {cmdHideSidebar, [](Document& d) { BodyOf(d).setSidebarVisible(false); }, ShowsSidebar},
    {cmdInvokeEditWindow, InvokeEditWindow},
    {cmdDumpDrawingToConsole, [](Document& d) { WindowOf(d).dumpDrawingToConsole(); }},
    {cmdDumpLayerSummaryToConsole, [](Document& d) { WindowOf(d).dumpLayerSummaryToConsole(); }},
    TabCommand<objectTabID>(cmdSelectSidebarObjectTab),
    TabCommand<layerTabID>(cmdSelectSidebarLayerTab),
    TabCommand<symbolTabID>(cmdSelectSidebarSymbolTab),
    TabCommand<referencesTabID>(cmdSelectSidebarReferencesTab),

    {.number = cmdPalettesItem, .fill = FillInspectors, .items = {cmdFirstPaletteWindow, cmdLastPaletteWindow}},
    {cmdLayerWindow, [](Document&) { Manager::sharedManager().revealWithUUID(layerViewID); },
     [] { return FindInspectorKind(layerViewID) != nullptr; }},
});
// clang-format on

const Commands kChanges{{cmdFlipDrawingVertically, [](Document& d) { WindowOf(d).flipDrawingVertically(); }}};

} // namespace
