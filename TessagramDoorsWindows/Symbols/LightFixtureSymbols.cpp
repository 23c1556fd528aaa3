// Nothing in the program calls this.

#include "TessagramDoorsWindows/Symbols/ElectricalSettings.h"
#include "TessagramDoorsWindows/Symbols/SymbolParts.h"
#include "TessagramPro/Geometry/PlanePoints.h"

namespace {

using enum LightKind;

constexpr double kRadius = aLightFixRec::DefaultRadius();
constexpr double kReach = aLightFixRec::DefaultLgt();

// Gives the parts a coordinate system with the fixture's centre as origin. On a wall at v = 50 the
// centre is at 41, so the ray toward the wall ends at 48.
SymbolParts AboutCentre(TGPoint where, bool onWall, TGObjectList list)
{
    return {where - TGPoint(0, onWall ? kReach + aLightFixRec::DefaultPad() : 0), list};
}

// The rays start at the edge of the circle, not at its centre, so they run from 4 to 7.
void AppendRays(const SymbolParts& parts, std::initializer_list<double> angles)
{
    for (const double angle : angles)
        parts.Line(RadialPt({}, angle, kRadius), RadialPt({}, angle, kReach));
}

} // namespace

// The Append functions don't consult this. They shift a fixture of any kind if onWall is set.
bool aLightFixRec::CanPlaceOnWall() const
{
    return TheType == withArrow || TheType == withBar || TheType == exitSign || TheType == emergency;
}

void aLightFixRec::AppendLightFixCircle(TGPoint where, bool onWall, TGObjectList list) const
{
    const SymbolParts parts = AboutCentre(where, onWall, list);
    // An emergency light has a rectangular body instead, which AppendEmergencyLgt adds.
    if (TheType != emergency)
        parts.Circle(kRadius, SymbolParts::white);
    if (TheType == withDot || TheType == diagonal || TheType == horn)
        parts.Circle(1, SymbolParts::black);
}

void aLightFixRec::AppendLightFixtureLines(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    const SymbolParts parts = AboutCentre(where, onWall, list);
    // This depends on the order of LightKind: a kind inserted between plain and withDot would get
    // upright rays too. An exit sign and an emergency light get no rays.
    if (TheType >= plain && TheType <= withDot)
        AppendRays(parts, {180, 0, 90, 270});
    else if (TheType == diagonal || TheType == horn)
        AppendRays(parts, {45, 225, 135, 315});

    // Arrow and bar are on the ray toward the wall or, without a wall, on the right ray.
    const auto atRay = [onWall](double along, double aside) {
        return onWall ? TGPoint(aside, along) : TGPoint(along, aside);
    };
    const TGPoint tip = atRay(kReach, 0);
    // An exit sign has no rays, so on a wall it gets a bar and a stem from its centre to the bar.
    // If flipped, it gets neither.
    const bool hangsOnWall = TheType == exitSign && onWall && !flipped;
    // The two strokes of the arrowhead meet at the tip. On a wall they run from (3.25, 5.3) and
    // (-3.25, 5.3) to (0, 7).
    if (TheType == withArrow)
        for (const double aside : {3.25, -3.25})
            parts.Line(atRay(5.3, aside), tip);
    // The bar is as long as the circle is wide and lies across the ray: from (-4, 7) to (4, 7) on
    // a wall, and upright at h = 7 without one.
    if (TheType == withBar || hangsOnWall) {
        const TGPoint half = onWall ? TGPoint(kRadius, 0) : TGPoint(0, -kRadius);
        parts.Line(tip - half, tip + half);
    }
    if (hangsOnWall)
        parts.Line({}, tip);
}

void aLightFixRec::AppendHornLines(TGPoint where, bool onWall, TGObjectList list) const
{
    // The horn starts at the right edge of the circle. Its two sides are as long as kReach and
    // open at 60 degrees.
    constexpr TGPoint kApex{kRadius, 0};
    if (TheType == horn)
        AboutCentre(where, onWall, list)
            .Triangle(kApex, RadialPt(kApex, 30, kReach), RadialPt(kApex, -30, kReach), SymbolParts::white);
}

void aLightFixRec::AppendExitSign(TGPoint where, bool onWall, TGObjectList list) const
{
    // clang-format off
    constexpr TGPoint kLowerSector[] = {{-2.832, 2.832},
        {-1.264, 4.392}, {1.264, 4.392},  {2.832, 2.832},
        {2.832, 2.832},  {0, 0},          {0, 0},
        {0, 0},          {-2.832, 2.832}, {-2.832, 2.832}};
    // clang-format on
    if (TheType != exitSign)
        return;
    const SymbolParts parts = AboutCentre(where, onWall, list);
    // A negative distance gives the point opposite, so one line for each angle crosses the whole
    // circle.
    for (const double angle : {45, 135})
        parts.Line(RadialPt({}, angle, kReach), RadialPt({}, angle, -kReach));
    // The sector between the diagonals is drawn below the centre, then mirrored to the top. The
    // left and right sectors keep the white of the circle.
    for (const double side : {1, -1})
        parts.Curve(kLowerSector, SymbolParts::black, SymbolParts::finePen, {1, side});
}

void aLightFixRec::AppendEmergencyLgt(TGPoint where, bool onWall, TGObjectList list) const
{
    constexpr TGRect kBody{-6, 0, 6, 4};
    // clang-format off
    constexpr TGPoint kLeftHead[] = {{-4, 0},
        {-2.5, 0},  {-2, -0.5}, {-2, -2},
        {-2, -3.5}, {-2.5, -4}, {-4, -4},
        {-4, -4},   {-8, -4},   {-8, -4},
        {-8, -4},   {-8, 0},    {-8, 0},
        {-8, 0},    {-4, 0},    {-4, 0}};
    // clang-format on
    if (TheType != emergency)
        return;
    // The origin is the middle of the body's top edge, with the heads above it. On a wall it is
    // raised by 4 + 2 = 6, so AboutCentre, which allows for a ray, doesn't fit here.
    const SymbolParts parts(where - TGPoint(0, onWall ? kBody.bottom + DefaultPad() : 0), list);
    parts.Box(TGObjectType::rect, kBody, SymbolParts::white);
    for (const double side : {1, -1})
        parts.Curve(kLeftHead, SymbolParts::none, SymbolParts::toolPen, {side, 1});
}

void aLightFixRec::AppendLightFixtureText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const
{
    // The offsets count from `where` itself, not from the raised centre. HasText isn't checked
    // here, so the caller must do that.
    SymbolParts(where, list).Label(TheStr, TGPoint(kReach, !onWall ? 10 : flipped ? -9 : -10));
}

void aLightFixRec::ScaleTheObjects(TGPoint where, TGObjectList list) const
{
    ScaleSymbol(1.2 * kReach, gReceptSetting.TheSize, where, list);
}
