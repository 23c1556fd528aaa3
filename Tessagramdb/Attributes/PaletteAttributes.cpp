/*
 * Ignores every change and always reports that nothing was hatched.
 */
#include "Tessagramdb/Attributes/PaletteAttributes.h"

void ChangePaletteAttributes(short, const TGAttributeRec&) {}

bool HatchCurrentTool(const TGSharedResource<TGHatchRecord>&)
{
    return false;
}
