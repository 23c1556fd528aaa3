/*
 * Writes two fixed lines to the log and keeps no state.
 */
#include "TessagramPro/TessagramProInit.h"

#include "QuorCommon/TGLog.h"

void TessagramProInit()
{
    TGLog("TGOBJECT_USE_INLINES");
    TGLog("TGOBJECTSPEC_USE_INLINES");
}
