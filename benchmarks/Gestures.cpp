// One step of a gesture: from the new point to the painted feedback.
//
// In a drawing of a million objects, MarqueeStep and DragStep/5 may take at most 3 times as long as BoxQuery,
// and DragStep/100000 at most a quarter of DrawSelected.

#include "Offscreen.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawSelection.h"
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"
#include "Tessagramdb/Edit/Gestures/TGMarqueeHandler.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr double kSide = 10'000;
// The box of the query is also the area of the gestures: they start at its top left corner and end
// near its bottom right one.
constexpr TGRect kAroundAFew(500, 500, 530, 530);

/// The first 100,000 lines are on the page, the others beside it. Selects the given number of lines.
TGDB& Drawing(long selected)
{
    // Built once and shared by all benchmarks here, as a million objects take long to make.
    static TGDB* const drawing = [] {
        auto* db = new TGDB;
        TGObject object(TGObjectType::line);
        const auto add = [&](const std::vector<TGLine>& lines, const TGPoint& offset) {
            for (const TGLine& line : lines) {
                object.SetLine(line + offset);
                db->CurrentList().Append(db, object)->Extents();
            }
        };
        add(Lines(100'000, kPageSide), {});
        add(Lines(900'000, kSide), {2 * kPageSide, 0});
        return db;
    }();
    // The previous benchmark may have left another selection in the shared drawing.
    drawing->UnselectAll();
    // The lines on the page were appended first, so the lowest indices select lines on the page.
    for (long index = 0; index < selected; ++index)
        drawing->CurrentList()[(unsigned long)index].Select();
    return *drawing;
}

// The order of the members matters: the context paints on the page and the environment uses the
// context, so each must be created after, and destroyed before, what it refers to.
struct Window
{
    QImage page = Page();
    Platform::GraphicsContext context{&page, Platform::GraphicsContext::Axis::Down};
    std::unique_ptr<TGStrokeworks> env = TGStrokeworks::Create(&context, 1, true, 0.1);
};

void Steps(benchmark::State& state, TGDB& db, TGStretchHandlerBase& handler)
{
    Window window;
    const TGPoint start = kAroundAFew.TopLeft();
    const auto step = [&](int number) {
        // The end point changes with each step and repeats after 60: step 23 subtracts (3, 8) and
        // gives (527, 522).
        const TGPoint point = kAroundAFew.BottomRight() - TGPoint(number % 20, number % 15);
        handler._SetDataPoints(start, start, point, point);
        handler._Tracking();
        handler._Draw(window.env.get(), handler._CalcInvalidRect());
    };
    handler._SetDB(&db);
    handler._BeginSession();
    int number = 0;
    // The first step runs before the timing starts, so work done only once in a session is not
    // measured.
    step(number);
    for (auto _ : state)
        step(++number);
    handler._EndSession();
}

void BoxQuery(benchmark::State& state)
{
    TGDB& db = Drawing(0);
    for (auto _ : state) {
        TGObjectIterator objects(&db, false, &TGObject::VisibleObjectTest, RequestedLayers);
        for (objects.Within(kAroundAFew); objects.Next();)
            benchmark::DoNotOptimize(objects.Object());
    }
}
BENCHMARK(BoxQuery)->Unit(benchmark::kMicrosecond);

void MarqueeStep(benchmark::State& state)
{
    TGMarqueeHandler marquee;
    Steps(state, Drawing(0), marquee);
}
BENCHMARK(MarqueeStep)->Unit(benchmark::kMicrosecond);

void DragStep(benchmark::State& state)
{
    // The argument is the number of selected lines, not the size of the drawing.
    Steps(state, Drawing(state.range(0)), *GenericDragHandler());
}
BENCHMARK(DragStep)->Arg(5)->Arg(100'000)->Unit(benchmark::kMicrosecond);

void DrawSelected(benchmark::State& state)
{
    // The same selection as in DragStep/100000, which makes the two comparable.
    TGDB& db = Drawing(100'000);
    Window window;
    for (auto _ : state)
        DrawSelection(window.env.get(), &db);
}
BENCHMARK(DrawSelected)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
