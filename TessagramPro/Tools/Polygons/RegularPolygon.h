#pragma once

#include "QuorCommon/TGPoint.h"

class TGObject;

/// Describes a regular polygon. Its size is the diameter of the circle through its corners, or else of the
/// circle that touches its sides.
class RegularPolygon
{
public:
    RegularPolygon(short sides, bool acrossCorners, double size)
        : mSides(sides), mAcrossCorners(acrossCorners), mSize(size)
    {
    }

    /// Returns a closed polygon with the tool's attributes. Its first corner is to the right of the center
    /// or, if flipped, half a step farther counterclockwise.
    TGObject GetObj(bool flipped, TGPoint centre) const;
    TGObject GetObj(TGPoint centre) const;

private:
    short mSides;
    bool mAcrossCorners;
    double mSize;
};
