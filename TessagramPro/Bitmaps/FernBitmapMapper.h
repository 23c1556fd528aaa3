#pragma once

#include "QuorCommon/TGRect.h"

class TGObject;

/// Makes the pixels of a bitmap follow a transformation of the drawing's points, which a subclass gives in
/// both directions. By itself it moves nothing.
class FernBitmapMapper
{
public:
    virtual ~FernBitmapMapper() = default;

    virtual void MapPoint(TGPoint&) {}
    virtual void UnMapPoint(TGPoint&) {}

    /// A new bitmap of the visible part, as fine as the old one and turned like it, that spans the images of
    /// its four corners. The bitmap itself when that would be too large, or the user cancels.
    TGObject MapBitsObj(const TGObject& bitmap);

    /// Between the unturned frames of the bitmap that is being mapped and of its image.
    TGPoint MapSrcPoint(TGPoint point);
    TGPoint UnMapDstPoint(TGPoint point);

protected:
    TGRect mSrcRect;
    TGRect mDstRect;
    TGPoint mMappedCenter;
    double mRotation = 0; ///< degrees, clockwise
};
