#pragma once

#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"

#include <memory>
#include <utility>

// Kinds of objects that plug-ins define. Such an object is an external group with the identifier of its kind.
// Procedures that are missing in the kind's table work as for a group. The same applies to all procedures if
// no loaded plug-in defines the kind.

/// Creates a table without procedures. The caller fills it, and can keep it for as long as the program runs.
TGMethodTable* CreateMethodTable();

/// Registers a kind. If it is already registered, the first registration remains. The owner may be null.
void AddXTNLObject(const TGUUID& kind, std::shared_ptr<TGExternal> owner, const TGMethodTable* methods);

/// Whether the object is a spline of any kind. Its curve is its first member.
bool IsSpline(const TGObject& object);

/// Converts the 16-bit number that identifies a kind in old drawings. The identifier for an unknown number
/// contains that number.
TGUUID LegacyXTNLObjectIDToUUID(short number);
/// Returns 0 if the kind has no number.
short XTNLObjectUUIDToLegacyID(const TGUUID& kind);

/// The procedure that a plug-in provides for the kind of an object, if any. The plug-in is current while it
/// runs:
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
