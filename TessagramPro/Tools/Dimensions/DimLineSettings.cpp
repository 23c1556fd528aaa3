/*
 * Keeps the settings of linear, radius and diameter dimensions and converts between choices, units
 * and unit codes. Find searches the tables kEnglish and kMetric by choice or by units, and the
 * conversions fall back on a default or leave their target alone if it returns null.
 * MeasureAsTheDrawing adapts gDimLineSet to a drawing and leaves a copy in gSuited.
 * NoteChosenDecimals later compares the two: what differs was chosen by the user, goes to
 * gChosenDecimals for that unit, and is put back at the next adaptation.
 */
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"

#include <algorithm>

// Must stay above the globals that refer to it, since those of one file are initialized in order.
aDimLineRec gDimLineSet;

namespace {

constexpr QLatin1StringView kValue{"^DIM^"};

// Ties a choice to its units and to the name that NameIn has localized.
template <typename Choice>
struct UnitChoice
{
    Choice choice;
    EUnits units;
    const char* name;
};

constexpr UnitChoice<aEngChoice> kEnglish[] = {
    {kEngInches, kInches, "Inches"},
    {kEngFeet, kFeet, "Feet"},
    {kEngMiles, kMiles, "Miles"},
    {kEngFractionalInches, kFractionalInches, "Fractional Inches"},
    {kEngFeetAndInches, kFeetAndInches, "Feet and Inches"},
};
constexpr UnitChoice<aMetChoice> kMetric[] = {
    {kMetMillimeters, kMillimetres, "Millimeters"},
    {kMetCentimeters, kCentimetres, "Centimeters"},
    {kMetMeters, kMetres, "Meters"},
    {kMetKilometers, kKilometres, "Kilometers"},
};

/// Finds a row by its choice or units. Returns null if there is none.
template <typename Choice, size_t Count, typename Key>
const UnitChoice<Choice>* Find(const UnitChoice<Choice> (&table)[Count], Key key)
{
    // The type of the key selects the column, so the same search works in both directions.
    const auto* const row = std::ranges::find_if(table, [key](const UnitChoice<Choice>& each) {
        if constexpr (std::same_as<Key, EUnits>)
            return each.units == key;
        else
            return each.choice == key;
    });
    return row != std::end(table) ? row : nullptr;
}

QString NameIn(const auto* row)
{
    return row ? GetTessagramProLocalizedNSString(QLatin1String(row->name)) : QString();
}

QVariant Units()
{
    const aDimLineRec& set = gDimLineSet;
    return QVariantList{set.IsEngMeas, set.EngOnTop, int(set.EngChoice), int(set.MetChoice)};
}

/// The decimals, or the smallest fraction, that the user has chosen for each unit; −1 if none. They count
/// only for that unit, since whole millimeters must not become whole meters.
std::vector<short> gChosenDecimals(kKilometres + 1, -1);
aDimLineRec gSuited; ///< the settings as they were last adapted to a drawing

/// Calls `visit` for the metric and for the English unit, with the member that holds its decimals.
void VisitDecimals(auto visit)
{
    // NbrFracs has another type than the two numbers of decimals, so `visit` must accept different
    // member pointers. The unit passed along is the one chosen now, not the one in gSuited.
    visit(ChoiceToEUnits(gDimLineSet.MetChoice), &aDimLineRec::MNbrDecs);
    const EUnits english = ChoiceToEUnits(gDimLineSet.EngChoice);
    gDimLineSet.EngChoiceFractional() ? visit(english, &aDimLineRec::NbrFracs)
                                      : visit(english, &aDimLineRec::ENbrDecs);
}

void NoteChosenDecimals()
{
    // If the settings were adapted to 2 decimals and now hold 3 for meters, 3 is noted for meters.
    // A change of the unit alone notes nothing, because only the decimals are compared.
    VisitDecimals([](EUnits units, auto decimals) {
        if (gDimLineSet.*decimals != gSuited.*decimals)
            gChosenDecimals[units] = short(gDimLineSet.*decimals);
    });
}

/// Uses the unit and decimals of the drawing's other dimensions, up to the accuracy of the drawing.
void MeasureAsTheDrawing(const TGPtr<TGDB>& db)
{
    // Must come first: the assignments below wipe out the differences from gSuited that reveal the
    // user's choices.
    NoteChosenDecimals();
    constexpr short kDecimalsBesideFractions = 2;
    const DimDefaults& drawing = db->ToolSettings().dimDefaults[kLinearDimension];
    const TGUnitRecord units(drawing.Units(), std::min(drawing.Accuracy(), db->EffectiveUnits().Accuracy()));
    EUnits other = units.Units();
    ToggleUnits(other);
    if (units.IsFractional())
        other = kMillimetres; // an eighth of an inch would be 0.00 meters
    aDimLineRec& set = gDimLineSet;
    // For a drawing measured in centimeters, `other` is inches, so both flags become false,
    // MetChoice centimeters and EngChoice inches. Pixels are in neither table: they count as
    // English and give inches and millimeters.
    set.IsEngMeas = set.EngOnTop = IsEnglishMeasure(units);
    set.EngChoice = EUnitsToEngChoice(set.IsEngMeas ? units.Units() : other);
    set.MetChoice = EUnitsToMetChoice(set.IsEngMeas ? other : units.Units());
    if (units.IsFractional())
        set.NbrFracs = std::clamp(units.Accuracy(), 0, kFinestDimensionFraction);
    // The accuracy of a fraction is an exponent, 3 for eighths, and would make no sense as a
    // number of decimals.
    set.ENbrDecs = set.MNbrDecs = units.IsFractional()
                                      ? kDecimalsBesideFractions
                                      : short(std::clamp(units.Accuracy(), 0, kMostDimensionDecimals));
    // VisitDecimals reads the choices set above, so this can't move up. Decimals chosen for these
    // units replace those of the drawing.
    VisitDecimals([](EUnits each, auto decimals) {
        if (gChosenDecimals[each] >= 0)
            gDimLineSet.*decimals = gChosenDecimals[each];
    });
    // Copied last, so that the decimals just put back don't count as new choices.
    gSuited = set;
}

bool MeasuresTwice(const TGPtr<TGDB>&)
{
    // Without a current tool, or without a card for it, the answer is false.
    const ToolCard* const card = CurrentTool() ? FindToolCard(CurrentTool()->ToolID()) : nullptr;
    return card && QLatin1StringView(card->name).startsWith(QLatin1StringView("Dual "));
}

const StoredSetting kStored("DimLineSet", gDimLineSet);
const StoredSetting kStoredDecimals([](SettingKeys& keys) {
    // Choices made since the last adaptation are noted before writing, or they would be missing
    // from the stored list.
    if (!keys.IsReading())
        NoteChosenDecimals();
    // The size is compared first, because std::ranges::max must not get an empty list.
    keys.Where(u"DimLineSetDecimals"_qs, gChosenDecimals, [](const std::vector<short>& read) {
        return read.size() == gChosenDecimals.size() && std::ranges::max(read) <= kFinestDimensionFraction;
    });
    // From here on, only later changes differ from gSuited and count as choices.
    gSuited = gDimLineSet;
});
FirstValues gFirstUnits("DimLineSet", {{&Units, &MeasureAsTheDrawing}});
FirstValues gFirstDual("DimLineSetDual", {{gDimLineSet.DualDims, MeasuresTwice}});

} // namespace

bool IsKnown(aEngChoice choice)
{
    // A row that is found converts to true. The value 3, the gap in aEngChoice, has no row and
    // gives false.
    return Find(kEnglish, choice);
}

bool IsKnown(aMetChoice choice)
{
    return Find(kMetric, choice);
}

aEngChoice EUnitsToEngChoice(EUnits units)
{
    const auto* const row = Find(kEnglish, units);
    return row ? row->choice : kEngInches;
}

aMetChoice EUnitsToMetChoice(EUnits units)
{
    const auto* const row = Find(kMetric, units);
    return row ? row->choice : kMetMillimeters;
}

EUnits ChoiceToEUnits(aEngChoice choice)
{
    const auto* const row = Find(kEnglish, choice);
    return row ? row->units : kInches;
}

EUnits ChoiceToEUnits(aMetChoice choice)
{
    const auto* const row = Find(kMetric, choice);
    return row ? row->units : kMillimetres;
}

bool IsEnglishMeasure(EUnits units)
{
    // Whatever has no metric row counts as English, including units that neither table knows.
    return !Find(kMetric, units);
}

bool IsEnglishMeasure(const TGUnitRecord& units)
{
    return IsEnglishMeasure(units.Units());
}

void ToggleUnits(EUnits& units)
{
    // Toggling twice needn't lead back: centimeters become inches and then millimeters, and feet
    // and inches become meters and then feet.
    static constexpr std::pair<EUnits, EUnits> kCounterparts[] = {
        {kFractionalInches, kMillimetres},
        {kFeetAndInches, kMetres},
        {kInches, kMillimetres},
        {kFeet, kMetres},
        {kMiles, kKilometres},
        {kMillimetres, kInches},
        {kCentimetres, kInches},
        {kMetres, kFeet},
        {kKilometres, kMiles},
    };
    const auto* const row = std::ranges::find(kCounterparts, units, &std::pair<EUnits, EUnits>::first);
    if (row != std::end(kCounterparts))
        units = row->second;
}

void ToggleUnitRec(TGUnitRecord& units)
{
    EUnits code = units.Units();
    ToggleUnits(code);
    units.SetUnits(code);
}

void DUnitsToChoices(signed char code, bool& isEnglish, bool& showUnit, aEngChoice& english,
                     aMetChoice& metric)
{
    const auto units = EUnits(std::abs(code));
    // Relies on the order of EUnits, where units up to kMiles count as English. An unknown code
    // therefore still sets isEnglish, though neither choice.
    isEnglish = units <= kMiles;
    showUnit = code > 0;
    if (const auto* const row = Find(kEnglish, units))
        english = row->choice;
    if (const auto* const row = Find(kMetric, units))
        metric = row->choice;
}

void aDimLineRec::MeasureKeys(SettingKeys& key)
{
    key("IsEngMeas", IsEngMeas);
    key("MetChoice", MetChoice);
    key("EngChoice", EngChoice);
    key("DimStyle", DimStyle, 0, 3);
    key("MNbrDecs", MNbrDecs, 0, kMostDimensionDecimals);
    key("ENbrDecs", ENbrDecs, 0, kMostDimensionDecimals);
    key("NbrFracs", NbrFracs, 0, kFinestDimensionFraction);
    key("ShowUnit", ShowUnit);
    key("Tol1", Tol1);
    key("Tol2", Tol2);
}

void aDimLineRec::DualKeys(SettingKeys& key)
{
    key("DualDims", DualDims);
    key("EngOnTop", EngOnTop);
}

void aDimLineRec::Keys(SettingKeys& key)
{
    MeasureKeys(key);
    DualKeys(key);
    key("RotText", RotText);
    key("TextPos", TextPos);
    key("UsersStr", UsersStr);
    key("UserRadStr", UserRadStr);
    key("UserDiaStr", UserDiaStr);
    key("RadSuffix", RadSuffix);
    key("DiaSuffix", DiaSuffix);
    key("SuffixDiaDims", SuffixDiaDims);
    key("HandFractions", HandFractions);
}

void aDimLineRec::ResetTextForLineDim()
{
    UsersStr = kValue;
}

void aDimLineRec::ResetTextForRadialDim()
{
    // With the suffix R this gives ^DIM^R, or R=^DIM^ if the suffix goes first.
    UserRadStr = SuffixDiaDims ? kValue + RadSuffix : RadSuffix + u'=' + kValue;
}

void aDimLineRec::ResetTextForDiameterDim()
{
    // Unlike the radius, a leading sign has no equals sign after it: Ø^DIM^.
    UserDiaStr = SuffixDiaDims ? kValue + DiaSuffix : DiaSuffix + kValue;
}

aEngChoice aDimLineRec::SetEngChoice(short menuIndex)
{
    // Skips the gap at 3: menu index 2 stays kEngMiles, 3 becomes 4 for fractional inches, and 4
    // becomes 5. The index isn't checked, so a larger one gives an unknown choice.
    return EngChoice = aEngChoice(menuIndex > kEngMiles ? menuIndex + 1 : menuIndex);
}

short aDimLineRec::GetEngChoiceMenuIndex() const
{
    return short(EngChoice > kEngMiles ? EngChoice - 1 : EngChoice);
}

QString aDimLineRec::EnglishUnitString() const
{
    return NameIn(Find(kEnglish, EngChoice));
}

QString aDimLineRec::MetricUnitString() const
{
    return NameIn(Find(kMetric, MetChoice));
}

void aDimLineRec::SetOurUnitRec(TGUnitRecord& units) const
{
    // An unknown metric choice keeps the record's units but still sets accuracy and visibility. An
    // unknown English choice leaves the whole record as it was.
    if (!IsEngMeas) {
        if (const auto* const row = Find(kMetric, MetChoice))
            units.SetUnits(row->units);
        units.SetShowUnits(ShowUnit);
        units.SetAccuracy(MNbrDecs);
    } else if (const auto* const row = Find(kEnglish, EngChoice)) {
        units.SetUnits(row->units);
        units.SetAccuracy(EngChoiceFractional() ? NbrFracs : ENbrDecs);
        // Fractions leave the record's own setting for showing units untouched.
        if (!EngChoiceFractional())
            units.SetShowUnits(ShowUnit);
    }
}
