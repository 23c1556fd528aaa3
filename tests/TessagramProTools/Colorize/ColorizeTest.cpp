/*
 * Runs the coloring commands from the menu on prepared lines and reads back the resulting pen
 * colors. CommandScenario finds and triggers the menu item, Given supplies the lines, and Colors
 * collects what the command left. The line styles are shared tools whose widths depend on the unit
 * system, so the fixture sets them back at the end.
 */
#include "TessagramProTools/Colorize/Colorize.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramProTools/CommandScenario.h"
#include "Tessagramdb/Attributes/TGColor.h"

namespace {

TGObject Pen(TGObject object, const TGSharedResource<TGColor>& color, double width = 1)
{
    object.SetPenColor(color);
    object.SetLineWidth(width);
    return object;
}

class ColorCommands : public CommandScenario
{
protected:
    // A test may have switched the styles to millimeters; without this, the tests after it would
    // start with those widths.
    ~ColorCommands() override { ResetStyleToolsAttributes(false); }

    // For a group this is the pen color of the group itself, not of its members, which have to be
    // looked up through GroupList.
    std::vector<RGBColor> Colors() const
    {
        std::vector<RGBColor> colors;
        for (const TGObject& object : Objects())
            colors.push_back(FernColor(object.PenColor()).RGB());
        return colors;
    }
};

const TGObject kLine = LineShape({100, 100}, {300, 100});

} // namespace

TEST_F(ColorCommands, ColorsTellTheWidths)
{
    for (const bool inMillimeters : {false, true}) {
        db->Clear();
        ResetStyleToolsAttributes(inMillimeters);
        std::vector<TGObject> lines;
        // Widths are taken from the styles and not written as numbers, so the same expectations
        // hold for inches and millimeters.
        for (const LineStyleSlot& style :
             {gHairlineToolNum, gNormalLineToolNum, gOutlineToolNum, gSectionLinToolNum})
            lines.push_back(Pen(kLine.Copy(), kGreenColor(), style->PenSize()));
        // A width of 7 belongs to none of the four styles, and such a line is expected to turn
        // black. The group after it repeats the outline width, to show that members are colored
        // too.
        lines.push_back(Pen(kLine.Copy(), kGreenColor(), 7));
        lines.push_back(GroupOf({lines[2].Copy()}));
        Given(lines);
        // Pending drawing is finished first, so that IsRedrawn reports what the command itself
        // caused.
        canvas->redrawNow();
        Choosing(u"Colorize All"_qs).Run();
        EXPECT_TRUE(IsRedrawn());
        const std::vector<RGBColor> colors = Colors();
        EXPECT_EQ(colors[0], FernColor(145, 113, 58).RGB());
        EXPECT_EQ(colors[1], FernColor(2, 173, 235).RGB());
        EXPECT_EQ(colors[2], kRedRGB);
        EXPECT_EQ(colors[3], FernColor(87, 44, 5).RGB());
        EXPECT_EQ(colors[4], kBlackRGB);
        EXPECT_EQ(Objects()[5].GroupList()[0].PenColor(), kRedColor());
        Undo();
        // A single undo must bring back green everywhere. Groups are skipped because they were
        // never given a pen color of their own.
        EXPECT_TRUE(std::ranges::all_of(Objects(), [](const TGObject& object) {
            return object.ObjectType() == TGObjectType::grp || object.PenColor() == kGreenColor();
        }));
    }
}

TEST_F(ColorCommands, BlackForTheCopierKeepsLayerColorsAndWhatIsLocked)
{
    Given({Pen(kLine.Copy(), kRedColor()), Pen(LineShape({100, 200}, {300, 200}), kRedColor())});
    // The locked line has to stay red while its neighbor turns black.
    db->CurrentList()[1].SetLocked(true);
    db->CurrentLayer()->SetColor(kGreenColor());
    const quint64 before = UndoPlace();

    canvas->redrawNow();
    Choosing(u"Black Color for All"_qs).Run();
    EXPECT_TRUE(IsRedrawn());
    EXPECT_EQ(Colors(), std::vector({kBlackRGB, kRedRGB}));
    // The layer's color is switched off but kept: the layer still reports green.
    EXPECT_FALSE(db->CurrentLayer()->LayerHasCustomColor());
    EXPECT_EQ(db->CurrentLayer()->Color(), kGreenColor()) << "a tick brings it back";
    const quint64 after = UndoPlace();
    // The second run finds everything black or locked already and must not add an empty undo step.
    Choosing(u"Black Color for All"_qs).Run();
    EXPECT_EQ(UndoPlace(), after) << "nothing was left to change";
    Undo();
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Colors(), std::vector({kRedRGB, kRedRGB}));
}
