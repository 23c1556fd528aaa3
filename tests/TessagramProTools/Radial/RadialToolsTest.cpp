/*
 * Checks the radial tools first as arithmetic, then as gestures. The series functions turn a sweep
 * and the settings into a step and a number of copies, which the first test compares without a
 * drawing. The other tests play a gesture on one hook and compare the whole drawing, its order and
 * its selection with hooks at the expected angles. The tools read global settings, so a test
 * changes them before its gesture and the fixture resets them.
 */
#include "TessagramPro/TurningScenario.h"
#include "TessagramProTools/Radial/RadialJob.h"
#include "TessagramProTools/Rotate/RotateSettings.h"
#include "Tessagramdb/Commands/ToolRemark.h"

namespace {

TEST(RadialSeries, StepsAndCounts)
{
    // The sweep gives the direction and Angle only the size of the step: 95 by -30 still steps by
    // +30. The count is the number of whole steps, 3 here, but a sweep a hair below 120 must still
    // give 4.
    const auto repeat = [](double sweep, double angle) {
        return RadialRepeatSeries(sweep, {.Angle = angle});
    };
    // A closed circle leaves out the copy that would cover the original, so steps of 30 make 11
    // copies and not 12.
    const auto circle = [](double sweep) { return RadialDuplicateSeries(sweep, {}); };
    // Without the complete circle the number counts, up to one turn: 20 copies at 30 degrees are
    // cut to 11.
    const auto duplicate = [](double sweep, short number) {
        return RadialDuplicateSeries(sweep, {.CompleteCircle = false, .NbrDups = number});
    };
    // Distribute divides the sweep by the number: 90 by 4 is 22.5. Over 360 the last copy would
    // cover the original, so 7 become 6. No angle, no sweep or no number gives a count of 0, and
    // so does a step that would need far too many copies, such as 0.2 degrees round the circle.
    const struct
    {
        RadialSeries series;
        double step;
        short count;
    } cases[] = {
        {repeat(95, 30), 30, 3},
        {repeat(-95, 30), -30, 3},
        {repeat(95, -30), 30, 3},
        {repeat(29, 30), 30, 0},
        {repeat(std::nextafter(120, 0), 30), 30, 4},
        {repeat(90, 0), 0, 0},
        {repeat(350, 0.005), 0.005, 0},
        {repeat(-360, 30), -30, 11},
        {repeat(400, 100), 100, 4},
        {circle(30), 30, 11},
        {circle(-360.0 / 7), -360.0 / 7, 6},
        {circle(0.2), 0.2, 0},
        {duplicate(30, 20), 30, 11},
        {duplicate(30, 3), 30, 3},
        {RadialDistributeSeries(90, {.NbrDups = 4}), 22.5, 4},
        {RadialDistributeSeries(90, {.NbrDups = 0}), 0, 0},
        {RadialDistributeSeries(360, {.NbrDups = 7}), 360.0 / 7, 6},
        {RadialDistributeSeries(0, {.NbrDups = 7}), 0, 0},
    };
    for (const auto& each : cases) {
        // The index tells which row failed. It can be computed because each is a reference into
        // cases.
        SCOPED_TRACE(&each - cases);
        EXPECT_EQ(each.series.step, each.step);
        EXPECT_EQ(each.series.count, each.count);
    }
    EXPECT_FALSE(circle(3).hasGhosts);
    EXPECT_TRUE(duplicate(1, 200).hasGhosts);
}

class RadialTools : public TurningScenario
{
protected:
    RadialTools()
    {
        gRadRepSettings = {};
        gRadDupSettings = {};
        gRadDisSettings = {};
        gRotMode = {};
    }

    /// The gesture must keep the hook, and add selected copies at these angles, in this order.
    void ExpectCopies(const TGToolID& tool, const std::function<void()>& gesture,
                      const std::vector<double>& angles)
    {
        Shapes result{Hook()};
        for (const double angle : angles)
            result.push_back(Hook(angle));
        // This has to run after player->Run() has played the queued gesture. If no copies arise,
        // the original stays selected, hence the count of 1.
        const auto look = [&] {
            EXPECT_TRUE(
                std::ranges::equal(Objects(), result, [](auto& a, auto& b) { return SameShape(a, b); }));
            EXPECT_EQ(db->CalcSelectNum(), angles.empty() ? 1 : angles.size());
        };
        ExpectOfAll(
            {Hook()}, tool, [&] { gesture(), player->Run(), look(); }, result);
    }
};

TEST_F(RadialTools, RepeatFillsTheSweepWithSteps)
{
    ExpectCopies(radialRepeatToolID, [&] { Beginning(), Clicking(OnRay(-95)); }, {-30, -60, -90});
    ExpectCopies(radialRepeatToolID, [&] { Beginning(), Typing({"120"}); }, {30, 60, 90, 120});
    ExpectCopies(radialRepeatToolID, [&] { Beginning(), Clicking(OnRay(25)); }, {});
    // The typed angle wins over the side where the pointer rests: 45 gives one step of +30 even
    // from -20.
    for (const double side : {20, -20})
        ExpectCopies(radialRepeatToolID, [&] { Beginning().Move(At(OnRay(side))), Typing({"45"}); }, {30});

    gRadRepSettings.Angle = 100;
    // The moves lead the pointer round past 180, so the sweep is 310 and not the -50 that shares
    // its ray; steps of 100 then fit three times.
    ExpectCopies(radialRepeatToolID,
                 [&] { Beginning().Move(At(OnRay(100))).Move(At(OnRay(200))), Clicking(OnRay(310)); },
                 {100, 200, 300});
}

TEST_F(RadialTools, DuplicateClosesTheCircleOrMakesItsNumber)
{
    // 80 doesn't divide the circle, so the step becomes 90 and four hooks close it, still in the
    // direction of the sweep.
    ExpectCopies(radialDuplicateToolID, [&] { Beginning(), Clicking(OnRay(-80)); }, {-90, -180, -270});
    // The first field is left blank and the 3 includes the original, so two copies follow at 360 /
    // 3 degrees.
    ExpectCopies(radialDuplicateToolID, [&] { Beginning(), Typing({"", "3"}); }, {120, 240});
    const auto listen = [] {
        EXPECT_EQ(ToolRemark(), "The number includes the original. To fill only a part of the circle, turn "
                                "off Complete circle in the options");
    };
    ExpectCopies(radialDuplicateToolID,
                 [&] {
                     Beginning();
                     // The remark is read after Tab and before Return, while the entry is open.
                     Tapping(Qt::Key_Tab).Do(listen).Type("60");
                     Tapping(Qt::Key_Return);
                 },
                 {60, 120, 180, 240, 300});
    gRadDupSettings.CompleteCircle = false;
    ExpectCopies(radialDuplicateToolID, [&] { Beginning(), Typing({"50"}); }, {50, 100});
}

TEST_F(RadialTools, DistributeStacksTheFarthestCopyFirst)
{
    gRadDisSettings.NbrDups = 4;
    // The list runs from 90 down to 22.5 because the order of the objects is compared too.
    ExpectCopies(radialDistributeToolID, [&] { Beginning(), Clicking(OnRay(90)); }, {90, 67.5, 45, 22.5});
}

TEST_F(RadialTools, CopiesCanKeepTheirOrientation)
{
    gRadDisSettings.RotateItems = false;
    // The hooks move round the apex but stay upright; two copies share the 100 degrees in steps of
    // 50.
    ExpectOfAll({Hook()}, radialDistributeToolID, [&] { Beginning(), Typing({"100"}); },
                {Hook(), CarriedHook(50), CarriedHook(100)});
}

} // namespace
