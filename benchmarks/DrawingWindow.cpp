#include "Platform/UndoManager.h"
#include "ShortLines.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "WholeProgram.h"

#include <QApplication>

// Tools in the whole window, from the mouse event to the painted feedback and displayed values. With a
// million objects, a mouse move may take 4 box queries longer than in an empty drawing, placing a line 10,
// and the preview of a tool that picks objects 5.

namespace {

using Type = Platform::Event::Type;

constexpr double kSide = 10'000;
constexpr int kMillion = 1'000'000;

/// An active window with this number of short lines, all painted, and a tool chosen.
class Desk
{
public:
    explicit Desk(std::size_t count, const TGToolID& tool = lineToolID)
        : mDocument(NewDocument()), mCanvas(*mDocument->drawingWindowController()->drawingCanvas())
    {
        db()->SetDrawingSize({kSide, kSide});
        TGObject line(TGObjectType::line);
        for (const TGLine& each : Lines(count, kSide)) {
            line.SetLine(each);
            db()->CurrentList().Append(db(), line)->Extents();
        }
        mDocument->showView({kSide / 2, kSide / 2}, 1);
        SetCurrentTool(TGPickboard::GetToolByToolID(tool));
        QCoreApplication::processEvents();
        mCanvas.redrawNow();
    }

    TGPtr<TGDB> db() const { return mDocument->DB(); }

    /// Adds a line between two points of the window, in front of all others.
    void AddLine(const QPointF& from, const QPointF& to)
    {
        TGObject line(TGObjectType::line);
        line.SetLine({mCanvas.toDrawing(from), mCanvas.toDrawing(to)});
        db()->CurrentList().Append(db(), line);
    }

    /// Moves the system's mouse pointer into the window. Outside, it would make a drag scroll.
    void RestPointerAt(const QPointF& place)
    {
        QCursor::setPos(mCanvas.mapToGlobal(place).toPoint());
        QCoreApplication::processEvents();
    }
    void Repaint() { mCanvas.redrawNow(); }
    void Play(Type type, const QPointF& place)
    {
        mEvent.type = type;
        mEvent.time += 1;
        mEvent.clickCount = 1;
        mEvent.devicePoint = mCanvas.mapToGlobal(place);
        mCanvas.route(mEvent);
        // The bars read their values in the first call, and are painted in the second.
        QCoreApplication::processEvents();
        QCoreApplication::processEvents();
    }
    void Click(const QPointF& place)
    {
        Play(Type::LeftMouseDown, place);
        Play(Type::LeftMouseUp, place);
    }

private:
    std::unique_ptr<TGDrawingDocument> mDocument;
    TGDrawingCanvas& mCanvas;
    Platform::Event mEvent;
};

QPointF Place(int step)
{
    return QPointF(150 + step * 7 % 60, 150 + step * 11 % 50);
}

void BoxQuery(benchmark::State& state)
{
    const Desk desk(kMillion);
    const TGRect box(kSide / 2, kSide / 2, kSide / 2 + 10, kSide / 2 + 10);
    for (auto _ : state) {
        TGListIterator each(desk.db()->CurrentList(), false);
        for (each.Within(box); each.Next();)
            benchmark::DoNotOptimize(each.Object());
    }
}
BENCHMARK(BoxQuery)->Iterations(200)->Unit(benchmark::kMicrosecond);

void PointerMove(benchmark::State& state)
{
    Desk desk(state.range(0));
    desk.Click({100, 100});
    int step = 0;
    for (auto _ : state)
        desk.Play(Type::MouseMoved, Place(++step));
}
BENCHMARK(PointerMove)->Arg(0)->Arg(kMillion)->Iterations(200)->Unit(benchmark::kMicrosecond);

/// Picks the first line, then moves the pointer along the second.
void FilletPreview(benchmark::State& state)
{
    Desk desk(state.range(0), filletToolID);
    desk.AddLine({100, 100}, {300, 100});
    desk.AddLine({100, 100}, {100, 300});
    desk.Click({200, 100});
    int step = 0;
    for (auto _ : state)
        desk.Play(Type::MouseMoved, {100, Place(++step).y()});
    if (!TGDrawingToolBase::toolInSession())
        state.SkipWithError("No line was picked.");
}
BENCHMARK(FilletPreview)->Arg(0)->Arg(kMillion)->Iterations(200)->Unit(benchmark::kMicrosecond);

/// A complete use of a tool that cuts the objects it crosses. In a larger drawing it may take longer only by
/// its box queries.
void Cut(benchmark::State& state, const TGToolID& tool, const QLineF& drag, std::optional<QPointF> click)
{
    constexpr int kKeepBothSides = 2;
    TGUserDefaults::SetFenceCutMode(kKeepBothSides);
    Desk desk(state.range(0), tool);
    desk.db()->SetGridSnap(false);
    desk.AddLine({60, 120}, {200, 120});
    desk.AddLine({100, 40}, {100, 160});
    desk.RestPointerAt(drag.p1());
    Platform::UndoManager& history = *desk.db()->UndoManager();
    for (auto _ : state) {
        desk.Play(Type::LeftMouseDown, drag.p1());
        desk.Play(Type::LeftMouseDragged, drag.p2());
        desk.Play(Type::LeftMouseUp, drag.p2());
        if (click)
            desk.Click(*click);
        state.PauseTiming();
        if (!history.CanUndo())
            return state.SkipWithError("Nothing was cut.");
        history.Undo();
        desk.Repaint();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(Cut, MultiTrim, multiTrimExtendToolID, QLineF(70, 70, 130, 70), QPointF(170, 120))
    ->Arg(0)
    ->Arg(kMillion)
    ->Iterations(10)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Cut, Fence, fenceCutToolID, QLineF(70, 70, 150, 140), std::nullopt)
    ->Arg(0)
    ->Arg(kMillion)
    ->Iterations(10)
    ->Unit(benchmark::kMicrosecond);

void PlaceLine(benchmark::State& state)
{
    Desk desk(state.range(0));
    int step = 0;
    for (auto _ : state) {
        state.PauseTiming();
        desk.Click({100, 100});
        desk.Play(Type::MouseMoved, Place(++step));
        state.ResumeTiming();
        desk.Click(Place(step));
    }
    if (desk.db()->CurrentList().size() != std::size_t(state.range(0) + step))
        state.SkipWithError("The lines were not drawn.");
}
BENCHMARK(PlaceLine)->Arg(0)->Arg(kMillion)->Iterations(30)->Unit(benchmark::kMicrosecond);

/// A key press repaints only the text being edited, so it must take the same time with any number of objects.
void TypeIntoText(benchmark::State& state)
{
    Desk desk(state.range(0), advancedTextToolID);
    desk.Play(Type::LeftMouseDown, {100, 100});
    QTimer::singleShot(0, [&] { // called in the editor's event loop
        EditTextWindow* const editor = EditTextWindow::runningController();
        if (!editor)
            return state.SkipWithError("No editor has opened.");
        for (auto _ : state) {
            editor->text().Type(u"a"_qs);
            QCoreApplication::processEvents();
            QCoreApplication::processEvents();
        }
        EditTextWindow::cancelTextEditing();
    });
    desk.Play(Type::LeftMouseUp, {100, 100});
}
BENCHMARK(TypeIntoText)->Arg(0)->Arg(kMillion)->Iterations(60)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
