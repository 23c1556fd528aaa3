/*
 * Times a drag through many frames, once with a tool of the palette and once with a tool whose
 * drawing is a bound function. Both cases go through the same loop on a new document, so they
 * differ only in the tool. The function must be bound before the loop starts, and all of it runs
 * inside RunInWholeProgram(), because documents and windows need a running application.
 */
#include "DragFrames.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "WholeProgram.h"

// Drags a line through 1,000 frames. A procedural tool may take at most twice as long as the Line tool of the
// palette.

namespace {

constexpr int kFrames = 1000;

void Frames(benchmark::State& state, const TGToolID& tool)
{
    const std::unique_ptr<TGDrawingDocument> document(NewDocument());
    QCoreApplication::processEvents();
    for (auto _ : state) {
        SetCurrentTool(TGPickboard::GetToolByToolID(tool));
        DragThroughFrames(*document->drawingWindowController()->drawingCanvas(), kFrames);
    }
    // Without this check, a drag that draws nothing would count as a very fast result.
    if (document->DB()->CountWindow() == 0)
        state.SkipWithError("No line was drawn.");
}

void PaletteLine(benchmark::State& state)
{
    Frames(state, lineToolID);
}
BENCHMARK(PaletteLine)->Iterations(1)->Unit(benchmark::kMillisecond);

void ProceduralLine(benchmark::State& state)
{
    BindTool(pointsOnCurveToolID, {.draw = [](TGPtr<TGDB> db, TGPoint click) {
                 return LineDrawToggleFromCenter(db).ToolDraw(click);
             }});
    Frames(state, pointsOnCurveToolID);
}
BENCHMARK(ProceduralLine)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
