#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

// Files of settings and favorites, identified by their name in the user's folder.

/// Returns the path, whether or not the file exists.
QString UserLibraryPreferencesPath(const QString& name);

/// Returns an empty map if there is no file. A damaged file is reported once and kept in the same folder,
/// with ".damaged" added to its name.
QVariantMap ReadSettingsFile(const QString& name);
/// To be called after the file was read, with all settings, since the file may lack some of them. They then
/// count as unchanged.
void NoteUnchangedSettings(const QString& name, const QVariantMap& content);
/// Stores what has changed since this program last read or wrote the file, and keeps everything else, which
/// another program may have changed since. Never replaces a file that could not be read. A failure is
/// reported once.
bool WriteSettingsFile(const QString& name, const QVariantMap& content);
// The same for a file that contains an array.
QVariantList ReadListFile(const QString& name);
bool WriteListFile(const QString& name, const QVariantList& content);

template <HasSettingKeys Record>
void ReadSettingsFile(const QString& name, Record& record)
{
    Setting::From(ReadSettingsFile(name), record);
    NoteUnchangedSettings(name, Setting::To(record).toMap());
}

template <HasSettingKeys Record>
bool WriteSettingsFile(const QString& name, const Record& record)
{
    return WriteSettingsFile(name, Setting::To(record).toMap());
}
