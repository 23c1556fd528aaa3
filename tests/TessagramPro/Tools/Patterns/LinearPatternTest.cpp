/*
 * Checks how copies of a seed are laid along lines, polygons and arcs, either whole or bent into a
 * ribbon. Laid() does for one path what a caller of LinearPattern has to do: give it a spec and a
 * list, call the handler for the kind of path, and read the copies from the list. Spacing, the
 * start taken from a click, the side of the path, the columns of bitmaps and the stored settings
 * each have tests with worked numbers, and a picture covers the combinations.
 */
#include "TessagramPro/Tools/Patterns/LinearPattern.h"
#include "Harness/Pictures.h"
#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Scenes.h"

namespace {

using T = TGObjectType;
using enum PatternSpacing;

/// 10 units wide, and centered at the origin.
TGObject Dash()
{
    return LineShape({-5, 0}, {5, 0});
}

// Lays the seed along one path. The start is a length along the path, not a point.
TGObjectList Laid(const LinearPatSpec& spec, const TGObject& seed, const TGObject& path, double start = 0,
                  bool mirror = false)
{
    // Const, yet filled: the pattern appends to the same list through its own handle on it.
    const TGObjectList copies;
    LinearPattern pattern(spec, copies);
    pattern.SetMirrorIt(mirror);
    if (path.ObjectType() == T::line) {
        pattern.HandleLine(seed, path, start);
    } else if (path.ObjectType() == T::poly) {
        pattern.HandlePoly(seed, path, start);
    } else {
        const TGRect circle = path.UnRtRect();
        double angle = 0;
        // An arc needs the angle at which it begins as well, and this call supplies it. The length
        // it returns is not used, as the start is given. The click is the upper left corner of the
        // bounds, which matters for a full circle because its beginning follows the click.
        pattern.GetArcStartLength(path, circle.MidPt(), circle.Width() / 2, circle.TopLeft(), angle);
        pattern.HandleArc(seed, path, start, angle, circle.MidPt(), circle.Width() / 2);
    }
    return copies;
}

TEST(LinearPattern, SpacesItsCopiesAlikeOnLevelAndSlantedLines)
{
    const struct
    {
        PatternSpacing mode;
        aFudgeMode fudge;
        double length, start;
        unsigned long count;
        // The centers of the copies: the first one and the distance to the next. The dash is 10
        // wide, so on a path of 35 they can run from 5 to 30.
        double first, step;
    } cases[] = {
        {endToEnd, kNoFudge, 35, 0, 3, 5, 10},
        {endToEnd, kFudgeSqueeze, 35, 0, 4, 5, 25.0 / 3},
        {endToEnd, kFudgeSpread, 35, 0, 2, 5, 25},
        {endToEnd, kFudgeNearest, 35, 0, 4, 5, 25.0 / 3},
        {endToEnd, kFudgeSqueeze, 40, 0, 4, 5, 10},
        {endToEnd, kNoFudge, 15, 15, 1, 10, 0},
        {fixed, kNoFudge, 100, 0, 4, 5, 30},
        {fixed, kNoFudge, 100, 72, 3, 12, 30},
        {fixed, kNoFudge, 100, 35, 4, 5, 30},
        {fixed, kNoFudge, 100, 100, 4, 5, 30},
        {fixed, kFudgeSpread, 110, 72, 4, 5, 100.0 / 3},
        {fixed, kFudgeNearest, 100, 0, 5, 5, 22.5},
        {distribute, kNoFudge, 100, 50, 4, 5, 30},
        {oneObject, kNoFudge, 100, 50, 1, 50, 0},
        {PatternSpacing(4), kNoFudge, 100, 0, 0, 0, 0},
    };
    for (const auto& c : cases) {
        for (const double angle : {0, 17, 53, 200}) {
            SCOPED_TRACE(testing::Message() << "row " << &c - cases << " at " << angle);
            LinearPatSpec spec;
            spec.SetFixedSpacing(30, c.fudge);
            // Set after SetFixedSpacing, so that the mode of the row is the one that counts.
            spec.mSpacingMode = c.mode;
            const TGPoint from(7, 9);
            const TGObjectList copies =
                Laid(spec, Dash(), LineShape(from, RadialPt(from, angle, c.length)), c.start);
            ASSERT_EQ(copies.size(), c.count);
            for (unsigned long i = 0; i < c.count; ++i) {
                // The right end of the dash is 5 beyond its center, which checks position and
                // rotation at once.
                EXPECT_TRUE(Near(copies[i].Line().p2, RadialPt(from, angle, c.first + i * c.step + 5)));
                EXPECT_TRUE(copies[i].Selected());
            }
        }
    }
}

TEST(LinearPattern, ATinyStepNeitherHangsNorWrapsTheCount)
{
    LinearPatSpec spec;
    spec.SetFixedSpacing(1e-12, kNoFudge);
    // A step this small asks for 1e14 copies. The count stops at 32767, the largest value of a
    // signed 16-bit number.
    EXPECT_EQ(Laid(spec, Dash(), LineShape({0, 0}, {100, 0}), 50).size(), 32767u);
}

TEST(LinearPattern, RunsRoundAClosedPolygonFromTheClickAndCanBeUsedAgain)
{
    TGObject square = PolyShape({{0, 0}, {25, 0}, {25, 25}, {0, 25}, {0, 0}});
    square.SetClosed(true);
    TGDB db;
    LinearPattern pattern({});
    // A first run on another path, so that lengths or corners left over from it would spoil the
    // second.
    pattern.HandlePoly(Dash(), PolyShape({{0, 0}, {500, 0}}), 0);
    const TGObjectList copies;
    pattern.SetOurList(copies);
    // The click is nearest to (22, 25), which is 25 + 25 + 3 = 53 along the outline of 100. With a
    // step of 25 the centers lie at 28, 53, 78 and 103, the last being 3 past the beginning. A
    // whole copy doesn't bend, so each sticks out 2 beyond a corner.
    pattern.HandlePoly(Dash(), square, pattern.GetPolyStartLength(&db, square, {22, 26}));
    EXPECT_TRUE(SameShapes(LiveObjects(copies), {LineShape({25, -2}, {25, 8}), LineShape({27, 25}, {17, 25}),
                                                 LineShape({0, 27}, {0, 17}), LineShape({-2, 0}, {8, 0})}));
}

TEST(LinearPattern, RunsAroundACircleFromTheClick)
{
    // The seed reaches from -2 to 8, so its origin is a fifth of the way along. That point, not
    // the middle of the seed, must lie on the circle at the upper left, where Laid() clicks.
    const TGLine first = Laid({}, LineShape({-2, 0}, {8, 0}), CircleShape({}, 50))[0].Line();
    EXPECT_TRUE(Near(first.p1 + first.Delta() / 5, RadialPt({}, 135, 50)));
}

TEST(LinearPattern, AClickGivesTheStart)
{
    const LinearPattern pattern({});
    const TGObject line = LineShape({10, 0}, {110, 0});
    // The click is projected onto the line: 40 - 10 = 30. Beyond the end it is held at the length
    // of 100.
    EXPECT_EQ(pattern.GetLineStartLength(line, {40, 9}), 30);
    EXPECT_EQ(pattern.GetLineStartLength(line, {400, 9}), 100);

    // With this radius, a degree is one unit long.
    const double radius = 180 / std::numbers::pi;
    // The arc begins at the top, at 90 degrees, and a positive sweep goes clockwise, towards
    // smaller angles. A click at 60 is thus 30 along, and with a negative sweep one at 110 is 20
    // along. Clicks 20 degrees past the end or before the beginning give 90 and 0. Their distance
    // of 70 from the middle has no influence.
    const auto startAt = [&](double sweep, double clicked) {
        double angle = 0;
        const double length = pattern.GetArcStartLength(ArcShape(TGPoint(), radius, 0, sweep), {}, radius,
                                                        RadialPt({}, clicked, 70), angle);
        EXPECT_NEAR(angle, 90, 1e-9);
        return length;
    };
    EXPECT_NEAR(startAt(90, 60), 30, 1e-9);
    EXPECT_NEAR(startAt(-90, 110), 20, 1e-9);
    EXPECT_NEAR(startAt(90, -20), 90, 1e-9);
    EXPECT_NEAR(startAt(90, 110), 0, 1e-9);
}

TEST(LinearPattern, AJiggledRibbonStaysAboveItsPath)
{
    LinearPatSpec spec;
    spec.SetDistributeSpacing(50);
    spec.mRibbon = spec.mJiggle = true;
    const TGObjectList copies = Laid(spec, BoxShape(T::rect, {0, -10, 10, 0}), LineShape({0, 0}, {500, 0}));
    const auto bottom = [](const TGObject& copy) { return copy.Bounds().bottom; };
    // Since v grows downwards, the smallest bottom belongs to the highest copy. Jiggling may lift
    // a copy by at most 1, must lift at least one, and must push none below the path.
    const auto [highest, lowest] = std::ranges::minmax(LiveObjects(copies), {}, bottom);
    EXPECT_LE(bottom(lowest), 0);
    EXPECT_LT(bottom(highest), 0);
    EXPECT_GE(bottom(highest), -1);
}

TEST(LinearPattern, ASingleRibbonFillsItsPath)
{
    LinearPatSpec spec;
    spec.mSpacingMode = oneObject;
    spec.mRibbon = true;
    const TGObject path = LineShape({20, 10}, {120, 60});
    // The dash of 10 is stretched to the full length of the path, about 112, and so matches the
    // path itself.
    EXPECT_TRUE(SameShapes(LiveObjects(Laid(spec, Dash(), path)), {path}));
}

TEST(LinearPattern, AllPartsOfARibbonLieOnTheSideOfWholeCopies)
{
    // Both parts lie about 12 above the path, and each is laid on its own, because a ribbon treats
    // the parts of a seed one by one.
    const TGObject plate = BoxShape(T::rect, {-4, -14, 4, -10}), hole = CircleShape({0, -12}, 2);
    for (const double sweep : {200, -200}) {
        for (const bool mirror : {false, true}) {
            for (const TGObject& part : {plate, hole}) {
                for (const bool isRibbon : {false, true}) {
                    LinearPatSpec spec;
                    spec.SetFixedSpacing(20, kNoFudge);
                    spec.mRibbon = spec.mFanDistort = isRibbon;
                    const TGObjectList copies = Laid(spec, part, ArcShape({0, 0}, 50, 0, sweep), 0, mirror);
                    EXPECT_GT(copies.size(), 5);
                    // Up in the seed is outwards on a clockwise arc, so centers are about 62 from
                    // the middle. A reversed sweep or a mirrored seed brings them inside, to about
                    // 38, and both together bring them out again.
                    for (const TGObject& copy : copies)
                        EXPECT_EQ(LineLength({}, copy.Bounds().MidPt()) > 50, (sweep > 0) != mirror);
                }
            }
        }
    }
}

TEST(LinearPattern, ARibbonStretchesArcsAndSymbolsFromTheirBeginning)
{
    LinearPatSpec spec;
    spec.SetFixedSpacing(100, kNoFudge);
    spec.mRibbon = true;
    TGSymbolDataRef dash;
    dash.List().Append(nullptr, LineShape({0, 0}, {20, 0}));
    TGObject symbol(T::user);
    symbol.UserData().SetSymbolData(dash);
    // Both seeds begin at h 0 rather than being centered on it. A stretch from 20 to 100 must keep
    // that beginning on the start of the path. A second copy would need 200, and the path has 150.
    for (const TGObject& seed : {ArcShape({0, 0}, 20, 0, 90), symbol}) {
        ASSERT_NEAR(seed.Bounds().Width(), 20, 1e-6);
        const TGObjectList copies = Laid(spec, seed, LineShape({0, 0}, {150, 0}));
        ASSERT_EQ(copies.size(), 1u);
        EXPECT_NEAR(copies[0].Bounds().left, 0, 1e-6);
        EXPECT_NEAR(copies[0].Bounds().right, 100, 1e-6);
    }
}

// The using declarations let the test call these calculations directly.
struct BitmapRibbon : LinearPattern
{
    BitmapRibbon() : LinearPattern({}) {}
    using LinearPattern::CalcArcBitsDestRect, LinearPattern::CalcPolyBitsDestRect,
        LinearPattern::GetArcBitsPixel;
};

TEST(LinearPattern, TheColumnsOfABitmapFollowThePathAndLeadBackToTheirPixels)
{
    const TGRect source(0, -8, 11, 0);
    BitmapRibbon ribbon;
    TGRect dest;
    TGPolygonRef top, bottom, outline;
    // The run comes first, since the calculation takes the path from the last one handled.
    ribbon.HandlePoly(Dash(), PolyShape({{0, 50}, {100, 50}}), 0);
    ribbon.CalcPolyBitsDestRect(source, 20, 0, 0, dest, top, bottom, outline);
    EXPECT_TRUE(Near(dest.TopLeft(), {20, 42}));
    EXPECT_TRUE(Near(dest.BottomRight(), {30, 50}));
    // Eleven columns give eleven points above and eleven below, at 20 to 30 along the path, and
    // one more closes the outline.
    EXPECT_EQ(outline.size(), 23u);

    // With this radius, a degree is one unit long.
    const double radius = 180 / std::numbers::pi;
    TGPolygonRef outer, inner;
    ribbon.HandleArc(Dash(), CircleShape({}, radius), 0, 90, {}, radius);
    ribbon.CalcArcBitsDestRect(source, 90, 0, 0, dest, outer, inner, outline);
    // The columns go clockwise from 90 degrees, one degree each, so the eleventh is at 80. The
    // outer edge is 8 away from the arc, which is the height of the source.
    EXPECT_TRUE(Near(outer.back(), RadialPt({}, 80, radius + 8)));
    EXPECT_TRUE(Near(inner.back(), RadialPt({}, 80, radius)));

    TGPoint pixel;
    const TGPoint left = outer.GetPoint(3), right = outer.GetPoint(4);
    // The way back: 86.5 degrees is 3.5 past the beginning at 90, and 6 outside the arc is v -6 in
    // the source.
    ribbon.GetArcBitsPixel(RadialPt({}, 86.5, radius + 6), left, right, inner.GetPoint(3), (left + right) / 2,
                           source, 4, pixel.h, pixel.v);
    EXPECT_TRUE(Near(pixel, {3.5, -6}));
}

/// Rows: whole copies; mirrored; a rigid ribbon; a bent one; the same mirrored and with curved lines.
TEST(LinearPattern, LooksRightOnEveryPath)
{
    TGObject seed(T::grp), hatch(T::vector);
    for (const TGPoint point : {TGPoint(-10, 0), TGPoint(-10, 5), TGPoint(-6, 0), TGPoint(-6, 5)})
        AppendHatchPt(point, hatch);
    for (const TGObject& part : {BoxShape(T::rect, {-12, -8, 12, 0}), CircleShape({6, -12}, 3), hatch,
                                 PolyShape({{-12, -8}, {-6, -14}, {0, -8}})})
        SelectAppendObj(part, seed.GroupList());
    // The polygon begins with a repeated point, so that a leg without length is covered too.
    const TGObject paths[] = {LineShape({20, 110}, {120, 30}), ArcShape({210, 80}, 50, -100, 200),
                              ArcShape({350, 60}, 50, 100, 160), CircleShape({500, 70}, 40),
                              PolyShape({{590, 110}, {590, 110}, {620, 40}, {680, 40}, {710, 100}})};
    constexpr int kRows = 5, kRowHeight = 140;
    const QImage sheet = DrawnOnPage({0, 0, 740, kRows * kRowHeight}, 1, [&](TGStrokeworks* env) {
        for (int row = 0; row < kRows; ++row) {
            LinearPatSpec spec;
            spec.mRibbon = row >= 2;
            spec.mFanDistort = row >= 3;
            spec.mCurvedLine = row == 4;
            for (TGObject path : paths) {
                // Each row moves a copy, so that the paths stay in place for the rows that follow.
                path = path.Copy();
                path.Offset(nullptr, TGPoint(0, row * kRowHeight));
                DrawItem(env, &path);
                for (TGObject& copy : Laid(spec, seed, path, 0, row == 1 || row == 4))
                    DrawItem(env, &copy);
            }
        }
    });
    EXPECT_TRUE(MatchesPicture(sheet, "Patterns", kEveryStroke));
}

TEST(LinePatSettings, SurviveAStreamAndGiveTheSpacingOnPaper)
{
    aLinePatRec settings;
    settings.SpacingMode = fixed;
    settings.OnPSpacing = 7;
    settings.Fudge = kFudgeSpread;
    settings.DoJiggle = settings.OmitPts = true;
    TGSimpleStream out(TGStreamBase::kNoHeader);
    settings.Put(out);
    // The sum is 61. A change to the stored layout shows here, before anything is read back.
    EXPECT_EQ(out.StreamSize(), 5 + 5 * 8 + 3 * 2 + 10);
    TGSimpleStream in(out.StreamData(), TGStreamBase::kNoHeader);
    aLinePatRec read;
    read.Get(in);
    EXPECT_EQ(Setting::To(read), Setting::To(settings));

    TGDB db;
    TGUnitRecord units = db.DefaultUnits();
    units.SetScale(48);
    db.SetDefaultUnits(units);
    // With ToScale as it is by default, the spacing of 7 is not used and the scale of 48 leads to
    // 3. With it off, the 7 is taken as it is.
    EXPECT_EQ(LinearPatSpec(&db, settings).mSpacing, 3);
    settings.ToScale = false;
    EXPECT_EQ(LinearPatSpec(&db, settings).mSpacing, 7);
}

} // namespace
