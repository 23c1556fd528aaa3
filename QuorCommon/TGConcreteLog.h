// Nothing in the program calls this.

#pragma once

#include <cstdint>

// Log functions for callers that count their own messages. Lines look like "LOGE    12, Function, message",
// and `format` is that of RTStringWithFormat. `count` is only read. When it exceeds gLogLimit, the line is
// "Last emission.".

using TGConcreteLogger = void(const std::int32_t& count, int line, const char* function, const char* format,
                              ...);

TGConcreteLogger TGConcreteTrace, TGConcreteTraceInfo, TGConcreteTraceDebug, TGConcreteTraceError,
    TGConcreteTraceFault;
TGConcreteLogger TGConcreteLog, TGConcreteLogInfo, TGConcreteLogDebug, TGConcreteLogError, TGConcreteLogFault;
