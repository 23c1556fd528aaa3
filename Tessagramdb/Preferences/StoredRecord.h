#pragma once

#include "BMUtilities/PreferenceManager.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <exception>
#include <optional>

/// Reads a record from its stream format. Values that an older format lacks stay as in `record`. Returns
/// nothing if the data is damaged.
template <typename Record>
std::optional<Record> RecordFromData(const QByteArray& data, Record record = {})
{
    try {
        TGSimpleStream stream(data, TGStreamBase::kWithHeader);
        record.Get(stream);
        if (stream.Good())
            return record;
    } catch (const std::exception& problem) {
        TGLogError("A stored record is damaged: %s", problem.what());
    }
    return {};
}

/// Preferences that store a whole record, in its stream format. If nothing is stored or the data is damaged,
/// reading returns false and leaves the record unchanged. Damaged data is saved under the key with ".damaged"
/// appended, since the next write replaces it.
template <typename Record>
bool GetStoredRecord(const QString& key, Record& record)
{
    const QByteArray data = CPreferenceManager::GetData(key);
    if (data.isNull())
        return false;
    if (const auto stored = RecordFromData<Record>(data)) {
        record = *stored;
        return true;
    }
    TGLogError("The preference %s is damaged", qUtf8Printable(key));
    CPreferenceManager::Set(key + QLatin1String(".damaged"), data);
    return false;
}

template <typename Record>
void SetStoredRecord(const QString& key, const Record& record)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    record.Put(stream);
    CPreferenceManager::Set(key, stream.StreamData());
}
