#include "Platform/ReplaceFile.h"

#include <QFile>
#include <QRandomGenerator>
#include <QScopeGuard>

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <optional>
#include <system_error>
#include <tuple>
#include <utility>

#include <fcntl.h>
#include <linux/limits.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

// Not based on QSaveFile, which replaces the old file even if syncing or closing the new one fails.

namespace Platform {

namespace {

using Path = std::filesystem::path;

constexpr mode_t kForOwner = 0600, kForAll = 0666, kMode = 0777;
constexpr const char* kAccessList = "system.posix_acl_access";

[[noreturn]] void Fail(int error)
{
    throw std::system_error(error, std::generic_category());
}

template <typename Call>
auto Checked(Call call)
{
    for (;;) {
        if (const auto result = call(); result >= 0)
            return result;
        if (errno != EINTR)
            Fail(errno);
    }
}

/// Follows symbolic links, even if the last one points to nothing.
Path Resolved(Path path)
{
    constexpr int kMostLinks = 40;
    for (int i = 0; i < kMostLinks; ++i) {
        std::error_code isNoLink;
        const Path target = std::filesystem::read_symlink(path, isNoLink);
        if (isNoLink)
            return path;
        path = path.parent_path() / target;
    }
    Fail(ELOOP);
}

/// Opens the file, since only that makes a network share report recent changes by others.
FileState StateOf(const Path& path)
{
    struct stat file = {};
    const int handle = open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    const int failure = handle >= 0 ? fstat(handle, &file) : stat(path.c_str(), &file);
    if (handle >= 0)
        close(handle);
    if (failure != 0)
        return {};
    return {file.st_ino, file.st_size, file.st_mtim.tv_sec, file.st_mtim.tv_nsec};
}

/// Network shares reject some operations for reasons that have nothing to do with the disk. Those errors are
/// ignored.
bool IsOfDisk(int error)
{
    return error == EIO || error == ENOSPC || error == EDQUOT;
}

void Sync(int file)
{
    if (fsync(file) != 0 && IsOfDisk(errno))
        Fail(errno);
}

/// A file that is open for writing.
class OpenFile
{
public:
    explicit OpenFile(const Path& path, int flags = 0, mode_t mode = 0)
        : mFile(Checked([&] { return open(path.c_str(), O_WRONLY | O_CLOEXEC | flags, mode); }))
    {
    }
    ~OpenFile() { Close(); }
    OpenFile(const OpenFile&) = delete;
    operator int() const { return mFile; }

    void Write(QByteArrayView rest)
    {
        while (!rest.isEmpty())
            rest = rest.sliced(Checked([&] { return write(mFile, rest.data(), size_t(rest.size())); }));
    }
    void Finish()
    {
        Sync(mFile);
        if (Close() != 0 && errno != EINTR)
            Fail(errno);
    }
    int Close() { return mFile >= 0 ? close(std::exchange(mFile, -1)) : 0; }

private:
    int mFile;
};

/// The file's access control list: who has access besides owner and group. Empty if there is none.
QByteArray AccessListOf(const Path& path)
{
    QByteArray list(XATTR_SIZE_MAX, Qt::Uninitialized);
    const ssize_t size = getxattr(path.c_str(), kAccessList, list.data(), size_t(list.size()));
    return list.first(std::max<ssize_t>(size, 0));
}

/// A file with a temporary name. The destructor deletes it, unless it was moved to its final place or kept.
class NewFile
{
public:
    NewFile(const Path& folder, mode_t mode)
        : mPath(folder / (".saving-" + std::to_string(QRandomGenerator::system()->generate64()))),
          mFile(mPath, O_CREAT | O_EXCL, mode)
    {
    }
    ~NewFile()
    {
        mFile.Close();
        if (!mPath.empty())
            unlink(mPath.c_str());
    }

    /// Copies the permissions of the old file. If that fails, gives access only to the user and returns
    /// false. The owner may differ, except if there is an access control list, since it may not mention the
    /// old owner.
    bool Resemble(const Path& path, const struct stat& old)
    {
        const QByteArray list = AccessListOf(path);
        if (fchown(mFile, old.st_uid, old.st_gid) != 0)
            std::ignore = fchown(mFile, uid_t(-1), old.st_gid);
        if (list.isEmpty())
            fremovexattr(mFile, kAccessList); // it may have inherited one from the folder
        else
            fsetxattr(mFile, kAccessList, list.data(), size_t(list.size()), 0);
        fchmod(mFile, old.st_mode & kMode);

        struct stat now = {};
        const bool isAlike = fstat(mFile, &now) == 0 && now.st_gid == old.st_gid &&
                             (now.st_mode & kMode) == (old.st_mode & kMode) && AccessListOf(mPath) == list &&
                             (list.isEmpty() || now.st_uid == old.st_uid);
        if (!isAlike)
            fchmod(mFile, kForOwner);
        return isAlike;
    }

    FileState Write(const QByteArray& content)
    {
        mFile.Write(content);
        mFile.Finish();
        return StateOf(mPath);
    }

    void MoveTo(const Path& place)
    {
        while (rename(mPath.c_str(), place.c_str()) != 0) {
            if (errno != EINTR) // EEXIST: on a network share, another program has the file open
                Fail(errno == EEXIST ? EBUSY : errno);
        }
        Keep();
    }
    void Keep() { mPath.clear(); }

private:
    Path mPath;
    OpenFile mFile;
};

/// Some folders can't be opened, and are not synced.
void SyncFolder(const Path& folder)
{
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0)
        return;
    const auto closing = qScopeGuard([handle] { close(handle); });
    Sync(handle);
}

/// Overwrites the old content without truncating the file first, so that its disk space stays reserved. Only
/// some network shares, which can't modify or shorten existing content, need the file truncated.
void Overwrite(const Path& path, const QByteArray& content)
{
    const auto write = [&](int flags) {
        OpenFile file(path, flags);
        file.Write(content);
        if (lseek(file, 0, SEEK_END) > content.size())
            Checked([&] { return ftruncate(file, content.size()); });
        file.Finish();
    };
    try {
        write(0);
    } catch (const std::system_error& failure) {
        if (IsOfDisk(failure.code().value()))
            throw;
        write(O_TRUNC);
    }
    if (ContentOf(QFile::decodeName(path.c_str())) != content)
        Fail(EIO);
}

/// A crash during this damages the file. If neither the new nor the old content can be written, keeps the
/// copy.
void WriteInPlace(const Path& path, const QByteArray& content, std::optional<NewFile>& copy)
{
    const QString name = QFile::decodeName(path.c_str());
    const std::optional<QByteArray> old = ContentOf(name);
    if (!old)
        Fail(EIO);
    try {
        Overwrite(path, content);
    } catch (const std::system_error&) {
        if (ContentOf(name) == old) // unchanged, since another program blocks access
            throw;
        auto keeping = qScopeGuard([&copy] {
            if (copy)
                copy->Keep();
        });
        Overwrite(path, *old);
        keeping.dismiss();
        throw;
    }
}

bool Replace(const Path& path, const QByteArray& content, const MayReplace& mayReplace)
{
    struct stat old = {};
    const bool isKnown = stat(path.c_str(), &old) == 0;
    const bool isNew = !isKnown && errno == ENOENT;
    if (isKnown && !S_ISREG(old.st_mode))
        Fail(S_ISDIR(old.st_mode) ? EISDIR : EINVAL);
    if (!isNew && access(path.c_str(), W_OK) != 0 && errno != ENOENT)
        Fail(errno);

    const size_t hash = qHash(content);
    std::optional<NewFile> file;
    try {
        file.emplace(path.parent_path(), isNew ? kForAll : kForOwner);
        const bool canStandIn = isNew || (isKnown && file->Resemble(path, old));
        FileState state = file->Write(content);
        state.content = hash;
        if (canStandIn) {
            if (mayReplace && !mayReplace(state))
                return false;
            file->MoveTo(path);
            SyncFolder(path.parent_path());
            return true;
        }
    } catch (const std::system_error& failure) {
        constexpr int kRefusals[] = {EACCES, EPERM, EXDEV, ETXTBSY}; // the folder refuses; the file may not
        if (isNew || std::ranges::count(kRefusals, failure.code().value()) == 0)
            throw;
    }
    if (mayReplace && !mayReplace({.size = content.size(), .content = hash}))
        return false;
    WriteInPlace(path, content, file);
    return true;
}

} // namespace

FileState FileState::Of(const QString& path)
{
    return StateOf(QFile::encodeName(path).toStdString());
}

bool FileState::Follow(const QString& path)
{
    const FileState now = Of(path);
    inode = now.inode;
    if (now != *this && now.size == size && content != 0) {
        if (const auto data = ContentOf(path); data && qHash(*data) == content) {
            seconds = now.seconds;
            nanoseconds = now.nanoseconds;
        }
    }
    return now == *this && now != FileState();
}

std::optional<QByteArray> ContentOf(const QString& path)
{
    QFile file(path);
    const QByteArray content = file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    return file.error() == QFile::NoError ? std::optional(content) : std::nullopt;
}

bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem,
                 const MayReplace& mayReplace)
{
    try {
        return Replace(Resolved(std::filesystem::absolute(QFile::encodeName(path).toStdString())), content,
                       mayReplace);
    } catch (const std::system_error& failure) {
        if (problem)
            *problem = qt_error_string(failure.code().value());
        return false;
    }
}

} // namespace Platform
