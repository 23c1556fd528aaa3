/*
 * Tests the file functions on real files and links. Some tests work below XDG_DATA_HOME, which the
 * test program has pointed to a temporary folder before they start, and the others create a
 * temporary folder of their own. Failures are provoked too, with missing files, a dangling link
 * and a folder that can't be created.
 */
#include "Kitextras/Files.h"

#include <QCoreApplication>
#include <QFile>
#include <QFileInfo>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

TEST(Files, TheSupportFolderBearsTheMajorVersion)
{
    // The name and version belong to the whole process, and keep these values after the test.
    QCoreApplication::setApplicationName(u"Tessagram"_qs);
    for (const QString& version : {u"10"_qs, u"10.0.3"_qs}) {
        QCoreApplication::setApplicationVersion(version);
        EXPECT_EQ(ApplicationSupportPath(), qEnvironmentVariable("XDG_DATA_HOME") + u"/Tessagram 10"_qs);
        EXPECT_TRUE(QFileInfo(ApplicationSupportURL().toLocalFile()).isDir());
    }
}

TEST(Files, AFolderThatCannotBeMadeIsReported)
{
    // A plain file takes the place of the parent folder, so creating a folder below it fails
    // whatever permissions the user has.
    QFile file(qEnvironmentVariable("XDG_DATA_HOME") + u"/taken"_qs);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    Platform::Error error;
    EXPECT_TRUE(
        FindOrCreateDirectory(QStandardPaths::GenericDataLocation, u"taken/below"_qs, &error).isNull());
    EXPECT_TRUE(error);
    // The error still holds the failure from above, so this call also shows that success clears
    // it.
    EXPECT_FALSE(FindOrCreateDirectory(QStandardPaths::GenericDataLocation, {}, &error).isNull());
    EXPECT_FALSE(error);
}

TEST(Files, ReadsAndCopiesAttributes)
{
    const QTemporaryDir folder;
    const auto url = [&](const char* name) {
        return QUrl::fromLocalFile(folder.filePath(QString::fromLatin1(name)));
    };
    for (const char* name : {"plan", "model"}) {
        QFile file(url(name).toLocalFile());
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write("12345");
    }
    // A date long past can't be mistaken for the time at which the files were created.
    const QDateTime date(QDate(2020, 5, 4), QTime(3, 2, 1));
    QFile plan(url("plan").toLocalFile());
    ASSERT_TRUE(plan.open(QIODevice::ReadWrite));
    ASSERT_TRUE(plan.setFileTime(date, QFileDevice::FileModificationTime));
    plan.close();
    // Without write permission, the model differs from the plan in an attribute that can be
    // checked after copying.
    QFile::setPermissions(url("model").toLocalFile(), QFile::ReadOwner | QFile::ReadGroup);

    EXPECT_TRUE(ImbueWithAttributesOfFile(url("plan"), url("model")));
    EXPECT_FALSE(ImbueWithAttributesOfFile(url("plan"), url("missing")));
    EXPECT_FALSE(QFileInfo(plan.fileName()).permission(QFile::WriteOwner));
    // The plan keeps its own date, so the model's modification date isn't among the copied
    // attributes.
    EXPECT_EQ(ModificationDate(url("plan")), date);
    EXPECT_EQ(FileSize(url("plan")), 5);
    EXPECT_EQ(FileSize(url("missing")), 0);
    EXPECT_FALSE(ModificationDate(url("missing")).isValid());
}

TEST(Files, FollowsLinksToTheirEnd)
{
    const QTemporaryDir folder;
    const auto path = [&](const char* name) { return folder.filePath(QString::fromLatin1(name)); };
    QFile file(path("plan"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    // Makes a chain from "second" through "link" to "plan", so that following only one link isn't
    // enough.
    ASSERT_TRUE(QFile::link(path("plan"), path("link")) && QFile::link(path("link"), path("second")));
    // The temporary folder may itself be reached through a link, so the expected path is made
    // canonical.
    const QUrl plan = QUrl::fromLocalFile(QFileInfo(path("plan")).canonicalFilePath());
    EXPECT_EQ(URLByResolvingAlias(QUrl::fromLocalFile(path("second"))), plan);
    EXPECT_EQ(URLByResolvingAlias(plan), plan);
    // Now both links lead nowhere, for which an empty URL is expected.
    ASSERT_TRUE(file.remove());
    EXPECT_TRUE(URLByResolvingAlias(QUrl::fromLocalFile(path("link"))).isEmpty());
}

} // namespace

TEST(FileAttributes, AreLockedDatedAndUnlinked)
{
    const QTemporaryDir folder;
    QFile file(folder.filePath("plan"));
    // Flushing brings the four bytes to the disk while the file stays open. Otherwise, a later
    // write could change the modification date set below.
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write("plan") == 4 && file.flush());
    const QUrl url = QUrl::fromLocalFile(file.fileName()),
               link = QUrl::fromLocalFile(folder.filePath("link"));

    const QDateTime date = QDateTime::fromSecsSinceEpoch(1'000'000'000);
    EXPECT_TRUE(SetModificationDate(url, date));
    EXPECT_EQ(ModificationDate(url), date);

    QFile::link(file.fileName(), link.toLocalFile());
    // An ordinary file can't be turned into a link. The other direction works: the link then
    // resolves to itself and has the four bytes of its former target.
    EXPECT_FALSE(SetIsAlias(url, true));
    EXPECT_TRUE(SetIsAlias(link, false));
    EXPECT_EQ(URLByResolvingAlias(link), link);
    EXPECT_EQ(FileSize(link), 4);

    EXPECT_FALSE(IsLocked(url));
    // Leaves the owner only the permission to read, which is enough to count as locked.
    file.setPermissions(QFile::ReadOwner);
    EXPECT_TRUE(IsLocked(url));
}
