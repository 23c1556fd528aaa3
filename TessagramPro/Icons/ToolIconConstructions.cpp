// The icons of tools that work on existing objects: patterns, offsets, corners, measures.

#include "TessagramPro/Icons/ToolIcon.h"

#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

using namespace IconShapes;

// Patterns

void ToolIcon::DrawLinearPat()
{
    SetPen(kStdPen, IconHiliteColor());
    // The line is longer than the icon, and the clip cuts it at the edge.
    ClippedToIcon([this] { DrawLine(At(-kFar, 0), At(kFar, 0)); }, {1, 1, 0, 1});
    SetPen(kStdPen);
    DrawCross(At({-6, -8}, 0), Set(3));
    DrawCross(At({6, 8}, 0), Set(3));
}

void ToolIcon::DrawAreaPattern()
{
    constexpr int kColumns = 18, kRows = 5;
    const double scale = Set(8, 12), size = scale / 10;
    const QPainterPath area = CreateAreaPatternPath(Scaled(scale));
    SetHilitePen();
    StrokeFill(area);
    SetPen(kFinePen);
    Clipped(area, [&] {
        // The grid is larger than the area, and the clip trims it. With a scale of 8, the size is
        // 0.8, the columns are 2.4 apart, and the first cross is 16.8 left of the center. Odd rows
        // are shifted sideways, so the crosses are staggered.
        const TGPoint first = At(-2 * scale - size, scale - 2 * size);
        for (int column = 0; column < kColumns; ++column)
            for (int row = 0; row < kRows; ++row)
                DrawCross(first + By(3 * size * column + row % 2 * Set(2, 3), -row * Set(3, 4)), size);
    });
}

// Cutting and offsets

void ToolIcon::DrawKnifeTool()
{
    const double back = Set(2, 4), depth = Set(5, 7);
    // With 2 for the back and 5 for the depth, the blade runs from the tip at (−9, 1) to the heel
    // at (2, −4). Closing the polygon adds the cutting edge between them, which is why the spine
    // and the notch are separate lists.
    const TGPoint tip = At({-9, -12}, 1), heel = At(back, 1 - depth);
    const QPolygonF spine({tip, At(back, 1), At(back, 0), At(back + 1, 0)});
    const QPolygonF notch({At(back + 1, 2 - depth), At(back, 2 - depth), heel});
    const QPainterPath blade = Polygon(spine + notch);

    SetPen(kIconPen, IconGuidelineColor());
    DrawLine(tip, tip + By({6, 9}, {6, 9}));
    SetPen(kIconPen);
    StrokeFill(blade);
    // Only the half of the wide gray line that lies inside the blade shows, as a bright strip 1.5
    // wide along the edge. The outlines below leave out the edge, so they do not cover the strip.
    Clipped(blade, [&] {
        SetPen(3, kLtGrayRGB);
        DrawLine(tip, heel);
    });
    Crisp([&] {
        DrawLine(At(back + 1, 1), At(back + 1, 1 - depth));
        // The handle fits between the end of the spine and the start of the notch, which have the
        // same x.
        StrokeFill(Box(TGRect(At(back + 1, 2 - depth), At(back + 1 + Set(3, 4), 0))), kBlackRGB);
        Stroke(Polyline(spine));
        Stroke(Polyline(notch));
    });
}

void ToolIcon::DrawParallelOffset()
{
    SetPen(kStdPen);
    Stroke(CreateParallelOffsetTop(Scaled({10, 14})));
    SetHilitePen();
    Stroke(CreateParallelOffsetBottom(Scaled({10, 14})));
}

void ToolIcon::DrawThicken()
{
    // One transform for all three paths keeps the centerline in the middle. The white fill comes
    // first, or it would hide the centerline, and the outline comes last, to lie over the
    // centerline's ends.
    const QTransform place = Scaled({10, 14});
    Fill(CreateThickenBounds(place), kWhiteRGB);
    SetHilitePen();
    Stroke(CreateThickenCenterline(place));
    SetPen(kStdPen);
    Stroke(CreateThickenBounds(place));
}

// Lines from lines

void ToolIcon::DrawExtrudeLine()
{
    const TGPoint left = At({-9, -14}, {-3, -4}), right = At({9, 14}, {-3, -4});
    SetPen(kStdPen);
    FrameRect(TGRect(left, right + By(0, {6, 10})));
    SetHilitePen();
    // Drawn after the frame, so that the highlighted line covers the edge it shares with the
    // rectangle.
    DrawLine(left, right);
}

void ToolIcon::DrawBlendLine()
{
    // The middle line is as long as the average of its neighbors: with the first values, they
    // reach 6 and 2, and it reaches 4.
    const auto upright = [this](double x, double reach) { DrawLine(At(x, -reach), At(x, reach)); };
    SetPen(kStdPen);
    upright(0, Set(4, 6));
    SetHilitePen();
    upright(Set(-4, -7), Set(6, 8));
    upright(Set(4, 7), Set(2, 3));
}

void ToolIcon::DrawBisectorLine()
{
    const TGPoint origin = At({-7, -9}, {-7, -9});
    SetHilitePen();
    // The sides mirror each other across the diagonal, as (5, 14) and (14, 5) do, so the bisector
    // has equal steps in x and y.
    Stroke(Polyline({origin + By({5, 4}, {14, 19}), origin, origin + By({14, 19}, {5, 4})}));
    SetPen(kStdPen);
    DrawLine(origin, origin + By({11, 15}, {11, 15}));
}

void ToolIcon::DrawPivotLine()
{
    const TGPoint pivot = At({7, 11}, 0), before = pivot - By({14, 19}, {5, 7});
    // The new line gets the length of the old one, so it looks turned and not stretched. The click
    // lies on it, 0.8 of the way from the pivot.
    const TGPoint after = CalcRadialPt(pivot, 160, LineLength(pivot, before)), click = TPt(pivot, after, 0.8);
    SetHilitePen();
    DrawLine(before, pivot);
    SetPen(kStdPen);
    DrawLine(pivot, after);
    DrawDottedDragLine(before, click);
    DrawClicks({click});
}

// Corners, with their point at the center of the icon

void ToolIcon::DrawCornerSides()
{
    SetHilitePen();
    // The sides stop short of the corner. The fillet and the chamfer start at exactly these ends,
    // so their offsets must change together.
    ClippedToIcon([this] {
        DrawHorzLine(At({-6, -8}, 0), -kFar);
        DrawVertLine(At(0, {-6, -8}), -kFar);
    });
}

void ToolIcon::DrawSharpCorner(double overlap)
{
    // The thin lines cross at the corner and go `overlap` beyond it, toward the sides.
    SetPen(kFinePen);
    DrawLine(At(-overlap, 0), At({8, 12}, 0));
    DrawLine(At(0, -overlap), At(0, {7, 11}));
}

void ToolIcon::DrawFilletIcon()
{
    DrawCornerSides();
    SetPen(kStdPen);
    ClippedToIcon([this] {
        // With 6, the arc around (−6, −6) runs from (0, −6) to (−6, 0), where it meets both sides
        // smoothly.
        Stroke(Arc(At({-6, -8}, {-6, -8}), Set(6, 8), 0, 90));
        DrawSharpCorner(Set(1));
    });
}

void ToolIcon::DrawChamferTool()
{
    DrawCornerSides();
    SetPen(kStdPen);
    DrawLine(At({-6, -8}, 0), At(0, {-6, -8}));
    DrawSharpCorner(Set(3));
}

void ToolIcon::DrawExtensionArc()
{
    const TGPoint center = At({-2, -3}, Set(5));
    ClippedToIcon([&] {
        SetHilitePen();
        // The second center lies on the ray at −110 degrees, at the sum of both radii, so the
        // circles touch. Its arc starts at 70, which is the opposite direction of −110, and thus
        // continues the first arc without a bend.
        Stroke(Arc(CalcRadialPt(center, -110, Set(8) + Set(7)), Set(7), 70, 120));
        SetPen(kStdPen);
        Stroke(Arc(center, Set(8), 0, -110));
    });
}

void ToolIcon::DrawJoggleIcon()
{
    const double radius = Set(4, 6);
    SetHilitePen();
    ClippedToIcon([&] { DrawHorzLine(At(-radius, -radius), -kFar); });
    SetPen(kStdPen);
    // With a radius of 4, this arc runs from (0, 0) to (−4, −4), where the highlighted line
    // begins. The next one runs from (4, 4) to (0, 0), and both are vertical where they meet.
    Stroke(Arc(At(-radius, 0), radius, 0, -90));
    Stroke(Arc(At(radius, 0), radius, 90, 90));
}

// Others

void ToolIcon::DrawNeedleTool()
{
    DrawBasicNeedle(kRedRGB);
}

void ToolIcon::DrawProtractorIcon()
{
    const TGPoint center = At(0, {-5, -6});
    const double radius = Set(10, 13);
    for (int pass = 0; pass < 2; ++pass) // the second pass makes the thin outline darker
        StrokeFill(Closed(Arc(center, radius, 0, 180)), ForIcons({218, 248, 255}));
    SetLineWidth(0.3);
    // The ticks go from 15 to 165 degrees, because 0 and 180 lie on the straight base.
    for (int angle = 15; angle < 180; angle += 15)
        Stroke(Ray(center, angle, radius - Set(2, 3), radius));
}

void ToolIcon::DrawWallCtrLine()
{
    const double half = Set(8, 12);
    SetPenColor(IconSnapIndicatorColor());
    DrawMediumPoint(At({-5, -8}, 0));
    DrawMediumPoint(At({5, 8}, 0));
    SetPen(kStdPen);
    // The short dash falls on the center. With a half of 8, the dashes cover 0 to 5.5, 7.5 to 8.5
    // and 10.5 to 16, which is the whole length.
    StrokeDashed(Polyline({At(0, half), At(0, -half)}), {half - 2.5, 2, 1, 2});
}

/// `side` is 1 if the axis leads back to the right, and −1 if it leads back to the left.
void ToolIcon::DrawCubeOnAxis(double side)
{
    // With a side of 1 and the first values, the axis runs from (−4, −6) to (10, 1). With −1, x is
    // mirrored.
    const TGPoint foot = At(-side * Set(4, 5), {-6, -10}), end = foot + By(side * Set(14, 20), {7, 10});
    const TGPoint corner = foot + By(0, {7, 11});
    const RGBColor ivory = ForIcons({253, 251, 219}).RGB();
    SetStdPenSize();
    // The axis comes before the cube, which covers part of it, and the clicks come last, to stay
    // visible. The three faces share one corner, straight above the foot.
    DrawDottedDragLine(foot, end);
    DrawFrontOfCube(corner, kBlackRGB, ivory);
    DrawSideOfCube(corner, kBlackRGB, ivory);
    DrawTopOfCube(corner, kBlackRGB, ivory);
    DrawClicks({foot, end}, kFinePen);
}

void ToolIcon::DrawXAxisTl()
{
    DrawCubeOnAxis(-1);
}

void ToolIcon::DrawZAxisTl()
{
    DrawCubeOnAxis(1);
}

void ToolIcon::DrawMagicCube()
{
    const TGPoint corner = At(-2, {-3, -6});
    // Both bars start at the same corner and form an L.
    Fill(Box(TGRect(corner, corner + By({2, 3}, Set(9.14)))), kBlackRGB);
    Fill(Box(TGRect(corner, corner + By({11, 16}, {2, 3}))), kBlackRGB);

    const double radius = Set(2, 4);
    // The ball touches the corner from the left. With a radius of 2, its center is (−4, −3) and
    // the foot of the rod is (−5, −3), so the ball hides the rod's lower end when it is drawn
    // later.
    const TGPoint ball = corner - By(radius, 0), foot = ball - By(radius / 2, 0);
    const TGPoint knee = foot + By({-5, -9}, {5, 9}), rise(15, 15), width(radius, 0);
    const QPainterPath rod =
        Polygon({foot, knee, knee + rise, knee + rise + width, knee + width, foot + width});
    SetPen(kFinePen, kGrayRGB);
    // The rise of 15 takes the rod beyond the icon, and the clip cuts it off.
    ClippedToIcon([&] { StrokeFill(rod, kLtGrayRGB); }, {0, 1, 0, 1});
    StrokeFill(Circle(ball, radius), kLtGrayRGB);
    Fill(Oval({foot.h, foot.v + 1, radius / 2, radius / 2}), kWhiteRGB);
}
