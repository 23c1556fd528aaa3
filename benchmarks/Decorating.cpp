// Copies along a path, and picture frames.
//
// PlacePattern, which places 10,000 copies of a line along a path, may take at most 3 times as long as
// DuplicateLines. Dragging a frame around the whole window (DragFrame) may take at most 3 times as long with
// a shadow as without.

#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Tools/Patterns/PatternAlongPath.h"
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"
#include "Tessagramdb/DB/TGDB.h"
#include "WholeProgram.h"

namespace {

// Has to fit into a short, which may end at 32,767.
constexpr short kCopies = 10'000;

TGObject Line(TGPoint from, TGPoint to)
{
    TGObject line(TGObjectType::line);
    line.SetLinePts(from, to);
    return line;
}

void DuplicateLines(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        const std::unique_ptr<TGDocument> document(NewDocument());
        // The cast to a reference throws if the new document isn't a drawing, so no null check is
        // needed.
        const TGPtr<TGDB> db = dynamic_cast<TGDrawingDocument&>(*document).DB();
        for (const TGLine& line : Lines(kCopies, kPageSide))
            db->CurrentList().Append(db, Line(line.p1, line.p2));
        // The command below duplicates the selection, so the lines have to be selected first.
        db->SelectAll();
        state.ResumeTiming();
        db->DuplicateSelection();
        state.PauseTiming();
        // Handles the events left by the change while the timing is paused, so that they don't
        // count in this round or burden the next.
        QApplication::processEvents();
        state.ResumeTiming();
    }
}
BENCHMARK(DuplicateLines)->Unit(benchmark::kMillisecond)->Iterations(10);

void PlacePattern(benchmark::State& state)
{
    aLinePatRec set;
    set.PatMode = PatternSeed::clone;
    set.NbrObjs = kCopies;
    set.PlaceGroup = false;
    // About 1070 long, the root of 850² + 650². The path and the settings stay the same in all
    // rounds.
    const TGObject path = Line({50, 50}, {900, 700});
    for (auto _ : state) {
        state.PauseTiming();
        const std::unique_ptr<TGDocument> document(NewDocument());
        const TGPtr<TGDB> db = dynamic_cast<TGDrawingDocument&>(*document).DB();
        // The job is bound to the drawing of this round, so it can't be reused for the next one.
        PatternJob job(db, set);
        // A line of length 4 with its middle at the origin.
        job.seed = Line({-2, 0}, {2, 0});
        state.ResumeTiming();
        // Starting the undo step and calculating the copies in Along() are timed together with
        // placing them.
        db->SetUndo();
        job.Place(job.Along(path, {}, false), db->CurrentList());
        state.PauseTiming();
        QApplication::processEvents();
        state.ResumeTiming();
    }
}
BENCHMARK(PlacePattern)->Unit(benchmark::kMillisecond)->Iterations(10);

void DragFrame(benchmark::State& state, bool shadow)
{
    PictureFrameRec frame;
    frame.UseShadow = shadow;
    QImage page = Page();
    Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
    const auto env = TGStrokeworks::Create(&context, 1, true, 0.1);
    double corner = 200;
    for (auto _ : state) {
        // The corner runs from 200 to 221 and starts again at 200, so no two successive frames
        // have the same rectangle. The opposite corner stays in place.
        corner = corner > 220 ? 200 : corner + 1;
        const TGObject object = PictureFrameJob(frame, PictureFrameJob::whileDragged)
                                    .CreateObj({corner, corner, kPageSide - 200, kPageSide - 200});
        // The frame is drawn directly, without being added to a drawing.
        DrawObj(nullptr, env.get(), object, kNormalDraw);
    }
}
// Both run the same function and differ only in the shadow, so their times can be compared
// directly.
BENCHMARK_CAPTURE(DragFrame, WithoutShadow, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DragFrame, WithShadow, true)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunInWholeProgram(argc, argv);
}
