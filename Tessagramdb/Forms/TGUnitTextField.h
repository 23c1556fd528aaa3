#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Platform/Color.h"

#include <QLineEdit>

#include <optional>

/// The type of value in a unit field. Lengths and coordinates are in points, angles in radians.
enum TGUnitType : qint32 {
    kIntegerUnit = 0,
    kRealUnit = 1, // with as many decimals as the accuracy of the units
    kLengthUnit = 2,
    kAngleUnit = 3,
    kDeltaAngle = 4,
    kXCoordinateUnit = 5, // measured from the origin of the units
    kYCoordinateUnit = 6,
    kXLengthUnit = 7,
    kYLengthUnit = 8,
    kTextUnit = 9, // any text; there is no value
};

constexpr bool IsLengthUnit(qint32 unitType)
{
    return unitType == kLengthUnit || (unitType >= kXCoordinateUnit && unitType <= kYLengthUnit);
}

/// Returns the length that the field shows for a value. Coordinates are measured from the origin of the
/// units.
double ShownLength(const TGUnitRecord& units, qint32 unitType, double value);

// The sender is the field, as a TGUnitTextField*.
inline constexpr QLatin1String VTFBecomeFirstResponderNotification{"VTFBecomeFirstResponderNotification"};
inline constexpr QLatin1String VTFResignFirstResponderNotification{"VTFResignFirstResponderNotification"};

/// A field for a length, a coordinate, an angle or a number. Users can also type sums.
///
/// As long as the text is the one that the field has set, it returns the exact value that it was given,
/// unless the user types exactly the rounded digits. An unreadable text never becomes a value: the field
/// shows a message, and shows its value again when the edit ends. If Return or Tab ended the edit, they have
/// no further effect, and the text stays for correction. When editingFinished is emitted, the text has
/// already been refused or limited to the range. Receivers of textEdited are called after the filter has
/// changed the text, so read text() instead of the argument.
class TGUnitTextField : public QLineEdit
{
    Q_OBJECT

public:
    explicit TGUnitTextField(QWidget* parent = nullptr);

    /// If the minimum and the maximum are 0, the range is not limited.
    void setUnitValue(double value, double minimum, double maximum, const TGUnitRecord& units,
                      qint32 unitType);
    void setUnitValue(double value, const TGUnitRecord& units, qint32 unitType);
    void setUnitValue(double value);
    // These also update the text of the value.
    void setUnits(const TGUnitRecord& units);
    void setUnitType(qint32 unitType);
    void setMinimum(double minimum);
    void setMaximum(double maximum);
    /// Shows a text in the color for these units. The value and the initial text do not change.
    void setStringValue(const QString& text, const TGUnitRecord& units, qint32 unitType);
    /// Always uses this color, regardless of the units. Null stands for the normal text color.
    void setTextColor(const Platform::Color& color);

    /// Returns the typed value, limited to the range. If nothing readable was typed, returns the value that
    /// was set.
    double unitValue() const;
    double unclampedUnitValue() const;
    const TGUnitRecord& units() const { return mUnits; }
    qint32 unitType() const { return mUnitType; }
    double minimum() const { return mMin; }
    double maximum() const { return mMax; }

    /// The text for the value that was set.
    const QString& initialStringValue() const { return mOriginalText; }
    void setInitialStringValue(const QString& text) { mOriginalText = text; }
    /// Whether the user has changed the value that was set, even if the new value was then limited to the
    /// range.
    bool isEdited() const { return holdsTypedText() || mWasPinned; }
    /// Returns false while the typed text is unreadable.
    bool isReadable() const { return !holdsTypedText() || typedValue(); }

    /// Ends an edit. Limits the value to the range. Returns false if the text had to be refused.
    bool updateFieldWithPinnedValue();

protected:
    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    bool focusNextPrevChild(bool next) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void changeEvent(QEvent* event) override;

private:
    bool holdsTypedText() const { return text() != mOriginalText || (mIsTypedAgain && isModified()); }
    QString textOfValue() const;
    std::optional<double> typedValue() const;
    double bounded(double value) const;
    QString filtered(const QString& text) const;
    void sayRefused();
    bool staysForCorrection();
    QString textBeforeTyping() const;
    QString textOfPadDecimal();
    bool filtersOut(const QString& typed) const;
    void filterInput();
    void noteDigitsTypedAgain();
    void applyColorizationWithUnits(const TGUnitRecord& units, qint32 unitType);
    void showColor();

    qint32 mUnitType = kIntegerUnit;
    double mMin = 0;
    double mMax = 0;
    double mValue = 0;
    TGUnitRecord mUnits;
    QString mOriginalText;
    bool mWasPinned = false;
    bool mIsTypedAgain = false; // the user has typed the same text, which differs from the exact value
    qsizetype mTypedLength = 0;
    QString mTypedInVain;   // refused letters that would have replaced the value
    Platform::Color mColor; // null: the normal text color
    bool mHasOwnColor = false;
    bool mIsComposing = false; // an input method shows text that it has not entered yet
};

using ValidatingTextField = TGUnitTextField;
