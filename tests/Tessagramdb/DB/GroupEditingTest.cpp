/*
 * Checks how a drawing opens a group for editing and closes it again. While a group is open, its
 * members lie in the drawing's own list at the group's place, and closing gathers them, with what
 * was drawn meanwhile, into the group again. The fixture starts with a selected group between two
 * lines, and its helpers read the frontmost live group and the heights of lines. ExitGroupEdit
 * closes the innermost open group, ExitGroupEditing all of them. Opening and closing are undo
 * steps, so undo and redo can change which group is open.
 */
#include "Tessagramdb/Lines.h"

#include "Harness/AlertAnswers.h"
#include "Harness/SavedDrawing.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/TrimAllLines.h"
#include "Tessagramdb/Operations/Walls.h"
#include "Tessagramdb/Scenes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Lines at 10 and 30, and between them a group with lines at 20, 21 and 22.
class GroupEditing : public testing::Test
{
protected:
    GroupEditing()
    {
        DrawLines(db, {10, 20, 21, 22, 30});
        Select(db, {20, 21, 22});
        db.GroupSelected();
    }

    TGObjectSpec Group()
    {
        // Later hits replace earlier ones, so the last live group in the list wins, which is the
        // frontmost. An open group is not found itself, but a group among its members is.
        TGObjectSpec group;
        TGObjectIterator groups(&db, false, &TGObject::GroupObjectTest, AllLayers);
        while (groups.Next())
            if (!groups.Object()->Deleted())
                group = groups.Spec();
        return group;
    }

    std::vector<double> Members()
    {
        std::vector<double> heights;
        for (const TGObject& member : Group()->GroupList())
            heights.push_back(member.Line().p1.v);
        return heights;
    }

    // Includes the members of an open group, as they are lines of the drawing until it closes: 10,
    // 20, 21, 22, 30 instead of 10, 30.
    std::vector<double> Lines() { return Heights(db, &TGObject::LineObjectTest); }

    TGDB db;
};

} // namespace

TEST_F(GroupEditing, GroupingAndUngroupingAreStepsOfTheirOwn)
{
    EXPECT_THAT(Lines(), ElementsAre(10, 30));
    EXPECT_THAT(Members(), ElementsAre(20, 21, 22));
    EXPECT_TRUE(Group()->Selected());
    db.UngroupSelected();
    EXPECT_THAT(Lines(), ElementsAre(10, 20, 21, 22, 30));
    EXPECT_EQ(db.CountSelected(), 3);
    db.Undo();
    EXPECT_THAT(Members(), ElementsAre(20, 21, 22));
    db.Undo();
    EXPECT_THAT(Lines(), ElementsAre(10, 20, 21, 22, 30));
}

TEST_F(GroupEditing, TakesInWhatIsDrawnAndChangedMeanwhile)
{
    Group()->SetLocked(true);
    Group()->SetLineWidth(5);
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    EXPECT_THAT(Lines(), ElementsAre(10, 20, 21, 22, 30));
    EXPECT_EQ(db.CountSelected(), 3);

    const TGObjectSpec edited = FindLine(db, 21);
    db.SetObjectUndo(edited);
    edited->SetLine(LineAt(25).Line());
    Select(db, {20});
    db.SetUndo();
    db.DeleteUndoSelected();
    DrawLines(db, {40});

    db.ExitGroupEditing();
    EXPECT_FALSE(db.GroupEditingActive());
    EXPECT_THAT(Lines(), ElementsAre(10, 30));
    // 21 was moved to 25, 20 was deleted and 40 was drawn last. The line at 50 below comes after
    // closing and stays outside.
    EXPECT_THAT(Members(), ElementsAre(25, 22, 40));
    EXPECT_TRUE(Group()->Locked());
    EXPECT_EQ(Group()->PenSize(), 5);
    DrawLines(db, {50});
    EXPECT_THAT(Lines(), ElementsAre(10, 30, 50));
}

TEST_F(GroupEditing, AGroupStaysWhereItLayAmongTheOthers)
{
    const auto kinds = [this] {
        std::vector<TGObjectType> all;
        for (const TGObject& object : LiveObjects(db.CurrentList()))
            all.push_back(object.ObjectType());
        return all;
    };
    const auto draw = [this] { DrawLines(db, {40}); };
    // Leaves 20, 10, 30, 21, 22, so that members lie on both sides of the outer lines.
    const auto sort = [this] {
        Select(db, {20});
        db.SendToBack();
        Select(db, {21, 22});
        db.BringToFront();
    };
    // First 10 passes 20, then all members go in front of 30, which leaves 10, 30, 20, 21, 22.
    const auto liftAllAfterOneWasPassed = [this] {
        Select(db, {10});
        db.BringForward();
        Select(db, {20, 21, 22});
        db.BringToFront();
    };
    const auto sendAllToBack = [this] {
        for (const std::vector<double>& lines : {std::vector<double>{20, 21, 22}, {10}}) {
            Select(db, lines);
            db.SendToBack();
        }
    };
    const std::vector<TGObjectType> before = kinds();
    for (const std::function<void()>& change : std::initializer_list<std::function<void()>>{
             sort, liftAllAfterOneWasPassed, sendAllToBack, draw, draw}) {
        ASSERT_TRUE(db.EnterGroupEdit(Group()));
        change();
        db.ExitGroupEdit();
        EXPECT_EQ(kinds(), before);
    }
    // Members carry over from round to round, and draw runs twice, hence the two lines at 40.
    EXPECT_THAT(Members(), ElementsAre(20, 21, 22, 40, 40));
}

TEST_F(GroupEditing, WhatCameInFrontOfAnOpenGroupStaysThere)
{
    const auto inFront = [this] {
        const TGObjectList list = db.CurrentList();
        std::vector<double> heights;
        for (auto place = (unsigned long)Group().Index() + 1; place < list.size(); ++place)
            if (!list[place].Deleted())
                heights.push_back(list[place].Line().p1.v);
        return heights;
    };
    const auto nothing = [] {};
    const auto widenFrontmost = [this] {
        db.SetObjectUndo(FindLine(db, 22));
        FindLine(db, 22)->SetLineWidth(5);
    };
    // The line at 23 is drawn at the end of the list, so the only member left lies in front of 30,
    // yet the group must close behind 10.
    const auto replaceAll = [this] {
        DrawLines(db, {23});
        Select(db, {20, 21, 22});
        db.DeleteUndoSelected();
    };
    const auto tryAndUndo = [this] {
        Select(db, {21});
        db.BringForward();
        db.Undo();
    };
    const std::pair<std::function<void()>, std::function<void()>> changesOfMembers[] = {
        {nothing, nothing}, {widenFrontmost, nothing}, {nothing, replaceAll}, {nothing, tryAndUndo}};
    const long steps = db.UndoRec().current;
    for (const auto& [before, after] : changesOfMembers) {
        ASSERT_TRUE(db.EnterGroupEdit(Group()));
        const auto frontmost = (unsigned long)FindLine(db, 22).Index();
        db.SetUndo();
        db.CurrentList().Insert(&db, frontmost + 1, LineAt(25)); // as tools do that place a result on a shape
        before();
        // From 10, 20, 21, 22, 25, 30, three steps forward lead to 20, 21, 22, 10, 25, 30, so 10
        // and 25 must stay in front of the closed group.
        Select(db, {10});
        for (int step = 0; step < 3; ++step) // past all members
            db.BringForward();
        after();
        db.ExitGroupEdit();
        EXPECT_THAT(inFront(), ElementsAre(10, 25, 30));
        while (db.UndoRec().current > steps)
            db.Undo();
    }
}

TEST_F(GroupEditing, WhatWasHiddenInsideCanBeShownAgain)
{
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    Select(db, {21, 22});
    db.GroupSelected();
    // With the outer group open, the only live group in the list is the one just made from 21 and
    // 22, so this opens a second level.
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    Select(db, {21});
    db.HideSelected();
    db.ExitGroupEditing();
    const auto innerShown = [this] {
        const TGObjectList inner = Group()->GroupList()[1].GroupList();
        return std::count_if(inner.begin(), inner.end(), std::mem_fn(&TGObject::Visible));
    };
    EXPECT_EQ(innerShown(), 1);
    // Reaches into nested groups, selects the group that contained something hidden, and is a
    // single undo step.
    db.ShowAllObjects();
    EXPECT_EQ(innerShown(), 2);
    EXPECT_TRUE(Group()->Selected());
    db.Undo();
    EXPECT_EQ(innerShown(), 1);
}

TEST_F(GroupEditing, AnInnerGroupClosesIntoTheOuterOne)
{
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    Select(db, {21, 22});
    db.GroupSelected();
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    DrawLines(db, {23});
    db.ExitGroupEdit();
    EXPECT_THAT(Members(), ElementsAre(21, 22, 23));
    db.ExitGroupEdit();
    EXPECT_THAT(Lines(), ElementsAre(10, 30));
    const TGObjectList members = Group()->GroupList();
    ASSERT_EQ(members.size(), 2);
    EXPECT_EQ(members[1].GroupList().size(), 3);
}

TEST_F(GroupEditing, AGroupBesideAnOpenOneDoesNotJoinIt)
{
    Select(db, {30});
    db.GroupSelected();
    for (const std::vector<double>& members : {std::vector<double>{30}, {20, 21, 22}}) {
        ASSERT_TRUE(db.EnterGroupEdit(Group())); // the one in front
        Select(db, members);
        db.SendToBack();
    }
    db.ExitGroupEditing();
    EXPECT_EQ(LiveObjects(db.CurrentList()).size(), 3u);
}

TEST_F(GroupEditing, ADimensionStaysOneUnlessItGetsOtherParts)
{
    constexpr int kParts = 5;
    TGObject dimension(TGObjectType::grp);
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    // The list is a handle: what is appended to a copy of it below becomes part of the dimension.
    const TGObjectList parts = dimension.GroupList();
    TGObject measuring(TGObjectType::dimLine);
    measuring.SetLine(LineAt(50).Line());
    for (const TGObject& part : {measuring, LineAt(51), LineAt(52), TGObject(), TGObject()})
        TGObjectList(parts).Append(nullptr, part);
    db.UnselectAll();
    db.CurrentList().Append(&db, dimension);

    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    db.ExitGroupEdit();
    EXPECT_EQ(Group()->SpecialGroupKind(), TGGroupType::linearDim);
    // The two empty objects count as parts, so an unchanged dimension keeps all five.
    EXPECT_EQ(Group()->GroupList().size(), kParts);

    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    DrawLines(db, {53, 54});
    db.ExitGroupEdit();
    EXPECT_EQ(Group()->SpecialGroupKind(), TGGroupType::plain) << "these two are no arrows";
    // Again five, but other ones: the three real parts and the lines at 53 and 54, without the
    // empty objects.
    EXPECT_EQ(Group()->GroupList().size(), kParts);
}

TEST_F(GroupEditing, AttachedPiecesCanStillBeFilled)
{
    db.Clear();
    const auto add = [&](const TGObject& piece) { db.CurrentList().Append(&db, piece)->Select(); };
    add(LineShape({0, 0}, {100, 0}));
    add(ArcShape({100, 50}, 50, 0, 180));
    add(LineShape({100, 100}, {0, 100}));
    AttachSelected(&db, true);
    ASSERT_EQ(Group()->SpecialGroupKind(), TGGroupType::attach);

    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    db.ExitGroupEdit();
    DoSetFillColor(&db, kRedColor());
    const TGObjectList members = Group()->GroupList();
    // The three pieces and, behind them, one more member that holds the fill. Filling has to work
    // even after the group was opened and closed.
    ASSERT_EQ(members.size(), 4u);
    EXPECT_TRUE(members[0].FillPattern() && members[1].PenPattern());

    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    db.UnselectAll();
    // Without the arc, the two remaining lines no longer touch, so the group must stop being an
    // attached one.
    for (TGObject& piece : db.CurrentList())
        if (!piece.Deleted() && piece.WhatObjInSet(TGObjectType::poly, TGObjectType::arc))
            piece.VirtualDelete(&db);
    db.ExitGroupEdit();
    EXPECT_EQ(Group()->SpecialGroupKind(), TGGroupType::plain) << "two lines apart";
}

TEST_F(GroupEditing, WhatWasCopiedFromAnOpenGroupOpensNoneLater)
{
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    // Undo and redo open and close groups, so the redo of adding this copy must not pass for the
    // opening of the group it was taken from.
    const TGObject copied = FindLine(db, 21)->Copy();
    db.ExitGroupEdit();
    db.SetUndo();
    db.CurrentList().Append(&db, copied);
    db.Undo();
    db.Redo();
    EXPECT_FALSE(db.GroupEditingActive());
}

TEST_F(GroupEditing, WhatLiesOutsideStaysThereInFrontToo)
{
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    // Unlike a newly drawn line, neither 10 nor its duplicate joins the open group, although both
    // end up in front of its members.
    Select(db, {10});
    db.BringToFront();
    db.DuplicateSelection();
    db.ExitGroupEdit();
    EXPECT_THAT(Members(), ElementsAre(20, 21, 22));
}

TEST_F(GroupEditing, ASymbolOfMembersIsAMember)
{
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    Select(db, {21, 22});
    db.CreateSymbolFromSelection();
    db.ExitGroupEdit();
    EXPECT_EQ(Group()->GroupList().size(), 2u);
}

TEST_F(GroupEditing, UndoneOpeningLeavesNothingToClose)
{
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    db.Undo();
    EXPECT_THAT(Members(), ElementsAre(20, 21, 22));
    db.ExitGroupEditing();
    EXPECT_THAT(Members(), ElementsAre(20, 21, 22));
    EXPECT_THAT(Lines(), ElementsAre(10, 30));
}

TEST_F(GroupEditing, OpensOnlyGroups)
{
    EXPECT_FALSE(db.EnterGroupEdit(FindLine(db, 10)));
    EXPECT_FALSE(db.EnterGroupEdit(TGObjectSpec()));
    EXPECT_FALSE(db.GroupEditingActive());
}

TEST_F(GroupEditing, UndoAndRedoOpenAndCloseTheGroupAgain)
{
    // The order matters: a line drawn while the group is open comes after 30 in the drawing, but
    // after 22 in the closed group.
    const auto isOpen = [&](const std::vector<double>& lines) {
        return db.GroupEditingActive() && Lines() == lines;
    };
    const auto isClosed = [&](const std::vector<double>& members) {
        return !db.GroupEditingActive() && Members() == members;
    };
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    DrawLines(db, {23});
    db.ExitGroupEdit();
    ASSERT_TRUE(isClosed({20, 21, 22, 23}));

    db.Undo();
    EXPECT_TRUE(isOpen({10, 20, 21, 22, 30, 23}));
    db.Undo();
    EXPECT_TRUE(isOpen({10, 20, 21, 22, 30}));
    db.Undo();
    EXPECT_TRUE(isClosed({20, 21, 22}));
    for (int step = 0; step < 3; ++step)
        db.Redo();
    EXPECT_TRUE(isClosed({20, 21, 22, 23}));

    // Reopens the group. The new line then replaces the step that could be redone, so the group
    // closes with both 23 and 24.
    db.Undo();
    DrawLines(db, {24}); // becomes part of the open group
    db.ExitGroupEdit();
    EXPECT_TRUE(isClosed({20, 21, 22, 23, 24}));
    EXPECT_THAT(Lines(), ElementsAre(10, 30));

    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    // Opening again after an undone opening must leave a history in which the closing can still be
    // undone and redone.
    db.Undo();
    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    db.ExitGroupEdit();
    db.Undo();
    db.Redo();
    EXPECT_TRUE(isClosed({20, 21, 22, 23, 24}));

    ASSERT_TRUE(db.EnterGroupEdit(Group()));
    db.Undo();
    DrawLines(db, {40}); // doesn't become part of the group
    db.ExitGroupEditing();
    EXPECT_THAT(Lines(), ElementsAre(10, 30, 40));
}

TEST_F(GroupEditing, WhatIsMadeOfThingsOutsideStaysOutside)
{
    using T = TGObjectType;
    const auto curve = [](const TGPoint& from, const TGPoint& to) {
        return PolyShape({from, from, from, to, to, to}, T::bez);
    };
    const struct
    {
        std::vector<TGObject> outside;
        std::function<void()> change;
    } cases[] = {
        {{LineShape({0, 60}, {90, 60})},
         [&] {
             const TGPolygonRef left(std::vector<TGPoint>{{40, 60}, {40, 90}});
             const TGPolygonRef right(std::vector<TGPoint>{{50, 60}, {50, 90}});
             TrimTInt(&db, db.CurrentList().LastObject(), {}, left, right);
         }},
        {{LineShape({0, 60}, {90, 60}), LineShape({90, 60}, {90, 90})}, [&] { AttachSelected(&db, true); }},
        {{curve({0, 60}, {90, 60}), curve({90, 60}, {90, 90})}, [&] { AttachSelected(&db, true); }},
        {{LineShape({0, 60}, {90, 60}), LineShape({50, 0}, {50, 90})}, [&] { TrimAllLines(&db); }},
    };
    const TGObjectList list = db.CurrentList();
    for (const auto& [outside, change] : cases) {
        // The outside objects are added before the group is opened, as lines drawn later would
        // join it.
        db.SetUndo();
        for (const TGObject& object : outside)
            db.CurrentList().Append(&db, object);
        ASSERT_TRUE(db.EnterGroupEdit(Group()));
        db.UnselectAll();
        // Opening puts the members at the group's place, so the objects appended last are still at
        // the end of the list.
        for (unsigned long place = list.size() - outside.size(); place < list.size(); ++place)
            list[place].Select();
        const std::vector<TGObject> before = LiveObjects(list);
        db.SetUndo();
        change();
        // If the operation had done nothing, the check of the members would prove nothing.
        EXPECT_FALSE(SameShapes(LiveObjects(list), before));
        db.ExitGroupEditing();
        EXPECT_THAT(Members(), ElementsAre(20, 21, 22));
    }
}

TEST_F(GroupEditing, GroupsAreNestedOnlyAsDeepAsAFileCanHold)
{
    // The fixture's group is the first level, and each pass wraps the selected group once more: a
    // limit of 10 would give eight passes and nine levels. One further group is refused below.
    for (int depth = 1; depth < kDeepestNesting - 1; ++depth)
        db.GroupSelected();
    EXPECT_NO_THROW(Opened(Saved(db)));

    const AlertAnswers answers({"OK"});
    const TGUUID deepest = Group()->UUID();
    db.GroupSelected();
    EXPECT_EQ(answers.Texts().size(), 1);
    EXPECT_EQ(Group()->UUID(), deepest);
}
