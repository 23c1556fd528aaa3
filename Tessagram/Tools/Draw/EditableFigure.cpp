/*
 * Draws the outline, handles and handle lines of a figure that a tool is editing. Widths and
 * handle sizes are given for the screen and divided by the zoom, so they look the same at each
 * scale.
 */
#include "Tessagram/Tools/Draw/EditableFigure.h"

#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

const TGColor& handleColor()
{
    static const TGColor color(Platform::Colors::DarkGray);
    return color;
}

void SetPen(TGStrokeworks* env, const TGColor& color, double width)
{
    env->SetStrokeColor(color.CurrentModeTGDBColor());
    // At zoom 4, a width of 1 becomes 0.25 in drawing units, which the zoom enlarges to 1 again.
    env->SetLineWidth(width / env->Zoom());
}

} // namespace

void DrawFigurePath(TGStrokeworks* env, const QPainterPath& path)
{
    SetPen(env, *kBlackColor(), 1);
    env->StrokePath(path);
}

void DrawHandlePath(TGStrokeworks* env, const QPainterPath& path, bool selected)
{
    env->SetFillColor(kWhiteColor()->CurrentModeTGDBColor());
    // Filled before it is outlined, since the fill would cover the inner half of the outline.
    env->FillPath(path);
    SetPen(env, handleColor(), selected ? 2 : 1);
    env->StrokePath(path);
}

void DrawHandleLine(TGStrokeworks* env, const TGPoint& from, const TGPoint& to)
{
    SetPen(env, handleColor(), 1);
    env->StrokeLine(from, to);
}

QPainterPath HandleSquare(const TGPoint& centre, double halfSide, double zoom)
{
    QPainterPath square;
    square.addRect(TGRect(centre, halfSide / zoom, halfSide / zoom));
    return square;
}
