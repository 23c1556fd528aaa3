/*
 * Marks the objects that a lasso or marquee reaches and collects those of their points that are to
 * be highlighted. These are two passes over the same tree of groups and members: the first sets a
 * flag on members and then on their group, the second descends only where the flag is set, so it
 * has to come after the first and use the same polygon. FindLassoPoints does both for a whole
 * drawing. MarkSelected does the first for one object and prepares undo. The functions at the end
 * draw the highlight picture and the outline of the selection.
 */
#include "Tessagramdb/Selection/MarkedPoints.h"

#include "Strokeworks/PixMap.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>

using T = TGObjectType;

namespace {

bool HasMembers(const TGObject& object)
{
    return object.WhatObjInSet(T::grp, T::xtnlGrp);
}

bool GetsMarked(const TGObject& object, const TGPolygonRef& polygon)
{
    // For a group, MeetsPolygon is enough, so a group can be marked while none of its members is.
    // An object without members must also pass the test of its own shape, since bounds can overlap
    // where the shape itself stays outside.
    return MeetsPolygon(object, polygon) && (HasMembers(object) || object.IsContainedInPoly(polygon, false));
}

void MarkObject(TGObject& object, const TGPolygonRef& polygon)
{
    if (!GetsMarked(object, polygon))
        return;
    if (HasMembers(object))
        for (TGObject& member : object.GroupList())
            MarkObject(member, polygon);
    object.SetMarked(true);
}

void UnMarkObject(TGObject& object)
{
    // Stopping here relies on marked members having a marked group above them. MarkObject keeps to
    // this, because it marks each group that it descends into.
    if (!object.Marked())
        return;
    if (HasMembers(object))
        for (TGObject& member : object.GroupList())
            UnMarkObject(member);
    object.SetMarked(false);
}

std::vector<TGPoint> Corners(const TGRect& rect)
{
    return {rect.TopRight(), rect.TopLeft(), rect.BottomRight(), rect.BottomLeft()};
}

} // namespace

std::vector<TGPoint> HighlightedPoints(const TGObject& object, const TGPolygonRef& polygon)
{
    const auto inside = [&polygon](std::vector<TGPoint> points) {
        std::erase_if(points, [&polygon](const TGPoint& point) { return !polygon.Contains(point); });
        return points;
    };
    // An empty result for a group tells AppendHighlighted to look at the members instead.
    if (HasMembers(object))
        return inside(OwnPoints(object));
    switch (object.ObjectType()) {
    case T::oldText:
    case T::pict:
    case T::kAdvText:
        // The polygon is not asked here: a text that is reached at one corner still yields all
        // four.
        return Corners(object.Bounds());
    case T::line:
    case T::dimLine:
        return inside({object.Line().p1, object.Line().p2});
    case T::rect:
        return inside(Corners(object.Bounds()));
    case T::rtRect:
    case T::rrect:
        // The corners come from the unrotated rectangle and the angle, because the corners of
        // Bounds() would not follow the rotation.
        return inside(TGPolygonRef(object.UnRtRect(), object.RotationAngle()).Points());
    case T::arc:
    case T::dimArc: {
        TGPoint start, end;
        object.GetArcPoints(start, end);
        // Both ends are returned even if only one of them is inside.
        return {start, end};
    }
    case T::poly:
    case T::smooth:
    case T::bez:
        return inside(object.PolygonRef().Points());
    case T::point:
        return {object.Bounds().MidPt()};
    default:
        return {};
    }
}

namespace {

void AppendHighlighted(const TGObject& object, const TGPolygonRef& polygon, std::vector<TGPoint>& points)
{
    if (!object.Marked())
        return;
    // The leading part stands for the whole object. The other members are not visited, and if the
    // part itself is unmarked, nothing is appended.
    if (const TGObject* const leading = LeadingPart(object))
        return AppendHighlighted(*leading, polygon, points);
    // Points of its own that are inside settle the matter for a group, and its members add
    // nothing. An object without members ends here too, even if it has no point inside.
    if (const std::vector<TGPoint> own = HighlightedPoints(object, polygon);
        !HasMembers(object) || !own.empty()) {
        std::ranges::copy(own, std::back_inserter(points));
        return;
    }
    const TGObjectList members = object.GroupList();
    // The index is unsigned, so it is tested before it is decremented. Three members are visited
    // as 2, 1, 0, and an empty list ends at once without wrapping around.
    for (unsigned long index = members.size(); index-- > 0;)
        AppendHighlighted(members[index], polygon, points);
}

bool IncludesLocked(const TGObject& object, const TGPolygonRef& polygon)
{
    if (!MeetsPolygon(object, polygon))
        return false;
    if (!HasMembers(object))
        return object.Locked() && object.IsContainedInPoly(polygon, false);
    const TGObjectList members = object.GroupList();
    // A locked group counts as soon as it meets the polygon, wherever its members lie. In an
    // unlocked group, one locked member inside is enough.
    return object.Locked() || std::any_of(members.begin(), members.end(), [&polygon](const TGObject& member) {
               return IncludesLocked(member, polygon);
           });
}

} // namespace

/// References and brickwork move as a whole or not at all. Objects with members that have points of their own
/// need one of these points inside.
bool MeetsPolygon(const TGObject& object, const TGPolygonRef& polygon)
{
    if (!object.VisibleObjectTest() || object.EmptyObject() ||
        !NaiveSectTRect(object.Bounds(), polygon.Bounds()))
        return false;
    if (object.ObjectType() == T::kRef || IsBrickwork(object))
        return polygon.Contains(object.Bounds(), true);
    const std::vector<TGPoint> own = HasMembers(object) ? OwnPoints(object) : std::vector<TGPoint>();
    // Without points of its own, an object passes on its bounds alone. This holds for every object
    // without members, which is why GetsMarked and IncludesLocked test those further.
    return own.empty() ||
           std::ranges::any_of(own, [&polygon](const TGPoint& point) { return polygon.Contains(point); });
}

void Mark(TGObjectSpec object, TGPolygonRef polygon)
{
    MarkObject(object, polygon);
}

void UnMark(TGObjectSpec object)
{
    UnMarkObject(object);
}

void UnMark(unsigned long index, TGObjectList list)
{
    UnMarkObject(list[index]);
}

void MarkSelected(TGPtr<TGDB> db, TGObjectSpec object, TGPolygonRef polygon, bool inGroup,
                  unsigned long& count)
{
    MarkSelected(db, (unsigned long)object.Index(), object.List(), polygon, inGroup, count);
}

void MarkSelected(TGPtr<TGDB> db, unsigned long index, TGObjectList list, TGPolygonRef polygon, bool inGroup,
                  unsigned long& count)
{
    if (!MeetsPolygon(list[index], polygon))
        return;
    // This comes before the stricter test, so the count can exceed the number of marked objects. A
    // group with two members that all meet the polygon adds 3: one for itself and one for each
    // member.
    ++count;
    if (!GetsMarked(list[index], polygon))
        return;
    if (!inGroup) {
        // The undo copy must exist before any mark is set. As the copy takes the object's place in
        // the list, the reference below is fetched only afterwards.
        list.MakeUndoCopies(db, {index});
        db->InvalObject(&list[index]);
    }
    TGObject& object = list[index];
    if (HasMembers(object))
        for (unsigned long member = 0; member < object.GroupList().size(); ++member)
            MarkSelected(db, member, object.GroupList(), polygon, true, count);
    object.SetMarked(true);
}

void FindHighlightedPts(TGObjectSpec object, TGPolygonRef polygon, std::vector<TGPoint>& points)
{
    AppendHighlighted(object, polygon, points);
}

void FindLassoPoints(TGPtr<TGDB> db, TGPolygonRef polygon, std::vector<TGPoint>& points)
{
    TGObjectList list(nullptr);
    // Old marks can be anywhere, so this pass covers all objects on these layers and not just
    // those near the polygon.
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);)
        for (TGObject& object : list)
            UnMarkObject(object);

    TGObjectIterator near(db, false, &TGObject::VisibleObjectTest, UnlockedRequestedLayers);
    for (near.Within(polygon.Bounds()); near.Prev();) {
        // Marking comes first, since AppendHighlighted skips unmarked objects.
        MarkObject(*near.Object(), polygon);
        AppendHighlighted(*near.Object(), polygon, points);
    }
}

void FindMarqueePoints(TGPtr<TGDB> db, TGRect marquee, std::vector<TGPoint>& points)
{
    points.clear();
    FindLassoPoints(db, TGPolygonRef(marquee), points);
}

void LockedObjIncluded(TGObjectSpec object, TGPolygonRef polygon, bool& included)
{
    // Once the flag is true, further objects are not examined, so one flag can serve a loop over
    // many objects.
    included = included || IncludesLocked(object, polygon);
}

// Drawing

TGSimplePixMap* GetHighlightedPts()
{
    // The picture is built on the first call and then shared by all callers, so none of them may
    // delete it.
    static TGSimplePixMap* const picture = [] {
        constexpr TGRect kSquare(0, 0, 10, 10);
        auto* star = new TGSimplePixMap(QSizeF(kSquare.Size()));
        star->LockFocus();
        TGStrokeworks* const env = star->Strokeworks();
        env->SetLineWidth(0.5);
        env->SetStrokeColor(TGBlackColor());
        env->StrokeRect(kSquare);
        env->SetStrokeColor(TGRedColor());
        // Each ray is drawn to both sides of the center, so four of them give a star with eight
        // points. With the center at (5, 5), the ray (3, 3) runs from (8, 8) to (2, 2).
        for (const TGPoint& ray : {TGPoint(3, 3), TGPoint(3, -3), TGPoint(6, 0), TGPoint(0, 6)})
            env->StrokeLine(kSquare.MidPt() + ray, kSquare.MidPt() - ray);
        star->UnlockFocus();
        return star;
    }();
    return picture;
}

void DrawSelector(TGPtr<TGDB>, TGStrokeworks* env, bool isLasso, const TGRect& marquee, TGPolygonRef lasso,
                  const TGPoint& offset)
{
    const StGraphicsState state(env);
    env->PenNormal();
    env->SetStrokeColor(TGUserDefaults::GuidelineColor());
    if (!isLasso)
        return env->StrokeRect(marquee + offset);
    // The offset is applied to a copy, so that the caller's lasso stays where it is.
    TGPolygonRef moved = lasso.Copy();
    moved.Offset(offset);
    env->StrokePoly(moved);
}
