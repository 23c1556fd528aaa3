/*
 * Checks how rulers are divided, numbered and drawn. TickInfoRec is asked directly for its rows of
 * ticks, their height and their numbers, and MeasuredPath for the marks that it reports inside a
 * view. Measure and BubbleMeasure are judged by the pixels they leave, first by the height of
 * their ink at several zooms and then by a whole picture. The fixture holds the settings and the
 * width that are handed to each ruler, and a test sets units, scale and zoom before it builds one.
 */
#include "TessagramPro/Tools/Measuring/Measure.h"

#include "../../../Tessagramdb/DrawingPage.h"
#include "Harness/Pictures.h"
#include "TessagramPro/Sheet.h"
#include "TessagramPro/ToolBench.h"
#include "TessagramPro/Tools/Measuring/MeasuredPath.h"
#include "TessagramPro/Tools/Measuring/TickInfoRec.h"

namespace {

class Rulers : public ToolBench
{
protected:
    // A call without a scale puts it back to 1, so a test that changes only the units doesn't keep
    // an earlier scale.
    void SetUnits(EUnits units, double scale = 1)
    {
        TGUnitRecord record(units, 2);
        record.SetShowUnits(true);
        record.SetAngleAccuracy(1);
        db->SetEffectiveUnits__(record);
        db->SetEffectiveScale(scale);
    }

    aDimLineRec settings;
    double width = 0;
};

// Drawing units are 72 to the inch, so a centimeter is about 28.35 of them.
constexpr double kCentimetre = 72 / 2.54;

} // namespace

TEST_F(Rulers, TheirMarksGetFewerWhereTheyStandTooClose)
{
    // Each row gives the units, the zoom, the expected number of tick rows, the height of the
    // tallest tick, and the centimeters from one number to the next.
    const std::tuple<EUnits, double, size_t, double, double> cases[] = {
        {kMillimetres, 16, 11, 15, 1}, // hundredths of a centimeter
        {kMillimetres, 3, 7, 8, 1},    // twentieths
        {kMillimetres, 2, 6, 7, 1},    // millimeters
        {kMillimetres, 0.3, 2, 7, 10}, // half centimeters
        {kMillimetres, 0.02, 1, 3, 10},
        {kMillimetres, 0.0005, 0, 0, 0},
        {kFractionalInches, 16, 5, 7, 1}, // eighths, and nothing finer
        {kPixels, 1, 0, 0, 0},
    };
    for (const auto& [units, zoom, rows, height, numbered] : cases) {
        SCOPED_TRACE(zoom);
        SetUnits(units);
        db->SetZoom(zoom);
        const TickInfoRec ticks(db, false, false, settings);
        EXPECT_EQ(ticks.Rows().size(), rows);
        EXPECT_EQ(ticks.MaxTickHeight(), height);
        // Numbers are compared only for metric rulers with more than one row. At zoom 3 a step of
        // 1 cm covers about 85 pixels, and at zoom 0.3 a step of 10 cm covers the same.
        if (units == kMillimetres && rows > 1) {
            EXPECT_NEAR(ticks.NumberStep(), numbered * kCentimetre, 1e-9);
        }
    }
}

TEST_F(Rulers, NumbersAreThoseOfTheRealWorldInBothSystems)
{
    // At a scale of 50, one centimeter on the page stands for 500 mm and one inch for 50 inches,
    // whichever system the drawing itself is set to.
    SetUnits(kMillimetres, 50);
    const TickInfoRec metric(db, false, false, settings), english(db, true, false, settings);
    EXPECT_EQ(metric.NumberAt(kCentimetre), "500");
    EXPECT_EQ(english.NumberAt(72), "50");
    settings.EngChoice = aEngChoice(3);
    EXPECT_EQ(TickInfoRec(db, true, false, settings).MaxTickHeight(), 0);
}

TEST(MeasuredPath, MarksCountFromTheBeginningAndStandOnlyInView)
{
    // The repeated corner adds a leg without length, which must give neither a mark nor a
    // direction. The last leg is so long that walking through all its marks, instead of just those
    // in view, would take some fifty million steps.
    const std::vector<TGPoint> corner{{0, 0}, {100, 0}, {100, 0}, {100, 1e9}};
    const auto distances = [&](const TGRect& view) {
        std::vector<double> found;
        // Marks stand at 5 + 19k. The view takes in the distances from 40 to 150, so the first is
        // 43 (k = 2) and the last 138 (k = 7). The mark at 100 falls on the corner, is reported
        // once, and has the direction of the first leg.
        MeasuredPath(corner, view).ForEachMark(5, 19, [&](double distance, TGPoint place, TGPoint across) {
            found.push_back(distance);
            EXPECT_EQ(place, distance <= 100 ? TGPoint(distance, 0) : TGPoint(100, distance - 100));
            EXPECT_EQ(across, distance <= 100 ? TGPoint(0, 1) : TGPoint(-1, 0));
        });
        return found;
    };
    EXPECT_EQ(distances({40, -10, 200, 50}), (std::vector<double>{43, 62, 81, 100, 119, 138}));
    EXPECT_EQ(distances({200, 200, 300, 300}), std::vector<double>{});
}

TEST_F(Rulers, KeepTheirSizeOnScreenAndTheirBalloonInView)
{
    constexpr QSizeF kScreen(400, 200);
    for (const double zoom : {16.0, 1.0, 0.1}) {
        SCOPED_TRACE(zoom);
        SetUnits(kMillimetres);
        db->SetZoom(zoom);
        // The view covers 400 by 200 pixels at each zoom, which is 25 by 12.5 drawing units at
        // zoom 16 and 4000 by 2000 at 0.1.
        const TGRect view(0, 0, kScreen.width() / zoom, kScreen.height() / zoom);
        db->SetViewRect(view);
        const auto inkOf = [&](const auto& draw) {
            return Sheet::InkOf(DrawnOnPage({{0, 0}, kScreen / zoom}, zoom, draw));
        };
        const TGPoint from(0, view.bottom / 2), to(view.right, view.bottom / 2),
            below(view.right / 2, view.bottom * 9);
        aMeasureSpec show;
        show.ShowTickNumbers = true;
        // This height is in pixels. As the ink is measured in pixels too, a ruler that grew with
        // the zoom would miss it.
        const double height = TickInfoRec(db, false, false, settings).MaxTickHeight() + 14;
        EXPECT_NEAR(inkOf([&](TGStrokeworks* env) {
                        BubbleMeasure(db, show, settings, width, below).DrawLineRuler(env, from, to, 1);
                    }).height(),
                    height, 2);
        // Without a ruler, and with a line far below the view, ink can only come from a balloon
        // that was brought back into view.
        show.ShowRuler = false;
        EXPECT_GT(inkOf([&](TGStrokeworks* env) {
                      Measure(db, show, settings, width).DrawLineRuler(env, below, below + TGPoint(0, 1), 1);
                  }).height(),
                  10);
    }
}

TEST_F(Rulers, Picture)
{
    const auto draw = [this](TGStrokeworks* env) {
        aMeasureSpec show;
        show.ShowTickNumbers = true;
        // Captures `show` by reference, so each change to it below counts from the next call on.
        // The shared width starts from 0 each time, so no ruler depends on the one drawn before.
        const auto measure = [&] {
            width = 0;
            return Measure(db, show, settings, width);
        };
        SetUnits(kMillimetres);
        measure().DrawLineRuler(env, {20, 30}, {320, 30}, 300);
        measure().DrawLineRuler(env, {190, 180}, {30, 80}, 188.7);
        show.DoDualDims = true;
        measure().DrawLineRuler(env, {440, 20}, {440, 200}, 180);
        show.ShowAngle = true;
        show.DoDualDims = false;
        SetUnits(kFeetAndInches, 12);
        measure().DrawPolyRuler(env, PolyShape({{30, 330}, {100, 230}, {220, 250}}), 360, TGPoint(280, 310));
        width = 0;
        BubbleMeasure(db, {}, settings, width, {500, 300}).DrawLineRuler(env, {430, 320}, {570, 320}, 140);
    };
    EXPECT_TRUE(MatchesPicture(DrawnOnPage({0, 0, 600, 380}, 1, draw), "Rulers"));
}
