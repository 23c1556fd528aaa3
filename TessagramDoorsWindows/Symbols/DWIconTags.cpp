// The icons of tags, titles and indicators.

#include "TessagramDoorsWindows/Symbols/DWIcon.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Icons/IconShapes.h"

using namespace IconShapes;

namespace {

// The reach is the distance from the center to a corner, so the diamond is twice as wide and high.
QPainterPath Diamond(TGPoint center, TGPoint reach)
{
    return TranslateScale(center, reach.h, reach.v).map(Polygon({{-1, 0}, {0, -1}, {1, 0}, {0, 1}}));
}

} // namespace

void DWIcon::DrawLeader(TGPoint tip, TGPoint knee, TGPoint end)
{
    SetPen(kStdPen);
    Stroke(Polyline({tip, knee, end}));
    // The angle is taken from the knee to the tip, so the arrow points away from the tag.
    DrawArrow(tip, Set(2, 3), Set(2, 3), CalcAngle(knee, tip));
}

void DWIcon::DrawSlantedLeader(IconSize end)
{
    // The last stretch is level at y = 2, the height at which the callers center their tags.
    DrawLeader(At({-9, -13}, {-5, -9}), At(-2, 2), At(end, 2));
}

void DWIcon::DrawNewWorkTl()
{
    const TGPoint tag = At({4, 7}, 2);
    DrawSlantedLeader();
    Crisp([&] { StrokeFill(Box(Placed(tag, {6.5, 9.5}, {6.5, 9.5}))); });
    // The gray mark comes last in each tag, because fills drawn after it would hide it.
    DrawGraySquare(tag);
}

void DWIcon::DrawDemolitTl()
{
    const TGPoint tag = At({4, 7}, 2);
    DrawSlantedLeader();
    StrokeFill(Hexagon(tag, {4, 6}));
    DrawGraySquare(tag);
}

void DWIcon::DrawMillWorkTl()
{
    const TGPoint tag = At({6, 8}, 2);
    DrawSlantedLeader();
    SetFinePenSize();
    // The larger hexagon must come first, or its fill would cover the smaller one. The circles of
    // the edge detail follow the same order.
    StrokeFill(Hexagon(tag, {5, 7}));
    StrokeFill(Hexagon(tag, {4, 6}));
    DrawGraySquare(tag);
}

void DWIcon::DrawEdgeDetTl()
{
    const TGPoint tag = At({6, 8}, 2);
    DrawSlantedLeader();
    SetFinePenSize();
    StrokeFill(PlacedCircle(tag, {10, 14}));
    StrokeFill(PlacedCircle(tag, {8, 12}));
    DrawGraySquare(tag);
}

void DWIcon::DrawFinishBubbleTl()
{
    const TGPoint tag = At({5, 7}, 2);
    DrawLeader(At({-10, -14}, {-5, -9}), At(-3, 2), At(2, 2));
    StrokeFill(Oval(Placed(tag, {12, 20}, {8, 12})));
    DrawGraySquare(tag);
}

void DWIcon::DrawPartitionTl()
{
    const TGPoint tag = At({-5, -7}, 0);
    SetStdPenSize();
    // Starts at the center of the tag; the diamond filled next hides that part.
    DrawLine(tag, At({10, 15}, 0));
    StrokeFill(Diamond(tag, By({5, 7}, {5, 7})));
    DrawGraySquare(tag);
}

void DWIcon::DrawToiletAccyTl()
{
    const TGPoint tag = At({2, 3}, 2);
    // The knee is straight above the tip, so this leader rises vertically and then runs level to
    // the tag.
    DrawLeader(At({-9, -13}, {-5, -9}), At({-9, -13}, 2), tag);
    StrokeFill(Diamond(tag, By({7, 11}, {4, 5})));
    DrawGraySquare(tag);
}

void DWIcon::DrawRoomNameTl()
{
    const TGPoint corner = At({-4, -5}, -4);
    DrawLeader(At({-8, -11}, {-8, -10}), At({-8, -11}, {-1, 1}), At({-4, -6}, {-1, 1}));
    StrokeFill(Box(TGRect(corner, corner + By({11, 15}, {7, 10}))));
    // The first bar is inside the box and the second above it: with the first numbers, the box
    // ends at y = 3 and the second bar starts at 5.
    DrawGrayBar(At(-2, {-2, -1}), By({7, 9}, {3, 4}));
    DrawGrayBar(At(-2, {5, 8}), By({7, 9}, {2, 4}));
}

void DWIcon::DrawDetailTitleTl()
{
    SetStdPenSize();
    Stroke(PlacedCircle(At({-6, -8}, 0), {8, 12}));
    // Starts at the left edge of the circle: a center at -6 and a diameter of 8 give -10, and -8
    // and 12 give -14.
    DrawLine(At({-10, -14}, 0), At({9, 14}, 0));
    DrawGrayBar(At(0, 2), By({9, 13}, {3, 4}));
    DrawGrayBar(At(0, {-4, -5}), By({9, 13}, {2, 3}));
}

void DWIcon::DrawPlanTitleTl()
{
    SetBoldPenSize();
    // A butt cap ends the bold line exactly at its end point, so its left end is flush with the
    // gray bars.
    SetLineCap(Platform::PenCap::Butt);
    DrawLine(At({-8, -11}, -0.5), At({9, 12}, -0.5));
    DrawGrayBar(At({-8, -11}, 2), By({15, 21}, {3, 4}));
    DrawGrayBar(At({-8, -11}, {-5, -6}), By({15, 21}, {2, 3}));
}

void DWIcon::DrawDetailIndTl()
{
    // The leader crosses the circle to its far edge: 5 plus half of 6.5 is 8.25, and 9 plus half
    // of 9.5 is 13.75. The circle is not filled, so the line stays visible.
    DrawSlantedLeader({8.25, 13.75});
    Stroke(PlacedCircle(At({5, 9}, 2), {6.5, 9.5}));
}

void DWIcon::DrawElevatIndTl()
{
    SetPen(kStdPen);
    StrokeFill(Scaled({7, 10}).map(Polygon({{0, 1}, {-1, 0}, {0, -1}})), kBlackRGB);
    // Covers the inner part of the black triangle, so that just its point and edges show to the
    // left of the circle.
    StrokeFill(PlacedCircle(Center(), {9, 13}));
    DrawGraySquare(Center());
}
