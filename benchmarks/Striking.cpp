// One frame of a stroke across 100 of 100,000 lines: what it crosses, and its picture. That of the tools that
// strike through objects may cost three times as much as that of the palette's swipe selection.

#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Tools/Corners/CornerStroke.h"
#include "TessagramPro/Tools/Corners/FilletJob.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/LiveSelection.h"
#include "Tessagramdb/Selection/TGHandles.h"

#include <QGuiApplication>

namespace {

constexpr int kCrossed = 100;
constexpr TGPoint kStart(0, 500), kEnd(1000, 500);

TGDB& Drawing()
{
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        TGObject object(TGObjectType::line);
        const auto add = [&](const TGLine& line) {
            object.SetLine(line);
            db->CurrentList().Append(db, object)->Extents();
        };
        for (const TGLine& line : Lines(100'000 - kCrossed, 10'000))
            add(line + TGPoint(0, kPageSide));
        add({{300, 700}, {505, 700}});
        add({{500, 705}, {500, 600}});
        for (int number = 0; number < kCrossed; ++number)
            add({{5 + number * 9.9, 490}, {5 + number * 9.9, 510}});
        return db;
    }();
    return *drawing;
}

template <typename Frame>
void Frames(benchmark::State& state, Frame frame)
{
    TGDB& db = Drawing();
    QImage page = Page();
    Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
    const auto env = TGStrokeworks::Create(&context, 1, true, 0.1);
    for (auto _ : state) {
        if (frame(&db, env.get()) != kCrossed)
            state.SkipWithError("The stroke crosses other lines.");
    }
}

/// With the arc that the fillet tool's stroke would make.
void FilletStrokeFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        const std::vector<CornerPick> picks = PicksAcross(db, {470, 730}, {530, 670});
        if (picks.size() != 2)
            return 0;
        for (const CornerPick& pick : picks)
            pick.Show(db, env);
        const TGObject arc = FilletJob(db, {}, picks[0], picks[1]).Arc();
        FrameItem(env, arc);
        return arc.EmptyObject() ? 0 : kCrossed;
    });
}
BENCHMARK(FilletStrokeFrame)->Unit(benchmark::kMicrosecond);

void SwipeSelectionFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        const TGAffectedObjects objects =
            ObjectsAffectedBySwipeSelection(db, TGPolygonRef(std::vector{kStart, kEnd}), false);
        for (const auto& [object, wasSelected] : objects)
            PaintHandlesNoState(env, object);
        return long(objects.size());
    });
}
BENCHMARK(SwipeSelectionFrame)->Unit(benchmark::kMicrosecond);

void StrokeFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        const CaughtObjects objects = CrossedObjects(db, kStart, kEnd);
        ShowCaught(db, env, objects);
        return long(objects.size());
    });
}
BENCHMARK(StrokeFrame)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
