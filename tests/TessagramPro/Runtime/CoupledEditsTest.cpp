/*
 * Types into the fields of running edits and checks the values and geometry that come out, then
 * checks the complete-circle angle functions and the stylus angle by calling them directly. The
 * fixture starts each edit from a timer, so that the player can type while the edit call is still
 * waiting for its answer.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Runtime/ToolPressureLoop.h"
#include "TessagramPro/Typing/TypedGeometry.h"

namespace {

class CoupledEdits : public ProceduralScenario
{
protected:
    /// Runs the edit while the user types into its fields.
    bool WhileTyping(const QStringList& texts, const std::function<bool()>& edit)
    {
        // The lambdas refer to this local and to edit, so the queue has to be played to its end by
        // Run before the function returns.
        bool accepted = false;
        player->Do([&] { QTimer::singleShot(0, [&] { accepted = edit(); }); }).Do([] {}).Type(texts.front());
        Typing(texts.mid(1)).Run();
        return accepted;
    }
};

TEST_F(CoupledEdits, AFieldThatIsNotTypedKeepsItsLastDigit)
{
    FernEdit edit(db);
    edit.SetUpLengthAngle("Edit");
    // A third has no exact short decimal form. Had the length been read back from the text of its
    // field, the exact comparison below would fail.
    double length = 100.0 / 3, angle = 0;
    EXPECT_TRUE(WhileTyping({"", "30"}, [&] { return edit.EditLengthAngle(length, angle); }));
    EXPECT_EQ(length, 100.0 / 3);
    EXPECT_EQ(angle, 30);
}

TEST_F(CoupledEdits, TypedValuesBecomeGeometry)
{
    FernEditScale scale(db);
    scale.SetUpScaleLengthAngle("Edit");
    TGPoint current(130, 100);
    // 50 works as a percentage of the 80 points between the first two points, which gives 40.
    // Since y grows downwards, 90 degrees leads to (100, 100 - 40).
    EXPECT_TRUE(WhileTyping({"50", "", "90"}, [&] {
        return scale.EditScale({100, 100}, {180, 100}, current);
    }));
    EXPECT_EQ(current, TGPoint(100, 60));

    FernCompleteCircleEdit circle(db);
    circle.SetUpAngleInt("Edit");
    double angle = -50;
    EXPECT_TRUE(WhileTyping({"", "169"}, [&] { return circle.EditAngleInt(angle); }));
    EXPECT_EQ(angle, -360.0 / 169);

    FernEdit box(db);
    box.SetUpTwoLengthsPlusAreaPerimeter("Edit");
    TGRect rect;
    // One inch is 72 points, so the width runs from 100 - 36 to 100 + 36. The height isn't typed
    // and stays at 30 points on either side of the first point.
    EXPECT_TRUE(WhileTyping({"1\""}, [&] { return EditRectInfo(box, {100, 100}, {90, 130}, true, rect); }));
    EXPECT_EQ(rect, TGRect(64, 70, 136, 130));

    box.SetUpTwoStrs("Edit");
    QString first, second = "kept";
    EXPECT_TRUE(WhileTyping({"Hall L2"}, [&] { return box.EditTwoStrs(first, second); }));
    EXPECT_EQ(first + second, "Hall L2kept");
}

TEST(CompleteCircle, CountsCopiesAndRoundsTheStep)
{
    // The closing copy is not counted: 360 / 30 = 12 gives 11, and 360 / 7 = 51.4 is cut to 51 and
    // gives 50. Starting at 99 shows that zero and the tiny angle do write a result.
    for (const auto& [angle, copies] : {std::pair{30.0, 11}, {7, 50}, {400, -1}, {0, 0}, {0.2, 0}}) {
        short counted = 99;
        AngleToCompleteCircleDups(angle, counted);
        EXPECT_EQ(counted, copies) << angle;
    }
    // Here the number of steps is rounded instead of cut: 7.2 becomes 7 and 0.9 becomes 1. The
    // sign survives, and zero stays zero.
    for (auto [angle, rounded] : {std::pair{-50.0, -360.0 / 7}, {60.00000001, 60}, {400, 360}, {0, 0}}) {
        RoundOffCompleteCircleAngle(angle);
        EXPECT_EQ(angle, rounded);
    }
}

TEST(Stylus, LeansInADirectionWithoutSense)
{
    const double cases[][3] = {{0, 5, 0}, {0, -5, 0}, {5, 0, 90}, {-5, 0, 90}, {5, 5, 135}, {5, -5, 45}};
    for (const auto& [x, y, angle] : cases)
        EXPECT_DOUBLE_EQ(StylusAngle(x, y), angle);
}

} // namespace
