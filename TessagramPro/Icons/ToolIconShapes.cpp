// The icons of the tools for lines, rectangles, circles, arcs, polygons and symbols.

#include "TessagramPro/Icons/ToolIcon.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

using namespace IconShapes;

/// Draws a dragged line with a click at each end.
void ToolIcon::DrawDrag(TGPoint from, TGPoint to)
{
    // The dotted line goes first, so that the click marks lie on top of its two ends.
    DrawDottedDragLine(from, to);
    DrawClicks({from, to});
}

// Lines

void ToolIcon::DrawLineIcon()
{
    SetStdPenSize();
    DrawLine(At({-5, -8}, {-5, -8}), At({5, 8}, {5, 8}));
}

// Draws two diagonals whose centers lie on either side of the middle, at (-1, 1) and (1, -1). This
// offset is perpendicular to the lines' direction (1, 1), so they run parallel at the same height.
void ToolIcon::DrawParallelLineToolIcon()
{
    const TGPoint half = By(Set(4.5), Set(4.5));
    SetStdPenSize();
    for (const double side : {Set(-1), Set(1)})
        DrawLine(At(side, -side) - half, At(side, -side) + half);
}

void ToolIcon::DrawWavyLine()
{
    const double radius = Set(2, 3);
    SetStdPenSize();
    // The centers lie at -3, -1, 1 and 3 times the radius, so each half circle ends where its
    // neighbor begins. With radius 2 the wave reaches from -8 to 8. The alternating sign of the
    // sweep puts the bows above and below the axis in turn.
    for (int i = 0; i < 4; ++i)
        Stroke(Arc(At((2 * i - 3) * radius, 0), radius, 0, i % 2 ? -180 : 180));
}

void ToolIcon::DrawSectionLine()
{
    DrawBasicSectionLine();
}

void ToolIcon::DrawCenterMarkIcon()
{
    SetHilitePen();
    StrokeFill(Circle(Center(), Set(6, 8)));
    SetPen(kStdPen);
    // The dash pattern fits the length of the line, so that its short dash lies exactly on the
    // center: 5 + 2 + 2 + 2 + 5 = 16 is twice 8, and 8 + 2 + 2 + 2 + 8 = 22 is twice 11. Change
    // these numbers together.
    for (const double angle : {0, 90})
        StrokeDashed(Ray(Center(), angle, -Set(8, 11), Set(8, 11)), {Set(5, 8), 2, 2, 2});
}

void ToolIcon::DrawFixedLineIcon()
{
    DrawLineIcon();
    // DrawLineIcon sets its own pen, so the pen for the point can only be chosen afterwards. The
    // point has the same coordinates as the first end of that line.
    SetPen(kFinePen, IconSnapIndicatorColor());
    DrawMediumPoint(At({-5, -8}, {-5, -8}));
}

void ToolIcon::DrawGridLine()
{
    SetHilitePen();
    StrokeFill(Box(Around({8, 12}, {5, 8})));
    SetPen(kStdPen);
    // Three vertical and two horizontal lines divide the box into four columns and three rows.
    // They end on the edges of the box, so their limits must follow its half sizes.
    for (const double x : {-Set(4, 7), 0.0, Set(4, 7)})
        DrawLine(At(x, {-5, -8}), At(x, {5, 8}));
    for (const double y : {-Set(2, 3), Set(2, 3)})
        DrawLine(At({-8, -12}, y), At({8, 12}, y));
}

// Rectangles

void ToolIcon::DrawRectIcon()
{
    SetStdPenSize();
    Crisp([this] { FrameRect(Around({7, 10}, {4, 7})); });
}

void ToolIcon::DrawRotatedRectIcon()
{
    SetPen(kStdPen);
    StrokeFill(CreateBasicRotatedRectPath());
    Stroke(CreateBasicRotatedRectPath());
}

void ToolIcon::DrawRoundRectIcon()
{
    SetStdPenSize();
    StrokeFill(Box(Around({8, 11}, {5, 7}), Set(2, 3)));
}

void ToolIcon::DrawSlotIcon()
{
    const TGPoint left = At({-5, -7}, 0), right = At({5, 7}, 0);
    SetStdPenSize();
    // The rounding equals half the height, which turns both ends into half circles.
    StrokeFill(Box(Around({10, 15}, {5, 7}), Set(5, 7)));
    DrawDottedDragLine(left, right);
    DrawClicks({left, right}, kFinePen);
}

// Circles and ovals

void ToolIcon::DrawCircleByDia()
{
    SetStdPenSize();
    Stroke(Circle(Center(), Set(7, 11)));
    // The drag runs along a radius, from the center to the rightmost point of the circle.
    DrawDrag(Center(), At({7, 11}, 0));
}

void ToolIcon::DrawFixedCircleIcon()
{
    SetStdPenSize();
    StrokeFill(Circle(Center(), Set(7, 11)));
    DrawClicks({Center()});
}

void ToolIcon::DrawCircleBy2Pts()
{
    SetStdPenSize();
    StrokeFill(Circle(Center(), Set(7, 11)));
    DrawDrag(At({-7, -11}, 0), At({7, 11}, 0));
}

void ToolIcon::DrawCircleBy3Pts()
{
    const TGPoint first = At({-6, -10}, {-3, -4}), second = At({7, 11}, {2, 3}), third = At(0, {7, 11});
    SetStdPenSize();
    // The circle is calculated from the three points, so they can be moved without adjusting a
    // center or radius. If no circle passes through them, the icon shows only the drag and the
    // clicks.
    if (TGPoint center; Pt3CircleCtrRPt(first, second, third, center))
        StrokeFill(Circle(center, LineLength(center, first)));
    DrawDrag(first, second);
    DrawClicks({third});
}

void ToolIcon::DrawOvalIcon()
{
    SetPen(kStdPen);
    Stroke(Oval(Around({8, 12}, {5, 7})));
}

void ToolIcon::DrawRtOvalIcon()
{
    SetPen(kStdPen);
    // The oval is built around the origin, because the transformation both turns it and moves it
    // to the center of the icon.
    StrokeFill(TranslateRotate(Center(), 45).map(Oval(TGRect(TGPoint(), Set(8, 12), Set(5, 7)))));
}

// Arcs

void ToolIcon::DrawArcByCenter()
{
    const TGPoint center = At(0, {-2, -3});
    const double radius = Set(7, 11);
    SetStdPenSize();
    Stroke(Arc(center, radius, 0, 90));
    DrawDrag(center - By({7, 9}, {3, 4}), center + By(radius, 0));
    DrawClicks({center + By(0, radius)});
}

void ToolIcon::DrawArcBy3Pts()
{
    const TGPoint first = At({-6, -9}, {-3, -4}), second = At({7, 11}, {2, 3}), third = At(0, {7, 11});
    SetStdPenSize();
    if (TGPoint center; Pt3CircleCtrRPt(first, second, third, center)) {
        // The arc runs from the third point through the second to the first. With the first
        // numbers of the pairs, the center is about (0.3, 0), and the third and first points lie
        // at about 92.5 and 205.6 degrees. The sweep of 205.6 - 92.5 - 360 = -247 degrees takes
        // the long way round and leaves the gap on the left.
        const double start = CalcAngle(center, third);
        Stroke(Arc(center, LineLength(center, first), start, CalcAngle(center, first) - start - 360));
    }
    DrawDrag(first, second);
    DrawClicks({third});
}

void ToolIcon::DrawArcByChord()
{
    const double radius = Set(7, 11), chord = Set(-3, -4), top = chord + Set(5, 7);
    DrawDottedDragLine(At(-radius, chord), At(radius, chord));
    SetPen(kStdPen);
    // The angles are chosen so that the arc ends close to the chord. With radius 7 the center is
    // at height 2 - 7 = -5, and 7 * sin(18.9) adds about 2.3, which gives -2.7 beside a chord at
    // -3. The sweep of 142 leaves about 19 degrees on the other side, so the arc is symmetric.
    Stroke(Arc(At(0, top - radius), radius, Set(18.9, 22.2), Set(142, 136)));
    DrawClicks({At(-radius, chord), At(radius, chord), At(radius, top)});
}

void ToolIcon::DrawSemiCircle()
{
    const TGPoint center = At(0, {-3, -5}), half = By({7, 11}, 0);
    SetStdPenSize();
    Stroke(Arc(center, half.h, 0, 180));
    DrawDrag(center - half, center + half);
}

void ToolIcon::DrawEllipticalArc()
{
    SetStdPenSize();
    DrawBasicEllipticalArc();
}

// Polygons

void ToolIcon::DrawPolygon()
{
    SetStdPenSize();
    Stroke(CreateBasicPolygonPath());
}

void ToolIcon::DrawParallelPolygon()
{
    SetStdPenSize();
    // Both polylines rise with slope 1 and share a scale, so they stay parallel. Their ends are
    // offset by (-2, 2) and (2, 2), perpendicular to the sides.
    Stroke(Scaled(Set(1)).map(Polyline({{-7, -5}, {0, 2}, {7, -5}})));
    Stroke(Scaled(Set(1)).map(Polyline({{-9, -3}, {0, 6}, {9, -3}})));
}

void ToolIcon::DrawRegPolygon()
{
    SetStdPenSize();
    Stroke(CreateBasicRegularPolygonPath(Center(), Set(8)));
}

void ToolIcon::DrawSquarePolygon()
{
    SetStdPenSize();
    StrokeFill(CreateBasicSquarePolygonPath());
}

void ToolIcon::DrawCloudTool()
{
    SetStdPenSize();
    StrokeFill(CreateCloudPath(Scaled({9, 14})));
}

// Symbols

void ToolIcon::DrawSymbol()
{
    const double half = Set(3, 4);
    SetStdPenSize();
    Crisp([&] {
        StrokeFill(Box(Around(half, half)));
        // Each ray crosses the middle of one side of the square: with half size 3 it runs from 2
        // to 5.
        for (int angle = 0; angle < 360; angle += 90)
            Stroke(Ray(Center(), angle, half - Set(1, 2), half + Set(2, 3)));
    });
}

void ToolIcon::DrawMarkerTool()
{
    SetStdPenSize();
    DrawCross(Center(), Set(4, 6));
}
