// Creating and placing a brick pattern on A0 paper at 1:50 may take at most 3 times as long as pasting its
// bricks.

#include "Offscreen.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramProTools/PatternTool/PatternJob.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kPointsInMillimetre = 72 / 25.4;
// About 3370 by 2384 points: 1189 × 72 / 25.4 gives the width.
const TGRect kSheet(0, 0, 1189 * kPointsInMillimetre, 841 * kPointsInMillimetre);

TGDB& Drawing()
{
    // Both benchmarks share this drawing and its scale, so each round has to leave it empty for
    // the next one.
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        TGUnitRecord units(kMetres, 2);
        units.SetScale(50);
        db->SetDefaultUnits(units);
        return db;
    }();
    return *drawing;
}

TGObject Bricks()
{
    // The pattern covers the whole sheet and arrives as a single group, which the caller still has
    // to place.
    TGObject group;
    PatternJob({}).CreatePatternObj(&Drawing(), {TGPolygonRef(kSheet), {}}, group);
    return group;
}

/// Each round starts with an empty drawing.
void Places(benchmark::State& state, const std::function<void(TGDB&)>& place)
{
    TGDB& db = Drawing();
    for (auto _ : state) {
        place(db);
        state.PauseTiming();
        // The pattern is the last object in the list, and its bricks are counted inside that
        // group. This has to happen before the undo takes the pattern away.
        const TGObjectList objects = db.CurrentList();
        if (objects[objects.size() - 1].GroupList().size() < 50'000)
            state.SkipWithError("There are too few bricks.");
        db.Undo();
        db.Compact();
        state.ResumeTiming();
    }
}

void PasteBricks(benchmark::State& state)
{
    // The bricks are created and copied once, before the timing starts, so that a round measures
    // pasting alone.
    TGDB source;
    source.CurrentList().Append(&source, Bricks())->Select();
    source.CopyCommand(TGClipboard());
    Places(state, [](TGDB& db) { db.PasteCommand(TGClipboard()); });
}
BENCHMARK(PasteBricks)->Unit(benchmark::kMillisecond);

void PlaceBricks(benchmark::State& state)
{
    // Bricks() is called inside the timed function because creating the pattern counts here,
    // unlike in PasteBricks.
    Places(state, [](TGDB& db) { PlaceDrawnObject(&db, Bricks(), false); });
}
BENCHMARK(PlaceBricks)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
