/*
 * Derives both times from the steady clock, unless a test clock is set, which then answers for
 * both.
 */
#include "Platform/Clock.h"

#include <QDateTime>

#include <chrono>
#include <utility>

namespace Platform {

namespace {

std::function<double()>& TestClock()
{
    static std::function<double()> clock;
    return clock;
}

double Steady()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double SecondsSince2001AtStart()
{
    static const QDateTime start(QDate(2001, 1, 1), QTime(0, 0), Qt::UTC);
    return start.msecsTo(QDateTime::currentDateTimeUtc()) / 1000.0;
}

} // namespace

double Time()
{
    if (TestClock())
        return TestClock()();
    // Fixed at the first call without a test clock. If 1000 seconds have passed since 2001 and the
    // steady clock shows 40, the offset is 960 from then on.
    static const double offset = SecondsSince2001AtStart() - Steady();
    return Steady() + offset;
}

double SystemUptime()
{
    return TestClock() ? TestClock()() : Steady();
}

void SetClock(std::function<double()> seconds)
{
    TestClock() = std::move(seconds);
}

} // namespace Platform
