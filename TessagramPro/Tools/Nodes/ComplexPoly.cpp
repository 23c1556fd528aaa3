/*
 * Provides two editors on top of NodeEditor, one for straight polygons and one for the points that
 * steer a smooth polygon. Their TakeObject accepts an object or refuses it, and the straight one
 * converts lines and rectangles on the way. ReviewMainObject goes the other way and turns a
 * polygon of two points back into a line.
 */
#include "TessagramPro/Tools/Nodes/ComplexPoly.h"

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

bool CanPolyEdit(const TGObject& object)
{
    return BaseOf(object).WhatObjInSet(T::poly, T::line, T::rect, T::rtRect);
}

ComplexPoly::ComplexPoly(TGPtr<TGDB> db, ToolModeRec* toolMode) : NodeEditor(db, {.toolMode = toolMode}) {}

bool ComplexPoly::TakeObject(TGObject& object)
{
    if (object.ObjectType() == T::line)
        TakeShape(object, T::poly, TGPolygonRef(std::vector{object.Line().p1, object.Line().p2}));
    else if (object.WhatObjInSet(T::rect, T::rtRect))
        TakeShape(object, T::poly, BuildObjectPoly(&object, kOutlineTolerance));
    // Tested after the conversions, so it holds for polygons old and new, and refuses the rest.
    return object.ObjectType() == T::poly;
}

void ComplexPoly::ReviewMainObject()
{
    TGObject& polygon = OurPath();
    if (polygon.PolygonRef().size() != 2)
        return;
    // Read before the type changes, while the points are still those of a polygon.
    const TGLine line(polygon.PolyPoints(0), polygon.PolyPoints(1));
    polygon.SetObjectType(T::line);
    polygon.SetLine(line);
}

ComplexBSpline::ComplexBSpline(TGPtr<TGDB> db)
    : NodeEditor(db, {.fewestNodes = 3, .fewestClosed = 3, .movesLegs = false, .drawsLikePolygon = true})
{
}

bool ComplexBSpline::ToolDraw(TGPoint click)
{
    return DrawNewPath(NewToolObject(T::smooth), click);
}

bool ComplexBSpline::TakeObject(TGObject& object)
{
    return object.ObjectType() == T::smooth;
}

/// Returns the leg between control points that is nearest to the pointer, if the pointer is on the curve.
std::optional<size_t> ComplexBSpline::PickLeg(const TGPoint& where) const
{
    TGObject curve = OurPath();
    // Without a fill, a click inside a closed curve doesn't count as a hit on it. This affects a
    // copy, not the path.
    curve.SetFillPattern(kNonePat());
    if (!PickInfoBase(mDB).PickOneObject(where, &curve))
        return {};
    size_t nearest = 0;
    double distance = INFINITY;
    for (size_t index = 0; index < mPath.LegCount(); ++index) {
        // NodeAfter gives the node at the other end of the leg, which isn't simply index + 1 where
        // a closed path returns to its start.
        const TGLine leg(mPath.nodes[index].pt, mPath.nodes[mPath.NodeAfter(index)].pt);
        const double away = LineLength(where, leg.TPt(leg.FindTValue(where)));
        // If two legs are equally near, the earlier one stays.
        if (away < distance) {
            nearest = index;
            distance = away;
        }
    }
    return nearest;
}
