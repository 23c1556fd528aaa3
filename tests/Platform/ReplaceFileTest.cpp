/*
 * Checks that ReplaceFile either saves the new content or keeps the old, whichever system call
 * fails. The file defines open, write, rename and others itself, and each asks gFault through
 * Fails() whether to fail before it turns to the kernel. The fixture writes "old" to a file in a
 * temporary folder; ReplaceWith() then installs a fault for a single save. Afterwards the tests
 * look at content, inode, mode and leftover files to learn which way the save went. A changed
 * inode means that a new file took the old one's place, the same inode that the file itself was
 * written.
 */
#include "Platform/ReplaceFile.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <cstdarg>
#include <cstring>
#include <functional>
#include <string_view>

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/xattr.h>
#include <unistd.h>

using Platform::FileState;
using Platform::ReplaceFile;

namespace {

/// Returns the error code with which a system call fails, or 0 to let it succeed.
using Fault = std::function<int(std::string_view call)>;
// Shared by all the replaced functions. While it is empty, every call succeeds.
Fault gFault;

// Sets errno only on failure, as the real functions do, so the caller sees the chosen error code
// as if it came from the system.
bool Fails(std::string_view call)
{
    const int error = gFault ? gFault(call) : 0;
    if (error != 0)
        errno = error;
    return error != 0;
}

} // namespace

// Replace the system's functions, so that tests can make them fail.

extern "C" int open(const char* path, int flags, ...)
{
    va_list rest;
    va_start(rest, flags);
    // The third argument exists only with O_CREAT; reading it without one would be undefined.
    const mode_t mode = flags & O_CREAT ? va_arg(rest, mode_t) : 0;
    va_end(rest);
    const char* const call = flags & O_CREAT ? "create" : flags & O_TRUNC ? "empty" : "open";
    return Fails(call) ? -1 : openat(AT_FDCWD, path, flags, mode);
}

extern "C" ssize_t read(int file, void* data, size_t size)
{
    return Fails("read") ? -1 : syscall(SYS_read, file, data, size);
}

extern "C" ssize_t write(int file, const void* data, size_t size)
{
    return Fails("write") ? -1 : syscall(SYS_write, file, data, size);
}

extern "C" int ftruncate(int file, off_t size) noexcept
{
    return Fails("truncate") ? -1 : int(syscall(SYS_ftruncate, file, size));
}

extern "C" int fchmod(int file, mode_t mode) noexcept
{
    return Fails("mode") ? -1 : int(syscall(SYS_fchmod, file, mode));
}

extern "C" int fchown(int file, uid_t owner, gid_t group) noexcept
{
    return Fails("owner") ? -1 : int(syscall(SYS_fchown, file, owner, group));
}

// Nothing is really synchronized, which the tests could not observe anyway. Folders get a name of
// their own, so a fault can hit the sync after the move without hitting that of the file.
extern "C" int fsync(int file)
{
    struct stat status = {};
    fstat(file, &status);
    return Fails(S_ISDIR(status.st_mode) ? "sync folder" : "sync") ? -1 : 0;
}

extern "C" int close(int file)
{
    // Closes first and reports the failure afterwards, so a simulated error leaks no descriptor.
    // Linux, too, gives the descriptor free when close fails.
    const int result = int(syscall(SYS_close, file));
    return Fails("close") ? -1 : result;
}

extern "C" int rename(const char* from, const char* to) noexcept
{
    return Fails("move") ? -1 : renameat(AT_FDCWD, from, AT_FDCWD, to);
}

extern "C" int stat(const char* path, struct stat* status) noexcept
{
    return Fails("stat") ? -1 : fstatat(AT_FDCWD, path, status, 0);
}

namespace {

// Fails one kind of call each time it is made and lets the rest succeed.
Fault Always(std::string_view call, int error)
{
    return [=](std::string_view each) { return each == call ? error : 0; };
}

class Replacing : public testing::Test
{
protected:
    Replacing() { EXPECT_TRUE(ReplaceFile(path, "old")); }

    // The fault is removed before returning, because the checks that follow use the same replaced
    // functions and would otherwise fail, too.
    bool ReplaceWith(const Fault& fault)
    {
        gFault = fault;
        const bool done = ReplaceFile(path, "newer", &problem);
        gFault = {};
        return done;
    }
    static QByteArray ContentOf(const QString& name)
    {
        QFile file(name);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    QByteArray Content() const { return ContentOf(path); }
    // Hidden files are included, so that a forgotten temporary copy is noticed even if its name
    // starts with a dot.
    QStringList Files() const { return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden); }
    struct stat Status() const
    {
        struct stat status = {};
        stat(qPrintable(path), &status);
        return status;
    }
    mode_t Mode() const { return Status().st_mode & 0777; }

    const QTemporaryDir folder;
    // Initialized from folder, which therefore has to be declared before it.
    const QString path = folder.filePath("plan");
    QString problem;
};

// Runs one failing call per case. An error that says only that syncing is not supported (EINVAL)
// does not matter. Where a new file cannot be created, given its mode or moved, the old one is
// written in place. A full disk, or a failing close, leaves everything as it was.
TEST_F(Replacing, WorksWhereverTheFileCanBeWrittenAndElseLeavesItAsItWas)
{
    enum Result { replaced, inPlace, left };
    const struct
    {
        const char* call;
        int error;
        Result result;
    } cases[] = {
        {"sync", EINVAL, replaced}, {"sync", ENOSPC, left},   {"close", EIO, left},
        {"write", ENOSPC, left},    {"create", ENOSPC, left}, {"create", EACCES, inPlace},
        {"mode", EPERM, inPlace},   {"stat", EIO, inPlace},   {"move", EPERM, inPlace},
        {"move", ETXTBSY, inPlace}, {"move", EEXIST, left},   {"sync folder", EINVAL, replaced},
    };
    for (const auto& [call, error, result] : cases) {
        SCOPED_TRACE(testing::Message() << call << ' ' << strerror(error));
        // Each case starts from the same content and mode, whatever the one before left behind.
        ASSERT_TRUE(ReplaceFile(path, "old"));
        chmod(qPrintable(path), 0640);
        const ino_t before = Status().st_ino;
        problem.clear();
        EXPECT_EQ(ReplaceWith(Always(call, error)), result != left);
        EXPECT_EQ(problem.isEmpty(), result != left);
        EXPECT_EQ(Content(), result == left ? "old" : "newer");
        // Only a real replacement changes the inode; writing in place and giving up both keep it.
        EXPECT_EQ(Status().st_ino != before, result == replaced);
        EXPECT_EQ(Mode(), 0640u);
        EXPECT_EQ(Files(), QStringList{"plan"});
    }
    // Not in the table, because only the result is checked here: the move has already taken place
    // when the folder is synced.
    EXPECT_FALSE(ReplaceWith(Always("sync folder", EIO)));
    EXPECT_FALSE(ReplaceFile(folder.path(), "new"));
    EXPECT_FALSE(ReplaceFile({}, "new"));
}

// Lets the move fail to force writing in place, then breaks the first call after it, then the
// second and so on. If the save makes 12 calls from there, the thirteenth round meets no failure
// and ends the loop. In every round the complete old or new content must still exist somewhere.
TEST_F(Replacing, LosesNothingWhateverFailsWhileTheFileItselfIsWritten)
{
    // Either a single call fails, or all calls after it, too, as when a network share disconnects.
    for (const auto& [isGone, error] :
         {std::pair(false, EIO), {true, EIO}, {false, EACCES}, {true, EACCES}}) {
        bool hasFailed = true;
        for (int failing = 1; hasFailed; ++failing) {
            SCOPED_TRACE(testing::Message()
                         << "call " << failing << (isGone ? " and all after it: " : ": ") << strerror(error));
            ASSERT_TRUE(ReplaceFile(path, "old"));
            int calls = 0;
            bool isInPlace = false;
            const bool isSaved = ReplaceWith([&](std::string_view call) {
                // Everything up to the move succeeds. The move itself is refused and not counted,
                // so call 1 is the first one after it.
                if (!isInPlace) {
                    isInPlace = call == "move";
                    return isInPlace ? EPERM : 0;
                }
                ++calls;
                return calls == failing || (isGone && calls > failing) ? error : 0;
            });
            hasFailed = calls >= failing;
            // A save in which nothing failed after the move has to succeed.
            EXPECT_TRUE(isSaved || hasFailed);
            const QStringList copies = Files().filter(".saving-");
            // A copy may stay behind only when the share is gone for good, since then it cannot be
            // removed and may be the one complete version.
            EXPECT_TRUE(copies.isEmpty() || (isGone && !isSaved));
            if (copies.isEmpty())
                EXPECT_EQ(Content(), isSaved ? "newer" : "old");
            else
                EXPECT_EQ(ContentOf(folder.filePath(copies.front())), "newer");
            // Otherwise the next round would find this copy and take it for its own.
            for (const QString& copy : copies)
                QFile::remove(folder.filePath(copy));
        }
    }
}

TEST_F(Replacing, WritesTheFileItselfAlsoOnSharesThatOnlyLetItBeEmptied)
{
    for (const std::string_view refused : {"open", "truncate"})
        for (const bool isHeld : {false, true}) { // open in another program
            SCOPED_TRACE(testing::Message() << refused << (isHeld ? ", held" : ""));
            // Longer than "newer", so a tail of the old content would show if the file were
            // overwritten without being emptied.
            ASSERT_TRUE(ReplaceFile(path, "old and long"));
            // Saving has to succeed exactly when the file is not held. Then opening it with
            // O_TRUNC still works, even though a plain open or ftruncate is refused.
            EXPECT_NE(ReplaceWith([&](std::string_view call) {
                          return call == "move" || call == refused || (isHeld && call == "empty") ? EPERM : 0;
                      }),
                      isHeld);
            EXPECT_EQ(Content(), isHeld ? "old and long" : "newer");
            EXPECT_EQ(Files(), QStringList{"plan"});
        }
}

// The callback gets the state of the new file while the old one is still in place. If it agrees,
// the file at the path has just that state afterwards. If it refuses, the old content stays, no
// copy is left over, and the refusal is not reported as a problem.
TEST_F(Replacing, AsksBeforeTheOldFileGoes)
{
    FileState written;
    for (const bool may : {false, true}) {
        const auto mayReplace = [&](const FileState& state) {
            written = state;
            EXPECT_EQ(Content(), "old");
            return may;
        };
        EXPECT_EQ(ReplaceFile(path, "new", &problem, mayReplace), may);
        EXPECT_EQ(Content(), may ? "new" : "old");
        EXPECT_EQ(FileState::Of(path) == written, may);
        EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList{"plan"});
    }
    EXPECT_TRUE(problem.isEmpty());
}

// Both contents have three bytes and get the same time of change, so neither size nor time can
// tell the two writings apart.
TEST_F(Replacing, TellsTwoWritingsOfOneMomentApart)
{
    const auto writtenAtOneMoment = [&](const char* content) {
        EXPECT_TRUE(ReplaceFile(path, content));
        const timespec times[] = {{1000, 0}, {1000, 0}};
        utimensat(AT_FDCWD, qPrintable(path), times, 0);
        return FileState::Of(path);
    };
    EXPECT_NE(writtenAtOneMoment("one"), writtenAtOneMoment("two"));
}

TEST_F(Replacing, KeepsModeAndLinks)
{
    // The mask can only be read by setting it, so it is put back at once. With a mask of 022, a
    // new file would have mode 0644.
    const mode_t mask = umask(0);
    umask(mask);
    EXPECT_EQ(Mode(), 0666 & ~mask);

    chmod(qPrintable(path), 0640);
    const QString link = folder.filePath("link");
    QFile::link("plan", link);
    // Saving through the link has to reach the file behind it. Had the link been replaced instead,
    // the content at path would still be "old".
    EXPECT_TRUE(ReplaceFile(link, "linked"));
    EXPECT_EQ(Content(), "linked");
    EXPECT_EQ(Mode(), 0640u);
}

TEST_F(Replacing, KeepsWhoMayOpenTheFileBesideOwnerAndGroup)
{
    struct Entry
    {
        quint16 tag, rights;
        quint32 who;
    };
    // The list as Linux stores it in the extended attribute: a version, then entries of tag,
    // rights and id in ascending order of tags. Rights of 6 mean read and write, 4 only read.
    // Entries that name no particular user carry ~0u as id.
    struct
    {
        quint32 version = 2;
        Entry owner{1, 6, ~0u}, colleague{2, 6, 4321}, group{4, 4, ~0u}, most{16, 6, ~0u}, others{32, 0, ~0u};
    } list;
    const auto set = [&list](const QString& name, const char* which) {
        return setxattr(qPrintable(name), which, &list, sizeof list, 0) == 0;
    };
    constexpr const char* kList = "system.posix_acl_access";
    const auto listOfFile = [this] {
        QByteArray content(1000, 0);
        // getxattr returns -1 if the file has no list; the limit at 0 turns that into an empty
        // result.
        return content.first(std::max<ssize_t>(0, getxattr(qPrintable(path), kList, content.data(), 1000)));
    };
    // New files in the folder now inherit this list, also the one that ReplaceFile creates. The
    // existing file is older and has none, and its replacement must not gain one.
    ASSERT_TRUE(set(folder.path(), "system.posix_acl_default")) << strerror(errno);
    EXPECT_TRUE(ReplaceWith({}));
    EXPECT_EQ(listOfFile(), "") << "the folder's list is for new files";

    // Another user than in the folder's list, so an inherited list cannot pass for the file's own.
    list.colleague.who = 5678;
    ASSERT_TRUE(set(path, kList));
    const QByteArray before = listOfFile();
    const ino_t file = Status().st_ino;
    EXPECT_TRUE(ReplaceWith({}));
    EXPECT_EQ(listOfFile(), before);
    // A new inode shows that the list was carried over to another file and did not merely stay on
    // the old one.
    EXPECT_NE(Status().st_ino, file);

    if (chown(qPrintable(path), 1234, gid_t(-1)) == 0) { // only possible as root
        // A new file that cannot be given to user 1234 would belong to root, so the save must
        // succeed without changing the owner.
        EXPECT_TRUE(ReplaceWith(Always("owner", EPERM)));
        EXPECT_EQ(Status().st_uid, 1234u) << "who is not on the list";
        EXPECT_EQ(listOfFile(), before);
    }
}

} // namespace
