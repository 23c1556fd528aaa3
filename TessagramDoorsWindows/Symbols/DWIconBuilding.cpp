// The icons of roads, sites and the parts of a building.

#include "TessagramDoorsWindows/Symbols/DWIcon.h"

#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

using namespace IconShapes;

// Roads and sites

void DWIcon::DrawHighwaySymTl()
{
    SetPen(kStdPen, ForIcons(kRedRGB));
    // Both parts of the shield use the same scale, and their outlines share the end points at x =
    // -0.901 and 0.901, so they meet without a gap.
    StrokeFill(CreateTopOfHighwaySymbol(Scaled({6, 10})), ForIcons(kRedRGB));
    SetPen(kStdPen, ForIcons(KFernBlue()));
    StrokeFill(CreateBottomOfHighwaySymbol(Scaled({6, 10})), ForIcons(KFernBlue()));
    DrawLabel(u"66"_qs, Set(6, 9), 1, KFernWhite());
}

void DWIcon::DrawSlopeTl()
{
    SetStdPenSize();
    DrawLine(At({-8, -12}, {-4, -6}), At({8, 12}, {4, 6}));
    SetFinePenSize();
    // A right angle above the slope: with the first number of each pair, it goes from (-3, 1) up
    // to (-3, 3), then right to (2, 3).
    Stroke(Polyline({At({-3, -4}, 1), At({-3, -4}, {3, 4}), At({2, 3}, {3, 4})}));
}

void DWIcon::DrawCurvedDashLnTl()
{
    SetStdPenSize();
    StrokeDashed(CreateCurvedLineSymbol(Scaled({10, 15})), {Set(5, 8), 2});
}

void DWIcon::DrawProjectionTl()
{
    SetPen(kFinePen, IconGuidelineColor());
    // The guideline is perpendicular to the line below. With the first numbers, it follows y = 1 -
    // x and the line follows y = x + 1.
    DrawLine(At({-6, -8}, {7, 10}), At({6, 8}, {-5, -6}));
    SetPen(kStdPen);
    DrawLine(At({-3, -4}, -2), At({3, 4}, {4, 6}));
    SetPen(kFinePen, IconSnapIndicatorColor());
    // The point lies on the extension of the black line: for x = -6, y = x + 1 gives -5.
    DrawMediumPoint(At({-6, -8}, {-5, -6}));
}

void DWIcon::DrawFencePostTl()
{
    const QPainterPath fence = CreateBasicPolygonPath();
    SetHilitePen();
    Stroke(fence);

    const QPolygonF corners = fence.toFillPolygon();
    // Spacing comes from the first edge, so that edge gets posts at its start and at 0.6 of its
    // length.
    const double spacing = 0.6 * QLineF(corners[0], corners[1]).length();
    SetPen(kStdPen);
    for (qsizetype i = 1; i < corners.size(); ++i) {
        const QLineF edge(corners[i - 1], corners[i]);
        // Counting restarts at each corner, so every edge starts with a post. The end is left out
        // because the next edge starts there. An edge without length gets no post, which also
        // avoids a division by zero.
        for (int post = 0; post * spacing < edge.length(); ++post)
            DrawMiniPoint(edge.pointAt(post * spacing / edge.length()));
    }
}

void DWIcon::DrawAutoTurnTl()
{
    // All four paths need the same transform, as the tracks start and end on the outlines of the
    // car.
    const QTransform place = Scaled({12, 16});
    SetPen(kStdPen);
    Stroke(CreateAutoTurnCarPath(place));
    SetPen(kFinePen, ForIcons({130, 120, 253}));
    Stroke(CreateAutoTurnPurplePath(place));
    SetPen(kFinePen, ForIcons({250, 6, 255}));
    Stroke(CreateAutoTurnMagentaPath(place));
    SetPen(kFinePen);
    StrokeDashed(CreateAutoTurnCenterlinePath(place), {Set(2, 3), 2, 2, 2});
}

void DWIcon::DrawPeopleTl()
{
    DrawRedSelvo();
}

// Parts of a building

void DWIcon::DrawStairTl()
{
    // Each pass adds a rise and a run to the last point. With the first numbers, the steps go from
    // (-8, -7) to (-8, -3) and (-3, -3), and end at (7, 5).
    QPolygonF steps({At({-8, -12}, {-7, -11})});
    for (int i = 0; i < 3; ++i) {
        const TGPoint foot = steps.last();
        steps << foot + By(0, {4, 6}) << foot + By({5, 8}, {4, 6});
    }
    SetStdPenSize();
    Stroke(Polyline(steps));
}

void DWIcon::DrawShingleTl()
{
    const TGPoint left = At({-9, -16}, -2);
    const double wide = Set(4, 7), narrow = Set(3, 5), length = Set(18, 33);
    // Position along the course, and how far the upper end leans sideways. With widths 4 and 3 the
    // joints are at 0, 4, 7, 11, 14 and 18.
    const std::pair<double, double> joints[] = {
        {0, 0},        {wide, 0}, {wide + narrow, 0.5}, {2 * wide + narrow, 0}, {2 * (wide + narrow), 0},
        {length, -0.5}};
    SetStdPenSize();
    DrawHorzLine(left, length);
    for (const auto& [x, lean] : joints)
        DrawLine(left + By(x, 0), left + By(x + lean, {4, 6}));
}

void DWIcon::DrawLumberTl()
{
    const QRectF section = Placed(Center(), {14, 20}, {6, 8});
    SetStdPenSize();
    // Filled before the diagonals, which it would otherwise cover.
    StrokeFill(Box(section), ForIcons({253, 229, 200}));
    SetFinePenSize();
    DrawLine(section.topLeft(), section.bottomRight());
    DrawLine(section.bottomLeft(), section.topRight());
}

void DWIcon::DrawHingeIndTl()
{
    const TGRect leaf = Placed(Center(), {12, 18}, {10, 16});
    SetPen(kFinePen, IconGuidelineColor());
    StrokeDashed(Box(leaf), {Set(4, 6), 2});
    SetPen(kStdPen);
    StrokeDashed(Polyline({leaf.BottomRight(), leaf.MidLeft(), leaf.TopRight()}), {Set(4, 6), 2});
    SetPen(kFinePen, IconSnapIndicatorColor());
    DrawMediumPoint(leaf.BottomLeft());
    DrawMediumPoint(leaf.TopRight());
}

void DWIcon::DrawInsulFillTl()
{
    SetStdPenSize();
    Stroke(CreateInsulationFillPath(Scaled({6, 10})));
}

/// Sets the standard pen in black afterwards.
void DWIcon::DrawWall(double y, double from, double to)
{
    SetHilitePen();
    // Clipping is needed because walls run to kFar by default, beyond the icon.
    ClippedToIcon([&] { DrawLine(At(from, y), At(to, y)); }, {0, 1, 0, 1});
    SetPen(kStdPen);
}

void DWIcon::DrawDoorTl()
{
    // With the first numbers, the opening runs from x = -5 to 5, and the wall from y = -5 to -2.
    const double half = Set(5, 7), outside = -half, inside = outside + Set(3, 5);
    for (const double side : {-half, half}) {
        // The wall runs away from the opening: copysign sends the left part to -kFar and the right
        // part to kFar.
        DrawWall(outside, side, std::copysign(kFar, side));
        DrawWall(inside, side, std::copysign(kFar, side));
        // Closes the end of the wall, in the black pen that DrawWall leaves behind.
        DrawLine(At(side, outside), At(side, inside));
    }
    const TGPoint hinge = At(-half, inside);
    DrawVertLine(hinge, 2 * half);
    // The box is twice the radius across. With half = 5 it measures 20, so the arc has radius 10,
    // the width of the opening, and joins the open leaf to the other side.
    FrameArc(Placed(hinge, 4 * half, 4 * half), 0, 90);
}

void DWIcon::DrawWindowTl()
{
    DrawWall(Set(1, 2));
    DrawWall(Set(-1, -2));
    // Comes after the walls, so that its fill covers their lines inside the window.
    StrokeFill(Box(Placed(Center(), {12, 18}, {6, 8})));
    DrawLine(At({-6, -9}, 0), At({6, 9}, 0));
}
