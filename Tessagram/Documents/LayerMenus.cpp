// The menus that list a drawing's layers, sheets and views.

#include "Tessagram/Documents/LayerMenus.h"

#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

namespace {

using Document = TGDrawingDocument;

// Lists the layers from the highest index down to 0. The command number is cmdLayer plus the
// layer's index, not its place in the menu, so the first of three items is cmdLayer + 2.
void FillLayers(Document& document, QMenu& menu)
{
    const TGPtr<TGDB> db = document.DB();
    // The test comes before the decrement, so the unsigned index runs from LayerCount() - 1 to 0
    // and isn't used if there are no layers.
    for (unsigned long i = db->LayerCount(); i-- > 0;) {
        // Captures the index by value, since the item is chosen long after the loop has ended.
        const auto selectLayer = [db, i] { db->ChangeCurrentLayer(i); };
        CheckMenuItem(*AddMenuItem(menu, db->GetLayer(i)->Name(), cmdLayer + qint64(i), selectLayer),
                      i == db->CurrentLayerIndex());
    }
}

void FillSheets(Document& document, QMenu& menu)
{
    const TGPtr<TGDB> db = document.DB();
    for (unsigned long i = 0; i < db->Sheets().size(); ++i) {
        const TGSheet& sheet = db->Sheets()[i];
        const auto selectSheet = [db, i] { db->SelectSheet(i); };
        // The check mark compares IDs, while the item selects by position.
        CheckMenuItem(*AddMenuItem(menu, sheet.SheetName(), cmdSheet + qint64(i), selectSheet),
                      sheet.SheetID() == db->CurrentSheet());
    }
}

// Numbers the views upwards from cmdView. Each item holds its own copy of the view, so it doesn't
// depend on the list it was read from.
void FillViews(Document& document, QMenu& menu)
{
    const TGPtr<TGDB> db = document.DB();
    qint64 command = cmdView;
    for (const ViewRec& view : db->Views())
        AddMenuItem(menu, view.Name(), command++, [db, view] { db->ShowView(view); });
}

/// Ignores objects that are already on the target layer, and references, which always stay on their layer.
bool HasObjectsToMove(TGPtr<TGDB> db, const std::shared_ptr<TGLayer>& target = nullptr)
{
    // Stops at the first match. Without a target, an object on any layer counts, as no layer
    // equals a null pointer.
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();) {
        if (each.CurrentIterationLayer() != target && each.Object()->ObjectType() != TGObjectType::kRef)
            return true;
    }
    return false;
}

// Each submenu numbers its items from the first command of its pair. Moving by submenu needs a
// second layer, while cmdMoveObjectsLayer needs an object outside the current layer.
const Commands kCommands{
    {.number = cmdMoveToLayerSubMenu,
     .canRun = [](Document& d) { return HasObjectsToMove(d.DB()) && d.DB()->LayerCount() > 1; },
     .fill = [](Document& d, QMenu& menu) { updateMoveToLayerMenu(d.DB(), menu); },
     .items = {cmdMoveToLayer, cmdLastMoveToLayer}},
    {cmdMoveObjectsLayer, [](Document& d) { d.DB()->MoveSelectionToLayer(d.DB()->CurrentLayerIndex()); },
     [](Document& d) { return HasObjectsToMove(d.DB(), d.DB()->CurrentLayer()); }},
    {.number = cmdSetLayerSubMenu, .fill = FillLayers, .items = {cmdLayer, cmdLastLayer}},
    {.number = cmdSheetsSubMenu, .fill = FillSheets, .items = {cmdSheet, cmdLastSheet}},
    {.number = cmdSetViewSubMenu, .fill = FillViews, .items = {cmdView, cmdLastView}, .keepsEntry = true},
};

} // namespace

void updateMoveToLayerMenu(TGPtr<TGDB> db, QMenu& menu)
{
    for (unsigned long i = db->LayerCount(); i-- > 0;) {
        const std::shared_ptr<TGLayer> layer = db->GetLayer(i);
        const auto move = [db, i] { db->MoveSelectionToLayer(i); };
        // Several layers can be checked at once, one for each that the selection has objects on.
        CheckMenuItem(*AddMenuItem(menu, layer->Name(), cmdMoveToLayer + qint64(i), move),
                      db->GetSelectionInfo()->Count(layer->LayerID()) > 0);
    }
}
