/*
 * Times a layer pane with a thousand layers, first from its creation to its first picture, then
 * for each page scrolled. Both benchmarks use one shared database and grab the pane, which renders
 * it at once instead of waiting for the event loop.
 */
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Inspectors/Layers/TGLayerViewController.h"
#include "Tessagramdb/DB/TGDB.h"
#include "WholeProgram.h"

#include <benchmark/benchmark.h>

#include <QApplication>
#include <QScrollBar>

// The layer table must open and scroll without delay with a thousand layers.

namespace {

TGPtr<TGDB> ThousandLayers()
{
    static const TGPtr<TGDB> db = NewDocument()->DB();
    // Tops up the layers that the document already has, so a second call adds none.
    while (db->LayerCount() < 1000)
        db->NewLayer();
    return db;
}

void Open(TGLayerViewController& pane, TGPtr<TGDB> db)
{
    pane.setDb(db);
    pane.resize(330, 700);
    pane.show();
    pane.grab();
}

void OpenLayerTable(benchmark::State& state)
{
    const TGPtr<TGDB> db = ThousandLayers();
    for (auto _ : state) {
        TGLayerViewController pane;
        Open(pane, db);
    }
}
BENCHMARK(OpenLayerTable)->Unit(benchmark::kMillisecond);

void ScrollLayerTable(benchmark::State& state)
{
    TGLayerViewController pane;
    Open(pane, ThousandLayers());
    QScrollBar& bar = *pane.findChild<TGLayerTableView*>()->verticalScrollBar();
    for (auto _ : state) {
        // Goes on by a page and wraps around: with a maximum of 1000 and a page of 300, 900 leads
        // to 200. The maximum must not be zero.
        bar.setValue((bar.value() + bar.pageStep()) % bar.maximum());
        pane.grab();
    }
}
BENCHMARK(ScrollLayerTable)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
