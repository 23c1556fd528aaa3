#include "Tessagramdb/Operations/HatchMultiple.h"

#include "QuorCommon/TGLog.h"

void HatchMultiple(TGPtr<TGDB>, const TGSharedResource<TGHatchRecord>&)
{
    TGUnimplemented(); // needs the outlines of attached lines
}
