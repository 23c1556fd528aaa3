#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramProTools/LinearRepeat/FavoriteRepeats.h"

/// Edits gRepeat in place, and the favourites, which reach their file by OK alone.
class LinearRepeatDialog : public FWDialog
{
public:
    explicit LinearRepeatDialog(TGPtr<TGDB> db);

private:
    void AddPresets();
    void PerformOK() override { mSetup.WriteOut(); }

    FavoriteRepeats mSetup;
};
