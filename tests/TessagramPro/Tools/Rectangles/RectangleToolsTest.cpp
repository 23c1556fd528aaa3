/*
 * Draws rectangles, ellipses, rounded rectangles and slots by dragging, clicking and typing, and
 * compares them with shapes built directly. Most shapes are described upright and turned by a
 * pose, so one set of numbers serves for slanted drawing too. Choices made in the dock or by
 * tapping Shift last beyond one shape, so the order of the checks matters, and the tests switch
 * back to the usual choice at the end.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Rectangles/SlotShape.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

class RectangleTools : public ProceduralScenario
{
protected:
    void ExpectDrawn(const TGToolID& tool, const std::function<void()>& gesture, const Shapes& result)
    {
        const auto work = [&] {
            gesture();
            player->Run();
        };
        Expect({}, tool, work, result);
    }
    void Hovering(const TGPoint& point) { player->Move(At(point)); }
    // The members are appended without a drawing, as the group serves only for comparison.
    static TGObject GroupOf(const Shapes& members)
    {
        const TGObject group(T::grp);
        for (const TGObject& member : members)
            group.GroupList().Append(nullptr, member);
        return group;
    }

    /// With this angle, whole pixels stay whole pixels.
    const Pose mSlanted{std::atan2(3, 4), {300, 200}};
    const TGRect mBox{0, 0, 100, 50};
};

TEST_F(RectangleTools, AShapeBothOfWhoseCornersSnapToOneLineIsNotStored)
{
    // Both ends of the drag are within two points of the line at h = 300. Snapped to it, the box
    // has no width, so the drawing must hold just the line, and a remark gives the reason.
    const Shapes line{LineShape({300, 100}, {300, 400})};
    for (const TGToolID& tool : {fwRectangleToolID, fwEllipseToolID}) {
        Expect(
            line, tool,
            [&] {
                Drag({302, 101}, {299, 398});
            },
            line);
        EXPECT_EQ(RemarkOfLastPress(), kOnOneLine);
    }
}

TEST_F(RectangleTools, ShiftMakesASquareOnThePointersSide)
{
    SnapToGridOf(50);
    const TGPoint corner(300, 200);
    const auto toward = [&](const TGPoint& pointer) {
        // Captures by value, because the gesture is played after this call has returned and its
        // argument is gone.
        return [=, this] {
            Pressing(corner).KeyDown(Qt::Key_Shift);
            Releasing(pointer).KeyUp(Qt::Key_Shift);
        };
    };
    // The longer extent gives the side, 100 in each case. In the last two the pointer's v snaps to
    // 200, level with the corner, so the side on which the square lies must come from the pointer
    // before snapping: 209 is below, 191 above.
    const std::pair<TGPoint, TGRect> cases[] = {{{400, 240}, {300, 200, 400, 300}},
                                                {{260, 110}, {200, 100, 300, 200}},
                                                {{402, 209}, {300, 200, 400, 300}},
                                                {{402, 191}, {300, 100, 400, 200}}};
    for (const auto& [pointer, box] : cases) {
        ExpectDrawn(fwRectangleToolID, toward(pointer), {BoxShape(T::rect, box)});
        ExpectDrawn(fwEllipseToolID, toward(pointer), {BoxShape(T::oval, box)});
    }
}

TEST_F(RectangleTools, DiagonalsAndCenterLinesAreChosenInTheDock)
{
    const TGPoint a(100, 100), b(220, 160);
    const TGObject rect = BoxShape(T::rect, {a, b});
    const TGObject down = LineShape(a, b), up = LineShape({220, 100}, {100, 160});
    const auto draw = [&] { Dragging(a, b); };
    ExpectDrawn(fwRectangleToolID, draw, {rect});
    // The buttons are two segments, three segments, and the help button.
    ExpectDrawn(fwRectangleToolID, [&] { Clicking(OnDock(11)), draw(); }, {GroupOf({rect, down})});
    ExpectDrawn(fwRectangleToolID, [&] { Clicking(OnDock(34)), draw(); }, {GroupOf({rect, down, up})});

    // The center line runs at half the height of the box. The click is 25 away from it, which
    // makes the full width 50.
    const auto drawAlong = [&] {
        Dragging(mSlanted({0, 25}), mSlanted({100, 25}));
        Clicking(mSlanted({60, 50}));
    };
    const auto tapShift = [&] {
        Hovering({50, 50}), player->KeyDown(Qt::Key_Shift).After(0.1).KeyUp(Qt::Key_Shift),
            Hovering({60, 50});
    };
    ExpectDrawn(fwRectangleToolID, [&] { tapShift(), drawAlong(); }, {mSlanted(BoxShape(T::rect, mBox))});
    ExpectDrawn(fwEllipseToolID, [&] { tapShift(), drawAlong(); }, {mSlanted(BoxShape(T::oval, mBox))});
    // A second tap switches each tool back from the center line to dragging between corners, which
    // the last check needs.
    for (const TGToolID tool : {fwRectangleToolID, fwEllipseToolID})
        Choose(tool), tapShift(), player->Run();
    ExpectDrawn(fwRectangleToolID, [&] { Clicking(OnDock(-12)), draw(); }, {rect});
}

TEST_F(RectangleTools, AWidthCanBeTypedAsSoonAsTheCenterLineStands)
{
    Choose(fwRectangleToolID);
    Clicking(OnDock(-35)).Run();
    for (const Pose& pose : {Pose{0, {200, 200}}, Pose{DegToRad(90), {200, 200}}, mSlanted}) {
        const auto isAskedFor = [this] {
            EXPECT_EQ(window->toolSettingsController()->prompt(),
                      "Click half the width away from the center line");
        };
        // The typed inch is the whole width, so 36 points lie on either side of the line. No
        // pointer movement comes between the drag and the typing.
        const auto draw = [&] { Dragging(pose({0, 0}), pose({100, 0})).Do(isAskedFor), Typing({u"1\""_qs}); };
        ExpectDrawn(fwRectangleToolID, draw, {pose(BoxShape(T::rect, {0, -36, 100, 36}))});
    }
    Clicking(OnDock(-58)).Run();
}

TEST_F(RectangleTools, SlantedShapesStartFromACornerOrTheCenter)
{
    for (const auto& [tool, kind] :
         {std::pair(fwRotatedRectangleToolID, T::rect), {fwRotatedEllipseToolID, T::oval}}) {
        const TGObject shape = mSlanted(BoxShape(kind, mBox));
        // The drag of 60 gives only the direction. The click then sets both sizes, 100 along it
        // and 50 across.
        ExpectDrawn(tool,
                    [&] {
                        Dragging(mSlanted({0, 0}), mSlanted({60, 0})), Clicking(mSlanted({100, 50}));
                    },
                    {shape});
        const auto square = [&] {
            Dragging(mSlanted({0, 0}), mSlanted({60, 0})), player->KeyDown(Qt::Key_Shift);
            Clicking(mSlanted({100, 50})).KeyUp(Qt::Key_Shift);
        };
        ExpectDrawn(tool, square, {mSlanted(BoxShape(kind, {0, 0, 100, 100}))});
        // Alt, tapped during the drag, makes the pressed point the center, so the click at (100,
        // 50) is 50 and 25 away from it, half of each size.
        const auto fromCenter = [&] {
            Pressing(mSlanted({50, 25})).Move(At(mSlanted({60, 25}))).KeyDown(Qt::Key_Alt).KeyUp(Qt::Key_Alt);
            Releasing(mSlanted({80, 25})), Clicking(mSlanted({100, 50}));
        };
        ExpectDrawn(tool, fromCenter, {shape});
        ExpectDrawn(tool, [&] { Dragging({300, 200}, {340, 230}), Tapping(Qt::Key_Escape); }, {});
    }
    // Up and to the left, a typed size keeps its direction, however small it is on the screen.
    for (const auto& [height, top] : {std::pair(u"1\""_qs, 128.0), {u"0.02\""_qs, 198.56}})
        ExpectDrawn(fwRotatedRectangleToolID,
                    [&] {
                        Dragging({300, 200}, {200, 200}), Hovering({250, 150});
                        Typing({u"2\""_qs, height});
                    },
                    {BoxShape(T::rect, {156, top, 300, 200})});
}

TEST_F(RectangleTools, RoundRectanglesTakeTheirRadiusFromTheOptions)
{
    const QScopedValueRollback settings(g2DRndRectChoices);
    TGObject rounded = BoxShape(T::rrect, {100, 100, 200, 150});
    const auto draw = [&] { Dragging({100, 100}, {200, 150}); };
    // The stored corner is twice the radius, so 10 gives 20. A radius of 40 would give 80 and is
    // limited to the height of 50, which is also the result without `DoNormal`.
    for (const auto& [set, corner] : {std::pair(aRndRectSet{.TheRadius = 10}, 20.0),
                                      {aRndRectSet{.TheRadius = 40}, 50.0},
                                      {aRndRectSet{.TheRadius = 10, .DoNormal = false}, 50.0}}) {
        g2DRndRectChoices = set;
        rounded.SetOvalRad(corner);
        ExpectDrawn(fwRoundedRectangleToolID, draw, {rounded});
    }
    // A click with Alt and Shift on an existing rectangle rounds it in place. The settings and
    // `rounded` are still those of the last pass, with a corner of 50.
    const auto convert = [&] {
        player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_Shift);
        Clicking({100, 120}).KeyUp(Qt::Key_Shift).KeyUp(Qt::Key_Alt).Run();
    };
    Expect({BoxShape(T::rect, {100, 100, 200, 150})}, fwRoundedRectangleToolID, convert, {rounded});
}

TEST_F(RectangleTools, ASlotRunsRoundItsCenterLine)
{
    const TGPoint a = mSlanted({0, 0}), b = mSlanted({100, 0});
    const TGObject slot = SlotShape(a, b, 36);
    // The fill is set on one member only, and the path made from the slot must take it over.
    slot.GroupList()[1].SetFillPattern(kGrayPat());
    EXPECT_TRUE(
        SameShapes(LiveObjects(slot.GroupList()),
                   {LineShape(mSlanted({0, 36}), mSlanted({100, 36})),
                    LineShape(mSlanted({0, -36}), mSlanted({100, -36})),
                    mSlanted(ArcShape({100, 0}, 36, 0, 180)), mSlanted(ArcShape({0, 0}, 36, 180, 180))}));
    const TGObject path = SlotToBez(slot);
    EXPECT_TRUE(path.Closed());
    EXPECT_EQ(path.FillPattern(), kGrayPat());
    // Two straight sides of 100 and two half circles of radius 36 add up to 200 + 72π, about
    // 426.2.
    EXPECT_NEAR(ObjectPerimeter(&path), 200 + 72 * std::numbers::pi, 0.1);

    // First with the radius from the options, then with a radius that is set with a click.
    const TGObject fixed = SlotShape(a, b, Millimeters2Points(10));
    ExpectDrawn(fwSlotToolID, [&] { Dragging(a, b); }, {fixed});
    ExpectDrawn(fwSlotToolID, [&] { Clicking(a), Clicking(a); }, {});
    // The dock offset -12 makes the tool wait for a click that sets the radius, here 50 from the
    // center line. The choice lasts, so the typed 0 below answers the same question and stores
    // nothing.
    const auto byClick = [&](double pixels) {
        return [=, this] { Clicking(OnDock(pixels)), Dragging(a, b), Clicking(mSlanted({100, 50})); };
    };
    ExpectDrawn(fwSlotToolID, byClick(-12), {SlotShape(a, b, 50)});
    const auto typeNothing = [&] { Dragging(a, b), Hovering(mSlanted({100, 50})), Typing({u"0"_qs}); };
    ExpectDrawn(fwSlotToolID, typeNothing, {});
    // Returns to the radius from the options, after which a drag alone is enough again.
    Clicking(OnDock(11)).Run();
    ExpectDrawn(fwSlotToolID, [&] { Dragging(a, b); }, {fixed});
}

} // namespace
