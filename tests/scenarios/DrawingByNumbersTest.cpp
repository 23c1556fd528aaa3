// Typed values determine the result, wherever the pointer is.

#include "Platform/Defaults.h"
#include "QuorCommon/TGAngles.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"
#include "scenarios/Scenario.h"

#include <QAbstractButton>
#include <QDeadlineTimer>
#include <QLabel>
#include <QLineEdit>

#include <random>

// Qt exports this function for tests. It delivers keys like real input, without the pauses of EventPlayer.
extern Q_GUI_EXPORT void qt_handleKeyEvent(QWindow* window, QEvent::Type type, int key,
                                           Qt::KeyboardModifiers modifiers, const QString& text, bool repeat,
                                           ushort count);

namespace {

using Points = std::vector<TGPoint>;

// Coordinates are in points, 72 to the inch, while a number typed without a unit is expected to
// mean centimeters. One typed centimeter is therefore 72 / 2.54 = 28.35 points, and expected
// positions are built by multiplying with this factor.
constexpr double kCm = 72 / 2.54;

// Holds what the tests share: typing into the edit bar, queueing the same keystrokes for a later
// run, and comparing drawn geometry. A typical test chooses a tool, sets or types a first point,
// moves the pointer to a place that could mislead the tool, types values, confirms with Return or
// a click, and then checks the objects. The fields follow the tab order, which for a line is
// length, angle, ΔX, ΔY.
class DrawingByNumbers : public Scenario
{
protected:
    // The vertical coordinate grows downwards, so the sine is negated to make angles run
    // counterclockwise as a user types them. OnRay({300, 250}, 100, 90) gives (300, 150), a point
    // above the start.
    static TGPoint OnRay(TGPoint from, double length, double angle)
    {
        return from + TGPoint(std::cos(DegToRad(angle)), -std::sin(DegToRad(angle))) * length;
    }
    /// Types into the fields of the edit bar, one after the other. An empty text skips its field.
    void TypeInto(const QStringList& texts)
    {
        // Tab comes before each text, so the first one already leaves the drawing for the first
        // field. An empty text still costs its Tab, which is how {"", "", "1", "2"} reaches ΔX and
        // ΔY.
        for (const QString& text : texts) {
            Key(Qt::Key_Tab);
            Type(text);
        }
    }
    /// These two functions only queue events, for tools with their own event loop.
    EventPlayer& Tap(Qt::Key key) { return player->KeyDown(key).KeyUp(key); }
    // Unlike TypeInto, this also confirms with Return. Nothing happens until Run is called on the
    // player, so callers can chain moves and clicks between two sets of values.
    EventPlayer& QueueValues(const QStringList& texts)
    {
        for (const QString& text : texts)
            Tap(Qt::Key_Tab).Type(text);
        // A tool may start its next step only after Return was handled. Without the two empty
        // steps, the following Tab could arrive before there is a new entry to receive it.
        return Tap(Qt::Key_Return).Do([] {}).Do([] {}); // waits until the next entry starts
    }
    /// Types the first point of what the current tool draws next.
    void BeginAt(const QString& x, const QString& y)
    {
        // The first two fields are X and Y as long as nothing has been started, so the same Tab
        // order that later leads to length and angle leads to the start point here.
        TypeInto({x, y});
        Key(Qt::Key_Return);
    }
    // For tools that have no constant of their own. The names are compared exactly, and the first
    // match wins.
    static TGToolID ToolNamed(const char* name)
    {
        for (const TGPickboardItemRef& tool : TGPickboard::GlobalToolList())
            if (tool->ToolName() == QLatin1StringView(name))
                return tool->ToolID();
        // ADD_FAILURE marks the test as failed but does not stop it, so the caller goes on with a
        // default tool ID.
        ADD_FAILURE() << "no tool is named " << name;
        return {};
    }
    void ClearSheet()
    {
        // The selection is announced after the clear, so that the window does not go on showing
        // the values of an object that is gone. Angle units and the axis direction are set by the
        // tests themselves for each row, not here.
        db->Clear();
        ShowNewSelection(db);
    }
    // The sizes must match before the loop, which indexes both lists with the same i. ASSERT_EQ
    // leaves only this helper and not the calling test, so code after the call, such as resetting
    // a preference, still runs.
    void ExpectPoints(const Points& found, const Points& expected)
    {
        ASSERT_EQ(found.size(), expected.size());
        for (size_t i = 0; i < found.size(); ++i)
            EXPECT_TRUE(EqualTPt(found[i], expected[i], 1e-6))
                << i << ": " << found[i].h << ", " << found[i].v << " for " << expected[i].h << ", "
                << expected[i].v;
    }
    void ExpectLastLine(const Points& expected)
    {
        // Guards the call of back(), which is undefined for an empty vector. As in ExpectPoints, a
        // failure here ends the helper and not the test.
        ASSERT_FALSE(Objects().empty());
        const TGLine line = Objects().back().Line();
        ExpectPoints({line.p1, line.p2}, expected);
    }
    void SetAngleUnits(EAUnits kind)
    {
        // The record is changed as a copy and written back whole, so the other default units keep
        // their values.
        TGUnitRecord units = db->DefaultUnits();
        units.SetAngleUnits(kind);
        db->SetDefaultUnits(units);
    }
};

TEST_F(DrawingByNumbers, ALineRunsWhereItsNumbersSay)
{
    // Each pointer lies in a different quadrant seen from the start: below is right and down,
    // above is right and up, left is left and slightly down, aboveLeft is left and up.
    const TGPoint start(300, 250), below(420, 300), above(380, 100), left(150, 290), aboveLeft(150, 100);
    // An angle up to 90 without a sign is mirrored into the quadrant of the pointer: 30 becomes
    // -30, 210, 30 or 150. A sign, a bearing, an azimuth or a larger angle such as 115 is taken
    // literally. Offsets work alike for each axis: {"1", "2"} with the pointer at the left gives
    // -1 and +2, while "+2" stays downwards although the pointer is above.
    const struct
    {
        QStringList typed; // length, angle, ΔX, ΔY
        TGPoint pointer, end;
        EAUnits kind = kPlainAngle;
        // A signed offset follows the vertical axis. ΔY of -1 goes up by default, and down when
        // the axis is flipped, as the last two rows show with the same pointer.
        bool flipped = false;
    } rows[] = {
        {{"1", "115"}, below, OnRay(start, kCm, 115)},
        {{"1", "30"}, below, OnRay(start, kCm, -30)}, // the pointer chooses the quadrant
        {{"1", "30"}, left, OnRay(start, kCm, 210)},
        {{"1", "30"}, above, OnRay(start, kCm, 30)},
        {{"1", "30"}, aboveLeft, OnRay(start, kCm, 150)},
        {{"1", "+30"}, left, OnRay(start, kCm, 30)},
        {{"1", "N 30 E"}, below, OnRay(start, kCm, 60)},
        {{"1", "30"}, below, OnRay(start, kCm, 60), kAzimuth},
        {{"", "", "1", "2"}, left, start + TGPoint(-kCm, 2 * kCm)},
        {{"", "", "1", "+2"}, aboveLeft, start + TGPoint(-kCm, 2 * kCm)},
        {{"", "", "-1", "1"}, above, start + TGPoint(-kCm, -kCm)},
        {{"", "", "-1", "1"}, below, start + TGPoint(-kCm, kCm)},
        {{"", "", "1", "-1"}, below, start + TGPoint(kCm, kCm), kPlainAngle, true},
        {{"", "", "1", "-1"}, below, start + TGPoint(kCm, -kCm)},
    };
    for (const TGToolID& tool : {lineToolID, ToolNamed("Favorite Line 1")})
        for (const auto& row : rows) {
            SCOPED_TRACE(testing::Message() << (tool == lineToolID) << " " << qPrintable(row.typed.join(u' '))
                                            << " at " << row.pointer.h << ", " << row.pointer.v);
            // Both settings belong to the drawing and would otherwise carry over from the previous
            // row, so they are set for each row, including the default ones.
            SetAngleUnits(row.kind);
            db->SetVerticalAxisFlipped(row.flipped);
            Choose(tool);
            // The whole row is queued and run in one go, so a tool that runs its own event loop
            // gets the typed values while that loop is active.
            player->Click(At(start)).Move(At(row.pointer));
            QueueValues(row.typed).Run();
            ExpectLastLine({start, row.end});
            ClearSheet();
        }
}

TEST_F(DrawingByNumbers, AShapeThatAltDrawsFromItsMiddleIsAsLargeAsItsNumbersSay)
{
    // The typed values are full sizes and not distances from the middle. The exceptions are the
    // circles: with Alt, a typed 2 is measured from the middle for the diameter tool too, so both
    // circles become 4 cm wide and their field shows half the width.
    const struct
    {
        TGToolID tool;
        QStringList typed;
        TGPoint size;         // in centimeters
        double firstField{1}; // the value that the first field shows, as a share of the width
    } rows[] = {
        {lineToolID, {"2"}, {2, 0}},
        {rectangleToolID, {"2", "1"}, {2, 1}},
        {roundRectangleToolID, {"2", "1"}, {2, 1}},
        {ovalToolID, {"2", "1"}, {2, 1}},
        {ovalByRadiusToolID, {"2"}, {4, 4}, 0.5},
        {ovalByDiameterToolID, {"2"}, {4, 4}, 0.5},
    };
    for (const auto& [tool, typed, size, firstField] : rows) {
        SCOPED_TRACE(qPrintable(tool.UUIDString()));
        Choose(tool);
        // The height of the pointer follows the expected size. It is 0 for the line, which
        // therefore stays horizontal and matches {2, 0}, and 20 points per centimeter for the
        // others.
        const TGPoint corner(350, 250 + 20 * size.v);
        const auto drawWithAlt = [&] {
            Hold(Qt::Key_Alt);
            Move(corner);
            // The field has to be read between the move and the click, because the click finishes
            // the shape and ends the entry whose value is wanted.
            const double shown = window->findChild<TGUnitTextField*>("field0")->unitValue();
            Click(corner);
            LetGo(Qt::Key_Alt);
            return shown;
        };
        Click({300, 250});
        TypeInto(typed);
        drawWithAlt();
        EXPECT_TRUE(EqualTPt(Objects().back().Bounds().Size(), size * kCm, 1e-6));

        // The second shape is drawn without typing. Its field must already show the size that the
        // click will produce, so that a user who copies the shown number gets the same shape.
        Click({300, 250});
        const double shown = drawWithAlt();
        EXPECT_NEAR(shown, Objects().back().Bounds().Width() * firstField, 0.01);
    }
}

TEST_F(DrawingByNumbers, AnyTwoNumbersFinishALineUnlessTheyRuleEachOtherOut)
{
    Choose(lineToolID);
    // Length and ΔX determine the line. With 5 and 3, ΔY is 4, as in a 3-4-5 triangle. With 2 and
    // 3, the length is shorter than its own horizontal part, so no point exists and the entry must
    // stay open with a remark.
    for (const char* const length : {"5", "2"}) {
        const bool isPossible = *length == '5';
        Click({200, 200});
        // The pointer is right of and below the start, which settles the signs that the numbers
        // leave open. That is why the result is (3, 4) and not (3, -4).
        Move({300, 260});
        TypeInto({length, "", "3"});
        Key(Qt::Key_Return);
        EXPECT_EQ(ToolRemark().startsWith(u"No point has both these values"), !isPossible);
        EXPECT_EQ(InEntry(), !isPossible);
        // Ends the entry that the impossible pair left open. After the possible pair there is no
        // entry any more, and the finished line must survive the key.
        Key(Qt::Key_Escape);
    }
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(SamePoint(Objects()[0].Line().Delta(), TGPoint(3, 4) * kCm));
}

TEST_F(DrawingByNumbers, ATypedAngleAloneLeavesTheWayAlongItOpen)
{
    Choose(lineToolID);
    // The click lies on the ray at first and then on its extension through the start. An angle of
    // 120 is above 90, so no quadrant is chosen, but the line may still run either way.
    for (const double length : {100., -100.}) {
        Click({300, 250});
        TypeInto({"", "120"});
        Click(OnRay({300, 250}, length, 120));
        const TGPoint run = Objects().back().Line().Delta();
        // At 120°, the line has the offsets (-50, -86.6) or (50, 86.6). Both have the ratio 0.577,
        // so the check holds for either way; the last check tells them apart. The length comes
        // from the click and gets a wider tolerance.
        EXPECT_NEAR(run.h / run.v, -std::tan(DegToRad(-30)), 1e-9);
        EXPECT_NEAR(run.Length(), 100, 1);
        EXPECT_EQ(run.v<0, length> 0);
    }
}

TEST_F(DrawingByNumbers, ALengthConfirmedWithReturnIsKeptWhenTheToolIsLeft)
{
    // The aim is where the pointer is when the values are typed. It supplies the direction that a
    // length alone does not give.
    const TGPoint start(100, 100), corner(300, 110), aim(220, 240);
    const auto leave = [] { Choose(selectionToolID); };
    // Runs one complete attempt from an empty sheet: choose, click, aim, type, then finish in the
    // way that `end` says. Every way of finishing must close the entry, and the objects are
    // returned for comparison.
    const auto drawn = [&](const TGToolID& tool, const Points& clicks, const QStringList& typed,
                           const std::function<void()>& end) {
        ClearSheet();
        Choose(tool);
        Clicks(clicks);
        Move(aim);
        TypeInto(typed);
        end();
        EXPECT_FALSE(InEntry());
        return Objects();
    };
    // Wraps a way of finishing so that Return comes first. A confirmed length alone must neither
    // draw anything nor end the entry, not even when the drawing is about to be saved.
    const auto confirmed = [&](const std::function<void()>& end) {
        // The inner function runs later, inside drawn(), so it captures `end` by value instead of
        // referring to a parameter of a call that has returned.
        return [=, this] {
            Key(Qt::Key_Return);
            // The pointer goes far from the aim after Return. Since the result must still equal a
            // click at the aim, the direction has to be the one that was valid when the length was
            // confirmed.
            Move({600, 5});
            TGDrawingToolBase::drawingWillBeSaved(*db);
            EXPECT_TRUE(InEntry() && Objects().empty()) << "the user may still be aiming";
            end();
        };
    };
    const auto clickAndLeave = [&] {
        Click(aim);
        leave();
    };
    // The second member lists the clicks before typing. The wall and the polygon already have one
    // side by then, so that their second side gets the length.
    for (const auto& [tool, clicks] : {std::pair(lineToolID, Points{start}),
                                       {rectangleToolID, {start}},
                                       {parallelLineToolID, {start, corner}},
                                       {polygonToolID, {start, corner}}}) {
        const std::vector<TGObject> expected = drawn(tool, clicks, {"2"}, clickAndLeave);
        // Without this check, two empty results would count as equal shapes, and the comparison
        // below would prove nothing.
        EXPECT_FALSE(expected.empty());
        EXPECT_TRUE(SameShapes(drawn(tool, clicks, {"2"}, confirmed(leave)), expected));
    }
    const std::vector<TGObject> polygon = drawn(polygonToolID, {start, corner}, {"2"}, clickAndLeave);
    // A length alone only gets confirmed by the first Return; the second one ends the polygon. The
    // finish button has to lead to the same corners.
    const auto returnTwice = [this] { Keys({Qt::Key_Return, Qt::Key_Return}); };
    const auto finish = [this] { window->findChild<QAbstractButton*>("finishButton")->click(); };
    EXPECT_TRUE(SameShapes(drawn(polygonToolID, {start, corner}, {"2"}, returnTwice), polygon));
    EXPECT_TRUE(SameShapes(drawn(polygonToolID, {start, corner}, {"2"}, confirmed(finish)), polygon));

    const auto undo = [this] { Keys({Qt::Key_Control, Qt::Key_Z}); };
    // Typing a new value withdraws the confirmed one. The new 3 is not confirmed itself, so
    // leaving the tool must draw nothing, neither 2 nor 3 cm long.
    const auto typeAnother = [&] {
        TypeInto({"3"});
        leave();
    };
    EXPECT_TRUE(drawn(lineToolID, {start}, {"2"}, confirmed(undo)).empty());
    EXPECT_TRUE(drawn(lineToolID, {start}, {"2"}, confirmed(typeAnother)).empty());
    // Only a length can be completed with the aim. An angle or an offset alone leaves the size of
    // the line open, and a length of 2 with ΔX of 3 has no solution, so these are dropped when the
    // tool is left.
    EXPECT_TRUE(drawn(lineToolID, {start}, {"", "30"}, confirmed(leave)).empty()) << "of any length";
    EXPECT_TRUE(drawn(lineToolID, {start}, {"", "", "2"}, confirmed(leave)).empty()) << "at any height";
    EXPECT_TRUE(drawn(lineToolID, {start}, {"2", "", "3"}, confirmed(leave)).empty()) << "impossible";
}

TEST_F(DrawingByNumbers, ANumberHoldsForOneSideOfAPolygonAndALockedOneForAll)
{
    // Returns no points unless exactly one object exists, so ExpectPoints then reports a wrong
    // size instead of the test reading a missing object. The drawing is cleared for the next
    // polygon.
    const auto corners = [&] {
        const Points found = Objects().size() == 1 ? Objects()[0].PolygonRef().Points() : Points();
        db->Clear();
        return found;
    };
    Choose(polygonToolID);
    Click({100, 100});
    Move({300, 100});
    TypeInto({"1", "0"});
    Click({300, 100});
    // Nothing was typed for this side, so the corner lies exactly at the click. The length and
    // angle of the first side must not carry over.
    Click({300, 200});
    Key(Qt::Key_Return);
    ExpectPoints(corners(), {{100, 100}, {100 + kCm, 100}, {300, 200}});

    Click({100, 100});
    Move({300, 100});
    TypeInto({"1"});
    // The L key locks the typed length, which then also applies to the side after it.
    Key(Qt::Key_L);
    Click({300, 100});
    Click({100, 300});
    Key(Qt::Key_Return);
    const Points kept = corners();
    ASSERT_EQ(kept.size(), 3u);
    EXPECT_NEAR(LineLength(kept[1], kept[2]), kCm, 1e-6);
    // The length alone would also fit a corner in a wrong direction. The side starts at (128.3,
    // 100) and is aimed at (100, 300), which puts its end near v = 128.
    EXPECT_GT(kept[2].v, 120);

    // If two pairs of values are typed, the last pair counts.
    Click({100, 100});
    Move({300, 90});
    // Length 1 and angle 0 would end at (128.3, 100). The offsets 2 and 1 replace them, and the
    // pointer, slightly above the start, turns the unsigned ΔY upwards.
    TypeInto({"1", "0", "2", "1"});
    // With a complete pair of values, one Return both sets the corner and ends the polygon.
    Key(Qt::Key_Return);
    ExpectPoints(corners(), {{100, 100}, {100 + 2 * kCm, 100 - kCm}});
}

TEST_F(DrawingByNumbers, AWallIsTypedWithTheMouseAtRest)
{
    Choose(parallelLineToolID);
    // Without offsets, the wall has no thickness, and the bounds of its pieces are those of the
    // typed center line.
    db->ToolSettings().SetLeftOffset(0);
    db->ToolSettings().SetRightOffset(0);
    Click({100, 100});
    for (const char* const angle : {"0", "90", "180"}) {
        TypeInto({"1", angle});
        // The click only confirms the typed values. It lies on the first point and must neither
        // move the corner nor close the wall.
        Click({100, 100});
    }
    // The typed sides lead right, up and left, to a point 1 cm above the start. This click has no
    // typed values, so it counts where it is and closes the square.
    Click({100, 100});
    EXPECT_FALSE(InEntry());
    TGRect bounds;
    for (const TGObject& object : Objects())
        bounds |= object.Bounds();
    EXPECT_TRUE(SamePoint(bounds.TopLeft(), {100, 100 - kCm}));
    EXPECT_TRUE(SamePoint(bounds.BottomRight(), {100 + kCm, 100}));
}

TEST_F(DrawingByNumbers, ShiftTabLeadsToTheThicknessInTheMiddleOfAWall)
{
    Choose(parallelLineToolID);
    Clicks({{100, 100}, {300, 100}});
    Hold(Qt::Key_Shift);
    Move({301, 100});
    // Qt reports Tab with Shift held as Key_Backtab. Going backwards from the drawing must lead to
    // the thickness and not to the first field.
    Key(Qt::Key_Backtab);
    LetGo(Qt::Key_Shift);
    EXPECT_EQ(QApplication::focusWidget()->objectName(), "mLeftOffset");
}

TEST_F(DrawingByNumbers, APolygonIsTypedWithTheMouseAtRest)
{
    const TGPoint start(300, 300);
    Choose(polygonToolID);
    Click(start);
    for (const char* const angle : {"0", "90"}) {
        TypeInto({"1", angle});
        Click(start);
    }
    Key(Qt::Key_Return);
    ASSERT_EQ(Objects().size(), 1u);
    // The polygon stays open with three corners: the start, 1 cm to the right of it, and 1 cm
    // above that. The clicks on the start only confirmed the values.
    ExpectPoints(Objects()[0].PolygonRef().Points(),
                 {start, start + TGPoint(kCm, 0), start + TGPoint(kCm, -kCm)});
}

TEST_F(DrawingByNumbers, ARotatedRectangleHasTheSidesThatWereTyped)
{
    for (const TGToolID& tool : {rotatedRectangleToolID, rotatedOvalToolID}) {
        Choose(tool);
        Clicks({{200, 200}, {280, 140}});
        Move({330, 210});
        // Both sides are typed after the first one was clicked. The typed width of 3 cm replaces
        // the clicked length of 100 points and keeps its direction.
        TypeInto({"3", "2"});
        Key(Qt::Key_Return);
        ASSERT_EQ(Objects().size(), 1u);
        const TGObject drawn = Objects()[0];
        EXPECT_NEAR(drawn.UnRtRect().Width(), 3 * kCm, 1e-6);
        EXPECT_NEAR(drawn.UnRtRect().Height(), 2 * kCm, 1e-6);
        // The clicked side runs from (200, 200) to (280, 140), which is the direction (80, -60) /
        // 100. Half of 3 cm along it and half of 2 cm across it lead to the middle. The pointer at
        // (330, 210) chooses the side on which (0.6, 0.8) points.
        const TGPoint along = TGPoint(0.8, -0.6) * 1.5 * kCm, across = TGPoint(0.6, 0.8) * kCm;
        EXPECT_TRUE(SamePoint(drawn.UnRtRect().MidPt(), TGPoint(200, 200) + along + across));
        // Removes the shape so that the next tool also starts with an empty drawing, which the
        // size check requires.
        Undo();
    }
}

TEST_F(DrawingByNumbers, AHeightWithAMinusGoesAgainstTheVerticalAxis)
{
    const TGPoint start(300, 250);
    for (const TGToolID& tool : {rectangleToolID, ovalToolID})
        for (const bool upwards : {false, true}) {
            db->SetVerticalAxisFlipped(upwards);
            Choose(tool);
            Click(start);
            // The pointer is on the side opposite to the one that the minus stands for: below the
            // start when the axis points down, and above it when the axis is flipped. The sign has
            // to win both times.
            Move(start + (upwards ? TGPoint(50, -50) : TGPoint(50, 50)));
            TypeInto({"2", "-1"});
            Key(Qt::Key_Return);
            ASSERT_EQ(Objects().size(), 1u);
            const TGRect drawn = Objects()[0].Bounds();
            // The middle lies half a centimeter from the start. Height -1 leads upwards by
            // default, to a smaller v, and downwards with the flipped axis.
            EXPECT_NEAR(drawn.MidPt().v, start.v + (upwards ? kCm : -kCm) / 2, 1e-6);
            EXPECT_NEAR(drawn.Height(), kCm, 1e-6);
            Undo();
        }
}

TEST_F(DrawingByNumbers, TheTypedLengthOfTheFirstSideIsTheWidth)
{
    // The first side is typed either as a length, which keeps the direction of the pointer, or as
    // offsets, which make it horizontal. Both must give a width of 3 cm.
    for (const QStringList& typed : {QStringList{"3"}, {"", "", "3", "0"}}) {
        Choose(rotatedRectangleToolID);
        Click({200, 200});
        Move({280, 140});
        TypeInto(typed);
        // The first click confirms the typed side; the second one sets the height freely.
        Clicks({{280, 140}, {290, 260}});
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_NEAR(Objects()[0].UnRtRect().Width(), 3 * kCm, 1e-6);
        // The height is the distance of the last click from the first side. For the slanted side
        // this is (90, 60) · (0.6, 0.8) = 102, and for the horizontal one it is 60. The limits lie
        // just below.
        EXPECT_GT(Objects()[0].UnRtRect().Height(), typed.size() == 1 ? 90 : 59);
        ClearSheet();
    }
}

TEST_F(DrawingByNumbers, AKeptLengthHoldsForAllPiecesOfAWall)
{
    Choose(parallelLineToolID);
    // The preference adds a point object at each corner of the center line, which lets the test
    // read the corners without taking the wall apart.
    TGUserDefaults::SetParallelPlaceCenterPts(true);
    Click({100, 100});
    Move({300, 100});
    TypeInto({"2"});
    Key(Qt::Key_L);
    // The first click uses the typed length, and the second the locked one. The third click, at
    // the same place as the second, ends the wall.
    Clicks({{300, 100}, {160, 300}, {160, 300}});
    EXPECT_FALSE(InEntry());
    Points corners;
    for (const TGObject& object : Objects())
        if (object.ObjectType() == TGObjectType::point)
            corners.push_back(object.DataPoint());
    // The second side starts at h = 156.7 and is aimed at 160, a little to the right. It is
    // nevertheless expected to be exactly vertical, and 2 cm long.
    ExpectPoints(corners, {{100, 100}, {100 + 2 * kCm, 100}, {100 + 2 * kCm, 100 + 2 * kCm}});
    // The preference is not part of the drawing, so it is reset here and not left to the next
    // test.
    TGUserDefaults::ResetParallelPlaceCenterPts();
}

TEST_F(DrawingByNumbers, ALineThatBeginsOnAnObjectIsAsLongAsItWasTyped)
{
    const TGPoint centre(300, 250);
    db->SetGridSnap(true); // the click is on the grid, beside the object
    const struct
    {
        // The key that is held during the first click ties the line to the object: with T the line
        // has to touch the circle, with P it has to stand at a right angle to the object.
        Qt::Key key;
        TGObject object;
        QStringList typed;
    } rows[] = {
        {Qt::Key_T, CircleShape(centre, 57.3), {"3"}},
        {Qt::Key_T, CircleShape(centre, 57.3), {"3", "140"}},
        {Qt::Key_P, CircleShape(centre, 57.3), {"3"}},
        {Qt::Key_P, LineShape({357.3, 100}, {357.3, 400}), {"3"}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(qPrintable(row.typed.join(u' ')));
        db->Clear();
        Given({row.object});
        Choose(lineToolID);
        Hold(row.key);
        // The object passes through (357.3, 250), so the click is 0.3 points beside it. The start
        // must still end up on the object and not at the click.
        Click({357, 250});
        LetGo(row.key);
        Move({410, 130});
        TypeInto(row.typed);
        Click({410, 130});
        ASSERT_EQ(Objects().size(), 2u);
        const TGLine line = Objects()[1].Line();
        EXPECT_NEAR(line.Length(), 3 * kCm, 1e-6);
        if (row.typed.size() > 1)
            EXPECT_NEAR(RadToDeg(-line.Delta().Angle()), 140, 1e-6);
        if (row.object.ObjectType() == TGObjectType::line) {
            // The edge is vertical, so a line at a right angle to it is exactly horizontal and
            // starts at the h of the edge. The checks for the circle below do not apply.
            EXPECT_EQ(line.Delta().v, 0);
            EXPECT_EQ(line.p1.h, 357.3);
            continue;
        }
        EXPECT_NEAR(LineLength(line.p1, centre), 57.3, 1e-6);
        const TGPoint spoke = (line.p1 - centre).Normalized(), way = line.Delta().Normalized();
        // The spoke leads from the center to the start of the line. Touching the circle means a
        // right angle to the spoke, so the dot product is 0. Standing on the circle means running
        // along the spoke, so the cross product is 0.
        EXPECT_NEAR(row.key == Qt::Key_T ? spoke.Dot(way) : spoke.Cross(way), 0, 1e-6);
    }
}

TEST_F(DrawingByNumbers, ATypedLengthDoesNotSlideALineAlongItsObject)
{
    for (const bool constrained : {false, true})
        for (const TGObject& object : {LineShape({100, 100}, {500, 200}), CircleShape({300, 250}, 100)})
            for (const Qt::Key key : {Qt::Key_P, Qt::Key_T}) {
                // Collects the start of the line without a typed length and with one, for the same
                // object, key and constraint. The list is new for each combination, so the
                // comparison takes the first two entries.
                std::vector<TGPoint> starts;
                for (const QStringList& typed : {QStringList(), {"1"}}) {
                    db->Clear();
                    Given({object});
                    Choose(lineToolID);
                    TGUserDefaults::SetLineToolConstrained(constrained);
                    Hold(key);
                    // Both places lie exactly on their object: the line rises by a quarter, so it
                    // passes through (200, 125), and the circle has its rightmost point at (400,
                    // 250).
                    Click(object.ObjectType() == TGObjectType::line ? TGPoint(200, 125) : TGPoint(400, 250));
                    LetGo(key);
                    Move({420, 120});
                    if (!typed.isEmpty())
                        TypeInto(typed);
                    Click({420, 120});
                    ASSERT_EQ(Objects().size(), 2u);
                    starts.push_back(Objects()[1].Line().p1);
                }
                // The length may only move the end of the line. If it were reached by shifting the
                // start along the object, the two starts would differ.
                EXPECT_LT(LineLength(starts[0], starts[1]), 0.01) << constrained;
            }
    TGUserDefaults::ResetLineToolConstrained();
}

TEST_F(DrawingByNumbers, AfterUndoTabLeadsToTheNextPlace)
{
    Choose(parallelLineToolID);
    Clicks({{100, 100}, {300, 100}});
    Key(Qt::Key_Return);
    Clicks({{100, 300}, {300, 300}});
    Key(Qt::Key_Return);
    const std::vector<TGObject> both = Objects();
    Keys({Qt::Key_Control, Qt::Key_Z});
    const std::vector<TGObject> first = Objects();
    // A wall can consist of several objects, so the test does not count on a number and only
    // requires that undo removed some of them.
    ASSERT_LT(first.size(), both.size());
    // After undo, the first wall is the latest object, but the values must give the start of a new
    // wall and not change the old one. That an entry is open and that Escape restores the same
    // objects shows this.
    TypeInto({"3", "4"});
    Key(Qt::Key_Return);
    EXPECT_TRUE(InEntry());
    Key(Qt::Key_Escape);
    EXPECT_TRUE(SameShapes(Objects(), first));

    db->Clear();
    Given({CircleShape({300, 250}, 40)});
    db->SelectAll();
    Choose(linearDuplicateToolID);
    Key(Qt::Key_Delete);
    Keys({Qt::Key_Control, Qt::Key_Z});
    // Undo brings back the deleted circle together with its selection. The tool then has something
    // to work on, which makes the following Tab a real case.
    ASSERT_EQ(db->CalcSelectNum(), 1);
    Key(Qt::Key_Tab);
    Type("5");
    Key(Qt::Key_Escape);
    // The 5 must not have become a size of the circle. It belonged to the entry that Escape
    // dropped.
    EXPECT_TRUE(SameShapes(Objects(), {CircleShape({300, 250}, 40)}));
}

TEST_F(DrawingByNumbers, ASizeThatWasUndoneIsTypedAgain)
{
    Choose(rectangleToolID);
    Clicks({{100, 100}, {300, 200}});
    // Undoing a typed size leaves the rectangle itself in place, so Tab must lead to its size
    // again. The second pass proves that it also works after an undo in the first pass.
    for (const char* const width : {"1", "2"}) {
        TypeInto({QString::fromLatin1(width)});
        Key(Qt::Key_Return);
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_NEAR(Objects()[0].Bounds().Width(), QString::fromLatin1(width).toDouble() * kCm, 1e-6);
        Keys({Qt::Key_Control, Qt::Key_Z});
        // One undo takes back the typed width only, which leaves the rectangle exactly as it was
        // clicked.
        EXPECT_EQ(Objects()[0].Bounds(), TGRect(100, 100, 300, 200));
    }
}

TEST_F(DrawingByNumbers, TheStripSaysWhatATypedAngleMeans)
{
    const auto* const strip = window->findChild<QLabel*>("toolPrompt");
    const QString pointerChooses = u"Up to 90°, the pointer chooses the quadrant"_qs;
    Choose(polygonToolID);
    // The normal tip is kept, so that the test can check its return without knowing its wording.
    const QString tip = strip->text();
    Key(Qt::Key_Tab);
    EXPECT_EQ(strip->text(), "Length and angle are measured from X, Y to the start");
    Key(Qt::Key_Escape);
    EXPECT_EQ(strip->text(), tip);

    Click({100, 100});
    Move({300, 90});
    TypeInto({"", "30"});
    EXPECT_TRUE(strip->text().startsWith(pointerChooses)) << qPrintable(strip->text());
    // The new digit turns 30 into 300. Since this is more than 90, the pointer does not choose a
    // quadrant any more, and the hint has to go.
    Type("0");
    EXPECT_FALSE(strip->text().startsWith(pointerChooses));
    Click({300, 100});
    EXPECT_EQ(strip->text(), tip);
    Key(Qt::Key_Escape);
}

TEST_F(DrawingByNumbers, NoPointIsPlacedWhileAValueIsRefused)
{
    const auto* const bar = window->editViewController();
    // The two tools differ in what follows the second point: a line is finished, while a wall goes
    // on with its next piece.
    for (const TGToolID& tool : {lineToolID, parallelLineToolID}) {
        Choose(tool);
        for (const bool byReturn : {false, true}) {
            Click({300, 100});
            Move({350, 300});
            // The comma makes the length unreadable here. The angle is valid, but the point must
            // not be placed with the angle alone.
            TypeInto({"1,5", "270"});
            byReturn ? Key(Qt::Key_Return) : Click({350, 300});
            ASSERT_TRUE(InEntry());
            EXPECT_EQ(TGDrawingToolBase::toolInSession()->pts().size(), 1u);
            // A refusal has to lead the user back to the faulty field and leave the text there for
            // correction.
            EXPECT_EQ(QApplication::focusWidget(), bar->field(0));
            EXPECT_EQ(bar->field(0)->text(), "1,5");
            Drag({350, 300}, {360, 310});
            EXPECT_EQ(TGDrawingToolBase::toolInSession()->pts().size(), 1u) << "still refused";
            // No Tab is needed, because the focus is already in the refused field and the new text
            // takes the place of the old one. The angle of 270 is still valid, so the point ends
            // up 1.5 cm, or 42.5 points, straight below the first.
            Type("1.5");
            Click({350, 300});
            if (tool == lineToolID)
                ExpectLastLine({{300, 100}, {300, 100 + 1.5 * kCm}});
            else
                ExpectPoints({TGDrawingToolBase::toolInSession()->pts().back()}, {{300, 100 + 1.5 * kCm}});
            // Ends the wall that is still being drawn. The line has no open entry at this point,
            // and its result stays.
            Key(Qt::Key_Escape);
        }
    }
}

TEST_F(DrawingByNumbers, ATextThatIsNotNeededAnyMoreHoldsNothingUp)
{
    Choose(lineToolID);
    Click({300, 100});
    Move({350, 300});
    // The offsets fully determine the end, so the unreadable length is not needed and must not
    // block the click.
    TypeInto({"1,5", "", "1", "2"});
    Click({350, 300});
    ASSERT_EQ(Objects().size(), 1u);
    Click({300, 100});
    Move({350, 300});
    TypeInto({"1,5"});
    // Drops the typed text but not the line that was begun. Otherwise, the next click would start
    // a line instead of finishing the second one.
    Key(Qt::Key_Escape);
    Click({350, 300});
    EXPECT_EQ(Objects().size(), 2u);

    Click({300, 100});
    Move({350, 250});
    // Return stands for the typed values and is refused because of the unreadable angle. The click
    // after it stands for the pointer, so the line ends there as if nothing had been typed.
    TypeInto({"", "foo"});
    Key(Qt::Key_Return);
    EXPECT_TRUE(InEntry());
    Click({350, 250});
    ExpectLastLine({{300, 100}, {350, 250}});
}

TEST_F(DrawingByNumbers, TabLeadsToTheSideOfARotatedRectangleThatIsOpen)
{
    Choose(rotatedRectangleToolID);
    Click({200, 200});
    Move({280, 140});
    TypeInto({"3", "25"});
    Key(Qt::Key_Return);
    Move({290, 260});
    // After the first side is fixed, a single Tab must lead to the height. If it led to the width
    // again, this 2 would replace the typed 3.
    TypeInto({"2"});
    Key(Qt::Key_Return);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(Objects()[0].UnRtRect().Width(), 3 * kCm, 1e-6);
    EXPECT_NEAR(Objects()[0].UnRtRect().Height(), 2 * kCm, 1e-6);

    db->SelectAll();
    ShowNewSelection(db);
    // Once the finished rectangle is selected, the first Tab leads to its width, because both
    // sides can be changed now.
    TypeInto({"4"});
    Key(Qt::Key_Return);
    EXPECT_NEAR(Objects()[0].UnRtRect().Width(), 4 * kCm, 1e-6);
}

TEST_F(DrawingByNumbers, WhatWasTypedIsPassedOverWhateverIsDoneToIt)
{
    // Each change leaves the shape selected or touched without the user turning to its numbers.
    // Tab must still lead to the start of the next shape.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"color", [this] { doFillColorMenu(db, cmdFillColor + 4); }},
        {"hatch", [this] { doHatchMenu(db, cmdHatchPattern + 2); }},
        {"place", [this] { Key(Qt::Key_Right); }},
        {"live area", [this] { PerformCommand(cmdShowHideLiveArea, document); }},
        {"order", [this] { PerformCommand(cmdBringToFront, document); }},
    };
    for (const TGToolID& next : {rectangleToolID, ovalToolID})
        for (const auto& [name, change] : changes)
            for (const bool isUndone : {false, true}) {
                SCOPED_TRACE(testing::Message()
                             << name << (isUndone ? " undone, " : ", ") << (next == ovalToolID));
                Choose(rectangleToolID);
                BeginAt("3", "4");
                TypeInto({"2", "1"});
                Key(Qt::Key_Return);
                // The position in the undo history shows below that the change really did
                // something. Without this check, a change without effect would let the test pass
                // for nothing.
                const quint64 drawn = UndoPlace();
                Choose(next);
                change();
                player->Run();
                EXPECT_NE(UndoPlace(), drawn);
                if (isUndone)
                    Keys({Qt::Key_Control, Qt::Key_Z});
                // If Tab led to the selected shape instead, the 6 would become its width and no
                // entry would begin. The checks for the open entry and for the width of 2 cm cover
                // both signs of that.
                BeginAt("6", "4");
                EXPECT_TRUE(InEntry());
                Key(Qt::Key_Escape);
                ASSERT_EQ(Objects().size(), 1u);
                EXPECT_NEAR(Objects()[0].Bounds().Width(), 2 * kCm, 1e-6);
                ClearSheet();
            }
}

TEST_F(DrawingByNumbers, WhoTurnsToAShapeByHandTypesItsNumbers)
{
    // The counterpart of the previous test: after one of these steps, Tab has to edit the shape.
    // The user either drops the selection and selects everything again, or draws a shape with the
    // mouse.
    const std::function<void()> turns[] = {
        [this] {
            Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_A});
            Keys({Qt::Key_Control, Qt::Key_A});
        },
        [this] {
            ClearSheet();
            Clicks({{100, 100}, {300, 200}});
        },
    };
    for (const auto& turn : turns) {
        ClearSheet();
        Choose(rectangleToolID);
        BeginAt("3", "4");
        TypeInto({"2", "1"});
        Key(Qt::Key_Return);
        turn();
        // The 5 is expected to be the width of the existing shape, so no entry may be open
        // afterwards and no second object may exist.
        TypeInto({"5"});
        Key(Qt::Key_Return);
        EXPECT_FALSE(InEntry());
        ASSERT_EQ(Objects().size(), 1u);
        EXPECT_NEAR(Objects()[0].Bounds().Width(), 5 * kCm, 1e-6);
        Key(Qt::Key_Escape);
    }
}

TEST_F(DrawingByNumbers, WhoCorrectsANumberGoesOnWithTheNextShape)
{
    Choose(rectangleToolID);
    BeginAt("3", "4");
    TypeInto({"2", "1"});
    Key(Qt::Key_Return);
    // Index 4 is the width of the selected shape. It gets the focus as if it had been clicked, and
    // its text is selected, so that the 7 replaces the old number.
    auto* const width = window->editViewController()->field(4);
    width->setFocus(Qt::MouseFocusReason);
    width->selectAll();
    Type("7");
    Key(Qt::Key_Return);
    // Correcting a shape that was typed does not count as turning to it by hand. The next Tab must
    // lead to a new start again, so two rectangles of 7 and 5 cm are expected.
    BeginAt("3", "8");
    TypeInto({"5", "1"});
    Key(Qt::Key_Return);
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_NEAR(Objects()[0].Bounds().Width(), 7 * kCm, 1e-6);
    EXPECT_NEAR(Objects()[1].Bounds().Width(), 5 * kCm, 1e-6);
}

TEST_F(DrawingByNumbers, WhatIsDrawnElsewhereLeavesTheNextPlaceAlone)
{
    Choose(rectangleToolID);
    BeginAt("3", "4");
    TypeInto({"2", "1"});
    Key(Qt::Key_Return);
    TGDrawingDocument* const first = document;
    Show(NewDocument());
    // A shape drawn with the mouse would make Tab edit that shape, but only in its own document.
    // Back in the first one, the typed rectangle is still passed over.
    Clicks({{100, 100}, {200, 150}});
    Show(first);
    BeginAt("6", "4");
    EXPECT_TRUE(InEntry());
    Key(Qt::Key_Escape);
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_NEAR(Objects()[0].Bounds().Width(), 2 * kCm, 1e-6);
}

TEST_F(DrawingByNumbers, ATabInTheOnlyFieldSelectsItsNumber)
{
    Given({BoxShape(TGObjectType::rect, {100, 100, 200, 150})});
    db->SelectAll();
    Choose(kRotateToolID);
    QString typed;
    player->Move(At({150, 125})).Click(At({150, 125})).Move(At({300, 125}));
    Tap(Qt::Key_Tab).Type(u"20"_qs);
    // There is no other field to go to, so the second Tab comes back to the same one. It must
    // select the 20, so that the 30 replaces it and the text does not become "2030".
    Tap(Qt::Key_Tab).Type(u"30"_qs).Do([&] {
        // Read in the queue, because the field exists only while the tool is rotating. If the
        // focus is elsewhere, `typed` stays empty and the comparison fails.
        if (const auto* const field = qobject_cast<QLineEdit*>(QApplication::focusWidget()))
            typed = field->text();
    });
    Tap(Qt::Key_Escape);
    Tap(Qt::Key_Escape).Run();
    EXPECT_EQ(typed, "30");
}

TEST_F(DrawingByNumbers, AToolThatChangesTheSelectedObjectBeginsWhereItIsTyped)
{
    const TGObject box = BoxShape(TGObjectType::rect, {100, 100, 200, 150});
    // Returns whether the values opened an entry. The box is selected, so Tab could also edit its
    // size; the objects are left in place for the caller to check which of the two happened.
    const auto typedWith = [&](const TGToolID& tool) {
        ClearSheet();
        Given({box});
        db->SelectAll();
        ShowNewSelection(db);
        Choose(tool);
        bool begins = false;
        // The state has to be noted before the queued Escapes, since these end the entry. After
        // Run it would be too late to ask.
        QueueValues({"4", "3"}).Do([&] { begins = InEntry(); });
        Tap(Qt::Key_Escape);
        Tap(Qt::Key_Escape).Run();
        return begins;
    };
    // These tools place a point first, so 4 and 3 are its position and the box has to be unchanged
    // after Escape.
    for (const TGToolID& tool :
         {linearMoveToolID, kRotateToolID, fwSpinToolID, fwStretchToolID, fwMirrorPointsToolID,
          fwMovePointsToolID, linearRepeatToolID, linearDuplicateToolID, linearDistributeToolID,
          radialRepeatToolID, radialDuplicateToolID, radialDistributeToolID, kMeasureToolID,
          TGToolID(TGUUID::Literal("e3c1f6a8-9d2b-47d4-8a35-6f0e1b7c5d20"))}) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
        EXPECT_TRUE(typedWith(tool));
        EXPECT_TRUE(SameShapes(Objects(), {box}));
    }
    // These tools have no point to type, so the same keystrokes edit the selected box. The first
    // value makes it 4 cm wide, and the Escapes do not take that back.
    for (const TGToolID& tool : {selectionToolID, lassoSelectionToolID, zoomToolID, eyeDropperToolID}) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
        EXPECT_FALSE(typedWith(tool));
        EXPECT_NEAR(Objects()[0].Bounds().Width(), 4 * kCm, 1e-6);
    }
}

TEST_F(DrawingByNumbers, AConnectedLineBeginsWhereThatIsTyped)
{
    Choose(lineToolID);
    TGUserDefaults::SetLineToolMode(1);
    Clicks({{100, 100}, {200, 130}});
    Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_A}); // otherwise, Tab would edit the selected line
    // In the connected mode, a line normally goes on from the end of the last one, here (200,
    // 130). A typed start has priority over that.
    BeginAt("5", "5");
    TypeInto({"10", "0"});
    Key(Qt::Key_Return);
    ExpectLastLine({TGPoint(5, 5) * kCm, TGPoint(15, 5) * kCm});
    // The first click only begins the next line, which starts at the end of the typed one and not
    // at (300, 300). The second click gives its end.
    Clicks({{300, 300}, {400, 350}});
    ExpectLastLine({TGPoint(15, 5) * kCm, {400, 350}});
    TGUserDefaults::ResetLineToolMode();
}

TEST_F(DrawingByNumbers, AConnectedLineIsMeasuredFromTheEndOfTheLastOne)
{
    const TGPoint end(300, 200);
    Choose(lineToolID);
    TGUserDefaults::SetLineToolMode(1);
    for (const char* const angle : {"0", "90"}) {
        // The click at (250, 230) is not a point of the next line, so the typed length and angle
        // must be measured from (300, 200).
        Clicks({{100, 200}, end, {250, 230}}); // the last click begins the next line
        TypeInto({"3", QString::fromLatin1(angle)});
        Key(Qt::Key_Return);
        ExpectLastLine({end, OnRay(end, 3 * kCm, atof(angle))});
        ClearSheet();
    }
    Clicks({{100, 200}, end, {300, 230}});
    TypeInto({"3"});
    Key(Qt::Key_Return);
    // Return confirmed only a length, so the line is not drawn until the tool is left. Its
    // direction is the one from the end at (300, 200) to the click at (300, 230), straight down.
    Choose(selectionToolID);
    ExpectLastLine({end, OnRay(end, 3 * kCm, 270)}); // a length alone leads toward the click
    TGUserDefaults::ResetLineToolMode();
}

/// Lines keep their angle, and squares stay squares, when only one value is typed.
TEST_F(DrawingByNumbers, ATypedOffsetLeavesTheConstraintAndATypedAngleReplacesIt)
{
    const TGPoint start(300, 250), flat(100, 40), steep(-40, -100);
    // While Shift is held, the flat pointer, 21.8° from the horizontal, is drawn at 30°, and the
    // steep one, at 68.2°, is drawn at 60°. A ΔX of 3 thus needs a ΔY of 3 · tan 30° = 1.73, and a
    // ΔY of 3 needs a ΔX of 1.73.
    const double slope = std::tan(DegToRad(30));
    const struct
    {
        TGToolID tool;
        QStringList typed;
        // `way` leads from the start to the expected end. One typed side of a square sets the
        // other, except for 0, which would leave nothing to draw: the height is then 100, taken
        // from the pointer. A typed angle replaces the constraint, so 45 stays 45 and the pointer
        // gives only the horizontal part.
        TGPoint pointer, way;
    } rows[] = {
        {rectangleToolID, {"3"}, flat, TGPoint(3, 3) * kCm},
        {rectangleToolID, {"", "3"}, steep, TGPoint(-3, -3) * kCm},
        {rectangleToolID, {"+3"}, steep, TGPoint(3, -3) * kCm},
        {rectangleToolID, {"0"}, flat, {0, 100}},
        {lineToolID, {"", "", "3"}, flat, TGPoint(3, 3 * slope) * kCm},
        {lineToolID, {"", "", "", "3"}, steep, TGPoint(-3 * slope, -3) * kCm},
        {lineToolID, {"", "", "3"}, {2, -100}, {3 * kCm, -100}}, // vertical lines have no such offset
        {lineToolID, {"", "45"}, flat, {100, 100}},
        {lineToolID, {"", "10"}, steep, {-40, -40 * std::tan(DegToRad(10))}},
        {lineToolID, {"3", "90"}, {100, 4}, {0, -3 * kCm}},
    };
    for (const auto& [tool, typed, pointer, way] : rows) {
        SCOPED_TRACE(qPrintable(typed.join(u'|')));
        Choose(tool);
        Click(start);
        Move(start + pointer);
        TypeInto(typed);
        Hold(Qt::Key_Shift);
        Click(start + pointer);
        LetGo(Qt::Key_Shift);
        // The last click is compared instead of an object, which works in the same way for lines
        // and for the rectangle with a width of 0.
        EXPECT_TRUE(EqualTPt(db->LastClick(), start + way, 1e-6))
            << (db->LastClick() - start).h << ", " << (db->LastClick() - start).v;
    }
}

/// The pointer moves across the drawing between the keystrokes.
TEST_F(DrawingByNumbers, AfterATypedStartThePointerGivesOnlyWhatNobodyTyped)
{
    const TGPoint start(8 * kCm, 6 * kCm);
    // The pointers lie on all four sides of the start at (226.8, 170.1). Since the start is typed,
    // unsigned values follow the axes, and none of these places may mirror them.
    const TGPoint pointers[] = {{500, 400}, {60, 60}, {60, 400}, {500, 60}};
    const struct
    {
        TGToolID tool;
        QStringList typed;
        TGPoint end;
        bool flipped = false;
    } rows[] = {
        {lineToolID, {"1", "30"}, OnRay(start, kCm, 30)},
        {lineToolID, {"", "", "1", "2"}, start + TGPoint(1, 2) * kCm},
        {lineToolID, {"", "", "-1", "2"}, start + TGPoint(-1, 2) * kCm},
        {lineToolID, {"", "", "1", "2"}, start + TGPoint(1, -2) * kCm, true},
        {rectangleToolID, {"1", "2"}, start + TGPoint(1, 2) * kCm},
        {ovalToolID, {"1", "2"}, start + TGPoint(1, -2) * kCm, true},
        {fwRectangleToolID, {"1", "2"}, start + TGPoint(1, 2) * kCm},
        {fwRoundedRectangleToolID, {"-1", "2"}, start + TGPoint(-1, 2) * kCm},
        {fwEllipseToolID, {"1", "2"}, start + TGPoint(1, -2) * kCm, true},
    };
    for (const auto& row : rows)
        for (const TGPoint& pointer : pointers) {
            SCOPED_TRACE(testing::Message()
                         << qPrintable(TGPickboard::GetToolByToolID(row.tool)->ToolName()) << " "
                         << qPrintable(row.typed.join(u' ')) << " at " << pointer.h << ", " << pointer.v);
            db->SetVerticalAxisFlipped(row.flipped);
            Choose(row.tool);
            QueueValues({"8", "6"}).Move(At(pointer));
            QueueValues(row.typed).Run();
            ASSERT_EQ(Objects().size(), 1u);
            TGRect bounds = Objects()[0].Bounds();
            // With the flipped axis, a typed Y of 6 lies 6 cm above the zero point, at v = -6 cm.
            // Shifting by 12 cm brings it to +6 cm, so the same expected ends serve both
            // directions. An end at -8 cm becomes 4 cm, which is the start minus 2.
            if (row.flipped)
                bounds.Offset({0, 2 * start.v}); // the start is above the zero point
            const TGRect expected(start, row.end);
            EXPECT_TRUE(SamePoint(bounds.TopLeft(), expected.TopLeft()));
            EXPECT_TRUE(SamePoint(bounds.BottomRight(), expected.BottomRight()));
            ClearSheet();
        }
}

TEST_F(DrawingByNumbers, ARectangleOnATypedSideLiesToTheRightOfIt)
{
    const TGPoint start(8 * kCm, 6 * kCm);
    for (const TGToolID& tool : {rotatedRectangleToolID, fwRotatedRectangleToolID})
        for (const double angle : {30, 210, 180})
            for (const TGPoint& pointer : {TGPoint(500, 400), {60, 60}, {500, 60}}) {
                SCOPED_TRACE(testing::Message() << (tool == rotatedRectangleToolID) << " " << angle << " at "
                                                << pointer.h << ", " << pointer.v);
                const QString shown = QString::number(angle);
                Choose(tool);
                QueueValues({"8", "6"}).Move(At(pointer));
                // The tools ask for the values in different steps. One takes length and angle of
                // the side and then the height; the other takes the angle alone and then both
                // sizes.
                QueueValues(tool == rotatedRectangleToolID ? QStringList{"5", shown} : QStringList{shown});
                player->Move(At(pointer));
                QueueValues(tool == rotatedRectangleToolID ? QStringList{"2"} : QStringList{"5", "2"}).Run();
                ASSERT_EQ(Objects().size(), 1u);
                // Turning (h, v) into (-v, h) gives the right-hand side for someone who walks
                // along the typed side. At 180° the side runs to the left, and across points up.
                const TGPoint along = OnRay({}, kCm, angle), across(-along.v, along.h);
                const TGPoint middle = Objects()[0].UnRtRect().MidPt();
                // The middle is half of 5 cm along the side and half of 2 cm across it, wherever
                // the pointer was.
                EXPECT_TRUE(SamePoint(middle, start + along * 2.5 + across))
                    << middle.h / kCm << ", " << middle.v / kCm;
                ClearSheet();
            }
}

TEST_F(DrawingByNumbers, ASignSaysTheSideWhereverThePointerIs)
{
    const TGPoint start(300, 250);
    for (const TGToolID& tool : {rectangleToolID, fwRectangleToolID, fwRoundedRectangleToolID,
                                 fwEllipticalArcToolID, fwEllipseToolID, fwPictureFrameToolID})
        for (const int sign : {1, -1}) {
            SCOPED_TRACE(testing::Message()
                         << qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()) << " " << sign);
            Choose(tool);
            // The pointer is put on the side opposite to the sign, 120 to the left for +3 and 120
            // to the right for -3, so that a tool that follows the pointer would fail.
            player->Click(At(start)).Move(At(start - TGPoint(120, 90) * sign));
            QueueValues({sign > 0 ? "+3" : "-3", "2"}).Run();
            ASSERT_EQ(Objects().size(), 1u);
            const TGPoint middle = Objects()[0].Bounds().MidPt();
            EXPECT_NEAR(middle.h, start.h + sign * 1.5 * kCm, 1e-6);
            // The height of 2 has no sign and follows the pointer, which is above the start for +3
            // and below it for -3. The middle is 1 cm away in that direction.
            EXPECT_NEAR(middle.v, start.v - sign * kCm, 1e-6) << "the pointer chooses what has no sign";
            ClearSheet();
        }
}

TEST_F(DrawingByNumbers, AHeightOverATypedLineLiesToTheRightOfIt)
{
    const TGPoint start(8 * kCm, 6 * kCm), end = OnRay(start, 5 * kCm, 30);
    for (const TGToolID& tool : {fwArcByChordToolID, fwBracketToolID})
        for (const TGPoint& pointer : {TGPoint(500, 400), {60, 60}})
            for (const int sign : {1, -1}) {
                SCOPED_TRACE(testing::Message()
                             << (tool == fwBracketToolID) << " " << sign << " at " << pointer.h);
                Choose(tool);
                QueueValues({"8", "6"});
                QueueValues({"5", "30"}).Move(At(pointer));
                QueueValues({QString::number(sign)}).Run();
                ASSERT_EQ(Objects().size(), 1u);
                // Going 90° clockwise from the line's 30° gives -60°, the right-hand side. A
                // positive height has to bulge there, and a negative one to the left.
                const TGPoint across = OnRay({}, 1, 30 - 90);
                // The exact shape differs between the tools, so only the side is tested: the
                // middle of the bounds must lie more than a point away from the middle of the
                // line, on the side of the sign.
                EXPECT_GT((Objects()[0].Bounds().MidPt() - MidPt(start, end)).Dot(across) * sign, 1);
                ClearSheet();
            }
}

/// Each tool must draw the same with clicks and with typed values. While typing, the pointer stays at the
/// first point.
TEST_F(DrawingByNumbers, EveryClickThatSetsAPlaceCanBeTyped)
{
    const TGPoint start(100, 100);
    const TGObject edge = LineShape({50, 100}, {470, 100}); // some of the tools start on this line
    // Each row is drawn twice and compared. `end` holds what a tool needs after its last point,
    // such as Return or the text of a leader, and does nothing for tools that finish by
    // themselves.
    const struct
    {
        TGToolID tool;
        Points offsets; ///< the distance of each point from the previous one
        std::function<void()> end = [] {};
    } rows[] = {
        {chainDimensionToolID, {{144, 0}, {0, 72}, {72, 0}, {108, 0}}, [this] { Tap(Qt::Key_Return); }},
        {stackDimensionToolID, {{144, 0}, {0, 72}, {72, 0}, {108, 0}}, [this] { Tap(Qt::Key_Return); }},
        {extensionLineToolID, {{144, 0}, {36, 72}}},
        {baseLineToolID, {{0, 144}}},
        {surveyDimensionToolID, {{144, 72}}},
        {angularDimension4PtToolID, {{144, 0}, {-72, 108}, {36, -36}}},
        {leaderTextToolID,
         {{72, -72}, {36, 0}},
         [this] {
             player->Type("Note");
             Tap(Qt::Key_Enter);
         }},
        {arcByChordToolID, {{144, 0}, {-72, 36}}},
        {dimensionFaceToolID, {{36, 72}}},
        {ToolNamed("Dual Dimension, Baseline"), {{0, 144}}},
        {ToolNamed("Dual Dimension, Face"), {{36, 72}}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(row.tool)->ToolName()));
        Given({edge});
        Choose(row.tool);
        player->Click(At(start));
        for (const TGPoint& offset : row.offsets)
            QueueValues(
                {"", "", QString::number(offset.h / 72) + u'"', QString::number(offset.v / 72) + u'"'});
        row.end();
        player->Run();
        EXPECT_FALSE(InEntry());
        const std::vector<TGObject> typed = Objects();
        ClearSheet();
        db->SetLastClick({}); // otherwise, points snap to the last click

        Given({edge});
        Choose(row.tool);
        player->Click(At(start));
        TGPoint place = start;
        for (size_t i = 0; i < row.offsets.size(); ++i) {
            if (i == 2 && row.tool.IsOneOf({chainDimensionToolID, stackDimensionToolID}))
                place = start + row.offsets[0]; // the third click only places the dimension line
            place += row.offsets[i];
            player->Move(At(place)).Click(At(place));
        }
        row.end();
        player->Run();
        // The edge alone is one object. Requiring more keeps two equal failures, where neither way
        // draws anything, from passing as the same shapes.
        EXPECT_GT(typed.size(), 1u);
        EXPECT_TRUE(SameShapes(typed, Objects()));
        ClearSheet();
    }
}

TEST_F(DrawingByNumbers, ALengthTypedAloneIsTheDistanceThatAClickSets)
{
    const TGObject level = LineShape({50, 200}, {470, 200}), slanted = LineShape({100, 100}, {500, 400});
    const struct
    {
        TGToolID tool;
        TGObject edge;
        Points clicks;
        // Each place is 90 points, which is 1.25", from the last click, for example (54, -72) or
        // (72, 54). The pointer lies on the same side but at another distance, so only the typed
        // length can make both results equal.
        TGPoint pointer, place; ///< 1.25" away
    } rows[] = {
        {extensionLineToolID, level, {{100, 200}, {244, 200}}, {180, 100}, {244, 110}},
        {extensionLineToolID, level, {{300, 100}, {300, 50}}, {180, 110}, {210, 50}},
        {chainDimensionToolID, level, {{244, 200}, {100, 200}}, {180, 270}, {100, 290}},
        {dimensionFaceToolID, level, {{100, 200}}, {160, 130}, {100, 110}},
        {arcByChordToolID, level, {{100, 300}, {260, 420}}, {300, 300}, {260 + 54, 420 - 72}},
        {breakToolID, slanted, {{180, 160}}, {250, 190}, {180 + 72, 160 + 54}},
        {breakToolID, slanted, {{420, 340}}, {330, 310}, {420 - 72, 340 - 54}},
    };
    for (const auto& row : rows) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(row.tool)->ToolName()));
        std::vector<TGObject> results[2];
        // The flag is also the index of the result: 0 for the click at the exact place, 1 for the
        // typed length with the pointer elsewhere.
        for (const bool types : {false, true}) {
            Given({row.edge});
            Choose(row.tool);
            Clicks(row.clicks);
            Move(row.pointer);
            if (types)
                TypeInto({"1.25\""});
            Click(types ? row.pointer : row.place);
            // Some tools go on asking for points after this one, and Return ends them. The others
            // are already finished.
            if (InEntry())
                Key(Qt::Key_Return);
            results[types] = Objects();
            ClearSheet();
            db->SetLastClick({});
        }
        // Two objects are expected for all tools: the edge and what was drawn at it, or the two
        // pieces that a break leaves of the edge.
        EXPECT_EQ(results[0].size(), 2u);
        EXPECT_TRUE(SameShapes(results[1], results[0]));
    }
}

/// A pointer that stays at the first point must not make the sides run back to it.
TEST_F(DrawingByNumbers, SidesInOneLineAreTypedWithTheMouseAtRest)
{
    const TGPoint start(300, 300);
    Points expected{start, start + TGPoint(kCm, 0), start + TGPoint(2 * kCm, 0), start + TGPoint(3 * kCm, 0)};
    for (const TGToolID& tool : {polygonToolID, smoothPolygonToolID, fwPolygonToolID})
        for (const QStringList& side : {QStringList{"1", "0"}, {"", "", "1", "0"}}) {
            SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
            Choose(tool);
            player->Click(At(start));
            for (int i = 0; i < 3; ++i) {
                for (const QString& text : side)
                    Tap(Qt::Key_Tab).Type(text);
                // A click confirms the values here, where QueueValues would press Return. The
                // empty steps after it serve the same purpose as there: the next Tab must meet the
                // next side.
                player->Click(At(start)).Do([] {}).Do([] {});
            }
            Tap(Qt::Key_Return).Run();
            ASSERT_EQ(Objects().size(), 1u);
            Points points = Objects()[0].PolygonRef().Points();
            if (tool == smoothPolygonToolID)
                points.pop_back(); // it contains its last point twice
            ExpectPoints(points, expected);
            ClearSheet();
        }
}

TEST_F(DrawingByNumbers, ASmoothPolygonIsTypedLikeAnyOther)
{
    // The sides lead 1 cm right, 1 cm up and 2 cm left, so the last point is 1 cm to the left of
    // the start and 1 cm above it.
    const TGPoint start(300, 300), last = start + TGPoint(-kCm, -kCm);
    Choose(smoothPolygonToolID);
    Click(start);
    for (const char* const angle : {"0", "90"}) {
        TypeInto({"1", angle});
        Click(start);
    }
    TypeInto({"2", "180"});
    Key(Qt::Key_Return);
    EXPECT_FALSE(InEntry());
    ASSERT_EQ(Objects().size(), 1u);
    // The last point is doubled, as after a second click on it, which makes the curve reach it.
    ExpectPoints(Objects()[0].PolygonRef().Points(),
                 {start, start + TGPoint(kCm, 0), start + TGPoint(kCm, -kCm), last, last});
}

TEST_F(DrawingByNumbers, TheTypedElbowOfALeaderStaysWhereverItsTextGoes)
{
    Choose(leaderTextToolID);
    player->Click(At({100, 300}));
    QueueValues({"", "", "2", "-1"}).Move(At({300, 200})).Click(At({300, 200})).Type("Note");
    Tap(Qt::Key_Enter).Run();
    ASSERT_EQ(Objects().size(), 1u);
    // The typed offsets put the elbow at (156.7, 271.7). The click at (300, 200) comes later and
    // gives only the horizontal place of the text, so the last piece stays level with the elbow.
    const TGPoint elbow(100 + 2 * kCm, 300 - kCm);
    ExpectPoints(Objects()[0].GroupList()[0].PolygonRef().Points(), {{100, 300}, elbow, {300, elbow.v}});
}

TEST_F(DrawingByNumbers, ReturnBeforeADimensionHasItsPlacePlacesNone)
{
    for (const TGToolID& tool : {chainDimensionToolID, extensionLineToolID})
        for (const bool beginsTyped : {false, true}) {
            Choose(tool);
            // The first point is typed in one pass and clicked in the other, because Return must
            // behave the same after both beginnings.
            beginsTyped ? QueueValues({"4", "4"}) : player->Click(At({100, 100}));
            QueueValues({"2", "0"});
            // The Return inside QueueValues already set the second point. This one comes while
            // only the place of the dimension is missing, and it has to end the entry without
            // drawing.
            Tap(Qt::Key_Return).Run();
            EXPECT_FALSE(InEntry());
            EXPECT_TRUE(Objects().empty());
        }
}

TEST_F(DrawingByNumbers, TheGapOfABreakIsTypedAtTheScaleOfItsObject)
{
    const Platform::TemporaryDefault allLayers{"TX10_AllLayers", true};
    const std::shared_ptr<TGLayer> detail = db->CurrentLayer(), plan = db->AddLayer();
    detail->SetEffectiveScale(50);
    plan->SetEffectiveScale(100);
    // The object is on the 1:50 layer in both passes, while the current layer changes. A gap of
    // 100 cm must be 2 cm on paper each time; at the scale of the other layer it would be 1 cm.
    for (const auto& current : {detail, plan}) {
        // The layer must be current before the line is added, so that the line belongs to it. Only
        // then is the layer under test made current.
        db->ChangeCurrentLayer(detail);
        Given({LineShape({100, 300}, {400, 300})});
        db->ChangeCurrentLayer(current);
        Choose(breakToolID);
        Click({150, 300});
        TypeInto({"100", "0"});
        Key(Qt::Key_Return);
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(
            SameShapes(LiveObjects(detail->LayerList()),
                       {LineShape({100, 300}, {150, 300}), LineShape({150 + 2 * kCm, 300}, {400, 300})}));
        ClearSheet();
    }
}

TEST_F(DrawingByNumbers, ASquarePolygonTakesTheLengthsOfItsSides)
{
    // After the first side, only lengths are typed, since each side stands at a right angle to the
    // one before. Their signs refer to the two directions of the rectangle: 3 goes across, -5 back
    // along the first side, -3 back to the start.
    const TGPoint start(8 * kCm, 6 * kCm), along = OnRay({}, kCm, 30), across(-along.v, along.h);
    const Points corners{start, start + along * 5, start + along * 5 + across * 3, start + across * 3};
    const auto lastPoints = [&] {
        const Points points = Objects().size() == 1 ? Objects()[0].PolygonRef().Points() : Points();
        ClearSheet();
        return points;
    };
    for (const TGPoint& pointer : {TGPoint(500, 400), {60, 60}}) {
        Choose(fwSquarePolygonToolID);
        QueueValues({"8", "6"});
        for (const QStringList& side : {QStringList{"5", "30"}, {"3"}, {"-5"}, {"-3"}}) {
            player->Move(At(pointer));
            QueueValues(side);
        }
        player->Run();
        // The fourth side ends at the start, which closes the polygon without a further Return.
        // The start is therefore also expected as the last point.
        EXPECT_FALSE(InEntry());
        ExpectPoints(lastPoints(), {corners[0], corners[1], corners[2], corners[3], corners[0]});
    }

    // The first side is drawn with two clicks, and must not change.
    player->Click(At({100, 100})).Move(At({172, 100})).Click(At({172, 100})).Move(At({300, 300}));
    // Unsigned lengths follow the pointer here. It is below (172, 100), so 1" leads 72 points down
    // to (172, 172); then it is at the left, so 0.5" leads 36 points to (136, 172).
    QueueValues({"1\""}).Move(At({100, 300}));
    QueueValues({"0.5\""});
    Tap(Qt::Key_Return).Run();
    ExpectPoints(lastPoints(), {{100, 100}, {172, 100}, {172, 172}, {136, 172}});
}

TEST_F(DrawingByNumbers, TheOuterEndOfASpiralIsTyped)
{
    // Both tools work on a selected object, so one is given and selected before each attempt.
    const TGObject ornament = BoxShape(TGObjectType::rect, {100, 100, 120, 110});
    for (const char* const name : {"Spiral", "Swirl"}) {
        const auto draw = [&](const std::function<void()>& outerEnd) {
            Given({ornament});
            db->SelectAll();
            Choose(ToolNamed(name));
            player->Click(At({300, 250}));
            outerEnd();
            player->Move(At({400, 260}));
            QueueValues({"2"}).Run();
            EXPECT_FALSE(InEntry());
            const std::vector<TGObject> drawn = Objects();
            ClearSheet();
            return drawn;
        };
        // The offsets of 2" and 0.5" are 144 and 36 points, which lead from (300, 250) to the
        // (444, 286) of the clicked attempt. The last value is typed in both attempts with the
        // pointer at the same place, so they differ only in how the outer end is set.
        const auto typed = draw([&] { QueueValues({"", "", "+2\"", "+0.5\""}); });
        const auto clicked = draw([&] { player->Move(At({444, 286})).Click(At({444, 286})); });
        EXPECT_GT(typed.size(), 1u) << name;
        EXPECT_TRUE(SameShapes(typed, clicked)) << name;
    }
}

TEST_F(DrawingByNumbers, TheEndOfAnArcByRadiusNeedsOnlyItsAngle)
{
    Choose(arcByRadiusToolID);
    std::vector<TGObject> arcs;
    for (const char* const length : {"3", ""})
        for (const bool isClicked : {false, true}) {
            // The clicked center and radius are the same as the typed ones: (11, 6) lies 3 cm to
            // the right of (8, 6), which is what length 3 and angle 0 mean.
            if (isClicked)
                Clicks({TGPoint(8, 6) * kCm, TGPoint(11, 6) * kCm});
            else
                BeginAt("8", "6");
            if (!isClicked) {
                TypeInto({"3", "0"});
                Key(Qt::Key_Return);
            }
            TypeInto({QString::fromLatin1(length), "120"});
            Key(Qt::Key_Return);
            EXPECT_FALSE(InEntry());
            ASSERT_EQ(Objects().size(), 1u);
            // Only the size of the angle is compared, because the direction of the arc is not the
            // subject here.
            EXPECT_NEAR(std::abs(Objects()[0].ArcAngle()), DegToRad(120), 1e-6);
            arcs.push_back(Objects()[0]);
            ClearSheet();
        }
    // The clicked pass follows the typed one for each length, so entries 0 and 2 are the typed
    // arcs with and without a length for the end. They must be equal, since the radius is already
    // known.
    EXPECT_TRUE(SameShape(arcs[0], arcs[2]));
}

TEST_F(DrawingByNumbers, AClickAfterATypedPointGoesWhereItIs)
{
    const TGPoint first(300, 150), last(250, 350);
    for (const TGToolID& tool : {oval3PtToolID, arc3PtToolID, arcByRadiusToolID}) {
        const bool isByRadius = tool == arcByRadiusToolID;
        Choose(tool);
        SCOPED_TRACE(qPrintable(CurrentTool()->ToolName()));
        Click(first);
        Move({400, 200});
        TypeInto(isByRadius ? QStringList{"3", "0"} : QStringList{"14", "8"});
        // The first click confirms the typed point and must not count with its own position. The
        // second has nothing typed and has to count exactly where it is.
        Clicks({{400, 200}, last});
        ASSERT_EQ(Objects().size(), 1u);
        const TGRect circle = Objects()[0].UnRtRect();
        if (isByRadius)
            EXPECT_NEAR(Objects()[0].ArcAngle(), (last - first).Angle(), 1e-6);
        else
            EXPECT_NEAR(LineLength(circle.MidPt(), last), circle.Width() / 2, 1e-6);
        ClearSheet();
    }
    const TGPoint start = first + TGPoint(32.2, 12.2);
    // No tool is chosen again, so these clicks go to arcByRadiusToolID, the last one of the loop.
    // The pointer stays where the arc begins, so the end would have the same angle as the
    // beginning and the arc would have no extent.
    Click(first);
    Move(start);
    TypeInto({"0.6"});
    Click(start);
    Key(Qt::Key_Return);
    EXPECT_TRUE(Objects().empty()) << "the arc would be invisible";
}

TEST_F(DrawingByNumbers, ReturnDuringADragSetsOnePoint)
{
    Choose(arc3PtToolID);
    Press({300, 150});
    Move({400, 200});
    TypeInto({"14", "8"});
    // Return sets the second point while the button is still down. The release after it belongs to
    // the same drag and must not set the third point, which would finish the arc too early.
    Key(Qt::Key_Return);
    Move({420, 210});
    Release({420, 210});
    ASSERT_TRUE(InEntry());
    Click({250, 350});
    EXPECT_FALSE(InEntry());
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(DrawingByNumbers, AnOffsetShowsTheSideOnWhichItWillBeDrawn)
{
    const auto* const offset = window->editViewController()->field(2);
    const TGPoint start(300, 250), left(150, 290), right(420, 300);
    Choose(lineToolID);
    Click(start);
    Move(left);
    TypeInto({"", "", "1"});
    Key(Qt::Key_Tab);
    // Leaving the field shows the side that the pointer has chosen: the typed 1 becomes -1 cm
    // while the pointer is at the left. This is only a display, and the click at the right still
    // gives +1 cm.
    EXPECT_NEAR(offset->unitValue(), -kCm, 1e-6);
    Click(right);
    EXPECT_NEAR(Objects().back().Line().Delta().h, kCm, 1e-6) << "it was typed without a side";
    for (const char* const signedOffset : {"+1", "-1"}) {
        Click(start);
        // The pointer stays on the wrong side for the sign. Leaving the field with Tab must not
        // make the tool forget that a sign was typed.
        Move(*signedOffset == '+' ? left : right);
        TypeInto({"", "", QString::fromLatin1(signedOffset)});
        Key(Qt::Key_Tab);
        Click(*signedOffset == '+' ? left : right);
        EXPECT_NEAR(Objects().back().Line().Delta().h, *signedOffset == '+' ? kCm : -kCm, 1e-6);
    }
}

TEST_F(DrawingByNumbers, ARowOfShapesAndTextsAtTypedPlacesKeepsItsSizes)
{
    const auto fill = [this] { doFillColorMenu(db, cmdFillColor + 4); };
    std::vector<TGRect> expected;
    // Each pass fills one column, whose left edge is at 2, 6 or 10 cm. Each shape is filled right
    // after it was typed, which must neither change its size nor keep the next Tab from leading to
    // a new start.
    for (int place = 0; place < 3; ++place) {
        const double left = 2 + 4 * place;
        const auto beginAt = [&](int row) { BeginAt(QString::number(left), QString::number(row)); };
        Choose(rectangleToolID);
        beginAt(2);
        TypeInto({"3", "1"});
        Key(Qt::Key_Return);
        fill();
        expected.push_back(TGRect(left, 2, left + 3, 3));

        Choose(polygonToolID);
        beginAt(4);
        TypeInto({"", "", "3", "0"});
        // The click confirms the typed corner from a place far away, so a corner at the pointer
        // would spoil the bounds.
        Click({60, 400});
        TypeInto({"", "", "0", "2"});
        Key(Qt::Key_Return);
        fill();
        expected.push_back(TGRect(left, 4, left + 3, 6));

        // The pointer is over an existing text, but a new text must be created.
        Choose(advancedTextToolID);
        player->Move(At({2.2 * kCm, 8 * kCm - 4}));
        QueueValues({QString::number(left), "8"}).Type("Room");
        Tap(Qt::Key_Enter).Run();
        fill();
        // A text has no expected size, but its empty entry keeps the indices of both lists equal.
        // Its left edge is compared below with the polygon before it, which has the same column.
        expected.push_back({});
    }
    const std::vector<TGObject> drawn = Objects();
    ASSERT_EQ(drawn.size(), expected.size());
    for (size_t i = 0; i < drawn.size(); ++i) {
        if (drawn[i].ObjectType() == TGObjectType::kAdvText) {
            EXPECT_EQ(drawn[i].TextData()->GetText(), "Room");
            EXPECT_TRUE(drawn[i].TextData()->IsCaption());
            EXPECT_NEAR(drawn[i].TextData()->Bounds().left, expected[i - 1].left * kCm, 1e-6);
            continue;
        }
        const TGRect bounds = drawn[i].Bounds();
        EXPECT_TRUE(SamePoint(bounds.TopLeft(), expected[i].TopLeft() * kCm)) << i;
        EXPECT_TRUE(SamePoint(bounds.BottomRight(), expected[i].BottomRight() * kCm)) << i;
    }
}

TEST_F(DrawingByNumbers, TheFlatPatternOfABoxIsTypedWhileThePointerWanders)
{
    // A base of 5 × 4 with sides of 2, starting at the lower left corner of the left side.
    const std::pair<int, int> sides[] = {{2, 0},  {0, 2},  {5, 0},  {0, -2}, {2, 0},  {0, -4},
                                         {-2, 0}, {0, -2}, {-5, 0}, {0, 2},  {-2, 0}, {0, 4}};
    // The fixed seed makes the engine deliver the same sequence in each run, so a failure can be
    // repeated.
    std::mt19937 random(11);
    const auto wander = [&] { Move(TGPoint(350, 250) + RandomPoint(random, 200)); };
    const auto type = [&](const QString& value) {
        wander();
        Key(Qt::Key_Tab);
        wander();
        Type(value);
    };
    Choose(polygonToolID);
    type("3");
    type("8");
    Key(Qt::Key_Return);
    Points expected{TGPoint(3, 8) * kCm};
    for (const auto& [right, down] : sides) {
        // The two empty texts pass over length and angle. The offsets carry no sign unless they
        // are negative; since the start was typed, the pointer must not choose their side.
        type("");
        type("");
        type(QString::number(right));
        type(QString::number(down));
        expected.push_back(expected.back() + TGPoint(right, down) * kCm);
        Click(TGPoint(350, 250) + RandomPoint(random, 200));
    }
    // The last side closes the outline, which ends the entry without Return. That is why the
    // expected list contains the start twice, as its first and last point.
    EXPECT_FALSE(InEntry());
    ASSERT_EQ(Objects().size(), 1u);
    ExpectPoints(Objects()[0].PolygonRef().Points(), expected);
}

TEST_F(DrawingByNumbers, NobodyTypesTooFast)
{
    // Sends all keys within one step of the player, so the window gets no chance to open or focus
    // a field between them. Tools have to keep the keys in order until their fields are ready.
    const auto rush = [&](const QString& keys) {
        for (const QChar c : keys) {
            // Tab and Return need their own Qt codes. For the digits, the Qt code is equal to the
            // character code.
            const int key = c == u'\t' ? Qt::Key_Tab : c == u'\r' ? Qt::Key_Return : c.unicode();
            for (const auto type : {QEvent::KeyPress, QEvent::KeyRelease})
                qt_handleKeyEvent(window->windowHandle(), type, key, {}, c, false, 1);
        }
    };
    const auto drawn = [&](const TGToolID& tool, const QString& keys) {
        Choose(tool);
        player->Do([&] { rush(keys); }).Run();
        // The keys may be worked off only in later turns of the event loop. The loop waits for a
        // finished object and a closed entry, but not longer than 50 turns, so a failure does not
        // hang.
        for (int turn = 0; turn < 50 && (Objects().empty() || InEntry()); ++turn)
            player->Do([] {}).Run();
        EXPECT_EQ(Objects().size(), 1u);
        const TGObject object = Objects().empty() ? TGObject() : Objects()[0];
        Undo();
        return object;
    };
    const TGPoint start(3 * kCm, 4 * kCm);
    const TGLine line = drawn(lineToolID, "\t3\t4\r\t2\t90\r").Line();
    // An angle of 90 after a typed start leads up, so the end is 2 cm above the start and has the
    // smaller v.
    ExpectPoints({line.p1, line.p2}, {start, start - TGPoint(0, 2 * kCm)});
    // This tool runs an event loop for each step.
    const TGRect sides = drawn(fwRotatedRectangleToolID, "\t3\t4\r\t30\r\t5\t2\r").UnRtRect();
    EXPECT_NEAR(sides.Width(), 5 * kCm, 1e-6);
    EXPECT_NEAR(sides.Height(), 2 * kCm, 1e-6);

    Choose(lineToolID);
    // The last Tab opens a field that gets nothing more. After the rush is over, a key that is
    // typed normally has to arrive there exactly once.
    player->Do([&] { rush("\t3\t4\r\t"); }).Run();
    for (int turn = 0; turn < 20; ++turn) // enough for a slow machine
        player->Do([] {}).Run();
    Type("5"); // typing works normally again
    EXPECT_EQ(static_cast<QLineEdit*>(QApplication::focusWidget())->text(), "5");
    Key(Qt::Key_Escape);

    // The window already has the keyboard focus, but has not been notified yet.
    Choose(selectionToolID);
    Given({BoxShape(TGObjectType::rect, {100, 100, 200, 150})});
    db->SelectAll();
    ShowNewSelection(db);
    QApplication::setActiveWindow(nullptr);
    player->Do([&] { rush("\t4\r"); }).Run();
    // The rushed 4 must reach the width of the selected box, although Qt was just told that no
    // window is active.
    EXPECT_NEAR(Objects()[0].Bounds().Width(), 4 * kCm, 1e-6);
}

/// Clouds measure all corners from the first one, but Shift constrains each side from its start.
TEST_F(DrawingByNumbers, AnOffsetTypedWithShiftNeverThrowsACornerFarAway)
{
    Choose(fwCloudToolID);
    Clicks({{200, 100}, {400, 100}, {400, 200}});
    Move({203, 204});
    // A cloud starts with offsets, so the 1 is its ΔX. The pointer at (203, 204) is almost level
    // with the last corner at (400, 200), and Shift makes that side horizontal.
    TypeInto({"1"});
    Hold(Qt::Key_Shift);
    Click({203, 204});
    LetGo(Qt::Key_Shift);
    // The typed 1 cm counts from the first corner, at h = 200, and gives 228.3. The v of 200 comes
    // from the previous corner, because the side from there is horizontal.
    EXPECT_TRUE(SamePoint(TGDrawingToolBase::toolInSession()->pts().back(), {200 + kCm, 200}));
}

} // namespace
