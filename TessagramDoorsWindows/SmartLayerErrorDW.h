#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

/// Tells the user that a tool's own layer is of no use while commands reach only the current one.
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
