#pragma once

// The rows that the dialogs of tools (FWDialog.h) and their panes (ToolOptionsPane.h) share.

#include "TessagramPro/Dialogs/SegmentedFaces.h"
#include "TessagramPro/Docks/SegmentBinding.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Forms/Form.h"

/// Either the label "Radius:", which is then also the outlet name, or both: {"mRadiusText", "Radius:"}.
struct FWName : FormName
{
    FWName(const char* label) : FWName(QString::fromUtf8(label)) {}
    FWName(const QString& label) : FormName(label, label) {}
    FWName(const char* outlet, const QString& label) : FormName(outlet, label) {}
    FWName(const QString& outlet, const QString& label) : FormName(outlet, label) {}
};

/// A variable that outlives the dialog, or a getter and a setter.
struct FWNumber : FormValue<double>
{
    template <typename Variable>
    requires std::is_arithmetic_v<Variable> FWNumber(Variable& variable) : FormValue(variable) {}
    FWNumber(std::function<double()> get, std::function<void(double)> set) : FormValue(get, set) {}

    double Get() const { return *Read(nullptr); }
    void Set(double value) const { Store(nullptr, value); }
};

/// How a field for a length treats a minus sign.
enum class LengthSign {
    dropped,
    kept,
    aboveZero, ///< anything else is not accepted
};

/// Returns units for a plain number, with all its decimals.
TGUnitRecord NumberUnits(double number);
/// Returns the drawing's units for a real-world size.
TGUnitRecord GlobalUnits(TGPtr<TGDB> db);
/// Returns the units with enough accuracy to show all decimals of the length, up to six.
TGUnitRecord WithAllDecimals(const TGUnitRecord& units, double length);
/// Adds a field that stores its value at each keystroke, and has the color of its units.
FormRow& AddLengthRow(Form& form, const FWName& name, FWNumber length, LengthSign sign,
                      std::function<TGUnitRecord()> units);
/// The same for a size that does not depend on the scale, shown in the unit that is currently chosen.
FormRow& AddPaperLengthRow(Form& form, const FWName& name, FWNumber length, const aFWSizeUnit& unit);
/// In the order of aFWSizeUnit.
QStringList SizeUnitNames();
/// Adds a pop-up for these units, without their colors.
FormRow& AddSizeUnitRow(Form& form, const FWName& name, aFWSizeUnit& unit);
/// Ignores the colors of the labels.
FormRow& AddSegmentsRow(Form& form, const FWName& name, const SegmentedFace& face,
                        const SegmentBinding& setting);
