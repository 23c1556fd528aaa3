/*
 * Draws red or blue lines over the drawing and can pause, to make single steps of a flood visible.
 */
#include "TessagramPro/Tools/Flood/FloodDiagnostics.h"

#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "Tessagramdb/DB/TGProcedural.h"

namespace {

void DrawScreenLine(const FeedbackTarget& target, TGPoint from, TGPoint to, const Platform::Color& color)
{
    // Both colours come through here, so a change to the pen width of 2 affects them alike.
    QPainterPath line(from);
    line.lineTo(to);
    target.Paint(line, FeedbackPaint::Pen(color, 2));
}

} // namespace

void DrawScreenRedLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint from, TGPoint to)
{
    DrawScreenLine({db, env}, from, to, Platform::Color(1, 0, 0, 1));
}

void DrawScreenBlueLine(TGPtr<TGDB> db, TGStrokeworks* env, TGPoint from, TGPoint to)
{
    DrawScreenLine({db, env}, from, to, Platform::Color(0, 0, 1, 1));
}

void DelayFlood()
{
    Delay(0.5);
}
