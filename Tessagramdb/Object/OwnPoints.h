#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObject;

// Some objects only make sense as a whole: a balloon needs its number, and a section line its letter. They
// are moved and stretched by a few points of their own, which all their parts follow: a balloon by the tip
// and the bends of its leader and by the center of its circle, a section line by its ends, a marker by its
// center, a hinged door by its hinge. Tools that change the points in an area use these points instead of
// those of the parts.

/// Empty for an object that is moved by the points of its parts.
std::vector<TGPoint> OwnPoints(const TGObject& object);
/// Moves the object's own points, and with them the parts that follow. There must be as many points as
/// OwnPoints() returns.
void PlaceOwnPoints(TGPtr<TGDB> db, TGObject& object, const std::vector<TGPoint>& points);

// In other objects all parts follow a leading part, as the edges of a double line follow its axis. These
// objects are reshaped by the points of the leading part, and each kind has its own rule for the other parts.

/// Null for an object without a leading part. Copies of an object share their members, so change the leading
/// part only in the result of Copy().
TGObject* LeadingPart(const TGObject& object);
/// Updates the other parts. Call it after changing the leading part.
void FollowLeadingPart(TGObject& object);

/// Returns parts whose position has a meaning, such as labels, to their places. Call it after flipping the
/// object.
void SettleMirrored(TGObject& object);

/// The functions with which a kind of object does all this. A kind with a single point needs no `place`: the
/// whole object moves with the point.
struct TGOwnPoints
{
    std::vector<TGPoint> (*of)(const TGObject&) = nullptr;
    void (*place)(TGPtr<TGDB>, TGObject&, const std::vector<TGPoint>&) = nullptr;
    TGObject* (*leadingPart)(const TGObject&) = nullptr;
    void (*followIt)(TGObject&) = nullptr;
    void (*settleMirrored)(TGObject&) = nullptr;
};
extern const TGOwnPoints kItsMiddle;
