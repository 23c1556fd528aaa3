#include "Harness/EventPlayer.h"
#include "Platform/UndoManager.h"
#include "SamplePlan.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "WholeProgram.h"

#include <QDialog>
#include <QRegularExpression>

#include <cstdio>
#include <ctime>

// The cost of a mouse move with each tool of all palettes, over plans with 20,000 objects: in microseconds of
// processor time until everything is painted. The first column is the highest of the three values, compared
// with that of the plain line tool: check tools with more than 3. --benchmark_filter selects tools by name,
// and `sort -nr` sorts by the highest cost.

namespace {

constexpr size_t kObjects = 20'000;
constexpr int kMoves = 200;
constexpr double kZoom = 0.6; ///< shows about two thousand of them

/// Repeats the sample plan from left to right and from top to bottom.
void DrawPlans(TGPtr<TGDB> db)
{
    DrawSamplePlan(db);
    const TGPoint sheet = db->DrawingSize();
    size_t count = 0;
    for (const auto& layer : *db->Layers())
        count += layer->LayerList().size();
    const size_t plans = kObjects / count + 1, inRow = size_t(std::sqrt(plans)) + 1;
    db->SetDrawingSize(sheet * double(inRow));
    for (const auto& layer : *db->Layers()) {
        TGObjectList list = layer->LayerList();
        const unsigned long ofOnePlan = list.size();
        for (size_t plan = 1; plan < plans; ++plan)
            for (unsigned long index = 0; index < ofOnePlan; ++index) {
                TGObject copy = list[index].Copy();
                copy.Offset(db, {double(plan % inRow) * sheet.h, double(plan / inRow) * sheet.v});
                list.Append(db, copy);
            }
    }
}

/// Closes dialogs, since some tools open one after a click.
class Dismissal : public QObject
{
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (auto* const dialog = qobject_cast<QDialog*>(watched); dialog && event->type() == QEvent::Show)
            QMetaObject::invokeMethod(dialog, &QDialog::reject, Qt::QueuedConnection);
        return false;
    }
};

struct Moves
{
    double hovering = 0, afterClick = 0, dragging = 0;

    double Dearest() const { return std::max({hovering, afterClick, dragging}); }
};

class Desk
{
public:
    Desk() : mDocument(dynamic_cast<TGDrawingDocument*>(NewDocument()))
    {
        DrawPlans(Drawing());
        Drawing()->ChangeCurrentLayer(Drawing()->FindLayer(u"Furniture"_qs));
        Window().resize(1200, 760);
        mPlayer.emplace(Canvas());
        mPlayer->Run();
        mBefore = mDocument->UndoManager()->Place();
    }

    Moves With(const TGPickboardItemRef& tool)
    {
        Window().showView({0, 0}, kZoom);
        Drawing()->UnselectAll();
        SelectSome();
        SetCurrentTool(tool);
        Moves moves;
        const QPointF start = Place(0);
        Measure(moves.hovering);
        mPlayer->Click(start);
        Measure(moves.afterClick);
        GiveUp();
        mPlayer->Move(start).Press(start);
        Measure(moves.dragging);
        mPlayer->Release(Place(kMoves));
        GiveUp();
        while (mDocument->UndoManager()->Place() != mBefore && mDocument->UndoManager()->CanUndo())
            mDocument->UndoManager()->Undo();
        return moves;
    }

private:
    TGPtr<TGDB> Drawing() { return mDocument->DB(); }
    TGDrawingWindowController& Window() { return *mDocument->drawingWindowController(); }
    TGDrawingCanvas& Canvas() { return *Window().drawingCanvas(); }

    /// For tools that change the selection.
    void SelectSome()
    {
        constexpr unsigned long kSome = 10;
        TGObjectList list = Drawing()->CurrentList();
        for (unsigned long index = 0; index < std::min(kSome, list.size()); ++index)
            list[index].Select();
        Drawing()->InvalSelectionInfo();
    }

    /// Positions over walls, furniture and texts.
    QPointF Place(int move)
    {
        const QPointF middle = QRectF(Canvas().rect()).center();
        return middle + QPointF(200 * std::sin(move * 0.05), 150 * std::sin(move * 0.07));
    }

    void Measure(double& mean)
    {
        static std::clock_t start;
        mPlayer->Do([] { start = std::clock(); });
        for (int move = 1; move <= kMoves; ++move)
            mPlayer->Move(Place(move));
        mPlayer->Do([&mean] { mean = double(std::clock() - start) * 1e6 / CLOCKS_PER_SEC / kMoves; });
    }

    void GiveUp()
    {
        for (int times = 0; times < 2; ++times)
            mPlayer->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
        mPlayer->Run();
    }

    std::unique_ptr<TGDrawingDocument> mDocument;
    std::optional<EventPlayer> mPlayer;
    quint64 mBefore = 0;
};

void PrintTable()
{
    Dismissal dismissal;
    qApp->installEventFilter(&dismissal);
    Desk desk;
    const double ofLine = desk.With(TGPickboard::GetToolByToolID(lineToolID)).Dearest();
    const QRegularExpression wanted(QString::fromStdString(benchmark::GetBenchmarkFilter()));
    std::printf("lines hovering clicked dragging\n");
    for (const TGPickboardItemRef& tool : TGPickboard::GlobalToolList()) {
        if (!tool->DrawingTool() || !tool->ToolName().contains(wanted))
            continue;
        const Moves moves = desk.With(tool);
        std::printf("%5.1f %8.0f %7.0f %8.0f  %s\n", moves.Dearest() / ofLine, moves.hovering,
                    moves.afterClick, moves.dragging, qPrintable(tool->ToolName()));
        std::fflush(stdout);
    }
}

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv, PrintTable);
}
