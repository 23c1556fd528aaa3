// A floor with a grid of 10,000 lines. A frame while dragging the grid (DragGrid) may take at most three
// times as long as painting the lines (PaintGrid).

#include "DragFrames.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "WholeProgram.h"

namespace {

// Both benchmarks use this number, so that their times per frame can be compared.
constexpr int kFrames = 50;

/// At this scale the tool's default spacing of 25 mm gives 5,000 lines in each direction.
class Floor
{
public:
    Floor() : mDocument(NewDocument())
    {
        constexpr double kSide = 450, kLines = 5000;
        const TGPtr<TGDB> db = mDocument->DB();
        // 25 mm are about 70.87 points. Divided by the wanted distance of 450 / 5000 = 0.09
        // points, this gives a scale of about 787.4.
        db->SetEffectiveScale(25 * 72 / 25.4 / (kSide / kLines));
        TGObject floor(TGObjectType::rect);
        floor.SetDataRect({20, 20, 20 + kSide, 20 + kSide});
        floor.SetFillPattern(kWhitePat());
        db->CurrentList().Append(db, floor);
        mDocument->drawingWindowController()->showView({0, 0}, 1);
        // Handles the pending events of the new window here, before anything is timed.
        QCoreApplication::processEvents();
    }

    void DragGrid(int frames) const
    {
        SetCurrentTool(TGPickboard::GetToolByToolID(fwGridLineToolID));
        DragThroughFrames(Canvas(), frames);
    }
    TGDrawingCanvas& Canvas() const { return *mDocument->drawingWindowController()->drawingCanvas(); }
    TGPtr<TGDB> DB() const { return mDocument->DB(); }

private:
    std::unique_ptr<TGDrawingDocument> mDocument;
};

void PaintGrid(benchmark::State& state)
{
    // The grid is made by one drag outside the timed loop.
    const Floor floor;
    floor.DragGrid(kFrames);
    const TGObjectList objects = floor.DB()->CurrentList();
    // Expects the floor and one object for each direction of the grid. Without this check, the
    // loop could use indices that do not exist.
    if (objects.size() != 3)
        return state.SkipWithError("There is no grid to paint.");
    for (auto _ : state) {
        // Index 0 is the floor, so only the two grid objects are marked for painting.
        for (const long direction : {1, 2})
            floor.DB()->InvalObject(&objects[direction]);
        floor.Canvas().redrawNow();
    }
}
BENCHMARK(PaintGrid)->Iterations(kFrames)->Unit(benchmark::kMillisecond);

void DragGrid(benchmark::State& state)
{
    const Floor floor;
    // One drag counts as 50 iterations, so the reported time is that of a single frame. As the
    // number of iterations is also 50, the loop makes exactly one drag.
    while (state.KeepRunningBatch(kFrames))
        floor.DragGrid(kFrames);
}
BENCHMARK(DragGrid)->Iterations(kFrames)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
