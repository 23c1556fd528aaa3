// A path of 10,000 nodes. A frame while dragging one of them (DragNode) may take at most twice as long as
// painting the path (PaintPath).

#include "DragFrames.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Tools/Nodes/ComplexPen.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "WholeProgram.h"

namespace {

// Compares repainting a long path with dragging its first node. PaintPath appends the path to a
// new document and invalidates it on every round. DragNode leaves its document without the path:
// it binds a tool whose click starts Dragging, which builds the path itself, and then sends the
// drag to the canvas.
constexpr int kNodes = 10'000;
constexpr int kFrames = 100;

/// Waves that cover the whole drawing.
TGObject LongPath()
{
    TGObject path(TGObjectType::bez);
    for (int index = 0; index < kNodes; ++index) {
        // Rows of 100 nodes: node 250 lies at (370, 30), and the last one at (713, 515).
        const TGPoint node(20 + index % 100 * 7, 20 + index / 100 * 5);
        path.PolygonRef().Append({node - TGPoint(2, 3), node, node + TGPoint(2, 3)});
    }
    return path;
}

void PaintPath(benchmark::State& state)
{
    const std::unique_ptr<TGDrawingDocument> document(NewDocument());
    const TGPtr<TGDB> db = document->DB();
    db->CurrentList().Append(db, LongPath());
    QCoreApplication::processEvents();
    for (auto _ : state) {
        // Marks the path as needing paint, so that each round has something to redraw.
        db->InvalObject(db->CurrentList().LastObject());
        db->RedrawNow();
        QCoreApplication::processEvents();
    }
}
BENCHMARK(PaintPath)->Iterations(kFrames)->Unit(benchmark::kMillisecond);

/// Drags the first node.
class Dragging : public ComplexPen
{
public:
    explicit Dragging(TGPtr<TGDB> db) : ComplexPen({}, db) {}

    bool ToolDraw(TGPoint) override
    {
        mMainObject = LongPath();
        // Made from the path set just before, and the node must be selected before its handle is
        // dragged.
        mPath = NodePath(mMainObject.PolygonRef(), 3);
        mPath.SelectOnly(0);
        DragOneHandle(0);
        return false;
    }
};

void DragNode(benchmark::State& state)
{
    BindTool(linearMoveToolID,
             {.draw = [](TGPtr<TGDB> db, TGPoint click) { return Dragging(db).ToolDraw(click); }});
    const std::unique_ptr<TGDrawingDocument> document(NewDocument());
    QCoreApplication::processEvents();
    // One pass counts as 100 iterations, so the time is given per frame and includes a hundredth
    // of building the path. The batch must match the number of frames dragged.
    while (state.KeepRunningBatch(kFrames)) {
        SetCurrentTool(TGPickboard::GetToolByToolID(linearMoveToolID));
        DragThroughFrames(*document->drawingWindowController()->drawingCanvas(), kFrames);
    }
}
BENCHMARK(DragNode)->Iterations(kFrames)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
