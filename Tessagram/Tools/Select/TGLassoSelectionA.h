#pragma once

#include <memory>

class TGDrawingToolBase;

/// A lasso that selects nothing, and leaves its stroke in the drawing as a smooth polygon. No item of the
/// palette has it.
struct TGLassoSelectionA
{
    static std::shared_ptr<TGDrawingToolBase> tool();
};
