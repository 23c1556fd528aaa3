/*
 * Builds markers straight from settings, without a window, and checks their parts, type, colours
 * and look; then it checks the object the rubber stamp holds. MarkerOf hands a settings record to
 * a MarkerJob and returns the finished object, so each test changes a few fields and builds again.
 * The stamp test works on one held object shared by its calls: adopting fills it, stamping leaves
 * it held, and a miss empties it.
 */
#include "TessagramPro/Tools/Marks/MarkerJob.h"

#include "../../../Tessagramdb/DrawingPage.h"
#include "Harness/Pictures.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;
using Markers = ToolBench;

namespace {

constexpr TGPoint kCentre(100, 100);

TGObject MarkerOf(const aMkrToolSet& settings, TGPoint centre = kCentre)
{
    TGObject marker;
    MarkerJob(settings).GetMarkerObj(centre, marker);
    return marker;
}

// The type is tested first, so the UUID is asked for only of an external group.
bool IsMarker(const TGObject& object)
{
    return object.ObjectType() == T::xtnlGrp && object.XTNLObjectUUID() == XTNLObjectUUID::MarkerObjID;
}

} // namespace

TEST_F(Markers, TheLegsOfACrossStandAtEqualAngles)
{
    aMkrToolSet settings;
    TGObject cross = MarkerOf(settings);
    ASSERT_TRUE(IsMarker(cross));
    ASSERT_EQ(cross.GroupList().size(), 2);
    // The default cross has two legs, each 36 long and centred on kCentre: 100 - 18 = 82 and 100 +
    // 18 = 118.
    EXPECT_TRUE(Runs(cross.GroupList()[0].Line(), {100, 82}, {100, 118}));
    EXPECT_TRUE(Runs(cross.GroupList()[1].Line(), {118, 100}, {82, 100}));

    // Zero legs still give one, hence the max with 1 here and in the step below.
    for (const short legs : {7, 180, 0}) {
        settings.NbrLegs = legs;
        cross = MarkerOf(settings);
        ASSERT_EQ(cross.GroupList().size(), size_t(std::max<short>(legs, 1)));
        // Starts one step before the first leg, which points straight up at 90 degrees, so the
        // loop needs no special first case. With 7 legs the step is about 25.7, and the angles run
        // 90, 64.3, 38.6 and on down.
        double last = 90 + 180.0 / std::max<short>(legs, 1);
        for (const TGObject& leg : cross.GroupList()) {
            const TGPoint up = leg.Line().p1 - kCentre;
            // v grows downwards, so its sign is turned to get the usual anticlockwise angle.
            const double angle = RadToDeg(std::atan2(-up.v, up.h));
            EXPECT_NEAR(last - angle, 180.0 / std::max<short>(legs, 1), 1e-9);
            last = angle;
        }
    }
}

TEST_F(Markers, AShapeStandsAloneUnlessItHasPartsOrIsToBeAMarker)
{
    aMkrToolSet settings;
    // With this off, a shape made of one part comes back as that bare oval, rectangle or polygon;
    // a centre mark has several parts and so needs a group.
    settings.PlaceAsXTNL = false;
    const std::pair<MarkerShape, T> shapes[] = {{MarkerShape::circle, T::oval},
                                                {MarkerShape::square, T::rect},
                                                {MarkerShape::triangle, T::poly},
                                                {MarkerShape::star, T::poly},
                                                {MarkerShape::centreMark, T::grp}};
    for (const auto& [shape, kind] : shapes) {
        settings.PtMode = shape;
        EXPECT_EQ(MarkerOf(settings).ObjectType(), kind);
    }
    settings.PtMode = MarkerShape::circle;
    settings.DotChoice = MarkerInside::dot;
    settings.CircleDia = 6;
    const TGObject dotted = MarkerOf(settings);
    ASSERT_EQ(dotted.ObjectType(), T::grp);
    // Part 0 is the circle and part 1 the dot, which is 3 wide in a circle of 6.
    EXPECT_NEAR(dotted.GroupList()[1].DataRect().Width(), 3, 1e-9);

    settings.PlaceAsXTNL = true;
    const TGObject marker = MarkerOf(settings);
    EXPECT_TRUE(IsMarker(marker));
    // Two parts, not one: the circle and dot go directly into the marker instead of being wrapped
    // as a group inside it.
    EXPECT_EQ(marker.GroupList().size(), 2);
    EXPECT_EQ(ObjToCrossObj(LineShape({0, 0}, {9, 0})).GroupList()[0].ObjectType(), T::line);
}

TEST_F(Markers, BlackPartsHaveThePensColor)
{
    aMkrToolSet settings;
    settings.PtMode = MarkerShape::centreMark;
    TGObject marker = MarkerOf(settings);
    // Reads through marker on each call, so after marker is rebuilt below it gives the dot of the
    // new one, not the old quarter.
    const auto quarter = [&marker]() -> const TGObject& { return marker.GroupList()[1]; };
    EXPECT_EQ(quarter().FillColor(), quarter().PenColor());

    settings.PtMode = MarkerShape::circle;
    settings.DotChoice = MarkerInside::dot;
    marker = MarkerOf(settings);
    EXPECT_EQ(quarter().FillColor(), quarter().PenColor());
}

TEST_F(Markers, Picture)
{
    const auto draw = [this](TGStrokeworks* env) {
        // Markers stand 50 apart. The four shapes fill a row of five each, one empty and four with
        // something inside; the crosses, star and centre mark make a fifth row.
        TGPoint place(30, 30);
        const auto show = [&](const aMkrToolSet& settings) {
            DrawObj(db, env, MarkerOf(settings, place), kNormalDraw);
            place.h += 50;
        };
        for (const MarkerShape shape :
             {MarkerShape::circle, MarkerShape::square, MarkerShape::triangle, MarkerShape::hexagon}) {
            aMkrToolSet settings;
            settings.PtMode = shape;
            // Each shape has a size field of its own, so all four are set, whichever shape is
            // drawn.
            settings.CircleDia = settings.SquareDia = settings.TriangDia = settings.HexDia = 36;
            show(settings);
            for (const auto [inside, line] : {std::pair(MarkerInside::dot, MarkerLine::level),
                                              {MarkerInside::oneLine, MarkerLine::rising},
                                              {MarkerInside::twoLines, MarkerLine::upright},
                                              {MarkerInside::twoLines, MarkerLine::falling}}) {
                settings.DotChoice = inside;
                settings.DotRot = line;
                show(settings);
                // Changed after drawing, so the next marker is the first to show it. The apex runs
                // through 1 to 4 and back: 4 % 4 + 1 = 1.
                settings.SquareFlip = settings.HexFlip = !settings.HexFlip;
                settings.TriangFlip = TriangleApex(int(settings.TriangFlip) % 4 + 1);
            }
            place = {30, place.v + 50};
        }
        aMkrToolSet settings;
        show(settings);
        settings.CrossFlip = true;
        settings.NbrLegs = 3;
        show(settings);
        settings.PtMode = MarkerShape::star;
        show(settings);
        settings.PtMode = MarkerShape::centreMark;
        settings.CtrMrkDia = 24;
        show(settings);
    };
    EXPECT_TRUE(MatchesPicture(DrawnOnPage({0, 0, 260, 260}, 1, draw), "Markers", kEveryStroke));
}

// The rubber stamp

TEST_F(Markers, TheStampHoldsACopyOfWhatWasClickedUntilAMiss)
{
    TGObject out;
    // Asked before anything is adopted, the stamp gives an empty object.
    GetCloneObject({}, out);
    EXPECT_TRUE(out.EmptyObject());

    const TGObjectSpec line = Given(LineShape({100, 100}, {200, 100}));
    ASSERT_TRUE(AdoptCloneObject(db, {150, 100}));
    // The original is changed after it was adopted; the held object must be a copy of its own that
    // keeps the old ends.
    line->SetLinePts({0, 0}, {1, 1});
    GetCloneObject({150, 140}, out);
    EXPECT_TRUE(Runs(out.Line(), {100, 140}, {200, 140}));
    // A copy needs a new UUID, or two objects in one drawing could not be told apart.
    EXPECT_NE(out.UUID(), line->UUID());

    TGDB other;
    other.SetUndo();
    StampCloneObject(&other, {50, 0});
    ASSERT_EQ(LiveObjects(other.CurrentList()).size(), 1);
    // The held line is centred on the given point, so (50, 0) gives ends at h 0 and 100, in a
    // database other than the one it came from.
    EXPECT_TRUE(Runs(LiveObjects(other.CurrentList())[0].Line(), {0, 0}, {100, 0}));

    EXPECT_FALSE(AdoptCloneObject(db, {800, 800}));
    EXPECT_FALSE(CanGetCloneObject());
}
