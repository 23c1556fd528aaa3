/*
 * Keeps a registry for the whole program that maps the identifier of a kind to its procedures and
 * its owner, and converts between identifiers and the numbers in old drawings. A plug-in gets a
 * table from CreateMethodTable, fills it and registers it with AddXTNLObject. The TGObject
 * functions then find it through FindKind. The number conversion does not use the registry, so it
 * also works for kinds that are not registered.
 */
#include "Tessagramdb/External/ExternalKinds.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDBConstants.h"

#include <deque>
#include <unordered_map>

namespace {

struct ObjectXTNLEntry
{
    std::shared_ptr<TGExternal> owner;
    const TGMethodTable* methods;
};

// The map is created at the first call, so kinds can be registered even while other static objects
// are being initialized.
std::unordered_map<TGUUID, ObjectXTNLEntry>& Kinds()
{
    static std::unordered_map<TGUUID, ObjectXTNLEntry> kinds;
    return kinds;
}

// Returns null for other object types and for unregistered kinds. The pointer stays valid when
// more kinds are added, because the map does not move its elements.
const ObjectXTNLEntry* FindKind(const TGObject& object)
{
    if (object.ObjectType() != TGObjectType::xtnlGrp)
        return nullptr;
    const auto found = Kinds().find(object.XTNLObjectUUID());
    return found == Kinds().end() ? nullptr : &found->second;
}

struct KindNumber
{
    short number;
    TGUUID kind;
};

// Searched in both directions, and the first match wins, so numbers and identifiers must each be
// unique.
constexpr KindNumber kNumbers[] = {
    {36, XTNLObjectUUID::StdSplineObjID},       {37, XTNLObjectUUID::SkewSplineObjID},
    {38, XTNLObjectUUID::SimpSplineObjID},      {42, XTNLObjectUUID::BallTextObjID},
    {43, XTNLObjectUUID::PtsAlongObjID},        {44, XTNLObjectUUID::MarkerObjID},
    {48, XTNLObjectUUID::OldDateStampObjID},    {93, XTNLObjectUUID::masterRefID},
    {94, XTNLObjectUUID::slaveRefID},           {95, XTNLObjectUUID::dummyRefID},
    {120, XTNLObjectUUID::VantoDimensionObjID}, {146, XTNLObjectUUID::NewBallTextObjID},
};

} // namespace

TGMethodTable* CreateMethodTable()
{
    static std::deque<TGMethodTable> sTables; // a deque, so that their addresses do not change
    return &sTables.emplace_back();
}

void AddXTNLObject(const TGUUID& kind, std::shared_ptr<TGExternal> owner, const TGMethodTable* methods)
{
    // For a duplicate, the new owner is released with the temporary entry, and the registered
    // entry is unchanged.
    if (!Kinds().try_emplace(kind, ObjectXTNLEntry{std::move(owner), methods}).second)
        TGLogError("ObjectXTNLEntry with id already exists. uuid: %s", qUtf8Printable(kind.UUIDString()));
}

const TGMethodTable* TGObject::MethodTableForXTNLObject() const
{
    const ObjectXTNLEntry* kind = FindKind(*this);
    return kind ? kind->methods : nullptr;
}

std::shared_ptr<TGExternal> TGObject::OwningExternalForXTNLObject() const
{
    const ObjectXTNLEntry* kind = FindKind(*this);
    return kind ? kind->owner : nullptr;
}

bool IsSpline(const TGObject& object)
{
    if (object.ObjectType() != TGObjectType::xtnlGrp)
        return false;
    const TGUUID kind = object.XTNLObjectUUID();
    return kind == XTNLObjectUUID::StdSplineObjID || kind == XTNLObjectUUID::SkewSplineObjID ||
           kind == XTNLObjectUUID::SimpSplineObjID;
}

TGUUID LegacyXTNLObjectIDToUUID(short number)
{
    for (const KindNumber& known : kNumbers)
        if (known.number == number)
            return known.kind;
    // If 200 is not in the table, the result is a zero identifier that carries 200, and
    // XTNLObjectUUIDToLegacyID returns 200 for it. Unknown kinds thus keep their number.
    TGUUID carrier = TGUUID::Zero();
    carrier.SetLegacyID(number);
    return carrier;
}

short XTNLObjectUUIDToLegacyID(const TGUUID& kind)
{
    for (const KindNumber& known : kNumbers)
        if (known.kind == kind)
            return known.number;
    return kind.HasLegacyID() ? short(kind.LegacyID()) : 0;
}
