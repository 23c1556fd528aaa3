#pragma once

#include "TessagramPro/Dialogs/FernSampleView.h"

/// Shows a door with the current settings in a piece of wall.
class DoorView : public FernSampleView
{
public:
    DoorView() : FernSampleView({300, 340}) {}

protected:
    void drawMyContent() override;
};
