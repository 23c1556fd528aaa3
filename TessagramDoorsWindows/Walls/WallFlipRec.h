#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

class TGDB;
class TGObjectList;

/// The place of an opening in a wall of two parallel lines. Base class of the records of doors and windows.
///
/// The wall has its own coordinates: the drawing is rotated around the start of the first line until that
/// line runs along +h. A position along the wall is an h in these coordinates.
class WallFlipRec
{
public:
    WallFlipRec() = default;
    WallFlipRec(const TGLine& first, const TGLine& second);

    double Thickness() const { return mHighFace - mLowFace; }
    // The part of the wall that both lines cover.
    double OverlapLow() const { return mOverlapLow; }
    double OverlapHigh() const { return mOverlapHigh; }
    double OverlapLength() const { return mOverlapHigh - mOverlapLow; }
    /// Returns the position of a point in the drawing along the wall.
    double Along(TGPoint point) const { return InWallFrame(point).h; }
    /// The middle of that part on the two faces, in the drawing's coordinates.
    TGLine AcrossMiddle() const;

    /// Sets the width of the opening, and its distance from both ends of the overlap. All lengths are on
    /// paper.
    void SetClearance(double width, double fromWall, double inch);
    /// Whether the opening can keep that distance, and still move.
    bool HasRoom() const { return mHasRoom; }
    // The outermost positions at which it keeps that distance.
    double LowStop() const { return mOverlapLow + mClearance; }
    double HighStop() const { return mOverlapHigh - mClearance; }
    /// Returns a position between the two stops if there is room, and the middle of the overlap if the
    /// opening is just as wide. Otherwise returns `position`.
    double Clamped(double position) const;

    /// Moves the middle of the opening to this position, on the face toward the pointer. The face doesn't
    /// change while the pointer is closer to the middle of the wall than the wall's thickness.
    void MoveTo(double position, TGPoint pointer);
    /// The middle of the opening on its face, in the drawing's coordinates.
    TGPoint Origin() const { return mOrigin; }

    /// Moves all objects of the list from the opening's own coordinates (OpeningParts.h) onto the wall.
    void LayOnWall(TGPtr<TGDB> db, const TGObjectList& objects) const;

private:
    TGPoint InWallFrame(TGPoint point) const;
    TGPoint InDrawing(TGPoint point) const;

    TGPoint mPivot;
    double mAngle = 0; ///< a plane angle
    double mLowFace = 0, mHighFace = 0;
    double mOverlapLow = 0, mOverlapHigh = 0;
    double mClearance = 0;
    bool mHasRoom = false, mFillsWall = false;
    bool mOnLowFace = true;
    TGPoint mOrigin;
};
