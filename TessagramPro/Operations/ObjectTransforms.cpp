/*
 * Moves, turns and scales objects, with angles in degrees that are converted to radians for the
 * database. Most work is left to the database functions, and the code here handles what needs more
 * care: lines that should be exactly upright or level, turned ovals under unequal factors, and
 * groups that contain such ovals. Scaling starts at ScaleTheObj(), which goes through plain groups
 * member by member and sends turned ovals and arcs to ScaleRtOval(). Where no database is passed
 * in, several functions use that of the active window.
 */
#include "TessagramPro/Operations/ObjectTransforms.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/ScaleObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ShearObject.h"

using T = TGObjectType;

namespace {

void Straighten(TGObject& line)
{
    // Turning leaves rounding errors, so the second end takes over the coordinate of the first. If
    // (5, 0)–(5.0000001, 10) passes as vertical, it ends at (5, 10).
    const auto [start, end] = line.Line();
    if (IsVertical(start, end))
        line.SetLinePts(start, {start.h, end.v});
    else if (IsHorizontal(start, end))
        line.SetLinePts(start, {end.h, start.v});
}

} // namespace

void OffsetListR(TGObjectList list, TGPoint offset)
{
    OffsetList(nullptr, list, offset);
}

void RotateTheObj(const TGPtr<TGDB>& db, TGObject* object, double angle, TGPoint centre)
{
    if (!object)
        return;
    object->Rotate(db ? db : ActiveDrawingWindow(), DegToRad(angle), centre);
    if (object->ObjectType() == T::line)
        Straighten(*object);
}

void RotateFPolyAbout(TGPolygonRef polygon, double angle, TGPoint centre)
{
    polygon.Rotate(DegToRad(angle), centre);
}

TGPoint OwnCentre(const TGObject& object)
{
    // A dimension is placed by the middle of its dimension line, since its bounds depend on its
    // other parts too.
    const TGObject* const line = DimensionLineOf(object);
    return line ? line->Line().MidPt() : object.Bounds().MidPt();
}

void SpinObj(TGObject& object, double angle, TGPoint centre)
{
    // Only the center travels round the given point. The object is moved along with it and keeps
    // its own direction.
    const TGPoint before = OwnCentre(object);
    TGPoint after = before;
    RotatePtAbout(after, -angle, centre);
    object.Offset(ActiveDrawingWindow(), after - before);
}

void AppendAndPosition(TGPoint a, TGPoint b, bool flip, const TGObject& object, TGObjectList list)
{
    // The object is expected to be drawn about the origin, along the horizontal axis. So it has to
    // be mirrored at that axis and turned first, and moved to `a` last. `b` only gives the
    // direction: the distance between the points does not scale the object.
    TGObject placed = object.Copy();
    if (flip)
        MirrorTheObj(placed, {0, 0}, {1, 0});
    RotateTheObj(nullptr, &placed, -GetAngle(a, b), {});
    placed.Offset(nullptr, a);
    SelectAppendObj(placed, list);
}

void ScaleTheObj(TGObject& object, bool aboutOwnCentre, double sh, double sv, TGPoint centre)
{
    if (object.WhatObjInSet(T::rtArc, T::rOval))
        return ScaleRtOval(object, aboutOwnCentre, sh, sv, centre);
    // Plain groups go on below instead of to ScaleObject(), so that turned ovals inside them get
    // their own treatment too.
    if (object.ObjectType() != T::grp || IsWholeCircleDimension(object))
        return ScaleObject(ActiveDrawingWindow(), &object, aboutOwnCentre, sh, sv, centre);

    // Found once for the whole group, before a member changes. The members then scale about this
    // common point, or else each would grow in its own place and the arrangement would be lost.
    if (aboutOwnCentre)
        centre = ObjCenterPt(&object);
    for (TGObject& member : object.GroupList())
        ScaleTheObj(member, false, sh, sv, centre);
    object.SetChanged();
}

void ScaleArc(TGObject& arc, bool aboutOwnCentre, double sh, double sv, TGPoint centre)
{
    ScaleObject(ActiveDrawingWindow(), &arc, aboutOwnCentre, sh, sv, centre);
}

void ScaleRtOval(TGObject& turned, bool aboutOwnCentre, double sh, double sv, TGPoint centre)
{
    const TGPoint factors(UsableScaleFactor(sh), UsableScaleFactor(sv));
    // With factors of the same size, or without a rotation, the axes of the oval stay
    // perpendicular and plain scaling is enough. Otherwise the result is an oval with other axes
    // and another angle, which ScaleObject() isn't used for.
    const bool keepsItsAxes = std::abs(factors.h) == std::abs(factors.v) || turned.RotationAngle() == 0;
    if (keepsItsAxes || turned.UnRtRect().Empty())
        return ScaleObject(ActiveDrawingWindow(), &turned, aboutOwnCentre, sh, sv, centre);

    if (aboutOwnCentre)
        centre = ObjCenterPt(&turned);
    // Keeps the center in place. With the center (10, 0) and the factors 2 and 1, the shift is
    // (-10, 0), and 10 · 2 - 10 is 10 again.
    const TGPoint shift = centre - centre * factors;
    ShearRtOval(&turned, TGMatrix3x3(factors.h, 0, 0, factors.v, shift.h, shift.v));
    // The shear only deals with the shape, so the pen is scaled separately, from a unit square to
    // one stretched by the factors.
    if (ScaleLine())
        ScalePenSize(&turned, {0, 0, 1, 1}, {0, 0, factors.h, factors.v});
}

bool GoodScaleFactor(double factor)
{
    // Rejects zero, negative and infinite factors, NaN, and those that UsableScaleFactor() would
    // replace by another value.
    return std::isfinite(factor) && factor > 0 && UsableScaleFactor(factor) == factor;
}

void ScaleObjectPenSize(double factor, TGObject& object)
{
    if (PenSizeRelevant(object))
        object.SetLineWidth(object.PenSize() * factor);
    else if (object.WhatObjInSet(T::user, T::kRef))
        ScalePens(object, factor);
    // Comes in addition to the object's own pen. The factor is passed on unchanged, so it applies
    // once to each member, however deep it is nested.
    if (HasMembers(object))
        for (TGObject& member : object.GroupList())
            ScaleObjectPenSize(factor, member);
    object.SetChanged();
}
