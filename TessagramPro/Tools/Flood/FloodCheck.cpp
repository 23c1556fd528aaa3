#include "TessagramPro/Tools/Flood/FloodCheck.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Selection/TouchTests.h"

bool gFloodOffScreen = true;

namespace {

/// Limits the search among thousands of small objects, each of which would be traced without a result. Counts
/// steps, not seconds, so that a click has the same result on every machine.
constexpr std::size_t kMostStepsInVain = 20'000;

/// Indexed by aCheckDirection.
constexpr TGPoint kSights[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

const TGRect kEverything({}, kMaxCoordinate, kMaxCoordinate);

/// Returns a start point that has some of the edge ahead of it, even if the line of sight only meets the end
/// of the pen stroke.
TGPoint PointWithin(const FloodEdge& edge, const TGPoint& point)
{
    const double length = LineLength(edge.start, edge.end), margin = std::min(kFloodClosing, length / 2);
    const double along = edge.Direction().Dot(point - edge.start);
    return edge.start + edge.Direction() * std::max(margin, std::min(along, length - margin));
}

/// Returns how far the outline around the point is in this direction.
double DistanceTo(const TGPolygonRef& outline, const TGPoint& point, const TGPoint& sight)
{
    const TGRect bounds = outline.Bounds();
    const TGLine ahead(point, point + sight * (bounds.Width() + bounds.Height()));
    double nearest = ahead.Length();
    for (int edge = 0; edge < outline.LastIndex(); ++edge)
        if (TGPoint crossing; ahead.SegmentsIntersect(outline.GetEdge(edge), crossing))
            nearest = std::min(nearest, LineLength(point, crossing));
    return nearest;
}

} // namespace

FloodCheck::FloodCheck(TGPoint origin, TGPtr<TGDB> db, bool offScreen, FloodEnds ends, FloodDoors doors)
    : mOrigin(origin), mViewRect(db->ViewRect()), mOffScreen(offScreen), mEdges(db, ends, doors)
{
}

std::optional<FloodRegion> FloodCheck::FindRegion()
{
    for (const aCheckDirection direction : {kCheckUp, kCheckRight, kCheckDown, kCheckLeft}) {
        bool stop = false;
        if (std::optional<FloodRegion> region = GoodScanCheck(direction, stop); region || stop)
            return region;
    }
    if (!mOffScreen || mIsBetweenEdges || mLooksFar)
        return std::nullopt;
    mLooksFar = true;
    mViewRect = kEverything;
    return FindRegion();
}

std::optional<FloodRegion> FloodCheck::GoodScanCheck(aCheckDirection direction, bool& stop)
{
    const std::vector<Hit> hits = HitsAlong(kSights[direction]);
    const auto nearest = std::ranges::upper_bound(hits, 0.0, {}, &Hit::distance);
    if (nearest == hits.begin() || nearest == hits.end()) {
        stop = !mOffScreen;
        return std::nullopt;
    }

    mIsBetweenEdges = true;
    const double span = nearest->distance - std::prev(nearest)->distance;
    const std::optional<TGRect> view = mOffScreen ? std::nullopt : std::optional(mViewRect);
    const auto last = mLooksFar ? std::next(nearest) : hits.end();
    for (auto hit = nearest; hit != last && !stop; ++hit) {
        mEdges.ReadAhead(span);
        FloodTrace trace(mEdges, mOrigin, view);
        std::optional<FloodRegion> region = trace.BeginTheFlood(hit->start);
        if (region && (!mLooksFar || !IsInOpenRoom(region->outline.PolygonRef()))) {
            region->layerList = mEdges.LayerListOf(hit->start.onto);
            return region;
        }
        mStepsInVain += trace.StepsWalked();
        stop = Aborted() || mStepsInVain >= kMostStepsInVain;
    }
    return std::nullopt;
}

bool FloodCheck::IsInOpenRoom(const TGPolygonRef& outline)
{
    constexpr int kDirections = 8, kQuarter = 2;
    std::array<bool, kDirections> hasWall;
    for (int i = 0; i < kDirections; ++i) {
        TGPoint sight(0, -1);
        sight.Rotate(i * std::numbers::pi / 4);
        hasWall[i] = HasWall(sight, DistanceTo(outline, mOrigin, sight) - kOutlineTolerance);
    }
    const auto at = [&](int i) { return hasWall[(i + kDirections) % kDirections]; };
    // A wall with a doorway ahead still stands on both sides of it.
    const auto standsAt = [&](int side) { return at(side) || (at(side - 1) && at(side + 1)); };
    for (int side = 0; side < kDirections; side += kQuarter)
        if (at(side - 1) && at(side + 1) && standsAt(side - kQuarter) && standsAt(side + kQuarter))
            return true;
    return false;
}

bool FloodCheck::HasWall(const TGPoint& sight, double reach)
{
    for (const FloodEdge* edge : mEdges.Meeting(TGRect(mOrigin, mOrigin + sight * reach))) {
        const std::optional<Hit> hit = CheckTwoPts(*edge, sight);
        if (!hit || hit->distance <= 0 || hit->distance >= reach || mStepsInVain >= kMostStepsInVain)
            continue;
        FloodTrace trace(mEdges, mOrigin, std::nullopt);
        if (trace.ReachesAround(hit->start))
            return true;
        mStepsInVain += trace.StepsWalked();
    }
    return false;
}

double FloodCheck::DistanceAhead(const TGPoint& sight)
{
    mViewRect = kEverything;
    const std::vector<Hit> hits = HitsAlong(sight);
    const auto nearest = std::ranges::upper_bound(hits, 0.0, {}, &Hit::distance);
    return nearest == hits.end() ? INFINITY : nearest->distance;
}

std::vector<FloodCheck::Hit> FloodCheck::HitsAlong(const TGPoint& sight)
{
    const TGRect across = sight.h == 0 ? TGRect(mOrigin.h, mViewRect.top, mOrigin.h, mViewRect.bottom)
                                       : TGRect(mViewRect.left, mOrigin.v, mViewRect.right, mOrigin.v);
    mEdges.ReadAhead(1);
    std::vector<Hit> hits;
    for (const FloodEdge* edge : mEdges.Meeting(across)) {
        if (const std::optional<Hit> hit = CheckTwoPts(*edge, sight))
            hits.push_back(*hit);
    }
    std::ranges::stable_sort(hits, {}, &Hit::distance);
    return hits;
}

std::optional<FloodCheck::Hit> FloodCheck::CheckTwoPts(const FloodEdge& edge, const TGPoint& sight) const
{
    const TGPoint start = edge.ExtendedStart(), end = edge.ExtendedEnd();
    // How far the ends are to the right of the line of sight.
    const double startSide = sight.Cross(start - mOrigin), endSide = sight.Cross(end - mOrigin);
    if (startSide * endSide > 0 || startSide == endSide)
        return std::nullopt;
    const TGPoint point = TPt(start, end, startSide / (startSide - endSide));
    if (!mViewRect.Contains(point))
        return std::nullopt;
    // Use the direction of the edge that has the origin on its right.
    return Hit{sight.Dot(point - mOrigin),
               {PointWithin(edge, point), startSide < endSide ? edge : edge.Reversed()}};
}

namespace {

/// Whether one symbol or reference has lines on all sides of the point, within the area that was found.
/// Symbols in a room with several walls are furniture. If no area was found, the lines must be nearer than
/// those of the drawing, which may only have a gap.
bool LiesInPlacedLines(TGPtr<TGDB> db, const TGPoint& point, const std::optional<FloodRegion>& region)
{
    constexpr double kTracedLine = 1; // lines of the drawing itself often cover those of a reference
    FloodCheck drawing(point, db, true);
    TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, VisibleLayers);
    for (objects.Within(TGRect(point, point)); objects.Next();) {
        TGObject& object = *objects.Object();
        const bool isSymbol = object.ObjectType() == TGObjectType::user;
        if (isSymbol ? region && !region->singleObject : object.ObjectType() != TGObjectType::kRef)
            continue;
        const auto isAhead = [&](const TGPoint& sight) {
            const auto distanceTo = [&](const TGPolygonRef& outline) {
                return DistanceTo(outline, point, sight);
            };
            const double reach = region ? distanceTo(region->outline.PolygonRef())
                                        : std::min(drawing.DistanceAhead(sight),
                                                   distanceTo(TGPolygonRef(object.Bounds(db))) + kTracedLine);
            LineSelectRec ahead({point, point + sight * std::max(reach - kTracedLine, 0.0)}, false);
            return ObjectIntersectsLine(&object, {}, ahead);
        };
        if (std::ranges::all_of(kSights, isAhead))
            return true;
    }
    return false;
}

} // namespace

std::optional<FloodRegion> FindClosedArea(TGPtr<TGDB> db, TGPoint point, FloodDoors doors)
{
    std::optional<FloodRegion> region =
        FloodCheck(point, db, gFloodOffScreen, FloodEnds::asDrawn, doors).FindRegion();
    if (!region) // a slanted line may narrowly miss its corner
        region = FloodCheck(point, db, gFloodOffScreen, FloodEnds::joined, doors).FindRegion();
    const bool isInPlacedLines = LiesInPlacedLines(db, point, region);
    SayEachUntilNextPress({
        region ? QString() : u"No closed area found"_qs,
        region && region->endsAtDoor ? kSwingBoundsRoom : QString(),
        isInPlacedLines ? u"Lines of symbols and references do not count: draw over those that should"_qs
                        : QString(),
    });
    return region;
}

void SayIfPictureIsInTheWay(const TGObject& picked)
{
    if (IsPicture(picked))
        SayUntilNextPress(u"A picture is in the way: hide it (Object ▸ Visibility) or its layer"_qs);
}
