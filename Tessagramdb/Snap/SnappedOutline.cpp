/*
 * Finds where a kept line crosses the outline that a point was snapped to. Meeting collects the
 * objects near the snapped point, descends through groups and symbol instances, and lets only
 * objects that the point lies on offer their crossings. The offer nearest to the line's beginning
 * wins, and without any offer the beginning itself is returned.
 */
#include "Tessagramdb/Snap/SnappedOutline.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/OutlineCrossings.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapRecord.h"

using T = TGObjectType;

namespace {

class Meeting
{
public:
    Meeting(const TGPtr<TGDB>& db, const TGPoint& snapped, const TGLine& kept)
        : mDB(db), mSnapped(snapped), mArea(SquareAround(snapped, kCoincidence)), mKept(kept)
    {
    }

    TGPoint Nearest()
    {
        for (const TGObject* object : SnapObjectsNear(mDB, mArea, nullptr))
            Ask(*object);
        return mNearest.value_or(mKept.p1);
    }

private:
    void Ask(const TGObject& object)
    {
        if (object.WhatObjInSet(T::grp, T::xtnlGrp)) {
            for (const TGObject* member : MembersNear(mDB, object, mArea))
                Ask(*member);
        } else if (object.ObjectType() == T::user) {
            AskParts(object);
        } else if (PassesSnappedPoint(object)) {
            for (const TGPoint& crossing : OutlineCrossings(mKept, object))
                if (IsDrawn(object, crossing))
                    Offer(crossing);
        }
    }

    void AskParts(const TGObject& instance)
    {
        // The parts are searched in the symbol's own coordinates, so the square is mapped back
        // through the inverse transform. An instance that yields no inverse is skipped.
        QTransform inward;
        if (!TGSymbolTransformer(mDB, &instance).InverseCTM(inward))
            return;
        for (const TGObject* part : ObjectsNear(mDB, instance.SymList(), inward.mapRect(QRectF(mArea))))
            Ask(ShownPart(mDB, instance, *part));
    }

    bool PassesSnappedPoint(const TGObject& object) const
    {
        // Repeats the surface search with this object alone. If best is still kNothingFound
        // afterwards, the object offered nothing inside mArea, and its crossings must not count.
        TGPoint target = mSnapped, out;
        double best = kNothingFound;
        FindSurfaceSnapObject(mDB, target, out, &object, best, mArea);
        return best != kNothingFound;
    }

    static bool IsDrawn(const TGObject& object, const TGPoint& crossing)
    {
        // Crossings on the undrawn rest of an arc's ellipse are dropped here.
        return !object.WhatObjInSet(T::arc, T::rtArc) || ArcSpan(object).Holds(ArcAngleOf(object, crossing));
    }

    void Offer(const TGPoint& crossing)
    {
        // Only a strictly nearer crossing replaces the present one, so the first of two equally
        // distant ones stays.
        if (!mNearest || LineLength(crossing, mKept.p1) < LineLength(*mNearest, mKept.p1))
            mNearest = crossing;
    }

    TGPtr<TGDB> mDB;
    TGPoint mSnapped;
    TGRect mArea;
    TGLine mKept;
    std::optional<TGPoint> mNearest;
};

} // namespace

TGPoint OnSnappedOutline(TGPtr<TGDB> db, const TGPoint& snapped, const TGLine& kept)
{
    const SnapRecord snap = db->LastSnap();
    if (snap.providedType != TGSnapType::surface || snap.snappedPt != snapped || kept.p1 == kept.p2)
        return kept.p1;
    return Meeting(db, snapped, kept).Nearest();
}
