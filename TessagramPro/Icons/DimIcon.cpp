/*
 * Maps each dimension type to the routine that DimIcons.inc pairs with it and draws it, either as
 * one icon or as pages of a PDF sheet. Construction already draws, so the functions generated at
 * the end just build a temporary DimIcon.
 */
#include "TessagramPro/Icons/DimIcon.h"

#include "BMUtilities/TemporaryFiles.h"
#include "Strokeworks/TGStrokeworks.h"

DimIcon::DimIcon(DimIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect)
    : BaseToolIcon(context, rect), mType(type)
{
    // mType and mSettings, a copy of gDimLineSet, are initialized before this body, so drawing can
    // rely on both.
    Draw();
    SetPen(kStdPen);
}

void DimIcon::Draw()
{
    Draw(mType);
}

void DimIcon::Draw(DimIconType type)
{
    // The enum comes from the same list, so a type's number is its routine's index and count is
    // the table's length.
    static constexpr void (DimIcon::*kRoutines[])() = {
#define DIM_ICON(type, routine, function) &DimIcon::routine,
#include "TessagramPro/Icons/DimIcons.inc"
#undef DIM_ICON
    };
    SetPen(kFinePen);
    if (type < DimIconType::count)
        (this->*kRoutines[size_t(type)])();
}

bool DimIcon::WriteOutAllIcons()
{
    using enum DimIconType;
    std::vector<Page> pages;
    // Each page copies type, because WriteIconSheet gets the pages after the loop variable is
    // gone.
    for (const DimIconType type : {line, baseline, datum, point, extendedLine, face, chain, running, radius,
                                   filletRadius, diameter, arcByCenter, extensionArc, faceAngle})
        pages.push_back(
            {type == filletRadius ? IconPage::plain : IconPage::dotted, [=, this] { Draw(type); }});
    return WriteIconSheet(TemporaryImageDirectory().toLocalFile() + u"/DimToolIcons.pdf"_qs,
                          u"TessagramPro"_qs, u"Dimension Tools Icons"_qs, pages);
}

#define DIM_ICON(type, routine, function)                                                                    \
    void function(std::shared_ptr<TGPickboardItem>*, TGStrokeworks* env, TGTRect<short> rect)                \
    {                                                                                                        \
        DimIcon(DimIconType::type, env->Context(), rect);                                                    \
    }
#include "TessagramPro/Icons/DimIcons.inc"
#undef DIM_ICON
