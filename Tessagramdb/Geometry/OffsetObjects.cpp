/*
 * Makes parallel copies of an object on the side of a reference point. CopyMakerFor chooses one of
 * three methods by type: lines are shifted, rectangles and ellipses get a larger or smaller
 * rectangle, and polygons and curves are offset as areas. ParallelDistance measures from the
 * reference point to the nearest edge and derives the spacing. CreateParallelOffsetObjects then
 * calls the chosen method with growing multiples of that spacing until it has enough copies or one
 * comes back empty.
 */
#include "Tessagramdb/Geometry/OffsetObjects.h"

#include "QuorCommon/PolygonClip.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Geometry/Intersections.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <limits>

using T = TGObjectType;

namespace {

constexpr long kOffsetCursor = 606;
/// Curves must be finer than their copies: on the outside of a tight bend, each angle becomes a peak.
constexpr double kFine = 0.01, kThinned = 0.05;

bool IsElliptic(const TGObject& object)
{
    return object.WhatObjInSet(T::rtArc, T::arc, T::oval, T::rOval);
}

/// Returns the copies at a distance from the source; none if there is no room.
using MakeCopies = std::vector<TGObject> (*)(const TGObject& source, const TGPoint& reference,
                                             double distance);

std::vector<TGObject> ParallelLine(const TGObject& source, const TGPoint& reference, double distance)
{
    const TGLine line = source.Line();
    if (InALine(line.p1, line.p2, reference))
        return {};
    const TGPoint left = OffsetVector(line, distance);
    TGObject copy = source.Copy();
    copy.Select();
    // The sign of the dot product tells whether the reference lies on the side that the vector
    // points to. With the vector (0, -5), a line from (0, 0) and the reference (4, 3), it is -15,
    // so the copy moves by (0, 5).
    copy.Offset(nullptr, left.Dot(reference - line.p1) > 0 ? left : -left);
    return {copy};
}

/// An arc counts as its whole ellipse, from which the distance is measured, too.
bool Encloses(const TGObject& shape, TGPoint point)
{
    if (!IsElliptic(shape))
        return BuildObjectPoly(&shape, kOutlineTolerance).Contains(point);
    const TGRect ellipse = shape.UnRtRect();
    CalcUnRotArcPt(point, ellipse, shape.RotationAngle());
    // Dividing by the half axes turns the ellipse into a circle of radius 1. For an ellipse of 20
    // by 10, a point 6 right of and 3 below the centre becomes (0.6, 0.6); 0.36 + 0.36 = 0.72 is
    // less than 1, so it is inside.
    return ((point - ellipse.MidPt()) / (ellipse.Size() / 2)).LengthSquared() < 1;
}

double ShorterSide(const TGRect& rect)
{
    return std::min(rect.Width(), rect.Height());
}

std::vector<TGObject> ParallelRect(const TGObject& source, const TGPoint& reference, double distance)
{
    // A positive inset shrinks the rectangle, so a reference inside the shape gives smaller copies
    // and one outside gives larger copies.
    const double inset = Encloses(source, reference) ? distance : -distance;
    TGRect rect = source.UnRtRect();
    rect.Inset(inset);
    if (rect.Empty())
        return {};

    TGObject copy(source.ObjectType());
    copy.SetAttributeRef(source.AttributeRef());
    if (source.ObjectType() == T::rrect) {
        // The stored size can exceed what fits, so the drawn size is the one to start from. It is
        // a diameter and changes by twice the inset: 20 becomes 8 at an inset of 6, 32 at -6, and
        // 0, a sharp corner, at 12.
        const double cornerAsDrawn = std::min(source.OvalRad(), ShorterSide(source.UnRtRect()));
        copy.SetOvalRad(std::max(cornerAsDrawn - 2 * inset, 0.0));
        copy.SetRotationAngle(source.RotationAngle());
    } else if (!source.WhatObjInSet(T::rect, T::oval)) {
        copy.SetRotationData(source.RotationData().Copy());
    }
    copy.SetUnRtRect(rect);
    return {copy};
}

/// Returns the areas that an outline encloses once it is closed. There are several if it crosses itself,
/// which the straight closing side of an open curve may cause.
std::vector<T_contour> AreasWithin(const TGPolygonRef& outline)
{
    // Repeats the first point in a copy of the points, so that the test for crossings includes the
    // closing side.
    std::vector<TGPoint> round = outline.Points();
    if (!round.empty())
        round.push_back(round.front());
    if (!PolyCrossesSelf(TGPolygonRef(round)))
        return {T_contour(outline)};
    std::vector<T_contour> areas = UnionOf({T_contour(outline)}).Contours();
    std::erase_if(areas, [](const T_contour& area) { return area.isHole; });
    return areas;
}

std::vector<T_contour> ParallelsOf(const TGPolygonRef& outline, double outward)
{
    std::vector<T_contour> parallels;
    for (const T_contour& area : AreasWithin(outline))
        std::ranges::copy(OffsetContour(area, outward).Contours(), std::back_inserter(parallels));
    // Areas that grow can run into each other and are merged into common outlines. Areas that
    // shrink move apart and need no merging.
    return outward > 0 && parallels.size() > 1 ? UnionOf(parallels).Contours() : parallels;
}

/// The parts of the region grow while its holes shrink, and vice versa. Returns nothing if the reference
/// point lies in a hole that has no room left.
std::vector<T_contour> ParallelsOfRegion(const TGPolygonRef& region, const TGPoint& reference, double outward)
{
    T_clip_polygon parallel;
    const T_clip_polygon area = AreaWithoutCuts(region).Clip({}, TPolyOp::Union);
    for (const T_contour& contour : area.Contours()) {
        const T_clip_polygon moved = OffsetContour(contour, contour.isHole ? -outward : outward);
        // The reference lies in a hole that has closed, so there is no copy on its side. The empty
        // result also ends the series, where the outer outline alone would go on growing. In a
        // hole 20 wide with a spacing of 6, the copy at 6 fits and the one at 12 does not.
        if (contour.isHole && moved.NumContours() == 0 && contour.ConvertToFPoly().Contains(reference))
            return {};
        // Works on what has been gathered so far, so a part has to come before its holes. A hole
        // that has closed elsewhere subtracts nothing.
        parallel = parallel.Clip(moved, contour.isHole ? TPolyOp::Difference : TPolyOp::Union);
    }
    // The caller makes a separate polygon of each contour and does not look at isHole, so holes
    // must be tied to their parts here.
    return PartsWithTheirHoles(parallel).Contours();
}

std::vector<TGObject> ParallelOutlines(const TGObject& source, const TGPoint& reference, double distance)
{
    TGObject polygon = ObjectToPoly(source, kFine);
    const TGPolygonRef outline = polygon.PolygonRef();
    // Positive values enlarge the outline, so a reference inside it needs a negative one.
    const double outward = outline.Contains(reference) ? -distance : distance;
    std::vector<TGObject> copies;
    for (const T_contour& contour :
         HasCuts(outline) ? ParallelsOfRegion(outline, reference, outward) : ParallelsOf(outline, outward)) {
        const TGPolygonRef parallel = contour.ConvertToFPoly();
        // The object serves as a template that is refilled for each contour and then copied. A
        // polygon keeps all corners of its parallel, while a curve loses the surplus points that
        // the fine conversion brought in.
        polygon.SetPolygonRef(source.ObjectType() == T::poly ? parallel : ThinPoly(parallel, kThinned));
        polygon.SetClosed(true);
        copies.push_back(polygon.Copy());
    }
    return copies;
}

/// Returns the shape that copies are parallel to near this point: the arc of a round corner, or a curve as
/// the polygon that its copies are made from.
TGObject AsDrawnAt(const TGObject& source, const TGPoint& point)
{
    if (source.WhatObjInSet(T::smooth, T::bez))
        return ObjectToPoly(source, kFine);
    // The straight edges of a round rectangle extend to its sharp corners and would give a wrong
    // distance here. With a corner radius of 10 and a reference 15 from the corner's centre on the
    // diagonal, the arc is 5 away but the side's line only about 0.6.
    const TGObject corner = RoundCornerAt(source, point);
    return corner.NotEmptyObject() ? corner : source.Copy();
}

MakeCopies CopyMakerFor(const TGObject& source)
{
    if (source.ObjectType() == T::line)
        return ParallelLine;
    if (IsElliptic(source) || source.WhatObjInSet(T::rect, T::rtRect, T::rrect))
        return ParallelRect;
    if (source.WhatObjInSet(T::poly, T::smooth, T::bez))
        return ParallelOutlines;
    // Null marks a kind without parallels; both TakesParallelOffset and
    // CreateParallelOffsetObjects go by it, so a new kind needs to be added only here.
    return nullptr;
}

} // namespace

void GetClosestEdge(const TGPoint& point, const TGObject& object, TGLine& edge)
{
    if (object.WhatObjInSet(T::line, T::rect, T::rtRect, T::rrect)) {
        edge = NearestStraightEdge(point, object).value_or(edge);
    } else if (IsElliptic(object) || object.WhatObjInSet(T::poly, T::smooth, T::bez)) {
        const TGPolygonRef polygon = object.ObjectType() == T::poly
                                         ? object.PolygonRef()
                                         : BuildObjectPoly(&object, TGUserDefaults::PolyError());
        double least = std::numeric_limits<double>::infinity();
        // Searches the outlines one by one with the cuts removed, so that a cut is not taken for
        // an edge of the shape.
        for (const TGPolygonRef& outline : OutlinesWithoutCuts(polygon)) {
            TGLine nearest = edge;
            FindClosestPolyLine(point, outline, nearest.p1, nearest.p2);
            if (const double distance = LineLength(nearest.NearestPt(point), point); distance < least) {
                least = distance;
                edge = nearest;
            }
        }
    }
}

void GetClosestEdge(const TGPoint& point, const TGObject& object, TGPoint& start, TGPoint& end)
{
    TGLine edge(start, end);
    GetClosestEdge(point, object, edge);
    start = edge.p1;
    end = edge.p2;
}

TGPoint PerpendicularPtOnObj(const TGObject& object, TGPoint start, TGPoint end, TGPoint point)
{
    TGPoint foot;
    // Only this branch uses start and end; the others take their geometry from the object.
    if (object.WhatObjInSet(T::line, T::dimLine, T::rect, T::rtRect, T::rrect, T::poly, T::smooth, T::bez))
        PerpendicularToLine(start, end, point, foot, false);
    else if (object.ObjectType() == T::rtArc)
        PerpendicularToRtArc(point, object, foot, false);
    else if (object.WhatObjInSet(T::arc, T::dimArc))
        PerpendicularToArc(point, object.UnRtRect(), object.StartAngle(), object.ArcAngle(), foot, false);
    else if (object.ObjectType() == T::oval)
        PerpendicularToOval(point, object.Bounds(), foot);
    else if (object.ObjectType() == T::rOval)
        PerpendicularToRtOval(point, object, foot);
    return foot;
}

bool TakesParallelOffset(const TGObject& object)
{
    return CopyMakerFor(object);
}

double ParallelDistance(const TGObject& source, const TGPoint& reference, double step, bool interactive,
                        bool singleIncrement)
{
    TGLine edge;
    const TGObject shape = AsDrawnAt(source, reference);
    GetClosestEdge(reference, shape, edge);
    const double away = LineLength(reference, PerpendicularPtOnObj(shape, edge.p1, edge.p2, reference));
    // Rounds to whole steps but keeps at least one. With a step of 10, a reference 34 away gives
    // 30, and one 3 away gives 10 instead of 0.
    const double steps = singleIncrement ? 1 : std::max(std::round(away / step), 1.0);
    const double distance = interactive ? away : steps * step;
    // Also covers a step of 0: the quotient is then infinite or NaN, and multiplied by 0 it gives
    // NaN, which becomes 0 for "no parallels".
    return std::isfinite(distance) && distance > 0 ? distance : 0;
}

TGObjectList CreateParallelOffsetObjects(TGPtr<TGDB> db, const TGObjectSpec& spec, TGPoint reference,
                                         double step, bool interactive, bool singleIncrement,
                                         unsigned long count)
{
    TGObjectList result;
    if (db)
        db->SetIDCursor(kOffsetCursor);
    const TGObject& source = spec;
    const MakeCopies makeCopies = CopyMakerFor(source);
    if (!makeCopies) {
        TGLogError("Object type not handled.");
        return result;
    }

    const double distance = ParallelDistance(source, reference, step, interactive, singleIncrement);
    if (distance == 0)
        return result;

    for (unsigned long i = 1; i <= count; ++i) {
        // Each copy is made from the source and not from the copy before it, so the effects of
        // thinning do not add up. A distance of 30 gives copies at 30, 60 and 90.
        const std::vector<TGObject> copies = makeCopies(source, reference, double(i) * distance);
        if (copies.empty())
            break;
        for (const TGObject& copy : copies)
            result.Append(db, copy);
    }
    return result;
}
