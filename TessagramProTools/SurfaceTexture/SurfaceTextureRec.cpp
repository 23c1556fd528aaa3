/*
 * Keeps the settings of a surface texture symbol consistent and turns them into text. Grades are
 * indexes into kTextureGrades, and the larger index is the coarser surface. In the range style,
 * mTheUnit must stay below mOtherUnit: CheckToleranceSpread restores this after a style change or
 * after reading, and SetTheUnit and ShowAllGrades preserve it by the way they choose the bound to
 * move.
 */
#include "TessagramProTools/SurfaceTexture/SurfaceTextureRec.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/Dimensions/LengthText.h"

// Settings store positions in this table, and the constants and replacements below use them too,
// so inserting or reordering rows changes their meaning.
const std::array<TextureGrade, 30> kTextureGrades = {{
    {"0.012", "0.5", false}, {"0.025", "1", true},  {"0.05", "2", true},   {"0.075", "3", false},
    {"0.10", "4", true},     {"0.125", "5", false}, {"0.15", "6", false},  {"0.20", "8", true},
    {"0.25", "10", false},   {"0.32", "13", false}, {"0.40", "16", true},  {"0.50", "20", false},
    {"0.63", "25", false},   {"0.80", "32", true},  {"1.00", "40", false}, {"1.25", "50", false},
    {"1.6", "63", true},     {"2.0", "80", false},  {"2.5", "100", false}, {"3.2", "125", true},
    {"4.0", "160", false},   {"5.0", "200", false}, {"6.3", "250", true},  {"8.0", "320", false},
    {"10.0", "400", false},  {"12.5", "500", true}, {"15", "600", false},  {"20", "800", false},
    {"25", "1000", true},    {"50", "2000", false},
}};

// Constant initialization makes the defaults available before any dynamic initializer runs.
constinit SurfaceTextureRec gSurfaceTextureSetting;

namespace {

// This must be the last index of kTextureGrades. The next two are the coarsest grades of the short
// series.
constexpr aTextureUnit kLastGrade = 29;
constexpr aTextureUnit kCoarsestPreferred = 28;
constexpr aTextureUnit kNextToCoarsest = 25;

} // namespace

void SurfaceTextureRec::Keys(SettingKeys& key)
{
    // The limits match what the drawing code can handle: a lay up to 7 has a letter, and
    // TheTrgUnit up to 3 leaves at least one triangle.
    key("TheMode", TheMode, 0, 3);
    key("mTheStyle", mTheStyle, 0, 2);
    key("IsMetric", IsMetric);
    key("mTheUnit", mTheUnit, 0, kLastGrade);
    key("mOtherUnit", mOtherUnit, 0, kLastGrade);
    key("TheTrgUnit", TheTrgUnit, 0, 3);
    key("TheLay", TheLay, 0, 7);
    key("WaveHWChoice", WaveHWChoice, 0, 2);
    key("OverbarChoice", OverbarChoice);
    key("WavinessHgt", WavinessHgt, 0);
    key("WavinessWidth", WavinessWidth, 0);
    key("ShowWaveWidthCutoff", ShowWaveWidthCutoff);
    key("WavinessWidthCutoff", WavinessWidthCutoff, 0);
    key("ShowRoughnessWidth", ShowRoughnessWidth);
    key("RoughnessWidth", RoughnessWidth, 0);
    key("ShowMachiningAllowance", ShowMachiningAllowance);
    key("MachiningAllowance", MachiningAllowance, 0);
    key("ShowAllAround", ShowAllAround);
    key("ShowNote", ShowNote);
    key("Note", Note);
    key("ShowFullRuler", ShowFullRuler);
    // Each bound is limited on its own, so only after reading both can their order be checked.
    if (key.IsReading())
        CheckToleranceSpread();
}

void SurfaceTextureRec::SetStyle(aTextureStyle style)
{
    mTheStyle = style;
    CheckToleranceSpread();
}

void SurfaceTextureRec::CheckToleranceSpread()
{
    if (mTheStyle != aTextureStyle::range)
        return;
    // Equal grades are spread by one step, so 13 and 13 become 13 and 14. Near the end of the
    // table they become 25 and 28 instead, because a step from 29 would leave it.
    if (mTheUnit == mOtherUnit && mTheUnit > kNextToCoarsest) {
        mTheUnit = kNextToCoarsest;
        mOtherUnit = kCoarsestPreferred;
    } else if (mTheUnit == mOtherUnit) {
        mOtherUnit = mTheUnit + 1;
    }
    if (mTheUnit > mOtherUnit)
        std::swap(mTheUnit, mOtherUnit);
}

void SurfaceTextureRec::SetTheUnit(aTextureUnit grade)
{
    // In a range from 10 to 16, grade 14 moves the coarser bound, while 13, halfway, moves the
    // finer one. A grade outside the range moves the bound on its side, so the two never cross or
    // meet.
    const bool isNearerToOther = mTheStyle == aTextureStyle::range && grade - mTheUnit > mOtherUnit - grade;
    (isNearerToOther ? mOtherUnit : mTheUnit) = grade;
}

bool SurfaceTextureRec::UnitSelected(aTextureUnit grade) const
{
    return grade == mTheUnit || (mTheStyle == aTextureStyle::range && grade == mOtherUnit);
}

void SurfaceTextureRec::ResetUnit(aTextureUnit from, aTextureUnit to, aTextureUnit otherwise)
{
    if (mTheUnit != from && mOtherUnit != from)
        return;
    // Both bounds are replaced in every style, so that an unused mOtherUnit is also an offered
    // grade when a range is chosen later.
    for (aTextureUnit* const bound : {&mTheUnit, &mOtherUnit})
        if (*bound == from)
            *bound = to;
    // The replacement can make a range collapse. For 13 to 14, grade 14 becomes 13, and the
    // coarser bound then moves on to 16.
    if (mTheUnit == mOtherUnit && mTheStyle == aTextureStyle::range)
        mOtherUnit = otherwise;
}

/// Grades that are no longer offered are replaced by their neighbors.
void SurfaceTextureRec::ShowAllGrades(bool all)
{
    // Each row holds a grade outside the short series, its replacement, and the coarser bound to
    // use if both bounds become equal.
    constexpr aTextureUnit kReplaced[][3] = {
        {0, 1, 2},    {3, 2, 4},    {5, 4, 7},    {6, 7, 10},   {8, 7, 10},   {9, 10, 13},
        {11, 10, 13}, {12, 13, 16}, {14, 13, 16}, {15, 16, 19}, {17, 16, 19}, {18, 19, 22},
        {20, 19, 22}, {21, 22, 25}, {23, 22, 25}, {24, 25, 28}, {26, 25, 28},
    };
    ShowFullRuler = all;
    if (all)
        return;
    for (const auto& [from, to, otherwise] : kReplaced)
        ResetUnit(from, to, otherwise);
    // Nothing in the short series is coarser than 28, so a range that collapses here is widened at
    // its finer end: 28 to 29 becomes 25 to 28.
    for (const aTextureUnit coarse : {27, 29}) {
        ResetUnit(coarse, kCoarsestPreferred, kCoarsestPreferred);
        if (mTheStyle == aTextureStyle::range && mTheUnit == mOtherUnit)
            mTheUnit = kNextToCoarsest;
    }
}

TGUnitRecord SurfaceTextureRec::TextureUnitRec(bool showUnits) const
{
    TGUnitRecord units(IsMetric ? kMillimetres : kInches, IsMetric ? 2 : 3);
    // A scale of 1 keeps a drawing scale out of the lengths in the symbol.
    units.SetScale(1);
    units.SetShowUnits(showUnits);
    return units;
}

QString SurfaceTextureRec::GetUnitString(double length) const
{
    return UnitsToString(UnitsThatShow(TextureUnitRec(false), length), length);
}

QString SurfaceTextureRec::UnitHeightStr(aTextureUnit grade) const
{
    // A grade outside the table gives an empty text instead of a read beyond its rows.
    if (grade < 0 || grade > kLastGrade)
        return {};
    const TextureGrade& row = kTextureGrades[size_t(grade)];
    return QString::fromUtf8(IsMetric ? row.micrometers : row.microinches);
}
