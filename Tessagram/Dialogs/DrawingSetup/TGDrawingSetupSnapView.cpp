// What points snap to in a drawing, and the angles that constrain lines.

#include "Tessagram/Dialogs/DrawingSetup/DrawingSetupPane.h"
#include "TessagramPro/Text/UnitText.h"

namespace {

// Indexes in the drawing's list of constrain angles. An angle of 0 is unused.
constexpr size_t kAnglesInSet = 4;
// The list holds the default angles at 0 to 3, the custom ones at 4 to 7, and the step at 8.
constexpr size_t kFirstDefaultAngle = 0;
constexpr size_t kFirstCustomAngle = 4;
constexpr size_t kStepAngle = 8;

// Returns a copy with at least nine entries, so that each of the indexes above is valid. A list of
// 4 angles gets 5 zeros, which mean unused; a longer list keeps its extra entries. Changes to the
// copy must be stored again.
std::vector<double> AllAngles(const TGDB& db)
{
    std::vector<double> angles = db.ConstrainAngles();
    angles.resize(std::max(angles.size(), kStepAngle + 1));
    return angles;
}

// Offers the kinds of snapping, the distance of a nudge and the allowed angles. The nine angle
// fields all edit one list in the drawing, and listedAngle() ties each field to a place in it.
class TGDrawingSetupSnapView : public DrawingSetupPane
{
public:
    TGDrawingSetupSnapView() : DrawingSetupPane("TGDrawingSetupSnapView")
    {
        setting({"objectSnap", "Snap to objects"}, &TGDB::ObjectSnap, &TGDB::SetObjectSnap);
        radio({"snapLayers", "Objects on:"}, {{"All visible layers", true}, {"The current layer", false}},
              &TGDB::SnapAllVisibleLayers, [](TGDB& db, bool all) {
                  db.SetSnapAllVisibleLayers(all);
                  db.NoteChange();
              });
        setting({"gridSnap", "Snap to grid"}, &TGDB::GridSnap, &TGDB::SetGridSnap);
        addGridSpacing();
        addNudge();
        group({"constraints", "Allowed angles"}, [this] { addAngles(); });
    }

private:
    void addNudge()
    {
        // The text is stored too, since it is parsed again when the units change.
        const auto store = [this](TGDB& db, double amount) {
            // The text comes from the field itself, because the writer receives just the parsed
            // amount. The name must match that of the row below.
            db.SetNudgeString(findChild<QLineEdit*>("nudgeString")->text());
            db.SetNudgeAmount(amount);
        };
        // An amount of 0 is refused along with negative ones.
        length({"nudgeString", "Nudge:"}, &TGDB::NudgeAmount, store)
            .InUnits([this] { return FineUnits(); })
            .Accepts([](double amount) { return amount > 0; })
            .Tip("How far an arrow key moves the selection")
            .Width(14);
    }

    void addAngles()
    {
        setting({"defaultAngles", "Default angles"}, &TGDB::UseDefaultConstrainAngles,
                &TGDB::SetUseDefaultConstrainAngles);
        line("defaultAngleFields", [this] {
            for (size_t i = 0; i < kAnglesInSet; ++i) {
                // The fields are named from 1 and the places count from 0: defaultAngle1 shows
                // place 0.
                FormRow& row = listedAngle(u"defaultAngle%1"_qs.arg(i + 1), kFirstDefaultAngle + i);
                // The default angles can be read but not edited. The cast is unchecked, so the
                // control of an angle row has to be a line edit.
                static_cast<QLineEdit*>(row.Tip("Default angle").Control())->setReadOnly(true);
            }
        }).EnabledWhen([this] { return IsOn("defaultAngles"); });

        setting({"customAngles", "Custom angles"}, &TGDB::UseCustomConstrainAngles,
                &TGDB::SetUseCustomConstrainAngles);
        line("customAngleFields", [this] {
            for (size_t i = 0; i < kAnglesInSet; ++i)
                listedAngle(u"userAngle%1"_qs.arg(i + 1), kFirstCustomAngle + i)
                    .Tip("Custom angle; 0 for none");
        }).EnabledWhen([this] { return IsOn("customAngles"); });

        // The step is a difference between directions and not a direction, so its units replace
        // the ones that listedAngle() has set.
        listedAngle({"stepAngle", "Step:"}, kStepAngle)
            .InUnits([this] { return UnitsOfOpenings(DefaultUnits()); })
            .Tip("Allows every multiple of this angle; 0 for none");
        setting({"plusMinusAngles", "Add and subtract angles"}, &TGDB::AddAndSubtractConstrainAngles,
                &TGDB::SetAddAndSubtractConstrainAngles);
    }

    FormRow& listedAngle(const FormName& name, size_t place)
    {
        // The list is read again at each store, so the other angles survive: the second custom
        // angle changes place 5 alone. What is stored is the padded list, even if the drawing had
        // a shorter one.
        const auto store = [place](TGDB& db, double radians) {
            std::vector<double> angles = AllAngles(db);
            angles[place] = radians;
            db.SetConstrainAngles(std::move(angles));
            db.NoteChange();
        };
        return angle(
                   name, [place](TGDB& db) { return double(AllAngles(db)[place]); }, store)
            .InUnits([this] { return DefaultUnits(); })
            .Width(9);
    }
};

const Inspector<TGDrawingSetupSnapView> kSnap(TGAssignedUUID::drawingSetupSnapID);

} // namespace
