/*
 * Works out which ticks and numbers a ruler shows at the current zoom. The constructor finds the
 * table row of the ruler's unit, widens the major step until its ticks are far enough apart, and
 * picks a grade of heights that AddRows turns into rows of equal ticks. Steps are distances in the
 * drawing but the limits are distances on screen, so steps are multiplied by the zoom before they
 * are compared. A unit without a row, or ticks that stay too close, leave no rows and a number
 * step of 0.
 */
#include "TessagramPro/Tools/Measuring/TickInfoRec.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/DimLineText.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// On screen. Marks closer than this are left out.
constexpr double kLeastStep = 3;
constexpr double kLeastFineStep = 1;
constexpr double kLeastNumberStep = 36;

struct RulerUnit
{
    EUnits units;
    double size;
    int halfParts; ///< the number of parts in half a unit
    bool isDecimal;
};

constexpr double kInch = 72, kFoot = 12 * kInch, kCentimetre = kInch / 2.54;
// Millimetres have the size of a centimetre: half a unit is then 5 mm, and each of its 5 parts is
// 1 mm.
constexpr RulerUnit kRulerUnits[] = {
    {kFractionalInches, kInch, 4, false},
    {kFeetAndInches, kFoot, 4, false},
    {kInches, kInch, 5, true},
    {kFeet, kFoot, 5, true},
    {kMiles, kFoot * 5280, 5, true},
    {kMillimetres, kCentimetre, 5, true},
    {kCentimetres, kCentimetre, 5, true},
    {kMetres, kCentimetre * 100, 5, true},
    {kKilometres, kCentimetre * 100'000, 5, true},
};

/// Returns null for units that rulers don't have.
const RulerUnit* Find(EUnits units)
{
    const auto* const row = std::ranges::find(kRulerUnits, units, &RulerUnit::units);
    return row != std::end(kRulerUnits) ? row : nullptr;
}

const RulerUnit* OtherSystem(const TGUnitRecord& units, const aDimLineRec& settings)
{
    if (units.IsInches())
        return IsKnown(settings.MetChoice) ? Find(ChoiceToEUnits(settings.MetChoice)) : nullptr;
    return IsKnown(settings.EngChoice) ? Find(ChoiceToEUnits(settings.EngChoice)) : nullptr;
}

/// The heights of the ticks for units, halves, their parts, twentieths and the two kinds of hundredths. Which
/// grade is used depends on the finest ticks that can be told apart.
struct Grade
{
    // Indexed by the level that AddRows passes. Heights that an initialiser leaves out are 0, and
    // AddRows makes no row for them.
    double tall[6], compact[6];
};
constexpr Grade kHundredths{{15, 11, 8, 6.5, 5, 3.5}, {5, 4, 3, 2.5, 2, 1.5}};
constexpr Grade kTwentieths{{8, 6, 5, 3}, {5, 4, 3, 2}};
constexpr Grade kParts{{7, 6, 3}, {4, 3, 2}};
constexpr Grade kHalves{{7, 3}, {4, 2}};
constexpr Grade kUnits{{3}, {3}};

const Grade& GradeOf(const RulerUnit& unit, double size)
{
    // Tests run from fine to coarse. A decimal unit 72 wide on screen fails here with 0.72 but
    // passes for twentieths with 3.6; one 50 wide gets parts that are 5 apart.
    if (unit.isDecimal && size / 100 > kLeastFineStep)
        return kHundredths;
    if (unit.isDecimal && size / 20 > kLeastStep)
        return kTwentieths;
    if (size / 2 / unit.halfParts > kLeastStep)
        return kParts;
    return size / 2 > kLeastStep ? kHalves : kUnits;
}

} // namespace

TickInfoRec::TickInfoRec(TGPtr<TGDB> db, bool isSecondary, bool isCompact, const aDimLineRec& settings)
    : mDB(db), mUnits(GetUnitsSafe(db)), mIsSecondary(isSecondary)
{
    constexpr int kMostTens = 2;
    const RulerUnit* const ruler = isSecondary ? OtherSystem(mUnits, settings) : Find(mUnits.Units());
    if (!ruler || !db)
        return;
    const double zoom = db->Zoom(), unit = ScaleToLocal(mUnits, ruler->size);
    double step = unit;
    // A unit 0.5 wide on screen becomes a step of 5 after one round. One of 0.02 reaches only 2
    // after both rounds, and the ruler stays empty.
    for (int tens = 0; tens < kMostTens && step * zoom <= kLeastStep; ++tens)
        step *= 10;
    if (!(step * zoom > kLeastStep))
        return;
    // Takes the unit, not the widened step. If the step was widened, the unit is at most 3 on
    // screen, so the grade is kUnits and nothing finer than the step is added.
    const Grade& grade = GradeOf(*ruler, unit * zoom);
    AddRows(isCompact ? grade.compact : grade.tall, unit, step, ruler->halfParts);
    if (!isCompact)
        mNumberStep = step * zoom > kLeastNumberStep ? step : step * 10;
}

void TickInfoRec::AddRows(const double (&heights)[6], double unit, double majorStep, int parts)
{
    const auto add = [&](int level, double width, double first, double step) {
        if (heights[level] > 0)
            mRows.push_back({heights[level], width, first, step});
    };
    const double half = unit / 2, hundredth = unit / 100;
    // Must come first, because MaxTickHeight reads the first row.
    add(0, 1, 0, majorStep);
    add(1, 0.75, half, unit);
    // Starts at 1 and repeats every half, so it skips the places of units and halves. With 5
    // parts, the rows start at 0.1, 0.2, 0.3 and 0.4 of a unit.
    for (int part = 1; part < parts; ++part)
        add(2, 0.5, half / parts * part, half);
    add(3, 0.5, unit / 20, unit / 10);
    // Gives hundredths 2, 3, 7, 8 and so on; the next loop gives 1, 4, 6, 9. Multiples of 5
    // already have taller ticks.
    for (const int count : {2, 3})
        add(4, 0.5, hundredth * count, hundredth * 5);
    for (const int count : {1, 4})
        add(5, 0.5, hundredth * count, hundredth * 5);
}

QString TickInfoRec::NumberAt(double distance) const
{
    const double length = ScaleToGlobal(mUnits, distance);
    QString text;
    if (mUnits.IsInches() != mIsSecondary)
        XToEngString(mDB, length, EUnitsToEngChoice(mUnits.Units()), 0, false, text);
    else
        XToMetString(mDB, length, EUnitsToMetChoice(mUnits.Units()), 0, false, text);
    return text;
}
