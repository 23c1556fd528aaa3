#include "Tessagramdb/Snap/PerpTanSnap.h"

#include <utility>

CPerpTanSnap gPerpTanSnap;
TGPoint gPerpTanSnapDeltaPt;

void CPerpTanSnap::ClearSnaps()
{
    mPerpendicular = mTangent = TGObject();
    mPerpendicularFound = mTangentFound = false;
}

void CPerpTanSnap::SwapSnaps()
{
    std::swap(mPerpendicular, mTangent);
}

void SetPerpTanAnchorPt(TGPtr<TGDB>, const TGPoint& point)
{
    gPerpTanSnapDeltaPt = point;
}
