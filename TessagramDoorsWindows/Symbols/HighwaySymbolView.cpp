/*
 * Draws a highway sign from a table of shapes that are about one unit in radius. DrawHighwaySign
 * picks the shape by the sign's number, enlarges it to the radius, and paints the plate, then the
 * inset, then the text, so that each lies on top of the one before. The text is fitted to a
 * rectangle that belongs to the shape. HighwaySymbolView draws gHighwaySymbol this way in the
 * space above its cover flow.
 */
#include "TessagramDoorsWindows/Symbols/HighwaySymbolView.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramDoorsWindows/Symbols/AnnotationSettings.h"
#include "TessagramDoorsWindows/Symbols/DWIcon.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "Tessagramdb/Object/TGObject.h"

using namespace IconShapes;

namespace {

/// In coordinates from -1 to 1.
struct Sign
{
    QPainterPath plate;
    QRectF textRoom;
    /// On top of the plate, and red if the plate is dark.
    QPainterPath inset = {};
};

// The rectangle is centred on (0, down), with y pointing down. Room(0.48, 0.4, -0.38) reaches from
// -0.78 to 0.02 in height, the wide upper part of the triangle that points down.
QRectF Room(double halfWidth, double halfHeight, double down = 0)
{
    return {-halfWidth, down - halfHeight, 2 * halfWidth, 2 * halfHeight};
}

// The corners lie at distance 1 from the origin. Eight corners from 22.5 degrees leave none on an
// axis, so the octagon has flat sides at the top, bottom, left and right.
QPainterPath Regular(int corners, double firstAngle)
{
    QPolygonF points;
    for (int corner = 0; corner < corners; ++corner)
        points << RadialPt({}, firstAngle + 360.0 * corner / corners, 1);
    return Polygon(points);
}

// After the starting point, three points make one curve: two controls and the end. Where the
// controls coincide with the ends, as from (0.66, -1) to (0.95, -0.7), the edge is straight. The
// right and left halves mirror each other, so change both.
QPainterPath RouteShield()
{
    // clang-format off
    return Closed(Curves({{0, -1},
        {0.2, -0.84},   {0.45, -0.84},  {0.66, -1},
        {0.66, -1},     {0.95, -0.7},   {0.95, -0.7},
        {0.65, -0.3},   {0.95, 0},      {0.95, 0.35},
        {0.95, 0.95},   {0.25, 0.7},    {0, 1},
        {-0.25, 0.7},   {-0.95, 0.95},  {-0.95, 0.35},
        {-0.95, 0},     {-0.65, -0.3},  {-0.95, -0.7},
        {-0.95, -0.7},  {-0.66, -1},    {-0.66, -1},
        {-0.45, -0.84}, {-0.2, -0.84},  {0, -1}}));
    // clang-format on
}

Sign SignOf(short kind)
{
    const QTransform yDown = QTransform::fromScale(1, -1);
    const Sign crested{DWIcon::CreateBottomOfHighwaySymbol(yDown), Room(0.65, 0.5, 0.05),
                       DWIcon::CreateTopOfHighwaySymbol(yDown)};
    const Sign shield{RouteShield(), Room(0.65, 0.5)};
    const Sign disc{Circle({}, 1), Room(0.72, 0.55)};
    // A wide plate reaches 1.3 to each side. At a radius of 50 it is 130 wide and 75 high.
    const QRectF square = Room(0.9, 0.9), wide = Room(1.3, 0.75);
    // The position in this table is the number in RoadSign, so don't reorder the rows. Their count
    // must match NumberStyles: a missing row would leave an empty sign at the end, and one too
    // many doesn't compile.
    const std::array<Sign, HighwaySymbRec::NumberStyles()> signs{{
        crested,
        crested,
        shield,
        shield,
        disc,
        disc,
        {Oval(wide), Room(0.9, 0.5)},
        {Box(wide, wide.height() / 2), Room(1, 0.55)},
        {Box(wide, 0.2), Room(1.1, 0.6)},
        {Box(wide), Room(1.1, 0.6)},
        {Box(square), Room(0.75, 0.6)},
        {Box(square, 0.2), Room(0.75, 0.6)},
        {Box(square), Room(0.6, 0.5), Circle({}, 0.8)},
        {Regular(4, 90), Room(0.5, 0.4)},
        {Regular(5, 90), Room(0.55, 0.45)},
        {Regular(6, 0), Room(0.65, 0.5)},
        {Regular(8, 22.5), Room(0.7, 0.5)},
        {Polygon({{-1.1, -0.9}, {1.1, -0.9}, {0, 1}}), Room(0.48, 0.4, -0.38)},
    }};
    // A number outside the table gets the nearest row: -3 gives the first sign.
    return signs[std::clamp<short>(kind, 0, signs.size() - 1)];
}

/// Returns the text, as large as the room allows.
TGObject TextIn(const QRectF& room, const QString& text, FernColor color)
{
    aTextLocRec look;
    look.style = {u"Helvetica"_qs,
                  room.height(),
                  Platform::Font::Bold,
                  color.ColorRef(),
                  Platform::TextAlignment::Center,
                  1};
    TGObject object;
    GetTextLocObj(text, look, room.center(), object);
    const TGRect needed = object.Bounds();
    // The first layout, at the height of the room, only serves to measure. If the room is 100 by
    // 50 and the text takes 200 by 60, the ratios are 0.5 and 0.83, so the size becomes 25. The
    // lower limit of 1 prevents a division by zero for text without extent.
    look.SetFontSize(room.height() * std::min(room.width() / std::max(needed.Width(), 1.0),
                                              room.height() / std::max(needed.Height(), 1.0)));
    GetTextLocObj(text, look, room.center(), object);
    return object;
}

} // namespace

void DrawHighwaySign(const HighwaySymbRec& sign, TGPoint centre, double radius)
{
    constexpr FernColor kSignBlue{0, 63, 135}, kSignRed{175, 30, 45};
    const Sign shape = SignOf(sign.RoadSign);
    // With a radius of 50 and the centre at (100, 80), the top of a plate at (0, -1) comes to
    // (100, 30).
    const QTransform place(radius, 0, 0, radius, centre.h, centre.v);
    const StContextState state;
    FernQuartzEnv env(Platform::GraphicsContext::Current());
    env.SetBoldPenSize();
    env.SetLineJoin(Platform::PenJoin::Round);
    env.SetPenColor(kBlackRGB);
    const auto paint = [&](const QPainterPath& path, FernColor dark) {
        env.SetFillColor(sign.ReverseText() ? dark.RGB() : kWhiteRGB);
        env.AddPath(place.map(path));
        env.StrokeFill();
    };
    // When reversed, a plate with an inset is blue and one without is black. Without ReverseText,
    // both plate and inset are white, and only the black outlines separate them.
    paint(shape.plate, shape.inset.isEmpty() ? KFernBlack() : kSignBlue);
    paint(shape.inset, kSignRed);
    NSDrawItem(
        TextIn(place.mapRect(shape.textRoom), sign.TheStr, sign.ReverseText() ? KFernWhite() : KFernBlack()));
}

void HighwaySymbolView::drawMyContent()
{
    constexpr double kMargin = 24;
    // If the cover flow starts at 160, the centre is at 80 and the radius is 56, which leaves 24
    // above and below the sign.
    const double middle = CoverFlowRect().top() / 2;
    DrawHighwaySign(gHighwaySymbol, {bounds().center().x(), middle}, middle - kMargin);
    DrawCoverFlow();
}
