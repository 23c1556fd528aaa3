// The icons of tools that copy, move, rotate and repeat, and of tools for points.

#include "TessagramPro/Icons/ToolIcon.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

using namespace IconShapes;

namespace {

/// For spirals and the helix.
constexpr double kDegreesPerStep = 20;
// 36 steps of 20 degrees make 720, which is two turns. DrawHelixTl uses the same angle with its
// own number of points.
constexpr int kSpiralSteps = 36;

/// Returns a point of a spiral with two clockwise turns, which starts and ends to the left of the center.
TGPoint SpiralPt(TGPoint center, double inner, double outer, int step)
{
    // The radius grows by the same factor at each step: from 1 to 10, it is about 3.16 halfway.
    // `inner` must not be zero.
    const double radius = inner * std::pow(outer / inner, double(step) / kSpiralSteps);
    return CalcRadialPt(center, 180 - kDegreesPerStep * step, radius);
}

} // namespace

void ToolIcon::DrawCamera()
{
    const StContextState state(Context());
    // From here on, the coordinates are those of the camera, and the scaling fits them to the
    // icon. The guard takes the scaling back at the end.
    Context()->Concat(TranslateScale(At(0, -1), Set(1, 14.0 / 9), Set(1, 1.5)));
    // The arc rounds the upper left corner, from (−9, 2) to (−8, 3). connectPath adds the lines
    // between the pieces, and Closed adds the left side.
    QPainterPath body = Arc({-8, 2}, 1, 180, -90);
    body.connectPath(Polyline({{-4, 3}, {-2, 6}, {4, 6}, {6, 3}})); // the viewfinder
    body.connectPath(Polyline({{7, 3}, {7, 4}, {9, 4}, {9, 3}}));   // the flash
    body.connectPath(Polyline({{10, 3}, {10, -5}, {-9, -5}}));
    Fill(Closed(body), kBlackRGB);
    SetPen(kStdPen, kWhiteRGB);
    StrokeFill(Circle({0, -1}, 3), ForIcons({0, 153, 255}));
    Crisp([this] { DrawCameraHighlights(); });
    SetFillColor(kWhiteRGB, 0.8);
    PaintOval({-2, -1, 2, 2});
}

void ToolIcon::DrawCameraHighlights()
{
    // These coordinates only fit while the scaling of DrawCamera is in effect.
    SetPen(kFinePen, kGrayRGB);
    DrawVertLine({-7, -3}, 4);
    DrawVertLine({8, -3}, 4);
    SetPen(0.2, kWhiteRGB);
    DrawHorzLine({-7, 2}, 2);
    SetPenColor(kLtGrayRGB);
    DrawHorzLine({-1, 5}, 4);
    SetPenColor(kGrayRGB);
    DrawHorzLine({7, 3}, 1.5);
}

void ToolIcon::DrawMagicWand()
{
    DrawBasicMagicWand(kLtLtGrayRGB);
}

// Along a line

void ToolIcon::DrawLinearRepeat()
{
    const TGPoint foot = At({-11, -14}, {-3, -5}), head = At({-7, -9}, {3, 5}), step = By({4, 6}, 0);
    SetPen(kStdPen);
    for (int i = 0; i < 4; ++i)
        DrawLine(foot + step * i, head + step * i);
    // The dots continue the row where a fifth line would stand. With the first values, the lines
    // start at x = −11, −7, −3 and 1, and the dots are at 5, 7 and 9.
    for (int i = 0; i < 3; ++i)
        DrawPixel(foot + step * 4 + By({2, 3}, 0) * i);
}

void ToolIcon::DrawLinearMove()
{
    DrawBasicMoveArrow();
}

void ToolIcon::DrawLinearDuplicate()
{
    const TGPoint tail = At(Set(-9), Set(-5)), tip = At(Set(9), Set(5));
    DrawBasicMoveArrow();
    SetStdPenSize();
    // The ticks cross the arrow at right angles, from 1/12 to 7/12 of its length, so its tip stays
    // free.
    for (int i = 0; i < 4; ++i)
        Stroke(Ray(TPt(tail, tip, (i + 0.5) / 6), CalcAngle(tail, tip) + 90, Set(-3.5), Set(3.5)));
}

void ToolIcon::DrawLinearDist()
{
    const double step = Set(4, 6);
    DrawDottedDragLine(At(-2 * step, 0), At(2 * step, 0));
    SetPen(kStdPen);
    // The outer two of the five lines stand at the ends of the dotted line, at ±8 if the step is
    // 4.
    for (int i = -2; i <= 2; ++i)
        DrawLine(At(i * step, {-3, -5}), At(i * step, {3, 5}));
}

// Around a center

void ToolIcon::DrawRadialTicks(double radius, double reach, int first, int last)
{
    SetPen(kStdPen);
    // `last` is included: −90 to 90 gives five ticks. Each one is centered on the circle.
    for (int angle = first; angle <= last; angle += 45)
        Stroke(Ray(Center(), angle, radius - reach, radius + reach));
}

void ToolIcon::DrawRotateTool()
{
    DrawBasicRotateArrow(Center());
}

void ToolIcon::DrawRadialDuplicate()
{
    const double radius = Set(6, 9);
    // The arc covers 105 to 205 degrees and the ticks −90 to 90, so they share the circle but do
    // not touch.
    Stroke(Arc(Center(), radius, 105, 100));
    DrawRadialTicks(radius, Set(1.5, 2), -90, 90);
    StrokeFill(CreateRotateArrowPath(Scaled(radius)), kBlackRGB);
}

void ToolIcon::DrawRadialRepeat()
{
    Stroke(Arc(Center(), Set(6, 8), 105, 80));
    DrawRadialTicks(Set(6, 8), Set(1.5, 2), -90, 90);
}

void ToolIcon::DrawRadialDist()
{
    // The arc ends at 225 degrees, so its first and last ticks sit on its ends.
    DrawDottedPath(Arc(Center(), Set(6, 8), -45, 270));
    DrawRadialTicks(Set(6, 8), Set(2, 3), -45, 225);
}

// Around a vertical axis

/// Draws a horizontal circle as it looks diagonally from above.
void ToolIcon::Squashed(const std::function<void()>& draw)
{
    constexpr double kHeight = 0.7;
    const StContextState state(Context());
    // The offset keeps the center in place: for a center at y = 10, 3 + 0.7 · 10 is 10 again.
    // Upright parts become shorter as well, so a height of 2 is drawn as 1.4.
    Context()->Concat(TranslateScale(0, (1 - kHeight) * Center().v, 1, kHeight));
    draw();
}

void ToolIcon::AboutAxis(const std::function<void()>& draw)
{
    SetPen(kFinePen, IconGuidelineColor());
    // The axis is drawn before the squashing, so it keeps its full height, and it lies behind the
    // shapes.
    DrawLine(At(0, {-7, -12}), At(0, {7, 12}));
    SetPen(kFinePen);
    Squashed(draw);
}

/// Draws vertical plates, from the back to the front.
void ToolIcon::DrawPlates(int step)
{
    constexpr int kPlates = 13;
    const TGPoint up = By(0, {2, 3});
    SetPen(kFinePen);
    for (int i = 0; i < kPlates; ++i) {
        // Twelve steps of 10 degrees lead from 90, at the back, to −30 or 210. Steps above 15
        // would pass the front and climb again, and then plates farther back would cover nearer
        // ones.
        const TGPoint outer = CalcRadialPt(Center(), 90 + i * step, Set(6, 9) + Set(2, 2.5));
        const TGPoint inner = CalcRadialPt(Center(), 90 + i * step, Set(6, 9) - Set(2, 2.5));
        StrokeFill(Polygon({outer + up, inner + up, inner - up, outer - up}), kLtLtGrayRGB);
    }
}

void ToolIcon::DrawAxialRotateTl()
{
    AboutAxis([this] { DrawBasicRotateArrow(Center()); });
}

void ToolIcon::DrawAxialDuplicateTl()
{
    DrawAxialRepeatTl();
    SetStdPenSize();
    // The arrow has the same radius as the arc in DrawAxialRepeatTl, so it must change with it.
    Squashed([this] { StrokeFill(CreateRotateArrowPath(Scaled({6, 9})), kBlackRGB); });
}

void ToolIcon::DrawAxialRepeatTl()
{
    AboutAxis([this] {
        Stroke(Arc(Center(), Set(6, 9), 105, 100));
        DrawPlates(-10);
    });
}

void ToolIcon::DrawAxialDistribTl()
{
    AboutAxis([this] {
        // Both calls start with the plate at 90 degrees and go down opposite sides, which leaves a
        // gap of 120 degrees at the front.
        DrawPlates(-10);
        DrawPlates(10);
    });
}

// Coils

void ToolIcon::DrawSpiralTl()
{
    QPolygonF spiral;
    // The last step is included, since only there does the spiral reach its outer radius.
    for (int i = 0; i <= kSpiralSteps; ++i)
        spiral << SpiralPt(Center(), Set(1, 2), Set(10, 14), i);
    SetStdPenSize();
    Stroke(Polyline(spiral));
}

void ToolIcon::DrawHelixTl()
{
    constexpr int kPoints = 54;
    QPolygonF coil;
    // 18 points make a turn, so the coil has almost three. With 8, y goes from −4 to about 3.9,
    // before Squashed flattens the circles and the rise together.
    for (int i = 0; i < kPoints; ++i)
        coil << CalcRadialPt(At(0, Set(8, 14) * (i - kPoints / 2) / kPoints), -kDegreesPerStep * i,
                             Set(6, 9));
    SetStdPenSize();
    Squashed([&] { Stroke(Polyline(coil)); });
}

void ToolIcon::DrawSwirl()
{
    SetPen(kFinePen);
    // The circles grow with the spiral, from 0.2 to just under 2 before Set, and each may cover
    // part of the one before.
    for (int i = 0; i < kSpiralSteps; ++i) {
        const double radius = Set(std::lerp(0.2, 2.0, double(i) / kSpiralSteps));
        StrokeFill(Circle(SpiralPt(Center(), Set(1, 2), Set(8, 12), i), radius), ForIcons(KFernCyan()));
    }
}

// Points

void ToolIcon::DrawMovePoints()
{
    const double b = Set(2, 4), e = Set(3, 5), d = Set(4, 6);
    // With the first values, the stairs lead from (−6, 6) down to (−6, −5), and the corners 1, 3,
    // 4 and 6 are the ends from which the gray trails start.
    QPolygonF steps(
        {{-2 * e, 2 * e}, {-e, 2 * e}, {-e, e}, {0, e}, {0, -b}, {-d, -b}, {-d, -b - e}, {-2 * e, -b - e}});
    steps.translate(At(-3, -1));
    double start = 2;
    // Each pass is darker and starts one unit farther right, over the one before, so the trails
    // darken toward the copy. The last starts at 6 and ends at 10, which is where the copy stands
    // if Set returns 7.
    for (const int gray : {238, 221, 204, 187, 170}) {
        SetPen(kFinePen, {gray, gray, gray});
        for (const int corner : {1, 3, 4})
            DrawHorzLine(steps[corner] + QPointF(start, 0), 4);
        DrawHorzLine(steps[6] + QPointF(start, 0), Set(4, 5));
        ++start;
    }
    SetPen(kFinePen);
    Stroke(Polyline(steps));
    SetStdPenSize();
    Stroke(Polyline(steps.translated(Set(7, 12) + 3, 0)));
}

void ToolIcon::DrawMirrorPts()
{
    // The triangle is relative to (0, 0), so that one path serves both sides: moved to the center,
    // and with x negated for the mirror image.
    const QPainterPath triangle = Polygon({By({2, 3}, {-6, -8}), By({8, 12}, {-6, -8}), By({2, 3}, {6, 9})});
    SetPen(kStdPen);
    Stroke(triangle.translated(Center()));
    SetPen(kFinePen, IconGuidelineColor());
    ClippedToIcon([this] { DrawLine(At(0, -kFar), At(0, kFar)); }, {0, 2, 0, 1});
    SetPen(kFinePen);
    Stroke(TranslateScale(Center(), -1, 1).map(triangle));
}

void ToolIcon::DrawBracketTl()
{
    SetStdPenSize();
    Stroke(CreateBracketPath(Scaled({6, 10})));
}

void ToolIcon::DrawOffsetPointIcon()
{
    DrawClicks({At({-3, -4}, {-2, -3})}, kFinePen);
    SetPen(kStdPen);
    DrawMediumPoint(At({3, 4}, {2, 3}));
}

void ToolIcon::DrawPointsAlongIcon()
{
    const TGPoint half = By({5, 8}, {5, 8});
    SetPen(kFinePen, kLtGrayRGB);
    DrawLine(Center() - half, Center() + half);
    SetPen(kStdPen);
    // The points lie on the ends and the middle of the gray line, which is drawn first so that
    // they cover it.
    for (int i = -1; i <= 1; ++i)
        DrawMediumPoint(Center() + half * i);
}
