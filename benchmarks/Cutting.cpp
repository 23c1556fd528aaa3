/*
 * Measures how the time of cutting, trimming and converting grows, by running each command at two
 * sizes that differ by a factor of ten. The benchmarks prepare lines or a single large object and
 * hand the command to Measure(), which builds a new drawing for each round outside the timing.
 * Those with a single object pass no lines and append the object in the timed part.
 */
#include "Offscreen.h"
#include "ShortLines.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/Convert.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Operations/TrimAllLines.h"

#include <cmath>
#include <memory>

// With ten times as many lines, each command may take about ten times as long, however many lines are cut or
// converted.

namespace {

/// Calls `change` with a new drawing of the lines each time, all selected.
template <typename Change>
void Measure(benchmark::State& state, const std::vector<TGLine>& lines, Change change)
{
    // Declared outside the loop so that the drawing of the previous round is destroyed by the
    // assignment below, while the timing is paused.
    std::unique_ptr<TGDB> db;
    for (auto _ : state) {
        state.PauseTiming();
        db = std::make_unique<TGDB>();
        TGObject object(TGObjectType::line);
        object.Select();
        for (const TGLine& line : lines) {
            object.SetLine(line);
            db->CurrentList().Append(db.get(), object)->Extents();
        }
        db->SetUndo();
        state.ResumeTiming();
        change(db.get());
    }
}

/// Random lines with the same density, whatever their number.
std::vector<TGLine> Scattered(const benchmark::State& state)
{
    // The side grows with the square root of the number, which leaves an area of 100 for each
    // line: 10,000 lines get a side of 1000, and 1,000,000 lines a side of 10,000.
    return Lines(std::size_t(state.range()), 10 * std::sqrt(double(state.range())));
}

void CutFewOfMany(benchmark::State& state)
{
    // The cut is 1000 long at both sizes. As the density is the same, it meets about as many lines
    // in the larger drawing, and only the number of untouched lines grows.
    Measure(state, Scattered(state), [](TGDB* db) { CutWithLine(db, {{0, 500}, {1000, 500}}); });
}

void CutEveryLine(benchmark::State& state)
{
    std::vector<TGLine> rungs;
    // The rungs are 1 apart and centred on h = 0. The cut runs from -1 to their number, so it
    // crosses the last one too: with 10,000 rungs, that one is at 9999.
    for (double v = 0; v < double(state.range()); ++v)
        rungs.push_back({{-5, v}, {5, v}});
    Measure(state, rungs, [&](TGDB* db) { CutWithLine(db, {{0, -1}, {0, double(rungs.size())}}); });
}

void CutFilledComb(benchmark::State& state)
{
    TGPolygonRef corners;
    // Each tooth has four corners and takes up 4 units, so the range is also the number of
    // corners. With 10,000, there are 2500 teeth, and the cut at v = 5 crosses both sides of each,
    // 5000 in all.
    for (double h = 0; h < double(state.range()); h += 4)
        for (const TGPoint& corner : {TGPoint(h, 0), TGPoint(h, 9), TGPoint(h + 2, 9), TGPoint(h + 2, 0)})
            corners.Append(corner);
    TGObject comb(TGObjectType::poly);
    comb.SetPolygonRef(corners);
    comb.SetFillPattern(kBlackPat());
    Measure(state, {}, [&](TGDB* db) {
        db->CurrentList().Append(db, comb);
        CutWithLine(db, {{-1, 5}, {double(state.range()), 5}});
    });
}

void TrimAll(benchmark::State& state)
{
    Measure(state, Scattered(state), TrimAllLines);
}

void ConvertThereAndBack(benchmark::State& state)
{
    Measure(state, Scattered(state), [](TGDB* db) {
        ConvertToBezier(db, true);
        ConvertToPolys(db, true);
        ConvertToLines(db);
    });
}

/// Converts a single object to all the lines.
void ConvertOnePolygonToLines(benchmark::State& state)
{
    TGPolygonRef corners;
    // Only the first end of each line is used, so the polygon has as many corners as there are
    // lines.
    for (const TGLine& line : Scattered(state))
        corners.Append(line.p1);
    TGObject polygon(TGObjectType::poly);
    polygon.SetPolygonRef(corners);
    Measure(state, {}, [&](TGDB* db) {
        db->CurrentList().Append(db, polygon)->Select();
        ConvertToLines(db);
    });
}

// The number of rounds is fixed because the library would otherwise repeat them until enough
// measured time has passed, and building the drawings isn't measured.
BENCHMARK(ConvertThereAndBack)->Arg(10'000)->Arg(100'000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(ConvertOnePolygonToLines)->Arg(10'000)->Arg(100'000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(CutFewOfMany)->Arg(100'000)->Arg(1'000'000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(CutEveryLine)->Arg(10'000)->Arg(100'000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(CutFilledComb)->Arg(10'000)->Arg(100'000)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK(TrimAll)->Arg(10'000)->Arg(100'000)->Iterations(3)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
