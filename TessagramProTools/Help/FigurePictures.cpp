/*
 * Draws the pictures for tools that repeat a figure, in a row or around a center. Step and drag
 * are separate, so a picture can show a drag that covers one step, all of them, or more than the
 * copies fill.
 */
#include "TessagramProTools/Help/FigurePictures.h"

#include "TessagramPro/Geometry/PlanePoints.h"

void DrawRow(HelpPicture& picture, TGPoint step, int copies, TGPoint drag)
{
    constexpr TGPoint kStart(50, 135);
    picture.Figure(kStart, 0, HelpPicture::original);
    for (int number = 1; number <= copies; ++number)
        picture.Figure(kStart + step * number, 0, HelpPicture::result);
    picture.Guide(kStart, kStart + drag);
    // The marks begin at 2, as selecting the objects comes first and has no mark.
    picture.Click(kStart, 2);
    picture.Click(kStart + drag, 3);
}

void DrawFan(HelpPicture& picture, double step, int copies, double sweep)
{
    constexpr TGPoint kCentre(200, 160);
    constexpr double kRadius = 105, kFirstRay = 5;
    const auto onCircle = [&](double angle) { return RadialPt(kCentre, kFirstRay + angle, kRadius); };
    // Number 0 is the original, which sits on the first ray and is not rotated.
    for (int number = 0; number <= copies; ++number)
        picture.Figure(onCircle(step * number), step * number,
                       number == 0 ? HelpPicture::original : HelpPicture::result);
    picture.Guide(kCentre, onCircle(0));
    picture.Guide(kCentre, onCircle(sweep));
    picture.Angle(kCentre, kFirstRay, sweep);
    picture.Click(kCentre, 2);
    picture.Click(onCircle(0), 3);
    picture.Click(onCircle(sweep), 4);
}
