#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <utility>

/// A handle to an immutable attribute value. Equal values are shared: all users of the same color, dash or
/// pen hold a handle to the same object, so handles are compared by pointer. A null handle means "none".
///
/// To change a value, copy the record, change the copy and create a new handle from it.
template <typename T>
class TGSharedResource : public std::shared_ptr<const T>
{
public:
    TGSharedResource() = default;
    TGSharedResource(std::nullptr_t) {}

    /// Takes ownership of the record. If an equal value exists, deletes the record and refers to that value.
    explicit TGSharedResource(T* record) : std::shared_ptr<const T>(record)
    {
        if (record)
            ShareResource();
    }
    explicit TGSharedResource(const T& record) : TGSharedResource(new T(record)) {}
    /// For a record that others share. It must not be changed afterwards.
    explicit TGSharedResource(std::shared_ptr<const T> record) : std::shared_ptr<const T>(std::move(record))
    {
        if (*this)
            ShareResource();
    }

    /// For a record that already came from a handle, so no equal value needs to be looked up.
    static TGSharedResource Known(std::shared_ptr<const T> record)
    {
        TGSharedResource handle;
        handle.swap(record);
        return handle;
    }

    /// All shared values by their content hash. They are never deleted while the program runs.
    using TypeMap = std::unordered_map<std::uint64_t, TGSharedResource<T>>;
    static TypeMap& GetTypeMap()
    {
        static TypeMap mTypeMap;
        return mTypeMap;
    }

private:
    void ShareResource() { *this = GetTypeMap().try_emplace((*this)->Hash(), *this).first->second; }
};
