/*
 * Applies a wall joint to the lines of a drawing. The constructor catches the visible, unlocked
 * lines that reach into the fence and has TrimWalls work out the joint once. Draw previews it and
 * DoTrim commits it, and both build their objects with PieceOf and ArcOf, so the preview matches
 * the result. An index means the same line in mLines and in mJoint.lines, so the two must stay in
 * step.
 */
#include "TessagramProTools/WallTrim/WallTrimJob.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ReplaceObjects.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

namespace {

bool VisibleUnlockedLines(const TGObject* object)
{
    return AllVisUnlockedObjects(object) && object->ObjectType() == TGObjectType::line;
}

bool HasArrowAt(const TGObject& line, const TGPoint& end)
{
    constexpr double kJoinDistance = 0.05; // joined lines may have moved their ends this far
    // Goes by position, not by start or end, since a joined line may run the other way than the
    // line that had the arrow.
    const auto [start, last] = line.Line();
    return (line.ArrowAtStart() && LineLength(start, end) < kJoinDistance) ||
           (line.ArrowAtEnd() && LineLength(last, end) < kJoinDistance);
}

} // namespace

WallTrimJob::WallTrimJob(TGPtr<TGDB> db, const TGObject& fence, const std::function<double()>& radius)
    : mDB(db)
{
    const TGPolygonRef outline = fence.PolygonRef();
    // The bounds are a coarse filter; ReachesInto then drops lines that are near the outline but
    // not in it.
    mLines = CatchObjects(db, outline.Bounds(), VisibleUnlockedLines, UnlockedRequestedLayers,
                          [&](const TGObjectSpec& line) { return ReachesInto(outline, line->Line()); });
    std::vector<TGLine> lines;
    for (const TGObjectSpec& line : mLines)
        lines.push_back(line->Line());
    // Kept for its lifetime, which must span the call of radius() below. Without any lines there
    // is no front, so the current list is used.
    const StLayerOfList layer(db, mLines.empty() ? db->CurrentList() : mLines.front().List());
    mJoint = TrimWalls(lines, outline, radius());
}

/// Outer ends keep their arrows. Cut ends have none.
TGObject WallTrimJob::PieceOf(size_t place, const TGLine& way) const
{
    // If a line from 0 to 10 has an arrow at 10 and is cut into 0 to 4 and 6 to 10, only the
    // second piece gets the arrow.
    TGObject piece = mLines[place]->Copy();
    piece.SetLine(way);
    const auto hasArrow = [&](const TGPoint& end) {
        return HasArrowAt(mLines[place], end) ||
               std::ranges::any_of(mJoint.lines[place].joined,
                                   [&](size_t other) { return HasArrowAt(mLines[other], end); });
    };
    piece.SetArrowAtStart(hasArrow(way.p1));
    piece.SetArrowAtEnd(hasArrow(way.p2));
    return piece;
}

TGObject WallTrimJob::ArcOf(const WallArc& shape) const
{
    TGObject arc = NewObjectLike(mLines[shape.model], TGObjectType::arc);
    // The two kinds of angles run in opposite directions and start 90 degrees apart. A start of 30
    // with a sweep of 90 becomes 60 and -90, which ends at -30, just as 90 - 120 does.
    SetArcSangArcAngRectR(90 - shape.start, -shape.sweep, SetSquareRect(shape.centre, shape.radius), arc);
    RemoveArrows(arc);
    TransferZElevation(&*mLines[shape.model], &arc);
    return arc;
}

void WallTrimJob::Draw(TGStrokeworks* env) const
{
    ::Draw(mDB, env, ShownOf(mLines), kHiliteDraw, false); // without handles, which would cover the joint
    // Unchanged and deleted lines have no pieces to draw, so only their highlighted originals
    // show.
    for (size_t place = 0; place < mLines.size(); ++place)
        for (const TGLine& way : mJoint.lines[place].pieces.value_or(std::vector<TGLine>()))
            DrawObj(mDB, env, PieceOf(place, way), kWeakFillFrameDraw);
    for (const WallArc& arc : mJoint.arcs)
        DrawObj(mDB, env, ArcOf(arc), kWeakFillFrameDraw);
    ExplodePts({mDB, env}, mJoint.marks);
}

/// A line that was joined from two layers belongs to neither of them.
bool WallTrimJob::GoesToCurrentLayer(const WallLine& line, size_t place) const
{
    return std::ranges::any_of(line.joined,
                               [&](size_t other) { return !(mLines[other].List() == mLines[place].List()); });
}

bool WallTrimJob::DoTrim()
{
    std::vector<Successors> replaced;
    std::vector<TGObject> added;
    for (size_t place = 0; place < mLines.size(); ++place) {
        const WallLine& line = mJoint.lines[place];
        if (!line.pieces)
            continue;
        // An entry without pieces deletes the line. That also holds for a joined line whose piece
        // goes to `added` instead. The reference below is good only until the next entry is
        // pushed.
        replaced.push_back({mLines[place], {}});
        std::vector<TGObject>& home = GoesToCurrentLayer(line, place) ? added : replaced.back().pieces;
        for (const TGLine& way : *line.pieces)
            home.push_back(PieceOf(place, way));
    }
    for (const WallArc& arc : mJoint.arcs)
        added.push_back(ArcOf(arc));

    // The objects in `added` wait until the replacement has succeeded, so a failure leaves no
    // stray arcs behind.
    if (!ReplaceObjects(mDB, std::move(replaced))) {
        if (mLines.empty())
            SayUntilNextPress(kNothingEnclosed);
        else
            PlayMissedPickSnd();
        return false;
    }
    for (const TGObject& object : added)
        SetObjectInList(object, mDB, ListForResult(mDB, mDB->CurrentList(), mLines.front()));
    if (mJoint.outcome == WallJoint::Outcome::closed)
        PlayClosePolySnd();
    else if (mJoint.outcome == WallJoint::Outcome::extended)
        PlayExtendSnd();
    else
        PlaySnipSnd();
    return true;
}
