#include "Tessagramdb/Selection/FacePicking.h"

#include "QuorCommon/ArcFunctions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Selection/TGPicking.h"

using T = TGObjectType;

namespace {

FacePickRec PickFaceLine(TGPtr<TGDB>, const TGPoint&, const TGObject& line)
{
    return {true, line.Line(), line.Copy()};
}

FacePickRec PickFaceRect(TGPtr<TGDB>, const TGPoint& point, const TGObject& rectangle)
{
    return {true, FindClosestRectLine(point, rectangle), rectangle.Copy()};
}

FacePickRec PickFaceRtRect(TGPtr<TGDB>, const TGPoint& point, const TGObject& rectangle)
{
    return {true, FindClosestRtRectLine(point, rectangle), rectangle.Copy()};
}

FacePickRec PickFaceOval(TGPtr<TGDB>, const TGPoint&, const TGObject& oval)
{
    return {IsTrueCircle(oval.Bounds()), {}, oval.Copy()};
}

FacePickRec PickFacePoly(TGPtr<TGDB>, const TGPoint& point, const TGObject& polygon)
{
    const std::optional<TGLine> edge = NearestStraightEdge(point, polygon);
    return {edge.has_value(), edge.value_or(TGLine()), polygon.Copy()};
}

/// A path without curves has the faces of the polygon with the same shape.
FacePickRec PickFacePath(TGPtr<TGDB> db, const TGPoint& point, const TGObject& path)
{
    TGObject plain;
    if (!PathToObj(path.Path(), plain))
        return {};
    OptimizeBez(plain);
    const FacePickRec picked = GetFacePicked(db, point, plain);
    return picked.found ? FacePickRec{true, picked.face, path.Copy()} : FacePickRec();
}

FacePickRec PickFaceGroup(TGPtr<TGDB> db, const TGPoint& point, const TGObject& group)
{
    const TGObject member = PickedMember(db, group);
    // A plug-in's own procedure for picking does not always find a member.
    if (member.WhatObjInSet(T::grp, T::xtnlGrp, T::user, T::kRef))
        return {};
    return GetFacePicked(db, point, member);
}

FacePickRec PickFaceXTNLObj(TGPtr<TGDB> db, const TGPoint& point, const TGObject& object)
{
    if (const ExternalProcedure pickFace(&object, &TGMethodTable::PickFace); pickFace)
        return pickFace(db, point, object);
    return PickFaceGroup(db, point, object);
}

template <FacePickRec (*procedure)(TGPtr<TGDB>, const TGPoint&, const TGObject&)>
void FacesBy(TGMethodTable& table)
{
    table.PickFace = procedure;
}

const TGMethods lines({T::line, T::guideLine}, FacesBy<PickFaceLine>);
const TGMethods rects({T::rect, T::publisher}, FacesBy<PickFaceRect>);
const TGMethods turnedRects({T::rtRect}, FacesBy<PickFaceRtRect>);
const TGMethods ovals({T::oval}, FacesBy<PickFaceOval>);
const TGMethods polygons({T::poly}, FacesBy<PickFacePoly>);
const TGMethods paths({T::kPath}, FacesBy<PickFacePath>);
const TGMethods groups({T::grp, T::user, T::kRef}, FacesBy<PickFaceGroup>);
const TGMethods externalGroups({T::xtnlGrp}, FacesBy<PickFaceXTNLObj>);

} // namespace

FacePickRec PickFace(TGPtr<TGDB> db, const TGPoint& point)
{
    TGObjectSpec picked;
    return PickObject(db, point, picked) ? GetFacePicked(db, point, picked) : FacePickRec();
}

FacePickRec GetFaceDimensionPts(TGPtr<TGDB> db, TGPoint point)
{
    TGObjectSpec picked;
    return PickObjectToSnapTo(db, point, picked) ? GetFacePicked(db, point, picked) : FacePickRec();
}

FacePickRec GetFacePicked(TGPtr<TGDB> db, const TGPoint& point, const TGObject& object)
{
    const auto pickFace = object.PickFaceProc();
    return pickFace ? pickFace(db, point, object) : FacePickRec();
}

bool BreakHysteresis(TGPoint p, TGPoint q, double tolerance, short axes)
{
    enum { kLevel = 1, kUpright, kEither };
    const bool level = std::abs(p.h - q.h) >= tolerance, upright = std::abs(p.v - q.v) >= tolerance;
    return (level && (axes == kLevel || axes == kEither)) ||
           (upright && (axes == kUpright || axes == kEither));
}
