/*
 * Builds the faces of segmented buttons and paints the small symbol on each segment. The button
 * functions pair a list of tips with one drawing method of SegmentPicture, and Face turns each tip
 * into a segment whose paint function calls that method with the tip's index. The order of the
 * tips must therefore match the cases in the drawing method. A SegmentPicture lives for one
 * painting: its constructor moves the context's origin and sets the pen, and the drawing methods
 * rely on both.
 */
#include "TessagramDoorsWindows/Symbols/SymbolButtons.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramPro/Icons/BaseToolIcon.h"
#include "TessagramPro/Icons/IconShapes.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

using namespace IconShapes;

namespace {

constexpr double kShingleSegmentWidth = 90;

/// Draws one segment around the origin, which is the center of a pixel, with y pointing up. The colors match
/// a light or a dark desktop.
class SegmentPicture : public BaseToolIcon
{
public:
    SegmentPicture(const FernQuartzEnv& env, const QRectF& cell)
        : BaseToolIcon(env.Context()), mState(env.Context()), mInk(env.TextColor()),
          mPaper(mInk.Brightness() < 0.5 ? kWhiteRGB : kDkGrayRGB)
    {
        const QPointF middle = cell.center();
        // A cell center of (13, 10.2) becomes (13.5, 10.5), the center of a pixel, so thin lines
        // at whole coordinates stay sharp. The scale of -1 turns y upward.
        Context()->Concat(TranslateScale(std::floor(middle.x()) + 0.5, std::floor(middle.y()) + 0.5, 1, -1));
        SetPen(kStdPen, mInk);
    }

    void Shingles(int segment);
    void Lumber(int segment);
    void Receptacle(int segment);
    void ReceptacleDirection(int segment);
    // The radii 6, 5 and 4 give circles of 12, 10 and 8, the sizes named in the tips.
    void ReceptacleSize(int segment) { StrokeFill(Circle({}, 6 - segment), mPaper); }
    void LightFixture(int segment);

private:
    void Slots(double x, double top, double bottom);
    void Rays(double firstAngle);
    void Lamp() { StrokeFill(Circle({}, 3), mPaper); }
    void Solid(const QPainterPath& path, double pen);
    void BracketLight();

    StContextState mState;
    FernColor mInk;
    // Must be declared after mInk, because its initializer reads mInk: dark ink, with a brightness
    // below 0.5, gets white paper, and light ink gets dark gray.
    FernColor mPaper;
};

void SegmentPicture::Slots(double x, double top, double bottom)
{
    DrawLine({-x, top}, {-x, bottom});
    DrawLine({x, top}, {x, bottom});
}

void SegmentPicture::Rays(double firstAngle)
{
    Stroke(Ray({}, firstAngle, -7, 7));
    Stroke(Ray({}, firstAngle + 90, -7, 7));
}

// Goes back to the standard pen at the end, because callers draw on: Receptacle draws the slots
// right after a band with a pen of 0.25.
void SegmentPicture::Solid(const QPainterPath& path, double pen)
{
    SetLineWidth(pen);
    StrokeFill(path, mInk);
    SetStdPenSize();
}

void SegmentPicture::Shingles(int segment)
{
    constexpr double kTop = 4, kBottom = -4, kLap = -2.5;
    // clang-format off
    const QList<QLineF> shingles = {{21, kTop, 21, kBottom}, {29, kTop, 30, kBottom},
                                    {46, kTop, 46, kBottom}, {61.5, kTop, 61, kBottom}};
    const QList<QLineF> ridgeCap = {{0, kBottom, 15, kLap},     {15, kTop, 15, kBottom},
                                    {15, kBottom, 30, kLap},    {30, kTop, 30, kBottom},
                                    {30, kBottom, 45, kBottom}, {45, kTop, 45, kBottom},
                                    {45, kLap, 60, kBottom},    {60, kTop, 60, kBottom},
                                    {60, kLap, 75, kBottom}};
    // clang-format on
    QPainterPath path = Polyline({{0, kBottom}, {0, kTop}, {75, kTop}, {75, kBottom}});
    for (const QLineF& line : segment == 0 ? shingles : ridgeCap)
        DrawPathLine(path, line.p1(), line.p2());
    // Half of 75 would be 37.5 and put lines at whole coordinates between pixels; 38 keeps them on
    // pixel centers.
    Stroke(path.translated(-38, 0));
}

void SegmentPicture::Lumber(int segment)
{
    const QPainterPath nominal = Box({-7, -4, 14, 9}), dressed = Box({-5, -2, 10, 5});
    const FernColor color = segment == 0 ? KFernEngishMeasure() : KFernMetricMeasure();
    if (segment == 1)
        return StrokeFill(nominal, color);
    StrokeDashed(nominal, {3, 2});
    StrokeFill(dressed, color);
}

void SegmentPicture::Receptacle(int segment)
{
    enum { kDuplex, kHalfFilled, kFilledBetween, kFourfold, kThreeSlots };
    constexpr double kRadius = 5;
    if (segment == kFourfold) {
        Stroke(Circle({}, kRadius));
        Slots(2, 7, -7);
        // Turns everything drawn afterwards, so the second pair of slots crosses the first. That
        // is why this case returns here.
        Context()->Concat(QTransform().rotate(90));
        return Slots(2, 7, -7);
    }
    const TGPoint center(0, 1);
    Stroke(Circle(center, kRadius));
    // The arc from 119 to 241 degrees ends at x = 5 cos 119° ≈ -2.4, so its chord runs just
    // outside the left slot at -2.
    if (segment == kHalfFilled)
        Fill(Closed(Arc(center, kRadius, 119, 122)), mInk);
    if (segment == kFilledBetween) {
        QPainterPath band = Arc(center, kRadius, 75, 30);
        AddRelativeArc(band, center, kRadius, 254, 32);
        Solid(Closed(band), 0.25);
    }
    Slots(2, 6, -7);
    if (segment == kThreeSlots)
        DrawLine({0, 6}, {0, -7});
}

void SegmentPicture::ReceptacleDirection(int segment)
{
    struct OnWall
    {
        double center;
        double top;
    };
    // Center of the circle, whose radius is 5, and top of the slots. The first circle ends at -3,
    // above the wall; the last ends at -6 and touches it.
    constexpr OnWall kOnWall[] = {{2, 7}, {1, 9}, {-1, 9}};
    constexpr double kWall = -6;
    // The case after the last table entry is the box, so the segments run from 0 to 3.
    if (segment == std::ssize(kOnWall)) {
        StrokeFill(Box({-6, -7, 12, 14}), mPaper);
        Stroke(Circle({}, 4));
        return Slots(1.5, 5.5, -5.5);
    }
    const auto [center, top] = kOnWall[segment];
    SetPen(2, KFernHilite());
    // The wall comes first so that the symbol lies over it. A pen of 2 centered at -6.5 covers
    // -7.5 to -5.5, exactly two rows of pixels.
    DrawHorzLine({-ButtonFace::kSegmentWidth / 2, kWall - 0.5}, ButtonFace::kSegmentWidth);
    SetPen(kStdPen, mInk);
    Stroke(Circle({0, center}, 5));
    Slots(2, top - 0.5, kWall - 0.5);
}

void SegmentPicture::LightFixture(int segment)
{
    enum { kPlain, kArrow, kBar, kDot, kCrossedDot, kCone, kSectors, kBrackets };
    if (segment == kBrackets)
        return BracketLight();
    // The order matters: the lamp is filled with paper after the rays, which hides their middle,
    // and dots or sectors go on top of it.
    Rays(segment < kCrossedDot ? 0 : 45);
    if (segment == kArrow)
        Stroke(Polyline({{5, -3}, {7, 0}, {5, 3}}));
    if (segment == kBar)
        DrawVertLine({7, -3}, 6);
    // An equilateral triangle with sides of 7 (7 × 0.866 = 6.062), whose tip touches the lamp's
    // edge at x = 3.
    if (segment == kCone)
        StrokeFill(Polygon({{3, 0}, {9.062, -3.5}, {9.062, 3.5}}), mPaper);
    Lamp();
    if (segment >= kDot && segment <= kCone)
        Solid(Circle({}, 1), kFinePen);
    if (segment == kSectors) {
        Solid(Sector({}, 3, 45, 90), kFinePen);
        Solid(Sector({}, 3, 225, 90), kFinePen);
    }
}

void SegmentPicture::BracketLight()
{
    QPainterPath bracket = Curves({{-4, 2}, {-2.5, 0}, {-2, 1.5}, {-2, 0}, {-2, -1.5}, {-2.5, -2}, {-4, -2}});
    bracket.lineTo(-6, -2);
    bracket.lineTo(-6, 2);
    StrokeFill(Box({-4, 1, 8, 4}), mPaper);
    for (const double side : {1, -1})
        StrokeFill(TranslateScale(0, -1, side, 1).map(Closed(bracket)), mPaper);
}

ButtonFace Face(void (SegmentPicture::*picture)(int), const QStringList& tips,
                double width = ButtonFace::kSegmentWidth)
{
    std::vector<ButtonSegment> segments;
    for (int i = 0; i < tips.size(); ++i) {
        // Captures by value, because the segment keeps the function after this loop has ended.
        const auto paint = [picture, i](FernQuartzEnv env, const QRectF& cell) {
            (SegmentPicture(env, cell).*picture)(i);
        };
        segments.push_back({tips[i], {}, paint});
    }
    return {std::move(segments), width};
}

QStringList Localized(std::initializer_list<const char*> keys)
{
    QStringList texts;
    for (const char* key : keys)
        texts << GetLocalizedNSString(QString::fromUtf8(key));
    return texts;
}

} // namespace

ButtonFace ShingleBtn()
{
    return Face(&SegmentPicture::Shingles, Localized({"Shingle Lines", "Ridge Cap"}), kShingleSegmentWidth);
}

ButtonFace LumberBtn()
{
    return Face(&SegmentPicture::Lumber,
                {u"2, 4, 6, 8..."_qs, u"38, 100, 150, 200..."_qs, u"35, 97, 145, 195..."_qs});
}

ButtonFace ReceptacleBtn()
{
    return Face(&SegmentPicture::Receptacle,
                Localized({"Duplex", "Half Filled", "Filled Between the Slots", "Fourfold", "Three Slots"}));
}

ButtonFace ReceptacleDirectionBtn()
{
    return Face(
        &SegmentPicture::ReceptacleDirection,
        Localized({"Away from the Wall", "Away from the Wall, Long Slots", "Against the Wall", "In a Box"}));
}

ButtonFace ReceptacleSizeBtn()
{
    return Face(&SegmentPicture::ReceptacleSize, {u"12 pt"_qs, u"10 pt"_qs, u"8 pt"_qs});
}

ButtonFace LightFixtureBtn()
{
    return Face(
        &SegmentPicture::LightFixture,
        Localized({"Lamp", "Lamp with Arrow", "Lamp with Bar", "Lamp with Dot", "Crossed Lamp with Dot",
                   "Lamp with Cone", "Lamp with Sectors", "Fixture with Brackets"}));
}
