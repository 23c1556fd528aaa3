/*
 * Computes where a guide line runs while it is dragged. ChangeLinePts asks WantedDirection for a
 * new direction, falls back to that of the line, and lets GuideLineAcross fit the result to the
 * drawing.
 */
#include "Tessagramdb/Edit/GuideLineAiming.h"

#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Perpendiculars.h"
#include "Tessagramdb/Selection/FacePicking.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"

#include <utility>

namespace {

/// Returns the new direction for the guide line; null if nothing requests one.
TGPoint WantedDirection(const TGPtr<TGDB>& db, const TGPoint& point, bool& turnToAngle, double angle)
{
    gPerpTanSnap.ClearSnaps();
    gPerpTanSnap.InitSnaps(db, point, true, false);
    const TGObject& base = gPerpTanSnap.PerpObj();
    std::optional<TGLine> edge;
    if (base.WhatObjInSet(TGObjectType::line, TGObjectType::guideLine))
        edge = base.Line();
    else if (base.ObjectType() == TGObjectType::bez)
        edge = TangentWithNormal(base, point, point);
    // The normal of the edge: an edge of (3, 4) gives (-4, 3). `turnToAngle` is not consumed here
    // and stays set for a later call.
    if (edge)
        return {-edge->Delta().v, edge->Delta().h};
    TGPoint direction;
    if (std::exchange(turnToAngle, false))
        SinCos(angle, direction.v, direction.h);
    else if (BMU::KeyIsDown(BMU::kOptionKey))
        direction = PickFace(db, point).face.Delta();
    return direction;
}

} // namespace

TGLine GuideLineAcross(const TGRect& rect, const TGPoint& point, const TGPoint& direction)
{
    const auto atH = [&](double h) {
        return TGPoint(h, point.v + (h - point.h) * direction.v / direction.h);
    };
    const auto atV = [&](double v) {
        return TGPoint(point.h + (v - point.v) * direction.h / direction.v, v);
    };
    // Brings an end back to the rectangle along the line. For a rectangle from (0, 0) to (100,
    // 50), the point (50, 25) and the direction (1, 1), the end (0, -25) becomes (25, 0).
    const auto cut = [&](const TGPoint& end) {
        if (end.h < rect.left || end.h > rect.right)
            return atH(std::clamp(end.h, rect.left, rect.right));
        return end.v < rect.top || end.v > rect.bottom ? atV(std::clamp(end.v, rect.top, rect.bottom)) : end;
    };
    // The larger component is the divisor, so it is not zero unless the direction is null.
    const TGLine whole = std::abs(direction.v) > std::abs(direction.h)
                             ? TGLine(atV(rect.top), atV(rect.bottom))
                             : TGLine(atH(rect.left), atH(rect.right));
    TGRect shared;
    return SectTRect(whole.Bounds(), rect, shared) && !shared.Size().Null()
               ? TGLine(cut(whole.p1), cut(whole.p2))
               : whole;
}

void ChangeLinePts(TGPtr<TGDB> db, TGPoint point, bool& turnToAngle, double& angle, TGLine& line)
{
    TGPoint direction = WantedDirection(db, point, turnToAngle, angle);
    if (direction.Null())
        direction = line.Delta();
    // Without any direction there is no line to compute, so `line` and `angle` keep their values.
    if (direction.Null())
        return;
    line = GuideLineAcross(db->DrawingRect(), point, direction);
    angle = line.Angle();
}
