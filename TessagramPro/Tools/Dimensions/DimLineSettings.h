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

// The first choice for units of the other system.
aEngChoice EUnitsToEngChoice(EUnits units);
aMetChoice EUnitsToMetChoice(EUnits units);
// Inches, or millimetres, for a choice that is not known.
EUnits ChoiceToEUnits(aEngChoice choice);
EUnits ChoiceToEUnits(aMetChoice choice);

// Pixels count as English, and have no counterpart.
bool IsEnglishMeasure(const TGUnitRecord& units);
bool IsEnglishMeasure(EUnits units);
/// To the units of the other system that come nearest.
void ToggleUnits(EUnits& units);
void ToggleUnitRec(TGUnitRecord& units);

/// From the unit code of a dimension, which is negative when no mark is shown. Sets only the choice of the
/// code's own system, and none for a code that is not known.
void DUnitsToChoices(signed char code, bool& isEnglish, bool& showUnit, aEngChoice& english,
                     aMetChoice& metric);

/// How linear, radius and diameter dimensions are measured and worded.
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
    double Tol1 = 0; // to scale, in points
    double Tol2 = 0;
    QString RadSuffix = u"R"_qs;
    QString DiaSuffix = u"Ø"_qs;
    bool SuffixDiaDims = true; // the marks follow the value
    bool HandFractions = true;

    void Keys(SettingKeys& key);
    // Parts of that table which other records keep too: unit, accuracy and tolerances; both systems at once.
    void MeasureKeys(SettingKeys& key);
    void DualKeys(SettingKeys& key);

    // The user's strings become the value alone, with its mark.
    void ResetTextForLineDim();
    void ResetTextForRadialDim();
    void ResetTextForDiameterDim();

    /// Menus have no entry for the gap among the choices.
    aEngChoice SetEngChoice(short menuIndex);
    short GetEngChoiceMenuIndex() const;
    bool EngChoiceFractional() const
    {
        return EngChoice == kEngFractionalInches || EngChoice == kEngFeetAndInches;
    }

    /// Of the only value, or of the upper one. Tolerances are typed in its units.
    bool FirstIsEnglish() const { return DualDims ? EngOnTop : IsEngMeas; }
    /// Fractions always carry their mark, and so does all that is not metric beside what is.
    bool ShowTheUnit(bool isEnglish) const
    {
        return ShowUnit || (isEnglish && (DualDims || EngChoiceFractional()));
    }
    bool HideHandFractionsButton() const { return !(DualDims || IsEngMeas) || EngChoice <= kEngMiles; }
    /// 0 English, 1 metric, 2 English over metric, 3 metric over English.
    short GetDimColorStyle() const { return DualDims ? (EngOnTop ? 2 : 3) : (IsEngMeas ? 0 : 1); }
    // Null for a choice that is not known.
    QString EnglishUnitString() const;
    QString MetricUnitString() const;

    /// Gives the units this record's unit, accuracy and mark.
    void SetOurUnitRec(TGUnitRecord& units) const;
};
extern aDimLineRec gDimLineSet;
