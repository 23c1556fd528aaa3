/*
 * Registrations by static objects wait in a list until InitMethods() or the first lookup applies
 * them; later ones take effect at once.
 */
#include "Tessagramdb/Object/TGMethodTable.h"

#include <array>
#include <vector>

namespace {

struct Entry
{
    std::vector<TGObjectType> types;
    TGMethods::Fill fill;
};

using Tables = std::array<TGMethodTable, kLastObjectType + 1>;

Tables gTables{}; // must not need a constructor: static objects of other files fill it
bool gFilled = false;

// The local static is constructed on first use, so it is ready for static objects of other files
// in any initialization order.
std::vector<Entry>& Waiting()
{
    static std::vector<Entry> entries;
    return entries;
}

void Apply(const Entry& entry)
{
    for (const TGObjectType type : entry.types)
        entry.fill(gTables[std::size_t(type)]);
}

} // namespace

TGMethods::TGMethods(std::initializer_list<TGObjectType> types, Fill fill)
{
    if (gFilled)
        Apply({types, fill});
    else
        Waiting().push_back({types, fill});
}

void InitMethods()
{
    if (gFilled)
        return;
    gFilled = true;
    for (const Entry& entry : Waiting())
        Apply(entry);
    Waiting().clear();
}

const TGMethodTable& MethodTable(TGObjectType type)
{
    if (!gFilled)
        InitMethods();
    const auto code = std::size_t(type);
    // A code beyond the last kind gets the table at index 0.
    return gTables[code < gTables.size() ? code : 0];
}
