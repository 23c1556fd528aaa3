/*
 * Logs a null TGPtr by the return address, which lies in the dereferencing function.
 */
#include "QuorCommon/TGPtr.h"

void LogNullPtr()
{
    LogNullThis(__builtin_return_address(0));
}
