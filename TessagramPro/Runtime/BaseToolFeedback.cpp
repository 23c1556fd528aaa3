/*
 * Converts feedback from a tool's own plane to the drawing. Guide lines and balloons have their
 * points mapped here, while marks, frames and protractors get unmapped geometry together with
 * Plane(), which carries the mapping along. Both routes lead to MapPoint and MapObject, so a
 * subclass that overrides these changes its feedback too.
 */
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/DB/TGDB.h"

ToolPlane BaseTool::Plane() const
{
    // The callbacks hold `this`, so a plane must not outlive the tool that returned it.
    return {[this](TGPoint& point) { MapPoint(point); }, [this](TGObject& object) { MapObject(object); }};
}

void BaseTool::DrawAGuideline(TGStrokeworks* env, TGPoint a, TGPoint b) const
{
    MapPoint(a);
    MapPoint(b);
    DrawScreenGuideLine(env, {a, b});
}

void BaseTool::DrawPerpSnapAtA(bool draw, TGStrokeworks* env, const TGLine& line) const
{
    if (draw)
        DrawPerpSnapMark(env, line, Plane());
}

void BaseTool::DrawTangSnapAtA(bool draw, TGStrokeworks* env, const TGLine& line) const
{
    if (draw)
        DrawTangSnapMark(env, line, Plane());
}

void BaseTool::FrameObjectAsGuide(TGStrokeworks* env, const TGObject& object) const
{
    ::FrameObjectAsGuide(env, object, Plane());
}

void BaseTool::DrawProtractor(TGStrokeworks* env, TGPoint center, TGPoint arm, TGPoint pointer,
                              const TGObject& arc) const
{
    ::DrawProtractor(env, center, arm, pointer, arc, Plane());
}

void BaseTool::ShowAngleTipInfo(TGStrokeworks* env, TGPoint from, TGPoint at, double angle) const
{
    ShowTip(env, from, at, TurnToString(angle, mDB->EffectiveUnits()));
}

void BaseTool::ShowNumberTimesAngleTipInfo(TGStrokeworks* env, TGPoint from, TGPoint at, short count,
                                           double angle) const
{
    ShowTip(env, from, at, FernNum2String(count) + " x " + OpeningToString(angle, mDB->EffectiveUnits()));
}

void BaseTool::ShowTip(TGStrokeworks* env, TGPoint from, TGPoint at, const QString& text) const
{
    MapPoint(from);
    MapPoint(at);
    TipsSpec tip(text, at, kGrayTips);
    // Compared after mapping, so that the side fits what the user sees: with from.h = 10 and at.h
    // = 30, the balloon goes to the right. Equal values do not count as right.
    tip.SetShowOnRight(at.h > from.h);
    double width = 0;
    tip.DrawRoundedTipsOld(env, width);
}
