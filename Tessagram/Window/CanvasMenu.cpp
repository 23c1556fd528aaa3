// The context menu of the canvas.

#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Commands/ContextMenus.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <QContextMenuEvent>
#include <QMenu>

namespace {

// Replaces the whole selection with this one object. ShowNewSelection comes last, when the
// database already holds the new selection.
void SelectOnly(TGPtr<TGDB> db, const TGObjectSpec& object)
{
    db->UnselectAll(false);
    object->Select();
    db->InvalObject(object);
    ShowNewSelection(db);
}

} // namespace

// Returns null if no menu may open here. becomeFirstResponder() is tested last because it acts as
// well as answers: the canvas asks for the focus only once the other conditions hold.
std::unique_ptr<QMenu> TGDrawingCanvas::menuForEvent(const QContextMenuEvent& event)
{
    // The items apply to the active drawing or, while a text field has the keyboard focus, to that field.
    if (!db() || db() != ActiveDrawingWindow() || TGDrawingToolBase::toolInSession() ||
        !becomeFirstResponder())
        return nullptr;

    using T = TGObjectType;
    auto menu = std::make_unique<QMenu>(u"Canvas context menu"_qs, this);
    const TGPoint point = toDrawing(event.pos());
    TGObjectSpec object;
    // A guideline found by the general pick is passed over here. The next branch searches the
    // guidelines alone, and only while they are visible, so a guideline gets its own menu and is
    // not selected by the click.
    if (PickObject(db(), point, object) && !(object.List() == db()->GuideLineList())) {
        // With three objects selected, a click on one of them keeps all three, while a click on a
        // fourth leaves only that one selected.
        if (!object->Selected())
            SelectOnly(db(), object);
        BuildContextMenu(db(), menu.get(),
                         object->ObjectType() == T::kAdvText ? TGContextType::text : TGContextType::object,
                         object);
    } else if (db()->GuidelinesVisible() && PickObjList(db(), point, db()->GuideLineList(), object)) {
        BuildContextMenu(db(), menu.get(), TGContextType::guideLine, object);
    } else {
        BuildContextMenu(db(), menu.get(), TGContextType::emptyCanvas);
    }
    return menu;
}

void TGDrawingCanvas::contextMenuEvent(QContextMenuEvent* event)
{
    PopUpContextMenu(menuForEvent(*event), event->globalPos());
}
