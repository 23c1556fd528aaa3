#pragma once

#include "Tessagramdb/Files/SharedResourceStreams.h"

#include <stdexcept>

// An object that several others hold and may change, written once for each stream. It has a T::kClassCode,
// and Put and Get for its body; the class is registered before it is read. The stream holds it too, from
// before its body on, so that the body may lead back to it.

template <typename T>
void PutSharedObject(TGStreamBase& stream, const std::shared_ptr<T>& object)
{
    if (object)
        stream.sharedOwners[object.get()] = {T::kClassCode, object};
    PutObject(stream, object.get());
}

/// Throws std::runtime_error where the stream holds anything else.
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
