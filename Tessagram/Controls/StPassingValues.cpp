/*
 * Keeps values that are interned only for a while from staying in three shared type maps. The
 * constructor records the address of each hatch, dash and line end already interned. The
 * destructor compares the maps with that record and erases what is new and held by nothing but its
 * map, so the object must be created before the drawing whose values it is to discard.
 */
#include "Tessagram/Controls/StPassingValues.h"

#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"

namespace {

template <typename Visit>
void ForEachTypeMap(Visit visit)
{
    visit(TGSharedResource<TGHatchRecord>::GetTypeMap());
    visit(TGSharedResource<TGDashedLine>::GetTypeMap());
    visit(TGSharedResource<TGLineEndType>::GetTypeMap());
}

} // namespace

StPassingValues::StPassingValues()
{
    ForEachTypeMap([this](const auto& map) {
        for (const auto& [hash, value] : map)
            mKnown.insert(value.get());
    });
}

StPassingValues::~StPassingValues()
{
    size_t count = 0;
    ForEachTypeMap([&](const auto& map) { count += map.size(); });
    if (count == mKnown.size())
        return;

    // New means that the address was not in a map at construction. A record's empty attribute is
    // not new.
    const auto isNew = [this](const auto& value) { return value && !mKnown.contains(value.get()); };
    // Remove the attribute records first. If one stayed, it would return its old copy of a value that is
    // interned again later.
    std::erase_if(TGSharedResource<TGAttributeRec>::GetTypeMap(), [&](const auto& entry) {
        const TGAttributeRec& record = *entry.second;
        // A use count of 1 means that only the map still holds the entry. Erasing a record also
        // drops its hold on its values, so that the pass below can find them at 1 too.
        return entry.second.use_count() == 1 && (isNew(record.Hatch()) || isNew(record.Dash()) ||
                                                 isNew(record.Arrow1()) || isNew(record.Arrow2()));
    });
    ForEachTypeMap([&](auto& map) {
        std::erase_if(
            map, [&](const auto& entry) { return entry.second.use_count() == 1 && isNew(entry.second); });
    });
}
