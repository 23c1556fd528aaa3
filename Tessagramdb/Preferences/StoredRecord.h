#pragma once

#include "BMUtilities/PreferenceManager.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <exception>

/// Preferences that store a whole record, in its stream format. If nothing is stored or the data is damaged,
/// reading returns false and leaves the record unchanged. Damaged data is saved under the key with ".damaged"
/// appended, since the next write replaces it.
template <typename Record>
bool GetStoredRecord(const QString& key, Record& record)
{
    const QByteArray data = CPreferenceManager::GetData(key);
    if (data.isNull())
        return false;
    try {
        TGSimpleStream stream(data, TGStreamBase::kWithHeader);
        Record stored;
        stored.Get(stream);
        if (stream.Good()) {
            record = stored;
            return true;
        }
    } catch (const std::exception& problem) {
        TGLogError("The preference %s is damaged: %s", qUtf8Printable(key), problem.what());
    }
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
