#include "Tessagramdb/Forms/TGUnitTextField.h"

#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/UnitParsing.h"
#include "Kitextras/Strings.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAccessible>
#include <QKeyEvent>

#include <algorithm>
#include <limits>
#include <utility>

namespace {

constexpr Platform::Color kInchColor{0, 0.5, 0};
constexpr Platform::Color kMetricColor{0.65, 0.125, 0.15};

Platform::Color ColorOfUnits(EUnits units)
{
    if (units >= kFractionalInches && units <= kMiles)
        return kInchColor;
    if (units >= kMillimetres && units <= kKilometres)
        return kMetricColor;
    return {};
}

/// Two periods stand for the foot mark, so that feet can be typed on the numeric keypad.
QString WithFootMark(QString text)
{
    const qsizetype feet = text.indexOf(u"..");
    return feet < 0 ? text : text.replace(feet, 2, u'\'');
}

/// Replaces the wide characters that Japanese input methods type, and the punctuation on the keys of the
/// period, the comma and the hyphen.
QString WithNarrowSigns(QString text)
{
    constexpr char16_t kFirstWide = 0xFF01, kLastWide = 0xFF5E, kFirst = u'!';
    for (QChar& c : text) {
        if (c >= kFirstWide && c <= kLastWide)
            c = QChar(c.unicode() - kFirstWide + kFirst);
        else if (const qsizetype sign = QStringView(u"。、ー").indexOf(c); sign >= 0)
            c = u".,-"[sign];
    }
    return text;
}

/// The origin and the direction in which a length of this type is measured: shown = (value - origin) *
/// direction.
struct Axis
{
    Axis(const TGUnitRecord& units, qint32 unitType)
    {
        const TGTPoint<double>& zero =
            units.UsesGlobalCoordinates() ? units.GlobalCoordinatePt() : units.ZeroPt();
        if (unitType == kXCoordinateUnit) {
            origin = zero.h;
        } else if (unitType == kYCoordinateUnit) {
            origin = zero.v;
            direction = units.YFlipped() ? -1 : 1;
        }
    }

    double origin = 0;
    double direction = 1;
};

} // namespace

double ShownLength(const TGUnitRecord& units, qint32 unitType, double value)
{
    const Axis axis(units, unitType);
    return (value - axis.origin) * axis.direction;
}

TGUnitTextField::TGUnitTextField(QWidget* parent) : QLineEdit(parent)
{
    connect(this, &QLineEdit::textEdited, this, &TGUnitTextField::filterInput);
    connect(this, &QLineEdit::textEdited, this, &TGUnitTextField::noteDigitsTypedAgain);
}

// The value

void TGUnitTextField::setUnitValue(double value, double minimum, double maximum, const TGUnitRecord& units,
                                   qint32 unitType)
{
    if (mIsComposing)
        return; // a new text would discard what the user is typing
    mUnitType = unitType;
    mUnits = units;
    mValue = value;
    mMin = minimum;
    mMax = maximum;
    mOriginalText = textOfValue();
    mWasPinned = mIsTypedAgain = false;
    mTypedLength = 0;
    setStringValue(mOriginalText, mUnits, mUnitType);
}

void TGUnitTextField::setUnitValue(double value, const TGUnitRecord& units, qint32 unitType)
{
    setUnitValue(value, mMin, mMax, units, unitType);
}

void TGUnitTextField::setUnitValue(double value)
{
    setUnitValue(value, mUnits, mUnitType);
}

void TGUnitTextField::setUnits(const TGUnitRecord& units)
{
    setUnitValue(mValue, units, mUnitType);
}

void TGUnitTextField::setUnitType(qint32 unitType)
{
    setUnitValue(mValue, mUnits, unitType);
}

void TGUnitTextField::setMinimum(double minimum)
{
    setUnitValue(mValue, minimum, mMax, mUnits, mUnitType);
}

void TGUnitTextField::setMaximum(double maximum)
{
    setUnitValue(mValue, mMin, maximum, mUnits, mUnitType);
}

void TGUnitTextField::setStringValue(const QString& string, const TGUnitRecord& units, qint32 unitType)
{
    applyColorizationWithUnits(units, unitType);
    if (string == text())
        return;
    // The value follows the pointer while the field has the focus and all its text is selected, ready to be
    // replaced. The window of the field may not be active yet, since it gets the keyboard focus a moment
    // after the field.
    const bool isChosen = window()->focusWidget() == this;
    const bool allWasSelected = isChosen && selectionLength() == text().size();
    // Screen readers need seconds for the changes in all fields, and only read those in the focused one.
    const auto report = QAccessible::installUpdateHandler([](QAccessibleEvent*) {});
    if (isChosen)
        QAccessible::installUpdateHandler(report);
    setText(string);
    if (allWasSelected)
        selectAll();
    else if (!isChosen)
        setCursorPosition(0); // if the text is too long, the first digits matter
    QAccessible::installUpdateHandler(report);
}

double TGUnitTextField::unitValue() const
{
    const std::optional<double> typed = holdsTypedText() ? typedValue() : std::nullopt;
    if (!typed)
        return mValue;
    return mMin != 0 || mMax != 0 ? bounded(*typed) : *typed;
}

double TGUnitTextField::unclampedUnitValue() const
{
    return holdsTypedText() ? typedValue().value_or(mValue) : mValue;
}

double TGUnitTextField::bounded(double value) const
{
    return std::min(std::max(value, mMin), mMax);
}

QString TGUnitTextField::textOfValue() const
{
    if (IsLengthUnit(mUnitType))
        return UnitsToString(mUnits, ShownLength(mUnits, mUnitType, mValue));
    switch (mUnitType) {
    case kIntegerUnit:
        return NumToString_(mValue);
    case kRealUnit:
        return NumToString_(mValue, std::max(mUnits.Accuracy(), 0));
    case kAngleUnit:
        return AngleToString(mUnits, mValue);
    case kDeltaAngle:
        return TurnToString(mUnits, mValue);
    default:
        return u""_qs;
    }
}

std::optional<double> TGUnitTextField::typedValue() const
{
    if (IsLengthUnit(mUnitType)) {
        const Axis axis(mUnits, mUnitType);
        const std::optional<double> shown = ParseUnits(text(), mUnits);
        const double value = shown.value_or(NAN) * axis.direction + axis.origin;
        return std::abs(value) <= kMaxCoordinate ? std::optional(value) : std::nullopt;
    }
    switch (mUnitType) {
    case kIntegerUnit:
    case kRealUnit:
        return ParseNumber(text(), mUnits);
    case kAngleUnit:
        return ParseAngle(text(), mUnits);
    case kDeltaAngle:
        return ParseDeltaAngle(text(), mUnits);
    default:
        return std::numeric_limits<double>::quiet_NaN();
    }
}

bool TGUnitTextField::updateFieldWithPinnedValue()
{
    if (!holdsTypedText())
        return true;
    const std::optional<double> typed = typedValue();
    if (!typed) {
        sayRefused();
        setText(mOriginalText);
        return false;
    }
    if (IsLengthUnit(mUnitType))
        SayHyphenSubtracts(*this, WithMixedInches(text()));
    if (mMin != mMax && bounded(*typed) != *typed) {
        setUnitValue(bounded(*typed));
        mWasPinned = true;
    }
    return true;
}

void TGUnitTextField::sayRefused()
{
    const QString inVain = std::exchange(mTypedInVain, {});
    SayRefused(*this, inVain.isEmpty() ? text() : inVain, IsLengthUnit(mUnitType));
}

// Typing

QString TGUnitTextField::filtered(const QString& typed) const
{
    const QString text = WithPlainDigits(WithNarrowSigns(typed));
    // Letters must stay: without them, a length in an unknown unit would be read in another unit.
    if (IsLengthUnit(mUnitType))
        return WithFootMark(text);
    switch (mUnitType) {
    case kIntegerUnit:
        return ErrorTrapIntInput(text);
    case kRealUnit:
        return ErrorTrapRealInput(text);
    case kAngleUnit:
    case kDeltaAngle:
        return ErrorTrapAngleInput(text);
    case kTextUnit:
        return typed;
    default:
        TGLogError("Unknown unitType: %d", mUnitType);
        return typed;
    }
}

void TGUnitTextField::filterInput()
{
    mTypedInVain.clear();
    const QString allowed = filtered(text());
    if (allowed == text())
        return;
    const int cursor = int(filtered(text().left(cursorPosition())).size());
    setText(allowed);
    setCursorPosition(cursor);
}

/// A user who types 1 while 1.004 is shown as 1 means exactly 1. If a typing error is corrected by deleting
/// it, the exact value stays.
void TGUnitTextField::noteDigitsTypedAgain()
{
    constexpr double kRounding = 1e-12;
    const bool hasGrown = text().size() >= std::exchange(mTypedLength, text().size());
    const double typed = typedValue().value_or(mValue);
    mIsTypedAgain = hasGrown && text() == mOriginalText &&
                    std::abs(typed - mValue) > kRounding * std::max(1.0, std::abs(mValue));
}

/// Whether the text is invalid. If so, refuses it and selects it for correction.
bool TGUnitTextField::staysForCorrection()
{
    if (isReadable() && mTypedInVain.trimmed().isEmpty())
        return false;
    sayRefused();
    selectAll();
    return true;
}

QString TGUnitTextField::textBeforeTyping() const
{
    return text().left(hasSelectedText() ? selectionStart() : cursorPosition());
}

bool TGUnitTextField::filtersOut(const QString& typed) const
{
    if (typed.isEmpty() || !typed.front().isPrint())
        return false;
    const QString before = textBeforeTyping();
    if (IsLengthUnit(mUnitType))
        return before.isEmpty() && ErrorTrapUnitInput(WithPlainDigits(typed)).isEmpty();
    return filtered(before + typed) == filtered(before);
}

/// A tap on Alt is for the tool. Otherwise the menu bar would take the keyboard focus.
bool TGUnitTextField::event(QEvent* event)
{
    if (event->type() == QEvent::ShortcutOverride && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Alt &&
        AppInTool()) {
        event->accept();
        return true;
    }
    return QLineEdit::event(event);
}

/// Pressed twice, the decimal key of the number pad types the foot mark.
QString TGUnitTextField::textOfPadDecimal()
{
    if (!IsLengthUnit(mUnitType) || hasSelectedText() || !textBeforeTyping().endsWith(DecimalSeparator()))
        return DecimalSeparator();
    cursorBackward(true); // the mark replaces the separator
    return u"'"_qs;
}

void TGUnitTextField::keyPressEvent(QKeyEvent* event)
{
    if (IsPadDecimal(*event) && mUnitType != kTextUnit) {
        QKeyEvent typed(event->type(), event->key(), Qt::NoModifier, textOfPadDecimal());
        return keyPressEvent(&typed);
    }
    const bool entering = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (entering && staysForCorrection())
        return;
    if (entering)
        updateFieldWithPinnedValue();
    // A letter that is not allowed must not delete the selected value either.
    if (!(event->modifiers() & Qt::ControlModifier) && filtersOut(event->text())) {
        if (textBeforeTyping().isEmpty())
            mTypedInVain += event->text();
        return;
    }
    QLineEdit::keyPressEvent(event);
}

void TGUnitTextField::inputMethodEvent(QInputMethodEvent* event)
{
    mIsComposing = !event->preeditString().isEmpty();
    QLineEdit::inputMethodEvent(event);
}

bool TGUnitTextField::focusNextPrevChild(bool next)
{
    return staysForCorrection() || QLineEdit::focusNextPrevChild(next);
}

/// A double click selects everything, since a number and its unit are one value.
void TGUnitTextField::mouseDoubleClickEvent(QMouseEvent* event)
{
    QLineEdit::mouseDoubleClickEvent(event);
    if (mUnitType != kTextUnit)
        selectAll();
}

void TGUnitTextField::focusInEvent(QFocusEvent* event)
{
    QLineEdit::focusInEvent(event);
    if (event->reason() != Qt::PopupFocusReason)
        Platform::NotificationCenter::Default().Post(VTFBecomeFirstResponderNotification, this);
}

void TGUnitTextField::focusOutEvent(QFocusEvent* event)
{
    // The edit continues while the field's context menu is open.
    if (event->reason() == Qt::PopupFocusReason)
        return QLineEdit::focusOutEvent(event);
    mTypedInVain.clear();
    mIsComposing = false; // some input methods do not report the end
    updateFieldWithPinnedValue();
    QLineEdit::focusOutEvent(event);
    Platform::NotificationCenter::Default().Post(VTFResignFirstResponderNotification, this);
}

// Color

void TGUnitTextField::applyColorizationWithUnits(const TGUnitRecord& units, qint32 unitType)
{
    if (mHasOwnColor)
        return;
    const bool colored = TGUserDefaults::ColorizeUnits() && IsLengthUnit(unitType);
    mColor = colored ? ColorOfUnits(units.Units()) : Platform::Color();
    showColor();
}

void TGUnitTextField::setTextColor(const Platform::Color& color)
{
    mHasOwnColor = true;
    mColor = color;
    showColor();
}

void TGUnitTextField::showColor()
{
    ColorText(*this, QPalette::Text, mColor);
}

void TGUnitTextField::changeEvent(QEvent* event)
{
    if (event->type() == QEvent::PaletteChange && !mColor.IsNull())
        showColor();
    QLineEdit::changeEvent(event);
}
