/*
 * Checks how text objects are placed at a point, how font, size and traits are passed between
 * objects and style records, and how a turned text is measured. It also covers lending a style to
 * the text tool and the choice of a font by name. All tests run on the ToolBench fixture under the
 * name ToolTexts, which gives each of them a fresh active drawing.
 */
#include "TessagramPro/Text/ToolTexts.h"

#include "TessagramPro/Runtime/ToolServices.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Text/ToolTextAttributes.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

using Platform::Font;
using Platform::TextAlignment;
using ToolTexts = ToolBench;

namespace {

const TGPoint kPoint(100, 200);

// Color, alignment and the last value are fixed, so two styles made here differ only in font, size
// and traits.
TGTextStyleRecord Style(const char* font, double size, unsigned long traits = 0)
{
    return {font, size, traits, kBlackColor(), TextAlignment::Left, 0};
}

} // namespace

TEST_F(ToolTexts, TheyLieAtThePointAsAskedAndNeverWrap)
{
    for (const aHTextLoc h : {kTextLeft, kTextHCenter, kTextRight}) {
        for (const aVTextLoc v : {kTextTop, kTextVCenter, kTextBottom}) {
            for (const auto alignment : {TextAlignment::Left, TextAlignment::Right, TextAlignment::Center}) {
                aTextLocRec place;
                place.SetHVLoc(h, v);
                place.SetAlign(alignment);
                // Gives the point of the bounds that should lie at kPoint. It needs the location
                // values to run 0, 1, 2: halved, they give the near edge, the middle and the far
                // edge, so kTextRight with kTextTop means the upper right corner.
                const auto anchor = [&](const TGObject& text) {
                    return text.Bounds().TopLeft() + text.Bounds().Size() * TGPoint(double(h), double(v)) / 2;
                };
                TGObject plain, framed;
                GetTextLocObj("Section A to A", place, kPoint, plain);
                GetFWTextLocObj("Section A to A", place, kPoint, 0, framed);
                EXPECT_TRUE(LiesAt(anchor(plain), kPoint));
                // A framed text may lie a little off, hence the wider tolerance; the next test
                // finds it exactly 1 beyond the point when aligned right.
                EXPECT_TRUE(LiesAt(anchor(framed), kPoint, 1.5));
                // A wrapped text would be a line higher than the plain one.
                EXPECT_NEAR(framed.Bounds().Height(), plain.Bounds().Height(), 1e-6);
                EXPECT_EQ(framed.TextData()->TextAlignmet(), alignment);
                EXPECT_EQ(FernColor(framed.TextData()->TextColor()), KFernBlack());
            }
        }
    }
}

TEST_F(ToolTexts, AlignedRightTheyEndAtThePoint)
{
    aTextLocRecFW look;
    look.style.SetAlignment(TextAlignment::Right);
    TGObject text;
    GetTextLocObjFW("Kitchen", look, kPoint, text);
    EXPECT_NEAR(text.Bounds().right, kPoint.h, 1e-9);
    GetAdvancedTextLocObjFW("Kitchen", look, kPoint, 0, text);
    EXPECT_NEAR(text.Bounds().right, kPoint.h + 1, 1e-9);
    EXPECT_TRUE(TextNotJustCenter(text));
}

TEST_F(ToolTexts, OnlyThePartsThatAreAskedForAreCarriedOver)
{
    const TGTextStyleRecord before = Style("Liberation Sans", 10, Font::Bold),
                            other = Style("Liberation Serif", 30, Font::Italic);
    // The bits of parts stand for font (1), size (2) and traits (4). With 5, for instance, family
    // and traits come from other, and the size stays 10.
    for (int parts = 0; parts < 8; ++parts) {
        SCOPED_TRACE(parts);
        const bool font = parts & 1, size = parts & 2, traits = parts & 4;
        TGObject changed, source;
        GetaFWTextObj("Hall", before, changed);
        SetTextObjAttr(other, font, size, traits, changed);
        GetaFWTextObj("Hall", other, source);
        // Starting from before shows whether GetTextObjAttr leaves alone what wasn't asked for.
        TGTextStyleRecord read = before;
        GetTextObjAttr(source, font, size, traits, read);
        for (const Font& result : {changed.TextData()->TextFont(), read.Font()}) {
            EXPECT_EQ(result.FamilyName(), (font ? other : before).Font().FamilyName());
            EXPECT_EQ(result.Size(), size ? 30 : 10);
            EXPECT_EQ(result.Traits(), traits ? Font::Italic : Font::Bold);
        }
    }
}

TEST_F(ToolTexts, TopEdgeAndLineHeightOfATurnedText)
{
    TGObject one, two;
    GetaFWTextObj("Hall", Style("Liberation Sans", 20), one);
    GetaFWTextObj("Hall\nway", Style("Liberation Sans", 20), two);
    // The expected edge is taken from the upright text and then turned by the same angle about the
    // same point, so it doesn't depend on the function under test. It must be made before the text
    // is turned.
    TGObject edge = LineShape(two.Bounds().TopLeft(), {two.Bounds().right, two.Bounds().top});
    two.Rotate(db, 30, kPoint);
    edge.Rotate(db, 30, kPoint);
    TGLine top;
    double ofOne = 0, ofTwo = 0;
    GetTextObjInfo(one, top.p1, top.p2, ofOne);
    // This call overwrites top, so the check below is about the two-line text.
    GetTextObjInfo(two, top.p1, top.p2, ofTwo);
    EXPECT_TRUE(Runs(top, edge.Line().p1, edge.Line().p2));
    EXPECT_GT(ofOne, 20);
    // The height is that of one line, so the second line makes no difference.
    EXPECT_NEAR(ofOne, ofTwo, 1);
}

TEST_F(ToolTexts, ALentStyleIsGivenBack)
{
    const auto palette = std::make_shared<TGPickboard>(TGUUID());
    const auto tool = AddToolToPalette(0, advancedTextToolID, TGToolType::drawing, palette, "Text");
    const double before = GetToolTextAttributes(db, tool).FontSize();
    SetToOurTextState(db, Style("Liberation Sans", 33));
    TGTextStyleRecord lent;
    // Restoring does two things: it hands out the style that the tool had in the meantime, and
    // puts the tool's own style back.
    RestoreOurTextState(db, lent);
    EXPECT_EQ(lent.FontSize(), 33);
    EXPECT_EQ(GetToolTextAttributes(db, tool).FontSize(), before);

    tool->SetPenColor(kRedColor());
    SetToOurTextState(db, Style("Liberation Sans", 33));
    EXPECT_EQ(tool->PenColor(), kBlackColor());
    // No drawing is passed, so the pen color must come back from what was remembered when the
    // style was lent.
    RestoreOurTextState(nullptr, lent);
    EXPECT_EQ(tool->PenColor(), kRedColor()) << "the drawing has gone";
}

TEST_F(ToolTexts, AFontWithAStandInIsNotReplacedByTheSystemFont)
{
    EXPECT_EQ(GetNSTextAttr("Times-Roman", 12).font, Platform::Font("Times-Roman", 12));
    // An unknown name ends at the message font, in the size that was asked for.
    EXPECT_EQ(GetNSTextAttr("NoSuchFont", 12).font, Platform::Font::Message(12));
}
