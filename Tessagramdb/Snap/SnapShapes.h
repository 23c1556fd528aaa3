#pragma once

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Object/TGObject.h"

#include <array>

// The figures behind the kinds, so that a snap is written once for a figure and not for each of its kinds.

/// Of ovals, arcs and dimension arcs, turned or not.
struct SnapEllipse
{
    TGRect rect;
    double rotation;

    explicit SnapEllipse(const TGObject& object);
    static bool Fits(const TGObject& object);

    TGPoint Centre() const { return rect.MidPt(); }
    bool IsCircle() const;
    /// At an arc angle: 0 is the top.
    TGPoint At(double angle) const { return GetArcPt(rect, angle - std::numbers::pi / 2, rotation); }
    /// On the ray from the centre through the point.
    TGPoint Toward(const TGPoint& point) const { return At(FPtToFAngle(rect, Upright(point))); }
    /// Where the point lies before the ellipse is turned.
    TGPoint Upright(TGPoint point) const;
    /// The ends of its axes: right, left, top, bottom.
    std::array<TGPoint, 4> Quadrants() const;
};

/// From the start of an arc to its end.
TGLine ArcChord(const TGObject& arc);

/// Clockwise from the top left: of the turned rectangle of the kinds that are one, else of the bounds.
std::array<TGPoint, 4> SnapCorners(const TGObject& object);
