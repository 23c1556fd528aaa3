/*
 * Gives balloons with a leader their behavior as external objects. Finding and painting handles,
 * changing attributes, stretching and access to the points are entered in one method table, which
 * is registered for both kinds of balloon. These functions rely on the leader being the first
 * member of the group. Its type and side are kept apart from the geometry, as a small record in
 * the balloon's collection data, and that record decides how many of the leader's last points move
 * with the text.
 */
#include "TessagramProTools/Balloons/BalloonKind.h"

#include "BMUtilities/FourCharCode.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramProTools/Balloons/EditBalloon.h"
#include "TessagramProTools/Balloons/StretchBall.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

constexpr quint32 kInfoTag = FourCharCode("FERN");
constexpr int kInfoID = 1;
constexpr TGUUID kKinds[] = {XTNLObjectUUID::BallTextObjID, XTNLObjectUUID::NewBallTextObjID};

// Hit testing and drawing choose the size of a handle by the same flag, so pass the value here
// that the handles were drawn with.
TGRect CalcWhichHndl(TGPtr<TGDB> db, TGPoint point, bool standard)
{
    TGRect square;
    (standard ? CalcHndlR : CalcBigHndl)(db, square, point);
    return square;
}

void DrawWhichHandle(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint point, bool standard)
{
    (standard ? DrawStdHndl : DrawEditHandle)(db, env, point);
}

/// A fill is meant for the shape, not for a box behind each text.
bool FillMembers(short code, const TGObjectList& members, TGAttributeRec& values)
{
    using T = TGObjectType;
    // True if a member other than the leader is a shape; lines and texts don't count. Starting at
    // begin() + 1 needs at least one member, which ChangeBallAttr checks before.
    const bool hasRing = std::any_of(members.begin() + 1, members.end(), [](const TGObject& member) {
        return !member.WhatObjInSet(T::line, T::kAdvText);
    });
    // With a shape, a text takes the fill only if it has a fill pattern already. Without one, the
    // texts are filled themselves.
    for (size_t index = 1; index < members.size(); ++index)
        if (TGObject& member = members[index];
            !hasRing || member.ObjectType() != T::kAdvText || member.FillPattern())
            ChangeAttrRec(code, &member, values);
    // False if the leader is the only member, since there was nothing to fill.
    return members.size() > 1;
}

// Moves an arrow from the end at the ball to the start, which is the tip. An arrow that is at the
// start already stays there.
void KeepArrowAtTip(TGObject& leader)
{
    if (!leader.ArrowAtEnd())
        return;
    leader.SetArrowAtStart(true);
    leader.SetArrowAtEnd(false);
}

} // namespace

void CalcLeaderSide(double angle, TGPoint from, TGPoint to, bool& right, bool& up)
{
    // Rotated first, so that the side is judged along the axes of the text. v grows downward: a
    // run with h 30 and v -10 sets `right` to true and leaves `up` alone, while h 5 and v -20 sets
    // `up` to true. An exact diagonal changes neither.
    RotatePtAbout(to, angle, from);
    const TGPoint run = to - from;
    if (std::abs(run.h) > std::abs(run.v))
        right = run.h >= 0;
    else if (std::abs(run.v) > std::abs(run.h))
        up = run.v <= 0;
}

void BallInfoRec::FollowLeg(double angle, TGPoint from, TGPoint to)
{
    CalcLeaderSide(angle, from, to, right, up);
    // CalcLeaderSide worked on copies, so the point has to be rotated here again for the tests
    // below.
    RotatePtAbout(to, angle, from);
    // For a steep run with h -5 and v -40, the call above has set only `up`. A horizontal shoulder
    // needs `right`, so it is taken from the sign of h and becomes false. If h doesn't change at
    // all, the old side stays.
    if (leaderType == kHorizontalShoulder && to.h != from.h)
        right = to.h > from.h;
    else if (leaderType == kVerticalShoulder && to.v != from.v)
        up = to.v < from.v;
}

void BallInfoRec::Put(TGStreamBase& stream) const
{
    // This order is the stored format. Get has to read the same fields in the same order.
    stream.PutSInt8(qint8(leaderType));
    stream.PutBool(right);
    stream.PutBool(up);
}

void BallInfoRec::Get(TGStreamBase& stream)
{
    leaderType = aLeaderType(stream.GetSInt8());
    right = stream.GetBool();
    up = stream.GetBool();
}

std::string BallInfoRec::Flatten() const
{
    // Unflatten opens its stream with the same header flag, so change both together or not at all.
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    stream.WriteHeader();
    Put(stream);
    return stream.StringBuffer();
}

void BallInfoRec::Unflatten(const std::string& bytes)
{
    TGSimpleStream stream(QByteArray::fromStdString(bytes), TGStreamBase::kWithHeader);
    Get(stream);
}

void BallInfoRec::GetInfo(const TGObject* balloon)
{
    // The current record is flattened only to get a buffer of the right size, which the call then
    // fills. A result other than 0 means that there was nothing to read.
    std::string bytes = Flatten();
    if (balloon->GetCollectionData(kInfoTag, kInfoID, unsigned(bytes.size()), bytes.data()) == 0)
        Unflatten(bytes);
}

void BallInfoRec::StoreInfo(TGObject* balloon) const
{
    const std::string bytes = Flatten();
    balloon->SetCollectionData(kInfoTag, kInfoID, unsigned(bytes.size()), bytes.data());
}

bool IsBalloonWithLeader(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::xtnlGrp &&
           std::ranges::count(kKinds, object.XTNLObjectUUID()) > 0;
}

std::vector<TGPoint> LeaderPoints(const TGObject& leader)
{
    if (leader.WhatObjInSet(TGObjectType::poly, TGObjectType::smooth))
        return leader.PolygonRef().Points();
    if (leader.ObjectType() != TGObjectType::line)
        return {};
    TGPoint tip, end;
    leader.GetLinePts(tip, end);
    return {tip, end};
}

TGObject LeaderOf(const TGObject& balloon)
{
    const TGObjectList members = balloon.GroupList();
    return members.empty() ? TGObject() : members[0];
}

size_t PointsAtBall(const TGObject& balloon)
{
    BallInfoRec info;
    info.GetInfo(&balloon);
    // A shoulder adds its elbow to the end, but only if a third point exists: a leader of two
    // points has no elbow, so just its end belongs to the ball.
    return HasShoulder(info.leaderType) && LeaderPoints(LeaderOf(balloon)).size() > 2 ? 2 : 1;
}

void ReplaceOurLeader(TGObject* balloon, TGObject leader)
{
    leader.Select();
    leader.SetChanged();
    // The new leader must take the first place, since its position in the group is all that
    // identifies it.
    balloon->GroupList().FirstObject() = leader;
    balloon->SetChanged();
}

short FindOurBallHandles(TGPtr<TGDB> db, TGPoint point, bool standard, const TGObject* balloon)
{
    const std::vector<TGPoint> points = LeaderPoints(LeaderOf(*balloon));
    // Handles count from 1, so a hit on the tip, at index 0, returns 1. Where handles overlap, the
    // one closer to the tip wins.
    for (size_t index = 0; index < points.size(); ++index)
        if (CalcWhichHndl(db, points[index], standard).Contains(point))
            return short(index + 1);
    return kNoHandle;
}

void DrawBallHandles(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& leader, bool standard)
{
    for (const TGPoint& point : LeaderPoints(leader))
        DrawWhichHandle(db, env, point, standard);
}

long FindBallHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* balloon)
{
    return FindOurBallHandles(db, point, true, balloon);
}

void PaintBallHandles(TGStrokeworks* env, const TGObject* balloon)
{
    DrawBallHandles(ActiveDrawingWindow(), env, LeaderOf(*balloon), true);
}

bool ChangeBallAttr(short code, TGObject* balloon, TGAttributeRec& values)
{
    const TGObjectList members = balloon->GroupList();
    if (members.empty())
        return false;
    balloon->SetChanged();
    switch (code) {
    case kChangePenSize:
    case kChangePenColor:
    case kChangePenPattern:
    case kChangePenAlpha:
    case kChangeDash:
        for (TGObject& member : members)
            ChangeAttrRec(code, &member, values);
        return true;
    case kChangeFillColor:
    case kChangeFillPattern:
    case kChangeFillAlpha:
        return FillMembers(code, members, values);
    case kChangeArrows:
    case kChangeArrowEnds:
        ChangeAttrRec(code, &members[0], values);
        // A change of the ends may have put the arrow at the ball, so it is moved to the tip
        // afterwards.
        if (code == kChangeArrowEnds)
            KeepArrowAtTip(members[0]);
        return true;
    default:
        return false;
    }
}

namespace {

/// Returns the center of the balloon's text. The notes beside it don't count.
TGPoint MiddleOfBall(const TGObjectList& members)
{
    // The first text in the group counts as the balloon's own. A group without any text falls back
    // to its last member, so the list must not be empty.
    const auto text = std::find_if(members.begin(), members.end(), [](const TGObject& member) {
        return member.ObjectType() == TGObjectType::kAdvText;
    });
    return (text == members.end() ? members[members.size() - 1] : *text).Bounds().MidPt();
}

std::vector<TGPoint> PointsOfBalloon(const TGObject& balloon)
{
    std::vector<TGPoint> points = LeaderPoints(LeaderOf(balloon));
    if (points.size() < 2)
        return {};
    // The points at the ball are replaced by one, the middle of the text. A shoulder leader with 4
    // points thus gives 3: its first two and the middle.
    points.resize(points.size() - PointsAtBall(balloon));
    points.push_back(MiddleOfBall(balloon.GroupList()));
    return points;
}

void PlaceBalloon(TGPtr<TGDB>, TGObject& balloon, const std::vector<TGPoint>& points)
{
    // Expects points in the layout of PointsOfBalloon, with the middle of the text last. Its
    // distance is measured before the loop edits the balloon.
    const TGPoint by = points.back() - MiddleOfBall(balloon.GroupList());
    for (size_t index = 0; index + 1 < points.size(); ++index)
        EditBalloon(short(index + 1), points[index], false, &balloon);
    // Moves the first point at the ball by the same distance as the text. With 2 free points,
    // points.size() is 3, so this is handle 3, at index 2. The leader is read again because the
    // loop may have changed it.
    if (by != TGPoint())
        EditBalloon(short(points.size()), LeaderPoints(LeaderOf(balloon))[points.size() - 1] + by, false,
                    &balloon);
}

constexpr TGOwnPoints kPoints{PointsOfBalloon, PlaceBalloon};

} // namespace

void InstallBalloonTextMethods()
{
    // Both kinds share this one table, which is created on the first call and stays for the rest
    // of the program.
    static TGMethodTable* const methods = CreateMethodTable();
    methods->FindHndl = FindBallHandles;
    methods->PaintHndls = PaintBallHandles;
    methods->ObjectAttr = ChangeBallAttr;
    methods->StretchHandler = StretchBallHandler;
    methods->OwnPoints = &kPoints;
    for (const TGUUID& kind : kKinds)
        AddXTNLObject(kind, TGExternal::currentExternal(), methods);
}
