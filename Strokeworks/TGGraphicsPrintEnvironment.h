#pragma once

#include "Strokeworks/TGStrokeworks.h"

/// The environment as paper wants it: sharp corners are cut off, and while it lives no text is greeked.
class TGGraphicsPrintEnvironment : public TGStrokeworks
{
public:
    explicit TGGraphicsPrintEnvironment(Platform::GraphicsContext* context, double minimumThinLine = 0.1);
    ~TGGraphicsPrintEnvironment() override { SetGreeking(mWasGreeking); }

private:
    const bool mWasGreeking = GetGreeking();
};
