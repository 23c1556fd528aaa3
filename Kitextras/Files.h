#pragma once

#include "Platform/Error.h"

#include <QDateTime>
#include <QIcon>
#include <QStandardPaths>
#include <QUrl>

/// The user's folder of this kind with the component appended, made when missing. Null and an error when it
/// cannot be found or made.
QString FindOrCreateDirectory(QStandardPaths::StandardLocation location, const QString& component = {},
                              Platform::Error* error = nullptr);

/// Where the program keeps the user's tables, key commands, favourites and stationery: a folder named after
/// the program and its major version, "Tessagram 10", made when missing. Null, and logged, when that fails.
QString ApplicationSupportPath();
QUrl ApplicationSupportURL();

// What Qt's file information does not give as these files' users want it. A file that cannot be read is
// logged and gives 0 or null.

qint64 FileSize(const QUrl& url);
QDateTime ModificationDate(const QUrl& url);
QIcon FileIcon(const QUrl& url);
/// Where a link leads in the end; null when it leads nowhere. Any other file is its own answer.
QUrl URLByResolvingAlias(const QUrl& url);
/// Gives the file the permissions of another one; its modification date stays.
bool ImbueWithAttributesOfFile(const QUrl& url, const QUrl& model);
/// Whether the file is there and protected against changes.
bool IsLocked(const QUrl& url);
inline bool IsFinderLocked(const QUrl& url)
{
    return IsLocked(url);
}

// A setter that fails logs it and leaves the file as it is.

bool SetModificationDate(const QUrl& url, const QDateTime& date);
/// An alias is a symbolic link here. One that stops being an alias becomes a copy of what it leads to; a
/// plain file leads nowhere and cannot become one.
bool SetIsAlias(const QUrl& url, bool isAlias);
