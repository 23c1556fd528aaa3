/*
 * Checks which set of attribute tables is in use and how the user's own set is kept in a file. A
 * drawing's tables count while it is in front, unless the user prefers one set for all.
 * TGAttributeTables copies tables from a drawing, and saves and loads the user's file without
 * losing what another program or a damaged file holds.
 */
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"

#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/Tables/AttributeTablesFile.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include "Platform/PropertyList.h"

#include <QFile>
#include <QTemporaryDir>
#include <QUrl>

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(AttributeTables, TheDrawingInFrontCountsUnlessTheUserWantsOneSetForAll)
{
    const auto own = GColorTable();
    {
        TGDB db;
        SetActiveDrawingWindow(&db);
        EXPECT_EQ(GColorTable(), db.ColorTable());
        EXPECT_NE(GColorTable(), own);
        // The setting outlasts this test, so it has to be switched off again before the drawing
        // goes.
        TGUserDefaults::SetUseGlobalSettings(true);
        EXPECT_EQ(GColorTable(), own);
        TGUserDefaults::SetUseGlobalSettings(false);
    }
    // Nothing has reset the active drawing by hand. Its destruction alone must lead back to the
    // earlier table.
    EXPECT_EQ(GColorTable(), own);
}

TEST(AttributeTables, TakenFromADrawingTheyAreCopies)
{
    TGDB db;
    db.ColorTable()->assign({kRedColor()});
    TGAttributeTables tables;
    tables.LoadWindowTables(&db);
    // The color is added after the copying, so a shared table would now show two colors.
    db.ColorTable()->push_back(kGreenColor());
    EXPECT_THAT(*tables.ColorTable(), ElementsAre(kRedColor()));
}

TEST(AttributeTables, TheUsersFileBringsThemBack)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("Default Tables.plist");
    const QUrl file = QUrl::fromLocalFile(path);

    TGAttributeTables tables;
    tables.ColorTable()->assign({kRedColor(), kWhiteColor()});
    tables.SaveGlobalTables(file);
    TGAttributeTables others;
    ASSERT_TRUE(others.LoadGlobalTables(file));
    EXPECT_THAT(*others.ColorTable(), ElementsAre(kRedColor(), kWhiteColor()));
    EXPECT_EQ(others.AttrStylesTable()->size(), tables.AttrStylesTable()->size());

    // If the file doesn't contain a table, that table becomes empty. Without a file, all tables stay
    // unchanged.
    ASSERT_TRUE(Platform::PropertyList::WriteFile(path, QVariantMap()));
    ASSERT_TRUE(tables.LoadGlobalTables(file));
    EXPECT_TRUE(tables.ColorTable()->empty());
    EXPECT_FALSE(others.LoadGlobalTables(QUrl::fromLocalFile(folder.filePath("missing"))));
    EXPECT_FALSE(others.LoadGlobalTables(QUrl()));
    EXPECT_EQ(others.ColorTable()->size(), 2u);
}

TEST(AttributeTables, EachProgramSavesWhatItHasChanged)
{
    const QTemporaryDir folder;
    const QUrl file = QUrl::fromLocalFile(folder.filePath("Default Tables.plist"));
    TGAttributeTables first, second;
    // The file doesn't exist yet, so both start from the same tables and the result of loading is
    // ignored.
    for (TGAttributeTables* const program : {&first, &second})
        program->LoadGlobalTables(file);
    first.ColorTable()->assign({kRedColor()});
    first.SaveGlobalTables(file);
    second.PenTable()->resize(2);
    // The second program still holds the old colors in memory. Saving must write its changed pen
    // table without putting those colors over the red one that the first has saved.
    second.SaveGlobalTables(file);

    TGAttributeTables next;
    ASSERT_TRUE(next.LoadGlobalTables(file));
    EXPECT_THAT(*next.ColorTable(), ElementsAre(kRedColor()));
    EXPECT_EQ(next.PenTable()->size(), 2u);
}

TEST(AttributeTables, ADamagedFileOfTheUsersOutlivesTheNextSave)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("Default Tables.plist");
    // The text ends inside a key, so it can't be read as a property list.
    const QByteArray cutShort = "<?xml version=\"1.0\"?><plist><dict><key>";
    QFile damaged(path);
    ASSERT_TRUE(damaged.open(QIODevice::WriteOnly));
    damaged.write(cutShort);
    damaged.close();

    TGAttributeTables tables;
    EXPECT_FALSE(tables.LoadGlobalTables(QUrl::fromLocalFile(path)));
    tables.SaveGlobalTables(QUrl::fromLocalFile(path));
    EXPECT_TRUE(tables.LoadGlobalTables(QUrl::fromLocalFile(path)));
    // Saving has moved the unreadable file aside under this name, byte for byte, before writing a
    // new one.
    QFile aside(path + ".damaged");
    ASSERT_TRUE(aside.open(QIODevice::ReadOnly));
    EXPECT_EQ(aside.readAll(), cutShort);
}
