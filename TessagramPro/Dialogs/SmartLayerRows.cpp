/*
 * Binds two rows directly to the layer settings, which must outlive the dialog. The name is
 * enabled only while UseSmartLayer is set.
 */
#include "TessagramPro/Dialogs/SmartLayerRows.h"

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Operations/SmartLayer.h"

void AddSmartLayerRows(FWDialog& dialog, aSmartLayer& layer)
{
    dialog.radio({"mWhichLayerBtns", "Place on:"}, {"The current layer", "The layer with this name"},
                 layer.UseSmartLayer);
    dialog.TextLine({"mLayerNameText", "Name:"}, layer.OurLayerName).EnabledWhen([&layer] {
        return layer.UseSmartLayer;
    });
}
