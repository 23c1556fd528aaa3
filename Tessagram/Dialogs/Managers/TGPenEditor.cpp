#include "Tessagram/Dialogs/Managers/TGPenEditor.h"

namespace {

constexpr int kDecimals = 4;
constexpr double kWidestPen = 720; // points

/// Points in one of the unit.
double scaleFactor(EPenUnit unit)
{
    constexpr double kMillimeter = 2.834645669112778;
    constexpr double kInch = 72;
    return unit == EPenUnit::millimeters ? kMillimeter : unit == EPenUnit::inches ? kInch : 1;
}

} // namespace

TGPenEditor::TGPenEditor(const TGPenRecord& pen)
    : BMDialogBase(u"TGPenEditor"_qs, u"Line Weight"_qs), mPen(pen)
{
    const auto inPoints = [this](double size) { return size * scaleFactor(mPen.PenUnit()); };
    line({"penSize", "Weight:"}, [&] {
        number(
            "penSizeField", [this] { return mPen.PenSize() / scaleFactor(mPen.PenUnit()); },
            [this, inPoints](double size) { mPen.SetLineWidth(inPoints(size)); })
            .Decimals(kDecimals)
            .Tip(u"Weight"_qs)
            .Accepts([inPoints](double size) { return size >= 0 && inPoints(size) <= kWidestPen; });
        choice(
            "penUnits",
            {{"Points", int(EPenUnit::points)},
             {"Inches", int(EPenUnit::inches)},
             {"Millimeters", int(EPenUnit::millimeters)}},
            [this] { return mPen.PenUnit(); }, [this](EPenUnit unit) { mPen.SetPenUnit(unit); })
            .Tip(u"The unit that the weight is shown in"_qs);
    });
}
