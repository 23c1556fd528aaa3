/*
 * CaptureHatches ignores its argument and returns false for every object.
 */
#include "Tessagramdb/HardenHatches.h"

bool CaptureHatches(const TGObject*)
{
    return false;
}
