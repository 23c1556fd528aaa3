/*
 * Draws icons from SVG files in the colors of the current palette, and recolors pictures on white
 * with the same two inks. An icon's engine picks the inks for the mode, writes them into the text
 * of the SVG, and renders it at its size in device pixels. The results go to the shared
 * QPixmapCache under a key that contains the inks, so a new palette needs no clearing of old
 * entries.
 */
#include "Platform/ThemedIcon.h"

#include "Platform/Appearance.h"

#include <QFile>
#include <QGuiApplication>
#include <QIconEngine>
#include <QPainter>
#include <QPalette>
#include <QPixmapCache>
#include <QSvgRenderer>

namespace Platform {

namespace {

constexpr QLatin1String kInkInFile{"currentColor"};
constexpr QLatin1String kAccentInFile{"#e8590c"};
constexpr QRgb kAccentOnLight = 0xe8590c;
constexpr QRgb kAccentOnDark = 0xff922b;
constexpr QRgb kAccentOnHighlight = 0xffc078;

struct Inks
{
    QColor text;
    QColor accent;
};

Inks InksFor(QIcon::Mode mode)
{
    const QPalette palette = QGuiApplication::palette();
    switch (mode) {
    case QIcon::Disabled: {
        const QColor faint = palette.color(QPalette::Disabled, QPalette::WindowText);
        // The same ink for both, so a disabled icon loses its accent.
        return {faint, faint};
    }
    case QIcon::Selected:
        return {palette.color(QPalette::Active, QPalette::HighlightedText), kAccentOnHighlight};
    default:
        return {palette.color(QPalette::Active, QPalette::WindowText),
                IsDarkMode() ? kAccentOnDark : kAccentOnLight};
    }
}

class ThemedIconEngine final : public QIconEngine
{
public:
    explicit ThemedIconEngine(const QString& path) : mPath(path) {}

    QIconEngine* clone() const override { return new ThemedIconEngine(mPath); }

    void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State state) override
    {
        const QTransform toDevice = painter->deviceTransform();
        const QRectF place = toDevice.mapRect(QRectF(rect));
        const QPixmap picture = pixmap(place.size().toSize(), mode, state);
        // Under a rotation, shear or reflection, a picture can't be aligned to pixels, so Qt
        // transforms it.
        if (toDevice.type() > QTransform::TxScale || toDevice.m11() <= 0 || toDevice.m22() <= 0)
            return painter->drawPixmap(rect, picture);
        // Aligned to pixels. At a scale of 125 %, the edges of the rectangle are between pixels, and
        // stretching the picture would damage thin lines.
        painter->save();
        // Cancels the whole transform, so the coordinates below are device pixels. At 125 %, an
        // icon of width 16 at x = 10 covers 12.5 to 32.5. It is rendered 20 pixels wide and drawn
        // at 13.
        painter->setTransform(toDevice.inverted() * painter->transform());
        painter->drawPixmap(place.topLeft().toPoint(), picture);
        painter->restore();
    }

    /// The size is in device pixels.
    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State) override
    {
        const Inks inks = InksFor(mode);
        const QString key = u"%1 %2x%3 %4 %5"_qs.arg(mPath)
                                .arg(size.width())
                                .arg(size.height())
                                .arg(inks.text.name(QColor::HexArgb), inks.accent.name());
        QPixmap picture;
        // An empty size gives a null pixmap, since nothing can be painted on one.
        if (!size.isEmpty() && !QPixmapCache::find(key, &picture)) {
            picture = Rendered(size, inks);
            QPixmapCache::insert(key, picture);
        }
        return picture;
    }

private:
    QPixmap Rendered(QSize size, const Inks& inks) const
    {
        QFile file(mPath);
        QString svg = file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
        // The accent goes first. Otherwise, a text ink that equals the accent in the file would be
        // replaced too.
        svg.replace(kAccentInFile, inks.accent.name(), Qt::CaseInsensitive)
            .replace(kInkInFile, inks.text.name());
        QSvgRenderer renderer(svg.toUtf8());
        renderer.setAspectRatioMode(Qt::KeepAspectRatio);

        QPixmap picture(size);
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        // The name of the ink lacks its alpha, so that is applied here, to the whole picture.
        painter.setOpacity(inks.text.alphaF());
        renderer.render(&painter);
        return picture;
    }

    QString mPath;
};

} // namespace

QColor IconInk(QIcon::Mode mode)
{
    return InksFor(mode).text;
}

QImage ThemedPicture(const QImage& onWhite)
{
    const Inks inks = InksFor(QIcon::Normal);
    const auto mixed = [](int text, int accent, double share) {
        return qRound(text + (accent - text) * share);
    };
    // This format matches the values of qRgba, which aren't premultiplied. The picture's own alpha
    // is ignored.
    QImage picture = onWhite.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < picture.height(); ++y) {
        auto* const line = reinterpret_cast<QRgb*>(picture.scanLine(y));
        for (QRgb& pixel : std::span(line, size_t(picture.width()))) {
            const auto [darkest, lightest] = std::minmax({qRed(pixel), qGreen(pixel), qBlue(pixel)});
            const int ink = 255 - darkest; // opacity over white
            // Black gives an opacity of 255 and a share of 0, which is the text ink. Pure red
            // gives 255 and 1, the accent. Pink (255, 128, 128) gives 127 and 1, the accent at
            // half opacity. White has no ink, so nothing may be divided by it.
            const double share = ink > 0 ? double(lightest - darkest) / ink : 0;
            pixel = qRgba(mixed(inks.text.red(), inks.accent.red(), share),
                          mixed(inks.text.green(), inks.accent.green(), share),
                          mixed(inks.text.blue(), inks.accent.blue(), share), ink);
        }
    }
    return picture;
}

QIcon ThemedIcon(const QString& svgPath)
{
    return QFile::exists(svgPath) ? QIcon(new ThemedIconEngine(svgPath)) : QIcon();
}

} // namespace Platform
