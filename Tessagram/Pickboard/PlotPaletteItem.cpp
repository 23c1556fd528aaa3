/*
 * Paints one cell of a palette in layers: the highlight of the current tool, its picture or name,
 * the dots for options, and translucent veils for unbound and quarantined tools. A tool with a
 * painter is drawn into an image on white, which is measured, drawn again if too large, and
 * recolored for the desktop. Other tools show an icon or, without one, their name. Nothing is
 * cached here, so colors and scale are read again at the next painting.
 */
#include "Tessagram/Pickboard/PlotPaletteItem.h"

#include "Platform/Appearance.h"
#include "Platform/ThemedIcon.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QBitmap>
#include <QGuiApplication>
#include <QPainter>
#include <QPainterPath>
#include <QPalette>
#include <QWidget>

namespace {

constexpr double kPictureShareOfCell = 0.75;
constexpr TGTRect<short> kDrawn(0, 0, 32, 23); // the size that pictures drawn in code are made for
constexpr double kCurrentOpacity = 0.2;
constexpr double kVeilOpacity = 0.25;
constexpr double kIndicatorOpacity = 0.55;
constexpr double kScaleOfRoundIndicator = 1.4;
constexpr double kNamePoints = 8;

// Asks for the active colors, since a palette's window does not accept focus and would otherwise
// look disabled.
QColor DesktopColor(QPalette::ColorRole role)
{
    return QGuiApplication::palette().color(QPalette::Active, role);
}

/// The pictures of a plug-in are in its own bundle.
QIcon PictureOf(const TGPickboardItem& item)
{
    const Platform::Bundle bundle =
        item.ToolOwner() ? item.ToolOwner()->bundle() : TGExternal::currentBundle();
    // A null result means that the bundle has no such file, and the item's URL is used. If that is
    // empty too, the icon is null and the cell shows the name.
    const QString named = bundle.File(item.ToolImageName());
    const QString path = named.isNull() ? item.ToolImageURL() : named;
    return path.endsWith(u".svg") ? Platform::ThemedIcon(path) : QIcon(path);
}

/// If the picture is a sample of the tool's line, drawn on white, returns it in its own color. Null for any
/// other picture.
QImage SampleOfPen(const QImage& onWhite, const QColor& pen)
{
    constexpr int kRounding = 3;
    // The pen's greatest distance from white in one channel, which turns a pixel's distance into
    // its share of ink. With the pen (55, 155, 255) this is 200, so a pixel (155, 205, 255) has
    // 100 / 200 = 0.5 ink and becomes the pen's color with alpha 128.
    const int most = 255 - std::min({pen.red(), pen.green(), pen.blue()});
    // White would divide by zero below. A gray pen is refused because any gray picture would pass
    // as its sample.
    if (most == 0 || pen.saturation() == 0)
        return {};
    constexpr int kDarkest = 60; // gray value of a line that is visible in dark mode
    const bool isLost = Platform::IsDarkMode() && qGray(pen.rgb()) < kDarkest;
    const QColor shown = isLost ? ReadableColor(Platform::Color(pen)) : pen;
    // The loop writes colors that are not multiplied by alpha, which this format expects.
    QImage sample = onWhite.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < sample.height(); ++y)
        for (QRgb& pixel : std::span(reinterpret_cast<QRgb*>(sample.scanLine(y)), size_t(sample.width()))) {
            const double ink = double(255 - std::min({qRed(pixel), qGreen(pixel), qBlue(pixel)})) / most;
            const auto isMixed = [ink](int seen, int own) {
                return std::abs(255 - ink * (255 - own) - seen) <= kRounding;
            };
            // One pixel that is no mixture of pen and white, within the rounding, rejects the
            // whole picture.
            if (!isMixed(qRed(pixel), pen.red()) || !isMixed(qGreen(pixel), pen.green()) ||
                !isMixed(qBlue(pixel), pen.blue()))
                return {};
            // A pixel darker than the pen can have more than 1 ink, hence the limit.
            pixel = qRgba(shown.red(), shown.green(), shown.blue(), std::min(qRound(255 * ink), 255));
        }
    return sample;
}

// The white ground matters to the callers: ExtentOfInk and SampleOfPen take white as empty.
QImage PaintedOnWhite(TGPickboardItemRef item, QSize size, double growth)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::white);
    {
        Platform::GraphicsContext context(&image);
        // Applied from last to first: the middle of kDrawn moves to the origin, is scaled there,
        // and then moves to the middle of the image.
        context.Concat(QTransform::fromTranslate(size.width() / 2.0, size.height() / 2.0)
                           .scale(growth, growth)
                           .translate(-kDrawn.Width() / 2.0, -kDrawn.Height() / 2.0));
        const auto env = TGStrokeworks::Create(&context, 1, true, 0);
        item->ToolPainter()(&item, env.get(), kDrawn);
    }
    return image;
}

/// The longer side of the drawn part.
int ExtentOfInk(const QImage& onWhite)
{
    // A blank picture has the extent 0, so PaintedPictureOf does not divide by it.
    const QImage white = onWhite.createMaskFromColor(qRgb(255, 255, 255));
    const QRect ink = QRegion(QBitmap::fromImage(white)).boundingRect(); // the region has the black pixels
    return std::max(ink.width(), ink.height());
}

/// These tools show a line of their own style, in its real width and as long as the cell.
bool ShowsItsLine(const TGPickboardItem& item)
{
    return item.ToolProperties() & kToolIsALook;
}

/// The picture of a tool that is drawn in code, at the device's resolution. Its lines are as bold as those of
/// other pictures, and it is not larger.
QImage PaintedPictureOf(const TGPickboardItemRef& item, QSizeF cell, double pixelRatio)
{
    const QSize size = (cell * pixelRatio).toSize();
    // A cell of 44 x 32 at ratio 2 has 88 x 64 pixels, so growth is min(88 / 32, 64 / 23) = 2.75
    // and most is 48. Ink 80 pixels long is then painted again with 2.75 * 48 / 80 = 1.65.
    const double growth =
        std::min(double(size.width()) / kDrawn.Width(), double(size.height()) / kDrawn.Height());
    const double most = kPictureShareOfCell * std::min(size.width(), size.height());
    QImage image = PaintedOnWhite(item, size, growth);
    if (const int extent = ExtentOfInk(image); extent > most && !ShowsItsLine(*item))
        image = PaintedOnWhite(item, size, growth * most / extent);
    const QImage sample = SampleOfPen(image, item->PenColor()->Color().ToQColor());
    image = sample.isNull() ? Platform::ThemedPicture(image) : sample;
    // Without this, the image would be drawn twice as large at ratio 2.
    image.setDevicePixelRatio(pixelRatio);
    return image;
}

void DrawPictureOrName(QPainter& painter, const TGPickboardItemRef& item, const QRectF& rect)
{
    if (item->ToolPainter())
        return painter.drawImage(rect.topLeft(),
                                 PaintedPictureOf(item, rect.size(), painter.device()->devicePixelRatioF()));
    if (const QIcon picture = PictureOf(*item); !picture.isNull()) {
        // In a cell of 44 x 32 the icon is a square of 24, with its corner at (10, 4).
        const int side = qRound(std::min(rect.width(), rect.height()) * kPictureShareOfCell);
        const QPointF corner = rect.center() - QPointF(side, side) / 2;
        return picture.paint(&painter, QRect(corner.toPoint(), QSize(side, side)));
    }
    QFont font = QGuiApplication::font();
    font.setPointSizeF(kNamePoints);
    painter.setFont(font);
    painter.setPen(DesktopColor(QPalette::WindowText));
    painter.drawText(rect, Qt::AlignLeft | Qt::AlignVCenter | Qt::TextSingleLine, item->ToolDisplayName());
}

/// Two dots in the bottom right corner.
QPainterPath OptionsIndicator(const QRectF& rect)
{
    const QPointF corner = rect.bottomRight();
    QPainterPath dots;
    for (const int dot : {0, 1}) {
        // Below this scale the dots are squares of 2 with a gap of 1, above it circles of 3 with a
        // gap of 2.
        if (TGUserDefaults::PaletteSize() < kScaleOfRoundIndicator)
            dots.addRect(corner.x() - 6 - 3 * dot, corner.y() - 5, 2, 2);
        else
            dots.addEllipse(corner.x() - 7.5 - 5 * dot, corner.y() - 6.5, 3, 3);
    }
    return dots;
}

QPainterPath CellShape(const QRectF& rect)
{
    constexpr double kCornerRadius = 4;
    QPainterPath shape;
    // The half pixels put the outline of the current cell on whole pixels.
    shape.addRoundedRect(rect.adjusted(2.5, 0.5, -2.5, -0.5), kCornerRadius, kCornerRadius);
    return shape;
}

} // namespace

void PlotPaletteItemContext(QPainter& painter, const TGPickboardItemRef& item, bool isCurrent,
                            const QRectF& rect)
{
    // The helpers change the font, pen and render hints, which must not reach the caller's next
    // cell.
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    if (isCurrent) {
        FillPaletteCell(painter, rect, DesktopColor(QPalette::Highlight), kCurrentOpacity);
        painter.strokePath(CellShape(rect), DesktopColor(QPalette::Highlight));
    }
    DrawPictureOrName(painter, item, rect);
    if (ToolHasOptions(item)) {
        QColor ink = DesktopColor(QPalette::WindowText);
        ink.setAlphaF(kIndicatorOpacity);
        painter.fillPath(OptionsIndicator(rect), ink);
    }
    // The veils come last, so they tint the picture too. An item can get both.
    if (!item->DrawingTool())
        FillPaletteCell(painter, rect, Qt::yellow, kVeilOpacity);
    if (item->Quarantined())
        FillPaletteCell(painter, rect, Qt::red, kVeilOpacity);
    painter.restore();
}

void FillPaletteCell(QPainter& painter, const QRectF& rect, QColor color, double opacity)
{
    // Replaces any alpha that the color had.
    color.setAlphaF(float(opacity));
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(CellShape(rect), color);
}

void DrawOptionsIndicator(const TGPickboardItem* item, TGStrokeworks* env, const TGRect& rect)
{
    if (!item || !env || !(item->ToolProperties() & kToolHasOptions))
        return;
    const StGraphicsState state(env);
    env->SetFillColor(Platform::Colors::Black);
    env->FillPath(OptionsIndicator(rect));
}

bool ToolHasOptions(const TGPickboardItemRef& item)
{
    // Check the property first, since asking the tool would create its options.
    const auto tool = DrawingToolOf(item);
    // An unbound item has no options here, whatever its properties say; DrawOptionsIndicator looks
    // at the property alone.
    return tool && ((item->ToolProperties() & kToolHasOptions) || tool->hasLegacyToolSettings() ||
                    tool->toolSettingsViewController());
}
