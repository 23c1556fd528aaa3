/*
 * Turns the two points of a drag, plus any typed values, into the geometry of a new object. The
 * setters take the points by reference and may move them, first to keep a perpendicular or tangent
 * snap held in the shared gPerpTanSnap, then to honour locked edit fields. Snapping has to come
 * before the shape is computed, because the shape is built from the moved points. The dimension
 * setters build on the line setter and then lay out the dimension from the ends it leaves in the
 * object.
 */
#include "Tessagramdb/Edit/ObjectsFromPoints.h"

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Geometry/Tangents.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"

namespace {

// Does nothing without a database, a handler or a locked field. The points and the object go to
// the handler in separate calls, so a caller that needs the resulting ends must read them back
// from the object.
void ApplyEditLocks(const TGPtr<TGDB>& db, TGPoint& first, TGPoint& second, TGObject& object)
{
    const std::shared_ptr<EditHandler> handler = db ? db->EditHandler() : nullptr;
    if (!handler || !handler->IsEditLocked())
        return;
    handler->EditLockPos(first, second);
    handler->EditToObject(object);
}

/// Moves nothing unless the first point was snapped perpendicular.
void KeepPerpendicular(TGPoint& first, TGPoint& second)
{
    MakePerpendicular(first, second, gPerpTanSnap.PerpObj());
}

/// Slides the start along the object on which the line began, so that the line is perpendicular or tangent to
/// it.
void SlideStart(TGPoint& first, TGPoint& second, TGObject& line)
{
    if (gPerpTanSnap.PerpObj().NotEmptyObject())
        KeepPerpendicular(first, second);
    else
        SetTangentLine(first, second, gPerpTanSnap.TanObj(), line);
}

/// The typed values are relative to the previous position of the start, so the end moves with the start.
void SlideWithTypedValues(const TGPtr<TGDB>& db, EditHandler& handler, TGPoint& first, TGPoint& second,
                          TGObject& line)
{
    // A typed length alone has moved the end toward the start. The pointer still defines where the line is,
    // in the constrained direction if there is one.
    constexpr unsigned long kLengthField = 0;
    const TGPoint pointer = db->SnappedPt();
    // With the start at (0, 0), the pointer at (10, 0) and a typed length of 4, the end is at (4,
    // 0); the cross product is 0, so the end returns to the pointer. A pointer at (10, 3) gives
    // 12, which means that the direction is constrained. A pointer on the start gives no direction
    // and is left out.
    if (handler.Locked(kLengthField) && !handler.EditFull() && pointer != first) {
        const bool isFree = std::abs((second - first).Cross(pointer - first)) < kCoincidence;
        second = isFree ? pointer : db->RestrictedPt(first, pointer);
    }
    // Taken before the slide, which may change both points; the loop and the last line rebuild the
    // end from it.
    const TGPoint way = second - first;
    SlideStart(first, second, line);
    // All perpendiculars to a straight line have the same direction, so sliding along it cannot
    // meet a typed direction.
    if (gPerpTanSnap.PerpObj().WhatObjInSet(TGObjectType::line, TGObjectType::guideLine) ||
        !handler.EditFull())
        return handler.EditLockPos(first, second);
    // The direction is typed, too. If the end is very far away, the position of the start depends only on the
    // direction.
    constexpr double kFarOff = 1e4;
    constexpr int kUntilItRests = 4;
    // Each pass aims from the start that the previous one found, so the direction stays that of
    // the typed values while the start settles. The far end is a local copy.
    for (int pass = 0; pass < kUntilItRests; ++pass) {
        TGPoint farOff = first + way * kFarOff;
        SlideStart(first, farOff, line);
    }
    second = first + way;
}

/// Returns the end or corner that is opposite to the second point.
TGPoint Opposite(const TGPoint& first, const TGPoint& second, bool fromCentre)
{
    // From the centre, the first point is the middle: first (2, 0) and second (5, 0) give (-1, 0).
    return fromCentre ? first - (second - first) : first;
}

} // namespace

void SetPointObj(TGPtr<TGDB> db, TGPoint& point, TGObject& object)
{
    // The single point serves as both ends. It is locked before the rectangle is set, so the empty
    // rectangle lies at the final position.
    ApplyEditLocks(db, point, point, object);
    object.SetDataRect(TGRect(point, point));
}

void SetLineObj(TGPtr<TGDB> db, const TGToolID&, TGPoint& first, TGPoint& second, TGObject& line,
                bool fromCentre)
{
    if (gPerpTanSnap.PerpObj().NotEmptyObject() || gPerpTanSnap.TanObj().NotEmptyObject()) {
        const std::shared_ptr<EditHandler> handler = db ? db->EditHandler() : nullptr;
        if (handler && handler->IsEditLocked())
            SlideWithTypedValues(db, *handler, first, second, line);
        else
            SlideStart(first, second, line);
    }
    line.SetLinePts(Opposite(first, second, fromCentre), second);
    ApplyEditLocks(db, first, second, line);
}

void SetDimLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& dimension)
{
    SetLineObj(db, tool, first, second, dimension, false);
    // Typed values are applied to the object too, so its ends are the ones to measure. If they
    // coincide, the caller gets an empty object.
    dimension.GetLinePts(first, second);
    if (first == second) {
        dimension = TGObject();
        return;
    }
    InitDimHandle(db, dimension);
    if (LineLength(first, second) < gDimSettings.MinInsideLen())
        dimension.SetDimFlag(TGDimensionDataRef::arrowsInside, false);
    dimension.SetLinePts(first, second);
    dimension.SetTextCenterPt(MidPt(first, second)); // initial position of a text that the user will place
    DimLine(db, dimension, db->EffectiveUnits());
}

void SetBaseDimLineObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second,
                       TGObject& dimension)
{
    SetLineObj(db, tool, first, second, dimension, false);
    dimension.GetLinePts(first, second);
    // Only the start of the drawn line shifts, by WitShort along the line's angle; the caller's
    // first point stays where it was.
    TGPoint gap(gDimSettings.WitShort(), 0);
    gap.Rotate(ArcTan(second, first));
    InitDimHandle(db, dimension);
    dimension.SetDimFlag(TGDimensionDataRef::baseline, true);
    dimension.SetTextJustification(kTextAbove);
    dimension.SetLinePts(first + gap, second);
    DimLine(db, dimension, db->EffectiveUnits());
}

void SetRectObj(TGPtr<TGDB> db, TGPoint& first, TGPoint& second, TGObject& rectangle, bool fromCentre)
{
    rectangle.SetDataRect(TGRect(Opposite(first, second, fromCentre), second));
    ApplyEditLocks(db, first, second, rectangle);
}

void SetRRectObj(TGPtr<TGDB> db, TGPoint& first, TGPoint& second, TGObject& rectangle, bool fromCentre)
{
    const TGRect box(Opposite(first, second, fromCentre), second);
    rectangle.SetUnRtRect(box);
    ApplyEditLocks(db, first, second, rectangle);
    const double wanted = PREFERRED_LENGTH(RoundRectCornerRadius).On(db);
    const double shorterSide = std::min(box.Width(), box.Height());
    // For a box of 10 by 4, a preference of 1 gives 1, while 6 or any negative value gives 4.
    rectangle.SetOvalRad(wanted < 0 ? shorterSide : std::min(wanted, shorterSide));
}

void SetArcObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& arc,
               bool thisWay)
{
    if (tool == arcByDiameterToolID)
        KeepPerpendicular(first, second);
    TGRect ellipse = DiameterCircle(first, second);
    double start = ArcTan(second, first) - kPi / 2, sweep = thisWay ? kPi : -kPi;
    if (tool == elipticalArcToolID) {
        // Swapping the points puts the centre of the ellipse at the other corner of their box, so
        // the quarter bulges to the other side.
        ArcRect(ellipse, thisWay ? first : second, thisWay ? second : first, start);
        sweep = kPi / 2;
    }
    arc.SetStartAngle(start);
    arc.SetUnRtRect(ellipse);
    arc.SetArcAngle(sweep);
    TGLine ends;
    arc.GetArcPoints(ends.p1, ends.p2);
    // The computed start angle can belong to either point, so the ends are compared with the first
    // point and the arc is reversed if it begins at the wrong one.
    if (LineLength(ends.p2, first) < LineLength(ends.p1, first)) // arrowheads show the start
        arc.ReverseArc();
    ApplyEditLocks(db, first, second, arc);
}

// Finds the quarter ellipse through both points, centred at a's h and b's v. Angles count from the
// side of smaller v toward larger h. For a (0, 0) and b (4, 2), the centre is (0, 2), the half
// axes are 4 and 2, and the start is 0, at a. If b is (4, -2), the start is a right angle, at b.
void ArcRect(TGRect& ellipse, TGPoint a, TGPoint b, double& start)
{
    const TGPoint d = b - a;
    ellipse = TGRect(TGPoint(a.h, b.v), std::abs(d.h), std::abs(d.v));
    if (d.h > 0)
        start = d.v > 0 ? 0 : kPi / 2;
    else
        start = d.v > 0 ? 3 * kPi / 2 : kPi;
}

void SetOvalObj(TGPtr<TGDB> db, const TGToolID& tool, TGPoint& first, TGPoint& second, TGObject& oval,
                bool alternate)
{
    if (tool == ovalToolID)
        return SetRectObj(db, first, second, oval, alternate);
    KeepPerpendicular(first, second);
    // The alternate flag swaps the two circle tools: the radius tool then draws by diameter, and
    // the diameter tool by radius.
    const bool byDiameter = tool == (alternate ? ovalByRadiusToolID : ovalByDiameterToolID);
    oval.SetDataRect(byDiameter ? DiameterCircle(first, second) : RadiusCircle(first, second));
    ApplyEditLocks(db, first, second, oval);
}

void SetRegPolyObj(TGPtr<TGDB>, TGPoint& centre, TGPoint& vertex, TGObject& polygon)
{
    KeepPerpendicular(centre, vertex);
    const int sides = TGUserDefaults::RPolyNumberOfSides();
    // Fewer than three sides enclose nothing, and two would make the cosine below zero.
    if (sides < 3) {
        polygon = TGObject();
        return;
    }
    const double step = 2 * kPi / sides;
    TGPoint spoke = vertex - centre;
    // Here the dragged point is the middle of a side. For a square and a spoke of 10, the corners
    // lie 10 / cos 45° = 14.14 from the centre, turned by 45°.
    if (!TGUserDefaults::RPolyInscribed()) {
        spoke /= std::cos(step / 2);
        spoke.Rotate(step / 2);
    }
    TGPolygonRef corners;
    // Runs once more than there are sides to repeat the first corner at the end. The remainder
    // makes that last angle exactly 0, so both corners are identical without rounding.
    for (int corner = 0; corner <= sides; ++corner) {
        TGPoint turned = spoke;
        turned.Rotate(corner % sides * step);
        corners.Append(centre + turned);
    }
    polygon.SetPolygonRef(corners);
    polygon.SetClosed(true);
}
