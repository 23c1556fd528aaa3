#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"

// Files of settings and favourites, by their name in the user's folder.

/// Whether or not the file exists.
QString UserLibraryPreferencesPath(const QString& name);

/// Empty when there is no file. One that is damaged is reported once and kept beside its place, with
/// ".damaged" after its name.
QVariantMap ReadSettingsFile(const QString& name);
/// The settings as they are once the file has been read, which may lack some of them. None of them has been
/// changed here yet.
void NoteUnchangedSettings(const QString& name, const QVariantMap& content);
/// Stores what has changed since this program read or wrote the file, and leaves the rest as another one may
/// have written it since. Never replaces a file that could not be read. A failure is reported once.
bool WriteSettingsFile(const QString& name, const QVariantMap& content);
// The same two for a file that holds an array.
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
