#include "Tessagramdb/Operations/ObjectToBitmap.h"

#include "BMUtilities/SystemExtensions.h"
#include "Platform/Color.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

void ObjectToBitmap(TGPtr<TGDB> db)
{
    constexpr double kDotsPerInch = 300;
    const auto picture =
        CaptureDrawingInBitmapContext(db, &TGObject::SelectedObjectTest, RequestedLayers,
                                      db->SelectedExtents(), true, kDotsPerInch, Platform::Colors::Clear);
    if (!picture)
        return BMU::TGSysBeep();
    TGObject bitmap;
    CreateBitsObjFromContext(*picture, bitmap);

    db->SetUndo();
    db->InvalSelection();
    db->DeleteUndoSelected();
    SetObject(db, bitmap);
    ShowNewSelection(db);
}
