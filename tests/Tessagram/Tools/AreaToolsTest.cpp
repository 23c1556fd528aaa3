/*
 * Drives the tools that act on an area, which are swipe, polygon and lasso selection and the tool
 * that moves points, by simulated presses, moves and keys. The fixture puts three posts on the
 * drawing, and its helpers draw a stroke, switch a tool's mode and turn the selection into a
 * string of marks that can be compared at once. The selection tests check those marks, while the
 * others compare whole shapes before and after. The mode is set by clicking a button among the
 * tool's options, so the tool has to be chosen first.
 */
#include "Harness/AlertAnswers.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/Select/TGLassoSelectionA.h"
#include "Tessagram/Tools/ToolScenario.h"

#include <QAbstractButton>

namespace {

using Points = std::vector<TGPoint>;

class AreaTools : public ToolScenario
{
protected:
    // The pointer also moves to the first point after the press there, and the release repeats the
    // last one. The list must not be empty, since its front and back are read.
    void Stroke(const Points& points)
    {
        Press(points.front());
        for (const TGPoint& point : points)
            Move(point);
        Release(points.back());
    }
    // The segment is the number at the end of the button's object name, so 1 clicks
    // "modeControl1". The options are looked up after the queued events have run, and the button
    // must exist because the result is used directly.
    void ChooseMode(const TGToolID& tool, int segment)
    {
        Choose(tool);
        player->Run();
        const QWidget* const options = window->toolSettingsController()->controllerForContainedView();
        options->findChild<QAbstractButton*>("modeControl" + QString::number(segment))->click();
    }

    /// Three vertical lines side by side, of which the first and the last are selected.
    void GivenPosts()
    {
        // Several tests call this repeatedly in a loop, and Selection() must then still give three
        // marks.
        db->Clear();
        Given({LineShape({100, 100}, {100, 200}), LineShape({200, 100}, {200, 200}),
               LineShape({300, 100}, {300, 200})});
        db->CurrentList()[0].Select();
        db->CurrentList()[2].Select();
    }
    // Gives one mark for each object in list order, so the state that GivenPosts() leaves reads
    // "x-x".
    std::string Selection() const
    {
        std::string marks;
        for (const TGObject& object : Objects())
            marks += object.Selected() ? 'x' : '-';
        return marks;
    }
};

// The last point repeats the first to close the outline. It spans 50 to 250 and so holds the posts
// at 100 and 200 but not the one at 300.
const Points kRoundTwoPosts{{50, 50}, {250, 50}, {250, 250}, {50, 250}, {50, 50}};

} // namespace

// Each shape takes in the first two posts, starting from "x-x". Without Shift they replace the
// selection, which gives "xx-". With Shift the swipe and the polygon toggle, so the first post
// goes off and the second on ("-xx"), whereas the lasso adds ("xxx").
TEST_F(AreaTools, AShapeSelectsAndWithShiftAddsOrToggles)
{
    struct Case
    {
        TGToolID tool;
        std::function<void()> draw;
        const char* withShift;
    };
    const Case cases[] = {
        {swipeSelectionToolID,
         [&] {
             ChooseMode(swipeSelectionToolID, 0);
             // The level part at 150 crosses the posts at 100 and 200. A straight line from press
             // to release would run at 20, above all the posts.
             Stroke({{50, 20}, {50, 150}, {250, 150}, {250, 20}});
         },
         "-xx"},
        // Constrained to the horizontal, this line would miss both.
        {swipeSelectionToolID,
         [&] {
             ChooseMode(swipeSelectionToolID, 1);
             // What counts is the line from the press to the last pointer position. It passes the
             // posts at about 105 and 118, within their 100 to 200, and stops short of the third,
             // although the pointer has been as far as 400.
             Stroke({{20, 95}, {400, 150}, {250, 125}});
         },
         "-xx"},
        {polygonSelectionToolID, [&] { Clicks(kRoundTwoPosts); }, "-xx"},
        {lassoSelectionToolID, [&] { Stroke(kRoundTwoPosts); }, "xxx"},
    };
    for (const Case& each : cases) {
        GivenPosts();
        Choose(each.tool);
        // Taken after the tool is chosen, so that the comparison covers the drawing alone:
        // selecting must not add an undo step.
        const quint64 before = UndoPlace();
        each.draw();
        EXPECT_FALSE(InEntry());
        EXPECT_EQ(Selection(), "xx-");
        EXPECT_EQ(UndoPlace(), before);

        GivenPosts();
        Hold(Qt::Key_Shift);
        each.draw();
        LetGo(Qt::Key_Shift);
        EXPECT_EQ(Selection(), each.withShift);
    }
}

TEST_F(AreaTools, ACornerNearAnEndTakesNothingAlong)
{
    Given({LineShape({100, 100}, {200, 100}), LineShape({215, 100}, {300, 100})});
    Choose(polygonSelectionToolID);
    // The right-hand corners lie at 209, between the end of the first line at 200 and the start of
    // the second at 215. A corner pulled onto that start would touch the second line and select it
    // too.
    Clicks({{90, 90}, {209, 97}, {209, 103}, {90, 110}, {90, 90}});
    EXPECT_EQ(Selection(), "x-");
}

// The selection already changes while the button is down, so Escape has to bring back what was
// there at the press.
TEST_F(AreaTools, ACancelledSwipeGivesTheSelectionBack)
{
    for (const bool withShift : {false, true}) {
        GivenPosts();
        Choose(swipeSelectionToolID);
        if (withShift)
            Hold(Qt::Key_Shift);
        Press({50, 150});
        Move({250, 150});
        EXPECT_EQ(Selection(), withShift ? "-xx" : "xx-");
        LetGo(Qt::Key_Shift);
        Key(Qt::Key_Escape);
        // The button is still down after Escape. Its release must not apply the cancelled swipe
        // after all.
        Release({250, 150});
        EXPECT_EQ(Selection(), "x-x");
    }
}

// The lasso normally discards its stroke. With another drawing tool put in its place the stroke
// stays as a smooth polygon.
TEST_F(AreaTools, TheDrawingLassoLeavesItsStroke)
{
    const auto item = TGPickboard::GetToolByToolID(lassoSelectionToolID);
    const auto own = DrawingToolOf(item);
    item->SetDrawingTool(TGLassoSelectionA::tool());
    const Points way{{50, 50}, {250, 50}, {250, 250}};
    Expect({}, lassoSelectionToolID, [&] { Stroke(way); }, {PolyShape(way, TGObjectType::smooth)});
    // Another tool is chosen before the lasso gets its own drawing tool back, so that the exchange
    // does not touch the tool in use. The entry is shared, and without the restoring line later
    // tests would get the wrong tool.
    Choose(selectionToolID);
    item->SetDrawingTool(own);
}

TEST_F(AreaTools, EnclosedPointsMoveSquareUnlessShiftOrATypedValueSaysOtherwise)
{
    // Two lines share one corner, so moving the enclosed corner must move an end of each, while
    // their far ends stay.
    const auto walls = [](const TGPoint& corner) {
        return Shapes{LineShape({100, 100}, corner), LineShape(corner, {300, 300})};
    };
    const Shapes scene = walls({300, 100});

    ChooseMode(kMovePointsToolID, 1);
    Expect(
        scene, kMovePointsToolID,
        [&] {
            Stroke({{260, 60}, {340, 60}, {340, 140}, {260, 140}});
            // The move may begin anywhere. Just the difference counts, here 60 to the right, which
            // takes the corner from 300 to 360.
            Drag({500, 300}, {560, 300});
        },
        walls({360, 100}));

    ChooseMode(kMovePointsToolID, 0);
    Expect(
        scene, kMovePointsToolID,
        [&] {
            Drag({260, 60}, {340, 140});
            Drag({340, 140}, {400, 140});
        },
        walls({360, 100}));
    const auto begin = [&] {
        Drag({260, 60}, {304, 104}); // close enough to snap to the corner
        Click({302, 98});
    };
    Expect(
        scene, kMovePointsToolID,
        [&] {
            begin();
            Move({360, 106});
            Hold(Qt::Key_Shift);
            // The reference is the corner (300, 100) and not the clicked (302, 98), so the points
            // move by (60, 20). Without Shift the smaller part of the move would be dropped.
            Click({360, 120});
            LetGo(Qt::Key_Shift);
        },
        walls({360, 120}));
    Expect(
        scene, kMovePointsToolID,
        [&] {
            begin();
            Move({360, 90});
            for (const char* value : {"1\"", "10"}) {
                Key(Qt::Key_Tab);
                Type(value);
            }
            // The two entries are a length of 1 inch, or 72 units, and an angle of 10 degrees. The
            // sine is subtracted because v grows downwards, which puts the corner near (370.9,
            // 87.5).
            Key(Qt::Key_Return);
        },
        walls(TGPoint(300, 100) + TGPoint(std::cos(M_PI / 18), -std::sin(M_PI / 18)) * 72));
    // An angle that is left out counts as 0, so both entries move the corner 72 to the right, to
    // 372.
    for (const QStringList& typed : {QStringList{"1\"", "0"}, {"1\""}})
        Expect(
            scene, kMovePointsToolID,
            [&] {
                Drag({260, 60}, {340, 140}); // without a click on a reference point
                for (const QString& value : typed) {
                    Key(Qt::Key_Tab);
                    Type(value);
                }
                Key(Qt::Key_Return);
            },
            walls({372, 100}));
    Expect(
        scene, kMovePointsToolID,
        [&] {
            begin();
            Move({360, 106});
            // The pointer is at 106, but the tracked point keeps the 100 of the reference, since
            // the move is held level.
            EXPECT_EQ(TGDrawingToolBase::toolInSession()->trackPt().v, 100);
            Key(Qt::Key_Escape);
            EXPECT_TRUE(std::ranges::none_of(Objects(), &TGObject::Marked));
        },
        scene);
}

// Square here means at right angles to the slanted edge. The edge runs by (300, 100) and the move
// by (30, -90), whose product 9000 - 9000 is zero, so the full move is applied to both ends.
TEST_F(AreaTools, PointsMoveSquareToTheEdgeOnWhichTheMoveBegins)
{
    Expect({LineShape({100, 100}, {400, 200})}, kMovePointsToolID,
           {{50, 50}, {450, 250}, {250, 150}, {280, 60}}, {LineShape({130, 10}, {430, 110})});
}

TEST_F(AreaTools, LockedPointsMoveOnlyWithPermission)
{
    Given({LineShape({100, 100}, {300, 100})});
    db->CurrentList()[0].SetLocked(true);
    Choose(kMovePointsToolID);
    // The answers are used in order: the first round is refused and leaves the end at 300, the
    // second is allowed and moves it by 60 to 360.
    const AlertAnswers answers({"Cancel", "OK"});
    for (const double end : {300, 360}) {
        Drag({260, 60}, {340, 140});
        Drag({500, 300}, {560, 300});
        EXPECT_TRUE(SameShapes(Objects(), {LineShape({100, 100}, {end, 100})}));
    }
}
