/*
 * Decides whether line segments touch objects, which serves selection by a rectangle or a drawn
 * path. The public functions split such a shape into segments, wrap each in a LineSelectRec and
 * pass it to Touches, which rejects distant or unselectable objects and then chooses a test by
 * kind. Groups, paths and symbols test their members through TouchesMember, which calls Touches
 * again, so nesting is followed to any depth. References first cut the segment to their visible
 * part. Kinds without a branch of their own are compared with their outline or box.
 */
#include "Tessagramdb/Selection/TouchTests.h"

#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QTransform>

#include <algorithm>

using T = TGObjectType;

namespace {

TGPolygonRef BoxOf(const TGObject& object)
{
    // Text uses its own rectangle at its own angle, since the upright bounds of turned text
    // include empty corners.
    return object.ObjectType() == T::kAdvText ? TGPolygonRef(object.TextRect(), object.RotationAngle())
                                              : TGPolygonRef(object.Bounds());
}

/// Returns the parts of the segment that lie inside the mask.
std::vector<TGLine> Within(const TGPolygonRef& mask, const TGLine& segment)
{
    // Cuts the segment at each crossing with the mask. No edge lies between two neighboring cuts,
    // so the midpoint decides for the whole piece. For a mask from 0 to 10 and a segment from -5
    // to 15, the cuts are -5, 0, 10 and 15, and only the piece from 0 to 10, with its midpoint at
    // 5, remains.
    std::vector<TGPoint> ends{segment.p1, segment.p2};
    for (int edge = 0; edge < mask.size(); ++edge)
        if (TGPoint crossing; segment.SegmentsIntersect(mask.GetEdge(edge), crossing))
            ends.push_back(crossing);
    // Crossings are found in the order of the mask's edges, so they must be sorted along the
    // segment before neighbors can be paired.
    std::ranges::sort(ends, {}, [&](const TGPoint& end) { return LineLength(segment.p1, end); });
    std::vector<TGLine> parts;
    for (std::size_t i = 1; i < ends.size(); ++i)
        if (mask.Contains(MidPt(ends[i - 1], ends[i])))
            parts.emplace_back(ends[i - 1], ends[i]);
    return parts;
}

// Declared ahead because Touches and TouchesMember call each other.
bool Touches(TGObject* object, const TGRect& around, LineSelectRec& segment);

/// Tests a member of a group, symbol or path. A member that is completely inside the rectangle need not touch
/// its edges.
bool TouchesMember(TGObject& member, const TGRect& around, LineSelectRec& segment)
{
    return member.VisibleObjectTest() &&
           ((!around.Null() && around.Contains(member.Bounds())) || Touches(&member, around, segment));
}

bool TouchesPath(const TGObject& path, const TGRect& around, LineSelectRec& segment)
{
    std::vector<TGObject> contours = PlainObjectsOf(path);
    return std::ranges::any_of(contours,
                               [&](TGObject& contour) { return TouchesMember(contour, around, segment); });
}

bool TouchesSymbol(const TGObject& instance, const TGRect& around, LineSelectRec& segment)
{
    QTransform toDefinition;
    if (!TGSymbolTransformer(nullptr, &instance).InverseCTM(toDefinition))
        return false;
    TGListIterator parts(instance.SymList(), false, &TGObject::VisibleObjectTest);
    // The union is needed because a part may lie inside the rectangle or only meet the segment. It
    // is converted to the coordinates of the definition, where the iterator searches.
    for (parts.Within(toDefinition.mapRect(QRectF(around | segment.bounds))); parts.Next();) {
        // The part is brought back to its place in the drawing, so the rectangle and the segment
        // can be used unchanged.
        TGObject shown = ShownPart(nullptr, instance, *parts.Object());
        if (TouchesMember(shown, around, segment))
            return true;
    }
    return false;
}

/// Only the visible part of the reference counts.
bool TouchesReference(const TGObject& reference, const TGRect& around, const LineSelectRec& segment)
{
    const TGPolygonRef mask = reference.ReferenceData().ClipMask();
    std::vector<LineSelectRec> parts;
    // If the segment misses the mask, there are no pieces, and only members inside the rectangle
    // can still count.
    for (const TGLine& part : Within(mask, {segment.start, segment.end}))
        parts.emplace_back(part, segment.toggle);
    const auto isTouched = [&](TGObject& member) {
        const TGRect bounds = member.Bounds();
        if (member.Deleted() || !NaiveSectTRect(bounds, mask.Bounds()))
            return false;
        // The pieces are tested with the null rectangle, so that this step accepts contact only;
        // containment has been decided by the member's own bounds.
        return (!around.Null() && around.Contains(bounds)) ||
               std::ranges::any_of(parts, [&](LineSelectRec& part) { return Touches(&member, {}, part); });
    };
    return std::ranges::any_of(ShownContent(ActiveDrawingWindow(), reference), [&](TGObjectList members) {
        return std::any_of(members.begin(), members.end(), isTouched);
    });
}

bool Touches(TGObject* object, const TGRect& around, LineSelectRec& segment)
{
    // This cheap test comes first because most of the tests below build polygons or visit members.
    if (!NaiveSectTRect(object->PixelBounds(1.0), segment.bounds) || !object->CanSelect())
        return false;
    if (object->WhatObjInSet(T::grp, T::xtnlGrp))
        return GroupIntersectsLine(object, around, segment);
    if (object->ObjectType() == T::kPath)
        return TouchesPath(*object, around, segment);
    if (object->ObjectType() == T::user)
        return TouchesSymbol(*object, around, segment);
    if (object->ObjectType() == T::kRef)
        return TouchesReference(*object, around, segment);
    if (object->ObjectType() == T::dimLine) {
        // Only the measured line is compared, not the text. The crossing is required by the call
        // and then dropped.
        TGPoint crossing;
        return object->Line().SegmentsIntersect({segment.start, segment.end}, crossing);
    }
    return ObjectIntersectsLine(object, around, segment.start, segment.end);
}

} // namespace

bool LineIntersectsPoly(TGPoint start, TGPoint end, TGPolygonRef polygon, std::vector<TGPoint>& crossings)
{
    // The caller's list is extended and not cleared, so success is measured by its growth: two old
    // entries and no new crossing give false.
    const std::size_t before = crossings.size();
    for (int i = 0; i < polygon.LastIndex(); ++i)
        if (TGPoint crossing; TGLine(start, end).SegmentsIntersect(polygon.GetEdge(i), crossing))
            crossings.push_back(crossing);
    return crossings.size() > before;
}

bool ObjectIntersectsLine(TGObject* object, const TGRect& around, TGPoint start, TGPoint end)
{
    std::vector<TGPoint> crossings;
    const TGPolygonRef outline = BuildObjectPoly(object, TGUserDefaults::PolyError());
    // An object with an outline is judged by it alone, so a segment that runs entirely inside it
    // does not touch. The box below is for objects without one, and there a segment with an end
    // inside is enough.
    if (outline.size() > 0)
        return (!around.Null() && around.Contains(outline.Bounds())) ||
               LineIntersectsPoly(start, end, outline, crossings);
    const TGPolygonRef box = BoxOf(*object);
    return box.Contains(start) || box.Contains(end) || LineIntersectsPoly(start, end, box, crossings);
}

bool ObjectIntersectsLine(TGObject* object, const TGRect& around, LineSelectRec& segment)
{
    // Nested groups write to the same record during the test, so the result for the whole object
    // is stored last.
    return segment.hit = Touches(object, around, segment);
}

bool GroupIntersectsLine(TGObject* group, const TGRect& around, LineSelectRec& segment)
{
    const TGObjectList members = group->GroupList();
    return segment.hit = std::any_of(members.begin(), members.end(), [&](TGObject& member) {
               return TouchesMember(member, around, segment);
           });
}

bool SelectObjectIntersectsLineOne(TGObject* object, const TGRect& around, LineSelectRec& segment)
{
    if (!ObjectIntersectsLine(object, around, segment))
        return false;
    // Without toggle, a touched object always ends up selected. With toggle, a selected object
    // becomes deselected and an unselected one selected.
    object->SetSelected(!(segment.toggle && object->Selected()));
    return true;
}

bool ObjTouchesRect(TGObject* object, TGRect rect, bool toggle)
{
    // The last round runs from corner 3 to GetPt(4), which closes the rectangle.
    for (int corner = 0; corner < 4; ++corner) {
        LineSelectRec edge({rect.GetPt(corner), rect.GetPt(corner + 1)}, toggle);
        if (ObjectIntersectsLine(object, rect, edge))
            return true;
    }
    return false;
}

bool ObjTouchesPoly(TGObject* object, const TGPolygonRef& path)
{
    for (int i = 0; i < path.LastIndex(); ++i) {
        // The null rectangle limits this to contact with the path, since a path has no inside
        // here.
        LineSelectRec segment(path.GetEdge(i), false);
        if (ObjectIntersectsLine(object, TGRect(), segment))
            return true;
    }
    return false;
}
