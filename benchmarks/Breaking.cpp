// 10,000 of 100,000 lines cross another line. Breaking them all at once may take at most 5 times as long as
// ReplaceWithPieces() with the same number of lines. (Striking.cpp measures a frame of the tool that drags
// across them.)

#include "Offscreen.h"
#include "StruckLines.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"
#include "TessagramProTools/LineBreak/LineBreakJob.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

constexpr int kCrossed = 10'000;

LineBreaks Breaks(TGPtr<TGDB> db, const TrimInfoRec& struck)
{
    aLineBreakRec set;
    set.OnPTrimAmt = 4;
    const LineBreakPick duct{.pick = kStroke.p1, .line = kStroke};
    LineBreakJob job(db, set, duct);
    LineBreaks results;
    for (const aTrimObjRec& each : struck.objects)
        job.Break(each.object, each.crossPt, results);
    return results;
}

/// Each round is undone, which is not measured.
void Rounds(benchmark::State& state, const std::function<void(TGPtr<TGDB>, const TrimInfoRec&)>& place)
{
    static TGDB* const db = DrawingWithRow(kCrossed);
    for (auto _ : state) {
        state.PauseTiming();
        const TrimInfoRec struck(db, kStroke);
        if (struck.objects.size() != kCrossed)
            state.SkipWithError("The fence crosses other lines.");
        state.ResumeTiming();
        place(db, struck);
        state.PauseTiming();
        db->Undo();
        state.ResumeTiming();
    }
}

void ReplaceLines(benchmark::State& state)
{
    Rounds(state, [&state](TGPtr<TGDB> db, const TrimInfoRec& struck) {
        db->SetUndo();
        state.PauseTiming();
        std::vector<Replacement> replacements;
        for (Successors& each : Breaks(db, struck).trims)
            replacements.push_back({(unsigned long)each.object.Index(), std::move(each.pieces)});
        state.ResumeTiming();
        ReplaceWithPieces(db, db->CurrentList(), std::move(replacements));
    });
}
BENCHMARK(ReplaceLines)->Unit(benchmark::kMillisecond);

void BreakLines(benchmark::State& state)
{
    Rounds(state, [](TGPtr<TGDB> db, const TrimInfoRec& struck) { Breaks(db, struck).Place(db); });
}
BENCHMARK(BreakLines)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
