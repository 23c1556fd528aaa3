/*
 * Fills existing dimensions with tolerances and number formats by clicking them with the needle,
 * then compares their texts. The fixture draws two dimensions, which stay at index 0 and 1 until a
 * test clears the drawing; further ones follow from index 2. gDimLineSet shapes dimensions as they
 * are drawn, while gToleranceNeedle holds what the needle hands on. It is filled either by an
 * Alt-click on a dimension or directly, with isFilled set to true.
 */
#include "TessagramPro/DimensionScenario.h"
#include "TessagramProTools/ToleranceNeedle/ToleranceNeedleRec.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"

namespace {

class ToleranceNeedle : public DimensionScenario
{
protected:
    ToleranceNeedle()
    {
        // The needle is global, so it is emptied before each test.
        gToleranceNeedle = {};
        ChooseNamed("Dual Dimension, Line");
        Dragging({100, 100}, {244, 100}).Run();
        Dragging({100, 200}, {172, 200}).Run();
        // 72 points make an inch: 144 points read 2.0 and 72 read 1.0. The tests rely on these two
        // texts and their order.
        EXPECT_EQ(Values(), (QStringList{"2.0", "1.0"}));
    }
};

} // namespace

TEST_F(ToleranceNeedle, CarriesWhatItTookUpFromOneDimensionToAnother)
{
    gDimLineSet.DimStyle = 1;
    // Tolerances are in points as well, so 0.72 is a hundredth of an inch.
    gDimLineSet.Tol1 = 0.72;
    gDimLineSet.ENbrDecs = 2;
    gDimLineSet.ShowUnit = true;
    Dragging({100, 300}, {388, 300}).Run();
    const QString model = Values()[2];
    ChooseNamed("Tolerance Needle");
    player->KeyDown(Qt::Key_Alt);
    Clicking({110, 300}).KeyUp(Qt::Key_Alt);
    ClickThrough({{110, 100}});
    // Format and tolerance come from the model, but the number remains the dimension's own: 288
    // points gave 4.00, 144 give 2.00.
    EXPECT_EQ(Values()[0], QString(model).replace("4.00", "2.00"));
    EXPECT_EQ(Values()[1], "1.0");
    Undo();
    EXPECT_EQ(Values()[0], "2.0");
}

TEST_F(ToleranceNeedle, MeasuresInTheDrawingsUnitsUntilItIsFilled)
{
    gDimLineSet.IsEngMeas = false;
    Dragging({100, 300}, {244, 300}).Run();
    // 144 points are 2 inches, which is 50.8 mm. After the drawing changes to centimetres the
    // empty needle writes the same length as 5.08cm.
    EXPECT_EQ(Values()[2], "50.8");
    db->SetDefaultUnits(TGUnitRecord(kCentimetres, 2));
    ChooseNamed("Tolerance Needle");
    ClickThrough({{110, 300}});
    EXPECT_EQ(Values()[2], "5.08cm");
    EXPECT_FALSE(gToleranceNeedle.measure.IsEngMeas);
}

TEST_F(ToleranceNeedle, LightsUpAllDimensionsWhenItIsOverOne)
{
    ChooseNamed("Tolerance Needle");
    // Copies the pixels around the text of the second dimension. The pointer will be over the
    // first, so a change here proves that the other one lights up as well.
    const auto besideOther = [this] {
        TGRect text = Objects()[1].TextRect();
        text.Outset(2);
        const QRect area(At(text.TopLeft()).toPoint(), At(text.BottomRight()).toPoint());
        return Seen().copy(area);
    };
    Move({400, 400});
    const QImage before = besideOther();
    Move({110, 100});
    EXPECT_NE(besideOther(), before);
}

TEST_F(ToleranceNeedle, FillsTheClickedValueOfADualDimension)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 300}, {244, 300}});
    gToleranceNeedle.isFilled = true;
    gToleranceNeedle.measure.DimStyle = kOneTolerance;
    ChooseNamed("Tolerance Needle");
    const QStringList before = Values();
    ASSERT_EQ(before.size(), 4);
    for (const int clicked : {2, 3}) {
        ClickThrough({Measures()[size_t(clicked)].TextRect().MidPt()});
        // The two values of the dual dimension are at 2 and 3, so 5 - clicked is the one that was
        // not clicked.
        const int other = 5 - clicked;
        EXPECT_NE(Values()[clicked], before[clicked]);
        EXPECT_EQ(Values()[other], before[other]);
        // Brings back the plain values, so that the next click is again compared with before.
        Undo();
    }
    ClickThrough({{110, 300}}); // the visible dimension line
    EXPECT_NE(Values()[2], before[2]);
    EXPECT_EQ(Values()[3], before[3]);
}

TEST_F(ToleranceNeedle, LeavesLockedDimensionsAlone)
{
    db->CurrentList()[0].SetLocked(true);
    ChooseNamed("Tolerance Needle");
    const quint64 before = UndoPlace();
    ClickThrough({{110, 100}});
    EXPECT_EQ(Values()[0], "2.0");
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(ToleranceNeedle, ATextThatGrowsStaysClearOfItsLine)
{
    gToleranceNeedle.isFilled = true;
    gToleranceNeedle.measure.DimStyle = kTwoTolerances;
    gToleranceNeedle.measure.Tol1 = 7.2;
    const auto byNeedle = [this] {
        ChooseNamed("Tolerance Needle");
        ClickThrough({Measures()[0].TextRect().MidPt()});
    };
    // Makes the same change as byNeedle by way of ChangeDimension. The flags in the last argument
    // name the two fields to be taken from settings.
    const auto byEditing = [this] {
        DimDefaults settings;
        settings.SetNumTolerances(kTwoTolerances);
        settings.SetTolerance1(7.2);
        ChangeDimension(db, TGObjectSpec(0, db->CurrentList()), settings, {},
                        {.numTolerances = true, .tolerance1 = true});
    };
    const struct
    {
        const char* tool;
        std::vector<TGPoint> clicks;
        // Points to the side of the text rectangle that faces the dimension line. It differs by
        // case, and it is the side that must not move when the text gets wider.
        double TGRect::*sideAtLine;
    } kCases[] = {{"Dimension, Running", {{100, 300}, {388, 300}, {388, 340}}, &TGRect::right},
                  {"Dual Dimension, Baseline", {{144, 216}, {200, 216}}, &TGRect::left},
                  {"Dual Dimension, Line", {{100, 300}, {388, 300}}, &TGRect::bottom}};
    gDimLineSet.RotText = true;
    gDimLineSet.TextPos = kTextAbove;
    // The two lambdas have different types, so std::function lets one loop run both.
    for (const std::function<void()>& change : {std::function<void()>(byNeedle), {byEditing}})
        for (const auto& [tool, clicks, sideAtLine] : kCases) {
            db->Clear();
            ChooseNamed(tool);
            ClickThrough(clicks);
            const TGRect before = Measures()[0].TextRect();
            change();
            const TGRect after = Measures()[0].TextRect();
            EXPECT_GT(after.Width(), before.Width() + 10) << tool;
            EXPECT_NEAR(after.*sideAtLine, before.*sideAtLine, 0.01) << tool;
        }
}

TEST_F(ToleranceNeedle, LimitsLieAboutTheNumberOfARunningDimension)
{
    gToleranceNeedle.isFilled = true;
    gToleranceNeedle.measure.DimStyle = kLimits;
    gToleranceNeedle.measure.Tol1 = 7.2;
    gToleranceNeedle.measure.Tol2 = -7.2;
    // The scale multiplies the measured number but not the tolerance: 7.2 points remain 0.10,
    // around 4.0 as well as around 40.0.
    const std::tuple<int, QString, QString> cases[] = {{1, "4.0", "|4.10\"||3.90\"|"},
                                                       {10, "40.0", "|40.10\"||39.90\"|"}};
    for (const auto& [scale, number, limits] : cases) {
        db->Clear();
        db->SetEffectiveScale(scale);
        ChooseNamed("Dimension, Running");
        ClickThrough({{100, 300}, {388, 300}, {388, 340}});
        for (const QString& words : {number, u"2 x %1 REF"_qs.arg(number)}) {
            // The new text replaces the one the needle left in the round before, so each wording
            // starts without limits.
            db->CurrentList()[0].SetDimText(words);
            ChooseNamed("Tolerance Needle");
            ClickThrough({Measures()[0].TextRect().MidPt()});
            EXPECT_EQ(Values(), QStringList(words + limits));
        }
    }
}

TEST_F(ToleranceNeedle, ANumberThatStaysKeepsItsUnit)
{
    gToleranceNeedle.isFilled = true;
    gToleranceNeedle.measure.EngChoice = kEngFeet;
    gToleranceNeedle.measure.DimStyle = kLimits;
    gToleranceNeedle.measure.Tol1 = 7.2;
    gToleranceNeedle.measure.Tol2 = -7.2;
    // The dimension measures 2.0, but its text says 4.0. The limits go by the written number and
    // stay in inches, although the needle is set to feet.
    db->CurrentList()[0].SetDimText(u"4.0"_qs);
    ChooseNamed("Tolerance Needle");
    ClickThrough({{102, 100}});
    EXPECT_EQ(Values()[0], "4.0|4.10\"||3.90\"|");
}

TEST_F(ToleranceNeedle, WordsWithoutAPlaceForTheNumberGetNoneWhenLimitsComeAndGo)
{
    const QString words = u"about 4"_qs;
    db->CurrentList()[0].SetDimText(words);
    gToleranceNeedle.isFilled = true;
    ChooseNamed("Tolerance Needle");
    // The second round works on the result of the first: limits must change the text, and taking
    // them away must give back exactly the words.
    for (const ToleranceKind kind : {kLimits, kNoTolerance}) {
        gToleranceNeedle.measure.DimStyle = kind;
        ClickThrough({{102, 100}});
        EXPECT_EQ(Values()[0] == words, kind == kNoTolerance) << Values()[0].toStdString();
    }
}
