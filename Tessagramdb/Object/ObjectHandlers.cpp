#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

void TGObject::Draw(TGStrokeworks* env) const
{
    DrawItem(env, this);
}

TGStretchHandlerBase* TGObject::DragHandler() const
{
    if (const ExternalProcedure own(this, &TGMethodTable::DragHandler); own)
        return own();
    const auto handler = Methods().DragHandler;
    return handler ? handler() : nullptr;
}

TGStretchHandlerBase* TGObject::StretchHandler() const
{
    if (const ExternalProcedure own(this, &TGMethodTable::StretchHandler); own)
        return own();
    if (Reshaping()) {
        if (const auto reshape = Methods().ReshapeHandler)
            return reshape();
        TGLog("%s is reshaped as it is stretched", qUtf8Printable(ObjectName()));
    }
    const auto handler = Methods().StretchHandler;
    return handler ? handler() : nullptr;
}
