/*
 * Draws a balloon in miniature from the shapes that BalloonBody builds. DrawThumb centres a square
 * in the rectangle, has BoxesIn fit the inner and outer boxes to it, and passes the bounds of the
 * resulting body to GetSampleLeader, so that the leader ends at the shape that is drawn. Between
 * calls, only the balloon's settings are kept.
 */
#include "TessagramProTools/Balloons/BalloonThumbJob.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"

BalloonBody::Boxes BalloonThumbJob::BoxesIn(const TGRect& square) const
{
    // Wide shapes keep the width of the square and lose a fifth of its height at the top and at
    // the bottom: 20 by 20 becomes 20 by 12.
    TGRect outer = square;
    if (mBall.BalloonStyle == kSquareBall)
        outer.Inset(1);
    else if (mBall.UsesRectObjRect() || mBall.UsesWideDiamondObjRect())
        outer.Inset(0, square.Height() / 5);

    TGRect inner = outer;
    if (mBall.HasTwoBalls())
        inner.Inset(mBall.UsesTriangleObjRadius() ? 3 : 2);
    constexpr double kCorner = 4, kInnerCorner = 1;
    return {inner, outer, mBall.HasTwoBalls() ? kInnerCorner : kCorner, kCorner};
}

TGObject BalloonThumbJob::GetSampleLeader(TGPoint centre, const TGRect& bounds) const
{
    constexpr double kTipBelowCentre = 20, kPen = 0.5;
    // The elbow is derived from this end, a quarter of the width to its left or a quarter of the
    // height below it.
    const TGPoint end = centre - ShoulderToCentre(mBall, bounds, true, true);
    std::vector<TGPoint> points{{bounds.left, centre.v + kTipBelowCentre}};
    if (mBall.LeaderType == kHorizontalShoulder)
        points.push_back(end - TGPoint(bounds.Width() / 4, 0));
    else if (mBall.LeaderType == kVerticalShoulder)
        points.push_back(end + TGPoint(0, bounds.Height() / 4));
    points.push_back(end);

    // Two points have no bend to smooth.
    TGObject leader = LeaderThrough(points, mBall.SmoothLeader && points.size() > 2);
    leader.SetLineWidth(kPen);
    // At this size, only an arrowhead would be visible.
    RemoveArrows(leader);
    return leader;
}

void BalloonThumbJob::DrawThumb(FernQuartzEnv env, bool withLetter, const TGRect& rect) const
{
    constexpr double kLetterSize = 6;
    const StCurrentContext current(env.Context());
    const TGPoint centre = rect.MidPt();
    const TGRect square(centre, rect.Height() / 2, rect.Height() / 2);
    const BalloonBody body(mBall, BoxesIn(square), BalloonBody::thumbnail);

    // The leader comes first because the shapes are painted over it, from back to front.
    if (mBall.LeaderType != kNoLeader)
        NSDrawItem(GetSampleLeader(centre, mBall.HasShape() ? body.Bounds() : square));
    for (const TGObject& part : {body.shadow, body.outer, body.shape, body.divider})
        if (part.NotEmptyObject())
            NSDrawItem(part);
    if (withLetter)
        DrawCentredText(env, u"T"_qs,
                        {Platform::Font::Message(kLetterSize), FernColor(mBall.PenColor).GetNSColor()},
                        centre);
}
