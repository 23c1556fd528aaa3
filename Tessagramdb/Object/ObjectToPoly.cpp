/*
 * Turns objects into polygons, either as bare points or as a polygon object that keeps the
 * attributes of its source. BuildObjectPoly and ObjectToPoly look up the procedure for the
 * object's kind, and the constants below fill in both, for most outlines from the same build
 * procedure. Paths are first turned into a curve object, and ordinary groups are rebuilt member by
 * member. The tolerance is handed down to the procedures that flatten curves; groups take it from
 * the user's defaults instead. A kind without a procedure gives an empty result.
 */
#include "Tessagramdb/Object/ObjectToPoly.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

namespace {

bool HasWedge(const TGObject* object)
{
    // An arc with a fill pattern is built as a wedge, and one without it as a bare curve.
    return object->FillPattern() != nullptr;
}

TGPolygonRef BuildLinePoly(const TGObject* object, double)
{
    const TGLine line = object->Line();
    return TGPolygonRef(std::vector{line.p1, line.p2});
}

TGPolygonRef BuildRectPoly(const TGObject* object, double tolerance)
{
    return ::BuildRectPoly(object->Bounds(), 0, tolerance);
}

TGPolygonRef BuildRtRectPoly(const TGObject* object, double tolerance)
{
    return ::BuildRectPoly(object->UnRtRect(), object->RotationAngle(), tolerance);
}

TGPolygonRef BuildRRectPoly(const TGObject* object, double tolerance)
{
    return ::BuildRRectPoly(object->UnRtRect(), object->OvalRad(), object->RotationAngle(), tolerance);
}

TGPolygonRef BuildArcPoly(const TGObject* object, double tolerance)
{
    return ::BuildArcPoly(object->UnRtRect(), object->StartAngle(), object->ArcAngle(), 0, HasWedge(object),
                          tolerance);
}

TGPolygonRef BuildRtArcPoly(const TGObject* object, double tolerance)
{
    return ::BuildArcPoly(object->UnRtRect(), object->StartAngle(), object->ArcAngle(),
                          object->RotationAngle(), HasWedge(object), tolerance);
}

TGPolygonRef BuildOvalPoly(const TGObject* object, double tolerance)
{
    return ::BuildOvalPoly(object->Bounds(), 0, tolerance);
}

TGPolygonRef BuildROvalPoly(const TGObject* object, double tolerance)
{
    return ::BuildOvalPoly(object->UnRtRect(), object->RotationAngle(), tolerance);
}

TGPolygonRef BuildPolyPoly(const TGObject* object, double)
{
    // PolygonRef gives access to the object's own points, so the caller gets a copy that can be
    // changed without changing the object.
    return object->PolygonRef().Copy();
}

TGPolygonRef BuildSmoothPoly(const TGObject* object, double tolerance)
{
    return SPoly(object->PolygonRef(), object->Closed(), tolerance);
}

TGPolygonRef BuildBezierPoly(const TGObject* object, double tolerance)
{
    return BPoly(object->PolygonRef(), tolerance);
}

TGPolygonRef BuildPathPoly(const TGObject* object, double tolerance)
{
    TGObject curve;
    return PathToObj(object->Path(), curve) ? BuildBezierPoly(&curve, tolerance) : TGPolygonRef();
}

bool Open(const TGObject*, const TGPolygonRef&)
{
    return false;
}

bool ClosedOutline(const TGObject*, const TGPolygonRef&)
{
    return true;
}

bool EndsMeet(const TGObject*, const TGPolygonRef& polygon)
{
    // The size is checked first, since an empty polygon has no front or back to compare.
    return polygon.size() > 0 && polygon.front() == polygon.back();
}

bool ClosedByWedge(const TGObject* object, const TGPolygonRef&)
{
    return HasWedge(object);
}

bool AsTheSource(const TGObject* object, const TGPolygonRef&)
{
    return object->Closed();
}

/// Returns the kind's outline as a polygon object with the attributes of the object.
template <auto build, auto isClosed>
TGObject OutlineToPoly(const TGObject* object, double tolerance)
{
    const TGPolygonRef polygon = build(object, tolerance);
    TGObject result = object->Copy();
    result.SetObjectType(T::poly);
    result.SetPolygonRef(polygon);
    // Asks the source and not the result, whose kind is already poly.
    result.SetClosed(isClosed(object, polygon));
    result.SetSelected(false);
    result.SetDeleted(false);
    return result;
}

TGObject PolyToPoly(const TGObject* object, double)
{
    TGObject result = object->Copy();
    result.SetChanged();
    result.SetSelected(false);
    result.SetDeleted(false);
    return result;
}

TGObject PathToPoly(const TGObject* object, double tolerance)
{
    TGObject curve;
    if (!PathToObj(object->Path(), curve))
        return TGObject();
    // Set before the conversion, which carries the attributes of the curve over to its result.
    curve.SetAttributeRef(object->AttributeRef());
    return ObjectToPoly(curve, tolerance);
}

/// The outline of attached pieces, with the pen of the pieces.
TGObject AttachedOutline(const TGObject& attached)
{
    const TGObjectList members = attached.GroupList();
    // The first member gives the shape and the fill, the last one the pen. The caller makes sure
    // that there is at least one member.
    TGObject outline = ObjectToPoly(members[0], TGUserDefaults::PolyError());
    const TGObject& piece = members[members.size() - 1];
    outline.SetPenPattern(piece.PenPattern());
    outline.SetPenColor(piece.PenColor());
    outline.SetLineWidth(piece.PenSize());
    outline.SetDash(piece.Dash());
    // The transparency of the piece and that of the whole add up, so the alphas are multiplied:
    // 0.5 and 0.5 give 0.25.
    outline.SetPenAlpha(piece.PenAlpha() * attached.PenAlpha());
    outline.SetFillAlpha(outline.FillAlpha() * attached.FillAlpha());
    if (attached.Shadow())
        outline.SetShadow(attached.Shadow());
    return outline;
}

/// Lines are already straight, and dimensions would lose their numbers.
bool StaysInGroup(const TGObject& member)
{
    return member.WhatObjInSet(T::line, T::dimArc) || DimensionGrp(member);
}

TGObject GroupToPoly(const TGObject* object, double)
{
    if (object->SpecialGroupKind() == TGGroupType::attach && !object->GroupList().empty())
        return AttachedOutline(*object);
    TGObject group(T::grp);
    group.SetAttributeRef(object->AttributeRef());
    // This list belongs to the new group, so appending to it fills the group that is returned.
    TGObjectList members = group.GroupList();
    for (const TGObject& member : object->GroupList()) {
        if (member.Deleted())
            continue;
        const TGObject polygon =
            StaysInGroup(member) ? TGObject() : ObjectToPoly(member, TGUserDefaults::PolyError());
        // A member that stays as it is or cannot be converted leaves an empty object here and is
        // copied instead, so no live member gets lost.
        members.Append(ActiveDrawingWindow(), polygon.EmptyObject() ? member.Copy() : polygon)->Select();
    }
    return group;
}

template <auto build, auto isClosed>
void Outlined(TGMethodTable& table)
{
    // Both entries use the same build procedure, so the bare points and the polygon object agree.
    table.BuildPoly = build;
    table.ObjToPoly = OutlineToPoly<build, isClosed>;
}

const TGMethods lines({T::line, T::guideLine}, Outlined<BuildLinePoly, Open>);
const TGMethods rects({T::rect, T::publisher}, Outlined<BuildRectPoly, ClosedOutline>);
const TGMethods turnedRects({T::rtRect}, Outlined<BuildRtRectPoly, ClosedOutline>);
const TGMethods roundRects({T::rrect}, Outlined<BuildRRectPoly, ClosedOutline>);
const TGMethods turnedArcs({T::rtArc}, Outlined<BuildRtArcPoly, ClosedByWedge>);
// These arcs are closed just if the built points end where they begin, whereas T::rtArc goes by
// its fill.
const TGMethods arcs({T::arc, T::dimArc}, Outlined<BuildArcPoly, EndsMeet>);
const TGMethods ovals({T::oval}, Outlined<BuildOvalPoly, ClosedOutline>);
const TGMethods turnedOvals({T::rOval}, Outlined<BuildROvalPoly, ClosedOutline>);
const TGMethods smooths({T::smooth}, Outlined<BuildSmoothPoly, AsTheSource>);
const TGMethods beziers({T::bez}, Outlined<BuildBezierPoly, AsTheSource>);
const TGMethods polygons({T::poly}, [](TGMethodTable& table) {
    table.BuildPoly = BuildPolyPoly;
    table.ObjToPoly = PolyToPoly;
});
// BuildPoly is not set for groups, because their members do not form a single outline.
const TGMethods groups({T::grp}, [](TGMethodTable& table) { table.ObjToPoly = GroupToPoly; });
const TGMethods paths({T::kPath}, [](TGMethodTable& table) {
    table.BuildPoly = BuildPathPoly;
    table.ObjToPoly = PathToPoly;
});

} // namespace

TGPolygonRef BuildObjectPoly(const TGObject* object, double tolerance)
{
    const auto build = object->BuildPolyProc();
    return build ? build(object, tolerance) : TGPolygonRef();
}

TGObject ObjectToPoly(const TGObject& object, double tolerance)
{
    const auto convert = object.NewObjToPolyProc();
    return convert ? convert(&object, tolerance) : TGObject();
}

void ObjToPoly(const TGObject* object, TGObject& polygon, double tolerance)
{
    polygon = ObjectToPoly(*object, tolerance);
}

TGObject PenPath(TGObject object)
{
    // A polygon is returned as it is, its fill included.
    if (object.ObjectType() == T::poly)
        return object;
    // Without a fill an arc is not built as a wedge, so the sides to its centre do not become part
    // of the pen's path.
    object.SetFillPattern(kNonePat());
    return ObjectToPoly(object, kOutlineTolerance);
}

void PolyToLine(TGObject* object)
{
    // Needs at least two points and drops further ones. The attributes are taken over before the
    // assignment replaces the object.
    TGObject line(T::line);
    line.SetLinePts(object->PolyPoints(0), object->PolyPoints(1));
    line.SetAttributeRef(object->AttributeRef());
    *object = line;
}
