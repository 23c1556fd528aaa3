/*
 * Draws the small diagrams that explain the corner tools, from fixed coordinates: the lines at the
 * start, guides, the result, and numbered clicks. Fillet and chamfer share their sides and clicks
 * and differ only in what joins the two cuts.
 */
#include "TessagramPro/Tools/Corners/CornerPictures.h"

#include "TessagramPro/Dialogs/HelpPicture.h"
#include "TessagramPro/Tools/Corners/OpenEnd.h"

namespace {

// The sides stop 60 before the corner, at (230, 140) and (290, 80); the results must start and end
// at these points.
constexpr TGPoint kCorner(290, 140);
constexpr double kCut = 60;

void CutCorner(HelpPicture& picture)
{
    picture.Line({130, kCorner.v}, kCorner - TGPoint(kCut, 0), HelpPicture::original);
    picture.Line({kCorner.h, 20}, kCorner - TGPoint(0, kCut), HelpPicture::original);
    picture.Guide(kCorner - TGPoint(kCut, 0), kCorner);
    picture.Guide(kCorner - TGPoint(0, kCut), kCorner);
}

void ClickBothSides(HelpPicture& picture)
{
    picture.Click({170, kCorner.v}, 1);
    picture.Click({kCorner.h, 45}, 2);
}

void Arc(HelpPicture& picture, TGPoint centre, TGPoint from, TGPoint to, bool counterclockwise)
{
    TGObject arc(TGObjectType::arc);
    SetArcAround(centre, from, to, counterclockwise, arc);
    picture.Object(arc, HelpPicture::result);
}

} // namespace

void PictureFillet(HelpPicture& picture)
{
    CutCorner(picture);
    // The centre (230, 80) is 60 from both cuts, so the arc touches each side where it stops.
    Arc(picture, kCorner - TGPoint(kCut, kCut), kCorner - TGPoint(kCut, 0), kCorner - TGPoint(0, kCut), true);
    ClickBothSides(picture);
}

void PictureChamfer(HelpPicture& picture)
{
    CutCorner(picture);
    picture.Line(kCorner - TGPoint(kCut, 0), kCorner - TGPoint(0, kCut), HelpPicture::result);
    ClickBothSides(picture);
}

void PictureExtensionArc(HelpPicture& picture)
{
    picture.Line({80, 150}, {220, 150}, HelpPicture::original);
    // The centre lies straight across from the end of the line, so the arc continues it without a
    // kink.
    Arc(picture, {220, 50}, {220, 150}, {320, 50}, true);
    picture.Click({195, 150}, 1);
    picture.Click({320, 50}, 2);
}

void PictureJoggle(HelpPicture& picture)
{
    picture.Line({80, 140}, {190, 140}, HelpPicture::original);
    // The arcs meet at (240, 90), on the line between their centres, so they touch there while
    // turning opposite ways.
    Arc(picture, {190, 90}, {190, 140}, {240, 90}, true);
    Arc(picture, {290, 90}, {240, 90}, {290, 40}, false);
    picture.Guide({290, 40}, {350, 40});
    picture.Click({165, 140}, 1);
    picture.Click({350, 40}, 2);
}

void PictureBisector(HelpPicture& picture)
{
    constexpr TGPoint kVertex(150, 150);
    picture.Line(kVertex, {330, 150}, HelpPicture::original);
    picture.Line(kVertex, {240, 20}, HelpPicture::original);
    // Halfway between the others: they are at about 0 and 55 degrees, this one at 27.5.
    picture.Line(kVertex, {300, 72}, HelpPicture::result);
    picture.Click({290, 150}, 1);
    picture.Click({219, 50}, 2);
}
