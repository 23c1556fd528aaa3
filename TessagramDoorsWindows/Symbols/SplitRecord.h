#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// A record with a second table, `OuterKeys`, whose keys are stored beside its dictionary instead of inside
/// it. They are only read if the dictionary exists.
template <typename Record>
struct SplitRecord : SettingsRecord<Record>
{
    /// Adds the record to the table of its parent.
    void KeysIn(const QString& name, SettingKeys& parent)
    {
        Record& record = static_cast<Record&>(*this);
        bool isThere = !parent.IsReading();
        parent.Where(name, record, [&](const Record&) { return isThere = true; });
        if (isThere)
            record.OuterKeys(parent);
    }

    void Write(const QString& name, QVariantMap& parent) const
    {
        SettingKeys key(SettingKeys::Writing, parent);
        Record(static_cast<const Record&>(*this)).KeysIn(name, key);
    }
    void Read(const QString& name, QVariantMap parent)
    {
        SettingKeys key(SettingKeys::Reading, parent);
        KeysIn(name, key);
    }
};
