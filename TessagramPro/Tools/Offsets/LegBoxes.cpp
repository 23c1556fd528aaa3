/*
 * Divides a path into runs of 32 legs with a bounding box for each, so that a search can pass over
 * a whole run that the segment can't reach. CrossesItself calls the same search for one leg after
 * the other. The path is kept by reference: it must outlive this object, and the boxes don't
 * follow later changes to it.
 */
#include "TessagramPro/Tools/Offsets/LegBoxes.h"

#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlaneRects.h"

namespace {

constexpr long kRun = 32;

} // namespace

LegBoxes::LegBoxes(const std::vector<TGPoint>& path) : mPath(path)
{
    const long legs = long(path.size()) - 1;
    for (long first = 0; first < legs; first += kRun) {
        TGRect& box = mRuns.emplace_back(path[first], path[first]);
        // The end point of the last leg belongs to the box as well: legs 0 to 31 need points 0 to
        // 32.
        for (long point = first; point <= std::min(first + kRun, legs); ++point)
            box.Include(path[point]);
    }
}

long LegBoxes::LastCrossed(const TGLine& segment, long first, long last, TGPoint& crossing) const
{
    const TGRect box(segment.p1, segment.p2);
    for (long leg = last; leg >= first; --leg) {
        if (!NaiveSectCDRect(box, mRuns[leg / kRun])) {
            // Goes to the start of the run, and the loop then steps into the run before it: from
            // leg 70 to 64, then 63.
            leg = leg / kRun * kRun;
            continue;
        }
        const TGLine other = Leg(leg);
        if (NaiveSectCDRect(box, TGRect(other.p1, other.p2)) &&
            LineCrossesLine(segment.p1, segment.p2, other.p1, other.p2, crossing))
            return leg;
    }
    return -1;
}

bool LegBoxes::CrossesItself(bool closed) const
{
    const long last = long(mPath.size()) - 2;
    TGPoint crossing;
    // Starts two legs ahead, because neighbors share a point and would count as touching.
    for (long leg = 0; leg <= last - 2; ++leg) {
        const bool meetsLast = closed && leg == 0;
        if (LastCrossed(Leg(leg), leg + 2, meetsLast ? last - 1 : last, crossing) >= 0)
            return true;
    }
    return false;
}
