#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "TessagramPro/Settings/SettingsRecord.h"

enum aEngChoice : qint32 {
    kEngInches = 0,
    kEngFeet = 1,
    kEngMiles = 2,
    kEngFractionalInches = 4,
    kEngFeetAndInches = 5,
};
enum aMetChoice : qint32 { kMetMillimeters = 0, kMetCentimeters = 1, kMetMeters = 2, kMetKilometers = 3 };
/// The exponent of the smallest fraction: 0 for whole units, 3 for eighths, at most 9.
using aNbrFracts = qint32;
constexpr aNbrFracts kFinestDimensionFraction = 9;
constexpr int kMostDimensionDecimals = 15;

bool IsKnown(aEngChoice choice);
bool IsKnown(aMetChoice choice);

// Return the first choice for units of the other system.
aEngChoice EUnitsToEngChoice(EUnits units);
aMetChoice EUnitsToMetChoice(EUnits units);
// Return inches or millimeters for an unknown choice.
EUnits ChoiceToEUnits(aEngChoice choice);
EUnits ChoiceToEUnits(aMetChoice choice);

// Pixels count as English. ToggleUnits doesn't change them.
bool IsEnglishMeasure(const TGUnitRecord& units);
bool IsEnglishMeasure(EUnits units);
/// Change to the closest units of the other system.
void ToggleUnits(EUnits& units);
void ToggleUnitRec(TGUnitRecord& units);

/// Reads the unit code of a dimension, which is negative if the unit isn't shown. Sets the choice only for
/// the system of that code, and none for an unknown code.
void DUnitsToChoices(signed char code, bool& isEnglish, bool& showUnit, aEngChoice& english,
                     aMetChoice& metric);

/// Settings for the values and texts of linear, radius and diameter dimensions.
struct aDimLineRec : SettingsRecord<aDimLineRec>
{
    bool IsEngMeas = true;
    aMetChoice MetChoice = kMetMillimeters;
    aEngChoice EngChoice = kEngInches;
    short DimStyle = 0; // tolerances: 0 none, 1 symmetric, 2 two deviations, 3 limits
    short MNbrDecs = 1;
    short ENbrDecs = 1;
    aNbrFracts NbrFracs = 2;
    bool ShowUnit = false;
    bool DualDims = true; // English and metric together
    bool EngOnTop = false;
    bool RotText = true; // along the dimension line
    qint8 TextPos = 2;
    QString UsersStr;
    QString UserRadStr;
    QString UserDiaStr;
    double Tol1 = 0; // in the real world, in points
    double Tol2 = 0;
    QString RadSuffix = u"R"_qs;
    QString DiaSuffix = u"Ø"_qs;
    bool SuffixDiaDims = true; // these suffixes follow the value
    bool HandFractions = true;

    void Keys(SettingKeys& key);
    // Parts of Keys that other records store, too: unit, accuracy and tolerances; then dual values.
    void MeasureKeys(SettingKeys& key);
    void DualKeys(SettingKeys& key);

    // Reset the user's text to the value alone, with its suffix.
    void ResetTextForLineDim();
    void ResetTextForRadialDim();
    void ResetTextForDiameterDim();

    /// Convert between EngChoice and a menu index, since the values of aEngChoice have a gap.
    aEngChoice SetEngChoice(short menuIndex);
    short GetEngChoiceMenuIndex() const;
    bool EngChoiceFractional() const
    {
        return EngChoice == kEngFractionalInches || EngChoice == kEngFeetAndInches;
    }

    /// Whether the only value, or the upper one of dual values, is English. Tolerances use its units.
    bool FirstIsEnglish() const { return DualDims ? EngOnTop : IsEngMeas; }
    /// Whether the unit is shown. It always is for fractions, and for English values next to metric ones.
    bool ShowTheUnit(bool isEnglish) const
    {
        return ShowUnit || (isEnglish && (DualDims || EngChoiceFractional()));
    }
    bool HideHandFractionsButton() const { return !(DualDims || IsEngMeas) || EngChoice <= kEngMiles; }
    /// 0 English, 1 metric, 2 English over metric, 3 metric over English.
    short GetDimColorStyle() const { return DualDims ? (EngOnTop ? 2 : 3) : (IsEngMeas ? 0 : 1); }
    // Return a null string for an unknown choice.
    QString EnglishUnitString() const;
    QString MetricUnitString() const;

    /// Sets the unit, the accuracy, and whether the unit is shown.
    void SetOurUnitRec(TGUnitRecord& units) const;
};
extern aDimLineRec gDimLineSet;
