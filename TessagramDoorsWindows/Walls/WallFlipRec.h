#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObjectList;

/// Where an opening sits in a wall of two parallel legs; the base of the records of doors and windows.
///
/// The wall frame is the drawing turned about the first leg's start until that leg runs along +h. A position
/// along the wall is an h of that frame.
class WallFlipRec
{
public:
    WallFlipRec() = default;
    WallFlipRec(const TGLine& first, const TGLine& second);

    double Thickness() const { return mHighFace - mLowFace; }
    // The stretch of the wall that both legs cover.
    double OverlapLow() const { return mOverlapLow; }
    double OverlapHigh() const { return mOverlapHigh; }
    double OverlapLength() const { return mOverlapHigh - mOverlapLow; }
    /// The position of a point of the drawing along the wall.
    double Along(TGPoint point) const { return InWallFrame(point).h; }
    /// The middles of that stretch on the two faces, in the drawing.
    TGLine AcrossMiddle() const;

    /// The opening's size, and what it keeps from both ends of the overlap. All on paper.
    void SetClearance(double width, double fromWall, double inch);
    /// Whether it can keep that distance, and still move.
    bool HasRoom() const { return mHasRoom; }
    // The positions at which it just keeps it.
    double LowStop() const { return mOverlapLow + mClearance; }
    double HighStop() const { return mOverlapHigh - mClearance; }
    /// Between the stops where there is room; otherwise as it is.
    double Clamped(double position) const;

    /// Puts the opening's middle at that position, on the face towards the pointer. Within one thickness of
    /// the wall's middle the pointer does not change the face.
    void MoveTo(double position, TGPoint pointer);
    /// The middle of the opening on its face, in the drawing.
    TGPoint Origin() const { return mOrigin; }

    /// Brings all objects of the list from the opening's own frame (OpeningParts.h) onto the wall.
    void LayOnWall(TGPtr<TGDB> db, const TGObjectList& objects) const;

private:
    TGPoint InWallFrame(TGPoint point) const;
    TGPoint InDrawing(TGPoint point) const;

    TGPoint mPivot;
    double mAngle = 0; ///< a plane angle
    double mLowFace = 0, mHighFace = 0;
    double mOverlapLow = 0, mOverlapHigh = 0;
    double mClearance = 0;
    bool mHasRoom = false;
    bool mOnLowFace = true;
    TGPoint mOrigin;
};
