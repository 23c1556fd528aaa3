/*
 * Turns the list in ToolIcons.inc into code by expanding it with different definitions of
 * TOOL_ICON: as a table of methods, as the pages of a PDF, and as free functions for palettes.
 * Thus, the list alone decides which tools appear in all three.
 */
#include "TessagramPro/Icons/ToolIcon.h"

#include "BMUtilities/TemporaryFiles.h"
#include "Strokeworks/TGStrokeworks.h"

ToolIcon::ToolIcon(ToolIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect)
    : BaseToolIcon(context, rect), mType(type)
{
    Draw();
    SetPen(kStdPen);
}

void ToolIcon::Draw()
{
    // The enum expands the same list, so a type is also the index of its routine.
    static constexpr void (ToolIcon::*kRoutines[])() = {
#define TOOL_ICON(type, routine, function, page) &ToolIcon::routine,
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON
    };
    // This also keeps `count` itself from reading past the table.
    if (mType < ToolIconType::count)
        (this->*kRoutines[size_t(mType)])();
}

bool ToolIcon::WriteOutAllIcons()
{
    // The routines run on this object, so the pages must not outlive it.
    const std::vector<Page> pages = {
#define TOOL_ICON(type, routine, function, page) {IconPage::page, [this] { routine(); }},
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON
    };
    return WriteIconSheet(TemporaryImageDirectory().toLocalFile() + u"/ToolsIcons.pdf"_qs, u"TessagramPro"_qs,
                          u"TessagramPro Icons"_qs, pages);
}

// Constructing the temporary icon is what draws.
#define TOOL_ICON(type, routine, function, page)                                                             \
    void function(std::shared_ptr<TGPickboardItem>*, TGStrokeworks* env, TGTRect<short> rect)                \
    {                                                                                                        \
        ToolIcon(ToolIconType::type, env->Context(), rect);                                                  \
    }
#include "TessagramPro/Icons/ToolIcons.inc"
#undef TOOL_ICON
