/*
 * Draws the pictures that explain the trim tools in their help. The left half shows the objects
 * before and the numbers of the clicks, the right half shows the result. Both halves use the same
 * offsets from their centers, so a change on one side usually needs the same change on the other.
 */
#include "TessagramProTools/Trim/TrimHelp.h"

#include "TessagramPro/Dialogs/HelpPicture.h"
#include "TessagramPro/Docks/DockLook.h"

namespace {

constexpr double kBefore = 110, kAfter = 330; ///< centers of the left and right half
// `kMiddle` lies halfway between the other two: (25 + 165) / 2 = 95.
constexpr double kTop = 25, kBottom = 165, kMiddle = 95;

void DrawEdge(HelpPicture& picture, double h)
{
    picture.Env().SetPenColor(Platform::Colors::Black);
    picture.Env().SetBoldPenSize();
    picture.Env().DrawLine({h, kTop}, {h, kBottom});
    // The thin pen is restored for the lines that follow. The color is not, so DrawLine sets its
    // own.
    picture.Env().SetStdPenSize();
}

void DrawLine(HelpPicture& picture, TGPoint from, TGPoint to, HelpPicture::Role role)
{
    picture.Env().SetPenColor(role == HelpPicture::original ? Platform::Colors::Black : DockLook::kBlue);
    picture.Env().DrawLine(from, to);
}

} // namespace

void DrawTrimHelp(HelpPicture& picture)
{
    DrawEdge(picture, kBefore + 30);
    // This line runs from 40 to 180 and crosses the edge at 140. On the right it ends at 360,
    // exactly on the edge.
    DrawLine(picture, {kBefore - 70, kMiddle}, {kBefore + 70, kMiddle}, HelpPicture::original);
    picture.Click({kBefore - 40, kMiddle}, 1);
    picture.Click({kBefore + 30, kMiddle + 35}, 2);
    DrawEdge(picture, kAfter + 30);
    DrawLine(picture, {kAfter - 70, kMiddle}, {kAfter + 30, kMiddle}, HelpPicture::result);
}

void DrawMultiTrimHelp(HelpPicture& picture)
{
    DrawEdge(picture, kBefore + 30);
    DrawEdge(picture, kAfter + 30);
    // The edge is at 30 from the center, so the lines that end at 70 and 55 are trimmed, and those
    // that end at 10 and -5 are extended.
    constexpr double kEnds[] = {70, 10, 55, -5};
    double v = kTop + 25;
    for (const double end : kEnds) {
        DrawLine(picture, {kBefore - 70, v}, {kBefore + end, v}, HelpPicture::original);
        DrawLine(picture, {kAfter - 70, v}, {kAfter + 30, v}, HelpPicture::result);
        v += 30;
    }
    // At 40 left of the center, the guide crosses all four lines, even the shortest, which spans
    // -70 to -5.
    picture.Guide({kBefore - 40, kTop + 8}, {kBefore - 40, kBottom - 8});
    picture.Click({kBefore + 30, kTop}, 1);
    picture.Click({kBefore - 40, kTop + 5}, 2);
}

void DrawInxPtsHelp(HelpPicture& picture)
{
    for (const double middle : {kBefore, kAfter}) {
        // Both lines have their midpoint at `kMiddle`, so they cross where the dot is painted.
        DrawLine(picture, {middle - 70, kBottom - 20}, {middle + 70, kTop + 20}, HelpPicture::original);
        DrawLine(picture, {middle - 70, kTop + 20}, {middle + 70, kBottom - 20}, HelpPicture::original);
    }
    picture.Click({kBefore - 42, kBottom - 50}, 1);
    picture.Click({kBefore + 42, kBottom - 50}, 2);
    picture.Env().SetFillColor(DockLook::kBlue);
    constexpr double kDot = 5;
    picture.Env().PaintOval(TGRect(TGPoint(kAfter, kMiddle), kDot, kDot));
}
