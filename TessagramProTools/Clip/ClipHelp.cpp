/*
 * Draws the help pictures for cutting, combining and overlapping shapes. The sample rectangles are
 * relative to the center of a half, so the same constants give the numbered outlines on the left
 * and the result on the right. The result is computed with the area operations of QPainterPath.
 */
#include "TessagramProTools/Clip/ClipHelp.h"

#include "TessagramPro/Dialogs/HelpPicture.h"
#include "TessagramPro/Docks/DockLook.h"

namespace {

constexpr TGPoint kBefore{110, 95}, kAfter{330, 95}; ///< centers of the left and right half

QPainterPath Box(const TGRect& box, TGPoint middle)
{
    QPainterPath path;
    path.addRect(
        TGRect(box.left + middle.h, box.top + middle.v, box.right + middle.h, box.bottom + middle.v));
    return path;
}

/// Draws shapes, given relative to kBefore, and numbers a click on the outline of each.
void DrawShapes(HelpPicture& picture, const std::vector<TGRect>& shapes)
{
    picture.Env().SetPenColor(Platform::Colors::Black);
    for (const TGRect& shape : shapes) {
        picture.Env().AddPath(Box(shape, kBefore));
        picture.Env().Stroke();
    }
    // Clicks are numbered from 1 in the order of the list, so the shape to press first must be
    // listed first.
    int step = 0;
    for (const TGRect& shape : shapes)
        picture.Click(kBefore + shape.BottomMid(), ++step);
}

void DrawResult(HelpPicture& picture, const QPainterPath& result)
{
    picture.Env().SetPenColor(DockLook::kBlue);
    picture.Env().SetFillColor(DockLook::kBlue, 0.2);
    picture.Env().AddPath(result);
    picture.Env().StrokeFill();
}

constexpr TGRect kFirst{-70, -60, 20, 15}, kSecond{-20, -25, 70, 60};

} // namespace

void DrawClipHelp(HelpPicture& picture)
{
    DrawShapes(picture, {kFirst, kSecond});
    // The overlap, from 310 to 350 across and 70 to 110 down, is missing from the second shape's
    // corner.
    DrawResult(picture, Box(kSecond, kAfter).subtracted(Box(kFirst, kAfter)));
    picture.Env().SetPenColor(Platform::Colors::Black);
    picture.Env().AddPath(Box(kFirst, kAfter));
    // The cutting shape stays, so its outline is added to the result.
    picture.Env().Stroke();
}

void DrawCombineHelp(HelpPicture& picture)
{
    constexpr TGRect kThird{-80, -10, -40, 60};
    DrawShapes(picture, {kFirst, kSecond, kThird});
    DrawResult(picture, Box(kFirst, kAfter).united(Box(kSecond, kAfter)).united(Box(kThird, kAfter)));
}

void DrawOverlapHelp(HelpPicture& picture)
{
    DrawShapes(picture, {kFirst, kSecond});
    DrawResult(picture, Box(kFirst, kAfter).intersected(Box(kSecond, kAfter)));
}
