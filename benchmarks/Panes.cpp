#include "ShortLines.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "WholeProgram.h"

#include <benchmark/benchmark.h>

// With a million objects, updating all open panes after a change of selection may take only as long as
// iterating over the objects once, and updating hidden panes no time at all. The argument is the number of
// selected objects.

namespace {

constexpr long kObjects = 1'000'000;

/// The window is hidden, so that its canvas and its own panes are not measured.
TGPtr<TGDB> MillionLines(long selected)
{
    static const TGPtr<TGDB> db = [] {
        TGDrawingDocument* const document = NewDocument();
        document->Window()->hide();
        for (const TGLine& ends : Lines(kObjects, kPageSide)) {
            TGObject line(TGObjectType::line);
            line.SetLine(ends);
            document->DB()->CurrentList().Append(document->DB(), line);
        }
        return document->DB();
    }();
    for (long index = 0; TGObject & object : db->CurrentList())
        object.SetSelected(index++ < selected);
    return db;
}

/// For comparison: iterates over the objects once to summarize the selection.
void OneWalk(benchmark::State& state)
{
    const TGPtr<TGDB> db = MillionLines(state.range());
    for (auto _ : state)
        benchmark::DoNotOptimize(TGSelectionInfo(db).Count());
}
BENCHMARK(OneWalk)->Arg(0)->Arg(1)->Arg(kObjects)->Unit(benchmark::kMillisecond);

void FollowSelection(benchmark::State& state, bool areShown)
{
    const TGPtr<TGDB> db = MillionLines(state.range());
    std::vector<std::unique_ptr<TGObjectInspectorView>> panes;
    for (const InspectorKind* const kind : InspectorCatalogue()) {
        if (kind->canFloat())
            panes.emplace_back(kind->controllerWithDB(db))->view()->setVisible(areShown);
    }
    QCoreApplication::processEvents();
    for (auto _ : state) {
        db->InvalSelectionInfo();
        QCoreApplication::processEvents();
    }
}
BENCHMARK_CAPTURE(FollowSelection, AllPanesOpen, true)
    ->Arg(0)
    ->Arg(1)
    ->Arg(kObjects)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FollowSelection, AllPanesHidden, false)->Arg(kObjects)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
