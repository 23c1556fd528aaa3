/*
 * Checks symbol instances: how their definitions are gathered in a drawing, and where and how
 * large their parts appear. The helpers build an instance around a definition of its own, which
 * may itself hold an instance. A part is stored in the coordinates of the definition, and the
 * instance's scale and position are applied to a copy of it when it is wanted. Picking goes
 * through the global gCurrentPickedObject, which has to be set before the part is asked for.
 */
#include "Tessagramdb/Object/TGSymbols.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <gtest/gtest.h>

using T = TGObjectType;

namespace {

TGObject InstanceOf(const QString& name, const TGObject& content)
{
    TGSymbolDataRef definition;
    definition.SetName(name);
    definition.List().Append(nullptr, content);
    TGObject instance(T::user);
    instance.UserData().SetSymbolData(definition);
    return instance;
}

TGObject Line()
{
    TGObject line(T::line);
    line.SetLine({{0, 0}, {10, 0}});
    return line;
}

} // namespace

TEST(Symbols, ADrawingCollectsTheDefinitionsOfCopiedInstancesOnce)
{
    TGDB db;
    const TGObject table = InstanceOf("Table", InstanceOf("Leg", Line()));
    // While this object lives, copying an instance also puts its definitions into the drawing's
    // list.
    const StAddSymbolsToList collecting(&db);
    const TGObject first = table.Copy(), second = table.Copy();

    // Two copies of a table with a leg inside would bring four definitions; each is entered once,
    // so there are two.
    ASSERT_EQ(db.SymbolList().size(), 2u);
    EXPECT_EQ(db.SymbolList()[0].SymbolName(), "Leg"); // needed by the next one
    EXPECT_EQ(db.SymbolList()[1].SymbolData(), first.SymbolData());
    EXPECT_EQ(first.SymbolData(), second.SymbolData());
    // The original drawing keeps its own definitions.
    EXPECT_NE(first.SymbolData(), table.SymbolData());
    EXPECT_EQ(first.SymbolData().ID(), table.SymbolData().ID());
    // The definition inside the copied one must be the drawing's as well, or the leg would still
    // belong to the source.
    EXPECT_EQ(first.SymList()[0].SymbolData(), db.SymbolList()[0].SymbolData());
}

TEST(Symbols, ThePickedPartIsHadWhereItIsSeen)
{
    TGObject instance = InstanceOf("Sign", Line());
    instance.SetSymbolPt({100, 50});
    instance.SetSymHScale(3);
    TGObject part = Line();
    GetSelUserObject(nullptr, instance, part);
    EXPECT_EQ(part.Line(), Line().Line()); // no part of the symbol was clicked

    gCurrentPickedObject = instance.SymList()[0];
    GetSelUserObject(nullptr, instance, part);
    // x is scaled and then moved: 0 * 3 + 100 = 100 and 10 * 3 + 100 = 130, while y = 0 lands on
    // 50.
    EXPECT_EQ(part.Line(), TGLine({100, 50}, {130, 50}));
}

TEST(Symbols, InAScaledInstanceTextsGrowAndPensOnlyWhereTheyAreScaledToo)
{
    TGObject text, line = Line();
    CreateTextObject("Door", 10, false, false, 0, {0, 0}, text);
    TGObject instance = InstanceOf("Door", text);
    instance.SetSymHScale(3);
    instance.SetSymVScale(3);
    const double pen = line.PenSize();
    for (TGObject* part : {&text, &line})
        TransformUserItem(nullptr, instance, *part, {});
    EXPECT_DOUBLE_EQ(text.TextSize(), 30);
    EXPECT_EQ(line.Line().Length(), 30);
    EXPECT_EQ(line.PenSize(), pen);
    // The first pass left the pen alone, so the same line can go through again, and its width is
    // now exactly doubled.
    SetPenScale(instance, 2);
    TransformUserItem(nullptr, instance, line, {});
    EXPECT_EQ(line.PenSize(), 2 * pen);
}
