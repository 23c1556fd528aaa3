#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"
#include "TessagramPro/Dialogs/SegmentedFaces.h"

// The segmented buttons of the window options. A segment's number is the value of its setting.

/// Single and double glazing.
SegmentedFace NbrPanesBtn();
SegmentedFace SillsBtn();

/// Shows a window with the current settings in a piece of wall.
class WindowView : public FernSampleView
{
public:
    WindowView() : FernSampleView({300, 200}) {}

protected:
    void drawMyContent() override;
};
