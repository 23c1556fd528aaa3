#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramProTools/LinearRepeat/FavoriteRepeats.h"

/// Edits gRepeat in place. Favorites are only written to their file by OK.
class LinearRepeatDialog : public FWDialog
{
public:
    explicit LinearRepeatDialog(TGPtr<TGDB> db);

private:
    void AddPresets();
    void PerformOK() override { mSetup.WriteOut(); }

    FavoriteRepeats mSetup;
};
