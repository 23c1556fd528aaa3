/*
 * Checks that the points sampled by a running collector thread reach a polygon exactly once.
 */
#include "Tessagramdb/Selection/CPointCollectorThread.h"

#include <gtest/gtest.h>

TEST(PointCollector, HandsItsSamplesOverOnce)
{
    CPointCollectorThread collector(nullptr);
    collector.start();
    while (collector.pts().size() < 2)
        std::this_thread::yield();
    collector.cancel();

    const std::vector<TGPoint> samples = collector.pts();
    TGPolygonRef polygon;
    collector.addCollectedPointsToPolygon(&polygon);
    // The repeated call must add nothing.
    collector.addCollectedPointsToPolygon(&polygon);
    EXPECT_EQ(polygon.Points(), samples);
}
