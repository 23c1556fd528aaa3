/*
 * Lays a guide line anew on each call: Aim takes a direction from the first source that has one,
 * ChangeLinePts brings it to unit length and derives the angle from it, and Across cuts the
 * endless line through the point to the drawing rectangle.
 */
#include "Tessagramdb/Snap/GuideLineAim.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Selection/FacePicking.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"

#include <limits>
#include <utility>

namespace {

TGPoint Aim(const TGPtr<TGDB>& db, const TGPoint& point, bool& useAngle, double angle, const TGLine& line)
{
    gPerpTanSnap.ClearSnaps();
    gPerpTanSnap.InitSnaps(db, point, true, false);
    const TGObject& base = gPerpTanSnap.PerpObj();
    // A quarter turn of the line's delta: (3, 4) becomes (-4, 3). Returning here leaves `useAngle`
    // set for a later call.
    if (gPerpTanSnap.PerpendicularSnap() && base.WhatObjInSet(TGObjectType::line, TGObjectType::guideLine))
        return {-base.Line().Delta().v, base.Line().Delta().h};
    if (std::exchange(useAngle, false)) {
        TGPoint direction;
        SinCos(angle, direction.v, direction.h);
        return direction;
    }
    if (BMU::KeyIsDown(BMU::kOptionKey))
        if (const TGPoint face = PickFace(db, point).face.Delta(); !face.Null())
            return face;
    return line.Delta();
}

/// The stretch of the endless line between the sides that it crosses. One that passes the rectangle by keeps
/// a length all the same, and with it its direction.
TGLine Across(const TGRect& rect, const TGPoint& point, const TGPoint& direction)
{
    // Distances along the direction, narrowed axis by axis. In a rectangle from h = 0 to 100, the
    // direction (1, 0) through h = 30 gives -30 and 70. Its v axis is skipped, since it sets no
    // limit and would divide by 0.
    double from = -std::numeric_limits<double>::infinity(), to = -from;
    for (const auto axis : {&TGPoint::h, &TGPoint::v}) {
        if (direction.*axis == 0)
            continue;
        const double first = (rect.TopLeft() - point).*axis / direction.*axis;
        const double second = (rect.BottomRight() - point).*axis / direction.*axis;
        from = std::max(from, std::min(first, second));
        to = std::min(to, std::max(first, second));
    }
    constexpr double kShortest = 1;
    if (to - from < kShortest)
        return {point, point + direction * kShortest};
    return {point + direction * from, point + direction * to};
}

} // namespace

void ChangeLinePts(TGPtr<TGDB> db, TGPoint point, bool& useAngle, double& angle, TGLine& line)
{
    const TGPoint direction = Aim(db, point, useAngle, angle, line).Normalized();
    // Without a direction, as from a line of no length, the line and the angle stay as they were.
    if (direction.Null())
        return;
    angle = direction.Angle();
    line = Across(db->DrawingRect(), point, direction);
}
