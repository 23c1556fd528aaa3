#pragma once

#include <QString>

/// While tracing is on, writes a function's signature to the log and indents further lines until the end of
/// the scope.
class StTrace
{
public:
    explicit StTrace(const char* signature) : mSaved(advanceAmount) { Log(QLatin1String(signature), true); }
    ~StTrace() { advanceAmount = mSaved; }
    StTrace(const StTrace&) = delete;
    StTrace& operator=(const StTrace&) = delete;

    static void Log(const QString& text, bool advance = false);

    static long advanceAmount;

private:
    const long mSaved;
};
