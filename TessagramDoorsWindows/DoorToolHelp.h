#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

/// Explains the line styles of doors: `DoorToolHelp(db).RunDialog()`.
class DoorToolHelp : public FWDialog
{
public:
    explicit DoorToolHelp(TGPtr<TGDB> db = {});
};
