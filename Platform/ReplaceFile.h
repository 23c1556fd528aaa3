#pragma once

#include <QByteArray>
#include <QString>

#include <functional>
#include <optional>

namespace Platform {

/// Identifies a version of a file. Shows whether the file has been written since, even within the same second
/// and with the same size.
struct FileState
{
    quint64 inode = 0;
    qint64 size = 0;
    qint64 seconds = 0;
    qint64 nanoseconds = 0;
    size_t content = 0; ///< hash of the content; 0 if unknown; not used to compare states

    /// All missing files have the same state.
    static FileState Of(const QString& path);
    /// Whether the file still has the same content. If so, updates this state: the inode number can change on
    /// USB sticks, and the modification time on network shares and in synchronized folders.
    bool Follow(const QString& path);
    bool operator==(const FileState& other) const
    {
        return inode == other.inode && size == other.size && seconds == other.seconds &&
               nanoseconds == other.nanoseconds;
    }
};

/// Returns nothing if the file can't be read completely.
std::optional<QByteArray> ContentOf(const QString& path);

/// Called right before the old file is replaced, with the state that the new file will have. The time in it
/// is 0 if the old file is overwritten in place, since it is not known yet.
using MayReplace = std::function<bool(const FileState&)>;

/// Replaces the content of a file if the user has write access. If it fails, even for lack of disk space, the
/// old file is unchanged and `problem` gets the reason. Symbolic links and permissions are kept.
///
/// Normally, a new file replaces the old one in one step. If no file can be created in the folder, moved
/// there or given the same permissions, the old file is overwritten in place. A power failure at that moment
/// damages it.
///
/// Exception: if syncing the folder fails, this returns false although the new file is in place, since a
/// power failure could still undo that.
///
/// If `mayReplace` returns false, the old file stays, and so does `problem`.
bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem = nullptr,
                 const MayReplace& mayReplace = {});

} // namespace Platform
