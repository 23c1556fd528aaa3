/*
 * Wraps a button painter in a Qt icon engine, so that an icon is painted for the requested size
 * and mode instead of being scaled from a stored picture.
 */
#include "TessagramPro/Docks/PaintedIcon.h"

#include "Kitextras/Colors.h"
#include "Platform/ThemedIcon.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include <QIconEngine>
#include <QPainter>

namespace {

constexpr double kCellHeight = 24;

class PaintedIconEngine final : public QIconEngine
{
public:
    explicit PaintedIconEngine(ButtonSegment::Painter painter) : mPainter(std::move(painter)) {}

    QIconEngine* clone() const override { return new PaintedIconEngine(mPainter); }

    void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State) override
    {
        // Scales by height alone. A rect of 72 by 48 gives scale 2, so the painter sees a cell 36
        // wide and 24 high.
        const double scale = rect.height() / kCellHeight;
        const QColor ink = Platform::IconInk(mode);
        Platform::GraphicsContext context(painter);
        context.Concat(TranslateScale(rect.x(), rect.y(), scale, scale));
        context.SetAlpha(ink.alphaF());
        FernQuartzEnv env(&context, ToRGBColor(Platform::Color(ink)));
        env.SetPenColor(env.TextColor());
        env.SetFillColor(env.TextColor());
        mPainter(env, {0, 0, rect.width() / scale, kCellHeight});
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override
    {
        if (size.isEmpty())
            return {};
        QPixmap picture(size);
        // A new pixmap has undefined content, and paint() covers just what the painter draws, so
        // the rest must be made transparent first.
        picture.fill(Qt::transparent);
        QPainter painter(&picture);
        paint(&painter, picture.rect(), mode, state);
        return picture;
    }

private:
    ButtonSegment::Painter mPainter;
};

} // namespace

QIcon PaintedIcon(ButtonSegment::Painter painter)
{
    return QIcon(new PaintedIconEngine(std::move(painter)));
}
