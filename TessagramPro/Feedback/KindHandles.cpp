/*
 * Finds and draws handles from a list of places; where handles overlap, the first one in the list
 * wins.
 */
#include "TessagramPro/Feedback/KindHandles.h"

#include "TessagramPro/Feedback/ToolHandles.h"
#include "Tessagramdb/Selection/TGHandles.h"

long FindHandle(TGPtr<TGDB> db, const TGPoint& where, const std::vector<KindHandle>& handles)
{
    TGRect reach;
    // The area surrounds the pointer, not each handle, so one calculation serves the whole list.
    CalcHndlR(db, reach, where);
    for (const KindHandle& handle : handles)
        if (reach.Contains(handle.place))
            return handle.number;
    return kNoHandle;
}

void PaintHandles(TGStrokeworks* env, const std::vector<KindHandle>& handles)
{
    for (const KindHandle& handle : handles)
        DrawHndl(env, handle.place);
}
