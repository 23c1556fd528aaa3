/*
 * Plays the part of a user who draws walls and dimensions with clicks, drags, keys and typed
 * values, then compares the objects, the prompt strip and the undo steps with worked-out
 * coordinates. Two fixtures on top of Scenario choose or help to read the tools, and the tests are
 * written as sequences of input, where a pending entry carries over from one call to the next
 * until a click, Return or Escape ends it. Loops reuse one document, so a round has to clear or
 * undo its work before the next begins. User defaults are set through static calls and tool
 * attributes on the current tool, which is why tests that alter them put them back.
 */
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Window/TGCanvasScrollView.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"
#include "scenarios/Scenario.h"

#include <QEventLoop>
#include <QLabel>
#include <QTimer>

#include <gmock/gmock.h>

namespace {

using T = TGObjectType;
using testing::ElementsAre;

// Starts with the wall tool chosen, drawing separate lines. Besides its sides, such a wall leaves
// a point object at each corner of its centre line, so tests count points to learn how many
// corners were accepted.
class WallTool : public Scenario
{
protected:
    WallTool()
    {
        // Unequal offsets reveal swapped sides. As v grows downward, a wall drawn to the right
        // along v = 100 has its left side at 90 and its right side at 105, the numbers found in
        // most expectations below. GoogleTest builds a new fixture for each test, so these
        // settings are made again every time.
        db->ToolSettings().SetLeftOffset(10);
        db->ToolSettings().SetRightOffset(5);
        TGUserDefaults::SetParLineOption(true);
        Choose(parallelLineToolID);
    }

    std::vector<TGObject> OfKind(T kind)
    {
        // Erases from a copy, which leaves the drawing untouched and the remaining objects in
        // their order.
        std::vector<TGObject> objects = Objects();
        std::erase_if(objects, [kind](const TGObject& object) { return object.ObjectType() != kind; });
        return objects;
    }

    /// Leaves the pointer where it is, long enough for a remark about that place.
    static void Rest()
    {
        // The nested event loop keeps timers and paint events running for 300 ms. A plain sleep
        // would block them, and a remark that waits for a timer could not appear.
        QEventLoop rest;
        QTimer::singleShot(300, &rest, &QEventLoop::quit);
        rest.exec();
    }

    // Turns each path into one line for each pair of neighbouring points. A closed outline must
    // repeat its first point: five points give the four sides of a box. A path with fewer than two
    // points gives none.
    static std::vector<TGObject> Sides(const std::vector<std::vector<TGPoint>>& paths)
    {
        std::vector<TGObject> lines;
        for (const auto& path : paths)
            for (size_t end = 1; end < path.size(); ++end)
                lines.push_back(LineShape(path[end - 1], path[end]));
        return lines;
    }
};

TEST_F(WallTool, AWallEndsAtItsLastPointAlsoWhenThePointerIsBesideIt)
{
    Click({100, 100});
    // The pointer is 8 below the level of the start, yet the wall stays level: its sides lie at 90
    // and 105 all the way to h = 300. The two points show that the double click added one corner,
    // not two.
    DoubleClick({300, 108});
    EXPECT_TRUE(
        SameShapes(OfKind(T::line), Sides({{{100, 90}, {300, 90}, {300, 105}, {100, 105}, {100, 90}}})));
    EXPECT_EQ(OfKind(T::point).size(), 2u);
}

TEST_F(WallTool, NoStarMarksACornerThatTheClickWillNotTake)
{
    const TGPoint corner(300, 140);
    Given({LineShape(corner, {340, 300})});
    const auto* const strip = window->findChild<QLabel*>("toolPrompt");
    // Two to the right and one below the corner is near enough to snap to it. Before the first
    // click nothing restricts the direction, so the star appears.
    Move(corner + TGPoint(2, 1));
    EXPECT_TRUE(IsStarred(corner));
    Click({100, 100});
    // From (100, 100) this corner lies 200 across and 40 down, a direction that the pending wall
    // doesn't take without Shift. The star would promise a point that a click would miss.
    Move(corner + TGPoint(2, 1));
    EXPECT_FALSE(IsStarred(corner));
    EXPECT_FALSE(strip->text().endsWith("hold Shift to reach it")) << "the pointer may only be passing";
    Rest();
    EXPECT_TRUE(strip->text().endsWith("hold Shift to reach it"));
    Hold(Qt::Key_Shift);
    EXPECT_TRUE(IsStarred(corner));
    EXPECT_FALSE(strip->text().endsWith("hold Shift to reach it"));
    LetGo(Qt::Key_Shift);
    // Escape drops the pending wall and with it the restriction, so the same corner is starred
    // again without Shift.
    Key(Qt::Key_Escape);
    Move(corner + TGPoint(1, 1));
    EXPECT_TRUE(IsStarred(corner));
}

TEST_F(WallTool, BackspaceTakesTheLastCornerBack)
{
    Given({LineShape({300, 250}, {340, 300})});
    Clicks({{100, 100}, {300, 100}, {300, 250}});
    Key(Qt::Key_Backspace);
    Rest();
    EXPECT_FALSE(ToolRemark().endsWith("hold Shift to reach it")) << "no click was refused";
    // The first of these clicks must count as a new corner although it repeats the place of the
    // removed one. If the tool still remembered that place, the wall would end here with two
    // points instead of three.
    Clicks({{300, 250}, {300, 250}}); // places the removed corner again, and finishes there
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(OfKind(T::point).size(), 3u);

    // With a single corner placed, Backspace has nothing left to continue from and ends the entry.
    // The three points of the finished wall must survive.
    Click({400, 100});
    Key(Qt::Key_Backspace);
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(OfKind(T::point).size(), 3u) << "and nothing that is drawn";
}

TEST_F(WallTool, ASecondClickBesideTheLastCornerEndsAWallThere)
{
    db->SetGridSnap(true);
    // The offsets reach up to 4 from the corner, with grid snap switched on. Three points mean
    // that the fourth click ended the wall without adding a corner of its own.
    for (const TGPoint& beside : {TGPoint(), {1, 0}, {-3, 2}, {0, 4}}) {
        db->Clear();
        Clicks({{100, 100}, {300, 100}, {300, 250}, TGPoint(300, 250) + beside});
        EXPECT_FALSE(InEntry());
        EXPECT_EQ(OfKind(T::point).size(), 3u);
        Key(Qt::Key_Escape);
    }
    // A guide line attracts the pointer along its whole length.
    db->GuideLineList().Append(db, LineShape({100, 250}, {500, 250}, T::guideLine));
    db->SetGuidelinesVisible(true);
    // The last click lies on the guide line, 4 beside the corner, so it could snap to its own
    // place there. It must still count as a repeat of (300, 250).
    Clicks({{100, 100}, {300, 100}, {300, 250}, {304, 250}});
    EXPECT_FALSE(InEntry());
    // The view may move between the two clicks.
    db->Clear();
    Clicks({{100, 100}, {300, 100}, {300, 250}});
    window->drawingScrollView()->scrollBy({0, 40});
    Click({301, 250});
    EXPECT_FALSE(InEntry());
    // The corners of an object can lie as close together, and are then meant.
    db->Clear();
    Given({PolyShape({{100, 100}, {300, 100}, {300, 104}, {400, 104}})});
    // The third click is 4 below the second, no farther than the offsets accepted above as a
    // repeat. Here it hits a corner of the polygon, so it adds a point and the entry goes on.
    Clicks({{100, 100}, {300, 100}, {300, 104}});
    EXPECT_TRUE(InEntry());
}

TEST_F(WallTool, ACornerThatIsRemovedOrUndoneStaysSoUntilThePointerMoves)
{
    // Covers both ways to remove the corner, each with and without a later move. Return takes the
    // pointer's place as the last corner: after the move to (300, 240) that gives three points.
    // Without a move the pointer still rests on the removed corner, which must not come back, so
    // two remain.
    for (const std::vector<Qt::Key>& remove : {std::vector{Qt::Key_Backspace}, {Qt::Key_Control, Qt::Key_Z}})
        for (const bool moves : {false, true}) {
            db->Clear();
            Clicks({{100, 100}, {300, 100}, {300, 250}});
            Keys(remove);
            if (moves)
                Move({300, 240});
            Key(Qt::Key_Return);
            EXPECT_EQ(OfKind(T::point).size(), moves ? 3u : 2u);
        }
}

TEST_F(WallTool, ARoomIsClosedByAClickNearItsStartAndHasNoCaps)
{
    // The path runs clockwise on the screen, so its left side is the outer one. Offset by 10, the
    // outer ring spans 90 to 310 and 90 to 260; offset by 5, the inner one spans 105 to 295 and
    // 105 to 245. Lines joining the rings would be caps and fail the comparison. The last click, 1
    // off the start in both directions, adds no fifth point.
    Clicks({{100, 100}, {300, 100}, {300, 250}, {100, 250}, {101, 101}});
    EXPECT_FALSE(InEntry());
    EXPECT_TRUE(
        SameShapes(OfKind(T::line), Sides({{{90, 90}, {310, 90}, {310, 260}, {90, 260}, {90, 90}},
                                           {{105, 105}, {295, 105}, {295, 245}, {105, 245}, {105, 105}}})));
    EXPECT_EQ(OfKind(T::point).size(), 4u);
}

TEST_F(WallTool, AWallThatBeginsOnALineOpensItInTheSameStep)
{
    const TGObject face = LineShape({100, 50}, {100, 300});
    Given({face});
    // The wall's sides leave the face at v = 110 and 125. The face is therefore split into 50 to
    // 110 and 125 to 300, and the gap takes the place of a cap at the start.
    Click({100, 120});
    Move({250, 120});
    Key(Qt::Key_Return);
    EXPECT_TRUE(SameShapes(OfKind(T::line),
                           Sides({{{100, 50}, {100, 110}, {250, 110}, {250, 125}, {100, 125}, {100, 300}}})));
    // A single undo must remove the wall and also mend the face. Were these two steps, the face
    // would come back in pieces or the wall would remain.
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), {face}));
}

TEST_F(WallTool, AWallOpensTheLineFromWhichTheGridHasMovedItsStart)
{
    TGUnitRecord units = db->DefaultUnits();
    // On a grid of 18, v = 126 is a grid line (7 × 18) but h = 99 lies halfway between 90 and 108.
    // A click on a face at 99 thus starts the wall at 108, and the tool has to find the face that
    // was really clicked.
    units.SetGridSize({18, 18});
    units.SetGridSnap(true);
    db->SetDefaultUnits(units);
    const auto wallOn = [&](const TGObject& face) {
        db->Clear();
        Given({face});
        Click({99, 126});
        Move({252, 126});
        Key(Qt::Key_Return);
        return OfKind(T::line);
    };
    db->SetGuidelinesVisible(true);
    db->GuideLineList().Append(db, LineShape({50, 126}, {300, 126}, T::guideLine));
    // The guide line runs along v = 126, so the start may be found by way of the guide or of the
    // grid alone. Both must lead back to the face at 99, where the sides then begin instead of at
    // 108.
    for (const bool snapsToGuide : {true, false}) {
        db->SetObjectSnap(snapsToGuide);
        EXPECT_TRUE(SameShapes(wallOn(LineShape({99, 50}, {99, 300})),
                               Sides({{{99, 50}, {99, 116}, {252, 116}, {252, 131}, {99, 131}, {99, 300}}})));
    }
    // This face ends at 130, but the lower side of the wall would meet it at 131. It can't be
    // opened there, so it stays whole and the wall keeps its start at 108, closed by a cap.
    const TGObject tooShort = LineShape({99, 50}, {99, 130});
    std::vector<TGObject> closed = Sides({{{108, 116}, {252, 116}, {252, 131}, {108, 131}, {108, 116}}});
    closed.push_back(tooShort);
    EXPECT_TRUE(SameShapes(wallOn(tooShort), closed));

    // An intersection of guide lines is meant, even if it is on the grid, too.
    db->Clear();
    db->SetObjectSnap(true);
    const TGObject face = LineShape({103, 50}, {103, 300});
    Given({face});
    for (const TGLine& axis : {TGLine({50, 126}, {300, 126}), TGLine({108, 50}, {108, 300})})
        db->GuideLineList().Append(db, LineShape(axis.p1, axis.p2, T::guideLine));
    window->showView({0, 0}, 0.5);
    // The click is 2 from the intersection at (108, 126) and 3 from the face at 103. The
    // intersection wins, so the wall has no claim to the face.
    Click({106, 126});
    Move({252, 126});
    Key(Qt::Key_Return);
    // The face was given first and is therefore the first object. Had it been opened, it would be
    // shorter than before or replaced by two pieces.
    EXPECT_TRUE(SameShape(Objects().front(), face));
}

TEST_F(WallTool, InsideAThinWallItOpensTheFaceThatItMeets)
{
    // The faces lie 3 to either side of the axis at 100, where the new wall begins, and the
    // furniture 7 to either side. Furniture must stay whole even where the new wall runs across
    // it.
    const TGObject left = LineShape({97, 50}, {97, 300}), right = LineShape({103, 50}, {103, 300});
    const std::vector<TGObject> furniture{LineShape({93, 50}, {93, 300}), LineShape({107, 50}, {107, 300})};
    for (const TGLine& axis : {TGLine({50, 120}, {300, 120}), TGLine({100, 50}, {100, 300})})
        db->GuideLineList().Append(db, LineShape(axis.p1, axis.p2, T::guideLine));
    db->SetGuidelinesVisible(true);
    // The direction decides which face opens: towards 250 it is the one at 103, towards 30 the one
    // at 97. Giving the faces in both orders shows that their place in the list doesn't matter,
    // and switching snaps off shows that the start need not be exactly on the axis.
    for (const bool snaps : {true, false})
        for (const double end : {250, 30})
            for (const std::vector<TGObject>& faces : {std::vector{left, right}, {right, left}}) {
                db->Clear();
                db->SetObjectSnap(snaps);
                Given(faces);
                Given(furniture);
                Click({101, 120});
                Move({end, 120});
                Key(Qt::Key_Return);
                const std::vector<TGObject> lines = OfKind(T::line);
                const auto isWhole = [&](const TGObject& face) {
                    return std::ranges::any_of(lines,
                                               [&](const auto& line) { return SameShape(line, face); });
                };
                EXPECT_EQ(isWhole(left), end > 100);
                EXPECT_EQ(isWhole(right), end < 100);
                EXPECT_TRUE(std::ranges::all_of(furniture, isWhole));
            }
}

TEST_F(WallTool, OfAThinWallItOpensTheFaceThatItBeginsOn)
{
    // The two faces are 4 apart, and the view at half scale brings them closer still on the
    // screen. The click is exactly on the face at 100, and the wall leads away from the other one,
    // which must stay whole in either order.
    const TGObject near = LineShape({100, 50}, {100, 300}), far = LineShape({96, 50}, {96, 300});
    window->showView({0, 0}, 0.5);
    for (const std::vector<TGObject>& faces : {std::vector{near, far}, {far, near}}) {
        db->Clear();
        Given(faces);
        Click({100, 120});
        Move({250, 120});
        Key(Qt::Key_Return);
        std::vector<TGObject> lines =
            Sides({{{100, 50}, {100, 110}, {250, 110}, {250, 125}, {100, 125}, {100, 300}}});
        lines.push_back(far);
        EXPECT_TRUE(SameShapes(OfKind(T::line), lines));
    }
}

TEST_F(WallTool, AWallThatBeginsOnAGuideLineLeavesItWholeAndIsClosed)
{
    const TGObject guide = LineShape({100, 50}, {100, 300}, T::guideLine);
    db->GuideLineList().Append(db, guide);
    db->SetGuidelinesVisible(true);
    // Even with trimming to guides switched on, the guide line must not be cut. As nothing is
    // opened, the outline has a fourth side at h = 100, unlike that of a wall that begins on a
    // line.
    TGUserDefaults::SetTrimToGuide(true);
    Click({100, 120});
    Move({250, 120});
    Key(Qt::Key_Return);
    // Reset before the checks, so the default is back however they turn out.
    TGUserDefaults::ResetTrimToGuide();
    EXPECT_TRUE(
        SameShapes(OfKind(T::line), Sides({{{100, 110}, {250, 110}, {250, 125}, {100, 125}, {100, 110}}})));
    EXPECT_TRUE(SameShapes(LiveObjects(db->GuideLineList()), {guide}));
}

TEST_F(WallTool, AWallThatEndsOnALineLeavesThatWhole)
{
    const TGObject face = LineShape({300, 100}, {300, 300});
    Given({face});
    Click({100, 100});
    Move({300, 100});
    Seen(); // paints the snap indicator, which also picks objects
    Click({300, 100});
    Key(Qt::Key_Return);
    std::vector<TGObject> lines = Sides({{{100, 90}, {300, 90}, {300, 105}, {100, 105}, {100, 90}}});
    // The face is expected whole next to a complete outline, whose cap at h = 300 lies on top of
    // it. Only the start of a wall opens a line.
    lines.insert(lines.begin(), face);
    EXPECT_TRUE(SameShapes(OfKind(T::line), lines));
}

TEST_F(WallTool, TheStripNamesWhatClosesWithoutASeam)
{
    const auto* const strip = window->findChild<QLabel*>("toolPrompt");
    // Without this option the wall becomes one polygon, and closing it at its start leaves a seam.
    // The strip has to say so while the pointer is over the start, and return to its former tip
    // once it has left.
    TGUserDefaults::SetParLineOption(false);
    Clicks({{100, 100}, {300, 100}, {300, 250}});
    const QString tip = strip->text();
    Move({100, 100});
    EXPECT_EQ(strip->text(), "The polygon will have a seam here. To avoid it, choose Lines");
    Move({150, 200});
    EXPECT_EQ(strip->text(), tip);
    Key(Qt::Key_Escape);
    TGUserDefaults::SetParLineOption(true);
}

TEST_F(WallTool, AThicknessWithoutANumberKeepsTheKeyboard)
{
    auto* const right = window->findChild<TGUnitTextField*>("mRightOffset");
    ASSERT_TRUE(right);
    right->setFocus(Qt::TabFocusReason);
    Type("foo");
    // Text that is no length leaves the focus in the field and the thickness at 5, so the user can
    // go on typing. A valid value hands the keyboard back to the canvas.
    Key(Qt::Key_Return);
    EXPECT_TRUE(right->hasFocus());
    EXPECT_EQ(db->ToolSettings().RightOffset(), 5);
    Type("6cm");
    Key(Qt::Key_Return);
    EXPECT_TRUE(canvas->hasFocus());
    // Offsets are stored in points, 72 to the inch: 6 cm is 6 × 72 / 2.54, or about 170.08.
    EXPECT_NEAR(db->ToolSettings().RightOffset(), 6 * 72 / 2.54, 1e-6);
}

TEST_F(WallTool, ATypedAngleRisesThoughThePointerIsHeldLevel)
{
    Click({100, 200});
    Move({300, 195});
    // The first Tab leads to the length and the second to the angle. The pointer is 5 above the
    // start over a distance of 200, which the tool treats as level, so it gives no slope that the
    // sign of the typed angle could follow.
    for (const char* value : {"100", "30"}) {
        Key(Qt::Key_Tab);
        Type(value);
    }
    Key(Qt::Key_Return);
    const std::vector<TGObject> centres = OfKind(T::point);
    ASSERT_EQ(centres.size(), 2u);
    // A positive typed angle rises on the screen. As v grows downward, the direction from the
    // first centre to the second is then -30.
    EXPECT_NEAR(RadToDeg((centres[1].DataPoint() - centres[0].DataPoint()).Angle()), -30, 1e-9);
}

TEST_F(WallTool, TheOtherFieldsFollowATypedLength)
{
    Click({100, 200});
    Move({300, 195});
    Key(Qt::Key_Tab);
    Type("1\"");
    Key(Qt::Key_Tab);
    Key(Qt::Key_Tab);
    const auto& deltaX = dynamic_cast<TGUnitTextField&>(*QApplication::focusWidget());
    // One inch is 72 points, and a level wall has all of it as its horizontal part. If the field
    // followed the raw pointer direction, 5 up over 200 across, it would show about 71.98 and miss
    // the tolerance.
    EXPECT_NEAR(deltaX.unitValue(), 72, 1e-9);
    Choose(selectionToolID);
}

TEST_F(WallTool, AsAPolygonItIsOneOutline)
{
    TGUserDefaults::SetParLineOption(false);
    Clicks({{100, 100}, {300, 100}});
    Key(Qt::Key_Return);
    // The comparison covers all objects, not just lines, so it also shows that a polygon wall
    // leaves no points for its corners.
    EXPECT_TRUE(SameShapes(Objects(), {BoxShape(T::rect, {100, 90, 300, 105})}));
}

TEST_F(WallTool, AFilledWallWithoutAPenShowsItsSidesWhileItIsDrawn)
{
    const TGToolAttr before = CurrentTool()->ToolAttributes();
    CurrentTool()->SetFillPattern(kBlackPat());
    CurrentTool()->SetPenPattern(kNonePat());
    Click({100, 100});
    Move({300, 100});
    const QImage seen = Seen();
    for (const double side : {90, 105}) {
        int darkest = 255;
        // Looks one pixel above and below as well, because rounding to whole pixels can shift the
        // side by a row. qGray runs from 0 for black to 255 for white, so a value under 128 is a
        // dark mark.
        for (const int row : {-1, 0, 1})
            darkest = std::min(darkest, qGray(seen.pixel(At({200, side}).toPoint() + QPoint(0, row))));
        EXPECT_LT(darkest, 128) << side;
    }
    Key(Qt::Key_Return);
    // The visible sides belong to the preview. The finished lines keep the chosen empty pen.
    for (const TGObject& line : OfKind(T::line))
        EXPECT_EQ(line.PenPattern(), kNonePat());
    CurrentTool()->SetToolAttributes(before);
}

// Works on the objects that the dimension tools leave behind. Objects given to a test come first
// in the list, so the index of a dimension depends on how many there are.
class DimensionTools : public Scenario
{
protected:
    // Gives one entry per object, in the order of the list, so a circle or line counts with an
    // empty string. Markers written as ^ are removed from dimension texts to leave the plain
    // number.
    QStringList Texts()
    {
        QStringList texts;
        for (const TGObject& object : Objects())
            texts << (object.ObjectType() == T::kAdvText ? object.TextData()->GetText()
                                                         : TextOf(object).remove('^'));
        return texts;
    }
    // The object must be a group that holds a measuring part, and the index must be in range, as
    // the operator doesn't check it. Tests therefore assert the number of objects first where it
    // may be wrong.
    TGLine MeasuringLine(size_t index) { return Objects()[index].GroupList()[kMeasuringPart].Line(); }
};

TEST_F(DimensionTools, TheStripTellsTheScaleWhereLayersDiffer)
{
    const auto* const strip = window->findChild<QLabel*>("toolPrompt");
    // The order matters: adding a layer makes the new one current, so the first has to be fetched
    // before. The objects below then land on the layer at 1 : 10.
    const auto plan = db->CurrentLayer(), detail = db->AddLayer();
    plan->SetEffectiveScale(100);
    detail->SetEffectiveScale(10);
    Given({LineShape({600, 100}, {600, 300}), CircleShape({500, 200}, 72)});
    for (const TGToolID& tool : {dimensionLineToolID, extensionLineToolID, chainDimensionToolID,
                                 stackDimensionToolID, dimensionFaceToolID, baseLineToolID,
                                 radialDimensionToolID, diameterDimensionToolID, surveyDimensionToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        Choose(tool);
        EXPECT_TRUE(strip->text().startsWith("Measured at 1 : 10. ")) << qPrintable(strip->text());
        const bool picksCircle = tool.IsOneOf({radialDimensionToolID, diameterDimensionToolID});
        // The circle has a radius of 72 around (500, 200), so (500, 128) is its topmost point. The
        // other tools click the middle of the upright line.
        Click(picksCircle ? TGPoint(500, 128) : TGPoint(600, 200));
        Move({640, 150});
        EXPECT_TRUE(strip->text().startsWith("Measured at 1 : 10. ")) << qPrintable(strip->text());
        Key(Qt::Key_Escape);
    }
    db->ChangeCurrentLayer(plan);
    EXPECT_TRUE(strip->text().startsWith("Measured at 1 : 100. ")) << qPrintable(strip->text());
    Choose(dimensionFaceToolID);
    // The current layer is now at 1 : 100 while the clicked line is on the one at 1 : 10. The
    // strip must name both, since the number will follow the current layer and not the object's.
    Click({600, 200});
    EXPECT_TRUE(strip->text().startsWith("Measured at 1 : 100; this object is at 1 : 10. "))
        << qPrintable(strip->text());
    Key(Qt::Key_Escape);
    TGDocument* const drawing = document;
    Show(NewDocument());
    EXPECT_EQ(RemarkOfScale(), "") << "it has only one";
    Show(drawing);
    EXPECT_EQ(RemarkOfScale(), "Measured at 1 : 100");
    Choose(angularDimension2LineToolID);
    EXPECT_FALSE(strip->text().startsWith("Measured")) << "an angle has no scale";

    // The two scales still differ, but with the other layer hidden there is nothing left to
    // confuse, so the strip keeps quiet.
    detail->SetVisible(false);
    Choose(chainDimensionToolID);
    Click({100, 100});
    Move({200, 100});
    EXPECT_FALSE(strip->text().startsWith("Measured")) << "nothing else can be meant";
    Key(Qt::Key_Escape);
}

TEST_F(DimensionTools, OneFromTheZeroPointIsNotTurnedByTheEndOfTheOneBesideIt)
{
    // The second dimension ends at (206, 190) or (222, 206), 6 off in both directions from the end
    // of the first at (200, 184) or (216, 200). A snap to that end would tilt the line.
    const TGPoint holes[] = {{200, 200}, {206, 206}}, up(0, -16), across(16, 0);
    for (const TGPoint& away : {up, across}) {
        db->Clear();
        Given({LineShape(holes[0], {200, 260}), LineShape(holes[1], {206, 260})});
        Choose(baseLineToolID);
        for (const TGPoint& hole : holes) {
            Click(hole);
            Click(hole + away);
        }
        ASSERT_EQ(Objects().size(), 4u);
        // The lines take indices 0 and 1, so 3 is the second dimension. An upward one must keep h
        // = 206 at both ends, and one to the right v = 206.
        const TGLine line = Objects()[3].Line();
        EXPECT_EQ(away == up ? line.p1.h : line.p1.v, away == up ? line.p2.h : line.p2.v);
        EXPECT_EQ(away == up ? line.p1.h : line.p1.v, away == up ? holes[1].h : holes[1].v);
    }
}

TEST_F(DimensionTools, AChainRunsEndToEndAndAStackFromTheFirstPoint)
{
    for (const TGToolID& tool : {chainDimensionToolID, stackDimensionToolID}) {
        Choose(tool);
        // The third click sets the place of the measuring line, v = 150, and measures nothing. The
        // measured positions are 100, 172, 316 and 388: gaps of 72, 144 and 72 make 1, 2 and 1
        // inches in a chain, while a stack counts from 100 and gives 1, 3 and 4.
        Clicks({{100, 200}, {172, 200}, {136, 150}, {316, 230}, {388, 180}});
        // Return must finish without taking the pointer's place as a further point. Otherwise a
        // fourth dimension to h = 500 would appear.
        Move({500, 300});
        Key(Qt::Key_Return);
        if (tool == chainDimensionToolID) {
            ASSERT_THAT(Texts(), ElementsAre("1\"", "2\"", "1\""));
            EXPECT_EQ(MeasuringLine(2), TGLine({316, 150}, {388, 150}));
        } else {
            ASSERT_THAT(Texts(), ElementsAre("1\"", "3\"", "4\""));
            const TGLine third = MeasuringLine(2);
            EXPECT_EQ(TGPoint(third.p1.h, third.p2.h), TGPoint(100, 388));
            EXPECT_EQ(third.p1.v, third.p2.v);
            // The line lies above the points, so further ones are stacked upward, where v is
            // smaller. The third is two stack heights above the first at 150.
            EXPECT_DOUBLE_EQ(third.p1.v, 150 - 2 * db->DimensionSetup().StackHt());
        }
        Undo();
        EXPECT_TRUE(Objects().empty());
    }
}

TEST_F(DimensionTools, ASecondClickWhereTheLastOneWasPressedOrReleasedEndsAChain)
{
    const TGPoint corner(316, 230);
    for (const TGPoint& second : {corner, corner + TGPoint(1, 0)}) {
        db->Clear();
        Choose(chainDimensionToolID);
        Clicks({{100, 200}, {172, 200}, {136, 150}});
        // The button goes down on the corner and up 1 beside it. A repeat at either place must end
        // the chain, and two texts show that no extra dimension of length 0 or 1 was added.
        Press(corner);
        Release(corner + TGPoint(1, 0));
        Click(second);
        EXPECT_FALSE(InEntry());
        EXPECT_THAT(Texts(), ElementsAre("1\"", "2\""));
    }
}

TEST_F(DimensionTools, AChainAndAStackAreInOneUnitAlsoWhenAnotherIsChosenMidway)
{
    DimDefaults& defaults = db->ToolSettings().dimDefaults[kLinearDimension];
    for (const TGToolID& tool : {chainDimensionToolID, stackDimensionToolID}) {
        defaults.SetUnits(kInches);
        Choose(tool);
        Clicks({{100, 200}, {172, 200}, {136, 150}});
        // By now the first dimension exists in inches. The next click must bring it to feet too,
        // so that the texts of one chain can be compared.
        defaults.SetUnits(kFeet);
        Clicks({{316, 230}});
        Key(Qt::Key_Return);
        ASSERT_EQ(Texts().size(), 2);
        for (const QString& text : Texts())
            EXPECT_TRUE(text.endsWith(u'\'')) << qPrintable(text);
        Undo();
    }
}

TEST_F(DimensionTools, NumbersOfNarrowGapsInAChainStandClearOfEachOther)
{
    Choose(chainDimensionToolID);
    for (const bool isRotated : {true, false}) {
        db->ToolSettings().dimDefaults[0].SetFlag(TGDimensionDataRef::rotatedText, isRotated);
        for (const Pose& pose : {kPoses[0], kPoses[1]}) {
            const auto at = [&](double h, double v) { return TGPoint(300, 250) + pose(TGPoint(h, v)); };
            Clicks({at(0, 0), at(10, 0), at(5, -50)});
            for (const double h : {20, 30, 36, 41, 120})
                Click(at(h, 0));
            Key(Qt::Key_Return);
            const std::vector<TGObject> dimensions = Objects();
            ASSERT_EQ(dimensions.size(), 6u);
            for (const TGObject& a : dimensions)
                for (const TGObject& b : dimensions) {
                    const TGObject &first = *DimensionLineOf(a), &second = *DimensionLineOf(b);
                    TGPoint apart = second.TextRect().MidPt() - first.TextRect().MidPt();
                    // Turning the distance between the centres back by the text angle lets it be
                    // compared with the width and height of the texts. Boxes of 20 by 10 would
                    // just touch at 20 along or 10 across the text; an overlap of 3 or 2 is
                    // tolerated.
                    apart.Rotate(-GetDimTextAngle(first.DimFlags(), first.Line()));
                    const TGPoint reach = (first.TextRect().Size() + second.TextRect().Size()) / 2;
                    EXPECT_TRUE(&a == &b || std::abs(apart.h) >= reach.h - 3 ||
                                std::abs(apart.v) >= reach.v - 2);
                }
            Undo();
        }
    }
}

TEST_F(DimensionTools, NumbersBesideAnUprightChainStandOffItsLineHoweverTheyRead)
{
    Choose(chainDimensionToolID);
    for (const short reading : {1, 2}) {
        TGDimensionSettings settings = db->DimensionSetup();
        settings.SetVertTxtJust(reading);
        db->SetDimensionSetup(settings);
        Clicks({{300, 200}, {300, 210}, {250, 205}, {300, 218}, {300, 226}, {300, 234}});
        Key(Qt::Key_Return);
        for (const TGObject& dimension : Objects()) {
            const TGRect text = DimensionLineOf(dimension)->TextRect();
            // The measuring line is at h = 250. With a text 10 high, its centre must be more than
            // 5 from the line, whichever way the setting makes it read.
            EXPECT_GT(std::abs(text.MidPt().h - 250), text.Height() / 2) << reading;
        }
        Undo();
    }
}

TEST_F(DimensionTools, InAStackANumberLiesInFrontOfTheLinesThatCrossIt)
{
    Choose(stackDimensionToolID);
    // The first dimension spans 100 to 300, with its number around h = 200. The second measures to
    // h = 200, so its extension line passes through that number on the way to the outer line.
    Clicks({{100, 300}, {300, 300}, {200, 250}, {200, 300}});
    Key(Qt::Key_Return);
    const std::vector<TGObject> dimensions = Objects();
    ASSERT_EQ(dimensions.size(), 2u);
    EXPECT_EQ(MeasuringLine(1).p2.h, 300) << "measured first, drawn last";
    // The first dimension comes last in the list and has a filled background, so it covers the
    // crossing line. The other one needs no fill.
    EXPECT_TRUE(DimensionLineOf(dimensions[1])->FillPattern());
    EXPECT_FALSE(DimensionLineOf(dimensions[0])->FillPattern());
}

TEST_F(DimensionTools, OnlyAClickPutsADimensionOntoWhatItMeasures)
{
    Given({LineShape({100, 300}, {244, 300})});
    const std::pair<TGToolID, std::vector<TGPoint>> entries[] = {
        {extensionLineToolID, {{100, 100}, {244, 100}}},
        {chainDimensionToolID, {{100, 100}, {244, 100}}},
        {stackDimensionToolID, {{100, 100}, {244, 100}}},
        {dimensionFaceToolID, {{170, 300}}},
    };
    for (const auto& [tool, points] : entries) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        Choose(tool);
        Clicks(points);
        // The pointer still rests on the last measured point. Return must not take that for a
        // chosen place, so it ends the entry and draws nothing.
        Key(Qt::Key_Return);
        EXPECT_FALSE(InEntry());
        EXPECT_EQ(Objects().size(), 1u);

        Clicks(points);
        // A second click on the same point is a deliberate choice, so the dimension line goes
        // through it. Chains and stacks then wait for more points, while the other tools are done.
        Click(points.back());
        EXPECT_EQ(InEntry(), tool.IsOneOf({chainDimensionToolID, stackDimensionToolID}));
        if (InEntry())
            Key(Qt::Key_Return);
        ASSERT_EQ(Objects().size(), 2u);
        EXPECT_EQ(MeasuringLine(1).p1.v, points.back().v);
        Undo();

        Clicks(points);
        // Once the pointer has moved off the measured point, Return accepts its place, here v =
        // 200.
        Move({170, 200});
        Key(Qt::Key_Return);
        ASSERT_EQ(Objects().size(), 2u);
        EXPECT_EQ(MeasuringLine(1).p1.v, 200);
        Undo();
    }
}

TEST_F(DimensionTools, AThinWallIsMeasuredAlsoWhenItsSecondCornerBeginsADrag)
{
    Given({BoxShape(T::rect, {100, 100, 104, 300})});
    Choose(extensionLineToolID);
    Click({100, 100});
    // The corners are just 4 apart, yet the press at the second one must count as a new point. The
    // release then places the line at v = 60.
    Drag({104, 100}, {110, 60});
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(MeasuringLine(1), TGLine({100, 60}, {104, 60}));
}

TEST_F(DimensionTools, ShiftLaysTheLineAlongThePointsWhereThePointerIs)
{
    for (const TGToolID& tool : {extensionLineToolID, chainDimensionToolID}) {
        Choose(tool);
        Clicks({{100, 100}, {100, 400}});
        Hold(Qt::Key_Shift);
        // Both points have h = 100, so the line runs upright from 100 to 400 and takes just h = 60
        // from the pointer. Its v of 230 has no effect.
        Click({60, 230});
        LetGo(Qt::Key_Shift);
        if (InEntry())
            Key(Qt::Key_Return);
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_EQ(MeasuringLine(0), TGLine({60, 100}, {60, 400}));
        Undo();
    }
}

TEST_F(DimensionTools, ACircleIsMeasuredByRadiusOrDiameter)
{
    Given({CircleShape({200, 200}, 72)});
    Choose(radialDimensionToolID);
    // A click on empty ground must not start an entry, or the following clicks would be taken for
    // the wrong steps.
    Click({500, 400});
    EXPECT_FALSE(InEntry());
    // The radius is 72 points, so the radial tool reads 1 inch and the diameter tool 2. The circle
    // itself contributes the empty first text.
    Clicks({{272, 200}, {240, 180}});
    Choose(diameterDimensionToolID);
    Clicks({{200, 128}, {320, 100}});
    EXPECT_THAT(
        Texts(),
        ElementsAre("", testing::ResultOf([](const QString& text) { return text.contains("1\""); }, true),
                    testing::ResultOf([](const QString& text) { return text.contains("2\""); }, true)));

    // Shift constrains the arrow, wherever the circle was clicked.
    Click({200, 128});
    Hold(Qt::Key_Shift);
    // The pointer is 5 below the level of the centre. The arrow snaps to level through the centre
    // at v = 200, although the circle was picked at its top.
    Click({320, 205});
    LetGo(Qt::Key_Shift);
    EXPECT_EQ(MeasuringLine(3).p1.v, 200);
    EXPECT_EQ(MeasuringLine(3).p2.v, 200);
}

TEST_F(DimensionTools, ACircleOfAReferenceIsMeasuredUnlessAnotherIsUnderTheClick)
{
    TGObject content(T::grp), reference(T::kRef);
    content.GroupList().Append(nullptr, CircleShape({200, 200}, 72));
    TGReferenceDataRef site;
    site.SetLayerNames({db->CurrentLayer()->Name()});
    site.SetObjList(TGObjectList(nullptr, content));
    site.SetClipMask(TGPolygonRef(TGRect(0, 0, 500, 500)));
    reference.SetReferenceData(site);
    // The circles have radii of 36 and 72 and touch at (272, 200), the rightmost point of both.
    // The left end of the large one at (128, 200) belongs to it alone.
    Given({CircleShape({236, 200}, 36), reference});
    Choose(diameterDimensionToolID);
    Clicks({{128, 200}, {60, 100}});
    // Here both circles are hit, and the one that lies directly in the drawing wins with 1 inch,
    // although the reference was given after it.
    Clicks({{272, 200}, {320, 100}});
    ASSERT_EQ(Texts().size(), 4);
    EXPECT_TRUE(Texts()[2].contains("2\"")) << qPrintable(Texts()[2]);
    EXPECT_TRUE(Texts()[3].contains("1\"")) << qPrintable(Texts()[3]);
}

TEST_F(DimensionTools, ACircleIsMeasuredFromAnotherLayerWhereSnapsReachIt)
{
    Given({CircleShape({200, 200}, 72)});
    db->AddLayer(u"Dimensions"_qs);
    db->ChangeCurrentLayer(1ul);
    TGUserDefaults::SetAllLayers(false);
    Choose(radialDimensionToolID);
    for (const bool snapsThere : {false, true}) {
        db->SetSnapAllVisibleLayers(snapsThere);
        Clicks({{272, 200}, {240, 180}});
        // The count covers the current layer, so the circle on the other one isn't in it: 0 means
        // that the clicks found nothing to measure and 1 is the new dimension.
        EXPECT_EQ(Objects().size(), snapsThere ? 1u : 0u);
    }
    TGUserDefaults::ResetAllLayers();
}

TEST_F(DimensionTools, ASurveyLabelIsTheSameInBothDirections)
{
    Choose(surveyDimensionToolID);
    Clicks({{100, 300}, {172, 228}});
    const QStringList forth = Texts();
    ASSERT_EQ(forth.size(), 2);
    EXPECT_TRUE(forth[1].startsWith("45")) << qPrintable(forth[1]);
    const std::vector<TGObject> labels = Objects();
    Undo();
    Given({LineShape({172, 228}, {100, 300})});
    Hold(Qt::Key_Alt);
    // With Alt, one click on an existing line labels it. The line runs the opposite way from the
    // two clicks above, yet the texts and their places must match. The first object is the line
    // itself, hence the comparison from the second text on.
    Click({120, 280});
    LetGo(Qt::Key_Alt);
    EXPECT_EQ(Texts().mid(1), forth);
    EXPECT_EQ(Objects().back().Bounds(), labels.back().Bounds());

    // Doubles near 300 are about 5.7e-14 apart, so adding 1e-13 really changes the value. Such a
    // tiny tilt to either side must not flip an upright line away from 90 or a level one from 0,
    // whichever end it starts from.
    for (const double rounding : {-1e-13, 1e-13}) // as left by a rotation
        for (const auto& [end, angle] : {std::pair(TGPoint(300 + rounding, 372), "90"),
                                         {{300 + rounding, 228}, "90"},
                                         {{372, 300 + rounding}, "0"},
                                         {{228, 300 + rounding}, "0"}}) {
            db->Clear();
            Given({LineShape({300, 300}, end)});
            Hold(Qt::Key_Alt);
            Click(MidPt(TGPoint(300, 300), end));
            LetGo(Qt::Key_Alt);
            EXPECT_TRUE(Texts().back().startsWith(angle)) << qPrintable(Texts().back());
        }
}

TEST_F(DimensionTools, ASurveyLabelCanBeReadOnAnyFill)
{
    Choose(surveyDimensionToolID);
    const TGToolAttr before = CurrentTool()->ToolAttributes();
    CurrentTool()->SetFillPattern(kBlackPat());
    // With fill and pen in the same colour, a label that took over the tool's fill would hide its
    // own text. Both labels must get a white fill colour instead.
    CurrentTool()->SetFillColor(CurrentTool()->PenColor());
    Clicks({{100, 300}, {172, 228}});
    for (const TGObject& label : Objects())
        EXPECT_EQ(label.FillColor(), kWhiteColor());
    CurrentTool()->SetToolAttributes(before);
}

} // namespace
