/*
 * Drives the offset, thicken, double-line, guide and pivot tools with simulated gestures and
 * compares the shapes they leave on the page. A test sets the global tool settings, puts a scene
 * on the page, chooses a tool, queues presses, moves and keys on the player, and runs it; After()
 * bundles these steps and returns the resulting objects. The settings structs are shared by all
 * tests in the process, so the fixture resets them. Coordinates are {h, v} in points, 72 to the
 * inch, with v growing down the page, and shape lists run from back to front.
 */
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Geometry/Figures.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Offsets/DoubleLine.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/Offsets/OffsetSettings.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Text/CreateTextObject.h"

using T = TGObjectType;

namespace {

// Fixture for every test here. Its constructor and destructor frame the global state, and its
// helpers reduce a test to a scene, a gesture and the expected shapes.
class OffsetTools : public ProceduralScenario
{
protected:
    // These settings are globals that a previous test may have changed, so each test starts from
    // their defaults. The mode in gParaOff2DTMode isn't among them: a test that changes it has to
    // put it back itself.
    OffsetTools()
    {
        gParaOff2DSet = {};
        gThicken2DSet = {};
        g2DParaLnToolSet = {};
        g2DParaPolySet = {};
        // Sounds are on during a test because some tests check the names collected in heard, such
        // as SnipSnd; the destructor mutes them again.
        SetMuteSounds(false);
    }
    ~OffsetTools() override { SetMuteSounds(true); }

    /// The objects after using the tool once.
    Shapes After(const Shapes& scene, const TGToolID& tool, const std::function<void()>& gesture)
    {
        // Clearing first lets a test call this many times, each time with a fresh scene. Input
        // that was queued before the call is still waiting and is played by the Run() below,
        // together with what the gesture adds.
        db->Clear();
        Given(scene);
        Choose(tool);
        gesture();
        player->Run();
        return Objects();
    }
    // Linked results are one group on the page, and this looks inside the first object, so it
    // needs the group to be at the back of the current layer.
    std::vector<TGObject> Members() { return LiveObjects(Objects().at(0).GroupList()); }

    HeardSounds heard;
};

// The standard box, 200 wide and 100 high, with all sides moved outward by the given distance, or
// inward if it is negative. Ring(10) spans 190 to 410 across and 190 to 310 down. The left side of
// Ring(0) is at h = 200, which is why many gestures start at {200, 250}.
TGObject Ring(double outward)
{
    return BoxShape(T::rect, {200 - outward, 200 - outward, 400 + outward, 300 + outward});
}
const Shapes kBox{Ring(0)};

} // namespace

TEST_F(OffsetTools, CopiesLieBeneathAndAboveTheirSourceByTheirSize)
{
    gParaOff2DSet.NbrOffsets = 2;
    // Alt is down at the press and up before the release, which asks for copies on both sides. All
    // of this is queued before After() sets the scene, and is played after it.
    player->KeyDown(Qt::Key_Alt);
    Pressing({200, 250});
    player->KeyUp(Qt::Key_Alt);
    const Shapes copies = After(kBox, fwParallelOffsetToolID, [&] { Releasing({190, 250}); });
    ASSERT_EQ(copies.size(), 5u);
    // The drag of 10 points sets the spacing, so two copies per side lie at 10 and 20. The largest
    // comes first, at the back, so that no copy covers a smaller one.
    const double outward[] = {20, 10, 0, -10, -20};
    for (int i = 0; i < 5; ++i)
        EXPECT_TRUE(SameShape(copies[i], Ring(outward[i]), 0.5)) << i;
}

TEST_F(OffsetTools, ACopyOfAPolygonRunsThroughThePointerBesideItsCornersToo)
{
    TGObject room = PolyShape({{200, 200}, {400, 200}, {250, 280}, {200, 280}, {200, 200}});
    room.SetClosed(true);
    // The first pointer is straight above the pressed side. The others lie diagonally off corners,
    // including the sharp one at {400, 200}, where the distance to the pressed side alone would
    // not bring the copy to the pointer.
    for (const TGPoint& pointer :
         {TGPoint(300, 170), {190, 170}, {170, 190}, {185, 310}, {440, 210}, {430, 170}}) {
        const Shapes copies = After({room}, fwParallelOffsetToolID, [&] {
            Pressing({300, 200}), Releasing(pointer);
        });
        ASSERT_EQ(copies.size(), 2u);
        // The copy can be in front of the room or behind it, depending on its size, so it is found
        // as the shape that differs from the room.
        const TGObject& copy = copies[SameShape(copies[0], room) ? 1 : 0];
        long leg = 0;
        TGPoint foot;
        PickPolyLeg(db, pointer, copy, leg, foot);
        // The point found on the copy must be within half a point of the pointer, which shows that
        // the outline really passes there.
        EXPECT_LT(LineLength(foot, pointer), 0.5) << pointer.h << ", " << pointer.v;
    }
}

TEST_F(OffsetTools, ATypedDistanceIsExactAndOnlyAnAcceptedOneCounts)
{
    // The pointer rests 20 points outside the box while the values are typed, and is released at
    // the same place. A result at 20 would mean that the typed distance was ignored.
    const auto drag = [this](const QStringList& typed, Qt::Key last) {
        Pressing({200, 250}).Move(At({180, 250}));
        Typing(typed, last);
        Releasing({180, 250});
    };
    Expect(kBox, fwParallelOffsetToolID,
           [&] {
               // The first value is the distance and the second the number of copies: 1 inch is 72
               // points, so the copies lie at 72 and 144.
               drag({"1\"", "2"}, Qt::Key_Return), player->Run();
           },
           {Ring(0), Ring(72), Ring(144)});
    // A negative distance goes inward even though the pointer is outside: a quarter of an inch is
    // 18 points.
    Expect(kBox, fwParallelOffsetToolID, [&] { drag({"-1/4\""}, Qt::Key_Return), player->Run(); },
           {Ring(0), Ring(-18)});
    Expect(
        kBox, fwParallelOffsetToolID,
        [&] {
            // Escape drops the whole operation, so the release that follows must not leave a copy
            // at the pointer's distance either.
            drag({"1\"", "2"}, Qt::Key_Escape), player->Run();
        },
        kBox);
    // An accepted distance of zero adds nothing, rather than a copy exactly on top of its source.
    Expect(
        kBox, fwParallelOffsetToolID, [&] { drag({"0"}, Qt::Key_Return), player->Run(); }, kBox);
    Expect(
        kBox, fwThickenToolID, [&] { drag({"1\""}, Qt::Key_Escape), player->Run(); }, kBox);
}

TEST_F(OffsetTools, AtTheFixedDistanceAltTakesBothSidesAndLaterTheOtherDistance)
{
    // In this mode the settings give the distance and the pointer doesn't: the release is 20
    // points out, but the copies lie at 10, or at 30 after the tap.
    gParaOff2DTMode.SetMode(0);
    gParaOff2DSet = {};
    gParaOff2DSet.OnPOffset = 10;
    gParaOff2DSet.OnPDeckOff = 30;
    gParaOff2DSet.ToScale = false;
    for (const bool tapsLater : {false, true}) {
        const double distance = tapsLater ? 30 : 10;
        const Shapes copies = After(kBox, fwParallelOffsetToolID, [&] {
            // Alt held at the press means both sides. Pressing it again later in the same drag
            // switches from OnPOffset to OnPDeckOff and keeps both sides.
            player->KeyDown(Qt::Key_Alt);
            Pressing({200, 250}).Move(At({190, 250})).KeyUp(Qt::Key_Alt);
            if (tapsLater)
                Tapping(Qt::Key_Alt);
            Releasing({180, 250});
        });
        EXPECT_TRUE(SameShapes(copies, {Ring(distance), Ring(0), Ring(-distance)}));
    }
    // The constructor doesn't reset the mode, so it is restored here. Keep to EXPECT above, since
    // a failing ASSERT would return before this line.
    gParaOff2DTMode.SetMode(1);
}

TEST_F(OffsetTools, AsManyCopiesAsCanBeCounted)
{
    // The largest count a short can hold. With the source that makes 32768 objects, one more than
    // a short can count, so the expected size is computed as unsigned.
    gParaOff2DSet.NbrOffsets = SHRT_MAX;
    EXPECT_EQ(After({LineShape({100, 200}, {200, 200})}, fwParallelOffsetToolID,
                    [&] {
                        Dragging({150, 200}, {150, 210});
                    })
                  .size(),
              SHRT_MAX + 1u);
}

TEST_F(OffsetTools, TheCopyOfAnUnseenAxisIsSeen)
{
    g2DParaLnToolSet = {.TheOffset = 40, .Linked = true};
    After({}, fwParallelLineToolID, [&] { Dragging({100, 200}, {300, 200}); });
    ASSERT_EQ(Members()[0].PenPattern(), kNonePat());
    Choose(fwParallelOffsetToolID);
    // The linked double line has its sides at v = 180 and 220, and its axis, without a pen, at
    // 200. The press is on that axis, and a copy that took over its pen would be invisible.
    Dragging({200, 200}, {200, 100}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[1].PenPattern(), kBlackPat());
}

TEST_F(OffsetTools, LinkedCopiesReplaceTheirSourceAndMoreCanBeAdded)
{
    gParaOff2DSet.Linked = true;
    const TGObject axis = LineShape({100, 200}, {400, 200});
    // The line on the page gives way to one group that holds the axis and its copy, so the results
    // are read with Members().
    After({axis}, fwParallelOffsetToolID, [&] { Dragging({200, 200}, {200, 180}); });
    const auto parallel = [](double v) { return LineShape({100, v}, {400, v}); };
    EXPECT_TRUE(SameShapes(Members(), {axis, parallel(180)}));

    // Starts on the copy, and crosses the axis.
    Dragging({300, 180}, {300, 210}).Run();
    EXPECT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(SameShapes(Members(), {axis, parallel(180), parallel(210)}));
    TGObject linked = Objects()[0];
    // Rebuilding computes the members anew from what the group has stored. Getting the same three
    // lines shows that the second copy was recorded in the group and not just drawn.
    RebuildParaOffsetObj(linked);
    EXPECT_TRUE(SameShapes(LiveObjects(linked.GroupList()), {axis, parallel(180), parallel(210)}));
    // One undo for each drag: the first removes the added copy, the second turns the group back
    // into the plain line.
    Undo();
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {axis}));
}

TEST_F(OffsetTools, ALinkedCopyOfACopyHasTheCornersOfItsBaseAtOnce)
{
    gParaOff2DSet.Linked = true;
    gParaOff2DSet.Clipping = kClipAll;
    TGObject room = PolyShape({{200, 200}, {400, 200}, {400, 300}, {210, 300}, {200, 290}, {200, 200}});
    room.SetClosed(true);
    // The cut corner between {210, 300} and {200, 290} shrinks as the copy moves inward and is
    // gone beyond about 17 points, so this copy, at 30, has a plain corner there.
    After({room}, fwParallelOffsetToolID, [&] { Dragging({300, 200}, {300, 230}); });
    // The second copy ends 10 points outside the room. It must have the cut corner again, which it
    // can get from the room but not from the copy on which the drag began.
    Dragging({300, 230}, {300, 190}).Run(); // the first copy has lost the chamfer
    ASSERT_EQ(Objects().size(), 1u);
    // The rebuild works on a copy of the group, so that the members on the page remain as the tool
    // made them for the comparison.
    TGObject linked = Objects()[0].Copy();
    RebuildParaOffsetObj(linked);
    EXPECT_TRUE(SameShapes(LiveObjects(linked.GroupList()), Members()));
}

TEST_F(OffsetTools, WithoutRoomForACopyTheObjectStaysAsItIs)
{
    for (const bool isLinked : {false, true}) {
        gParaOff2DSet.Linked = isLinked;
        const auto drag = [&] {
            Pressing({300, 200}).Move(At({300, 210}));
            // The box is 100 high, so nothing is left of it beyond 50 points inward. The typed
            // inch is 72, while the pointer's own 10 points would have fitted.
            Typing({"1\""});
            Releasing({300, 210}).Run();
        };
        Expect(kBox, fwParallelOffsetToolID, drag, kBox);
        EXPECT_TRUE(RemarkOfLastPress().startsWith("Nothing fits there"));
    }
}

TEST_F(OffsetTools, ALockedObjectIsCopiedButNotReplaced)
{
    db->SetUndo();
    db->CurrentList().Append(db, kBox[0])->SetLocked(true);
    Choose(fwParallelOffsetToolID);
    gParaOff2DSet.Linked = true;
    // A linked copy would have to replace the locked source by a group, so it is refused with a
    // sound. The unlinked one further down leaves the source alone and is added beside it.
    Dragging({200, 250}, {180, 250}).Run();
    EXPECT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(heard.contains("MissedPickSnd"));
    gParaOff2DSet.Linked = false;
    Dragging({200, 250}, {180, 250}).Run();
    EXPECT_EQ(Objects().size(), 2u);
}

TEST_F(OffsetTools, WhatLiesOnALockedLayerStaysAsItIs)
{
    TGObject text;
    CreateTextObject(u"One\rTwo"_qs, 24, false, false, 0, {200, 100}, text);
    const Shapes scene{LineShape({200, 200}, {400, 200}), text};
    Given(scene);
    // The scene is on this layer. A new layer becomes current before this one is locked, and
    // Objects() then lists what the tools add to the new one.
    const std::shared_ptr<TGLayer> locked = db->CurrentLayer();
    db->ChangeCurrentLayer(db->AddLayer());
    locked->SetLocked(true);

    gParaOff2DSet.Linked = true;
    const TGPoint onLine(300, 200), onText = text.Bounds().MidPt();
    // The last value tells whether the tool adds anything. The linked parallel offset is the
    // exception, because it would have to replace the line on the locked layer; the others just
    // add objects to the current one.
    for (const auto& [tool, press, isCopied] : {std::tuple(fwParallelOffsetToolID, onLine, false),
                                                {fwThickenToolID, onLine, true},
                                                {fwParallelLineToolID, onLine, true},
                                                {fwOffsetRepeatToolID, onText, true}}) {
        Choose(tool);
        Dragging(press, {300, 500}).Run();
        EXPECT_TRUE(SameShapes(LiveObjects(locked->LayerList()), scene));
        EXPECT_EQ(!Objects().empty(), isCopied);
        // Empties the current layer again, so that the next tool's result is judged alone.
        if (isCopied)
            Undo();
    }
    gParaOff2DSet.Linked = false;
    Choose(fwParallelOffsetToolID);
    Dragging(onLine, {300, 250}).Run();
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({200, 250}, {400, 250})}));
}

TEST_F(OffsetTools, AWallIsThickenedByATypedSizeAtAnyScale)
{
    gThicken2DSet.OneWay = false;
    const TGObject axis = LineShape({100, 200}, {400, 200});
    const Shapes thick = After({axis}, fwThickenToolID, [&] {
        Pressing({200, 200}).Move(At({200, 230}));
        Typing({"1/64\""});
        Releasing({200, 230});
    });
    ASSERT_EQ(thick.size(), 2u);
    // The typed size applies to each side of the axis: 1/64 inch twice is 1/32 inch, or 2.25
    // points. The 30 points of the drag don't count.
    EXPECT_NEAR(thick[0].Bounds().Height(), 72 / 32.0, 1e-6);
    EXPECT_EQ(thick[0].ObjectType(), T::rect) << "beneath its axis";
}

TEST_F(OffsetTools, AFillHidesNoWallAlongIt)
{
    TGObject floor = Ring(0);
    floor.SetFillPattern(kBlackPat());
    const TGObject chair = Ring(-40);
    // The end of the drag, and the wall's expected place in the list. At 210 the wall is inside
    // the floor and must lie above its fill; at 190 it is outside and goes beneath the floor.
    for (const auto& [end, wall] : {std::pair(210, 1), {190, 0}}) {
        const Shapes plan = After({floor, chair}, fwThickenToolID, [&] {
            Dragging({200, 250}, {double(end), 250});
        });
        ASSERT_EQ(plan.size(), 3u);
        // Leaving out the wall, the floor and the chair keep their order: 1 - wall is the floor's
        // place, and the chair stays in front.
        EXPECT_TRUE(SameShapes({plan[1 - wall], plan[2]}, {floor, chair})) << end;
    }
}

TEST_F(OffsetTools, ARegionIsSetOffRoundItsHolesToo)
{
    TGPolygonRef plate;
    // The second square lies inside the first and becomes a hole, so the plate is 200 wide with an
    // opening of 60.
    for (const TGRect& outline : {TGRect(200, 200, 400, 400), TGRect(270, 270, 330, 330)})
        CombinePolys(plate, TGPolygonRef(outline));
    // The sign follows the material and not the direction of the drag. Dragging the hole's left
    // side from 270 to 280 narrows the hole, so the plate grows by 10 on all its edges.
    const struct
    {
        TGPoint press, release;
        double grown; ///< on all edges
    } cases[] = {
        {{300, 200}, {300, 190}, 10},
        {{300, 200}, {300, 210}, -10},
        {{270, 300}, {280, 300}, 10},
        {{270, 300}, {260, 300}, -10},
    };
    for (const auto& [press, release, grown] : cases) {
        const Shapes copies =
            After({PolyShape(plate.Points())}, fwParallelOffsetToolID, [&] { Dragging(press, release); });
        ASSERT_EQ(copies.size(), 2u);
        // The source is 200 wide and no copy is, so the width tells which of the two is the copy.
        const bool isFirst = copies[0].Bounds().Width() != 200;
        const TGObject& copy = copies[isFirst ? 0 : 1];
        EXPECT_NEAR(copy.Bounds().Width(), 200 + 2 * grown, 0.1);
        // The hole shrinks as the plate grows. For 10 that is 220 squared less 40 squared, or
        // 46800; for -10 it is 180 squared less 80 squared, or 26000.
        EXPECT_NEAR(ObjectArea(&copy), std::pow(200 + 2 * grown, 2) - std::pow(60 - 2 * grown, 2), 50);
    }
}

TEST_F(OffsetTools, ADoubleLineOpensTheLineOnWhichItBegins)
{
    g2DParaLnToolSet = {.TheOffset = 20, .Linked = false, .AutoLnCut = true};
    // The double line meets the wall at v = 300 with its sides at 290 and 310. The wall ends at
    // 311.5, so opening it leaves a piece just 1.5 long, which must be kept.
    const TGObject wall = LineShape({100, 100}, {100, 311.5});
    const auto pipe = [](double v) { return LineShape({100, v}, {300, v}); };
    Expect({wall}, fwParallelLineToolID,
           [&] {
               Dragging({100, 300}, {300, 300}).Run();
           },
           {LineShape({100, 100}, {100, 290}), LineShape({100, 310}, {100, 311.5}), pipe(290), pipe(310)});
    EXPECT_TRUE(heard.contains("SnipSnd"));
    g2DParaLnToolSet = {.TheOffset = 20, .AutoLnCut = false};
    After({wall}, fwParallelLineToolID, [&] { Dragging({100, 300}, {300, 300}); });
    // Without the cut the wall stays in one piece, and the two parallel lines arrive as a single
    // group.
    EXPECT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[1].ObjectType(), T::xtnlGrp);
}

TEST_F(OffsetTools, ALinkedDoubleLineThatStaysClosedIsSaid)
{
    g2DParaLnToolSet = {.TheOffset = 20, .Linked = true, .AutoLnCut = true};
    After({}, fwParallelLineToolID, [&] { Dragging({100, 200}, {400, 200}); });
    EXPECT_EQ(RemarkOfLastPress(), "");
    // The branch starts on the upper side of the linked line, at v = 190. Its members are tied to
    // the axis, so that side can't be opened, and the user is told so.
    Dragging({250, 190}, {250, 100}).Run();
    EXPECT_EQ(RemarkOfLastPress(),
              "Linked double lines can't be opened: undo, ungroup the line, and draw the branch again");

    // Following this advice must help.
    Undo();
    db->SelectAll();
    db->UngroupSelected();
    Choose(fwParallelLineToolID);
    // Forgets the sounds so far, so that SnipSnd can come from nothing but the branch drawn next.
    heard.clear();
    Dragging({250, 190}, {250, 100}).Run();
    EXPECT_TRUE(heard.contains("SnipSnd"));
}

TEST_F(OffsetTools, ARoadFollowsItsAxis)
{
    g2DParaPolySet = {.TheOffset = 40, .Linked = true};
    // The second click at {300, 300} ends the polygon.
    const auto draw = [&] {
        Clicking({100, 100}), Clicking({300, 100}), Clicking({300, 300}), Clicking({300, 300});
    };
    // The road's line at a distance from its axis, positive on the outside of the bend. For 20 it
    // runs through {100, 80}, {320, 80} and {320, 300}.
    const auto edge = [](double out) {
        return PolyShape({{100, 100 - out}, {300 + out, 100 - out}, {300 + out, 300}});
    };
    After({}, fwParallelPolygonToolID, draw);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(SameShapes(Members(), {edge(0), edge(20), edge(-20)}));

    // An Alt-click opens the axis for editing.
    player->KeyDown(Qt::Key_Alt);
    // The click is on the outer edge at v = 80, not on the axis, yet it is the axis whose corner
    // can then be dragged. Return finishes the editing.
    Clicking({200, 80});
    player->KeyUp(Qt::Key_Alt);
    Dragging({100, 100}, {50, 100});
    Tapping(Qt::Key_Return);
    player->Run();
    EXPECT_TRUE(SameShape(Members()[0], PolyShape({{50, 100}, {300, 100}, {300, 300}})));

    // Ctrl+Z removes one corner at a time, but nothing that existed before.
    const auto withUndo = [&](int times) {
        // Draws three corners, takes back the given number, then adds {400, 100} and ends there.
        // One undo leaves the first two corners before the new one, and two leave just the first.
        return [this, times] {
            Clicking({100, 100}), Clicking({300, 100}), Clicking({300, 300});
            player->KeyDown(Qt::Key_Control);
            for (int time = 0; time < times; ++time)
                Tapping(Qt::Key_Z);
            player->KeyUp(Qt::Key_Control);
            Clicking({400, 100}), Clicking({400, 100});
        };
    };
    After({}, fwParallelPolygonToolID, withUndo(1));
    EXPECT_TRUE(SameShape(Members()[0], PolyShape({{100, 100}, {300, 100}, {400, 100}})));
    After({}, fwParallelPolygonToolID, withUndo(2));
    EXPECT_TRUE(SameShape(Members()[0], LineShape({100, 100}, {400, 100})));
    const Shapes before{LineShape({100, 400}, {200, 400})};
    // Three undos take back all the corners. A fourth corner alone makes no road, and the line
    // that was there before must survive.
    EXPECT_TRUE(SameShapes(After(before, fwParallelPolygonToolID, withUndo(3)), before));

    g2DParaPolySet.ParaLnOp = 2;
    const Shapes band = After({}, fwParallelPolygonToolID, draw);
    ASSERT_EQ(band.size(), 1u);
    // Here the result is one closed outline. Its outer edge is 440 long and its inner one 360, on
    // average the axis length of 400, so the area is 400 times the width of 40.
    EXPECT_NEAR(ObjectArea(&band[0]), 40 * 400, 1e-6);
}

TEST_F(OffsetTools, NoFillHidesAnotherLine)
{
    // Checks every pair of shapes from back to front. A filled shape fails if it lies above a
    // smaller one that has a pen. Comparing sizes is enough because the outlines checked here lie
    // one within another.
    const auto isSeen = [](const Shapes& shapes) {
        for (size_t upper = 1; upper < shapes.size(); ++upper)
            for (size_t lower = 0; lower < upper; ++lower)
                if (shapes[upper].FillPattern() && shapes[lower].PenPattern() &&
                    SizeOf(shapes[upper]) > SizeOf(shapes[lower]))
                    return false;
        return true;
    };
    TGObject filled = Ring(0);
    filled.SetFillPattern(kBlackPat());
    gParaOff2DSet.Linked = true;
    gParaOff2DSet.NbrOffsets = 2;
    player->KeyDown(Qt::Key_Alt);
    Pressing({200, 250});
    player->KeyUp(Qt::Key_Alt);
    After({filled}, fwParallelOffsetToolID, [&] { Releasing({190, 250}); });
    ASSERT_EQ(Members().size(), 5u);
    EXPECT_TRUE(isSeen(Members()));
    // The order could also be satisfied by dropping the fill, so this makes sure that the backmost
    // member still has it.
    EXPECT_TRUE(Members()[0].FillPattern());
    DoSetFillPattern(db, kBlackPat());
    EXPECT_TRUE(isSeen(Members()));

    gParaOff2DSet = {};
    gParaOff2DSet.NbrOffsets = 2;
    gParaOff2DSet.OnCurrLayer = true;
    const Shapes rings = After({filled}, fwParallelOffsetToolID, [&] { Dragging({200, 250}, {190, 250}); });
    ASSERT_EQ(rings.size(), 3u);
    EXPECT_TRUE(isSeen(rings));
    // With a new current layer the copies are added there, apart from their source, and have to be
    // in a good order by themselves.
    db->ChangeCurrentLayer(db->AddLayer());
    Dragging({200, 250}, {190, 250}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_TRUE(isSeen(Objects()));

    const TGPickboardItemRef tool = TGPickboard::GetToolByToolID(fwParallelPolygonToolID);
    // The fill set below, on an empty page, goes to the tool's own attributes. They outlast this
    // test, so they are saved here and set back at the end.
    const TGToolAttr usual = tool->ToolAttributes();
    db->Clear();
    Choose(fwParallelPolygonToolID);
    DoSetFillPattern(db, kBlackPat());
    std::vector<TGPoint> corners{{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}};
    for (const bool isReversed : {false, true}) {
        for (const bool isLinked : {false, true})
            for (const aOffsetType type : {kOffsetLeft, kOffsetCentered, kOffsetRight}) {
                g2DParaPolySet = {.TheOffset = 40, .TheOffType = type, .Linked = isLinked};
                const Shapes road = After({}, fwParallelPolygonToolID, [&] {
                    for (const TGPoint& corner : corners)
                        Clicking(corner);
                });
                const Shapes edges = isLinked ? Members() : road;
                // A linked, centered road keeps its axis between its two sides, which makes three
                // members; the other combinations have two.
                ASSERT_EQ(edges.size(), isLinked && type == kOffsetCentered ? 3u : 2u);
                EXPECT_TRUE(edges.front().FillPattern());
                EXPECT_TRUE(isSeen(edges)) << isReversed << isLinked << type;
            }
        db->Clear();
        TGObject axis = PolyShape(corners);
        axis.SetFillPattern(kNonePat());
        // Made directly and not with the tool, so that the road starts without a fill and gets one
        // later. Once all members are filled, no larger one may lie above a smaller one with a
        // pen.
        Given({DoubleLine{kOffsetCentered, 40}.Linked(axis)});
        db->SelectAll();
        DoSetFillPattern(db, kBlackPat()); // a fill that is added afterwards
        EXPECT_TRUE(isSeen(Members()));
        EXPECT_TRUE(std::ranges::all_of(Members(), &TGObject::Filled));
        // Drawn the other way round, left and right swap sides, so the second pass has the inner
        // and outer edges exchanged.
        std::ranges::reverse(corners);
    }
    tool->SetToolAttributes(usual);
}

TEST_F(OffsetTools, NoTwoAreasAreWrittenOverEachOther)
{
    TGObject room = Ring(0);
    room.SetFillPattern(kNonePat());
    room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    TGObject opaque = room.Copy(), tinted = room.Copy(),
             path = PolyShape({{200, 200}, {400, 200}, {400, 300}});
    opaque.SetFillPattern(kBlackPat());
    tinted.SetFillPattern(kBlackPat());
    tinted.SetFillAlpha(0.3);
    path.SetLiveArea(room.LiveArea());
    // The last value is how many of the two shapes show an area. An unfilled or tinted copy lets
    // the source's number show through, so just one is allowed. An opaque copy inside the source
    // covers that number and can have its own.
    const struct
    {
        TGToolID tool;
        TGObject source;
        double way; ///< outward from its upper side
        int areas;
    } cases[] = {
        {fwParallelOffsetToolID, room, 10, 1},    {fwParallelOffsetToolID, room, -10, 1},
        {fwParallelOffsetToolID, tinted, -10, 1}, {fwParallelOffsetToolID, opaque, 10, 1},
        {fwParallelOffsetToolID, opaque, -10, 2}, {fwParallelOffsetToolID, path, 10, 2},
        {fwThickenToolID, room, 10, 1},           {fwThickenToolID, opaque, -10, 1},
    };
    for (const auto& each : cases) {
        const Shapes shapes = After({each.source}, each.tool, [&] {
            Dragging({300, 200}, {300, 200 - each.way});
        });
        ASSERT_EQ(shapes.size(), 2u);
        EXPECT_EQ(std::ranges::count_if(shapes, [](const TGObject& shape) { return !!shape.LiveArea(); }),
                  each.areas)
            << &each - cases;
    }
}

TEST_F(OffsetTools, TheAreaOfAnAngledRoomStaysWhole)
{
    TGLiveArea area;
    area.SetShowArea(true);
    // The number is beside the copy, partly covered, or completely covered.
    for (const auto& [wing, isFilled, tellsArea] :
         {std::tuple(40., true, false), {90., false, false}, {150., true, true}}) {
        const double inner = 200 + wing;
        TGObject room = PolyShape(
            {{200, 200}, {400, 200}, {400, inner}, {inner, inner}, {inner, 400}, {200, 400}, {200, 200}});
        room.SetClosed(true);
        room.SetFillPattern(kBlackPat());
        room.SetLiveArea(TGSharedResource<TGLiveArea>(area));
        const Shapes shapes = After({room}, fwParallelOffsetToolID, [&] {
            Dragging({300, 200}, {300, 210});
        });
        ASSERT_EQ(shapes.size(), 2u);
        EXPECT_EQ(shapes[1].FillPattern() == kBlackPat(), isFilled) << wing;
        EXPECT_EQ(bool(shapes[1].LiveArea()), tellsArea) << wing;
    }
}

TEST_F(OffsetTools, ALargerCopyInFrontHidesNoHouseBelow)
{
    TGObject house = Ring(0);
    house.SetFillPattern(kBlackPat());
    // Copies the house 10 points outward. The current layer is empty before each call, so the
    // first object on it is the copy.
    const auto copy = [&] {
        Choose(fwParallelOffsetToolID);
        Dragging({200, 250}, {190, 250}).Run();
        return Objects().at(0);
    };
    Given({house});
    const std::shared_ptr<TGLayer> plan = db->CurrentLayer(), above = db->AddLayer();
    plan->SetLocked(true);
    db->ChangeCurrentLayer(above);
    // The copy is larger than the house and on a layer above it, so a fill would hide the house.
    EXPECT_FALSE(copy().Filled());
    Undo();
    // Now the house is on the upper, locked layer and the copy goes below it, where its fill hides
    // nothing and can stay.
    above->LayerList().Append(db, house);
    above->SetLocked(true);
    plan->SetLocked(false);
    plan->LayerList().clear();
    db->ChangeCurrentLayer(plan);
    EXPECT_TRUE(copy().Filled()) << "behind the house";

    db->Clear();
    const std::shared_ptr<TGLayer> references = db->AddLayer(ReferencesLayerName());
    references->LayerList().Append(db, Placed(house));
    Choose(fwParallelOffsetToolID);
    Dragging({200, 250}, {190, 250}).Run();
    // The copy joins the placed house on its own layer, although another one was current, and the
    // larger copy at the back has no fill.
    const Shapes placed = LiveObjects(references->LayerList());
    ASSERT_EQ(placed.size(), 2u);
    EXPECT_FALSE(placed[0].Filled());
}

TEST_F(OffsetTools, RowsOfLinesAndGuides)
{
    const TGObject beam = LineShape({100, 400}, {400, 400});
    const auto guides = [this] { return LiveObjects(db->GuideLineList()); };
    After({beam}, fwOffsetRepeatToolID, [&] { Dragging({200, 400}, {200, 110}); });
    ASSERT_EQ(guides().size(), 2u);
    // The default pitch depends on the drawing's units: 50 mm, about 141.7 points, or 2 inches.
    // The drag covers 290 points, so two guides fit either way, the second at twice the pitch.
    const double pitch = DrawingIsMetric(db) ? Millimeters2Points(50) : 144;
    EXPECT_NEAR(guides()[1].Line().p1.v, 400 - 2 * pitch, 1e-9);
    EXPECT_TRUE(db->GuidelinesVisible());
    EXPECT_EQ(Objects().size(), 1u);
    Undo();
    EXPECT_TRUE(guides().empty());
    // This drag covers 100 points, less than one pitch in either unit.
    After({beam}, fwOffsetRepeatToolID, [&] { Dragging({200, 400}, {200, 300}); });
    EXPECT_TRUE(guides().empty()) << "there is no room for one";
}

TEST_F(OffsetTools, TextsAndDimensionLinesHaveAPitchOfTheirOwn)
{
    TGObject text;
    CreateTextObject(u"One\rTwo\rThree"_qs, 24, false, false, 0, {200, 200}, text);
    TGPoint left, right;
    double pitch = 0;
    GetTextObjInfo(text, left, right, pitch);
    const TGPoint inside = text.Bounds().MidPt();
    const Shapes ruled = After({text}, fwOffsetRepeatToolID, [&] {
        // Ending halfway between two multiples of the line pitch keeps the count clear of
        // rounding: lines come at 0, 1 and 2 pitches from the top, and with the text that makes
        // four objects.
        Dragging(inside, {inside.h, left.v + 2.5 * pitch});
    });
    ASSERT_EQ(ruled.size(), 4u) << "the top edge, and a line below each of two lines of text";
    EXPECT_NEAR(ruled[3].Line().p1.v, left.v + 2 * pitch, 1e-6);

    const double height = db->DimensionSetup().StackHt();
    const auto stack = std::ranges::find(TGPickboard::GlobalToolList(), u"Stack Guides"_qs,
                                         [](const TGPickboardItemRef& item) { return item->ToolName(); });
    After({LineShape({100, 300}, {400, 300})}, (*stack)->ToolID(), [&] {
        // The guides are spaced by the dimension stack height, so a drag of 3.5 heights holds
        // three.
        Dragging({200, 300}, {200, 300 - 3.5 * height});
    });
    EXPECT_EQ(LiveObjects(db->GuideLineList()).size(), 3u);
}

TEST_F(OffsetTools, AnAttachedOutlineIsSetOffAsAWhole)
{
    Given({LineShape({100, 100}, {300, 100}), ArcShape({300, 150}, 50, 0, 90)});
    db->SelectAll();
    ASSERT_TRUE(PerformCommand(cmdAttach));
    Choose(fwParallelOffsetToolID);
    Dragging({200, 100}, {200, 80}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    // The union spares the test from knowing which object is the copy. The line moves up from 100
    // to 80, and the arc about {300, 150} grows from a radius of 50 to 70, so its right end is at
    // 370.
    const TGRect copy = Objects()[0].Bounds() | Objects()[1].Bounds();
    EXPECT_TRUE(Near(copy.TopLeft(), {100, 80}, 0.1) && Near(copy.BottomRight(), {370, 150}, 0.1));
}

TEST_F(OffsetTools, AnOutlineThatWasAttachedAllRoundHasClosedParallels)
{
    const Shapes sides{LineShape({100, 100}, {300, 100}), LineShape({300, 100}, {300, 200}),
                       LineShape({300, 200}, {100, 200}), LineShape({100, 200}, {100, 100})};
    Given(sides);
    db->SelectAll();
    ASSERT_TRUE(PerformCommand(cmdAttach));
    Choose(fwParallelOffsetToolID);
    Dragging({200, 100}, {200, 80}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    // The copy is 20 larger on each side, 240 by 140. The full area needs its corner at {80, 80}
    // too, where the attached outline begins and ends.
    EXPECT_NEAR(ObjectArea(&Objects()[0]), 240 * 140, 1e-6);
}

TEST_F(OffsetTools, SayThatGroupsAreNotLinked)
{
    gParaOff2DSet.Linked = true;
    const auto remarkAfter = [&](const Shapes& scene) {
        After(scene, fwParallelOffsetToolID, [&] { Dragging({200, 100}, {200, 80}); });
        return RemarkOfLastPress().toStdString();
    };
    const TGObject line = LineShape({100, 100}, {300, 100});
    EXPECT_EQ(remarkAfter({GroupOf({line})}), "Copies of groups and joined lines are not linked");
    // The plain line follows the group, so this also shows that the remark doesn't linger from the
    // press before.
    EXPECT_EQ(remarkAfter({line}), "");
}

TEST_F(OffsetTools, SayWhatKeepsBendsWithoutRoomClean)
{
    aAuxPolySet corners;
    // The bend is rounded with a radius of 20, and positive distances go to its inside. At 10 a
    // radius of 10 remains; at 40 nothing is left of it and the copy crosses itself.
    corners.mOnPaperRad = 20;
    corners.mDoBeziers = true;
    TGObject bend;
    corners.FilletThePoly(nullptr, PolyShape({{100, 100}, {320, 100}, {320, 300}}), bend);
    const auto remarkAfter = [&](double distance) {
        After({bend}, fwParallelOffsetToolID, [&] { Dragging({200, 100}, {200, 100 + distance}); });
        return RemarkOfLastPress().toStdString();
    };
    EXPECT_EQ(remarkAfter(10), "");
    EXPECT_EQ(remarkAfter(40),
              "Tight bends cross over: undo, and choose Clip Cross-Overs at the bottom of the window");
    gParaOff2DSet.Clipping = kClipAll;
    EXPECT_EQ(remarkAfter(40), "");
}

TEST_F(OffsetTools, ABraceTurnsAboutTheFarEnd)
{
    const TGObject edge = LineShape({100, 300}, {300, 300});
    Expect({edge}, fwPivotLineToolID,
           [&] {
               // The press is near the right end, so the brace turns about the left one, at {100,
               // 300}, and reaches to the pointer. The edge itself stays.
               Dragging({280, 300}, {100, 200}).Run();
           },
           {edge, LineShape({100, 300}, {100, 200})});
    Expect({edge}, fwPivotLineToolID,
           [&] {
               Pressing({280, 300}).Move(At({250, 250}));
               // The length and then the angle: 72 points at 30 degrees go 36 times the root of 3
               // across and 36 up, from 300 to 264, whatever the pointer's position.
               Typing({"1\"", "30"});
               Releasing({250, 250});
               player->Run();
           },
           {edge, LineShape({100, 300}, {100 + 36 * std::sqrt(3), 264})});
    // Released on the pivot, the brace would have no length, so none is added.
    Expect({edge}, fwPivotLineToolID, [&] { Dragging({280, 300}, {100, 300}).Run(); }, {edge});
}
