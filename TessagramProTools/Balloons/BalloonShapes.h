#pragma once

#include "TessagramProTools/Balloons/BalloonRec.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

/// Returns the outline of a style in a box. The caller must set its attributes. Circle, square, diamond,
/// hexagon and triangles need a square box. The last three have their corners on the circle inside it.
/// Without a shape, the object is empty.
TGObject BalloonShape(aBalloonStyle style, const TGRect& box, double softCorner);

/// The shapes below the text of a balloon. Parts that this look doesn't have are empty.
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

    /// The bounds of the inner shape.
    TGRect Bounds() const { return shape.EmptyObject() ? TGRect() : shape.Bounds(); }

    TGObject shadow, outer, shape, divider;
};

/// Returns the vector from the end of a shoulder with this direction to the center of the shape that touches
/// it.
TGPoint ShoulderToCentre(const BaseBalloon& ball, const TGRect& bounds, bool right, bool up);
/// Returns a leader through these points, with its attributes.
TGObject LeaderThrough(const std::vector<TGPoint>& points, bool smooth);

void AppendNonEmpty(const TGObject& object, TGObjectList list);
