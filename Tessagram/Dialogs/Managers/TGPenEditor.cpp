/*
 * Builds the dialog for a line weight and the unit it is shown in. The pen holds its size in
 * points whatever the unit, so changing the unit of an existing weight only changes how it is
 * displayed. A number typed without a unit is remembered in mBareNumber, and a unit chosen
 * afterwards is taken as the unit that was meant for it.
 */
#include "Tessagram/Dialogs/Managers/TGPenEditor.h"

#include "Tessagramdb/Forms/PaperUnits.h"

#include <QRegularExpression>

#include <cmath>

namespace {

constexpr double kWidestPen = 720; // in points

/// The unit is not shown in the text, since the choice beside the field names it.
TGUnitRecord ShownUnits(EPenUnit unit)
{
    TGUnitRecord units = PointUnits();
    if (unit != EPenUnit::points)
        units.SetUnits(unit == EPenUnit::inches ? kInches : kMillimetres);
    units.SetShowUnits(false);
    return units;
}

double PointsIn(EPenUnit unit)
{
    constexpr double kPointsPerInch = 72, kMillimetersPerInch = 25.4;
    if (unit == EPenUnit::points)
        return 1;
    // A millimeter is 72 / 25.4, or about 2.83 points.
    return unit == EPenUnit::inches ? kPointsPerInch : kPointsPerInch / kMillimetersPerInch;
}

/// The unit of the first number that has one; empty if none has.
std::optional<EPenUnit> UnitOfTyped(const QString& weight)
{
    static const QRegularExpression unit(u"[a-zA-Z\"'″′]+"_qs);
    const QString name = unit.match(weight).captured();
    if (name.isEmpty())
        return std::nullopt;
    if (name.startsWith(u'p'))
        return EPenUnit::points;
    return name.front().isLower() ? EPenUnit::millimeters : EPenUnit::inches;
}

} // namespace

TGPenEditor::TGPenEditor(const TGPenRecord& pen)
    : BMDialogBase(u"TGPenEditor"_qs, u"Line Weight"_qs), mPen(pen)
{
    line({"penSize", "Weight:"}, [&] {
        length(
            "penSizeField", [this] { return mPen.PenSize(); },
            [this](double points) {
                // The setter receives only the value in points, so the text of the field is read
                // to see whether a unit was typed.
                const QString typed = findChild<QLineEdit*>(u"penSizeField"_qs)->text();
                const std::optional<EPenUnit> unit = UnitOfTyped(typed);
                mPen = TGPenRecord(points, unit.value_or(mPen.PenUnit()));
                // Recovers the number as typed: 2 in a field showing millimeters arrives as about
                // 5.67 points and is stored as 2.
                mBareNumber = unit ? std::nullopt : std::optional(points / PointsIn(mPen.PenUnit()));
            })
            .InUnits([this] { return ShownUnits(mPen.PenUnit()); })
            .Tip(u"Weight"_qs)
            .Accepts([](double points) { return points >= 0 && points <= kWidestPen; });
        choice(
            "penUnits",
            {{"Points", int(EPenUnit::points)},
             {"Inches", int(EPenUnit::inches)},
             {"Millimeters", int(EPenUnit::millimeters)}},
            [this] { return mPen.PenUnit(); }, [this](EPenUnit unit) { SetUnit(unit); })
            .Tip(u"Unit of the weight"_qs);
    });
}

void TGPenEditor::SetUnit(EPenUnit unit)
{
    // Without a bare number the infinite value fails the test below, so the size stays and only
    // the unit changes. A bare 2 becomes about 5.67 points when millimeters are chosen. A bare 20
    // would be 1440 points in inches, which is too wide, so a weight of 20 points stays and is
    // shown as about 0.28 inches.
    const double meant = mBareNumber.value_or(HUGE_VAL) * PointsIn(unit);
    mPen = TGPenRecord(meant <= kWidestPen ? meant : mPen.PenSize(), unit);
}
