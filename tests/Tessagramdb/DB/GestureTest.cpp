/*
 * Applies random changes, kept or discarded gestures, undos and redos to a drawing, and compares
 * the visible lines with a recorded history after each round. The fixture's document hands undo to
 * an undo manager, which calls back into the drawing, so both have to stay in step. A recorded
 * state is the list of line widths, and an index into the history moves along with the manager.
 */
#include "Tessagramdb/DB/TGGesture.h"

#include "Platform/UndoManager.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <random>

namespace {

struct Document : TGDBDocument
{
    Platform::UndoManager* UndoManager() override { return &manager; }
    // Registers the opposite operation before it acts, as its counterpart below does, so that the
    // manager can go back and forth through the same step.
    void UndoTGDBOperation(TGPtr<TGDB> db) override
    {
        manager.Register([this, db] { RedoTGDBOperation(db); });
        db->Undo();
    }
    void RedoTGDBOperation(TGPtr<TGDB> db) override
    {
        manager.Register([this, db] { UndoTGDBOperation(db); });
        db->Redo();
    }

    Platform::UndoManager manager;
};

using Lengths = std::vector<double>;

class Gesture : public testing::Test
{
protected:
    std::vector<TGObjectSpec> Live()
    {
        std::vector<TGObjectSpec> live;
        const TGObjectList list = db.CurrentList();
        for (unsigned long index = 0; index < list.size(); ++index) {
            if (!list[index].Deleted() && list[index].NotEmptyObject())
                live.emplace_back(index, list);
        }
        return live;
    }
    Lengths Seen()
    {
        Lengths lengths;
        for (const TGObject& line : Live())
            lengths.push_back(line.Bounds().Width());
        return lengths;
    }

    /// Opens a separate undo step, as commands do.
    void ChangeSomething()
    {
        const std::vector<TGObjectSpec> live = Live();
        const TGLine shape({0, 0}, {++lastLength, 1});
        // An empty drawing can only get a new line, and the modulo by live.size() below would
        // divide by zero.
        const unsigned way = live.empty() ? 0 : random() % 3;
        if (way == 0) {
            TGObject line(TGObjectType::line);
            line.SetLine(shape);
            db.SetUndo();
            db.CurrentList().Append(&db, line);
            return;
        }
        TGObjectSpec spec = live[random() % live.size()];
        if (way == 1) {
            db.SetObjectUndo(spec);
            static_cast<TGObject&>(spec).SetLine(shape);
        } else {
            db.SetUndo();
            static_cast<TGObject&>(spec).VirtualDelete(&db);
        }
    }

    Document document;
    TGDB db{&document};
    std::mt19937 random{7};
    double lastLength = 0;
};

TEST_F(Gesture, KeptItIsOneStepAndOtherwiseTheHistoryStaysAsItWas)
{
    constexpr size_t kDeepestUndo = 6;
    std::vector<Lengths> history{{}};
    size_t place = 0;
    const auto noteStep = [&] {
        // Drops the states that could have been redone: with five states and place 2, three remain
        // and the new one gets index 3.
        history.resize(++place);
        history.push_back(Seen());
    };
    for (int round = 0; round < 3000; ++round) {
        switch (random() % 8) {
        case 0:
            ChangeSomething();
            noteStep();
            break;
        case 1:
        case 2: {
            TGGesture gesture(&db);
            const size_t changes = random() % 4;
            for (size_t change = 0; change < changes; ++change) {
                // Ends with each pass, neither kept nor discarded, so its change is left to the
                // outer gesture.
                const TGGesture inner(&db);
                ChangeSomething();
            }
            const bool keeps = random() % 2;
            ASSERT_EQ(keeps ? gesture.Keep() : gesture.Discard(), changes > 0);
            if (keeps && changes > 0)
                noteStep();
            break;
        }
        case 3:
        case 4:
        case 5:
            // The difference is one more than the number of undone steps, so the drawing is at
            // most five steps behind the newest state.
            if (place > 0 && history.size() - place < kDeepestUndo) {
                document.manager.Undo();
                --place;
            }
            break;
        default:
            ASSERT_EQ(document.manager.CanRedo(), place + 1 < history.size());
            if (document.manager.CanRedo()) {
                document.manager.Redo();
                ++place;
            }
        }
        ASSERT_EQ(Seen(), history[place]) << "round " << round;
    }
}

TEST_F(Gesture, AnUndoInItsMiddleTakesItBackFirst)
{
    ChangeSomething();
    TGGesture gesture(&db);
    ChangeSomething();
    // Takes back the open gesture's change and also the step before it, which leaves nothing to
    // keep. Redo then returns that earlier step alone.
    document.manager.Undo();
    EXPECT_EQ(Seen(), Lengths{});
    EXPECT_FALSE(gesture.Keep());
    document.manager.Redo();
    EXPECT_EQ(Seen(), Lengths{1});
}

} // namespace
