#pragma once

// The rows that the tools' dialogs (FWDialog.h) and their panes (ToolOptionsPane.h) have in common.

#include "TessagramPro/Dialogs/SegmentedFaces.h"
#include "TessagramPro/Docks/SegmentBinding.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Forms/Form.h"

/// "Radius:", which is the outlet name as well, or {"mRadiusText", "Radius:"}.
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

/// What a field of a length makes of a sign.
enum class LengthSign {
    dropped,
    kept,
    aboveZero, ///< anything else is refused
};

/// For a plain number: with the decimals that it has.
TGUnitRecord NumberUnits(double number);
/// The drawing's units, for a size in the real world.
TGUnitRecord GlobalUnits(TGPtr<TGDB> db);
/// Accurate enough to show the decimals that the length has, up to six.
TGUnitRecord WithAllDecimals(const TGUnitRecord& units, double length);
/// It stores at each keystroke, and has the colour of its units.
FormRow& AddLengthRow(Form& form, const FWName& name, FWNumber length, LengthSign sign,
                      std::function<TGUnitRecord()> units);
/// Likewise for a size that does not depend on the scale, shown in the unit of the moment.
FormRow& AddPaperLengthRow(Form& form, const FWName& name, FWNumber length, const aFWSizeUnit& unit);
/// In the order of aFWSizeUnit.
QStringList SizeUnitNames();
/// A pop-up of them, without their colours.
FormRow& AddSizeUnitRow(Form& form, const FWName& name, aFWSizeUnit& unit);
/// Without the colours of labels.
FormRow& AddSegmentsRow(Form& form, const FWName& name, const SegmentedFace& face,
                        const SegmentBinding& setting);
