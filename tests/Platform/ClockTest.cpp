/*
 * Compares the clock with the system's date, replaces it by a fixed one that serves both
 * functions, and restores it with an empty function.
 */
#include "Platform/Clock.h"

#include <gtest/gtest.h>

#include <QDateTime>

TEST(Clock, CountsSecondsSince2001AndCanBeReplaced)
{
    const QDateTime start(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC);
    EXPECT_NEAR(Platform::Time(), start.secsTo(QDateTime::currentDateTimeUtc()), 2);

    Platform::SetClock([] { return 42.5; });
    EXPECT_EQ(Platform::Time(), 42.5);
    EXPECT_EQ(Platform::SystemUptime(), 42.5);
    Platform::SetClock({});
    EXPECT_GT(Platform::Time(), 1000);
}
