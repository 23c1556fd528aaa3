#pragma once

#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"

#include <memory>
#include <utility>

// Kinds of objects that plug-ins define. Such an object is an external group that carries the identifier of
// its kind. What its kind's table leaves out is done as for a group; so is everything while no plug-in knows
// the kind.

/// With all procedures missing. The caller fills it and keeps it for as long as the program runs.
TGMethodTable* CreateMethodTable();

/// Enters a kind. Its first entry stands. The owner may be null.
void AddXTNLObject(const TGUUID& kind, std::shared_ptr<TGExternal> owner, const TGMethodTable* methods);

/// Of any kind of spline. Its curve is its first member.
bool IsSpline(const TGObject& object);

/// What old drawings call a kind: a number of 16 bits. A number that no kind has is carried in the
/// identifier.
TGUUID LegacyXTNLObjectIDToUUID(short number);
/// 0 when the kind has none.
short XTNLObjectUUIDToLegacyID(const TGUUID& kind);

/// The procedure that the plug-in gave the object's kind, if it did. It runs with the plug-in current:
///
///     if (const ExternalProcedure pick(object, &TGMethodTable::Pick); pick)
///         return pick(db, point, object);
///     return GrpPick(db, point, object);
template <typename Procedure>
class ExternalProcedure
{
public:
    ExternalProcedure(const TGObject* object, Procedure TGMethodTable::*slot)
    {
        const TGMethodTable* methods = object->MethodTableForXTNLObject();
        mProcedure = methods ? methods->*slot : nullptr;
        if (mProcedure)
            mOwner = object->OwningExternalForXTNLObject();
    }

    explicit operator bool() const { return mProcedure != nullptr; }
    template <typename... Arguments>
    auto operator()(Arguments&&... arguments) const
    {
        const StExternalState current(mOwner);
        return mProcedure(std::forward<Arguments>(arguments)...);
    }

private:
    Procedure mProcedure;
    std::shared_ptr<TGExternal> mOwner;
};
