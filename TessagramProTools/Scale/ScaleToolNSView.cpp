/*
 * Shows a frame with nine checkable markers and reports the number of the one that is clicked. The
 * button ids are the anchor numbers, so the group's signal can go straight to the callback, and
 * ShowAnchor finds its marker by the same number. The table of names and the grid positions both
 * rely on reading order.
 */
#include "TessagramProTools/Scale/ScaleToolNSView.h"

#include "TessagramProTools/Scale/ScaleSettings.h"

#include <QAbstractButton>
#include <QPainter>

namespace {

constexpr QSize kViewSize(108, 76);
/// A marker can be clicked in a larger area than it covers.
constexpr int kButtonSize = 20;
constexpr int kChosenSize = 12;
constexpr int kOtherSize = 8;

constexpr struct
{
    const char* outlet;
    const char* name;
} kAnchorNames[aScaleToolSet::kAnchors] = {
    {"mTLBtn", "Top left"},    {"mTCBtn", "Top center"},    {"mTRBtn", "Top right"},
    {"mCLBtn", "Center left"}, {"mCCBtn", "Center"},        {"mCRBtn", "Center right"},
    {"mBLBtn", "Bottom left"}, {"mBCBtn", "Bottom center"}, {"mBRBtn", "Bottom right"},
};

class Marker : public QAbstractButton
{
public:
    using QAbstractButton::QAbstractButton;

private:
    void paintEvent(QPaintEvent*) override
    {
        // Centers the square in its button: the chosen one gets a margin of (20 - 12) / 2 = 4, the
        // others (20 - 8) / 2 = 6.
        const int margin = (kButtonSize - (isChecked() ? kChosenSize : kOtherSize)) / 2;
        QPainter painter(this);
        painter.setPen(palette().color(hasFocus() ? QPalette::Highlight : QPalette::WindowText));
        painter.setBrush(isChecked() ? palette().base() : palette().windowText());
        painter.drawRect(rect().adjusted(margin, margin, -margin, -margin));
    }
};

} // namespace

ScaleToolNSView::ScaleToolNSView(const Translation& text, std::function<void(short)> choose)
{
    setFixedSize(kViewSize);
    // Spreads three markers from edge to edge: (108 - 20) / 2 = 44 across and (76 - 20) / 2 = 28
    // down, so the last column ends at 2 * 44 + 20 = 108.
    const QSize step = (kViewSize - QSize(kButtonSize, kButtonSize)) / 2;
    for (short anchor = 0; anchor < aScaleToolSet::kAnchors; ++anchor) {
        const auto [row, column] = std::div(anchor, aScaleToolSet::kAnchorsInARow);
        auto* const marker = new Marker(this);
        marker->setObjectName(kAnchorNames[anchor].outlet);
        marker->setToolTip(text(kAnchorNames[anchor].name));
        marker->setAccessibleName(marker->toolTip());
        marker->setCheckable(true);
        marker->setGeometry(column * step.width(), row * step.height(), kButtonSize, kButtonSize);
        // A button group is exclusive by default, so checking one marker unchecks the one before.
        mMarkers.addButton(marker, anchor);
    }
    connect(&mMarkers, &QButtonGroup::idClicked, this, std::move(choose));
}

void ScaleToolNSView::ShowAnchor(short anchor)
{
    // Checking by code doesn't emit idClicked, so this doesn't call back the choice. The group has
    // buttons only for 0 to 8.
    mMarkers.button(anchor)->setChecked(true);
}

void ScaleToolNSView::paintEvent(QPaintEvent*)
{
    // With half a button as inset, the frame runs through the centers of the outer markers.
    constexpr int kInset = kButtonSize / 2;
    QPainter painter(this);
    painter.setPen(palette().color(QPalette::WindowText));
    painter.drawRect(rect().adjusted(kInset, kInset, -kInset, -kInset));
}
