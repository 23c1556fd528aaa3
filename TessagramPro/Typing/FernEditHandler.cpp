/*
 * Holds the values of a tool's edit bar, converts them between the drawing and the fields, and
 * runs the wait during which the user types. `WaitForUser` starts a nested event loop; each typed
 * field then reaches `Recalc`, which reads it, turns it to the pointer's side if asked, updates
 * coupled values and informs the caller. Return, Escape, clicks and notifications end the loop
 * through `EndWait`. `mWait` is set only during a wait and thus tells whether typed input counts.
 */
#include "TessagramPro/Typing/FernEditHandler.h"

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/External/TGToolWindow.h"
#include "Tessagramdb/Forms/FieldUnits.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QEventLoop>
#include <QMouseEvent>
#include <QScopedValueRollback>

namespace {

/// Observes presses and releases on a widget until it is destroyed, and consumes those for which `takes`
/// returns true.
class ClickCatcher : public QObject
{
public:
    ClickCatcher(QWidget& widget, std::function<bool(bool isPress)> takes) : mTakes(std::move(takes))
    {
        widget.installEventFilter(this);
    }

protected:
    // The type is checked before the cast, as other events are not mouse events. Qt sends a
    // double-click event in place of the second press, so it counts as a press. Returning true
    // keeps the event from the widget.
    bool eventFilter(QObject*, QEvent* event) override
    {
        const bool isPress =
            event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick;
        return (isPress || event->type() == QEvent::MouseButtonRelease) &&
               static_cast<QMouseEvent*>(event)->button() == Qt::LeftButton && mTakes(isPress);
    }

private:
    std::function<bool(bool)> mTakes;
};

} // namespace

// Clears the numbers, the texts and `isAccurate`, but leaves `scale` and `wayToPointer` as they
// are.
void FernEditHandler::SetUp(const QString& title, std::vector<Row> rows, Coupling coupling)
{
    mTitle = title;
    mRows = std::move(rows);
    mCoupling = std::move(coupling);
    values = {};
    isAccurate = false;
}

void FernEditHandler::SetTitle(const QString& title)
{
    // Kept even if another handler has the bar; `SetLabels` shows it when this one is installed
    // again.
    mTitle = title;
    if (mDB && mDB->EditHandler().get() == this)
        SetEditTitle(title);
}

// The bar

unsigned long FernEditHandler::FieldOf(size_t row) const
{
    const FernValue value = mRows[row].value;
    // Area and perimeter have fixed fields. Any other row uses the field with its own index, which
    // lets `Recalc` use a field index as a row number.
    return value == FernValue::area ? kAreaField : value == FernValue::perimeter ? kPerimeterField : row;
}

void FernEditHandler::Reset()
{
    EditHandler::Reset();
    for (unsigned long index = 0; index < kLayerField; ++index) {
        if (TGUnitTextField* const field = Field(index))
            field->setReadOnly(false);
    }
}

void FernEditHandler::SetLabels()
{
    Reset();
    SetEditTitle(mTitle);
    // Blanks all labels first. Otherwise a set-up with one row would leave the second label of an
    // earlier one in the bar.
    for (unsigned long field = 0; field < kFieldCount; ++field)
        SetFieldLabel(field, {});
    for (size_t row = 0; row < mRows.size(); ++row)
        SetFieldLabel(FieldOf(row), mRows[row].label);
}

void FernEditHandler::ValuesToDialog()
{
    for (size_t row = 0; row < mRows.size(); ++row) {
        if (TGUnitTextField* const field = WritableField(FieldOf(row)))
            Show(mRows[row], *field);
    }
}

namespace {

// Used for showing and for reading, so that an opening is parsed in the same units in which it was
// displayed.
TGUnitRecord UnitsOf(const FernEditHandler::Row& row, const TGUnitRecord& units)
{
    return row.angle == FernAngle::opening ? UnitsOfOpenings(units) : units;
}

} // namespace

TGUnitRecord FernEditHandler::Units() const
{
    TGUnitRecord units = GetUnitsSafe(mDB);
    if (scale)
        units.SetScale(*scale);
    return units;
}

// Numbers are converted from the drawing's form to that of the field; `Read` does the reverse. A
// change to one of them usually needs its counterpart in the other.
void FernEditHandler::Show(const Row& row, TGUnitTextField& field)
{
    using enum FernValue;
    const FernValue value = row.value;
    TGUnitRecord units = Units();
    const double number = values[value];
    const auto showAs = [&](qint32 type, const QString& text) {
        field.setUnitValue(number, 0, 0, units, type);
        field.setInitialStringValue(text);
        field.setStringValue(text, units, type);
    };
    const auto showLength = [&](double shown) {
        field.setUnitValue(shown, 0, 0, FieldUnits(units, kLengthUnit, shown), kLengthUnit);
    };
    switch (value) {
    case length:
    case otherLength:
    case deltaX:
    case deltaY:
    case perimeter:
        if (isAccurate)
            RecalcForAccurateString(number, units);
        return showLength(number);
    case x:
        return showLength(CoordtoUserX(number, mDB));
    case y:
        return showLength(CoordtoUserY(number, mDB));
    case angle: {
        const TGUnitType type = row.angle == FernAngle::direction ? kAngleUnit : kDeltaAngle;
        // FernValues has degrees, the field radians: 180 becomes about 3.1416.
        const double radians = DegToRad(number);
        return field.setUnitValue(radians, 0, 0, FieldUnits(UnitsOf(row, units), type, radians), type);
    }
    case whole:
        return field.setUnitValue(number, 0, 0, units, kIntegerUnit);
    case real:
    case otherReal:
        return showAs(kRealUnit, MakeStr(number));
    case area:
        return showAs(kTextUnit, AreaToString(units, number));
    default:
        // Set for every text, so that a field that showed a note becomes writable when it shows an
        // editable text.
        field.setReadOnly(value == note);
        return showAs(kTextUnit, values.Text(value));
    }
}

void FernEditHandler::Recalc(unsigned long index)
{
    const TGUnitTextField* const field = Field(index);
    // Outside a wait, `mTyped` may still refer to variables of an edit that has returned, so it
    // must not be called.
    if (!mWait || !field || index >= mRows.size())
        return;
    const Row& row = mRows[index];
    Read(row, *field);
    // A value typed with its own side stays as it is, and so do turns and openings. This comes
    // before the coupling, so that derived values follow the final direction.
    if (wayToPointer && !WasTypedWithSide(row.value) && row.angle == FernAngle::direction)
        TurnToPointer(row.value);
    if (mCoupling)
        mCoupling(values, row.value);
    mTyped();
}

/// Mirrors an offset or an angle so that it leads to the pointer's side.
void FernEditHandler::TurnToPointer(FernValue typed)
{
    using enum FernValue;
    if (typed != angle && typed != deltaX && typed != deltaY)
        return;
    // A negative length points backwards: with an angle of 30, the direction compared with the
    // pointer is then 210.
    const TGPoint way = typed == angle ? RadialPt({}, values[angle], std::copysign(1.0, values[length]))
                                       : TGPoint(values[deltaX], GetDY(mDB, {}, {0, values[deltaY]}));
    TGCoordinateData images;
    images.Delta() = way;
    images.Lock(kLockDX) = images.Lock(kLockDY) = true;
    const TGPoint nearest = images.ConstrainPt(*wayToPointer);
    // A coordinate that differs from `way` shows that the mirror image on the other side of that
    // axis is nearer to the pointer.
    const bool flipsX = nearest.h != way.h, flipsY = nearest.v != way.v;
    // An angle of 30 becomes 150 here, or 330 if only the next step applies. If both apply, it
    // becomes 150 and then 210, the opposite direction.
    if (typed == angle && flipsX)
        values[angle] = 180 - values[angle];
    if (typed == angle && flipsY)
        values[angle] = Zeroto360(-values[angle]);
    // Only the typed offset changes its sign; the other one is left alone even if its side
    // differs.
    if (typed == deltaX && flipsX)
        values[deltaX] *= -1;
    if (typed == deltaY && flipsY)
        values[deltaY] *= -1;
}

void FernEditHandler::Read(const Row& row, const TGUnitTextField& field)
{
    using enum FernValue;
    const FernValue value = row.value;
    mTypedValues.set(size_t(value));
    // Relies on the order of the enumerators: `note` and all after it are texts.
    if (value >= note) {
        values.Text(value) = field.text();
        return;
    }
    const double typed = field.unitValue();
    mTypedWithSide[size_t(value)] = SaysItsSide(field);
    if (value == angle) // not converted to radians and back, where 30 would lose its last digit
        values[angle] = row.angle == FernAngle::direction
                            ? StrToAngle(mDB, field.text())
                            : StrToTurn(UnitsOf(row, GetUnitsSafe(mDB)), field.text());
    else if (value == x || value == y)
        values[value] = value == x ? UserXtoCoord(typed, mDB) : UserYtoCoord(typed, mDB);
    else if (value != whole)
        values[value] = typed;
    else if (typed >= 1 && typed <= std::numeric_limits<short>::max())
        values[whole] = std::trunc(typed);
}

// The wait

bool FernEditHandler::WaitForUser(const std::function<void()>& typed)
{
    TGToolWindow* const window = TGToolWindow::Of(mDB);
    // A second wait inside a running one is refused. The caller sees this as a cancel.
    if (!window || mWait || !window->beginTyping())
        return false;
    window->forgetPress(); // when the press ends, the canvas would take the keyboard focus

    const FernValues offered = values;
    QEventLoop wait;
    // Resets `mWait` on leaving, before `wait` itself is destroyed, because it is declared after
    // it.
    const QScopedValueRollback waiting(mWait, &wait);
    mTyped = typed;
    mWasAccepted = mIsShiftClick = false;
    // Cleared here and not at the end, since the tool asks about the typed values after the wait.
    mTypedValues.reset();
    mTypedWithSide.reset();
    const ClickCatcher clicks(window->toolCanvas(), [this](bool isPress) {
        if (!isPress && !IsEditLocked())
            return false; // a drag in which nothing was typed yet
        // Only a click sets this, so Return leaves it false even while Shift is down.
        mIsShiftClick = TGDB::ConstrainRequested();
        TGToolWindow::Of(mDB)->endTyping(true);
        if (isPress) // which has already taken the keyboard focus
            EndWait(true);
        return true;
    });
    auto& center = Platform::NotificationCenter::Default();
    const auto cancel = [this](const Platform::Notification&) { EndWait(false); };
    const auto closing = center.Observe(u"TGDBWillDeleteNotification"_qs, mDB->DBValue(), cancel);
    const auto entryEnd = center.Observe(u"TGToolEntryDidEnd"_qs, cancel);
    wait.exec();

    // Looked up again, because the window may have gone while the loop ran.
    if (TGToolWindow* const still = TGToolWindow::Of(mDB); still && still->isTyping())
        still->endTyping(false);
    // Includes the texts and the values changed by the coupling, not just the typed ones.
    if (!mWasAccepted)
        values = offered;
    ClearLocks();
    UpdateLocks();
    return mWasAccepted;
}

// The first call decides. After `quit`, the loop no longer counts as running, so a cancel that
// arrives after an acceptance cannot overturn it.
void FernEditHandler::EndWait(bool accepted)
{
    if (!mWait || !mWait->isRunning())
        return;
    mWasAccepted = accepted;
    mWait->quit();
}
