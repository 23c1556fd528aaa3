#include "Tessagramdb/Dimensions/MeasuredCurve.h"

#include "QuorCommon/TGAngles.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

/// The relative tolerance for equal results.
constexpr double kSame = 1e-6;

} // namespace

MeasuredCurve::MeasuredCurve(const TGBezier& cubic) : mCubic(cubic), mArc(ArcFollowedBy(cubic)) {}

bool MeasuredCurve::Arc::IsOfCircle() const
{
    const double size = across.LengthSquared();
    return std::abs(across.Dot(along)) < kSame * size &&
           std::abs(along.LengthSquared() - size) < kSame * size;
}

/// Recognizes an arc by its control points: both are at the same fraction of the way along their tangents to
/// the point where these meet. For ellipses, only the arcs of converted ovals and round corners count. These
/// are equal parts of a quarter turn or, in older drawings, fifths of a full turn. Any other cubic with such
/// handles may have been drawn by hand.
std::optional<MeasuredCurve::Arc> MeasuredCurve::ArcFollowedBy(const TGBezier& cubic)
{
    constexpr double kOfOldOval = DegToRad(72) / 2, kOfCorner = DegToRad(90) / 2;
    TGPoint start, control1, control2, end;
    cubic.Get(start, control1, control2, end);
    const TGPoint first = control1 - start, second = control2 - end, chord = end - start;
    const double turn = first.Cross(second);
    const double toCorner = chord.Cross(second) / turn;
    if (!(toCorner > 1) || std::abs(toCorner - chord.Cross(first) / turn) > kSame * toCorner)
        return {};
    const double cosine = 3 / (4 * toCorner - 3);
    if (!(cosine < 1 - kSame))
        return {};

    const double half = std::acos(cosine), sine = std::sin(half);
    const TGPoint middle = start + chord / 2, corner = start + first * toCorner;
    const TGPoint across = (corner - middle) * (cosine / (sine * sine));
    const Arc arc{middle - across * cosine, across, chord / (2 * sine), half};
    const auto isHalf = [half](double angle) { return std::abs(half - angle) < kSame; };
    const double parts = std::max(std::round(kOfCorner / half), 1.0);
    const bool isOfEllipse = isHalf(kOfOldOval) || isHalf(kOfCorner / parts);
    return isOfEllipse || arc.IsOfCircle() ? std::optional(arc) : std::nullopt;
}

MeasuredCurve MeasuredCurve::Reversed() const
{
    TGPoint start, control1, control2, end;
    mCubic.Get(start, control1, control2, end);
    return MeasuredCurve({end, control2, control1, start});
}

TGPoint MeasuredCurve::At(double t) const
{
    if (!mArc || t == 0 || t == 1)
        return mCubic.TPt(t);
    const double angle = mArc->half * (2 * t - 1);
    return mArc->centre + mArc->across * std::cos(angle) + mArc->along * std::sin(angle);
}

TGPoint MeasuredCurve::Velocity(double t) const
{
    if (mArc) {
        const double angle = mArc->half * (2 * t - 1);
        return (mArc->along * std::cos(angle) - mArc->across * std::sin(angle)) * (2 * mArc->half);
    }
    TGPoint start, control1, control2, end;
    mCubic.Get(start, control1, control2, end);
    const double u = 1 - t;
    return ((control1 - start) * (u * u) + (control2 - control1) * (2 * u * t) + (end - control2) * (t * t)) *
           3;
}

double MeasuredCurve::AreaBesideChord() const
{
    if (mArc)
        return mArc->across.Cross(mArc->along) * (2 * mArc->half - std::sin(2 * mArc->half)) / 2;
    TGPoint start, a, b, c;
    mCubic.Get(start, a, b, c);
    a -= start, b -= start, c -= start;
    return 3.0 / 20 * (a.Cross(b) + a.Cross(c) + 2 * b.Cross(c));
}

double MeasuredCurve::Length() const
{
    return IsStraight() ? LineLength(At(0), At(1)) : LengthBetween(0, 1, 0);
}

/// Halves the interval until that no longer changes the result.
double MeasuredCurve::LengthBetween(double from, double to, int depth) const
{
    constexpr int kDeepest = 24;
    constexpr double kNoDifference = 1e-9;
    const double middle = (from + to) / 2;
    const double halves = LengthByGauss(from, middle) + LengthByGauss(middle, to);
    if (std::abs(LengthByGauss(from, to) - halves) <= kNoDifference || depth == kDeepest)
        return halves;
    return LengthBetween(from, middle, depth + 1) + LengthBetween(middle, to, depth + 1);
}

double MeasuredCurve::LengthByGauss(double from, double to) const
{
    constexpr std::pair<double, double> kPlacesAndWeights[] = {{0.861136311594052575, 0.347854845137453857},
                                                               {0.339981043584856265, 0.652145154862546143}};
    const double middle = (from + to) / 2, half = (to - from) / 2;
    double sum = 0;
    for (const auto& [place, weight] : kPlacesAndWeights)
        sum += weight * (Velocity(middle - half * place).Length() + Velocity(middle + half * place).Length());
    return half * sum;
}
