#pragma once

#include "TessagramPro/Icons/BaseToolIcon.h"

class TGPickboardItem;
class TGStrokeworks;

enum class ToolIconType : quint32 {
#define TOOL_ICON(type, routine, function, page) type,
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON
    count
};

/// The icon of a procedural tool from ToolIcons.inc. The constructor draws the icon, and leaves the context
/// with the standard pen in black.
class ToolIcon final : public BaseToolIcon
{
public:
    ToolIcon(ToolIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// Draws nothing if the type is unknown.
    void Draw() override;
    /// Writes all icons in the size of this one to "ToolsIcons.pdf", in the folder for temporary images.
    /// Returns false if that fails.
    bool WriteOutAllIcons();

private:
#define TOOL_ICON(type, routine, function, page) void routine();
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON

    void DrawCameraHighlights();
    void DrawRadialTicks(double radius, double reach, int first, int last);
    void Squashed(const std::function<void()>& draw);
    void AboutAxis(const std::function<void()>& draw);
    void DrawPlates(int step);
    void DrawDrag(TGPoint from, TGPoint to);
    void DrawCornerSides();
    void DrawSharpCorner(double overlap);
    void DrawCubeOnAxis(double side);

    ToolIconType mType;
};

// For palettes, which can use these without the class.
#define TOOL_ICON(type, routine, function, page)                                                             \
    void function(std::shared_ptr<TGPickboardItem>* item, TGStrokeworks* env, TGTRect<short> rect);
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON
