#pragma once

#include "Platform/Error.h"

#include <QDateTime>
#include <QIcon>
#include <QStandardPaths>
#include <QUrl>

/// Returns the user's standard folder of this kind with `component` appended, and creates it if necessary. If
/// that fails, returns null and sets the error.
QString FindOrCreateDirectory(QStandardPaths::StandardLocation location, const QString& component = {},
                              Platform::Error* error = nullptr);

/// The folder for the user's tables, key commands, favorites and stationery. It is named after the program
/// and its major version, "Tessagram 10", and created if necessary. If that fails, logs the reason and
/// returns null.
QString ApplicationSupportPath();
QUrl ApplicationSupportURL();

// For a file that can't be read, these log an error and return 0 or null.

qint64 FileSize(const QUrl& url);
QDateTime ModificationDate(const QUrl& url);
QIcon FileIcon(const QUrl& url);
/// Follows a symbolic link to its target. Returns null if that doesn't exist. Returns the URL itself for any
/// other file.
QUrl URLByResolvingAlias(const QUrl& url);
/// Copies the permissions from another file. The modification date stays unchanged.
bool ImbueWithAttributesOfFile(const QUrl& url, const QUrl& model);
/// Whether the file exists and is write-protected.
bool IsLocked(const QUrl& url);
inline bool IsFinderLocked(const QUrl& url)
{
    return IsLocked(url);
}

// If they fail, these log an error and leave the file unchanged.

bool SetModificationDate(const QUrl& url, const QDateTime& date);
/// An alias is a symbolic link. To stop being an alias, a link is replaced by a copy of its target. Fails for
/// a plain file that is to become an alias, since it has no target.
bool SetIsAlias(const QUrl& url, bool isAlias);
