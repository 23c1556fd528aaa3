/*
 * Draws a row of equally wide cells, one for each kind of snap, and lights the kind last passed to
 * setNowOn. Painting and tool tips both get their rectangles from cellOf, so the cell under the
 * pointer is the one that is drawn there. The code counts on the kinds being numbered from 1
 * without gaps, with offset as the last.
 */
#include "Tessagram/Window/Bars/TGSnapIndicatorView.h"

#include "Kitextras/Colors.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>

namespace {

constexpr int kCells = int(TGSnapType::offset);

/// The name of the snap, and its key.
QString TipOf(TGSnapType type)
{
    // In the order of TGSnapType. The snap commands must follow the same order from snapGrid on,
    // since one index serves for both the name and the key.
    constexpr const char* kNames[kCells] = {"Grid",      "Vertex",  "Alignment",     "Intersection",
                                            "Surface",   "Tangent", "Perpendicular", "Center",
                                            "End point", "Percent", "Distance",      "Offset"};
    const int place = int(type) - int(TGSnapType::grid);
    const QString name = WindowText(kNames[place]);
    const QString key =
        KeyTextOf(FindKeyCommandsMatchingType(TGCommandType(int(TGCommandType::snapGrid) + place)));
    return key.isEmpty() ? name : WindowText("%1: hold %2 to snap there").arg(name, key);
}

} // namespace

TGSnapIndicatorView::TGSnapIndicatorView()
{
    setObjectName(u"snapIndicatorView"_qs);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    Describe(*this, WindowText("What the pointer snaps to"));
}

void TGSnapIndicatorView::setNowOn(TGSnapType type)
{
    // Setting the same kind again causes no repaint.
    if (std::exchange(mNowOn, type) != type)
        update();
}

QSize TGSnapIndicatorView::sizeHint() const
{
    // With a font height of 15, a side is 20 and the hint 242 by 20: twelve square cells, and one
    // pixel at either end.
    const int side = fontMetrics().height() + 5;
    return {kCells * side + 2, side};
}

QSize TGSnapIndicatorView::minimumSizeHint() const
{
    return {kCells * (fontMetrics().horizontalAdvance(u'G') + 2) + 2, sizeHint().height()};
}

QRect TGSnapIndicatorView::cellOf(TGSnapType type) const
{
    // Rounded down to whole pixels. At a width of 250, each cell gets 248 / 12 = 20 pixels, and
    // the remaining 8 stay free on the right.
    const int cell = (width() - 2) / kCells;
    return type == TGSnapType::none ? QRect() : QRect(1 + (int(type) - 1) * cell, 0, cell, height());
}

bool TGSnapIndicatorView::event(QEvent* event)
{
    // The event type is part of the loop condition, so other events go straight to QWidget.
    for (int kind = 1; event->type() == QEvent::ToolTip && kind <= kCells; ++kind) {
        const auto& help = static_cast<const QHelpEvent&>(*event);
        if (const QRect cell = cellOf(TGSnapType(kind)); cell.contains(help.pos())) {
            // Given the cell as its area, the tip closes when the pointer leaves that cell, and
            // the next cell can show its own.
            QToolTip::showText(help.globalPos(), TipOf(TGSnapType(kind)), this, cell);
            return true;
        }
    }
    return QWidget::event(event);
}

void TGSnapIndicatorView::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    for (int kind = 1; kind <= kCells; ++kind)
        drawCellString(painter, TGSnapType(kind));
}

void TGSnapIndicatorView::drawCellString(QPainter& painter, TGSnapType type) const
{
    constexpr double kRadius = 4;
    constexpr double kSaturation = 0.6;
    constexpr double kFrameOpacity = 0.18;
    constexpr double kUnlitOpacity = 0.65;
    // The half pixels center the one-pixel pen on whole pixels, which keeps the straight edges
    // sharp despite antialiasing.
    const QRectF cell = QRectF(cellOf(type)).adjusted(1.5, 1.5, -0.5, -0.5);
    const bool isLit = type == mNowOn;
    QColor ink = palette().color(QPalette::WindowText);
    QColor fill = Qt::transparent;
    if (isLit) {
        fill = ColorByReducingSaturation(TGUserDefaults::SnapIndicatorColor(), kSaturation).ToQColor();
        // Picks the ink that contrasts with the fill: (40, 80, 160) has a gray value of 78, so its
        // letter is white.
        ink = qGray(fill.rgb()) < 128 ? Qt::white : Qt::black;
    }
    painter.setOpacity(isLit ? 1 : kFrameOpacity);
    painter.setPen(isLit ? fill : ink);
    painter.setBrush(fill);
    painter.drawRoundedRect(cell, kRadius, kRadius);
    painter.setOpacity(isLit ? 1 : kUnlitOpacity);
    painter.setPen(ink);
    painter.drawText(cell, Qt::AlignCenter, QString::fromLatin1(snapStrings[int(type)]));
}
