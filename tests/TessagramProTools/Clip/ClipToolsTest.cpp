/*
 * Operates the clip, combine and union tools on whole scenes and compares the objects that remain.
 * Usually a test gives a scene, chooses a tool, queues a gesture from the border of one shape to
 * the border of another, and lets the player run it. The combine tool also has buttons for uniting
 * a chain of shapes or everything in a marquee. Besides the outlines, the tests check stacking
 * order, pen, fill, undo steps and the remarks for shapes that the tools refuse.
 */
#include "Platform/Defaults.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"

namespace {

using T = TGObjectType;

class ClipTools : public ProceduralScenario
{
protected:
    // Gestures only queue their input. The wrapper runs the player after them, so that the result
    // is compared once everything has been played.
    void ExpectOf(const TGToolID& tool, const Shapes& scene, const std::function<void()>& gesture,
                  const Shapes& result)
    {
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect(scene, tool, work, result);
    }
    enum Choice { two = -47, many = -24, marquee = -1 };
    /// Clicks one of the Combine tool's buttons.
    void Unite(Choice choice)
    {
        // The buttons belong to the combine tool, so it is chosen first. Tests that pick another
        // button end with Unite(two), so that the choice doesn't reach the next test.
        Choose(fwCombineToolID);
        Click(OnDock(choice));
    }

    /// The box is filled, so that a click anywhere in it works.
    static TGObject Box(const TGRect& box) { return BoxShape(T::rect, box); }
    static TGObject Poly(std::vector<TGPoint> corners)
    {
        // A closed outline repeats its first corner at the end. The list must not be empty.
        corners.push_back(corners.front());
        return PolyShape(corners);
    }

    // The two boxes overlap in the square from 150 to 200. Below are the second box without that
    // square and the outline around both.
    const TGObject first = Box({100, 100, 200, 200}), second = Box({150, 150, 300, 300});
    const TGObject cutSecond = Poly({{200, 150}, {300, 150}, {300, 300}, {150, 300}, {150, 200}, {200, 200}});
    const TGObject united = Poly(
        {{100, 100}, {200, 100}, {200, 150}, {300, 150}, {300, 300}, {150, 300}, {150, 200}, {100, 200}});
};

} // namespace

TEST_F(ClipTools, TwoShapesAreClippedUnitedOrReducedToTheirOverlap)
{
    // The gesture goes from the left border of the first box to the right border of the second.
    // The order matters for clipping, since the shape pressed first cuts the other.
    const auto drag = [&] { Dragging({100, 120}, {300, 280}); };
    ExpectOf(fwClipToolID, {first, second}, drag, {first, cutSecond});
    ExpectOf(fwClipToolID, {first, second},
             [&] {
                 Clicking({100, 120}), Clicking({300, 280});
             },
             {first, cutSecond});
    ExpectOf(fwCombineToolID, {first, second}, drag, {united});
    ExpectOf(fwUnionToolID, {first, second}, drag, {Box({150, 150, 200, 200})});
    ExpectOf(fwUnionToolID, {first, second},
             [&] {
                 // With Alt held, the union tool takes the overlap away instead of keeping it, so
                 // both boxes lose the shared square.
                 Pressing({100, 120}).KeyDown(Qt::Key_Alt), Releasing({300, 280}).KeyUp(Qt::Key_Alt);
             },
             {cutSecond, Poly({{100, 100}, {200, 100}, {200, 150}, {150, 150}, {150, 200}, {100, 200}})});
}

TEST_F(ClipTools, ShapesThatShareABorderCount)
{
    // The notch lies in the corner of the house and shares two stretches of border with it.
    // Clipping must still cut the corner out cleanly.
    const TGObject house = Box({100, 100, 300, 300}), notch = Box({100, 100, 150, 150});
    ExpectOf(fwClipToolID, {house, notch},
             [&] {
                 Dragging({150, 120}, {300, 200});
             },
             {notch, Poly({{150, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 150}, {150, 150}})});
    // The wing only touches the house along h = 300. That is enough to unite them, while clipping
    // finds no overlap and changes nothing.
    const TGObject wing = Box({300, 100, 400, 300});
    ExpectOf(fwCombineToolID, {house, wing},
             [&] {
                 Dragging({200, 300}, {400, 200});
             },
             {Box({100, 100, 400, 300})});
    ExpectOf(fwClipToolID, {house, wing}, [&] { Dragging({200, 300}, {400, 200}); }, {house, wing});
}

TEST_F(ClipTools, AHairBetweenTwoShapesIsNone)
{
    const TGObject house = Box({100, 100, 300, 300});
    // Plays one gesture in a fresh document and gives the number of corners of each polygon. A
    // closed outline with four corners has five points, so its last index is 4. The untouched
    // boxes are no polygons and aren't counted.
    const auto corners = [this](const Shapes& scene, const TGToolID& tool, TGPoint from, TGPoint to,
                                bool alt) {
        db->Clear();
        Given(scene);
        Choose(tool);
        Pressing(from);
        if (alt)
            player->KeyDown(Qt::Key_Alt);
        Releasing(to).KeyUp(Qt::Key_Alt).Run();
        std::vector<int> found;
        for (const TGObject& object : Objects())
            if (object.ObjectType() == T::poly)
                found.push_back(object.PolygonRef().LastIndex());
        return found;
    };
    const std::vector two{4, 4}, three{4, 4, 4};
    // A negative hair makes the shapes overlap a little, a positive one leaves a gap.
    for (const double hair : {-0.005, 0.0003, 0.005}) {
        // The strip crosses the house from above and ends at its lower border, give or take the
        // hair. Taken literally, a strip that ends short would leave a thin bridge and a single
        // polygon with eight corners instead of two halves.
        const TGObject strip = Box({180, 50, 220, 300 - hair}), wing = Box({300 + hair, 100, 400, 300});
        EXPECT_EQ(corners({strip, house}, fwClipToolID, {180, 70}, {100, 200}, false), two) << hair;
        // The third piece is the part of the strip that sticks out above the house.
        EXPECT_EQ(corners({strip, house}, fwUnionToolID, {180, 70}, {100, 200}, true), three) << hair;
        EXPECT_EQ(corners({house, wing}, fwCombineToolID, {200, 300}, {400, 200}, false), std::vector{4})
            << hair;
    }
}

TEST_F(ClipTools, TheResultHasPlaceAndLookOfOneShape)
{
    const auto widths = [&](const TGToolID& tool) {
        db->Clear();
        // The shapes used are at places 1 and 3, with others around them. The pen widths 1 to 5
        // work as labels that show which object survived and where it stands.
        Shapes scene{Box({400, 100, 450, 150}), first, Box({400, 200, 450, 250}), second,
                     Box({400, 300, 450, 350})};
        for (size_t i = 0; i < scene.size(); ++i)
            scene[i].SetLineWidth(double(i) + 1);
        Given(scene);
        Choose(tool);
        Dragging({100, 120}, {300, 280}).Run();
        std::vector<double> found;
        for (const TGObject& object : Objects())
            found.push_back(object.PenSize());
        return found;
    };
    EXPECT_EQ(widths(fwClipToolID), (std::vector<double>{1, 2, 3, 4, 5}));
    // The result has the place and pen of the first shape, 2, and the shape with pen 4 is gone.
    // Clipping keeps both, so all five labels remain there.
    EXPECT_EQ(widths(fwCombineToolID), (std::vector<double>{1, 2, 3, 5}));
    EXPECT_EQ(widths(fwUnionToolID), (std::vector<double>{1, 2, 3, 5}));
}

TEST_F(ClipTools, LeaveAloneWhatIsLockedMissedOrGivenUp)
{
    const Shapes scene{first, second, Box({170, 170, 180, 180}), LineShape({50, 50}, {400, 60})};
    Given(scene);
    // Drawing a line and undoing it leaves something to redo. Any newly recorded step would
    // discard that, so CanRedo() at the end shows that no failed gesture recorded one.
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    db->CurrentList()[2].Select();
    const quint64 place = UndoPlace();
    for (const TGToolID& tool : {fwClipToolID, fwCombineToolID, fwUnionToolID}) {
        Choose(tool);
        Dragging({100, 120}, {180, 175}).Run(); // completely inside
        Dragging({100, 120}, {400, 60}).Run();  // on a line
        Dragging({100, 120}, {500, 400}).Run(); // on nothing
        // Escape comes while the button is still down, so the release that follows must not finish
        // the gesture.
        Pressing({100, 120}).Move(At({300, 280})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
        Releasing({300, 280}).Run();
        db->CurrentList()[1].SetLocked(true);
        Dragging({100, 120}, {300, 280}).Run();
        db->CurrentList()[1].SetLocked(false);
        // A short click on a line is no reason to leave the tool, which must still be the chosen
        // one afterwards.
        player->Move(At({60, 50})).Press(At({60, 50})).After(0.03).Release(At({60, 50})).Run(); // on the line
        EXPECT_EQ(Chosen(), tool);
    }
    EXPECT_TRUE(SameShapes(Objects(), scene));
    EXPECT_TRUE(db->CurrentList()[2].Selected());
    EXPECT_EQ(UndoPlace(), place);
    EXPECT_TRUE(document->UndoManager()->CanRedo());
}

TEST_F(ClipTools, WingsAreUnitedOneAfterTheOtherAndTheCourtStaysFree)
{
    const Shapes wings{Box({100, 100, 300, 140}), Box({260, 100, 300, 300}), Box({100, 260, 300, 300}),
                       Box({100, 100, 140, 300})};
    // The four wings close into a ring, which is stored as the outer box and a second box for the
    // court.
    const Shapes ring{Box({100, 100, 300, 300}), Box({140, 140, 260, 260})};
    const std::vector<TGPoint> places{{200, 100}, {300, 200}, {200, 300}, {100, 200}};
    Unite(many);
    Given(wings);
    for (const TGPoint& place : places)
        Clicking(place);
    Clicking({200, 200}).Run(); // in the courtyard
    EXPECT_TRUE(SameShapes(Objects(), ring));
    // Each wing is a separate undo step.
    for (const size_t left : {2, 3, 4}) {
        Undo();
        EXPECT_EQ(Objects().size(), left);
    }
    EXPECT_TRUE(SameShapes(Objects(), wings));
    // Undo also works in the middle of the chain.
    for (const size_t place : {0, 1, 2})
        Clicking(places[place]);
    // Three clicks have united three wings, so two objects are left. The undo releases the third
    // wing, which makes three, and ends the chain.
    player->KeyDown(Qt::Key_Control).KeyDown(Qt::Key_Z).KeyUp(Qt::Key_Z).KeyUp(Qt::Key_Control).Run();
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(Objects().size(), 3u);
    // If the chain is canceled, the wings that are already combined stay combined.
    ExpectOf(
        fwCombineToolID, wings,
        [&] {
            Clicking(places[0]), Clicking(places[1]).Move(At(places[2]));
            Tapping(Qt::Key_Escape);
        },
        {Poly({{100, 100}, {300, 100}, {300, 300}, {260, 300}, {260, 140}, {100, 140}}), wings[2], wings[3]});

    Unite(marquee);
    // In any stacking order, and with other objects between them.
    Shapes scene{wings[0], Box({400, 100, 450, 150}), wings[2], wings[1], wings[3]}, result = scene;
    result.insert(result.end(), ring.begin(), ring.end());
    ExpectOf(
        fwCombineToolID, scene,
        [&] {
            Dragging({80, 80}, {500, 320});
        },
        result);
    ExpectOf(
        fwCombineToolID, scene,
        [&] {
            // This marquee ends at 290 and encloses only the left wing, since the others reach to
            // 300. One shape alone gives nothing to unite.
            Dragging({80, 80}, {290, 320});
        },
        scene);
    Unite(two);
}

TEST_F(ClipTools, AnOutlineThatCrossesItselfIsCombinedToo)
{
    // The outline crosses itself at (150, 150) and forms two triangles. The bar overlaps only the
    // right one, so the left one comes out as a polygon of its own.
    const TGObject bow = Poly({{100, 100}, {200, 200}, {200, 100}, {100, 200}});
    const TGObject bar = Box({180, 120, 300, 180});
    const Shapes result{
        Poly({{150, 150}, {200, 100}, {200, 120}, {300, 120}, {300, 180}, {200, 180}, {200, 200}}),
        Poly({{100, 100}, {150, 150}, {100, 200}})};
    Unite(many);
    ExpectOf(
        fwCombineToolID, {bow, bar},
        [&] {
            // The last click hits nothing and ends the chain.
            Clicking({100, 150}), Clicking({300, 150}), Clicking({400, 300});
        },
        result);
    Unite(two);
}

TEST_F(ClipTools, AHoleHidesWhatFillsTheShapeAndNothingElse)
{
    // A filled outline would also cover the court, so a white shape is laid over it. Without a
    // fill there is nothing to hide, and the hole has no fill either.
    for (const auto& [fill, hole] : {std::pair{kBlackPat(), kWhitePat()}, {kNonePat(), kNonePat()}}) {
        db->Clear();
        Shapes shapes{PolyShape({{100, 100},
                                 {140, 100},
                                 {140, 260},
                                 {260, 260},
                                 {260, 100},
                                 {300, 100},
                                 {300, 300},
                                 {100, 300},
                                 {100, 100}}),
                      Box({90, 120, 310, 160})};
        for (TGObject& shape : shapes)
            shape.SetFillPattern(fill);
        Given(shapes);
        Choose(fwCombineToolID);
        // The box closes the open top of the U. Its lower border is at 160, so the court that is
        // left reaches from 160 to 260.
        Dragging({100, 200}, {200, 120}).Run();
        const Shapes result = Objects();
        ASSERT_EQ(result.size(), 2u);
        EXPECT_EQ(result[0].FillPattern(), fill);
        EXPECT_TRUE(SameShape(result[1], Box({140, 160, 260, 260})));
        EXPECT_EQ(result[1].FillPattern(), hole);
    }
}

TEST_F(ClipTools, AHatchLeavesTheCourtFreeThatHatchedWingsEnclose)
{
    Shapes wings{Box({100, 100, 300, 140}), Box({260, 100, 300, 300}), Box({100, 260, 300, 300}),
                 Box({100, 100, 140, 300}), Box({300, 260, 400, 300})};
    for (TGObject& wing : wings) {
        wing.SetFillPattern(kNonePat());
        wing.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    }
    // The outer square without the court: 40000 - 14400 = 25600.
    const double ring = 200 * 200 - 120 * 120;
    Unite(many);
    Given(wings);
    // The last place is empty and ends the chain after four wings. The fifth wing stays separate,
    // so two objects remain: there is no extra shape for the court.
    for (const TGPoint& place : {TGPoint(200, 100), {300, 200}, {200, 300}, {100, 200}, {500, 200}})
        Clicking(place);
    player->Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_NEAR(ObjectArea(&Objects()[0]), ring, 1);
    // One goes on with it later.
    Clicking({100, 200}), Clicking({400, 280}), Clicking({500, 200}).Run();
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(ObjectArea(&Objects()[0]), ring + 100 * 40, 1);
    Unite(two);
}

TEST_F(ClipTools, ASplineIsTakenAsAWhole)
{
    TGObject spline;
    ConvertPolyToSpline({}, Poly({{150, 150}, {300, 150}, {300, 300}, {150, 300}}), spline);
    // The curve is the first member of the spline's group. Its pen is set there, and the resulting
    // polygon must take it over.
    spline.GroupList()[0].SetLineWidth(3);
    Given({first, spline});
    Choose(fwClipToolID);
    Dragging({100, 120}, {300, 300}).Run();
    const Shapes result = Objects();
    ASSERT_EQ(result.size(), 2u);
    EXPECT_EQ(result[1].ObjectType(), T::poly);
    EXPECT_EQ(result[1].PenSize(), 3);
    const double lost = ObjectArea(&spline.GroupList()[0]) - ObjectArea(&result[1]);
    // The overlap of the straight boxes would be 50 * 50 = 2500.
    EXPECT_GT(lost, 2500); // since its corner bulges
    EXPECT_LT(lost, ObjectArea(&first));
}

TEST_F(ClipTools, TheStripSaysWhatTheyTake)
{
    const Shapes scene{first,
                       Box({130, 130, 170, 170}),
                       Box({150, 250, 250, 300}),
                       LineShape({300, 50}, {400, 60}),
                       GroupOf({Box({300, 100, 400, 200})}),
                       Box({420, 100, 460, 140})};
    Given(scene);
    db->CurrentList()[5].SetLocked(true);
    // Each point lies on the border of one object in the scene, so the cases below read as pairs
    // of shapes.
    const TGPoint outer{100, 120}, inner{130, 150}, apart{200, 250}, line{400, 60}, member{300, 150},
        ofLocked{420, 120};
    const QString kinds = u"Works on rectangles, ovals, polygons and curves"_qs;
    const struct
    {
        TGToolID tool;
        TGPoint from, to;
        QString remark;
    } kCases[] = {
        {fwClipToolID, inner, outer, kCutsNoHole},
        {fwClipToolID, outer, inner, u"Nothing would be left"_qs},
        {fwUnionToolID, outer, inner, u"The outlines must cross"_qs},
        {fwCombineToolID, outer, apart, u"The outlines must cross"_qs},
        {fwUnionToolID, outer, line, kinds},
        {fwUnionToolID, line, outer, kinds},
        {fwUnionToolID, outer, member, u"It belongs to a group. Ungroup that first"_qs},
        {fwUnionToolID, ofLocked, outer, u"The object is locked. Unlock it first"_qs},
    };
    // The inner box can't clip the outer one, as that would need a hole, and the other way round
    // it would vanish. Shapes that contain each other or lie apart have no crossing outlines for
    // the other tools.
    for (const auto& [tool, from, to, remark] : kCases) {
        Choose(tool);
        Drag(from, to);
        EXPECT_EQ(RemarkOfLastPress(), remark) << from.h << " to " << to.h;
    }
    const Platform::TemporaryDefault currentLayerAlone("TX10_AllLayers", false);
    // The second box goes on the new layer. The drag starts there and ends on the first box, which
    // is on the layer before.
    db->AddLayer();
    Given({second});
    Drag({300, 280}, outer);
    EXPECT_TRUE(RemarkOfLastPress().startsWith("It is on another layer"));
}
