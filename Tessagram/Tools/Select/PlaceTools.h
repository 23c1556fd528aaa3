#pragma once

#include <memory>

class TGDrawingToolBase;

/// Pastes the clipboard where the user clicks. Its item is in no palette, and uses the identifier of another
/// tool.
struct TGPasteSpecialTool
{
    static std::shared_ptr<TGDrawingToolBase> tool();
};
