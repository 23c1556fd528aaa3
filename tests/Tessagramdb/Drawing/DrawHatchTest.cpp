/*
 * Draws small hatched objects onto pages in memory and compares the pictures, either with a
 * picture known by name or with a second drawing that has to come out the same. Helpers build a
 * hatch from a few lines and put it on a box without a fill; the tests then change copies of the
 * record and draw them. The preference for hidden hatches and the printing state are global, so
 * the test that sets them also puts them back before it ends.
 */
#include "Tessagramdb/Drawing/DrawHatch.h"
#include "Harness/Pictures.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Geometry/FillScan.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gmock/gmock.h>

#include <limits>
#include <numbers>

using T = TGObjectType;

namespace {

constexpr double kPi = std::numbers::pi;

TGObject Line(const TGPoint& from, const TGPoint& to)
{
    TGObject line(T::line);
    line.SetLinePts(from, to);
    return line;
}

// The elements become members of one group, which is the object the hatch repeats. Without
// elements the group stays empty, which StrangePatternsAreNone uses as a pattern of nothing.
TGHatchRecord Hatch(TGHatchType type, const std::vector<TGObject>& elements)
{
    TGObject group(T::grp);
    for (const TGObject& element : elements)
        group.GroupList().Append(nullptr, element);
    TGHatchRecord hatch(group);
    hatch.SetHatchType(type);
    return hatch;
}

const TGHatchRecord kLevel = Hatch(TGHatchType::hatch, {Line({0, 0}, {5, 0})});
const TGHatchRecord kCrossed = Hatch(TGHatchType::hatch, {Line({0, 0}, {4, 4}), Line({0, 0}, {-4, 4})});
/// Bricks in a running bond.
const TGHatchRecord kBricks = Hatch(TGHatchType::vector, {Line({0, 0}, {12, 0}), Line({0, 6}, {12, 6}),
                                                          Line({0, 0}, {0, 6}), Line({6, 6}, {6, 12})});

// The fill pattern is none, so what shows inside the outline comes from the hatch.
TGObject Box(const TGRect& box, const TGHatchRecord& hatch)
{
    TGObject object(T::rect);
    object.SetDataRect(box);
    object.SetFillPattern(kNonePat());
    object.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    return object;
}

// One object for each case, in rows of four. The place follows from the order, so a case put in
// between moves all later ones and changes the whole picture.
std::vector<TGObject> HatchedObjects()
{
    std::vector<TGObject> objects;
    const auto add = [&](TGObject object) {
        // Taken before the object is added: the sixth has place 5, thus column 1 and row 1, and
        // moves by (46, 36).
        const std::size_t place = objects.size();
        object.Offset(nullptr, TGPoint(double(place % 4) * 46, double(place / 4) * 36));
        objects.push_back(object);
    };
    // The hatch comes by value, so a change never reaches the shared constants.
    const auto with = [](TGHatchRecord hatch, auto change) {
        change(hatch);
        return hatch;
    };
    const TGRect box(4, 4, 44, 34);

    add(Box(box, kLevel));
    add(Box(box, kCrossed));
    TGObject turned(T::rOval);
    turned.SetUnRtRect(box);
    turned.SetRotationAngle(0.4);
    turned.SetHatch(TGSharedResource<TGHatchRecord>(kCrossed));
    turned.SetFillColor(TGSharedResource<TGColor>(TGColor(Platform::Color(1, 0.9, 0.6))));
    turned.SetFillPattern(kBlackPat());
    add(turned);
    TGObject dashed = Line({0, 0}, {0, 4});
    dashed.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {6, 3})));
    // A shape open to the right: between x = 14 and 44 the hatch has to stop at y = 12 and start
    // again at 26.
    TGObject clamp(T::poly);
    clamp.SetPolygonRef(
        TGPolygonRef({{4, 4}, {44, 4}, {44, 12}, {14, 12}, {14, 26}, {44, 26}, {44, 34}, {4, 34}, {4, 4}}));
    clamp.SetClosed(true);
    clamp.SetFillPattern(kNonePat());
    clamp.SetHatch(TGSharedResource<TGHatchRecord>(Hatch(TGHatchType::hatch, {dashed})));
    add(clamp);

    add(Box(box, kBricks));
    TGObject centered = Box(box, kBricks);
    centered.SetHatchOrigin(5);
    add(centered);
    add(Box(box, with(kBricks, [](TGHatchRecord& hatch) {
                hatch.SetAbsoluteScale(0.5);
                hatch.SetHatchHasColor(true);
                hatch.SetHatchColor(kRedColor());
            })));
    TGObject faint = Box(box, with(kCrossed, [](TGHatchRecord& hatch) {
                             hatch.SetHatchHasLineWeight(true);
                             hatch.SetHatchLineWeight(2);
                         }));
    faint.SetFillAlpha(0.4);
    add(faint);

    // The two lines without length stretch the group to 10 by 10. The stroke alone would have no
    // height, and such a pattern isn't drawn.
    const TGHatchRecord strokes =
        Hatch(TGHatchType::vector, {Line({2, 5}, {8, 5}), Line({0, 0}, {0, 0}), Line({10, 10}, {10, 10})});
    add(Box(box, strokes));
    add(Box(box, with(strokes, [](TGHatchRecord& hatch) { hatch.SetHatchAngle(kPi / 6); })));
    TGObject cornered = Box(box, kBricks);
    cornered.SetHatchOrigin(1);
    add(cornered);
    add(Box(box, with(kLevel, [](TGHatchRecord& hatch) { hatch.SetAbsoluteScale(2); })));

    // The angle rotates a pattern as a whole, but doesn't change lines.
    const auto turn = [](TGHatchRecord& hatch) { hatch.SetHatchAngle(kPi / 6); };
    TGObject turnedBricks = Box(box, with(kBricks, turn));
    turnedBricks.SetHatchOrigin(5);
    add(turnedBricks);
    add(Box(box, with(kLevel, turn)));
    TGObject turnedTwice = turned.Copy();
    // Brings the middle of the copy to the middle of the box, so that add moves it into its own
    // cell like the others.
    turnedTwice.Offset(nullptr, -turned.Bounds().MidPt() + box.MidPt());
    turnedTwice.SetHatch(TGSharedResource<TGHatchRecord>(with(kBricks, [&](TGHatchRecord& hatch) {
        turn(hatch);
        hatch.SetAbsoluteScale(0.6);
        hatch.SetHatchHasColor(true);
        hatch.SetHatchColor(kRedColor());
    })));
    add(turnedTwice);
    return objects;
}

// The default page leaves a margin of 4 around the usual box from (4, 4) to (44, 34).
QImage Picture(const TGObject& object, double zoom = 2)
{
    return DrawnOnPage({0, 0, 48, 38}, zoom, [&](TGStrokeworks* env) { DrawItem(env, &object); });
}

} // namespace

TEST(DrawHatch, FillsTheOutline)
{
    for (const int zoom : {1, 3}) {
        const QImage picture = DrawnOnPage({0, 0, 188, 146}, zoom, [](TGStrokeworks* env) {
            for (const TGObject& object : HatchedObjects())
                DrawItem(env, &object);
        });
        EXPECT_TRUE(MatchesPicture(picture, QStringLiteral("DrawHatch-%1").arg(zoom)));
    }
}

// HatchObjectQD draws the hatch without its object. Its result has to equal the whole drawing, so
// the box loses its pen, and the clip cuts off what single objects draw beyond the outline.
TEST(DrawHatch, SingleObjectsLieWhereTheHatchIsSeen)
{
    TGHatchRecord turned = kBricks;
    turned.SetHatchAngle(0.5);
    TGHatchRecord larger = kBricks;
    larger.SetAbsoluteScale(2);
    TGHatchRecord thick = larger;
    thick.SetHatchHasLineWeight(true);
    thick.SetHatchLineWeight(1.5);
    for (const TGHatchRecord& hatch : {kCrossed, kBricks, turned, larger, thick}) {
        TGObject box = Box({4, 4, 44, 34}, hatch);
        box.SetHatchOrigin(5);
        box.SetPenPattern(kNonePat());
        const QImage objects = DrawnOnPage({0, 0, 48, 38}, 2, [&](TGStrokeworks* env) {
            env->ClipToIntersection(box.Bounds());
            HatchObjectQD(env, &box, nullptr);
        });
        EXPECT_TRUE(SamePicture(objects, Picture(box), QStringLiteral("DrawHatch-objects")));
    }
}

// The bricks lie one group deeper in the first hatch. Color and weight are set on the hatch
// itself, so they have to pass through the inner group to give the same picture.
TEST(DrawHatch, ItsColorAndLineWeightReachWhatIsGroupedInThePattern)
{
    TGHatchRecord grouped = Hatch(TGHatchType::vector, {kBricks.HatchObject()}), plain = kBricks;
    for (TGHatchRecord* const hatch : {&grouped, &plain}) {
        hatch->SetHatchHasColor(true);
        hatch->SetHatchColor(kRedColor());
        hatch->SetHatchHasLineWeight(true);
        hatch->SetHatchLineWeight(2);
    }
    const TGRect box(4, 4, 44, 34);
    EXPECT_TRUE(SamePicture(Picture(Box(box, grouped)), Picture(Box(box, plain)),
                            QStringLiteral("DrawHatch-grouped")));
}

// The redrawn bricks have doubled coordinates and lines of the usual weight. A typed weight of 1
// at scale 2 has to look like them, so it isn't scaled. Without a typed weight the lines grow with
// the pattern, so the larger bricks look like those with a typed weight of 2.
TEST(DrawHatch, ATypedLineWeightStaysWhenThePatternGrows)
{
    TGHatchRecord larger = kBricks;
    larger.SetAbsoluteScale(2);
    const auto weighing = [&](double weight) {
        TGHatchRecord hatch = larger;
        hatch.SetHatchHasLineWeight(true);
        hatch.SetHatchLineWeight(weight);
        return Picture(Box({4, 4, 44, 34}, hatch));
    };
    TGHatchRecord redrawn = Hatch(TGHatchType::vector, {Line({0, 0}, {24, 0}), Line({0, 12}, {24, 12}),
                                                        Line({0, 0}, {0, 12}), Line({12, 12}, {12, 24})});
    EXPECT_TRUE(SamePicture(weighing(1), Picture(Box({4, 4, 44, 34}, redrawn)), u"DrawHatch-typed"_qs));
    EXPECT_TRUE(SamePicture(weighing(2), Picture(Box({4, 4, 44, 34}, larger)), u"DrawHatch-grown"_qs));
}

// The pattern has to start at the same place whatever area is drawn, or a redrawn part would show
// a seam. At zoom 1 a unit is a pixel, so the part can be cut out of the picture directly.
TEST(DrawHatch, APartDrawnAnewFitsInWithTheRest)
{
    TGHatchRecord turned = kBricks;
    turned.SetHatchAngle(0.5);
    for (const TGHatchRecord& hatch : {kCrossed, kBricks, turned}) {
        const TGObject wall = Box({4, 4, 700, 400}, hatch);
        const TGRect part(100, 100, 140, 130);
        const auto drawn = [&](const TGRect& area) {
            const QImage picture = DrawnOnPage({0, 0, 704, 404}, 1, [&](TGStrokeworks* env) {
                env->ClipToIntersection(area);
                DrawItem(env, &wall, &area);
            });
            return picture.copy(QRectF(part).toRect());
        };
        EXPECT_TRUE(
            SamePicture(drawn(part), drawn({0, 0, 704, 404}), QStringLiteral("DrawHatch-part"), {4, 0}));
    }
}

TEST(DrawHatch, IsLeftOutWhereItWouldNotHelp)
{
    const TGObject box = Box({4, 4, 44, 34}, kLevel);
    TGObject plain = box.Copy();
    plain.SetHatch(nullptr);
    // The two boxes differ in nothing but the hatch, so any difference between the pictures is the
    // hatch.
    const auto isHatched = [&](double zoom) { return Picture(box, zoom) != Picture(plain, zoom); };
    EXPECT_TRUE(isHatched(1));
    EXPECT_FALSE(isHatched(65));

    TGUserDefaults::SetHideHatches(true);
    EXPECT_FALSE(isHatched(1));
    // Hidden hatches are still printed. Both settings go back afterwards, as other tests draw
    // hatches too.
    SetPrinting(true);
    EXPECT_TRUE(isHatched(1));
    SetPrinting(false);
    TGUserDefaults::ResetHideHatches();
}

TEST(DrawHatch, StrangePatternsAreNone)
{
    const auto scaled = [](TGHatchRecord hatch, double scale) {
        hatch.SetAbsoluteScale(scale);
        return hatch;
    };
    constexpr double kInfinity = std::numeric_limits<double>::infinity();
    std::vector<TGHatchRecord> hatches{
        TGHatchRecord(),                                              // of no type
        Hatch(TGHatchType::vector, {Line({0, 0}, {10, 0})}),          // without height
        Hatch(TGHatchType::hatch, {Line({0, 0}, {0, 0})}),            // lines on top of each other
        Hatch(TGHatchType::vector, {}), Hatch(TGHatchType::hatch, {}) // nothing
    };
    for (const double scale : {0.0, -1.0, kInfinity, std::nan("")}) {
        hatches.push_back(scaled(kLevel, scale));
        hatches.push_back(scaled(kBricks, scale));
    }

    TGObject box = Box({4, 4, 44, 34}, kLevel);
    box.SetHatch(nullptr);
    const QImage plain = Picture(box);
    // A failure names the index: 0 to 4 are the patterns listed above, then kLevel and kBricks
    // take turns for each scale, so 8 is kBricks at -1.
    for (std::size_t i = 0; i < hatches.size(); ++i) {
        box.SetHatch(TGSharedResource<TGHatchRecord>(hatches[i]));
        EXPECT_EQ(Picture(box), plain) << i;
        // Nothing is compared here; the call just has to come back for these patterns too.
        DrawnOnPage({0, 0, 48, 38}, 1, [&](TGStrokeworks* env) { HatchObjectQD(env, &box, nullptr); });
    }
}

// At a scale of 1e-9 the 5 units of the pattern shrink to 5e-9, which fits 8 billion times into
// the width of the box. The area still has to turn dark, and in reasonable time. At zoom 2, pixel
// (40, 40) is the point (20, 20), well inside the box.
TEST(DrawHatch, LinesWithoutNumberMakeAnAreaDark)
{
    for (const double scale : {1e-3, 1e-9}) {
        TGHatchRecord hatch = kLevel;
        hatch.SetAbsoluteScale(scale);
        EXPECT_LT(Picture(Box({4, 4, 44, 34}, hatch)).pixelColor(40, 40).red(), 16) << scale;
    }
}
