/*
 * Computes where an opening sits in a wall by turning the wall level, so that each face is a
 * single v and each place along it a single h. The constructor sets up this frame and the overlap
 * of the two lines. SetClearance has to run before Clamped, and MoveTo before Origin and
 * LayOnWall, because the later calls read what the earlier ones stored.
 */
#include "TessagramDoorsWindows/Walls/WallFlipRec.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/TGObject.h"

WallFlipRec::WallFlipRec(const TGLine& first, const TGLine& second)
    : mPivot(first.p1), mAngle(GetAngle(first.p1, first.p2))
{
    const TGPoint a1 = mPivot, a2 = InWallFrame(first.p2);
    const TGPoint b1 = InWallFrame(second.p1), b2 = InWallFrame(second.p2);
    std::tie(mLowFace, mHighFace) = std::minmax(a1.v, b1.v);
    // The minimum and maximum make the direction of each line irrelevant. With a first line from
    // (0, 0) to (100, 0) and a second from (120, 20) to (30, 20), the faces are 0 and 20, and the
    // overlap runs from 30 to 100.
    mOverlapLow = std::max(std::min(a1.h, a2.h), std::min(b1.h, b2.h));
    mOverlapHigh = std::min(std::max(a1.h, a2.h), std::max(b1.h, b2.h));
}

TGPoint WallFlipRec::InWallFrame(TGPoint point) const
{
    RotatePtAbout(point, -mAngle, mPivot);
    return point;
}

TGPoint WallFlipRec::InDrawing(TGPoint point) const
{
    RotatePtAbout(point, mAngle, mPivot);
    return point;
}

TGLine WallFlipRec::AcrossMiddle() const
{
    const double middle = HalfWay(mOverlapLow, mOverlapHigh);
    return {InDrawing({middle, mLowFace}), InDrawing({middle, mHighFace})};
}

void WallFlipRec::SetClearance(double width, double fromWall, double inch)
{
    mClearance = fromWall + width / 2;
    // The extra `inch` leaves the stops more than twice that length apart. With width 30, fromWall
    // 5 and inch 1, the clearance is 20, and the overlap has to exceed 42.
    mHasRoom = OverlapLength() > 2 * (mClearance + inch);
    mFillsWall = NearlyEqual(width, OverlapLength(), kCoincidence);
}

double WallFlipRec::Clamped(double position) const
{
    if (mFillsWall)
        return HalfWay(mOverlapLow, mOverlapHigh);
    // std::clamp needs a low stop that isn't above the high one, which mHasRoom ensures.
    return mHasRoom ? std::clamp(position, LowStop(), HighStop()) : position;
}

void WallFlipRec::MoveTo(double position, TGPoint pointer)
{
    const double fromMiddle = InWallFrame(pointer).v - HalfWay(mLowFace, mHighFace);
    // With faces at 0 and 20, a pointer at v = -5 is 15 from the middle and changes nothing; at
    // -10 it selects the low face, at 30 the high one.
    if (std::abs(fromMiddle) >= Thickness())
        mOnLowFace = fromMiddle < 0;
    mOrigin = InDrawing({position, mOnLowFace ? mLowFace : mHighFace});
}

void WallFlipRec::LayOnWall(TGPtr<TGDB> db, const TGObjectList& objects) const
{
    for (TGObject& object : objects) {
        // Mirroring comes first, while the object still has its own coordinates and the axis runs
        // through their origin. The objects are changed in place, so a list may be laid on the
        // wall only once.
        if (!mOnLowFace)
            MirrorTheObj(object, {0, 0}, {100, 0});
        object.Offset(db, mOrigin);
        if (mAngle != 0)
            RotateTheObj(db, &object, -mAngle, mOrigin);
    }
}
