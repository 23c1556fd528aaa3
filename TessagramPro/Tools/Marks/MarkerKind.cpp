#include "TessagramPro/Tools/Marks/MarkerKind.h"

#include "TessagramPro/Feedback/KindHandles.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"

namespace {

/// One, in the middle.
std::vector<KindHandle> HandlesOf(const TGObject& marker)
{
    return {{1, marker.Bounds().MidPt()}};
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
    SetHandles<HandlesOf>(*methods);
    methods->StretchHandler = StretchCross;
    AddXTNLObject(XTNLObjectUUID::MarkerObjID, TGExternal::currentExternal(), methods);
}
