/*
 * Chooses and draws the icons, and holds the strokes that several of them share. The list in
 * DWIcons.inc is expanded into the enum, the table of routines and the free functions, so a new
 * entry reaches all of them in the same order. A free function makes a temporary DWIcon, whose
 * constructor looks up the routine for its type and runs it.
 */
#include "TessagramDoorsWindows/Symbols/DWIcon.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Icons/IconShapes.h"

DWIcon::DWIcon(DWIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect)
    : BaseToolIcon(context, rect), mType(type)
{
    // The type must be set by now, as Draw reads it; the initializer list does that.
    Draw();
}

void DWIcon::Draw()
{
    Draw(mType);
}

void DWIcon::Draw(DWIconType type)
{
    // The position of a routine equals the value of its type, because the enum expands the same
    // list.
    static constexpr void (DWIcon::*kRoutines[])() = {
#define DW_ICON(type, routine, function) &DWIcon::routine,
#include "TessagramDoorsWindows/Symbols/DWIcons.inc"
#undef DW_ICON
    };
    // A negative type becomes a huge number in the conversion, so one comparison rejects both
    // ends. The value of count equals the table size and is rejected too.
    if (size_t(type) < std::size(kRoutines))
        (this->*kRoutines[size_t(type)])();
}

bool DWIcon::WriteOutAllIcons(const QString& path)
{
    std::vector<Page> pages;
    // The number is captured by value, since the page may be drawn after the loop has moved on.
    // The loop stops before the occupancy sensor, which gets a plain page of its own below.
    for (int number = 0; number < int(DWIconType::occupancySensor); ++number)
        pages.push_back({IconPage::dotted, [this, number] { Draw(DWIconType(number)); }});
    // Page and type numbers still match here, so the type serves as the position for inserting.
    pages.insert(pages.begin() + int(DWIconType::groundFaultOutlet),
                 {IconPage::plain, [this] { DrawOccupSensorTl(); }});
    return WriteIconSheet(path, u"Zidiz & Avoriza"_qs, u"Zidiz & Avoriza Icons"_qs, pages);
}

// Strokes that several icons use

QRectF DWIcon::Placed(TGPoint center, IconSize width, IconSize height) const
{
    const TGPoint size = By(width, height);
    return CenterOnPt(center, size.h, size.v);
}

QPainterPath DWIcon::PlacedCircle(TGPoint center, IconSize diameter) const
{
    return IconShapes::Oval(Placed(center, diameter, diameter));
}

QPainterPath DWIcon::Hexagon(TGPoint center, IconSize toFlats) const
{
    const TGPoint scale = By(toFlats, toFlats);
    return CreateHexPolyPath(TranslateScale(center, scale.h, scale.v));
}

/// Draws a centered label. Its baseline is `rise` above the bottom of a line of this size.
void DWIcon::DrawLabel(const QString& text, double size, double rise, FernColor color)
{
    // The text is centered on this point. For size 12 and rise 2 that is y = -4: the line's bottom
    // is at -6 when centered on zero, and the baseline belongs 2 higher.
    DrawCenteredText(text, Lettering(size, color), At(0, rise - size / 2));
}

/// Represents a text.
void DWIcon::DrawGrayBar(const QRectF& bar)
{
    // The outline has the color of the fill. The pen stays gray afterwards, so icons draw their
    // bars last.
    SetPen(kStdPen, kLtGrayRGB);
    Crisp([&] { StrokeFill(IconShapes::Box(bar), kLtGrayRGB); });
}

void DWIcon::DrawGrayBar(TGPoint corner, TGPoint size)
{
    DrawGrayBar(TGRect(corner, corner + size));
}

void DWIcon::DrawGraySquare(TGPoint center)
{
    DrawGrayBar(Placed(center, {2.5, 3.5}, {2.5, 3.5}));
}

// Each entry gives two overloads. The one with the item ignores it and passes the context on to
// the other.
#define DW_ICON(type, routine, function)                                                                     \
    void function(const std::shared_ptr<TGPickboardItem>&, TGStrokeworks* env, TGTRect<short> rect)          \
    {                                                                                                        \
        function(env->Context(), rect);                                                                      \
    }                                                                                                        \
    void function(Platform::GraphicsContext* context, TGTRect<short> rect)                                   \
    {                                                                                                        \
        DWIcon(DWIconType::type, context, rect);                                                             \
    }
#include "TessagramDoorsWindows/Symbols/DWIcons.inc"
#undef DW_ICON

void DraDrawEdgeDetTlIconwXXX(Platform::GraphicsContext* context, TGTRect<short> rect)
{
    DrawEdgeDetTlIcon(context, rect);
}

void DrawDrawExhaustFanTlIconXXX(Platform::GraphicsContext* context, TGTRect<short> rect)
{
    DrawExhaustFanTlIcon(context, rect);
}
