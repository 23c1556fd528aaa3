/*
 * Draws the help picture for trimming a T of two walls, untidy on the left and finished on the
 * right. DrawFaces and DrawSides are called for both halves, and the numbers passed to them make
 * the difference.
 */
#include "TessagramProTools/WallTrim/WallTrimHelp.h"

#include "TessagramPro/Dialogs/HelpPicture.h"
#include "TessagramPro/Docks/DockLook.h"

namespace {

constexpr double kBefore = 110, kAfter = 330; ///< centers of the left and right half
constexpr double kMiddle = 80, kHalfWall = 12, kReach = 80;

// The far face is whole. The near one is open by `opening` to either side of the middle; with 0
// its parts touch.
void DrawFaces(HelpPicture& picture, double middle, double opening)
{
    const double far = kMiddle - kHalfWall, near = kMiddle + kHalfWall;
    picture.Env().DrawLine({middle - kReach, far}, {middle + kReach, far});
    picture.Env().DrawLine({middle - kReach, near}, {middle - opening, near});
    picture.Env().DrawLine({middle + opening, near}, {middle + kReach, near});
}

void DrawSides(HelpPicture& picture, double middle, double left, double right)
{
    picture.Env().DrawLine({middle - kHalfWall, left}, {middle - kHalfWall, kMiddle + kReach});
    picture.Env().DrawLine({middle + kHalfWall, right}, {middle + kHalfWall, kMiddle + kReach});
}

} // namespace

void DrawWallTrimHelp(HelpPicture& picture)
{
    constexpr double kFrame = 30;
    picture.Env().SetPenColor(Platform::Colors::Black);
    DrawFaces(picture, kBefore, 0);
    // The near face is at 92, so the left side overshoots it to 76 and the right one stops short
    // at 102.
    DrawSides(picture, kBefore, kMiddle - 4, kMiddle + 22);
    const TGRect frame(TGPoint(kBefore, kMiddle + 4), kFrame, kFrame);
    picture.Guide(frame.TopLeft(), frame.TopRight());
    picture.Guide(frame.TopRight(), frame.BottomRight());
    picture.Guide(frame.BottomRight(), frame.BottomLeft());
    picture.Guide(frame.BottomLeft(), frame.TopLeft());
    picture.Click(frame.TopLeft(), 1);
    picture.Click(frame.BottomRight(), 2);

    picture.Env().SetPenColor(DockLook::kBlue);
    // The gap from 318 to 342 is exactly as wide as the wall.
    DrawFaces(picture, kAfter, kHalfWall);
    DrawSides(picture, kAfter, kMiddle + kHalfWall, kMiddle + kHalfWall);
}
