#include "TessagramPro/Tools/Marks/MarkerKind.h"

#include "TessagramPro/Feedback/ToolHandles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Selection/TGHandles.h"

namespace {

long FindCrossHandles(TGPtr<TGDB> db, const TGPoint& where, const TGObject* marker)
{
    constexpr long kMiddle = 1;
    TGRect square;
    CalcHndlR(db, square, marker->Bounds(db).MidPt());
    return square.Contains(where) ? kMiddle : kNoHandle;
}

void PaintCrossHandles(TGStrokeworks* env, const TGObject* marker)
{
    DrawHndl(env, marker->Bounds().MidPt());
}

class MarkerHandler : public StretchedCopyHandler
{
    TGObject StretchedCopy() const override
    {
        TGObject moved = mTarget->CopyPreservingIdentity();
        moved.Offset(mDB, Offset());
        return moved;
    }
    bool Differs(const TGObject&) const override { return Offset() != TGPoint(); }
};

TGStretchHandlerBase* StretchCross()
{
    static MarkerHandler handler;
    return &handler;
}

} // namespace

void InstallMarkerMethods()
{
    static TGMethodTable* const methods = CreateMethodTable();
    methods->FindHndl = FindCrossHandles;
    methods->PaintHndls = PaintCrossHandles;
    methods->StretchHandler = StretchCross;
    AddXTNLObject(XTNLObjectUUID::MarkerObjID, TGExternal::currentExternal(), methods);
}
