/*
 * Passes drawing on to DrawItem and picks the handlers for dragging and stretching. An external
 * procedure of the object comes first, then the entry in the method table of its kind; where
 * neither exists the caller gets null.
 */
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
    // Only these two kinds have different handles in reshape mode.
    const bool reshapes = Reshaping() && WhatObjInSet(TGObjectType::arc, TGObjectType::oval);
    const auto handler = reshapes ? Methods().ReshapeHandler : Methods().StretchHandler;
    return handler ? handler() : nullptr;
}
