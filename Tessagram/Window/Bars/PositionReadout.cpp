/*
 * Shows two labeled values for the snapped pointer position in the units of the drawing. Pointer
 * notifications lead to updatePosition(), which reads the mode, the point and the last click from
 * the database each time, so the widget keeps no copy of them. A tool can replace the values
 * through showReadings(); the flag and the timer then decide when the position returns. Clicking
 * the button stores the next mode in the database and refreshes the display.
 */
#include "Tessagram/Window/Bars/PositionReadout.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QLabel>

namespace {

enum Mode { absolute, relative, polar, kModes };

// Indexed by Mode, so the rows must stay in the order of the enumerators.
constexpr const char* kLabels[kModes][2] = {{"X", "Y"}, {"Δx", "Δy"}, {"L", "∠"}};

} // namespace

PositionReadout::PositionReadout(TGPtr<TGDB> db) : mDB(db)
{
    setObjectName(u"locationIndicatorView"_qs);
    setAutoRaise(true);
    setFocusPolicy(Qt::NoFocus);
    setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
    Describe(*this,
             WindowText("Click to switch between the position of the pointer, its offset from the last "
                        "click, and its distance and direction"));
    QBoxLayout* const line = NewTightLayout(QBoxLayout::LeftToRight, this);
    for (size_t i = 0; i < mFields.size(); ++i) {
        mLabels[i] = new QLabel;
        mLabels[i]->setObjectName(u"locationStaticField%1"_qs.arg(i + 1));
        mLabels[i]->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
        mLabels[i]->setFixedWidth(fontMetrics().horizontalAdvance(u"Δx  "_qs));
        mFields[i] = new TGUnitTextField;
        mFields[i]->setObjectName(u"locationField%1"_qs.arg(i + 1));
        mFields[i]->setMinimumWidth(fontMetrics().horizontalAdvance(u"-000.00 m"_qs));
        mFields[i]->setMaximumWidth(fontMetrics().horizontalAdvance(u"-000000.0000 mm"_qs));
        // Lets clicks on a field reach the button, which switches the mode.
        mFields[i]->setAttribute(Qt::WA_TransparentForMouseEvents);
        MakeInformative(*mFields[i]);
        line->addWidget(mLabels[i]);
        line->addSpacing(fontMetrics().averageCharWidth() / 2);
        line->addWidget(mFields[i]);
    }
    connect(this, &QToolButton::clicked, this, &PositionReadout::changePositionMode);
    mPointerObserver = Platform::NotificationCenter::Default().Observe(
        u"TGDBShowPositionUpdatePositionNotification"_qs, db->DBValue(),
        [this](const auto&) { pointerDidMove(); });
    // The interval stays at zero, so the timer fires once control is back in the event loop.
    mRestoreTimer.setSingleShot(true);
    mRestoreTimer.callOnTimeout(this, &PositionReadout::updatePosition);
}

QSize PositionReadout::sizeHint() const
{
    // Together with the Maximum size policy, this lets the fields shrink when room is short, but
    // never grow beyond their maximum width.
    return {layout()->maximumSize().width(), layout()->sizeHint().height()};
}

QSize PositionReadout::minimumSizeHint() const
{
    return layout()->minimumSize();
}

void PositionReadout::validate()
{
    // Visibility must be set first, because updatePosition() leaves the fields alone while the
    // widget is hidden.
    setVisible(mDB->ShowPosition());
    updatePosition();
}

void PositionReadout::showReadings(const std::vector<TGToolWindow::Reading>& readings)
{
    mShowsReadings = true;
    // Cancels a pending return to the position, so that a tool updating its readings after each
    // move keeps its labels in place.
    mRestoreTimer.stop();
    for (size_t i = 0; i < mFields.size() && !isHidden(); ++i) {
        // With fewer than two readings, the remaining label and field are blanked rather than
        // keeping old values.
        const auto [symbol, text] = i < readings.size() ? readings[i] : TGToolWindow::Reading();
        mLabels[i]->setText(symbol);
        mFields[i]->setStringValue(text, {}, kTextUnit);
    }
}

/// If a tool shows its own readings, it usually replaces them after each move. The timer avoids switching the
/// labels back and forth, which needs two layouts.
void PositionReadout::pointerDidMove()
{
    mShowsReadings ? mRestoreTimer.start() : updatePosition();
}

void PositionReadout::updatePosition()
{
    mShowsReadings = false;
    const int mode = mDB->PositionMode();
    // The mode comes from the database and indexes kLabels below, so a value outside 0 to 2 must
    // not get past this line.
    if (isHidden() || mode < absolute || mode >= kModes)
        return;
    mLabels[0]->setText(WindowText(kLabels[mode][0]));
    mLabels[1]->setText(WindowText(kLabels[mode][1]));
    TGUnitRecord units = mDB->EffectiveUnits();
    units.SetYFlipped(mDB->VerticalAxisFlipped()); // like the rulers
    const TGPoint point = mDB->SnappedPt();
    const TGPoint last = mDB->LastClick();
    switch (mode) {
    case absolute:
        mFields[0]->setUnitValue(point.h, units, kXCoordinateUnit);
        mFields[1]->setUnitValue(point.v, units, kYCoordinateUnit);
        break;
    case relative:
        mFields[0]->setUnitValue(point.h - last.h, units, kLengthUnit);
        // An offset has no origin to flip, so the sign is turned here. Going from v = 100 to v =
        // 80 gives 20 with a flipped axis and -20 without.
        mFields[1]->setUnitValue(units.YFlipped() ? last.v - point.v : point.v - last.v, units, kLengthUnit);
        break;
    case polar:
        mFields[0]->setUnitValue(LineLength(point, last), units, kLengthUnit);
        mFields[1]->setUnitValue(MacAngleToAngle(ArcTan(point, last)), units, kAngleUnit);
        break;
    }
}

void PositionReadout::changePositionMode()
{
    const int mode = mDB->PositionMode();
    // Steps 0, 1, 2 and back to 0. An unknown stored mode also becomes absolute, so a click
    // recovers from it.
    mDB->SetPositionMode(mode == absolute || mode == relative ? mode + 1 : absolute);
    validate();
}
