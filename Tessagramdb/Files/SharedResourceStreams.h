#pragma once

#include "BMUtilities/TGStreamBase.h"
#include "BMUtilities/UBMRegistrar.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <memory>

// Streams records with value semantics: completely at their first use, then by number. A record class needs a
// T::kClassCode, and Put and Get for its content.

/// Writes a record, identified by its address. It must exist for as long as the stream.
template <typename T>
TGStreamBase& PutObject(TGStreamBase& stream, const T* record)
{
    if (stream.PutReference(record))
        return stream;
    stream.AddReference(record);
    stream.PutUInt32(T::kClassCode);
    record->Put(stream);
    return stream;
}

/// Reads what PutObject has written. The stream also shares ownership of the record, for later references to
/// it. Throws std::runtime_error if the stream contains a record of another class.
template <typename T>
TGStreamBase& GetObject(TGStreamBase& stream, std::shared_ptr<const T>& record)
{
    enum { kNull = 0, kKnown = 2 };
    static const bool registered = (UBMRegistrar::RegisterClass<T>(T::kClassCode), true);
    Q_UNUSED(registered);

    record.reset();
    switch (stream.GetUInt8()) {
    case kNull:
        return stream;
    case kKnown: {
        // A record that is still being read, or could not be read, has no owner yet and is not available.
        const auto owner = stream.sharedOwners.find(stream.GetReference<T>());
        if (owner != stream.sharedOwners.end())
            record = std::static_pointer_cast<const T>(owner->second.object);
        else
            stream.SetFailed();
        return stream;
    }
    }

    const std::shared_ptr<T> read = UBMRegistrar::CreateObject<T>(stream.GetUInt32());
    stream.AddReference(read.get());
    try {
        read->Get(stream);
    } catch (...) {
        TGLogError("A record of class '%s' cannot be read.", qPrintable(FourCharCodeText(T::kClassCode)));
        throw;
    }
    stream.sharedOwners[read.get()] = {T::kClassCode, read};
    record = read;
    return stream;
}

template <typename T>
TGStreamBase& PutRCP(TGStreamBase& stream, const TGSharedResource<T>& value)
{
    if (stream.PutRCPReference(value, T::kClassCode))
        return stream;
    PutObject(stream, value.get());
    stream.AddRCPReference(value, T::kClassCode);
    return stream;
}

/// Throws std::runtime_error if the stream contains no value of this type.
template <typename T>
TGStreamBase& GetRCP(TGStreamBase& stream, TGSharedResource<T>& value)
{
    value.reset();
    TGStreamBase::SharedObject known;
    if (stream.GetRCPReference(known, T::kClassCode)) {
        value = TGSharedResource<T>::Known(std::static_pointer_cast<const T>(std::move(known)));
        return stream;
    }
    std::shared_ptr<const T> record;
    GetObject(stream, record);
    value = TGSharedResource<T>(std::move(record));
    stream.AddRCPReference(value, T::kClassCode);
    return stream;
}
