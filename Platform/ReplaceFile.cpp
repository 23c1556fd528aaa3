#include "Platform/ReplaceFile.h"

#include <QFile>
#include <QRandomGenerator>

#include <cerrno>
#include <filesystem>
#include <system_error>
#include <tuple>
#include <utility>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

// QSaveFile would replace the old file although the new one could not be synced or closed.

namespace Platform {

namespace {

using Path = std::filesystem::path;

constexpr mode_t kForOwner = 0600, kForAll = 0666;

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

/// Where links lead in the end, also when nothing is there yet.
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

/// On a shared folder only who opens a file is sure to hear what others have just done to it.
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

/// A file under a name of its own, which goes again unless it is moved to its place.
class NewFile
{
public:
    NewFile(const Path& folder, mode_t mode)
        : mPath(folder / (".saving-" + std::to_string(QRandomGenerator::system()->generate64()))),
          mFile(Checked([&] { return open(mPath.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode); }))
    {
    }
    ~NewFile()
    {
        if (mFile >= 0)
            close(mFile);
        if (!mPath.empty())
            unlink(mPath.c_str());
    }
    NewFile(const NewFile&) = delete;

    /// As far as the user may, and the file system knows owners and modes.
    void Resemble(const struct stat& old)
    {
        if (fchown(mFile, old.st_uid, old.st_gid) != 0)
            std::ignore = fchown(mFile, uid_t(-1), old.st_gid);
        fchmod(mFile, old.st_mode & 0777);
    }

    void Write(QByteArrayView rest)
    {
        while (!rest.isEmpty())
            rest = rest.sliced(Checked([&] { return write(mFile, rest.data(), size_t(rest.size())); }));
    }

    FileState Finish()
    {
        Checked([&] { return fsync(mFile); });
        if (close(std::exchange(mFile, -1)) != 0 && errno != EINTR)
            Fail(errno);
        return StateOf(mPath);
    }

    void MoveTo(const Path& place)
    {
        Checked([&] { return rename(mPath.c_str(), place.c_str()); });
        mPath.clear();
    }

private:
    Path mPath;
    int mFile;
};

/// Not every folder can be opened, and not every file system syncs folders.
void SyncFolder(const Path& folder)
{
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0)
        return;
    const int error = fsync(handle) == 0 ? 0 : errno;
    close(handle);
    if (error == EIO || error == ENOSPC || error == EDQUOT)
        Fail(error);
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

    // A file whose mode cannot be learnt may have been private.
    NewFile file(path.parent_path(), isNew ? kForAll : kForOwner);
    if (isKnown)
        file.Resemble(old);
    file.Write(content);
    const FileState state = file.Finish();
    if (mayReplace && !mayReplace(state))
        return false;
    file.MoveTo(path);
    SyncFolder(path.parent_path());
    return true;
}

} // namespace

FileState FileState::Of(const QString& path)
{
    return StateOf(QFile::encodeName(path).toStdString());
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
