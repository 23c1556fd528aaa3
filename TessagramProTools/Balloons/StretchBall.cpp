/*
 * Lets the user drag the handles of a balloon, and add or delete points of its leader. Dragging
 * goes through EditBalloon on a copy, either for the stretch handler or in the loop of
 * BallReshaper. In BallReshaper, mBalloon is the working copy that the feedback draws, and Store
 * puts a copy of it in the document. The first Store also records the undo, so a whole reshaping
 * is undone at once. Points are added and deleted only in front of the part of the leader that
 * belongs to the balloon.
 */
#include "TessagramProTools/Balloons/StretchBall.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/ShowLocRec.h"
#include "TessagramProTools/Balloons/BalloonKind.h"
#include "TessagramProTools/Balloons/EditBalloon.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

TGObject Stretched(const TGObject& balloon, short handle, TGPoint point, bool constrain)
{
    TGObject copy = balloon.CopyPreservingIdentity();
    EditBalloon(handle, point, constrain, &copy);
    return copy;
}

// The parts follow the leader, so equal leader points mean that a drag has changed nothing.
bool SameLeader(const TGObject& a, const TGObject& b)
{
    return LeaderPoints(LeaderOf(a)) == LeaderPoints(LeaderOf(b));
}

class BallHandler : public StretchedCopyHandler
{
    TGObject StretchedCopy() const override
    {
        // The tool constrains the angle from where the drag began, but the angle of a leader is measured from
        // the point beside it.
        const TGPoint point = Constraining() ? mDB->SnappedPt() : mCurrent;
        return Stretched(mTarget, short(mHandle), point, Constraining());
    }
    bool Differs(const TGObject& balloon) const override { return !SameLeader(balloon, mTarget); }
};

/// Returns the segment that a new point at the click would divide, by the index of its first point.
size_t LegAt(TGPtr<TGDB> db, const TGObject& leader, TGPoint click)
{
    if (leader.ObjectType() == TGObjectType::poly) {
        long leg;
        TGPoint foot;
        PickPolyLeg(db, click, leader, leg, foot);
        return size_t(leg);
    }
    const std::vector<TGPoint> points = LeaderPoints(leader);
    const auto detour = [&](size_t leg) {
        return LineLength(points[leg], click) + LineLength(points[leg + 1], click);
    };
    // The shortest way over the click wins, and the earlier segment in a tie. For (0, 0), (10, 0),
    // (10, 10) and a click at (10, 4), the ways are 14.8 and 10, so the result is 1. With two
    // points, the result is 0.
    size_t best = 0;
    for (size_t leg = 1; leg + 1 < points.size(); ++leg)
        if (detour(leg) < detour(best))
            best = leg;
    return best;
}

/// Works on a copy, which replaces the balloon after each change.
class BallReshaper : public BaseTool
{
public:
    // The feedback keeps a pointer to mBalloon, so assigning a new state to mBalloon is enough to
    // have it drawn.
    BallReshaper(TGPtr<TGDB> db, const TGObjectSpec& place)
        : BaseTool(db), mPlace(place), mBalloon(place->CopyPreservingIdentity()), mFeedback(db, &mBalloon)
    {
    }

    bool ToolDraw(TGPoint pointer) override;
    void DragHandle(short handle, TGPoint point);

private:
    /// Returns false if the user ended the reshaping instead.
    bool WaitForPress(TGPoint& pointer);
    void WaitForRelease(TGPoint& pointer);
    void AddPoint(TGPoint click);
    void DeletePoint(short handle);
    void SetPoints(const std::vector<TGPoint>& points);
    void Store();

    TGObjectSpec mPlace;
    TGObject mBalloon;
    UpdateReshapeBall mFeedback;
};

bool BallReshaper::ToolDraw(TGPoint pointer)
{
    SetStepsDone(1);
    // The press that started the tool must end first, or it would count as a click on the balloon.
    WaitForRelease(pointer);
    while (WaitForPress(pointer)) {
        // Handles are picked where the pointer really is, since snapping could pull the click off
        // a handle. The drag itself uses the snapped point.
        const TGPoint click = mLoop.LastUnsnappedPt();
        const short handle = FindOurBallHandles(mDB, click, false, &mBalloon);
        const bool withOption = OptionKeyIsDown();
        if (withOption)
            handle == kNoHandle ? AddPoint(click) : DeletePoint(handle);
        else if (handle != kNoHandle)
            DragHandle(handle, pointer);
        WaitForRelease(pointer);
        // A plain click away from the handles ends the reshaping, but only after its release, so
        // that the release isn't left over.
        if (!withOption && handle == kNoHandle)
            break;
    }
    // Store clears mWorking at the first change, so this tells whether the balloon was changed.
    return !mWorking;
}

bool BallReshaper::WaitForPress(TGPoint& pointer)
{
    // A key or Escape ends the loop without a press. Until then, each pass redraws the handles and
    // sets the cursor again, because the Option key can go up or down at any time.
    for (bool byKey = false; !byKey && !mLoop.Escaped(); mLoop.MouseDown(byKey)) {
        if (!mLoop.MouseUp())
            return true;
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) { mFeedback.BufferedCustomHandles(env); });
        Platform::SetCursor(GetModKeys() == kOptionOnly ? Fernworks::penPlusMinus() : Fernworks::plusCsr());
        ShowLocationPt(mDB, pointer);
        mLoop.NewTGMouse(pointer);
    }
    return false;
}

void BallReshaper::WaitForRelease(TGPoint& pointer)
{
    while (!mLoop.MouseUp() && !mLoop.Escaped()) {
        mLoop.NewTGMouse(pointer);
        mLoop.MouseDown();
    }
}

void BallReshaper::DragHandle(short handle, TGPoint point)
{
    // Each pass stretches this state, not the result of the pass before. Otherwise flips and
    // shifts would add up, and the balloon would depend on the path of the pointer.
    const TGObject before = mBalloon;
    const TGPoint start = point;
    FernEdit edit(mDB);
    edit.SetUpPoint();
    Platform::SetCursor(Fernworks::plusCsr());

    Typing typing = Typing::none;
    do {
        mLoop.Scroll();
        mBuffer.Show([&](TGStrokeworks* env) {
            mFeedback.BufferedCustomDraw(env);
            mFeedback.BufferedCustomHandles(env);
        });
        ShowPointInfo(edit, point);
        bool shift;
        mLoop.NewTGMouseS(shift, point);
        typing = TypeOnTab([&] { return edit.EditPoint(point); });
        // Back at the start, the balloon is exactly as before. A typed point is taken as it is, so
        // Shift doesn't constrain it.
        mBalloon =
            point == start ? before : Stretched(before, handle, point, shift && typing == Typing::none);
    } while (mLoop.MouseDown());

    // Escape and cancelled typing restore the balloon. A drag that leaves the leader as it was
    // stores nothing, and so records no undo.
    if (mLoop.Escaped() || typing == Typing::cancelled)
        mBalloon = before;
    else if (!SameLeader(mBalloon, before))
        Store();
}

void BallReshaper::AddPoint(TGPoint click)
{
    const TGObject leader = LeaderOf(mBalloon);
    std::vector<TGPoint> points = LeaderPoints(leader);
    if (points.size() < 2)
        return BMU::TGSysBeep();
    // The click has to hit the leader itself, not just the balloon.
    if (!PickInfoBase(mDB).PickOneObject(click, &leader))
        return PlayMissedPickSnd();

    // The last segment that may be divided. With 4 points, of which 2 are at the balloon, this is
    // segment 1. Segment 2 is the shoulder.
    const size_t leg = LegAt(mDB, leader, click), lastLeg = points.size() - 1 - PointsAtBall(mBalloon);
    if (leg > lastLeg && leader.ObjectType() != TGObjectType::smooth)
        return BMU::TGSysBeep(); // a shoulder stays straight
    // On a smooth leader, a click nearest to the shoulder puts the point just before the elbow: in
    // the example, min(2, 1) + 1 makes it index 2.
    points.insert(points.begin() + long(std::min(leg, lastLeg)) + 1, click);
    PlayPickSound();
    SetPoints(points);
}

void BallReshaper::DeletePoint(short handle)
{
    std::vector<TGPoint> points = LeaderPoints(LeaderOf(mBalloon));
    // The tip and the points at the balloon have to stay. With 4 points, of which 2 are at the
    // balloon, only handle 2 can go: 2 + 2 is not above 4, but 3 + 2 is.
    if (handle == 1 || size_t(handle) + PointsAtBall(mBalloon) > points.size())
        return BMU::TGSysBeep();
    points.erase(points.begin() + handle - 1);
    PlayPopSnd();
    SetPoints(points);
}

void BallReshaper::SetPoints(const std::vector<TGPoint>& points)
{
    const TGObject old = LeaderOf(mBalloon);
    // A line has room for two points only, so it becomes a polygon. It remains one even if later
    // deletions leave two points.
    TGObject leader =
        NewObjectLike(old, old.ObjectType() == TGObjectType::line ? TGObjectType::poly : old.ObjectType());
    leader.SetPolygonRef(TGPolygonRef(points));
    ReplaceOurLeader(&mBalloon, leader);
    Store();
}

void BallReshaper::Store()
{
    // Has to come before mPlace is replaced, while the document still holds the old balloon. Later
    // changes in the same reshaping skip it.
    if (std::exchange(mWorking, false))
        mDB->SetObjectUndo(mPlace);
    // Invalidated before and after the exchange, so that both the old and the new area are
    // redrawn.
    mDB->InvalObject(mPlace);
    // The document gets its own copy, because mBalloon goes on changing during the next drag.
    mPlace = mBalloon.CopyPreservingIdentity();
    mPlace->Select();
    mPlace->SetChanged();
    mDB->InvalObject(mPlace);
    mDB->InvalSelectionInfo();
}

} // namespace

TGStretchHandlerBase* StretchBallHandler()
{
    // One handler serves all stretches and lives until the program ends, so the caller must not
    // delete it.
    static BallHandler handler;
    return &handler;
}

void StretchBall(TGPtr<TGDB> db, short handle, const TGPoint& start, const TGObjectSpec& place)
{
    // A single drag, without the loop that waits for more clicks.
    BallReshaper(db, place).DragHandle(handle, start);
}

bool ReshapeBall(TGPtr<TGDB> db, const TGObjectSpec& place)
{
    return BallReshaper(db, place).ToolDraw(db->SnappedPt());
}

void UpdateReshapeBall::BufferedCustomDraw(TGStrokeworks* env)
{
    // Restores the graphics state on return, so PenNormal doesn't affect what is drawn next.
    const StGraphicsState state(env);
    env->PenNormal();
    DrawItem(env, mBalloon);
}

void UpdateReshapeBall::BufferedCustomHandles(TGStrokeworks* env)
{
    DrawBallHandles(mDB, env, LeaderOf(*mBalloon), false);
}
