// One frame of the fillet tool's stroke among 100,000 lines, with the arc that it would make, may cost three
// times as much as one of the palette's swipe selection.

#include "TessagramPro/Tools/Corners/CornerStroke.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Tools/Corners/FilletJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Selection/LiveSelection.h"
#include "Tessagramdb/Selection/TGHandles.h"

#include <QGuiApplication>

namespace {

// The diagonal passes through (500, 500), where the two lines of the corner cross. Each line runs
// 5 beyond that point, so the stroke crosses both of them.
constexpr TGPoint kStart(470, 530), kEnd(530, 470);

/// The corner stands free, so that both strokes find the same.
TGDB& Drawing()
{
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        TGObject object(TGObjectType::line);
        const auto add = [&](const TGLine& line) {
            object.SetLine(line);
            db->CurrentList().Append(db, object)->Extents();
        };
        // Moved down by the side of the page, away from the corner. A random line across the
        // stroke would change the number of objects found and fail the checks in the frames.
        for (const TGLine& line : Lines(100'000, 10'000))
            add(line + TGPoint(0, kPageSide));
        add({{300, 500}, {505, 500}});
        add({{500, 505}, {500, 300}});
        return db;
    }();
    return *drawing;
}

// Repeats a frame on the same page. The frame returns whether it found the corner, so that a
// stroke that misses it isn't reported as a fast one.
template <typename Frame>
void Frames(benchmark::State& state, Frame frame)
{
    TGDB& db = Drawing();
    QImage page = Page();
    // The environment draws through the context and the context on the page, so they are declared
    // in this order and destroyed in reverse.
    Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
    const auto env = TGStrokeworks::Create(&context, 1, true, 0.1);
    for (auto _ : state) {
        if (!frame(&db, env.get()))
            state.SkipWithError("The stroke did not find the corner.");
    }
}

void SwipeSelectionFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        const TGAffectedObjects objects =
            ObjectsAffectedBySwipeSelection(db, TGPolygonRef(std::vector{kStart, kEnd}), false);
        for (const auto& [object, wasSelected] : objects)
            PaintHandlesNoState(env, object);
        // Exactly the two lines of the corner.
        return objects.size() == 2;
    });
}
BENCHMARK(SwipeSelectionFrame)->Unit(benchmark::kMicrosecond);

void FilletStrokeFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        const std::vector<CornerPick> picks = PicksAcross(db, kStart, kEnd);
        // Guards the access to both picks below.
        if (picks.size() != 2)
            return false;
        for (const CornerPick& pick : picks)
            pick.Show(db, env);
        // The arc is calculated anew in each frame, as part of the measured cost. An empty one
        // counts as a failure.
        const TGObject arc = FilletJob(db, {}, picks[0], picks[1]).Arc();
        FrameItem(env, arc);
        return arc.NotEmptyObject();
    });
}
BENCHMARK(FilletStrokeFrame)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    // Qt chooses its platform plugin when the application is constructed, so the variable has to
    // be set before that.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
