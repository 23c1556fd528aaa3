/*
 * Converts paths and shapes to corner polygons or smooth polygons. Bezier paths keep only their
 * nodes, the two polygon kinds exchange their type over the same points, and some shapes are
 * traced.
 */
#include "TessagramPro/Tools/Nodes/PolygonConversions.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/Nodes/NodePath.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

using T = TGObjectType;

namespace {

TGObject OnNodes(const TGObject& path, T kind)
{
    TGObject polygon = NewObjectLike(path, kind);
    // Reads three points per node and writes one, which drops the control points. A closed
    // triangle goes from 12 points to 4, with the first still repeated.
    polygon.SetPolygonRef(NodePath(path.PolygonRef(), 3).Points(1));
    return polygon;
}

/// Uses the same points as control points of a curve, or as corners.
TGObject WithKind(const TGObject& source, T kind)
{
    TGObject polygon = source.Copy();
    polygon.SetObjectType(kind);
    return polygon;
}

} // namespace

TGObject UnsmoothBezToPoly(const TGObject& path)
{
    return OnNodes(path, T::poly);
}

TGObject ConvBezToSmooth(const TGObject& path)
{
    return OnNodes(path, T::smooth);
}

TGObject ConvertedToPoly(const TGObject& source)
{
    const TGObject curve = JoinablePath(source);
    if (curve.ObjectType() == T::bez)
        return UnsmoothBezToPoly(curve);
    if (curve.ObjectType() == T::smooth)
        return WithKind(curve, T::poly);
    // These have no nodes to reuse, so their outline is approximated within the tolerance.
    if (curve.WhatObjInSet(T::rect, T::rtRect, T::arc, T::rtArc, T::oval, T::rOval))
        return ObjectToPoly(curve, kOutlineTolerance);
    return {};
}

TGObject ConvertedToSmooth(const TGObject& source)
{
    const TGObject curve = JoinablePath(source);
    if (curve.ObjectType() == T::bez)
        return ConvBezToSmooth(curve);
    return curve.ObjectType() == T::poly ? WithKind(curve, T::smooth) : TGObject();
}
