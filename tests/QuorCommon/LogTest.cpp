/*
 * Sends log macros, and the null reports of TGPtr, into a LogLines object and checks which lines
 * arrive. LogLines installs itself as the sink and puts the previous one back when destroyed, so
 * each test's capture ends with its scope. The printing test uses no LogLines, because it needs
 * the usual log.
 */
#include "QuorCommon/LogLines.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGPtr.h"

#include <gtest/gtest.h>

#include <QLoggingCategory>

#include <memory>

TEST(Log, ASiteFallsSilentAfterItsLimit)
{
    LogLines log;
    for (int i = 0; i < 150; ++i)
        TGLog("pass %d", i);
    // One hundred messages pass, then a single closing notice takes index 100. The other fifty
    // calls write nothing.
    ASSERT_EQ(log.lines.size(), 101);
    EXPECT_EQ(log.lines[99], "pass 99");
    EXPECT_EQ(log.lines[100], "Last emission.");

    log.lines.clear();
    for (int i = 0; i < 20; ++i)
        TGUnimplemented();
    // This macro has a lower limit: ten messages and the notice.
    EXPECT_EQ(log.lines.size(), 11);
    EXPECT_TRUE(log.lines[0].startsWith("Unimplemented: "));
}

TEST(Log, SwitchedOffTracingStillEndsWithItsLastEmission)
{
    LogLines log;
    SetTracingEnabled(false);
    for (int i = 0; i < 150; ++i)
        TGTrace("message");
    // Tracing is a global switch, so it goes back on before the check. The muted calls still
    // counted towards the limit.
    SetTracingEnabled(true);
    EXPECT_EQ(log.lines, QStringList{"Last emission."});
}

TEST(Log, TracesNameTheFunctionThenTheMessage)
{
    LogLines log;
    TGTrace();
    TGTrace("%s", "message");
    // A bare trace writes one line; a trace with a message writes two, the function and then the
    // text.
    ASSERT_EQ(log.lines.size(), 3);
    EXPECT_TRUE(log.lines[1].startsWith("Trace: "));
    EXPECT_EQ(log.lines[2], "message");
}

TEST(LogDeathTest, TheEnvironmentMutesRoutineLinesOnly)
{
    const auto logAll = [](const char* value) {
        qputenv("TG_SUPPRESS_ROUTINE_LOGS", value);
        LogLines log;
        TGLog("log");
        TGLogInfo("info");
        TGTrace();
        TGLogError("error");
        TGLogFault("fault");
        // The exit code carries the line count out of the child process. With "1" just the error
        // and the fault remain, giving 2; "true" mutes nothing, giving 5.
        std::exit(int(log.lines.size()));
    };
    testing::FLAGS_gtest_death_test_style = "threadsafe"; // a new process that has not read the variable
    EXPECT_EXIT(logAll("1"), testing::ExitedWithCode(2), "");
    EXPECT_EXIT(logAll("true"), testing::ExitedWithCode(5), "");
}

TEST(Log, OnlyErrorsArePrintedUnlessMoreIsAskedFor)
{
    const auto printed = [] {
        testing::internal::CaptureStderr();
        TGLog("log");
        TGLogInfo("info");
        TGLogError("error");
        return testing::internal::GetCapturedStderr();
    };
    EXPECT_EQ(printed(), "TX10: error\n");
    QLoggingCategory::setFilterRules("TX10=true");
    EXPECT_EQ(printed(), "TX10: log\nTX10: info\nTX10: error\n");
    // Filter rules hold for the whole process, so they are cleared for later tests.
    QLoggingCategory::setFilterRules({});
}

class Thing : public TGPtrTarget<Thing>
{
public:
    explicit Thing(int value) : mValue(value) {}
    // A null TGPtr<Thing> dereferences to this object, so UseOfThing returns 0 + 1.
    static Thing& None()
    {
        static Thing none(0);
        return none;
    }
    int Value() const { return mValue; }

private:
    int mValue;
};

// Must not be inlined: the log is expected to name this function as the user of the null pointer.
[[gnu::noinline]] int UseOfThing(const TGPtr<Thing>& thing)
{
    return thing->Value() + 1;
}

TEST(Ptr, TurnsNullWhenItsObjectGoesAndNamesWhoeverUsesItThen)
{
    LogLines log;
    auto thing = std::make_unique<Thing>(5);
    TGPtr<Thing> pointer = thing.get();
    const TGPtr<Thing> copy = pointer;
    EXPECT_EQ(copy, thing.get());
    EXPECT_EQ(UseOfThing(copy), 6);
    EXPECT_TRUE(log.lines.isEmpty());

    thing.reset();
    EXPECT_FALSE(pointer);
    EXPECT_EQ(copy, nullptr);
    EXPECT_EQ(UseOfThing(copy), 1);
    ASSERT_FALSE(log.lines.isEmpty());
    EXPECT_TRUE(log.lines[0].startsWith("nullPtr, UseOfThing(")) << log.lines[0].toStdString();

    pointer = nullptr;
    EXPECT_EQ(UseOfThing(pointer), 1);
}
