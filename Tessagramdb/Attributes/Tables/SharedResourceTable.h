#pragma once

#include "Tessagramdb/Files/SharedResourceStreams.h"

#include <vector>

/// A list of the values of one kind that the user can choose from, in a drawing or the program. Users share a
/// table through std::shared_ptr; copy it to get an independent one.
template <typename T>
class SharedResourceTable : public std::vector<TGSharedResource<T>>
{
public:
    using std::vector<TGSharedResource<T>>::vector;

    /// Returns a default value and logs an error if the index is out of range. Never returns null.
    TGSharedResource<T> GetItem(size_t index) const
    {
        if (index < this->size())
            return (*this)[index];
        TGLogError("Range Error - %s index: %zu, tableSize: %zu", Q_FUNC_INFO, index, this->size());
        return TGSharedResource<T>(T());
    }

    /// Returns the index of the first item, from `start` on, that equals the value by its operator==, or
    /// notFound.
    size_t FindIndex(const TGSharedResource<T>& value, size_t notFound, size_t start = 0) const
    {
        return Find(value, notFound, start, [&](const T& item) { return item == *value; });
    }

    /// Whether an item from `start` on has the same hash as the value.
    bool FindByHashID(const TGSharedResource<T>& value, size_t start = 0) const
    {
        const size_t notFound = this->size();
        return Find(value, notFound, start, [&](const T& item) { return item.Hash() == value->Hash(); }) !=
               notFound;
    }

    void Put(TGStreamBase& stream) const
    {
        stream.PutSInt32(qint32(this->size()));
        for (const TGSharedResource<T>& item : *this)
            PutRCP(stream, item);
    }

    /// Appends the items in the stream.
    void Get(TGStreamBase& stream)
    {
        const quint32 count = stream.GetUInt32();
        if (!stream.CheckCount(count))
            return;
        for (quint32 i = 0; i < count; ++i) {
            TGSharedResource<T> item;
            GetRCP(stream, item); // may throw
            this->push_back(std::move(item));
        }
    }

private:
    template <typename Equal>
    size_t Find(const TGSharedResource<T>& value, size_t notFound, size_t start, Equal equal) const
    {
        if (value) {
            for (size_t i = start; i < this->size(); ++i) {
                if ((*this)[i] && equal(*(*this)[i]))
                    return i;
            }
        }
        return notFound;
    }
};
