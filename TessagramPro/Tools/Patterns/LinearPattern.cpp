/*
 * Hands each copy, with the shared list, to SelectAppendObj.
 */
#include "TessagramPro/Tools/Patterns/LinearPattern.h"

#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/Object/TGObject.h"

void LinearPattern::RibbonAction(const TGObject& copy) const
{
    SelectAppendObj(copy, mList);
}
