/*
 * Checks spirals and swirls first as plain calculations and then as work with the tools. The plain
 * tests pass nullptr for the document and compare points, radii and sizes with values that can be
 * worked out by hand. The tests on SpiralTools queue pointer and key events, play them with Run,
 * and then look at the objects and the undo position. In both halves the centre and the outer
 * point come first, and the turn and the inner radius decide the rest.
 */
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Freehand/SpiralDraw.h"
#include "TessagramPro/Tools/Freehand/SpiralJob.h"
#include "TessagramPro/Tools/Freehand/SwirlInfo.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Text/CreateTextObject.h"

using T = TGObjectType;

namespace {

const TGToolID kSpiral = TGUUID::Literal("5b0d1b5e-6c1f-4d0a-8a57-2d4f6e90c311");

TEST(Spiral, TurnsWithThePointerAndEndsWhereItWasClicked)
{
    // SetTotAng adds the turn since the previous call, so the sum has to live outside the loop and
    // can grow beyond 360. Steps of 30 degrees stay well below half a turn, where the direction
    // would be ambiguous.
    double total = 0;
    const TGPoint centre(100, 100), outer(200, 100);
    for (int angle = 0; angle <= 720; angle += 30) {
        TGPoint pointer(180, 100);
        pointer.Rotate(DegToRad(angle), centre); // clockwise on screen
        SetTotAng(outer, centre, pointer, total);
    }
    EXPECT_NEAR(total, 720, 1e-6);

    for (const bool logarithmic : {false, true}) {
        aSpiralRec set;
        set.ToBezier = false;
        set.Logarithmic = logarithmic;
        for (const double radius : {20., 100.}) {
            // The points run from the inner end to the outer one. Two whole turns bring the outer
            // end back to the given point.
            const TGObject spiral = SetSpiral(nullptr, {radius, 0}, {}, 720, set);
            const std::vector<TGPoint> points = spiral.PolygonRef().Points();
            EXPECT_EQ(points.back(), TGPoint(radius, 0));
            // A logarithmic spiral multiplies its radius along the way and so cannot start at
            // zero. Without an inner radius it begins at 2, for the outer radius 20 as well as for
            // 100.
            EXPECT_NEAR(points.front().Length(), logarithmic ? 2 : 0, 1e-9);
        }
    }
    // Halfway in, the logarithmic radius is the geometric mean, the root of 200 * 2, which is 20.
    // The linear one below is the plain mean of 100 and 0.
    EXPECT_NEAR(SpiralRadius(200, 2, true, 0.5), 20, 1e-9);
    EXPECT_NEAR(SpiralRadius(100, 0, false, 0.5), 50, 1e-9);
    // Three degrees are too small a turn for a spiral, and a straight line results.
    EXPECT_EQ(SetSpiral(nullptr, {50, 0}, {}, 3, {}).ObjectType(), T::line);
}

/// This also holds for the stored curve, whose deviation from the exact spiral must be too small to see.
TEST(Spiral, IsOneWhereverItIsMeasured)
{
    constexpr double kRadius = 300, kTurns = 3, kUnseen = 0.014;
    for (const bool logarithmic : {false, true})
        for (const double turns : {0.5, -kTurns}) {
            aSpiralRec set;
            set.Logarithmic = logarithmic;
            set.TrueInnerRadius = 20;
            const TGObject spiral = SetSpiral(nullptr, {kRadius, 0}, {}, 360 * turns, set);
            ASSERT_EQ(spiral.ObjectType(), T::bez);
            const long curves = LastSegmentIndex(spiral.PolygonRef()) + 1;
            for (long curve = 0; curve < curves; ++curve)
                for (const double part : {0., 0.25, 0.5, 0.75, 1.}) {
                    // Parts 0 and 1 are included, so a joint between two curves is measured from
                    // both sides.
                    const TGPoint point = GetBezSegment(spiral.PolygonRef(), curve).TPt(part);
                    const double way = 1 - (curve + part) / curves; // approximate position along the spiral
                    // The outer end lies at angle 0, and the inner end at the full turn with its
                    // sign reversed.
                    const double angle = -360 * turns * way;
                    // The curves need not cover equal parts of the turn, so the estimate is
                    // corrected by the angle actually measured. With half a turn, a difference of
                    // 1.8 degrees shifts the share by 1.8 / 180 = 0.01.
                    const double share = way - GetDeltaAngle(angle, GetAngle({}, point)) / (360 * turns);
                    EXPECT_NEAR(point.Length(), SpiralRadius(kRadius, 20, logarithmic, share), kUnseen)
                        << logarithmic << ' ' << turns << ' ' << curve << ' ' << part;
                }
        }
}

TEST(Swirl, CarriesCopiesInwardsAndMakesThemSmaller)
{
    aSwirlRec set;
    set.IsLogthic = false;
    set.NbrDistributes = 10;
    const TGObject seed = CircleShape({100, 0}, 10);
    const SwirlInfo swirl(nullptr, set, {100, 0}, {}, 360, seed);
    ASSERT_EQ(swirl.Count(), 9); // the tenth would have no size
    TGObject copy = seed.Copy();
    swirl.SwirlAnObj(nullptr, copy, 5);
    // Copy 5 of 10 has made half of the turn and half of the way inwards: from (100, 0) to (-50,
    // 0), with the width halved from 20 to 10.
    EXPECT_LT(LineLength(copy.Bounds().MidPt(), {-50, 0}), 1e-6);
    EXPECT_NEAR(copy.Bounds().Width(), 10, 1e-6);
    // With an inner radius of 50 the tenth copy keeps half its size, so it counts. After the full
    // turn it lies at (50, 0).
    set.TrueInnerRadius = 50;
    const SwirlInfo open(nullptr, set, {100, 0}, {}, 360, seed);
    ASSERT_EQ(open.Count(), 10);
    copy = seed.Copy();
    open.SwirlAnObj(nullptr, copy, 10);
    EXPECT_LT(LineLength(copy.Bounds().MidPt(), {50, 0}), 1e-6);
    EXPECT_NEAR(copy.Bounds().Width(), 10, 1e-6);
    set.TrueInnerRadius = 0;
    set.TheMode = SwirlMode::byAngle;
    EXPECT_EQ(SwirlInfo(nullptr, set, {100, 0}, {}, 360, seed).Count(), 35);
    set.TheMode = SwirlMode::touching;
    const SwirlInfo touching(nullptr, set, {100, 0}, {}, 360, seed);
    // Seen from the centre, a circle of radius 10 at distance 100 spans about 11.5 degrees. Size
    // and distance shrink together, so this angle stays the same along the swirl.
    EXPECT_NEAR(double(touching.Count()), 360 / 11.5, 1.5);
}

TEST(Swirl, KeepsAGroupTogetherThatOnlyMovesOrShrinks)
{
    const TGObject pair(T::grp);
    for (const double h : {90, 110})
        pair.GroupList().Append(nullptr, CircleShape({h, 0}, 10));
    for (const bool shrinks : {false, true}) {
        aSwirlRec set;
        set.IsLogthic = false;
        set.NbrDistributes = 10;
        set.RotateItems = false;
        set.ScaleItems = shrinks;
        TGObject copy = pair.Copy();
        SwirlInfo(nullptr, set, {100, 0}, {}, 360, pair).SwirlAnObj(nullptr, copy, 5);
        const TGObjectList circles = copy.GroupList();
        EXPECT_LT(LineLength((circles[0].Bounds().MidPt() + circles[1].Bounds().MidPt()) / 2, {-50, 0}),
                  1e-6);
        const double size = circles[0].Bounds().Width();
        EXPECT_NEAR(size, shrinks ? 10 : 20, 1e-6);
        // A positive distance shows that the pair was not rotated, since half a turn would
        // exchange the circles. They touch before and after, so the distance equals the width.
        EXPECT_TRUE(EqualTPt(circles[1].Bounds().MidPt() - circles[0].Bounds().MidPt(), {size, 0}, 1e-6));
    }
}

TEST(Swirl, MakesLettersSmallerToo)
{
    aSwirlRec set;
    set.IsLogthic = false;
    set.NbrDistributes = 10;
    TGObject letter;
    CreateTextObject(u"M"_qs, 40, false, false, 0, {90, -20}, letter);
    TGObject copy = letter.Copy();
    SwirlInfo(nullptr, set, {100, 0}, {}, 360, letter).SwirlAnObj(nullptr, copy, 5); // rotated by 180 degrees
    EXPECT_NEAR(copy.Bounds().Height(), letter.Bounds().Height() / 2, 1);
}

TEST(Swirl, TurnsAndShrinksPhotographsLikeShapes)
{
    TGObject photo(T::bits);
    photo.SetImage(QImage(40, 20, QImage::Format_RGB32));
    photo.SetDestRect({80, -10, 120, 10});
    photo.SetCropRect({90, -10, 120, 10});
    aSwirlRec set;
    set.IsLogthic = false;
    set.NbrDistributes = 6;
    const SwirlInfo swirl(nullptr, set, {100, 0}, {}, 360, photo);
    for (const long number : {1, 4}) {
        TGObject copy = photo.Copy();
        swirl.SwirlAnObj(nullptr, copy, number);
        for (const TGPoint& corner : {TGPoint(120, 10), TGPoint(90, -10)}) {
            const TGRect crop = copy.CropRect();
            TGPoint placed = corner.h > 100 ? crop.BottomRight() : crop.TopLeft();
            // The crop rectangle is stored unrotated. Turning its corner about its own middle
            // gives the place where it appears, which must be where Placement maps the original
            // corner.
            RotatePtAboutFWRadians(placed, -copy.RotationAngle(), crop.MidPt());
            EXPECT_LT(LineLength(placed, TGPoint(swirl.Placement(number).map(corner))), 1e-6) << number;
        }
        EXPECT_NEAR(copy.DestRect().Width(), 40 * (1 - number / 6.), 1e-6);
    }
}

class SpiralTools : public ProceduralScenario
{
protected:
    /// Draws half a turn more, counterclockwise.
    EventPlayer& TurnAndClick()
    {
        // The stop above the centre splits the half turn into two quarters and so settles its
        // direction.
        Dragging({300, 250}, {400, 250}).Move(At({300, 150})).Move(At({200, 250}));
        return Clicking({200, 250});
    }
};

TEST_F(SpiralTools, DrawASpiralAndAreGivenUpWithEscape)
{
    Choose(kSpiral);
    TurnAndClick().Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(Objects()[0].ObjectType(), T::bez);
    const quint64 before = UndoPlace();
    // The comma only joins two calls that queue events; the Run at the end plays both.
    Dragging({300, 250}, {400, 250}).Move(At({300, 150})), Tapping(Qt::Key_Escape).Run();
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(SpiralTools, RefuseMoreThanAThousandTurns)
{
    Choose(kSpiral);
    Dragging({300, 250}, {400, 250}), Typing({u"10000"_qs});
    // The check is queued between the keys, because the remark has to be read before the 2 is
    // typed.
    player->Do([] { EXPECT_EQ(ToolRemark(), u"At most 1000 turns"_qs); }).Type(u"2"_qs);
    Tapping(Qt::Key_Return).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_LT(Objects()[0].PolygonRef().size(), 100);
}

TEST_F(SpiralTools, WindTheOtherWayForFewerThanNoTurns)
{
    Choose(kSpiral);
    for (const QString& turns : {u"1.25"_qs, u"-1.25"_qs})
        Dragging({300, 250}, {400, 250}), Typing({turns}).Run();
    ASSERT_EQ(Objects().size(), 2);
    // The centre lies at v = 250, so v becomes 500 - v in the mirror image: 150 turns into 350.
    TGObject mirrored = Objects()[1].Copy();
    for (TGPoint& point : mirrored.PolygonRef().Points())
        point.v = 500 - point.v;
    EXPECT_TRUE(SameShape(Objects()[0], mirrored));
}

TEST_F(SpiralTools, ZoomWithTheWheelWhileTheRadiusIsSet)
{
    Choose(kSpiral);
    Clicking({300, 250});
    player->KeyDown(Qt::Key_Control).Wheel(At({300, 250}), 1).KeyUp(Qt::Key_Control);
    player->Do([&] { EXPECT_GT(db->Zoom(), 1); });
    Tapping(Qt::Key_Escape).Run();
}

TEST_F(SpiralTools, EndAtTheTypedInnerRadiusWhateverTheScale)
{
    db->SetDefaultUnits(TGUnitRecord(kInches, 3));
    db->SetGridSnap(false);
    const TGPoint centre(300, 250);
    const auto setRadius = [this](const char* typed) {
        ChangeOptions(-14, [typed](QDialog& dialog) { Enter(dialog, "mInnerText", QLatin1String(typed)); });
    };
    for (const TGToolID& tool : {kSpiral, fwSwirlToolID}) {
        db->SetEffectiveScale(5);
        Choose(tool);
        // The radius is typed at scale 5 and must keep its real size at scale 10. Five inches are
        // then 72 points on paper at first, and 36 later.
        setRadius("5");
        for (const double scale : {5., 10.}) {
            db->Clear();
            db->SetEffectiveScale(scale);
            Given({CircleShape({400, 250}, 20)});
            db->SelectAll();
            Choose(tool);
            Dragging(centre, {400, 250}), Typing({u"2"_qs}).Run();
            double innermost = INFINITY;
            for (const TGObject& object : Objects()) {
                const bool isSpiral = object.ObjectType() == T::bez;
                // A spiral ends inside at its first node, a swirl at the middle of its smallest
                // copy. The original circle, 100 away, cannot be the minimum.
                const TGPoint end =
                    isSpiral ? BezNodePt(object.PolygonRef(), true, 0) : object.Bounds().MidPt();
                innermost = std::min(innermost, LineLength(end, centre));
            }
            EXPECT_NEAR(innermost, 5 * 72 / scale, 0.01);
        }
        // The typed radius outlasts a change of tool and document, so it is put back for whatever
        // follows.
        setRadius("0");
    }
}

TEST_F(SpiralTools, SwirlTheSelectionInOneStep)
{
    Given({CircleShape({400, 250}, 20)});
    db->SelectAll();
    Choose(fwSwirlToolID);
    TurnAndClick().Run();
    EXPECT_EQ(Objects().size(), 31);
    Undo();
    EXPECT_EQ(Objects().size(), 1);
}

} // namespace
