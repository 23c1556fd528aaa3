/*
 * Builds the text, shapes, notes and leader of a balloon and combines them into one object. The
 * job without a leader lays out everything around a given center in one call. The job with a
 * leader extends this: InitBallStuff builds the parts for both sides once, and Follow then only
 * moves them as the pointer moves. InitBallStuff must therefore run first, and again whenever the
 * texts change. The parts always lie around mCentre, and the side kept in mInfo decides which text
 * and note are used.
 */
#include "TessagramProTools/Balloons/BalloonTextJob.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/LineAgainstObjects.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Text/TGText.h"

using Platform::TextAlignment;

namespace {

constexpr double kLineSpacing = 1;

aTextLocRec Centred()
{
    aTextLocRec place;
    place.SetAlign(TextAlignment::Center);
    return place;
}

/// For a text to the right or to the left of its point.
aTextLocRec Beside(bool right)
{
    // A text to the right of the point is attached at its left edge, and the other way round.
    aTextLocRec place;
    place.SetHVLoc(right ? kTextLeft : kTextRight, kTextVCenter);
    place.SetAlign(right ? TextAlignment::Left : TextAlignment::Right);
    return place;
}

/// Returns the distance from the top of the text to the middle between the top of its first letters and its
/// last baseline. Lines are higher than that, since they have room for descenders.
double MiddleOfLetters(const TGObject& text)
{
    // With one baseline at 12 and a cap height of 9, the letters start at 3 and the middle is 7.5.
    // A second baseline at 26 moves it to 14.5. The layout must have at least one line.
    const QList<Platform::TextLine> lines = text.TextData()->GetWorkingView().Lines();
    const double top = lines.front().baseline - text.TextData()->TextFont().CapHeight();
    return (top + lines.back().baseline) / 2;
}

TGObject UnframedText(const QString& text, const aTextLocRec& place, TGPoint where, double lineSpacing)
{
    TGObject object;
    GetFWTextLocObj(text, place, where, lineSpacing, object);
    object.SetFillPattern(kNonePat());
    // Centers the letters instead of the line box. If the top is at 90, the middle 7.5 below it
    // and the point at 100, the text moves down by 2.5.
    if (place.vLoc == kTextVCenter)
        object.Offset(nullptr, {0, where.v - object.Bounds().top - MiddleOfLetters(object)});
    return object;
}

} // namespace

// Without a leader

bool BalloonOnlyTextJob::HasTwoLines() const
{
    QString text;
    bool twoLines;
    mSetup.GetBallStr(text, twoLines);
    return twoLines;
}

TGObject BalloonOnlyTextJob::Text(aTextLocRec place, TGPoint where, double lineSpacing) const
{
    QString text;
    bool twoLines;
    mSetup.GetBallStr(text, twoLines);
    // A single line stands just above the dividing line. As it is no longer placed by
    // kTextVCenter, UnframedText doesn't center its letters either.
    if (mSetup.HasALine() && !twoLines) {
        place.vLoc = kTextBottom;
        where.v -= 1;
    }
    return UnframedText(text, place, where, lineSpacing);
}

BalloonBody::Boxes BalloonOnlyTextJob::BoxesAround(TGRect text, TGPoint centre) const
{
    constexpr double kSoftCorner = 4;
    const double extra = mSetup.CalcExtraSize();
    TGRect inner;
    if (mSetup.UsesRectObjRect()) {
        inner = mSetup.GetRectObjRect(text, HasTwoLines(), centre);
    } else if (mSetup.UsesWideDiamondObjRect()) {
        inner = mSetup.GetWideDiamondObjRect(text, HasTwoLines(), centre);
    } else {
        // The inner circle of an equilateral triangle has half the radius of the circle through
        // its corners. Doubling the radius around the text thus leaves room for all of it.
        const double radius = mSetup.UsesTriangleObjRadius() ? 2 * mSetup.GetTriangleObjRadius(text)
                                                             : mSetup.GetCircleObjRadius(mDB, text);
        inner = {centre, radius, radius};
    }
    TGRect outer = mSetup.ExtraSizeRect(inner);
    // The inner diamond is twice as wide as high, so it must grow twice as much sideways to keep
    // its edges parallel. With half extents of 40 by 20 and an extra size of 3, the outer one gets
    // 46 by 23.
    if (mSetup.UsesWideDiamondObjRect())
        outer.Outset(extra, 0);
    return {inner, outer, kSoftCorner, kSoftCorner + 2 * extra};
}

BalloonBody BalloonOnlyTextJob::BodyAround(TGObject& text, TGPoint centre) const
{
    if (!mSetup.HasShape())
        return {};
    // The text must already be laid out, because its bounds determine the boxes. It is then
    // colored in place, so a copy has to be made after this call.
    const BalloonBody body(mSetup, BoxesAround(text.Bounds(), centre), BalloonBody::fullSize);
    SetTextObjColor(mSetup.HasWhiteText() ? mSetup.PenColor : FernColor(body.shape.PenColor()).RGB(), text);
    if (mSetup.HasWhiteText() && mSetup.BallShading != kFlatShading)
        text.TextData()->SetTextShadow(true);
    return body;
}

void BalloonOnlyTextJob::GetNoteObj(TGPoint where, bool right, TGObject& result) const
{
    aTextLocRec place = Beside(right);
    place.color = KFernBlack();
    const QString note = mSetup.NoteStr();
    // An empty result lets the callers pass the note on without a test, since empty parts are
    // skipped.
    result = note.isEmpty() ? TGObject() : UnframedText(note, place, where, kLineSpacing);
}

void BalloonOnlyTextJob::AdjustWhereNote(TGRect bounds, bool right, TGPoint& where) const
{
    constexpr double kGap = 4, kForOuterShape = 2, kForShadow = 4;
    // A triangle that points sideways extends farther on the side of its apex.
    const double reach = std::max(bounds.Width() / 2, right ? bounds.right - where.h : where.h - bounds.left);
    // A shape 40 wide around 100 has a reach of 20. With an outer shape and a shadow, the distance
    // is 20 + 4 + 2 + 4 = 30, so the note goes to 130 or 70.
    const double distance = reach + kGap + (mSetup.HasTwoBalls() ? kForOuterShape : 0) +
                            (mSetup.BallShadow != kNoBallShadow ? kForShadow : 0);
    where.h += right ? distance : -distance;
}

TGObject BalloonOnlyTextJob::BallOnlyText(TGPoint centre, bool preview) const
{
    constexpr double kReadableSize = 12;
    constexpr std::array<double, 4> kSpacingByClearance{0, 1, 5, 1};
    aTextLocRec place = Centred();
    // Small fonts are enlarged for the preview: 9 becomes 12. The shapes grow along, as they are
    // sized by this text.
    if (preview)
        place.SetFontSize(std::max(place.style.FontSize(), kReadableSize));
    const bool divided = mSetup.HasALine() && HasTwoLines();
    return Text(place, centre, divided ? kSpacingByClearance.at(size_t(mSetup.TextClear)) : kLineSpacing);
}

void BalloonOnlyTextJob::CreateBallOnlyObj(TGPoint centre, TGObject& result, bool preview) const
{
    TGObject text = BallOnlyText(centre, preview);
    if (!mSetup.HasShape()) {
        result = text;
        return;
    }
    const BalloonBody body = BodyAround(text, centre);
    TGObject note;
    // This moves the local copy of the center to the place of the note, so the text and the body
    // have to be finished before.
    AdjustWhereNote(body.Bounds(), true, centre);
    GetNoteObj(centre, true, note);

    InitXTNLObj(XTNLObjectUUID::MarkerObjID, result);
    for (const TGObject& part : {body.shadow, body.outer, body.shape, text, body.divider, note})
        AppendNonEmpty(part, result.GroupList());
    result.SetChanged();
}

TGRect BalloonOnlyTextJob::BallOnlyBounds(TGPoint centre, bool preview) const
{
    TGObject text = BallOnlyText(centre, preview);
    // Only the inner shape counts here. The shadow, the outer shape and the note lie outside these
    // bounds.
    return mSetup.HasShape() ? BodyAround(text, centre).Bounds() : text.Bounds();
}

void BalloonOnlyTextJob::GetSampleLeader(TGRect view, TGRect bounds, TGObject& result) const
{
    constexpr TGPoint kTipFromCorner(45, -45);
    const TGPoint tip = view.BottomLeft() + kTipFromCorner, middle = view.MidPt();
    // The reverse of OffsetTheBall: the shape is to be centered in the view, and the end of the
    // leader follows from that.
    const TGPoint end = middle - ShoulderToCentre(mSetup, bounds, true, true);
    // Vertical coordinates grow downwards. A tip at 180 and a middle at 90 give 150.
    const double aThirdUp = tip.v - (tip.v - middle.v) / 3;

    std::vector<TGPoint> bends;
    TGPoint elbow = end;
    switch (mSetup.LeaderType) {
    case kStraightLeader:
        bends = {{tip.h + 40, aThirdUp}, {tip.h + 25, (middle.v + aThirdUp) / 2}};
        break;
    case kHorizontalShoulder:
        bends = {{tip.h + 45, aThirdUp}};
        elbow.h -= bounds.Width() / 2;
        break;
    case kVerticalShoulder:
        bends = {{tip.h + 25, end.v + (tip.v - end.v) / 3}};
        elbow.v += bounds.Height() / 2;
        break;
    case kNoLeader:
        result = {};
        return;
    }

    std::vector points{tip};
    if (mSetup.SmoothLeader)
        points.insert(points.end(), bends.begin(), bends.end());
    // A straight leader has no elbow, and adding it would repeat the end point.
    if (elbow != end)
        points.push_back(elbow);
    points.push_back(end);
    result = LeaderThrough(points, mSetup.SmoothLeader);
}

// With a leader

void BalloonTextJob::InitBallStuff(TGPtr<TGDB> db, TGPoint point, bool firstPass)
{
    mDB = db;
    if (firstPass)
        InitializeLeader(point);

    // Everything is built around the tip first. mCentre must be where the parts really are, since
    // OffsetTheBall moves them by the difference to the new center.
    mCentre = mPoints.front();
    // A bare text at a horizontal shoulder starts or ends at the shoulder, so the two sides need
    // different alignments. In the other cases, the left text is a copy of the right one.
    const bool endsShoulder = !mSetup.HasShape() && mSetup.LeaderType == kHorizontalShoulder;
    mRightText = Text(endsShoulder ? Beside(true) : Centred(), mCentre, kLineSpacing);
    if (!mSetup.HasShape())
        mRightText.SetFillPattern(kWhitePat()); // hides the end of the leader
    mBody = BodyAround(mRightText, mCentre);
    mLeftText = endsShoulder ? Text(Beside(false), mCentre, kLineSpacing) : mRightText.Copy();
    mLeftText.SetAttributeRef(mRightText.AttributeRef());

    // Notes for both sides are made now, so that a change of side during the drag only selects
    // another part. Each is emptied first, in case an earlier pass left one.
    for (const bool right : {true, false}) {
        TGObject& note = (right ? mRightNote : mLeftNote) = TGObject();
        TGPoint where = mCentre;
        AdjustWhereNote(mBody.Bounds(), right, where);
        if (mSetup.HasShape())
            GetNoteObj(where, right, note);
    }
    // Brings the rebuilt parts from the tip back to the end of the leader.
    Follow(mPoints.back());
}

void BalloonTextJob::InitializeLeader(TGPoint tip)
{
    // The first point is the tip, the last one the moving end. As long as they are equal, IsSeen
    // treats the leader as absent.
    mPoints = {tip, tip};
}

void BalloonTextJob::Follow(TGPoint point)
{
    // The order matters: the side depends on the points, and the position of the balloon on the
    // side.
    SetTheLeader(point);
    CalcTheLeaderSide();
    OffsetTheBall();
}

void BalloonTextJob::AddToLeader(TGPoint point)
{
    SetTheLeader(point);
    // The point is added once more as the new end of the leader, while the bend itself stays in
    // the list.
    mPoints.push_back(point);
    Follow(point);
}

void BalloonTextJob::CalcTheLeaderSide()
{
    // The side is worked out afresh from all legs, from the tip onwards, so nothing is left over
    // from an earlier pointer position.
    mInfo = BallInfoRec(mSetup.LeaderType, true, true);
    for (size_t leg = 1; leg < mPoints.size(); ++leg)
        mInfo.FollowLeg(0, mPoints[leg - 1], mPoints[leg]);
}

TGPoint BalloonTextJob::LBPoint() const
{
    constexpr double kForOuterShape = 4;
    // A smooth leader to a shape gets a shoulder as long as the shape is wide. From (100, 50), a
    // length of 22 to the left ends at (78, 50).
    const double length = (mSetup.SmoothLeader && mSetup.HasShape() ? mBody.Bounds().Width()
                                                                    : mDB->DimensionSetup().CDLeadLen()) +
                          (mSetup.HasTwoBalls() ? kForOuterShape : 0);
    if (mSetup.LeaderType == kHorizontalShoulder)
        return mPoints.back() + TGPoint(mInfo.right ? length : -length, 0);
    return mPoints.back() + TGPoint(0, mInfo.up ? -length : length);
}

void BalloonTextJob::OffsetTheBall()
{
    const TGPoint end = HasShoulder(mSetup.LeaderType) ? LBPoint() : mPoints.back();
    const TGPoint centre = end + ShoulderToCentre(mSetup, mBody.Bounds(), mInfo.right, mInfo.up);
    // The parts of the unused side move as well, so they are in place when the side changes.
    for (TGObject* const part : {&mBody.shadow, &mBody.outer, &mBody.shape, &mBody.divider, &mRightText,
                                 &mLeftText, &mRightNote, &mLeftNote})
        if (part->NotEmptyObject())
            part->Offset(mDB, centre - mCentre);
    mCentre = centre;
}

/// A straight leader may be hidden by the balloon. Without a drag, there is no leader.
bool BalloonTextJob::IsSeen(const TGLine& leader) const
{
    constexpr double kLeastSeen = 6;
    const TGObject& outline = mBody.outer.NotEmptyObject()   ? mBody.outer
                              : mBody.shape.NotEmptyObject() ? mBody.shape
                                                             : mRightText;
    // Checks the line from a point 6 along the leader to the center. If that point is outside the
    // outline, the line has to cross it; if it is inside, the balloon hides nearly all of the
    // leader.
    const TGPoint seenTo = leader.p1 + leader.Delta().Normalized() * kLeastSeen;
    return mPoints.front() != mPoints.back() && leader.Length() >= kLeastSeen &&
           LineCrossesObj(seenTo, mCentre, outline);
}

TGObject BalloonTextJob::Leader() const
{
    std::vector<TGPoint> points = mPoints;
    // The shoulder is added to a copy only, since mPoints has to keep the pointer's position as
    // its last point.
    if (HasShoulder(mSetup.LeaderType))
        points.push_back(LBPoint());
    TGObject leader = LeaderThrough(points, mSetup.SmoothLeader);
    PurgePoly(leader, leader);

    const TGPolygonRef kept = leader.PolygonRef();
    // A leader that still has a bend is kept without a test. One with two points becomes a simple
    // line, or nothing if it can't be seen.
    if (kept.size() > 2)
        return leader;
    return IsSeen({kept.front(), kept.back()}) ? ShortPolyToLine(leader) : TGObject();
}

std::array<const TGObject*, 6> BalloonTextJob::Parts() const
{
    // The order is from back to front, so the text covers the shape. The pointers refer to members
    // of this job and are valid only as long as it exists.
    return {&mBody.shadow,  &mBody.outer,
            &mBody.shape,   mInfo.right ? &mRightText : &mLeftText,
            &mBody.divider, mInfo.right ? &mRightNote : &mLeftNote};
}

TGObject BalloonTextJob::CreateObject() const
{
    const TGObject leader = Leader();
    TGObject group(TGObjectType::grp);
    // Only a balloon with a visible leader stores its type and direction. Otherwise the parts form
    // a group in one piece.
    if (leader.NotEmptyObject()) {
        InitXTNLObj(XTNLObjectUUID::BallTextObjID, group);
        mInfo.StoreInfo(&group);
    } else {
        SetOnePiece(group);
    }
    const TGObjectList members = group.GroupList();
    AppendNonEmpty(leader, members);
    for (const TGObject* const part : Parts())
        AppendNonEmpty(*part, members);
    group.SetChanged();
    // A bare text without a visible leader is returned by itself and not as a group of one.
    return members.size() == 1 ? members[0].Copy() : group;
}

void BalloonTextJob::AddObjects() const
{
    SetTheObject(mDB, CreateObject());
}

void BalloonTextJob::DrawTheObjects(TGStrokeworks* env) const
{
    // The leader comes first, so that the shapes, or the white fill of a bare text, cover its end.
    FrameTheLeader(env);
    for (const TGObject* const part : Parts())
        if (part->NotEmptyObject())
            DrawObj(mDB, env, *part, kNormalDraw);
}

void BalloonTextJob::FrameTheLeader(TGStrokeworks* env) const
{
    if (const TGObject leader = Leader(); leader.NotEmptyObject())
        DrawObj(mDB, env, leader, kStrongFrameDraw);
}
