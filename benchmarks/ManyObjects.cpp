/*
 * Times commands, gestures, opening, saving and PDF output on drawings filled with one kind of
 * content. A Content function makes each object from a number and a short line; FileOf saves a
 * drawing of them once, and a Desk opens that file in a window. Nearly every method of Desk ends
 * with Finish, so a measured time reaches up to the completed painting. Benchmarks with the same
 * count and content share a file, and what one of them saves stays in it for the next. Everything
 * is registered in main, before the program runs.
 */
#include "ShortLines.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "WholeProgram.h"

#include <QBuffer>
#include <QPainter>
#include <QUrl>
#include <QWheelEvent>

#include <fstream>
#include <map>
#include <optional>
#include <string>
#include <utility>

#include <unistd.h>

// Commands that work on a whole drawing, from the command to the finished repaint: with a million objects,
// and for comparison with 10,000 on the same area. Then everyday work in the morning and in the evening.

namespace {

/// In every ten objects, six lines, two polygons, a rectangle and a circle, each as small as the line.
TGObject Shape(std::size_t number, const TGLine& line)
{
    // The number modulo ten picks the kind, so the mixture is the same in every stretch of ten
    // objects: number 12 has index 2 and becomes a polygon.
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

/// The number and area of a room, small enough that many fit.
TGObject Text(std::size_t number, const TGLine& line)
{
    TGObject text;
    // Number 7 with a line of length 4.5 reads "7: 4.50 m²". The number makes each text in a
    // drawing different.
    CreateTextObject(u"%1: %2 m²"_qs.arg(number).arg(line.Length(), 0, 'f', 2), 3, false, false, 0, line.p1,
                     text);
    return text;
}

/// As long as most lines in a floor plan.
TGObject LargeShape(std::size_t number, const TGLine& line)
{
    // Only the end moves: a line from (10, 10) to (13, 12) now ends at (25, 20).
    return Shape(number, {line.p1, line.p1 + line.Delta() * 5});
}

TGObject WithGradient(std::size_t number, const TGLine& line)
{
    // Made at the first call; after that all shapes refer to this one shared gradient.
    static const TGSharedResource<TGGradient> gradient = [] {
        TGGradientData data;
        data.SetType(kLinearGradient);
        data.Colors() = {{1, 0, 0, 1, 0}, {0, 0, 1, 1, 1}};
        return TGSharedResource<TGGradient>(TGGradient(data));
    }();
    TGObject shape = Shape(number, line);
    shape.SetGradient(gradient);
    return shape;
}

TGObject WithShadow(std::size_t number, const TGLine& line)
{
    // One shadow is shared by all shapes, like the gradient above.
    static const TGSharedResource<TGShadow> shadow(TGShadow(0.5, {2, 2}, 2, kBlackColor()));
    TGObject shape = Shape(number, line);
    shape.SetShadow(shadow);
    return shape;
}

/// A tree, as often found in plans: a crown and branches.
TGObject Symbol(std::size_t, const TGLine& line)
{
    // All instances share this definition and differ only in their place and angle.
    static const TGSymbolDataRef tree = [] {
        TGSymbolDataRef definition;
        TGObject crown(TGObjectType::oval), branch(TGObjectType::line);
        // The crown has a radius of 4 around the origin. The branches start there and end within
        // it, the longest about 3.2 away.
        crown.SetDataRect(TGRect({}, 4, 4));
        definition.List().Append(nullptr, crown);
        for (const TGPoint& end : {TGPoint(3, 0), TGPoint(-2, 2), TGPoint(-1, -3)}) {
            branch.SetLine({{}, end});
            definition.List().Append(nullptr, branch);
        }
        return definition;
    }();
    TGObject instance(TGObjectType::user);
    instance.UserData().SetSymbolData(tree);
    instance.SetSymbolPt(line.p1);
    instance.SetSymbolAngle(line.Angle());
    return instance;
}

/// Horizontal and vertical dimensions in turn, small enough that many fit. Each has another length.
TGObject Dimension(std::size_t number, const TGLine& line)
{
    constexpr double kTextSize = 3;
    // The length follows the random line, so the measured values vary from one dimension to the
    // next.
    const double length = 5 * line.Length();
    TGObject dimension(TGObjectType::dimLine);
    dimension.SetLine({line.p1, line.p1 + (number % 2 == 0 ? TGPoint(length, 0) : TGPoint(0, length))});
    dimension.SetFillPattern(kNonePat());
    dimension.SetTextFont(Platform::Font::User(kTextSize));
    dimension.SetTextSize(kTextSize);
    dimension.SetDimFlag(TGDimensionDataRef::rotatedText, true);
    // Comes last, when the ends, font, size and flag that the layout depends on are set.
    DimLine(nullptr, dimension, TGUnitRecord(kMillimetres, 2));
    return dimension;
}

/// A photo of 48 megapixels. The photos are arranged side by side.
TGObject Photo(std::size_t number, const TGLine&)
{
    // Made only once, because scaling to 8000 by 6000 pixels is slow. The noise keeps the JPEG
    // from shrinking to almost nothing, as a plain area would.
    static QImage image = [] {
        QImage noise(400, 300, QImage::Format_RGB32);
        std::mt19937 random(1);
        for (int v = 0; v < noise.height(); ++v)
            for (int h = 0; h < noise.width(); ++h)
                noise.setPixel(h, v, random());
        return noise.scaled(8000, 6000, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }();
    constexpr int kMark = 100, kInRow = 10;
    // Paints over the mark of the previous call in the shared image, with a color taken from the
    // number. The rest of the noise stays the same.
    QPainter(&image).fillRect(0, 0, kMark, kMark, QColor::fromRgb(QRgb(number)));
    QBuffer file;
    image.save(&file, "jpg");

    constexpr double kWidth = double(kPageSide) / kInRow;
    // The division of whole numbers gives the row. Photo 12 is in column 2 of row 1 and, measured
    // in cells, reaches from (2, 1) to (2.9, 1.7), which leaves a gap to its neighbors.
    const TGRect place(TGPoint(number % kInRow * kWidth, number / kInRow * kWidth),
                       TGPoint((number % kInRow + 0.9) * kWidth, (number / kInRow + 0.7) * kWidth));
    TGImageDataRef record;
    record.SetEncoded(file.data());
    record.SetDestRect(place);
    record.SetCropRect(place);
    TGObject photo(TGObjectType::bits);
    photo.SetImageData(record);
    photo.SetPenPattern(kNonePat());
    return photo;
}

using Content = TGObject (*)(std::size_t number, const TGLine& line);

/// A file with this number of objects, saved by this program, and a long line whose handle stretches the
/// whole selection.
QString FileOf(long count, Content content)
{
    static const QTemporaryDir folder;
    static std::map<std::pair<long, Content>, QString> files;
    // A new entry starts as an empty path, which marks a file still to be made. The reference
    // remains valid because a map does not move its entries.
    QString& path = files[{count, content}];
    if (!path.isEmpty())
        return path;
    // The new entry is already counted, so the names start with 1 and none occurs twice.
    path = folder.filePath(u"%1.tx10"_qs.arg(files.size()));
    TGDB db;
    db.SetDrawingSize({kPageSide, kPageSide});
    std::size_t number = 0;
    for (const TGLine& each : Lines(std::size_t(count), kPageSide))
        db.CurrentList().Append(&db, content(number++, each));
    // Must stay the last object, since Desk::LongLine looks for it there. It runs from 20 to 80
    // percent of the page in both directions.
    TGObject line(TGObjectType::line);
    line.SetLine({{kPageSide * 0.2, kPageSide * 0.2}, {kPageSide * 0.8, kPageSide * 0.8}});
    db.CurrentList().Append(&db, line);
    WriteFileWithXTNLTranslator(TessagramTranslator(), &db, QUrl::fromLocalFile(path), nullptr);
    return path;
}

// Reads the second number of statm, the resident pages: 50,000 pages of 4,096 bytes are 204.8 MB.
// If the file cannot be read, the result is 0.
double MegabytesInUse()
{
    std::ifstream sizes("/proc/self/statm");
    double whole = 0, resident = 0; // pages
    sizes >> whole >> resident;
    return resident * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// The drawing in a window of typical size that shows all of it.
class Desk
{
public:
    // AsSaved keeps the view that was stored in the file; All fits the whole drawing into the
    // window.
    enum class View { All, AsSaved };

    // If the file does not exist yet, FileOf builds it here, which takes long. Callers that time
    // the constructor must have asked for the file before.
    Desk(long count, Content content, View view = View::All)
        : mDocument(dynamic_cast<TGDrawingDocument*>(OpenDocument(FileOf(count, content))))
    {
        mDocument->drawingWindowController()->resize(1500, 950);
        Finish();
        if (view == View::All)
            Do(cmdReduceToFitDrawing);
    }

    /// Waits until everything is painted, piece by piece as on the screen, and the bars have read their
    /// values.
    void Finish()
    {
        // Events come first because they may make more of the canvas stale. The loop repeats until
        // a repaint leaves nothing stale, and runs at least once.
        do {
            QCoreApplication::processEvents();
            Canvas().repaint();
        } while (!Canvas().stale().isEmpty());
    }
    /// Returns false if the command is not available.
    bool Do(qint64 command)
    {
        // The result is kept until the painting is finished, so a refused command also returns
        // with a settled window.
        const bool isDone = PerformCommand(command, mDocument.get());
        Finish();
        return isDone;
    }
    void TurnWheel(int notches)
    {
        // Qt reports 120 for one notch of a usual wheel. Together with the Control key, the turn
        // zooms.
        constexpr int kNotch = 120;
        const QPointF middle = QRectF(Canvas().rect()).center();
        QWheelEvent turn(middle, Canvas().mapToGlobal(middle), {}, {0, notches * kNotch}, Qt::NoButton,
                         Qt::ControlModifier, Qt::NoScrollPhase, false);
        // Sent directly, not posted, so the canvas has handled the event when Finish starts, and
        // the event may live on the stack.
        QCoreApplication::sendEvent(&Canvas(), &turn);
        Finish();
    }
    /// Zooms in until the object fills the window, or only the given share of it around its center.
    void LookAt(long place, double share = 1)
    {
        // The rectangle is made from its center and half its size: an object 200 wide with a share
        // of 0.1 passes 10 and shows a width of 20.
        const TGRect bounds = mDocument->DB()->CurrentList()[place].Bounds();
        mDocument->zoomToFitRect(
            TGRect(bounds.MidPt(), bounds.Width() * share / 2, bounds.Height() * share / 2));
        Finish();
    }
    TGLine LongLine() const { return mDocument->DB()->CurrentList().LastObject()->Line(); }
    void SelectOne() { mDocument->DB()->CurrentList()[0].SetSelected(true); }
    QPointF At(const TGPoint& point) const { return Canvas().fromDrawing(point); }
    // The place is in canvas coordinates, as At returns them; the event needs global ones.
    void Mouse(Platform::Event::Type type, const QPointF& place)
    {
        Platform::Event event;
        event.type = type;
        event.clickCount = 1;
        event.devicePoint = Canvas().mapToGlobal(place);
        if (type == Platform::Event::Type::LeftMouseDown) { // outside the canvas it would scroll
            QCursor::setPos(event.devicePoint.toPoint());
            Finish(); // a move event without a button would end the drag
        }
        Canvas().route(event);
        Finish();
    }

    // With equal points there is no move between press and release, which makes it a click.
    void Drag(const QPointF& from, const QPointF& to)
    {
        Mouse(Platform::Event::Type::LeftMouseDown, from);
        if (from != to)
            Mouse(Platform::Event::Type::LeftMouseDragged, to);
        Mouse(Platform::Event::Type::LeftMouseUp, to);
    }

    void Repaint()
    {
        Canvas().invalDrawing();
        Finish();
    }
    QByteArray PDF() const { return WritePDF(mDocument->DB()); }
    void Scroll(double pixels)
    {
        mDocument->drawingWindowController()->drawingScrollView()->scrollBy({0, pixels});
        Finish();
    }

private:
    TGDrawingCanvas& Canvas() const { return *mDocument->drawingWindowController()->drawingCanvas(); }

    std::unique_ptr<TGDrawingDocument> mDocument;
};

void Open(benchmark::State& state, Content content)
{
    // Makes the file before the loop, so that building and saving the drawing is not counted as
    // opening it.
    FileOf(state.range(0), content);
    for (auto _ : state) {
        // The optional allows the window to be closed at a chosen moment, while the timer is
        // paused. The measured time includes fitting the drawing into the window.
        std::optional<Desk> desk(std::in_place, state.range(0), content);
        state.PauseTiming();
        desk.reset();
        state.ResumeTiming();
    }
}

/// Opens a drawing that was saved while one object filled the window.
void OpenAtOne(benchmark::State& state, Content content)
{
    {
        // The inner block closes this window before the loop opens the same file again.
        Desk desk(state.range(0), content);
        desk.LookAt(0);
        desk.SelectOne();
        desk.Do(cmdNudgeRight);
        desk.Do(cmdSave);
    }
    for (auto _ : state) {
        std::optional<Desk> desk(std::in_place, state.range(0), content, Desk::View::AsSaved);
        state.PauseTiming();
        // Read while the drawing is still open, as closing it may release memory.
        state.counters["MB"] = MegabytesInUse();
        desk.reset();
        state.ResumeTiming();
    }
}

/// Zooms in so far that photos need all their pixels.
void LookAtEach(benchmark::State& state, Content content)
{
    Desk desk(state.range(0), content);
    double most = 0;
    for (auto _ : state)
        for (long place = 0; place < state.range(0); ++place) {
            desk.LookAt(place, 0.1);
            most = std::max(most, MegabytesInUse());
        }
    state.counters["MB"] = most;
}

/// Zooms in and out in turn, by one notch.
void Wheel(benchmark::State& state, Content content)
{
    Desk desk(state.range(0), content);
    int notches = 1;
    // Passes the current direction and stores its opposite: 1, -1, 1 and so on. After every second
    // turn the zoom has been changed back, so it does not drift away.
    for (auto _ : state)
        desk.TurnWheel(std::exchange(notches, -notches));
}

void Pan(benchmark::State& state, Content content)
{
    Desk desk(state.range(0), content);
    // A fitted drawing is visible as a whole; one notch closer leaves something to scroll.
    desk.TurnWheel(1);
    int pixels = 40;
    for (auto _ : state)
        desk.Scroll(std::exchange(pixels, -pixels));
}

void Repaint(benchmark::State& state, Content content)
{
    Desk desk(state.range(0), content);
    for (auto _ : state)
        desk.Repaint();
}

/// Executes some commands to prepare, then measures `command` repeatedly. Each time, `back` reverses it.
void Measure(benchmark::State& state, Content content, std::initializer_list<qint64> before, qint64 command,
             qint64 back)
{
    // The results of the preparing commands are not checked, but a refusal of the measured command
    // or of its reverse ends the benchmark with an error.
    Desk desk(state.range(0), content);
    for (const qint64 each : before)
        desk.Do(each);
    for (auto _ : state) {
        bool isDone = desk.Do(command);
        state.PauseTiming();
        // Runs while the timer is paused, and brings back the state that the next pass starts
        // from.
        isDone &= desk.Do(back);
        state.ResumeTiming();
        if (!isDone)
            return state.SkipWithError("A command was refused.");
    }
    state.counters["MB"] = MegabytesInUse();
}

void Fit(benchmark::State& state, Content content)
{
    // Starts from normal size, so that each pass really has to change the view.
    Measure(state, content, {cmdNormalSize}, cmdReduceToFitDrawing, cmdNormalSize);
}

void SelectAll(benchmark::State& state, Content content)
{
    Measure(state, content, {}, cmdSelectAll, cmdDeselectAll);
}

void Move(benchmark::State& state, Content content)
{
    // Undo takes the objects back, so they do not wander off over the passes.
    Measure(state, content, {cmdSelectAll}, cmdNudgeRight, cmdUndo);
}

void Undo(benchmark::State& state, Content content)
{
    // The preparation ends with a move that is done, and Redo does it again for the next pass.
    Measure(state, content, {cmdSelectAll, cmdNudgeRight}, cmdUndo, cmdRedo);
}

void Redo(benchmark::State& state, Content content)
{
    // The preparation ends with a move that is undone, so there is something to redo.
    Measure(state, content, {cmdSelectAll, cmdNudgeRight, cmdUndo}, cmdRedo, cmdUndo);
}

/// Saves after one object has changed.
void Save(benchmark::State& state, Content content)
{
    Desk desk(state.range(0), content);
    desk.SelectOne();
    for (auto _ : state) {
        state.PauseTiming();
        desk.Do(cmdNudgeRight);
        state.ResumeTiming();
        if (!desk.Do(cmdSave))
            return state.SkipWithError("It was not saved.");
    }
    state.counters["MB"] = MegabytesInUse();
}

void MakePDF(benchmark::State& state, Content content)
{
    const Desk desk(state.range(0), content);
    for (auto _ : state)
        benchmark::DoNotOptimize(desk.PDF());
    state.counters["MB"] = MegabytesInUse();
}

/// One step of a gesture with all objects selected, from the pointer's new position to the painted feedback.
void Step(benchmark::State& state, Content content, bool byHandle)
{
    using Type = Platform::Event::Type;
    Desk desk(state.range(0), content);
    desk.Do(cmdSelectAll);
    const QPointF start = desk.At(byHandle ? desk.LongLine().p2 : desk.LongLine().MidPt());
    desk.Mouse(Type::LeftMouseDown, start);
    int step = 0;
    const auto drag = [&] {
        ++step;
        // The offset stays between 30 and 89 across and between 30 and 79 down, so the pointer
        // keeps away from the start and moves at every step. Step 10 gives (40, 40).
        desk.Mouse(Type::LeftMouseDragged, start + QPointF(30 + step * 7 % 60, 30 + step * 11 % 50));
    };
    drag(); // the first one prepares the others
    for (auto _ : state)
        drag();
    // Without an open session, the steps would have timed mere pointer moves.
    if (!TGDrawingToolBase::toolInSession())
        state.SkipWithError("Nothing was dragged.");
    TGDrawingToolBase::cancelToolInSession();
}

void DragStep(benchmark::State& state, Content content)
{
    Step(state, content, false);
}

void StretchStep(benchmark::State& state, Content content)
{
    Step(state, content, true);
}

// The places are canvas pixels. It ends with the selection tool, so later acts do not draw by
// accident.
void DrawLine(Desk& desk)
{
    SetCurrentTool(TGPickboard::GetToolByToolID(lineToolID));
    desk.Drag({300, 300}, {600, 500});
    SetCurrentTool(TGPickboard::GetToolByToolID(selectionToolID));
}

// Plain function pointers, so the lambdas in the table must not capture anything.
struct EverydayAct
{
    const char* name;
    void (*before)(Desk&); ///< not measured
    void (*act)(Desk&);
};

// The untimed part gives each act something to do: Hover starts from another place, and UndoLine
// and Save get a freshly drawn line.
const EverydayAct kEverydayActs[] = {
    {"Hover",
     [](Desk& desk) {
         desk.Mouse(Platform::Event::Type::MouseMoved, {300, 300});
     },
     [](Desk& desk) {
         desk.Mouse(Platform::Event::Type::MouseMoved, {400, 400});
     }},
    {"Click", [](Desk&) {},
     [](Desk& desk) { desk.Drag(desk.At(desk.LongLine().MidPt()), desk.At(desk.LongLine().MidPt())); }},
    {"DrawLine", [](Desk&) {}, DrawLine},
    {"UndoLine", DrawLine, [](Desk& desk) { desk.Do(cmdUndo); }},
    {"Save", DrawLine, [](Desk& desk) { desk.Do(cmdSave); }},
};

/// The argument is the number of times that all objects were moved before. Undo keeps copies of them.
void DoAfterMoves(benchmark::State& state, const EverydayAct& each)
{
    // The number of objects is fixed here, since the argument is used for the moves.
    Desk desk(50'000, Shape);
    desk.Do(cmdSelectAll);
    // Moves to the right and left in turn, so after an even number such as 100 the objects are
    // back in place and only the undo history has grown.
    for (long move = 0; move < state.range(0); ++move)
        desk.Do(move % 2 == 0 ? cmdNudgeRight : cmdNudgeLeft);
    desk.Do(cmdDeselectAll);
    for (auto _ : state) {
        state.PauseTiming();
        each.before(desk);
        state.ResumeTiming();
        each.act(desk);
    }
}

using Action = void (*)(benchmark::State& state, Content content);

// Registers every action with every count under names such as "Small/Open"; three counts and
// eleven actions give 33 benchmarks. The four iterations are an even number, so Wheel and Pan end
// where they began.
void Register(const char* drawing, Content content, std::initializer_list<long> counts,
              std::initializer_list<std::pair<const char*, Action>> actions)
{
    for (const auto& [name, action] : actions)
        for (const long count : counts)
            benchmark::RegisterBenchmark((std::string(drawing) + '/' + name).c_str(), action, content)
                ->Arg(count)
                ->Iterations(4)
                ->Unit(benchmark::kMillisecond);
}

} // namespace

int main(int argc, char** argv)
{
    // The actions that suit any content; drawings for which only a few matter get their own short
    // list below.
    const std::initializer_list<std::pair<const char*, Action>> all = {
        {"Open", Open},
        {"Wheel", Wheel},
        {"Pan", Pan},
        {"Fit", Fit},
        {"SelectAll", SelectAll},
        {"Move", Move},
        {"Undo", Undo},
        {"Redo", Redo},
        {"DragStep", DragStep},
        {"StretchStep", StretchStep},
        {"Save", Save},
    };
    Register("Small", Shape, {10'000, 100'000, 1'000'000}, all);
    Register("Large", LargeShape, {100'000}, all);
    Register("Texts", Text, {20'000}, all);
    Register("Symbols", Symbol, {100'000}, {{"Wheel", Wheel}, {"Repaint", Repaint}});
    Register("Gradients", WithGradient, {10'000}, {{"Wheel", Wheel}, {"Repaint", Repaint}});
    Register("Shadows", WithShadow, {10'000}, {{"Repaint", Repaint}, {"MakePDF", MakePDF}, {"Save", Save}});
    Register("Dimensions", Dimension, {10'000}, all);
    // The argument is the number of photos: 20 fill two rows of the page.
    Register("Photos", Photo, {20},
             {{"Open", Open},
              {"OpenAtOne", OpenAtOne},
              {"LookAtEach", LookAtEach},
              {"Save", Save},
              {"MakePDF", MakePDF}});
    for (const EverydayAct& each : kEverydayActs)
        benchmark::RegisterBenchmark((std::string("AfterMoves/") + each.name).c_str(), DoAfterMoves, each)
            ->Arg(0)
            ->Arg(100)
            ->Iterations(20)
            ->Unit(benchmark::kMillisecond);
    // Comes last, as the benchmarks must be registered before they are run.
    RunInWholeProgram(argc, argv);
}
