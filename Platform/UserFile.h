#pragma once

#include "Platform/Error.h"

#include <QStringList>
#include <QVariantMap>

#include <functional>
#include <optional>

/// Files with user data, such as preferences, tables, keys and tool settings. Each is read at start and
/// written back later. A file that can't be used is renamed, so that it is not overwritten.
namespace Platform::UserFile {

/// Returns nothing if the file is missing, can't be read at the moment, or is no dictionary. In the last case
/// it is renamed (see SetAside).
std::optional<QVariantMap> Read(const QString& path);
/// The same for files that contain an array.
std::optional<QVariantList> ReadList(const QString& path);

/// Replaces the whole file. Fails if the last Read could not access the file, since its content may be
/// intact.
bool Write(const QString& path, const QVariantMap& content, Error* error = nullptr);

template <typename Content>
using Change = std::function<Content(const std::optional<Content>&)>;

/// Writes what `change` returns for the current content of the file. Starts over if another program writes
/// the file in the meantime.
bool Update(const QString& path, const Change<QVariantMap>& change, Error* error = nullptr);
bool UpdateList(const QString& path, const Change<QVariantList>& change, Error* error = nullptr);

enum class Unusable { damaged, ofAnotherVersion };

/// The new names of the files that were renamed for this reason, and that the user has not been told about.
/// Calling this marks them as reported.
QStringList TakeFilesSetAside(Unusable why);
/// Call this if the user has already been told about the file.
void NoteTold(const QString& path);

/// Keeps an unusable file under a new name in the same folder, for somebody who can repair it or has the
/// other version. The name ends with ".damaged" or ".other-version".
void SetAside(const QString& path, Unusable why, const QString& details = {});

} // namespace Platform::UserFile
