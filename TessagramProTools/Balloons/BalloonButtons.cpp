/*
 * Builds the segmented buttons for a balloon's shape, colors, shadow, shading, line style and
 * leader. The public functions pass a list of tips and a painter to Face, which numbers the tips
 * from 0 and casts the number to the option's enum. The order of the tips is therefore bound to
 * the order of the enum values, and a tip inserted in the middle shifts those after it. Painting
 * happens later, when a segment's callback runs with its cell, and the painters place their
 * drawing around the cell's center.
 */
#include "TessagramProTools/Balloons/BalloonButtons.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Docks/DockLook.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramProTools/Balloons/BalloonThumbJob.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

namespace {

using DockLook::Rgb;

constexpr double kRadius = 8.5;
constexpr double kTint = 0.35;

/// Returns a segment for each tip. `paint` gets the segment and the center of its cell.
template <typename Segment, typename Paint>
SegmentedFace Face(const QStringList& tips, Paint paint, double width = ButtonFace::kSegmentWidth)
{
    std::vector<ButtonSegment> segments;
    // size() is read before push_back adds the segment, so the first tip gets 0. Each callback
    // holds its own copy of `paint`.
    for (const QString& tip : tips)
        segments.push_back(
            {tip, {}, [paint, segment = Segment(segments.size())](FernQuartzEnv env, const QRectF& cell) {
                 // Gives every cell the same starting pen, whatever width a painter sets
                 // afterwards.
                 env.SetStdPenSize();
                 paint(env, segment, TGPoint(cell.center()));
             }});
    return ButtonFace(segments, width);
}

TGRect Square(TGPoint centre, double radius = kRadius)
{
    // The radius is half a side, so the default gives a square of 17.
    return {centre, radius, radius};
}

void FrameCircle(FernQuartzEnv env, TGPoint centre, double radius)
{
    env.AddEllipseInRect(Square(centre, radius));
    env.Stroke();
}

void PaintShape(FernQuartzEnv env, aBalloonStyle style, TGPoint centre)
{
    constexpr double kLargerRadius = 9.5, kDigitSize = 13, kTolerance = 0.02;
    // Text without a ball has no outline to draw, so a digit stands for it.
    if (style == kNoBall)
        return DrawCentredText(env, u"1"_qs, {Platform::Font::Message(kDigitSize), env.TextColor()}, centre);
    BaseBalloon ball;
    ball.BalloonStyle = style;
    // The boxes come from the thumbnail code, so the icon has the proportions used there.
    const BalloonBody::Boxes boxes = BalloonThumbJob(ball).BoxesIn(Square(centre, kLargerRadius));
    const TGObject shape = BalloonShape(style, boxes.inner, boxes.innerCorner);
    TGPolygonRef outline = BuildObjectPoly(&shape, kTolerance).Copy();
    // Centers the outline by its own bounds, wherever the inner box lies. The polygon is a copy,
    // so it can be moved freely.
    outline.Offset(centre - outline.Bounds().MidPt());
    env.AddPath(outline.CreateOutline());
    env.Stroke();
}

void PaintColorStyle(FernQuartzEnv env, aBallColorStyle style, TGPoint centre)
{
    env.SetFillColor(DockLook::kBlue, kTint);
    env.PaintOval(Square(centre));
    // kDoubleBall meets both conditions and gets rings of radius 8.5 and 5.5. kFilledBall meets
    // neither and stays a plain tint.
    if (style == kOutlinedBall || style == kDoubleBall)
        FrameCircle(env, centre, kRadius);
    if (style == kBallOnFill || style == kDoubleBall)
        FrameCircle(env, centre, kRadius - 3);
}

void PaintShadow(FernQuartzEnv env, aBallShadow shadow, TGPoint centre)
{
    constexpr double kSmallRadius = 7;
    constexpr TGPoint kOffset(3, 3);
    if (shadow != kNoBallShadow) {
        // Shifts the ball by half the offset, so that ball and shadow together are centered: the
        // ball moves by −1.5 and the shadow lies at +1.5 on both axes.
        centre -= kOffset / 2;
        QPainterPath ball, behind;
        ball.addEllipse(Square(centre, kSmallRadius));
        behind.addEllipse(Square(centre + kOffset, kSmallRadius));
        env.SetFillColor(env.TextColor(), shadow == kSoftBallShadow ? kTint : 1);
        // The ball is only framed, so a whole shadow would show through it.
        env.AddPath(behind.subtracted(ball));
        env.Fill();
    }
    FrameCircle(env, centre, kSmallRadius);
}

// Takes the balloon by value, so the changes for the sample don't reach the caller's balloon.
void PaintShading(FernQuartzEnv env, BaseBalloon ball, aBallShading shading, TGPoint centre)
{
    // Shading can't be seen on white.
    if (ball.FillColor == kWhiteRGB && shading != kFlatShading)
        ball.FillColor = kLtGrayRGB;
    // SetaBallAttr fills only if HasShape() holds, so the copy needs a style with a shape,
    // whatever the user has chosen.
    ball.BalloonStyle = kSquareBall;
    ball.BallShading = shading;
    TGObject swatch = BalloonShape(kSquareBall, Square(centre), 0);
    ball.SetaBallAttr(false, false, true, swatch);
    // NSDrawItem gets no environment, so the context must be made current first. The frame is
    // drawn last to lie on top of the fill.
    const StCurrentContext current(env.Context());
    NSDrawItem(swatch);
    env.FrameRect(Square(centre));
}

void PaintLeader(FernQuartzEnv env, size_t segment, TGPoint centre)
{
    constexpr double kDotRadius = 3.5;
    // Relative to the center of the dot
    static const std::vector<TGPoint> kLeaders[] = {
        {}, {{-2.8, 2.1}, {-13, 10}}, {{-3.5, 0}, {-9, 0}, {-13, 10}}, {{0, 3.5}, {0, 8}, {-13, 11}}};
    // Without a leader the dot sits in the middle; otherwise it moves aside to make room for the
    // line.
    const TGPoint dot = kLeaders[segment].empty() ? centre : centre + TGPoint(5, -4.5);
    FrameCircle(env, dot, kDotRadius);
    const std::vector<TGPoint>& leader = kLeaders[segment];
    // Joins neighboring points, so three points give two legs and an empty list none. Leaders
    // begin on the dot's edge: (−2.8, 2.1) is 3.5 from its center.
    for (size_t leg = 1; leg < leader.size(); ++leg)
        env.DrawLine(dot + leader[leg - 1], dot + leader[leg]);
}

QStringList LineStyleNames()
{
    // PaintLineStyle indexes this list with aBallLineStyle. The English names are also the keys
    // for the translation.
    QStringList names{"Normal", "Text Border", "Outline", "Border"};
    std::ranges::transform(names, names.begin(), GetTessagramProLocalizedNSString);
    return names;
}

void PaintLineStyle(FernQuartzEnv env, aBallLineStyle style, TGPoint centre)
{
    // The sample is 32 wide, and so fits the segments of 48 that BalloonLineStyleBtn asks for.
    constexpr double kLabelSize = 8, kHalfWidth = 16;
    DrawCentredText(env, LineStyleNames()[style], {Platform::Font::Message(kLabelSize), env.TextColor()},
                    centre + TGPoint(0, 7));
    const TGPoint at = centre - TGPoint(0, 5.5);
    if (style == kNormalBallLine) {
        env.DrawHorzLine(at - TGPoint(kHalfWidth, 0), 2 * kHalfWidth);
    } else if (style == kTextBorderBallLine) {
        env.FrameRoundRect(TGRect(at, 8, 4), 5);
        env.SetFillColor(env.TextColor(), kTint);
        env.PaintRect(TGRect(at, 3, 1.5));
    } else {
        env.SetLineWidth(style == kOutlineBallLine ? 2 : 3);
        env.SetPenColor(style == kOutlineBallLine ? Rgb(0, 151, 0) : Rgb(255, 154, 0));
        env.FrameRect(TGRect(at, kHalfWidth, 4));
    }
}

} // namespace

SegmentedFace BalloonShapeBtn()
{
    return Face<aBalloonStyle>({"Text Only", "Circle", "Ellipse", "Square", "Rectangle", "Capsule",
                                "Soft Rectangle", "Diamond", "Wide Diamond", "Triangle Up", "Triangle Right",
                                "Triangle Left", "Triangle Down", "Hexagon"},
                               PaintShape);
}

SegmentedFace BalloonColorStyleBtn()
{
    return Face<aBallColorStyle>({"Fill Only", "Outline", "Outline Within the Fill", "Double Outline"},
                                 PaintColorStyle);
}

SegmentedFace BalloonShadowBtn()
{
    return Face<aBallShadow>({"No Shadow", "Hard Shadow", "Soft Shadow"}, PaintShadow);
}

SegmentedFace BallShadeBtn(const BaseBalloon& ball)
{
    // Captures the balloon by reference, so it must outlive the face. In return, the samples use
    // the fill color it has at the time of painting.
    return Face<aBallShading>({"Flat", "Light Shading", "Medium Shading", "Strong Shading", "Round Shading"},
                              [&ball](FernQuartzEnv env, aBallShading shading, TGPoint at) {
                                  PaintShading(env, ball, shading, at);
                              });
}

SegmentedFace BalloonLineStyleBtn()
{
    constexpr double kWidth = 48;
    return Face<aBallLineStyle>(LineStyleNames(), PaintLineStyle, kWidth);
}

SegmentedFace BalloonLeaderBtn()
{
    return Face<size_t>({"No Leader", "Straight Leader", "Horizontal Shoulder", "Vertical Shoulder"},
                        PaintLeader);
}

SegmentBinding LeaderSegments(aLeaderType& type)
{
    // Must list the types in the order of the tips in BalloonLeaderBtn and of kLeaders: segment 2
    // is the horizontal shoulder in all three.
    return Values(type, {kNoLeader, kStraightLeader, kHorizontalShoulder, kVerticalShoulder});
}
