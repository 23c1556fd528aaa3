/*
 * Saves and reads instances of symbols together with the definitions they use. An instance stores
 * its place, scales and angle and the identifier of its definition. The first one in a stream also
 * carries the definition, whose own objects go through PutList and can be instances again. Writing
 * and reading both keep a list of the definitions seen so far with the stream, and have to fill it
 * at the same points, so that each flag finds its definition.
 */
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Object/TGKindRecords.h"
#include "Tessagramdb/Object/TGObject.h"

#include <unordered_map>

// A definition is written with the first instance that needs it. Each stream has its own list of written
// definitions, so that a definition saved with one drawing is not missing in another.

namespace {

constexpr qint64 kIdentifiers = 71;

using Definitions = std::unordered_map<TGUUID, TGSymbolDataRef>;

// The address of the static variable is a key that no record in sharedOwners can have. The list is
// made at the first call and belongs to that entry of the stream.
Definitions& CarriedBy(TGStreamBase& stream)
{
    static const char key = 0;
    TGStreamBase::SharedStreamOwner& owner = stream.sharedOwners[&key];
    if (!owner.object)
        owner = {FourCharCode("SymD"), std::make_shared<Definitions>()};
    return *static_cast<Definitions*>(owner.object.get());
}

/// Old drawings identify a definition by a number.
void PutID(const TGUUID& id, TGStreamBase& stream)
{
    if (stream.streamVersion >= kIdentifiers)
        id.Put(stream);
    else
        stream.PutSInt32(qint32(id.LegacyID()));
}

TGUUID GetID(TGStreamBase& stream)
{
    TGUUID id = TGUUID::Zero();
    if (stream.streamVersion >= kIdentifiers)
        id.Get(stream);
    else
        id.SetLegacyID(stream.GetSInt32());
    return id;
}

const TGMethods instances({TGObjectType::user}, [](TGMethodTable& table) {
    table.Put = [](const TGObject* object, TGStreamBase& stream) { object->UserData().Put(stream); };
    // The data is read completely before the object gets it, so an exception leaves the object as
    // it was.
    table.Get = [](TGObject* object, TGStreamBase& stream) {
        TGUserDataRef record;
        record.Get(stream);
        object->SetUserData(record);
    };
});

} // namespace

void TGUserDataRef::Put(TGStreamBase& stream) const
{
    const TGSymbolDataRef& symbol = SymbolData();
    const bool known = CarriedBy(stream).contains(symbol.ID());
    // With three instances of one symbol, the first writes false and the definition, the others
    // write true.
    stream.PutBool(known);
    stream.PutTGPoint(Location());
    stream.PutDouble(HScale());
    stream.PutDouble(VScale());
    stream.PutDouble(Angle());
    PutID(symbol.ID(), stream);
    if (!known) {
        symbol.Put(stream);
        CarriedBy(stream).emplace(symbol.ID(), symbol);
    }
}

void TGUserDataRef::Get(TGStreamBase& stream)
{
    const bool known = stream.GetBool();
    SetLocation(stream.GetTGPoint());
    SetHScale(stream.GetDouble());
    SetVScale(stream.GetDouble());
    SetAngle(stream.GetDouble());
    const TGUUID id = GetID(stream);

    TGSymbolDataRef symbol;
    symbol.SetID(id);
    if (!known) {
        symbol.Get(stream);
        // Get has set the identifier inside the definition. That of the instance replaces it,
        // because the list is searched for it.
        symbol.SetID(id);
        // If it was read before, the first definition is kept, so that all instances share it.
        symbol = CarriedBy(stream).emplace(id, symbol).first->second;
    } else if (const auto found = CarriedBy(stream).find(id); found != CarriedBy(stream).end()) {
        symbol = found->second;
    } else {
        // The instance keeps a symbol with nothing but its identifier, and reading goes on.
        TGLogError("A symbol has no definition: %s", qUtf8Printable(id.UUIDString()));
        stream.NoteLoss();
    }
    SetSymbolData(symbol);
}

void TGSymbolDataRef::Put(TGStreamBase& stream) const
{
    PutID(ID(), stream);
    stream.PutQString(Name());
    stream.PutTGPoint(Origin());
    stream.PutDouble(Scale());
    stream.PutData(Data());
    PutList(List(), stream);
}

void TGSymbolDataRef::Get(TGStreamBase& stream)
{
    SetID(GetID(stream));
    SetName(stream.GetQString());
    SetOrigin(stream.GetTGPoint());
    SetScale(stream.GetDouble());
    SetData(stream.GetData());
    TGObjectList objects;
    GetList(objects, stream);
    SetList(objects);
}
