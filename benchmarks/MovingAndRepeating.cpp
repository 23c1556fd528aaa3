// Tools that move the selection or place copies of it in a row.
//
// With 100,000 selected lines, MoveFrame may take at most a quarter of DrawSelected, and PlaceMove at most 5
// times as long as OffsetSelection. CopiesOfOneLine may take at most 3 times as long as DuplicateLines.

#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Feedback/SelectionGhosts.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawSelection.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "WholeProgram.h"

namespace {

// Times the moving and repeating of selected lines, each way next to a simpler one. DrawSelected
// and MoveFrame build one Drawing and paint into its image on every round. The other four go
// through Place, which needs a new Drawing for each round because the function it times changes
// the lines.
constexpr std::size_t kSelected = 100'000;
constexpr long kCopies = 10'000;
constexpr TGPoint kStep(5, 5);

/// This number of lines, all selected, in a window. Previews are drawn only in the visible part.
struct Drawing
{
    explicit Drawing(std::size_t lines)
    {
        db->SetDrawingSize({2 * kPageSide, 2 * kPageSide});
        TGObject object(TGObjectType::line);
        for (const TGLine& line : Lines(lines, kPageSide)) {
            // The extents are asked for during the setup, so that calculating them doesn't fall
            // into a timed round.
            object.SetLine(line);
            db->CurrentList().Append(db, object)->Extents();
        }
        db->SelectAll();
        document->drawingWindowController()->resize(kPageSide + 200, kPageSide + 200);
        // Handles the events of the resize first, so that the view is set in a window of the final
        // size.
        QApplication::processEvents();
        document->drawingWindowController()->showView({0, 0}, 1);
    }

    // The order of these members matters: db comes from document, context draws on page, and env
    // is created on context. Each is initialised after what it needs and destroyed before it.
    std::unique_ptr<TGDrawingDocument> document{dynamic_cast<TGDrawingDocument*>(NewDocument())};
    TGPtr<TGDB> db = document->DB();
    QImage page = Page();
    Platform::GraphicsContext context{&page, Platform::GraphicsContext::Axis::Down};
    std::unique_ptr<TGStrokeworks> env = TGStrokeworks::Create(&context, 1, true, 0.1);
};

CopyChange Offsetting(TGPtr<TGDB> db, TGPoint step)
{
    // The offset grows with the number: for a step of (5, 5), number 3 moves its copy by (15, 15).
    return [=](TGObject& copy, long number) { copy.Offset(db, step * double(number)); };
}

void DrawSelected(benchmark::State& state)
{
    const Drawing drawing(kSelected);
    for (auto _ : state)
        DrawSelection(drawing.env.get(), drawing.db);
}
BENCHMARK(DrawSelected)->Unit(benchmark::kMillisecond);

void MoveFrame(benchmark::State& state)
{
    const Drawing drawing(kSelected);
    SelectionGhosts ghosts(drawing.db, SelectedUnlockedObjects);
    const auto frame = [&](int number) {
        // Changes from frame to frame and is never zero: number 37 gives (18, 7).
        const TGPoint step(1 + number % 20, number % 15);
        // Both functions must describe the same displacement. Offsetting multiplies the step by
        // the number and the transform ignores it, so they agree only for number 1.
        ghosts.Draw(drawing.env.get(), 1, Offsetting(drawing.db, step),
                    [=](long) { return QTransform::fromTranslate(step.h, step.v); });
    };
    int number = 0;
    // Drawn before the timing, so that work done only for a first frame isn't measured.
    frame(number);
    for (auto _ : state)
        frame(++number);
}
BENCHMARK(MoveFrame)->Unit(benchmark::kMillisecond);

void Place(benchmark::State& state, std::size_t lines, void (*change)(TGPtr<TGDB>))
{
    // Lives outside the loop, so that emplace destroys the previous drawing while the timing is
    // paused.
    std::optional<Drawing> drawing;
    for (auto _ : state) {
        state.PauseTiming();
        drawing.emplace(lines);
        state.ResumeTiming();
        change(drawing->db);
    }
}

void OffsetSelection(TGPtr<TGDB> db)
{
    db->SetSelectUndo();
    // Invalidates the old place of the selection here and the new one after the offset.
    db->InvalSelection();
    db->OffsetSelection(kStep);
    db->InvalSelection();
}

void PlaceMove(TGPtr<TGDB> db)
{
    ChangeSelected(db, SelectedUnlockedObjects, [db](TGObject& object) { object.Offset(db, kStep); });
}

void DuplicateLines(TGPtr<TGDB> db)
{
    db->SetUndo();
    db->DuplicateSelection();
}

void CopiesOfOneLine(TGPtr<TGDB> db)
{
    CopySelection(db, SelectedUnlockedNonRefObjs, kCopies, Offsetting(db, kStep));
}

/// Only a few rounds, since each needs a new window.
void FewRounds(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Iterations(5)->Unit(benchmark::kMillisecond);
}

BENCHMARK_CAPTURE(Place, OffsetSelection, kSelected, OffsetSelection)->Apply(FewRounds);
BENCHMARK_CAPTURE(Place, PlaceMove, kSelected, PlaceMove)->Apply(FewRounds);
// This starts with 10,000 lines, and CopiesOfOneLine with one line and 10,000 copies to make.
BENCHMARK_CAPTURE(Place, DuplicateLines, kCopies, DuplicateLines)->Apply(FewRounds);
BENCHMARK_CAPTURE(Place, CopiesOfOneLine, 1, CopiesOfOneLine)->Apply(FewRounds);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
