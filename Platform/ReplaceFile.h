#pragma once

#include <QByteArray>
#include <QString>

#include <functional>

namespace Platform {

/// Tells whether a file has been written since, also when that was at the same moment and with the same size.
struct FileState
{
    quint64 inode = 0;
    qint64 size = 0;
    qint64 seconds = 0;
    qint64 nanoseconds = 0;

    /// All files that are missing are alike.
    static FileState Of(const QString& path);
    bool operator==(const FileState&) const = default;
};

/// Asked when all is written and the old file is about to go, with the state that the file will have.
using MayReplace = std::function<bool(const FileState&)>;

/// Gives the file this content, whole and at once: when it does not work, also because the disk is full, the
/// old file stays as it was and `problem` says why. A link stays a link, and the file keeps its mode.
///
/// One failure comes too late for that: when the folder cannot be brought to the disk, the new file is in
/// place but may not outlast a loss of power.
///
/// When `mayReplace` refuses, the old file stays, and there is no problem to tell.
bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem = nullptr,
                 const MayReplace& mayReplace = {});

} // namespace Platform
