#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObject;

// Some objects are more than their parts: a balloon without its number, or a section line without its letter,
// says nothing. They are moved and stretched by a few points of their own, on which all their parts hang: a
// balloon by the tip and the bends of its leader and by the middle of its circle, a section line by its ends,
// a marker by its middle, a hinged door by its hinge. Tools that take the points in an area ask for these,
// and leave the parts alone.

/// None for an object that is moved by the points of its parts.
std::vector<TGPoint> OwnPoints(const TGObject& object);
/// Takes as many points as it has. Those that stay where they were hold what hangs on them.
void PlaceOwnPoints(TGPtr<TGDB> db, TGObject& object, const std::vector<TGPoint>& points);

// In others all parts follow one, as the edges of a double line do its axis. These are reshaped by the points
// of that part, each kind by its own rule.

/// Null for an object without such a part. Members are shared by all values of the object: change a Copy().
TGObject* LeadingPart(const TGObject& object);
/// After that part has changed.
void FollowLeadingPart(TGObject& object);

/// After the parts were mirrored: those that tell something by where they stand go back to their places.
void SettleMirrored(TGObject& object);

/// How a kind of external groups says so. Kinds of one point need no `place`: the object goes along with it.
struct TGOwnPoints
{
    std::vector<TGPoint> (*of)(const TGObject&) = nullptr;
    void (*place)(TGPtr<TGDB>, TGObject&, const std::vector<TGPoint>&) = nullptr;
    TGObject* (*leadingPart)(const TGObject&) = nullptr;
    void (*followIt)(TGObject&) = nullptr;
    void (*settleMirrored)(TGObject&) = nullptr;
};
extern const TGOwnPoints kItsMiddle;
