#pragma once

#include <QString>

/// Writes a function's signature to the log while tracing is on, and indents what is logged until its end.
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
