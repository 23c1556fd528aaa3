#include "BMUtilities/SystemExtensions.h"
#include "Platform/Input/InputState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"

#include <cmath>
#include <numbers>

namespace {

constexpr unsigned long kLookForInputEvery = 1'000'000; // nanoseconds

/// Returns the request with all values that a search depends on.
SnapRequest RequestFor(TGPtr<TGDB> db, const TGDB::impl& record, const TGPoint& point)
{
    SnapRequest request{
        SnapState(db, point), {},           record.lastClick, record.temporarySnapPoints.size(),
        record.redrawCount,   gDraggedFrom, gEndOfPath};
    for (std::size_t key = 0; key < request.heldSnapKeys.size(); ++key)
        request.heldSnapKeys[key] = TestSnap(TGSnapType(key + 1));
    return request;
}

/// Whether the search may stop when there is new input. After a movement of the pointer another one follows,
/// which searches again. A click must always snap, even if the button has already been released.
bool MayGiveUpForInput()
{
    using enum Platform::Event::Type;
    const Platform::Event::Type event = Platform::InputState::CurrentEvent().type;
    return event != LeftMouseDown && event != LeftMouseUp;
}

/// The smaller angle between two lines.
double AngleBetween(double a, double b)
{
    return std::abs(std::remainder(a - b, std::numbers::pi));
}

} // namespace

SnapState::SnapState(TGPtr<TGDB> db, const TGPoint& point)
    : point(point), gridSnap(!db || db->GridSnap()), objectSnap(!db || db->ObjectSnap()),
      snapReleased(SnapIsManuallyReleased())
{
}

TGPoint TGDB::SnapOrGridPt(const TGPoint& point)
{
    if (!ValidScribble())
        return point;
    mImpl->lastSnap.turnedAway = false;
    const SnapRequest request = RequestFor(this, *mImpl, point);
    if (mImpl->lastSnapRequest == request)
        return mImpl->snappedPt;

    bool aborted = false;
    const TGPoint snapped = SnapOrGridPt_(point, aborted);
    mImpl->unsnappedPt = point;
    mImpl->snappedPt = snapped;
    if (aborted) {
        mImpl->lastSnapRequest.reset();
    } else {
        mImpl->lastSnapRequest = request;
        UpdatePosition();
    }
    return snapped;
}

TGPoint TGDB::SnapOrGridPt_(const TGPoint& point, bool& aborted)
{
    if (!ValidScribble())
        return point;
    ++mImpl->snapGeneration;
    const SnapRecord before = mImpl->lastSnap; // an alignment search changes it
    SnapRecord record(this, point);
    TGSnapAbortContext context(this, kLookForInputEvery);
    try {
        SnapToObject(this, record, MayGiveUpForInput() ? &context : nullptr);
    } catch (...) {
        mImpl->lastSnap = before;
        throw;
    }
    aborted = context.Aborted();
    mImpl->lastSnap = aborted ? before : record;
    return aborted ? point : record.snappedPt;
}

TGPoint TGDB::SnappedPt() const
{
    return ValidScribble() ? mImpl->snappedPt : TGPoint();
}

TGPoint TGDB::UnsnappedPt() const
{
    return ValidScribble() ? mImpl->unsnappedPt : TGPoint();
}

unsigned long TGDB::CurrentSnapGeneration() const
{
    return ValidScribble() ? mImpl->snapGeneration : 0;
}

void TGDB::Restrict(TGPoint anchor, TGPoint& point) const
{
    Constrain(point, RestrictedPt(anchor, point));
}

void TGDB::RestrictToSquare(TGPoint anchor, TGPoint& point, TGPoint side) const
{
    if (!ValidScribble())
        return;
    const TGPoint along = side.Normalized(), across(-along.v, along.h);
    const TGPoint way = point - anchor, hand = mImpl->unsnappedPt - anchor;
    const double size = std::max(std::abs(way.Dot(along)), std::abs(way.Dot(across)));
    const auto part = [&](TGPoint axis) {
        constexpr double kRounding = 1e-9;
        const double offset = way.Dot(axis);
        // If the point has snapped to an extension of a side, the pointer may still be on one side of it.
        return axis * std::copysign(size, std::abs(offset) < kRounding ? hand.Dot(axis) : offset);
    };
    Constrain(point, anchor + part(along) + part(across));
}

void TGDB::Constrain(TGPoint& point, TGPoint allowed) const
{
    const TGPoint wanted = std::exchange(point, allowed);
    if (point != wanted && wanted == mImpl->snappedPt)
        mImpl->lastSnap.turnedAway = true;
}

TGPoint TGDB::RestrictedPt(TGPoint anchor, TGPoint point) const
{
    const TGPoint d = point - anchor;
    if (!ValidScribble() || d.Null())
        return point;
    constexpr double kVertical = std::numbers::pi / 2;
    const double direction = d.Angle();
    double nearest = 0;
    const auto offer = [&](double angle) {
        constexpr double kRounding = 1e-12; // prefer an exact axis to the same angle with a rounding error
        if (AngleBetween(direction, angle) < AngleBetween(direction, nearest) - kRounding)
            nearest = angle;
    };

    offer(kVertical);
    std::vector<double> angles = mImpl->constrainAngles;
    constexpr std::size_t kDefaultAngles = 4;
    if (!mImpl->useDefaultConstrainAngles)
        std::fill_n(angles.begin(), std::min(angles.size(), kDefaultAngles), 0);
    const std::size_t fixed = std::min<std::size_t>(angles.size(), 8);
    for (std::size_t i = 0; i < fixed; ++i) {
        if (angles[i] != 0) {
            offer(angles[i]);
            offer(-angles[i]);
        }
    }
    if (angles.size() > 8 && angles[8] != 0)
        offer(std::round(direction / angles[8]) * angles[8]);
    for (const double temporary : mImpl->temporaryConstrainAngles)
        offer(temporary);
    if (mImpl->addAndSubtractConstrainAngles) {
        for (const double temporary : mImpl->temporaryConstrainAngles) {
            for (const double angle : angles) {
                offer(temporary + angle);
                offer(temporary - angle);
            }
        }
    }

    // Keep the larger offset and compute the other. The axes need branches of their own: their slope can't be
    // used, and for a diagonal neither offset is larger.
    if (nearest == 0)
        point.v = anchor.v;
    else if (nearest == kVertical)
        point.h = anchor.h;
    else if (std::abs(d.h) >= std::abs(d.v))
        point.v = anchor.v + d.h * std::tan(nearest);
    else
        point.h = anchor.h + d.v / std::tan(nearest);
    return point;
}

bool TGDB::ConstrainRequested()
{
    return BMU::KeyIsDown(BMU::kShiftKey);
}
