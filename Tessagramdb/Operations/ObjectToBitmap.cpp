/*
 * Renders the selection before it touches the drawing, so a failed capture only beeps and leaves
 * the objects and the undo state as they were. The originals are then deleted and the bitmap goes
 * to the place of one of them.
 */
#include "Tessagramdb/Operations/ObjectToBitmap.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Color.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"

void ObjectToBitmap(TGPtr<TGDB> db)
{
    constexpr double kDotsPerInch = 300;
    const auto picture =
        CaptureDrawingInBitmapContext(db, &TGObject::SelectedObjectTest, RequestedLayers,
                                      InkedArea(db, &TGObject::SelectedObjectTest, RequestedLayers), true,
                                      kDotsPerInch, Platform::Colors::Clear);
    if (!picture)
        return BMU::TGSysBeep();
    TGObject bitmap;
    CreateBitsObjFromContext(*picture, bitmap);
    bitmap.Select();

    db->SetUndo();
    db->InvalSelection();
    // Has to run before the deletion, while the objects are still selected. Each match overwrites
    // the one before, so the last one counts. If only references are selected, this stays empty
    // and the bitmap goes to the end of the current list.
    TGObjectSpec frontmost;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        if (selected.Object()->ObjectType() != TGObjectType::kRef) // references are on their own layer
            frontmost = selected.Spec();
    db->DeleteUndoSelected();
    if (frontmost)
        frontmost.List().Insert(db, (unsigned long)frontmost.Index(), bitmap);
    else
        db->CurrentList().Append(db, bitmap);
    ShowNewSelection(db);
}
