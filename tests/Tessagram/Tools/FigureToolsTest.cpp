/*
 * Draws and reshapes polygons, smooth polygons and Bezier paths by simulated mouse and keyboard,
 * and compares the points that are stored afterwards. Tests of drawing choose a tool and click;
 * tests of reshaping go through BeginReshaping, which puts a single selected object in the drawing
 * and presses Ctrl+R. The object is hidden while it is reshaped, and Return, Escape or another
 * tool ends the entry and shows it again. Stored reads the points of the only object, so the
 * drawing has to be cleared or undone between rounds. The tests named after Bezier nodes and paths
 * work on the classes directly, without a window.
 */
#include "Platform/Defaults.h"
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Tools/Draw/TGBezier_.h"
#include "Tessagram/Tools/ToolScenario.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAbstractButton>

namespace {

using T = TGObjectType;
using Points = std::vector<TGPoint>;

// The first point is repeated at the end, which is what makes a polygon closed.
const Points kTriangle{{100, 100}, {300, 100}, {300, 250}, {100, 100}};
// A path stores three points for a node: the control before it, the node and the control after it.
// This one has nodes at (100, 200) and (300, 200), with controls 60 above and below.
const Points kArch{{100, 260}, {100, 200}, {100, 140}, {300, 140}, {300, 200}, {300, 260}};

class FigureTools : public ToolScenario
{
protected:
    // The drawing is emptied first so that Stored finds one object, and the object is selected
    // because the shortcut works on the selection.
    void BeginReshaping(TGObject object)
    {
        db->Clear();
        object.Select();
        Given({object});
        Keys({Qt::Key_Control, Qt::Key_R});
    }
    void With(Qt::Key key, const std::function<void()>& work)
    {
        Hold(key);
        work();
        LetGo(key);
    }
    // Tab comes before the text, so calls in a row fill one field after the other, such as a
    // length and then an angle.
    void TabAndType(const QString& text)
    {
        Key(Qt::Key_Tab);
        Type(text);
    }
    // The last button of that name is taken, so at least one has to exist in the window.
    QAbstractButton& Button(const QString& outlet)
    {
        player->Run();
        return *window->findChildren<QAbstractButton*>(outlet).back();
    }
    /// The points of the only object.
    Points Stored() const { return Objects().size() == 1 ? Objects()[0].PolygonRef().Points() : Points(); }
};

} // namespace

TEST_F(FigureTools, WhoLosesCornersToEscapeIsToldOnce)
{
    const auto isTold = [] { return ToolRemark().startsWith("Escape discards what you draw"); };
    // This comes first on purpose: if an Escape that loses nothing used up the one telling, the
    // first round of the loop below would fail.
    BeginReshaping(PolyShape(kTriangle));
    Key(Qt::Key_Escape);
    EXPECT_FALSE(isTold()) << "nothing has changed";
    for (const bool isFirst : {true, false}) {
        Choose(polygonToolID);
        Clicks({{100, 400}, {300, 400}, {300, 450}});
        Key(Qt::Key_Escape);
        EXPECT_EQ(isTold(), isFirst);
        Choose(selectionToolID);
    }
}

TEST_F(FigureTools, APolygonEndsOnACornerOrWithReturnOrADoubleClick)
{
    // The last click is 1 beside the first corner each way, but the stored point is the corner
    // itself, so the polygon is exactly closed.
    Expect({}, polygonToolID, {{100, 100}, {300, 100}, {300, 250}, {101, 99}}, {PolyShape(kTriangle)});
    Choose(polygonToolID);
    // Clicking the last corner again ends the polygon, and the repeated point is not stored.
    Clicks({{100, 100}, {300, 100}, {300, 100}});
    EXPECT_EQ(Stored(), (Points{{100, 100}, {300, 100}})) << "a single side can't be closed";
    Undo();
    const Shapes open{PolyShape({{100, 100}, {300, 100}, {300, 250}})};
    Expect(
        {}, polygonToolID,
        [&] {
            Drag({100, 100}, {300, 100});
            Drag({280, 200}, {300, 250});
            // Return ends the figure at the last corner that was set; where the pointer happens to
            // be adds nothing.
            Move({400, 400});
            Key(Qt::Key_Return);
        },
        open);
    Expect(
        {}, polygonToolID,
        [&] {
            Clicks({{100, 100}, {300, 100}});
            DoubleClick({300, 250});
        },
        open);
    EXPECT_EQ(Chosen(), selectionToolID);
}

TEST_F(FigureTools, APolygonClosesFromAsFarOffAsItsFirstCornerAttractsAndTheNextLineBeginsThere)
{
    // The farthest of these is 8 from the first corner. Each must store the corner and not the
    // spot that was clicked, and the last click that the drawing remembers must be the corner as
    // well.
    for (const TGPoint& beside : {TGPoint(-6, -5), {8, 0}, {3, 3}}) {
        Choose(polygonToolID);
        Clicks({{100, 100}, {300, 100}, {300, 250}, TGPoint(100, 100) + beside});
        ASSERT_EQ(Stored(), kTriangle);
        EXPECT_EQ(db->LastClick(), kTriangle[0]);
        Undo();
    }
    Choose(polygonToolID);
    Clicks({{100, 100}, {300, 100}, {300, 250}});
    // Shift holds a side to certain angles, and the way from (300, 250) back to the first corner
    // is none of the upright or level ones. Closing has to win over that.
    With(Qt::Key_Shift, [&] { Click({105, 106}); });
    EXPECT_EQ(Stored(), kTriangle) << "at any angle";
    Undo();
    // The other corners only snap if the pointer is on them.
    Choose(polygonToolID);
    // This click is about 8.5 from the second corner. It stays a corner of its own, which makes
    // four.
    Clicks({{100, 100}, {300, 100}, {300, 250}, {306, 106}});
    Key(Qt::Key_Return);
    EXPECT_EQ(Stored().size(), 4u);
}

TEST_F(FigureTools, CornersOnOneSpotAreNothing)
{
    for (const TGToolID& tool : {polygonToolID, bezierToolID})
        for (const bool autoClose : {false, true}) {
            // Closing by itself must not turn a figure without any length into an object either,
            // so both settings are tried.
            TGUserDefaults::SetAutoClosePolygon(autoClose);
            Choose(tool);
            Clicks({{100, 100}, {100, 100}});
            Key(Qt::Key_Return);
            EXPECT_TRUE(Objects().empty());
            Click({100, 100});
            // A typed length of 0 puts the second corner on the first. One Return accepts the
            // value, the next ends the figure, and no step to undo may remain.
            TabAndType("0");
            Key(Qt::Key_Return);
            Key(Qt::Key_Return);
            EXPECT_TRUE(Objects().empty());
            EXPECT_FALSE(InEntry());
            EXPECT_FALSE(db->UndoAvailable());
        }
    // The setting would otherwise last beyond this test.
    TGUserDefaults::ResetAutoClosePolygon();
}

TEST_F(FigureTools, ShiftAndTypedValuesMeasureFromTheLastCorner)
{
    Choose(polygonToolID);
    Click({100, 100});
    // The clicks are slightly off: 12 below the level through the first corner, then 10 beside the
    // upright through the second. Shift straightens both sides.
    With(Qt::Key_Shift, [&] { Clicks({{200, 112}, {190, 200}}); });
    Move({120, 210});
    // One inch is 72 points and 180 degrees point to the left, so the pointer at (120, 210) has no
    // say in where the corner goes.
    TabAndType("1\"");
    TabAndType("180");
    Key(Qt::Key_Return);
    const Points corners = Stored();
    ASSERT_EQ(corners.size(), 4u);
    EXPECT_EQ(corners[1].v, 100);
    EXPECT_EQ(corners[2].h, corners[1].h);
    EXPECT_EQ(corners[3], corners[2] - TGPoint(72, 0));

    db->Clear();
    Click({100, 100});
    // With just a length typed, the next click still gives the direction: the corner lies 72 from
    // the first one towards (300, 100).
    TabAndType("1\"");
    Key(Qt::Key_Return);
    Click({300, 100});
    Key(Qt::Key_Return);
    EXPECT_EQ(Stored(), (Points{{100, 100}, {172, 100}}));
}

TEST_F(FigureTools, UndoBelongsToTheFigureOnlyWhileItIsDrawn)
{
    Given({LineShape({500, 400}, {600, 400})});
    Choose(polygonToolID);
    Clicks({{100, 100}, {300, 100}, {300, 250}, {200, 300}});
    // Two undos take back the last two corners and the redo returns (300, 250), which the arrow
    // key then nudges. Once the figure is finished, the same shortcut removes it as a whole and
    // leaves the older line.
    Keys({Qt::Key_Control, Qt::Key_Z});
    Keys({Qt::Key_Control, Qt::Key_Z});
    Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_Z});
    Key(Qt::Key_Down);
    Key(Qt::Key_Return);
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[1].PolygonRef().Points(),
              (Points{{100, 100}, {300, 100}, {300, 250 + db->NudgeAmount()}}));
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(FigureTools, EachBackspaceRemovesOneNodeWhileDrawingAndOnlySelectedOnesWhileReshaping)
{
    const Points nodes{{100, 100}, {300, 100}, {300, 250}, {200, 300}};
    // A polygon stores one point for a node and a path three. Two of the four nodes are removed,
    // so 2 or 6 points remain.
    for (const auto& [tool, pointsOfNode] : {std::pair(polygonToolID, 1u), {bezierToolID, 3u}}) {
        Choose(tool);
        for (const TGPoint& node : nodes)
            tool == bezierToolID ? Drag(node, node + TGPoint(20, 20)) : Click(node);
        for (const Qt::Key key : {Qt::Key_Backspace, Qt::Key_Delete})
            Key(key);
        Key(Qt::Key_Return);
        EXPECT_EQ(Stored().size(), 2 * pointsOfNode);
        Undo();
    }
    // Nothing is selected when reshaping begins, so Backspace must not fall back on the last node
    // as it does while drawing.
    BeginReshaping(PolyShape(nodes));
    Key(Qt::Key_Backspace);
    Key(Qt::Key_Return);
    EXPECT_EQ(Stored(), nodes);

    db->Clear();
    Choose(polygonToolID);
    Clicks(nodes);
    // The last corner is removed while the button still holds it. The release that follows must
    // neither set a corner nor end the figure.
    Press(nodes.back());
    Move({100, 350});
    Key(Qt::Key_Backspace);
    Release({100, 350});
    EXPECT_TRUE(InEntry()) << "the release closes nothing";
    Key(Qt::Key_Return);
    EXPECT_EQ(Stored(), (Points{nodes[0], nodes[1], nodes[2]}));
}

TEST_F(FigureTools, ReshapingMovesAddsAndRemovesCornersInOneStep)
{
    const std::pair<std::function<void()>, Points> cases[] = {
        {[&] {
             // The press is 1 beside the corner each way, yet the corner lands exactly where the
             // pointer is released.
             Drag({301, 249}, {350, 300});
         },
         {{100, 100}, {300, 100}, {350, 300}, {100, 100}}},
        {[&] {
             // The press is in the middle of the slanting side, so both its ends move down by 50.
             // One of them is the first corner, whose copy at the end has to follow.
             Drag({200, 175}, {200, 225});
         },
         {{100, 150}, {300, 100}, {300, 300}, {100, 150}}},
        {[&] { With(Qt::Key_Control, [&] {
                   // The click is 2 below the side, and the new corner is put on the side itself.
                   Click({180, 102});
               }); },
         {{100, 100}, {180, 100}, {300, 100}, {300, 250}, {100, 100}}},
        {[&] { With(Qt::Key_Alt, [&] {
                   // With the first corner gone, the next one takes over as the point that is
                   // repeated at the end.
                   Click({100, 100});
               }); }, {{300, 100}, {300, 250}, {300, 100}}},
        {[&] {
             // This drag starts on empty ground and encloses the two corners at 300. Dragging one
             // of them then moves both by (40, 20).
             Drag({250, 50}, {400, 300});
             Drag({300, 100}, {340, 120});
         },
         {{100, 100}, {340, 120}, {340, 270}, {100, 100}}},
        {[&] {
             // Opening the polygon drops the repeated point. After a click on the first corner,
             // which is an end now, new corners go before it.
             Button("closeButton").click();
             EXPECT_EQ(Button("closeButton").text(), "Close Polygon");
             Clicks({{100, 100}, {50, 200}});
         },
         {{50, 200}, {100, 100}, {300, 100}, {300, 250}}},
    };
    for (const auto& [work, result] : cases) {
        BeginReshaping(PolyShape(kTriangle, T::smooth));
        EXPECT_EQ(ToolRemark(), "Drag a corner. To place it exactly, press Tab and type the values first");
        // However many drags and clicks a row contains, one undo has to lead back to this place.
        const quint64 before = UndoPlace();
        work();
        Key(Qt::Key_Return);
        ASSERT_EQ(Stored(), result);
        EXPECT_EQ(Objects()[0].ObjectType(), T::smooth);
        EXPECT_EQ(Objects()[0].Closed(), result.front() == result.back());
        Undo();
        EXPECT_EQ(UndoPlace(), before);
        ASSERT_EQ(Stored(), kTriangle);
        EXPECT_FALSE(Objects()[0].Hidden());
    }
}

TEST_F(FigureTools, WhatIsTypedWhileReshapingHoldsForTheNextCornerThatIsDragged)
{
    const Points square{{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 100}};
    for (size_t corner = 0; corner < 4; ++corner) {
        const auto reshaped = [&](TGPoint to) {
            Points points = square;
            points[corner] = to;
            // The first corner is stored twice, so its copy has to be changed along with it.
            points.back() = points.front();
            return points;
        };
        // The argument tabs says which field gets the first value: 1 is the length and 3 the
        // sideways offset. The second value goes into the field after it.
        const auto dragTyped = [&](int tabs, const QString& first, const QString& second, TGPoint to) {
            BeginReshaping(PolyShape(square));
            for (int i = 1; i < tabs; ++i)
                Key(Qt::Key_Tab);
            TabAndType(first);
            if (!second.isEmpty())
                TabAndType(second);
            Click(square[corner]); // only selects it
            Drag(square[corner], to);
        };
        // Adding 3 and taking the remainder by 4 gives the corner before, also for corner 0, which
        // follows corner 3.
        const TGPoint from = square[corner], before = square[(corner + 3) % 4];
        // Both offsets are one inch, with or without a plus sign. The corner moves by 72 each way
        // although the pointer moves by (40, 30).
        dragTyped(3, "+1\"", "1\"", from + TGPoint(40, 30));
        Key(Qt::Key_Return);
        EXPECT_EQ(Stored(), reshaped(from + TGPoint(72, 72))) << "corner " << corner;

        // The side is 200 long and one inch is 72, so the corner comes to 0.36 of the way; the 0.7
        // of the drag gives just the direction.
        dragTyped(1, "1\"", "", before + (from - before) * 0.7);
        Key(Qt::Key_Return);
        EXPECT_EQ(Stored(), reshaped(before + (from - before) * 0.36)) << "corner " << corner;

        // For each corner the way to the middle of the square is a diagonal in another direction,
        // and the typed 45 has to fit all of them as the drag points there.
        const TGPoint inward = TGPoint(200, 200) - before;
        dragTyped(1, "2\"", "45", before + inward * 0.9);
        Key(Qt::Key_Return);
        ASSERT_EQ(Stored().size(), square.size());
        EXPECT_TRUE(EqualTPt(Stored()[corner], before + inward.Normalized() * 144, 1e-9))
            << "corner " << corner;

        dragTyped(3, "+1\"", "1\"", from + TGPoint(40, 30));
        // Typed values hold for a single drag. The corner is now 72 off each way, and from there
        // it goes wherever the pointer does.
        Drag(from + TGPoint(72, 72), {210, 190});
        Key(Qt::Key_Return);
        EXPECT_EQ(Stored(), reshaped({210, 190})) << "the next drag is free";
    }
}

TEST_F(FigureTools, ALengthTypedForACornerOfARegionIsThatOfItsSideAndNotOfTheCutToTheHole)
{
    // The outline and the hole are one run of points, joined by a cut from (100, 100) to (200,
    // 200) and back. The outer corner therefore occurs three times and the one of the hole twice.
    const TGPoint outer(100, 100), hole(200, 200);
    const Points region{outer,      {400, 100}, {400, 400}, {100, 400}, outer, hole,
                        {300, 200}, {300, 300}, {200, 300}, hole,       outer};
    // The side is counted from the neighbour on the same ring, not from the other end of the cut.
    for (const auto& [corner, before] : {std::pair(outer, TGPoint(100, 400)), {hole, {200, 300}}}) {
        BeginReshaping(PolyShape(region));
        TabAndType("1\"");
        Drag(corner, corner + TGPoint(0, 20));
        Key(Qt::Key_Return);
        Points reshaped = region;
        // Every copy of the corner moves, or the cut would no longer be shut. The outer corner
        // ends at (100, 328), one inch above (100, 400).
        std::ranges::replace(reshaped, corner, before - TGPoint(0, 72));
        EXPECT_EQ(Stored(), reshaped) << corner.h;
    }
}

TEST_F(FigureTools, TheFieldsOfACornerTellWhatANumberTypedThereChanges)
{
    const auto shown = [this] {
        std::vector<double> values;
        for (unsigned long field = 0; field < 4; ++field)
            values.push_back(window->editViewController()->field(field)->unitValue());
        // The second field holds radians; the others are a length and two offsets.
        values[1] = RadToDeg(values[1]);
        std::ranges::transform(values, values.begin(), [](double value) { return std::round(value); });
        return values;
    };
    for (const Points& corners : {Points{{100, 100}, {300, 100}, {300, 250}, {100, 250}, {100, 100}},
                                  Points{{100, 100}, {300, 100}, {300, 250}, {100, 250}}}) {
        BeginReshaping(PolyShape(corners));
        Click({300, 250});
        // The side before this corner comes straight down from (300, 100), so it is 150 long at
        // 270 degrees.
        EXPECT_EQ(shown(), (std::vector<double>{150, 270, 0, 0}));
        Press({300, 250});
        Move({340, 250});
        Move({340, 300});
        const std::vector<double> dragged = shown();
        Release({340, 300});
        // From (300, 100) to (340, 300) it is 40 across and 200 down, which gives 204 at 281
        // degrees. The offsets count from where the drag began, and so go back to 0 after the
        // release.
        EXPECT_EQ(dragged, (std::vector<double>{204, 281, 40, 50}));
        EXPECT_EQ(shown()[2], 0);
        Key(Qt::Key_Escape);
    }
}

TEST_F(FigureTools, UndoPutsACornerThatWasDraggedBack)
{
    for (const T kind : {T::poly, T::smooth}) {
        BeginReshaping(PolyShape(kTriangle, kind));
        Drag({300, 250}, {350, 300});
        Drag({300, 100}, {340, 120});
        Click({200, 100}); // selects a side, which is no step to undo
        // One undo takes back the later drag, so (300, 100) returns while (350, 300) stays.
        Keys({Qt::Key_Control, Qt::Key_Z});
        Key(Qt::Key_Return);
        EXPECT_EQ(Stored(), (Points{{100, 100}, {300, 100}, {350, 300}, {100, 100}}));
    }
}

TEST_F(FigureTools, ThePerimeterOfWhatIsDrawnIsThatOfAllItsSides)
{
    const Points corners{{100, 100}, {300, 100}, {300, 250}};
    for (const auto& [tool, kind] : {std::pair(polygonToolID, T::poly), {smoothPolygonToolID, T::smooth}}) {
        Choose(tool);
        Clicks({corners[0], corners[1]});
        // The third corner is not clicked, but the side that follows the pointer has to be counted
        // already.
        Move(corners[2]);
        const TGObject drawn = PolyShape(corners, kind);
        EXPECT_EQ(window->editViewController()->field(EditHandler::kPerimeterField)->text(),
                  PerimeterToString(db->EffectiveUnits(), ObjectPerimeter(&drawn)));
        Key(Qt::Key_Escape);
    }
}

TEST_F(FigureTools, AnotherToolOrCommandKeepsWhatIsFinished)
{
    // Unlike Escape, neither of these may discard the corners that were set or the changes made so
    // far.
    const std::function<void()> endings[] = {[] { Choose(lineToolID); },
                                             [] { TGDrawingToolBase::cancelToolInSession(); }};
    for (const auto& end : endings) {
        db->Clear();
        Choose(polygonToolID);
        for (const TGPoint& corner : {TGPoint(100, 100), {200, 100}, {200, 200}})
            Click(corner);
        end();
        EXPECT_FALSE(InEntry());
        EXPECT_EQ(Stored(), (std::vector<TGPoint>{{100, 100}, {200, 100}, {200, 200}}));

        BeginReshaping(PolyShape(kTriangle));
        Drag({300, 100}, {350, 50});
        end();
        EXPECT_NE(Stored(), kTriangle);
        EXPECT_FALSE(Objects()[0].Hidden());
    }
}

TEST_F(FigureTools, WhileAShapeIsReshapedTheBarTellsOfIt)
{
    // Shapes in layers other than the current one can be picked while this is set; the object
    // restores the old value when it goes out of scope.
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    const std::shared_ptr<TGLayer> walls = db->CurrentLayer();
    walls->SetName("Walls");
    db->AddLayer("Notes");
    const TGPoint centre(300, 200);
    const struct
    {
        TGObject shape;
        TGPoint from, to;
    } rows[] = {
        {PolyShape({{100, 100}, {200, 100}, {200, 200}, {100, 100}}), {200, 200}, {200, 300}},
        {CircleShape(centre, 100), centre + TGPoint(100, -100) * std::sqrt(0.5), {300, 150}},
    };
    // The row is copied because selecting changes the shape and the rows are const.
    for (auto [shape, from, to] : rows) {
        shape.Select();
        walls->LayerList().clear();
        walls->LayerList().Append(db, shape);
        // The shape was put into the list of the layer directly, so the drawing has to be told
        // that what it knows of the selection is out of date.
        db->InvalSelectionInfo();
        Keys({Qt::Key_Control, Qt::Key_R});
        Press(from);
        Move(to);
        const auto shown = [this](unsigned long field) {
            return window->editViewController()->field(field)->text();
        };
        // Both texts are read while the button is down and compared after the release: the
        // perimeter shown during the drag must be that of the finished shape.
        const QString layer = shown(EditHandler::kLayerField),
                      perimeter = shown(EditHandler::kPerimeterField);
        Release(to);
        Key(Qt::Key_Return);
        EXPECT_EQ(layer, "Walls");
        EXPECT_EQ(perimeter,
                  PerimeterToString(db->EffectiveUnits(), ObjectPerimeter(&walls->LayerList()[0])));
    }
}

TEST_F(FigureTools, WhileAShapeIsReshapedTheStripSaysHow)
{
    const auto prompt = [this] {
        player->Run();
        return window->toolSettingsController()->prompt();
    };
    BeginReshaping(PolyShape(kArch, T::bez));
    EXPECT_EQ(prompt(), "Drag the points, and press Return to finish");
    Key(Qt::Key_Return);
    EXPECT_EQ(prompt(), CurrentTool()->TipForStep(0));
}

TEST_F(FigureTools, AReshapeThatComesToNothingLeavesTheObjectAsItWas)
{
    const auto moved = [&](std::function<void()> end) {
        // The ending is copied into the closure, since the parameter is gone by the time the
        // closure runs.
        return [=, this] {
            Drag({300, 100}, {350, 50});
            end();
        };
    };
    const std::function<void()> endings[] = {
        moved([&] { Key(Qt::Key_Escape); }),
        [&] { Button("finishButton").click(); },
        [&] {
            Keys({Qt::Key_Control, Qt::Key_A});
            Key(Qt::Key_Delete);
            Key(Qt::Key_Return);
        },
        [&] { // the tip of a pen slips during a click
            // The pointer strays by some 22 but is released 0.15 seconds later about 2 from where
            // it was pressed, which has to count as a click.
            player->Press(At({300, 100})).After(0.05).Move(At({320, 90})).After(0.1).Release(At({302, 101}));
            Key(Qt::Key_Return);
        },
    };
    for (const TGObject& object : {PolyShape(kTriangle), PolyShape(kArch, T::bez)}) {
        for (const auto& end : endings) {
            BeginReshaping(object.Copy());
            // The remaining checks mean something only if reshaping has really begun, which shows
            // in the hidden object.
            ASSERT_TRUE(InEntry() && Objects()[0].Hidden());
            const quint64 before = UndoPlace();
            end();
            EXPECT_FALSE(InEntry());
            EXPECT_EQ(UndoPlace(), before);
            ASSERT_EQ(Stored(), object.PolygonRef().Points());
            EXPECT_TRUE(!Objects()[0].Hidden() && Objects()[0].Selected());
        }
    }
    // Four points are no whole number of nodes at three points each. Reshaping must not begin, and
    // the object must not stay hidden.
    BeginReshaping(PolyShape({{100, 100}, {150, 100}, {200, 150}, {250, 100}}, T::bez));
    EXPECT_FALSE(InEntry() || Objects()[0].Hidden());
}

TEST_F(FigureTools, ARegionStaysWholeWhereItsOutlineRunsToTheHole)
{
    TGPolygonRef region;
    for (const TGRect& outline : {TGRect(100, 100, 400, 400), TGRect(200, 200, 300, 300)})
        CombinePolys(region, TGPolygonRef(outline));
    Points curve;
    // With both controls on the node itself a path has straight sides, so polygon and path
    // describe the same region.
    for (const TGPoint& corner : region.Points())
        curve.insert(curve.end(), 3, corner);
    for (const TGObject& whole : {PolyShape(region.Points()), PolyShape(curve, T::bez)}) {
        const Points before = whole.PolygonRef().Points();
        for (const TGPoint& corner : {TGPoint(100, 100), {200, 200}, {400, 400}}) {
            Points moved = before;
            // The corners at the ends of the cut occur more than once, and all their copies have
            // to move together.
            std::ranges::replace(moved, corner, corner + TGPoint(30, 20));
            BeginReshaping(whole.Copy());
            Drag(corner, corner + TGPoint(30, 20));
            Key(Qt::Key_Return);
            EXPECT_EQ(Stored(), moved) << corner.h;
        }
        // These are the two ends of the cut. Removing one by key or by Alt and a click, or opening
        // the outline, would tear the region apart, so nothing may change.
        for (const TGPoint& corner : {TGPoint(100, 100), {200, 200}}) {
            BeginReshaping(whole.Copy());
            Click(corner);
            Key(Qt::Key_Delete);
            EXPECT_TRUE(ToolRemark().contains("hole"));
            With(Qt::Key_Alt, [&] { Click(corner); });
            Button("closeButton").click();
            Key(Qt::Key_Return);
            EXPECT_EQ(Stored(), before);
        }
        BeginReshaping(whole.Copy());
        // The drag encloses the square from 200 to 300. With all its corners selected the hole can
        // go, and the cut goes with it.
        Drag({310, 190}, {190, 310});
        Key(Qt::Key_Delete);
        Key(Qt::Key_Return);
        EXPECT_TRUE(SameShapes(Objects(), {BoxShape(T::rect, {100, 100, 400, 400})})) << "the whole hole";
    }
}

TEST_F(FigureTools, CornersThatWereDraggedOntoEachOtherCanBeParted)
{
    const Points corners{{100, 100}, {300, 100}, {300, 250}, {100, 250}, {100, 100}};
    Points curve;
    for (const TGPoint& corner : corners)
        curve.insert(curve.end(), 3, corner);
    for (const TGObject& whole : {PolyShape(corners), PolyShape(curve, T::bez)}) {
        BeginReshaping(whole.Copy());
        Drag({300, 250}, {300, 100});
        Key(Qt::Key_Return);
        const Points together = Stored();
        const auto lieThere = [&] { return std::ranges::count(Stored(), TGPoint(300, 100)); };
        // Two corners on one spot are 2 points in a polygon and 6 in a path. After one of them is
        // dragged away, half must remain.
        const long both = lieThere();
        // The shape is built anew from its points, so the tool can't remember which corners used
        // to be apart.
        BeginReshaping(PolyShape(together, whole.ObjectType()));
        Drag({300, 100}, {350, 180});
        Key(Qt::Key_Return);
        EXPECT_EQ(lieThere(), both / 2);
    }
}

TEST_F(FigureTools, CornersCanBePlacedCloseTogetherAtAHighZoom)
{
    // The corner (10, 6) is about 5 from the first one, nearer than the 8 that close a polygon in
    // the test above, which sets no zoom. At 20 times the size it is some 100 away on the screen.
    window->showView({0, 0}, 20);
    Expect({}, polygonToolID, {{5, 5}, {15, 5}, {15, 7}, {10, 6}, {5, 5}},
           {PolyShape({{5, 5}, {15, 5}, {15, 7}, {10, 6}, {5, 5}})});
}

TEST_F(FigureTools, AFigureIsShownWhileItIsDrawnAndLeavesNoTrace)
{
    for (const TGToolID& tool : {polygonToolID, bezierToolID, smoothPolygonToolID}) {
        Choose(tool);
        // The pointer is at this spot for all three pictures, so that what follows it looks the
        // same in each.
        Move({400, 300});
        const QImage before = Seen();
        Drag({100, 100}, {200, 60});
        Move({400, 300});
        EXPECT_NE(Seen(), before);
        Move({500, 50});
        Key(Qt::Key_Escape);
        Move({400, 300});
        EXPECT_EQ(Seen(), before);
        EXPECT_TRUE(Objects().empty());
    }
}

TEST_F(FigureTools, EachBezierNodeIsDraggedOut)
{
    Choose(bezierToolID);
    // A click sets no node of a path, so this one must not appear among the stored points.
    Click({500, 400});
    // The drag pulls out the control after the node, to 60 above, and the one before it is
    // mirrored to 60 below, as the first three points of the arch have it.
    Drag({100, 200}, {100, 140});
    Drag({300, 200}, {300, 260});
    EXPECT_EQ(db->LastClick(), TGPoint(300, 200)) << "from which the next way is shown";
    Key(Qt::Key_Return);
    EXPECT_EQ(Stored(), kArch);

    // If the first node is selected, new nodes are added before it.
    Keys({Qt::Key_Control, Qt::Key_R});
    Click({100, 200});
    // The new node goes before the first, so the control under the pointer, (260, 400), is the one
    // that comes first in the stored order.
    Drag({200, 400}, {260, 400});
    Button("closeButton").click();
    EXPECT_EQ(Button("closeButton").text(), "Open Path");
    Key(Qt::Key_Return);
    Points closed{{260, 400}, {200, 400}, {140, 400}};
    closed.insert(closed.end(), kArch.begin(), kArch.end());
    // A closed path stores its first node again at the end: 12 points are stored, but they make 3
    // nodes.
    closed.insert(closed.end(), {{260, 400}, {200, 400}, {140, 400}});
    ASSERT_EQ(Stored(), closed);
    EXPECT_TRUE(Objects()[0].Closed());
    EXPECT_EQ(TGBezier_(Objects()[0].PolygonRef()).Nodes().size(), 3u);
}

TEST_F(FigureTools, AClickThatSetsNoBezierNodeSaysWhatDoes)
{
    const auto saysIt = [] { return ToolRemark().startsWith("A click does not add a node"); };
    Choose(bezierToolID);
    Clicks({{100, 200}, {200, 200}, {300, 200}});
    EXPECT_TRUE(saysIt());
    Key(Qt::Key_Return);
    // Nothing was drawn by the three clicks, and the remark has to outlast the Return.
    EXPECT_TRUE(Objects().empty());
    EXPECT_TRUE(saysIt()) << "now it is looked for";

    Drag({100, 200}, {100, 140});
    EXPECT_FALSE(saysIt());
    Drag({300, 200}, {300, 260});
    Click({300, 200});
    EXPECT_FALSE(saysIt()) << "a node was selected";
    With(Qt::Key_Alt, [&] { Click({300, 200}); });
    EXPECT_FALSE(saysIt()) << "a node was removed";
}

TEST_F(FigureTools, ANodeAddedToACurveKeepsItsShape)
{
    BeginReshaping(PolyShape(kArch, T::bez));
    // The curve passes its middle at (200, 155), as (200 + 3 * 140 + 3 * 140 + 200) / 8 is 155, so
    // this click is 1 beside it.
    Click({200, 156});
    EXPECT_TRUE(Button("nodeTypeControl3").isChecked());
    Key(Qt::Key_Return);
    ASSERT_EQ(Stored().size(), 9u);
    EXPECT_TRUE(SameShape(Objects()[0], PolyShape(kArch, T::bez)));
}

TEST_F(FigureTools, AControlTakesTheOtherAlongAsTheTypeOfItsNodeSays)
{
    // The control after the node goes to 100 on its right. The first type puts the other 100 on
    // the left, the second leaves it where it was, and the third turns it to the left but keeps
    // its length of 60.
    const std::tuple<const char*, TGPoint, TGPoint> cases[] = {
        {"nodeTypeControl1", {200, 200}, {400, 200}},
        {"nodeTypeControl2", {300, 140}, {400, 200}},
        {"nodeTypeControl3", {240, 200}, {400, 200}},
    };
    for (const auto& [type, c1, c2] : cases) {
        BeginReshaping(PolyShape(kArch, T::bez));
        Button(type).click();
        With(Qt::Key_Shift, [&] { Drag({300, 260}, {400, 200}); });
        Key(Qt::Key_Return);
        ASSERT_EQ(Stored().size(), 6u);
        EXPECT_EQ(Stored()[3], c1) << type;
        EXPECT_EQ(Stored()[5], c2) << type;
    }
}

TEST(BezierNode, ChangesItsType)
{
    using Type = TGBezierNodeType;
    // The node starts with controls 40 below it and 10 to its right. Mirroring copies the length
    // of the first, the asymmetric type turns the second opposite but keeps its 10, and a straight
    // node without controls gets new ones of 100. A type that the node already has changes
    // nothing.
    const std::tuple<Type, Type, TGPoint, TGPoint> cases[] = {
        {Type::disconnected, Type::straight, {0, 0}, {0, 0}},
        {Type::disconnected, Type::mirrored, {0, 40}, {0, -40}},
        {Type::disconnected, Type::asymmetric, {0, 40}, {0, -10}},
        {Type::straight, Type::mirrored, {100, 0}, {-100, 0}},
        {Type::mirrored, Type::mirrored, {0, 40}, {10, 0}},
    };
    for (const auto& [from, to, c1, c2] : cases) {
        TGBezierNode node({0, 0}, {0, 40}, {10, 0}, from);
        node.AdjustNodeType(to);
        EXPECT_EQ(node.C1(), c1);
        EXPECT_EQ(node.C2(), c2);
    }
    TGBezierNode corner({0, 0}); // like a node that is read from the drawing
    corner.AdjustNodeType(Type::mirrored);
    EXPECT_EQ(corner.C2(), TGPoint(-100, 0));
}

TEST(BezierPath, TheNodesOfAStoredCurveAreWhatTheirControlPointsShow)
{
    using Type = TGBezierNodeType;
    // Controls on one line through the node but of unequal length make it asymmetric. If both lie
    // on the same side, or just one has any length, the node is disconnected.
    const std::tuple<TGPoint, TGPoint, Type> cases[] = {
        {{-10, -20}, {10, 20}, Type::mirrored},  {{-10, -20}, {30, 60}, Type::asymmetric},
        {{-10, 0}, {0, 20}, Type::disconnected}, {{10, 20}, {30, 60}, Type::disconnected},
        {{-10, 0}, {0, 0}, Type::disconnected},  {{0, 0}, {0, 0}, Type::mirrored},
    };
    for (const auto& [c1, c2, type] : cases) {
        const TGPoint node(50, 30), end(200, 0);
        TGBezier_ path(TGPolygonRef(Points{{}, {}, {}, node + c1, node, node + c2, end, end, end}));
        EXPECT_EQ(path.Nodes()[1].NodeType(), type);
        // The new node halves the way from (0, 0) to (50, 30) and moves the tested one to index 2.
        // Splitting changes the control on that side alone, so a mirrored node can't stay
        // mirrored.
        path.AddNodeAtPoint(0, {25, 15});
        EXPECT_EQ(path.Nodes()[2].NodeType(), type == Type::mirrored ? Type::asymmetric : type);
    }
}

TEST(BezierPath, ACornerThatBecomesSmoothRunsFromNeighbourToNeighbour)
{
    using Type = TGBezierNodeType;
    const struct
    {
        std::vector<TGPoint> nodes;
        size_t corner;
        Type type;
        TGPoint c1, c2;
        bool closed = false;
    } rows[] = {
        {{{0, 0}, {30, 40}, {150, 0}}, 1, Type::mirrored, {-50. / 3, 0}, {50. / 3, 0}},
        {{{150, 0}, {120, 40}, {0, 0}}, 1, Type::asymmetric, {50. / 3, 0}, {-std::hypot(40., 40. / 3), 0}},
        {{{0, 0}, {0, 60}, {90, 60}}, 0, Type::mirrored, {0, -20}, {0, 20}},
        {{{0, 0}, {0, 60}, {90, 60}}, 2, Type::asymmetric, {-30, 0}, {30, 0}},
        {{{0, 0}, {0, 60}, {0, -90}}, 0, Type::asymmetric, {0, -30}, {0, 20}, true},
        {{{0, 0}, {60, 0}}, 0, Type::mirrored, {0, 20}, {0, -20}, true},
        {{{0, 0}}, 0, Type::straight, {}, {}},
    };
    for (const auto& row : rows) {
        TGBezier_ path;
        for (const TGPoint& node : row.nodes)
            path.push_back(TGBezierNode(node, Type::disconnected));
        path.Closed() = row.closed;
        // The reference stays good because the nodes were all added before it is taken.
        TGBezierNode& corner = path.Nodes()[row.corner];
        corner.SetSelected(true);
        path.ConvertSelectedNodes(row.type);
        EXPECT_TRUE(EqualTPt(corner.C1(), corner.Pt() + row.c1, 1e-9)) << "row " << &row - rows;
        EXPECT_TRUE(EqualTPt(corner.C2(), corner.Pt() + row.c2, 1e-9)) << "row " << &row - rows;
        // The control is moved by hand, and converting again must not replace it by a third of the
        // distance.
        corner.AdjustC2({500, 500});
        const TGPoint held = corner.C2();
        path.ConvertSelectedNodes(Type::asymmetric);
        if (row.type != Type::straight)
            EXPECT_EQ(corner.C2(), held) << "handles that are there stay";
    }
}

TEST_F(FigureTools, DeletingAControlDrawsItBackIntoItsNode)
{
    BeginReshaping(PolyShape(kArch, T::bez));
    Click({100, 140});
    Key(Qt::Key_Delete);
    Key(Qt::Key_Return);
    // The control after the first node falls back onto it, so the path keeps its six points.
    Points retracted = kArch;
    retracted[2] = retracted[1];
    EXPECT_EQ(Stored(), retracted);
}

TEST_F(FigureTools, ASmoothPolygonClosesOnItsFirstPoint)
{
    Choose(smoothPolygonToolID);
    Clicks({{100, 100}, {300, 100}, {300, 250}, {101, 99}});
    ASSERT_EQ(Stored(), kTriangle);
    EXPECT_TRUE(Objects()[0].Closed() && Objects()[0].ObjectType() == T::smooth);

    db->Clear();
    // The tool is still chosen after a figure has closed, so the next one can begin at once.
    Clicks({{100, 100}, {300, 100}, {300, 250}});
    Hold(Qt::Key_Shift);
    Click({101, 99});
    LetGo(Qt::Key_Shift);
    EXPECT_EQ(Stored(), kTriangle) << "from whatever angle";

    db->Clear();
    Clicks({{100, 100}, {300, 100}});
    DoubleClick({300, 250});
    // The smooth kind stores the point of a double-click twice, whereas the polygon above keeps it
    // once.
    ASSERT_EQ(Stored(), (Points{{100, 100}, {300, 100}, {300, 250}, {300, 250}}));
    EXPECT_FALSE(Objects()[0].Closed());
}

TEST_F(FigureTools, APathClosesBesideItsFirstPointAlsoWithTheWholeSheetInView)
{
    // The last click is 24 and 16 beside the first point, which at a quarter of the size is 6 and
    // 4 on the screen.
    window->showView({0, 0}, 0.25);
    for (const TGToolID& tool : {smoothPolygonToolID, parallelLineToolID, polygonSelectionToolID}) {
        Choose(tool);
        Clicks({{400, 400}, {800, 400}, {800, 800}, {424, 416}});
        EXPECT_FALSE(InEntry()) << CurrentTool()->ToolName().toStdString();
        db->Clear();
    }
}

TEST_F(FigureTools, CirclesAndArcsHaveHandlesForTheirReshaping)
{
    const TGPoint centre(300, 200);
    BeginReshaping(CircleShape(centre, 100));
    // The handle lies on the circle, up and to the right. What counts is how far from the centre
    // it is released, here 50.
    Drag(centre + TGPoint(100, -100) * std::sqrt(0.5), {300, 150});
    EXPECT_TRUE(SameShapes(Objects(), {CircleShape(centre, 50)}));
    BeginReshaping(ArcShape(centre, 100, 0, 90));
    // The arc runs from the top to the right. Its end is dragged to straight below the centre,
    // which makes the sweep 180 and leaves the radius at 100, though the pointer is 150 away.
    Drag({400, 200}, {300, 350});
    Click({600, 400});
    Click({400, 200}); // selected again, it shows its other handles
    // This handle is a corner of the box round the half circle, 100 wide and 200 high, which grows
    // to 200 by 300. The whole oval is then 400 by 300, from (100, 100) to (500, 400).
    Drag({400, 300}, {500, 400});
    EXPECT_TRUE(SameShapes(Objects(), {ArcShape(TGRect(100, 100, 500, 400), 0, 180)}));
}
