/*
 * Fills the method table of many object kinds with a pair of functions: one tells which handle a
 * point hits, the other paints the handles. The static TGMethods objects at the end of the
 * namespace pass a list of kinds together with a Handled function that sets both entries. Kinds
 * with special points, such as rounded rectangles, ovals and arcs, compute them in one helper that
 * both functions call, so a change there moves the painted handle and its hit square together.
 * Lines, ovals and arcs switch to another set of handles while the object is in reshape mode.
 */
#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/ObjectVisibility.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGHandles.h"

using T = TGObjectType;

// Finds and paints the handles of an object, for each kind.

namespace {

// The bounds

long FndObjBBoxHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    // At angle 0 the centre of rotation has no effect, so an empty point will do.
    return FindRotRectHndl(db, point, object->Bounds(db), 0, {});
}

void PntRectHndls(TGStrokeworks* env, const TGObject* object)
{
    DrawRectHandles(env, object->Bounds(), 0, {}, object->Locked(), false);
}

// The handle that PntPointHndls paints only marks the place. A press on it counts as a press on
// the object, not on a handle.
long FndPointHandle(TGPtr<TGDB>, const TGPoint&, const TGObject*)
{
    return kNoHandle;
}

void PntPointHndls(TGStrokeworks* env, const TGObject* object)
{
    const TGPoint place = object->Bounds().TopLeft();
    object->Locked() ? DrawLockedHandle(env, place) : env->DrawHandle(place);
}

// Rotated rectangles

long FindRotHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    // Only text gets a wider reach at its corners; the other kinds that share this function pass
    // 0.
    const double moreAtCorners = object->ObjectType() == T::kAdvText ? kMoreAtTextCorners : 0;
    return FindRotRectHndl(db, point, UnturnedBox(*object), object->RotationAngle(),
                           object->UnRtRect().MidPt(), moreAtCorners);
}

void PntRtObjHndls(TGStrokeworks* env, const TGObject* object)
{
    DrawRectHandles(env, UnturnedBox(*object), object->RotationAngle(), object->UnRtRect().MidPt(),
                    object->Locked(), false);
}

void PntAdvTextHndls(TGStrokeworks* env, const TGObject* object)
{
    const TGRect rect = object->UnRtRect();
    DrawRectHandles(env, rect, object->RotationAngle(), rect.MidPt(), object->Locked(), true);
}

// The point is found in the unrotated rectangle and then turned with it about the centre. With
// OvalRad 20, top left (100, 50) and centre (150, 100), it is (110, 60) before the rotation, and
// (190, 140) after half a turn.
TGPoint CornerRadiusPoint(const TGObject& object)
{
    const TGRect rect = object.UnRtRect();
    const double radius = object.OvalRad() / 2;
    TGPoint point = rect.TopLeft() + TGPoint(radius, radius);
    point.Rotate(object.RotationAngle(), rect.MidPt());
    return point;
}

long FindRRectHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const long handle = FindRotHandle(db, point, object);
    const TGPoint place = CornerRadiusPoint(*object);
    const double radius = HandleRadius(db);
    // The ordinary handles win where the squares overlap. This matters for a small radius: with
    // OvalRad 0 the point falls on the corner of the rectangle itself.
    if (handle == kNoHandle && FindHandleAt(place, TGRect(place, radius, radius), point))
        return kCornerRadiusHandle;
    return handle;
}

void PntRRectHndls(TGStrokeworks* env, const TGObject* object)
{
    PntRtObjHndls(env, object);
    env->DrawHandle(CornerRadiusPoint(*object));
}

// The handles surround the cropped part and turn about its own centre, not that of the whole
// picture. PntCroppedObjHndls must use the same rectangle and centre.
long FindCroppedHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const TGRect crop = object->CropRect();
    return FindRotRectHndl(db, point, crop, object->RotationAngle(), crop.MidPt());
}

void PntCroppedObjHndls(TGStrokeworks* env, const TGObject* object)
{
    const TGRect crop = object->CropRect();
    DrawRectHandles(env, crop, object->RotationAngle(), crop.MidPt(), object->Locked(), false);
}

// Ovals and arcs, which have a reshape mode as lines do

TGPoint OvalReshapePoint(const TGObject& oval)
{
    // GetArcPt counts angles from a quarter turn further on than StartAngle does, so this is where
    // an arc with a StartAngle of kPi / 4 would begin.
    return GetArcPt(oval.Bounds(), -kPi / 4, 0);
}

long FindOvalHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    if (!object->Reshaping())
        return FndObjBBoxHandle(db, point, object);
    const TGPoint place = OvalReshapePoint(*object);
    // Without a drawing, the square has the size for a zoom of 1.
    const TGRect square = ReshapeHandleAtPoint(place, db ? db->Zoom() : 1);
    return FindHandleAt(place, square, point) ? kOvalReshapeHandle : kNoHandle;
}

void PntOvalHndls(TGStrokeworks* env, const TGObject* object)
{
    if (object->Reshaping())
        DrawReshapeHandle(env, OvalReshapePoint(*object));
    else
        PntRectHndls(env, object);
}

/// Returns the start, the end and, for an arc of a circle, the middle.
std::vector<TGPoint> ArcReshapePoints(const TGObject& arc)
{
    const TGRect ellipse = arc.UnRtRect();
    // Subtracting a quarter turn converts to the angles of GetArcPt. A StartAngle of kPi / 2 with
    // a sweep of kPi gives a start at 0, an end at kPi and a middle at kPi / 2.
    const double start = arc.StartAngle() - kPi / 2, sweep = arc.ArcAngle(), rotation = arc.RotationAngle();
    std::vector points{GetArcPt(ellipse, start, rotation), GetArcPt(ellipse, start + sweep, rotation)};
    if (IsTrueCircle(ellipse))
        points.push_back(GetArcPt(ellipse, start + sweep / 2, rotation));
    return points;
}

long FindArcHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    if (!object->Reshaping())
        return FndObjBBoxHandle(db, point, object);
    std::vector<TGRect> squares;
    ArcReshapeHandles(db, *object, squares);
    // The index becomes the handle number, so the order of ArcReshapePoints must not change: i = 1
    // is the end, and i = 2 occurs only for a circle. Where squares overlap, the lower number
    // wins.
    for (std::size_t i = 0; i < squares.size(); ++i)
        if (FindHandleAt(squares[i].MidPt(), squares[i], point))
            return kArcStartHandle + long(i);
    return kNoHandle;
}

void PaintArcHandles(TGStrokeworks* env, const TGObject* object)
{
    if (!object->Reshaping())
        return PntRectHndls(env, object);
    for (const TGPoint& point : ArcReshapePoints(*object))
        DrawReshapeHandle(env, point);
}

// Groups of plug-ins

long FindXTNLGrpHndl(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    if (const ExternalProcedure find(object, &TGMethodTable::FindHndl); find)
        return find(db, point, object);
    return FindGroupHandle(db, point, object);
}

void PntXTNLGrpHndls(TGStrokeworks* env, const TGObject* object)
{
    // Painting and finding are looked up separately. A plug-in that supplies just one of them gets
    // the group's version of the other, so the two may then follow different handles.
    if (const ExternalProcedure paint(object, &TGMethodTable::PaintHndls); paint)
        paint(env, object);
    else
        PntGrpHndls(env, object);
}

/// A reference cannot be stretched: a press on a handle drags it.
long FindReferenceHandles(TGPtr<TGDB>, const TGPoint&, const TGObject*)
{
    return kNoHandle;
}

// The functions are template arguments, so each instance is an ordinary function without state
// that can be passed to TGMethods.
template <long (*find)(TGPtr<TGDB>, const TGPoint&, const TGObject*),
          void (*paint)(TGStrokeworks*, const TGObject*)>
void Handled(TGMethodTable& table)
{
    table.FindHndl = find;
    table.PaintHndls = paint;
}

// The constructors of these objects run during static initialization, and nothing refers to the
// objects by name. Each kind stands in one list only, so no entry here replaces another.
const TGMethods boxes({T::rect, T::vector, T::subscriber, T::publisher, T::poly, T::smooth, T::bez, T::user,
                       T::kPath},
                      Handled<FndObjBBoxHandle, PntRectHndls>);
const TGMethods lines({T::line}, Handled<FndLineHandle, PntLineHndls>);
const TGMethods turned({T::rtRect, T::rtArc, T::rOval}, Handled<FindRotHandle, PntRtObjHndls>);
const TGMethods roundRects({T::rrect}, Handled<FindRRectHandle, PntRRectHndls>);
const TGMethods arcs({T::arc}, Handled<FindArcHandle, PaintArcHandles>);
const TGMethods ovals({T::oval}, Handled<FindOvalHandle, PntOvalHndls>);
const TGMethods cropped({T::bits, T::pict, T::pdf}, Handled<FindCroppedHandle, PntCroppedObjHndls>);
const TGMethods points({T::point}, Handled<FndPointHandle, PntPointHndls>);
const TGMethods texts({T::kAdvText}, Handled<FindRotHandle, PntAdvTextHndls>);
const TGMethods groups({T::grp}, Handled<FindGroupHandle, PntGrpHndls>);
const TGMethods externals({T::xtnlGrp}, Handled<FindXTNLGrpHndl, PntXTNLGrpHndls>);
// The handles of a reference are painted like those of a box, although none of them can be hit.
const TGMethods references({T::kRef}, Handled<FindReferenceHandles, PntRectHndls>);

} // namespace

long FndLineHandle(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const double radius = HandleRadius(db);
    const auto hit = [&](const TGPoint& end) {
        // In reshape mode the square must come from ReshapeHandleAtPoint, as the handles painted
        // then are of the other sort.
        const TGRect square = object->Reshaping() ? ReshapeHandleAtPoint(end, db ? db->Zoom() : 1)
                                                  : TGRect(end, radius, radius);
        return FindHandleAt(end, square, point);
    };
    const TGLine line = object->Line();
    // On a line so short that both squares cover the point, the first end is taken.
    return hit(line.p1) ? kFirstEndHandle : hit(line.p2) ? kSecondEndHandle : kNoHandle;
}

void PntLineHndls(TGStrokeworks* env, const TGObject* object)
{
    const TGLine line = object->Line();
    if (object->Reshaping()) {
        DrawReshapeHandle(env, line.p1);
        DrawReshapeHandle(env, line.p2);
        return;
    }
    object->Locked() ? DrawLockedHandle(env, line.p1) : env->DrawHandle(line.p1);
    // Only the second end can be hollow, which lets the user tell the ends apart.
    TGUserDefaults::HollowHandles() ? DrawHollowHandle(env, line.p2) : env->DrawHandle(line.p2);
}

void ArcReshapeHandles(TGPtr<TGDB> db, const TGObject& arc, std::vector<TGRect>& squares)
{
    // Old contents are dropped, so the caller gets exactly two squares, or three for an arc of a
    // circle.
    squares.clear();
    for (const TGPoint& point : ArcReshapePoints(arc))
        squares.push_back(ReshapeHandleAtPoint(point, db ? db->Zoom() : 1));
}
