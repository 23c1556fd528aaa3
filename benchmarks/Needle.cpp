// Changing 10,000 of 100,000 objects because they look alike may take at most 5 times as long as changing
// them because they are selected.

#include "Offscreen.h"
#include "ShortLines.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "TessagramPro/Tools/Needle/AlikeObjects.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

namespace {

// Times how long it takes to turn 10,000 red lines green, found either by their selection or by
// their likeness to a red line. Both benchmarks share one drawing and run through Changes, which
// undoes each round so that the next one finds red lines again.
TGObject PenOf(const TGSharedResource<TGColor>& color)
{
    TGObject line(TGObjectType::line);
    line.SetPenColor(color);
    return line;
}

/// Every tenth line is red, and selected.
TGDB& Drawing()
{
    // Built on first use and kept until the program ends, so the setup isn't repeated for each
    // benchmark.
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        int number = 0;
        for (const TGLine& place : Lines(100'000, kPageSide)) {
            // Numbers 0, 10, 20 and so on are red. Colour and selection must coincide, or the two
            // benchmarks would change different objects.
            const bool isRed = number++ % 10 == 0;
            TGObject line = PenOf(isRed ? kRedColor() : kBlackColor());
            line.SetLine(place);
            db->CurrentList().Append(db, line)->SetSelected(isRed);
        }
        return db;
    }();
    return *drawing;
}

/// Each round is undone, which is not measured.
void Changes(benchmark::State& state, const std::function<bool(TGDB&)>& change)
{
    TGDB& db = Drawing();
    for (auto _ : state) {
        // A round that finds nothing to change would look fast, so it is reported as an error.
        if (!change(db))
            state.SkipWithError("Nothing was changed.");
        state.PauseTiming();
        db.Undo();
        state.ResumeTiming();
    }
}

void ChangeSelected(benchmark::State& state)
{
    Changes(state, [](TGDB& db) {
        return ChangeSelected(&db, AllVisUnlockedNonRefObjs,
                              [](TGObject& object) { object.SetPenColor(kGreenColor()); });
    });
}
BENCHMARK(ChangeSelected)->Unit(benchmark::kMillisecond);

void ChangeAlike(benchmark::State& state)
{
    NeedleLook green;
    green.TakeFrom(PenOf(kGreenColor()));
    Changes(state, [&](TGDB& db) { return ChangeAlikeObjects(&db, PenOf(kRedColor()), green); });
}
BENCHMARK(ChangeAlike)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
