// The commands that change and combine shapes, and the dialogs for their options.

#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/ObjsOnPath.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <numbers>

namespace {

using T = TGObjectType;
using Shapes = std::vector<TGObject>;

// Runs each command on a small scene built in the test, then checks the resulting shapes, the
// remark shown to the user and the way back through Undo. Selected prepares the scene and the
// selection on which PerformCommand then works. Commands with a modal dialog go through Answer,
// while option windows that stay open are found with WindowWith. Options are kept in
// TGUserDefaults, outside the drawing, so a test sets the ones it needs before the command that
// reads them. Positions and lengths are in drawing units, 72 to the inch.
struct Converting : Scenario
{
    // The attach option outlives the drawing, so it is put back here, which also happens when an
    // ASSERT ends a test early. The test of the remark on an attached group sets no option and
    // relies on the default.
    ~Converting() override { TGUserDefaults::ResetAttachConvOpt(); }

    void Selected(const Shapes& scene)
    {
        // Given adds to what the drawing already holds, so without this the shapes of the previous
        // round would be selected and converted too.
        db->Clear();
        Given(scene);
        db->SelectAll();
    }

    /// Performs a command that opens a dialog, in which `user` works.
    static void Answer(qint64 command, const std::function<void(BMDialogBase&)>& user)
    {
        // The timer is set before the command because PerformCommand returns only when the dialog
        // is closed. The dialog's own event loop fires the timer, so `user` must end with okAction
        // or cancelAction. Capturing by reference is fine, as this call is still waiting at that
        // time.
        QTimer::singleShot(0, [&] { user(OpenDialog<BMDialogBase>()); });
        ASSERT_TRUE(PerformCommand(command));
    }
    static QWidget& WindowWith(const QString& outlet)
    {
        // The window must already be open, because the result of the search is dereferenced
        // directly. The name of a child identifies it, so no title or class is needed.
        const QWidgetList windows = QApplication::topLevelWidgets();
        return **std::ranges::find_if(windows, [&](const QWidget* window) {
            return window->isVisible() && window->findChild<QWidget*>(outlet);
        });
    }
};

} // namespace

// Each row gives a selection that must leave the command disabled and a scene that it must change.
// The scene is locked first, so the command also has to pass the question about unlocking, and all
// of it must come back with a single Undo.
TEST_F(Converting, ACommandIsEnabledForWhatItChangesAndIsOneStepAlsoWhenThatIsLocked)
{
    const TGObject line = LineShape({0, 0}, {100, 0}), upright = LineShape({100, 0}, {100, 80});
    const TGObject crossing = LineShape({50, -20}, {50, 20}), circle = CircleShape({3, 3}, 40),
                   point(T::point);
    const TGObject polygon = PolyShape({{0, 0}, {100, 0}, {100, 100}});
    const TGObject smooth = PolyShape({{0, 0}, {100, 0}, {100, 100}}, T::smooth);
    TGObject group(T::grp);
    // The group holds one line, so ungrouping must leave a line as the frontmost object.
    group.GroupList().Append(nullptr, line);
    const struct
    {
        qint64 command;
        Shapes idle, scene;
        T kind; ///< of the frontmost result
    } cases[] = {
        {cmdConvertToLines, {line}, {circle}, T::line},
        {cmdConvertToPolygons, {line, polygon}, {circle}, T::poly},
        {cmdPolyToBez, {point}, {circle}, T::bez},
        {cmdSmooth, {smooth}, {polygon}, T::smooth},
        {cmdUnsmooth, {polygon}, {smooth}, T::poly},
        {cmdFitBezToPoly, {line}, {polygon}, T::bez},
        {cmdAttach, {line, circle}, {line, upright}, T::poly},
        {cmdFilletPoly, {line}, {polygon}, T::poly},
        {cmdTrimAllLines, {line, circle}, {line, crossing}, T::line},
        {cmdAlignLeft, {line}, {line, circle, upright}, T::line},
        {cmdAlignToGrid,
         {PolyShape({{1, 1}, {2, 2}, {3, 3}}, T::bez)},
         {LineShape({1, 2}, {101.3, 7})},
         T::line},
        {cmdFlipHorizontal, {}, {polygon}, T::poly},
        {cmdUngroup, {line, TGObject(T::user)}, {group}, T::line},
    };
    db->SetGridSnap(true);
    for (const auto& [command, idle, scene, kind] : cases) {
        SCOPED_TRACE(command);
        Selected(idle);
        EXPECT_FALSE(StateOfCommand(command).isEnabled);

        Selected(scene);
        // Locking comes before the undo place is read, so it is not part of the step that is
        // measured. The Undo below must therefore return to shapes that are still locked.
        db->LockSelected();
        const quint64 before = UndoPlace();
        // Stays in scope until the end of the round, so that the alert raised by the command finds
        // its answer.
        const AlertAnswers unlock({"Unlock and Proceed"});
        ASSERT_TRUE(PerformCommand(command));
        EXPECT_EQ(Objects().back().ObjectType(), kind);
        // Where the result has the same type as the shape before, the type proves nothing, so the
        // geometry must differ: a flipped polygon is still a polygon. Where the types differ, as
        // with a circle turned into lines, the first condition is false and the shapes are not
        // compared.
        EXPECT_FALSE(kind == scene.back().ObjectType() && SameShapes(Objects(), scene));
        Undo();
        EXPECT_EQ(UndoPlace(), before);
        EXPECT_TRUE(SameShapes(Objects(), scene));
        EXPECT_TRUE(Objects().back().Locked());
    }
}

// Two corners share a side of 100. A radius of 60 would need 60 + 60 = 120 of it, so only some
// corners can be rounded and the remark must say so. A radius of 20 needs 40 and fits everywhere.
TEST_F(Converting, ARadiusThatFitsOnlySomeCornersIsNamed)
{
    // The last point repeats the first to close the outline, and (50, 0) lies in the middle of a
    // straight side. It must not be reported as a corner that could not be rounded.
    const TGObject square = PolyShape({{0, 0}, {50, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}});
    for (const auto& [radius, fits] : {std::pair(60.0, false), {20.0, true}}) {
        TGUserDefaults::SetFilletRadius(radius);
        Selected({square});
        ASSERT_TRUE(PerformCommand(cmdFilletPoly));
        // Holds for both radii: even when the remark appears, the corners that do fit are rounded.
        EXPECT_FALSE(SameShapes(Objects(), {square}));
        EXPECT_EQ(ToolRemark().contains("radius does not fit"), !fits)
            << "a point on a straight side is no corner";
    }
}

TEST_F(Converting, LinesThatWereAttachedToARingHaveNoSharpCorner)
{
    TGUserDefaults::SetFilletRadius(10);
    // Large enough to make the coordinates unequal, since neighbouring doubles near 50 are about
    // 7e-15 apart, yet far too small to be a real gap. Both joints of the ring must be recognized
    // in spite of it.
    constexpr double kRounding = 1e-13;
    Selected({PolyShape({{0, 0}, {100, 0}, {100, 50}}),
              PolyShape({{100, 50 + kRounding}, {0, 50}, {0, kRounding}})});
    ASSERT_TRUE(PerformCommand(cmdAttach));
    // Four corners and the closing point. The six points given shrink to five because the two that
    // meet at (100, 50) become one.
    EXPECT_EQ(Objects()[0].PolygonRef().size(), 5);
    ASSERT_TRUE(PerformCommand(cmdFilletPoly));
    // The ring measures 300. Each rounded corner takes 2 * 10 off the sides and adds a quarter
    // circle, so four give 300 - 80 + 20π, about 282.8. If the corner at the closing point stayed
    // sharp, the length would be about 287.1, well outside the tolerance.
    EXPECT_NEAR(TotalLength(Objects()), 300 - 80 + 20 * std::numbers::pi, 0.5);
}

TEST_F(Converting, WhoCutsLinesThatStaySelectedIsToldSo)
{
    const TGObject line = LineShape({0, 0}, {100, 0});
    // The second pair is parallel and 9 apart. The command succeeds there as well, so its return
    // value does not tell whether anything was cut; the remark does.
    for (const auto& [other, isCut] :
         {std::pair(LineShape({50, -20}, {50, 20}), true), {LineShape({0, 9}, {100, 9}), false}}) {
        Selected({line, other});
        ASSERT_TRUE(PerformCommand(cmdTrimAllLines));
        EXPECT_EQ(ToolRemark().startsWith("The lines were cut where they cross"), isCut);
    }
}

TEST_F(Converting, TheCornersOfARegionAreRoundedRoundItsHolesToo)
{
    TGPolygonRef region;
    // Combining the outer square with the inner one makes a region with a hole, whose points are
    // then handed on as one polygon.
    for (const TGRect& outline : {TGRect(0, 0, 100, 100), TGRect(30, 30, 70, 70)})
        CombinePolys(region, TGPolygonRef(outline));
    TGUserDefaults::SetFilletRadius(10);
    Selected({PolyShape(region.Points())});
    ASSERT_TRUE(PerformCommand(cmdFilletPoly));
    const TGObject rounded = Objects()[0];
    // One outline for the outside and one for the hole, so rounding has neither lost the hole nor
    // merged it with the border.
    EXPECT_EQ(OutlinesWithoutCuts(rounded.PolygonRef()).size(), 2u);
    // Four rounded corners take about 86 from the square and about 86 from the hole, so the area
    // stays at 8400. If the hole were left sharp, it would be about 8314.
    EXPECT_NEAR(ObjectArea(&rounded), 100 * 100 - 40 * 40, 1) << "as much is lost outside as is won inside";
    // Eight corners each lose 2 * 10 of straight side, 160 in all, and gain a quarter circle of
    // radius 10, together two full circles or 40π.
    EXPECT_NEAR(ObjectPerimeter(&rounded), 400 + 160 - 16 * 10 + 40 * std::numbers::pi, 1);
}

TEST_F(Converting, WhatIsNotAttachedIsNotConvertedEither)
{
    TGUserDefaults::SetAttachConvOpt(kAttachAsPolygons);
    // The arc reaches no further than 50 from the origin and the line begins at 200, so no ends
    // meet.
    Selected({ArcShape({}, 50, 0, 90), LineShape({200, 0}, {300, 0})});
    const quint64 before = UndoPlace();
    // The return value is left unchecked; what counts is that the arc is still an arc and that no
    // undo step was added.
    PerformCommand(cmdAttach);
    EXPECT_EQ(Objects()[0].ObjectType(), T::arc);
    EXPECT_EQ(UndoPlace(), before);

    // Closed shapes in the selection don't change.
    for (const AttachConversion kind : {kAttachAsPolygons, kAttachAsBeziers}) {
        TGUserDefaults::SetAttachConvOpt(kind);
        Selected({CircleShape({50, 50}, 9), LineShape({0, 0}, {100, 0}), LineShape({100, 0}, {100, 80})});
        ASSERT_TRUE(PerformCommand(cmdAttach));
        // The circle and the one curve made from the two lines. The circle keeps its place at the
        // back, its type and its selection.
        EXPECT_EQ(Objects().size(), 2u);
        EXPECT_EQ(Objects()[0].ObjectType(), T::oval);
        EXPECT_TRUE(Objects()[0].Selected());
    }
}

// Attaching an arc and lines as they are makes a group. With another option set, the same command
// must later turn that group into a single polygon or Bezier curve.
TEST_F(Converting, WhatWasAttachedAsItIsBecomesOneCurveAfterAll)
{
    for (const auto& [option, kind] :
         {std::pair(kAttachAsPolygons, T::poly), std::pair(kAttachAsBeziers, T::bez)}) {
        TGUserDefaults::SetAttachConvOpt(kAttachAsTheyAre);
        Selected({ArcShape({}, 50, 0, 90), LineShape({50, 0}, {100, 0}), LineShape({100, 0}, {100, 80})});
        ASSERT_TRUE(PerformCommand(cmdAttach));
        EXPECT_EQ(Objects()[0].ObjectType(), T::grp);
        EXPECT_TRUE(ToolRemark().contains("Attach Options"));
        // With the option unchanged there is nothing more to do to the group, so the command is
        // disabled until the option changes below.
        EXPECT_FALSE(StateOfCommand(cmdAttach).isEnabled);
        const double left = Objects()[0].Bounds().left;
        // Grips the upright line in its middle. The left edge belongs to the arc, so its moving by
        // 30 shows that the pieces move together.
        Drag({100, 40}, {130, 40});
        EXPECT_NEAR(Objects()[0].Bounds().left, left + 30, 1e-6);
        // Takes back the drag alone; the group must remain for the second attach.
        Undo();
        TGUserDefaults::SetAttachConvOpt(option);
        ASSERT_TRUE(PerformCommand(cmdAttach));
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_EQ(Objects()[0].ObjectType(), kind);
        EXPECT_TRUE(Objects()[0].Selected());
        Undo();
        EXPECT_EQ(Objects()[0].ObjectType(), T::grp);
    }
}

// An open spline joins a line by the ends of its curve, whereas a closed one has no ends and must
// be left as it is.
TEST_F(Converting, ASplineIsAttachedByItsCurve)
{
    TGObject spline, ring;
    ConvertPolyToSpline({}, PolyShape({{100, 0}, {150, 60}, {200, 0}}), spline);
    TGObject triangle = PolyShape({{300, 0}, {350, 60}, {400, 0}});
    triangle.SetClosed(true);
    ConvertPolyToSpline({}, triangle, ring);
    const Shapes scene{ring, LineShape({0, 0}, {100, 0}), spline};
    for (const auto& [option, kind] :
         {std::pair(kAttachAsPolygons, T::poly), std::pair(kAttachAsBeziers, T::bez)}) {
        TGUserDefaults::SetAttachConvOpt(option);
        // With the ring and the line alone, no two open shapes are left to attach.
        Selected({scene[0], scene[1]});
        EXPECT_FALSE(StateOfCommand(cmdAttach).isEnabled);

        Selected(scene);
        ASSERT_TRUE(PerformCommand(cmdAttach));
        ASSERT_EQ(Objects().size(), 2u);
        // The ring is still a spline at the back, and the new curve lies in front of it.
        EXPECT_EQ(Objects()[0].ObjectType(), T::xtnlGrp);
        EXPECT_EQ(Objects()[1].ObjectType(), kind);
        const TGPolygonRef outline = BuildObjectPoly(&Objects()[1], 0.1);
        // The line runs from 0 to 100 and the spline from 100 to 200, so the joined curve must
        // begin and end exactly at their outer ends.
        EXPECT_EQ(outline.front(), TGPoint(0, 0));
        EXPECT_EQ(outline.back(), TGPoint(200, 0));
        Undo();
        EXPECT_TRUE(SameShapes(Objects(), scene));
    }
}

TEST_F(Converting, ARemarkOnAnAttachedGroupEndsWithTheNextCommand)
{
    Selected({ArcShape({}, 50, 0, 90), LineShape({50, 0}, {300, 0})});
    ASSERT_TRUE(PerformCommand(cmdAttach));
    EXPECT_TRUE(RemarkOfLastPress().startsWith("The result is a group."));
    ASSERT_TRUE(PerformCommand(cmdSelectAll));
    EXPECT_EQ(RemarkOfLastPress(), QString());

    // The group stays selected while two lines become a polygon. The remark about the group must not return.
    Given({LineShape({0, 200}, {100, 200}), LineShape({100, 200}, {100, 300})});
    db->SelectAll();
    ASSERT_TRUE(PerformCommand(cmdAttach));
    // Given was called without clearing, so the group is still there beside the new polygon.
    EXPECT_EQ(Objects().size(), 2u);
    EXPECT_EQ(RemarkOfLastPress(), QString());
}

TEST_F(Converting, FlippingTextsSaysHowTheirLettersAreMirrored)
{
    TGObject text;
    CreateTextObject(u"7"_qs, 24, false, false, 0, {100, 100}, text);
    // The line is the counterexample: flipping it must not bring up the remark about text.
    for (const auto& [object, says] : {std::pair(text, true), {LineShape({0, 0}, {100, 0}), false}}) {
        Selected({object});
        ASSERT_TRUE(PerformCommand(cmdFlipHorizontal));
        EXPECT_EQ(RemarkOfLastPress().startsWith("Text stays readable"), says);
    }
}

TEST_F(Converting, ObjectsArePlacedOnThePathAsTheDialogSays)
{
    Selected({CircleShape({200, 200}, 100)});
    Answer(cmdObjOnPath, [](BMDialogBase& dialog) {
        Enter(dialog, "mPlacementDistributeNumEdit", "3");
        dialog.cancelAction();
    });
    // Cancel must neither place anything nor store the 3 that was typed, so the number is still
    // 10.
    EXPECT_EQ(Objects().size(), 1u);
    EXPECT_EQ(GetObjsOnPathDefaults(PathToolType::onPath).number, 10);

    Answer(cmdObjOnPath, [](BMDialogBase& dialog) {
        EXPECT_FALSE(dialog.findChild<QWidget*>("mPlacementSpacingEdit")->isEnabled());
        Enter(dialog, "mPlacementDistributeNumEdit", "6");
        Push(dialog, "mOffetsRadio1");
        dialog.okAction();
    });
    const TGObjectList points = Objects().at(1).GroupList();
    EXPECT_EQ(points.size(), 6u);
    // The path is a circle of radius 100 about (200, 200). With the offset chosen, a placed point
    // lies outside it by the stored offset.
    EXPECT_NEAR(LineLength(points[1].DataPoint(), {200, 200}), 100 + TGUserDefaults::ObjOnPathOffset(), 1e-9);
    Undo();
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(Converting, OptionWindowsStoreAtOnceWhatLiesWithinTheirLimits)
{
    // The getters are passed as functions, so the stored value is read afresh after each entry.
    const std::tuple<qint64, QString, double (*)(), double> windows[] = {
        {cmdSelectAdjoiningOptions, "selectAdjoiningDistanceField", TGUserDefaults::SelectAdjoinTol, 0},
        {cmdAttachOptions, "bridgeDistanceField", TGUserDefaults::AttachDist, 0},
        {cmdConvertToOptions, "conversionAccuracyField", TGUserDefaults::PolyError, 0.1},
    };
    for (const auto& [command, outlet, stored, least] : windows) {
        // These windows do not block: the command returns while the window is open, so it can be
        // filled in directly without Answer.
        ASSERT_TRUE(PerformCommand(command));
        QWidget& options = WindowWith(outlet);
        Enter(options, outlet, "150");
        // 150 is above the upper limit of 100 and is stored as 100 without any OK. Likewise -3
        // becomes the least value of the row.
        EXPECT_EQ(stored(), 100);
        Enter(options, outlet, "-3");
        EXPECT_EQ(stored(), least);
        options.close();
    }
}

TEST_F(Converting, SnapDialogsStoreOnlyOnOK)
{
    const TGPoint before = TGUserDefaults::OffsetSnap();
    Answer(cmdSnapOffsetOptions, [](BMDialogBase& dialog) {
        Enter(dialog, "mOffsetSnapAmtY", "0");
        dialog.okAction();
    });
    // The field for X was not touched, so the horizontal offset must survive the OK.
    EXPECT_EQ(TGUserDefaults::OffsetSnap(), TGPoint(before.h, 0));
    // From here on, positive vertical entries point up while the stored v still grows downwards,
    // so 1" is stored as -72.
    db->SetVerticalAxisFlipped(true);
    Answer(cmdSnapOffsetOptions, [](BMDialogBase& dialog) {
        Enter(dialog, "mOffsetSnapAmtY", "1\"");
        dialog.okAction();
    });
    EXPECT_EQ(TGUserDefaults::OffsetSnap(), TGPoint(before.h, -72)) << "upwards";
    // At a scale of 50, the typed 200" become 4" on paper, or 288 units, and -100" become 2"
    // downwards, or +144. The zero point moved to (30, 40) must not enter into it, because an
    // offset is a length and not a position.
    db->SetDefaultDrawingScale(50);
    db->GetRuler()->SetZeroPt({30, 40});
    Answer(cmdSnapOffsetOptions, [](BMDialogBase& dialog) {
        Enter(dialog, "mOffsetSnapAmtX", "200\"");
        Enter(dialog, "mOffsetSnapAmtY", "-100\"");
        dialog.okAction();
    });
    EXPECT_EQ(TGUserDefaults::OffsetSnap(), TGPoint(4 * 72, 2 * 72)) << "real lengths, from any origin";
    Answer(cmdSnapPrecentOptions, [](BMDialogBase& dialog) {
        Enter(dialog, "mPercentSnapAmt", "200");
        dialog.okAction();
    });
    // 200 is above the limit and is stored as 150.
    EXPECT_EQ(TGUserDefaults::SnapPercentAmount(), 150);
    const double distance = TGUserDefaults::SnapDistanceAmount();
    Answer(cmdSnapDistanceOptions, [](BMDialogBase& dialog) {
        Enter(dialog, "mDistanceSnapAmt", "5");
        dialog.cancelAction();
    });
    EXPECT_EQ(TGUserDefaults::SnapDistanceAmount(), distance);
}
