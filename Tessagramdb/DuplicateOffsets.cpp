/*
 * Holds two offsets that the whole program shares, reset together.
 */
#include "Tessagramdb/DuplicateOffsets.h"

TGPoint autoOffset;
TGPoint manOffset;

void ResetOffsets()
{
    autoOffset = manOffset = TGPoint();
}
