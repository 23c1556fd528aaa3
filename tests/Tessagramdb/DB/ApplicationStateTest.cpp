/*
 * Exercises file deletion by name, saved tool settings, text size limits and checksums. The
 * deletion test works on real files in the folder that FindPreferencesFolder gives, so it first
 * makes the files whose fate it then checks.
 */
#include "Tessagramdb/DB/ApplicationState.h"

#include "BMUtilities/FourCharCode.h"

#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

#include <cmath>

TEST(ApplicationState, OnlyPlainNamesAreDeletedFromTheUsersFolder)
{
    const QString folder = FindPreferencesFolder().toLocalFile();
    const auto make = [&](const QString& name) {
        QFile file(QDir(folder).filePath(name));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
    };
    make(u"Tables"_qs);
    make(u"../Outside"_qs);
    // A null or empty name and the dots lead to no plain file, and the last name climbs out to the
    // file made above, which must survive.
    for (const QString& name : {QString(), u""_qs, u"."_qs, u".."_qs, u"../Outside"_qs})
        DeleteApplicationSupportFile(name);
    EXPECT_TRUE(QFile::exists(FindPrefsFile(u"Tables"_qs).toLocalFile()));
    EXPECT_TRUE(QFile::exists(FindPrefsFile(u"../Outside"_qs).toLocalFile()));

    DeleteApplicationSupportFile(u"Tables"_qs);
    EXPECT_FALSE(QFile::exists(FindPrefsFile(u"Tables"_qs).toLocalFile()));
}

TEST(ApplicationState, ToolSettingsAreKeptUnderTypeAndNumber)
{
    constexpr quint32 kClouds = FourCharCode("CldD");
    EXPECT_TRUE(GetDefaultsResource(kClouds, 5501).isNull());
    SetDefaultsResource("settings", kClouds, 5501);
    EXPECT_EQ(GetDefaultsResource(kClouds, 5501), "settings");
    EXPECT_TRUE(GetDefaultsResource(kClouds, 5502).isNull());
}

TEST(ApplicationState, TextSizesStayUsable)
{
    // The sign is dropped before the limits apply, so -20000 counts as 20000 and ends at 16380,
    // while zero is raised to 0.001.
    const double rows[][2] = {{-5, 5}, {0, 0.001}, {20000, 16380}, {-20000, 16380}, {12.5, 12.5}};
    for (const auto& [size, capped] : rows)
        EXPECT_EQ(CapText(size), capped);
    EXPECT_TRUE(std::isnan(CapText(std::nan(""))));
}

TEST(CheckSum, AddsWholeWordsAndThenSignedBytes)
{
    // Words are read low byte first, 0x201 + 0x10000 = 0x10201; the two bytes left over, ff and
    // 05, count as -1 and 5.
    EXPECT_EQ(CheckSumHndl(QByteArray::fromHex("0102000000000100ff05")), 0x10201 - 1 + 5);
    EXPECT_EQ(CheckSumPtr(nullptr, 0), 0);
}
