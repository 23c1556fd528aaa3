/*
 * Checks the needle, which takes up the look of one object and gives it to others. The first tests
 * play input: an Alt-click takes up, a click or a stroke applies, and a Shift-click changes all
 * objects that look like the one clicked. The NeedleLook tests call TakeFrom, ApplyTo and
 * ApplyToParts directly, to show what passes between shapes, lines, dimensions, texts and attached
 * groups. The others cover symbols, through ChangeAlikeObjects, and a style tool that is redefined
 * by the same Alt-click. Unchanged undo places and false results show where nothing was to be
 * done.
 */
#include "Harness/PaintedRegion.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Pickboard/ToolItemViews.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/SplineObjects.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "TessagramPro/Tools/Needle/AlikeObjects.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QScopedValueRollback>

#include <numbers>

using T = TGObjectType;

namespace {

TGObject Red(TGObject object)
{
    object.SetPenColor(kRedColor());
    object.SetLineWidth(5);
    return object;
}

class NeedleTool : public ProceduralScenario
{
protected:
    // Sounds are switched on because the tests learn from them whether the needle did anything.
    NeedleTool() { SetMuteSounds(false); }
    ~NeedleTool() override
    {
        // The tool is put away before the sounds are muted again, so the next test finds neither
        // in use.
        Choose(selectionToolID);
        SetMuteSounds(true);
    }

    void ClickWith(Qt::Key key, const TGPoint& point)
    {
        player->KeyDown(key);
        Clicking(point).KeyUp(key).Run();
    }
    void TakeUp(const TGPoint& point) { ClickWith(Qt::Key_Alt, point); }
    /// Whether each object has the red pen, from back to front.
    std::vector<bool> RedOnes() const
    {
        std::vector<bool> red;
        for (const TGObject& object : Objects())
            red.push_back(object.PenColor() == kRedColor());
        return red;
    }

    // SipSnd tells that a look was taken up, and NeedleSnd that one was given.
    HeardSounds heard;
};

// Four lines, 50 units apart: the outer two are red and 5 wide, the inner two plain. Answers from
// RedOnes follow this order.
const TGObject kRow[] = {Red(LineShape({100, 100}, {300, 100})), LineShape({100, 150}, {300, 150}),
                         LineShape({100, 200}, {300, 200}), Red(LineShape({100, 250}, {300, 250}))};
const Shapes kLines(std::begin(kRow), std::end(kRow));

} // namespace

TEST_F(NeedleTool, CarriesALookToOneObjectToAStrokeAndToAllAlike)
{
    using Answer = std::vector<bool>;
    Given(kLines);
    Choose(fwNeedleToolID);
    TakeUp({200, 100});
    EXPECT_TRUE(heard.contains("SipSnd"));
    // Noted after the look was taken up, so the comparisons below cover only what is applied.
    const quint64 before = UndoPlace();

    Click({200, 150});
    EXPECT_EQ(RedOnes(), Answer({true, true, false, true}));
    EXPECT_EQ(Objects()[1].PenSize(), 5);
    Undo();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(RedOnes(), Answer({true, false, false, true}));

    // The stroke crosses the two plain lines, at 150 and 200, and changes both. It is one undo
    // step: after the next change is undone too, the undo place is again the one noted above.
    Dragging({150, 120}, {150, 230}).Run();
    EXPECT_EQ(RedOnes(), Answer({true, true, true, true}));
    Undo();

    // Now the plain look is taken up, and a Shift-click on one red line reaches the other red one
    // as well.
    TakeUp({200, 150});
    ClickWith(Qt::Key_Shift, {200, 100});
    EXPECT_EQ(RedOnes(), Answer({false, false, false, false}));
    Undo();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(RedOnes(), Answer({true, false, false, true}));

    // Without this, the sounds of the earlier clicks would still be found.
    heard.clear();
    Click({200, 200});
    EXPECT_EQ(UndoPlace(), before) << "it looks so already";
    EXPECT_FALSE(heard.contains("NeedleSnd"));
}

TEST_F(NeedleTool, OnlyShapesLoseTheirPenWithTheLookOfAnArea)
{
    // One letter for each object, from back to front: x with a pen pattern, - without one.
    const auto pens = [this] {
        std::string pens;
        for (const TGObject& object : Objects())
            pens += object.PenPattern() ? 'x' : '-';
        return pens;
    };
    TGObject area = BoxShape(T::rect, {500, 100, 600, 200}), box = BoxShape(T::rect, {100, 200, 300, 300});
    area.SetPenColor(kRedColor()); // nobody sees it
    area.SetPenPattern(kNonePat());
    area.SetFillPattern(kBlackPat());
    // The box gets the look of the plain line, so the Shift-click on the box finds the line as
    // well. Only the box may lose its pen, because a line without one would vanish.
    box.SetAttributes(kRow[1].Attributes());
    Given({area, box, kRow[1], LineShape({100, 170}, {300, 170}, T::dimLine)});
    Choose(fwNeedleToolID);
    TakeUp({550, 150});
    ClickWith(Qt::Key_Shift, {100, 250});
    EXPECT_EQ(pens(), "--xx");
    EXPECT_EQ(Objects()[1].FillPattern(), kBlackPat());
    // Clicking the line and the dimension line directly must spare them too.
    Click({200, 150});
    Click({150, 170});
    EXPECT_EQ(pens(), "--xx");
    // The color is carried even though the area has no pen pattern, so the box counts as red while
    // the two lines keep their own color.
    EXPECT_EQ(RedOnes(), std::vector<bool>({true, true, false, false}));
}

TEST_F(NeedleTool, ASplineKeepsItsFillWithTheLookOfALine)
{
    TGObject pond;
    ConvertPolyToSpline({}, PolyShape(TGPolygonRef({100, 200, 300, 300}, 0).Points()), pond);
    // The curve is the first member of the spline's group, and it is this member that holds the
    // fill.
    pond.GroupList()[0].SetFillPattern(kWhitePat());
    Given({kRow[0], pond});
    Choose(fwNeedleToolID);
    TakeUp({200, 100});
    Click({200, 250});
    const TGObject curve = Objects()[1].GroupList()[0];
    EXPECT_EQ(curve.PenColor(), kRedColor());
    EXPECT_EQ(curve.FillPattern(), kWhitePat());
}

TEST_F(NeedleTool, AllThatLookAlikeTakesBothValuesOfADualDimension)
{
    // Puts the global dimension settings back when the test ends, even if an assertion leaves it
    // early.
    const QScopedValueRollback dimensions(gDimLineSet);
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    Clicking({100, 300}), Clicking({244, 300}).Run();
    ASSERT_EQ(Objects().size(), 2u);
    // A plain line that borrows the attributes of the first value. It gives the Shift-click
    // something to hit whose look is exactly that of the dimension. The two new objects join the
    // two values, which makes the four that are checked.
    TGObject alike = LineShape({100, 150}, {300, 150});
    alike.SetAttributes(Objects()[0].Attributes());
    Given({alike, kRow[0]});
    Choose(fwNeedleToolID);
    TakeUp({200, 100});
    ClickWith(Qt::Key_Shift, {200, 150});
    EXPECT_EQ(RedOnes(), std::vector<bool>(4, true));
    EXPECT_TRUE(Objects()[0].PenPattern());
    // The two values share a single dimension line. The second object takes the red color but must
    // not get a pen pattern, or the line would be drawn twice.
    EXPECT_FALSE(Objects()[1].PenPattern()) << "there is one line";
}

TEST_F(NeedleTool, TakesNoLookFromWhatCoversAWall)
{
    TGObject cover = BoxShape(T::rect, {100, 300, 200, 340});
    cover.SetPenPattern(kWhitePat());
    cover.SetFillPattern(kWhitePat());
    // The cover is grouped with a red line, but the Alt-click falls on the cover alone. Silence
    // shows that no look was taken from it.
    SetCover(cover);
    Given({GroupOf({cover, kRow[0]}), kRow[1]});
    Choose(fwNeedleToolID);
    TakeUp({150, 320});
    EXPECT_FALSE(heard.contains("SipSnd"));
}

TEST_F(NeedleTool, LeavesLockedObjectsAlone)
{
    db->SetUndo();
    // The lines are appended one by one because each has to be locked as it enters the list.
    for (const TGObject& line : kLines)
        db->CurrentList().Append(db, line)->SetLocked(true);
    Choose(fwNeedleToolID);
    TakeUp({200, 150});
    const quint64 before = UndoPlace();
    // The line is red and the look plain, so on an unlocked line both clicks would make an undo
    // step.
    Click({200, 100});
    ClickWith(Qt::Key_Shift, {200, 100});
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(NeedleTool, NewTextsHaveTheirColorAgainWhenTheDrawingGoes)
{
    const TGPickboardItemRef text = TGPickboard::GetToolByToolID(advancedTextToolID);
    text->SetPenColor(kRedColor());
    Choose(fwNeedleToolID);
    // The drawing goes while the needle is still the chosen tool. The text tool must have its red
    // pen at that moment, without waiting for another tool to be chosen.
    SetActiveDrawingWindow(nullptr);
    EXPECT_EQ(text->PenColor(), kRedColor());
    // The drawing comes back before the tool changes, and the text tool, which all tests share,
    // gets a black pen again.
    SetActiveDrawingWindow(db);
    Choose(selectionToolID);
    text->SetPenColor(kBlackColor());
}

TEST(NeedleLook, CarriesWhatBothKindsShow)
{
    NeedleLook look;
    TGObject box = Red(BoxShape(T::rect, {0, 0, 10, 10})), line = LineShape({0, 0}, {10, 0});
    box.SetFillColor(kGreenColor());
    box.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    box.SetArrowAtEnd(true);
    EXPECT_TRUE(look.TakeFrom(box));
    // An attempt that fails leaves the look as it was: the green and the gradient applied below
    // still come from the box.
    EXPECT_FALSE(look.TakeFrom(TGObject(T::user))) << "there is nothing to take up";

    TGObject other = BoxShape(T::oval, {0, 0, 10, 10});
    EXPECT_TRUE(look.ApplyTo(other));
    // The result tells whether anything changed, so a second application to the same object gives
    // false.
    EXPECT_FALSE(look.ApplyTo(other));
    EXPECT_EQ(other.FillColor(), kGreenColor());
    EXPECT_EQ(other.Gradient(), box.Gradient());
    EXPECT_TRUE(look.ApplyTo(line));
    EXPECT_EQ(line.PenSize(), 5);
    // The line takes the width of the box but not its arrowhead, which is a flag without meaning
    // on a box.
    EXPECT_FALSE(line.ArrowAtEnd());

    // Without these two choices the pen color stays as it was, and the gradient stays behind
    // together with the fill pattern.
    look.choices.DoPenColor = look.choices.DoFillPattern = false;
    other = BoxShape(T::oval, {0, 0, 10, 10});
    look.ApplyTo(other);
    EXPECT_NE(other.PenColor(), kRedColor());
    EXPECT_FALSE(other.Gradient());
}

TEST(NeedleLook, GivesTheArrowheadsOfADimensionAnotherShapeAndMovesNone)
{
    TGDB db;
    const TGSharedResource<TGLineEndType> slash(TGLineEndType({4, 4}, TGArrowType::slash, 2)),
        ball(TGLineEndType({3, 0}, TGArrowType::ball, 1));
    // One source has no arrowhead, the other a ball at its end only.
    TGObject plain = Red(LineShape({0, 0}, {10, 0})), arrow = plain.Copy();
    arrow.SetArrow2(ball);
    arrow.SetArrowAtEnd(true);
    // A dimension may be a single object or a group whose first member is the measuring line. Both
    // kinds start with slashes, but the group has them at both ends and the single one only at its
    // end.
    TGObject running = LineShape({0, 100}, {200, 100}, T::dimLine);
    TGObject whole = MakeDimensionObject(&db, TGLine({0, 100}, {200, 100}), {100, 150});
    whole.GroupList()[0].SetArrowAtStart(true);
    for (TGObject* const measuring : {&running, &whole.GroupList()[0]}) {
        measuring->SetArrow1(slash);
        measuring->SetArrow2(slash);
        measuring->SetArrowAtEnd(true);
    }
    const auto endsOf = [](const TGObject& object) {
        std::vector<std::pair<bool, bool>> ends;
        for (const TGObject& part :
             object.ObjectType() == T::grp ? LiveObjects(object.GroupList()) : std::vector{object})
            ends.emplace_back(part.ArrowAtStart(), part.ArrowAtEnd());
        return ends;
    };
    // From the plain line the slashes stay as they are. From the one with an arrowhead, both ends
    // get the ball, although the source shows it at one end only.
    for (const auto& [source, shape] : {std::pair(plain, slash), {arrow, ball}})
        for (const TGObject& dimension : {running, whole}) {
            NeedleLook look;
            EXPECT_TRUE(look.TakeFrom(source));
            // Each source needs an untouched dimension, and the ends are compared with the
            // original afterwards.
            TGObject changed = dimension.Copy();
            EXPECT_TRUE(ApplyToParts(look, changed, nullptr));
            // The shape may change, but an end that had no arrowhead must not get one, and no end
            // may lose its own.
            EXPECT_EQ(endsOf(changed), endsOf(dimension));
            const TGObject& measuring = changed.ObjectType() == T::grp ? changed.GroupList()[0] : changed;
            EXPECT_EQ(measuring.PenColor(), kRedColor());
            EXPECT_EQ(measuring.Arrow1(), shape);
            EXPECT_EQ(measuring.Arrow2(), shape);
        }
}

TEST(NeedleLook, AttachedLinesAreFilledAndDrawnOnce)
{
    TGDB db;
    db.SetUndo();
    for (const TGObject& piece : {LineShape({0, 0}, {100, 0}), ArcShape({50, 0}, 50, 90, 180)})
        db.CurrentList().Append(&db, piece)->Select();
    AttachSelected(&db, true);
    TGObject attached = LiveObjects(db.CurrentList()).at(0);
    ASSERT_EQ(attached.SpecialGroupKind(), TGGroupType::attach);
    NeedleLook look;
    EXPECT_TRUE(look.TakeFrom(Red(BoxShape(T::rect, {0, 0, 10, 10}))));
    EXPECT_TRUE(ApplyToParts(look, attached, nullptr));
    // Applying the same look again must find nothing to change. It would, if the parts were given
    // a fill or a pen that is then taken away from them.
    EXPECT_FALSE(ApplyToParts(look, attached, nullptr));
    for (const TGObject& part : attached.GroupList()) {
        // The first member is the joined outline: it takes the fill, and the pieces after it take
        // the pen. Members are told apart by address, so the loop has to go through them by
        // reference.
        const bool isOutline = &part == &attached.GroupList()[0];
        EXPECT_EQ(bool(part.PenPattern()), !isOutline);
        EXPECT_EQ(bool(part.FillPattern()), isOutline);
    }
    // Pieces lose their pens here, although a line by itself would keep one, since the filled
    // outline still shows the object.
    look.attributes.SetPenPattern(kNonePat());
    EXPECT_TRUE(ApplyToParts(look, attached, nullptr));
    for (const TGObject& part : attached.GroupList())
        EXPECT_FALSE(part.PenPattern()) << "the outline is filled";
}

TEST(NeedleLook, OneOfManyAlikeKeepsItsArrowheads)
{
    const TGSharedResource<TGLineEndType> head(TGLineEndType({9, 3}, TGArrowType::arrow, 5));
    TGObject leader = Red(LineShape({0, 0}, {10, 0}));
    leader.SetArrow1(head);
    NeedleLook look;
    look.attributes.SetArrowAtStart(true);
    // With a second argument, the arrowhead that the object already has is kept, while the flag
    // that shows it at the start still comes from the look. Without that argument, as below, the
    // look's own arrowhead replaces it.
    EXPECT_TRUE(look.ApplyTo(leader, &leader));
    EXPECT_TRUE(leader.ArrowAtStart());
    EXPECT_EQ(leader.Arrow1(), head);
    look.ApplyTo(leader);
    EXPECT_NE(leader.Arrow1(), head);

    look.attributes.SetArrow1(head);
    TGObject bare = Red(LineShape({0, 0}, {10, 0}));
    EXPECT_TRUE(look.ApplyTo(bare, &bare));
    EXPECT_EQ(bare.Arrow1(), head) << "it had none to keep";
}

TEST(NeedleLook, LettersTakeColorAndFont)
{
    NeedleLook look;
    TGObject title;
    CreateTextObject(u"Title"_qs, 12, false, false, std::numbers::pi / 2, {0, 0}, title);
    // The text is turned by a quarter, so its beginning is the top edge of its bounds and not the
    // left one.
    const double start = title.Bounds().top;
    TGObject dimension(T::dimLine);
    dimension.SetLinePts({0, 0}, {100, 0});
    dimension.SetTextSize(31);
    // The dimension lends only its text size here: the title grows from 12 to 31.
    EXPECT_TRUE(look.TakeFrom(dimension));
    EXPECT_TRUE(look.ApplyTo(title));
    EXPECT_NEAR(title.Bounds().top, start, 1e-6) << "the text begins at the same place";
    NeedleLook ofTitle;
    EXPECT_TRUE(ofTitle.TakeFrom(title));
    EXPECT_EQ(ofTitle.text.FontSize(), 31);

    // Keeps the letters as they were, to show that the color of letters alone is enough for two
    // texts not to match.
    const TGObject black = title.Copy();
    SetTextObjColor(kRedRGB, title);
    EXPECT_TRUE(ofTitle.TakeFrom(title));
    EXPECT_EQ(ofTitle.attributes.PenColor(), kRedColor()) << "that of the letters, not of the pen";
    EXPECT_FALSE(AttributesMatch(black, title));
}

class AlikeParts : public ToolBench
{
};

TEST_F(AlikeParts, SymbolsChangeWithADefinitionOfTheirOwn)
{
    const auto instances = [this] { return LiveObjects(db->CurrentList()); };
    // The scene has four entries: an instance of a red symbol, a locked copy of it, a group that
    // contains another copy, and a loose red line.
    Given(Red(LineShape({0, 0}, {10, 0})))->Select();
    db->CreateSymbolFromSelection();
    const TGObject instance = instances().at(0);
    ASSERT_EQ(instance.ObjectType(), T::user);
    Given(instance.Copy())->SetLocked(true);
    Given(GroupOf({instance.Copy(), LineShape({0, 0}, {5, 5})}));
    Given(Red(LineShape({0, 50}, {10, 50})));

    NeedleLook green;
    green.attributes = *TGObject(T::line).AttributeRef();
    green.attributes.SetPenColor(kGreenColor());
    db->SetUndo();
    // The red line given as the model isn't part of the drawing; only its look is compared.
    EXPECT_TRUE(ChangeAlikeObjects(db, Red(LineShape({}, {1, 1})), green));

    const auto colorOf = [](const TGObject& symbol) { return symbol.SymList()[0].PenColor(); };
    const std::vector<TGObject> after = instances();
    ASSERT_EQ(after.size(), 4u);
    EXPECT_EQ(colorOf(after[0]), kGreenColor());
    EXPECT_EQ(colorOf(after[1]), kRedColor()) << "it is locked";
    EXPECT_EQ(colorOf(after[2].GroupList()[0]), kGreenColor());
    // Both changed instances share one new definition. The locked one stays red, which it could
    // not if the old definition had been changed in place.
    EXPECT_EQ(after[0].SymbolData().ID(), after[2].GroupList()[0].SymbolData().ID());
    EXPECT_EQ(after[3].PenColor(), kGreenColor());
    db->Undo();
    EXPECT_EQ(colorOf(instances()[0]), kRedColor());
}

TEST_F(NeedleTool, AStyleIsGivenAndRedefined)
{
    Given(kLines);
    SetCurrentTool(gHiddenLineToolNum);
    // With a style tool in hand, a click gives its style to the object, here the dashes of a
    // hidden line.
    Click({200, 150});
    EXPECT_TRUE(Objects()[1].Dashed());

    TGPickboardController& palette = *GetPaletteControllerFromToolID(gHiddenLineToolNum->ToolID());
    // The palette must be on screen and have done its first painting before PaintedRegion begins
    // to watch. Otherwise that painting would count as the answer to the Alt-click.
    palette.window()->orderFront();
    QCoreApplication::processEvents();
    const PaintedRegion picture(*palette.toolView()->viewFromTool(gHiddenLineToolNum));
    // An Alt-click works the other way round: the style becomes that of the line, red and without
    // dashes.
    TakeUp({200, 100});
    QCoreApplication::processEvents();
    EXPECT_FALSE(picture.region.isEmpty()) << "it shows the style";
    palette.window()->hide();
    TGObject line(T::line);
    GetHiddenLineStyle(&line);
    EXPECT_EQ(line.PenColor(), kRedColor());
    EXPECT_FALSE(line.Dashed());
    // The style tools are shared, so they get their usual attributes back.
    ResetStyleToolsAttributes(false);
}
