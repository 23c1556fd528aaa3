// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Dialogs/FernCoverFlow.h"

struct HighwaySymbRec;

/// Steps through the highway signs, and shows the one of gHighwaySymbol with its text.
class HighwaySymbolView : public FernCoverFlow
{
public:
    HighwaySymbolView() : FernCoverFlow({320, 240}) {}

private:
    void drawMyContent() override;
};

/// On the current context, whose y grows down. The sign is two radii high at most, and may be wider.
void DrawHighwaySign(const HighwaySymbRec& sign, TGPoint centre, double radius);
