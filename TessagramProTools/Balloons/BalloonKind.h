#pragma once

#include "TessagramProTools/Balloons/BalloonRec.h"

class TGAttributeRec;
class TGStreamBase;
class TGStrokeworks;

// A balloon with a leader is an external group whose first member is the leader: a line, a polygon or a
// smooth polygon that begins at the tip. Its handles are the leader's points, counted from 1.

/// How a balloon is attached to the end of its leader. Stored in the balloon's object data.
struct BallInfoRec
{
    BallInfoRec() = default;
    BallInfoRec(aLeaderType type, bool right, bool up) : leaderType(type), right(right), up(up) {}

    /// Sets the side from a segment of the leader. `angle` is the rotation of the text, in degrees. A
    /// shoulder always continues in the direction of the segment, however steep that is, so that it never
    /// doubles back.
    void FollowLeg(double angle, TGPoint from, TGPoint to);

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    std::string Flatten() const;
    void Unflatten(const std::string& bytes);
    /// Leaves the record unchanged if the object has no such data.
    void GetInfo(const TGObject* balloon);
    void StoreInfo(TGObject* balloon) const;

    aLeaderType leaderType = kStraightLeader;
    bool right = true;
    bool up = true;
};

/// Sets `right` if the segment is mostly horizontal, or `up` if it is mostly vertical. The other flag stays
/// unchanged.
void CalcLeaderSide(double angle, TGPoint from, TGPoint to, bool& right, bool& up);

bool IsBalloonWithLeader(const TGObject& object);
/// Returns no points for other types of objects.
std::vector<TGPoint> LeaderPoints(const TGObject& leader);
/// Returns an empty object if the balloon has no members.
TGObject LeaderOf(const TGObject& balloon);
/// Returns how many of the leader's last points belong to the balloon: its end, and the elbow of a shoulder.
size_t PointsAtBall(const TGObject& balloon);
void ReplaceOurLeader(TGObject* balloon, TGObject leader);

/// Finds the handle at this point, either a standard one, or a larger one for editing. Returns -1 if there is
/// none.
short FindOurBallHandles(TGPtr<TGDB> db, TGPoint point, bool standard, const TGObject* balloon);
void DrawBallHandles(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& leader, bool standard);

// Procedures in the method table of this kind of object.
long FindBallHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* balloon);
void PaintBallHandles(TGStrokeworks* env, const TGObject* balloon);
/// Applies pens to all members, fills to all but the leader, and arrows to the leader's tip.
bool ChangeBallAttr(short code, TGObject* balloon, TGAttributeRec& values);

void InstallBalloonTextMethods();
