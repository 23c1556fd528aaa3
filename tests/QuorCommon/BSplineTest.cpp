/*
 * Checks that TGBSpline segments, each with one control point, become polygons with inner points
 * only where they visibly bend, and that sampling yields ordered points on the curve.
 */
#include "QuorCommon/TGBSpline.h"
#include "QuorCommon/TGPoly.h"

#include <gtest/gtest.h>

TEST(BSpline, FlattensOnlyWhatIsCurved)
{
    const struct
    {
        const char* what;
        TGBSpline segment;
        bool curved;
    } cases[] = {
        {"control point on the chord", {{0, 0}, {5, 5}, {10, 10}}, false},
        {"control point on the start", {{0, 0}, {0, 0}, {10, 3}}, false},
        {"control point on the end", {{0, 0}, {10, 3}, {10, 3}}, false},
        {"end on the start", {{4, 4}, {50, 50}, {4, 4}}, false},
        {"upright chord", {{0, 0}, {50, 50}, {0, 100}}, true},
        {"upright chord, level offset within the tolerance", {{0, 0}, {0.05, 50}, {0, 100}}, false},
        {"level chord", {{0, 0}, {50, 50}, {100, 0}}, true},
    };
    for (const auto& [what, segment, curved] : cases) {
        TGPoint start, control, end;
        segment.Get(start, control, end);
        TGPoly polygon;
        // The caller puts in the start; the segment adds what follows. A last index above 1
        // therefore means there are points between the ends.
        polygon.Append(start, true);
        segment.AddSegmentToPoly(polygon, 0.1);
        EXPECT_EQ(polygon.LastIndex() > 1, curved) << what;
        EXPECT_EQ(polygon.GetPt(0), start) << what;
        EXPECT_EQ(polygon.GetPt(polygon.LastIndex()), end) << what;
    }
    EXPECT_EQ(TGBSpline::CurveError(), 2);
}

TEST(BSpline, SamplesLieOnTheCurveInOrder)
{
    const TGBSpline segment({0, 0}, {50, 100}, {100, 0});
    double last = 0;
    int samples = 0;
    segment.GenerateSegment(
        [&](const TGPoint& point) {
            // With the control point halfway along, h is exactly 100t, so t can be read back from
            // each sample.
            const double t = point.h / 100;
            EXPECT_GT(t, last);
            EXPECT_NEAR(point.v, 200 * t * (1 - t), 1e-9);
            last = t;
            ++samples;
        },
        4);
    // Three rounds of halving give 1 + 2 + 4 inner points.
    EXPECT_EQ(samples, 7);
}
