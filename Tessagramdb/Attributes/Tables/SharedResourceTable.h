#pragma once

#include "Tessagramdb/Files/SharedResourceStreams.h"

#include <vector>

/// The values of one kind that a drawing or the program offers to choose from, in their order. Held by shared
/// pointer; copy the table where an independent one is needed.
template <typename T>
class SharedResourceTable : public std::vector<TGSharedResource<T>>
{
public:
    using std::vector<TGSharedResource<T>>::vector;

    /// A default value, and a word in the log, for an index out of range: never null.
    TGSharedResource<T> GetItem(size_t index) const
    {
        if (index < this->size())
            return (*this)[index];
        TGLogError("Range Error - %s index: %zu, tableSize: %zu", Q_FUNC_INFO, index, this->size());
        return TGSharedResource<T>(T());
    }

    /// The first item from the start on that equals the value as its kind compares them; notFound when there
    /// is none.
    size_t FindIndex(const TGSharedResource<T>& value, size_t notFound, size_t start = 0) const
    {
        return Find(value, notFound, start, [&](const T& item) { return item == *value; });
    }

    /// Whether the very same value stands there from the start on.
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

    /// Appends what the stream holds.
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
