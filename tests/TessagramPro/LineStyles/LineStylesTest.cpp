/*
 * Checks how line styles reach objects from global slots, which may be empty or hold an item with
 * attributes. The Reset functions put standard values into filled slots, and the Get functions
 * apply a slot's style to an object.
 */
#include "TessagramPro/LineStyles/LineStyles.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

TEST(LineStyles, AnEmptySlotChangesNothing)
{
    TGObject line(TGObjectType::line);
    line.SetLineWidth(7);
    line.SetArrowAtEnd(true);
    ResetStyleToolsAttributes(false);
    // Without an item in the slot the width of 7 stays, but the arrow still goes, since this
    // function removes arrows in either case.
    GetHairlineStyleNoArrows(&line);
    EXPECT_EQ(line.PenSize(), 7);
    EXPECT_FALSE(line.ArrowAtEnd());
}

TEST(LineStyles, ObjectsGetTheFactorysValuesAndResetsLeaveTheRest)
{
    // These slots are global, so they are filled by hand here and emptied at the end for the tests
    // that follow.
    const auto filled = {&gPointStyleToolNum, &gSectionLinToolNum, &gLdrLnStyleToolNum, &gTextBorderToolNum};
    for (LineStyleSlot* slot : filled) {
        *slot = std::make_shared<TGPickboardItem>("Style", TGToolID(), TGToolType::drawing, 0, TGToolAttr());
        (*slot)->Attributes().SetFillColor(kYellowColor());
        (*slot)->Attributes().SetEndCaps(TGLineCap::square);
    }
    ResetStyleToolsAttributes(true);

    TGObject line(TGObjectType::line);
    GetPointStyle(&line);
    EXPECT_EQ(line.PenColor(), kRedColor());
    EXPECT_DOUBLE_EQ(line.PenSize(), 0.0283464);
    // The reset sets colour and width but not the caps, so the square ones from the loop above
    // come through.
    EXPECT_EQ(line.EndCaps(), TGLineCap::square);
    GetLdrLineStyle(&line);
    EXPECT_TRUE(line.ArrowAtStart() && !line.ArrowAtEnd());
    EXPECT_NEAR(line.Arrow1()->Location().v, 1.108588, 1e-6);
    GetTextBorderStyle(&line);
    EXPECT_EQ(line.FillColor(), kYellowColor());

    ResetSectionlineStyleAttributes(false);
    GetSectionLineStyle(&line);
    EXPECT_EQ(line.PenSize(), 3);
    EXPECT_EQ(line.Dash()->Dashes(), (std::vector<double>{25, 6, 4, 6, 4, 6}));
    EXPECT_NEAR(line.Arrow2()->Location().h, 13.039999, 1e-6);
    // Resetting the section line must leave the other slots as they are.
    EXPECT_EQ(gPointStyleToolNum->PenColor(), kRedColor());
    for (LineStyleSlot* slot : filled)
        slot->reset();
}
