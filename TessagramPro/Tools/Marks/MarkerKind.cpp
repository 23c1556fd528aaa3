/*
 * Defines how markers behave when edited and registers that behavior under their identifier. A
 * marker has one handle in its middle, and dragging it moves the whole marker without changing its
 * size. Attribute changes go to the general group function, with extra work for the pen color.
 * InstallMarkerMethods puts these functions into a method table, through which they are reached.
 */
#include "TessagramPro/Tools/Marks/MarkerKind.h"

#include "TessagramPro/Feedback/KindHandles.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/OwnPoints.h"

namespace {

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
    // One handler serves all markers, so the caller gets a pointer that it doesn't own.
    static MarkerHandler handler;
    return &handler;
}

/// Parts that are filled with their pen color inside the shape, which is the first part, stay filled with it.
bool ChangeMarkerAttr(short code, TGObject* marker, TGAttributeRec& values)
{
    if (code != kChangePenColor)
        return ChangeGroupAttr(code, marker, values);
    const TGObjectList parts = marker->GroupList();
    // The solid parts are collected before the change, because afterwards their pen color may no
    // longer equal their fill color. The loop starts at 1 to skip the shape.
    std::vector<TGObject*> solid;
    for (unsigned long index = 1; index < parts.size(); ++index) {
        const TGObject& part = parts[index];
        if (part.FillPattern() == kBlackPat() && part.FillColor() == part.PenColor())
            solid.push_back(&parts[index]);
    }
    const bool changed = ChangeGroupAttr(code, marker, values);
    for (TGObject* const part : solid)
        part->SetFillColor(part->PenColor());
    return changed;
}

} // namespace

void InstallMarkerMethods()
{
    // The table is created on the first call and reused by later ones.
    static TGMethodTable* const methods = CreateMethodTable();
    SetHandles<HandlesOf>(*methods);
    methods->ObjectAttr = ChangeMarkerAttr;
    methods->StretchHandler = StretchCross;
    methods->OwnPoints = &kItsMiddle;
    AddXTNLObject(XTNLObjectUUID::MarkerObjID, TGExternal::currentExternal(), methods);
}
