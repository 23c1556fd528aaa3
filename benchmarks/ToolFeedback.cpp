#include "Tessagram/Documents/DocumentFiles.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "WholeProgram.h"

#include <QAbstractEventDispatcher>
#include <QMouseEvent>

// A line is dragged through 1,000 frames. A procedural tool may take twice as long as the palette's own.

namespace {

constexpr int kFrames = 1000;

/// Gives the next event whenever the program has painted and waits.
void Drag(QWidget& canvas)
{
    QEventLoop loop;
    int step = 0;
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, &loop,
                     [&] {
                         if (step > kFrames)
                             return loop.quit();
                         const bool isFirst = step == 0, isLast = step == kFrames;
                         const QPointF place =
                             isFirst ? QPointF(100, 100) : QPointF(150 + step * 7 % 60, 150 + step * 11 % 50);
                         const auto type = isFirst  ? QEvent::MouseButtonPress
                                           : isLast ? QEvent::MouseButtonRelease
                                                    : QEvent::MouseMove;
                         ++step;
                         QCoreApplication::postEvent(
                             &canvas, new QMouseEvent(type, place, canvas.mapToGlobal(place),
                                                      isFirst || isLast ? Qt::LeftButton : Qt::NoButton,
                                                      isLast ? Qt::NoButton : Qt::LeftButton, {}));
                     });
    loop.exec();
}

void Frames(benchmark::State& state, const TGToolID& tool)
{
    const std::unique_ptr<TGDrawingDocument> document(NewDocument());
    QCoreApplication::processEvents();
    for (auto _ : state) {
        SetCurrentTool(TGPickboard::GetToolByToolID(tool));
        Drag(*document->drawingWindowController()->drawingCanvas());
    }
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
    BindTool(pointsOnLineToolID, {.draw = [](TGPtr<TGDB> db, TGPoint click) {
                 return LineDrawToggleFromCenter(db).ToolDraw(click);
             }});
    Frames(state, pointsOnLineToolID);
}
BENCHMARK(ProceduralLine)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
