/*
 * Checks that a drawing's object list, the specs that point into it and the iterators that walk it
 * stay right while undo steps, deletions and edits rearrange the stored objects. Each test starts
 * with lines at heights 10, 20 and 30, changes them through the list or the database, and reads
 * the result back. Undo steps put copies into the same list, so positions shift, and several
 * expected values follow from that shift. The two tests with seeded random edits compare fast
 * walks with plain loops over the whole list.
 */
#include "Tessagramdb/Lines.h"

#include "Tessagramdb/DB/TGGroupEditing.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"

#include <QScopedValueRollback>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <random>

using testing::ElementsAre;

namespace {

double Height(const TGObjectSpec& spec)
{
    return spec->Line().p1.v;
}

class ObjectList : public testing::Test
{
protected:
    ObjectList()
    {
        for (const double height : {10, 20, 30})
            list.Append(&db, LineAt(height));
    }

    // The list is initialised from db, so db must be declared first. Both then see the same
    // objects: a line added through list turns up in Heights(db).
    TGDB db;
    TGObjectList list = db.CurrentList();
};

} // namespace

TEST_F(ObjectList, StoresStampedCopies)
{
    db.SetUndo();
    TGObject line = LineAt(40);
    line.SetLocked(true);
    line.SetDeleted(true);
    // The stored copy keeps the UUID but drops the lock, the deleted mark and the valid bounds.
    // Its delete number ends up one below its create number, which goes with Deleted() being
    // false.
    const TGObject* stored = list.Insert(&db, 1, line);
    EXPECT_EQ(stored, &list[1]);
    EXPECT_EQ(stored->UUID(), line.UUID());
    EXPECT_FALSE(stored->Locked() || stored->Deleted() || stored->BoundsValid());
    EXPECT_EQ(stored->CreateNum(), db.UndoRec().current);
    EXPECT_EQ(stored->DeleteNum(), db.UndoRec().current - 1);
}

TEST_F(ObjectList, SpecsFollowStepsButNotTheCallersOwnChanges)
{
    const TGObjectSpec second(1, list);
    const TGObjectSpec third(2, list);
    // The undo copy shifts third from index 2 to 3, where it still finds 30. The spec second goes
    // on naming the object that is edited next, not the copy, so it reads 25.
    db.SetObjectUndo(second);
    second->SetLine(LineAt(25).Line());
    EXPECT_EQ(Height(second), 25);
    EXPECT_EQ(Height(third), 30);
    EXPECT_EQ(third.Index(), 3);

    db.Undo();
    db.SetUndo(); // removes the copy permanently
    EXPECT_FALSE(second.Valid());
    EXPECT_EQ(Height(third), 30);

    // A direct Insert does not shift specs. The list is now 5, 10, 20, 30, and third, back at
    // index 2 after the undo, reads 20.
    list.Insert(&db, 0, LineAt(5));
    EXPECT_EQ(Height(third), 20);
}

TEST_F(ObjectList, ASpecFilledByAssignmentFollowsTheStepsThatComeAfter)
{
    // This step leaves an undo copy in the list, so 20 is at index 2 and 30 at index 3. The two
    // specs are then filled in opposite orders, and reused also leaves another list; either way
    // later steps must shift them.
    db.SetObjectUndo(TGObjectSpec(0, list));
    TGObjectSpec fresh, reused(0, TGObjectList(&db, LineAt(0)));
    fresh.Index() = 2;
    fresh.List() = list;
    reused.List() = list;
    reused.Index() = 3;

    db.SetObjectUndo(FindLine(db, 10));
    db.SetObjectUndo(fresh);
    fresh->SetLine(LineAt(25).Line());
    EXPECT_THAT(Heights(db), ElementsAre(10, 25, 30));
    EXPECT_EQ(Height(reused), 30);
}

TEST_F(ObjectList, CountsTellLiveObjectsFromDeletedOnes)
{
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(&db, list);
    db.SetUndo();
    list.Append(&db, group)->VirtualDelete(&db);
    list[0].VirtualDelete(&db);
    EXPECT_EQ(db.CountWindow(), 2);
    EXPECT_EQ(db.CountDeleted(), 5) << "a line, and a group with its three";
}

TEST_F(ObjectList, WalksMeetNeitherUndoCopiesNorWhatTheyReplace)
{
    for (const bool forward : {true, false}) {
        std::vector<double> met;
        // Both rounds share one list. Forward meets 10, 20 and 30 but not the lines it appends;
        // backward starts at the end and also meets the three lines at height 0 left by the first
        // round, 6 in all.
        TGListIterator objects(list, false, &TGObject::VisibleObjectTest);
        while (forward ? objects.Next() : objects.Prev()) {
            met.push_back(Height(objects.Spec()));
            SetUndoOne(&db, objects.Spec());
            list.Append(&db, LineAt(0));
        }
        EXPECT_EQ(met.size(), forward ? 3 : 6);
        EXPECT_EQ(met.front(), forward ? 10 : 0);
    }
}

TEST_F(ObjectList, WrongIndexesDoNoHarm)
{
    list[7].SetLocked(true);
    EXPECT_FALSE(list[7].Locked());
    list.Delete(7);
    list.SwapPointers(0, 7);
    // An index past the end appends, so 40 comes last.
    list.Insert(&db, 7, LineAt(40));
    EXPECT_THAT(Heights(db), ElementsAre(10, 20, 30, 40));
    TGObjectList none(nullptr);
    EXPECT_EQ(none.Append(&db, LineAt(1)), nullptr);
    EXPECT_EQ(none.size(), 0);
    EXPECT_FALSE(TGObjectSpec(0, none).Valid());
}

TEST_F(ObjectList, AListThatADrawingTakesOverBeginsWithoutHistory)
{
    TGDB other;
    DrawLines(other, {1, 2, 3, 4});
    db.GetLayer(0)->SetLayerList(other.CurrentList().Copy());
    // Starting a step after the takeover must not drop any of the four lines.
    db.SetUndo();
    EXPECT_THAT(Heights(db), ElementsAre(1, 2, 3, 4));
}

/// The fast search in the columns must only skip objects that the exact test rejects.
TEST_F(ObjectList, BoxSearchesFindWhatAFullSearchFinds)
{
    std::mt19937 random(7);
    const auto number = [&random] { return double(random() % 1000); };
    for (int k = 0; k < 3000; ++k) {
        TGObject line(TGObjectType::line);
        const TGPoint start(number(), number());
        line.SetLine({start, start + TGPoint(number() / 50, number() / 50)});
        line.SetLineWidth(1 + random() % 5);
        list.Append(&db, line);
    }
    for (int k = 0; k < 50; ++k) {
        // Some objects have up-to-date extents, while others have been moved since.
        for (int n = 0; n < 30; ++n) {
            TGObject& object = list[random() % list.size()];
            n % 3 ? void(object.Extents()) : object.Offset(&db, TGPoint(number() / 10, 0));
        }
        const TGPoint corner(number(), number());
        const TGRect rect(corner, corner + TGPoint(60, 60));
        std::vector<const TGObject*> all, searched;
        // This search has to run before the full one, whose test calls Extents() on every object
        // and would bring the moved ones up to date.
        for (TGListIterator objects = TGListIterator(list, false).Within(rect); objects.Next();)
            if (NaiveSectTRect(objects.Object()->Extents(), rect))
                searched.push_back(objects.Object());
        for (TGListIterator objects(list, false); objects.Next();)
            if (NaiveSectTRect(objects.Object()->Extents(), rect))
                all.push_back(objects.Object());
        EXPECT_EQ(all, searched);
    }
}

/// After any change, iterators must skip only what their test rejects.
TEST_F(ObjectList, WalksMeetTheSameObjectsAsAFullLoop)
{
    const QScopedValueRollback shortHistory(MostUndoWeight(), 1000.0);
    std::mt19937 random(5);
    // Yields 0 for an empty list instead of dividing by zero, so the changes below may also use an
    // index past the end. Their Resize takes away at most 50 places and never more than there are:
    // a size of 30 becomes 0 to 69.
    const auto any = [&] { return random() % std::max(list.size(), 1UL); };
    const std::function<void()> changes[] = {
        [&] { DrawLines(db, std::vector<double>(100, double(any()))); },
        [&] { list.Insert(&db, any(), LineAt(0)); },
        [&] { db.SetObjectUndo(TGObjectSpec(any(), list)); },
        [&] { db.SetSelectUndo(); },
        [&] { list[any()].VirtualDelete(&db); },
        [&] { list[any()].SetHidden(random() % 2); },
        [&] { list[any()] = TGObject(list[any()]); },
        [&] { list.SwapPointers(any(), any()); },
        [&] { list.Delete(any()); },
        [&] { list.Resize(list.size() + random() % 70 - std::min(list.size(), 50UL)); },
        [&] { list.InsertCopies(&db, {any()}, {&list[any()]}); },
        [&] {
            db.GetLayer(0)->SetLayerList(list.Copy());
            // The layer now holds the copy, so the handle must be fetched again or later steps
            // would edit the former list.
            list = db.CurrentList();
        },
        [&] { db.SelectAll(); },
        [&] { db.ResetAllUndos(); },
        [&] { db.Undo(); },
        [&] { db.Undo(); },
        [&] { db.Redo(); },
    };
    using Objects = std::vector<const TGObject*>;
    const auto loop = [this](TGObjectTest test) {
        Objects found;
        for (const TGObject& object : list)
            if ((object.*test)())
                found.push_back(&object);
        return found;
    };
    // Records each object before changing it, and turns a backward walk round so that it compares
    // directly with the loop's order.
    const auto walk = [](TGListIterator objects, bool forward, auto change) {
        Objects met;
        while (forward ? objects.Next() : objects.Prev()) {
            met.push_back(objects.Object());
            change(objects.Spec());
        }
        if (!forward)
            std::ranges::reverse(met);
        return met;
    };
    const auto changeNothing = [](const TGObjectSpec&) {};
    const auto changeSome = [&](const TGObjectSpec& object) {
        switch (random() % 50) {
        case 0:
            return SetUndoOne(&db, object);
        case 1:
            return object->VirtualDelete(&db);
        case 2:
            list.Append(&db, LineAt(0));
        }
    };
    for (int step = 0; step < 300; ++step) {
        changes[random() % std::size(changes)]();
        for (const bool forward : {true, false}) {
            SCOPED_TRACE(testing::Message() << (forward ? "forward" : "backward") << " after step " << step);
            for (const TGObjectTest test :
                 {&TGObject::AllObjectTest, &TGObject::VisibleObjectTest, &TGObject::HasEndPointsTest,
                  &TGObject::VisibleUnlockedObjectTest, &TGObject::SelectedObjectTest})
                ASSERT_EQ(walk({list, false, test}, forward, changeNothing), loop(test));
            // Taken before the walk, since changeSome may delete objects already met or append new
            // ones, which the walk must not meet.
            const Objects visible = loop(&TGObject::VisibleObjectTest);
            ASSERT_EQ(walk({list, false, &TGObject::VisibleObjectTest}, forward, changeSome), visible);
        }
        Objects live;
        for (const unsigned long place : TGObjectSequence::LivePlaces(list.Sequence()))
            live.push_back(&list[place]);
        Objects all = loop(&TGObject::AllObjectTest);
        std::erase_if(all, [](const TGObject* object) { return object->Deleted(); });
        ASSERT_EQ(live, all);
    }
}
