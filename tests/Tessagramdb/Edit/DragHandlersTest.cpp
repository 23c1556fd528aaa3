/*
 * Runs drag, stretch and marquee handlers against small drawings and compares what they leave
 * behind with shapes worked out by hand. Most tests press, move and release through Gesture, then
 * look at the objects, their selection or the undo history. The two tests with 2500 objects paint
 * the feedback into an image and compare it with the selection drawn directly. Clock, snap keys
 * and duplicate offsets outlive a scene, so the tests that set them also reset them.
 */
#include "Harness/Pictures.h"
#include "Platform/Clock.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/DrawSelection.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Edit/Gestures.h"
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"
#include "Tessagramdb/Edit/Gestures/TGMarqueeHandler.h"
#include "Tessagramdb/Edit/GuideLineAiming.h"
#include "Tessagramdb/Snap/TGSnapState.h"

using T = TGObjectType;
using Platform::Event;

TEST(Drag, ACopyIsOneStepAndDuplicateRepeatsIt)
{
    // With Alt the drag leaves the original at 0, deselected, and adds a copy at 30. Duplicate
    // repeats that offset, hence the line at 60. The first undo takes back the duplicate, so the
    // last check is about the copy.
    const auto line = [](double h) { return LineShape({h, 0}, {h, 50}); };
    Scene scene({}, {Selected(line(0))});
    Gesture(scene.db, GenericDragHandler(), scene[0], {0, 10}, Event::Alt).ReleaseAt({30, 10});
    EXPECT_TRUE(scene.Shows({line(0), line(30)}));
    EXPECT_FALSE(scene[0]->Selected());
    scene.db.DuplicateSelection();
    EXPECT_TRUE(scene.Shows({line(0), line(30), line(60)}));
    scene.db.Undo();
    EXPECT_TRUE(scene.UndoRestores());
    ResetOffsets();
}

TEST(Drag, DimensionsThatMoveAloneMayStayBehindLaterWhichIsSaidOnce)
{
    const TGObject edge = LineShape({0, 0}, {100, 0});
    const TGObject dimension = MakeDimensionAlong(nullptr, {{0, 50}, {100, 50}}, {{0, 0}, {100, 0}});
    double now = 100;
    // The clock reads `now` by reference. The guard is declared after `now`, so it resets the
    // clock before the variable goes away.
    Platform::SetClock([&now] { return now; });
    const auto resetClock = qScopeGuard([] { Platform::SetClock({}); });
    const auto remarkAfterMoving = [](const std::vector<TGObject>& objects) {
        Scene scene({}, objects);
        // Clears the remark of the run before, so that an empty result means that this move said
        // nothing.
        SayUntilNextPress({});
        MoveSelection(&scene.db, {0, 20});
        return RemarkOfLastPress();
    };
    EXPECT_EQ(remarkAfterMoving({Selected(dimension), Selected(edge)}), "");
    // The moves come at 109, 109.2 and 111.1. The last is 2.1 after the first but 1.9 after the
    // one before it, and still gets the remark, so the pause counts from the latest move.
    for (const double pause : {9.0, 0.2, 1.9}) { // the arrow keys move it in small steps
        now += pause;
        EXPECT_TRUE(
            remarkAfterMoving({Selected(dimension), edge}).startsWith("These dimensions may no longer"));
    }
    now += 2.1;
    EXPECT_EQ(remarkAfterMoving({Selected(dimension), edge}), "");
}

TEST(Drag, TheTextOfADimensionMovesByItself)
{
    // The text is 40 by 10 around (50, 50) and turned by 45 degrees with its line. The press at
    // (62, 62) is 17 from the middle along the line, within the half width of 20, and hits it. The
    // press at (68, 50) is 12.7 off the line, beyond the half height of 5, so the whole dimension
    // moves. With Shift the text slides along the line: (20, 0) projected on the diagonal is (10,
    // 10).
    TGObject dimension = LineShape({0, 0}, {100, 100}, T::dimLine);
    dimension.SetDimFlag(TGDimensionDataRef::rotatedText, true);
    dimension.SetTextJustification(2);
    dimension.SetTextRect({30, 45, 70, 55});
    const struct
    {
        TGPoint press;
        Event::Modifiers modifiers;
        TGPoint text, line; // how far they move
    } cases[] = {
        {{62, 62}, {}, {20, 0}, {}},
        {{62, 62}, Event::Shift, {10, 10}, {}},
        {{68, 50}, {}, {20, 0}, {20, 0}}, // where the text would be if it was horizontal
    };
    for (const auto& c : cases) {
        Scene scene({}, {Selected(dimension)});
        Gesture(scene.db, DragDimLineHandler(), scene[0], c.press, c.modifiers).ReleaseAt(c.press);
        EXPECT_EQ(scene.db.CurrentList().size(), 1u) << "a click changes nothing";
        Gesture(scene.db, DragDimLineHandler(), scene[0], c.press, c.modifiers)
            .ReleaseAt(c.press + TGPoint(20, 0));
        EXPECT_TRUE(Near(scene[0]->TextRect(), dimension.TextRect() + c.text));
        EXPECT_EQ(scene[0]->Line(), dimension.Line() + c.line);
        // Text that was moved by itself loses its justification of 2. Moving the whole dimension
        // keeps it.
        EXPECT_EQ(scene[0]->TextJustification(), c.line.Null() ? 0 : 2);
        scene.db.Undo();
        EXPECT_EQ(scene.Objects()[0].TextRect(), dimension.TextRect());
    }
}

TEST(Drag, SoDoesTheTextOfALeader)
{
    const TGObject leader = Leader(), &text = leader.GroupList()[1];
    // Shift keeps the larger part of this motion, (0, -20). The third press, (45, 25), is the
    // middle of the leader's line, so line and text move together.
    const TGPoint onText = text.TextRect().MidPt(), motion(-5, -20);
    const struct
    {
        TGPoint press;
        Event::Modifiers modifiers;
        TGPoint text, line;
    } cases[] = {
        {onText, {}, motion, {}}, {onText, Event::Shift, {0, -20}, {}}, {{45, 25}, {}, motion, motion}};
    for (const auto& c : cases) {
        Scene scene({}, {Selected(leader)});
        // This is the index of the text. A handler that relied on it without testing the press
        // would move the text alone in the third case.
        gDimensionGroupIndex = 1; // left over from another gesture
        Gesture(scene.db, DragGroupHandler(), scene[0], c.press, c.modifiers).ReleaseAt(c.press + motion);
        EXPECT_TRUE(Near(scene[0]->GroupList()[1].TextRect(), text.TextRect() + c.text));
        EXPECT_TRUE(Near(scene[0]->GroupList()[0].Line().p1, c.line));
        EXPECT_TRUE(scene.UndoRestores());
    }
}

TEST(Drag, AGuideLineMovesOrLeavesWithThePointer)
{
    struct Window : TGDBDelegate
    {
        Window() { SetCurrent(this); }
        ~Window() override { SetCurrent(nullptr); }
        // The visible part ends at 200, so a release at 80 moves the guide line and a release at
        // 300 removes it. Undo brings it back at 80.
        TGRect DrawingRectForDB(TGPtr<TGDB>) override { return {0, 0, 200, 200}; }
    } window;
    TGDB db;
    db.SetUndo();
    TGObjectList guides = db.GuideLineList();
    guides.Append(&db, LineShape({0, 50}, {500, 50}, T::guideLine));

    Gesture(db, DragGuidelineHandler(), guides.FirstObject(), {20, 50}).ReleaseAt({20, 80});
    EXPECT_TRUE(SameShapes(LiveObjects(guides), {LineShape({0, 80}, {500, 80}, T::guideLine)}));
    Gesture(db, DragGuidelineHandler(), guides.FirstObject(), {20, 80}).ReleaseAt({20, 300});
    EXPECT_TRUE(LiveObjects(guides).empty());
    db.Undo();
    EXPECT_TRUE(SameShapes(LiveObjects(guides), {LineShape({0, 80}, {500, 80}, T::guideLine)}));
}

TEST(Drag, ANewGuideLineIsAimedByWhatItPasses)
{
    const TGObject arch =
        PolyShape({{250, 200}, {250, 200}, {250, 120}, {350, 120}, {350, 200}, {350, 200}}, T::bez);
    Scene scene({}, {LineShape({50, 50}, {150, 150}), arch});
    scene.db.SetDrawingSize({400, 300});
    const auto aimed = [&scene](const TGPoint& point, std::optional<double> turnTo = {}) {
        // This short line must be replaced by one across the whole drawing. A requested turn is
        // used up by the call, which clears the flag.
        TGLine line({0, 7}, {9, 7});
        bool turn = turnTo.has_value();
        double angle = turnTo.value_or(0);
        ChangeLinePts(&scene.db, point, turn, angle, line);
        EXPECT_FALSE(turn);
        return LineShape(line.p1, line.p2);
    };
    EXPECT_EQ(aimed({100, 100}).Line(), TGLine({0, 100}, {400, 100}));
    EXPECT_EQ(aimed({100, -20}).Line(), TGLine({0, -20}, {400, -20}));
    EXPECT_EQ(aimed({100, 100}, std::numbers::pi / 2).Line(), TGLine({100, 0}, {100, 300}));
    // At (100, 100) the perpendicular of the diagonal line is h + v = 200, cut off at the edges of
    // the drawing. The top of the arch is at (200 + 3 * 120 + 3 * 120 + 200) / 8 = 140, where the
    // curve runs level, so its perpendicular is upright.
    SetSnapKeyHeld(TGSnapType::perpendicular, true);
    EXPECT_TRUE(SameShape(aimed({100, 100}), LineShape({0, 200}, {200, 0})));
    EXPECT_TRUE(SameShape(aimed({300, 140}), LineShape({300, 0}, {300, 300})));
    SetSnapKeyHeld(TGSnapType::perpendicular, false);
    // The option key aims along the line instead of across it. The drawing's height of 300 ends
    // the guide line at (300, 300).
    const HeldKeys alt({BMU::kOptionKey});
    EXPECT_TRUE(SameShape(aimed({100, 100}), LineShape({0, 0}, {300, 300})));
}

TEST(Drag, ManyObjectsAreDrawnOnceAndLookTheSame)
{
    TGDB db;
    for (int i = 0; i < 2500; ++i) {
        // The grid of 50 by 50 objects ends near 460. Moved by (-250, -300), it brings objects
        // from 270 to 370 across and 330 to 410 down into view, which were outside it when the
        // drag began.
        const TGPoint place(i % 50 * 9.25, i / 50 * 9.25);
        db.CurrentList().Append(&db, Selected(LineShape(place, place + TGPoint(6, 3))));
    }
    Gesture drag(db, GenericDragHandler(), db.CurrentList().FirstObject(), {});
    const QRectF view(20, 30, 100, 80);
    const auto feedback = [&](const TGPoint& offset, double zoom) {
        drag.MoveTo(offset);
        return DrawnOnPage(view, zoom, [&](TGStrokeworks* env) { drag.handler._Draw(env, view); });
    };
    for (const auto& [offset, zoom] :
         {std::pair(TGPoint(40, 50), 1.0), {{-250, -300}, 1.0}, {{-250, -300}, 2.0}}) {
        const QImage expected = DrawnOnPage(
            view, zoom, [&db, by = offset](TGStrokeworks* env) { DrawOffsetSelection(env, &db, by); });
        EXPECT_TRUE(SamePicture(feedback(offset, zoom), expected, "dragged"));
    }
    const std::uint64_t drawn = gLastPreviewDrawItemIterations;
    // The offset changes but the zoom doesn't, so the picture made before is used again and the
    // count of drawn items must stay the same.
    feedback({-240, -290}, 2);
    EXPECT_EQ(gLastPreviewDrawItemIterations, drawn);
}

TEST(Stretch, OfManyObjectsTheirPictureIsStretched)
{
    TGDB db;
    for (int i = 0; i < 2500; ++i) {
        TGObject box = BoxShape(T::rect, TGRect(0, 0, 30, 30) + TGPoint(i % 50, i / 50) * 40);
        box.SetFillPattern(kBlackPat());
        box.SetPenPattern(kNonePat());
        db.CurrentList().Append(&db, Selected(box));
    }
    const TGObjectSpec first = db.CurrentList().FirstObject();
    // Pulling the corner of the first box, 30 by 30 at the origin, scales all objects alike: (60,
    // 45) means 2 and 1.5, while (-45, 60) mirrors them sideways at 1.5 and doubles the height.
    // The view starts at -150 to show the mirrored boxes.
    Gesture stretch(db, first->StretchHandler(), first, {30, 30}, {}, kBottomRightHandle);
    const QRectF view(-150, 30, 300, 200);
    const auto feedback = [&](const TGPoint& corner) {
        stretch.MoveTo(corner);
        return DrawnOnPage(view, 1, [&](TGStrokeworks* env) { stretch.handler._Draw(env, view); });
    };
    for (const TGPoint& corner : {TGPoint(60, 45), {10, 15}, {-45, 60}, {3000, 3000}}) {
        const QImage expected = DrawnOnPage(view, 1, [&](TGStrokeworks* env) {
            DrawMappedSelection(env, &db, first->Bounds(), TGRect(0, 0, corner.h, corner.v));
        });
        const PictureTolerance softEdges{.level = 128, .share = 0.03};
        EXPECT_TRUE(SamePicture(feedback(corner), expected, "stretched", softEdges)) << corner.h;
    }
    const std::uint64_t drawn = gLastPreviewDrawItemIterations;
    feedback({70, 50});
    EXPECT_EQ(gLastPreviewDrawItemIterations, drawn);
    feedback({0, 30}); // must also work without a width
}

TEST(Marquee, TakesWhatTheModeAndTheKeysSay)
{
    const auto selectedAfter = [](Event::Modifiers modifiers) {
        // The marquee spans 5 to 50. It holds the first line, touches the second and misses the
        // fourth, which stays selected. The third starts selected and inside when there are
        // modifiers, otherwise deselected and outside.
        Scene scene({}, {LineShape({10, 10}, {20, 20}), LineShape({40, 40}, {90, 90}),
                         modifiers ? Selected(LineShape({10, 30}, {20, 30})) : LineShape({0, 90}, {9, 90}),
                         Selected(LineShape({200, 0}, {200, 9}))});
        const long step = scene.db.UndoRec().current;
        TGMarqueeHandler handler;
        Gesture marquee(scene.db, &handler, {}, {50, 50}, modifiers);
        handler._SetModifiers(0); // only the modifiers at the press count
        marquee.ReleaseAt({5, 5});
        EXPECT_EQ(scene.db.UndoRec().current, step);
        std::string flags;
        for (const TGObject& object : scene.db.CurrentList())
            flags += object.Selected() ? 'S' : '-';
        return flags;
    };
    EXPECT_EQ(selectedAfter({}), "SS-S");
    // Shift toggles, so the third line, selected and inside, is deselected. The flags equal those
    // of the case before, where that line was never reached.
    EXPECT_EQ(selectedAfter(Event::Shift), "SS-S");
    // With this key a line must lie wholly inside, so the second, which runs from 40 to 90, isn't
    // taken.
    const HeldKeys ctrl({BMU::kCommandKey});
    EXPECT_EQ(selectedAfter({}), "S--S");
}
