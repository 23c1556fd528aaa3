// Rules for every entry, tested with the line tool.

#include "Harness/PaintedRegion.h"
#include "Harness/Pictures.h"
#include "Platform/Input/Event.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/TGCanvasLayerFW.h"
#include "Tessagramdb/External/PlainTools.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Operations/StoreObjects.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include "Strokeworks/TGStrokeworks.h"

#include <QAbstractButton>
#include <QDialog>
#include <QPointer>
#include <QTimer>

namespace {

// Starts each test with the line tool in hand. The modes and the option to fall out are kept in
// TGUserDefaults and would outlast a test, so the destructor sets them back, also after a failed
// assertion. In the line tool's modes, 0 draws single lines, 1 joins each to the end of the last,
// and 2 draws guide lines.
class ToolEntry : public Scenario
{
protected:
    ToolEntry() { Choose(lineToolID); }
    ~ToolEntry() override
    {
        TGUserDefaults::SetLineToolMode(0);
        TGUserDefaults::SetToolsFallOut(false);
    }
};

using FirstLine = Scenario;

/// Must run before all tests that choose this tool.
TEST_F(FirstLine, ItsToolSaysThatGuideLinesWereLeftOn)
{
    // The remark comes only the first time the tool is chosen. That is why this test uses the
    // plain Scenario: the constructor of ToolEntry would already choose the tool and use the
    // remark up.
    TGUserDefaults::SetLineToolMode(2);
    for (const bool isFirst : {true, false}) {
        Choose(lineToolID);
        EXPECT_EQ(ToolRemark().startsWith("Guide lines are not printed"), isFirst);
        Choose(selectionToolID);
    }
    TGUserDefaults::SetLineToolMode(0);
}

TEST_F(ToolEntry, TwoClicksOrADragMakeALineInOneStep)
{
    const quint64 before = UndoPlace();
    Clicks({{100, 100}, {300, 150}});
    Drag({100, 200}, {250, 320});
    EXPECT_TRUE(
        SameShapes(Objects(), {LineShape({100, 100}, {300, 150}), LineShape({100, 200}, {250, 320})}));
    EXPECT_FALSE(InEntry());
    Undo();
    EXPECT_EQ(Objects().size(), 1u);
    Undo();
    EXPECT_TRUE(Objects().empty());
    // Two undos lead back to the very place from before, so neither line left an extra step.
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(ToolEntry, ShiftConstrainsAndAltDrawsFromTheMiddle)
{
    Click({100, 100});
    Hold(Qt::Key_Shift);
    // Brought level with the first click, so the line has no height.
    Click({300, 108});
    LetGo(Qt::Key_Shift);
    Click({200, 300});
    Hold(Qt::Key_Meta);
    // With this key down, the first click is the middle of the line: (200, 300) less the way of
    // (50, 40) gives the other end, (150, 260).
    Click({250, 340});
    LetGo(Qt::Key_Meta);
    const std::vector<TGObject> lines = Objects();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].Bounds().Height(), 0);
    EXPECT_TRUE(SameShape(lines[1], LineShape({150, 260}, {250, 340})));
}

TEST_F(ToolEntry, AnEntryThatIsGivenUpLeavesNoTrace)
{
    // Drawn and undone beforehand, so that there is a last click and a step to redo, both of which
    // the entries given up below must leave untouched.
    Clicks({{100, 100}, {300, 150}});
    Undo();
    canvas->toggleLayer(kSnapLayer); // hides the crosshair, which follows the pointer
    const QImage empty = Seen();
    const std::function<void()> waysOut[] = {
        [&] { Key(Qt::Key_Escape); },
        [&] { Choose(selectionToolID); },
        [&] { NewDocument()->deleteLater(); },
    };
    for (const auto& giveUp : waysOut) {
        Show(document);
        Choose(lineToolID);
        Click({100, 100});
        Move({200, 260});
        ASSERT_TRUE(InEntry());
        EXPECT_FALSE(SamePicture(Seen(), empty, "tracking", {.share = 0}));
        giveUp();
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(Objects().empty());
        EXPECT_FALSE(document->isEdited());
        EXPECT_EQ(db->LastClick(), TGPoint(300, 150));
        EXPECT_TRUE(SamePicture(Seen(), empty, "given up", {.share = 0}));
    }
    // Still possible after three entries were given up, since none of them has stored a step.
    Redo();
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(ToolEntry, TheDrawingMayCloseInItsMiddle)
{
    Click({100, 100});
    // The player goes before the window that it plays to. Show provides a new one for the next
    // drawing.
    player.reset();
    CloseAll();
    EXPECT_FALSE(InEntry());
    Show(NewDocument());
    player->Click({200, 200}).Click({300, 300}).Run();
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(ToolEntry, AFlickPutsTheToolDownButATapDoesNot)
{
    // A release 0.03 seconds after the press puts the tool down and ends the entry. One after 0.08
    // seconds leaves the entry waiting for its second point, and so does one with the same time as
    // the press.
    const struct
    {
        double seconds;
        bool goesOn;
    } presses[] = {{0, true}, {0.03, false}, {0.08, true}};
    for (const auto& press : presses) {
        Choose(lineToolID);
        // The times are fixed, so that a busy machine makes no difference.
        Platform::Event down{.type = Platform::Event::Type::LeftMouseDown, .time = 100, .clickCount = 1};
        Platform::Event up{.type = Platform::Event::Type::LeftMouseUp, .time = 100 + press.seconds};
        canvas->route(down);
        canvas->route(up);
        EXPECT_EQ(InEntry(), press.goesOn) << press.seconds;
        EXPECT_EQ(Chosen() == lineToolID, press.goesOn) << press.seconds;
        // Ends an entry that went on, so that the next press begins one instead of finishing it.
        canvas->cancelEditing();
    }
}

TEST_F(ToolEntry, AClickThatTremblesIsNoDrag)
{
    Press({100, 100});
    // Being 3 and 2 points away from the press is too little for a drag, so the line waits for the
    // next click and begins at the press.
    Release({103, 102});
    Click({300, 150});
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 100}, {300, 150})}));

    const QPointF slip = At({112, 109}); // of a pen
    // For a moment the pointer is 12 points away, but it is released next to where it was pressed.
    // That must still count as a click.
    player->Press(At({100, 100})).After(0.05).Move(slip).After(0.1).Release(At({101, 100})).Run();
    Click({300, 250});
    EXPECT_TRUE(SameShape(Objects().back(), LineShape({100, 100}, {300, 250})));
}

TEST_F(ToolEntry, DragsFromPointToPointDrawWhatClicksDo)
{
    // At zoom 4, the grid moves b along its side, away from the pointer.
    const TGPoint a(20, 31), b(89.4, 31), c(100, 85);
    for (const double zoom : {1, 4})
        for (const TGToolID& tool :
             {parallelLineToolID, polygonToolID, smoothPolygonToolID, fwCloudToolID, rotatedRectangleToolID,
              arc3PtToolID, extensionLineToolID, chainDimensionToolID}) {
            db->SetGridSnap(zoom == 4);
            window->showView({0, 0}, zoom);
            Choose(tool);
            SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
            // Some of these tools take any number of points and are still in their entry after c,
            // so Return finishes them. The result is undone at once, for each way of drawing to
            // begin with an empty drawing.
            const auto drawn = [&] {
                if (InEntry())
                    Key(Qt::Key_Return);
                const std::vector<TGObject> objects = Objects();
                Undo();
                return objects;
            };
            Clicks({a, b, c});
            const std::vector<TGObject> clicked = drawn();
            EXPECT_FALSE(clicked.empty());
            // The second drag may begin up to 4 pixels beside the end of the first and must still
            // go on from b. Dividing by the zoom keeps that distance the same on the screen.
            for (const TGPoint& beside : {TGPoint(), {1, -1}, {-4, 0}}) { // on the screen
                Drag(a, b);
                Drag(b + beside / zoom, c);
                EXPECT_TRUE(SameShapes(drawn(), clicked)) << beside.h;
            }
        }
}

TEST_F(ToolEntry, ADragFromTheLastCornerToTheFirstClosesAPolygonAndAClickThereToo)
{
    Choose(polygonToolID);
    const std::vector<TGPoint> corners{{100, 100}, {300, 120}, {280, 250}};
    for (const bool drags : {true, false}) {
        Clicks(corners);
        // The last corner has been clicked already. A drag from there to the first corner closes
        // the polygon, and so does a second click on the last.
        drags ? Drag(corners.back(), corners.front()) : Click(corners.back());
        EXPECT_FALSE(InEntry());
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_TRUE(Objects()[0].Closed());
        // Three corners and the first one again.
        EXPECT_EQ(Objects()[0].PolygonRef().size(), 4u);
        Undo();
    }
}

TEST_F(ToolEntry, ToolsFallOutAfterAFinishedEntryOnly)
{
    TGUserDefaults::SetToolsFallOut(true);
    Click({100, 100});
    // The entry was given up, not finished, so the tool stays in hand.
    Key(Qt::Key_Escape);
    EXPECT_EQ(Chosen(), lineToolID);
    Clicks({{100, 200}, {300, 200}});
    EXPECT_EQ(Chosen(), selectionToolID);
}

TEST_F(ToolEntry, ConnectedLinesMeetExactlyAlsoWhenTheHandSlips)
{
    TGUserDefaults::SetLineToolMode(1);
    Click({100, 100});
    // The slip of one point must count as one click at (200, 130): the first line ends there and
    // the next begins there.
    Press({200, 130});
    Release({201, 131});
    // In mode 1 the first click of an entry only starts the line, at the end of the last one.
    // Escape must not lose that end: the click at (400, 400) starts at (200, 130) again, and (260,
    // 300) ends the line.
    Click({500, 50});
    Key(Qt::Key_Escape);
    Clicks({{400, 400}, {260, 300}});
    EXPECT_TRUE(
        SameShapes(Objects(), {LineShape({100, 100}, {200, 130}), LineShape({200, 130}, {260, 300})}));
}

TEST_F(ToolEntry, NoStarMarksACornerThatAnAllowedAngleMisses)
{
    const TGPoint corner(300, 140);
    Given({LineShape(corner, {340, 300})});
    for (const TGToolID& tool :
         {lineToolID, dimensionLineToolID, polygonToolID, rotatedRectangleToolID, cutWithLineID}) {
        Choose(tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        Click({100, 100});
        Move(corner + TGPoint(2, 1));
        EXPECT_TRUE(IsStarred(corner));
        Hold(Qt::Key_Shift);
        // From (100, 100) the corner lies at about 11 degrees. With Shift the line is turned to an
        // allowed angle and passes by the corner, so the star would promise a hit that does not
        // come.
        EXPECT_FALSE(IsStarred(corner));
        Key(Qt::Key_Escape);
        LetGo(Qt::Key_Shift);
        Move(corner + TGPoint(1, 1));
        EXPECT_TRUE(IsStarred(corner));
    }
}

TEST_F(ToolEntry, WhoClicksTheSamePointTwiceIsTold)
{
    Given({CircleShape({300, 200}, 2)});
    Choose(ovalByRadiusToolID);
    // The second click is so near the centre that it snaps to it, which leaves a radius of zero.
    // Nothing may be stored, and the remark gives the reason.
    Clicks({{300, 200}, {304, 201}});
    EXPECT_EQ(Objects().size(), 1u);
    EXPECT_EQ(ToolRemark(), "Both points are the same: zoom in, or hold Ctrl to ignore snaps");
}

TEST_F(ToolEntry, AShapeBothOfWhoseCornersSnapToOneLineIsNotStored)
{
    Given({LineShape({300, 100}, {300, 400})});
    for (const TGToolID& tool : {rectangleToolID, ovalToolID, roundRectangleToolID}) {
        Choose(tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        // The corners are 2 and 1 points off the line and both snap to 300, so the shape would
        // have no width.
        Drag({302, 101}, {299, 398});
        EXPECT_EQ(Objects().size(), 1u);
        EXPECT_EQ(ToolRemark(), kOnOneLine);
    }
    // For a line the same two points are a proper result, so it is stored.
    Choose(lineToolID);
    Drag({302, 101}, {299, 398});
    EXPECT_EQ(Objects().size(), 2u);
}

TEST_F(ToolEntry, WhoDrawsAtTrueSizeBeforeSettingTheScaleIsTold)
{
    const TGPoint sheet = db->DrawingSize();
    db->SetObjectSnap(false);
    for (const double scale : {1, 50})
        for (const double share : {0.9, 1.1}) {
            db->SetEffectiveScale(scale);
            // A share of 1.1 makes the line a tenth longer than the sheet is high. The remark is
            // due at scale 1 only; once a scale has been set, a large object gives no reason for
            // it.
            SetObject(db, LineShape({0, 0}, {-10, -sheet.v * share}));
            EXPECT_EQ(ToolRemark().startsWith("It is larger than the sheet"), scale == 1 && share > 1);
            // Clears the remark, or the next round would read this one again.
            SayUntilNextPress({});
        }
}

TEST_F(ToolEntry, WhoDrawsWhatCannotBeSeenIsToldWhy)
{
    // Stores the objects one by one, as the parts of one result, and returns the remark that
    // stands after the last. The old remark is cleared first, so an empty answer means that none
    // was made.
    const auto remarkAfter = [this](const std::vector<TGObject>& result) {
        SayUntilNextPress({});
        db->UnselectAll();
        for (const TGObject& object : result)
            SetObject(db, object);
        return ToolRemark();
    };
    const TGObject line = LineShape({100, 100}, {200, 100}), cap = LineShape({100, 100}, {100, 101}),
                   outside = LineShape({-200, 10}, {-100, 10});
    TGObject box = BoxShape(TGObjectType::rect, {100, 100, 200, 200}), text(TGObjectType::kAdvText);
    for (TGObject* const object : {&box, &text}) {
        object->SetPenPattern(kNonePat());
        object->SetFillPattern(kNonePat());
    }
    EXPECT_TRUE(remarkAfter({box}).startsWith("It can't be seen, since its pen is None"));
    // A text with both patterns None brings no remark, unlike the box.
    EXPECT_EQ(remarkAfter({text}), "");
    box.SetFillPattern(kBlackPat());
    // With a fill the box can be seen even though its pen is still None.
    EXPECT_EQ(remarkAfter({box}), "");

    EXPECT_TRUE(remarkAfter({cap}).startsWith("The result can't be seen at this scale and zoom"));
    EXPECT_TRUE(remarkAfter({outside}).startsWith("It is outside the drawing"));
    // The line among them can be seen, so the parts that can't need no remark, whether they come
    // before or after it.
    EXPECT_EQ(remarkAfter({outside, line, outside, cap}), "") << "parts of a larger result";
}

TEST_F(ToolEntry, AGuideLineIsDrawnLikeAnyOtherLine)
{
    const TGObject circle = CircleShape({300, 200}, 50);
    Given({circle});
    for (const Qt::Key key : {Qt::Key_Alt, Qt::Key_T, Qt::Key_P}) {
        // Indexed by isGuide: the plain line first, then the guide line.
        TGLine drawn[2];
        for (const bool isGuide : {false, true}) {
            TGUserDefaults::SetLineToolMode(isGuide ? 2 : 0);
            Hold(key);
            // One point below the top of the circle, where each of the held keys changes the
            // beginning of the line.
            Click({300, 151});
            Click({420, 100});
            LetGo(key);
            drawn[isGuide] = LiveObjects(isGuide ? db->GuideLineList() : db->CurrentList()).back().Line();
            Undo();
        }
        EXPECT_TRUE(SamePoint(drawn[0].p1, drawn[1].p1) && SamePoint(drawn[0].p2, drawn[1].p2)) << key;
        // Makes sure that the key had an effect at all; two lines drawn just as clicked would
        // agree without proving anything.
        EXPECT_FALSE(SamePoint(drawn[0].p1, {300, 151})) << key;
    }
}

TEST_F(ToolEntry, NothingBeginsAtTheEndOfALineThatIsUndone)
{
    // The second line begins 3 points to the right of the first one's end and 1 below. Were that
    // end still remembered after the undo, the line would start at (200, 130) instead.
    const TGObject first = LineShape({100, 100}, {200, 130}), next = LineShape({203, 131}, {300, 300});
    for (const int mode : {0, 1}) {
        TGUserDefaults::SetLineToolMode(0);
        Clicks({first.Line().p1, first.Line().p2});
        TGUserDefaults::SetLineToolMode(mode);
        Undo();
        Click({400, 400});
        Key(Qt::Key_Escape); // restores the last click from before the entry
        EXPECT_EQ(db->LastClick(), first.Line().p2) << "for those who turn or scale about it";
        Clicks({next.Line().p1, next.Line().p2});
        EXPECT_TRUE(SameShapes(Objects(), {next}));
        Undo();
    }
    TGUserDefaults::SetLineToolMode(1);
    // Once the line is back, its end counts again: in mode 1 the click at (400, 400) starts at
    // (300, 300).
    Redo();
    Clicks({{400, 400}, {500, 300}});
    EXPECT_TRUE(SameShapes(Objects(), {next, LineShape(next.Line().p2, {500, 300})}));
}

TEST_F(ToolEntry, NothingBeginsWhereSomethingHasLain)
{
    const TGObject first = LineShape({100, 100}, {200, 130}), next = LineShape({203, 131}, {300, 300});
    const std::pair<const char*, std::function<void()>> waysToGo[] = {
        {"deleted", [&] { Key(Qt::Key_Delete); }},
        {"cut",
         [&] {
             Keys({Qt::Key_Control, Qt::Key_X});
         }},
        {"moved by keys",
         [&] {
             for (int times = 0; times < 30; ++times)
                 Key(Qt::Key_Down);
         }},
        {"dragged",
         [&] {
             // Unselects by a click on an empty place first, so that the drag takes hold of the
             // line alone.
             Choose(selectionToolID);
             Click({400, 400});
             Drag(first.Line().p2, {300, 430});
             Choose(lineToolID);
         }},
    };
    for (const auto& [way, go] : waysToGo) {
        // The old end could be found again in two ways: by a snap in mode 0, or as the end to go
        // on from in mode 1. Neither may happen after the line has left its place.
        for (const int mode : {0, 1}) {
            SCOPED_TRACE(way);
            db->Clear();
            TGUserDefaults::SetLineToolMode(0);
            Clicks({first.Line().p1, first.Line().p2});
            go();
            TGUserDefaults::SetLineToolMode(mode);
            Clicks({next.Line().p1, next.Line().p2});
            EXPECT_TRUE(SameShape(Objects().back(), next));
        }
    }
}

TEST_F(ToolEntry, ALineThatClosedATriangleIsGoneWhenItIsUndoneAlsoWhereAnotherOneEnds)
{
    const TGPoint a(100, 100), b(300, 120), c(200, 300), beside(500, 400), end(600, 300);
    TGUserDefaults::SetLineToolMode(1);
    // Every second entry begins at the last end, wherever beside lies, so this draws a to b, b to
    // c and c to a.
    Clicks({a, b, beside, c, beside, a});
    EXPECT_TRUE(SameShape(Objects().back(), LineShape(c, a)));
    Undo();
    // The line that ended at a is gone, but another still begins there. The new line must start
    // where it is clicked, not at a or c.
    Clicks({beside, end});
    EXPECT_TRUE(SameShape(Objects().back(), LineShape(beside, end)));
}

TEST_F(ToolEntry, OtherStepsNeitherBringTheEndOfALineBackNorTakeItAway)
{
    const TGLine first({100, 100}, {200, 130}), next({400, 300}, {300, 350});
    for (const bool isUndone : {false, true}) {
        db->Clear();
        // Gives the change of colour something to work on even when the line has been undone.
        Given({BoxShape(TGObjectType::rect, {500, 400, 560, 440})});
        Choose(lineToolID);
        TGUserDefaults::SetLineToolMode(0);
        Clicks({first.p1, first.p2});
        if (isUndone)
            Undo();
        // The change of fill is the other step. It is either made after the line was undone, and
        // must not bring its end back, or made and undone while the line stays, and must not take
        // its end away.
        db->SelectAll();
        doFillColorMenu(db, cmdFillColor + 4);
        if (!isUndone)
            Undo();
        TGUserDefaults::SetLineToolMode(1);
        Clicks({next.p1, next.p2});
        EXPECT_EQ(Objects().back().Line().p1, isUndone ? next.p1 : first.p2);
    }
}

TEST_F(ToolEntry, TheCurrentAttributesAreThoseOfTheChosenTool)
{
    Choose(dimensionLineToolID);
    const TGAttributeRec withArrows = CurrentAttributeInfo();
    EXPECT_TRUE(withArrows == CurrentTool()->Attributes());
    Choose(rectangleToolID);
    EXPECT_TRUE(CurrentAttributeInfo() == CurrentTool()->Attributes());
    // The two tools must differ, or the equalities above would hold even if the attributes were
    // never switched.
    EXPECT_FALSE(CurrentAttributeInfo() == withArrows);
}

TEST_F(ToolEntry, GuideLinesGoIntoTheirOwnList)
{
    window->findChild<QAbstractButton*>("drawingModeControl2")->click();
    EXPECT_EQ(ToolRemark(),
              "Guide lines are not printed, and not on any layer. To hide them, choose View ▸ Guide Lines");
    Clicks({{100, 100}, {300, 100}});
    // Objects() leaves guide lines out, so it stays empty while the list of guide lines has one.
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(LiveObjects(db->GuideLineList()).size(), 1u);
}

TEST_F(ToolEntry, TheViewCanChangeInItsMiddle)
{
    // This entry stays open while the view is zoomed and moved in every way below; the last click
    // then has to finish the same line.
    Click({100, 100});
    player->KeyDown(Qt::Key_Control).Wheel({300, 300}, 3).KeyUp(Qt::Key_Control).Run();
    EXPECT_GT(canvas->zoom(), 1);
    window->showView({0, 0}, 1);
    player->Press({400, 400}, Qt::MiddleButton).Move({380, 370}).Release({380, 370}, Qt::MiddleButton).Run();
    // At zoom 1, pulling the drawing 20 to the left and 30 up moves the corner of the view by (20,
    // 30).
    EXPECT_EQ(canvas->topLeft(), TGPoint(20, 30));
    // When the view moves, the pointer lies over another point of the drawing, and the tool has to
    // follow that point even during the scrolling itself.
    const auto isAtPointer = [this](const TGPoint& pointer) {
        return TGDrawingToolBase::toolInSession()->trackPt() == canvas->toDrawing(pointer);
    };
    player->Press({400, 400}, Qt::MiddleButton).Move({430, 450}).Run();
    EXPECT_TRUE(isAtPointer({430, 450}));
    player->Move({600, 600}).Move({700, 610}).Run();
    EXPECT_TRUE(isAtPointer({700, 610})) << "beyond the end of the drawing";
    player->Release({700, 610}, Qt::MiddleButton).Run();
    // Back to a known corner, since the last scroll went beyond the end of the drawing.
    window->showView({20, 30}, 1);

    Hold(Qt::Key_Space, " ");
    // With the space bar down the left button scrolls. From (20, 30) the view goes to (30, 50),
    // and the press must not be taken as the second point of the line.
    player->Move({400, 400}).Press({400, 400}).Move({390, 380}).Release({390, 380}).Run();
    LetGo(Qt::Key_Space);
    EXPECT_EQ(canvas->topLeft(), TGPoint(30, 50));

    Click({300, 150});
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 100}, {300, 150})}));
    Undo();
    EXPECT_TRUE(Objects().empty());
}

TEST_F(ToolEntry, APointerAtRestClicksAnotherPointOnceTheViewHasMoved)
{
    for (const bool scrolls : {false, true}) {
        Choose(rotatedRectangleToolID);
        Click({100, 100});
        if (scrolls)
            player->Wheel({100, 100}, -1).Run();
        // The same place in the window. Without scrolling it is also the same point of the drawing
        // and ends the entry; after scrolling it is another point, so the entry goes on.
        player->Click({100, 100}).Run();
        EXPECT_EQ(InEntry(), scrolls);
        Click({200, 160});
        Key(Qt::Key_Escape);
    }
    // Only the round that scrolled gives an object. Its first two points lie one above the other,
    // so the rectangle is upright, with (100, 100) and (200, 160) as opposite corners.
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_EQ(Objects()[0].Bounds(), TGRect(100, 100, 200, 160));
}

TEST_F(ToolEntry, FeedbackRepaintsWhatItCoversAndNoObject)
{
    Given({LineShape({50, 60}, {400, 300})});
    Click({100, 200});
    Move({130, 220});
    // Paints what is still pending, so that the region recorded from here on comes from the next
    // move alone.
    Seen();
    const PaintedRegion painted(*canvas);
    const std::uint64_t drawn = gLastPreviewUpdateCount;
    Move({140, 230});
    EXPECT_EQ(gLastPreviewUpdateCount - drawn, 1u) << "the line in the making";
    EXPECT_TRUE(painted.region.contains(QPoint(139, 229)));
    // The new line spans (100, 200) to (140, 230). The area leaves 30 to 40 points around it, far
    // less than the stored line covers, which must not be repainted as a whole.
    EXPECT_TRUE(QRect(70, 170, 110, 100).contains(painted.region.boundingRect()));
}

TEST_F(ToolEntry, AFrameOfAFeedbackPictureCostsWhatItCovers)
{
    Move({300, 300});
    const QImage empty = Seen();
    TGCanvasLayerFW* const layer = canvas->AddFWLayer();
    const PaintedRegion painted(*canvas);
    for (const double h : {100, 120}) {
        layer->BeginDrawing()->StrokeLine({h, 100}, {h, 150});
        layer->EndDrawing();
        // Lets the frame reach the screen, so that the second one really has an older picture to
        // replace.
        player->Run();
    }
    EXPECT_TRUE(painted.region.contains(QPoint(120, 125)));
    EXPECT_TRUE(QRect(80, 80, 60, 90).contains(painted.region.boundingRect()));
    // The line of the first frame, at 100, is gone without a trace; only the one at 120 is left.
    EXPECT_EQ(Seen().copy(90, 90, 20, 70), empty.copy(90, 90, 20, 70));
    EXPECT_NE(Seen(), empty);
    canvas->RemoveFWLayer(layer);
}

TEST_F(ToolEntry, TheZoomToolShowsWhatIsDraggedOver)
{
    Choose(zoomToolID);
    Drag({100, 100}, {200, 180});
    EXPECT_GT(canvas->zoom(), 4);
    // Allows one point on each side for rounding.
    EXPECT_TRUE(canvas->VisibleRect().Contains(TGRect(101, 101, 199, 179)));
    Click({150, 150});
    EXPECT_EQ(canvas->zoom(), 1);
    EXPECT_FALSE(document->isEdited());
}

TEST_F(ToolEntry, AToolThatIsPutDownLaterTakesNoOtherToolNorAnEntryAlong)
{
    const auto chosenAfter = [&](const std::function<void()>& meanwhile) {
        Choose(rectangleToolID);
        // The delay is long enough not to run out during the step in between. The pointer turns
        // null if the timer is deleted, which the loop below takes as done.
        const QPointer<QTimer> timer = ResetPaletteWithDelay(3600);
        meanwhile();
        timer->start(0);
        while (timer && timer->isActive())
            QCoreApplication::processEvents();
        return Chosen();
    };
    EXPECT_EQ(chosenAfter([] {}), selectionToolID);
    EXPECT_EQ(chosenAfter([] { Choose(lineToolID); }), lineToolID);
    // Choosing the tool again, even the same one, cancels the earlier plan to put it down.
    EXPECT_EQ(chosenAfter([] { Choose(rectangleToolID); }), rectangleToolID) << "it was chosen again";
    // An entry has begun in the meantime, so the tool must stay and the entry must not be cut off.
    EXPECT_EQ(chosenAfter([&] { Click({100, 100}); }), rectangleToolID);
    EXPECT_TRUE(InEntry());
}

TEST_F(ToolEntry, AWindowThatCameToTheFrontBehindADialogBecomesActiveAfterIt)
{
    QDialog dialog;
    dialog.open();
    dialog.setWindowModality(Qt::ApplicationModal);
    const TGPtr<TGDB> second = NewDocument()->DB();
    // While the dialog is open, the new window does not become the active one.
    EXPECT_EQ(ActiveDrawingWindow(), db);
    dialog.close();
    // The window system reports the activation as an event, so events are processed until it
    // arrives, for five seconds at most.
    const QDeadlineTimer patience(5000);
    while (ActiveDrawingWindow() != second && !patience.hasExpired())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 50);
    EXPECT_EQ(ActiveDrawingWindow(), second);
}

/// Changes the drawing itself, and creates a circle.
struct PlugInDelegate : CTGDrawingToolDelegate
{
    TGObjectList createObjects(TGDrawingPhase phase) override
    {
        TGObjectList list;
        // Adds its line to the drawing directly, past the returned list, and only once per entry,
        // since toolBeginEditing sets the flag again.
        if (phase == TGDrawingPhase::tracking && std::exchange(isFirst, false))
            db()->CurrentList().Append(db(), LineShape({1, 1}, {9, 9}));
        list.Append(db(), CircleShape(tool()->pointAtIndex(0), 20));
        // Gives up at the worst moment, while the result to be stored is being asked for.
        if (phase == TGDrawingPhase::insertion && givesUp)
            tool()->cancelEditing();
        return list;
    }
    void toolBeginEditing() override { isFirst = true; }
    bool successful() override { return succeeds; }

    bool isFirst = true;
    bool succeeds = true;
    bool givesUp = false;
};

TEST_F(ToolEntry, APlugInsEntryIsStoredWholeOrNotAtAll)
{
    // Static, since the tool stays installed in the palette after the test has ended.
    static PlugInDelegate delegate;
    static const CTGDrawingTool tool(&delegate);
    TGPickboard::GetToolByToolID(pointsOnCurveToolID)->SetDrawingTool(tool.bridge());
    Choose(pointsOnCurveToolID);

    // First an entry that reports failure, then one that is cancelled during insertion. Neither
    // the circle nor the line that the delegate added itself may remain.
    delegate.succeeds = false;
    Click({100, 100});
    delegate.succeeds = delegate.givesUp = true;
    Click({150, 100});
    EXPECT_TRUE(Objects().empty());
    EXPECT_FALSE(document->isEdited());

    delegate.givesUp = false;
    Click({200, 100});
    // The circle and the delegate's own line are stored as one step, so a single Undo removes
    // both.
    EXPECT_EQ(Objects().size(), 2u);
    Undo();
    EXPECT_TRUE(Objects().empty());
}

} // namespace
