#pragma once

#include <memory>

class QWidget;

// The views in which the current gradient is chosen and edited.

/// For the Tool Settings: the type, the direction and the saved gradients.
std::unique_ptr<QWidget> GradientToolOptions();
/// For the palette: also the colors, and commands for saving and deleting.
std::unique_ptr<QWidget> GradientToolPopover();
