/*
 * Checks that TemporaryFolder returns a folder that belongs to the user alone, be it in the
 * session's folder or in a shared one. The tests steer it through XDG_RUNTIME_DIR and TMPDIR and
 * examine the result with ExpectPrivate().
 */
#include "Platform/TemporaryFolder.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <sys/stat.h>
#include <unistd.h>

namespace {

// Uses lstat, so a symbolic link counts as a link and fails the check even if it leads to a
// private folder.
void ExpectPrivate(const QString& path)
{
    struct stat found = {};
    ASSERT_EQ(lstat(QFile::encodeName(path), &found), 0) << path.toStdString();
    EXPECT_TRUE(S_ISDIR(found.st_mode));
    EXPECT_EQ(found.st_mode & 07777, 0700u);
    EXPECT_EQ(found.st_uid, geteuid());
}

/// Sets an environment variable until the end of the test.
class Environment
{
public:
    Environment(const char* name, const QString& value) : mName(name), mBefore(qgetenv(name))
    {
        qputenv(name, QFile::encodeName(value));
    }
    // A null value means that the variable was not set, which differs from set but empty, so it is
    // removed again.
    ~Environment() { mBefore.isNull() ? qunsetenv(mName) : qputenv(mName, mBefore); }

private:
    const char* mName;
    QByteArray mBefore;
};

TEST(TemporaryFolder, LiesInTheFolderOfTheSession)
{
    const QString path = Platform::TemporaryFolder(u"Plans"_qs);
    EXPECT_EQ(path, qEnvironmentVariable("XDG_RUNTIME_DIR") + u"/Plans"_qs);
    ExpectPrivate(path);
    EXPECT_EQ(Platform::TemporaryFolder(u"Plans"_qs), path);
}

TEST(TemporaryFolder, StaysTheUsersOwnInAFolderThatAllShare)
{
    const QTemporaryDir shared;
    // Sets the variable to an empty text, which has to count as having no session folder.
    const Environment runtime("XDG_RUNTIME_DIR", QString());
    const Environment temporary("TMPDIR", shared.path());
    const QString path = Platform::TemporaryFolder(u"Plans"_qs);
    // The user's number keeps users apart in a shared folder, as in Plans-1000.
    EXPECT_EQ(path, shared.filePath(u"Plans-"_qs + QString::number(geteuid())));
    ExpectPrivate(path);

    // A folder that others could read becomes private.
    ASSERT_EQ(chmod(QFile::encodeName(path), 0777), 0);
    EXPECT_EQ(Platform::TemporaryFolder(u"Plans"_qs), path);
    ExpectPrivate(path);

    // A symbolic link that another user may have created is not followed.
    ASSERT_TRUE(QDir(path).removeRecursively());
    // The link takes the very name that was just used, so a different one has to be chosen.
    ASSERT_TRUE(QFile::link(shared.path(), path));
    const QString other = Platform::TemporaryFolder(u"Plans"_qs);
    EXPECT_NE(other, path);
    ExpectPrivate(other);
}

} // namespace
