// Dragging across 1,000 of 100,000 lines, to trim or extend them to an edge. A frame may take at most 5 times
// as long as painting these 1,000 lines, and placing the results at most 5 times as long as
// ReplaceWithPieces() with the same number of lines.

#include "Offscreen.h"
#include "StruckLines.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"
#include "TessagramProTools/Trim/TrimJob.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

namespace {

constexpr int kCrossed = 1000;

TGDB& Drawing()
{
    // All benchmarks share this one drawing, so each must leave it as it was. That is why Rounds()
    // undoes its changes.
    static TGDB* const drawing = DrawingWithRow(kCrossed);
    return *drawing;
}

TrimObjList Trims(TGPtr<TGDB> db, const TrimInfoRec& struck)
{
    TGObject edge(TGObjectType::line);
    edge.SetLine({{0, 520}, {1000, 530}});
    // The point lies on the edge: halfway along, at x = 500, its y is 520 + 10 / 2 = 525.
    const TrimJob job(db, edge, {500, 525});
    TrimObjList trims;
    for (const aTrimObjRec& each : struck.objects)
        job.TrimObject(each.object, each.crossPt, trims);
    return trims;
}

template <typename Frame>
void Frames(benchmark::State& state, Frame frame)
{
    StrokeFrames(state, Drawing(), kCrossed, frame);
}

void PaintLines(benchmark::State& state)
{
    // Collected once and outside the timing, so that the frames measure nothing but painting.
    const TrimInfoRec struck(&Drawing(), kStroke);
    std::vector<TGObjectSpec> objects;
    for (const aTrimObjRec& each : struck.objects)
        objects.push_back(each.object);
    Frames(state, [&](TGPtr<TGDB> db, TGStrokeworks* env) {
        Draw(db, env, objects, kNormalDraw, false);
        return long(objects.size());
    });
}
BENCHMARK(PaintLines)->Unit(benchmark::kMicrosecond);

void TrimFrame(benchmark::State& state)
{
    Frames(state, [](TGPtr<TGDB> db, TGStrokeworks* env) {
        // Unlike in PaintLines(), the search for the struck lines belongs to the frame, as do the
        // highlighting, the trimming and the drawing of the results.
        const TrimInfoRec struck(db, kStroke);
        struck.HiliteTrimInfoList(db, env);
        const TrimObjList trims = Trims(db, struck);
        trims.DrawNewObjects(db, env);
        return long(trims.trims.size());
    });
}
BENCHMARK(TrimFrame)->Unit(benchmark::kMicrosecond);

/// Each round is undone, which is not measured.
void Rounds(benchmark::State& state, const std::function<void(TGPtr<TGDB>, const TrimObjList&)>& place)
{
    TGDB& db = Drawing();
    for (auto _ : state) {
        state.PauseTiming();
        // Computed anew in each round, since the previous one replaced the lines and then undid
        // that. The timer is stopped, as only the placing counts.
        const TrimObjList trims = Trims(&db, {&db, kStroke});
        state.ResumeTiming();
        place(&db, trims);
        state.PauseTiming();
        db.Undo();
        state.ResumeTiming();
    }
}

void ReplaceLines(benchmark::State& state)
{
    Rounds(state, [](TGPtr<TGDB> db, const TrimObjList& trims) {
        // Opens the step that Rounds() takes back with Undo(). PlaceTrims() has no such call, so
        // there it is up to Place() to provide the step.
        db->SetUndo();
        std::vector<Replacement> replacements;
        // The index tells ReplaceWithPieces() which line of the list gives way to the pieces, so
        // it must be read before the list changes.
        for (const Successors& trim : trims.trims)
            replacements.push_back({(unsigned long)trim.object.Index(), trim.pieces});
        ReplaceWithPieces(db, db->CurrentList(), std::move(replacements));
    });
}
BENCHMARK(ReplaceLines)->Unit(benchmark::kMicrosecond);

void PlaceTrims(benchmark::State& state)
{
    Rounds(state, [](TGPtr<TGDB> db, const TrimObjList& trims) { trims.Place(db); });
}
BENCHMARK(PlaceTrims)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
