/*
 * Joins a clicked object with others into one object that replaces them. ToolDraw picks the first
 * object and collects the paths that lead on from it; while the mouse is tracked, Step draws the
 * feedback and picks what is under the pointer. That is either an object on a path, in mTarget, or
 * a separate object across a gap, in mSecond, but not both. JoinTarget then builds the result and
 * Replace swaps it for its sources, leaving mFirst as the start of a further round.
 */
#include "TessagramPro/Tools/Join/DrawJoin.h"

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Join/JoinObjects.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Geometry/Pieces.h"

namespace {

// Equal distances give false, so an object whose ends coincide counts as ending near the point.
bool BeginsNear(const TGObject& object, TGPoint point)
{
    TGPoint first, last;
    GetFirstLastPts(object, first, last);
    return LineLength(point, first) < LineLength(point, last);
}

// Works on a clone, so the feedback can reverse an object without touching the drawing.
TGObject CopyOf(const TGObject& object, bool reversed)
{
    TGObject copy;
    CloneItem(&object, copy);
    if (reversed)
        ReverseObject(copy);
    return copy;
}

/// Gives the joined object the attributes of the first source, and the arrows at its ends.
void TakeLook(const std::vector<TGObjectSpec>& sources, TGObject& joined)
{
    // A spline carries its look on the first object of its group. The reference makes the changes
    // land in the joined object itself.
    TGObject& path = IsSplineID(&joined) ? joined.GroupList()[0] : joined;
    SetAttrLike(JoinablePath(*sources.front()), path);
    // These pointers lead to the source objects themselves, so this must run before Replace
    // deletes them. The list of sources must not be empty.
    std::vector<const TGObject*> replaced;
    for (const TGObjectSpec& source : sources)
        replaced.push_back(&JoinablePath(*source));
    TakeOuterHeads(replaced, path);
}

} // namespace

DrawJoin::DrawJoin(TGPtr<TGDB> db, const JoinSet& settings, bool goesOn)
    : BaseTool(db), mSet(settings), mGoesOn(goesOn)
{
}

// Returns true if objects were joined. The point passed in is ignored in favour of the unsnapped
// one, which is where the user really clicked.
bool DrawJoin::ToolDraw(TGPoint)
{
    mClick = mPointer = mDB->UnsnappedPt();
    TGPoint first, last;
    if (!PickGoodJoinObj(mDB, mClick, mFirst, first, last))
        return false;
    if (!ToolMayChange(mFirst)) {
        PlayMissedPickSnd();
        return false;
    }
    mPaths = JoinPathList(mDB, mFirst, mClick);
    const Ending ending = TrackTwoPhases(mClick, mClick, mPointer, [this](Phase) {
        Step();
        return Typing::none;
    });
    if (ending != Ending::pointed)
        return false;
    // JoinTarget is tested first, so one join takes place even without mGoesOn. A join across a
    // gap ends the loop, and so does a point where nothing can be joined.
    while (JoinTarget() && mGoesOn && !mBridged) {
        // The old paths contain objects that Replace has just deleted, so they are collected again
        // from the new first object.
        mPaths = JoinPathList(mDB, mFirst, mClick);
        const Ending next = TrackNextPoint([this] {
            Step();
            return Typing::none;
        });
        if (next == Ending::cancelled)
            break;
    }
    // Replace clears mWorking, so an earlier join still counts when a later round is cancelled.
    return !mWorking;
}

// Draws with the target of the previous step, then reads the mouse and picks again. The last pick
// is the one that JoinTarget uses.
void DrawJoin::Step()
{
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) { DrawOurObjects(env); });
    Platform::SetCursor(Fernworks::smallPlusCsr());
    ShowLocationPt(mDB, mPointer);
    mLoop.NewTGMouseOSNoToggle(mOption, mShift, mPointer);
    PickTarget();
}

// The object under the pointer

void DrawJoin::PickTarget()
{
    // An object on a path takes precedence; a separate one is considered only if no path was hit.
    mTarget = PickOnPaths();
    mSecond.reset();
    TGObjectSpec other;
    if (!mTarget && PickOneObjS(mDB, mPointer, other) && CanJoinTwo(mFirst, other) && ToolMayChange(other))
        mSecond = other;
}

std::optional<DrawJoin::Target> DrawJoin::PickOnPaths() const
{
    const PickInfoBase pick(mDB);
    std::optional<Target> found;
    for (size_t path = 0; path < mPaths.Paths().size(); ++path) {
        const std::vector<PathObj>& objects = mPaths.Paths()[path].Objects();
        // Starts at 1, so the object at the start of a path is no target. Shift inverts
        // selectEntirePath: pointing at index 2 of 5 objects gives 2 for a part of the path, or 4
        // for all of it. If several objects are hit, the last one found wins.
        for (size_t i = 1; i < objects.size(); ++i)
            if (pick.PickOneObject(mPointer, objects[i].spec))
                found = {path, mSet.selectEntirePath == mShift ? i : objects.size() - 1};
    }
    return found;
}

// Joining

bool DrawJoin::JoinTarget()
{
    if (!mTarget)
        return JoinAcrossGap();
    const JoinPath& path = mPaths.Paths()[mTarget->path];
    std::vector<TGPoint> junctions;
    TGObject joined = path.Joined(mTarget->object, junctions);
    if (joined.EmptyObject())
        return false;
    ReviewForClosed(joined);
    std::vector<TGObjectSpec> sources;
    // The target is included, so index 2 gives three sources.
    for (size_t i = 0; i <= mTarget->object; ++i)
        sources.push_back(path.Objects()[i].spec);
    TakeLook(sources, joined);
    return Replace(sources, joined);
}

// Builds the join for the feedback and for the final result alike, so both agree. It needs
// mSecond. The first copy is turned to end near the click and the second to begin near the
// pointer, which makes the gap lie between them.
TGObject DrawJoin::AcrossGap(std::vector<TGPoint>& junctions) const
{
    const bool isReversed = BeginsNear(*mFirst, mClick);
    const TGObject first = CopyOf(*mFirst, isReversed);
    const TGObject second = CopyOf(**mSecond, !BeginsNear(**mSecond, mPointer));
    TGObject joined = JoinTwoObjs(mOption ? JoinEnds::corner : JoinEnds::bridge, first, second, junctions);
    if (isReversed)
        ReverseObject(joined); // it runs like the first object
    TakeLook({mFirst, *mSecond}, joined);
    return joined;
}

bool DrawJoin::JoinAcrossGap()
{
    std::vector<TGPoint> junctions;
    const TGObject joined = mSecond ? AcrossGap(junctions) : TGObject();
    // mSecond is read again only if there is a result, which implies that it is set. Without a
    // join mBridged becomes false.
    return mBridged = joined.NotEmptyObject() && Replace({mFirst, *mSecond}, joined);
}

/// Puts the result in the place of the first object, or in the current layer if the layers differ.
bool DrawJoin::Replace(const std::vector<TGObjectSpec>& sources, TGObject joined)
{
    // Has to be found out before the deletions and before mFirst gets a new list.
    const bool sameList = std::ranges::all_of(
        sources, [&](const TGObjectSpec& source) { return source.List() == mFirst.List(); });
    mDB->UnselectAll();
    // Comes before the first change, so that the deletions and the insertion can be undone.
    mDB->SetUndo();
    for (const TGObjectSpec& source : sources) {
        // The area is marked for redrawing while the object still exists.
        mDB->InvalObject(source);
        DeleteUObj(mDB, source);
    }
    // The index equals the size of the list, so the result goes to its end.
    if (!sameList)
        mFirst = TGObjectSpec(mDB->CurrentList().size(), mDB->CurrentList());
    SelectCheckInval(mDB, mFirst.List().Insert(mDB, (unsigned long)mFirst.Index(), joined));
    PlayClosePolySnd();
    mWorking = false;

    // The next guide line starts where this join was made.
    mClick = mPointer;
    mTarget.reset();
    mSecond.reset();
    return true;
}

// Feedback

void DrawJoin::DrawOurObjects(TGStrokeworks* env) const
{
    if (!mSecond)
        DrawPaths(env);
    // With a target, DrawPaths already draws the first object as part of the path.
    if (!mTarget)
        Draw(mDB, env, {mFirst}, kHiliteFillDraw, mPaths.Paths().empty());
    DrawScreenGuideLine(mDB, env, mClick, mPointer);
    if (!mSecond)
        return;
    Draw(mDB, env, {*mSecond}, kHiliteFillDraw, true);
    std::vector<TGPoint> junctions;
    DrawObj(mDB, env, AcrossGap(junctions), kHiliteDraw);
    ExplodePts(env, junctions);
}

double DrawJoin::WidestPen() const
{
    double widest = mFirst->PenSize();
    for (const JoinPath& path : mPaths.Paths()) {
        for (const PathObj& object : path.Objects())
            widest = std::max(widest, object.objCopy.PenSize());
    }
    return widest;
}

void DrawJoin::DrawPaths(TGStrokeworks* env) const
{
    // The limit counts objects over all paths together, which keeps each redraw short in a large
    // drawing.
    constexpr size_t kMostShown = 1000;
    // The band has to stay visible beside the widest pen: at zoom 2 a pen of 1 gives 4 + 2 = 6,
    // and at zoom 4 it gives 6 + 4 = 10.
    const double band = (mDB->Zoom() > 2 ? 6 : 4) + WidestPen() * mDB->Zoom();
    size_t shown = 0;
    std::vector<TGPoint> junctions;
    for (size_t path = 0; path < mPaths.Paths().size(); ++path) {
        if (mTarget && mTarget->path != path)
            continue;
        const std::vector<PathObj>& objects = mPaths.Paths()[path].Objects();
        // Without a target index 0 is skipped, because DrawOurObjects draws the first object
        // itself.
        for (size_t i = mTarget ? 0 : 1; i < objects.size() && shown < kMostShown; ++i, ++shown) {
            const bool isChosen = mTarget && i <= mTarget->object;
            if (!isChosen)
                DrawYellowHighlight(mDB, env, band, objects[i].objCopy);
            DrawObj(mDB, env, objects[i].objCopy, isChosen ? kHiliteFillDraw : kStrongFrameDraw);
            // The junction with the previous object is the end that isn't openPt.
            if (i > 0)
                junctions.push_back(objects[i].openPt == objects[i].lastPt ? objects[i].firstPt
                                                                           : objects[i].lastPt);
        }
    }
    ExplodePts(env, junctions);
}
