#pragma once

#include <memory>

class QWidget;

// The views in which the current gradient is chosen and edited.

/// For the strip: its kind, its direction, and the saved ones.
std::unique_ptr<QWidget> GradientToolOptions();
/// For the palette: also its colours, and saving and deleting.
std::unique_ptr<QWidget> GradientToolPopover();
