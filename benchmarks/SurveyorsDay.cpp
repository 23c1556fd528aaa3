/*
 * Plays common drawing actions in the running program and prints how long each takes, first with
 * 1,000 objects and then with 1,000,000. Survey fills a drawing, FileOf writes it to a temporary
 * file, and the constructor of Day opens that file and looks for a line to click. Work then goes
 * through the groups of actions, where Act applies the filter and Measure does the timing. The
 * calls between the actions set up the tool, selection and view that later actions need, so they
 * run even if the filter skips their neighbors.
 */
#include "Harness/EventPlayer.h"
#include "Platform/UndoManager.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Inspectors/Layers/TGLayerViewController.h"
#include "Tessagram/Inspectors/TGAssignedUUID.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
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

// Common actions in a drawing of 1,000 objects and in one of 1,000,000. Both look the same in the window, so
// any difference is caused by objects that are not visible.
//
// All times are in milliseconds: the longest wait for an event until everything is painted, then the
// processor time of the slowest event, of the average event, and of the program's own work shortly after.
// --benchmark_filter selects actions by name. Each action starts with the drawing as it was opened.

namespace {

constexpr TGPoint kSheet{3370, 2384}; ///< in points; large paper
constexpr double kPitch = 2.8;        ///< distance between objects
constexpr double kZoom = 8;
constexpr const char* kLayers[] = {"Contours", "Buildings", "Fences", "Points", "Numbers",
                                   "Parcels",  "Trees",     "Pipes",  "Cables", "Notes"};

/// The survey of a site, one object per cell: contours, lines, points with their numbers, dashed pipes,
/// hatched parcels and trees, each kind on its own layers.
class Survey
{
public:
    explicit Survey(TGPtr<TGDB> db) : mDB(db)
    {
        mDB->SetDrawingSize(kSheet);
        // The layer that the drawing already has becomes the first one, so the loop starts at 1.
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
        // The copies must be made after the common attributes are set. From here on they differ
        // only in their dash or hatch.
        mDashed = mHatched = mLook;
        mDashed.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {0.5, 0.3})));
        TGObject group(TGObjectType::grp), line(TGObjectType::line);
        line.SetLine({{0, 0}, {0.4, 0.4}});
        line.SetLineWidth(0.05);
        // The group is not part of the drawing, so no drawing is passed for its line.
        group.GroupList().Append(nullptr, line);
        TGHatchRecord hatch(group);
        hatch.SetHatchType(TGHatchType::hatch);
        mHatched.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    }

    void Draw(long count)
    {
        // Gives the grid the proportions of the sheet. For 1,000,000 objects this is 1189 in a row
        // and 842 rows, or about 3329 by 2358 points, which just fits. For 1,000 it is 38 in a
        // row, with the same pitch.
        const long inRow = long(std::ceil(std::sqrt(count * kSheet.h / kSheet.v)));
        // Adding 0.5 places each object at the middle of its cell, so number 0 is at (1.4, 1.4).
        // The row comes from an integer division, which must happen before the 0.5 is added.
        for (long number = 0; number < count; ++number)
            DrawOne(number, TGPoint(number % inRow + 0.5, number / inRow + 0.5) * kPitch);
        mDB->ChangeCurrentLayer(mDB->FindLayer(u"Buildings"_qs));
    }

private:
    void Put(const char* layer, TGObject& object)
    {
        // The result is used without a check, so `layer` must be one of kLayers.
        mDB->FindLayer(QString::fromLatin1(layer))->LayerList().Append(mDB, object);
    }
    void Polygon(const char* layer, std::vector<TGPoint> corners, const TGAttributeRec& look)
    {
        TGObject polygon(TGObjectType::poly);
        polygon.SetPolygonRef(TGPolygonRef(corners));
        // A parcel repeats its first corner at the end and is closed. A contour ends 5.5 to the
        // right of its start and stays open.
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
        // In radians, so neighboring lines point in clearly different directions.
        const double turn = number * 0.7;
        const TGPoint along(std::cos(turn), std::sin(turn));
        // The kinds repeat after 20 objects: 4 contours, 3 each of buildings, fences, points and
        // numbers, and one each of pipes, cables, parcels and trees. Nothing is put on the Notes
        // layer.
        switch (number % 20) {
        case 0:
        case 5:
        case 10:
        case 15: {
            std::vector<TGPoint> contour;
            // A contour is about twice as long as a cell is wide, so it reaches across its
            // neighbors.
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
        // Only number 19 of each 20 arrives here. A new kind needs a case of its own, or it
        // becomes a tree.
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
    // Static, so that the folder and its files remain until the program ends. Day opens the file
    // only after this function has returned.
    static const QTemporaryDir folder;
    const QString path = folder.filePath(u"%1.tx10"_qs.arg(count));
    TGDB db;
    Survey(&db).Draw(count);
    WriteFileWithXTNLTranslator(TessagramTranslator(), &db, QUrl::fromLocalFile(path), nullptr);
    return path;
}

// Returns the time that the calling thread has spent on the processor. Waiting and the work of
// other threads are not included, and only the difference between two calls is meaningful.
double ProcessorMilliseconds()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

class Day
{
public:
    explicit Day(long count);

    // Save must come last because it also closes the document, which all other steps use.
    void Work()
    {
        Draw();
        ChangeObjects();
        UsePanes();
        ChangeLayers();
        LookAround();
        Save();
    }

private:
    /// Each step is one event, or several that belong together.
    using Steps = std::vector<std::function<void()>>;

    void Draw();
    void ChangeObjects();
    void UsePanes();
    void ChangeLayers();
    void LookAround();
    void Save();

    TGPtr<TGDB> DB() { return mDocument->DB(); }
    TGDrawingWindowController& Window() { return *mDocument->drawingWindowController(); }
    TGDrawingCanvas& Canvas() { return *Window().drawingCanvas(); }
    std::shared_ptr<TGLayer> Layer(const char* name) { return DB()->FindLayer(QString::fromLatin1(name)); }

    static bool IsWanted(const QString& act)
    {
        // The filter is read once, at the first action. It may match any part of a name: "nudge"
        // selects both "nudge it" and "nudge one beside layers".
        static const QRegularExpression wanted(QString::fromStdString(benchmark::GetBenchmarkFilter()));
        return act.contains(wanted);
    }
    static void Settle()
    {
        QEventLoop loop;
        QTimer::singleShot(400, &loop, &QEventLoop::quit); // the program's own timers are shorter
        loop.exec();
    }
    void Measure(const QString& name, const Steps& steps);
    /// Measures the steps and, if they changed the drawing, also Undo.
    void Act(const QString& name, const Steps& steps)
    {
        if (!IsWanted(name))
            return;
        // Comparing the place before and after shows whether the steps left something to undo. If
        // not, there is no second row.
        const quint64 before = mDocument->UndoManager()->Place();
        Measure(name, steps);
        if (mDocument->UndoManager()->Place() != before)
            Measure(name + u", undone"_qs, {Command(cmdUndo)});
    }
    void SelectLine()
    {
        // Clicks only if nothing is selected, so the actions that follow have a selection whether
        // or not the filter skipped the one that makes it.
        if (DB()->CountSelected() == 0)
            Click(mMiddle)();
    }
    void Take(const TGPickboardItemRef& tool)
    {
        SetCurrentTool(tool);
        // Lets the delayed work of changing the tool finish, so that it does not count for the
        // next action.
        Settle();
    }
    void Take(const TGToolID& tool) { Take(TGPickboard::GetToolByToolID(tool)); }

    Steps Moves(QPointF from, QPointF to)
    {
        constexpr int kMoves = 30;
        Steps steps;
        // Move 1 is already a thirtieth of the way along and move 30 is exactly at `to`. From
        // kFrom to kTo, each one advances by 15 horizontally. The steps capture copies, since they
        // run after this function has returned.
        for (int move = 1; move <= kMoves; ++move)
            steps.push_back([=, this] { mPlayer->Move(from + (to - from) * move / kMoves).Run(); });
        return steps;
    }
    Steps Drag(QPointF from, QPointF to)
    {
        Steps steps = Moves(from, to);
        // With the press and the release, a drag has 32 steps, and its mean is taken over all of
        // them.
        steps.insert(steps.begin(), [=, this] { mPlayer->Move(from).Press(from).Run(); });
        steps.push_back([=, this] { mPlayer->Release(to).Run(); });
        return steps;
    }
    std::function<void()> Click(QPointF at)
    {
        return [=, this] { mPlayer->Click(at).Run(); };
    }
    std::function<void()> Command(qint64 command)
    {
        return [=, this] {
            // This appears before Measure prints the row of the action, hence "the next one".
            if (!PerformCommand(command, mDocument))
                std::printf("The next one was refused.\n");
        };
    }
    std::function<void()> Wheel(double notches)
    {
        return [=, this] {
            // The key is pressed and released within the step, so Control does not stay down for
            // later actions.
            mPlayer->KeyDown(Qt::Key_Control).Wheel(kFrom, notches).KeyUp(Qt::Key_Control).Run();
        };
    }

    static constexpr QPointF kFrom{150, 150}, kTo{600, 400}; ///< positions in the window

    // Set by the first measured step and deleted in Save. The functions that reach the window or
    // the drawing may be used only in between.
    TGDrawingDocument* mDocument = nullptr;
    // Optional because it needs the canvas, which exists only after the document was opened.
    std::optional<EventPlayer> mPlayer;
    QPointF mMiddle, mEnd; ///< positions on a line in the window
};

Day::Day(long count)
{
    const QString path = FileOf(count);
    std::printf("%ld objects\n   waited   slowest      mean     after\n", count);
    // Opening is measured directly and not through Act, since everything else needs the document
    // even if the filter excludes this name.
    Measure(u"open"_qs, {[&] { mDocument = dynamic_cast<TGDrawingDocument*>(OpenDocument(path)); }});
    Window().resize(1200, 760);
    // The size and the view must be set before the loop below, which converts places in the
    // drawing to positions in the window.
    Window().showView({0, 0}, kZoom);
    Window().activateWindow();
    Canvas().setFocus();
    mPlayer.emplace(Canvas());
    Settle();
    // Looks for a line whose middle is 250 to 550 from the left and 150 to 400 from the top. Both
    // positions are set before the check, so they belong to the same line.
    for (const TGObject& object : Layer("Buildings")->LayerList()) {
        const TGLine line = object.Line();
        mMiddle = Canvas().fromDrawing((line.p1 + line.p2) / 2);
        mEnd = Canvas().fromDrawing(line.p2);
        if (QRectF(250, 150, 300, 250).contains(mMiddle))
            break;
    }
}

void Day::Measure(const QString& name, const Steps& steps)
{
    double waited = 0, slowest = 0, sum = 0;
    // There must be at least one step, as the mean divides by their number. If three steps take 2,
    // 8 and 5 ms of processor time, the slowest is 8 and the mean is 5.
    for (const auto& step : steps) {
        QElapsedTimer timer;
        timer.start();
        const double start = ProcessorMilliseconds();
        step();
        QCoreApplication::processEvents();
        // Painting has to happen before the clocks are read. Otherwise its cost would fall into
        // the next step or into the time after the action.
        Canvas().redrawNow();
        const double took = ProcessorMilliseconds() - start;
        waited = std::max(waited, double(timer.nsecsElapsed()) / 1e6);
        slowest = std::max(slowest, took);
        sum += took;
    }
    // Settle lasts 400 ms, but idle waiting takes no processor time, so the last column shows only
    // what the program still did.
    const double start = ProcessorMilliseconds();
    Settle();
    std::printf("%9.1f %9.1f %9.1f %9.1f  %s\n", waited, slowest, sum / double(steps.size()),
                ProcessorMilliseconds() - start, qPrintable(name));
    // Shows each row at once, which matters when an action in the large drawing takes long.
    std::fflush(stdout);
}

void Day::Draw()
{
    Take(selectionToolID);
    Act(u"hover with the arrow"_qs, Moves(kFrom, kTo));
    Take(lineToolID);
    Act(u"hover with the line tool"_qs, Moves(kFrom, kTo));
    Act(u"draw a line"_qs, Drag(kFrom, kTo));
    // Five steps: the first point, a move with Tab, the digit, Return, and a last click.
    Act(u"draw a line of a typed length"_qs,
        {Click(kFrom), [this] { mPlayer->Move(kTo).KeyDown(Qt::Key_Tab).KeyUp(Qt::Key_Tab).Run(); },
         [this] { mPlayer->Type(u"5"_qs).Run(); },
         [this] { mPlayer->KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run(); }, Click(kTo)});
    for (const auto& name : {u"Line, Fixed Length"_qs, u"Fillet and Trim"_qs, u"Measure"_qs}) {
        // The result of the search is used without a check, so the names above must match those of
        // the tools exactly.
        Take(*std::ranges::find(TGPickboard::GlobalToolList(), name, &TGPickboardItem::ToolName));
        Act(u"hover with "_qs + name, Moves(kFrom, kTo));
        // Sent after each tool, whether or not the filter skipped its action, so that the next one
        // starts without a command in progress.
        mPlayer->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Run();
    }
    Take(advancedTextToolID);
    // All keys form a single step, so the slowest and the mean are the same here.
    Act(u"write a text"_qs, {[this] {
            mPlayer->Click(kTo).Type(u"abcdef"_qs).KeyDown(Qt::Key_Control);
            mPlayer->KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).KeyUp(Qt::Key_Control).Run();
        }});
}

void Day::ChangeObjects()
{
    const QPointF shift(40, 30);
    Take(selectionToolID);
    Click(kTo)();
    // "select one" has to start without a selection, whatever the click before this has hit.
    DB()->UnselectAll();
    Act(u"select one"_qs, {Click(mMiddle)});
    SelectLine();
    Act(u"change its pen"_qs, {[this] { doLineWeightMenu(DB(), cmdLineWt + 3); }});
    Act(u"nudge it"_qs, {Command(cmdNudgeRight)});
    Act(u"drag it"_qs, Drag(mMiddle, mMiddle + shift));
    // mEnd was determined when the file was opened. It is still on the line because Act has undone
    // the nudge and the drag before.
    Act(u"stretch it"_qs, Drag(mEnd, mEnd + shift));
    Act(u"copy and paste it"_qs, {Command(cmdCopy), Command(cmdPaste)});
    DB()->UnselectAll();
    Act(u"select some by a frame"_qs, Drag({200, 200}, {290, 290}));
    // Repeats the drag without measuring it, so that there are objects to move even if the filter
    // skipped the action above.
    for (const auto& step : Drag({200, 200}, {290, 290}))
        step();
    Act(u"move them to another layer"_qs, {[this] { DB()->MoveSelectionToLayer(2); }});
    DB()->UnselectAll();
}

void Day::UsePanes()
{
    const std::pair<QString, QString> panes[] = {{u"symbols"_qs, TGAssignedUUID::symbolTabID},
                                                 {u"references"_qs, TGAssignedUUID::referencesTabID},
                                                 {u"the document"_qs, TGAssignedUUID::documentTabID},
                                                 {u"layers"_qs, TGAssignedUUID::layerTabID},
                                                 {u"attributes"_qs, TGAssignedUUID::objectTabID}};
    for (const auto& [name, tab] : panes) {
        // The steps may refer to the loop variables because Act runs them before it returns.
        Act(u"open the pane of "_qs + name, {[&] { Window().selectInspectorTab(tab); }});
        Act(u"select one beside "_qs + name, {Click(mMiddle)});
        SelectLine();
        Act(u"nudge one beside "_qs + name, {Command(cmdNudgeRight)});
        // The next pane is opened without a selection again, so the five panes can be compared.
        DB()->UnselectAll();
    }
}

void Day::ChangeLayers()
{
    // The next action needs a button named "newLayer" somewhere in the window and uses it without
    // a check.
    Window().selectInspectorTab(TGAssignedUUID::layerTabID);
    Act(u"add a layer"_qs, {[this] { Window().findChild<QAbstractButton*>("newLayer")->click(); }});
    Act(u"rename a layer"_qs, {[this] {
            DB()->CurrentLayer()->SetName(u"New"_qs);
            AnnounceLayerChange(*DB());
        }});
    Act(u"go to another layer"_qs, {[this] { DB()->ChangeCurrentLayer(Layer("Fences")); }});
    for (const LayerLook look : {LayerLook::hidden, LayerLook::shown})
        Act(look == LayerLook::hidden ? u"hide a layer"_qs : u"show a layer"_qs,
            {[&] { SetLayerLooks(*DB(), {Layer("Points")}, look); }});
}

void Day::LookAround()
{
    // The space bar is pressed before the action and released after it, so only the drag is
    // measured.
    mPlayer->Move(kTo).KeyDown(Qt::Key_Space, u" "_qs).Run();
    Act(u"pan with the space bar"_qs, Drag(kTo, kFrom));
    mPlayer->KeyUp(Qt::Key_Space).Run();
    // Two notches forward and two back, so that the zoom ends near where it began.
    Act(u"zoom by the wheel"_qs, {Wheel(1), Wheel(1), Wheel(-1), Wheel(-1)});
    // The scale drops from 8 to 0.6, so far more objects are visible than in the other actions.
    Act(u"see a quarter of it"_qs, {[this] { Window().showView({0, 0}, 0.6); }});
    // Keeps the view and only invalidates it, which shows the cost of painting without that of
    // changing the zoom.
    Act(u"see a quarter of it again"_qs, {[this] { Canvas().invalDrawing(); }});
    Act(u"hover there"_qs, Moves(kFrom, kTo));
    // mMiddle is valid only for this view, and Save clicks there again.
    Window().showView({0, 0}, kZoom);
    Settle();
}

void Day::Save()
{
    Act(u"save"_qs, {Command(cmdSave)});
    SelectLine();
    // Makes one change after the first save, without measuring it, so that the second save has
    // something to write.
    Command(cmdNudgeRight)();
    Act(u"save one change"_qs, {Command(cmdSave)});
    Act(u"make a PDF"_qs, {[this] { WritePDF(DB()); }});
    // Measure cannot time the closing because it redraws the canvas after each step, and by then
    // the canvas is gone.
    QElapsedTimer timer;
    timer.start();
    // The player works on the canvas, so it has to go before the document.
    mPlayer.reset();
    delete std::exchange(mDocument, nullptr);
    // Only the wait is known here. The 29 blanks fill the three other columns of 9 and the two
    // spaces between them.
    std::printf("%9.1f %29s  close\n", double(timer.nsecsElapsed()) / 1e6, "");
}

void WorkThere()
{
    // Each Day is a temporary that closes its document in Work, so the small drawing is gone
    // before the large one is created.
    for (const long count : {1'000L, 1'000'000L})
        Day(count).Work();
}

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv, WorkThere);
}
