/*
 * Checks where the files of the user lie and how they are ordered by size, date and name.
 */
#include "BMUtilities/ApplicationFiles.h"

#include <gtest/gtest.h>

#include <QDateTime>
#include <QDir>

TEST(ApplicationFiles, LieInTheUsersFolder)
{
    // With false the folder is only named, with true it is also created. The test needs a start
    // without that folder.
    const QUrl folder = FindSecondaryPreferencesFolderURL("Stationery", false);
    EXPECT_FALSE(QDir(folder.toLocalFile()).exists());
    EXPECT_EQ(FindSecondaryPreferencesFolderURL("Stationery", true), folder);
    EXPECT_TRUE(QDir(folder.toLocalFile()).exists());
    EXPECT_EQ(FindPrefsFile("Default Tables.plist").adjusted(QUrl::RemoveFilename),
              folder.adjusted(QUrl::RemoveFilename));
}

TEST(ApplicationFiles, SortBySizeDateAndName)
{
    const auto write = [](const char* name, int size, int daysOld) {
        const QUrl url = FindPrefsFile(name);
        QFile file(url.toLocalFile());
        EXPECT_TRUE(file.open(QFile::ReadWrite));
        file.write(QByteArray(size, 'x'));
        // Must come before the date is set; bytes written later would make the file new again.
        file.flush();
        EXPECT_TRUE(
            file.setFileTime(QDateTime::currentDateTime().addDays(-daysOld), QFile::FileModificationTime));
        return url;
    };
    const QUrl plan = write("Plan", 10, 1), detail = write("Detail", 20, 2), other = write("Other", 10, 2);
    EXPECT_LT(URLCompareSize(plan, detail), 0);
    EXPECT_GT(URLCompareSize(detail, plan), 0);
    // Equal sizes give a positive number in either order: both files have 10 bytes.
    EXPECT_GT(URLCompareSize(plan, other), 0);
    EXPECT_GT(URLCompareSize(other, plan), 0);
    // The older file comes first: Detail is two days old, Plan one.
    EXPECT_LT(URLCompareDate(detail, plan), 0);
    EXPECT_GT(URLCompareDate(plan, detail), 0);
    EXPECT_LT(URLCompareName(detail, plan), 0);
    EXPECT_EQ(URLCompareName(plan, plan), 0);
}
