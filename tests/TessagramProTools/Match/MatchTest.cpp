/*
 * Runs the Match command with a tool in hand, clicks an object and checks what the tool took over.
 * The usual flow is to place an object, choose a tool, start the command, click, and then read the
 * tool's attributes through Look. The global gMatchSetting governs what is copied. The click
 * belongs to the command, so it draws nothing, and the earlier tool must be in hand again
 * afterwards.
 */
#include "TessagramProTools/Match/Match.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramProTools/CommandScenario.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Text/CreateTextObject.h"

namespace {

TGObject Wide(TGObject object)
{
    object.SetPenColor(kRedColor());
    object.SetLineWidth(5);
    object.SetArrowAtEnd(true);
    return object;
}

class MatchCommand : public CommandScenario
{
protected:
    // The setting is global, so a test that narrows it would otherwise narrow the tests that
    // follow.
    ~MatchCommand() override { gMatchSetting = {}; }

    const TGAttributeRec& Look() const { return CurrentTool()->Attributes(); }
};

} // namespace

TEST_F(MatchCommand, GivesTheToolInHandTheLookAndTheLayerOfAnObject)
{
    Given({Wide(LineShape({100, 100}, {300, 100}))});
    // The line lies on layer 0; making layer 1 current lets the match show that it goes back to
    // the object's layer.
    db->AddLayer();
    db->ChangeCurrentLayer(1);
    EXPECT_FALSE(Item(u"Match"_qs)) << "the arrow has no look";
    // Leaves the rectangle as the tool before the line, so returning to a wrong tool after the
    // command would show.
    Choose(rectangleToolID);
    Choose(lineToolID);
    const quint64 before = UndoPlace();

    Choosing(u"Match"_qs);
    Clicking({200, 100}).Run();
    EXPECT_EQ(Chosen(), lineToolID);
    EXPECT_EQ(Look().PenColor(), kRedColor());
    EXPECT_EQ(Look().PenSize(), 5);
    EXPECT_TRUE(Look().ArrowAtEnd());
    EXPECT_EQ(Look().FillPattern(), kNonePat()) << "a line shows none";
    EXPECT_EQ(db->CurrentLayerIndex(), 0);
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Objects().size(), 1) << "the click was not the line tool's";

    Drag({100, 200}, {300, 250});
    EXPECT_EQ(Objects().back().PenColor(), kRedColor());
}

TEST_F(MatchCommand, AGradientIsPartOfTheFill)
{
    TGObject plain = BoxShape(TGObjectType::rect, {100, 100, 200, 200});
    plain.SetFillPattern(kBlackPat());
    TGObject shaded = BoxShape(TGObjectType::rect, {300, 100, 400, 200});
    shaded.SetFillPattern(kBlackPat());
    shaded.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    Given({plain, shaded});
    Choose(rectangleToolID);
    // The shaded box comes first: the plain one must then take the gradient away again.
    for (const TGObject& object : {shaded, plain}) {
        Choosing(u"Match"_qs);
        Clicking(object.Bounds().MidPt()).Run();
        EXPECT_EQ(Look().Gradient(), object.Gradient());
    }
}

TEST_F(MatchCommand, LinesTakeNoFillThatWouldShowWhenTheyAreJoined)
{
    TGObject shape = BoxShape(TGObjectType::rect, {100, 100, 200, 200});
    shape.SetFillPattern(kBlackPat());
    Given({HatchedShape(shape, TGHatchType::hatch)});
    Choose(lineToolID);
    Choosing(u"Match"_qs);
    Clicking({150, 150}).Run();
    EXPECT_FALSE(Look().Hatch());
    EXPECT_EQ(Look().FillPattern(), kNonePat());
}

TEST_F(MatchCommand, LinesAreSeenWithTheLookOfAnAreaWithoutAnOutline)
{
    TGObject area = BoxShape(TGObjectType::rect, {100, 100, 200, 200});
    area.SetFillPattern(kBlackPat());
    area.SetPenPattern(kNonePat());
    Given({area});
    for (const TGToolID& tool : {lineToolID, rectangleToolID}) {
        Choose(tool);
        // A copy, because Look refers to the tool's live attributes. It is put back at the end of
        // the pass so that the matched look does not stay with the tool.
        const TGAttributeRec before = Look();
        Choosing(u"Match"_qs);
        Clicking({150, 150}).Run();
        // The line tool must get a visible pen, as a line has nothing else to show; the rectangle
        // can do without, since its fill is seen.
        EXPECT_EQ(bool(Look().PenPattern()), tool == lineToolID);
        CurrentTool()->SetAttributes(before);
    }
}

TEST_F(MatchCommand, EscapeAndAMissChangeNothing)
{
    Given({Wide(LineShape({100, 100}, {300, 100}))});
    Choose(lineToolID);
    // Green, so that the line's red would be noticed if the miss or Escape still matched.
    CurrentTool()->SetPenColor(kGreenColor());
    Choosing(u"Match"_qs);
    Clicking({500, 400}).Run();
    Choosing(u"Match"_qs);
    Tapping(Qt::Key_Escape).Run();
    EXPECT_EQ(Look().PenColor(), kGreenColor());
    EXPECT_FALSE(InEntry());
}

TEST_F(MatchCommand, TakesOnlyWhatIsChosen)
{
    Given({Wide(LineShape({100, 100}, {300, 100}))});
    db->AddLayer();
    db->ChangeCurrentLayer(1);
    Choose(lineToolID);
    CurrentTool()->SetPenColor(kGreenColor());
    CurrentTool()->Attributes().SetPenSize(2);

    // Just the width may pass: 2 becomes 5, while green and layer 1 stay.
    gMatchSetting.DoLayer = false;
    gMatchSetting.SetAllAttributes(false);
    gMatchSetting.attributes.DoPenSize = true;
    Choosing(u"Match"_qs);
    Clicking({200, 100}).Run();
    EXPECT_EQ(Look().PenColor(), kGreenColor());
    EXPECT_EQ(Look().PenSize(), 5);
    EXPECT_EQ(db->CurrentLayerIndex(), 1);

    gMatchSetting.DoLayer = true;
    gMatchSetting.SetAllAttributes(false);
    Choosing(u"Match"_qs);
    Clicking({200, 100}).Run();
    EXPECT_EQ(db->CurrentLayerIndex(), 0);
}

TEST_F(MatchCommand, ATextGivesItsFontToTheTextToolAndItsColorToTheToolInHand)
{
    TGObject title;
    CreateTextObject(u"Title"_qs, 31, false, false, 0, {200, 200}, title);
    SetTextObjColor(kRedRGB, title);
    Given({title});
    const TGPickboardItemRef textTool = TGPickboard::GetToolByToolID(advancedTextToolID);
    textTool->SetPenColor(kGreenColor());
    // The line tool must come first. The text tool then still keeps its green and takes just the
    // size 31; its own pass turns it red, after which green could no longer be expected.
    for (const TGToolID& tool : {lineToolID, advancedTextToolID}) {
        Choose(tool);
        Choosing(u"Match"_qs);
        Clicking(Objects().back().Bounds().MidPt()).Run();
        const TGTextStyleRecord style = GetToolTextAttributes(db, textTool);
        EXPECT_EQ(style.FontSize(), 31);
        EXPECT_EQ(style.FontColor(), tool == advancedTextToolID ? kRedColor() : kGreenColor());
        EXPECT_EQ(Look().PenColor(), kRedColor());
    }
    // The tool outlives the test, so its color would pass on to later ones.
    textTool->SetPenColor(kBlackColor());
}
