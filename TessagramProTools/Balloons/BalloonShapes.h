#pragma once

#include "TessagramProTools/Balloons/BalloonRec.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

/// The outline of a style in a box; its attributes are the caller's to set. Circle, square, diamond, hexagon
/// and triangles take a square box, and the last three have their corners on the circle in it. Without a
/// shape the object is empty.
TGObject BalloonShape(aBalloonStyle style, const TGRect& box, double softCorner);

/// What lies under a balloon's text. Parts that a look does not have are empty.
struct BalloonBody
{
    struct Boxes
    {
        TGRect inner, outer;
        double innerCorner, outerCorner;
    };
    enum Scale { fullSize, thumbnail };

    BalloonBody() = default;
    BalloonBody(const BaseBalloon& ball, const Boxes& boxes, Scale scale);

    /// Of the inner shape.
    TGRect Bounds() const { return shape.EmptyObject() ? TGRect() : shape.Bounds(); }

    TGObject shadow, outer, shape, divider;
};

/// From the end of a shoulder that runs this way to the centre of the shape that touches it.
TGPoint ShoulderToCentre(const BaseBalloon& ball, const TGRect& bounds, bool right, bool up);
/// With the leader's attributes.
TGObject LeaderThrough(const std::vector<TGPoint>& points, bool smooth);

void AppendNonEmpty(const TGObject& object, TGObjectList list);
