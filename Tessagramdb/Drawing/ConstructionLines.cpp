/*
 * Strokes simple shapes, either through a temporary construction line or directly with the current
 * pen.
 */
#include "Tessagramdb/Drawing/ConstructionLines.h"

#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"

void DrawConstructionLine(TGStrokeworks* env, const TGLine& line, double zoom)
{
    // An alpha of 1 makes the line opaque, even if the guide line color is translucent.
    TGConstructionLine(line, 1, TGUserDefaults::GuidelineColor().WithAlpha(1)).Draw(env, zoom);
}

void DrawConstructionLine(TGStrokeworks* env, const TGPoint& from, const TGPoint& to, double zoom)
{
    DrawConstructionLine(env, TGLine(from, to), zoom);
}

void DrwLine(TGStrokeworks* env, TGPoint from, TGPoint to)
{
    env->StrokeLine(from, to);
}

void FrameFRect(TGStrokeworks* env, TGRect rect)
{
    rect.Rectify();
    env->StrokeRect(rect);
}

void FrameFOval(TGStrokeworks* env, TGRect rect)
{
    rect.Rectify();
    env->StrokeOval(rect);
}

void RectToArray(TGRect rect, TGPoint* corners)
{
    // GetPt() counts the corners from 1, and the array must have room for four points.
    for (int i = 0; i < 4; ++i)
        corners[i] = rect.GetPt(i + 1);
}
