// The icons of electrical symbols.

#include "TessagramDoorsWindows/Symbols/DWIcon.h"

#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramPro/Icons/IconShapes.h"

using namespace IconShapes;

void DWIcon::DrawPanelTl()
{
    TGRect panel = Placed(Center(), {14, 20}, {10, 16});
    SetStdPenSize();
    FrameRect(panel);
    SetFinePenSize();
    // Shades the half above the diagonal from top left to bottom right; the line below adds the
    // other diagonal.
    StrokeFill(Polygon({panel.TopLeft(), panel.BottomRight(), panel.TopRight()}), kLtGrayRGB);
    DrawLine(panel.BottomLeft(), panel.TopRight());
    panel.Inset(Set(2, 3));
    // Drawn last, smaller, so that it covers the middle and leaves the shading and diagonals
    // visible as a frame.
    StrokeFill(Box(panel));
}

void DWIcon::DrawArmorCableTl()
{
    SetFinePenSize();
    Stroke(CreateArmorCablePath(Scaled({3, 5})));
}

// On a wall

void DWIcon::DrawReceptacleTl()
{
    // Also sets the standard black pen for the strokes that follow, here and in the other wall
    // symbols.
    DrawWall(Set(6, 9));
    Stroke(PlacedCircle(Center(), {8, 10}));
    for (const double x : {-2, 2})
        DrawLine(At(x, {-5, -8}), At(x, {5, 8}));
}

void DWIcon::DrawSwitchTl()
{
    DrawWall(Set(6, 9));
    Stroke(CreateSwitchPath(Scaled({6, 10})));
}

void DWIcon::DrawTelephoneJackTl()
{
    DrawWall(Set(6, 9));
    AddPath(Polygon({At(0, {5, 8}), At({-4, -6}, {-3, -4}), At({4, 6}, {-3, -4})}));
    StrokeFill();
}

void DWIcon::DrawJunctBoxTl()
{
    DrawWall(Set(6, 9));
    // The hexagon is built around the origin, so that it turns about its own center before it
    // moves into place.
    Stroke(TranslateRotate(Center(), 90).map(Hexagon({}, {4, 6})));
    DrawGraySquare(Center());
}

void DWIcon::DrawGFITool()
{
    DrawLabel(u"GFI"_qs, Set(12, 18), 2);
}

// On the ceiling

void DWIcon::DrawLightFixTl()
{
    SetPen(kStdPen);
    for (const double angle : {0, 90})
        Stroke(Ray(Center(), angle, -Set(7, 10), Set(7, 10)));
    // Filled after the cross, so that the lines show only outside the circle.
    StrokeFill(PlacedCircle(Center(), {8, 10}));
}

void DWIcon::DrawSmokeDetTl()
{
    SetStdPenSize();
    Stroke(PlacedCircle(At(0, {0, -1}), {14, 20}));
    DrawLabel(u"S"_qs, Set(12, 18), 2);
}

void DWIcon::DrawExhaustFanTl()
{
    const double side = Set(12, 18);
    // Lies to the right of the origin, ready to be turned. For a side of 12 it is 4.8 long and
    // centered at 3, so it reaches from 0.6 to 5.4.
    const QPainterPath blade = Oval(Placed({side / 4, 0}, 0.4 * side, 0.2 * side));
    SetStdPenSize();
    FrameRect(Placed(Center(), side, side));
    // Four blades, at 45, 135, 225 and 315 degrees, point to the corners of the frame.
    for (int angle = 45; angle < 360; angle += 90)
        Stroke(TranslateRotate(Center(), angle).map(blade));
}

void DWIcon::DrawOccupSensorTl()
{
    SetPen(kStdPen);
    StrokeFill(Box(Placed(Center(), {16, 24}, {10, 15})), kBlackRGB);
    DrawLabel(GetLocalizedNSString(u"OS"_qs), Set(8, 12), 3, KFernWhite());
}
