/*
 * Compares the text reports on a drawing with the exact expected strings, so spaces and blank
 * lines count too, and reads the version of a plug-in folder. The drawing is built by hand from a
 * group of two squares and one deleted square, which shows how nested and deleted objects are
 * listed.
 */
#include "Tessagramdb/DB/DrawingReport.h"

#include "Platform/PropertyList.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QTemporaryDir>
#include <QUrl>

#include <gtest/gtest.h>

namespace {

const std::string kRule = "----------------------------------------\n";

TGObject Rect(double size)
{
    TGObject rect(TGObjectType::rect);
    rect.SetDataRect({0, 0, size, size});
    return rect;
}

TEST(DrawingReport, ListsObjectsWithTheirMembers)
{
    TGDB db;
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(nullptr, Rect(5));
    group.GroupList().Append(nullptr, Rect(8));
    db.CurrentList().Append(&db, group);
    db.CurrentList().Append(&db, Rect(3));
    // The deleted square stays in the list, so the report counts it in the total of 2 but not
    // among the visible, and marks its line.
    db.CurrentList()[1].VirtualDelete(&db);

    EXPECT_EQ(DumpObjects(&db, TGReportScope::currentLayer),
              "\n" + kRule + "Report for \"\"- Current Layer\n" + kRule +
                  "Layer: Layer 1(2 total, 1 visible / not in undo)\n"
                  "TGObjectType::grp {0, 0, 8, 8}\n"
                  "  TGObjectType::rect {0, 0, 5, 5}\n"
                  "  TGObjectType::rect {0, 0, 8, 8}\n"
                  "(deleted) TGObjectType::rect {0, 0, 3, 3}\n\n\n");
    EXPECT_EQ(DumpObjects(&db, TGReportScope::selection),
              "\n" + kRule + "Report for \"\"- Selection Only\n" + kRule + "\n");
    // The layer line counts 2 top-level entries, the deleted one included; the object count of 3
    // is reckoned differently and is not the sum of such lines.
    EXPECT_EQ(DrawingLayerSummary(&db), "\n" + kRule + "Report for \"\"\nObject count: 3\n" +
                                            "Layer: Layer 1 (2 objects)\n\n" + kRule + "\n");
}

} // namespace

TEST(VersionStrings, APlugInTellsItsOwn)
{
    const QTemporaryDir folder;
    // A folder without an Info.plist gives an empty string, and that answer must not be
    // remembered, since the file is written next.
    EXPECT_EQ(GetXTNLVersionString(QUrl::fromLocalFile(folder.path())), "");
    Platform::PropertyList::WriteFile(folder.filePath("Info.plist"),
                                      QVariantMap{{"CFBundleShortVersionString", "2.1"}});
    EXPECT_EQ(GetXTNLVersionString(QUrl::fromLocalFile(folder.path())), "2.1");
}
