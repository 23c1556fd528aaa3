#pragma once

#include "Tessagramdb/Files/SharedResourceStreams.h"

#include <stdexcept>

// Streams an object that several others share and may change; it is written once per stream. Its class T
// needs a T::kClassCode, and Put and Get for its content, and must be registered before reading. The stream
// also shares ownership of the object, starting before its content, so that the content can refer back to the
// object.

template <typename T>
void PutSharedObject(TGStreamBase& stream, const std::shared_ptr<T>& object)
{
    if (object)
        stream.sharedOwners[object.get()] = {T::kClassCode, object};
    PutObject(stream, object.get());
}

/// Throws std::runtime_error if the stream contains anything else.
template <typename T>
void GetSharedObject(TGStreamBase& stream, std::shared_ptr<T>& object)
{
    enum { kNull = 0, kNew = 1, kKnown = 2 };
    object.reset();
    const quint8 tag = stream.GetUInt8();
    if (tag == kNull)
        return;
    if (tag == kKnown) {
        const T* const known = stream.GetReference<T>();
        if (!known)
            throw std::runtime_error("Invalid shared stream reference");
        const auto owner = stream.sharedOwners.find(known);
        if (owner == stream.sharedOwners.end() || owner->second.classCode != T::kClassCode)
            throw std::runtime_error("Shared stream reference has no matching owner");
        object = std::static_pointer_cast<T>(owner->second.object);
        return;
    }
    if (tag != kNew || stream.GetUInt32() != T::kClassCode)
        throw std::runtime_error("Unexpected shared stream object class");
    object = UBMRegistrar::CreateObject<T>(T::kClassCode);
    stream.sharedOwners[object.get()] = {T::kClassCode, object};
    stream.AddReference(object.get());
    object->Get(stream);
}
