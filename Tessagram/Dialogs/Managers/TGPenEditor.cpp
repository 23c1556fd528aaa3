#include "Tessagram/Dialogs/Managers/TGPenEditor.h"

#include "Tessagramdb/Forms/PaperUnits.h"

#include <QRegularExpression>

namespace {

constexpr double kWidestPen = 720; // points

/// Without their names, which the choice has.
TGUnitRecord ShownUnits(EPenUnit unit)
{
    TGUnitRecord units = PointUnits();
    if (unit != EPenUnit::points)
        units.SetUnits(unit == EPenUnit::inches ? kInches : kMillimetres);
    units.SetShowUnits(false);
    return units;
}

/// That of the first number with a unit; the other one for bare numbers.
EPenUnit UnitOfTyped(const QString& weight, EPenUnit other)
{
    static const QRegularExpression unit(u"[a-zA-Z\"'″′]+"_qs);
    const QString name = unit.match(weight).captured();
    if (name.isEmpty())
        return other;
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
                const QString typed = findChild<QLineEdit*>(u"penSizeField"_qs)->text();
                mPen = TGPenRecord(points, UnitOfTyped(typed, mPen.PenUnit()));
            })
            .InUnits([this] { return ShownUnits(mPen.PenUnit()); })
            .Tip(u"Weight"_qs)
            .Accepts([](double points) { return points >= 0 && points <= kWidestPen; });
        choice(
            "penUnits",
            {{"Points", int(EPenUnit::points)},
             {"Inches", int(EPenUnit::inches)},
             {"Millimeters", int(EPenUnit::millimeters)}},
            [this] { return mPen.PenUnit(); }, [this](EPenUnit unit) { mPen.SetPenUnit(unit); })
            .Tip(u"The unit that the weight is shown in"_qs);
    });
}
