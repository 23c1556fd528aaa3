#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

/// Explains that a tool can't place objects on its own layer while commands only reach the current layer.
class SmartLayerErrorDW : public FWDialog
{
public:
    SmartLayerErrorDW() : FWDialog(nullptr, u"Layer Out of Reach"_qs)
    {
        label({"explanation", "To place objects on the named layer, turn on Drawing ▸ Edit All Layers. Until "
                              "then, they are placed on the current layer."});
        WithoutCancel();
    }
};
