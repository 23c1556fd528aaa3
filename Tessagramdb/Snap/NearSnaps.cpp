#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/LastClick.h"
#include "Tessagramdb/Snap/SnapCandidates.h"
#include "Tessagramdb/Snap/SnapRecord.h"
#include "Tessagramdb/Snap/SnapSearches.h"
#include "Tessagramdb/Snap/SnapShapes.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <functional>
#include <limits>
#include <optional>

// The searches for vertices, outlines and alignments: every object near the point offers its points.

namespace {

using Found = std::optional<TGPoint>;

/// Outlines are found from farther away than vertices, by this many points on the screen.
constexpr double kMoreForSurfaces = 3;

/// Returns the nearest point within reach. If several are equally near, the first one.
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

/// Whether the next press picks up the object under the pointer. Snapping to a click beside the pointer would
/// shift the object by the distance between them.
bool IsAboutToGrip()
{
    const TGPickboardItemRef tool = CurrentTool();
    return tool && tool->ToolID() == selectionToolID && !AppInTool();
}

Found LastClickIfNear(const TGPtr<TGDB>& db, const TGPoint& target)
{
    const TGPoint click = db->LastClick();
    const TGRect reach = SquareAround(target, SnapReach(db, TGUserDefaults::SnapAperture()));
    if (IsAboutToGrip() || !reach.Contains(click) || IsLeftBehind(click, target, 1 / db->Zoom()) ||
        IsDeserted(db, click))
        return {};
    return click;
}

Found EndOfPathIfNear(const TGPtr<TGDB>& db, const TGPoint& target)
{
    return gEndOfPath && ReachOfVertices(db, target).Contains(*gEndOfPath) ? gEndOfPath : Found();
}

void SortByDistance(std::vector<TGLine>& lines, const TGPoint& target)
{
    std::ranges::stable_sort(lines, {}, [&](const TGLine& line) { return line.Distance(target); });
}

/// Returns how far the face of a wall can be from the guide line on which the wall stands.
double ReachOfWalls(const TGPtr<TGDB>& db)
{
    constexpr double kMillimeter = 72 / 25.4, kWall = 250, kMostOnPaper = 12.5;
    return std::min(kWall / db->EffectiveScale(), kMostOnPaper) * kMillimeter;
}

/// Returns the visible guide lines within reach, and those on which a wall can stand whose face is here. The
/// nearest one comes first.
std::vector<TGLine> GuidesNear(const TGPtr<TGDB>& db, const TGPoint& target)
{
    const TGRect reach = ReachOfVertices(db, target), rect = reach | SquareAround(target, ReachOfWalls(db));
    std::vector<TGLine> guides;
    for (const TGObject* object : GuideLinesNear(db, rect)) {
        if (object->ObjectType() != TGObjectType::guideLine)
            continue;
        const TGPoint foot = object->Line().PerpendicularPt(target);
        if (rect.Contains(foot) && !IsLeftBehind(foot, target, PixelOfReach(reach)))
            guides.push_back(object->Line());
    }
    SortByDistance(guides, target);
    return guides;
}

/// Returns the nearest intersection of the first guide line with the others.
Found NearestCrossing(const TGPtr<TGDB>& db, const std::vector<TGLine>& guides, const TGPoint& target)
{
    TGPoint out, crossing;
    double best = kNothingFound;
    const SnapContest contest{kMeasureBoth, target, out, best, ReachOfVertices(db, target)};
    for (const TGLine& guide : guides)
        if (LineXLine(guides.front(), guide, crossing))
            contest.Offer(crossing, TGSnapType::vertex);
    return best == kNothingFound ? Found() : out;
}

/// Returns the nearest grid point if the grid is on and the guide line runs through it, otherwise the nearest
/// point. What is moved keeps to the steps of the grid along the guide line.
TGPoint PointOnGuide(const TGPtr<TGDB>& db, const TGLine& guide, const TGPoint& target)
{
    const TGUnitRecord units = db->DefaultUnits(); // returns the same points if the grid is off
    if (gMovedFrom)
        return guide.PerpendicularPt(*gMovedFrom + units.GridPoint(target) - units.GridPoint(*gMovedFrom));
    const TGPoint foot = guide.PerpendicularPt(target), onGrid = units.GridPoint(foot);
    return SamePoint(guide.PerpendicularPt(onGrid), onGrid) ? onGrid : foot;
}

using Offer = void(const TGPtr<TGDB>&, const TGObject&, const SnapContest&);

void OfferVertices(const TGPtr<TGDB>& db, const TGObject& object, const SnapContest& contest)
{
    TGPoint target = contest.target;
    FindSnapObject(db, contest.measure, target, contest.out, &object, contest.best, contest.rect);
}

/// Offers no guide lines, since they have no corners.
void OfferCorners(const TGPtr<TGDB>& db, const TGObject& object, const SnapContest& contest)
{
    if (object.ObjectType() != TGObjectType::guideLine)
        OfferVertices(db, object, contest);
}

void AskEach(const TGPtr<TGDB>& db, const TGSnapObjects& objects, Offer* offer, const SnapContest& contest,
             TGSnapAbortContext* context)
{
    for (const TGObject* object : objects) {
        if (GivesUp(context))
            return;
        offer(db, *object, contest);
    }
}

void OfferPictureCorners(const TGPtr<TGDB>& db, const TGObject& object, const SnapContest& contest)
{
    if (object.ObjectType() == TGObjectType::grp)
        AskEach(db, ObjectsNear(db, object.GroupList(), contest.rect), OfferPictureCorners, contest, nullptr);
    else if (IsPicture(object))
        for (const TGPoint& corner : SnapCorners(object))
            contest.Offer(corner, TGSnapType::endPoint);
}

std::vector<Circle> CirclesAmong(const TGPtr<TGDB>& db, const TGSnapObjects& objects, const TGRect& rect)
{
    std::vector<Circle> circles;
    for (const TGObject* object : objects)
        AppendCircles(db, *object, rect, circles);
    const auto distance = [target = rect.MidPt()](const Circle& circle) {
        return LineMagnitude(circle.centre, target);
    };
    if (!circles.empty())
        std::swap(circles.front(), *std::ranges::min_element(circles, {}, distance));
    return circles;
}

bool IsDimension(const TGObject* object)
{
    return IsDimensionOrLeader(*object);
}

/// Measured objects come before their dimensions, whose witness lines end close beside them.
Found Nearest(const TGPtr<TGDB>& db, const TGPoint& target, Offer* offer, TGSnapAbortContext* context)
{
    const TGRect rect = ReachOfVertices(db, target);
    TGSnapObjects drawn = SnapObjectsNear(db, rect, context, &TGObject::VisibleObjectTest);
    const auto firstDimension = std::ranges::stable_partition(drawn, std::not_fn(IsDimension)).begin();
    const TGSnapObjects dimensions(firstDimension, drawn.end());
    drawn.erase(firstDimension, drawn.end());
    const QScopedValueRollback circles(gCirclesNear, CirclesAmong(db, drawn, rect));
    const TGSnapObjects bricks = TakeBricks(drawn);
    for (const TGSnapObjects& objects : {drawn, bricks, dimensions}) {
        TGPoint out;
        double best = kNothingFound;
        AskEach(db, objects, offer, {kMeasureBoth, target, out, best, rect}, context);
        if (best != kNothingFound)
            return out;
        if (gGuideNear) // comes before bricks and dimensions
            break;
    }
    return {};
}

/// Whether an outline of the object runs through the point.
bool RunsThrough(const TGPtr<TGDB>& db, const TGObject& object, TGPoint point)
{
    TGPoint out;
    double best = kNothingFound;
    FindSurfaceSnapObject(db, point, out, &object, best, SquareAround(point, kCoincidence));
    return best != kNothingFound;
}

/// Returns the nearest point that is on the same side of an outline and on the grid, if that is on. A
/// horizontal or vertical side can be beside the grid. Then only the distance along it is on the grid.
TGPoint OnGridAlongOutline(const TGPtr<TGDB>& db, const TGSnapObjects& objects, TGPoint point)
{
    const TGPoint onGrid = db->DefaultUnits().GridPoint(point); // the same point if the grid is off
    if (onGrid == point)
        return point;
    for (const TGPoint& allowed : {onGrid, TGPoint(onGrid.h, point.v), TGPoint(point.h, onGrid.v)})
        for (const TGObject* object : objects)
            if (RunsThrough(db, *object, allowed) && RunsThrough(db, *object, MidPt(point, allowed)))
                return allowed;
    return point;
}

/// Within this many pixels of a corner or an intersection on a guide line, nothing else is meant.
constexpr double kMeant = 3.5;

bool IsMeant(const TGPtr<TGDB>& db, const Found& found, const TGPoint& target)
{
    return found && LineLength(*found, target) <= kMeant / db->Zoom();
}

constexpr double kOnGuide = 2; // pixels; farther away, the nearest outline can be meant

/// Whether something is moved from this line, which is a guide line or the place beside it.
bool IsMovedFrom(const TGLine& line)
{
    return SamePoint(line.PerpendicularPt(*gMovedFrom), *gMovedFrom);
}

/// Returns how far beside its own guide line something is moved from, if that is parallel to this one.
Found BesideOwnGuide(const std::vector<TGLine>& before, const TGLine& guide)
{
    const auto isParallel = [&](const TGLine& line) { return std::abs(line.CosTheta(guide)) == 1; };
    const auto own = std::ranges::find_if(before, isParallel);
    return own == before.end() ? Found() : *gMovedFrom - own->PerpendicularPt(*gMovedFrom);
}

/// Whether the guide line runs through the inside of what is moved, as through a window or a column, and not
/// along its edge, as behind a cupboard. Also true for a line on the guide line, and if points are moved that
/// are not near the selection.
bool StandsAcross(const TGPtr<TGDB>& db, const TGLine& guide)
{
    TGRect frame = db->SelectedBounds(), held;
    if (!SectTRect(frame, ReachOfVertices(db, *gMovedFrom), held))
        return true;
    frame.Inset(kCoincidence);
    const auto side = [&](int corner) { return guide.HalfSpace(frame.GetPt(corner)); };
    return side(0) != side(2) || side(1) != side(3);
}

/// Returns the guide lines, or the same places beside them as where something is moved from, if those are
/// nearer. What stands across its own guide line and is moved far along it may go off it by an eighth of the
/// way.
std::vector<TGLine> PlacesByGuides(const TGPtr<TGDB>& db, const std::vector<TGLine>& guides,
                                   const TGPoint& target)
{
    const std::vector<TGLine> before = GuidesNear(db, *gMovedFrom);
    const double meant = kMeant / db->Zoom(), eighth = LineLength(*gMovedFrom, target) / 8;
    const auto distance = [&](const TGLine& line) {
        return std::min(line.Distance(target), (line + gHeldBeside).Distance(target));
    };
    std::vector<TGLine> places;
    for (const TGLine& guide : guides) {
        const TGPoint beside = BesideOwnGuide(before, guide).value_or(TGPoint());
        TGLine place = guide + beside;
        const double aside = IsMovedFrom(place) && StandsAcross(db, guide) ? std::max(meant, eighth) : meant;
        const bool isThin = beside.Length() <= meant; // a thin wall goes from guide line to guide line
        if (!isThin && distance(place) >= (IsMovedFrom(place) ? aside : guide.Distance(target)))
            place = guide;
        if (!IsMovedFrom(place) || distance(place) <= aside) // small moves would be impossible otherwise
            places.push_back(place);
    }
    SortByDistance(places, target);
    return places;
}

/// Returns the outline under the pointer, if it is nearer than the guide line: the point where they meet, or
/// else the nearest one. What is moved to the next guide line only comes to outlines along it, and to none if
/// it is held on its own guide line and stands across that.
Found OutlineByGuide(const TGPtr<TGDB>& db, const TGLine& guide, const Found& nearest, TGPoint target,
                     TGSnapAbortContext* context)
{
    const bool comesToNext = gMovedFrom && !IsMovedFrom(guide);
    const Found beside = comesToNext ? BesideOwnGuide(GuidesNear(db, *gMovedFrom), guide) : Found();
    if (beside && SamePoint(*beside, {}) &&
        StandsAcross(db, guide + (*gMovedFrom - guide.PerpendicularPt(*gMovedFrom))))
        return {};
    const TGRect reach = ReachOfVertices(db, target), near = SquareAround(target, kMeant / db->Zoom());
    TGSnapObjects drawn = SnapObjectsNear(db, reach, context, &TGObject::VisibleObjectTest);
    std::erase_if(drawn, [](const TGObject* object) {
        return IsDimension(object) || object->ObjectType() == TGObjectType::guideLine ||
               (gDraggedFrom && object->Selected()); // still at its old place
    });
    TakeBricks(drawn);
    const auto hasCorner = [&](const TGObject* object) { // which comes before its outline
        return nearest && RunsThrough(db, *object, *nearest);
    };
    if (gMovedFrom)
        std::erase_if(drawn, hasCorner);
    TGPoint out;
    double best = kNothingFound;
    OfferCrossings(db, comesToNext ? guide.Perpendicular(PointOnGuide(db, guide, target)) : guide, drawn,
                   {kMeasureBoth, target, out, best, near});
    if (best != kNothingFound)
        return out;
    const double toGuide = guide.Distance(target);
    if (gMovedFrom || toGuide <= kOnGuide / db->Zoom())
        return {};
    // Faces attract where the guide line behind them does, or points would fall through thin walls.
    const TGRect& inFront = reach.Contains(guide.PerpendicularPt(target)) ? reach : near;
    for (const TGObject* object : drawn)
        if (!hasCorner(object))
            FindSurfaceSnapObject(db, target, out, object, best, inFront);
    const double toNearest = nearest ? std::min(toGuide, LineLength(*nearest, target)) : toGuide;
    return best < toNearest - kCoincidence ? OnGridAlongOutline(db, drawn, out) : Found();
}

} // namespace

/// Near guide lines, what is under the pointer decides: a corner or an intersection, then the face of a wall
/// on a guide line. If there is none, the nearest place does: the guide line, or the same place beside it as
/// where something is moved from.
bool BasicVertexSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    if (!db || SnapIsManuallyReleased())
        return false;
    const std::vector<TGLine> guides = GuidesNear(db, point);
    const std::vector<TGLine> places = gMovedFrom ? PlacesByGuides(db, guides, point) : guides;
    const bool isAtPlace =
        !places.empty() && ReachOfVertices(db, point).Contains(places.front().PerpendicularPt(point));
    const QScopedValueRollback guide(gGuideNear, isAtPlace ? std::optional(places.front()) : std::nullopt);
    const Found crossing = NearestCrossing(db, places, point);
    const Found corner = IsMeant(db, crossing, point) ? Found() : Nearest(db, point, OfferCorners, context);
    Found nearest;
    for (const Found& found : {NearestTemporaryPoint(db, point, context), LastClickIfNear(db, point),
                               EndOfPathIfNear(db, point), corner, crossing})
        if (found && !GivesWayToGuide(*found, point) &&
            (!nearest || LineMagnitude(*found, point) < LineMagnitude(*nearest, point)))
            nearest = found;
    if (!places.empty() && !IsMeant(db, nearest, point)) {
        gGuideNear = guides.front(); // the places beside it are not seen, so outlines come first
        if (const Found outline = OutlineByGuide(db, places.front(), nearest, point, context))
            nearest = outline;
        else if (!nearest && isAtPlace)
            nearest = PointOnGuide(db, places.front(), point);
    }
    if (!nearest)
        return false;
    point = *nearest;
    SetProvidedSnapType(TGSnapType::vertex);
    return true;
}

bool NearCenterSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    const Found nearest = Nearest(db, point, OfferCentre, context);
    point = nearest.value_or(point);
    return nearest.has_value();
}

bool NearPictureCornerSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    const Found nearest = Nearest(db, point, OfferPictureCorners, context);
    point = nearest.value_or(point);
    return nearest.has_value();
}

bool FindOutline(TGPtr<TGDB> db, const TGRect& rect, TGPoint& point, TGSnapAbortContext* context)
{
    TGPoint target = point, out;
    double best = kNothingFound;
    TGSnapObjects drawn = SnapObjectsNear(db, rect, context);
    const TGSnapObjects bricks = TakeBricks(drawn);
    for (const TGSnapObjects& objects : {drawn, bricks}) {
        for (const TGObject* object : objects) {
            if (GivesUp(context))
                return false;
            FindSurfaceSnapObject(db, target, out, object, best, rect);
        }
        if (best != kNothingFound) {
            point = out;
            return true;
        }
    }
    return false;
}

bool SurfaceSnap(TGPtr<TGDB> db, TGPoint& point, TGSnapAbortContext* context)
{
    const double reach = SnapReach(db, TGUserDefaults::SnapAperture() + kMoreForSurfaces);
    return !SnapIsManuallyReleased() && FindOutline(db, SquareAround(point, reach), point, context);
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
    TGSnapObjects drawn = SnapObjectsNear(db, band, context);
    const TGSnapObjects bricks = TakeBricks(drawn);
    AskEach(db, drawn, OfferVertices, contest, context);
    if (!SnapIsManuallyReleased()) {
        for (const TGPoint& temporary : db->TemporarySnapPoints())
            if (!GivesUp(context))
                contest.Offer(temporary, TGSnapType::alignment);
        if (gEndOfPath)
            contest.Offer(*gEndOfPath, TGSnapType::alignment);
    }
    if (best >= reach)
        AskEach(db, bricks, OfferVertices, contest, context);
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
