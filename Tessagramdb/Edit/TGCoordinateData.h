#pragma once

#include "QuorCommon/TGPoint.h"

#include <array>

enum ELock { kLockX, kLockY, kLockDX, kLockDY, kLockLength, kLockAngle };

/// The segment from an anchor to the tracked point. Locked values were typed and stay the same; the others
/// follow the pointer. Usually a typed value can apply to either side, and the pointer chooses among its
/// mirror images. If SaysSide() is set, the value is used exactly as typed.
class TGCoordinateData
{
public:
    TGCoordinateData() = default;
    explicit TGCoordinateData(TGPoint anchor) : mAnchor(anchor) {}
    TGCoordinateData(TGPoint anchor, TGPoint tracked) : mAnchor(anchor) { SetTrackPt(tracked); }

    void Reset() { *this = {}; }
    void ClearLocks() { mLocks = {}; }
    bool& Lock(ELock lock) { return mLocks[lock]; }
    bool Lock(ELock lock) const { return mLocks[lock]; }
    bool& SaysSide(ELock lock) { return mSaysSide[lock]; }
    bool SaysSide(ELock lock) const { return mSaysSide[lock]; }
    int EditedFieldCount() const;
    /// Whether both offsets are locked, or length and angle.
    bool FullyConstrained() const;
    /// Whether any point has the locked values. There is none if an offset is longer than the length, or
    /// perpendicular to the angle.
    bool Agrees() const;
    /// Whether any two of the four values are locked, so that only the side is open.
    bool FixesPoint() const;

    TGPoint& Anchor() { return mAnchor; }
    TGPoint Anchor() const { return mAnchor; }
    TGPoint& Delta() { return mDelta; }
    TGPoint Delta() const { return mDelta; }
    double& X() { return mAnchor.h; }
    double X() const { return mAnchor.h; }
    double& Y() { return mAnchor.v; }
    double Y() const { return mAnchor.v; }
    double& DX() { return mDelta.h; }
    double DX() const { return mDelta.h; }
    double& DY() { return mDelta.v; }
    double DY() const { return mDelta.v; }
    double& Length() { return mLength; }
    double Length() const { return mLength; }
    /// Measured toward growing v.
    double& Angle() { return mAngle; }
    double Angle() const { return mAngle; }

    void SetAnchorPt(TGPoint anchor) { mAnchor = anchor; }
    void SetTrackPt(TGPoint tracked);
    /// Sets where the segment will end. Typed offsets without a side get the signs of this end.
    void SetEndPt(TGPoint end);
    /// Returns the point with the locked values that is nearest to the tracked one; the tracked one itself if
    /// there is none. If more than two values are locked, length and angle come first, then the offsets.
    /// If the tracked point is at an allowed angle, and only one offset is locked, it keeps this angle.
    TGPoint ConstrainPt(TGPoint tracked, bool isAtAllowedAngle = false) const;

private:
    TGPoint AlongToOffset(TGPoint tracked) const;
    TGPoint ConstrainX(TGPoint tracked) const;
    TGPoint ConstrainY(TGPoint tracked) const;
    TGPoint ConstrainLength(TGPoint tracked) const;
    TGPoint ConstrainAngle(TGPoint tracked) const;
    TGPoint ConstrainDXandDY(TGPoint tracked) const;
    TGPoint ConstrainLengthAndAngle(TGPoint tracked) const;
    TGPoint ConstrainDXAndLength(TGPoint tracked) const;
    TGPoint ConstrainDYAndLength(TGPoint tracked) const;
    TGPoint ConstrainDXAndAngle(TGPoint tracked) const;
    TGPoint ConstrainDYAndAngle(TGPoint tracked) const;
    TGPoint NearestImage(TGPoint offset, TGPoint tracked, bool flipsX, bool flipsY) const;
    TGPoint OnTypedLine(TGPoint offset, TGPoint tracked, ELock delta) const;

    std::array<bool, 6> mLocks{};
    std::array<bool, 6> mSaysSide{};
    TGPoint mAnchor;
    TGPoint mDelta;
    double mLength = 0;
    double mAngle = 0;
};

/// Returns the unit vector at this angle, measured toward growing v. Along the axes it is exact, so that a
/// typed right angle gives an exactly vertical line.
TGPoint DirectionOfAngle(double angle);
