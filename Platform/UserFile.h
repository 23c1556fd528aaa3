#pragma once

#include "Platform/Error.h"

#include <QStringList>
#include <QVariantMap>

#include <functional>
#include <optional>

/// The files in which the program keeps what is the user's: preferences, tables, keys, settings of tools.
/// Each is a dictionary that is read at start and written back later, so one that cannot be used must get out
/// of the way of that write.
namespace Platform::UserFile {

/// Nothing when the file is missing, cannot be read just now, or is no dictionary; the last is set aside.
std::optional<QVariantMap> Read(const QString& path);
/// The same for the few that hold an array.
std::optional<QVariantList> ReadList(const QString& path);

/// Replaces the file whole. Refuses while the last Read could not get at its content, which may be sound.
bool Write(const QString& path, const QVariantMap& content, Error* error = nullptr);

template <typename Content>
using Change = std::function<Content(const std::optional<Content>&)>;

/// Writes what `change` makes of the file's content, and begins anew when another program has written it
/// meanwhile.
bool Update(const QString& path, const Change<QVariantMap>& change, Error* error = nullptr);
bool UpdateList(const QString& path, const Change<QVariantList>& change, Error* error = nullptr);

enum class Unusable { damaged, ofAnotherVersion };

/// The files that were set aside for that reason and of which the user has not heard, under their new names.
/// They count as told from now on.
QStringList TakeFilesSetAside(Unusable why);
/// Whoever reads the file has told the user already.
void NoteTold(const QString& path);

/// Keeps a file beside its old place, for whoever can mend it or still has the other version. The end of its
/// new name says why: ".damaged" or ".other-version".
void SetAside(const QString& path, Unusable why, const QString& details = {});

} // namespace Platform::UserFile
