#pragma once

#include <QString>

#include <cstdint>

// Diagnostics. Each macro is a call site of its own that counts its passes and falls silent after gLogLimit
// of them, so that a condition which repeats in a drawing loop cannot flood the log. Formats are those of
// printf; a QString is given as "%s" and qUtf8Printable(text). Arguments are evaluated only when the line is
// written.
//
//   TGLog, TGLogInfo, TGLogDebug   routine lines; TG_SUPPRESS_ROUTINE_LOGS=1 mutes them for a whole process
//   TGLogError, TGLogFault         always heard
//   TGTrace() or TGTrace(format…)  the enclosing function, then the message
//   TGUnimplemented()              an unfinished feature, at most eleven times a place
//   TGLogNullThis()                this function found its object missing; names the function that called it

enum class TGLogLevel { Default, Info, Debug, Error, Fault };

/// Where lines go. The usual one hands them to Qt's logging under the category "TX10", whose rules apply.
class TGLogSink
{
public:
    virtual bool Enabled(TGLogLevel level) const = 0;
    virtual void Write(TGLogLevel level, const QString& line) = 0;

protected:
    ~TGLogSink() = default;
};

extern TGLogSink* gLog; // never null
extern std::int32_t gLogLimit;
extern bool gLoggingEnabled;
extern bool gTracingEnabled;
extern bool gAlwaysLogFunctionName;

/// Stores the three switches on the first call; later calls do nothing.
void InitLogging(bool loggingEnabled, bool tracingEnabled, bool alwaysLogFunctionName);

inline void SetLoggingEnabled(bool enabled)
{
    gLoggingEnabled = enabled;
}
inline void SetTracingEnabled(bool enabled)
{
    gTracingEnabled = enabled;
}
inline void SetAlwaysLogFunctionName(bool always)
{
    gAlwaysLogFunctionName = always;
}
inline bool LoggingEnabled()
{
    return gLoggingEnabled;
}
inline bool TracingEnabled()
{
    return gTracingEnabled;
}
inline bool AlwaysLogFunctionName()
{
    return gAlwaysLogFunctionName;
}

inline TGLogSink* Log()
{
    return gLog;
}

/// The sink must outlive its use; null brings back the usual one.
void SetLog(TGLogSink* sink);

/// Whether TG_SUPPRESS_ROUTINE_LOGS was "1" when this was first asked.
bool TGRoutineLogsSuppressed();

/// The functions that are running, one a line, the innermost first.
QString StackTrace();

/// Reports the function that holds the return address as one that used a missing object.
void LogNullThis(const void* returnAddress);

/// End the process at once, after a word on standard error.
[[noreturn]] void IntentionallyCrashAddressError();
[[noreturn]] void IntentionallyCrashBusError();

/// What the macros are made of.
namespace TGLogSite {

/// Counts a pass; false when the site has nothing more to say. A silent site costs one comparison.
inline bool Pass(std::int32_t& count)
{
    return count < gLogLimit && ++count;
}
inline bool RoutinePass(std::int32_t& count)
{
    return count < gLogLimit && !TGRoutineLogsSuppressed() && ++count;
}

bool Wants(TGLogLevel level);
bool WantsTrace();
void Write(TGLogLevel level, const char* format, ...) Q_ATTRIBUTE_FORMAT_PRINTF(2, 3);
void WriteLastEmission(std::int32_t count);

} // namespace TGLogSite

#define TG_LOG_AT_SITE(PASS, LEVEL, LAST_ALSO_WHEN, ...)                                                     \
    do {                                                                                                     \
        static std::int32_t sLogCount = 0;                                                                   \
        if (TGLogSite::PASS(sLogCount)) {                                                                    \
            if (TGLogSite::Wants(LEVEL))                                                                     \
                TGLogSite::Write(LEVEL, __VA_ARGS__);                                                        \
            if (LAST_ALSO_WHEN)                                                                              \
                TGLogSite::WriteLastEmission(sLogCount);                                                     \
        }                                                                                                    \
    } while (false)

#define TGLog(...) TG_LOG_AT_SITE(RoutinePass, TGLogLevel::Default, gLoggingEnabled, __VA_ARGS__)
#define TGLogInfo(...)                                                                                       \
    TG_LOG_AT_SITE(RoutinePass, TGLogLevel::Info, TGLogSite::Wants(TGLogLevel::Info), __VA_ARGS__)
#define TGLogDebug(...)                                                                                      \
    TG_LOG_AT_SITE(RoutinePass, TGLogLevel::Debug, TGLogSite::Wants(TGLogLevel::Debug), __VA_ARGS__)
#define TGLogError(...) TG_LOG_AT_SITE(Pass, TGLogLevel::Error, true, __VA_ARGS__)
#define TGLogFault(...) TG_LOG_AT_SITE(Pass, TGLogLevel::Fault, true, __VA_ARGS__)

#define TGTrace(...)                                                                                         \
    do {                                                                                                     \
        static std::int32_t sLogCount = 0;                                                                   \
        if (TGLogSite::RoutinePass(sLogCount)) {                                                             \
            if (TGLogSite::WantsTrace()) {                                                                   \
                TGLogSite::Write(TGLogLevel::Default, "Trace: %s", Q_FUNC_INFO);                             \
                __VA_OPT__(TGLogSite::Write(TGLogLevel::Default, __VA_ARGS__);)                              \
            }                                                                                                \
            TGLogSite::WriteLastEmission(sLogCount);                                                         \
        }                                                                                                    \
    } while (false)

#define TGUnimplemented()                                                                                    \
    do {                                                                                                     \
        static std::int32_t sLogCount = 0;                                                                   \
        if (sLogCount <= 10 && TGLogSite::Pass(sLogCount)) {                                                 \
            if (TGLogSite::Wants(TGLogLevel::Fault))                                                         \
                TGLogSite::Write(TGLogLevel::Fault, "Unimplemented: %s", Q_FUNC_INFO);                       \
            TGLogSite::WriteLastEmission(sLogCount);                                                         \
        }                                                                                                    \
    } while (false)

#define TGLogNullThis()                                                                                      \
    do {                                                                                                     \
        static std::int32_t sLogCount = 0;                                                                   \
        if (TGLogSite::Pass(sLogCount)) {                                                                    \
            LogNullThis(__builtin_return_address(0));                                                        \
            TGLogSite::WriteLastEmission(sLogCount);                                                         \
        }                                                                                                    \
    } while (false)
