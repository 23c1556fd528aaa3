#include "ShortLines.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "WholeProgram.h"

#include <benchmark/benchmark.h>

// Among a million objects, all open panes follow a change of selection for the price of one walk, and hidden
// ones for nothing. The argument is how many of the objects are selected.

namespace {

constexpr long kObjects = 1'000'000;

/// Its window is hidden, so that neither its canvas nor its own panes are measured.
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

/// What the others are compared with: the walk that makes the summary of the selection.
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
