/*
 * Checks how UserFile treats property lists that are damaged, of another version, unreadable or
 * changed by someone else meanwhile. Read sets a damaged file aside under a new name, and
 * TakeFilesSetAside hands out the names collected since it was last asked, separately for each
 * reason. Because that list and the memory of a failed read outlast a single call, the order of
 * calls in each test matters.
 */
#include "Platform/UserFile.h"
#include "Platform/ReplaceFile.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

using namespace Platform;

TEST(UserFile, OneThatIsDamagedIsKeptBesideTheNewOne)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"Tables.plist"_qs);
    ReplaceFile(path, "<plist><dict>");
    EXPECT_FALSE(UserFile::Read(path));
    EXPECT_TRUE(UserFile::Write(path, {{u"key"_qs, 1}}));
    EXPECT_EQ(UserFile::Read(path).value().size(), 1);
    // The 13 bytes of the broken text show that it was kept unchanged.
    EXPECT_EQ(QFile(path + u".damaged"_qs).size(), 13);
    EXPECT_EQ(UserFile::TakeFilesSetAside(UserFile::Unusable::damaged), QStringList(path + u".damaged"_qs));
    EXPECT_TRUE(UserFile::TakeFilesSetAside(UserFile::Unusable::damaged).isEmpty());

    ReplaceFile(path, "<plist><array>");
    EXPECT_FALSE(UserFile::Read(path));
    EXPECT_EQ(QFile(path + u".damaged"_qs).size(), 14);
    // The plain suffix goes to the newest damaged file, here of 14 bytes, while the earlier one of
    // 13 bytes moves on to a numbered name.
    EXPECT_EQ(QFile(path + u".damaged1"_qs).size(), 13);
    EXPECT_EQ(UserFile::TakeFilesSetAside(UserFile::Unusable::damaged).size(), 1);
}

TEST(UserFile, OneOfAnotherVersionIsKeptUnderANameThatSaysSo)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"Tables.plist"_qs);
    ASSERT_TRUE(UserFile::Write(path, {{u"key"_qs, 1}}));
    UserFile::SetAside(path, UserFile::Unusable::ofAnotherVersion);
    const QString aside = path + u".other-version"_qs;
    EXPECT_EQ(UserFile::Read(aside).value().size(), 1);
    EXPECT_TRUE(UserFile::TakeFilesSetAside(UserFile::Unusable::damaged).isEmpty());
    EXPECT_EQ(UserFile::TakeFilesSetAside(UserFile::Unusable::ofAnotherVersion), QStringList(aside));
}

TEST(UserFile, OneThatCouldNotBeReadIsNeitherSetAsideNorWrittenOver)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"Tables.plist"_qs);
    QDir().mkdir(path); // reading a folder fails, even for the administrator
    EXPECT_FALSE(UserFile::Read(path));
    ASSERT_TRUE(QDir().rmdir(path));

    ReplaceFile(path, "<plist><dict><key>mine</key><true/></dict></plist>");
    Error error;
    // Since the last read failed, writing is refused, or it would replace content the program has
    // never seen. The successful read below lifts the refusal.
    EXPECT_FALSE(UserFile::Write(path, {}, &error));
    EXPECT_TRUE(error);
    EXPECT_EQ(UserFile::Read(path).value().size(), 1);
    EXPECT_TRUE(UserFile::Write(path, {}));
}

TEST(UserFile, WhatAnotherProgramWritesDuringAnUpdateStays)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"Tables.plist"_qs);
    int tries = 0;
    EXPECT_TRUE(UserFile::Update(path, [&](const std::optional<QVariantMap>& stored) {
        // Writing from inside the callback changes the file after `stored` was read. Both keys can
        // be expected below only if the first result is not simply written over the other
        // program's content.
        if (++tries == 1)
            UserFile::Write(path, {{u"theirs"_qs, 1}});
        QVariantMap content = stored.value_or(QVariantMap());
        content.insert(u"ours"_qs, 1);
        return content;
    }));
    EXPECT_EQ(UserFile::Read(path).value().keys(), QStringList({u"ours"_qs, u"theirs"_qs}));
}
