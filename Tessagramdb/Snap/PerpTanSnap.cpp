/*
 * Picks the object that a line starts perpendicular or tangent to, and holds it in a global that
 * the searches for the line's far end read.
 */
#include "Tessagramdb/Snap/PerpTanSnap.h"

#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"

#include <utility>

CPerpTanSnap gPerpTanSnap;
TGPoint gPerpTanSnapDeltaPt;

void CPerpTanSnap::ClearSnaps()
{
    mPerpendicular = mTangent = TGObject();
    mPerpendicularFound = mTangentFound = false;
}

void CPerpTanSnap::InitSnaps(TGPtr<TGDB> db, const TGPoint& point, bool perpendicular, bool tangent)
{
    // A flag whose search doesn't run keeps its earlier value until ClearSnaps resets it.
    if (perpendicular)
        mPerpendicularFound = PickPerpendicularObj(db, point, mPerpendicular);
    if (tangent && !mPerpendicularFound)
        mTangentFound = PickTangentObj(db, point, mTangent);
}

void CPerpTanSnap::SwapSnaps()
{
    std::swap(mPerpendicular, mTangent);
}

void SetPerpTanAnchorPt(TGPtr<TGDB>, const TGPoint& point)
{
    gPerpTanSnapDeltaPt = point;
}
