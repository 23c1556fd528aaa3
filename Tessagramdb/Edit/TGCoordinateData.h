#pragma once

#include "QuorCommon/TGPoint.h"

#include <array>

enum ELock { kLockX, kLockY, kLockDX, kLockDY, kLockLength, kLockAngle };

/// What is known of the segment from an anchor to the tracked point. Locked values were typed and stay; the
/// others follow the pointer. A typed value leaves the side open, and the pointer chooses among its mirror
/// images, unless it says its side: then it is meant as it was typed.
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
    /// Both offsets are locked, or length and angle.
    bool FullyConstrained() const;
    /// Whether some point has the locked values: none has an offset that is longer than the length, or that
    /// the angle runs across.
    bool Agrees() const;
    /// Any two of the four are locked, and leave nothing open but the side.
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
    /// Toward growing v.
    double& Angle() { return mAngle; }
    double Angle() const { return mAngle; }

    void SetAnchorPt(TGPoint anchor) { mAnchor = anchor; }
    void SetTrackPt(TGPoint tracked);
    /// Takes over where the segment will end. Typed offsets that leave their side open get its signs.
    void SetEndPt(TGPoint end);
    /// The point that has the locked values and is nearest to the tracked one; that one itself when no point
    /// has them. Of more than two locks, length and angle count first, then the offsets.
    TGPoint ConstrainPt(TGPoint tracked) const;

private:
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

/// The vector of length 1 at this angle, toward growing v. Along the axes it is exact, so that a typed right
/// angle gives a line that is truly upright.
TGPoint DirectionOfAngle(double angle);
