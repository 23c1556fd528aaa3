/*
 * Turns a drawing context into an icon canvas: it fixes the center and the size class, and offers
 * short calls for pens, paths, fills, text and clipping. Measures pass through the small or large
 * choice that the constructor makes from the rectangle. To write a PDF, the same object is pointed
 * at one page context after another, runs the caller's drawing functions there, and finally goes
 * back to the context it came with.
 */
#include "TessagramPro/Icons/BaseToolIcon.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Icons/IconSheet.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QImage>

using namespace IconShapes;

namespace {

// Only the width decides: a rectangle 34 wide gets the small measures and one 35 wide the large
// ones.
constexpr int kLeastLargeWidth = 35;

// Moves each channel from the pixel's gray toward its own value and keeps alpha. At saturation
// 0.5, a level of 200 over gray 100 becomes 150.
QImage WithSaturation(const QImage& source, double saturation)
{
    // This format stores a pixel as one QRgb without premultiplied alpha, which the cast of the
    // scan line below relies on.
    QImage image = source.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < image.height(); ++y) {
        for (QRgb& pixel : std::span(reinterpret_cast<QRgb*>(image.scanLine(y)), size_t(image.width()))) {
            const auto paler = [&, gray = qGray(pixel)](int level) {
                // A negative saturation counts as 0, since it would otherwise push the levels past
                // gray to the complementary side.
                return qRound(std::lerp(gray, level, std::max(saturation, 0.0)));
            };
            pixel = qRgba(paler(qRed(pixel)), paler(qGreen(pixel)), paler(qBlue(pixel)), qAlpha(pixel));
        }
    }
    return image;
}

} // namespace

// The center lies half a unit beyond the rectangle's midpoint in both directions, while mRect
// keeps the unshifted sides for border, clip and page.
BaseToolIcon::BaseToolIcon(Platform::GraphicsContext* context, const TGTRect<short>& rect)
    : FernQuartzEnv(context), mCenter(rect.MidPt() + TGPoint(0.5, 0.5)), mRect(rect),
      mIsLarge(rect.Width() >= kLeastLargeWidth), mPaletteSize(TGUserDefaults::PaletteSize())
{
    ResetPen();
}

void BaseToolIcon::DrawDots()
{
    // A QRectF starts at its smallest y, here the lower edge. In a small icon the dots span 8 to 9
    // and 11 to 12 to the right of the center.
    const QRectF first(At({8, 13}, {-9, -14}), QSizeF(Set(1, 2), Set(1, 2)));
    SetPen(kStdPen);
    StrokeFill(Oval(first), kBlackRGB);
    StrokeFill(Oval(first.translated(Set(3, 4), 0)), kBlackRGB);
}

void BaseToolIcon::DrawBorder()
{
    SetPen(2);
    FrameRect(mRect);
}

TGRect BaseToolIcon::Around(IconSize halfWidth, IconSize halfHeight) const
{
    return {mCenter, Of(halfWidth), Of(halfHeight)};
}

// Pens and strokes

void BaseToolIcon::ResetPen()
{
    SetFinePenSize();
    SetLineCap(Platform::PenCap::Round);
    SetLineJoin(Platform::PenJoin::Round);
}

// Without a color the pen turns black, so changing only the width this way also drops the current
// color.
void BaseToolIcon::SetPen(IconSize width, FernColor color)
{
    SetLineWidth(Of(width));
    SetPenColor(color.RGB());
}

void BaseToolIcon::SetHilitePen()
{
    SetPen(kIconBoldPen, IconHiliteColor());
}

void BaseToolIcon::Stroke(const QPainterPath& path)
{
    AddPath(path);
    Stroke();
}

void BaseToolIcon::StrokeDashed(const QPainterPath& path, std::initializer_list<double> dashes)
{
    const StContextState state(Context());
    SetDash(dashes);
    Stroke(path);
}

void BaseToolIcon::Fill(const QPainterPath& path, FernColor color)
{
    SetFillColor(color.RGB());
    AddPath(path);
    Fill();
}

void BaseToolIcon::StrokeFill(const QPainterPath& path, FernColor fill)
{
    SetFillColor(fill.RGB());
    AddPath(path);
    StrokeFill();
}

void BaseToolIcon::Clipped(const QPainterPath& clip, const std::function<void()>& draw)
{
    const StContextState state(Context());
    AddPath(clip);
    ClipContext();
    draw();
}

void BaseToolIcon::ClippedToIcon(const std::function<void()>& draw, const TGTRect<short>& added)
{
    // Changes a copy, because mRect is also the border and the page box of the sheet.
    TGTRect<short> clip = mRect;
    clip += added;
    Clipped(Box(clip), draw);
}

void BaseToolIcon::Crisp(const std::function<void()>& draw)
{
    SetAntialiasOff();
    draw();
    RestoreAntiAlias();
}

// Markers

void BaseToolIcon::DrawClicks(std::initializer_list<TGPoint> points, IconSize pen)
{
    SetPen(pen, IconSnapIndicatorColor());
    for (const TGPoint point : points)
        DrawMiniPoint(point);
}

void BaseToolIcon::DrawDottedPath(const QPainterPath& path)
{
    // Set before the state is saved, so the guideline color stays in force afterward, while the
    // pen width and the dashes are undone.
    SetPenColor(IconGuidelineColor());
    const StContextState state(Context());
    SetStdPenSize();
    StrokeDashed(path, {1, 2});
}

void BaseToolIcon::DrawDottedDragLine(TGPoint from, TGPoint to)
{
    DrawDottedPath(Polyline({from, to}));
}

void BaseToolIcon::DrawArrow(TGPoint tip, double length, double halfWidth, double degrees)
{
    DrawFullArrow(tip, length, halfWidth, degrees, true, true);
}

TGTextAttributes BaseToolIcon::Lettering(double size, FernColor color)
{
    // If this font is not installed, its substitute has the same widths. The font of windows would not fit.
    return {Platform::Font(u"Times-Roman"_qs, size), color.GetNSColor()};
}

void BaseToolIcon::DrawCenteredText(const QString& text, const TGTextAttributes& attributes,
                                    TGPoint baselineMiddle)
{
    const StContextState state(Context());
    // TextSize is given no font and measures with that of the context, so the font must be set
    // first.
    Context()->SetFont(attributes.font);
    SetupText();
    // Only x is shifted: text 20 wide around 50 starts at 40, and y remains the baseline.
    SetTextPosition(baselineMiddle - TGPoint(Context()->TextSize(text).width() / 2, 0));
    DrawText(text, attributes);
}

void BaseToolIcon::DrawImageInRect(const QImage& image, const QRectF& rect)
{
    DrawImageRefInRect(gIconColorSaturation < 1 ? WithSaturation(image, gIconColorSaturation) : image, rect);
}

// Sheets

bool BaseToolIcon::WriteIconSheet(const QString& path, const QString& creator, const QString& title,
                                  const std::vector<Page>& pages)
{
    const std::unique_ptr<IconSheet> sheet = CreatePDFContext(path, creator, title, mRect);
    if (!sheet)
        return false;
    // Remembered because each page replaces the context of this object.
    Platform::GraphicsContext* const own = Context();
    for (const Page& page : pages) {
        if (page.kind == IconPage::none)
            continue;
        BeginPDFPage(*sheet);
        page.draw();
        if (page.kind == IconPage::dotted)
            DrawDots();
        EndPDFPage();
    }
    // Goes back before the sheet is finished, so the icon no longer refers to a page's context.
    DrawOn(own);
    return sheet->Finish();
}

std::unique_ptr<IconSheet> BaseToolIcon::CreatePDFContext(const QString& path, const QString& creator,
                                                          const QString& title, const QRectF& pageBox)
{
    auto sheet = std::make_unique<IconSheet>(path, creator, title, pageBox);
    return sheet->IsOpen() ? std::move(sheet) : nullptr;
}

void BaseToolIcon::BeginPDFPage(IconSheet& sheet)
{
    DrawOn(sheet.NewPage());
    // Paired with RestoreState in EndPDFPageNoBorder, so each page needs exactly one of the two
    // end functions.
    SaveState();
    ResetPen();
}

void BaseToolIcon::EndPDFPage()
{
    // Drawn before the state is restored, so the border's pen does not outlast the page.
    DrawBorder();
    EndPDFPageNoBorder();
}

void BaseToolIcon::EndPDFPageNoBorder()
{
    RestoreState();
}

void BaseToolIcon::DrawOn(Platform::GraphicsContext* context)
{
    // Assigns only the base class part. Center, rectangle and size class stay, so a page shows the
    // icon with the same measures.
    FernQuartzEnv::operator=(FernQuartzEnv(context));
}
