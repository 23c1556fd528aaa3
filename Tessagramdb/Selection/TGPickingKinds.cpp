/*
 * Decides whether a point hits an object, with a separate procedure for each kind or family of
 * kinds. The constants at the end enter these procedures in the Pick slot of the method tables
 * during static initialization, so callers reach them through the table. Simple shapes compare the
 * point with their geometry, many of them within PickAperture, and accept the inside if filled.
 * Containers pass the point on to their members. Symbols also convert the point and the zoom, and
 * then set gCurrentPickedObject and gPickedSymbols, which makes the order of steps in UserPick
 * important.
 */
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Geometry/HitTests.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <QScopedValueRollback>
#include <QTransform>

#include <algorithm>
#include <cmath>

using T = TGObjectType;

// Hit tests for each kind of object.

namespace {

// Accuracy of the polygons that replace filled curves when their inside is tested. The curved line
// itself is tested by SmoothPicked and CurvePicked, which do not use this value.
constexpr double kCurveError = 0.01;

/// Returns where the point is on the object before its rotation.
TGPoint TurnedBack(TGPoint point, const TGObject& object)
{
    // Turning the point back by the object's angle lets the callers test the unrotated rectangle.
    // The pivot has to be the middle of that same rectangle, or the point would be shifted as well
    // as turned.
    point.Rotate(-object.RotationAngle(), object.UnRtRect().MidPt());
    return point;
}

// Lines and dimensions

bool LinePick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    return object->Line().HitTest(point, PickAperture(db, object));
}

bool DimLinePick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const TGLine line = object->Line();
    // The text is tested first and with its own angle, because it may be hit far away from the
    // line.
    if (PtInRtRect(point, object->TextRect(), GetDimTextAngle(object->DimFlags(), line)))
        return true;
    if (object->DimFlag(TGDimensionDataRef::arrowsInside))
        return LinePick(db, point, object);
    // Only the short lines outside the measured length are drawn.
    const double aperture = PickAperture(db, object);
    // The stubs continue the line beyond its ends. For a line from (0, 0) to (10, 0) and a length
    // of 5, they run from x = 0 to -5 and from x = 10 to 15, so a press at x = 5 misses.
    const TGPoint stub = line.Delta().Normalized() * gDimSettings.OSLen();
    return TGLine(line.p1, line.p1 - stub).HitTest(point, aperture) ||
           TGLine(line.p2, line.p2 + stub).HitTest(point, aperture);
}

/// The ends of an arc are hit from all sides, like those of a line: a press there is often outside the sweep.
bool PickArc(const TGPoint& point, const TGObject& arc, bool filled, double aperture)
{
    const TGRect ellipse = arc.UnRtRect();
    const double start = arc.StartAngle(), sweep = arc.ArcAngle();
    const auto isAtEnd = [&](double angle) {
        // GetArcPt counts angles from a zero that is a quarter turn away from the one of
        // StartAngle, while InArcBounds takes StartAngle unchanged.
        return LineLength(GetArcPt(ellipse, angle - kQuarterTurn, 0), point) < aperture;
    };
    return isAtEnd(start) || isAtEnd(start + sweep) ||
           (InArcBounds(ellipse, start, sweep, point) && TestEllipse(ellipse, filled, point, aperture));
}

bool DimArcPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const bool turned = object->DimFlag(TGDimensionDataRef::rotatedText);
    // The arc is passed as unfilled, so a press between the arc and its center does not hit the
    // dimension.
    return PickArc(point, *object, false, PickAperture(db, object)) ||
           PtInRtRect(point, object->TextRect(), turned ? FindDATextAngle(*object) : 0);
}

// Shapes in a rectangle

bool RectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    return TestPoly(TGPolygonRef(object->Bounds(db)), object->Filled(), point, PickAperture(db, object));
}

bool SolidRectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    // The inside counts even if the object has no fill, unlike in RectPick.
    return TestPoly(TGPolygonRef(object->Bounds(db)), true, point, PickAperture(db, object));
}

bool RtRectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const TGPoint unturned = TurnedBack(point, *object);
    TGRect inner = object->UnRtRect(), outer = inner;
    if (object->Filled() && inner.Contains(unturned))
        return true;
    const double aperture = PickAperture(db, object);
    // Leaves a band of one aperture on both sides of the outline. With an aperture of 2, a
    // rectangle from 0 to 10 is hit from -2 to 2 and from 8 to 12. If it is filled, the test above
    // has already accepted the inside, and the band adds the margin around it.
    inner.Inset(aperture);
    outer.Outset(aperture);
    return outer.Contains(unturned) && !inner.Contains(unturned);
}

bool RRectPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    // Half a pixel on the screen, in drawing units: 0.125 at a zoom of 4. The outline is built
    // with its rotation, so the point must not be turned back here.
    const double tolerance = 0.5 / (db ? db->Zoom() : 1);
    const TGPolygonRef outline =
        BuildRRectPoly(object->UnRtRect(), object->OvalRad(), object->RotationAngle(), tolerance);
    return TestPoly(outline, object->Filled(), point, PickAperture(db, object));
}

bool OvalPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    return TestEllipse(object->Bounds(db), object->Filled(), point, PickAperture(db, object));
}

bool RtOvalPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    return TestEllipse(object->UnRtRect(), object->Filled(), TurnedBack(point, *object),
                       PickAperture(db, object));
}

bool RtArcPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    // ArcPick reads the unrotated rectangle of the object, so only the point has to be converted.
    return ArcPick(db, TurnedBack(point, *object), object);
}

bool CroppedPick(TGPtr<TGDB>, const TGPoint& point, const TGObject* object)
{
    return PtInRtRect(point, object->CropRect(), object->RotationAngle());
}

bool TextPick(TGPtr<TGDB>, const TGPoint& point, const TGObject* object)
{
    return PtInRtRect(point, object->UnRtRect(), object->RotationAngle());
}

bool PointPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const double zoom = db ? db->Zoom() : 1;
    const long size = object->PointSize();
    // Half the side of the square around the point. Dividing by the zoom keeps the size on the
    // screen constant; scaled points give that up below a zoom of 1 and shrink with the drawing. A
    // size of 6 at a zoom of 0.5 gives 3 if points are scaled and 6 if not.
    const double half =
        TGUserDefaults::ScalePoints() && zoom < 1 ? double(size / 2) : double(size) / zoom / 2;
    return TGRect(object->DataPoint(), half, half).Contains(point);
}

// Polygons and curves

bool PolyPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    return TestPoly(object->PolygonRef(), object->Filled(), point, PickAperture(db, object));
}

bool SmoothPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const TGPolygonRef polygon = object->PolygonRef();
    long segment;
    // The line is tested before the inside, so the polygon is built only for a filled object whose
    // line was missed. The segment number is required by the call but not used.
    return SmoothPicked(polygon, point, PickAperture(db, object), segment) ||
           (object->Filled() && SPoly(polygon, polygon.Closed(), kCurveError).Contains(point));
}

bool BezPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const TGPolygonRef polygon = object->PolygonRef();
    long segment;
    return CurvePicked(polygon, point, PickAperture(db, object), segment) ||
           (object->Filled() && BPoly(polygon, kCurveError).Contains(point));
}

/// Tests each contour separately, since no line connects them.
bool PathPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    for (TGObject& contour : PlainObjectsOf(*object)) {
        // Without fill and hatch, a contour is hit only near its line. Its inside must not count
        // here, since that is decided for the path as a whole below.
        contour.SetFillPattern({});
        contour.SetHatch({});
        if (contour.PickProc()(db, point, &contour))
            return true;
    }
    TGObject whole;
    return object->Filled() && PathToObj(object->Path(), whole) &&
           BPoly(whole.PolygonRef(), kCurveError).Contains(point);
}

bool VectorPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const double aperture = PickAperture(db, object);
    const TGVectorDataRef lines = object->VectorData();
    const auto& points = lines.Points();
    // Each pair of points is a separate line, with no connection from one pair to the next.
    // Comparing i + 1 with the size handles an empty list and leaves out a last point without a
    // partner.
    for (std::size_t i = 0; i + 1 < points.size(); i += 2)
        if (TGLine(points[i], points[i + 1]).HitTest(point, aperture))
            return true;
    return false;
}

// Objects that contain others

bool GrpPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    return PickMember(db, point, object->GroupList());
}

bool XTNLGrpPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    // A plug-in's own procedure decides alone: if it reports a miss, the members are not tried.
    if (const ExternalProcedure pick(object, &TGMethodTable::Pick); pick)
        return pick(db, point, object);
    return GrpPick(db, point, object);
}

bool ReferencePick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    if (!object->ReferenceData().ClipMask().Contains(point))
        return false;
    // The clip mask has been checked first, so members outside the visible part cannot be hit. The
    // lists are asked from last to first, and the first hit ends the search.
    const std::vector<TGObjectList> content = ShownContent(db, *object);
    return std::any_of(content.rbegin(), content.rend(),
                       [&](const TGObjectList& members) { return PickMember(db, point, members); });
}

/// Converts the point and the zoom to the coordinates of the definition, so that the tolerance on the screen
/// stays the same. Searches from the front: a plain object is preferred to a group, and ends the search.
bool UserPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    QTransform toDefinition;
    // Without an inverse the point has no counterpart in the definition, so the symbol cannot be
    // hit.
    if (!TGSymbolTransformer(db, object).InverseCTM(toDefinition))
        return false;
    const TGPoint inside = toDefinition.map(QPointF(point));
    // One factor has to serve both directions, so this is the geometric mean: scales of 2 and 8
    // give 4. The absolute value allows for mirrored symbols. At a drawing zoom of 0.5 the
    // definition is then searched with a zoom of 2.
    const double scale = std::sqrt(std::abs(object->SymHScale() * object->SymVScale()));
    const double zoom = scale * (db ? db->Zoom() : 1);
    const StTGDBZoom ofDefinition(db, zoom);
    // Lifts the selection filter while the members are tested, since they stand for the whole
    // instance. The rollback restores it on every return.
    const QScopedValueRollback all(gSelDiscrim, discrimAllOn);
    // Tools change the object in gCurSelSpec, and the definition is shared by all instances.
    const QScopedValueRollback instanceOnly(gCurSelSpec);

    TGObject hit;
    std::vector<TGObject> symbols;
    const double slop = TGUserDefaults::PickSlop() / zoom;
    TGListIterator members(object->SymList(), false, &TGObject::VisibleObjectTest);
    members.Within(TGRect(inside, slop, slop));
    while (members.Prev()) {
        const TGObject* const member = members.Object();
        if (!ObjectPick(db, inside, member))
            continue;
        const bool plain = !member->WhatObjInSet(T::grp, T::user, T::xtnlGrp);
        // The results are copied because testing the next member can overwrite both globals. A
        // group is kept only until a plain object behind it is hit, and a second group does not
        // replace the first.
        if (plain || hit.EmptyObject()) {
            hit = gCurrentPickedObject;
            symbols = gPickedSymbols;
        }
        if (plain)
            break;
    }
    if (hit.EmptyObject())
        return false;
    // Puts the chosen result back, since a later member may have left its own. The instance is
    // appended after the symbols found inside it, so the chain runs from the innermost symbol to
    // the outermost.
    gCurrentPickedObject = hit;
    gPickedSymbols = std::move(symbols);
    gPickedSymbols.push_back(*object);
    return true;
}

template <bool (*procedure)(TGPtr<TGDB>, const TGPoint&, const TGObject*)>
void PickedBy(TGMethodTable& table)
{
    // The procedure is a template argument, so each instantiation is a plain function that needs
    // no captured state.
    table.Pick = procedure;
}

const TGMethods lines({T::line, T::guideLine}, PickedBy<LinePick>);
const TGMethods dimLines({T::dimLine}, PickedBy<DimLinePick>);
const TGMethods dimArcs({T::dimArc}, PickedBy<DimArcPick>);
const TGMethods rects({T::rect}, PickedBy<RectPick>);
const TGMethods solidRects({T::subscriber, T::publisher}, PickedBy<SolidRectPick>);
const TGMethods turnedRects({T::rtRect}, PickedBy<RtRectPick>);
const TGMethods roundRects({T::rrect}, PickedBy<RRectPick>);
const TGMethods ovals({T::oval}, PickedBy<OvalPick>);
const TGMethods turnedOvals({T::rOval}, PickedBy<RtOvalPick>);
const TGMethods arcs({T::arc}, PickedBy<ArcPick>);
const TGMethods turnedArcs({T::rtArc}, PickedBy<RtArcPick>);
const TGMethods cropped({T::bits, T::pict, T::pdf}, PickedBy<CroppedPick>);
const TGMethods texts({T::kAdvText}, PickedBy<TextPick>);
const TGMethods points({T::point}, PickedBy<PointPick>);
const TGMethods polygons({T::poly}, PickedBy<PolyPick>);
const TGMethods smooths({T::smooth}, PickedBy<SmoothPick>);
const TGMethods beziers({T::bez}, PickedBy<BezPick>);
const TGMethods paths({T::kPath}, PickedBy<PathPick>);
const TGMethods hatches({T::vector}, PickedBy<VectorPick>);
const TGMethods groups({T::grp}, PickedBy<GrpPick>);
const TGMethods externals({T::xtnlGrp}, PickedBy<XTNLGrpPick>);
const TGMethods references({T::kRef}, PickedBy<ReferencePick>);
const TGMethods symbols({T::user}, PickedBy<UserPick>);

} // namespace

bool ArcPick(TGPtr<TGDB> db, const TGPoint& point, const TGObject* arc)
{
    // A filled arc is hit anywhere in the sector that it sweeps, not only near its line. RtArcPick
    // relies on this function for the fill, too.
    return PickArc(point, *arc, arc->Filled(), PickAperture(db, arc));
}
