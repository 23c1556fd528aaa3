#include "Tessagramdb/Operations/FilletArcs.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Geometry/ArcSpan.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/CutArcs.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <optional>

using T = TGObjectType;

namespace {

constexpr double kSmallestDivisor = 1e-9;
constexpr double kOnLineWithin = 0.001;
constexpr double kShortestBetweenArcs = 2.0;

/// The circle of an arc or oval, and whether the pick is inside it.
struct Circle
{
    Circle(const TGObject& object, const TGPoint& pick)
        : centre(object.UnRtRect().MidPt()), radius(object.UnRtRect().Height() / 2),
          // A pick that snapped to the circle is outside, despite rounding errors.
          holdsPick(LineLength(centre, pick) < radius - kCoincidence)
    {
    }

    TGRect Rect() const { return {centre, radius, radius}; }
    TGPoint PointToward(const TGPoint& point) const
    {
        return centre + (point - centre).Normalized() * radius;
    }

    /// The circle on which the centers of all fillets with this radius are.
    Circle Offset(double distance) const
    {
        Circle offset = *this;
        offset.radius += holdsPick ? -distance : distance;
        return offset;
    }

    TGPoint centre;
    double radius;
    bool holdsPick;
};

/// The radius of a fillet. At full size it just fills a gap: its tangent points are on opposite sides of its
/// circle.
struct Size
{
    static Size AtMost(double radius, double full) { return {std::min(radius, full), radius >= full}; }
    static Size AtLeast(double radius, double full) { return {std::max(radius, full), radius < full}; }

    bool Valid() const { return radius > 0 && std::isfinite(radius); }

    double radius = 0;
    bool full = false;
};

/// A line and a circle in local coordinates. The line is the h axis, the circle's center is on the v axis,
/// and the pick has no negative coordinate.
class LineAndCircle
{
public:
    LineAndCircle(const TGLine& line, const Circle& circle, const TGPoint& pick)
        : mCircle(circle), mOrigin(line.PerpendicularPt(circle.centre)), mAlong(line.Delta().Normalized()),
          mAcross(-mAlong.v, mAlong.h)
    {
        // If the pick is on an axis, use the side of the line's center or of the circle's center.
        const auto side = [](double ofPick, double otherwise) {
            return (std::abs(ofPick) < kOnLineWithin ? otherwise : ofPick) < 0 ? -1.0 : 1.0;
        };
        mAlong *= side(Local(pick).h, Local(line.MidPt()).h);
        mAcross *= side(Local(pick).v, Local(circle.centre).v);
        mPick = Local(pick);
        mHeight = Local(circle.centre).v;
        std::tie(mNearEnd, mFarEnd) = std::minmax({Local(line.p1).h, Local(line.p2).h});
    }

    Size AutomaticSize() const
    {
        if (Depth() < kSmallestDivisor)
            return {};
        return mCircle.holdsPick ? SizeInside() : SizeOutside();
    }

    std::optional<TGPoint> Centre(double radius) const
    {
        const double reach = mCircle.Offset(radius).radius, rise = std::abs(radius - mHeight);
        if (reach <= 0 || rise > reach + kOnLineWithin || (mCircle.holdsPick && !(HalfChord() > 0)))
            return {};
        return mOrigin + mAlong * std::sqrt(std::max(reach * reach - rise * rise, 0.0)) + mAcross * radius;
    }

private:
    TGPoint Local(const TGPoint& point) const
    {
        return {mAlong.Dot(point - mOrigin), mAcross.Dot(point - mOrigin)};
    }
    /// How far the circle extends on the pick's side of the line.
    double Depth() const { return mCircle.radius + mHeight; }
    double HalfChord() const { return std::sqrt(std::max(Depth() * (mCircle.radius - mHeight), 0.0)); }

    /// The radius grows with the distance between the pick and the end of the chord.
    Size SizeInside() const
    {
        if (HalfChord() < kSmallestDivisor)
            return {};
        const double full = Depth() / 2;
        return Size::AtMost(full * LineLength(mPick, {HalfChord(), 0}) / HalfChord(), full);
    }

    /// The radius is the distance between the pick and the line, limited so that the tangent point is between
    /// the ends of the line.
    Size SizeOutside() const
    {
        const auto touchingAt = [this](double h) {
            return h * h / (2 * Depth()) + (mHeight - mCircle.radius) / 2;
        };
        const Size size = Size::AtLeast(mPick.v, touchingAt(0));
        if (mFarEnd >= 0 && size.radius > touchingAt(mFarEnd))
            return {touchingAt(mFarEnd)};
        if (mNearEnd >= 0 && size.radius < touchingAt(mNearEnd))
            return {touchingAt(mNearEnd)};
        return size;
    }

    Circle mCircle;
    TGPoint mOrigin, mAlong, mAcross;
    TGPoint mPick;
    double mHeight; ///< v of the circle's center
    double mNearEnd, mFarEnd;
};

bool Apart(const Circle& a, const Circle& b)
{
    return LineLength(a.centre, b.centre) > a.radius + b.radius &&
           CircleCrossings(a.Rect(), b.Rect()).empty();
}

/// The radius grows with the distance between the pick and the intersections of the circles. If the circles
/// are apart, it grows with the distance to the line through their centers.
Size AutomaticSize(const Circle& a, const Circle& b, const TGPoint& pick)
{
    const TGLine axis(a.centre, b.centre);
    if (Apart(a, b))
        return Size::AtLeast(axis.Distance(pick), (axis.Length() - a.radius - b.radius) / 2);
    const std::vector<TGPoint> crossings = CircleCrossings(a.Rect(), b.Rect());
    if (crossings.empty())
        return {};
    const TGLine chord(crossings.front(), crossings.back());
    const double fromCrossing = std::min(LineLength(pick, chord.p1), LineLength(pick, chord.p2));
    if (!a.holdsPick && !b.holdsPick)
        return {fromCrossing};
    if (chord.Length() < kSmallestDivisor)
        return {};
    if (a.holdsPick && b.holdsPick) {
        const double halfLens = (a.radius + b.radius - axis.Length()) / 2;
        return Size::AtMost(halfLens * fromCrossing / (chord.Length() / 2), halfLens);
    }
    const Circle& in = a.holdsPick ? a : b;
    const Circle& out = a.holdsPick ? b : a;
    const double halfCrescent = (axis.Length() - out.radius + in.radius) / 2;
    const TGPoint farPoint = in.PointToward(in.centre + (in.centre - out.centre));
    return Size::AtMost(halfCrescent * chord.Distance(pick) / (chord.Distance(farPoint) / 2), halfCrescent);
}

/// Finds the center of the fillet on the pick's side of the line through both centers.
std::optional<TGPoint> CentreBetween(const Circle& a, const Circle& b, double radius, const TGPoint& pick)
{
    const Circle aroundA = a.Offset(radius), aroundB = b.Offset(radius);
    if (aroundA.radius <= 0 || aroundB.radius <= 0)
        return {};
    const std::vector<TGPoint> centres = CircleCrossings(aroundA.Rect(), aroundB.Rect(), kOnLineWithin);
    if (centres.empty())
        return {};
    return OnSameSide(a.centre, b.centre, pick, centres.front()) ? centres.front() : centres.back();
}

/// At full size both arcs have the same length: uses the one on the side of the pick.
void SetFilletArcAngle(const TGRect& circle, const TGPoint& p1, const TGPoint& p2, const Size& size,
                       const TGPoint& pick, double& start, double& sweep)
{
    SetArcAngle(circle, p1, p2, start, sweep);
    if (size.full && !InArcBounds(circle, start, sweep, pick))
        PinAngleRadians(sweep);
}

bool IsOval(const TGObject& object)
{
    return object.WhatObjInSet(T::oval, T::rOval);
}

bool Reaches(const TGObject& round, const TGPoint& tangent)
{
    return IsOval(round) || ArcSpan(round).Holds(ArcAngleOf(round, tangent));
}

/// Cuts an arc or oval at the tangent point. With `trim`, keeps only the piece that continues the fillet,
/// whose other end is `otherEnd`.
void CutAt(TGPtr<TGDB> db, const TGObjectSpec& round, const TGPoint& tangent, const TGPoint& otherEnd,
           bool trim)
{
    std::vector<TGObject> pieces;
    if (IsOval(round)) {
        pieces = CutEllipsePieces(round, tangent, tangent);
    } else {
        const TGPoint outward = tangent - round->UnRtRect().MidPt(), clockwise(-outward.v, outward.h);
        const double onward = clockwise.Normalized().Dot(tangent - otherEnd);
        const bool carriesOn = trim && std::abs(onward) >= kOnLineWithin;
        pieces = CutArcPieces(round, tangent, tangent, trim && !carriesOn);
        if (carriesOn && !pieces.empty())
            pieces = {onward > 0 ? pieces.back() : pieces.front()};
        for (TGObject& piece : pieces)
            RemoveArrowAt(piece, tangent);
    }
    if (!pieces.empty())
        ReplaceKeepingSelection(db, round, std::move(pieces));
}

} // namespace

bool FilletLineNArc(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec arc, TGObjectSpec line, TGRect& circle,
                    double& start, double& sweep, double radius, bool useGivenRadius, bool separate,
                    bool trim)
{
    const TGLine straight = line->Line();
    const Circle round(arc, pick);
    if (straight.p1 == straight.p2 || !(round.radius > 0))
        return false;
    const LineAndCircle both(straight, round, pick);
    const Size size = useGivenRadius ? Size{radius} : both.AutomaticSize();
    const std::optional<TGPoint> centre = size.Valid() ? both.Centre(size.radius) : std::nullopt;
    if (!centre)
        return false;
    const TGPoint onArc = round.PointToward(*centre), onLine = straight.PerpendicularPt(*centre);
    if (!InFptBounds(straight.p1, straight.p2, onLine, kFilletExtentMargin) || !Reaches(arc, onArc) ||
        SamePoint(onLine, onArc))
        return false;

    circle = TGRect(*centre, size.radius, size.radius);
    SetFilletArcAngle(circle, onLine, onArc, size, pick, start, sweep);
    if (separate || trim)
        CutAt(db, arc, onArc, onLine, trim);
    if (separate)
        SeparateLine(db, line, onLine);
    else if (trim)
        DeleteFilletEnd(db, line, onLine, onArc);
    return true;
}

bool FilletArcNArc(TGPtr<TGDB> db, TGPoint pick, TGObjectSpec first, TGObjectSpec second, TGRect& circle,
                   double& start, double& sweep, double radius, bool useGivenRadius, bool separate, bool trim)
{
    Circle a(first, pick), b(second, pick);
    if (!(a.radius > 0 && b.radius > 0))
        return false;
    if (Apart(a, b))
        a.holdsPick = b.holdsPick = false; // the fillet can touch them only from the outside
    const Size size = useGivenRadius ? Size{radius} : AutomaticSize(a, b, pick);
    const std::optional<TGPoint> centre =
        size.Valid() ? CentreBetween(a, b, size.radius, pick) : std::nullopt;
    if (!centre)
        return false;
    const TGPoint onA = a.PointToward(*centre), onB = b.PointToward(*centre);
    circle = TGRect(*centre, size.radius, size.radius);
    SetFilletArcAngle(circle, onA, onB, size, pick, start, sweep);
    if (!Reaches(first, onA) || !Reaches(second, onB) || size.radius * std::abs(sweep) < kShortestBetweenArcs)
        return false;

    if (separate || trim) {
        CutAt(db, first, onA, onB, trim);
        CutAt(db, second, onB, onA, trim);
    }
    return true;
}

void FindParPts(TGPoint a, TGPoint b, TGPoint from, TGPoint toward, TGPoint& movedA, TGPoint& movedB,
                double distance)
{
    const TGPoint shift = (from - toward).Normalized() * distance;
    movedA = a + shift;
    movedB = b + shift;
}
