#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;

/// Applies a transformation to the pixels of a bitmap. A subclass defines how points of the drawing move, in
/// both directions. The base class itself moves nothing.
class FernBitmapMapper
{
public:
    virtual ~FernBitmapMapper() = default;

    virtual void MapPoint(TGPoint&) {}
    virtual void UnMapPoint(TGPoint&) {}

    /// Returns a new bitmap of the visible part, with the same resolution and rotation, that covers the
    /// transformed corners of the old one. Returns the bitmap itself if the new one would be too large, or if
    /// the user cancels.
    TGObject MapBitsObj(const TGObject& bitmap);

    /// Convert between the unrotated frames of the old and the new bitmap, while MapBitsObj is running.
    TGPoint MapSrcPoint(TGPoint point);
    TGPoint UnMapDstPoint(TGPoint point);

protected:
    TGRect mSrcRect;
    TGRect mDstRect;
    TGPoint mMappedCenter;
    double mRotation = 0; ///< degrees, clockwise
};
