/*
 * Adds objects to a drawing or to a bare list and looks at what changes besides the list: the
 * selection, the undo step, the pen taken from another object, and the preferences that hide
 * dimensions or text. Those preferences and the current tool are shared by the whole process, so
 * the tests that change them put them back at their end.
 */
#include "Tessagramdb/Operations/StoreObjects.h"

#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Lines.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

using Numbers = std::vector<double>;

TEST(StoreObjects, NewObjectsComeSelectedAndGoWithTheirStep)
{
    TGDB db;
    DrawLines(db, {1});
    FindLine(db, 1)->SetLineWidth(3);
    db.SetUndo();
    SetObject(&db, LineAt(2));
    AddObjectAdoptingAttributesOfSpec(LineAt(3), FindLine(db, 1), true);
    AddObjectAdoptingAttributesOfSpec(LineAt(4), FindLine(db, 1), false);
    EXPECT_EQ(Heights(db), Numbers({4, 1, 2, 3}));
    EXPECT_EQ(Heights(db, &TGObject::SelectedObjectTest), Numbers({4, 2, 3}));
    EXPECT_TRUE(FindLine(db, 3)->PenSize() == 3 && FindLine(db, 4)->PenSize() == 3);
    db.Undo();
    EXPECT_EQ(Heights(db), Numbers({1}));
}

TEST(StoreObjects, DrawingADimensionOrATextShowsThoseThatAreHidden)
{
    TGObject leader(TGObjectType::grp);
    leader.SetSpecialGroupKind(TGGroupType::leaderDim);
    const std::pair<TGObject, bool> cases[] = {
        {LineAt(1), false}, {TGObject(TGObjectType::dimLine), true}, {leader, true}};
    for (const auto& [object, shows] : cases) {
        // Hidden anew in each round, since the round before may have switched it off.
        TGUserDefaults::SetHideDimensions(true);
        TGDB db;
        SetObject(&db, object);
        EXPECT_EQ(TGUserDefaults::HideDimensions(), !shows);
    }
    TGUserDefaults::ResetHideDimensions();
    // From here on the leader holds a text, so drawing the group has to show hidden texts too.
    leader.GroupList().Append(nullptr, TGObject(TGObjectType::kAdvText));
    const std::pair<TGObject, bool> texts[] = {
        {LineAt(1), false}, {TGObject(TGObjectType::kAdvText), true}, {leader, true}};
    for (const auto& [object, shows] : texts) {
        TGUserDefaults::SetHideText(true);
        TGDB db;
        SetObject(&db, object);
        EXPECT_EQ(TGUserDefaults::HideText(), !shows);
    }
    TGUserDefaults::ResetHideText();
}

TEST(StoreObjects, ADimensionIsOpaqueAndCastsOneShadowWhateverTheLookOfItsTool)
{
    const auto tool = std::make_shared<TGPickboardItem>();
    TGAttributeRec look;
    look.SetFillAlpha(0.3);
    look.SetShadow(TGSharedResource<TGShadow>(TGShadow()));
    tool->SetAttributes(look);
    SetCurrentTool(tool);
    TGObject dimension(TGObjectType::grp);
    ApplyToolAttributesToObject(dimension);
    EXPECT_EQ(dimension.FillAlpha(), 1);
    EXPECT_FALSE(dimension.Shadow()) << "its parts cast theirs";
    // The tool itself keeps its transparent fill and shadow; a rectangle gets both unchanged.
    EXPECT_EQ(NewToolObject(TGObjectType::rect).Attributes(), look);
    SetCurrentTool({});
}

TEST(StoreObjects, WithoutADrawingTheSelectionStaysAsGiven)
{
    TGObjectList list;
    TGObject selected = LineAt(1);
    selected.Select();
    SetObject(nullptr, list, LineAt(2));
    AppendObj(selected, list);
    InsertObj(selected, 0, list);
    EXPECT_TRUE(list[0].Selected() && !list[1].Selected() && list[2].Selected());
}
