#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

/// A record with a second table, `OuterKeys`, whose keys stand beside its dictionary and not in it. They are
/// read only where the dictionary is there.
template <typename Record>
struct SplitRecord : SettingsRecord<Record>
{
    /// The record's row in the table of its parent.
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
