/*
 * Changes a balloon after one point of its leader has moved. BalloonEdit reads the leader's
 * points, the rotation and the sides of the parts, and Move sends the handle to the method for the
 * end, the elbow or the shoulder. These first mirror the parts about their old position if a side
 * has changed, and then shift them by the same distance as the leader's end or elbow. Store writes
 * the points and sides back. Member 0 of the group is the leader, and the other members are the
 * parts that move along.
 */
#include "TessagramProTools/Balloons/EditBalloon.h"

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramProTools/Balloons/BalloonKind.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

namespace {

/// Returns how far the balloon is rotated, in degrees.
double TextAngle(const TGObjectList& members)
{
    // The first text speaks for the whole balloon. Without a text, the balloon counts as not
    // rotated.
    for (const TGObject& member : members)
        if (member.ObjectType() == TGObjectType::kAdvText)
            return RadToDeg(member.TextData()->Angle());
    return 0;
}

class BalloonEdit
{
public:
    explicit BalloonEdit(TGObject& balloon)
        : mBalloon(balloon), mMembers(balloon.GroupList()), mPoints(LeaderPoints(LeaderOf(balloon))),
          mAngle(TextAngle(mMembers))
    {
        mBefore.GetInfo(&balloon);
        if (mPoints.size() >= 2)
            ReadSides();
        // From here on, a side that differs between mInfo and mBefore means that this edit has to
        // mirror parts.
        mInfo = mBefore;
    }

    void Move(short handle, TGPoint point, bool constrain);

private:
    enum class Which { all, notes };

    void ReadSides();
    void MoveEnd(TGPoint point);
    void MoveElbow(TGPoint point);
    void MoveShoulderEnd(TGPoint point);
    /// Flips the balloon if the direction of the shoulder has changed. Returns false if it hasn't.
    bool FlipWithShoulder(TGPoint pivot);
    void MirrorSideways(Which which, TGPoint pivot);
    void MirrorParts(Which which, TGPoint a, TGPoint b, bool swapAlignment);
    void OffsetParts(TGPoint offset);
    void Store();

    TGPoint& FromEnd(size_t place) { return mPoints[mPoints.size() - 1 - place]; }

    TGObject& mBalloon;
    TGObjectList mMembers;
    std::vector<TGPoint> mPoints;
    double mAngle;
    BallInfoRec mBefore, mInfo;
};

/// After a balloon was flipped, its parts are on other sides than it has stored.
void BalloonEdit::ReadSides()
{
    const TGPoint end = FromEnd(0);
    // Gives a point relative to the end of the leader in the balloon's own directions, so that the
    // comparisons below also hold for a rotated balloon.
    const auto fromEnd = [&](TGPoint point) {
        RotatePtAbout(point, mAngle, end);
        return point - end;
    };
    const TGPoint elbow = fromEnd(FromEnd(1));
    if (mBefore.leaderType == kVerticalShoulder && elbow.v != 0)
        mBefore.up = elbow.v > 0;
    // An elbow to the left of the end puts the balloon on the right. If neither is further left,
    // the stored side stands.
    if (mBefore.leaderType == kHorizontalShoulder) {
        mBefore.right = elbow.h == 0 ? mBefore.right : elbow.h < 0;
        return;
    }
    // Without a horizontal shoulder, the leader doesn't tell the side, so the position of the note
    // does.
    const auto note = std::ranges::find_if(mMembers, TextNotJustCenter);
    if (note != mMembers.end())
        mBefore.right = fromEnd(note->Bounds().MidPt()).h > 0;
}

void BalloonEdit::Move(short handle, TGPoint point, bool constrain)
{
    // With fewer than two points there is no leader to edit, and returning here also keeps Store
    // from touching member 0.
    const long count = std::ssize(mPoints);
    if (count < 2 || handle < 1)
        return;
    const bool hasShoulder = HasShoulder(mInfo.leaderType) && count > 2, isEnd = handle >= count;
    // Handles beyond the last point count as the end. With a shoulder and three points, handle 1
    // is the tip, 2 the elbow and 3 the end of the shoulder.
    const size_t index = size_t(isEnd ? count : handle) - 1;
    if (constrain && !(isEnd && hasShoulder)) // the shoulder keeps its own direction
        Restrict(mPoints[index == 0 ? 1 : index - 1], point);
    if (isEnd)
        hasShoulder ? MoveShoulderEnd(point) : MoveEnd(point);
    else if (hasShoulder && handle == count - 1)
        MoveElbow(point);
    else
        mPoints[index] = point;
    Store();
}

void BalloonEdit::MoveEnd(TGPoint point)
{
    const TGPoint oldEnd = std::exchange(FromEnd(0), point);
    CalcLeaderSide(mAngle, FromEnd(1), point, mInfo.right, mInfo.up);
    // The notes are mirrored about the old end because the parts are still there. The shift to the
    // new end follows.
    if (mInfo.right != mBefore.right)
        MirrorSideways(Which::notes, oldEnd);
    OffsetParts(point - oldEnd);
}

void BalloonEdit::MoveElbow(TGPoint point)
{
    const TGPoint oldElbow = std::exchange(FromEnd(1), point), oldEnd = FromEnd(0);
    mInfo.FollowLeg(mAngle, FromEnd(2), point);
    // The end is mirrored through the old elbow and then shifted with it. With an elbow at (100,
    // 50) and an end at (120, 50), a flip gives (80, 50). If the elbow went to (200, 80), the end
    // arrives at (180, 80).
    if (FlipWithShoulder(oldElbow))
        MirrorPt(oldEnd, oldElbow, FromEnd(0));
    // Above or below a vertical shoulder, the note can change sides on its own. The shoulder's
    // line is the axis, and it is the same line before and after a flip.
    if (mInfo.leaderType == kVerticalShoulder && mInfo.right != mBefore.right)
        MirrorParts(Which::notes, oldElbow, oldEnd, true);
    FromEnd(0) += point - oldElbow;
    OffsetParts(point - oldElbow);
}

void BalloonEdit::MoveShoulderEnd(TGPoint point)
{
    constexpr double kShortestShoulder = 3;
    const TGPoint elbow = FromEnd(1), oldEnd = FromEnd(0);
    // Projecting the point onto the line of the shoulder keeps its direction, so a drag can only
    // change its length or take it past the elbow.
    const TGPoint end = FernPerpendicularPt(point, elbow, oldEnd);
    // Written as a negation so that a length that isn't a number is refused too. Nothing has been
    // changed at this point.
    if (!(LineLength(elbow, end) > kShortestShoulder))
        return;
    FromEnd(0) = end;
    mInfo.FollowLeg(mAngle, elbow, end);
    FlipWithShoulder(oldEnd);
    OffsetParts(end - oldEnd);
}

bool BalloonEdit::FlipWithShoulder(TGPoint pivot)
{
    // A horizontal shoulder mirrors across the balloon's upright axis, which exchanges left and
    // right. A vertical one mirrors across its level axis, so text alignment stays as it is. The
    // 100 only sets a second point to fix the direction of the axis.
    if (mInfo.leaderType == kHorizontalShoulder && mInfo.right != mBefore.right)
        MirrorSideways(Which::all, pivot);
    else if (mInfo.leaderType == kVerticalShoulder && mInfo.up != mBefore.up)
        MirrorParts(Which::all, pivot, RadialPt(pivot, -mAngle, 100), false);
    else
        return false;
    return true;
}

void BalloonEdit::MirrorSideways(Which which, TGPoint pivot)
{
    MirrorParts(which, pivot, RadialPt(pivot, -90 - mAngle, 100), true);
}

void BalloonEdit::MirrorParts(Which which, TGPoint a, TGPoint b, bool swapAlignment)
{
    // Starts at 1 because the leader's points are kept in mPoints and written by Store. Mirroring
    // them here as well would move the leader twice.
    for (size_t index = 1; index < mMembers.size(); ++index) {
        if (which == Which::notes && !TextNotJustCenter(mMembers[index]))
            continue;
        MirrorTheObj(mMembers[index], a, b);
        if (swapAlignment)
            MirrorTEJustify(TGObjectSpec(index, mMembers));
    }
}

void BalloonEdit::OffsetParts(TGPoint offset)
{
    for (size_t index = 1; index < mMembers.size(); ++index)
        mMembers[index].Offset(nullptr, offset);
}

void BalloonEdit::Store()
{
    // A line takes just its two ends, and other leaders take the whole list of points.
    TGObject& leader = mMembers[0];
    if (leader.ObjectType() == TGObjectType::line)
        leader.SetLinePts(mPoints.front(), mPoints.back());
    else
        leader.SetPolygonRef(TGPolygonRef(mPoints));
    mInfo.StoreInfo(&mBalloon);
    CheckObjectBounds(mBalloon);
}

} // namespace

void EditBalloon(short handle, TGPoint point, bool constrain, TGObject* balloon)
{
    BalloonEdit(*balloon).Move(handle, point, constrain);
}
