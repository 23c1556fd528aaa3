/*
 * Decides which picked objects can be cut or combined, turns them into areas, and turns areas back
 * into polygons. A pick passes through GoodCombinePick, its outline through OutlineOf, and the
 * resulting area through PolygonsOf, with the attributes collected by LookOf. Curves are flattened
 * on the way, so the results are polygons.
 */
#include "TessagramProTools/Clip/ClippedAreas.h"

#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

using T = TGObjectType;

namespace {

int Parts(const T_clip_polygon& area)
{
    return int(std::ranges::count(area.Contours(), false, &T_contour::isHole));
}

} // namespace

bool IsCombinable(const TGObject& object)
{
    return IsSplineID(&object) || (IsShape(object) && !object.WhatObjInSet(T::arc, T::rtArc));
}

TGObjectSpec PickedShape(const PickInfoRec& pick)
{
    const TGObjectSpec object = pick.TheObjS(), group = pick.GrpObjS();
    // The object counts as the spline's own path only if it lies directly in the spline's list.
    const bool isPath = pick.InGroup() && group && IsSplineID(&*group) && group->GroupList() == object.List();
    return isPath ? group : object;
}

std::optional<TGObjectSpec> GoodCombinePick(const PickInfoRec& pick)
{
    const TGObjectSpec shape = PickedShape(pick);
    // A spline's path has been replaced by the spline at this point, so it isn't refused as a
    // member.
    const bool isMember = pick.InGroup() && shape == pick.TheObjS();
    const bool good = shape && !isMember && IsCombinable(*shape) && AllVisUnlockedNonRefObjs(&*shape) &&
                      ToolMayChange(*shape);
    return good ? std::optional(shape) : std::nullopt;
}

TGPolygonRef OutlineOf(const TGObject& shape)
{
    return BuildObjectPoly(&JoinablePath(shape), kOutlineTolerance);
}

std::vector<TGPoint> BorderCrossings(const T_clip_polygon& a, const T_clip_polygon& b)
{
    const AreasThatMeet areas = LetMeet(a, b);
    std::vector<TGPoint> crossings;
    // Each contour is compared with each of the other area, holes included, since a hole's edge is
    // a border too.
    for (const T_contour& first : areas.first.Contours())
        for (const T_contour& second : areas.second.Contours())
            for (const PolyCombRec& crossing : PolyXPoly(first.ConvertToFPoly(), second.ConvertToFPoly()))
                crossings.push_back(crossing.crossPt);
    return crossings;
}

std::optional<T_clip_polygon> United(const T_clip_polygon& a, const T_clip_polygon& b)
{
    // An outline that crosses itself encloses several parts.
    const auto enclosed = [](const T_clip_polygon& area) { return Parts(area.Clip({}, TPolyOp::Union)); };
    // Two separate squares stay 2 parts, which is not fewer than 1 + 1, so nothing is returned. If
    // they overlap, 1 part is left. A figure eight counts as 2, so a square over one of its loops
    // leaves 2 of 3 and is accepted.
    T_clip_polygon both = CombineAreas(TPolyOp::Union, a, b);
    return Parts(both) < enclosed(a) + enclosed(b) ? std::optional(std::move(both)) : std::nullopt;
}

TGObject LookOf(const TGObject& shape)
{
    TGObject look = NewObjectLike(JoinablePath(shape), T::poly);
    // The elevation is taken from the shape itself, while the other attributes come from its
    // joinable path.
    TransferZElevation(&shape, &look);
    return look;
}

std::vector<TGObject> PolygonsOf(const T_clip_polygon& area, const TGObject& look)
{
    // A white hole would hide what is seen through a hatch.
    const bool isOnlyHatched = look.Hatch() && !look.FillPattern();
    const T_clip_polygon outlines = isOnlyHatched ? PartsWithTheirHoles(area) : area;
    std::vector<TGObject> parts, holes;
    for (const T_contour& contour : outlines.Contours()) {
        TGObject polygon = look.Copy();
        polygon.SetPolygonRef(contour.ConvertToFPoly());
        polygon.SetClosed(true);
        if (contour.isHole) {
            GetNormalStyle(&polygon);
            // Without a fill, a white hole would only hide the objects below.
            polygon.SetFillPattern(look.FillPattern() == kNonePat() ? kNonePat() : kWhitePat());
        }
        (contour.isHole ? holes : parts).push_back(polygon);
    }
    // Holes go after all the parts, because a white polygon can only hide a fill that lies below
    // it.
    parts.insert(parts.end(), holes.begin(), holes.end());
    return parts;
}
