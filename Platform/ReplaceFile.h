#pragma once

#include <QByteArray>
#include <QString>

#include <functional>
#include <optional>

namespace Platform {

/// Tells whether a file has been written since, also when that was at the same moment and with the same size.
struct FileState
{
    quint64 inode = 0;
    qint64 size = 0;
    qint64 seconds = 0;
    qint64 nanoseconds = 0;
    size_t content = 0; ///< its hash, as far as it is known: states are compared without it

    /// All files that are missing are alike.
    static FileState Of(const QString& path);
    /// Whether the file still holds the same. Then it learns what is new about it: memory sticks number a
    /// file anew, shares and synchronised folders date it anew.
    bool Follow(const QString& path);
    bool operator==(const FileState& other) const
    {
        return inode == other.inode && size == other.size && seconds == other.seconds &&
               nanoseconds == other.nanoseconds;
    }
};

/// Nothing when it cannot be read whole.
std::optional<QByteArray> ContentOf(const QString& path);

/// Asked before the old file goes, with the state that the file will have. Its time is 0 when that cannot be
/// told, since the old file itself is to be written.
using MayReplace = std::function<bool(const FileState&)>;

/// Gives the file this content, whole, wherever the user may write it: when it does not work, also because
/// the disk is full, the old file stays as it was and `problem` says why. A link stays a link, and the same
/// people may open the file.
///
/// A new file takes its place at once. Only where none can be made, moved there or opened to the same people
/// the old one is written itself, and a loss of power in that moment tears it.
///
/// One failure comes too late: when the folder cannot be brought to the disk, the new file is in place but
/// may not outlast a loss of power.
///
/// When `mayReplace` refuses, the old file stays, and there is no problem to tell.
bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem = nullptr,
                 const MayReplace& mayReplace = {});

} // namespace Platform
