#include "Offscreen.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/LiveSelection.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <QImage>

#include <random>

// In a drawing of a million objects, everything that follows the pointer must be finished before the next
// mouse event: within a few milliseconds.

namespace {

constexpr double kSide = 10'000;

/// Short lines, with one line in front and one behind them, so that hit testing ends early or late.
TGDB& Drawing()
{
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        std::mt19937 random(1);
        std::uniform_real_distribution<double> place(0, kSide), length(-8, 8);
        TGObject line(TGObjectType::line);
        const auto add = [&](const TGPoint& from, const TGPoint& to) {
            line.SetLine({from, to});
            db->CurrentList().Append(db, line)->Extents();
        };
        add({-100, -100}, {-100, 0});
        for (int i = 0; i < 1'000'000; ++i) {
            const TGPoint from(place(random), place(random));
            add(from, from + TGPoint(length(random), length(random)));
        }
        add({-200, -100}, {-200, 0});
        return db;
    }();
    return *drawing;
}

void Pick(benchmark::State& state, const TGPoint& point)
{
    TGDB& db = Drawing();
    TGObjectSpec found;
    for (auto _ : state)
        benchmark::DoNotOptimize(PickObject(&db, point, found));
}
BENCHMARK_CAPTURE(Pick, Front, TGPoint(-200, -50))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Pick, Back, TGPoint(-100, -50))->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Pick, Nothing, TGPoint(-500, -500))->Unit(benchmark::kMicrosecond);

/// The first hit test after everything has changed calculates the bounds of all objects.
void PickWhenAllIsStale(benchmark::State& state)
{
    TGDB& db = Drawing();
    TGObjectSpec found;
    for (auto _ : state) {
        state.PauseTiming();
        for (TGObject& object : db.CurrentList())
            object.SetChanged();
        state.ResumeTiming();
        benchmark::DoNotOptimize(PickObject(&db, {-500, -500}, found));
    }
}
BENCHMARK(PickWhenAllIsStale)->Unit(benchmark::kMicrosecond);

constexpr TGPoint kMiddle(kSide / 2, kSide / 2);

/// Snapping without keys, and a step of dragging a selection frame, may take at most three times as long as
/// this.
void BoxQuery(benchmark::State& state)
{
    TGDB& db = Drawing();
    for (auto _ : state) {
        TGObjectIterator objects(&db, false, &TGObject::VisibleObjectTest, AllLayers);
        for (objects.Within(SquareAround(kMiddle, 9)); objects.Next();)
            benchmark::DoNotOptimize(objects.Object());
    }
}
BENCHMARK(BoxQuery)->Unit(benchmark::kMicrosecond);

TGPoint Snapped(TGDB& db, const TGPoint& point)
{
    SnapRecord record(&db, point);
    TGSnapAbortContext context(&db, 1'000'000);
    SnapToObject(&db, record, &context);
    return record.snappedPt;
}

void SnapWithoutKeys(benchmark::State& state)
{
    TGDB& db = Drawing();
    TGPoint target = kMiddle, walked;
    double best = kNothingFound;
    for (const TGObject& object : db.CurrentList())
        FindSnapObject(&db, kMeasureBoth, target, walked, &object, best, SquareAround(target, 9));
    if (Snapped(db, kMiddle) != walked)
        return state.SkipWithError("a walk over every object finds another point");
    for (auto _ : state)
        benchmark::DoNotOptimize(Snapped(db, kMiddle));
}
BENCHMARK(SnapWithoutKeys)->Unit(benchmark::kMicrosecond);

/// The argument is the number of the snap kind.
void SnapWithKey(benchmark::State& state)
{
    TGDB& db = Drawing();
    db.SetViewRect(SquareAround(kMiddle, 500));
    SetSnapKeyHeld(TGSnapType(state.range(0)), true);
    for (auto _ : state)
        benchmark::DoNotOptimize(Snapped(db, kMiddle));
    SetSnapKeyHeld(TGSnapType(state.range(0)), false);
}
BENCHMARK(SnapWithKey)->DenseRange(1, 12)->Unit(benchmark::kMicrosecond);

/// Drags a frame around a few dozen objects.
void MarqueeStep(benchmark::State& state, bool toggle)
{
    TGDB& db = Drawing();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            ObjectsAffectedByLiveSelection(&db, SquareAround(kMiddle, 20), SelectionType::touching, toggle));
}
BENCHMARK_CAPTURE(MarqueeStep, Adding, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(MarqueeStep, Toggling, true)->Unit(benchmark::kMicrosecond);

void HandleAmongAllSelected(benchmark::State& state)
{
    TGDB& db = Drawing();
    db.SelectAll();
    TGObjectSpec found;
    long long handle;
    for (auto _ : state)
        SearchHndl(&db, handle, {-500, -500}, found);
}
BENCHMARK(HandleAmongAllSelected)->Unit(benchmark::kMicrosecond);

void SelectAll(benchmark::State& state)
{
    TGDB& db = Drawing();
    for (auto _ : state) {
        db.SelectAll();
        db.UnselectAll();
    }
}
BENCHMARK(SelectAll)->Unit(benchmark::kMillisecond);

/// Once with the whole drawing in the window, and once with a hundredth of it.
void PaintHandles(benchmark::State& state)
{
    TGDB& db = Drawing();
    db.SelectAll();
    const double zoom = double(state.range(0)) / 10;
    QImage window(1000, 1000, QImage::Format_ARGB32_Premultiplied);
    for (auto _ : state) {
        window.fill(Qt::transparent);
        Platform::GraphicsContext context(&window, Platform::GraphicsContext::Axis::Down);
        context.Concat(QTransform::fromScale(zoom, zoom));
        const auto env = TGStrokeworks::Create(&context, zoom, true, 0.1);
        db.DrawDBHandles(env.get(), TGRect(0, 0, 1000 / zoom, 1000 / zoom));
    }
}
BENCHMARK(PaintHandles)->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
