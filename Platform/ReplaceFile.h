#pragma once

#include <QByteArray>
#include <QString>

namespace Platform {

/// Gives the file this content, whole and at once: when it does not work, also because the disk is full, the
/// old file stays as it was and `problem` says why.
bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem = nullptr);

} // namespace Platform
