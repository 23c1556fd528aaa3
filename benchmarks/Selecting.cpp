// Selecting the objects that look alike among 1,000,000 may take at most 3 times as long as selecting all.

#include "Offscreen.h"
#include "ShortLines.h"
#include "TessagramProTools/MagicWand/MagicWand.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// Lines of the same color, in three widths.
TGDB& Drawing()
{
    // The drawing is built at the first call and shared by both benchmarks, so each round has to
    // leave it without a selection.
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        std::size_t number = 0;
        for (const TGLine& place : Lines(1'000'000, kPageSide)) {
            TGObject line(TGObjectType::line);
            line.SetLineWidth(kWidths[number++ % std::size(kWidths)]);
            line.SetLine(place);
            db->CurrentList().Append(db, line);
        }
        return db;
    }();
    return *drawing;
}

void Selects(benchmark::State& state, const std::function<void(TGDB&)>& select)
{
    TGDB& db = Drawing();
    for (auto _ : state) {
        select(db);
        state.PauseTiming();
        // The check and the clearing are not timed. Without the clearing, the next round would
        // start with everything selected already.
        if (db.CalcSelectNum() != db.CurrentList().size())
            state.SkipWithError("Not all were selected.");
        db.UnselectAll();
        state.ResumeTiming();
    }
}

void SelectAll(benchmark::State& state)
{
    Selects(state, [](TGDB& db) { db.SelectAll(); });
}
BENCHMARK(SelectAll)->Unit(benchmark::kMillisecond);

void SelectAlike(benchmark::State& state)
{
    Selects(state, [](TGDB& db) { SelectByWand(&db, aMagicWandSet(), db.CurrentList()[0], false); });
}
BENCHMARK(SelectAlike)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
