// Nothing in the program calls this.

#pragma once

#include <cstdint>

// Log lines as functions, for callers that count their own passes: "LOGE      12, Function, message". The
// format is that of RTStringWithFormat. The count is only read: past gLogLimit a line says "Last emission.".

using TGConcreteLogger = void(const std::int32_t& count, int line, const char* function, const char* format,
                              ...);

TGConcreteLogger TGConcreteTrace, TGConcreteTraceInfo, TGConcreteTraceDebug, TGConcreteTraceError,
    TGConcreteTraceFault;
TGConcreteLogger TGConcreteLog, TGConcreteLogInfo, TGConcreteLogDebug, TGConcreteLogError, TGConcreteLogFault;
