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

/// The icon of a procedural tool, one of those in ToolIcons.inc. Making it draws it, and leaves the standard
/// pen in black.
class ToolIcon final : public BaseToolIcon
{
public:
    ToolIcon(ToolIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// Nothing for a type that there is not.
    void Draw() override;
    /// At this icon's size, to "ToolsIcons.pdf" among the temporary images. False when that fails.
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

// For a palette, which need not know the class.
#define TOOL_ICON(type, routine, function, page)                                                             \
    void function(std::shared_ptr<TGPickboardItem>* item, TGStrokeworks* env, TGTRect<short> rect);
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON
