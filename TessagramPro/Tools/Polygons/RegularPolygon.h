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

    /// Closed, with the tool's attributes. The first corner lies right of the centre or, flipped, half a step
    /// further counter-clockwise.
    TGObject GetObj(bool flipped, TGPoint centre) const;
    TGObject GetObj(TGPoint centre) const;

private:
    short mSides;
    bool mAcrossCorners;
    double mSize;
};
