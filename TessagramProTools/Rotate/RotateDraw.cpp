/*
 * Supplies the shared gesture with a RotateJob for the current sweep and, if fixed steps are on,
 * snaps the pointer to them while Shift is held.
 */
#include "TessagramProTools/Rotate/RotateDraw.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramProTools/Rotate/RotateJob.h"

std::unique_ptr<BaseRotationJob> RotateDraw::MakeJob() const
{
    return std::make_unique<RotateJob>(mDB, Sweep(), mSettings.RotItems, mApex);
}

void RotateDraw::RestrictPt3(TGPoint& point)
{
    if (mShift && mSettings.DoIncrement)
        RestrictToIncrement(point);
    else
        BaseRotateDraw::RestrictPt3(point);
}

/// Moves the point back to the last whole step from the first ray.
void RotateDraw::RestrictToIncrement(TGPoint& point) const
{
    // A step of 0 leaves the point free; the base restriction isn't applied either.
    if (mSettings.AngIncrement == 0)
        return;
    const double base = GetAngle(mApex, mFirstPt);
    const double delta = GetDeltaAngle(base, GetAngle(mApex, point));
    // The step takes the sign of the delta, so both directions snap back toward the first ray:
    // with 5, a delta of -12 ends at base - 10.
    const double step = std::copysign(mSettings.AngIncrement, delta);
    point = RadialPt(mApex, base + WholeSteps(delta, step) * step, LineLength(mApex, point));
}
