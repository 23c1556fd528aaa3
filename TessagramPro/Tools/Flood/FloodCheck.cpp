#include "TessagramPro/Tools/Flood/FloodCheck.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

bool gFloodOffScreen = true;

namespace {

/// Among thousands of small objects each of them would be walked round in vain. Steps, not seconds: the same
/// click has the same result on every machine.
constexpr std::size_t kMostStepsInVain = 20'000;

/// By aCheckDirection.
constexpr TGPoint kSights[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

/// A trace must have some of its edge before it, also when the line of sight only meets the tip of the pen.
TGPoint PointWithin(const FloodEdge& edge, const TGPoint& point)
{
    const double length = LineLength(edge.start, edge.end), margin = std::min(kFloodClosing, length / 2);
    const double along = edge.Direction().Dot(point - edge.start);
    return edge.start + edge.Direction() * std::max(margin, std::min(along, length - margin));
}

} // namespace

FloodCheck::FloodCheck(TGPoint origin, TGPtr<TGDB> db, bool offScreen, FloodEnds ends)
    : mOrigin(origin), mViewRect(db->ViewRect()), mOffScreen(offScreen), mEdges(db, ends)
{
}

std::optional<FloodRegion> FloodCheck::FindRegion()
{
    for (const aCheckDirection direction : {kCheckUp, kCheckRight, kCheckDown, kCheckLeft}) {
        bool stop = false;
        if (std::optional<FloodRegion> region = GoodScanCheck(direction, stop); region || stop)
            return region;
    }
    return std::nullopt;
}

std::optional<FloodRegion> FloodCheck::GoodScanCheck(aCheckDirection direction, bool& stop)
{
    const std::vector<Hit> hits = HitsAlong(kSights[direction]);
    const auto nearest = std::ranges::upper_bound(hits, 0.0, {}, &Hit::distance);
    if (nearest == hits.begin() || nearest == hits.end()) {
        stop = !mOffScreen;
        return std::nullopt;
    }

    const double span = nearest->distance - std::prev(nearest)->distance;
    const std::optional<TGRect> view = mOffScreen ? std::nullopt : std::optional(mViewRect);
    for (auto hit = nearest; hit != hits.end() && !stop; ++hit) {
        mEdges.ReadAhead(span);
        FloodTrace trace(mEdges, mOrigin, view);
        if (std::optional<FloodRegion> region = trace.BeginTheFlood(hit->start)) {
            region->layerList = mEdges.LayerListOf(hit->start.onto);
            return region;
        }
        mStepsInVain += trace.StepsWalked();
        stop = Aborted() || mStepsInVain >= kMostStepsInVain;
    }
    return std::nullopt;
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
    // How far the ends lie to the right of the line of sight.
    const double startSide = sight.Cross(start - mOrigin), endSide = sight.Cross(end - mOrigin);
    if (startSide * endSide > 0 || startSide == endSide)
        return std::nullopt;
    const TGPoint point = TPt(start, end, startSide / (startSide - endSide));
    if (!mViewRect.Contains(point))
        return std::nullopt;
    // Who walks to the right has the origin on the right hand.
    return Hit{sight.Dot(point - mOrigin),
               {PointWithin(edge, point), startSide < endSide ? edge : edge.Reversed()}};
}

std::optional<FloodRegion> FindClosedArea(TGPtr<TGDB> db, TGPoint point)
{
    std::optional<FloodRegion> region = FloodCheck(point, db, gFloodOffScreen).FindRegion();
    if (!region) // a slanted line may miss its corner by a hair
        region = FloodCheck(point, db, gFloodOffScreen, FloodEnds::joined).FindRegion();
    if (!region)
        SayUntilNextPress(u"No closed area found"_qs);
    else if (region->endsAtDoor)
        SayUntilNextPress(kSwingBoundsRoom);
    return region;
}

void SayIfPictureIsInTheWay(const TGObject& picked)
{
    if (IsPicture(picked))
        SayUntilNextPress(u"A picture is in the way: hide its layer first"_qs);
}
