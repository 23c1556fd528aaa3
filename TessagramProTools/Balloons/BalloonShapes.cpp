/*
 * Turns a balloon's settings and its computed boxes into drawing objects: the shape, an outer
 * shape, a hard shadow and a dividing line, as well as the leader. BalloonBody builds these parts
 * in order, since the shadow and the divider depend on the shapes before them. Parts that a
 * balloon lacks stay empty objects, which AppendNonEmpty leaves out. The same code serves
 * thumbnails, with thin attributes and a smaller shadow offset.
 */
#include "TessagramProTools/Balloons/BalloonShapes.h"

#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Tools/Polygons/RegularPolygon.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"

namespace {

using T = TGObjectType;

TGObject InBox(T kind, const TGRect& box)
{
    TGObject object(kind);
    object.SetDataRect(box);
    return object;
}

TGObject GetRRectangleObj(const TGRect& box, double corner)
{
    TGObject object(T::rrect);
    object.SetUnRtRect(box);
    object.SetOvalRad(corner);
    return object;
}

TGObject GetDiamondObj(TGPoint centre, double radius)
{
    // Half the side of a square whose half diagonal is the radius. With radius 10 it is 7.07, and
    // after the turn by 45 degrees the tips are 10 from the center.
    const double half = radius / std::numbers::sqrt2;
    TGObject square = InBox(T::rect, {centre, half, half});
    RotateTheObj(nullptr, &square, 45, centre);
    return square;
}

TGObject GetWideDiamondObj(const TGRect& box)
{
    // The corners must follow each other around the outline, or the sides would cross.
    return ClosedPolygon({box.TopMid(), box.MidRight(), box.BottomMid(), box.MidLeft()});
}

/// `turn` is clockwise, from a triangle with its apex on the right.
TGObject GetTriangleObj(TGPoint centre, double radius, double turn)
{
    TGObject triangle = RegularPolygon(3, true, 2 * radius).GetObj(centre);
    RotateTheObj(nullptr, &triangle, turn, centre);
    return triangle;
}

TGObject ShadowCopy(const TGObject& shape, double offset)
{
    TGObject shadow = shape.Copy();
    shadow.Offset(nullptr, {offset, offset});
    // The copy brings along the look of the balloon, so gradient, fill and pen are all replaced to
    // leave a plain black silhouette.
    shadow.SetGradient(nullptr);
    shadow.SetFillPattern(kBlackPat());
    shadow.SetFillColor(kBlackColor());
    shadow.SetPenPattern(kNonePat());
    return shadow;
}

} // namespace

TGObject BalloonShape(aBalloonStyle style, const TGRect& box, double softCorner)
{
    const TGPoint centre = box.MidPt();
    // Diamonds, triangles and hexagons take their size from the height alone. The width of the box
    // affects just their center.
    const double radius = box.Height() / 2;
    // clang-format off
    switch (style) {
    case kNoBall:            break;
    case kCircleBall:
    case kEllipseBall:       return InBox(T::oval, box);
    case kSquareBall:
    case kRectangleBall:     return InBox(T::rect, box);
    case kCapsuleBall:       return GetRRectangleObj(box, box.Height());
    case kSoftRectangleBall: return GetRRectangleObj(box, softCorner);
    case kDiamondBall:       return GetDiamondObj(centre, radius);
    case kWideDiamondBall:   return GetWideDiamondObj(box);
    case kTriangleUpBall:    return GetTriangleObj(centre, radius, -90);
    case kTriangleRightBall: return GetTriangleObj(centre, radius, 0);
    case kTriangleLeftBall:  return GetTriangleObj(centre, radius, 180);
    case kTriangleDownBall:  return GetTriangleObj(centre, radius, 90);
    case kHexagonBall:       return RegularPolygon(6, true, 2 * radius).GetObj(centre);
    }
    // clang-format on
    return {};
}

BalloonBody::BalloonBody(const BaseBalloon& ball, const Boxes& boxes, Scale scale)
{
    if (!ball.HasShape())
        return;
    shape = BalloonShape(ball.BalloonStyle, boxes.inner, boxes.innerCorner);
    ball.SetBallAttr(shape, scale == thumbnail);
    if (ball.HasTwoBalls()) {
        outer = BalloonShape(ball.BalloonStyle, boxes.outer, boxes.outerCorner);
        ball.SetBall2Attr(outer, scale == thumbnail);
    }

    constexpr double kShadowAlpha = 0.5, kShadowBlur = 5;
    const double offset = scale == thumbnail ? 2 : 4;
    // A reference, so that the soft shadow is set on the member itself and not on a copy. With two
    // shapes the outer one casts the shadow, as it would cover that of the inner one.
    TGObject& outermost = ball.HasTwoBalls() ? outer : shape;
    // The hard shadow is an object of its own, while the soft one is an attribute of the shape.
    // Their vertical offsets have opposite signs.
    if (ball.BallShadow == kHardBallShadow)
        shadow = ShadowCopy(outermost, offset);
    else if (ball.BallShadow == kSoftBallShadow)
        outermost.SetShadow(TGSharedResource<TGShadow>(
            TGShadow(kShadowAlpha, {offset, -offset}, kShadowBlur, kBlackColor())));

    if (ball.HasALine()) {
        divider = TGObject(T::line);
        ball.SetLineAttr(divider);
        divider.SetLinePts(Bounds().MidLeft(), Bounds().MidRight());
    }
}

TGPoint ShoulderToCentre(const BaseBalloon& ball, const TGRect& bounds, bool right, bool up)
{
    // The center of a triangle is two thirds of its size away from its apex, and one third from the opposite
    // side.
    const auto share = [&](aBalloonStyle apexTouches) {
        if (!ball.UsesTriangleObjRadius())
            return 0.5;
        // With a width of 30, a leader going right is 20 from the center if it meets the apex of
        // kTriangleLeftBall, and 10 at the flat side of kTriangleRightBall. A triangle pointing up
        // or down also gives 10: level with its center it is two thirds as wide as its base, so
        // the slanted side is a third of the base away.
        return ball.BalloonStyle == apexTouches ? 2.0 / 3 : 1.0 / 3;
    };
    // A leader going right meets the left side of the balloon, hence the test for the triangle
    // whose apex is there. Likewise, one going up meets the bottom.
    if (ball.LeaderType == kHorizontalShoulder)
        return {bounds.Width() * (right ? share(kTriangleLeftBall) : -share(kTriangleRightBall)), 0};
    if (ball.LeaderType == kVerticalShoulder)
        return {0, bounds.Height() * (up ? -share(kTriangleDownBall) : share(kTriangleUpBall))};
    return {};
}

TGObject LeaderThrough(const std::vector<TGPoint>& points, bool smooth)
{
    TGObject leader(smooth ? T::smooth : T::poly);
    SetLeaderAttr(leader);
    leader.SetPolygonRef(TGPolygonRef(points));
    return leader;
}

void AppendNonEmpty(const TGObject& object, TGObjectList list)
{
    // Appends a copy, so the caller keeps its own object.
    if (object.NotEmptyObject())
        SelectAppendObj(object.Copy(), list);
}
