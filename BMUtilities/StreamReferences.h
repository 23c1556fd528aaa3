#pragma once

#include "BMUtilities/TGStreamBase.h"

#include <map>
#include <optional>
#include <typeindex>
#include <utility>
#include <variant>
#include <vector>

/// The objects of a stream in their order. Readers find them by number, writers by key. The index for keys is
/// only built at the first search, so readers don't need it.
template <typename Key, typename Object>
class ReferenceTable
{
public:
    void Add(const Key& key, Object object) { mEntries.emplace_back(key, std::move(object)); }

    std::optional<quint32> Find(const Key& key)
    {
        for (; mIndexed < mEntries.size(); ++mIndexed)
            mNumbers.emplace(mEntries[mIndexed].first, quint32(mIndexed)); // keeps the first number of a key
        const auto found = mNumbers.find(key);
        return found == mNumbers.end() ? std::nullopt : std::optional(found->second);
    }

    /// Returns null for an unknown number.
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
