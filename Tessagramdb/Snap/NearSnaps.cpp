#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapRecord.h"
#include "Tessagramdb/Snap/SnapSearches.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <optional>

// The searches for vertices, for outlines and for alignments: every object near the point offers what it has.

namespace {

using Found = std::optional<TGPoint>;

/// An outline catches from further off than a vertex, by so many points of the screen.
constexpr double kMoreForSurfaces = 3;

/// The nearest within the reach; of equals the first.
Found NearestTemporaryPoint(const TGPtr<TGDB>& db, const TGPoint& target, TGSnapAbortContext* context)
{
    Found nearest;
    double best = SnapReach(db, TGUserDefaults::SnapApertureTempPoints());
    for (const TGPoint& point : db->TemporarySnapPoints()) {
        if (GivesUp(context))
            break;
        if (const double distance = LineLength(point, target); distance < best) {
            nearest = point;
            best = distance;
        }
    }
    return nearest;
}

/// The press that comes next takes hold of an object where it lies under the pointer: a click beside that
/// would shift the object by the way between them.
bool IsAboutToGrip()
{
    const TGPickboardItemRef tool = CurrentTool();
    return tool && tool->ToolID() == selectionToolID && !AppInTool();
}

Found LastClickIfNear(const TGPtr<TGDB>& db, const TGPoint& target)
{
    if (IsAboutToGrip())
        return {};
    const TGPoint click = db->LastClick();
    return SquareAround(target, SnapReach(db, TGUserDefaults::SnapAperture())).Contains(click) ? click
                                                                                               : Found();
}

void OfferVertices(const TGPtr<TGDB>& db, SnapContest contest, const TGSnapObjects& objects,
                   TGSnapAbortContext* context)
{
    for (const TGObject* object : objects) {
        if (GivesUp(context))
            return;
        FindSnapObject(db, contest.measure, contest.target, contest.out, object, contest.best, contest.rect);
    }
}

bool IsDimension(const TGObject* object)
{
    const TGGroupType group = object->SpecialGroupKind();
    return object->WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc) ||
           (object->ObjectType() == TGObjectType::grp && group >= TGGroupType::linearDim &&
            group <= TGGroupType::leaderDim);
}

/// What is measured comes before its dimensions, whose witness lines end close beside it.
Found NearestVertex(const TGPtr<TGDB>& db, const TGPoint& target, TGSnapAbortContext* context)
{
    const TGRect rect = SquareAround(target, TGUserDefaults::SnapAperture() / db->Zoom());
    TGSnapObjects drawn = SnapObjectsNear(db, rect, context, &TGObject::VisibleObjectTest);
    const auto firstDimension = std::ranges::stable_partition(drawn, std::not_fn(IsDimension)).begin();
    const TGSnapObjects dimensions(firstDimension, drawn.end());
    drawn.erase(firstDimension, drawn.end());
    for (const TGSnapObjects& objects : {drawn, dimensions}) {
        TGPoint out;
        double best = kNothingFound;
        OfferVertices(db, {kMeasureBoth, target, out, best, rect}, objects, context);
        if (best != kNothingFound)
            return out;
    }
    return {};
}

} // namespace

bool BasicVertexSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    if (!db || SnapIsManuallyReleased())
        return false;
    Found nearest;
    for (const Found& found : {NearestTemporaryPoint(db, point, context), LastClickIfNear(db, point),
                               NearestVertex(db, point, context)})
        if (found && (!nearest || LineMagnitude(*found, point) < LineMagnitude(*nearest, point)))
            nearest = found;
    if (!nearest)
        return false;
    point = *nearest;
    SetProvidedSnapType(TGSnapType::vertex);
    return true;
}

bool SurfaceSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    if (SnapIsManuallyReleased())
        return false;
    TGPoint target = point, out;
    double best = kNothingFound;
    const TGRect rect =
        SquareAround(target, SnapReach(db, TGUserDefaults::SnapAperture() + kMoreForSurfaces));
    for (const TGObject* object : SnapObjectsNear(db, rect, context)) {
        if (GivesUp(context))
            return false;
        FindSurfaceSnapObject(db, target, out, object, best, rect);
    }
    if (best == kNothingFound)
        return false;
    point = out;
    return true;
}

bool FindAlignmentSnap(TGPtr<TGDB> db, short direction, TGPoint point, TGPoint& found,
                       TGSnapAbortContext* context)
{
    const double reach = SnapReach(db, TGUserDefaults::SnapAperture());
    const TGRect near = SquareAround(point, reach), view = db->ViewRect();
    const TGRect band = direction == kMeasureH ? TGRect(near.left, view.top, near.right, view.bottom)
                                               : TGRect(view.left, near.top, view.right, near.bottom);
    TGPoint out;
    double best = std::numeric_limits<double>::max();
    const SnapContest contest{direction, point, out, best, band};
    OfferVertices(db, contest, SnapObjectsNear(db, band, context), context);
    if (!SnapIsManuallyReleased())
        for (const TGPoint& temporary : db->TemporarySnapPoints())
            if (!GivesUp(context))
                contest.Offer(temporary, TGSnapType::alignment);
    if (best >= reach)
        return false;
    found = out;
    return true;
}

bool SnapToAlignment(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    if (!db)
        return false;
    SnapRecord& last = db->LastSnap_();
    last.unsnappedPt = last.hSnap = last.vSnap = point;
    last.snappedH =
        WhatAlignSnap() != kMeasureV && FindAlignmentSnap(db, kMeasureH, point, last.hSnap, context);
    last.snappedV =
        WhatAlignSnap() != kMeasureH && FindAlignmentSnap(db, kMeasureV, point, last.vSnap, context);
    if (!last.snappedH && !last.snappedV)
        return false;
    point = {last.hSnap.h, last.vSnap.v};
    last.snapped = true;
    last.providedType = TGSnapType::alignment;
    SetProvidedSnapType(TGSnapType::alignment);
    return true;
}
