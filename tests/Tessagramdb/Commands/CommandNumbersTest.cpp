/*
 * Pins the tables that translate between names and numbers for menu commands, command types and
 * tools. Each table is asked by name and, where it can be, by value, and the answers are compared
 * with fixed numbers and identifiers, so a renumbered or reordered entry fails here.
 */
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGToolID.h"

#include <gtest/gtest.h>

#include <vector>

TEST(CommandNumbers, NamesLeadToNumbersAndBack)
{
    const QMap<QString, qint64>& menu = MenuDictionary();
    EXPECT_EQ(menu.value(u"cmdFontSize9"_qs), 10119);
    EXPECT_EQ(menu.value(u"cmdDegreesXX"_qs), 39062);
    EXPECT_EQ(menu.value(u"cmdAFractionOne1024"_qs), 39110);
    EXPECT_EQ(menu.value(u"cmdNone"_qs), 1852796517);
    // If a number has several names, files contain the first one.
    EXPECT_EQ(menu.key(cmdOK), u"cmdAboutTessagram"_qs);
    EXPECT_EQ(menu.key(cmdFirstDash), u"cmdDash0"_qs);
    EXPECT_EQ(menu.key(cmdArrow0), u"cmdArrow"_qs);
}

TEST(CommandNumbers, CommandTypesAreFoundByKeyAndByName)
{
    EXPECT_EQ(CommandTypeDictionary().size(), 77);
    EXPECT_EQ(CommandTypeDictionary().value(u"livePan"_qs), TGCommandType::livePan);
    EXPECT_EQ(int(TGCommandType::liveEyeDropper), 77);
    EXPECT_EQ(GetCommandType(u"Tool"_qs), TGCommandType::tool);
    EXPECT_EQ(GetCommandType(u"Select References Tab"_qs), TGCommandType::selectReferencesSidebarItem);
    // ReadCommandsFromStream turns this same text into invokeEditWindow, but this lookup does not
    // know it and answers none.
    EXPECT_EQ(GetCommandType(u"Invoke Edit Window"_qs), TGCommandType::none);
    EXPECT_EQ(GetCommandType({}), TGCommandType::none);
    EXPECT_EQ(TGStringFromECommandType(TGCommandType::snapGrid), u"Snap, Grid"_qs);
    // 78 is one past liveEyeDropper, so a value outside the enumeration gives an empty string.
    EXPECT_EQ(TGStringFromECommandType(TGCommandType(78)), QString());
}

TEST(CommandNumbers, ToolsAreKnownByName)
{
    EXPECT_EQ(lineToolID.UUIDString(), u"031dbf8a-7b78-dbbd-ec11-e898f0a7f660"_qs);
    EXPECT_EQ(ToolIDForSymbolicName(u"lineToolID"_qs), lineToolID);
    EXPECT_EQ(ToolIDForSymbolicName(u"arrayDistributeToolID"_qs),
              TGToolID(u"97b7f4a2-7e69-cca8-0d40-a6048b802e23"_qs));
    EXPECT_EQ(fwFloodToolID, paintBucketToolID);
    // The match is exact: another case, a trailing blank or an empty name gives an identifier that
    // tests false.
    for (const char* name : {"LineToolID", "lineToolID ", ""})
        EXPECT_FALSE(ToolIDForSymbolicName(QString::fromLatin1(name))) << name;

    EXPECT_TRUE(lineToolID.IsOneOf({zoomToolID, lineToolID}));
    EXPECT_FALSE(lineToolID.IsContainedIn(std::vector<TGToolID>()));
}
