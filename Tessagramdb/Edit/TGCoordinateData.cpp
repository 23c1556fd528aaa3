/*
 * Finds the point that has the typed offsets, length or angle, measured from an anchor.
 * SetTrackPt() refreshes the values that are not locked. ConstrainPt() changes no state: it checks
 * that the locks agree, then takes the first solver in its table whose locks are set. Where a
 * value leaves its side open, the solvers propose mirror images, and the one nearest to the
 * pointer wins.
 */
#include "Tessagramdb/Edit/TGCoordinateData.h"

#include "QuorCommon/TGLog.h"

#include <algorithm>
#include <initializer_list>

namespace {

/// Returns the nearest candidate. If several are equally near, apart from rounding, returns the first one.
TGPoint Nearest(std::initializer_list<TGPoint> candidates, TGPoint tracked)
{
    // A later candidate must be nearer by more than this, so the order of the list settles ties.
    // With the pointer straight above the anchor, ConstrainX() keeps the sign that was typed.
    constexpr double kEquallyNear = 1e-7;
    return std::ranges::min(candidates, [&](TGPoint a, TGPoint b) {
        return Hypotenuse(a, tracked) < Hypotenuse(b, tracked) - kEquallyNear;
    });
}

/// The other leg of a right triangle.
double Leg(double hypotenuse, double leg)
{
    // The factored form loses fewer digits than a difference of squares: 5 and 3 give sqrt(2 * 8)
    // = 4. A leg longer than the hypotenuse would give NaN, so Agrees() must hold first.
    return std::sqrt((hypotenuse - leg) * (hypotenuse + leg));
}

} // namespace

TGPoint DirectionOfAngle(double angle)
{
    constexpr double kRoundingOfAngles = 1e-14;
    const TGPoint direction(std::cos(angle), std::sin(angle));
    // The cosine of a right angle comes out near 6e-17 instead of 0. Agrees() compares the parts
    // with exactly 0 and relies on this cleanup.
    if (std::abs(direction.h) < kRoundingOfAngles)
        return {0, std::copysign(1.0, direction.v)};
    if (std::abs(direction.v) < kRoundingOfAngles)
        return {std::copysign(1.0, direction.h), 0};
    return direction;
}

int TGCoordinateData::EditedFieldCount() const
{
    // Counts the locks of the anchor's X and Y as well.
    return int(std::ranges::count(mLocks, true));
}

bool TGCoordinateData::FullyConstrained() const
{
    return (Lock(kLockDX) && Lock(kLockDY)) || (Lock(kLockLength) && Lock(kLockAngle));
}

bool TGCoordinateData::Agrees() const
{
    const TGPoint direction = DirectionOfAngle(mAngle);
    const auto rulesOut = [&](ELock delta, double offset, double along) {
        return Lock(delta) && ((Lock(kLockLength) && std::abs(mLength) < std::abs(offset)) ||
                               (Lock(kLockAngle) && along == 0));
    };
    // A full pair comes first in the table of ConstrainPt(), so a third value that contradicts it
    // is ignored. Otherwise, a length of 5 rules out an offset of 7.
    return FullyConstrained() ||
           !(rulesOut(kLockDX, DX(), direction.h) || rulesOut(kLockDY, DY(), direction.v));
}

bool TGCoordinateData::FixesPoint() const
{
    // X and Y are left out because they move the anchor, not the end.
    constexpr ELock kOfSegment[] = {kLockDX, kLockDY, kLockLength, kLockAngle};
    return Agrees() && std::ranges::count_if(kOfSegment, [this](ELock lock) { return Lock(lock); }) >= 2;
}

void TGCoordinateData::SetTrackPt(TGPoint tracked)
{
    const TGPoint delta = tracked - mAnchor;
    if (!Lock(kLockDX))
        mDelta.h = delta.h;
    if (!Lock(kLockDY))
        mDelta.v = delta.v;
    if (!Lock(kLockLength))
        mLength = delta.Hypotenuse();
    if (!Lock(kLockAngle))
        mAngle = delta.Angle();
}

void TGCoordinateData::SetEndPt(TGPoint end)
{
    SetTrackPt(end);
    const TGPoint delta = end - mAnchor;
    // Only a locked offset can still differ from the delta here. A typed 30 becomes -30 if the end
    // lies to the left of the anchor.
    if (!SaysSide(kLockDX))
        mDelta.h = std::copysign(mDelta.h, delta.h);
    if (!SaysSide(kLockDY))
        mDelta.v = std::copysign(mDelta.v, delta.v);
}

TGPoint TGCoordinateData::ConstrainPt(TGPoint tracked, bool isAtAllowedAngle) const
{
    struct Rule
    {
        ELock first, second;
        TGPoint (TGCoordinateData::*constrain)(TGPoint) const;
    };
    // The first match wins, so pairs must stay ahead of single locks, and the full pairs ahead of
    // the mixed ones. A single lock is named twice so that the same test serves all rows.
    static constexpr Rule kRules[] = {
        {kLockLength, kLockAngle, &TGCoordinateData::ConstrainLengthAndAngle},
        {kLockDX, kLockDY, &TGCoordinateData::ConstrainDXandDY},
        {kLockDX, kLockLength, &TGCoordinateData::ConstrainDXAndLength},
        {kLockDY, kLockLength, &TGCoordinateData::ConstrainDYAndLength},
        {kLockDX, kLockAngle, &TGCoordinateData::ConstrainDXAndAngle},
        {kLockDY, kLockAngle, &TGCoordinateData::ConstrainDYAndAngle},
        {kLockDX, kLockDX, &TGCoordinateData::ConstrainX},
        {kLockDY, kLockDY, &TGCoordinateData::ConstrainY},
        {kLockLength, kLockLength, &TGCoordinateData::ConstrainLength},
        {kLockAngle, kLockAngle, &TGCoordinateData::ConstrainAngle},
    };
    if (!Agrees()) {
        TGLogInfo("No resolution for constraints");
        return tracked;
    }
    // Must run before the rules, as ConstrainX() and ConstrainY() change one coordinate and would
    // break the angle. With DX typed as 10, a pointer at (5, 5) from the anchor moves to (10, 10).
    if (isAtAllowedAngle && EditedFieldCount() == 1 && (Lock(kLockDX) || Lock(kLockDY)))
        tracked = AlongToOffset(tracked);
    for (const Rule& rule : kRules)
        if (Lock(rule.first) && Lock(rule.second))
            return (this->*rule.constrain)(tracked);
    return tracked;
}

/// If the pointer does not choose a side, uses the offset itself.
TGPoint TGCoordinateData::NearestImage(TGPoint offset, TGPoint tracked, bool flipsX, bool flipsY) const
{
    // A coordinate that may not flip yields duplicate candidates, which do not affect the choice.
    const TGPoint acrossX(flipsX ? -offset.h : offset.h, offset.v);
    const TGPoint acrossY(offset.h, flipsY ? -offset.v : offset.v);
    return Nearest(
        {mAnchor + offset, mAnchor + acrossY, mAnchor + acrossX, mAnchor + TGPoint(acrossX.h, acrossY.v)},
        tracked);
}

// One lock

/// Moves the point along its direction to where it has the locked offset, unless it never does.
TGPoint TGCoordinateData::AlongToOffset(TGPoint tracked) const
{
    const TGPoint way = tracked - mAnchor;
    const double typed = Lock(kLockDX) ? DX() : DY(), reached = Lock(kLockDX) ? way.h : way.v;
    // The absolute value keeps the point on the pointer's side. A typed 0 would pull it onto the
    // anchor, and a reached 0 would divide by zero.
    return typed == 0 || reached == 0 ? tracked : mAnchor + way * std::abs(typed / reached);
}

TGPoint TGCoordinateData::ConstrainX(TGPoint tracked) const
{
    const TGPoint typed(X() + DX(), tracked.v);
    return SaysSide(kLockDX) ? typed : Nearest({typed, {X() - DX(), tracked.v}}, tracked);
}

TGPoint TGCoordinateData::ConstrainY(TGPoint tracked) const
{
    const TGPoint typed(tracked.h, Y() + DY());
    return SaysSide(kLockDY) ? typed : Nearest({typed, {tracked.h, Y() - DY()}}, tracked);
}

TGPoint TGCoordinateData::ConstrainLength(TGPoint tracked) const
{
    return mAnchor + DirectionOfAngle((tracked - mAnchor).Angle()) * mLength;
}

TGPoint TGCoordinateData::ConstrainAngle(TGPoint tracked) const
{
    // The point moves onto the line along an axis, so that it keeps the coordinate it was snapped to.
    const TGPoint delta = tracked - mAnchor;
    const auto onLine = [&](TGPoint direction) -> TGPoint {
        // Dividing by the larger part of the direction avoids a quotient that explodes near an
        // axis. For the direction (0.8, 0.6), a pointer 4 to the right of the anchor gets a
        // vertical offset of 3.
        if (std::abs(direction.v) < std::abs(direction.h))
            return {tracked.h, Y() + delta.h * direction.v / direction.h};
        return {X() + delta.v * direction.h / direction.v, tracked.v};
    };
    const TGPoint typed = onLine(DirectionOfAngle(mAngle));
    // The line at the negated angle is the mirror image across either axis, so two candidates
    // suffice.
    return SaysSide(kLockAngle) ? typed : Nearest({typed, onLine(DirectionOfAngle(-mAngle))}, tracked);
}

// Two locks

TGPoint TGCoordinateData::ConstrainDXandDY(TGPoint tracked) const
{
    return NearestImage(mDelta, tracked, !SaysSide(kLockDX), !SaysSide(kLockDY));
}

TGPoint TGCoordinateData::ConstrainLengthAndAngle(TGPoint tracked) const
{
    const bool isOpen = !SaysSide(kLockAngle);
    return NearestImage(DirectionOfAngle(mAngle) * mLength, tracked, isOpen, isOpen);
}

TGPoint TGCoordinateData::ConstrainDXAndLength(TGPoint tracked) const
{
    // The sign of the computed leg is never typed, so it may always flip. Length 5 and DX 3 give
    // -4 or 4, and -4 wins a tie.
    return NearestImage({DX(), -Leg(mLength, DX())}, tracked, !SaysSide(kLockDX), true);
}

TGPoint TGCoordinateData::ConstrainDYAndLength(TGPoint tracked) const
{
    return NearestImage({Leg(mLength, DY()), DY()}, tracked, true, !SaysSide(kLockDY));
}

TGPoint TGCoordinateData::ConstrainDXAndAngle(TGPoint tracked) const
{
    const TGPoint direction = DirectionOfAngle(mAngle);
    const TGPoint offset(DX(), DX() * direction.Slope());
    return SaysSide(kLockAngle) ? OnTypedLine(offset, tracked, kLockDX)
                                : NearestImage(offset, tracked, !SaysSide(kLockDX), true);
}

TGPoint TGCoordinateData::ConstrainDYAndAngle(TGPoint tracked) const
{
    const TGPoint direction = DirectionOfAngle(mAngle);
    // Agrees() has excluded a direction whose vertical part is 0. For the direction (0.8, 0.6), a
    // DY of 6 gives a horizontal offset of 8.
    const TGPoint offset(DY() * direction.h / direction.v, DY());
    return SaysSide(kLockAngle) ? OnTypedLine(offset, tracked, kLockDY)
                                : NearestImage(offset, tracked, true, !SaysSide(kLockDY));
}

/// An angle without a length only determines the line. The pointer chooses the direction along it.
TGPoint TGCoordinateData::OnTypedLine(TGPoint offset, TGPoint tracked, ELock delta) const
{
    // Both signs flip together, since flipping only one would leave the typed line.
    return SaysSide(delta) ? mAnchor + offset : Nearest({mAnchor + offset, mAnchor - offset}, tracked);
}
