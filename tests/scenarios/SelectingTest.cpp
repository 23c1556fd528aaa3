/*
 * Plays clicks, drags and keys against a drawing that holds a line and a box, and checks what gets
 * selected, moved or stretched, and which remarks the user sees. The fixture adds the two objects;
 * the tests play input through Scenario, then compare Objects() with shapes built by Line() and
 * Box(), and Selection() with a string. Where an action must not count as a change, UndoPlace() is
 * compared before and after it. Steps within a test build on each other, since the selection, the
 * view and the objects carry over.
 */
#include "BMUtilities/Cursors.h"
#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"
#include "Platform/Input/Cursor.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Edit/Gestures/DragHandlers.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include <QAbstractButton>

#include <numbers>

using T = TGObjectType;

namespace {

const TGLine kLine({100, 100}, {200, 160});
constexpr TGRect kBox(300, 100, 400, 200);
// The middle of the line, a point on the top side of the box that avoids its handles at (300, 100)
// and (350, 100), and a place clear of both objects.
constexpr TGPoint kOnLine(150, 130), kOnBox(325, 100), kPaper(250, 300);

TGObject Line(const TGPoint& offset = {})
{
    return LineShape(kLine.p1 + offset, kLine.p2 + offset);
}

TGObject Box(const TGPoint& offset = {})
{
    return BoxShape(T::rect, kBox + offset);
}

class Selecting : public Scenario
{
protected:
    Selecting()
    {
        // With snapping off, a drag ends exactly where a test says. Tests about snapping turn it
        // on again.
        db->SetObjectSnap(false);
        // The order matters: the line is object 0 and the first letter of Selection(), the box is
        // object 1 and the second letter.
        Given({Line(), Box()});
    }

    /// Shows `S` for each selected object, and `-` for others.
    std::string Selection() const
    {
        std::string letters;
        for (const TGObject& object : Objects())
            letters += object.Selected() ? 'S' : '-';
        return letters;
    }

    // The action must play its own input before it returns, as Click() and Drag() do. Events that
    // it merely queued would arrive after the key is released.
    template <typename Action>
    void With(Qt::Key key, Action action)
    {
        Hold(key);
        action();
        LetGo(key);
    }

    // Compares the pictures of the cursors, so two ids with the same picture can't be told apart.
    bool ShowsCursor(long id) const
    {
        return Platform::CurrentCursor().pixmap().toImage() == GetTessagramCursor(id)->pixmap().toImage();
    }
};

} // namespace

TEST_F(Selecting, AShiftClickOnAHandleMeansWhatIsSeenThere)
{
    // This line crosses the top side of the box at (350, 100), just where the selected box has a
    // handle. The Shift-click there must add the line, not remove the box.
    Given({LineShape({350, 50}, {350, 150})});
    Click(kOnBox);
    With(Qt::Key_Shift, [&] { Click({350, 100}); });
    EXPECT_EQ(Selection(), "-SS");
}

TEST_F(Selecting, ClicksAndMarqueesLeaveTheHistoryAlone)
{
    // Adding the circle and undoing it leaves a step to redo. If a click below recorded a step of
    // its own, the Redo() at the end could not bring the circle back.
    Given({CircleShape({500, 400}, 20)});
    Undo();
    const quint64 place = UndoPlace();
    Click(kOnLine);
    EXPECT_EQ(Selection(), "S-");
    Click(kOnBox);
    EXPECT_EQ(Selection(), "-S");
    // One unit outside the corner still hits the handle. A click on paper would deselect the box,
    // and the next Shift-click would give \"S-\".
    Click(kBox.BottomRight() + TGPoint(1, 1));
    With(Qt::Key_Shift, [&] { Click(kOnLine); });
    EXPECT_EQ(Selection(), "SS");
    // Nothing else lies under this handle, so here the Shift-click removes the box from the
    // selection and then adds it again.
    for (const char* const selection : {"S-", "SS"}) {
        With(Qt::Key_Shift, [&] { Click({350, 100}); }); // on a handle of the selected box
        EXPECT_EQ(Selection(), selection);
    }
    // A plain click on an object that is already selected keeps the others selected, so that a
    // whole selection can be gripped.
    Click(kOnLine);
    EXPECT_EQ(Selection(), "SS");
    // With Shift, a drag that starts on a selected object doesn't move it. The box only leaves the
    // selection.
    With(Qt::Key_Shift, [&] { Drag(kOnBox, kPaper); });
    EXPECT_EQ(Selection(), "S-");
    Click(kPaper);
    EXPECT_EQ(Selection(), "--");

    // The marquee encloses the line but covers only the left half of the box, from 300 to 350.
    // Touching is enough here, while with Ctrl an object must lie completely inside.
    Drag({50, 50}, {350, 250});
    EXPECT_EQ(Selection(), "SS");
    With(Qt::Key_Control, [&] { Drag({50, 50}, {350, 250}); });
    EXPECT_EQ(Selection(), "S-");
    // The marquee touches both objects and inverts their state, from \"S-\" to \"-S\". A
    // horizontal line at 90 would pass above both, as they begin at 100, and change nothing.
    With(Qt::Key_Shift, [&] { Drag({50, 90}, {600, 120}); }); // constrained, it would be a horizontal line
    EXPECT_EQ(Selection(), "-S");

    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
    EXPECT_EQ(UndoPlace(), place);
    Redo();
    EXPECT_EQ(Objects().size(), 3u);
}

TEST_F(Selecting, AMarqueeBeginsOnWhatIsLockedAndAClickSelectsIt)
{
    const TGObject floor = BoxShape(T::rect, {50, 50, 450, 300});
    // Inserted at index 0, the floor lies behind the others and becomes the first letter of
    // Selection().
    db->CurrentList().Insert(db, 0, floor)->SetFillPattern(kBlackPat());
    db->CurrentList()[0].SetLocked(true);
    // The marquee lies wholly on the fill of the floor, yet takes only the line. The box begins at
    // 300, beyond its right side at 250.
    Drag({60, 60}, {250, 250});
    EXPECT_EQ(Selection(), "-S-");
    Click({60, 60});
    EXPECT_EQ(Selection(), "S--");
    EXPECT_TRUE(SameShapes(Objects(), {floor, Line(), Box()}));
}

TEST_F(Selecting, AMarqueeShowsTheHandlesThatItWillLeave)
{
    const auto hasHandle = [&](const TGPoint& point) {
        // The pixel is slightly left of and below the point, which avoids the outlines that meet
        // at the two points tested. Otherwise, an unselected object would seem to have a handle.
        const QColor color = Seen().pixelColor(At(point).toPoint() + QPoint(-2, 1));
        return color.lightness() < 195; // darker than grid and marquee
    };
    Click(kOnBox);
    Hold(Qt::Key_Shift);
    Press({50, 50});
    // With Shift, the marquee inverts what it touches. Up to 250 it reaches only the line, so both
    // objects would be selected; at 450 it also reaches the box, which would be deselected.
    Move({250, 250});
    EXPECT_TRUE(hasHandle(kLine.p1));
    EXPECT_TRUE(hasHandle(kBox.BottomRight()));
    Move({450, 250});
    EXPECT_FALSE(hasHandle(kBox.BottomRight()));
    // Escape comes while the button is still down. It must restore the selection from before the
    // press, and the later release must not apply the marquee after all.
    Key(Qt::Key_Escape);
    LetGo(Qt::Key_Shift);
    Release({450, 250});
    EXPECT_FALSE(hasHandle(kLine.p1));
    EXPECT_TRUE(hasHandle(kBox.BottomRight()));
}

TEST_F(Selecting, SelectAllSaysThatOtherLayersStay)
{
    const auto saysIt = [this] {
        Keys({Qt::Key_Control, Qt::Key_A});
        return ToolRemark().startsWith("Only objects on the current layer");
    };
    // The remark needs both this setting and a second layer. Each of the three checks changes just
    // one of these conditions.
    TGUserDefaults::SetAllLayers(false);
    EXPECT_FALSE(saysIt()) << "there is no other layer";
    db->AddLayer();
    EXPECT_TRUE(saysIt());
    TGUserDefaults::ResetAllLayers();
    EXPECT_FALSE(saysIt());
}

TEST_F(Selecting, TheSelectionIsDraggedInOneStep)
{
    db->SelectAll();
    Drag(kOnLine, kOnLine + TGPoint(30, 40));
    EXPECT_TRUE(SameShapes(Objects(), {Line({30, 40}), Box({30, 40})}));
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));

    // Deselects both objects, so that the next drag moves the line alone.
    Click(kPaper);
    Press(kOnLine);
    // Release() first moves the pointer, so this motion happens with Shift down. The offset (3,
    // 80) is constrained to (0, 80).
    With(Qt::Key_Shift, [&] { Release(kOnLine + TGPoint(3, 80)); });
    EXPECT_TRUE(SameShapes(Objects(), {Line({0, 80}), Box()}, 0.1));
    EXPECT_EQ(Objects()[0].Line().p1.h, kLine.p1.h);
}

TEST_F(Selecting, AnObjectIsGrippedWhereItIsPressedAlsoBesideTheLastClick)
{
    db->SetObjectSnap(true);
    Click(kOnBox);
    // The press is 6 units beside the last click. The motion must count from the press, giving (0,
    // 40); counted from the click, it would include the 6 units.
    Press(kOnBox + TGPoint(6, 0));
    Release(kOnBox + TGPoint(6, 40));
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box({0, 40})}));
}

TEST_F(Selecting, ASmallObjectIsMovedAndStretchedOnceItIsZoomedIn)
{
    // At zoom 1 this box is only 8 pixels wide. A drag from its corner therefore moves the whole
    // selection, and doesn't stretch the box.
    const TGRect small(500, 300, 508, 308);
    const TGPoint away(30, 40), wider(8, 0);
    Given({BoxShape(T::rect, small)});
    db->SelectAll();
    Drag(small.BottomRight(), small.BottomRight() + away);
    EXPECT_TRUE(SameShapes(Objects(), {Line(away), Box(away), BoxShape(T::rect, small + away)}));
    Undo();

    // At zoom 4 the same box is 32 pixels wide, enough to grip a corner. The click at (538, 348)
    // hits paper and clears the selection, so that only the small box is selected and stretched.
    window->showView({450, 250}, 4);
    Click(small.BottomRight() + away);
    Click(small.TopLeft());
    Drag(small.BottomRight(), small.BottomRight() + wider);
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box(), BoxShape(T::rect, {500, 300, 516, 308})}));
}

TEST_F(Selecting, AHandThatSlipsInAClickMovesNothing)
{
    const quint64 place = UndoPlace();
    // The second press is on the end handle of the line, which is selected by then. A slip of 3
    // units must not stretch it either.
    for (const TGPoint& pressed : {kOnLine, kLine.p2})
        Drag(pressed, pressed + TGPoint(3, -3));
    EXPECT_EQ(Selection(), "S-");
    EXPECT_EQ(UndoPlace(), place);

    // A pen slips further when it touches the tablet, but comes back at once.
    for (const TGPoint& pressed : {kOnBox, kBox.BottomRight(), kOnLine}) {
        // The slip is given in pixels and with delays, so these events are queued in the player
        // directly and played as one sequence.
        const QPointF at = At(pressed);
        player->Move(at)
            .Press(at)
            .After(0.05)
            .Move(at + QPointF(14, 9))
            .After(0.1)
            .Release(at + QPointF(2, 1));
        player->Run();
    }
    EXPECT_EQ(Selection(), "S-");
    EXPECT_EQ(UndoPlace(), place);

    // To move an object by a small distance, drag it further and come back.
    Press(kOnLine);
    Move(kPaper);
    Release(kOnLine + TGPoint(1, 0));
    EXPECT_TRUE(SameShapes(Objects(), {Line({1, 0}), Box()}));
}

TEST_F(Selecting, AnObjectIsDraggedRightAfterItWasClicked)
{
    constexpr double kQuick = 0.1;
    const QPointF from = At(kOnBox), to = At(kOnBox + TGPoint(0, 40));
    // The second press follows the first within the time of a double click. It must still start a
    // drag, so all events are queued and played in one Run() to keep the intervals short.
    player->Move(from).Press(from).After(kQuick).Release(from).After(kQuick).Press(from).After(kQuick);
    player->Move(to).Release(to).Run();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box({0, 40})}));
    // The selection is \"-S\" after the drag. If both clicks inverted the line, it would be \"-S\"
    // again.
    With(Qt::Key_Shift, [&] { DoubleClick(kOnLine); });
    EXPECT_EQ(Selection(), "SS") << "the second click doesn't take back the first";
}

TEST_F(Selecting, ADoubleClickNamesTheCommandThatOpensTheObject)
{
    TGObject group(T::grp);
    // The group isn't part of a drawing yet, so there is no database to pass.
    group.GroupList().Append(nullptr, Line());
    const TGObject dimension = MakeDimensionAlong(db, {kLine.p1, kLine.p2}, {kLine.p1, kLine.p2});
    const std::pair<TGObject, QString> rows[] = {
        {group, "To edit it, choose Object ▸ Edit Group"},
        {PolyShape({kLine.p1, kLine.p2, {100, 200}}), "To edit it, choose Object ▸ Reshape"},
        {dimension, "To edit it, choose Object ▸ Edit"},
        {Line(), {}},
    };
    for (const auto& [object, remark] : rows) {
        db->Clear();
        Given({object});
        // This is (120, 112), a fifth of the way along the line. Each row has something to hit
        // there, away from the ends and the middle.
        DoubleClick(kLine.p1 + (kLine.p2 - kLine.p1) * 0.2);
        EXPECT_EQ(Selection(), "S");
        EXPECT_EQ(ToolRemark(), remark);
    }
}

TEST_F(Selecting, WhoHoldsCtrlToAddOrRemoveAnObjectIsToldToHoldShift)
{
    // Selects everything first, so that each gesture starts from the same selection, and returns
    // the remark that it leaves.
    const auto remarkAfter = [&](const auto& press) {
        db->SelectAll();
        With(Qt::Key_Control, press);
        return ToolRemark();
    };
    EXPECT_EQ(remarkAfter([&] { Click(kOnBox); }), "To add or remove objects, hold Shift, not Ctrl");
    // This drag moves both objects down by 40, which is why the points below are offset by as
    // much.
    EXPECT_EQ(remarkAfter([&] { Drag(kOnBox, kOnBox + TGPoint(0, 40)); }), "");
    EXPECT_EQ(remarkAfter([&] { Drag({50, 50}, {500, 400}); }), "");
    EXPECT_EQ(remarkAfter([&] { With(Qt::Key_Shift, [&] { Click(kOnLine + TGPoint(0, 40)); }); }), "");

    Click(kOnBox + TGPoint(0, 40));
    With(Qt::Key_Control, [&] { Click(kOnLine + TGPoint(0, 40)); });
    EXPECT_EQ(ToolRemark(), "To add or remove objects, hold Shift, not Ctrl") << "the box was deselected";
    // Only the line is selected now, so this click deselects nothing and there is nothing to
    // explain.
    With(Qt::Key_Control, [&] { Click(kOnLine + TGPoint(0, 40)); });
    EXPECT_EQ(ToolRemark(), "");
}

TEST_F(Selecting, APastedCopyThatIsNotSeenIsMentioned)
{
    // Cuts or copies everything, scrolls to the given corner, and pastes there. The remark is read
    // before the view returns. Pasted objects stay, so the order of the calls below matters.
    const auto remarkAfter = [&](qint64 copy, const TGPoint& corner) {
        db->SelectAll();
        PerformCommand(copy);
        window->showView(corner, 1);
        PerformCommand(cmdPaste);
        const QString remark = ToolRemark();
        window->showView({0, 0}, 1);
        return remark;
    };
    // This scale matters for the last paste, which goes into a new drawing with another scale and
    // must say that lengths have changed.
    db->SetEffectiveScale(100 / 3.);
    EXPECT_EQ(remarkAfter(cmdCut, {0, 0}), "");
    EXPECT_TRUE(remarkAfter(cmdCut, {5000, 5000}).endsWith("undo, and choose Edit ▸ Paste at Pointer"));
    EXPECT_EQ(remarkAfter(cmdCopy, {0, 0}), "The copy covers the original");
    PerformCommand(cmdUndo);
    EXPECT_EQ(remarkAfter(cmdCopy, {0, 0}), "") << "people paste in place, then drag the copy";
    EXPECT_EQ(remarkAfter(cmdCopy, {0, 0}), "The copy covers the original") << "and now there are three";
    EXPECT_TRUE(remarkAfter(cmdCopy, {5000, 5000}).endsWith("choose Edit ▸ Paste at Pointer"));
    db->AddLayer();
    PerformCommand(cmdPaste);
    EXPECT_FALSE(ToolRemark().contains("covers")) << "people copy a plan to the layer of the next floor";
    // Show() redirects `db`, `window` and the player, so the paste and all that follows apply to
    // the second drawing.
    Show(NewDocument());
    PerformCommand(cmdPaste);
    EXPECT_TRUE(ToolRemark().startsWith(kLengthsHaveChanged));
    EXPECT_FALSE(ToolRemark().contains("covers"));
}

TEST_F(Selecting, WhoChangesWhatIsOutOfViewIsToldSo)
{
    const auto show = [this](const TGPoint& corner, double zoom) {
        // Copies the corner and zoom, because the returned function runs after show() has ended.
        return [=, this] { window->showView(corner, zoom); };
    };
    const auto away = show({1000, 800}, 1);
    // Clears the remark first, so that one from an earlier call can't count. The change must come
    // after the scrolling, since the view at that moment decides.
    const auto isTold = [&](const auto& scroll, const auto& change) {
        SayUntilNextPress({});
        db->SelectAll();
        scroll();
        change();
        const bool isSaid = ToolRemark().startsWith("This changed the selection, which was out of view");
        window->showView({0, 0}, 1);
        return isSaid;
    };
    const auto flip = [] { PerformCommand(cmdFlipHorizontal); };
    EXPECT_TRUE(isTold(away, flip));
    // Two flips cancel out, but the remark must still be there after the second.
    EXPECT_TRUE(isTold(away, [&] { flip(), flip(); }));
    EXPECT_FALSE(isTold(show({350, 0}, 1), flip)) << "a part is in view";
    // The four flips so far have cancelled out, so the box is back at 300 to 400. At zoom 20 the
    // view is about 35 by 25 units, which from (310, 110) lies entirely within the box.
    const auto inBox = show({310, 110}, 20);
    const auto empty = [this] { DoSetFillPattern(db, kNonePat()); };
    // The order of these two checks matters: the first removes the fill, and only then is nothing
    // of the box visible in this view.
    EXPECT_FALSE(isTold(inBox, empty)) << "its fill covers the view";
    EXPECT_TRUE(isTold(inBox, flip)) << "only its sides could be seen";

    const auto press = [this] { Press(kOnBox); };
    // The view scrolls while the button is down. The press before it, passed in place of a scroll,
    // happened with the selection in view.
    const auto dragAway = [&] {
        Move(kPaper);
        away();
        Release({1200, 900});
    };
    EXPECT_FALSE(isTold(press, dragAway)) << "the user sees what is dragged";
    Undo();
    Given({Line({0, 50})});
    db->CurrentList()[1].Deselect();
    EXPECT_FALSE(isTold(away, [] { PerformCommand(cmdTrimAllLines); })) << "nothing changes";
    EXPECT_TRUE(isTold(away, [] { PerformCommand(cmdClear); }));
}

TEST_F(Selecting, TheNextObjectIsShownWhereverItIs)
{
    const TGPoint away(1000, 800);
    window->showView(away, 1);
    // Nothing is selected yet, so the first step goes to the line, and the view must scroll from
    // (1000, 800) to show it.
    document->stepUpDownCommand(TGCommandType::stepUp);
    EXPECT_TRUE(canvas->VisibleRect().Contains(kLine.Bounds()));
    const TGPoint shown = canvas->topLeft();
    document->stepUpDownCommand(TGCommandType::stepUp);
    EXPECT_EQ(canvas->topLeft(), shown) << "the next one is in view";
    // One step back reaches the starting view, because the second step up didn't scroll and so
    // added no view of its own.
    document->previousView();
    EXPECT_EQ(canvas->topLeft(), away);
}

TEST_F(Selecting, EachPressOfAltChangesBetweenMovingAndCopying)
{
    // Alt is down before the press, so the drag starts as a copy. Releasing Alt changes nothing;
    // the next press turns it into a move, and the one after that into a copy again.
    Hold(Qt::Key_Alt);
    Press(kOnLine);
    LetGo(Qt::Key_Alt);
    Move(kPaper);
    EXPECT_TRUE(ShowsCursor(kCopyDragCursor));
    Key(Qt::Key_Alt);
    EXPECT_TRUE(ShowsCursor(kDragCursor));
    Key(Qt::Key_Alt);
    Release(kOnLine + TGPoint(0, 100));
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box(), Line({0, 100})}));
    EXPECT_EQ(Selection(), "--S");
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
}

TEST_F(Selecting, HandlesStretchToTheSnappedPoint)
{
    db->SetObjectSnap(true);
    Click(kOnBox);
    // Both ends of the drag miss their targets by one unit. The corner still lands exactly on the
    // end of the line at (200, 160), which becomes the lower left corner of the box.
    Drag(kBox.BottomLeft() + TGPoint(1, 1), kLine.p2 + TGPoint(1, -1));
    EXPECT_TRUE(SameShapes(Objects(), {Line(), BoxShape(T::rect, {200, 100, 400, 160})}));
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
}

TEST_F(Selecting, WithShiftAFrameFollowsThePointerAlongEitherSide)
{
    Click(kOnBox);
    // The larger of the two offsets counts, whichever side it is on. Both (60, 7) and (7, 60)
    // enlarge the square box by 60 each way, to (300, 100, 460, 260).
    for (const TGPoint& pointer :
         {kBox.BottomRight() + TGPoint(60, 7), kBox.BottomRight() + TGPoint(7, 60)}) {
        Press(kBox.BottomRight());
        Hold(Qt::Key_Shift);
        Release(pointer);
        LetGo(Qt::Key_Shift);
        EXPECT_EQ(Objects().back().Bounds(), kBox + TGRect(0, 0, 60, 60));
        Undo();
    }
}

TEST_F(Selecting, ACornerOfASmallCircleFollowsThePointer)
{
    const TGPoint centre(500, 300), corner = centre + TGPoint(8, 8);
    db->SetObjectSnap(true);
    Given({CircleShape(centre, 8)});
    Click(centre - TGPoint(8, 0));
    // The corner goes to the pointer itself, at (600, 401). Keeping the offset of the press, (1,
    // -1), would give (599, 402) instead.
    Drag(corner + TGPoint(1, -1), kBox.BottomRight() + TGPoint(200, 201));
    EXPECT_EQ(Objects().back().Bounds(), TGRect(492, 292, 600, 401));
    Undo();
    // The pointer at (201, 162) snaps to the end of the line at (200, 160). This is beyond the
    // opposite corner (492, 292), which stays fixed and becomes the lower right one.
    Drag(corner + TGPoint(1, 1), kLine.p2 + TGPoint(1, 2));
    EXPECT_EQ(Objects().back().Bounds(), TGRect(200, 160, 492, 292));
}

TEST_F(Selecting, AHandleIsMovedByLessThanASnapReaches)
{
    const TGPoint hair(5, -4);
    db->SetObjectSnap(true);
    Given({LineShape(kBox.TopRight(), {600, 300})}); // this end point must not hold the corner in place
    Click(kOnLine);
    Drag(kLine.p2, kLine.p2 + hair);
    EXPECT_TRUE(SameShape(Objects()[0], LineShape(kLine.p1, kLine.p2 + hair)));
    Click(kOnBox);
    // The box had its corner on the end of the other line, at (400, 100). It must reach (405, 96),
    // although that end is near enough to snap to.
    Drag(kBox.TopRight(), kBox.TopRight() + hair);
    EXPECT_TRUE(SameShape(Objects()[1], BoxShape(T::rect, {300, 96, 405, 200})));

    Given({CircleShape({600, 400}, 50)});
    Click({550, 400});
    Drag({650, 450}, TGPoint(650, 450) + hair);
    EXPECT_EQ(Objects().back().Bounds(), TGRect(550, 350, 655, 446));

    // Whole objects can be moved by such small distances, too. Dragging an object away and back doesn't
    // change it.
    Drag({325, 96}, TGPoint(325, 96) + hair);
    EXPECT_EQ(Objects()[1].Bounds(), TGRect(305, 92, 410, 196));
    const quint64 place = UndoPlace();
    // Released at (1, -2) from the press, with object snapping on, the box returns to its old
    // place. With snapping off, AHandThatSlipsInAClickMovesNothing expects even a return to within
    // (1, 0) to move the line.
    Press({330, 92});
    Move({600, 500});
    Release({331, 90});
    EXPECT_EQ(UndoPlace(), place);

    // A new line snaps to the corner again.
    Choose(lineToolID);
    Clicks({{500, 100}, {412, 94}});
    EXPECT_EQ(Objects().back().Line().p2, TGPoint(410, 92));
}

TEST_F(Selecting, TheEndOfALevelLineJoinsACornerWithShift)
{
    const TGPoint start(100, 400), corner = kBox.BottomLeft();
    db->SetObjectSnap(true);
    Given({LineShape(start, {200, 400})});
    Click({150, 400});
    // The line starts out level, and its end may leave that direction to join the corner at (300,
    // 200). After this it slopes, so the same gesture no longer reaches a corner.
    With(Qt::Key_Shift, [&] { Drag({200, 400}, corner + TGPoint(2, 1)); });
    EXPECT_TRUE(SameShape(Objects().back(), LineShape(start, corner)));
    // Otherwise, Shift constrains the angle.
    With(Qt::Key_Shift, [&] { Drag(corner, kBox.TopRight() + TGPoint(2, 1)); });
    EXPECT_NE(Objects().back().Line().p2, kBox.TopRight());
}

TEST_F(Selecting, ATurnedOvalIsStretchedByTheCornersOfItsFrame)
{
    constexpr TGRect kFrame(300, 300, 500, 400);
    TGObject oval(T::rOval);
    oval.SetUnRtRect(kFrame);
    oval.SetRotationAngle(std::numbers::pi / 4);
    // Selected in advance, the oval shows its handles at once, and the drag can begin at a corner
    // without a click.
    oval.Select();
    db->Clear();
    Given({oval});
    TGPoint corner = kFrame.TopLeft(), inwards = kFrame.TopLeft() + TGPoint(40, 20);
    // Both points are turned with the frame, so the drag is (40, 20) along its own sides. The
    // opposite corner stays, which leaves 200 - 40 = 160 by 100 - 20 = 80.
    for (TGPoint* const point : {&corner, &inwards})
        point->Rotate(std::numbers::pi / 4, kFrame.MidPt());
    Drag(corner, inwards);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(Objects()[0].UnRtRect().Width(), 160, 2);
    EXPECT_NEAR(Objects()[0].UnRtRect().Height(), 80, 2);
}

TEST_F(Selecting, TheMotionCanBeTyped)
{
    TGUnitRecord points(kInches, 0);
    // With 72 points to the inch, typed numbers are in drawing units: 72 moves an object by 72.
    points.SetScale(72);
    db->SetDefaultUnits(points);
    db->SetGridSnap(false);
    const auto typeMotionFrom = [&](const TGPoint& start) {
        Press(start);
        Move(start + TGPoint(40, 25));
        for (const char* value : {"72", "0"}) {
            // Each Tab goes to the next field, first the horizontal and then the vertical motion.
            // The typed values replace the (40, 25) of the pointer.
            Key(Qt::Key_Tab);
            Type(value);
        }
        // Return ends the drag while the button is still down, so the release on the paper must
        // have no further effect.
        Key(Qt::Key_Return);
        EXPECT_FALSE(InEntry());
        Release(kPaper);
    };
    typeMotionFrom(kOnBox);
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box({72, 0})}));
    // The box was moved by 72, and so was its corner. Gripped there, only its right side moves,
    // from 472 to 544.
    typeMotionFrom(kBox.BottomRight() + TGPoint(72, 0));
    EXPECT_TRUE(SameShapes(Objects(), {Line(), BoxShape(T::rect, {372, 100, 544, 200})}));
    Undo();
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
}

TEST_F(Selecting, EscapeLeavesNoTrace)
{
    db->SetGridSnap(true);
    const quint64 place = UndoPlace();
    // The three starts give a move, a stretch and a marquee. The click before each sets the
    // selection that it needs.
    for (const TGPoint& start : {kOnLine, kLine.p2, kPaper}) {
        Click(start == kPaper ? kPaper : kOnLine);
        // The pointer rests here for both pictures, so that feedback at the pointer can't make
        // them differ.
        Move({600, 400});
        const QImage before = Seen();
        Press(start);
        Move({500, 150});
        EXPECT_NE(Seen(), before);
        Key(Qt::Key_Escape);
        EXPECT_FALSE(InEntry());
        Release({600, 400});
        EXPECT_EQ(Seen(), before);
        EXPECT_TRUE(db->GridSnap());
    }
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(Selecting, ALockedObjectMovesOnlyWhenTheUserAgrees)
{
    db->CurrentList()[0].SetLocked(true);
    // The answers are used in order, one for each alert. The count of texts below shows that
    // selecting the locked line asked nothing.
    const AlertAnswers answers({"Cancel", "Unlock and Proceed"});
    Clicks({kOnBox, kOnLine});
    Drag(kOnLine, kOnLine + TGPoint(0, 50));
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
    Drag(kOnLine, kOnLine + TGPoint(0, 50));
    EXPECT_TRUE(SameShapes(Objects(), {Line({0, 50}), Box()}));
    EXPECT_EQ(answers.Texts().size(), 2);
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
    EXPECT_TRUE(Objects()[0].Locked());
    Redo();
    EXPECT_TRUE(SameShapes(Objects(), {Line({0, 50}), Box()}));
}

TEST_F(Selecting, LockedObjectsAreDeletedOnlyWhenTheUserAgrees)
{
    db->CurrentList()[0].SetLocked(true);
    const AlertAnswers answers({"Cancel", "Cancel", "Unlock and Proceed"});
    db->SelectAll();
    Key(Qt::Key_Delete);
    Keys({Qt::Key_Control, Qt::Key_X});
    // Cancelling keeps the unlocked box as well, not just the locked line.
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
    Key(Qt::Key_Delete);
    EXPECT_TRUE(Objects().empty());
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
}

TEST_F(Selecting, AMarqueeMayBeginNearAnEndThatAClickWouldPick)
{
    db->SetObjectSnap(true);
    const TGPoint nearEnd = kLine.p1 - TGPoint(6, 3);
    Click(nearEnd);
    EXPECT_EQ(Selection(), "S-");
    Click(kPaper);
    const quint64 place = UndoPlace();
    // The start, (94, 97), is near enough for a click to select the line, as shown above. A drag
    // from there must draw a marquee and not grip the line.
    Drag(nearEnd, {450, 250});
    EXPECT_EQ(Selection(), "SS");
    EXPECT_TRUE(SameShapes(Objects(), {Line(), Box()}));
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(Selecting, GuidesAndDimensionTextsMoveByThemselves)
{
    TGObject grid(T::grp);
    grid.GroupList().Append(db, LineShape({600, 0}, {600, 1500}, T::guideLine));
    db->GuideLineList().Append(db, LineShape({0, 450}, {2000, 450}, T::guideLine));
    db->GuideLineList().Append(db, grid);
    const TGObject dimension = MakeDimensionObject(db, TGLine({100, 400}, {400, 400}), {250, 350});
    Given({dimension});

    const TGObject measure = dimension.GroupList()[0];
    const TGPoint onText = measure.TextRect().MidPt().Rounded();
    Drag(onText, onText + TGPoint(20, -30));
    // Only the text follows the pointer; the measured line stays where it was.
    EXPECT_EQ(Objects()[2].GroupList()[0].Line(), measure.Line());
    EXPECT_TRUE(EqualTPt(Objects()[2].GroupList()[0].TextRect().MidPt(),
                         measure.TextRect().MidPt() + TGPoint(20, -30), 1e-9));

    const std::vector<TGObject> before = Objects();
    Drag({50, 450}, {50, 420});
    // This guide is inside a group, which moves as a whole. The dimension stays selected during
    // both drags, as the last check shows.
    Drag({600, 50}, {620, 50});
    const std::vector<TGObject> guides = LiveObjects(db->GuideLineList());
    EXPECT_EQ(guides[0].Line().p1.v, 420);
    EXPECT_EQ(guides[1].Bounds().left, 620);
    EXPECT_TRUE(SameShapes(Objects(), before));
    EXPECT_EQ(Selection(), "--S");
}

TEST_F(Selecting, WhatIsDraggedByAnEdgeAlongAGuideLineStaysAsFarFromIt)
{
    db->GuideLineList().Append(db, LineShape({0, 455}, {2000, 455}, T::guideLine));
    db->SetGuidelinesVisible(true);
    db->SetObjectSnap(true);
    // Each pair holds the drag and the expected motion. The line is 5 above the guide at 455, so
    // (200, 2) becomes (200, 0) to keep that distance, while (20, 5) puts it on the guide.
    const std::pair<TGPoint, TGPoint> drags[] = {
        {{200, 2}, {200, 0}}, {{0, -60}, {0, -60}}, {{20, 5}, {20, 5}}}; // along it, away from it, onto it
    for (const auto& [drag, moved] : drags) {
        db->Clear();
        const TGObject line = LineShape({500, 450}, {700, 450});
        Given({line});
        Drag({560, 450}, TGPoint(560, 450) + drag);
        EXPECT_EQ(Objects().back().Line().p1, line.Line().p1 + moved);
    }
}

TEST_F(Selecting, TheStripChoosesWhatAMarqueeTakes)
{
    // The strip is reached through the tool in session, and there is one only while the button is
    // down.
    Press(kPaper);
    const auto strip = TGDrawingToolBase::toolInSession()->toolSettingsViewController();
    Release(kPaper);
    strip->findChild<QAbstractButton*>("modeControl1")->click();
    // The same marquee took both objects in ClicksAndMarqueesLeaveTheHistoryAlone. In this mode it
    // leaves out the box, which is only partly inside.
    Drag({50, 50}, {350, 250});
    EXPECT_EQ(Selection(), "S-");
    strip->findChild<QAbstractButton*>("modeControl0")->click();
    EXPECT_TRUE(TGUserDefaults::SelectionMode());
}

TEST_F(Selecting, AGuideLineGoesWhereANumberSendsItAndLeavesOnlyWithThePointer)
{
    db->SetGuidelinesVisible(true);
    const TGPoint start(50, 450);
    // Starts over with one guide at 450, drags it, and returns the heights of the guides that
    // remain. An empty result means that the guide was removed.
    const auto draggedTo = [&](const TGPoint& place, const QString& down) {
        db->GuideLineList().clear();
        db->GuideLineList().Append(db, LineShape({0, 450}, {2000, 450}, T::guideLine));
        Press(start);
        Move(MidPt(start, place));
        Move(place);
        for (int field = 0; field < 4 && !down.isEmpty(); ++field)
            Key(Qt::Key_Tab);
        Type(down);
        Key(Qt::Key_Return);
        Release(place);
        std::vector<double> places;
        for (const TGObject& guide : LiveObjects(db->GuideLineList()))
            places.push_back(guide.Line().p1.v);
        return places;
    };
    // Ten inches are 720 units, counted from the start at 450 and not from the pointer. The guide
    // stays although 1170 is below the view, whereas a pointer at -150 removes it.
    EXPECT_EQ(draggedTo({50, 480}, "10\""), std::vector<double>{450 + 720});
    EXPECT_EQ(draggedTo({50, 420}, {}), std::vector<double>{420});
    EXPECT_TRUE(draggedTo({50, -150}, {}).empty());
}

TEST_F(Selecting, HiddenDimensionsAreLetGoOf)
{
    Given({LineShape({100, 300}, {200, 300}, T::dimLine)});
    db->SelectAll();
    ASSERT_EQ(Selection(), "SSS");
    // Records the selection with the dimension in it, so that the Undo() below would select it
    // again if hidden dimensions were not excluded.
    db->SetSelectUndo();
    const Platform::TemporaryDefault hides(u"TX10_HideDimensions"_qs, true);
    EXPECT_EQ(Selection(), "SS-");
    Undo();
    EXPECT_EQ(Selection(), "SS-");
    // Deletes the line and the box. The hidden dimension must survive, as the user can't see that
    // it would go.
    Key(Qt::Key_Delete);
    EXPECT_EQ(Objects().size(), 1u);
}
