// Handles what is dropped on the canvas.

#include "BMUtilities/SystemExtensions.h"
#include "Tessagram/Application/TGApplicationDelegate.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Documents/TGSymbolDragItem.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <QDropEvent>
#include <QMimeData>

void TGDrawingCanvas::dragEnterEvent(QDragEnterEvent* event)
{
    // Entering follows the same rule as moving, so the pointer shows at once whether a drop is
    // possible.
    dragMoveEvent(event);
}

void TGDrawingCanvas::dragMoveEvent(QDragMoveEvent* event)
{
    event->setDropAction(Qt::CopyAction);
    // Accepts only a source that allows copying, since the drop adds an object here and leaves the
    // source's own in place.
    event->setAccepted(event->possibleActions() & Qt::CopyAction &&
                       event->mimeData()->hasFormat(TGPasteboardTypeTGObject));
}

void TGDrawingCanvas::dropEvent(QDropEvent* event)
{
    const QMimeData& data = *event->mimeData();
    event->setDropAction(Qt::CopyAction);
    // Data in another format is never parsed. If the import fails, the event is not accepted,
    // which tells the source that nothing was dropped.
    event->setAccepted(data.hasFormat(TGPasteboardTypeTGObject) &&
                       importSymbolObject(data.data(TGPasteboardTypeTGObject), toDrawing(event->position())));
}

bool TGDrawingCanvas::importSymbolObject(const QByteArray& propertyList, const TGPoint& location)
{
    const TGSymbolDragItem item(propertyList);
    const TGPtr<TGDB> drawing = db();
    TGObject object = item.object();
    if (!drawing || object.EmptyObject()) {
        BMU::TGSysBeep();
        return false;
    }
    TGDrawingToolBase::cancelToolInSession();
    TGApplicationDelegate::Instance().setActiveDrawingWindow(drawing); // remarks are about this drawing
    // Comes ahead of the changes to the drawing below, including those made for a symbol from
    // another drawing.
    drawing->SetUndo();
    // Within one drawing, the object needs no conversion. Otherwise, the attributes are mapped
    // before the copy is made, and the symbols object stays in scope until the copy is finished.
    if (item.db() != drawing && object.ObjectType() == TGObjectType::user) {
        const StAddSymbolsToList symbols(drawing);
        TGAttributeMapper(drawing).AddListAttr(object.SymList());
        object = object.Copy();
    }
    if (object.ObjectType() == TGObjectType::user)
        SetTrueSize(drawing, object);
    // The drop point serves as a distance: with a drop at (5, 3), a part of the object at (1, 0)
    // ends up at (6, 3).
    object.Offset(drawing, location);
    // Comes before UnselectAll, while the old selection still exists. After both, the new object
    // will be the only one selected.
    drawing->InvalSelection();
    drawing->UnselectAll();
    SetObject(drawing, object);
    ShowNewSelection(drawing);
    if (item.db() == drawing)
        return true;
    // The next keys are for this drawing. A library that it would cover stays in front for the next symbol,
    // and Delete must not remove the symbol there.
    if (TGDrawingDocument::Find(item.db()) ||
        !window()->frameGeometry().contains(item.db()->Document()->Window()->geometry().center()))
        BringToFront(*window());
    else
        item.db()->SetSelectedSymbolIndex(item.db()->SymbolList().size()); // none
    return true;
}
