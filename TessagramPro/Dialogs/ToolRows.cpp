/*
 * Adds the rows for lengths, units and segments, and derives the units in which their numbers
 * appear. The rows get functions rather than values: for reading the setting, storing what is
 * typed, and finding the units and the color, so these can follow a setting that changes later.
 * Variables captured by reference, such as the size unit, must outlive the form.
 */
#include "TessagramPro/Dialogs/ToolRows.h"

#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QToolButton>

namespace {

constexpr int kDigitsOfALength = 11;

TGUnitRecord WithDecimals(int decimals)
{
    TGUnitRecord units;
    units.SetAccuracy(decimals);
    return units;
}

} // namespace

TGUnitRecord NumberUnits(double number)
{
    return WithDecimals(DecimalsFor(number));
}

TGUnitRecord GlobalUnits(TGPtr<TGDB> db)
{
    TGUnitRecord units = GetUnitsSafe(db);
    units.SetScale(1); // the setting is already a real-world size
    return units;
}

TGUnitRecord WithAllDecimals(const TGUnitRecord& units, double length)
{
    constexpr EAccuracy kMostDecimals = 6;
    TGUnitRecord accurate = units;
    RecalcForAccurateString(length, accurate);
    // Never less accurate than the given units. If they have 2 decimals and the length needs 4,
    // the result is 4; if it needs 9, the result is 6. Units that already have 8 keep them.
    accurate.SetAccuracy(std::max(units.Accuracy(), std::min(accurate.Accuracy(), kMostDecimals)));
    return accurate;
}

FormRow& AddLengthRow(Form& form, const FWName& name, FWNumber length, LengthSign sign,
                      std::function<TGUnitRecord()> units)
{
    // With `dropped`, a typed −5 is stored as 5. Zero is refused only with `aboveZero`, by the
    // test in Accepts().
    const auto store = [length, sign](double typed) {
        length.Set(sign == LengthSign::dropped ? std::abs(typed) : typed);
    };
    return form
        .length(
            name, [length] { return length.Get(); }, store)
        .Live()
        .Accepts([sign](double typed) { return sign != LengthSign::aboveZero || typed > 0; })
        .InUnits(units)
        .InColor([units] { return CurrentUnitColor(units()).GetNSColor(); });
}

FormRow& AddPaperLengthRow(Form& form, const FWName& name, FWNumber length, const aFWSizeUnit& unit)
{
    // The setting is in points, whatever unit is shown. With 72 points to the inch, 36 appears as
    // 0.5 in inches, and typing 2 stores 144.
    const auto shown = [length, &unit] { return length.Get() / PointsIn(unit); };
    const auto store = [length, &unit](double typed) {
        length.Set(std::abs(typed) * PointsIn(unit));
        // Comes after storing, because it passes on the stored size: in points and without a sign.
        NoteTypedSize(unit, length.Get());
    };
    return form.number(name, shown, store)
        .Live()
        .Width(kDigitsOfALength)
        .InUnits([length, &unit] { return WithDecimals(DecimalsOf(unit, length.Get())); })
        .InColor([&unit] { return ColorOf(unit); });
}

QStringList SizeUnitNames()
{
    QStringList names;
    for (const char* name : {"Points", "Millimeters", "Inches"})
        names.append(GetTessagramProLocalizedNSString(QLatin1String(name)));
    return names;
}

FormRow& AddSizeUnitRow(Form& form, const FWName& name, aFWSizeUnit& unit)
{
    // The position of a name is taken as the unit's value. A setting with an unknown value is
    // shown as points, but is not changed until the user chooses a unit.
    const QStringList names = SizeUnitNames();
    return form
        .choice(
            name, {names.begin(), names.end()}, [&unit] { return IsKnown(unit) ? unit : kSizeInPoints; },
            [&unit](aFWSizeUnit chosen) { unit = chosen; })
        .Tip(u"Unit for sizes on paper"_qs);
}

FormRow& AddSegmentsRow(Form& form, const FWName& name, const SegmentedFace& face,
                        const SegmentBinding& setting)
{
    constexpr QSize kSegmentPictureSize{24, 24};
    FormChoices choices;
    for (size_t place = 0; place < face.segments.size(); ++place)
        choices.emplace_back(face.Label(place));
    FormRow& row = form.segments(
        name, choices, [setting] { return setting.Selected(); },
        [setting](short segment) { setting.Select(segment); });

    // Tips and icons are matched by index, so the row must have one tool button for each segment,
    // in the order of the choices.
    const QList<QToolButton*> buttons = row.Control()->findChildren<QToolButton*>();
    for (size_t place = 0; place < face.segments.size(); ++place) {
        QToolButton* const button = buttons[qsizetype(place)];
        button->setToolTip(form.Text(face.segments[place].tip));
        button->setAccessibleName(button->toolTip());
        if (face.labels.isEmpty()) {
            button->setIcon(face.segments[place].Icon());
            // Wide segments get wide icons: a segment width of 40 gives 40 × 24, while a width of
            // 18 leaves 24 × 24.
            button->setIconSize(kSegmentPictureSize.expandedTo({qRound(face.segmentWidth), 0}));
        }
    }
    return row;
}
