#include "ShortLines.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/DocumentFiles.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "WholeProgram.h"

#include <QUrl>
#include <QWheelEvent>

#include <optional>

// What a surveyor does with a whole drawing, from the command to the finished picture: with a million
// objects, beside the same with 10,000 on the same sheet.

namespace {

/// One after the other in every ten: six lines, two polygons, a rectangle and a circle, as small as the line.
TGObject Shape(std::size_t number, const TGLine& line)
{
    constexpr TGObjectType kKinds[] = {
        TGObjectType::line, TGObjectType::line, TGObjectType::poly, TGObjectType::line, TGObjectType::rect,
        TGObjectType::line, TGObjectType::line, TGObjectType::poly, TGObjectType::line, TGObjectType::oval};
    TGObject shape(kKinds[number % std::size(kKinds)]);
    if (shape.ObjectType() == TGObjectType::line)
        shape.SetLine(line);
    else if (shape.ObjectType() == TGObjectType::poly)
        shape.SetPolygonRef(TGPolygonRef({line.p1, {line.p1.h, line.p2.v}, line.p2, line.p2 + line.Delta()}));
    else
        shape.SetDataRect(line.Bounds());
    return shape;
}

/// A room's number and area, small enough for many to have room.
TGObject Text(std::size_t number, const TGLine& line)
{
    TGObject text;
    CreateTextObject(u"%1: %2 m²"_qs.arg(number).arg(line.Length(), 0, 'f', 2), 3, false, false, 0, line.p1,
                     text);
    return text;
}

enum class Content { shapes, texts };

/// A file of so many small objects that this program has written, and a long line by which all can be
/// stretched.
QString FileOf(long count, Content content)
{
    static const QTemporaryDir folder;
    const QString path = folder.filePath(QString::number(count) +
                                         (content == Content::texts ? u" texts.tx10"_qs : u".tx10"_qs));
    if (QFile::exists(path))
        return path;
    TGDB db;
    db.SetDrawingSize({kPageSide, kPageSide});
    std::size_t number = 0;
    for (const TGLine& each : Lines(std::size_t(count), kPageSide))
        db.CurrentList().Append(&db, (content == Content::texts ? Text : Shape)(number++, each));
    TGObject line(TGObjectType::line);
    line.SetLine({{kPageSide * 0.2, kPageSide * 0.2}, {kPageSide * 0.8, kPageSide * 0.8}});
    db.CurrentList().Append(&db, line);
    WriteFileWithXTNLTranslator(TessagramTranslator(), &db, QUrl::fromLocalFile(path), nullptr);
    return path;
}

/// The drawing in a window as large as people have it, which shows all of it.
class Desk
{
public:
    explicit Desk(long count, Content content = Content::shapes)
        : mDocument(dynamic_cast<TGDrawingDocument*>(OpenDocument(FileOf(count, content))))
    {
        mDocument->drawingWindowController()->resize(1500, 950);
        Finish();
        Do(cmdReduceToFitDrawing);
    }

    /// Until everything is painted and the bars have read their values.
    void Finish()
    {
        QCoreApplication::processEvents();
        Canvas().redrawNow();
    }
    /// False when the command cannot be given.
    bool Do(qint64 command)
    {
        const bool isDone = PerformCommand(command, mDocument.get());
        Finish();
        return isDone;
    }
    void TurnWheel(int notches)
    {
        constexpr int kNotch = 120;
        const QPointF middle = QRectF(Canvas().rect()).center();
        QWheelEvent turn(middle, Canvas().mapToGlobal(middle), {}, {0, notches * kNotch}, Qt::NoButton,
                         Qt::ControlModifier, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(&Canvas(), &turn);
        Finish();
    }
    TGLine LongLine() const { return mDocument->DB()->CurrentList().LastObject()->Line(); }
    QPointF At(const TGPoint& point) const { return Canvas().fromDrawing(point); }
    void Mouse(Platform::Event::Type type, const QPointF& place)
    {
        Platform::Event event;
        event.type = type;
        event.clickCount = 1;
        event.devicePoint = Canvas().mapToGlobal(place);
        if (type == Platform::Event::Type::LeftMouseDown) { // beside the canvas it would scroll
            QCursor::setPos(event.devicePoint.toPoint());
            Finish(); // a movement without a button would end the drag
        }
        Canvas().route(event);
        Finish();
    }

    void Scroll(double pixels)
    {
        mDocument->drawingWindowController()->drawingScrollView()->scrollBy({0, pixels});
        Finish();
    }

private:
    TGDrawingCanvas& Canvas() const { return *mDocument->drawingWindowController()->drawingCanvas(); }

    std::unique_ptr<TGDrawingDocument> mDocument;
};

void Open(benchmark::State& state)
{
    FileOf(state.range(0), Content::shapes);
    for (auto _ : state) {
        std::optional<Desk> desk(state.range(0));
        state.PauseTiming();
        desk.reset();
        state.ResumeTiming();
    }
}

void TurnWheel(benchmark::State& state, Content content)
{
    Desk desk(state.range(0), content);
    for (auto _ : state) {
        desk.TurnWheel(1);
        desk.TurnWheel(-1);
    }
}

void Wheel(benchmark::State& state)
{
    TurnWheel(state, Content::shapes);
}

void WheelOverTexts(benchmark::State& state)
{
    TurnWheel(state, Content::texts);
}

/// Measures a command, which another one takes back each time, after some that lead there.
void Measure(benchmark::State& state, std::initializer_list<qint64> before, qint64 command, qint64 back,
             Content content = Content::shapes)
{
    Desk desk(state.range(0), content);
    for (const qint64 each : before)
        desk.Do(each);
    for (auto _ : state) {
        bool isDone = desk.Do(command);
        state.PauseTiming();
        isDone &= desk.Do(back);
        state.ResumeTiming();
        if (!isDone)
            return state.SkipWithError("A command was refused.");
    }
}

void Pan(benchmark::State& state)
{
    Desk desk(state.range(0));
    desk.TurnWheel(1);
    for (auto _ : state) {
        desk.Scroll(40);
        desk.Scroll(-40);
    }
}

void Fit(benchmark::State& state)
{
    Measure(state, {cmdNormalSize}, cmdReduceToFitDrawing, cmdNormalSize);
}

void SelectAll(benchmark::State& state)
{
    Measure(state, {}, cmdSelectAll, cmdDeselectAll);
}

void Move(benchmark::State& state)
{
    Measure(state, {cmdSelectAll}, cmdNudgeRight, cmdUndo);
}

void MoveTexts(benchmark::State& state)
{
    Measure(state, {cmdSelectAll}, cmdNudgeRight, cmdUndo, Content::texts);
}

void Undo(benchmark::State& state)
{
    Measure(state, {cmdSelectAll, cmdNudgeRight}, cmdUndo, cmdRedo);
}

void Redo(benchmark::State& state)
{
    Measure(state, {cmdSelectAll, cmdNudgeRight, cmdUndo}, cmdRedo, cmdUndo);
}

/// One step of a gesture with everything selected, from the pointer's new place to the painted feedback.
void Step(benchmark::State& state, bool byHandle)
{
    using Type = Platform::Event::Type;
    Desk desk(state.range(0));
    desk.Do(cmdSelectAll);
    const QPointF start = desk.At(byHandle ? desk.LongLine().p2 : desk.LongLine().MidPt());
    desk.Mouse(Type::LeftMouseDown, start);
    int step = 0;
    const auto drag = [&] {
        ++step;
        desk.Mouse(Type::LeftMouseDragged, start + QPointF(30 + step * 7 % 60, 30 + step * 11 % 50));
    };
    drag(); // the first one prepares the others
    for (auto _ : state)
        drag();
    if (!TGDrawingToolBase::toolInSession())
        state.SkipWithError("Nothing was dragged.");
    TGDrawingToolBase::cancelToolInSession();
}

void DragStep(benchmark::State& state)
{
    Step(state, false);
}

void StretchStep(benchmark::State& state)
{
    Step(state, true);
}

void ManyAndFew(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Arg(10'000)->Arg(1'000'000)->Iterations(3)->Unit(benchmark::kMillisecond);
}
BENCHMARK(Open)->Apply(ManyAndFew);
BENCHMARK(Wheel)->Apply(ManyAndFew);
BENCHMARK(Pan)->Apply(ManyAndFew);
BENCHMARK(Fit)->Apply(ManyAndFew);
BENCHMARK(SelectAll)->Apply(ManyAndFew);
BENCHMARK(Move)->Apply(ManyAndFew);
BENCHMARK(Undo)->Apply(ManyAndFew);
BENCHMARK(Redo)->Apply(ManyAndFew);
BENCHMARK(DragStep)->Apply(ManyAndFew);
BENCHMARK(StretchStep)->Apply(ManyAndFew);

void ManyTexts(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Arg(20'000)->Iterations(3)->Unit(benchmark::kMillisecond);
}
BENCHMARK(WheelOverTexts)->Apply(ManyTexts);
BENCHMARK(MoveTexts)->Apply(ManyTexts);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
