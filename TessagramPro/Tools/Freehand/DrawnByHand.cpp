/*
 * Makes an outline look drawn by hand by adding the sideways wobble of a sample stroke. The
 * outline is split at its corners, and each section is followed in small steps, with the stroke
 * repeated along it as often as fits. Both the section and the stroke are read through the same
 * class, which finds points by their share of the length.
 */
#include "TessagramPro/Tools/Freehand/DrawnByHand.h"

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "Tessagramdb/Geometry/FitCurves.h"

using Points = std::vector<TGPoint>;

namespace {

/// A path on which points are found by their relative distance from its start.
class Way
{
public:
    // mLengths is built from mPoints, so mPoints must be declared first.
    explicit Way(const Points& points) : mPoints(points), mLengths(BuildLTable(mPoints)) {}

    double Length() const { return mLengths.back(); }
    TGPoint At(double share) const { return GetTPoint(std::clamp(share, 0., 1.), mLengths, mPoints); }
    /// Returns a unit vector perpendicular to the path.
    TGPoint Across(double share) const
    {
        // Takes the direction from points 1% of the length before and after. At clamps the share,
        // so at an end the direction comes from one side only.
        constexpr double kNear = 0.01;
        const TGPoint along = (At(share + kNear) - At(share - kNear)).Normalized();
        return {-along.v, along.h};
    }

private:
    TGPolygonRef mPoints;
    std::vector<double> mLengths;
};

// Needs a point on both sides of `i`, so the caller must exclude the first and the last.
bool IsCorner(const Points& outline, size_t i)
{
    constexpr double kCorner = 30;
    return std::abs(GetDeltaAngle(GetAngle(outline[i - 1], outline[i]),
                                  GetAngle(outline[i], outline[i + 1]))) > kCorner;
}

/// Draws a long section of the outline in several strokes, each of which ends on the outline.
void AppendRun(const Way& run, const Way& stroke, Points& drawn)
{
    constexpr double kStep = 6, kShareOfStraying = 0.1;
    // Rounds to whole strokes, so that the last step has a `place` of 0 and lands exactly on the
    // outline. A run of 400 with a stroke of 150 gets 3 strokes and 66 steps.
    const long strokes = std::max(1L, std::lround(run.Length() / stroke.Length()));
    const int steps = std::max(1, int(run.Length() / kStep));
    const TGPoint start = stroke.At(0), direction = (stroke.At(1) - start).Normalized();
    for (int step = 1; step <= steps; ++step) {
        const double share = double(step) / steps, place = std::fmod(share * strokes, 1);
        // The cross product with a unit vector is the signed distance from the line between the
        // stroke's ends. A tenth of it is used: 12 becomes 1.2.
        const double strayed = direction.Cross(stroke.At(place) - start) * kShareOfStraying;
        drawn.push_back(run.At(share) + run.Across(share) * strayed);
    }
}

} // namespace

Points DrawnByHand(const Points& outline, Points stroke)
{
    const Points kTremblingHand = {{0, 0}, {25, 9}, {50, -6}, {80, 12}, {105, -10}, {130, 4}, {150, 0}};
    // A stroke that ends where it starts has no direction to measure the wobble from.
    if (stroke.size() < 2 || AlmostEqualPt(stroke.front(), stroke.back()))
        stroke = kTremblingHand;
    const Way hand(stroke);
    Points drawn{outline.front()};
    for (size_t start = 0, end = 1; end < outline.size(); ++end) {
        if (end + 1 < outline.size() && !IsCorner(outline, end))
            continue;
        // Neighboring runs share their corner. AppendRun starts at step 1, so the corner isn't
        // added twice.
        AppendRun(Way(Points(outline.begin() + start, outline.begin() + end + 1)), hand, drawn);
        start = end;
    }
    return drawn;
}
