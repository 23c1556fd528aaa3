// One frame while dragging across 100 of 100,000 lines: finding the lines and painting the feedback. For
// tools that drag across objects, this may take at most three times as long as for the swipe selection.

#include "Offscreen.h"
#include "StruckLines.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Tools/Corners/CornerStroke.h"
#include "TessagramPro/Tools/Corners/FilletJob.h"
#include "TessagramPro/Tools/Needle/NeedleDraw.h"
#include "TessagramPro/Tools/Strokes/CaughtObjects.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Selection/LiveSelection.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

constexpr int kCrossed = 100;

/// The drawing also has a corner next to the row.
TGDB& Drawing()
{
    // Built at the first call and then shared by all benchmarks here, so a frame must leave the
    // drawing as it found it.
    static TGDB* const drawing = [] {
        TGDB* const db = DrawingWithRow(kCrossed);
        TGObject line(TGObjectType::line);
        // The sides meet at (500, 700) and each extends 5 beyond that point. They lie below
        // kStroke at v = 500 and above the other lines, which begin near v = 1000, so they do not
        // change the count for the row.
        for (const TGLine& side : {TGLine({300, 700}, {505, 700}), TGLine({500, 705}, {500, 600})}) {
            line.SetLine(side);
            db->CurrentList().Append(db, line)->Extents();
        }
        return db;
    }();
    return *drawing;
}

// Adds the shared drawing and the expected count. `frame` must return kCrossed, or StrokeFrames
// reports an error.
template <typename Frame>
void Frames(benchmark::State& state, Frame frame)
{
    StrokeFrames(state, Drawing(), kCrossed, frame);
}

/// Includes the arc that the fillet tool would create.
void FilletStrokeFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        // This short diagonal runs through the corner at (500, 700) and so meets both sides. It
        // replaces kStroke, which does not reach them.
        const std::vector<CornerPick> picks = PicksAcross(db, {470, 730}, {530, 670});
        if (picks.size() != 2)
            return 0;
        for (const CornerPick& pick : picks)
            pick.Show(db, env);
        const TGObject arc = FilletJob(db, {}, picks[0], picks[1]).Arc();
        FrameItem(env, arc);
        // Only two lines are picked here, so the result is not a count: kCrossed tells
        // StrokeFrames that an arc was created, and 0 makes it report an error.
        return arc.EmptyObject() ? 0 : kCrossed;
    });
}
BENCHMARK(FilletStrokeFrame)->Unit(benchmark::kMicrosecond);

void SwipeSelectionFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        // The selection takes a polygon, so the stroke is passed as a path of two points. This
        // frame is the measure for the other tools.
        const TGAffectedObjects objects =
            ObjectsAffectedBySwipeSelection(db, TGPolygonRef(std::vector{kStroke.p1, kStroke.p2}), false);
        for (const auto& [object, wasSelected] : objects)
            PaintHandlesNoState(env, object);
        return long(objects.size());
    });
}
BENCHMARK(SwipeSelectionFrame)->Unit(benchmark::kMicrosecond);

void StrokeFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        const CaughtObjects objects = CrossedObjects(db, kStroke.p1, kStroke.p2);
        ShowCaught(db, env, objects);
        return long(objects.size());
    });
}
BENCHMARK(StrokeFrame)->Unit(benchmark::kMicrosecond);

/// For tools that ask for an edge afterwards.
void FenceFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        // Creating the record finds the struck lines, so it belongs in the frame and not before
        // it.
        const TrimInfoRec struck(db, kStroke);
        struck.HiliteTrimInfoList(db, env);
        return long(struck.objects.size());
    });
}
BENCHMARK(FenceFrame)->Unit(benchmark::kMicrosecond);

void NeedleStrokeFrame(benchmark::State& state)
{
    // The look is taken from a red line once, before the timing. The frames refer to it, which is
    // possible because Frames returns only after the last one.
    NeedleLook red;
    TGObject source(TGObjectType::line);
    source.SetPenColor(kRedColor());
    red.TakeFrom(source);
    Frames(state, [&](TGPtr<TGDB> db, TGStrokeworks* env) {
        const CaughtObjects objects = CrossedObjects(db, kStroke.p1, kStroke.p2);
        for (const TGObjectSpec& object : ShownOf(objects))
            ShowRestyled(db, env, object, [&](TGObject& copy) { return red.ApplyTo(copy); });
        // Counts the caught objects and not those from ShownOf, since the check concerns what the
        // stroke crosses.
        return long(objects.size());
    });
}
BENCHMARK(NeedleStrokeFrame)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
