/*
 * Turns typed coordinates, offsets, a length or an angle into the next point of a tool. Each field
 * works on a value of the shared coordinate data, and typing locks that value. Return, or
 * finishing a field once the data is fully constrained, first calls holdKeys() and then, through
 * the event queue, enter(); a click on the canvas calls enter() directly. Entering uses up the
 * callback, so whenEntered has to be called again for another point.
 */
#include "Tessagram/Inspectors/TGCoordinateEntryViewController.h"

#include <QKeyEvent>
#include <QLabel>

#include <cmath>

TGCoordinateEntryViewController::TGCoordinateEntryViewController()
    : FormPane(u"TGCoordinateEntryViewController"_qs, Strip)
{
    const auto showsAnchor = [this] { return !mShowsDelta; };
    const auto showsDelta = [this] { return mShowsDelta; };
    addComponent(kLockX, {"x", "X:"}, kXCoordinateUnit, mData->X()).VisibleWhen(showsAnchor);
    addComponent(kLockY, {"y", "Y:"}, kYCoordinateUnit, mData->Y()).VisibleWhen(showsAnchor);
    addComponent(kLockDX, {"dx", "ΔX:"}, kLengthUnit, mData->DX()).VisibleWhen(showsDelta);
    addComponent(kLockDY, {"dy", "ΔY:"}, kLengthUnit, mData->DY()).VisibleWhen(showsDelta);
    addComponent(kLockLength, {"length", "Length:"}, kLengthUnit, mData->Length());
    addComponent(kLockAngle, {"angle", "Angle:"}, kAngleUnit, mData->Angle());
}

FormRow& TGCoordinateEntryViewController::addComponent(ELock lock, const FormName& name, TGUnitType type,
                                                       double& value)
{
    FormRow& row = field(name, type, value).Live();
    auto* const control = static_cast<TGUnitTextField*>(row.Control());
    mComponents[lock] = {control, row.Widget()->findChild<QLabel*>()};
    control->installEventFilter(this);
    // textEdited is emitted for typing only, so filling the fields from the data locks nothing.
    connect(control, &QLineEdit::textEdited, this, [this, lock](const QString& text) {
        mActive = lock;
        mData->Lock(lock) = !text.isEmpty(); // clearing a value unlocks it
        showLockSettings();
    });
    connect(control, &QLineEdit::returnPressed, this, &TGCoordinateEntryViewController::holdKeys);
    connect(control, &QLineEdit::editingFinished, this, [this] {
        if (mData->FullyConstrained())
            holdKeys();
    });
    // Queued, so that Tab can move the keyboard focus first.
    connect(
        control, &QLineEdit::editingFinished, this,
        [this] {
            if (mData->FullyConstrained())
                enter();
        },
        Qt::QueuedConnection);
    connect(control, &QLineEdit::returnPressed, this, &TGCoordinateEntryViewController::enter,
            Qt::QueuedConnection);
    return row;
}

void TGCoordinateEntryViewController::holdKeys()
{
    // Return emits both returnPressed and editingFinished, so the keys may already be held.
    // Without a callback nobody would take them over.
    if (mEntered && !mHeldKeys)
        mHeldKeys = std::make_shared<Platform::HeldKeys>();
}

void TGCoordinateEntryViewController::enter()
{
    ReturnKeyboardToCanvas();
    // Both members are emptied before the call, so whatever the callback sets anew is kept.
    const auto heldKeys = std::exchange(mHeldKeys, {});
    if (const auto entered = std::exchange(mEntered, {}))
        entered(enteredPoint(), heldKeys);
}

/// There is no pointer to define the side, so a typed angle is counter-clockwise.
TGPoint TGCoordinateEntryViewController::enteredPoint() const
{
    // Locked X and Y don't matter here: they belong to the anchor, which is then the point itself.
    const bool isAnchor = !mData->Lock(kLockDX) && !mData->Lock(kLockDY) && !mData->Lock(kLockLength) &&
                          !mData->Lock(kLockAngle);
    // A step of length 1 at the typed angle. Y grows downward, hence the minus: 90 degrees gives
    // (0, -1), which is up.
    const TGPoint toward(std::cos(mData->Angle()), -std::sin(mData->Angle()));
    return isAnchor ? mData->Anchor() : mData->ConstrainPt(mData->Anchor() + toward);
}

void TGCoordinateEntryViewController::dataToFields()
{
    mShowsDelta = !mData->Delta().Null();
    Refresh();
}

void TGCoordinateEntryViewController::showEvent(QShowEvent* event)
{
    dataToFields();
    FormPane::showEvent(event);
}

void TGCoordinateEntryViewController::showLockSettings()
{
    // Relies on the ELock values being consecutive from kLockX to kLockAngle, as the array is
    // indexed by them.
    for (int lock = kLockX; lock <= kLockAngle; ++lock) {
        if (QLabel* const label = mComponents[lock].label) {
            QFont font = label->font();
            font.setBold(mData->Lock(ELock(lock)));
            label->setFont(font);
        }
    }
}

bool TGCoordinateEntryViewController::becomeKeyResponder()
{
    TGUnitTextField* control = mComponents[mActive].field;
    // The field last typed in may be hidden by now. If that was X and offsets are shown, the focus
    // goes to ΔX.
    if (!control->isVisible())
        control = mComponents[mShowsDelta ? kLockDX : kLockX].field;
    control->setFocus(Qt::TabFocusReason);
    return control->isVisible();
}

/// The fields would use letters and clicks themselves, so this filter gets them first.
bool TGCoordinateEntryViewController::eventFilter(QObject* watched, QEvent* event)
{
    // Whatever isn't one of the fields is a canvas given to enterAtClickOn.
    const auto field = std::ranges::find(mComponents, watched, &Component::field);
    if (field != mComponents.end())
        return event->type() == QEvent::KeyPress &&
               unlocks(ELock(field - mComponents.begin()), *static_cast<QKeyEvent*>(event));
    if (event->type() != QEvent::MouseButtonPress || mData->EditedFieldCount() == 0 ||
        static_cast<QMouseEvent*>(event)->button() != Qt::LeftButton)
        return false;
    enter();
    return true;
}

bool TGCoordinateEntryViewController::unlocks(ELock lock, const QKeyEvent& key)
{
    // Shift+U unlocks as well. With other modifiers the key passes on, so shortcuts such as Ctrl+U
    // still reach the field.
    if (key.key() != Qt::Key_U || key.modifiers() & ~Qt::ShiftModifier)
        return false;
    mData->Lock(lock) = false;
    showLockSettings();
    return true;
}
