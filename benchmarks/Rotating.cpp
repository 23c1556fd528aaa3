// The Rotate tool with 100,000 selected lines, all visible.
//
// Frame may take at most a quarter of DrawSelected, and Placing at most 5 times as long as Offsetting.

#include "Offscreen.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramProTools/Rotate/RotateJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Drawing/DrawSelection.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr TGRect kPage(0, 0, kPageSide, kPageSide);

std::unique_ptr<TGDB> Drawing()
{
    auto db = std::make_unique<TGDB>();
    TGObject object(TGObjectType::line);
    for (const TGLine& line : Lines(100'000, kPageSide)) {
        object.SetLine(line);
        db->CurrentList().Append(db.get(), object);
    }
    db->SetViewRect(kPage);
    // This must follow the loop, since the benchmarks work on the selection and need all lines in
    // it.
    db->SelectAll();
    return db;
}

// Makes a new job for each call, so Frame can pass another angle while its ghosts outlive the
// single jobs.
RotateJob Turn(TGDB& db, double angle)
{
    return {&db, angle, true, kPage.MidPt()};
}

void OnPage(const std::function<void(TGDB&, TGStrokeworks*)>& work)
{
    const TGBitmapContext page({kPageSide, kPageSide}, kPage);
    // Both temporaries live until the end of this statement, so the drawing and the strokeworks
    // remain valid for all of `work`.
    work(*Drawing(), TGStrokeworks::Create(page.Context(), 1, true, 0.1).get());
}

void DrawSelected(benchmark::State& state)
{
    OnPage([&](TGDB& db, TGStrokeworks* env) {
        for (auto _ : state)
            DrawSelection(env, &db);
    });
}
BENCHMARK(DrawSelected)->Unit(benchmark::kMillisecond);

/// The first frame is not measured, since it creates the cached image.
void Frame(benchmark::State& state)
{
    OnPage([&](TGDB& db, TGStrokeworks* env) {
        // The ghosts are created outside the loop, so what they cache serves all measured frames.
        SelectionGhosts ghosts(&db, SelectedUnlockedObjects);
        double angle = 0;
        Turn(db, angle).DrawGhosts(env, ghosts);
        // The angle differs in each frame: 7, 14, 21 and so on, after the 0 of the unmeasured one.
        for (auto _ : state)
            Turn(db, angle += 7).DrawGhosts(env, ghosts);
    });
}
BENCHMARK(Frame)->Unit(benchmark::kMillisecond);

void Change(benchmark::State& state, void (*change)(TGDB&))
{
    std::unique_ptr<TGDB> db;
    for (auto _ : state) {
        state.PauseTiming();
        // Each round needs a new drawing because `change` modifies it. The assignment also
        // destroys the previous drawing, and that too happens while the timer is paused.
        db = Drawing();
        state.ResumeTiming();
        change(*db);
    }
}
BENCHMARK_CAPTURE(Change, Offsetting, [](TGDB& db) {
    // This call is inside the timed function, so its cost counts as part of Offsetting.
    db.SetSelectUndo();
    db.OffsetSelection({5, 5});
})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Change, Placing, [](TGDB& db) {
    Turn(db, 30).Transform(SelectedUnlockedObjects);
})->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
