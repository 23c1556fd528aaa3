/*
 * Keeps a text log of the work on a drawing, together with the total time in seconds and the start
 * of the period now running. UpdateLog() moves the running period into the total, while
 * AppendLogInfo() only adds it to the figure it writes.
 */
#include "BMUtilities/NumberStrings.h"
#include "BMUtilities/SystemExtensions.h"
#include "Platform/Clock.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/LocalizedText.h"

#include <utility>

// The drawing's time log: when the user worked on it, and for how long.

std::string& TGDB::LogInfo()
{
    // Stands in for the log of an invalid drawing. It is emptied at each such call, so text that
    // was appended to it is not kept.
    static std::string none;
    if (ValidScribble())
        return mImpl->log;
    none.clear();
    return none;
}

void TGDB::ClearLog()
{
    LogInfo().clear();
}

bool TGDB::LogOn() const
{
    return ValidScribble() && mImpl->logOn;
}

void TGDB::SetLogOn(bool on)
{
    if (!ValidScribble())
        return;
    mImpl->logOn = on;
    // Starts a new period without adding the previous one to the total. Call UpdateLog() first if
    // that time should count.
    mImpl->logStartTime = Platform::Time();
}

double TGDB::LogStartTime() const
{
    return ValidScribble() ? mImpl->logStartTime : 0;
}

void TGDB::SetLogStartTime(double time)
{
    if (ValidScribble())
        mImpl->logStartTime = time;
}

double TGDB::LogTotalTime() const
{
    return ValidScribble() ? mImpl->logTotalTime : 0;
}

void TGDB::SetLogTotalTime(double seconds)
{
    if (ValidScribble())
        mImpl->logTotalTime = seconds;
}

void TGDB::UpdateLog()
{
    if (!ValidScribble())
        return;
    const double now = Platform::Time();
    // Reads the old start and replaces it in one step, so no time is counted twice. With a start
    // of 100 and a current time of 160 it adds 60, and a call at 170 then adds 10.
    mImpl->logTotalTime += now - std::exchange(mImpl->logStartTime, now);
    PostStateChangeNotification__(QStringLiteral("TGDBLogChangeNotification"));
}

void TGDB::LogHeader()
{
    LogInfo() +=
        "Log file\n\nStatus  Date\tTime\t\tLogged Time(Hrs)\t\tLog State\n" + std::string(80, '=') + '\n';
}

void TGDB::AppendLogInfo(const QString& status)
{
    if (!ValidScribble())
        return;
    // Works on a copy, so writing a line does not change the total. A total of 3600 and a running
    // period of 1800 seconds give 5400 / 3600 = 1.5 hours.
    double seconds = mImpl->logTotalTime;
    if (mImpl->logOn)
        seconds += Platform::Time() - mImpl->logStartTime;
    constexpr int kDecimals = 4;
    // All five values are passed to one arg() call, so a "%1" inside the status text is not
    // replaced by a later value.
    const QString line =
        QStringLiteral("%1\t%2\t%3\t\t%4\t\t%5\n")
            .arg(status, GetCurrentTimeDateString(TimeDateStyle::None, TimeDateStyle::Short),
                 GetCurrentTimeDateString(TimeDateStyle::Short, TimeDateStyle::None),
                 NumToString_(seconds / 3600, kDecimals),
                 LocalizedText(mImpl->logOn ? QStringLiteral("Log On") : QStringLiteral("Log Off")));
    mImpl->log += line.toStdString();
}
