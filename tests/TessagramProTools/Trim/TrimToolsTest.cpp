/*
 * Plays pointer and key events against the tools that trim lines, mark crossings and cut, then
 * compares the drawing with the shapes expected. A test either hands scene, tool, gesture and
 * result to ExpectOf, or sets the scene with Given, chooses the tool and reads Objects and
 * UndoPlace itself. Gestures line up events in the shared player and take effect when it runs, so
 * Run has to come before a check, and before a change to the scene that a waiting click still
 * needs.
 */
#include "Harness/WorkTimer.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

using T = TGObjectType;

constexpr TGToolID kNibble = TGUUID::Literal("5c1e7a94-2f60-4d3b-9b18-e07f3a6d52c1");

class TrimTools : public ProceduralScenario
{
protected:
    // Two tests switch these tools to mode 1. The destructor runs after a failed ASSERT as well,
    // so mode 0 is back before the next test either way.
    ~TrimTools() override
    {
        for (const TGToolID& tool : {fwTrimToolID, fwIntersectionPointsToolID})
            FindToolCard(tool)->mode->SetMode(0);
    }

    void ExpectOf(const TGToolID& tool, const Shapes& scene, const std::function<void()>& gesture,
                  const Shapes& result)
    {
        // Gesture and Run form one piece of work, since events that are still waiting would leave
        // the scene unchanged when Expect compares it.
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect(scene, tool, work, result);
    }
    // Puts the key's press and release around the gesture's events. It does not run the player, so
    // a caller outside ExpectOf must do that before it looks at the drawing.
    void With(Qt::Key key, const std::function<void()>& gesture)
    {
        player->KeyDown(key);
        gesture();
        player->KeyUp(key);
    }

    // The lines cross at (300, 200). A cut keeps the part that was pointed at: a press at x = 150
    // keeps level from 100 to 300, and a release at y = 300 keeps upright from 200 to 350.
    const TGObject level = LineShape({100, 200}, {400, 200});
    const TGObject upright = LineShape({300, 100}, {300, 350});
    const TGObject levelCut = LineShape({100, 200}, {300, 200});
    const TGObject uprightCut = LineShape({300, 200}, {300, 350});
};

TEST_F(TrimTools, TrimsOneOrBothFromObjectToObject)
{
    const auto drag = [&] { Dragging({150, 200}, {300, 300}); };
    ExpectOf(fwTrimToolID, {level, upright}, drag, {levelCut, upright});
    ExpectOf(fwTrimToolID, {level, upright},
             [&] {
                 Clicking({150, 200}), Clicking({300, 300});
             },
             {levelCut, upright});
    // Alt goes down only after the press. Held from before the press, it starts a stroke across
    // several lines instead.
    ExpectOf(fwTrimToolID, {level, upright},
             [&] {
                 Pressing({150, 200}).KeyDown(Qt::Key_Alt), Releasing({300, 300}).KeyUp(Qt::Key_Alt);
             },
             {levelCut, uprightCut});
    FindToolCard(fwTrimToolID)->mode->SetMode(1);
    ExpectOf(fwTrimToolID, {level, upright}, drag, {levelCut, uprightCut});
}

TEST_F(TrimTools, LeavesAloneWhatIsLockedMissedOrGivenUp)
{
    Given({level, upright});
    Undo();
    Redo();
    // Undoing this extra line leaves a step to redo. A tool that recorded even an empty change
    // would discard it, and CanRedo would fail at the end.
    Given({LineShape({0, 0}, {9, 9})});
    Undo();
    db->CurrentList()[0].SetLocked(true);
    const quint64 place = UndoPlace();
    // Escape comes while the button is still down, so the release that follows on level must not
    // complete the trim.
    const auto giveUp = [&] {
        Pressing({300, 300}).Move(At({200, 200})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
        Releasing({200, 200}).Run();
    };
    Choose(fwTrimToolID);
    db->CurrentList()[1].Select();
    // The first drag begins on the locked line and ends 50 short of upright. The second begins on
    // upright, which is free, but ends where nothing lies.
    Dragging({150, 200}, {250, 300}).Run();
    Dragging({300, 300}, {500, 400}).Run();
    giveUp();
    EXPECT_TRUE(db->CurrentList()[1].Selected());
    Choose(fwMultiTrimToolID);
    Clicking({150, 200}).Run(); // becomes the edge
    Clicking({150, 200}).Run();
    giveUp();
    EXPECT_TRUE(SameShapes(Objects(), {level, upright}));
    EXPECT_EQ(UndoPlace(), place);
    EXPECT_TRUE(document->UndoManager()->CanRedo());
}

TEST_F(TrimTools, NothingOnALockedLayerChanges)
{
    Given({level, upright});
    Choose(fwMultiTrimToolID);
    // The edge is taken while the layer is still unlocked, so that the multi-trim tool has one
    // when the lock arrives.
    With(Qt::Key_Alt, [&] { Clicking({300, 120}); });
    player->Run();
    SetLayerLocked(db, db->GetLayer(db->CurrentLayerIndex()), true);
    const quint64 place = UndoPlace();
    for (const TGToolID& tool : {fwTrimToolID, fwMultiTrimToolID, fwScissorsToolID, fwKnifeToolID, kNibble}) {
        Choose(tool);
        // One drag starts on level and ends near upright, the other is a stroke that crosses level
        // at (150, 200), so both ways of pointing at a line meet the lock.
        Dragging({150, 200}, {290, 300}).Run();
        Dragging({150, 150}, {150, 250}).Run();
    }
    EXPECT_TRUE(SameShapes(Objects(), {level, upright}));
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(TrimTools, LetsTheUserSayWhichCrossingIsMeant)
{
    const TGObject circle = CircleShape({300, 200}, 50);
    // The circle crosses level at x = 250 and x = 350. The drag ends beside 350 in both rounds,
    // yet the line must end at h: with Control held, the click that follows decides, not the
    // release.
    for (const double h : {250, 350})
        ExpectOf(fwTrimToolID, {level, circle},
                 [&] {
                     With(Qt::Key_Control, [&] { Dragging({150, 200}, {350, 200 - 1}), Clicking({h, 200}); });
                 },
                 {LineShape({100, 200}, {h, 200}), circle});
}

TEST_F(TrimTools, ACircleCutsWhatEndsInsideItUnlessItsFarSideIsMeant)
{
    // The line ends at 320, inside the circle that spans 250 to 350, so it crosses the circle only
    // at 250.
    const TGObject line = LineShape({100, 200}, {320, 200}), circle = CircleShape({300, 200}, 50);
    ExpectOf(fwMultiTrimToolID, {line, circle},
             [&] {
                 With(Qt::Key_Alt, [&] { Clicking({350, 200}); });
                 Clicking({150, 200});
             },
             {LineShape({100, 200}, {250, 200}), circle});
    // Released on the far side, the trim tool lengthens the line from 320 to 350, past the
    // crossing at 250.
    ExpectOf(fwTrimToolID, {line, circle},
             [&] {
                 Dragging({150, 200}, {350, 200});
             },
             {LineShape({100, 200}, {350, 200}), circle});
}

TEST_F(TrimTools, AStrokeBringsManyToOneEdge)
{
    Shapes scene{upright}, result{upright};
    // The ends lie at x = 270, 290, 310, 330 and 350, so the first two lines must grow to the edge
    // at 300 and the other three must shrink to it.
    for (int i = 0; i < 5; ++i) {
        scene.push_back(LineShape({100, 150 + 20.0 * i}, {270 + 20.0 * i, 150 + 20.0 * i}));
        result.push_back(LineShape({100, 150 + 20.0 * i}, {300, 150 + 20.0 * i}));
    }
    ExpectOf(
        fwTrimToolID, scene,
        [&] {
            With(Qt::Key_Alt, [&] { Dragging({150, 130}, {150, 250}); });
            Clicking({300, 320});
        },
        result);
    // Without Alt, the press needs a pause.
    ExpectOf(
        fwTrimToolID, scene,
        [&] {
            Dragging({150, 130}, {150, 250}), Clicking({300, 320});
        },
        result);
    // The order is reversed here: this tool takes its edge first, with Alt, and then the lines.
    // The stroke starts exactly on the first line, at y = 150, which must still count.
    ExpectOf(
        fwMultiTrimToolID, scene,
        [&] {
            With(Qt::Key_Alt, [&] { Clicking({300, 320}); });
            Dragging({150, 150}, {150, 250});
        },
        result);
}

TEST_F(TrimTools, AStrokeThatCrossesTheEdgeTooLeavesItAlone)
{
    // The stroke crosses the hook's last side at y = 120 and level at about x = 176. The hook is
    // also the edge, so only level changes. It meets the hook at 150 and 330, and is cut at 330,
    // the side that was clicked.
    const TGObject hook = PolyShape({{150, 100}, {150, 350}, {330, 350}, {330, 120}, {120, 120}});
    const Shapes result{LineShape({100, 200}, {330, 200}), hook};
    ExpectOf(
        fwTrimToolID, {level, hook},
        [&] {
            With(Qt::Key_Alt, [&] { Dragging({170, 110}, {180, 260}); });
            Clicking({330, 300});
        },
        result);
    ExpectOf(
        fwMultiTrimToolID, {level, hook},
        [&] {
            With(Qt::Key_Alt, [&] { Clicking({330, 300}); });
            Dragging({170, 110}, {180, 260});
        },
        result);
}

TEST_F(TrimTools, TheEdgeIsKeptWhileItsDrawingShowsIt)
{
    ExpectOf(fwMultiTrimToolID, {level, upright},
             [&] {
                 With(Qt::Key_Alt, [&] { Clicking({300, 320}); });
                 Clicking({150, 200});
             },
             {levelCut, upright});
    const TGObject moved = LineShape({301, 100}, {301, 350});
    TGObject thick = upright.Copy(), hidden = upright.Copy(), group(T::grp), reference(T::kRef);
    thick.SetLineWidth(3);
    hidden.SetHidden(true);
    group.GroupList().Append(nullptr, upright);
    // The reference contains the group, so the edge lies two levels deep in it.
    TGReferenceDataRef content;
    content.SetLayerNames({db->CurrentLayer()->Name()});
    content.SetObjList(TGObjectList(nullptr, group));
    content.SetClipMask(TGPolygonRef(TGRect(0, 0, 500, 500)));
    reference.SetReferenceData(content);
    TGObject masked = reference.Copy(); // its mask hides both ends of the edge
    // The data is copied before its mask changes, so that reference keeps the wide mask for its
    // own round.
    TGReferenceDataRef middle = masked.ReferenceData().Copy();
    middle.SetClipMask(TGPolygonRef(TGRect(0, 150, 500, 340)));
    masked.SetReferenceData(middle);
    // The flag tells whether the object still counts as the chosen edge. Moving it by 1 or hiding
    // it ends that; another line width, a group or a reference does not.
    const std::pair<TGObject, bool> edges[] = {{moved, false}, {hidden, false},   {thick, true},
                                               {group, true},  {reference, true}, {masked, true}};
    // Chooses upright as the edge and then empties the drawing, so the tool has to find the edge
    // again in whatever is drawn next. Run must precede Clear, or the click would meet no line.
    const auto choose = [&] {
        db->Clear();
        Given({level, upright});
        With(Qt::Key_Alt, [&] { Clicking({300, 320}); });
        player->Run();
        db->Clear();
    };
    for (const auto& [edge, counts] : edges) {
        choose();
        Given({level, edge});
        Clicking({150, 200}).Run();
        EXPECT_TRUE(SameShapes(Objects(), {counts ? levelCut : level, edge}));
    }
    Given({group});
    With(Qt::Key_Alt, [&] { Clicking({300, 320}); });
    player->Run();
    EXPECT_EQ(RemarkOfLastPress(), QString()) << "an edge in a group is taken as well";
    choose();
    // Quick clicks must not end the tool, even on a line that already ends at the edge.
    Given({levelCut, upright});
    // The second point lies 4 beside the line, so a quick click that is slightly off is covered
    // too.
    for (const TGPoint& point : {TGPoint(150, 200), TGPoint(150, 204)})
        player->Move(At(point)).Press(At(point)).After(0.03).Release(At(point)).Run();
    EXPECT_EQ(Chosen(), fwMultiTrimToolID);
    // The edge belongs to the earlier document, so the click in the new one has nothing to trim
    // to.
    Show(NewDocument());
    ExpectOf(fwMultiTrimToolID, {level}, [&] { Clicking({150, 200}); }, {level});
}

TEST_F(TrimTools, TheSideThatWasChosenCountsAtEveryZoom)
{
    // Level passes 50 above the box and never touches it, so it is cut where the chosen left side
    // would meet it if prolonged, at x = 300. Taking the right side would give 380.
    const TGObject box = PolyShape({{300, 250}, {380, 250}, {380, 300}, {300, 300}, {300, 250}});
    ExpectOf(fwMultiTrimToolID, {level, box},
             [&] {
                 With(Qt::Key_Alt, [&] { Clicking({298, 275}); });
                 // The edge is clicked 2 beside the box at the old scale. It has to be played
                 // before the zoom, which makes that distance eight times as large on the screen.
                 player->Run();
                 window->showView({90, 180}, 8);
                 Clicking({130, 200});
             },
             {levelCut, box});
}

TEST_F(TrimTools, CrossingsAreMarkedWithPointsOrDots)
{
    // Returns only what the gesture added, by dropping the three objects that were given. The line
    // at x = 150 crosses level too, but is never pointed at, so its crossing must stay unmarked.
    const auto marks = [&](const std::function<void()>& gesture) {
        db->Clear();
        Given({level, CircleShape({300, 200}, 50), LineShape({150, 100}, {150, 300})});
        Choose(fwIntersectionPointsToolID);
        gesture();
        player->Run();
        Shapes made = Objects();
        made.erase(made.begin(), made.begin() + 3);
        return made;
    };
    // The release is on the circle, about 29 from the crossing at 350 and 95 from the one at 250,
    // so the nearer one gets the point.
    const Shapes one = marks([&] { Dragging({120, 200}, {341, 172}); });
    ASSERT_EQ(one.size(), 1u);
    EXPECT_EQ(one[0].ObjectType(), T::point);
    EXPECT_EQ(one[0].DataPoint(), TGPoint(350, 200));

    // Mode 1 draws circles of radius 1.5 instead of points, and Alt after the press asks for both
    // crossings.
    FindToolCard(fwIntersectionPointsToolID)->mode->SetMode(1);
    const Shapes all = marks([&] {
        Pressing({120, 200}).KeyDown(Qt::Key_Alt), Releasing({341, 172}).KeyUp(Qt::Key_Alt);
    });
    EXPECT_TRUE(SameShapes(all, {CircleShape({250, 200}, 1.5), CircleShape({350, 200}, 1.5)}));
    EXPECT_EQ(marks([&] { Dragging({200, 80}, {200, 90}); }).size(), 0u);
    // Level crosses the box at x = 200 and x = 300. Both must be marked although the pointer
    // touches only the left side, whichever object is pressed first.
    const auto allOfBox = [&](TGPoint from, TGPoint to) {
        db->Clear();
        Given({BoxShape(T::rect, {200, 150, 300, 250}), level});
        Pressing(from).KeyDown(Qt::Key_Alt), Releasing(to).KeyUp(Qt::Key_Alt).Run();
        return Objects().size() - 2;
    };
    EXPECT_EQ(allOfBox({120, 200}, {200, 170}), 2u);
    EXPECT_EQ(allOfBox({200, 170}, {120, 200}), 2u);
}

TEST_F(TrimTools, AltHeldBeforeThePointerLeavesACurveDoesNotStopTheDrag)
{
    std::vector<TGPoint> star;
    // The remainder brings the last point back to the first, which closes the star: 40 steps of 9
    // degrees, with radii of 160 and 100 in turn.
    for (int i = 0; i <= 40; ++i)
        star.push_back(RadialPt({300, 250}, DegToRad(9 * (i % 40)), i % 2 ? 100 : 160));
    const TGObject curve = PolyShape(star, T::smooth);
    const TGPolygonRef outline = BuildObjectPoly(&curve, 1);
    Given({curve});
    Choose(fwIntersectionPointsToolID);
    // Press and release lie on the same curve, so no mark may appear. The time limit catches a
    // drag that is held up while Alt is down.
    const WorkTimer timer;
    Pressing(outline.GetPoint(9)).KeyDown(Qt::Key_Alt);
    Releasing(outline.GetPoint(50)).KeyUp(Qt::Key_Alt).Run();
    EXPECT_LT(timer.Milliseconds(), 2000);
    EXPECT_EQ(Objects().size(), 1u);
}

} // namespace
