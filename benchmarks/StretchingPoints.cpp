// Finding and moving the points of many lines. The time must be proportional to the number of lines.

#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "TessagramPro/Tools/TransformPoints/Move2DPts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "WholeProgram.h"

namespace {

void OnLines(benchmark::State& state, void (*work)(Move2DPts&))
{
    const std::unique_ptr<TGDrawingDocument> document(NewDocument());
    const TGPtr<TGDB> db = document->DB();
    // The lines form a grid with 300 in a row, 10 apart: number 301 starts at (10, 10). Since a
    // line extends only 7 by 5, it does not touch its neighbors.
    for (long number = 0; number < state.range(); ++number) {
        const TGPoint start(double(number % 300 * 10), double(number / 300 * 10));
        TGObject line(TGObjectType::line);
        line.SetLinePts(start, start + TGPoint(7, 5));
        db->CurrentList().Append(db, line);
    }
    // The marquee encloses all lines, as even number 99,999 starts at v = 3330.
    Move2DPts move(db, MarqueeBetween({-100, -100}, {10'000, 10'000}), false);
    for (auto _ : state)
        work(move);
}

void Gather(Move2DPts& move)
{
    move.HasPointsToStretch();
    // Emptying the list makes the next round gather the points again.
    move.PurgePointList();
}

void Place(Move2DPts& move)
{
    move.DoStretchByTwoPts({}, {5, 5});
}

// With ten times as many lines, the second time should be about ten times the first.
BENCHMARK_CAPTURE(OnLines, Gather, Gather)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);
// Placing changes the drawing, so a second round would start from lines that were already moved.
BENCHMARK_CAPTURE(OnLines, Place, Place)
    ->Arg(10'000)
    ->Arg(100'000)
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
