#pragma once

#include "TessagramProTools/Balloons/BalloonRec.h"

class TGAttributeRec;
class TGStreamBase;
class TGStrokeworks;

// A balloon with a leader is an external group whose first member is the leader: a line, a polygon or a
// smooth polygon that begins at the tip. Its handles are the leader's points, counted from 1.

/// How a balloon stands at the end of its leader. It is kept in the balloon's object data.
struct BallInfoRec
{
    BallInfoRec() = default;
    BallInfoRec(aLeaderType type, bool right, bool up) : leaderType(type), right(right), up(up) {}

    /// Takes the side from a leg of the leader, for a text that is turned by that many degrees. A shoulder
    /// goes on in the leg's direction however steep that is, so that it never doubles back.
    void FollowLeg(double angle, TGPoint from, TGPoint to);

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    std::string Flatten() const;
    void Unflatten(const std::string& bytes);
    /// An object without it leaves the record as it is.
    void GetInfo(const TGObject* balloon);
    void StoreInfo(TGObject* balloon) const;

    aLeaderType leaderType = kStraightLeader;
    bool right = true;
    bool up = true;
};

/// Only the flag of the direction in which the leg mostly runs is set.
void CalcLeaderSide(double angle, TGPoint from, TGPoint to, bool& right, bool& up);

bool IsBalloonWithLeader(const TGObject& object);
/// None for an object of another kind.
std::vector<TGPoint> LeaderPoints(const TGObject& leader);
/// An empty object for a balloon without members.
TGObject LeaderOf(const TGObject& balloon);
/// How many of the leader's last points stand at the balloon: its end, and the elbow of a shoulder.
size_t PointsAtBall(const TGObject& balloon);
void ReplaceOurLeader(TGObject* balloon, TGObject leader);

/// Standard handles, or the larger ones for editing. -1 when none is hit.
short FindOurBallHandles(TGPtr<TGDB> db, TGPoint point, bool standard, const TGObject* balloon);
void DrawBallHandles(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& leader, bool standard);

// The procedures of the kind.
long FindBallHandles(TGPtr<TGDB> db, const TGPoint& point, const TGObject* balloon);
void PaintBallHandles(TGStrokeworks* env, const TGObject* balloon);
/// Pens go to all members, fills to all but the leader, arrows to its tip.
bool ChangeBallAttr(short code, TGObject* balloon, TGAttributeRec& values);

void InstallBalloonTextMethods();
