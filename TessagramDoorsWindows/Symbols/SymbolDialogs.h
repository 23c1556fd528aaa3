// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

class HighwaySymbolView;

/// Lets the user choose the sign and the text of gHighwaySymbol. Cancel doesn't restore them.
class HighwaySymbolDialog : public FWDialog
{
public:
    explicit HighwaySymbolDialog(TGPtr<TGDB> db);

    void DoRunHighwaySymbolDialog();

private:
    void getRoadTypeFromCoverFlow();
    void TurnOffDrawing();
    void PerformOK() override { TurnOffDrawing(); }
    void PerformCancel() override { TurnOffDrawing(); }

    HighwaySymbolView* mSampleBox;
    QWidget* mSymbText;
};
