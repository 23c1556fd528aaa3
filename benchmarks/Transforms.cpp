// Commands for a selection of short lines, each with its undo step. Flipping and aligning 100,000 lines may
// take at most five times as long as moving them. The time of every command must be proportional to the size
// of the selection.

#include "Offscreen.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/MakeParallel.h"

#include <climits>
#include <malloc.h>
#include <memory>

namespace {

/// Zigzags of a hundred lines each, all selected.
std::unique_ptr<TGDB> Drawing(long lines)
{
    auto drawing = std::make_unique<TGDB>();
    for (long number = 0; number < lines; ++number) {
        const TGPoint start(double(number % 100 * 10), double(number / 100 * 30 + number % 2 * 10));
        TGObject line(TGObjectType::line);
        line.SetLinePts(start, start + TGPoint(10, number % 2 ? -10 : 10));
        drawing->CurrentList().Append(drawing.get(), line);
    }
    drawing->SelectAll();
    return drawing;
}

void Command(benchmark::State& state, void (*command)(TGDB&))
{
    for (auto _ : state) {
        state.PauseTiming();
        std::unique_ptr<TGDB> drawing = Drawing(state.range());
        state.ResumeTiming();
        command(*drawing);
        state.PauseTiming();
        drawing.reset();
        state.ResumeTiming();
    }
}

void Move(TGDB& db)
{
    db.SetSelectUndo();
    db.InvalSelection();
    db.OffsetSelection({5, 5});
    db.InvalSelection();
}

void Sizes(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);
}

BENCHMARK_CAPTURE(Command, Move, Move)->Apply(Sizes);
BENCHMARK_CAPTURE(Command, Flip, [](TGDB& db) { db.FlipHorizontalCommand(); })->Apply(Sizes);
BENCHMARK_CAPTURE(Command, AlignLeft, [](TGDB& db) {
    db.AlignObjectSidesCommand(cmdAlignLeft);
})->Apply(Sizes);
BENCHMARK_CAPTURE(Command, AlignToGrid, [](TGDB& db) { db.AlignToGridCommand(); })->Apply(Sizes);
BENCHMARK_CAPTURE(Command, Attach, [](TGDB& db) { AttachSelected(&db, true); })->Apply(Sizes);
BENCHMARK_CAPTURE(Command, MakeParallel, [](TGDB& db) { MakeSelectionParallel(&db); })->Apply(Sizes);

} // namespace

int main(int argc, char** argv)
{
    // By default, the allocator returns the memory of a large drawing to the system after each round, but
    // keeps that of a small one. Only the large drawing would then need new pages, which can take longer than
    // the command.
    mallopt(M_TRIM_THRESHOLD, INT_MAX);
    mallopt(M_MMAP_MAX, 0);

    RunOffscreen(argc, argv);
}
