#include "Tessagramdb/Operations/HardenHatches.h"

bool CaptureHatches(const TGObject*)
{
    return false;
}
