// The rows of a tool's dialog with text fields.

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QBoxLayout>
#include <QPlainTextEdit>

#include <cmath>

namespace {

// Counts UTF-16 units, as QString does. TextLine sets the limit in the field itself; TextLines
// applies it when it stores the text.
constexpr int kLongestText = 255;

/// Makes sure that 30 degrees, converted to radians and back, are exactly 30 again.
double DegreesOf(double radians)
{
    // A double holds at least 15 significant digits, and the conversions can disturb the last
    // ones. A result such as 29.999999999999996 is written with 14 digits as "30" and read back as
    // 30.
    constexpr int kReliableDigits = 14;
    return QString::number(RadToDeg(radians), 'g', kReliableDigits).toDouble();
}

} // namespace

FormRow& FWDialog::Field(const FWName& name, TGUnitType type, FWNumber value)
{
    // Both functions hold their own copy of `value`, because they are called long after this
    // method has returned.
    FormRow& row = field(
        name, type, [value] { return value.Get(); }, [value](double typed) { value.Set(typed); });
    TellOfTyping(static_cast<QLineEdit*>(row.Control()));
    return row.Live();
}

void FWDialog::TellOfTyping(QLineEdit* field)
{
    // `textEdited` is sent only for changes by the user, not for `setText`, so a refresh that
    // rewrites the field does not count as typing.
    connect(field, &QLineEdit::textEdited, this, [this, field] { controlTextDidChange(field); });
}

// Numbers

FormRow& FWDialog::Whole(const FWName& name, FWNumber value, int least, int most)
{
    // Both bounds are allowed: with the defaults, 0 and 32767 pass, and −1 does not.
    return Field(name, kIntegerUnit, value).Accepts([=](double typed) {
        return typed >= least && typed <= most;
    });
}

FormRow& FWDialog::Real(const FWName& name, FWNumber value)
{
    // The units come from a function, so they are worked out from the value at that moment and not
    // from the one the dialog started with.
    return Field(name, kRealUnit, value).InUnits([value] { return NumberUnits(value.Get()); });
}

FormRow& FWDialog::Angle(const FWName& name, FWNumber degrees)
{
    // The row works in radians while the setting stays in degrees: a setting of 90 reaches the
    // field as π/2, and what is typed returns through DegreesOf.
    return Field(name, kAngleUnit,
                 {[degrees] { return DegToRad(degrees.Get()); },
                  [degrees](double radians) { degrees.Set(DegreesOf(radians)); }});
}

FormRow& FWDialog::Opening(const FWName& name, FWNumber degrees)
{
    return Angle(name, degrees).InUnits([this] { return UnitsOfOpenings(GetUnitsSafe(db())); });
}

// Lengths

FWNumber FWDialog::WithWhatFollows(const FWNumber& length) const
{
    // `mAfterTyping` is tested and copied when the row is made. WhenALengthIsTyped therefore has
    // no effect on length rows that were added before it.
    if (!mAfterTyping)
        return length;
    return {[length] { return length.Get(); },
            [length, follow = mAfterTyping](double typed) {
                // The length is stored first, so that `follow` already finds the new value.
                length.Set(typed);
                follow();
            }};
}

FormRow& FWDialog::Length(const FWName& name, FWNumber length, LengthSign sign,
                          std::function<TGUnitRecord()> units)
{
    FormRow& row = AddLengthRow(*this, name, WithWhatFollows(length), sign, units);
    TellOfTyping(static_cast<QLineEdit*>(row.Control()));
    return row;
}

FormRow& FWDialog::GlobalLength(const FWName& name, FWNumber length, LengthSign sign)
{
    return Length(name, length, sign, [this] { return GlobalUnits(db()); });
}

FormRow& FWDialog::LengthIn(const FWName& name, FWNumber length, std::function<TGUnitRecord()> units,
                            LengthSign sign)
{
    return Length(name, length, sign, [length, units] { return WithAllDecimals(units(), length.Get()); });
}

FormRow& FWDialog::PaperLength(const FWName& name, FWNumber length, const aFWSizeUnit& unit, LengthSign sign)
{
    FormRow& row = AddPaperLengthRow(*this, name, WithWhatFollows(length), unit);
    // With `aboveZero`, a typed 0 is refused. Other signs let it pass.
    row.Accepts([sign](double typed) { return sign != LengthSign::aboveZero || typed != 0; });
    TellOfTyping(static_cast<QLineEdit*>(row.Control()));
    return row;
}

// Both fields are created, each bound to its own length, and `toScale` only decides which one is
// visible, so switching back and forth loses neither value. `toScale` and `unit` are kept by
// reference and must outlive the dialog's rows.
FormRow& FWDialog::ScaledLength(const FWName& name, bool& toScale, FWNumber global, FWNumber onPaper,
                                aFWSizeUnit& unit, LengthSign sign)
{
    // An outlet named "radius" gives "radiusGlobal", "radiusOnPaper" and so on. Without a second
    // argument the part has an empty label.
    const auto part = [&name](const char* ending, const QString& label = {}) {
        return FWName((name.outlet.toUtf8() + ending).constData(), label);
    };
    const auto isToScale = [&toScale] { return toScale; };
    const auto isOnPaper = [&toScale] { return !toScale; };
    FormRow& row = line(name, [&] {
        GlobalLength(part("Global"), global, sign).Tip(u"Real size"_qs).VisibleWhen(isToScale);
        PaperLength(part("OnPaper"), onPaper, unit, sign).Tip(u"Size on paper"_qs).VisibleWhen(isOnPaper);
        check(part("ToScale", GetTessagramProLocalizedNSString(u"To Scale"_qs)), toScale);
        QWidget* const popUp = SizeUnitChoice(part("Unit"), unit).VisibleWhen(isOnPaper).Widget();
        // Keeps the space of the hidden pop-up, so that the window does not change its size under the
        // pointer.
        QSizePolicy policy = popUp->sizePolicy();
        policy.setRetainSizeWhenHidden(true);
        popUp->setSizePolicy(policy);
    });
    // The stretch takes up the spare width, which keeps the controls together at the left.
    static_cast<QBoxLayout*>(row.Control()->layout())->addStretch(1);
    return row;
}

FormRow& FWDialog::Coordinate(const FWName& name, TGUnitType type, FWNumber value)
{
    return Field(name, type, value).InColor([this] { return CurrentUnitColor(db()).GetNSColor(); });
}

FormRow& FWDialog::XCoordinate(const FWName& name, FWNumber x)
{
    return Coordinate(name, kXCoordinateUnit, x);
}

FormRow& FWDialog::YCoordinate(const FWName& name, FWNumber y)
{
    return Coordinate(name, kYCoordinateUnit, y);
}

// Texts

FormRow& FWDialog::TextLine(const FWName& name, QString& setting)
{
    FormRow& row = text(name, setting).Live();
    auto* const field = static_cast<QLineEdit*>(row.Control());
    field->setMaxLength(kLongestText);
    TellOfTyping(field);
    return row;
}

FormRow& FWDialog::TextLines(const FWName& name, QString& setting)
{
    constexpr int kLinesShown = 5;
    auto* const field = new QPlainTextEdit;
    // Otherwise the Tab key would insert a tab and the user could not leave the field with it.
    field->setTabChangesFocus(true);
    field->setFixedHeight(kLinesShown * field->fontMetrics().lineSpacing());
    // QPlainTextEdit has no `textEdited`, so TellOfTyping cannot serve here. `textChanged` is also
    // sent for changes made by code, which is why the function below blocks signals.
    connect(field, &QPlainTextEdit::textChanged, this, [this, field, &setting] {
        setting = field->toPlainText().left(kLongestText).replace(u'\n', u'\r');
        Refresh();
        controlTextDidChange(field);
    });
    return custom(name, field, [field, &setting] {
        const QString shown = QString(setting).replace(u'\r', u'\n');
        // While the user types, setting and field usually agree. Setting the same text again would
        // lose the cursor position and the undo history.
        if (shown == field->toPlainText())
            return;
        // Without this, `setPlainText` would run the handler above, which would store the text and
        // refresh again.
        const QSignalBlocker quiet(field);
        field->setPlainText(shown);
        field->moveCursor(QTextCursor::End);
    });
}
