#pragma once

#include <memory>

class QWidget;

// The options of the tools that place a file, and paste at a click.
std::unique_ptr<QWidget> TGPlaceToolOptionsController();
std::unique_ptr<QWidget> TGPasteSpecialToolOptionsController();
