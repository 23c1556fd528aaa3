/*
 * Fills the menu that opens for a right-click, with one list of commands for each kind of place.
 * `BuildContextMenu` picks the list by context type, and the lists name commands by number in the
 * order in which they appear. `AddCommands` looks up the main menu's item for each number and adds
 * that same item, so nothing is copied. Only two entries are created here, for going to a layer
 * and for removing a guide line; they carry their own action and run it after this code has
 * returned.
 */
#include "Tessagramdb/Commands/ContextMenus.h"

#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/StringTable.h"

#include <QMenu>

namespace {

/// Adds a separator. QMenu hides separators at its ends and next to another separator.
constexpr qint64 kDivider = 0;

void AddCommands(QMenu& menu, std::initializer_list<qint64> commands)
{
    // A number without a main menu item is skipped, but the dividers around it stay. QMenu then
    // shows them as one.
    for (const qint64 command : commands) {
        if (command == kDivider)
            menu.addSeparator();
        else if (TGMenuItem* const item = FindMenuItemMatchingCommand(command))
            menu.addAction(item);
    }
}

/// Adds an item that only exists in this context menu.
void AddOwnItem(QMenu& menu, const QString& title, qint64 command, TGMenuItem::Action action)
{
    auto* const item = new TGMenuItem(title, command, std::move(action));
    // `addAction` doesn't take ownership, so the parent is what deletes this item together with
    // the menu. Items of the main menu must not get this parent, or closing a context menu could
    // destroy them.
    item->setParent(&menu);
    menu.addAction(item);
}

void AddAttributeMenus(QMenu& menu, bool withColorPanels)
{
    AddCommands(menu, {cmdLineSubMenu, cmdArrowSubMenu, cmdDashSubMenu, cmdEndCapsSubMenu, cmdLineJoinSubMenu,
                       kDivider, cmdPenPatternSubMenu, cmdPenColorSubMenu});
    if (withColorPanels)
        AddCommands(menu, {cmdModalPenColor});
    AddCommands(menu, {kDivider, cmdFillPatternSubMenu, cmdFillColorSubMenu});
    if (withColorPanels)
        AddCommands(menu, {cmdModalFillColor});
    // The list ends with a divider so that callers can append their own commands directly.
    AddCommands(menu, {kDivider, cmdHatchSubMenu, kDivider});
}

void AddGoToLayer(TGPtr<TGDB> db, QMenu& menu)
{
    const std::shared_ptr<TGLayer> layer = PickedObjectLayer();
    // Without a layer, the index becomes the layer count, so the range check below covers both a
    // missing layer and an index outside the drawing. `layer` may be dereferenced only after that
    // check.
    const unsigned long index = layer ? db->FindLayerIndex(layer->LayerID()) : db->LayerCount();
    if (index >= db->LayerCount())
        return;
    const QString title = layer->Locked() ? LayerText(u"Go to Layer:  %1 %2"_qs).arg(u"🔒"_qs, layer->Name())
                                          : LayerText(u"Go to Layer:  %1"_qs).arg(layer->Name());
    // The command number is offset by the index: the layer at index 2 gets `cmdLayer + 2`. The
    // action keeps the index and not the layer, so it relies on the layer order staying the same
    // while the menu is open.
    AddOwnItem(menu, title, cmdLayer + qint64(index), [db, index] { db->ChangeCurrentLayer(index); });
}

void AddObjectMenus(TGPtr<TGDB> db, QMenu& menu)
{
    AddCommands(menu, {cmdCut, cmdCopy, cmdPaste, cmdDuplicate, cmdClear, kDivider});
    AddGoToLayer(db, menu);
    AddCommands(menu, {cmdMoveToLayerSubMenu, kDivider});
    // Without a selection, the attribute menus are left out.
    if (db->CountSelected() > 0)
        AddAttributeMenus(menu, true);
    AddCommands(menu, {cmdCreateSymbol});
}

void RemoveGuideLine(TGPtr<TGDB> db, const TGObjectSpec& guide)
{
    // This runs when the item is chosen, not when the menu is built, so the guide may have been
    // deleted in the meantime.
    if (!db || !guide || guide->Deleted())
        return;
    // Undo is set before the guide changes; the window and the selection info are refreshed after
    // it.
    db->SetUndo();
    guide->VirtualDelete(db);
    db->InvalWindow();
    db->InvalSelectionInfo();
}

} // namespace

void BuildContextMenu(TGPtr<TGDB> db, QMenu* menu, TGContextType type, const TGObjectSpec& object)
{
    switch (type) {
    case TGContextType::palette:
        AddAttributeMenus(*menu, false);
        return AddCommands(*menu, {cmdTogglePaletteOrientation, cmdDisplayWindowSettings});
    case TGContextType::object:
        return AddObjectMenus(db, *menu);
    case TGContextType::text:
        AddObjectMenus(db, *menu);
        // The object menus end with a command, so the divider has to come first here.
        return AddCommands(*menu, {kDivider, cmdAdvTextOptions});
    case TGContextType::ruler:
        return AddCommands(*menu, {cmdToggleRulers, cmdToggleGrid, cmdShowHideGuideLines, kDivider,
                                   cmdToggleObjectSnap, cmdToggleGridSnap});
    case TGContextType::emptyCanvas:
        return AddCommands(*menu, {cmdMoveToLayerSubMenu,
                                   kDivider,
                                   cmdToggleObjectSnap,
                                   cmdToggleGridSnap,
                                   kDivider,
                                   cmdToggleRulers,
                                   cmdToggleGrid,
                                   cmdShowHideGuideLines,
                                   kDivider,
                                   cmdRemoveAllGuides,
                                   kDivider,
                                   cmdSave,
                                   cmdRevertToLastSaved,
                                   kDivider,
                                   cmdDrawingSetup,
                                   kDivider,
                                   cmdPageSetup,
                                   cmdPrint,
                                   cmdPrintSheets,
                                   kDivider,
                                   cmdQuit});
    case TGContextType::guideLine:
        // `db` and `object` are captured by value because the references end with this call, while
        // the action runs later.
        AddOwnItem(*menu, LocalizedText(u"Remove Guide Line"_qs), cmdRemoveGuideLine,
                   [db, object] { RemoveGuideLine(db, object); });
        return AddCommands(*menu, {cmdShowHideGuideLines});
    // Also handles `application`, which has no case of its own.
    default:
        return AddCommands(*menu, {cmdQuit});
    }
}
