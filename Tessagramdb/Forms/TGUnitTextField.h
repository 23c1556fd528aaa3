#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Platform/Color.h"

#include <QLineEdit>

#include <optional>

/// What a unit field holds. Lengths and coordinates are in points, angles in radians.
enum TGUnitType : qint32 {
    kIntegerUnit = 0,
    kRealUnit = 1, // with the decimals of the units' accuracy
    kLengthUnit = 2,
    kAngleUnit = 3,
    kDeltaAngle = 4,
    kXCoordinateUnit = 5, // shown from the origin of the units
    kYCoordinateUnit = 6,
    kXLengthUnit = 7,
    kYLengthUnit = 8,
    kTextUnit = 9, // any text; there is no value
};

constexpr bool IsLengthUnit(qint32 unitType)
{
    return unitType == kLengthUnit || (unitType >= kXCoordinateUnit && unitType <= kYLengthUnit);
}

/// The length that stands in the field for a value: a coordinate counts from the origin of the units.
double ShownLength(const TGUnitRecord& units, qint32 unitType, double value);

// The sender is the field, as a TGUnitTextField*.
inline constexpr QLatin1String VTFBecomeFirstResponderNotification{"VTFBecomeFirstResponderNotification"};
inline constexpr QLatin1String VTFResignFirstResponderNotification{"VTFResignFirstResponderNotification"};

/// The field in which a length, a coordinate, an angle or a number is typed, sums included.
///
/// While its text is the one that it wrote, it gives back the exact value that it was given, unless somebody
/// types the very digits to which that was rounded. A text that cannot be read never becomes a value: the
/// field says so, and shows its value again when the edit ends. Return or Tab, which tried to enter it, go no
/// further, and leave the text there to be corrected. Whoever hears editingFinished finds the text refused or
/// pinned already; textEdited comes after the filter, so read text() and not the signal's argument.
class TGUnitTextField : public QLineEdit
{
    Q_OBJECT

public:
    explicit TGUnitTextField(QWidget* parent = nullptr);

    /// A minimum and a maximum of 0 bound nothing.
    void setUnitValue(double value, double minimum, double maximum, const TGUnitRecord& units,
                      qint32 unitType);
    void setUnitValue(double value, const TGUnitRecord& units, qint32 unitType);
    void setUnitValue(double value);
    // These write the value anew.
    void setUnits(const TGUnitRecord& units);
    void setUnitType(qint32 unitType);
    void setMinimum(double minimum);
    void setMaximum(double maximum);
    /// Shows a text in the colour of these units; the value and the initial text stay.
    void setStringValue(const QString& text, const TGUnitRecord& units, qint32 unitType);
    /// From now on in this colour, whatever the units; null for that of any text.
    void setTextColor(const Platform::Color& color);

    /// What was typed, within the bounds; the value that was set when nothing readable was typed.
    double unitValue() const;
    double unclampedUnitValue() const;
    const TGUnitRecord& units() const { return mUnits; }
    qint32 unitType() const { return mUnitType; }
    double minimum() const { return mMin; }
    double maximum() const { return mMax; }

    /// The text that stands for the value that was set.
    const QString& initialStringValue() const { return mOriginalText; }
    void setInitialStringValue(const QString& text) { mOriginalText = text; }
    /// Whether the user has changed the value that was set, also to one that was pinned since.
    bool isEdited() const { return holdsTypedText() || mWasPinned; }
    /// False while something is typed that cannot be read.
    bool isReadable() const { return !holdsTypedText() || typedValue(); }

    /// Ends an edit: a value out of bounds is pinned. False when the text had to be refused.
    bool updateFieldWithPinnedValue();

protected:
    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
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
    bool mIsTypedAgain = false; // the text that stands for the value, which is not quite what it says
    qsizetype mTypedLength = 0;
    QString mTypedInVain;   // letters without a number, which the filter kept from replacing the value
    Platform::Color mColor; // null: that of any text
    bool mHasOwnColor = false;
};

using ValidatingTextField = TGUnitTextField;
