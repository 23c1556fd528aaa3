// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Dialogs/FernCoverFlow.h"

struct HighwaySymbRec;

/// Lets the user step through the highway signs, and shows that of gHighwaySymbol with its text.
class HighwaySymbolView : public FernCoverFlow
{
public:
    HighwaySymbolView() : FernCoverFlow({320, 240}) {}

private:
    void drawMyContent() override;
};

/// Draws on the current context, with y pointing down. The sign is at most two radii high, but may be wider.
void DrawHighwaySign(const HighwaySymbRec& sign, TGPoint centre, double radius);
