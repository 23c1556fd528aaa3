/*
 * Splits a path into straight legs, clips each to the view, and reports evenly spaced marks on the
 * visible parts. Distances run on from leg to leg, so scrolling doesn't renumber the marks.
 */
#include "TessagramPro/Tools/Measuring/MeasuredPath.h"

#include <algorithm>
#include <cmath>

namespace {

/// Limits the range from `first` to `last` to the part where one coordinate is within the bounds.
void Narrow(double start, double along, double low, double high, double& first, double& last)
{
    // A leg parallel to the bounds can't be divided by `along`. It is either wholly within them or
    // gets an empty range.
    if (along == 0) {
        if (start < low || start > high)
            last = first - 1;
        return;
    }
    // Sorting handles both directions: from 10 with `along` -1 and bounds 0 to 8, the range is 2
    // to 10.
    const auto [enters, leaves] = std::minmax({(low - start) / along, (high - start) / along});
    first = std::max(first, enters);
    last = std::min(last, leaves);
}

} // namespace

MeasuredPath::MeasuredPath(std::span<const TGPoint> points, const TGRect& view)
    : mIsToLeft(points.size() > 1 && points[0].h > points[1].h)
{
    double begins = 0;
    for (size_t i = 1; i < points.size(); ++i) {
        const TGPoint from = points[i - 1], way = points[i] - from;
        const double length = way.Length();
        // Skips repeated points, whose zero length would give no direction.
        if (!std::isnormal(length))
            continue;
        Leg leg{from, way / length, begins, length, 0, length};
        Narrow(from.h, leg.along.h, view.left, view.right, leg.firstSeen, leg.lastSeen);
        Narrow(from.v, leg.along.v, view.top, view.bottom, leg.firstSeen, leg.lastSeen);
        mLegs.push_back(leg);
        begins += length;
    }
}

std::vector<TGPoint> MeasuredPath::Beside(double distance) const
{
    std::vector<TGPoint> points;
    for (const Leg& leg : mLegs) {
        const TGPoint from = leg.from + leg.Across() * distance;
        // Each leg is moved separately and gives two points, so the moved legs needn't meet at a
        // corner.
        points.insert(points.end(), {from, from + leg.along * leg.length});
    }
    return points;
}

void MeasuredPath::ForEachMark(double first, double step, const Mark& mark) const
{
    constexpr double kRounding = 1e-6; // relative to a step
    if (!(step > 0))
        return;
    // With step 5 and legs of 10 and 7, the first leg takes 0, 5 and 10, and the second starts at
    // 15.
    double next = 0; // a mark on a corner must belong to one leg only
    for (const Leg& leg : mLegs) {
        const double start = leg.begins - first;
        const double last = std::floor((start + leg.lastSeen) / step + kRounding);
        for (double count = std::max(next, std::ceil((start + leg.firstSeen) / step - kRounding));
             count <= last; ++count) {
            const double distance = first + count * step;
            mark(distance, leg.from + leg.along * (distance - leg.begins), leg.Across());
            next = count + 1;
        }
    }
}
