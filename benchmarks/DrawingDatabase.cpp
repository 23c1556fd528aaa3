// A drawing of a million lines: the cost of a line, and of common commands. Each step, undo and redo changes
// ten objects.

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

#include <memory>
#include <vector>

namespace {

constexpr int kLines = 1'000'000;
constexpr int kPerRow = 1000;
constexpr double kDistance = 10;

TGLine LineNumber(int number)
{
    const TGPoint start(number % kPerRow * kDistance, number / kPerRow * kDistance);
    return {start, start + TGPoint(kDistance / 2, kDistance / 2)};
}

/// The data of a line, without a list around it.
struct Record
{
    TGUUID id;
    TGRect rect, extents;
    TGSharedResource<TGAttributeRec> attributes;
    TGObjectType kind;
    std::uint32_t flags;
    bool h1, v1;
    long createNum, deleteNum;
    TGKindRecord record;
    std::shared_ptr<TGCollection> data;
};

void BuildPlainRecords(benchmark::State& state)
{
    const TGSharedResource<TGAttributeRec> attributes = GetDefaultAttributes();
    for (auto _ : state) {
        std::vector<Record> records;
        for (int number = 0; number < kLines; ++number) {
            const TGLine line = LineNumber(number);
            records.push_back({TGUUID(),
                               TGRect(line.p1, line.p2),
                               TGRect(),
                               attributes,
                               TGObjectType::line,
                               0,
                               line.p1.h > line.p2.h,
                               line.p1.v > line.p2.v,
                               1,
                               0,
                               {},
                               nullptr});
        }
        benchmark::DoNotOptimize(records.data());
        state.PauseTiming();
        records = {};
        state.ResumeTiming();
    }
}
BENCHMARK(BuildPlainRecords)->Unit(benchmark::kMillisecond);

std::unique_ptr<TGDB> Drawing()
{
    auto drawing = std::make_unique<TGDB>();
    drawing->SetUndo();
    return drawing;
}

void AppendLines(TGDB& drawing)
{
    TGObjectList list = drawing.CurrentList();
    for (int number = 0; number < kLines; ++number) {
        TGObject line(TGObjectType::line);
        line.SetLine(LineNumber(number));
        list.Append(&drawing, line);
    }
}

/// May take at most 1.5 times as long as BuildPlainRecords.
void AppendLines(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        std::unique_ptr<TGDB> drawing = Drawing();
        state.ResumeTiming();
        AppendLines(*drawing);
        state.PauseTiming();
        drawing.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(AppendLines)->Unit(benchmark::kMillisecond);

std::size_t BytesInUse()
{
    const struct mallinfo2 info = mallinfo2();
    return info.uordblks + info.hblkhd;
}

/// At most 250 bytes per line, including the columns of the list.
void MemoryOfALine(benchmark::State& state)
{
    for (auto _ : state) {
        const std::unique_ptr<TGDB> drawing = Drawing();
        const std::size_t before = BytesInUse();
        AppendLines(*drawing);
        state.counters["bytes"] = double(BytesInUse() - before) / kLines;
    }
}
BENCHMARK(MemoryOfALine)->Iterations(1)->Unit(benchmark::kMillisecond);

/// A drawing shared by all benchmarks that restore it. The extents of its objects are already calculated, as
/// after painting.
TGDB& Million()
{
    static const std::unique_ptr<TGDB> drawing = [] {
        std::unique_ptr<TGDB> made = Drawing();
        AppendLines(*made);
        made->ObjectExtents();
        return made;
    }();
    return *drawing;
}

/// Selects ten objects spread over the drawing.
void SelectTen(TGDB& drawing)
{
    const TGObjectList list = drawing.CurrentList();
    drawing.UnselectAll(false);
    for (unsigned long index = 5; index < list.size(); index += list.size() / 10) {
        const bool live = !list[index].Deleted();
        list[index + !live].Select(); // an undo copy and its original are next to each other
    }
}

/// Makes an undo step and a change.
void MoveTenObjects(benchmark::State& state)
{
    TGDB& drawing = Million();
    SelectTen(drawing);
    for (auto _ : state) {
        drawing.SetSelectUndo();
        drawing.OffsetSelection(TGPoint(1, 1));
    }
}
BENCHMARK(MoveTenObjects)->Unit(benchmark::kMillisecond);

void UndoAndRedoTenObjects(benchmark::State& state)
{
    TGDB& drawing = Million();
    SelectTen(drawing);
    drawing.SetSelectUndo();
    drawing.OffsetSelection(TGPoint(1, 1));
    for (auto _ : state) {
        drawing.Undo();
        drawing.Redo();
    }
}
BENCHMARK(UndoAndRedoTenObjects)->Unit(benchmark::kMillisecond);

/// The step after an undo also removes what can't be redone anymore.
void MoveAfterUndo(benchmark::State& state)
{
    TGDB& drawing = Million();
    SelectTen(drawing);
    for (auto _ : state) {
        drawing.SetSelectUndo();
        drawing.OffsetSelection(TGPoint(1, 1));
        drawing.Undo();
    }
}
BENCHMARK(MoveAfterUndo)->Unit(benchmark::kMillisecond);

void QueryABox(benchmark::State& state)
{
    TGDB& drawing = Million();
    const TGRect box(5000, 5000, 5100, 5100);
    for (auto _ : state) {
        int found = 0;
        TGObjectIterator objects(&drawing, false, &TGObject::VisibleObjectTest, VisibleLayers);
        for (objects.Within(box); objects.Next();)
            ++found;
        benchmark::DoNotOptimize(found);
        state.counters["found"] = found;
    }
}
BENCHMARK(QueryABox)->Unit(benchmark::kMillisecond);

void VisitAll(benchmark::State& state)
{
    TGDB& drawing = Million();
    for (auto _ : state)
        benchmark::DoNotOptimize(drawing.NumberOfObjects(&TGObject::VisibleObjectTest, AllLayers));
}
BENCHMARK(VisitAll)->Unit(benchmark::kMillisecond);

void SelectAllAndNone(benchmark::State& state)
{
    TGDB& drawing = Million();
    for (auto _ : state) {
        drawing.SelectAll();
        drawing.UnselectAll();
    }
}
BENCHMARK(SelectAllAndNone)->Unit(benchmark::kMillisecond);

/// The lines stay in the drawing.
void DrawOneLine(benchmark::State& state)
{
    TGDB& drawing = Million();
    TGObject line(TGObjectType::line);
    line.SetLine(LineNumber(1));
    for (auto _ : state) {
        drawing.SetUndo();
        drawing.CurrentList().Append(&drawing, line);
    }
}
BENCHMARK(DrawOneLine)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
