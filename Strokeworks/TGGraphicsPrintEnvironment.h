#pragma once

#include "Strokeworks/TGStrokeworks.h"

/// For drawing on paper. Sharp corners are beveled. While an object of this class exists, greeking is off
/// everywhere, so that small text is drawn as text and not as gray bars.
class TGGraphicsPrintEnvironment : public TGStrokeworks
{
public:
    explicit TGGraphicsPrintEnvironment(Platform::GraphicsContext* context, double minimumThinLine = 0.1);
    ~TGGraphicsPrintEnvironment() override { SetGreeking(mWasGreeking); }

private:
    const bool mWasGreeking = GetGreeking();
};
