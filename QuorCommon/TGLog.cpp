/*
 * Sends log lines to the current sink, which is a Qt logging category until SetLog replaces it,
 * and holds the switches and the limit that the header's macros read. A logging macro first counts
 * the message at its call site, then asks Wants or WantsTrace, and only then lets Write format the
 * text, so that dropped messages cost little. LogNullThis keeps to the same order, with the slow
 * lookup of a function name after the counting.
 */
#include "QuorCommon/TGLog.h"

#include <QLoggingCategory>

#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace {

class SystemLog final : public TGLogSink
{
public:
    bool Enabled(TGLogLevel level) const override { return Category().isEnabled(MessageType(level)); }

    void Write(TGLogLevel level, const QString& line) override
    {
        // qt_message_output goes straight to the message handler without checking the category, so
        // callers must ask Enabled first.
        const QMessageLogContext context(nullptr, 0, nullptr, Category().categoryName());
        qt_message_output(MessageType(level), context, line);
    }

private:
    static const QLoggingCategory& Category()
    {
        // Without errors, the program prints nothing. To see routine lines, set a rule such as
        // QT_LOGGING_RULES=TX10=true.
        static const QLoggingCategory category("TX10", QtWarningMsg);
        return category;
    }

    static QtMsgType MessageType(TGLogLevel level)
    {
        // Default and Info share one Qt type, so a logging rule can't tell them apart. Error maps
        // to a warning, the lowest type that the category lets through without a rule.
        switch (level) {
        case TGLogLevel::Debug:
            return QtDebugMsg;
        case TGLogLevel::Default:
        case TGLogLevel::Info:
            return QtInfoMsg;
        case TGLogLevel::Error:
            return QtWarningMsg;
        case TGLogLevel::Fault:
            break;
        }
        return QtCriticalMsg;
    }
};

// Constant-initialized, so that libraries can log while they are loaded and while the process ends.
constinit SystemLog sSystemLog;

// Frees memory that C functions allocated with malloc, for which unique_ptr's delete would be
// wrong.
struct Free
{
    void operator()(void* memory) const { std::free(memory); }
};

QString Demangled(const char* symbol)
{
    int status = 0;
    const std::unique_ptr<char, Free> name(abi::__cxa_demangle(symbol, nullptr, nullptr, &status));
    // A symbol that is no mangled C++ name, such as that of a C function, fails to demangle and is
    // returned as it is.
    return QString::fromUtf8(status == 0 && name ? name.get() : symbol);
}

[[noreturn]] void Crash(const char* word)
{
    std::fprintf(stderr, "%s\n", word);
    std::fflush(stderr);
    __builtin_trap();
}

} // namespace

constinit TGLogSink* gLog = &sSystemLog;
constinit std::int32_t gLogLimit = 100;
constinit bool gLoggingEnabled = true;
constinit bool gTracingEnabled = true;
constinit bool gAlwaysLogFunctionName = true;

void InitLogging(bool loggingEnabled, bool tracingEnabled, bool alwaysLogFunctionName)
{
    static bool initialized = false;
    if (initialized)
        return;
    // Only the first call counts, but it also overwrites what the Set functions stored before it.
    initialized = true;
    gLoggingEnabled = loggingEnabled;
    gTracingEnabled = tracingEnabled;
    gAlwaysLogFunctionName = alwaysLogFunctionName;
}

void SetLog(TGLogSink* sink)
{
    gLog = sink ? sink : &sSystemLog;
}

bool TGRoutineLogsSuppressed()
{
    static const bool suppressed = [] {
        const char* value = std::getenv("TG_SUPPRESS_ROUTINE_LOGS");
        return value && std::strcmp(value, "1") == 0;
    }();
    return suppressed;
}

QString StackTrace()
{
    void* frames[64];
    const int count = backtrace(frames, 64);
    // The strings lie in the same block as the array, so one free releases both. Null gives an
    // empty trace.
    const std::unique_ptr<char*, Free> symbols(backtrace_symbols(frames, count));
    QString trace;
    for (int i = 0; symbols && i < count; ++i)
        trace += QString::fromUtf8(symbols.get()[i]) + u'\n';
    return trace;
}

void LogNullThis(const void* returnAddress)
{
    if (!returnAddress) {
        std::fputs("Could not get return address.\n", stderr);
        std::fflush(stderr);
        return;
    }

    // Counts first, since looking up a name is slow, and a loop may get here a million times.
    static std::int32_t nameCount = 0;
    static std::int32_t traceCount = 0;
    const bool reportName = TGLogSite::Pass(nameCount);
    const bool reportTrace = TGLogSite::RoutinePass(traceCount);
    if (!reportName && !reportTrace)
        return;

    Dl_info info{};
    if (!dladdr(returnAddress, &info)) {
        const char* error = dlerror();
        std::fprintf(stderr, "dladdr error: %s\n", error ? error : "address in no library");
        std::fflush(stderr);
        return;
    }

    if (reportName) {
        // dladdr can find the library but no symbol in it. Then the library's file name must do.
        if (TGLogSite::Wants(TGLogLevel::Error)) {
            const QString name =
                info.dli_sname ? Demangled(info.dli_sname) : QString::fromUtf8(info.dli_fname);
            TGLogSite::Write(TGLogLevel::Error, "nullPtr, %s", qUtf8Printable(name));
        }
        TGLogSite::WriteLastEmission(nameCount);
    }
    if (reportTrace && gLoggingEnabled) {
        if (TGLogSite::Wants(TGLogLevel::Default))
            TGLogSite::Write(TGLogLevel::Default, "\nStack trace: \n%s", qUtf8Printable(StackTrace()));
        TGLogSite::WriteLastEmission(traceCount);
    }
}

void IntentionallyCrashAddressError()
{
    Crash("IntentionallyCrashAddressError()");
}

void IntentionallyCrashBusError()
{
    Crash("IntentionallyCrashBusError()");
}

namespace TGLogSite {

bool Wants(TGLogLevel level)
{
    // gLoggingEnabled only silences Default lines; the other levels depend on the sink alone.
    return (level != TGLogLevel::Default || gLoggingEnabled) && gLog->Enabled(level);
}

bool WantsTrace()
{
    // Traces are written at the Default level, but a sink that refuses Info gets none either.
    return gTracingEnabled && gLog->Enabled(TGLogLevel::Info) && gLog->Enabled(TGLogLevel::Default);
}

void Write(TGLogLevel level, const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    const QString line = QString::vasprintf(format, arguments);
    va_end(arguments);
    gLog->Write(level, line);
}

void WriteLastEmission(std::int32_t count)
{
    // The count includes the current message, so with a limit of 100 the note follows the
    // hundredth one.
    if (count == gLogLimit && gLog->Enabled(TGLogLevel::Default))
        gLog->Write(TGLogLevel::Default, QStringLiteral("Last emission."));
}

} // namespace TGLogSite
