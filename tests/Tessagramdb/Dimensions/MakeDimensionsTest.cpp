/*
 * Checks the making and reshaping of dimensions by looking into the finished group.
 * MakeDimensionObject depends on more than its arguments, such as the defaults of the tools, the
 * modifier keys and the zoom, so these are set before it is called. The measuring line or arc with
 * the number is the first part; witness lines or a leader and the outside arrows follow, and a
 * part that is not needed stays in the list as an empty object. RebuildDimension, ChangeDimension
 * and SetCirLeader then work on such a group. Many cases run through kPoses, so that results hold
 * in each orientation.
 */
#include "Tessagramdb/Dimensions/MakeDimensions.h"

#include "Harness/Pictures.h"
#include "Harness/SavedDrawing.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Drawing/DrawDimText.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Selection/TGHandles.h"
#include "Tessagramdb/ToolsInHand.h"

#include <QScopedValueRollback>

using T = TGObjectType;
using Flag = TGDimensionDataRef::Flag;

namespace {

class MakeDimensions : public testing::Test
{
protected:
    MakeDimensions() { TakeArrowTool(); }

    /// Creates an angle in the same way as the tool with three points.
    TGObject Angle(const TGPoint& vertex, const TGPoint& a, const TGPoint& b, const TGPoint& place)
    {
        // The two legs are given as lines that meet in the vertex; a also serves as the point on
        // the first leg.
        return MakeDimensionObject(&db, a, place, a, vertex, vertex, b);
    }

    void SetDefaultFlag(Flag flag, bool on)
    {
        // Each kind of dimension has its own defaults, so the flag has to go to all of them.
        for (DimDefaults& defaults : db.ToolSettings().dimDefaults)
            defaults.SetFlag(flag, on);
    }

    /// Draws shapes with every kind of dimension.
    void DrawSampler()
    {
        TGTextStyleRecord style = db.ToolSettings().DTextInfo();
        // The pictures contain text, so they depend on this font and size.
        style.SetFont(Platform::Font(u"LiberationSans"_qs, 9));
        db.ToolSettings().SetDTextInfo(style);
        db.ToolSettings().SetArcTextInfo(style);

        const auto add = [this](const TGObject& object) { SetObject(&db, object); };
        add(PolyShape({{60, 60}, {204, 60}, {204, 132}, {186, 132}, {132, 168}, {60, 168}, {60, 60}}));
        add(MakeDimensionObject(&db, TGLine({60, 60}, {204, 60}), {130, 30}));
        add(MakeDimensionObject(&db, TGLine({60, 60}, {60, 168}), {30, 110}));
        add(MakeDimensionObject(&db, TGLine({204, 132}, {204, 114}), {235, 123}));
        {
            // Shift makes the dimension run along the slanted side; the guard lets go of the key
            // at the end of the block.
            const KeyInHand shift(KeyInHand::kShift);
            add(MakeDimensionObject(&db, TGLine({186, 132}, {132, 168}), {170, 172}));
        }
        const TGObject circle = CircleShape({330, 90}, 54), hole = CircleShape({330, 200}, 18);
        add(circle);
        add(hole);
        add(MakeDimensionObject(&db, circle, {350, 80}, true));
        add(MakeDimensionObject(&db, hole, {365, 175}, true));
        TakeArrowTool(radialDimensionToolID);
        add(MakeDimensionObject(&db, circle, {340, 120}, false));
        add(MakeDimensionObject(&db, circle, {400, 130}, false));
        // The flags stay as they are set for whatever is added below, so the order of these calls
        // decides how each dimension looks.
        SetDefaultFlag(Flag::arrowsInside, false);
        SetDefaultFlag(Flag::leaderOnLeft, true);
        TakeArrowTool(diameterDimensionToolID);
        add(MakeDimensionObject(&db, hole, {300, 235}, true));

        const auto angle = [&](TGPoint vertex, double degrees, TGPoint place) {
            const TGPoint a = vertex + Polar(50, 0), b = vertex + Polar(50, degrees);
            add(LineShape(a, vertex));
            add(LineShape(vertex, b));
            add(Angle(vertex, a, b, vertex + place));
        };
        angle({30, 340}, -25, Polar(80, -10));
        SetDefaultFlag(Flag::arrowsInside, true);
        angle({190, 340}, -120, Polar(70, -15));
        angle({350, 320}, -60, Polar(35, -100));
    }

    static QImage Drawn(TGDB& drawing)
    {
        return DrawnOnPage({0, 0, 470, 380}, 2,
                           [&](TGStrokeworks* env) { DrawList(env, drawing.CurrentList(), nullptr); });
    }

    TGDB db;
};

} // namespace

TEST_F(MakeDimensions, EveryKindLooksRightAndSurvivesSaving)
{
    DrawSampler();
    EXPECT_TRUE(MatchesPicture(Drawn(db), u"Dimensions"_qs));
    const std::unique_ptr<TGDB> opened = SavedAndOpened(db);
    // The reopened drawing is compared with the one in memory, not with the stored picture, so
    // this check speaks of saving alone.
    EXPECT_TRUE(SamePicture(Drawn(*opened), Drawn(db), u"DimensionsOpened"_qs));
    // Shapes that are no groups pass by their type; each group must still be a whole dimension of
    // its kind.
    for (const TGObject& object : opened->CurrentList())
        EXPECT_TRUE(object.ObjectType() != T::grp || IsWholeDimension(object, object.SpecialGroupKind()));
}

TEST_F(MakeDimensions, ALineShowsATrueLengthAsItsPlaceAsksForIt)
{
    // The place (2.33, 5.96) lies at a right angle to the middle of the wall, (4.33, 2.5), so the
    // true length of 10 is measured; (4.3, 8) is level with the middle and gives the horizontal
    // 8.66. The roof gets its horizontal 9.06 even at a right angle, as long as 25 degrees is not
    // among the drawing's angles, unless the way asks for the side.
    const TGPoint wall = Polar(10, 30), roof = Polar(10, 25);
    using Way = DimensionWay;
    const struct
    {
        TGPoint end, place;
        double length;
        Way way = Way::ofPoints;
    } cases[] = {
        {{3, 0}, {9, 1.5}, 3},
        {{3, 0}, {9, 0}, 3},
        {{0, 3}, {0, 9}, 3},
        {{1, 0.36}, {5, 2}, 1},
        {{1, 0.36}, {3, 0.2}, 0.36},
        {{1, 0.36}, {0.9, 3}, 1},
        {{1, 0.36}, {0.95, 0.2}, 0.36},
        {{1, 1}, {5, 5}, 1},
        {wall, {2.33, 5.96}, 10},
        {wall, {4.3, 8}, wall.h},
        {wall, {2.33, 5.96}, wall.h, Way::levelOrUpright},
        {wall, {4.3, 8}, 10, Way::alongPoints},
        {roof, {4.11, 3.02}, roof.h},
        {roof, {4.11, 3.02}, 10, Way::ofSide},
    };
    // The factors scale each case and mirror it, and the two points are tried in both orders; none
    // of this may change the length.
    for (const TGPoint& metre : {TGPoint(50, 50), TGPoint(50, -50), TGPoint(-50, 50)})
        for (const auto& [end, place, length, way] : cases) {
            const TGPoint start(7, 5), at = start + place * metre;
            for (const TGLine& points :
                 {TGLine(start, start + end * metre), TGLine(start + end * metre, start)}) {
                const TGLine line = PlaceDimensionLine(&db, points, at, way);
                EXPECT_NEAR(line.Length() / 50, length, 1e-9) << end.h << " " << place.h;
                EXPECT_NEAR(line.Distance(at), 0, 1e-9) << end.h << " " << place.h;
            }
        }
}

TEST_F(MakeDimensions, AnAngleOfOnesOwnIsMeasuredAlongItself)
{
    const TGLine roof({0, 0}, Polar(200, 25));
    const TGPoint place = roof.MidPt() + Polar(40, 115);
    EXPECT_NEAR(PlaceDimensionLine(&db, roof, place, DimensionWay::ofPoints).Length(), roof.p2.h, 1e-9);
    // The angles belong to the drawing. With 25 degrees among them, the same place gives 200
    // instead of 200 * cos(25°) = 181.26.
    std::vector<double> angles = db.ConstrainAngles();
    angles[4] = DegToRad(25);
    db.SetConstrainAngles(angles);
    EXPECT_NEAR(PlaceDimensionLine(&db, roof, place, DimensionWay::ofPoints).Length(), 200, 1e-9);
}

TEST_F(MakeDimensions, ALinearOneHasItsLineAtThePlaceAndWitnessLinesToThePoints)
{
    const TGObjectList parts = MakeDimensionObject(&db, TGLine({0, 0}, {144, 20}), {72, 80}).GroupList();
    EXPECT_TRUE(Runs(parts[0].Line(), {0, 80}, {144, 80}));
    // Witness lines start 4.5 from their point and end 8 beyond the dimension line: 0 + 4.5 to 80
    // + 8 here, and 20 + 4.5 to 88 for the other point.
    EXPECT_TRUE(Runs(parts[1].Line(), {0, 4.5}, {0, 88}));
    EXPECT_TRUE(Runs(parts[2].Line(), {144, 24.5}, {144, 88}));
    EXPECT_TRUE(parts[3].EmptyObject() && parts[4].EmptyObject());
    EXPECT_TRUE(parts[0].ArrowAtEnd() && !parts[1].ArrowAtEnd() && parts[1].PenSize() == 0.5);

    EXPECT_TRUE(MakeDimensionObject(&db, TGLine({5, 5}, {5, 5}), {5, 50}).EmptyObject());
}

TEST_F(MakeDimensions, AShortOneHasItsArrowsOutside)
{
    // The poses turn the points, and the key keeps the measure along them in each.
    const KeyInHand aligned(KeyInHand::kShift);
    for (const Pose& pose : kPoses) {
        const auto at = [&pose](double h, double v) { return pose(TGPoint(h, v)); };
        const TGObjectList parts = MakeDimensionObject(&db, {at(0, 0), at(20, 0)}, at(70, 30)).GroupList();
        // At a length of 20 the line itself has no pen; the arrows sit on two lines of 36 that run
        // outward from its ends. At a length of 36 there is room inside, and the first of these
        // parts is empty.
        EXPECT_TRUE(Runs(parts[0].Line(), at(0, 30), at(20, 30))) << pose;
        EXPECT_TRUE(Runs(parts[3].Line(), at(0, 30), at(-36, 30))) << pose;
        EXPECT_TRUE(Runs(parts[4].Line(), at(20, 30), at(56, 30))) << pose;
        EXPECT_TRUE(!parts[0].PenPattern() && parts[3].PenPattern());
        EXPECT_TRUE(parts[4].ArrowAtStart() && !parts[4].ArrowAtEnd());
    }
    EXPECT_TRUE(MakeDimensionObject(&db, TGLine({0, 0}, {36, 0}), {0, 30}).GroupList()[3].EmptyObject());
}

TEST_F(MakeDimensions, NoWitnessLineRunsThroughANumberThatIsWiderThanItsGap)
{
    // The tool has no fill, so a fill in the number is one that the dimension added by itself.
    TakeArrowTool()->SetFillPattern(kNonePat());
    for (DimDefaults& defaults : db.ToolSettings().dimDefaults)
        defaults.SetNumTolerances(kNoTolerance);
    const TGObject narrow = MakeDimensionObject(&db, TGLine({100, 100}, {110, 100}), {105, 60}),
                   wide = MakeDimensionObject(&db, TGLine({100, 200}, {172, 200}), {136, 160});
    const TGObject& number = narrow.GroupList()[kMeasuringPart];
    EXPECT_TRUE(number.FillPattern());
    EXPECT_FALSE(wide.GroupList()[kMeasuringPart].FillPattern());

    SetObject(&db, narrow);
    const TGRect text = number.TextRect();
    const auto inkIn = [&](const TGRect& area) {
        const QImage page =
            DrawnOnPage(area, 4, [&](TGStrokeworks* env) { DrawList(env, db.CurrentList(), nullptr); });
        int ink = 0;
        for (int y = 0; y < page.height(); ++y)
            for (int x = 0; x < page.width(); ++x)
                ink += qGray(page.pixel(x, y)) < 128;
        return ink;
    };
    // With the digits invisible, dark pixels inside the text could come only from the witness
    // lines behind it. None may show there, but they have to reappear in the strip along the
    // bottom edge.
    db.CurrentList()[0].GroupList()[kMeasuringPart].SetPenAlpha(0); // only the background of the number
    EXPECT_EQ(inkIn({text.left + 3, text.top + 4, text.right - 3, text.bottom - 4}), 0);
    EXPECT_GT(inkIn({text.left, text.bottom - 2, text.right, text.bottom}), 0) << "no larger than the number";

    // A number that becomes longer later.
    SetObject(&db, wide);
    const TGObjectSpec grown(db.CurrentList().size() - 1, db.CurrentList());
    DimDefaults settings = db.ToolSettings().dimDefaults[kLinearDimension];
    settings.SetNumTolerances(kTwoTolerances);
    settings.SetTolerance1(72 / 256.0);
    settings.SetTolerance2(-72 / 256.0);
    // The flags name the settings to be taken over. The longer text no longer fits the gap of 72,
    // so the fill has to be decided again on this change, not just on creation.
    ChangeDimension(&db, grown, settings, "a length of ^^ with tolerances",
                    {.numTolerances = true, .tolerance1 = true, .tolerance2 = true, .text = true});
    EXPECT_TRUE(grown->GroupList()[kMeasuringPart].FillPattern());
}

TEST_F(MakeDimensions, ANumberBesideASlantedLineHidesNothing)
{
    TGObject slanted(T::dimLine);
    slanted.SetLinePts({0, 0}, {200, 200});
    DimLine(&db, slanted, 1.0);
    slanted.SetTextJustification(kTextByUser);
    const auto isStruckOutAt = [&slanted](const TGPoint& place) {
        slanted.SetTextCenterPt(place);
        return RunsThroughNumber(slanted, slanted);
    };
    EXPECT_TRUE(isStruckOutAt({100, 100}));
    // This place is inside the box around the line but about 71 away from the line itself, so
    // comparing boxes would give the wrong answer.
    EXPECT_FALSE(isStruckOutAt({150, 50}));
}

TEST_F(MakeDimensions, ANumberThatFindsNoRoomStaysInItsPlace)
{
    TGObject narrow = MakeDimensionObject(&db, TGLine({100, 100}, {110, 100}), {105, 60});
    TGObject huge = narrow.Copy();
    // The neighbor's number covers 2000 by 2000 around the origin, so there is no free place
    // nearby, and neither rectangle nor justification may change.
    huge.GroupList()[kMeasuringPart].SetTextRect({-1000, -1000, 1000, 1000});
    const TGRect before = narrow.GroupList()[kMeasuringPart].TextRect();
    KeepNumberClear(&db, narrow, {huge});
    EXPECT_EQ(narrow.GroupList()[kMeasuringPart].TextRect(), before);
    EXPECT_EQ(narrow.GroupList()[kMeasuringPart].TextJustification(), kTextAbove);
}

TEST_F(MakeDimensions, AnAngleHasTheToleranceThatWasSetBefore)
{
    constexpr EAAccuracy kMinutes = 7;
    DimDefaults& defaults = db.ToolSettings().dimDefaults[kAngularDimension];
    defaults.SetNumTolerances(kOneTolerance);
    // The tolerance is in degrees and is written with the accuracy of the angle: 5 becomes 5° 0'.
    defaults.SetTolerance1(5);
    defaults.SetAngleAccuracy(kMinutes);
    const TGObject angle = Angle({0, 0}, Polar(50, 0), Polar(50, -60), Polar(80, -10));
    const DimensionTextParts text = DecomposeDimensionString(angle.GroupList()[kMeasuringPart].DimText());
    EXPECT_EQ(text.number + text.tolerance1, "60° 0' ±5° 0' ");
}

TEST_F(MakeDimensions, WitnessLinesKeepTheirPlacesAndFollowTheSettings)
{
    const QScopedValueRollback settings(gDimSettings);
    // With -1 the witness line begins 8 before the dimension line and ends 8 beyond it: 50 - 8 =
    // 42 to 58. The other point, at 48, is nearer than that, so its line is left out, but the
    // empty part keeps the later ones at their index.
    gDimSettings.SetWitShort(-1);
    const TGObjectList parts = MakeDimensionObject(&db, TGLine({0, 0}, {300, 48}), {150, 50}).GroupList();
    EXPECT_TRUE(Runs(parts[1].Line(), {0, 42}, {0, 58}));
    EXPECT_TRUE(parts.size() == 5 && parts[2].EmptyObject());

    const auto hasWitnesses = [this](double zoom, double length) {
        db.SetZoom(zoom);
        return MakeDimensionObject(&db, TGLine({0, 0}, {300, 0}), {150, length})
            .GroupList()[1]
            .NotEmptyObject();
    };
    // How short a distance still gets witness lines depends on the zoom: 3 is enough at 4, but not
    // at 0.25.
    EXPECT_TRUE(hasWitnesses(0.25, 5)) << "a drawing from afar is the same on paper";
    EXPECT_FALSE(hasWitnesses(0.25, 3));
    EXPECT_TRUE(hasWitnesses(4, 3));
}

TEST_F(MakeDimensions, ACircleGetsALeaderFromOutside)
{
    for (const Pose& pose : kPoses) {
        const auto at = [&pose](double h, double v) { return pose(TGPoint(h, v)); };
        const TGObjectList inside =
            MakeDimensionObject(&db, pose(CircleShape({}, 50)), at(3, 4), true).GroupList();
        // (3, 4) points toward (30, 40) on a circle of 50, so the diameter runs along that
        // direction through the center. A place inside needs no leader.
        EXPECT_TRUE(Runs(inside[0].Line(), at(-30, -40), at(30, 40))) << pose;
        EXPECT_TRUE(inside[1].EmptyObject() && inside[0].DimText().endsWith(u'D'));

        const TGObject arc = pose(ArcShape({}, 50, 90, 90));
        EXPECT_TRUE(MakeDimensionObject(&db, arc, at(30, 40), false).GroupList()[1].EmptyObject()) << pose;
        const TGObjectList outside = MakeDimensionObject(&db, arc, at(60, 80), false).GroupList();
        EXPECT_TRUE(Runs(outside[0].Line(), at(0, 0), at(30, 40))) << pose;
        EXPECT_TRUE(Runs({outside[1].PolyPoints(0), outside[1].PolyPoints(1)}, at(30, 40), at(60, 80)));
        // The number begins 16 + 8 = 24 to the right of the place. The offset is added after the
        // pose, so the side is the same in each orientation.
        EXPECT_TRUE(LiesAt(outside[0].TextRect().MidLeft(), at(60, 80) + TGPoint(16 + 8, 0)));
        EXPECT_TRUE(outside[0].DimText().endsWith(u'R'));
    }
}

TEST_F(MakeDimensions, TheArrowOfARadiusTouchesTheArcWhereverItsPlaceIs)
{
    // The arc covers the quarter from (50, 0) to (0, 50). For a place on the far side, the radius
    // turns round to the opposite point, while a diameter touches the arc with its other end
    // anyway. If neither direction meets the arc, as for (80, -60), both go to the nearer end of
    // the arc.
    const struct
    {
        TGPoint place, radiusEnd, diameterEnd;
    } cases[] = {
        {{60, 80}, {30, 40}, {30, 40}},     {{-60, -80}, {30, 40}, {-30, -40}},
        {{-15, -20}, {30, 40}, {-30, -40}}, {{80, -60}, {50, 0}, {50, 0}},
        {{-60, 80}, {0, 50}, {0, 50}},
    };
    for (const Pose& pose : kPoses)
        for (const double way : {1, -1})
            for (const auto& [place, radiusEnd, diameterEnd] : cases) {
                SCOPED_TRACE(testing::Message()
                             << pose << ", way " << way << ", place " << place.h << ' ' << place.v);
                const TGObject arc = pose(ArcShape({}, 50, way > 0 ? 90 : 180, 90 * way));
                const auto line = [&](bool diameter) {
                    return MakeDimensionObject(&db, arc, pose(place), diameter).GroupList()[0].Line();
                };
                EXPECT_TRUE(Runs(line(false), pose(TGPoint()), pose(radiusEnd)));
                EXPECT_TRUE(Runs(line(true), pose(-diameterEnd), pose(diameterEnd)));
            }
}

TEST_F(MakeDimensions, AnAngleIsTheOneInWhichItsPlaceLies)
{
    // A place between the legs, or on one of them, gives their angle. At 100 it gives the rest of
    // the circle, 60 - 360 = -300, and at 300 the angle to the extended second leg, 60 - 180 =
    // -120. Legs in one line give the half circle on the side of the place.
    const struct
    {
        double leg, place, sweep;
    } cases[] = {
        {60, 30, 60},   {-60, -30, -60}, {60, 100, -300},  {60, 300, -120}, {150, 10, 150},
        {90, 0, 90},    {60, 0, 60},     {60, 60, 60},     {-60, -60, -60}, {150, 0, 150},
        {180, 90, 180}, {180, 20, 180},  {180, -90, -180},
    };
    for (const Pose& pose : kPoses)
        for (const auto& [leg, place, sweep] : cases) {
            SCOPED_TRACE(testing::Message() << pose << ", leg " << leg << ", place " << place);
            const TGObject angle =
                Angle(pose(TGPoint()), pose(Polar(100, 0)), pose(Polar(40, leg)), pose(Polar(70, place)));
            ASSERT_TRUE(IsWholeDimension(angle, TGGroupType::angDim));
            const TGObjectList parts = angle.GroupList();
            EXPECT_TRUE(LiesAt(parts[0].UnRtRect().MidPt(), pose(TGPoint())));
            EXPECT_NEAR(RadToDeg(parts[0].ArcAngle()), sweep, 1e-6);
            // The number goes to the middle of the angle, not to the place; only the place's
            // distance of 70 is kept.
            EXPECT_TRUE(LiesAt(parts[0].TextRect().MidPt(), pose(Polar(70, sweep / 2))));
            // The first leg is 100 long and reaches past the arc at 70, so it needs no witness
            // line. The second is only 40 long, and its witness line runs on to 70 + 8 = 78.
            EXPECT_TRUE(parts[1].EmptyObject());
            EXPECT_TRUE(LiesAt(parts[2].Line().p2, pose(Polar(78, sweep))));
        }
}

TEST_F(MakeDimensions, MinutesKeepTheirDegreesAndEndWithoutABlank)
{
    constexpr EAAccuracy kMinutes = 7;
    // Leading zeros are to be stripped, but before minutes the 0° has to stay. The stored text
    // ends with a blank, which is gone from the string that GetDimensionString returns.
    db.SetStripLeadingZeros(true);
    db.ToolSettings().dimDefaults[kAngularDimension].SetAngleAccuracy(kMinutes);
    const TGObject arc = Angle({}, {500, 0}, Polar(500, 0.5), Polar(600, 0.25)).GroupList()[kMeasuringPart];
    EXPECT_EQ(arc.DimText(), u"^0° 30' ^"_qs);
    EXPECT_EQ(GetDimensionString(arc.DimData()).main, u"^0° 30'^"_qs);
}

TEST_F(MakeDimensions, LinesWithoutAVertexHaveNoAngle)
{
    for (const Pose& pose : kPoses) {
        const TGLine a = pose(TGLine({0, 0}, {100, 0}));
        // In order: a parallel line, the same line, a part of it, and a line without length. None
        // of them crosses the first in a single point.
        const TGLine others[] = {
            {{0, 30}, {100, 30}}, {{0, 0}, {100, 0}}, {{0, 0}, {50, 0}}, {{9, 9}, {9, 9}}};
        for (const TGLine& other : others) {
            const TGLine b = pose(other);
            EXPECT_TRUE(MakeDimensionObject(&db, a.MidPt(), pose(TGPoint(50, 10)), a.p1, a.p2, b.p1, b.p2)
                            .EmptyObject())
                << pose;
        }
    }
}

TEST_F(MakeDimensions, OutsideArrowsOfAnAngleRunAwayFromIt)
{
    SetDefaultFlag(Flag::arrowsInside, false);
    for (const double way : {1, -1}) {
        const TGObjectList parts = Angle({}, {100, 0}, Polar(100, 30 * way), Polar(5, 10 * way)).GroupList();
        TGLine first, second;
        parts[3].GetArcPoints(first.p1, first.p2);
        parts[4].GetArcPoints(second.p1, second.p2);
        // Each outside arrow is an arc of a quarter turn: one from 0 backward, the other from 30
        // on to 120, mirrored for the other way.
        EXPECT_TRUE(Runs(first, Polar(5, 0), Polar(5, -90 * way)));
        EXPECT_TRUE(Runs(second, Polar(5, 30 * way), Polar(5, 120 * way)));
    }
}

TEST_F(MakeDimensions, TextsThatTheUserPlacesStartAtTheirDimension)
{
    for (DimDefaults& defaults : db.ToolSettings().dimDefaults)
        defaults.SetJustification(kTextByUser);
    const auto text = [](const TGObject& dimension) { return dimension.GroupList()[0].TextRect().MidPt(); };
    EXPECT_TRUE(LiesAt(text(MakeDimensionObject(&db, TGLine({200, 0}, {300, 0}), {250, 50})), {250, 50}));
    // The place (30, 40) gives only the radius, 50; the text starts in the middle of the angle, at
    // 45.
    EXPECT_TRUE(LiesAt(text(Angle({}, {100, 0}, {0, 100}, {30, 40})), Polar(50, 45)));
}

TEST_F(MakeDimensions, CirclesArePickedThroughOtherKinds)
{
    // At (50, 0) the line touches the circle, so both are under the point, and the line must not
    // keep the circle from being found. At (50, 80) there is only the line.
    Scene scene({}, {CircleShape({}, 50), LineShape({50, -90}, {50, 90})});
    TGObject picked;
    EXPECT_TRUE(PickCircleDimObj(&scene.db, picked, {50, 0}) && SameShape(picked, CircleShape({}, 50)));
    EXPECT_FALSE(PickCircleDimObj(&scene.db, picked, {50, 80}));
}

TEST_F(MakeDimensions, ALeaderStaysOnTheSideToWhichItWasFlipped)
{
    // The list is passed by value, and the checks below rely on the copy sharing its objects with
    // the original.
    const std::function<void(TGObjectList)> flips[] = {
        [&](TGObjectList list) {
            MirrorObject(&db, 0, list, {0, 0}, {0, 100}, false);
        },
        [&](TGObjectList list) {
            list[0].Map(&db, {0, 0, 1, 1}, {0, 0, -1, 1});
        },
        [&](TGObjectList list) { list[0].Rotate(&db, std::numbers::pi, {}); }};
    TakeArrowTool(radialDimensionToolID);
    for (const auto& flip : flips) {
        TGObjectList list;
        list.Append(&db, MakeDimensionObject(&db, CircleShape({0, 0}, 50), {80, 40}, false));
        flip(list);
        // The flipped place is at -80. If rebuilding sent the leader to the right again, it would
        // end above -80, so a limit of -81 tells the two sides apart.
        RebuildDimension(&db, list[0], 1);
        const TGObjectList parts = list[0].GroupList();
        EXPECT_LT(parts[kCircleLeaderPart].PolyPoints(2).h, -81);
        EXPECT_LT(parts[kMeasuringPart].TextRect().right, -81);
    }
}

TEST_F(MakeDimensions, ANumberBesideItsLeaderKeepsItsGapInAnotherSize)
{
    TakeArrowTool(radialDimensionToolID);
    const TGRect unit(0, 0, 1, 1);
    for (const TGPoint& factors : {TGPoint(1, 1), TGPoint(0.5, 0.5), TGPoint(3, 3), TGPoint(-0.5, 0.5)}) {
        TGObject dimension = MakeDimensionObject(&db, CircleShape({0, 0}, 50), {80, 40}, false);
        // The shape is mapped to another size, but the gap must have its constant width again. A
        // negative factor puts the number left of the leader, so the gap is then measured from its
        // right edge.
        dimension.Map(&db, unit, {0, 0, factors.h, factors.v});
        const TGObjectList parts = dimension.GroupList();
        const TGPoint end = parts[kCircleLeaderPart].PolyPoints(2);
        const TGRect text = parts[kMeasuringPart].TextRect();
        EXPECT_NEAR(factors.h < 0 ? end.h - text.right : text.left - end.h, kCircleLeaderTextGap, 1e-9);
        EXPECT_NEAR(text.MidPt().v, end.v, 1e-9);
    }
}

TEST_F(MakeDimensions, OfASmallCircleShowTheirArrowsOutside)
{
    const TGPoint outside(60, -40), inside(1, 1);
    for (const bool isDiameter : {false, true}) {
        SCOPED_TRACE(isDiameter);
        TakeArrowTool(isDiameter ? diameterDimensionToolID : radialDimensionToolID);
        const auto dimension = [&](double radius, const TGPoint& place) {
            TGObject made = MakeDimensionObject(&db, CircleShape({0, 0}, radius), place, isDiameter);
            NoteArrowPlaces(made);
            RebuildDimension(&db, made, 1);
            return made;
        };
        TGObject large = dimension(50, outside);
        EXPECT_FALSE(PartsShowArrowsOutside(large));
        // This shrinks the radius from 50 to 3, and the arrows move outside on the next rebuild.
        large.Map(&db, {0, 0, 50, 50}, {0, 0, 3, 3});
        RebuildDimension(&db, large, 1);
        EXPECT_TRUE(PartsShowArrowsOutside(large));
        TGObject small = dimension(3, outside);
        const TGObject& line = small.GroupList()[kMeasuringPart];
        EXPECT_TRUE(PartsShowArrowsOutside(small));
        EXPECT_EQ(line.PenPattern(), kNonePat());

        const auto drawsOwnStubs = [](const TGObject& dimLine) {
            return dimLine.PenPattern() != kNonePat() && !dimLine.DimFlag(Flag::arrowsInside);
        };
        // With the place inside, only a diameter draws outside arrows on its own line. With the
        // place outside, that line has no pen at all, and moving the place there and back must
        // switch between the two.
        EXPECT_EQ(drawsOwnStubs(dimension(3, inside).GroupList()[kMeasuringPart]), isDiameter);
        SetCirLeader(&db, small, kFirstEndHandle, inside, 1);
        EXPECT_EQ(drawsOwnStubs(line), isDiameter);
        SetCirLeader(&db, small, kFirstEndHandle, outside, 1);
        EXPECT_TRUE(PartsShowArrowsOutside(small));
        EXPECT_EQ(line.PenPattern(), kNonePat());
    }
}

TEST_F(MakeDimensions, SayWhatTheyMeasureWhenTheScaleChanges)
{
    const auto add = [&](const QString& text) {
        TGObject dimension = MakeDimensionObject(&db, TGLine({0, 0}, {72, 0}), {36, -20});
        // A null text leaves the measured one; a typed text without ^ marks holds no number to be
        // updated.
        if (!text.isNull())
            dimension.GroupList()[kMeasuringPart].SetDimText(text);
        db.SetUndo();
        SetObject(&db, dimension);
    };
    const auto numbers = [&] {
        QStringList texts;
        for (TGObjectIterator each(&db, false, &TGObject::VisibleObjectTest, AllLayers); each.Next();) {
            const TGObject& object = *each.Object();
            const TGObject* const measuring = MeasuringPartOf(
                object.SpecialGroupKind() == TGGroupType::plain ? object.GroupList()[0] : object);
            texts << StringWithDimensionSymbolsRemoved(measuring->DimText());
        }
        return texts.join(' ').toStdString();
    };
    for (DimDefaults& defaults : db.ToolSettings().dimDefaults)
        defaults = DimDefaults(0, 0, kTextCentered, kInches, defaults.Flags());
    add({});
    add(u"typed"_qs);
    add({});
    db.UnselectAll();
    // The third dimension goes into a plain group, so a change of scale has to reach nested ones
    // too.
    db.CurrentList()[2].Select();
    db.GroupSelected();
    ASSERT_EQ(numbers(), "1\" typed 1\"");

    // A dimension that is restored must use the current scale.
    db.SetUndo();
    db.CurrentList()[0].VirtualDelete(&db);
    // The step shows that the scale adds nothing to undo: the Undo below brings back the deleted
    // dimension and leaves the scale at 10.
    const long step = db.UndoRec().current;
    db.SetDefaultDrawingScale(10);
    EXPECT_EQ(numbers(), "typed 10\"");
    EXPECT_EQ(db.UndoRec().current, step) << "the change is no step";
    db.Undo();
    EXPECT_EQ(numbers(), "10\" typed 10\"");
    // The layer's own scale takes precedence over the drawing's 10.
    db.CurrentLayer()->SetEffectiveScale(20);
    EXPECT_EQ(numbers(), "20\" typed 20\"");

    db.AddLayer(); // at the drawing's scale
    db.SelectAll();
    // The new layer is at 10, so the move changes the numbers, and undoing it brings back those of
    // 20.
    db.MoveSelectionToLayer(1);
    EXPECT_EQ(numbers(), "10\" typed 10\"");
    db.Undo();
    EXPECT_EQ(numbers(), "20\" typed 20\"");

    TGDB other;
    // The other drawing has its own scale, so the copy measures 1 inch again.
    CopySrcToDst(&db, &other, &TGObject::VisibleObjectTest, AllLayers);
    EXPECT_EQ(StringWithDimensionSymbolsRemoved(other.CurrentList()[0].GroupList()[0].DimText()), u"1\""_qs);
}
