/*
 * Checks printf-like formatting into a QString and the layout of log lines. LogLines collects what
 * is logged while it exists, so it must be created before the calls under test.
 */
#include "QuorCommon/RTStringFormatter.h"

#include "QuorCommon/LogLines.h"
#include "QuorCommon/TGConcreteLog.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

TEST(StringFormatter, KnowsItsDirectivesAndDropsOthers)
{
    const QString name = "wall";
    EXPECT_EQ(
        RTStringWithFormat("%d %u %lld %llu", -5, 4294967295u, std::numeric_limits<qint64>::min(), ~0ull),
        "-5 4294967295 -9223372036854775808 18446744073709551615");
    // The unknown %q and %lx vanish without taking an argument, otherwise %s would not get its
    // text. The null string and the lone % at the end also leave nothing.
    EXPECT_EQ(RTStringWithFormat("%q%lx100%% %s %@%@.%", "\xE9", &name, static_cast<const QString*>(nullptr)),
              "100% é wall.");
    // Trailing zeros go, but one decimal stays. 0.1 shows 19 decimals of its binary value, and
    // negative zero loses its sign.
    EXPECT_EQ(
        RTStringWithFormat("%f %f %f %f %f %f %f", 2.0, -0.25, 0.0625, -0.0, 0.1, -HUGE_VAL, std::nan("")),
        "2.0 -0.25 0.0625 0.0 0.1000000000000000055 -INFINITY NaN");
}

TEST(ConcreteLog, NamesKindLineAndFunction)
{
    LogLines log;
    TGConcreteLog(0, 12, "Save", "");
    // A first argument just above gLogLimit still writes the line, followed by the notice that it
    // is the last.
    TGConcreteTraceError(gLogLimit + 1, 345, "Open", "%d left", 2);
    SetTracingEnabled(false);
    TGConcreteTrace(0, 1, "Quiet", "");
    // The switch is global, so leaving it off would silence later tests.
    SetTracingEnabled(true);
    EXPECT_EQ(log.lines,
              QStringList({"LOG       12, Save", "TRACEE   345, Open, 2 left", "TRACEE Last emission."}));
}
