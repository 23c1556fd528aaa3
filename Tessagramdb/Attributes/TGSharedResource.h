#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <utility>

/// A handle on an immutable attribute value. Equal values are interned: whoever uses the same colour, dash or
/// pen holds a handle on the same object, so handles are compared by pointer. A null handle means "none of
/// this kind".
///
/// To change a value, copy the record, change the copy and make a new handle from it.
template <typename T>
class TGSharedResource : public std::shared_ptr<const T>
{
public:
    TGSharedResource() = default;
    TGSharedResource(std::nullptr_t) {}

    /// Takes the record over; an equal value that is known already replaces it at once.
    explicit TGSharedResource(T* record) : std::shared_ptr<const T>(record)
    {
        if (record)
            ShareResource();
    }
    explicit TGSharedResource(const T& record) : TGSharedResource(new T(record)) {}
    /// For a record that others hold too. Nobody may change it any more.
    explicit TGSharedResource(std::shared_ptr<const T> record) : std::shared_ptr<const T>(std::move(record))
    {
        if (*this)
            ShareResource();
    }

    /// For a record that another handle has held.
    static TGSharedResource Known(std::shared_ptr<const T> record)
    {
        TGSharedResource handle;
        handle.swap(record);
        return handle;
    }

    /// Interned values by their content hash. They live until the program ends.
    using TypeMap = std::unordered_map<std::uint64_t, TGSharedResource<T>>;
    static TypeMap& GetTypeMap()
    {
        static TypeMap mTypeMap;
        return mTypeMap;
    }

private:
    void ShareResource() { *this = GetTypeMap().try_emplace((*this)->Hash(), *this).first->second; }
};
