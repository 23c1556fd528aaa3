#include "TessagramPro/Tools/Offsets/ClipLoops.h"

#include "TessagramPro/Tools/Offsets/LegBoxes.h"

namespace {

/// Recognizes loops that are due to a lack of room: some of their legs run backward, and their inside is on
/// the side of the path. In a narrow notch, all legs run backward, and the loop is inside out.
class LoopTest
{
public:
    LoopTest(const RawParallel& parallel, aDirection side)
        : mParallel(parallel), mSign(side == kClockwise ? 1 : -1), mAreas(parallel.points.size())
    {
        for (std::size_t i = 1; i < mAreas.size(); ++i)
            mAreas[i] = mAreas[i - 1] + Area(parallel.points[i - 1], parallel.points[i]);
    }

    /// Tests the loop that leads from the intersection to the point `first`, along the path to the point
    /// `last`, and back.
    bool HasNoRoom(const TGPoint& crossing, long first, long last) const
    {
        const std::vector<TGPoint>& points = mParallel.points;
        const double area =
            Area(crossing, points[first]) + mAreas[last] - mAreas[first] + Area(points[last], crossing);
        const std::vector<long>& backwards = mParallel.backwards;
        const bool isTurnedOut = last > first && backwards[last] - backwards[first] == last - first;
        return backwards[last + 1] > backwards[first - 1] && (isTurnedOut || area * mSign < 0);
    }

private:
    double Area(const TGPoint& a, const TGPoint& b) const
    {
        const TGPoint& origin = mParallel.points.front();
        return (a - origin).Cross(b - origin);
    }

    const RawParallel& mParallel;
    double mSign;
    std::vector<double> mAreas;
};

} // namespace

std::vector<TGPoint> WithoutLoops(const RawParallel& parallel, aDirection side, long longest)
{
    const std::vector<TGPoint>& path = parallel.points;
    const LegBoxes boxes(path);
    const LoopTest test(parallel, side);
    const long lastLeg = long(path.size()) - 2;

    // The path after a cut doesn't change, so boxes and areas stay valid.
    std::vector<TGPoint> clipped{path.front()};
    for (long next = 1; next <= lastLeg + 1;) {
        const TGLine leg(clipped.back(), path[next]);
        TGPoint crossing;
        long crossed = boxes.LastCrossed(leg, next + 1, std::min(lastLeg, next - 1 + longest), crossing);
        while (crossed >= 0 && !test.HasNoRoom(crossing, next, crossed))
            crossed = boxes.LastCrossed(leg, next + 1, crossed - 1, crossing);
        if (crossed >= 0)
            next = crossed + 1;
        if (crossed >= 0 && crossing != clipped.back() && crossing != path[next])
            clipped.push_back(crossing);
        else
            clipped.push_back(path[next++]);
    }
    return clipped;
}
