/*
 * Checks the bracket tool, the center mark tool and the center line tool. Most tests play a
 * gesture and compare the resulting shapes; two look at pixels instead, for the preview under the
 * pointer and for the dashes where center lines cross. The shapes of a bracket are chosen on the
 * dock, and the choice holds for the gestures that follow.
 */
#include "Strokeworks/ScopeGuards.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Sheet.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

using T = TGObjectType;

namespace {

class BracketsAndCenterMarks : public ProceduralScenario
{
protected:
    void PressOnDock(double pixels)
    {
        const TGPoint button = OnDock(pixels);
        player->Move(At({400, 300})).Move(At(button)).Click(At(button)).Run();
    }
};

TEST_F(BracketsAndCenterMarks, ABracketStandsOutToThePointerWithinItsLimit)
{
    Choose(fwBracketToolID);
    PressOnDock(0); // the third shape of four
    const TGPoint a(100, 200), b(220, 200);
    ExpectOfAll({}, fwBracketToolID,
                [&] {
                    // The drag sets the ends and the click sets the depth. A pointer 10 units away
                    // gives 10, one 100 away is held to 20, and one only 1 unit away gives no
                    // bracket.
                    Dragging(a, b), Clicking({150, 190});
                },
                {PolyShape({a, {100, 190}, {220, 190}, b})});
    ExpectOfAll({}, fwBracketToolID,
                [&] {
                    Dragging(a, b), Clicking({150, 300});
                },
                {PolyShape({a, {100, 220}, {220, 220}, b})});
    ExpectOfAll({}, fwBracketToolID, [&] { Dragging(a, b), Clicking({150, 201}); }, {});
    // The pointer decides the side and the typed number the depth: 0.02 inch is 1.44 units, and
    // 200 - 1.44 = 198.56.
    const auto type = [&] { Dragging(a, b).Move(At({150, 190})), Typing({u"0.02\""_qs}); };
    ExpectOfAll({}, fwBracketToolID, type, {PolyShape({a, {100, 198.56}, {220, 198.56}, b})});
    ExpectOfAll({}, fwBracketToolID, [&] { Dragging(a, b), Tapping(Qt::Key_Escape); }, {});

    PressOnDock(-50);
    Dragging(a, b), Clicking({150, 150}), player->Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_EQ(Objects()[0].ObjectType(), T::bez);
    // The pointer is 50 units away but the curve is 40 deep, so this shape has a limit of its own.
    EXPECT_EQ(Objects()[0].PolygonRef().Bounds(), TGRect(100, 160, 220, 200));
}

TEST_F(BracketsAndCenterMarks, ACenterMarkFitsItsObject)
{
    Choose(fwCenterMarkToolID);
    const double out = db->DimensionSetup().WitnessExtend();
    const TGObject circle = CircleShape({300, 200}, 100);
    // The arms reach past the half width and half height by the extension that the drawing sets
    // for witness lines.
    const auto cross = [out](TGPoint centre, double h, double v) {
        return Shapes{LineShape(centre - TGPoint(h + out, 0), centre + TGPoint(h + out, 0)),
                      LineShape(centre - TGPoint(0, v + out), centre + TGPoint(0, v + out))};
    };
    const auto with = [](const TGObject& object, Shapes marks) {
        marks.push_back(object);
        return marks;
    };
    ExpectOfAll(
        {circle}, fwCenterMarkToolID,
        [&] {
            Clicking({200, 200});
        },
        with(circle, cross({300, 200}, 100, 100)));
    ExpectOfAll(
        {circle}, fwCenterMarkToolID,
        [&] {
            // A pointer that comes back to where it was pressed counts as a click, so the cross is
            // upright again.
            Pressing({200, 200}).Move(At({350, 150})).Move(At({200, 200})).Release(At({200, 200}));
        },
        with(circle, cross({300, 200}, 100, 100)));

    // The drag ends at 45 degrees from the center, so the cross is turned by that angle. The tips
    // lie 100 + out from the center, which is this much along either axis.
    const double aside = (100 + out) * std::sqrt(0.5);
    ExpectOfAll({circle}, fwCenterMarkToolID,
                [&] {
                    Dragging({200, 200}, {350, 150});
                },
                {circle, LineShape({300 - aside, 200 + aside}, {300 + aside, 200 - aside}),
                 LineShape({300 - aside, 200 - aside}, {300 + aside, 200 + aside})});

    TGObject plate = BoxShape(T::rrect, {100, 100, 300, 200});
    plate.SetOvalRad(40);
    ExpectOfAll(
        {plate}, fwCenterMarkToolID,
        [&] {
            // An oval of 40 means a corner radius of 20, so the corner's center is (280, 180). A
            // drag that ends near that corner marks it instead of the whole plate.
            Dragging({200, 100}, {290, 190});
        },
        with(plate, cross({280, 180}, 20, 20)));
    TGObject slot = BoxShape(T::rrect, {100, 180, 300, 220}); // rotated upright; narrower than its corners
    slot.SetOvalRad(80);
    slot.SetRotationAngle(DegToRad(90));
    // Turned, the slot is 40 wide and 200 high. The corner radius of 40 doesn't fit that width and
    // is held to 20, so the lower end has its center at (200, 280).
    for (const auto& [pointer, marks] :
         {std::pair(TGPoint(190, 200), cross({200, 200}, 20, 100)), {{190, 290}, cross({200, 280}, 20, 20)}})
        ExpectOfAll(
            {slot}, fwCenterMarkToolID,
            [&] {
                Dragging({180, 240}, pointer);
            },
            with(slot, marks));

    const TGObject line = LineShape({100, 200}, {200, 200});
    ExpectOfAll({line}, fwCenterMarkToolID,
                [&] {
                    // The mark goes to the middle of the line, 150, wherever the line is clicked.
                    Clicking({120, 200});
                },
                {line, LineShape({150, 200 - out}, {150, 200 + out})});
}

TEST_F(BracketsAndCenterMarks, ARoundRectangleShowsWhatAClickMarks)
{
    TGObject plate = BoxShape(T::rrect, {100, 100, 300, 200});
    plate.SetOvalRad(40);
    Given({plate});
    Choose(fwCenterMarkToolID);
    const auto seenAt = [this](TGPoint pointer, TGPoint mark) {
        Move(pointer);
        // Takes only the 10 by 10 pixels around the mark, so other changes on the screen don't
        // matter.
        return Seen().copy(QRect(At(mark).toPoint() - QPoint(5, 5), QSize(10, 10)));
    };
    // The pointer just hovers, first near a corner and then at the middle of the lower edge. Both
    // possible centers must look different, as the preview moves from one to the other.
    for (const TGPoint& mark : {TGPoint(200, 150), TGPoint(280, 180)})
        EXPECT_NE(seenAt({294, 194}, mark), seenAt({200, 200}, mark));
}

TEST_F(BracketsAndCenterMarks, CenterLinesCrossInADashAtEverySize)
{
    const TGPoint center(300, 200);
    const auto isInked = [this, center] {
        constexpr double kZoom = 20;
        Sheet sheet({20, 20});
        // Puts the center of the circle on pixel (10, 10), at 20 pixels per unit. The pixels
        // tested beside it are a tenth of a unit away, so a gap of the dash pattern at the
        // crossing would show as white.
        sheet.context.Concat(QTransform::fromScale(kZoom, kZoom).translate(0.5 - center.h, 0.5 - center.v));
        // NSDrawItem takes no context, so this one must be current while the lines are drawn.
        const StCurrentContext current(&sheet.context);
        for (const TGObject& object : Objects())
            if (object.ObjectType() == T::line)
                NSDrawItem(object);
        const auto isDark = [&sheet](int x, int y) { return qGray(sheet.image.pixel(x, y)) < 128; };
        return isDark(10, 10) && isDark(8, 10) && isDark(10, 8) && isDark(12, 10) && isDark(10, 12);
    };
    for (const TGToolID& tool : {centerLineToolID, fwCenterMarkToolID})
        for (const std::vector<double>& dashes :
             {std::vector<double>{15, 2.25, 3, 2.25}, {9, 3}, {27, 3, 4.5, 3, 4.5, 3}}) {
            Choose(tool);
            CurrentTool()->Attributes().SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, dashes)));
            // Growing by a tenth each time, the radius gives many line lengths that are no
            // multiple of the dash pattern.
            for (double radius = 4; radius < 80; radius *= 1.1) {
                db->Clear();
                Given({CircleShape(center, radius)});
                // As 0.6 and 0.8 squared add up to 1, the click is on the outline, away from where
                // the center lines cross it.
                Clicking(center + TGPoint(radius, 0) * 0.6 + TGPoint(0, radius) * 0.8).Run();
                EXPECT_GE(Objects().size(), 3);
                EXPECT_TRUE(isInked()) << "radius " << radius << ", first dash " << dashes[0];
            }
        }
}

TEST_F(BracketsAndCenterMarks, TheStripSaysWhyAClickGivesNoCenter)
{
    const TGObject slot =
        PolyShape({{100, 200}, {100, 200}, {100, 160}, {140, 120}, {200, 120}, {200, 120}}, T::bez);
    const std::tuple<TGObject, TGPoint, const char*> cases[] = {
        {CircleShape({300, 200}, 60), {300, 200}, "Click the outline"},
        {BoxShape(T::rect, {100, 100, 300, 200}), {180, 140}, "Click the outline"},
        {slot, {127.5, 145}, "This is a curve now, not a circle"},
    };
    for (const TGToolID& tool : {centerLineToolID, fwCenterMarkToolID})
        for (const auto& [shape, click, says] : cases) {
            db->Clear();
            Given({shape});
            // The first two clicks are inside their shapes and, with no fill, hit nothing that
            // could be marked.
            db->CurrentList()[0].SetFillPattern({});
            Choose(tool);
            Clicking(click).Run();
            EXPECT_EQ(Objects().size(), 1);
            EXPECT_EQ(window->toolSettingsController()->prompt().toStdString(), says);
        }
}

TEST_F(BracketsAndCenterMarks, ALineBecomesACenterLine)
{
    Given({LineShape({100, 200}, {200, 200})});
    Choose(fwCenterMarkToolID);
    // With both keys held the clicked line itself turns into a dashed one, so the number of
    // objects stays at one.
    player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_Shift);
    Clicking({150, 200});
    player->KeyUp(Qt::Key_Shift).KeyUp(Qt::Key_Alt).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Objects()[0].Dashed());
}

} // namespace
