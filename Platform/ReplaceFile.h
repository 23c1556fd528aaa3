#pragma once

#include <QByteArray>
#include <QString>

namespace Platform {

/// Gives the file this content, whole and at once: when it does not work, also because the disk is full, the
/// old file stays as it was and `problem` says why. A link stays a link, and the file keeps its mode.
///
/// One failure comes too late for that: when the folder cannot be brought to the disk, the new file is in
/// place but may not outlast a loss of power.
bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem = nullptr);

} // namespace Platform
