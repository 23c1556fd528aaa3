/*
 * Checks who owns the temporary folders, what the paths in them look like, and that they are
 * created again when they are asked for.
 */
#include "BMUtilities/TemporaryFiles.h"

#include "Platform/Clock.h"

#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

#include <sys/stat.h>
#include <unistd.h>

namespace {

TEST(TemporaryFiles, TheFolderIsTheUsersOwn)
{
    const QString path = TemporaryTGDirectory().toLocalFile();
    struct stat found = {};
    // Doesn't follow links, so a link in place of the folder would be judged itself and fail. The
    // mask includes the special bits, so the mode must be exactly 0700.
    ASSERT_EQ(lstat(QFile::encodeName(path), &found), 0);
    EXPECT_EQ(found.st_mode & 07777, 0700u);
    EXPECT_EQ(found.st_uid, geteuid());
    EXPECT_EQ(TemporaryImageDirectory().toLocalFile(), path + u"/Images"_qs);
    EXPECT_EQ(TemporaryImageURL(u"A1"_qs).toLocalFile(), path + u"/Images/Image.A1.pdf"_qs);
    EXPECT_EQ(TemporaryRTFURL(u"A1"_qs).toLocalFile(), path + u"/Data/RTF.A1.pdf"_qs);
}

TEST(TemporaryFiles, ComeBackAfterTheSystemClearedThem)
{
    ASSERT_TRUE(QDir(TemporaryTGDirectory().toLocalFile()).removeRecursively());
    EXPECT_TRUE(QDir(TemporaryImageDirectory().toLocalFile()).exists());
}

TEST(TemporaryFiles, CopiesStandBelowNameAndTime)
{
    // The timestamp counts microseconds: 12.3456785 seconds are 12345678.5, rounded to 12345679.
    // The same number names the folder of the copy below.
    Platform::SetClock([] { return 12.3456785; });
    EXPECT_EQ(Timestamp(), 12'345'679);
    WriteTemporaryDataFile("data", u"Pattern"_qs, u"one.bin"_qs);
    // Put back before the assertion, which may leave the test early.
    Platform::SetClock({});

    QFile file(TemporaryDataDirectory().toLocalFile() + u"/Pattern/12345679/one.bin"_qs);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_EQ(file.readAll(), "data");
}

} // namespace
