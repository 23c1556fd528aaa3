// The rows of a form in which the user types.

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BoundRow.h"
#include "Tessagramdb/Forms/FieldUnits.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <cmath>

namespace {

// The width of the field in digits: least for integers, most for lengths, angles and other types
// with units.
int DigitsFor(TGUnitType type)
{
    return type == kIntegerUnit ? 4 : type == kRealUnit ? 7 : 11;
}

// While the user types, mIsTyped protects the text from refreshes, and mStored still follows the
// stored value. Typed stores usable text of a live field at once; EndEdit stores or refuses the
// final text.
class FieldRow : public BoundRow<double>
{
public:
    FieldRow(Form& form, TGUnitType type, FormValue<double> value)
        : BoundRow(form, new TGUnitTextField, std::move(value)), mType(type)
    {
        Width(DigitsFor(type));
        // Qt emits textEdited only for edits by the user, not when ShowValue sets the text.
        On(mField, &QLineEdit::textEdited, [this] { Typed(); });
        On(mField, &QLineEdit::editingFinished, [this] { EndEdit(); });
    }

private:
    void ShowValue(const std::optional<double>& value) override
    {
        // Recorded even if the text is left alone below, since Typed and EndEdit need the latest
        // stored value.
        mStored = value;
        if (mIsTyped && IsAvailable())
            return;
        mIsTyped = false;
        mField->setPlaceholderText(!value && IsAvailable() ? MixedText() : QString());
        mField->setUnitValue(value.value_or(0), mOptions.minimum, mOptions.maximum,
                             UnitsFor(value.value_or(0)), mType);
        if (mOptions.color)
            mField->setTextColor(mOptions.color());
        // An empty value was passed on as 0 above. The text is cleared again so that the
        // placeholder can be seen.
        if (!value) {
            mField->setStringValue({}, mField->units(), mType);
            mField->setInitialStringValue({});
        }
    }

    TGUnitRecord UnitsFor(double value) const
    {
        const TGPtr<TGDB> db = mForm.db();
        const bool isPlain = mType == kIntegerUnit || mType == kRealUnit;
        TGUnitRecord units = mOptions.units ? mOptions.units() : db ? db->EffectiveUnits() : TGUnitRecord();
        units.SetYFlipped(db && db->VerticalAxisFlipped()); // in the same direction as the rulers
        if (isPlain && mOptions.units)                      // these already have the right number of decimals
            return units;
        // FieldUnits starts from this accuracy: with one decimal, the number 0.25 is still shown
        // with two.
        if (isPlain)
            units.SetAccuracy(mOptions.decimals);
        return FieldUnits(units, mType, value);
    }

    double ShownValue() const override
    {
        return mType == kIntegerUnit ? std::trunc(mField->unitValue()) : mField->unitValue();
    }
    bool IsAccepted(double value) const { return !mOptions.accepts || mOptions.accepts(value); }

    void Typed()
    {
        if (!mIsTyped)
            mAtFirst = mStored;
        // Text that only continues the previous text keeps mBefore. Other edits take the value
        // stored last: if 40 is replaced by 7, mBefore becomes 40.
        if (mField->text().isEmpty())
            mBefore = mAtFirst;
        else if (!mIsTyped || !mField->text().startsWith(mTyped))
            mBefore = mStored;
        mTyped = mField->text();
        mIsTyped = true;
        // A value out of range can be the beginning of one that is in range.
        const bool isUsable = mField->isReadable() && !mField->text().isEmpty() &&
                              mField->unitValue() == mField->unclampedUnitValue() && IsAccepted(ShownValue());
        // mIsTyped is already set, so a refresh caused by Enter does not rewrite the text under
        // the cursor. Readable text that is out of range or not accepted stores nothing yet.
        if (mOptions.live && isUsable)
            Enter(ShownValue());
        else if (mOptions.live && mAtFirst && (!mField->isReadable() || mField->text().isEmpty())) {
            mBefore = mAtFirst;
            if (mBefore != mStored)
                Enter(*mBefore);
        }
    }

    bool EndEdit() override
    {
        // Cleared first, so that the following refresh may replace the text. A second call, such
        // as from editingFinished after Form::EndEdits, then does nothing.
        if (!std::exchange(mIsTyped, false))
            return true;
        const bool isReadable = mField->updateFieldWithPinnedValue();
        const bool isRefused = isReadable && mField->isEdited() && !IsAccepted(ShownValue());
        if (isRefused)
            SayRefused(*mField, mField->text());
        // A live field may already have stored the beginning of the rejected text, so mBefore is
        // stored again. If another field refuses its text, nothing was stored, and a refresh
        // brings back the old value.
        if (mOptions.live && mBefore && (isRefused || !isReadable))
            Enter(*mBefore);
        else if (!isRefused && mField->isEdited())
            Enter(ShownValue());
        else
            mForm.Refresh();
        return isReadable && !isRefused;
    }

    bool DiscardEdit() override { return std::exchange(mIsTyped, false); }

    void AddStepper() override
    {
        auto* const stepper = new Stepper(*mField);
        Append(stepper);
        On(stepper, &Stepper::stepped, [this](int direction) { TakeStep(direction); });
    }

    void TakeStep(int direction)
    {
        // Rounded, so that ten steps of 0.1 are exactly 1.
        constexpr int kReliableDigits = 15;
        const double sum = ShownValue() + direction * mOptions.step;
        // 0.1 + 0.2 gives 0.30000000000000004, which 15 digits turn into 0.3. They can't turn a
        // tiny remainder into 0, so that is compared with the step.
        double value =
            std::abs(sum) < mOptions.step * 1e-9 ? 0 : QString::number(sum, 'g', kReliableDigits).toDouble();
        // Bounds that are equal or reversed mean no limit. std::clamp must not be given reversed
        // ones.
        if (mOptions.minimum < mOptions.maximum)
            value = std::clamp(value, mOptions.minimum, mOptions.maximum);
        // The typed text is already part of the sum, so the field may now show the new value.
        mIsTyped = false;
        if (IsAccepted(value))
            Choose(value);
        else
            mForm.Refresh();
    }

    TGUnitTextField* const mField = static_cast<TGUnitTextField*>(Control());
    const TGUnitType mType;
    bool mIsTyped = false;
    std::optional<double> mStored;
    // A live field stores 4000 while the user types 40000. If 40000 is refused, the previous value is
    // restored. If the text can't be read, or all of it is deleted, the value from before typing is restored.
    QString mTyped;
    std::optional<double> mBefore, mAtFirst;
};

class TextRow : public BoundRow<QString>
{
public:
    TextRow(Form& form, FormValue<QString> value) : BoundRow(form, new QLineEdit, std::move(value))
    {
        On(mField, &QLineEdit::textEdited, [this] {
            mIsTyped = true;
            if (mOptions.live)
                Enter(mField->text());
        });
        On(mField, &QLineEdit::editingFinished, [this] { EndEdit(); });
    }

private:
    void ShowValue(const std::optional<QString>& value) override
    {
        if (mIsTyped && IsAvailable())
            return;
        mIsTyped = false;
        mField->setPlaceholderText(!value && IsAvailable() ? MixedText() : QString());
        // setText moves the cursor to the end and clears the undo history, so equal text is not
        // set again.
        if (const QString text = value.value_or(QString()); text != mField->text())
            mField->setText(text);
    }

    // For Form::IsOn, a text field is on if it contains anything.
    double ShownValue() const override { return !mField->text().isEmpty(); }

    bool EndEdit() override
    {
        // A live field stores its text once more here. No text is refused, so the result is true.
        if (std::exchange(mIsTyped, false))
            Enter(mField->text());
        return true;
    }

    bool DiscardEdit() override { return std::exchange(mIsTyped, false); }

    QLineEdit* const mField = static_cast<QLineEdit*>(Control());
    bool mIsTyped = false;
};

} // namespace

FormRow& Form::AddField(const FormName& name, TGUnitType type, FormValue<double> value)
{
    return Add(name, std::make_unique<FieldRow>(*this, type, std::move(value)));
}

FormRow& Form::AddText(const FormName& name, FormValue<QString> value)
{
    return Add(name, std::make_unique<TextRow>(*this, std::move(value)));
}
