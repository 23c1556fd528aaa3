/*
 * Builds the path at a fixed distance from an ellipse or arc out of cubic Beziers. The work is
 * done on an upright ellipse about (0, 0): Kept cuts away the stretches that have no parallel,
 * Append splits the rest into quarter turns at most, and AppendCubics halves those until the
 * cubics keep the distance. Only then is the path rotated and moved to where the object lies.
 */
#include "Tessagramdb/Geometry/ParallelEllipse.h"

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "QuorCommon/TGPath.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Object/TGObject.h"

#include <cmath>

using T = TGObjectType;

namespace {

/// A third of a thousandth of a millimetre on paper.
constexpr double kUnmeasurable = 0.001;

struct Stretch
{
    double from, to;
};

/// Places are those on the upright ellipse about (0, 0): angles on the circle from which it is stretched.
class Parallel
{
public:
    Parallel(const TGPoint& radii, double outward) : mRadii(radii), mOutward(outward) {}

    /// What is left of a stretch. Close to its sharp ends an ellipse has parallels only on the outside and
    /// near by: further in, those of its two long sides meet.
    std::vector<Stretch> Kept(const Stretch& whole) const
    {
        const double large = std::max(mRadii.h, mRadii.v), small = std::min(mRadii.h, mRadii.v);
        if (small < kUnmeasurable || -mOutward > small - kUnmeasurable)
            return {};
        // The right side is the radius of curvature at the sharp ends; down to that depth nothing
        // is lost. A circle with room left returns here, which keeps large - small from being 0
        // below.
        if (-mOutward <= small * small / large)
            return {whole};
        // At the angle `lost` from a sharp end, the parallel reaches the long axis and meets its
        // mirror image there. With radii 10 and 5 and a distance of -4, `where` is 8 and `lost` is
        // asin(sqrt(39 / 75)), about 0.805. A whole turn from 0 then keeps 0.805 to 2.336 and
        // 3.947 to 5.478.
        const double where = -mOutward * large / small;
        const double lost = std::asin(
            std::min(std::sqrt((where * where - small * small) / ((large - small) * (large + small))), 1.0));
        const double firstEnd = mRadii.h > mRadii.v ? 0 : kQuarterTurn;
        std::vector<Stretch> kept;
        // Starts at the last sharp end at or before the stretch, so that a stretch beginning
        // between two ends keeps its first part.
        for (double end = firstEnd + std::floor((whole.from - firstEnd) / kPi) * kPi; end < whole.to;
             end += kPi) {
            const Stretch side{std::max(end + lost, whole.from), std::min(end + kPi - lost, whole.to)};
            if (side.from < side.to)
                kept.push_back(side);
        }
        return kept;
    }

    void Append(const Stretch& stretch, TGPath& path) const
    {
        constexpr int kMostHalvings = 8;
        // The 1e-9 keeps rounding from adding a fifth piece to a full turn.
        const int quarters = int(std::ceil(std::abs(stretch.to - stretch.from) / kQuarterTurn - 1e-9));
        if (path.empty()) // else it comes to where the last one ended
            path.MoveTo(At(stretch.from));
        for (int i = 0; i < quarters; ++i)
            AppendCubics({std::lerp(stretch.from, stretch.to, double(i) / quarters),
                          std::lerp(stretch.from, stretch.to, double(i + 1) / quarters)},
                         kMostHalvings, path);
    }

private:
    TGPoint Normal(double place) const
    {
        return TGPoint(mRadii.v * std::cos(place), mRadii.h * std::sin(place)).Normalized();
    }
    TGPoint At(double place) const
    {
        return mRadii * TGPoint(std::cos(place), std::sin(place)) + Normal(place) * mOutward;
    }

    /// Has the parallel's directions at both ends and meets it in the middle.
    TGBezier Cubic(const Stretch& stretch) const
    {
        const auto direction = [this](double place) {
            const TGPoint normal = Normal(place);
            return TGPoint(-normal.v, normal.h);
        };
        const TGPoint start = At(stretch.from), end = At(stretch.to);
        const TGPoint leaving = direction(stretch.from), arriving = direction(stretch.to);
        // The middle of a cubic lies 3/8 of the sum of its two handles away from the middle of its
        // chord, so `bend` is that sum. The cross products split it between the two end
        // directions. Within a quarter turn of places these differ by less than half a turn, so
        // `turn` does not become 0.
        const TGPoint bend = (At(std::midpoint(stretch.from, stretch.to)) - MidPt(start, end)) * (8.0 / 3);
        const double turn = leaving.Cross(arriving);
        return TGBezier(start, start + leaving * (bend.Cross(arriving) / turn),
                        end + arriving * (leaving.Cross(bend) / turn), end);
    }

    bool Keeps(const TGBezier& cubic) const
    {
        // The ends and the middle are on the parallel by construction, so the places between them
        // are measured.
        for (const double t : {0.25, 0.75}) {
            const TGPoint point = cubic.TPt(t);
            TGPoint foot;
            FindPerpendicularArcPt(foot, point, TGRect(-mRadii, mRadii), 0);
            if (std::abs(LineLength(point, foot) - std::abs(mOutward)) > kUnmeasurable)
                return false;
        }
        return true;
    }

    void AppendCubics(const Stretch& stretch, int halvings, TGPath& path) const
    {
        const TGBezier cubic = Cubic(stretch);
        // After eight halvings the cubic is taken as it is, which limits a quarter turn to 256
        // pieces.
        if (halvings > 0 && !Keeps(cubic)) {
            const double middle = std::midpoint(stretch.from, stretch.to);
            AppendCubics({stretch.from, middle}, halvings - 1, path);
            AppendCubics({middle, stretch.to}, halvings - 1, path);
            return;
        }
        TGPoint start, control1, control2, end;
        cubic.Get(start, control1, control2, end);
        path.CurveTo(control1, control2, end);
    }

    TGPoint mRadii;
    double mOutward;
};

} // namespace

TGPath ParallelOfEllipse(const TGObject& round, double outward)
{
    const TGRect ellipse = round.UnRtRect();
    const Parallel parallel(ellipse.Size() / 2, outward);
    const bool isWhole = round.WhatObjInSet(T::oval, T::rOval);
    const double start = isWhole ? 0 : std::remainder(round.StartAngle() - kQuarterTurn, kFullTurn);
    const double sweep = isWhole ? kFullTurn : std::clamp(round.ArcAngle(), -kFullTurn, kFullTurn);
    // An infinite start angle has become NaN in std::remainder, and the sum is not finite if one
    // of its parts is not.
    if (!std::isfinite(start + sweep + outward))
        return {};

    std::vector<Stretch> stretches =
        parallel.Kept({start + std::min(sweep, 0.0), start + std::max(sweep, 0.0)});
    // Kept works on ascending stretches. Turning round their order and their ends makes the path
    // run the way the arc does: a sweep from 0 to -1 goes in as -1 to 0 and is swapped back here.
    if (sweep < 0) {
        std::ranges::reverse(stretches);
        for (Stretch& stretch : stretches)
            std::swap(stretch.from, stretch.to);
    }
    TGPath path;
    for (const Stretch& stretch : stretches)
        parallel.Append(stretch, path);
    if (isWhole)
        path.ClosePath();
    const double rotation = round.WhatObjInSet(T::rtArc, T::rOval) ? round.RotationAngle() : 0;
    // Rotation comes first, while the centre of the ellipse is still at (0, 0).
    path.Transform(TGMatrix3x3().Rotate(rotation).Translate(ellipse.MidPt()));
    return path;
}
