// A plate, a section and a survey are dimensioned with the advanced tools.

#include "Tessagram/Application/Commands.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Operations/FernMirror.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/RulerRec.h"

namespace {

// Places dimensions by clicks, as a user would, and compares the texts they show with lengths
// worked out by hand at 72 units to the inch. Tools are chosen by name, ClickThrough gives them
// their points, and Values reads back the texts. Much of it concerns what happens afterwards, when
// dimensions or the ruler's zero point are moved, undone, copied or mirrored. All tests share the
// global gDimLineSet, which the fixture resets and which a test adjusts before it draws.
constexpr double kGear = -14; ///< the options button, left of the help button

class Dimensioning : public DimensionScenario
{
protected:
    // The settings are global and would otherwise keep what the previous test changed.
    Dimensioning() { gDimLineSet = {}; }
};

} // namespace

TEST_F(Dimensioning, APlateInBothSystemsFromOneBaseWithAFavoriteThatStays)
{
    // A tenth of a millimetre in drawing units, 0.1 * 72 / 25.4. In inches it is 0.0039, which the
    // texts below show as .004.
    constexpr double kTenthOfAMillimetre = 7.2 / 25.4;
    Given({BoxShape(TGObjectType::rect, {100, 100, 388, 244}), CircleShape({172, 172}, 18),
           CircleShape({316, 172}, 18)});
    ChooseNamed("Dual Dimension, Stack");
    // The tolerance has to be set before the setup is added, since the favorite is expected to
    // bring it back later.
    ChangeOptions(kGear, [&](QDialog& dialog) {
        Pick(dialog, "mToleranceStyleBtn", 1);
        gDimLineSet.Tol1 = kTenthOfAMillimetre;
        Push(dialog, "mAddSetupBtn");
    });
    // All distances count from h = 100: 72 units are 1" or 25.4 mm, 216 are 3" or 76.2 mm and 288
    // are 4" or 101.6 mm. The last point is clicked twice to finish the stack.
    ClickThrough({{100, 244}, {172, 244}, {172, 290}, {316, 244}, {388, 244}, {388, 244}});
    QStringList values = Values(); // some are moved to the front, where they cover other lines
    values.sort();
    EXPECT_EQ(values, (QStringList{"101.6|±.1|", "25.4|±.1|", "76.2|±.1|", "[1.0\"|±.004\"|]",
                                   "[3.0\"|±.004\"|]", "[4.0\"|±.004\"|]"}));
    // The stack of six values is one step and goes with a single undo.
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_TRUE(Values().empty());

    // Simulates a restart: the favorites are read from their file when a dimension tool is chosen.
    Choose(selectionToolID);
    ASSERT_FALSE(gTheDimSetup);
    gDimLineSet = {};
    // Set to the opposite of what the favorite holds, so that the check after the click proves
    // that the favorite was applied.
    gDimLineSet.DualDims = false;
    ChooseNamed("Dual Dimension, Line");
    ASSERT_TRUE(gTheDimSetup);
    ASSERT_EQ(gTheDimSetup->Count(), 1);
    Clicking(OnDock(-24)).Run();
    EXPECT_TRUE(gDimLineSet.DualDims);
    EXPECT_NEAR(gDimLineSet.Tol1, kTenthOfAMillimetre, 1e-9);
}

/// Nobody zooms in for each hole of a plate.
TEST_F(Dimensioning, HolesWithCentreLinesAreMeasuredWithTheWholeSheetInView)
{
    constexpr double kApart = 720;
    // The holes are 720 apart, so at full size each has to be brought into view for its centre
    // lines, while at 0.3 both fit on the screen.
    const std::array centres = {TGPoint(400, 400), TGPoint(400 + kApart, 400)};
    for (const double radius : {8., 20., 40.})
        for (const bool inPieces : {false, true}) {
            db->Clear();
            Given({BoxShape(TGObjectType::rect, {200, 200, 1320, 600}), CircleShape(centres[0], radius),
                   CircleShape(centres[1], radius)});
            window->showView({0, 0}, 1);
            Choose(centerLineToolID);
            for (const TGPoint& centre : centres) {
                window->showView(centre - TGPoint(300, 200), 1);
                if (inPieces)
                    Hold(Qt::Key_Meta);
                Click(centre + TGPoint(0, radius));
                if (inPieces)
                    LetGo(Qt::Key_Meta);
            }
            const size_t drawn = Objects().size();
            // Three shapes were given. With Meta held, each hole adds one object, otherwise two.
            ASSERT_EQ(drawn, inPieces ? 5u : 7u);
            window->showView({0, 0}, 0.3);
            // The size of a screen pixel in drawing units, about 3.3 at this zoom. Clicks 3 pixels
            // off are thus 10 units from the centre, outside the smallest hole with its radius of
            // 8, and must still catch it.
            const double pixel = 1 / db->Zoom();
            Choose(dimensionLineToolID);
            for (const TGPoint& beside :
                 {TGPoint(0, 0), {3, 0}, {-3, 0}, {0, 3}, {0, -3}, {2, 2}, {-1, 2}, {2, -2}}) {
                Click(centres[0] + beside * pixel);
                Click(centres[1] - beside * pixel);
                ASSERT_EQ(Objects().size(), drawn + 1);
                // Compared exactly, so both ends must lie on the centres and not merely near them,
                // although the two clicks miss in opposite directions.
                EXPECT_EQ(Objects().back().Line(), TGLine(centres[0], centres[1]))
                    << radius << (inPieces ? " in pieces, " : ", ") << beside.h << ", " << beside.v;
                Undo();
            }
        }
}

TEST_F(Dimensioning, ASectionHasItsLevelsAndARoofItsPitch)
{
    gDimLineSet.DualDims = false;
    db->SetVerticalAxisFlipped(true);
    TGUnitRecord units = db->EffectiveUnits();
    // Heights count upwards from v = 432, where the lower floor lies. The upper one at 288 is 144
    // units higher, which reads as 2 inches.
    units.SetZeroPt({0, 432});
    db->SetEffectiveUnits__(units);
    const TGObject roof = LineShape({100, 216}, {316, 144});
    Given({LineShape({100, 432}, {600, 432}), LineShape({100, 288}, {600, 288}), roof});
    ChooseNamed("Datum");
    ClickThrough({{450, 432}});
    ClickThrough({{450, 288}});
    EXPECT_TRUE(Values().contains("El.0")) << Values().join(u'/').toStdString();
    EXPECT_TRUE(Values().contains("El.2")) << Values().join(u'/').toStdString();
    ChooseNamed("Dimension, Pitch");
    // The first click hits the middle of the roof line. It rises 72 over a run of 216, which is 4
    // in 12.
    ClickThrough({{208, 180}, {190, 130}});
    EXPECT_TRUE(Values().contains("4.00"));
    EXPECT_TRUE(Values().contains("12"));
    // Two levels and one pitch were drawn, so three steps back leave the three given shapes.
    for (int step = 0; step < 3; ++step)
        Undo();
    EXPECT_EQ(Objects().size(), 3);
}

// A moved section keeps counting from the old zero point until the zero is put on one of its own
// levels, and only then is renumbered. Zero points elsewhere, or belonging to another section,
// must leave its texts alone.
TEST_F(Dimensioning, ASectionThatWasMovedCountsFromTheFloorOnWhichTheZeroPointIsPut)
{
    gDimLineSet.DualDims = false;
    db->SetVerticalAxisFlipped(true);
    const auto putZeroAt = [this](const TGPoint& place) { db->GetRuler()->SetZeroPt(place); };
    const auto levels = [this] { return Values().join(u' ').simplified().toStdString(); };
    const auto moveAllDown = [this](double way) {
        db->SelectAll();
        // Must come before the move, as the Undo further down relies on the step it opens.
        db->SetSelectUndo();
        db->OffsetSelection({0, way});
    };
    putZeroAt({100, 432});
    ChooseNamed("Dual Dimension, Baseline");
    ClickThrough({{300, 288}, {250, 288}});
    ChooseNamed("Datum");
    for (const double floor : {432, 288}) {
        putZeroAt({floor, 432}); // as when coordinates are typed in between
        Pressing({450, floor}).Move(At({460, floor}));
        Tapping(Qt::Key_Tab).Type(u"+"_qs);
        Tapping(Qt::Key_Return).Release(At({460, floor})).Run();
    }
    EXPECT_EQ(levels(), "2.0 +0 +2");
    putZeroAt({100, 288});
    EXPECT_EQ(levels(), "2.0 +0 +2") << "the last one alone is selected";

    moveAllDown(216);
    // Moved down by 3 inches, the texts still count from v = 432: the floors now lie at 648 and
    // 504, which gives -3 and -1, and the baseline dimension at 504 is 1 inch away. The zero put
    // at 288 in between had no effect.
    EXPECT_EQ(levels(), "1.0 -3 -1");
    putZeroAt({100, 600});
    EXPECT_EQ(levels(), "1.0 -3 -1") << "on no floor";
    // The lower floor now lies at 432 + 216 = 648, so the zero point meets it and the old numbers
    // return.
    putZeroAt({100, 648});
    EXPECT_EQ(levels(), "2.0 +0 +2");
    Undo();
    EXPECT_EQ(levels(), "1.0 -3 -1");
    Redo();
    PerformCommand(cmdGroup);
    moveAllDown(-72);
    // The group was moved up by 72, from 648 to 576. Being grouped must not keep the dimensions
    // from following.
    putZeroAt({100, 576});
    EXPECT_EQ(levels(), "2.0 +0 +2");

    putZeroAt({700, 504});
    ChooseNamed("Datum");
    ClickThrough({{800, 504}});
    db->SelectAll();
    // 432 is the upper floor of the first section now, and none of the second. The new level at
    // 504 must stay El.0 and must not be counted from there.
    putZeroAt({100, 432});
    EXPECT_EQ(levels(), "2.0 +0 +2 El.0") << "these are two sections";
}

TEST_F(Dimensioning, WhatMeasuresAcrossCountsFromTheZeroPointOfASectionOnlyWhereThatLiesOnIt)
{
    gDimLineSet.DualDims = false;
    db->GetRuler()->SetZeroPt({100, 432});
    ChooseNamed("Dual Dimension, Baseline");
    ClickThrough({{300, 432}, {250, 432}});
    ClickThrough({{300, 288}, {250, 288}});
    // This one measures across: 244 - 100 = 144 units, or 2.0. The two before it measure along the
    // vertical.
    ClickThrough({{244, 300}, {244, 350}});
    const auto moveAllDownAndPutZeroAt = [this](const TGPoint& place) {
        db->SelectAll();
        db->OffsetSelection({0, 144});
        db->GetRuler()->SetZeroPt(place);
        return Values();
    };
    // Vertically the zero point lies on the first dimension, moved from 432 to 576. Horizontally
    // 172 is not the place of the third, which keeps its 2.0 and does not become 1.0.
    EXPECT_EQ(moveAllDownAndPutZeroAt({172, 576}), QStringList({".0", "2.0", "2.0"}));
    // After another 144 downwards the first lies at 720, and this time h = 244 is the very place
    // of the third, which becomes .0.
    EXPECT_EQ(moveAllDownAndPutZeroAt({244, 720}), QStringList({".0", "2.0", ".0"}));
}

TEST_F(Dimensioning, ARowOfHolesIsReadFromOneBase)
{
    // 15 millimetres in drawing units. In inches the holes lie at 0.59, 1.18, 1.77 and 2.36, which
    // are expected rounded to the nearest quarter, so 2.36 reads 2 1/4.
    constexpr double kPitch = 15 * 72 / 25.4, kEdge = 100;
    gDimLineSet.DualDims = false;
    gDimLineSet.MNbrDecs = 0;
    ChooseNamed("Dimension, Running");
    const std::tuple<bool, aEngChoice, QStringList> wordings[] = {
        {false, kEngInches, {"15", "30", "45", "60"}},
        {true, kEngFractionalInches, {"1/2\"", "1 1/4\"", "1 3/4\"", "2 1/4\""}},
    };
    for (const auto& [isEnglish, unit, values] : wordings) {
        gDimLineSet.IsEngMeas = isEnglish;
        gDimLineSet.EngChoice = unit;
        for (int hole = 1; hole <= values.size(); ++hole)
            ClickThrough({{kEdge, 200}, {kEdge + hole * kPitch, 200}, {kEdge + hole * kPitch, 150}});
        EXPECT_EQ(Values().join(u'/').toStdString(), values.join(u'/').toStdString());
        double lastTip = kEdge;
        for (const TGObject& measure : Measures()) {
            // Each number must fit between the tip of the arrow before it, or the edge for the
            // first one, and the start of its own arrow, with one unit to spare.
            EXPECT_GE(measure.TextRect().left, lastTip) << "the number lies on the arrow before it";
            EXPECT_LE(measure.TextRect().right, measure.Line().p1.h + 1);
            lastTip = measure.Line().p2.h;
        }
        db->Clear();
    }
}

// A point shows its horizontal distance from the zero point in inches: 144 units read 2 and 288
// read 4. Dragging by 72 must add one to the moved point alone.
TEST_F(Dimensioning, SurveyedPointsFollowWhenTheyAreMovedAndCopied)
{
    gDimLineSet.DualDims = false;
    ChooseNamed("Dimension Point");
    ClickThrough({{144, 216}});
    ClickThrough({{288, 216}});
    Choose(selectionToolID);
    Drag({288, 216}, {360, 216});
    EXPECT_TRUE(Values().contains("2"));
    EXPECT_TRUE(Values().contains("5")) << Values().join(u'/').toStdString();
    Keys({Qt::Key_Control, Qt::Key_D});
    Drag({360, 216}, {432, 216});
    ASSERT_EQ(Objects().size(), 3);
    // One of the two equal points was moved on and the other stayed, so each value appears exactly
    // once.
    EXPECT_EQ(Values().count("5"), 1);
    EXPECT_EQ(Values().count("6"), 1);
    // Takes back the second drag, the copy and the first drag, after which the point reads 4
    // again.
    for (int step = 0; step < 3; ++step)
        Undo();
    EXPECT_TRUE(Values().contains("4"));
}

TEST_F(Dimensioning, PlacesFollowWhatIsMovedAndTheZeroPoint)
{
    gDimLineSet.DualDims = false;
    ChooseNamed("Dual Dimension, Baseline");
    ClickThrough({{144, 216}, {144, 288}});
    ChooseNamed("Dimension Point");
    ClickThrough({{288, 360}});
    Choose(selectionToolID);
    const auto values = [this] { return Values().join(u' ').simplified().toStdString(); };
    EXPECT_EQ(values(), "2.0 4");
    // A click on an empty place clears the selection, so that the drag moves the baseline
    // dimension alone and the point keeps its 4.
    ClickThrough({{600, 400}});
    Drag({144, 250}, {216, 250});
    EXPECT_EQ(values(), "3.0 4");
    db->GetRuler()->SetZeroPt({72, 72});
    EXPECT_EQ(values(), "2.0 3");
    Undo();
    // Undo takes back the drag but not the zero point. The dimension is at 144 again and counts
    // from 72, which gives 1.0, a value it never showed before.
    EXPECT_EQ(values(), "1.0 3") << "as it would have been";
    db->SelectAll();
    FernMirrorSelection(db, {360, 0}, {360, 100});
    // Mirrored about h = 360, 144 goes to 576 and 288 to 432. Counted from 72, the images read 7.0
    // and 5, while the originals keep 1.0 and 3.
    EXPECT_EQ(values(), "1.0 7.0 3 5") << "their images, too";
}
