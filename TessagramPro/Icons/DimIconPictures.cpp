// The icons of the dimension tools. Each starts with the fine pen in black.

#include "TessagramPro/Icons/DimIcon.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

#include <QScopedValueRollback>

using namespace IconShapes;
using enum aSpacingChoice;

// Parts that several icons share

void DimIcon::DrawSmallArrow(TGPoint tip, double degrees)
{
    DrawArrow(tip, Set(1.5, 3), Set(1, 2), degrees);
}

/// Draws a horizontal dimension line with its arrowheads and its value.
void DimIcon::DrawSpan(TGPoint left, TGPoint right, Form form)
{
    DrawLine(left, right);
    DrawArrow(left, Set(2, 3), Set(2, 3), 180);
    DrawArrow(right, Set(2, 3), Set(2, 3), 0);
    DrawDimText(MidPt(left, right), aboveLine, form);
}

void DimIcon::DrawExtensionLine(TGPoint end)
{
    // The end lies on the dimension line: the extension line overshoots it by 2 or 3 and runs 8 or
    // 12 down toward the object.
    DrawLine(end + By(0, {2, 3}), end - By(0, {8, 12}));
}

/// Draws the value to the right of a line's end.
void DimIcon::DrawValueAfter(TGPoint end)
{
    DrawDimText(end + By({4, 6}, 0), atPoint, Form::compact);
}

/// Draws a leader with its horizontal end and its value.
void DimIcon::DrawLeader(TGPoint tail, TGPoint knee)
{
    const TGPoint end = knee + By({3, 4}, 0);
    // The radius and diameter icons draw their curve in the highlight color first. Going back to
    // the fine pen here also covers the arrowheads they add after the leader.
    SetPen(kFinePen);
    Stroke(Polyline({tail, knee, end}));
    DrawValueAfter(end);
}

/// Draws the object that is measured.
void DimIcon::DrawSolid(const QPainterPath& outline)
{
    SetPen(kFinePen, kGrayRGB);
    StrokeFill(outline, kLtLtGrayRGB);
}

// Lengths

void DimIcon::DrawDimensionLine()
{
    DrawSpan(At({-9, -14}, 0), At({9, 14}, 0), Form::full);
}

void DimIcon::DrawLdrDimLine()
{
    // Placed above the center because the extension lines hang down: in a small icon they reach
    // from 3 + 2 = 5 to 3 - 8 = -5, which keeps the picture centered.
    const TGPoint left = At({-9, -14}, {3, 5}), right = At({9, 14}, {3, 5});
    DrawExtensionLine(left);
    DrawExtensionLine(right);
    DrawSpan(left, right, Form::full);
}

void DimIcon::DrawChainDimLine()
{
    const TGPoint left = At({-12, -17}, {3, 5}), middle = At({0, 1}, {3, 5}), right = At({11, 18}, {3, 5});
    for (const TGPoint end : {left, middle, right})
        DrawExtensionLine(end);
    // Each span is just 11 to 18 long, hence the compact form. Both draw a head at middle, so two
    // tips meet there.
    DrawSpan(left, middle, Form::compact);
    DrawSpan(middle, right, Form::compact);
}

void DimIcon::DrawFaceDimension()
{
    const double a = Set(8, 10), b = Set(2, 3);
    // Both coordinates change by a + b between the points, so the face slopes by exactly 45
    // degrees at either size; in a small icon it runs from (-8, 2) to (2, -8). The rotation below
    // depends on that.
    const TGPoint from = At(-a, b), to = At(b, -a);
    ClippedToIcon([&] { DrawSolid(Polygon({At(-kFar, b), from, to, At(b, -kFar), At(-kFar, -kFar)})); });
    SetHilitePen();
    DrawLine(from, to);

    const StContextState state(Context());
    // From here the origin is the middle of the face and x runs along it, so the dimension can be
    // drawn as if it were horizontal. The guard undoes this on return.
    Context()->Concat(TranslateRotate(MidPt(from, to), -45));
    const double half = LineLength(from, to) / 2, y = Set(6, 8);
    SetPen(kFinePen);
    DrawLine({-half, y}, {half, y});
    for (const double x : {-half, half}) {
        DrawSmallArrow({x, y}, x < 0 ? 180 : 0);
        // Starts 6 - 4 or 8 - 6, thus 2, away from the face, which leaves a gap between object and
        // extension line.
        DrawLine({x, y - Set(4, 6)}, {x, y + Set(2, 3)});
    }
    DrawDimText({0, y}, aboveLine, Form::compact);
}

void DimIcon::DrawRunningDim()
{
    const TGPoint origin = At({-9, -14}, {-5, -7}), target = At({9, 14}, {3, 5}), foot(target.h, origin.v);
    const TGPoint stub = target - By({5, 6}, 0);
    DrawArrow(target, Set(2, 3), Set(2, 3), 0);
    DrawLine(target + By(0, {2, 3}), foot + By(0, {3, 4}));
    SetStandardPenSizes();
    DrawLine(target, stub);
    DrawDottedDragLine(origin, foot);
    DrawClicks({origin, foot});
    // DrawDimText reads the settings itself, so ShowUnit is switched off there. It comes back when
    // this returns, for later drawing by the same object.
    const QScopedValueRollback noRoom(mSettings.ShowUnit, false);
    DrawDimText(stub - By({5, 7}, 0), atPoint, Form::full);
}

// Coordinates

void DimIcon::DrawBaselineDim()
{
    const TGPoint corner = At({-2, -1}, {-2, -1});
    const TGPoint top = corner + By(0, {5, 6}), right = corner + By({5, 6}, 0);
    DrawSolid(Box(TGRect(corner, corner - By({8, 10}, {6, 8}))));
    SetPen(kFinePen);
    DrawLine(corner + By(0, 2), top);
    DrawLine(corner + By(2, 0), right);
    DrawDimText(top + By(0, {3, 4}), atPoint, Form::compact);
    DrawValueAfter(right);
}

void DimIcon::DrawDatumDim()
{
    const TGPoint datum = At({-4, -5}, 0);
    const double radius = Set(4, 5);
    StrokeFill(Circle(datum, radius));
    for (const double angle : {0, 180})
        StrokeFill(Sector(datum, radius, angle, 90), kBlackRGB);
    // The negative start carries each ray through the datum, making cross hairs that reach 2 or 4
    // past the circle.
    for (const double angle : {0, 90})
        Stroke(Ray(datum, angle, -Set(6, 9), Set(6, 9)));
    for (const double y : {radius, 1 - radius})
        DrawDimText(At({4, 8}, y), atPoint, Form::compact);
}

void DimIcon::DrawDimensionPt()
{
    const TGPoint corner = At({5, 7}, {-5, -7});
    const double from = Set(3, 4), to = from + Set(3, 4);
    DrawClicks({corner});
    SetPen(kFinePen);
    Stroke(Ray(corner, 180, from, to));
    Stroke(Ray(corner, 90, from, to));
    DrawDimText(corner - By(to + Set(4, 6), 0), atPoint, Form::compact);

    const StContextState state(Context());
    // After the quarter turn, "to the right" means up, so DrawValueAfter puts this value above the
    // upper line, reading upward.
    Context()->Concat(TranslateRotate(corner + By(mSettings.DualDims ? 0 : Set(1, 2), to), 90));
    DrawValueAfter({});
}

// Radii and diameters

void DimIcon::DrawRadiusDim()
{
    const TGPoint center = At({-8, -10}, {-6, -8});
    const double radius = Set(10, 12);
    SetPen(kStdPen, IconHiliteColor());
    Stroke(Arc(center, radius, 0, 90));
    DrawLeader(center, CalcRadialPt(center, 45, radius + 3));
    DrawSmallArrow(CalcRadialPt(center, 45, radius), 45);
}

void DimIcon::DrawDiameterDim()
{
    const TGPoint center = At({-3, -4}, {-1, -2});
    const double radius = Set(7, 10);
    SetPen(kStdPen, IconHiliteColor());
    Stroke(Circle(center, radius));
    DrawLeader(CalcRadialPt(center, 225, radius), CalcRadialPt(center, 45, radius + Set(3, 4)));
    for (const double angle : {45, 225})
        DrawSmallArrow(CalcRadialPt(center, angle, radius), angle);
}

void DimIcon::DrawFilletRadDim()
{
    const double radius = Set(7, 10);
    const TGPoint tip = CalcRadialPt(Center(), 225, radius);
    SetPen(kStdPen, IconHiliteColor());
    // Sweeps from the bottom back to the left, the lower left quarter. The two straight lines
    // continue it from its ends, and 225 degrees is its middle, where the leader's tip goes.
    Stroke(Arc(Center(), radius, -90, -90));
    DrawVertLine(At(-radius, 0), Set(5, 7));
    DrawHorzLine(At(0, -radius), Set(5, 7));
    DrawLeader(tip, CalcRadialPt(Center(), 45, Set(6, 8)));
    DrawSmallArrow(tip, 225);
    // Has to follow the leader, which runs through the center: the white disc cuts it there so
    // that the point stands free.
    Fill(Circle(Center(), Set(2, 3)), kWhiteRGB);
    DrawMiniPoint(Center());
}

// Angles

void DimIcon::DrawExtensionDimArc()
{
    const TGPoint center = At({-8, -12}, {-6, -9});
    const double radius = Set(12, 19), measured = Set(8, 12);
    Stroke(Arc(center, radius, 0, 90));
    DrawSmallArrow(center + By(radius, 0), -90);
    DrawSmallArrow(center + By(0, radius), 180);
    for (const double angle : {0, 90})
        Stroke(Ray(center, angle, radius - Set(2, 3), radius + Set(2, 3)));
    DrawDottedDragLine(center, center + By(measured, 0));
    DrawDottedPath(Arc(center, measured, 0, 90));
    DrawClicks({center, center + By(measured, 0), center + By(0, measured)});
}

void DimIcon::DrawFaceAngleDim()
{
    const TGPoint vertex = At(0, {-9, -13});
    const TGPoint left = vertex + By({-6, -8}, {6, 8}), right = vertex + By({6, 8}, {6, 8});
    const double radius = Set(15, 22);
    Stroke(Arc(vertex, radius, 45, 90));
    DrawSmallArrow(CalcRadialPt(vertex, 135, radius), 225);
    DrawSmallArrow(CalcRadialPt(vertex, 45, radius), -45);
    // Starts 2 or 3 beyond the solid's corner, about 8.5 + 2 from the vertex in a small icon, and
    // ends as far past the arc.
    for (const double angle : {45, 135})
        Stroke(Ray(vertex, angle, LineLength(vertex, left) + Set(2, 3), radius + Set(2, 3)));

    const QPainterPath notched = Polygon(
        {left - By(kFar, 0), left, vertex, right, right + By(kFar, 0), At(kFar, -kFar), At(-kFar, -kFar)});
    ClippedToIcon([&] { DrawSolid(notched); }, {1, 1, 1, 1});
    SetHilitePen();
    Stroke(Polyline({left, vertex, right}));
}

void DimIcon::DrawDimArcCtr()
{
    const TGPoint center = At(0, {-2, -3}), click = center - By({7, 9}, {3, 4});
    const double radius = Set(7, 11);
    Stroke(Arc(center, radius, 0, 90));
    // The tangents at the arc's ends are -90 and 180 degrees. Turning both heads by 10 lets them
    // follow the curve, which bends noticeably over a head's length at this small radius.
    DrawSmallArrow(center + By(radius, 0), -80);
    DrawSmallArrow(center + By(0, radius), 170);
    DrawDottedDragLine(click, center + By(radius, 0));
    DrawClicks({click});
}
