/*
 * Shows a gradient as a bar with a knob below it for each color stop, and lets the user add, move,
 * remove and recolor the stops. Every edit changes a copy of the gradient's data and makes it the
 * current gradient; the view shows the result once it comes back through setGradient(). A press on
 * a knob stores its index, which the drag and the color dialog then use. Positions run from 0 to 1
 * along the bar, and the stops are sorted again after an edit that adds or moves one.
 */
#include "Tessagram/Controls/Gradients/TGGradientKnobView.h"

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QColorDialog>
#include <QDialogButtonBox>
#include <QPushButton>

#include <cmath>

namespace {

using Stops = std::vector<TGGradientColor>;

// A knob reaches 7 to each side of its stop, so this margin has room for the knobs at both ends.
constexpr double kSideMargin = 8;
constexpr double kTopMargin = 2;
constexpr double kCheckerSize = 7;
constexpr size_t kFewestStops = 2;

// The shapes of a knob and its selection mark, relative to the position of their stop.
const QPolygonF kHandlePoly({{0, 1}, {7, 8}, {7, 11}, {-7, 11}, {-7, 8}});
// Begins at 11, where the knob ends.
constexpr QRectF kSelectRect(-7, 11, 14, 3);

/// A new stop at the position that doesn't change how the gradient looks.
TGGradientColor StopAt(const Stops& stops, double position)
{
    // The stops must not be empty, and must be in order. Before the first stop or after the last,
    // both neighbors become the same stop, so its color is used unchanged.
    TGGradientColor lower = stops.front(), upper = stops.back();
    for (const TGGradientColor& stop : stops) {
        if (stop.Percent() <= position)
            lower = stop;
        if (stop.Percent() >= position && stop < upper)
            upper = stop;
    }
    const double span = upper.Percent() - lower.Percent();
    // With stops at 0.2 and 0.6, position 0.3 gives a share of 0.25, so red values of 0 and 1 mix
    // to 0.25. A span of 0 would divide by zero.
    const double share = span == 0 ? 0 : (position - lower.Percent()) / span;
    const auto mixed = [&](auto part) { return std::lerp((lower.*part)(), (upper.*part)(), share); };
    return {mixed(&TGGradientColor::Red), mixed(&TGGradientColor::Green), mixed(&TGGradientColor::Blue),
            mixed(&TGGradientColor::Alpha), position};
}

} // namespace

QRectF TGGradientKnobView::imageableRect() const
{
    return QRectF(rect()).adjusted(kSideMargin, 0, -kSideMargin, 0);
}

QRectF TGGradientKnobView::gradientRect() const
{
    // The bar takes the upper half and leaves the lower one to the knobs: in a view 40 high it
    // goes from 2 to 20.
    return imageableRect().adjusted(0, kTopMargin, 0, -height() / 2.0);
}

QPointF TGGradientKnobView::placeOf(const TGGradientColor& stop) const
{
    return gradientRect().bottomLeft() + QPointF(stop.Percent() * gradientRect().width(), 0);
}

double TGGradientKnobView::findPercent(const TGPoint& point) const
{
    // The inverse of placeOf(), as both use the same left edge and width. In a view 216 wide the
    // bar goes from 8 to 208, so 58 gives 0.25; a point beside the bar gives 0 or 1. The view must
    // be wider than its two margins.
    return std::clamp((point.h - imageableRect().left()) / imageableRect().width(), 0.0, 1.0);
}

// Drawing

void TGGradientKnobView::paintEvent(QPaintEvent* event)
{
    GradientControl::paintEvent(event);
    QPainter painter(this);
    // Painted before the gradient, so that it shows through transparent colors.
    drawCheckeredBackgroundInRect(painter, gradientRect());
    if (!gradient())
        return;
    // The bar shows the stops from left to right whatever the type and angle of the gradient, so
    // only this copy is changed.
    TGGradientData leftToRight = gradient()->GetGradientData();
    leftToRight.SetType(kLinearGradient);
    leftToRight.SetAngle(0);
    const TGObject bar = GradientSample(gradientRect(), leftToRight);
    painter.drawImage(0, 0, CreateSampleImage(bounds(), [&](TGStrokeworks* env) { DrawItem(env, &bar); }));
    drawControlKnobs(painter);
}

void TGGradientKnobView::drawCheckeredBackgroundInRect(QPainter& painter, const QRectF& rect) const
{
    const QColor gray = Platform::Color::Gray(0.8).ToQColor();
    for (int row = 0; row * kCheckerSize < rect.bottom(); ++row) {
        for (int column = 0; column * kCheckerSize < rect.right(); ++column) {
            const QRectF square(column * kCheckerSize, row * kCheckerSize, kCheckerSize, kCheckerSize);
            // The squares are counted from the corner of the view and cut to the rectangle. If
            // that starts at 8, the column from 0 to 7 vanishes and the next one is painted from 8
            // to 14.
            painter.fillRect(square & rect, (row + column) % 2 ? gray : Qt::white);
        }
    }
}

void TGGradientKnobView::drawControlKnobs(QPainter& painter) const
{
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(palette().color(QPalette::WindowText));
    for (const TGGradientColor& stop : gradient()->GetGradientData().Colors()) {
        painter.setBrush(stop.Color().ToQColor());
        painter.drawPolygon(kHandlePoly.translated(placeOf(stop)));
        painter.setBrush(palette().windowText());
        painter.drawRect(kSelectRect.translated(placeOf(stop)));
    }
}

// Editing

bool TGGradientKnobView::mouseDown(const TGPoint& point, bool isDoubleClick)
{
    const Stops& stops = gradient()->GetGradientData().Colors();
    const auto hit = std::ranges::find_if(stops, [&](const TGGradientColor& stop) {
        // The whole box around a knob can be hit, 14 wide and 10 high, not just its outline. The
        // mark below it doesn't count.
        return kHandlePoly.boundingRect().translated(placeOf(stop)).contains(point);
    });
    if (hit == stops.end()) {
        addStop(findPercent(point));
        return false;
    }
    // Must be set before the color dialog opens, since changeColor() uses it.
    mSelectedSegment = size_t(hit - stops.begin());
    if (isDoubleClick)
        changeItemColor(hit->Color());
    return !isDoubleClick;
}

void TGGradientKnobView::addStop(double position) const
{
    TGGradientData data = gradient()->GetGradientData();
    Stops& stops = data.Colors();
    // The width of a knob as a share of the bar: 14 of 200 is 0.07, so a stop at 0.3 prevents new
    // ones from 0.23 to 0.37.
    const double knobWidth = kHandlePoly.boundingRect().width() / imageableRect().width();
    const auto isNear = [&](const auto& stop) { return std::abs(stop.Percent() - position) <= knobWidth; };
    // StopAt() needs at least one stop, so an empty list must end here.
    if (stops.empty() || std::ranges::any_of(stops, isNear))
        return;
    stops.push_back(StopAt(stops, position));
    std::ranges::stable_sort(stops, std::less());
    SetCurrentGradient(NamelessGradient(data));
}

bool TGGradientKnobView::dragTo(const TGPoint& point, TGGradientData& data) const
{
    // The data is that of the press at each step, so the index still fits although an earlier step
    // may have reordered the stops or removed this one. A stop that is dragged out of the view
    // therefore returns when the pointer does.
    Stops& stops = data.Colors();
    if (QRectF(rect()).contains(point)) {
        stops[mSelectedSegment].SetPercent(findPercent(point));
        std::ranges::stable_sort(stops, std::less());
        return true;
    }
    // Outside the view the stop is removed, but not if only two are left; then the result of the
    // previous step stays.
    if (stops.size() <= kFewestStops)
        return false;
    stops.erase(stops.begin() + std::ptrdiff_t(mSelectedSegment));
    return true;
}

/// The dialog is a popup window, since any other window would close the popover that contains this view.
void TGGradientKnobView::changeItemColor(const Platform::Color& color)
{
    auto* const panel = new QColorDialog(this);
    // The Close button below goes into the layout of Qt's own dialog, which a native one would not
    // show. Without the standard buttons there is no Cancel: each color applies at once.
    panel->setOptions(QColorDialog::DontUseNativeDialog | QColorDialog::ShowAlphaChannel |
                      QColorDialog::NoButtons);
    panel->setWindowFlags(Qt::Popup);
    panel->setAttribute(Qt::WA_DeleteOnClose);
    // Set before the signal is connected, so that opening the dialog doesn't count as an edit.
    panel->setCurrentColor(color.ToQColor());
    connect(panel, &QColorDialog::currentColorChanged, this, &TGGradientKnobView::changeColor);

    auto* const buttons = new QDialogButtonBox;
    buttons->addButton(LocalizedText(u"Close"_qs, u"TGGradientToolOptionsController"_qs),
                       QDialogButtonBox::AcceptRole);
    connect(buttons, &QDialogButtonBox::accepted, panel, &QWidget::close);
    panel->layout()->addWidget(buttons);

    panel->adjustSize();
    // Placed after adjustSize(), so that KeepOnScreen() works with the final size.
    panel->move(window()->geometry().topRight());
    KeepOnScreen(*panel);
    panel->show();
}

void TGGradientKnobView::changeColor(const QColor& color) const
{
    // The dialog stays open while the gradient may be replaced by one with fewer stops, or by
    // none, so the index is checked for each color.
    if (!gradient() || mSelectedSegment >= gradient()->GetGradientData().Colors().size())
        return;
    TGGradientData data = gradient()->GetGradientData();
    data.Colors()[mSelectedSegment].SetColor(Platform::Color(color));
    SetCurrentGradient(NamelessGradient(data));
}
