// The layout of a drawing's dimensions. All lengths are on paper.

#include "Tessagram/Dialogs/DrawingSetup/DrawingSetupPane.h"
#include "Tessagram/Dialogs/DrawingSetup/UnitChoices.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"

#include <QFontDatabase>
#include <QLabel>

namespace {

using Settings = TGDimensionSettings;

// Ties a field's name and label to the getter and setter of one length. The constructor makes a
// field for each entry of the table, so a further length needs only a further line there.
struct LengthSetting
{
    const char* outlet;
    const char* label;
    double (Settings::*get)() const;
    void (Settings::*set)(double);
};

constexpr LengthSetting kLengths[] = {
    {"witnessExtend", "Witness line extension:", &Settings::WitnessExtend, &Settings::SetWitnessExtend},
    {"witnessShort", "Witness line gap:", &Settings::WitShort, &Settings::SetWitShort},
    {"stackHeight", "Stack height:", &Settings::StackHt, &Settings::SetStackHt},
    {"extensionLength", "Extension past slashes:", &Settings::ExLen, &Settings::SetExLen},
    {"outsideLength", "Outside arrow length:", &Settings::OSLen, &Settings::SetOSLen},
    {"minInsideLength", "Minimum inside length:", &Settings::MinInsideLen, &Settings::SetMinInsideLen},
    {"leaderLength", "Leader length:", &Settings::CDLeadLen, &Settings::SetCDLeadLen},
    {"leaderTextOffset", "Leader text offset:", &Settings::LeaderTextOffset, &Settings::SetLeaderTextOffset},
};

// Turns a getter of the settings into one that takes a drawing, the form that the controls expect.
// std::invoke accepts member functions as well as lambdas.
template <typename Get>
auto Reading(Get get)
{
    return [get](TGDB& db) { return std::invoke(get, db.DimensionSetup()); };
}

// The counterpart of Reading. It changes one value in a copy of all settings and stores the copy,
// so the others keep their values. The value's type is left open because lengths are double while
// the reading direction is a choice among whole numbers.
template <typename Set>
auto Storing(Set set)
{
    return [set](TGDB& db, auto value) {
        Settings settings = db.DimensionSetup();
        std::invoke(set, settings, value);
        db.SetDimensionSetup(settings);
        db.InvalWindow();
    };
}

class TGDrawingSetupDimensionsView : public DrawingSetupPane
{
public:
    TGDrawingSetupDimensionsView() : DrawingSetupPane("TGDrawingSetupDimensionsView")
    {
        const auto onPaper = [this] { return paperUnits(); };
        for (const LengthSetting& each : kLengths)
            length({each.outlet, each.label}, Reading(each.get), Storing(each.set)).InUnits(onPaper);
        // This offset belongs to the drawing and not to its dimension settings, so Reading and
        // Storing cannot serve it, and it calls DidChange itself.
        length({"verticalOffset", "Vertical text offset:"}, &TGDB::DimTextVertOffset,
               [](TGDB& db, double offset) {
                   db.SetDimTextVertOffset(offset);
                   DidChange(db);
               })
            .InUnits(onPaper);

        line({"reading", "Vertical text reads from:"}, [this] {
            radio("readingDirection", {{"Right", 1}, {"Left", 2}, {"Mixed", 3}},
                  Reading(&Settings::VertTxtJust), Storing(&Settings::SetVertTxtJust));
        });
        line({"tolerance", "Tolerance text size:"}, [this] { addTolerance(); });
        setting({"removeTrailingZeros", "Remove trailing zeros"}, &TGDB::StripTrailingZeros,
                RemoveTrailingZerosOfDimensions);
        setting({"removeLeadingZeros", "Remove leading zeros"}, &TGDB::StripLeadingZeros,
                RemoveLeadingZerosOfDimensions);
    }

private:
    // Lengths on paper do not depend on the drawing's scale, hence the scale of 1. Decimal units
    // are reduced to inches or millimetres, so a drawing in metres shows these lengths in
    // millimetres; other units stay as they are. Without a drawing, default units are the starting
    // point.
    TGUnitRecord paperUnits() const
    {
        TGUnitRecord units = db() ? db()->EffectiveUnits() : TGUnitRecord();
        units.SetScale(1);
        units.SetAccuracy(UsualAccuracy(units.IsFractional()));
        if (units.IsDecimal())
            units.SetUnits(units.IsInches() ? kInches : kMillimetres);
        return units;
    }

    void addTolerance()
    {
        // The settings hold a fraction and the field shows a percentage: 0.7 appears as 70, and
        // typing 70 stores 0.7.
        integer(
            "tolerancePercent", [](TGDB& db) { return db.DimensionSetup().TextPercentage() * 100; },
            Storing([](Settings& settings, double percent) { settings.SetTextPercentage(percent / 100); }))
            .Tip("Size of tolerances, compared with the dimension text")
            .Suffix("%");
        sample("dimensionString", u"12.50"_qs, false);
        sample("upperTolerance", u"+0.02"_qs, true);
        sample("lowerTolerance", u"-0.01"_qs, true);
    }

    void sample(const char* outlet, const QString& words, bool isTolerance)
    {
        auto* const shown = new QLabel(words);
        custom(outlet, shown, [=, this] {
            constexpr double kPoints = 11;
            // The first sample keeps the full 11 points for comparison. At 70 percent a tolerance
            // is shown at 7.7 points; the limits keep it between 1.1 and 33 points, whatever the
            // drawing has stored.
            const double share = isTolerance && db() ? db()->DimensionSetup().TextPercentage() : 1;
            QFont font = QFontDatabase::systemFont(QFontDatabase::FixedFont);
            font.setPointSizeF(kPoints * std::clamp(share, 0.1, 3.0)); // the window must fit on the screen
            shown->setFont(font);
        });
    }
};

// Constructed during static initialization, this constant pairs the pane's class with its ID.
const Inspector<TGDrawingSetupDimensionsView> kDimensions(TGAssignedUUID::drawingSetupDimensionsID);

} // namespace
