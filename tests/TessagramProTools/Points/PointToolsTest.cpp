/*
 * Checks the tools that put points along a length or an edge and on the corners of an object. A
 * test writes the division settings with SetRow, plays a gesture, and reads the resulting group
 * back through Row, which gives distances from 100 because the rows start or end there. Settings
 * have to be written before the gesture that uses them. Gestures built with Dragging, Pressing or
 * Tapping are queued and played by Run.
 */
#include "TessagramProTools/SettingScenario.h"
#include "Tessagramdb/DB/TGDBConstants.h"

namespace {

using T = TGObjectType;

class PointTools : public SettingScenario
{
protected:
    // Four equal parts are the starting point of the tests, and also the old values that damaged
    // settings must leave in place.
    PointTools() { SetRow(4, 0); }
    static void SetRow(int divisions, int mode, double ratio = 1)
    {
        Set("PtsAlong", QVariantMap{{"TheNbr", divisions}, {"TheMode", mode}, {"ScaleFactor", ratio}});
    }
    /// The horizontal distance from 100 of each point in the last row.
    std::vector<double> Row() const
    {
        std::vector<double> row;
        for (const TGObject& point : Last().GroupList())
            row.push_back(point.DataPoint().h - 100);
        return row;
    }
    void ExpectRow(const std::vector<double>& places) const
    {
        const std::vector<double> row = Row();
        // A wrong size has to end the check here, because the loop would read past the end of a
        // shorter list of places.
        ASSERT_EQ(row.size(), places.size());
        for (size_t i = 0; i < row.size(); ++i)
            EXPECT_NEAR(row[i], places[i], 1e-3) << i;
    }
    void DragRow() { Dragging({100, 300}, {500, 300}).Run(); }
};

TEST_F(PointTools, ALengthIsDividedInThreeWays)
{
    Choose(pointsOnLineToolID);
    EXPECT_TRUE(CurrentTool()->Capabilities() & kLineWeightControl); // so that the sidebar shows the pen
    DragRow();
    ExpectRow({0, 100, 200, 300, 400});
    // Mode 1 spaces the points by a cosine: point i of 4 lies at 400 * (1 - cos(i * 22.5
    // degrees)), which gives 30.448 for the first part and wider parts towards the end.
    SetRow(4, 1);
    DragRow();
    ExpectRow({0, 30.448, 117.157, 246.927, 400});
    // Mode 2 makes a part ScaleFactor times as long as the one before. Three parts in the
    // proportion 1 : 2 : 4 are sevenths of 400, so they end at 57.143, 171.429 and 400.
    SetRow(3, 2, 2);
    DragRow();
    ExpectRow({0, 57.143, 171.429, 400});
    // With a ratio of 1 the usual sum (r^n - 1) / (r - 1) would be zero by zero, yet the row must
    // come out equal.
    SetRow(4, 2, 1);
    DragRow();
    ExpectRow({0, 100, 200, 300, 400});
    // 1.95 to the power 2000 is too large for a double, but the row must still end at exactly 400.
    // The point before the end lies at 400 / 1.95, about 205.128.
    SetRow(2000, 2, 1.95);
    DragRow();
    EXPECT_EQ(Row().back(), 400);
    EXPECT_NEAR(Row()[1999], 400 / 1.95, 1e-3);
}

TEST_F(PointTools, TheWheelChangesTheNumberAlsoWhileALengthIsTyped)
{
    Choose(pointsOnLineToolID);
    const double zoom = db->Zoom();
    Pressing({100, 300}).Move(At({300, 300}));
    // The notch with Control comes while the entry is open and raises the number from 4 to 5
    // without zooming. The typed 2 gives a length of 144, so the points lie 28.8 apart.
    Tapping(Qt::Key_Tab).Type("2").KeyDown(Qt::Key_Control).Wheel(At({300, 300}), 1);
    player->KeyUp(Qt::Key_Control);
    Tapping(Qt::Key_Return).Release(At({300, 300})).Run();
    EXPECT_EQ(db->Zoom(), zoom);
    ExpectRow({0, 28.8, 57.6, 86.4, 115.2, 144});
}

TEST_F(PointTools, DamagedSettingsKeepTheOldValues)
{
    // Zero parts, mode 7 and a negative ratio are all refused, and the values set by the
    // constructor stay.
    SetRow(0, 7, -1);
    const QVariantMap row = Setting("PtsAlong").toMap();
    EXPECT_EQ(row["TheNbr"], 4);
    EXPECT_EQ(row["TheMode"], 0);
    EXPECT_EQ(row["ScaleFactor"], 1);
}

TEST_F(PointTools, AnEndStretchesAnEqualRow)
{
    Choose(pointsOnLineToolID);
    DragRow();
    EXPECT_EQ(Last().XTNLObjectUUID(), XTNLObjectUUID::PtsAlongObjID);
    const TGRect cross = Last().GroupList()[0].Bounds();
    Choose(selectionToolID);
    // Pulling the end from 500 back to 300 halves the spacing from 100 to 50, while the marks
    // themselves must keep their size.
    Drag({500, 300}, {300, 300});
    ExpectRow({0, 50, 100, 150, 200});
    EXPECT_EQ(Last().GroupList()[0].Bounds().Width(), cross.Width());

    // A file may contain a row without points.
    db->Clear();
    // An empty row has no first or last point to measure from, so drawing it and dragging across
    // it must leave it empty.
    Given({TGObject(T::xtnlGrp, XTNLObjectUUID::PtsAlongObjID)});
    db->SelectAll();
    Seen();
    Drag({0, 0}, {40, 40});
    EXPECT_TRUE(Last().GroupList().empty());
}

TEST_F(PointTools, AnEdgeIsDividedAndALineGivesWay)
{
    Given({LineShape({100, 300}, {500, 300}), BoxShape(T::rect, {100, 100, 500, 200})});
    Choose(pointsOnLineToolID);
    // The click falls on the lower side of the box, which is divided from right to left: the row
    // starts at 500, so its distances fall from 400 to 0.
    With({Qt::Key_Alt}, [&] { Clicking({250, 200}); });
    ASSERT_EQ(Objects().size(), 3u);
    ExpectRow({400, 300, 200, 100, 0});
    // With Shift the row replaces the line. The count stays at 3, and the row takes over the
    // line's first place in the order.
    With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking({250, 300}); });
    EXPECT_EQ(Objects().size(), 3u);
    EXPECT_EQ(Objects()[0].ObjectType(), T::xtnlGrp);
}

TEST_F(PointTools, AllCornersOfAnObjectAreMarked)
{
    // The pick lies on the outline. A repeated closing point adds no corner: the four points of
    // the triangle give 3, and the nine of the shape with a hole give 6. Of the six Bezier points,
    // the doubled ends and those at 160 and 240 add nothing, which leaves 2.
    const struct
    {
        TGObject object;
        TGPoint pick;
        size_t corners;
    } objects[] = {
        {LineShape({100, 300}, {500, 300}), {250, 300}, 2},
        {BoxShape(T::rect, {100, 100, 500, 200}), {250, 100}, 4},
        {CircleShape({300, 200}, 50), {350, 200}, 4},
        {PolyShape({{100, 100}, {300, 100}, {300, 200}, {100, 100}}), {200, 100}, 3},
        // with a hole
        {PolyShape({{100, 100},
                    {300, 100},
                    {300, 200},
                    {100, 100},
                    {200, 120},
                    {250, 120},
                    {250, 150},
                    {200, 120},
                    {100, 100}}),
         {200, 100},
         6},
        {PolyShape({{100, 100}, {100, 100}, {160, 100}, {240, 100}, {300, 100}, {300, 100}}, T::bez),
         {200, 100},
         2},
    };
    Choose(fwPointToolID);
    for (const auto& each : objects) {
        db->Clear();
        Given({each.object});
        With({Qt::Key_Alt}, [&] { Clicking(each.pick); });
        EXPECT_EQ(Objects().size(), 1 + each.corners);
        // One undo must bring back the object alone, or the next count would include leftover
        // points.
        Undo();
        With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking(each.pick); });
        EXPECT_EQ(Objects().size(), each.corners);
        EXPECT_EQ(Last().ObjectType(), T::point);
        Undo();
        // A locked object can't give way, so the same gesture now neither removes it nor adds
        // points.
        Lock(0);
        With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking(each.pick); });
        EXPECT_EQ(Objects().size(), 1u);
    }
}

} // namespace
