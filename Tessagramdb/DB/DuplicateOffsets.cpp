/*
 * Defines the two shared duplicate offsets and resets both together.
 */
#include "Tessagramdb/DB/DuplicateOffsets.h"

TGPoint autoOffset;
TGPoint manOffset;

void ResetOffsets()
{
    autoOffset = manOffset = TGPoint();
}
