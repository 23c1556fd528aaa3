#pragma once

#include "BMUtilities/TGStreamBase.h"

#include <map>
#include <optional>
#include <typeindex>
#include <utility>
#include <variant>
#include <vector>

/// Objects in the order in which a stream saw them, found by number when reading and by key when writing. The
/// index is made on the first search, so readers do without.
template <typename Key, typename Object>
class ReferenceTable
{
public:
    void Add(const Key& key, Object object) { mEntries.emplace_back(key, std::move(object)); }

    std::optional<quint32> Find(const Key& key)
    {
        for (; mIndexed < mEntries.size(); ++mIndexed)
            mNumbers.emplace(mEntries[mIndexed].first, quint32(mIndexed)); // the first number stays
        const auto found = mNumbers.find(key);
        return found == mNumbers.end() ? std::nullopt : std::optional(found->second);
    }

    /// Null when there is no such number.
    const std::pair<Key, Object>* Entry(quint32 number) const
    {
        return number < mEntries.size() ? &mEntries[number] : nullptr;
    }

private:
    std::vector<std::pair<Key, Object>> mEntries;
    std::map<Key, quint32> mNumbers;
    size_t mIndexed = 0;
};

struct TGStreamBase::References
{
    ReferenceTable<std::pair<const void*, std::type_index>, std::monostate> objects;
    ReferenceTable<std::pair<const void*, quint32>, SharedObject> shared;
    std::vector<std::shared_ptr<const PlatformObject>> platform;
};
