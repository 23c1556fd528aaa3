/*
 * Measures what a paste would bring and asks about the layers it would add. Both measuring
 * functions start from a null rectangle and unite the bounds of each layer.
 */
#include "Tessagramdb/Clipboard/PasteSpecial.h"

#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

void GetClipRect(TGRect& bounds, TGPtr<TGDB> db)
{
    bounds.SetNull();
    for (const std::shared_ptr<TGLayer>& layer : *db->Layers())
        bounds |= TGListBounds(layer->LayerList());
}

bool ConfirmAddNewLayers(TGPtr<TGDB> destination, TGPtr<TGDB> source)
{
    const bool placed =
        TGUserDefaults::PasteSpecialPasteAtScale() || TGUserDefaults::PasteSpecialPasteAtMouse();
    // AcceptsNewLayers() comes last because it may ask the user. It is reached only when pasting
    // goes through layers and at the mouse or at scale.
    return !TGUserDefaults::PasteSpecialPasteThroughLayers() || !placed ||
           AcceptsNewLayers(source, destination, &TGObject::AllObjectTest, AllLayers);
}

void GhostRect(TGPtr<TGDB> destination, TGRect& bounds)
{
    bounds.SetNull();
    for (const std::shared_ptr<TGLayer>& layer : *TGClipboard()->Layers()) {
        double scale = destination->DefaultDrawingScale(); // also for layers that pasting would add
        if (TGUserDefaults::PasteSpecialPasteThroughLayers())
            if (const std::shared_ptr<TGLayer> target = destination->FindLayer(layer->Name()))
                scale = target->EffectiveScale();
        TGRect contents = TGListBounds(layer->LayerList());
        // From a layer with scale 1 to a target with scale 2, the contents become half as large.
        contents.Scale(layer->EffectiveScale() / scale);
        bounds |= contents;
    }
}

bool GoodClipRect(const TGRect& rect)
{
    // One extent is enough, so a horizontal or vertical line passes.
    return rect.Valid() && (rect.left < rect.right || rect.top < rect.bottom);
}
