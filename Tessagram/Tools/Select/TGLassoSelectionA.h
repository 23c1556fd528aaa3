#pragma once

#include <memory>

class TGDrawingToolBase;

/// A lasso that selects nothing, and adds its stroke to the drawing as a smooth polygon. It has no item in
/// the palette.
struct TGLassoSelectionA
{
    static std::shared_ptr<TGDrawingToolBase> tool();
};
