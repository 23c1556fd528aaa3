/*
 * Plays clicks, drags and typed values to the tools that draw lines, points and arrows, then
 * compares the drawing or the saved settings with computed values. The fixture fills the tools'
 * settings before each test; clicks and drags read them, while an Option-click on an edge or the
 * options dialog writes them. Vertical coordinates grow downward, so an angle of 90 degrees leads
 * to smaller values. One inch is 72 points.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramProTools/SettingScenario.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Text/CreateTextObject.h"

namespace {

using T = TGObjectType;

class LineTools : public SettingScenario
{
protected:
    LineTools()
    {
        // Starts both tools at 54 points straight up, and LineRec at mode 0, plain lines, whatever
        // an earlier test left.
        for (const char* key : {"FLineToolSet", "OffPtToolSet"})
            SetVector(key, 54, 90);
        Set("LineRec", QVariantMap{{"TheMode", 0}});
    }
    // With oneWay off the length is centred on the click: 100 at angle 0 from (200, 300) runs from
    // 150 to 250.
    static void SetVector(const char* key, double length, double angle, bool oneWay = true)
    {
        Set(key, QVariantMap{{"Lgth", length}, {"Ang", angle}, {"OneWay", oneWay}});
    }
    /// A slow click, since a quick click on an empty part of the drawing returns to the Selection Tool.
    EventPlayer& Stamping(const TGPoint& point)
    {
        Pressing(point).After(0.2);
        return Releasing(point);
    }
    // Compares before it clears, so the next gesture starts on an empty drawing. The line must be
    // the sole object.
    testing::AssertionResult Made(const TGObject& line)
    {
        const testing::AssertionResult result = SameShapes(Objects(), {line});
        db->Clear();
        return result;
    }
    std::vector<TGPoint> Places() const
    {
        std::vector<TGPoint> places;
        for (const TGObject& object : Objects())
            places.push_back(object.DataPoint());
        return places;
    }
};

TEST_F(LineTools, AClickStampsTheSetLengthAndADragKeepsItsAngle)
{
    Choose(fwFixedLineToolID);
    Stamping({200, 300}).Run();
    EXPECT_TRUE(Made(LineShape({200, 300}, {200, 246})));
    SetVector("FLineToolSet", 100, 0, false);
    Stamping({200, 300}).Run();
    EXPECT_TRUE(Made(LineShape({150, 300}, {250, 300})));

    // The drag's offset (70, 30) is projected onto the set angle 0, which leaves 70 of length; the
    // set 100 no longer counts.
    SetVector("FLineToolSet", 100, 0);
    Dragging({200, 300}, {270, 330}).Run();
    EXPECT_TRUE(Made(LineShape({200, 300}, {270, 300})));
    // With Shift the drag keeps the set length: 5000 at scale 50 is 100 on paper, about 70.7 along
    // each axis. The first pointer alone would give about 63.6.
    SetVector("FLineToolSet", 5000, 45);
    // If the pointer is perpendicular to the line, it must not reverse the line.
    for (const TGPoint pointer : {TGPoint(250, 260), TGPoint(150, 250)}) {
        SetScale(50);
        Pressing({200, 300}).KeyDown(Qt::Key_Shift).Move(At(pointer));
        Releasing(pointer).KeyUp(Qt::Key_Shift).Run();
        const double reach = 100 / std::numbers::sqrt2;
        EXPECT_TRUE(Made(LineShape({200, 300}, {200 + reach, 300 - reach})));
    }
}

TEST_F(LineTools, AShiftClickConstrainsWhatWasNotTyped)
{
    const TGPoint start(200, 300), beside(300, 310);
    // Ends the gesture with Shift held, by a click or by Return. The existing line is selected to
    // give the move tool something to move.
    const auto boxOf = [&](const TGToolID& tool, const QStringList& typed, bool byReturn = false) {
        db->Clear();
        Given({LineShape({200, 300}, {200, 250})});
        db->SelectAll();
        Choose(tool);
        Clicking(start).Move(At(beside));
        for (const QString& text : typed)
            Tapping(Qt::Key_Tab).Type(text);
        With({Qt::Key_Shift}, [&] { byReturn ? Tapping(Qt::Key_Return) : Clicking(beside); });
        return Last().Bounds();
    };
    // One typed inch fixes 72 points and Shift settles the rest: lines and moves turn horizontal,
    // and the rectangle becomes 72 square. The move carries the line from 200 to 272.
    const struct
    {
        TGToolID tool;
        TGRect box;
    } rows[] = {
        {proLineToolID, {200, 300, 272, 300}},
        {linearMoveToolID, {272, 250, 272, 300}},
        {fwLeaderLineToolID, {200, 300, 272, 300}},
        {fwRectangleToolID, {200, 300, 272, 372}},
    };
    for (const auto& [tool, box] : rows) {
        SCOPED_TRACE(qPrintable(TGPickboard::GetToolByToolID(tool)->ToolName()));
        EXPECT_EQ(boxOf(tool, {"1\""}), box);
        // On some keyboards, digits are typed with Shift.
        EXPECT_NE(boxOf(tool, {"1\""}, true), box);
    }
    // With both sides typed, Shift has nothing left to decide: the box is 72 by 144, not a square.
    EXPECT_EQ(boxOf(fwRectangleToolID, {"1\"", "2\""}), TGRect(200, 300, 272, 444));
}

TEST_F(LineTools, ALineBeginsWhereItTouchesACircle)
{
    const TGObject circle = CircleShape({300, 300}, 50);
    Given({circle});
    Choose(fwFixedLineToolID);
    // The click is on the circle at 45 degrees, but a vertical line touches it at (350, 300), so
    // the start moves there and the end lies 54 above.
    const double reach = 50 / std::numbers::sqrt2;
    player->KeyDown(Qt::Key_T, "t");
    Stamping({300 + reach, 300 - reach}).KeyUp(Qt::Key_T).Run();
    EXPECT_TRUE(SameShapes(Objects(), {circle, LineShape({350, 300}, {350, 246})}));
}

TEST_F(LineTools, AnEdgeGivesLengthAndAngle)
{
    Given({BoxShape(T::rect, {100, 100, 300, 180})});
    Choose(fwFixedLineToolID);
    With({Qt::Key_Alt}, [&] { Clicking({200, 180}); });
    EXPECT_EQ(Setting("FLineToolSet").toMap()["Lgth"], 200);
    Choose(fwOffsetPointToolID);
    With({Qt::Key_Alt}, [&] { Clicking({280, 180}); });
    EXPECT_EQ(Setting("OffPtToolSet").toMap()["Ang"], 180);
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(LineTools, APointStandsAtTheSetDistance)
{
    Choose(fwOffsetPointToolID);
    Stamping({200, 300}).Run();
    EXPECT_EQ(Places(), (std::vector<TGPoint>{{200, 246}}));
    db->Clear();
    // Unlike the fixed line, this tool takes the angle from the drag and keeps the distance: 100
    // in all, 50 to each side.
    SetVector("OffPtToolSet", 100, 90, false);
    Dragging({200, 300}, {290, 300}).Run();
    EXPECT_EQ(Places(), (std::vector<TGPoint>{{150, 300}, {250, 300}}));
    db->Clear();
    // Typed values move both points.
    Pressing({200, 300}).Move(At({290, 300}));
    // One inch is measured from the start to a point, so the pair stands 72 to each side, 144
    // apart.
    Typing({"1", "0"});
    Releasing({290, 300}).Run();
    EXPECT_EQ(Places(), (std::vector<TGPoint>{{128, 300}, {272, 300}}));
}

TEST_F(LineTools, ARegionBecomesTheLinesOfItsOutlines)
{
    // Both outlines repeat their first point to close. The region strings them into a single path
    // of nine points; its two joining strokes between (400, 100) and (500, 130) are not edges and
    // must give no lines.
    const std::vector<TGPoint> outer{{400, 100}, {600, 100}, {600, 300}, {400, 100}},
        hole{{500, 130}, {580, 130}, {580, 210}, {500, 130}};
    std::vector<TGPoint> region = outer;
    region.insert(region.end(), hole.begin(), hole.end());
    region.push_back(outer.front());
    Shapes lines;
    for (const std::vector<TGPoint>& outline : {outer, hole})
        for (size_t corner = 1; corner < outline.size(); ++corner)
            lines.push_back(LineShape(outline[corner - 1], outline[corner]));
    Expect(
        {PolyShape(region)}, proLineToolID,
        [&] {
            With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking({500, 100}); });
        },
        lines);
}

TEST_F(LineTools, LinesLikeAnEdgeTakeOnlyItsPen)
{
    TGObject room = BoxShape(T::rect, {100, 100, 400, 200});
    room.SetFillPattern(kBlackPat());
    room.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    room.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    room.SetLineWidth(3);
    // An outline without a pattern is the exception: the lines take the width 3 from the room but
    // must get a visible pen.
    room.SetPenPattern(kNonePat());
    for (const char* const tool : {"Offset Line, Both Sides", "Pivot Line", "Line, Guide or Arrow"}) {
        SCOPED_TRACE(tool);
        db->Clear();
        Given({room});
        ChooseNamed(tool);
        // This tool converts the room's sides by an Option-Shift-click; the other two drag a new
        // line off the bottom edge.
        if (Chosen() == proLineToolID)
            With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking({200, 200}); });
        else
            Dragging({200, 200}, {200, 480}).Run();
        ASSERT_EQ(Last().ObjectType(), T::line);
        EXPECT_EQ(Last().PenSize(), 3);
        EXPECT_TRUE(Last().PenPattern()) << "it could not be seen";
        EXPECT_FALSE(Last().Filled() || Last().Gradient() || Last().Shadow() || Last().LiveArea());
    }
}

TEST_F(LineTools, TheTextAlongAShapeStaysWithItsLongestLine)
{
    TGObject words, sign = PolyShape({{100, 300}, {100, 200}, {400, 200}, {400, 300}});
    CreateTextObject(u"Exit"_qs, 12, false, false, 0, {}, words);
    TGAttributeRec look = sign.Attributes();
    look.SetTextOnPath(TGSharedResource<TGTextOnPath>(TGTextOnPath(*words.TextData())));
    sign.SetAttributes(look);
    Given({sign});
    Choose(proLineToolID);
    With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking({200, 200}); });
    ASSERT_EQ(Objects().size(), 3u);
    // The sides are 100, 300 and 100 long, so the text must be on the middle one and on no other.
    for (const TGObject& line : Objects())
        EXPECT_EQ(bool(line.TextOnPath()), line.Line().Length() == 300);
}

TEST_F(LineTools, ShapesBecomeLinesUnlessTheyAreLocked)
{
    const auto convert = [&](const TGPoint& where) {
        With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking(where); });
    };
    Given({BoxShape(T::rect, {100, 100, 300, 180}), PolyShape({{100, 300}, {200, 300}, {200, 380}}),
           PolyShape({{400, 300}})});
    Choose(proLineToolID);
    convert({200, 100});
    convert({150, 300});
    // 4 sides, 2 strokes and the untouched single point make 7.
    EXPECT_EQ(Objects().size(), 7u);
    Undo();
    Undo();
    // Taken after the undos. A locked box and a polygon of one point, which has no edge, must both
    // stay as they are and add no undo step.
    const quint64 place = UndoPlace();
    Lock(0);
    convert({200, 100});
    convert({400, 300});
    EXPECT_EQ(Objects().size(), 3u);
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(LineTools, TheOptionsTurnAndMirrorTheDirection)
{
    Choose(fwFixedLineToolID);
    SetVector("FLineToolSet", 54, 30);
    // Opens the dialog in one step and uses it in the next, when OpenDialog can find it. Results
    // build on one another: 30 mirrors to 180 - 30 = 150, a step adds or takes 5, and quarter 3
    // sets 270 outright.
    const auto expectAfter = [&](const std::function<void(QDialog&)>& change, double angle) {
        player->Do([&] { CallCurrentToolDialog(db); })
            .Do([&] {
                change(OpenDialog());
                OpenDialog().accept();
            })
            .Run();
        EXPECT_NEAR(Setting("FLineToolSet").toMap()["Ang"].toDouble(), angle, 1e-9);
    };
    const auto press = [](const char* button) { return [button](QDialog& dialog) { Push(dialog, button); }; };
    const auto step = [](int direction) {
        return [direction](QDialog& dialog) { emit Find<Stepper>(dialog).stepped(direction); };
    };
    expectAfter(press("mFlipHorzBtn"), 150);
    expectAfter(step(1), 155);
    expectAfter(step(-1), 150);
    expectAfter(press("mQuarterBtn3"), 270);
    expectAfter(press("mQuarterBtn0"), 0);
}

TEST_F(LineTools, OneToolDrawsLinesGuidesAndArrows)
{
    Choose(proLineToolID);
    Dragging({100, 300}, {200, 330}).Run();
    EXPECT_TRUE(Made(LineShape({100, 300}, {200, 330})));
    // Guides have their own list, which may already hold some, so the count is relative. Drawing
    // one must also turn hidden guides on again, or it would not be seen.
    const size_t guides = LiveObjects(db->GuideLineList()).size();
    Set("LineRec", QVariantMap{{"TheMode", 1}});
    db->SetGuidelinesVisible(false);
    Dragging({100, 300}, {200, 330}).Run();
    EXPECT_TRUE(db->GuidelinesVisible());
    EXPECT_TRUE(Objects().empty());
    EXPECT_EQ(LiveObjects(db->GuideLineList()).size(), guides + 1);

    Set("LineRec", QVariantMap{{"TheMode", 2}});
    Dragging({100, 300}, {100, 200}).Run();
    // The arrow is a group whose last part is the head, with its tip at the drag's end and its
    // wings 8 back and 8 aside. The first part has a thinner pen than the seventh.
    const std::vector<TGObject> parts = LiveObjects(Last().GroupList());
    ASSERT_EQ(parts.size(), 8u);
    EXPECT_TRUE(SameShapes({parts.back()}, {PolyShape({{92, 208}, {100, 200}, {108, 208}})}));
    EXPECT_LT(parts[0].PenSize(), parts[6].PenSize());
}

} // namespace
