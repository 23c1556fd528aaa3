/*
 * Gives a cloned object its own copy of its record, so that later changes to one do not reach the
 * other.
 */
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

void TGObject::UnshareRecord()
{
    std::visit(
        [](auto& record) {
            // Record types without a Copy function are skipped at compile time and stay as the
            // clone received them.
            if constexpr (requires { record.Copy(); })
                record = record.Copy();
        },
        mRecord);
}

namespace {

const TGMethods
    withRecords({T::dimLine, T::rtRect,      T::rrect, T::rtArc, T::arc,      T::rOval,  T::poly,
                 T::smooth,  T::bits,        T::grp,   T::bez,   T::dimArc,   T::vector, T::xtnlGrp,
                 T::pict,    T::obsoleteEPS, T::pdf,   T::kPath, T::kAdvText, T::kRef},
                [](TGMethodTable& table) { table.Clone = [](TGObject* copy) { copy->UnshareRecord(); }; });

} // namespace
