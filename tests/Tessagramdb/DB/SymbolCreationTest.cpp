/*
 * Builds small drawings, turns their selection or the clipboard into a symbol, and checks the
 * symbol list, the instance left in the drawing, the remark shown and what undo restores. A symbol
 * made from a selection puts an instance in its place, while one made from the clipboard is only
 * added to the symbol list.
 */
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

namespace {

TGObject& AddBox(TGDB& db, const TGRect& rect)
{
    // The result is the object stored in the list rather than this local one, so callers can
    // change its selection.
    TGObject box(TGObjectType::rect);
    box.SetDataRect(rect);
    TGObject* stored = db.CurrentList().Append(&db, box);
    stored->Select();
    return *stored;
}

} // namespace

TEST(SymbolCreation, TheNewSymbolTakesTheSelectionsPlace)
{
    TGDB db;
    AddBox(db, {0, 0, 10, 10});
    AddBox(db, {20, 0, 40, 30});
    AddBox(db, {0, 0, 100, 100}).Deselect(); // in front of the others
    db.CreateSymbolFromSelection();

    ASSERT_EQ(db.SymbolList().size(), 1u);
    const TGSymbolDataRef symbol = db.SymbolList()[0].SymbolData();
    EXPECT_EQ(symbol.Name(), "Symbol 1");
    EXPECT_EQ(symbol.List().size(), 2u);
    // The middle of the common bounds of both boxes, (0, 0, 40, 30).
    EXPECT_EQ(symbol.Origin(), TGPoint(20, 15));

    const TGObjectList list = db.CurrentList();
    EXPECT_EQ(list.Count(&TGObject::VisibleObjectTest), 2u);
    ASSERT_EQ(db.CountSelected(), 1u);
    TGObjectSpec instance;
    ASSERT_TRUE(db.FirstSelectedObj(instance));
    // The boxes lay at places 0 to 2, so an instance appended at the end would have at least index
    // 3.
    EXPECT_LT(instance.Index(), 3) << "behind what was in front";
    EXPECT_EQ(instance->SymbolData(), symbol);
    EXPECT_EQ(instance->Bounds(&db), TGRect(0, 0, 40, 30)) << "everything is seen where it was";

    db.Undo();
    EXPECT_EQ(list.Count(&TGObject::VisibleObjectTest), 3u);
    EXPECT_EQ(db.SymbolList().size(), 1u) << "the symbol stays";
}

TEST(SymbolCreation, TheStripSaysWhichNumbersDoNotFollowTheSymbol)
{
    for (const bool isBaseLine : {true, false}) {
        TGDB db;
        TGObject dimension(TGObjectType::dimLine), group(TGObjectType::grp);
        // The dimension lies inside a group, so it has to be found among nested objects.
        dimension.SetDimFlag(TGDimensionDataRef::baseline, isBaseLine);
        group.GroupList().Append(nullptr, dimension);
        db.CurrentList().Append(&db, group)->Select();
        db.CreateSymbolFromSelection();
        EXPECT_EQ(RemarkOfLastPress().contains(u"baseline dimensions keep their numbers"_qs), isBaseLine);
    }
}

TEST(SymbolCreation, TheStripSaysWhereThePartsOfSeveralLayersLieNow)
{
    TGDB db;
    AddBox(db, {0, 0, 10, 10});
    db.ChangeCurrentLayer(db.AddLayer("Red"));
    AddBox(db, {20, 0, 40, 30});
    db.CreateSymbolFromSelection();
    EXPECT_EQ(db.CurrentList().Count(&TGObject::VisibleObjectTest), 1u);
    EXPECT_EQ(RemarkOfLastPress(), "The symbol and all its parts are on the layer “Red”");
}

TEST(SymbolCreation, HasTheScaleOfItsObjects)
{
    TGDB db;
    db.CurrentLayer()->SetEffectiveScale(50);
    AddBox(db, {0, 0, 10, 10});
    db.AddLayer("Details");
    // The new layer is current and has scale 1, but the selected box still lies on the layer with
    // scale 50, and that one counts.
    ASSERT_EQ(db.EffectiveScale(), 1);
    ASSERT_EQ(db.CountSelected(), 1u);
    db.CreateSymbolFromSelection();
    EXPECT_EQ(db.SymbolList()[0].SymScale(), 50);
    ASSERT_TRUE(Copy(&db));
    db.CreateSymbolFromClipboard(TGClipboard());
    EXPECT_EQ(db.SymbolList()[1].SymScale(), 50);
}

TEST(SymbolCreation, FromTheClipboardAndOfNothing)
{
    TGDB source, db;
    AddBox(source, {0, 0, 10, 10});
    ASSERT_TRUE(Copy(&source));
    db.CreateSymbolFromClipboard(TGClipboard());
    db.CreateSymbolFromClipboard(TGClipboard());
    ASSERT_EQ(db.SymbolList().size(), 2u);
    EXPECT_EQ(db.SymbolList()[1].SymbolName(), "Symbol 2");
    EXPECT_TRUE(db.CurrentList().empty());

    db.CreateSymbolFromSelection();
    EXPECT_EQ(db.SymbolList().size(), 2u);
    // Neither the clipboard nor an empty selection has opened an undo step.
    EXPECT_FALSE(db.UndoAvailable());
}
