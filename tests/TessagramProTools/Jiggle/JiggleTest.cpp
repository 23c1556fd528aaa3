/*
 * Runs the Jiggle command on selected objects and checks its random shifts, turns and color
 * changes. As the outcome differs from run to run, the tests check limits and what must stay the
 * same, not exact positions. The command takes its options from the global gJiggleSet, which each
 * test fills before running it. The last test reads a settings record without any drawing.
 */
#include "TessagramProTools/Jiggle/Jiggle.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "TessagramProTools/CommandScenario.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

class Jiggling : public CommandScenario
{
protected:
    // Resets the global settings in the destructor, which also runs when a failed ASSERT leaves
    // the test early.
    ~Jiggling() override { gJiggleSet = {}; }

    void Jiggle() { Choosing(u"Jiggle"_qs).Run(); }
};

TGObject Box(const TGPoint& corner)
{
    TGObject box = BoxShape(T::rect, {corner.h, corner.v, corner.h + 100, corner.v + 50});
    box.SetFillPattern(kBlackPat());
    return box;
}

} // namespace

TEST_F(Jiggling, ShiftsWhatIsSelectedAndFreeWithinItsReach)
{
    EXPECT_FALSE(Item(u"Jiggle"_qs)) << "nothing is selected";
    // The first box is free, the second will be locked in the same place, and the third lies at
    // the edge of the drawing, where a shift could push it out.
    Given({Box({300, 300}), Box({300, 300}), Box({1900, 0})});
    db->CurrentList()[1].SetLocked(true);
    db->SelectAll();
    gJiggleSet.mJiggleMode = JiggleMode::relativeToSize;
    const quint64 before = UndoPlace();
    for (const JiggleType type : {JiggleType::both, JiggleType::horizontal, JiggleType::vertical}) {
        gJiggleSet.mJiggleType = type;
        Jiggle();
        const TGRect moved = Objects()[0].Bounds(), atCorner = Objects()[2].Bounds();
        const TGPoint shift = moved.TopLeft() - TGPoint(300, 300);
        EXPECT_GT(LineLength({}, shift), 0);
        // The limit holds for the length of the whole shift, not for h and v separately.
        EXPECT_LE(LineLength({}, shift), 7.5);
        // Compared in both directions: with type both, neither part of the shift may be zero.
        EXPECT_EQ(shift.v == 0, type == JiggleType::horizontal);
        EXPECT_EQ(shift.h == 0, type == JiggleType::vertical);
        EXPECT_TRUE(SameShape(Objects()[1], Box({300, 300})));
        EXPECT_TRUE(db->DrawingRect().Contains(atCorner));
        // Brings the boxes back for the next type. That one Undo reaches the old place shows that
        // a jiggle is a single step.
        Undo();
        EXPECT_EQ(UndoPlace(), before);
    }
}

TEST_F(Jiggling, BothValuesOfADualDimensionGoTheSameWay)
{
    const QScopedValueRollback dimensions(gDimLineSet);
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    Clicking({300, 300}), Clicking({444, 300}).Run();
    Choose(selectionToolID);
    // The first click hits an empty place, the second the dimension, which is then the selection
    // that Jiggle works on.
    Clicking({600, 400}), Clicking({320, 300}).Run();
    gJiggleSet.mJiggleMode = JiggleMode::relativeToSize;
    gJiggleSet.mRandomRotate = true;
    Jiggle();
    ASSERT_EQ(Objects().size(), 2u);
    // The partner must still be found after a random shift and turn, which is how the test sees
    // that both values moved together.
    EXPECT_TRUE(OtherOfPair(db->CurrentList(), Objects()[0]));
}

TEST_F(Jiggling, TurnsAndColorsWithoutAShift)
{
    TGObject gray = Box({300, 300}), blue = Box({600, 300});
    gray.SetFillColor(FernColor(90, 90, 90).ColorRef());
    blue.SetFillColor(FernColor(40, 60, 200).ColorRef());
    Given({gray, blue});
    db->SelectAll();
    // Without a shift, any change of place would have to come from the turn.
    gJiggleSet.mJiggleType = JiggleType::none;
    gJiggleSet.mColorNoiseMode = aColorNoiseMode::fill;
    gJiggleSet.mNoiseAmt = gJiggleSet.mBritNoiseAmt = kLeastNoiseAmount;
    gJiggleSet.mRandomRotate = true;
    Jiggle();
    EXPECT_NE(Objects()[1].FillColor(), blue.FillColor());
    EXPECT_NE(Objects()[0].FillColor(), gray.FillColor());
    // Noise may make a gray lighter or darker but must not tint it.
    EXPECT_TRUE(FernColor(Objects()[0].FillColor()).GrayScale());
    // The center stays, apart from rounding, while the shape differs: the box was turned about its
    // own middle.
    EXPECT_TRUE(Objects()[1].Bounds().MidPt() == blue.Bounds().MidPt() ||
                LineLength(Objects()[1].Bounds().MidPt(), blue.Bounds().MidPt()) < 1e-6);
    EXPECT_FALSE(SameShape(Objects()[1], blue));
}

TEST(JiggleSettings, WhatADialogRefusesCountsAsMissing)
{
    aJiggleRec set;
    // The first three values are refused one by one and leave 90, 144 and both in place, while the
    // valid 20 is still taken from the same input.
    set.Read({{"NoiseAmt", 0}, {"MaxJiggle", -3.0}, {"JiggleType", 9}, {"JigPercent", 20.0}});
    EXPECT_EQ(set.mNoiseAmt, 90);
    EXPECT_EQ(set.mMaxJiggle, 144);
    EXPECT_EQ(set.mJiggleType, JiggleType::both);
    EXPECT_EQ(set.mJigPercent, 20);
}
