#pragma once

#include <QString>

#include <cstdint>

// Diagnostics. Each macro call counts its own messages and stops after gLogLimit of them, so that a condition
// that recurs while drawing can't flood the log. Formats are those of printf; to log a QString, use "%s" with
// qUtf8Printable(text). Arguments are only evaluated if the line is written.
//
//   TGLog, TGLogInfo, TGLogDebug   routine messages; TG_SUPPRESS_ROUTINE_LOGS=1 disables them for a process
//   TGLogError, TGLogFault         always logged
//   TGTrace() or TGTrace(format…)  the name of the current function, then the message
//   TGUnimplemented()              an unfinished feature, logged at most eleven times for each call site
//   TGLogNullThis()                the object of this function is missing; logs the name of its caller

enum class TGLogLevel { Default, Info, Debug, Error, Fault };

/// Receives the log lines. The default sink passes them to Qt's logging category "TX10", to which Qt's
/// logging rules apply.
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

/// Sets the three switches on the first call. Later calls do nothing.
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

/// The sink must exist as long as it is in use. Null restores the default sink.
void SetLog(TGLogSink* sink);

/// Whether the environment variable TG_SUPPRESS_ROUTINE_LOGS was "1" at the first call.
bool TGRoutineLogsSuppressed();

/// The current call stack, one function in each line, innermost first.
QString StackTrace();

/// Logs the function that contains the return address as one that used a missing object.
void LogNullThis(const void* returnAddress);

/// These terminate the process at once, after a message on standard error.
[[noreturn]] void IntentionallyCrashAddressError();
[[noreturn]] void IntentionallyCrashBusError();

/// Used by the macros.
namespace TGLogSite {

/// Counts a message. Returns false when the limit is reached. After that, a call only costs one comparison.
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
