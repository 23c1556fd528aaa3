// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"

class HighwaySymbolView;

/// Chooses the sign and the text of gHighwaySymbol. What was chosen stays so after Cancel too.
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
