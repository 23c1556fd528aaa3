#pragma once

#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagram/Pickboard/ToolWindowView.h"

/// Owns the window of one palette, and opens it at its last position.
class TGPickboardController
{
public:
    explicit TGPickboardController(const TGUUID& palette, bool isOpen = true);

    TGPickboardWindow* window() { return &mWindow; }
    ToolWindowView* toolView() const { return mWindow.contentView(); }

    std::shared_ptr<TGPickboard> palette() const { return toolView()->pickboard(); }
    void setPalette(std::shared_ptr<TGPickboard> palette) { toolView()->setPickboard(std::move(palette)); }
    /// The size of a cell without the user's scale, in whole pixels.
    TGPoint toolSize() const { return toolView()->toolSize(); }
    void setToolSize(const TGPoint& size);
    PaletteOrientation orientation() const { return toolView()->orientation(); }
    void setOrientation(PaletteOrientation orientation) { toolView()->setOrientation(orientation); }
    bool popped() const { return toolView()->isPopped(); }

private:
    TGPickboardWindow mWindow;
};
