/*
 * Keeps the filter of pickable kinds and the results of the last pick in globals, with plain
 * functions around them. SelDiscrimT stores each kind as one bit of a 64-bit number. Adding,
 * removing and testing a kind all go through Bit, which refuses codes that do not fit.
 */
#include "Tessagramdb/TGPicking.h"

#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

#include <stdexcept>

SelDiscrimT gSelDiscrim = discrimAllOn;
short gMask = 0;
TGObject gCurrentPickedObject;
TGObject gCurrSelObj;
TGObjectSpec gCurSelSpec;
std::shared_ptr<TGLayer> gLayerOfPickedObject;

std::uint64_t SelDiscrimT::Bit(TGObjectType kind)
{
    // Shifting by 64 or more would be undefined. The unsigned cast makes negative codes large, so
    // they are refused too. Code 5 gives the bit 32.
    if (std::uint32_t(kind) >= 64)
        throw std::out_of_range("No such kind of object can be picked");
    return std::uint64_t(1) << int(kind);
}

void SelDiscrimT::Add(const std::vector<TGObjectType>& kinds)
{
    // If a kind throws, those before it have already been added.
    for (const TGObjectType kind : kinds)
        Add(kind);
}

void SelDiscrimT::Remove(const std::vector<TGObjectType>& kinds)
{
    for (const TGObjectType kind : kinds)
        Remove(kind);
}

void GetSelDescrim(SelDiscrimT& kinds)
{
    kinds = gSelDiscrim;
}

void SetSelDescrim(SelDiscrimT kinds)
{
    gSelDiscrim = kinds;
}

bool EqualDescrim(SelDiscrimT a, SelDiscrimT b)
{
    return a == b;
}

void SetOneSelDescrim(TGObjectType kind)
{
    gSelDiscrim.Add(kind);
}

void ClearOneSelDescrim(TGObjectType kind)
{
    gSelDiscrim.Remove(kind);
}

bool OneSelDescrimOn(TGObjectType kind)
{
    return gSelDiscrim.Contains(kind);
}

std::shared_ptr<TGLayer> PickedObjectLayer()
{
    return gLayerOfPickedObject;
}

bool CanSelectObject(const TGObject* object)
{
    return object->CanSelect();
}

bool CanSelectXTNLGrp(const TGObject* object)
{
    // A kind without such a procedure can be selected.
    const ExternalProcedure canSelect(object, &TGMethodTable::CanSelect);
    return !canSelect || canSelect(object);
}
