/*
 * Draws ready-made motifs such as cube faces, arrows, a syringe-like needle, a wand and a ruler,
 * by combining paths with pens, fills and gradients. Positions are offsets from the icon's center
 * or from a point the caller passes, with separate numbers for small and large icons. Later
 * strokes cover earlier ones, so the order within a method matters. Some motifs take over the
 * caller's pen color or width, and a method generally leaves its last pen behind.
 */
#include "TessagramPro/Icons/BaseToolIcon.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/PathShapes.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

#include <numbers>

using namespace IconShapes;
using std::numbers::sqrt2;

namespace {

/// An arrow's shaft consists of this many lines, each shorter and wider than the previous one.
constexpr int kTaperStrokes = 7;

// The corners go around the outline. From (0, 0) with a = (6, 3) and b = (0, −7) they are (0, 0),
// (6, 3), (6, −4) and (0, −7).
QPainterPath Parallelogram(TGPoint corner, TGPoint a, TGPoint b)
{
    return Polygon({corner, corner + a, corner + a + b, corner + b});
}

} // namespace

void BaseToolIcon::DrawFrontOfCube(TGPoint corner, RGBColor pen, RGBColor fill)
{
    SetPenColor(pen);
    // In a small icon this face runs 6 left and 3 up from the corner, and 7 down.
    StrokeFill(Parallelogram(corner, By({-6, -8}, {3, 4}), By(0, {-7, -11})), fill);
}

void BaseToolIcon::DrawSideOfCube(TGPoint corner, RGBColor pen, RGBColor fill)
{
    SetPenColor(pen);
    StrokeFill(Parallelogram(corner, By({6, 8}, {3, 4}), By(0, {-7, -11})), fill);
}

void BaseToolIcon::DrawTopOfCube(TGPoint corner, RGBColor pen, RGBColor fill)
{
    SetPenColor(pen);
    // Spanned by the upper edges of the other two faces, so all three fit together when they get
    // the same corner. In a small icon the far corner lies 6 above it.
    StrokeFill(Parallelogram(corner, By({6, 8}, {3, 4}), By({-6, -8}, {3, 4})), fill);
}

void BaseToolIcon::DrawBasicMoveArrow()
{
    const TGPoint tail = At(Set(-9), Set(-5)), tip = At(Set(9), Set(5));
    // Set has already scaled the number and By uses a single number for both sizes, so the barb is
    // 6 or 9.6 long, not scaled twice.
    const TGPoint barb = tip - By(Set(6), 0);
    SetStdPenSize();
    // Twice the foot of the perpendicular on the shaft, minus the barb, is the barb's mirror image
    // on the other side.
    Stroke(Polyline({barb, tip, PerpendicularPt(tail, tip, barb) * 2 - barb}));
    // The strokes overlap and all end at the tip. The first starts at the tail with width 0.1, the
    // last at 6/8 of the way with width 0.4, so the shaft swells toward the tip.
    for (int i = 0; i < kTaperStrokes; ++i) {
        SetLineWidth(0.1 + 0.05 * i);
        DrawLine(tip, TPt(tail, tip, i / 8.0));
    }
    SetLineWidth(0.45);
}

void BaseToolIcon::DrawBasicRotateArrow(const TGPoint& center)
{
    const double radius = Set(6, 8);
    for (int i = 0; i < kTaperStrokes; ++i) {
        SetLineWidth(0.01 + 0.06125 * i);
        // The start advances as much as the sweep shrinks, so all arcs end at 210 degrees: the
        // first covers 300 degrees from −90, the last 75 degrees from 135.
        Stroke(Arc(center, radius, -90 + 37.5 * i, 300 - 37.5 * i));
    }
    SetStandardPenSizes();
    // The head is measured in radii. Its point (−0.789, −0.621) is 1.0 from the center at about
    // 218 degrees, just past the end of the arcs.
    StrokeFill(CreateRotateArrowPath(TranslateScale(center, radius, radius)), kBlackRGB);
}

void BaseToolIcon::DrawRedSelvo()
{
    const QPainterPath figure = CreateSelvoPath(Scaled({8, 12}));
    // The gradient's rectangle reaches slightly beyond the figure, so the clip is filled
    // completely. The outline follows after the clip has ended and keeps its full width.
    Clipped(figure, [&] { DrawVerticalGradient(Around({8, 12}, {9, 13}), kWhiteRGB, ForIcons(kRedRGB)); });
    SetFinePenSize();
    SetColor(kBlackRGB);
    Stroke(figure);
}

void BaseToolIcon::DrawBasicPen()
{
    const TGPoint back = At({3, 6}, 0);
    const double scale = Set(11, 18), step = Set(1, 2);
    SetStdPenSize();
    StrokeFill(CreatePenPath(TranslateScale(back, scale, scale)));
    Crisp([&] {
        const TGPoint slit = back - By(0.7 * scale, 0);
        SetPen(kStdPen, {136, 136, 136});
        // From here the slit darkens toward the back: gray 136, then 85, then a black pixel.
        DrawHorzLine(slit, step);
        SetPen(kStdPen, {85, 85, 85});
        DrawHorzLine(slit + By(step, 0), step);
        SetPen(kStdPen);
        DrawPixel(slit + By(step, 0) + By({3, 4}, 0));
        DrawLine(back - By(0, {3, 4}), back + By(0, {3, 4}));
        StrokeFill(Box(TGRect(back - By(0, {2, 3}), back + By({3, 4}, {2, 3}))), kBlackRGB);
    });
}

void BaseToolIcon::DrawBasicOffsetLine(bool guideColor)
{
    const QPainterPath base = Polyline({At({-9, -14}, -2), At({9, 14}, -2)});
    SetStdPenSize();
    if (guideColor)
        SetPenColor(IconGuidelineColor());
    Stroke(base.translated(By(0, {5, 6})));
    // Changes both color and width, so it must follow the parallel line, which is drawn in the
    // guideline color or the caller's.
    SetHilitePen();
    Stroke(base);
}

void BaseToolIcon::DrawBasicOffsetRepeat(bool guideColor)
{
    const TGPoint left = At({-5, -8}, 0), right = At({5, 8}, 0);
    SetPen(kStdPen);
    StrokeFill(Box(TGRect(left, right - By(0, {5, 7}))), kBlackRGB);
    if (guideColor)
        SetPenColor(IconGuidelineColor());
    // The copies lie 2, 4 and 6 above the line, or 3, 6 and 9 in a large icon.
    for (int i = 1; i <= 3; ++i)
        Stroke(Polyline({left, right}).translated(By(0, {2, 3}) * i));
    SetPenColor(IconHiliteColor());
    // Comes last, because the black box has its upper edge on this line.
    DrawLine(left, right);
}

void BaseToolIcon::DrawBasicEllipticalArc()
{
    // Maps the path, not the context, so the pen is not stretched. In a small icon the quarter
    // ellipse runs from (7, −4) to (−7, 4) around the center.
    Stroke(TranslateScale(At({-7, -11}, {-4, -6}), Set(14, 22), Set(8, 12)).map(Arc({}, 1, 0, 90)));
}

void BaseToolIcon::DrawBasicNeedle(RGBColor color)
{
    // Drawn along x, with its point at −1.
    const QTransform place = QTransform().rotate(45) * Scaled(Set(8, 13) * sqrt2);
    // The factor sqrt2 cancels the 45 degree turn: in a small icon the point at −1 ends up 8 left
    // of and 8 below the center.
    const auto line = [&](QPointF from, QPointF to) { Stroke(place.map(Polyline({from, to}))); };
    SetPen(kIconPen);
    StrokeFill(place.map(Box({-0.5, -0.15, 0.9, 0.3})));
    SetPenColor(kGrayRGB);
    line({-0.4, 0}, {0.3, 0});
    SetPenColor(kBlackRGB);
    StrokeFill(place.map(Box({0.65, -0.2, 0.2, 0.4})), ForIcons(color));
    for (int pass = 0; pass < 2; ++pass) { // the second pass makes thin lines darker
        line({-1, 0}, {-0.5, 0});
        line({0.4, -0.28}, {0.4, 0.28});
        line({0.4, 0}, {0.65, 0});
    }
}

void BaseToolIcon::DrawBasicMagicWand(RGBColor color)
{
    const TGPoint sparkle = At({-4, -5}, {4, 5});
    const double radius = Set(3, 4);
    FernColor yellow = KFernYellow();
    yellow.SetSaturation(gIconColorSaturation);
    Fill(Circle(sparkle, radius), yellow);
    SetPen(kFinePen);
    DrawCross(sparkle, radius);
    Crisp([&] {
        for (int angle = 0; angle < 360; angle += 90)
            Stroke(Ray(sparkle, angle, radius, radius + Set(1, 2)));
    });

    const auto piece = [&](double from, double to) {
        // Distances are counted along one axis and lengthened by sqrt2 for the diagonal. A piece
        // that ends at 3 ends 3 right of and 3 below the center, on the line through the sparkle.
        const QRectF along = TGRect(from * sqrt2, -Set(0.8, 1.2), to * sqrt2, Set(0.8, 1.2));
        return TranslateRotate(mCenter, -45).map(Box(along));
    };
    StrokeFill(piece(0, Set(3, 4)), ForIcons(color));
    SetStandardPenSizes();
    StrokeFill(piece(Set(3, 4), Set(6, 8)), kBlackRGB);
}

void BaseToolIcon::DrawBasicSectionLine()
{
    const double reach = Set(5, 7), letterSize = Set(6, 8);
    SetStdPenSize();
    // The pattern makes both ends alike. With reach 5 the line is 10 long and the dashes add up to
    // 9, so the last dash is again 1 long, like the first.
    StrokeDashed(Polyline({At(0, -reach), At(0, reach)}), {reach - 4, 2, 1, 2, 1, 2});
    for (const double y : {-reach, reach}) {
        DrawLine(At(0, y), At({-6, -8}, y));
        DrawArrow(At({-6, -8}, y), Set(2, 3), Set(2, 3), 180);
        // Lowering the baseline by a third of the letter size brings the capital's middle near the
        // arrow's height.
        DrawCenteredText(u"A"_qs, Lettering(letterSize), At({4, 6}, y - letterSize / 3));
    }
}

void BaseToolIcon::DrawBasicNibble()
{
    Fill(CreateNibblePath(Scaled({6, 9})), ForIcons({0, 187, 0}));
    Fill(Circle(At({1, 2}, {3, 4}), Set(1, 1.5)), kWhiteRGB);
}

void BaseToolIcon::DrawBasicDelete()
{
    Fill(CreateDeletePath(Scaled({6, 10})), ForIcons(kRedRGB));
}

void BaseToolIcon::DrawBasicMeasureIcon(bool dual)
{
    // x runs along the ruler's upper edge, y across the ruler.
    const QTransform upperEdge = QTransform::fromScale(1, -1) * TranslateRotate(At({-8, -11}, {-5, -7}), 45);
    const double length = Set(12, 18) * sqrt2, width = Set(4, 5) * sqrt2;
    const QPainterPath body = upperEdge.map(Box({0, 0, length, width}));
    Fill(body, kWhiteRGB);
    Clipped(body, [&] {
        // The body is already in icon coordinates, so the clip has to be set before this
        // transform. Clipped undoes the transform along with the clip.
        Context()->Concat(upperEdge);
        SetLineCap(Platform::PenCap::Butt);
        DrawHorizontalGradient({0, 0, length + 1, width}, ForIcons({251, 235, 152}),
                               ForIcons({215, 172, 91}));
    });
    SetPen(kFinePen);
    SetLineCap(Platform::PenCap::Round);
    Stroke(body);

    const TGPtr<TGDB> db = ActiveDrawingWindow();
    DrawRulerScale(upperEdge, length, width, CurrentUnitColor(db));
    // The half turn maps (0, 0) to (length, width), so the second scale sits on the opposite edge,
    // points inward and starts from the other end.
    if (dual)
        DrawRulerScale(TranslateRotate({length, width}, 180) * upperEdge, length, width,
                       CurrentOppositeUnitColor(db));
}

void BaseToolIcon::DrawRulerScale(const QTransform& edge, double length, double width, FernColor color)
{
    constexpr int kTicks = 5;
    // The length is divided into 7 steps: ticks stand at 1 to 5, and the filled mark covers 5.8 to
    // 6.3.
    const double step = length / (kTicks + 2);
    SetPen(kIconPen, ForIcons(color));
    for (int i = 1; i <= kTicks; ++i)
        Stroke(edge.map(Polyline({{i * step, 0}, {i * step, width / 3}})));
    StrokeFill(edge.map(Box({(kTicks + 0.8) * step, width / 6, step / 2, width / 5})), ForIcons(color));
}
