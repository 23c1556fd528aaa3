/*
 * Checks how a tool's default sizes follow the units and scale of the drawing in front until
 * somebody changes them. A default is meant for paper and is multiplied by the scale, so 0.75 inch
 * becomes 3 inches at 1 : 4. The fixture registers its fields with a set of tools, announces a
 * tool change to have them updated, and passes them through a map to imitate a restart. The hole
 * stands alone, while the tube's two diameters are kept or replaced as a pair.
 */
#include "TessagramPro/Settings/FirstValues.h"

#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Commands/CurrentTool.h"

namespace {

/// Drawings in inches, and the settings of one tool: a hole, and the two diameters of a tube, which belong
/// together.
class FirstValuesOfATool : public ToolBench
{
protected:
    FirstValuesOfATool()
    {
        for (TGDB* const one : {&drawing, &mOther})
            one->SetDefaultUnits(TGUnitRecord(kInches, 3));
        Take();
    }

    // Announces a tool change as if a tool had just been taken, which is when the defaults are
    // worked out again.
    static void Take() { PostToolDidChangeNotification(); }
    QVariantMap Stored()
    {
        QVariantMap stored;
        SettingKeys key(SettingKeys::Writing, stored);
        mTools.Keys(key);
        return stored;
    }
    // Takes the map by value because SettingKeys needs one that it may alter, also when it only
    // reads.
    void Read(QVariantMap stored)
    {
        SettingKeys key(SettingKeys::Reading, stored);
        mTools.Keys(key);
    }

    void TurnTubeInsideOut()
    {
        // A change made inside Let counts as the tool's own, so the pair still follows the drawing
        // afterwards.
        mFirstTube.Let([this] { std::swap(mOutside, mInside); });
    }

    TGDB mOther;
    double mHole = Inches2Points(0.75), mOutside = Inches2Points(0.75), mInside = Inches2Points(0.5);

private:
    // Members are built in the order of their declaration. The set and the three sizes must stand
    // before the entries below, which refer to them.
    ToolSet mTools;
    const StoredSetting mStored{[this](SettingKeys& key) {
                                    key("Hole", mHole);
                                    key("Outside", mOutside);
                                    key("Inside", mInside);
                                },
                                mTools};
    FirstValues mFirstHole{"Hole", {OnPaper(mHole)}, mTools};
    FirstValues mFirstTube{"Tube", {OnPaper(mOutside), OnPaper(mInside, 14)}, mTools};
};

TEST_F(FirstValuesOfATool, FollowTheDrawingWhenAToolIsTakenAndWhenAnotherComesToTheFront)
{
    db->SetEffectiveScale(4);
    EXPECT_EQ(mHole, Inches2Points(0.75)) << "nobody has heard of the scale yet";
    Take();
    EXPECT_EQ(mHole, Inches2Points(3));
    mOther.SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    mOther.SetEffectiveScale(50);
    SetActiveDrawingWindow(&mOther);
    // In millimetres the 0.75 inch hole becomes a round 20, and 20 * 50 = 1000.
    EXPECT_NEAR(mHole, Millimeters2Points(1000), 1e-9);
    SetActiveDrawingWindow(db);
    EXPECT_EQ(mHole, Inches2Points(3));
}

TEST_F(FirstValuesOfATool, FollowTheUnitsAndTheScaleWithTheToolInHand)
{
    // This change by hand takes the tube out of the updates. The last line checks that it has
    // outlasted all of them.
    mInside = Inches2Points(1);
    db->SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    EXPECT_NEAR(mHole, Millimeters2Points(20), 1e-9);
    db->SetDefaultDrawingScale(50);
    EXPECT_NEAR(mHole, Millimeters2Points(1000), 1e-9);
    // The new layer has a scale of its own, so making it current gives 20 * 5 = 100.
    db->AddLayer()->SetEffectiveScale(5);
    db->ChangeCurrentLayer(0UL);
    db->ChangeCurrentLayer(1);
    EXPECT_NEAR(mHole, Millimeters2Points(100), 1e-9);
    mOther.SetDefaultDrawingScale(10);
    EXPECT_NEAR(mHole, Millimeters2Points(100), 1e-9) << "that drawing is not in front";
    EXPECT_EQ(mInside, Inches2Points(1));
}

TEST_F(FirstValuesOfATool, StayOnceSomebodyHasChangedThem)
{
    db->SetEffectiveScale(4);
    Take();
    // At the present scale of 4 the default would be 3 inches, so this value counts as somebody's
    // choice.
    mHole = Inches2Points(0.75); // equals the default at 1 : 1
    mInside = Inches2Points(1);
    Take();
    EXPECT_EQ(mHole, Inches2Points(0.75));
    SetActiveDrawingWindow(&mOther);
    EXPECT_EQ(mOutside, Inches2Points(3)) << "it belongs to the inner diameter";

    // It must still be so after a restart.
    const QVariantMap stored = Stored();
    // Values that occur nowhere else, so that the checks below can only pass with what Read brings
    // back.
    mHole = mOutside = mInside = 1;
    Read(stored);
    Take();
    EXPECT_EQ(mHole, Inches2Points(0.75));
    EXPECT_EQ(mInside, Inches2Points(1));
}

TEST_F(FirstValuesOfATool, FollowOnAfterTheNextStart)
{
    db->SetEffectiveScale(4);
    Take();
    const QVariantMap stored = Stored();
    mHole = 1;
    Read(stored);
    // The size was stored as 3 inches for a scale of 4. It is still recognised as a default and
    // becomes 0.75 * 48 = 36.
    db->SetEffectiveScale(48);
    Take();
    EXPECT_EQ(mHole, Inches2Points(36));
    // Two inches match no default, and nothing stored with them says otherwise, so they are kept.
    Read({{"Hole", Inches2Points(2)}}); // saved by a program without default sizes
    Take();
    EXPECT_EQ(mHole, Inches2Points(2));
}

TEST_F(FirstValuesOfATool, AreKnownInMillimetresToo)
{
    db->SetEffectiveScale(4);
    // 20 mm is the metric counterpart of 0.75 inch, so the hole is taken for a default and becomes
    // 3 inches. The inner diameter of 15 mm is no default and stays.
    Read({{"Hole", Millimeters2Points(20)}, // saved for 1 : 1 by a program that didn't say so
          {"Outside", Millimeters2Points(20)},
          {"Inside", Millimeters2Points(15)}});
    Take();
    EXPECT_EQ(mHole, Inches2Points(3));
    EXPECT_EQ(mInside, Millimeters2Points(15));
}

TEST_F(FirstValuesOfATool, StayFirstOnesWhileOnlyTheToolChangesThem)
{
    Take();
    TurnTubeInsideOut();
    EXPECT_EQ(mOutside, Inches2Points(0.5));
    db->SetEffectiveScale(4);
    Take();
    // The new default is 0.75 * 4 and not 0.5 * 4: an update also undoes the exchange.
    EXPECT_EQ(mOutside, Inches2Points(3));
}

} // namespace
