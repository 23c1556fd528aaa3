#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramProTools/PictureFrame/PictureFrameSetups.h"

class PictureFrameView;

/// Edits gPictureFrame in place. Favorites are written to their file unless the dialog is canceled.
class PictureFrameDialog : public FWDialog
{
public:
    explicit PictureFrameDialog(TGPtr<TGDB> db);

private:
    void AddPictureRows();
    void AddWidthRow(const QString& prefix, const QString& label, double& width,
                     const std::array<double, 3>& steps);
    void PerformOK() override { mSetup.WriteOut(); }

    PictureFrameSetups mSetup;
    PictureFrameView* mSampleBox;
};
