/*
 * Writes log lines for callers that keep their own message counts. Ten functions generated by one
 * macro pack their variable arguments and a Kind, which describes the function, and pass them to
 * Write. Write checks the switches and levels before it formats anything, so a suppressed message
 * costs little.
 */
#include "QuorCommon/TGConcreteLog.h"

#include "QuorCommon/RTStringFormatter.h"
#include "QuorCommon/TGLog.h"

namespace {

// `needed` decides whether a message is considered at all, and `written` is the level that its
// line gets. Both must be enabled.
struct Kind
{
    const char* prefix;
    bool isSwitchedOn;
    TGLogLevel needed;
    TGLogLevel written;
};

void Write(const Kind& kind, std::int32_t count, int line, const char* function, const char* format,
           va_list arguments)
{
    // Errors and faults are written even while routine logs are suppressed.
    const bool isRoutine = kind.written != TGLogLevel::Error && kind.written != TGLogLevel::Fault;
    if ((isRoutine && TGRoutineLogsSuppressed()) || !kind.isSwitchedOn || !gLog->Enabled(kind.needed))
        return;
    const auto write = [&](TGLogLevel level, const QString& text) {
        // Checked again, since this level can differ from the needed one: LOGI needs Error, but is
        // written as Info.
        if (gLog->Enabled(level))
            TGLogSite::Write(level, "%-6s %s", kind.prefix, qUtf8Printable(text));
    };
    QString text = QString::asprintf("%5d, %s", line, function);
    // With an empty format, the line ends after the function name, and the arguments are not read.
    if (*format)
        text += u", "_qs + RTStringWithFormatAndArguments(QString::fromUtf8(format), arguments);
    write(kind.written, text);
    // An additional line after the message, at the default level whatever the kind.
    if (count > gLogLimit)
        write(TGLogLevel::Default, u"Last emission."_qs);
}

} // namespace

// The Kind is built in each call, so the current state of the switch counts.
#define TG_CONCRETE_LOGGER(NAME, PREFIX, SWITCH, NEEDED, WRITTEN)                                            \
    void NAME(const std::int32_t& count, int line, const char* function, const char* format, ...)            \
    {                                                                                                        \
        va_list arguments;                                                                                   \
        va_start(arguments, format);                                                                         \
        Write({PREFIX, SWITCH, TGLogLevel::NEEDED, TGLogLevel::WRITTEN}, count, line, function, format,      \
              arguments);                                                                                    \
        va_end(arguments);                                                                                   \
    }

TG_CONCRETE_LOGGER(TGConcreteTrace, "TRACE", gTracingEnabled, Info, Default)
TG_CONCRETE_LOGGER(TGConcreteTraceInfo, "TRACEI", gTracingEnabled, Info, Info)
TG_CONCRETE_LOGGER(TGConcreteTraceDebug, "TRACED", gTracingEnabled, Debug, Debug)
TG_CONCRETE_LOGGER(TGConcreteTraceError, "TRACEE", gTracingEnabled, Error, Error)
TG_CONCRETE_LOGGER(TGConcreteTraceFault, "TRACEF", gTracingEnabled, Fault, Fault)
TG_CONCRETE_LOGGER(TGConcreteLog, "LOG", gLoggingEnabled, Error, Default)
TG_CONCRETE_LOGGER(TGConcreteLogInfo, "LOGI", gLoggingEnabled, Error, Info)
TG_CONCRETE_LOGGER(TGConcreteLogDebug, "LOGD", gLoggingEnabled, Error, Debug)
TG_CONCRETE_LOGGER(TGConcreteLogError, "LOGE", gLoggingEnabled, Error, Error)
TG_CONCRETE_LOGGER(TGConcreteLogFault, "LOGF", gLoggingEnabled, Error, Fault)
