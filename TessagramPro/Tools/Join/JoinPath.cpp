/*
 * Collects the objects of a chain in the order in which it was followed and folds them into one.
 * AddToPath turns each copy as it comes in, because Joined passes the copies to JoinTwoObjs, which
 * connects only a last point to a first point.
 */
#include "TessagramPro/Tools/Join/JoinPath.h"

#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Tools/Join/JoinObjects.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGProcedural.h"

JoinSet gTheJoin;
bool gJoinGoesOn = false;

PathObj::PathObj(const TGObjectSpec& object, TGPoint first, TGPoint last, TGPoint open)
    : spec(object), firstPt(first), lastPt(last), openPt(open)
{
    // Only the copy is restyled and later reversed, not the object behind `spec`. What Joined
    // returns therefore has this black outline too.
    CloneItem(object, objCopy);
    objCopy.SetPenColor(kBlackColor());
    objCopy.SetPenPattern(kBlackPat());
    objCopy.SetFillPattern(kNonePat());
}

void JoinPath::AddToPath(PathObj object)
{
    const TGPoint& endsAt = mDirection == JoinDir::fromStart ? object.lastPt : object.firstPt;
    // From the end, a copy must finish at its open point; from the start, it must begin there. An
    // object from (9,0) to (5,0) that continues a chain from the end at (5,0) has its open point
    // at (9,0), so it is reversed. The exact comparison works if the open point is a copy of one
    // of the ends.
    if (endsAt == object.openPt) {
        ReverseObject(object.objCopy);
        std::swap(object.firstPt, object.lastPt);
    }
    mObjects.push_back(std::move(object));
}

TGObject JoinPath::Joined(size_t lastObject, std::vector<TGPoint>& junctions) const
{
    const bool fromStart = mDirection == JoinDir::fromStart;
    TGObject joined;
    for (size_t i = 0; i <= lastObject && i < mObjects.size(); ++i) {
        // A chain from the start is followed against its drawing direction, so its farthest object
        // comes first: with `lastObject` 2 the order is 2, 1, 0. That object is read at once, so
        // `lastObject` must be a valid index.
        const TGObject& next = mObjects[fromStart ? lastObject - i : i].objCopy;
        joined = i == 0 ? next : JoinTwoObjs(JoinEnds::meet, joined, next, junctions);
    }
    return joined;
}
