/*
 * Plays gestures against one drawing class at a time and compares the shapes they leave with
 * expected ones. Each check binds its class to the same borrowed tool ID, queues mouse and key
 * events on the player, and draws nothing until `Run` plays the queue. The corners a to d are
 * shared, and a typed inch counts 72 points.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Tools/Polygons/PolygonSelectDraw.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"

namespace {

template <typename Draw>
const ToolProcedures kTool{.draw = [](TGPtr<TGDB> db, TGPoint click) { return Draw(db).ToolDraw(click); }};

/// Uses the same item of the palette for each class.
class AreaDrawing : public ProceduralScenario
{
protected:
    template <typename Draw>
    void ExpectDrawn(const std::function<void()>& gesture, const Shapes& result)
    {
        // The ID is bound again in each call, so selection is chosen first and the tool is not
        // active while its procedures are replaced.
        Choose(selectionToolID);
        BindTool(linearMoveToolID, kTool<Draw>);
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect({}, linearMoveToolID, work, result);
        EXPECT_TRUE(db->TemporarySnapPoints().empty());
    }

    void Corners(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            Clicking(point);
    }
    static Shapes Rect(const TGRect& rect) { return {BoxShape(TGObjectType::rect, rect)}; }

    static constexpr TGPoint a{100, 100}, b{300, 120}, c{260, 280}, d{90, 250};
};

TEST_F(AreaDrawing, ARectangleIsDraggedClickedOrTyped)
{
    ExpectDrawn<RectDraw>([&] { Dragging(c, a); }, Rect({a, c}));
    ExpectDrawn<RectDraw>([&] { Corners({a, c}); }, Rect({a, c}));
    // The pointer at c gives the direction, right and down, and the typed sizes give the distance:
    // 100 + 72 = 172 and 100 + 144 = 244.
    ExpectDrawn<RectDraw>(
        [&] {
            Clicking(a).Move(At(c)), Typing({"1\"", "2\""});
        },
        Rect({100, 100, 172, 244}));
    // Tapping Alt makes the pressed point the center. From (260, 280) to (300, 300) is 40 by 20,
    // laid off on both sides.
    ExpectDrawn<RectDraw>(
        [&] {
            Pressing(c).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt), Releasing({300, 300});
        },
        Rect({220, 260, 300, 300}));
    ExpectDrawn<RectDraw>([&] { Clicking(a).Move(At(c)), Typing({"1"}, Qt::Key_Escape); }, {});
    ExpectDrawn<RectSelectDraw>([&] { Clicking(a).Move(At(c)), Tapping(Qt::Key_Escape); }, {});
}

TEST_F(AreaDrawing, APolygonEndsOnItsFirstCornerOnItsLastOrWithEnter)
{
    // A near miss still closes the polygon, and exactly on a.
    for (const TGPoint& beside : {TGPoint(1, 1), {6, -7}}) {
        ExpectDrawn<PolygonDraw>([&] { Corners({a, b, c, a + beside}); }, {PolyShape({a, b, c, a})});
        EXPECT_EQ(db->LastClick(), a) << "where the next line may begin";
    }
    ExpectDrawn<PolygonDraw>([&] { Corners({a, b, c, c}); }, {PolyShape({a, b, c})});
    ExpectDrawn<PolygonDraw>(
        [&] {
            Corners({a, b, c}), player->Move(At(d)), Clicking(c);
        },
        {PolyShape({a, b, c})});
    ExpectDrawn<PolygonDraw>([&] { Dragging(a, b), Tapping(Qt::Key_Return); }, {LineShape(a, b)});
    ExpectDrawn<PolygonDraw>([&] { Corners({a, b, c}), Tapping(Qt::Key_Escape); }, {});
}

TEST_F(AreaDrawing, CornersAreDraggedAndLegsTyped)
{
    ExpectDrawn<PolygonDraw>(
        [&] {
            Corners({a, b, c}), Dragging(b, d), Tapping(Qt::Key_Return);
        },
        {PolyShape({a, d, c})});
    // Time decides whether this move counts: released after 0.2 seconds, b stays at (300, 120),
    // and after 0.4 it becomes (300, 123).
    const TGPoint nudge(0, 3);
    for (const double seconds : {0.2, 0.4}) // a hasty click only trembles
        ExpectDrawn<PolygonDraw>(
            [&] {
                Corners({a, b, c}), player->Move(At(b)).Press(At(b)).After(seconds).Release(At(b + nudge));
                Tapping(Qt::Key_Return);
            },
            {PolyShape({a, seconds < 0.3 ? b : b + nudge, c})});
    // Escape drops the typed 5 but keeps both corners. An angle of 90 then points up, to (300,
    // 48).
    ExpectDrawn<PolygonDraw>(
        [&] {
            Corners({a, b}), Typing({"5"}, Qt::Key_Escape);
            Typing({"1\"", "90"}), Tapping(Qt::Key_Return);
        },
        {PolyShape({a, b, b - TGPoint(0, 72)})});
}

TEST_F(AreaDrawing, ALassoIsClosedAndDoesNotSnap)
{
    db->SetGridSnap(true);
    const auto gesture = [&] { Corners({{144, 144}, b, c}), Tapping(Qt::Key_Return); };
    ExpectDrawn<PolygonSelectDraw>(gesture, {PolyShape({{144, 144}, b, c, {144, 144}})});
    EXPECT_TRUE(db->GridSnap());
}

} // namespace
