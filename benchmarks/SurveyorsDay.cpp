#include "Harness/EventPlayer.h"
#include "Platform/UndoManager.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/DocumentFiles.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Inspectors/Layers/TGLayerViewController.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawObjects.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "WholeProgram.h"

#include <QAbstractButton>
#include <QElapsedTimer>
#include <QRegularExpression>
#include <QUrl>

#include <cmath>
#include <cstdio>
#include <ctime>
#include <optional>

// A surveyor's day in drawings of 1,000 and of 1,000,000 objects: what each everyday act costs until the
// program waits for input again, and what it does on its own soon after. Both drawings look the same in the
// window, so whatever differs is paid for objects that nobody sees.
//
// In milliseconds: the longest and the mean of the act's events, then the processor time of what follows.
// --benchmark_filter chooses acts by name.

namespace {

constexpr TGPoint kSheet{3370, 2384}; ///< points; a large sheet
constexpr double kPitch = 2.8;        ///< from one object to the next
constexpr double kZoom = 8;
constexpr const char* kLayers[] = {"Contours", "Buildings", "Fences", "Points", "Numbers",
                                   "Parcels",  "Trees",     "Pipes",  "Cables", "Notes"};

/// The site, cell after cell: contours, lines, points with their numbers, dashed pipes, hatched parcels and
/// trees, each kind on layers of its own.
class Survey
{
public:
    explicit Survey(TGPtr<TGDB> db) : mDB(db)
    {
        mDB->SetDrawingSize(kSheet);
        mDB->CurrentLayer()->SetName(QString::fromLatin1(kLayers[0]));
        for (size_t layer = 1; layer < std::size(kLayers); ++layer)
            mDB->AddLayer(QString::fromLatin1(kLayers[layer]));
        mTree.SetName(u"Tree"_qs);
        mTree.SetScale(1);
        TGObject crown(TGObjectType::oval);
        crown.SetDataRect(TGRect(TGPoint(), 1, 1));
        crown.SetLineWidth(0.1);
        mTree.List().Append(mDB, crown);
        TGObject trunk(TGObjectType::line);
        trunk.SetLine({{-1, 0}, {1, 0}});
        trunk.SetLineWidth(0.1);
        mTree.List().Append(mDB, trunk);
        mDB->AddSymbol(mTree);

        mLook.SetPenSize(0.1);
        mLook.SetPenPattern(kBlackPat());
        mLook.SetPenColor(kBlackColor());
        mLook.SetFillPattern(kNonePat());
        mDashed = mHatched = mLook;
        mDashed.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {0.5, 0.3})));
        TGObject group(TGObjectType::grp), line(TGObjectType::line);
        line.SetLine({{0, 0}, {0.4, 0.4}});
        line.SetLineWidth(0.05);
        group.GroupList().Append(nullptr, line);
        TGHatchRecord hatch(group);
        hatch.SetHatchType(TGHatchType::hatch);
        mHatched.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    }

    void Draw(long count)
    {
        const long inRow = long(std::ceil(std::sqrt(count * kSheet.h / kSheet.v)));
        for (long number = 0; number < count; ++number)
            DrawOne(number, TGPoint(number % inRow + 0.5, number / inRow + 0.5) * kPitch);
        mDB->ChangeCurrentLayer(mDB->FindLayer(u"Buildings"_qs));
    }

private:
    void Put(const char* layer, TGObject& object)
    {
        mDB->FindLayer(QString::fromLatin1(layer))->LayerList().Append(mDB, object);
    }
    void Polygon(const char* layer, std::vector<TGPoint> corners, const TGAttributeRec& look)
    {
        TGObject polygon(TGObjectType::poly);
        polygon.SetPolygonRef(TGPolygonRef(corners));
        polygon.SetClosed(corners.front() == corners.back());
        polygon.SetAttributes(look);
        Put(layer, polygon);
    }
    void Line(const char* layer, const TGPoint& from, const TGPoint& to, const TGAttributeRec& look)
    {
        TGObject line(TGObjectType::line);
        line.SetLine({from, to});
        line.SetAttributes(look);
        Put(layer, line);
    }
    void DrawOne(long number, const TGPoint& place)
    {
        const double turn = number * 0.7;
        const TGPoint along(std::cos(turn), std::sin(turn));
        switch (number % 20) {
        case 0:
        case 5:
        case 10:
        case 15: {
            std::vector<TGPoint> contour;
            for (int corner = 0; corner < 12; ++corner)
                contour.push_back(place + TGPoint(corner * 0.5, std::sin(corner * 0.5 + turn)));
            return Polygon("Contours", contour, mLook);
        }
        case 1:
        case 4:
        case 7:
            return Line("Buildings", place, place + along * 2, mLook);
        case 9:
        case 12:
        case 14:
            return Line("Fences", place, place + along * 2, mLook);
        case 2:
        case 8:
        case 13: {
            TGObject point(TGObjectType::oval);
            point.SetDataRect(TGRect(place, 0.3, 0.3));
            point.SetAttributes(mLook);
            return Put("Points", point);
        }
        case 3:
        case 11:
        case 16: {
            TGObject caption;
            CreateTextObject(QString::number(number), 1, false, false, 0, place, caption);
            return Put("Numbers", caption);
        }
        case 6:
            return Line("Pipes", place, place + along * 4, mDashed);
        case 17:
            return Line("Cables", place, place + along * 4, mDashed);
        case 18:
            return Polygon(
                "Parcels",
                {place, place + TGPoint(2, 0), place + TGPoint(2.4, 2), place + TGPoint(0, 2), place},
                mHatched);
        default: {
            TGObject tree(TGObjectType::user);
            tree.UserData().SetSymbolData(mTree);
            tree.SetSymbolPt(place);
            tree.SetSymHScale(1);
            tree.SetSymVScale(1);
            return Put("Trees", tree);
        }
        }
    }

    TGPtr<TGDB> mDB;
    TGSymbolDataRef mTree;
    TGAttributeRec mLook, mDashed, mHatched;
};

QString FileOf(long count)
{
    static const QTemporaryDir folder;
    const QString kept = qEnvironmentVariable("SURVEY_FOLDER", folder.path());
    const QString path = u"%1/%2.tx10"_qs.arg(kept).arg(count);
    if (QFile::exists(path))
        return path;
    TGDB db;
    Survey(&db).Draw(count);
    WriteFileWithXTNLTranslator(TessagramTranslator(), &db, QUrl::fromLocalFile(path), nullptr);
    return path;
}

double ThreadMilliseconds()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

class Day
{
public:
    explicit Day(long count) : mPath(FileOf(count)) {}

    void Work();

private:
    TGPtr<TGDB> DB() { return mDocument->DB(); }
    TGDrawingWindowController& Window() { return *mDocument->drawingWindowController(); }
    TGDrawingCanvas& Canvas() { return *Window().drawingCanvas(); }

    bool IsWanted(const char* act)
    {
        static const QRegularExpression wanted(QString::fromStdString(benchmark::GetBenchmarkFilter()));
        return QString::fromUtf8(act).contains(wanted);
    }
    /// Timers of the program are part of the work.
    double Settle()
    {
        const double start = ThreadMilliseconds();
        QEventLoop loop;
        QTimer::singleShot(400, &loop, &QEventLoop::quit);
        loop.exec();
        return ThreadMilliseconds() - start;
    }
    /// Each step is one event, or what belongs together.
    void Act(const char* name, const std::vector<std::function<void()>>& steps)
    {
        if (!IsWanted(name) && qstrcmp(name, "open") != 0)
            return;
        double longest = 0, sum = 0, waited = 0;
        for (const auto& step : steps) {
            QElapsedTimer timer;
            timer.start();
            const double start = ThreadMilliseconds();
            step();
            if (mDocument) {
                QCoreApplication::processEvents();
                if (mDocument)
                    Canvas().redrawNow();
            }
            const double took = ThreadMilliseconds() - start;
            waited = std::max(waited, double(timer.nsecsElapsed()) / 1e6);
            longest = std::max(longest, took);
            sum += took;
        }
        const double after = Settle();
        std::printf("%9.1f %9.1f %9.1f %9.1f  %s\n", waited, longest, sum / double(steps.size()), after,
                    name);
        std::fflush(stdout);
    }
    std::vector<std::function<void()>> Moves(QPointF from, QPointF to, int count = 30)
    {
        std::vector<std::function<void()>> steps;
        for (int step = 1; step <= count; ++step)
            steps.push_back([=, this] { mPlayer->Move(from + (to - from) * step / count).Run(); });
        return steps;
    }
    std::function<void()> Press(QPointF at)
    {
        return [=, this] { mPlayer->Press(at).Run(); };
    }
    std::function<void()> Release(QPointF at)
    {
        return [=, this] { mPlayer->Release(at).Run(); };
    }
    std::function<void()> Click(QPointF at)
    {
        return [=, this] { mPlayer->Click(at).Run(); };
    }
    std::function<void()> Tap(int key, const QString& text = {})
    {
        return [=, this] { mPlayer->KeyDown(key, text).KeyUp(key).Run(); };
    }
    std::function<void()> Command(qint64 command)
    {
        return [=, this] {
            if (!PerformCommand(command, mDocument))
                std::printf("refused: %lld\n", (long long)command);
        };
    }
    void Take(const TGToolID& tool)
    {
        SetCurrentTool(TGPickboard::GetToolByToolID(tool));
        QCoreApplication::processEvents();
    }
    void Take(const QString& tool)
    {
        for (const TGPickboardItemRef& item : TGPickboard::GlobalToolList()) {
            if (item->ToolName() == tool)
                return SetCurrentTool(item);
        }
        std::printf("no tool: %s\n", qPrintable(tool));
    }
    template <typename... Lists>
    static std::vector<std::function<void()>> Join(Lists... lists)
    {
        std::vector<std::function<void()>> all;
        (all.insert(all.end(), lists.begin(), lists.end()), ...);
        return all;
    }
    using Steps = std::vector<std::function<void()>>;

    /// Where an object of the layer lies in the window.
    QPointF PlaceOf(const char* layer, unsigned long index)
    {
        const TGObjectList list = DB()->FindLayer(QString::fromLatin1(layer))->LayerList();
        return Canvas().fromDrawing(list[index].Line().p1);
    }

    QString mPath;
    TGDrawingDocument* mDocument = nullptr;
    std::optional<EventPlayer> mPlayer;
};

void Day::Work()
{
    Act("open", {[&] { mDocument = dynamic_cast<TGDrawingDocument*>(OpenDocument(mPath)); }});
    Window().resize(1200, 760);
    Window().showView({0, 0}, kZoom);
    Window().activateWindow();
    Canvas().setFocus();
    mPlayer.emplace(Canvas());
    if (qEnvironmentVariable("ONE_CORE") == u"open")
        gManyObjects = 20'000;
    Settle();
    const QPointF a(150, 150), b(600, 400);

    Take(selectionToolID);
    Act("hover with the arrow", Moves(a, b));
    Take(lineToolID);
    Act("hover with the line tool", Moves(a, b));
    Act("draw a line", Join(Steps{Press(a)}, Moves(a, b), Steps{Release(b)}));
    Act("undo the line", {Command(cmdUndo)});
    Act("redo the line", {Command(cmdRedo)});
    Act("undo the line again", {Command(cmdUndo)});
    Act("draw a line, type its length", {Click(a), [&] { mPlayer->Move(b).Run(); }, Tap(Qt::Key_Tab),
                                         Tap(Qt::Key_5, u"5"_qs), Tap(Qt::Key_Return), Click(b),
                                         [&] {
                                             if (TGDrawingToolBase::toolInSession())
                                                 std::printf("still in entry\n");
                                         }});
    Act("undo the typed line", {Command(cmdUndo)});
    for (const char* tool : {"Line, Fixed Length", "Fillet and Trim", "Measure"}) {
        Take(QString::fromLatin1(tool));
        Act(qPrintable(u"hover with "_qs + CurrentTool()->ToolName()), Moves(a, b));
        Tap(Qt::Key_Escape)();
    }
    Take(selectionToolID);
    const TGObjectList buildings = DB()->FindLayer(u"Buildings"_qs)->LayerList();
    unsigned long chosen = 0;
    while (!QRectF(250, 150, 300, 250).contains(Canvas().fromDrawing(buildings[chosen].Line().p1)))
        ++chosen;
    const TGLine line = buildings[chosen].Line();
    const QPointF middle = Canvas().fromDrawing((line.p1 + line.p2) / 2), end = Canvas().fromDrawing(line.p2);
    Act("select one", {Click(middle)});
    std::printf("selected %lu\n", DB()->CountSelected());
    Act("change its pen", {[&] { doLineWeightMenu(DB(), cmdLineWt + 3); }});
    Act("undo the pen", {Command(cmdUndo)});
    Act("nudge it", {Command(cmdNudgeRight)});
    Act("undo the nudge", {Command(cmdUndo)});
    const QPointF shift(40, 30);
    Act("drag it", Join(Steps{Press(middle)}, Moves(middle, middle + shift), Steps{Release(middle + shift)}));
    Act("undo the drag", {Command(cmdUndo)});
    Act("stretch it", Join(Steps{Press(end)}, Moves(end, end + shift), Steps{Release(end + shift)}));
    Act("undo the stretch", {Command(cmdUndo)});
    Act("delete it", {Tap(Qt::Key_Delete)});
    Act("undo the deletion", {Command(cmdUndo)});
    Act("copy and paste", {Command(cmdCopy), Command(cmdPaste)});
    Act("undo the paste", {Command(cmdUndo)});
    Act("deselect", {Command(cmdDeselectAll)});
    Act("frame some",
        Join(Steps{Press({200, 200})}, Moves({200, 200}, {290, 290}), Steps{Release({290, 290})}));
    std::printf("selected %lu\n", DB()->CountSelected());
    Act("move to another layer", {[&] { DB()->MoveSelectionToLayer(2); }});
    Act("undo the other layer", {Command(cmdUndo)});
    Act("deselect them", {Command(cmdDeselectAll)});

    const std::pair<const char*, QString> panes[] = {{"symbols", TGAssignedUUID::symbolTabID},
                                                     {"references", TGAssignedUUID::referencesTabID},
                                                     {"document", TGAssignedUUID::documentTabID},
                                                     {"layers", TGAssignedUUID::layerTabID},
                                                     {"attributes", TGAssignedUUID::objectTabID}};
    for (const auto& [name, tab] : panes) {
        Act(qPrintable(u"open the pane: %1"_qs.arg(name)), {[&] { Window().selectInspectorTab(tab); }});
        Act(qPrintable(u"select one beside %1"_qs.arg(name)), {Click(middle)});
        Act(qPrintable(u"nudge one beside %1"_qs.arg(name)), {Command(cmdNudgeRight)});
        Act(qPrintable(u"undo beside %1"_qs.arg(name)), {Command(cmdUndo)});
        Act(qPrintable(u"deselect beside %1"_qs.arg(name)), {Command(cmdDeselectAll)});
    }

    std::shared_ptr<TGLayer> layer;
    Window().selectInspectorTab(TGAssignedUUID::layerTabID);
    Settle();
    Act("add a layer", {[&] { Window().findChild<QAbstractButton*>("newLayer")->click(); }});
    std::printf("layers %lu\n", DB()->LayerCount());
    Act("rename a layer", {[&] {
            DB()->CurrentLayer()->SetName(u"New"_qs);
            AnnounceLayerChange(*DB());
        }});
    layer = DB()->FindLayer(u"Points"_qs);
    Act("hide a layer", {[&] { SetLayerLooks(*DB(), {layer}, LayerLook::hidden); }});
    Act("show a layer", {[&] { SetLayerLooks(*DB(), {layer}, LayerLook::shown); }});
    Act("change the current layer", {[&] { DB()->ChangeCurrentLayer(DB()->FindLayer(u"Buildings"_qs)); }});

    Act("pan with the space bar",
        Join(Steps{[&] { mPlayer->Move(b).KeyDown(Qt::Key_Space, u" "_qs).Run(); }, Press(b)},
             Moves(b, a, 15), Steps{Release(a), [&] { mPlayer->KeyUp(Qt::Key_Space).Run(); }}));
    const auto wheel = [&](double notches) {
        return
            [=, this] { mPlayer->KeyDown(Qt::Key_Control).Wheel(a, notches).KeyUp(Qt::Key_Control).Run(); };
    };
    Act("zoom by the wheel", {wheel(1), wheel(1), wheel(-1), wheel(-1)});
    Window().showView({0, 0}, kZoom);
    Settle();

    Take(advancedTextToolID);
    Act("write a text", {[&] {
            mPlayer->Click(b).Type(u"abcdef"_qs);
            mPlayer->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return);
            mPlayer->KeyUp(Qt::Key_Control).Run();
        }});
    Take(selectionToolID);
    Act("undo the text", {Command(cmdUndo)});

    Window().showView({0, 0}, 0.25);
    Settle();
    Act("see all: hover with the arrow", Moves(a, b));
    Take(lineToolID);
    Act("see all: hover with the line tool", Moves(a, b));
    Act("see all: draw a line", Join(Steps{Press(a)}, Moves(a, b), Steps{Release(b)}));
    Act("see all: undo the line", {Command(cmdUndo)});
    Take(selectionToolID);
    Act("see all: select one", {Click(a)});
    Act("see all: nudge one", {Command(cmdNudgeRight)});
    Act("see all: undo", {Command(cmdUndo)});
    Act("see all: deselect", {Command(cmdDeselectAll)});
    Act("see all: zoom by the wheel", {wheel(1), wheel(-1)});
    Window().showView({0, 0}, kZoom);
    Settle();

    Act("save", {Command(cmdSave)});
    Act("nudge after saving", {Click(middle), Command(cmdNudgeRight)});
    Act("save one change", {Command(cmdSave)});
    Act("undo after saving", {Command(cmdUndo)});
    Act("print to PDF", {[&] { WritePDF(DB()); }});
    Act("five seconds of rest", {[&] {
            for (int times = 0; times < 12; ++times)
                Settle();
        }});
    Act("close", {[&] {
            mPlayer.reset();
            delete std::exchange(mDocument, nullptr);
        }});
}

void WorkThere()
{
    if (qEnvironmentVariableIsSet("ONE_CORE"))
        gManyObjects = ~0UL;
    for (const long count : {1'000L, 1'000'000L}) {
        if (qEnvironmentVariableIsSet("SURVEY_COUNT") &&
            qEnvironmentVariableIntValue("SURVEY_COUNT") != count)
            continue;
        std::printf("%ld objects\n     wall   longest      mean     after\n", count);
        Day(count).Work();
    }
}

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv, WorkThere);
}
