#include "Tessagram/Documents/StartSizes.h"

#include "Tessagramdb/Attributes/MiscPalSettings.h"
#include "Tessagramdb/DB/FitNudge.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Forms/FormValue.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

constexpr double kInch = 72;
constexpr double kMillimetre = kInch / 25.4;

/// A preference of all drawings, with its default in inches, and its counterpart.
struct ToolLength
{
    double (*get)();
    double (*set)(const double&);
    double inInches;
    double inMillimetres;
};

constexpr ToolLength kToolLengths[] = {
    {PREFERRED(RoundRectCornerRadius), kInch / 4, 6 * kMillimetre},
    {PREFERRED(FilletRadius), kInch / 4, 5 * kMillimetre},
    {PREFERRED(ChamferDist1), kInch / 4, 5 * kMillimetre},
    {PREFERRED(ParOffsetAmt), kInch / 8, 2 * kMillimetre},
    {PREFERRED(LineOffsetAmt), kInch / 8, 2 * kMillimetre},
    {PREFERRED(ParPolyAmnt), kInch / 8, 2 * kMillimetre},
    {PREFERRED(TangentArcRadius), kInch / 2, 10 * kMillimetre},
};

/// Those that the user has changed stay.
void FitToolLengths(bool isMetric)
{
    for (const ToolLength& length : kToolLengths) {
        if (length.get() == (isMetric ? length.inInches : length.inMillimetres))
            length.set(isMetric ? length.inMillimetres : length.inInches);
    }
}

/// The lengths on paper that dimensions are laid out with, in round millimetres.
void RoundDimensionLayout(TGDB& db)
{
    TGDimensionSettings layout = db.DimensionSetup();
    layout.SetWitnessExtend(3 * kMillimetre);
    layout.SetWitShort(1.5 * kMillimetre);
    layout.SetStackHt(6 * kMillimetre);
    layout.SetOSLen(12 * kMillimetre);
    layout.SetMinInsideLen(12 * kMillimetre);
    layout.SetCDLeadLen(6 * kMillimetre);
    layout.SetLeaderTextOffset(3 * kMillimetre);
    db.SetDimensionSetup(layout);
}

void ShowTwoDecimalsOfAngles(TGDB& db)
{
    constexpr EAAccuracy kTwoDecimals = 3;
    TGUnitRecord units = db.DefaultUnits();
    units.SetAngleAccuracy(kTwoDecimals);
    db.SetDefaultUnits(units);
}

} // namespace

void StartInOwnUnits(TGDB& db)
{
    const bool isMetric = !db.EffectiveUnits().IsInches();
    FitToolLengths(isMetric);
    FitNudge(db);
    ShowTwoDecimalsOfAngles(db);
    if (isMetric) {
        constexpr double kHalfWall = 1.5 * kMillimetre;
        DimensionInOwnUnits(db);
        RoundDimensionLayout(db);
        db.ToolSettings().SetLeftOffset(kHalfWall);
        db.ToolSettings().SetRightOffset(kHalfWall);
    }
    db.SetBeenSaved(true); // nobody has changed anything yet
    db.SetBeenSaved(false);
}
