#include "Platform/ReplaceFile.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

using Platform::FileState;
using Platform::ReplaceFile;

namespace {

enum class Fault { none, sync, close, stat, syncFolder };
Fault gFault = Fault::none;

int Failed()
{
    errno = EIO;
    return -1;
}

} // namespace

// In place of the system's, so that a test can make them fail.

extern "C" int fsync(int file)
{
    struct stat status = {};
    fstat(file, &status);
    return gFault == (S_ISDIR(status.st_mode) ? Fault::syncFolder : Fault::sync) ? Failed() : 0;
}

extern "C" int close(int file)
{
    const int result = int(syscall(SYS_close, file));
    return gFault == Fault::close ? Failed() : result;
}

extern "C" int stat(const char* path, struct stat* status) noexcept
{
    return gFault == Fault::stat ? Failed() : fstatat(AT_FDCWD, path, status, 0);
}

namespace {

class Replacing : public testing::Test
{
protected:
    Replacing() { EXPECT_TRUE(ReplaceFile(path, "old")); }

    bool ReplaceWith(Fault fault)
    {
        gFault = fault;
        const bool done = ReplaceFile(path, "new", &problem);
        gFault = Fault::none;
        return done;
    }
    QByteArray Content() const
    {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    mode_t Mode() const
    {
        struct stat status = {};
        stat(qPrintable(path), &status);
        return status.st_mode & 0777;
    }

    const QTemporaryDir folder;
    const QString path = folder.filePath("plan");
    QString problem;
};

TEST_F(Replacing, KeepsTheOldFileAndSaysSoWhenTheDiskFails)
{
    for (const Fault fault : {Fault::sync, Fault::close}) {
        problem.clear();
        EXPECT_FALSE(ReplaceWith(fault));
        EXPECT_FALSE(problem.isEmpty());
        EXPECT_EQ(Content(), "old");
        EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList{"plan"});
    }
    EXPECT_FALSE(ReplaceWith(Fault::syncFolder));
    EXPECT_FALSE(ReplaceFile(folder.path(), "new"));
    EXPECT_FALSE(ReplaceFile({}, "new"));
}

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
    const mode_t mask = umask(0);
    umask(mask);
    EXPECT_EQ(Mode(), 0666 & ~mask);

    chmod(qPrintable(path), 0640);
    const QString link = folder.filePath("link");
    QFile::link("plan", link);
    EXPECT_TRUE(ReplaceFile(link, "linked"));
    EXPECT_EQ(Content(), "linked");
    EXPECT_EQ(Mode(), 0640u);

    EXPECT_TRUE(ReplaceWith(Fault::stat));
    EXPECT_EQ(Content(), "new");
    EXPECT_EQ(Mode(), 0600u);
}

} // namespace
