/*
 * Checks that changing and copying the selected objects works together with undo and redo. Both
 * tests select some of a few short lines, told apart by their heights, run an operation and
 * compare the list before and after `Undo`. The selection is part of what is undone, so a later
 * operation depends on it being restored correctly.
 */
#include "TessagramPro/Operations/TransformSelection.h"

#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Operations/ChangeSelected.h"

using TransformSelection = ToolBench;

/// Undone objects stay in the list until the next undo step begins.
TEST_F(TransformSelection, AChangeAfterAnUndoReachesTheSameObjects)
{
    for (const double v : {0, 10, 20, 30})
        Given(LineShape({0, v}, {5, v}))->SetSelected(v == 10 || v == 20);
    // The second parameter has a default, so the same function serves as a change of one object
    // and as the change for a numbered copy.
    const auto widen = [](TGObject& object, size_t = 0) { object.SetLineWidth(object.PenSize() + 4); };
    // Builds specs from places in the list itself. It is called only in the second round, so it
    // reads the list as the undo left it.
    const auto selected = [this] {
        std::vector<TGObjectSpec> specs;
        for (unsigned long index = 0; index < db->CurrentList().size(); ++index)
            if (const TGObjectSpec object(index, db->CurrentList()); object->Selected())
                specs.push_back(object);
        return specs;
    };
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(round == 0 ? ChangeSelected(db, SelectedUnlockedObjects, widen)
                               : ChangeObjects(db, selected(), widen));
        std::vector<double> widths;
        for (const TGObject& object : Objects())
            widths.push_back(object.PenSize());
        // The two selected lines go from 1 to 5 in both rounds. A second round that built on the
        // undone result would give 9.
        EXPECT_EQ(widths, std::vector<double>({1, 5, 5, 1}));
        db->Undo();
    }
    EXPECT_TRUE(CopySelection(db, SelectedUnlockedObjects, 1, widen, CopyOrder::before));
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({0, 0}, {5, 0}), LineShape({0, 10}, {5, 10}),
                                       LineShape({0, 10}, {5, 10}), LineShape({0, 20}, {5, 20}),
                                       LineShape({0, 20}, {5, 20}), LineShape({0, 30}, {5, 30})}));
}

TEST_F(TransformSelection, CopiesAreSelectedAndAfterAnUndoTheOriginalsAgain)
{
    for (const CopyOrder order : {CopyOrder::before, CopyOrder::behind}) {
        db->Clear();
        for (const double v : {0, 10, 20})
            Given(LineShape({0, v}, {5, v}))->SetSelected(v == 10);
        const auto selected = [this] {
            std::vector<double> heights;
            for (const TGObject& object : Objects())
                if (object.Selected())
                    heights.push_back(object.Line().p1.v);
            return heights;
        };
        // Copies are numbered from 1: the line at height 10 yields copies at 110 and 210, and a
        // count from 0 would leave one at 10.
        const auto lower = [this](TGObject& object, size_t number) {
            object.Offset(db, {0, 100.0 * double(number)});
        };
        EXPECT_TRUE(CopySelection(db, SelectedUnlockedObjects, 2, lower, order));
        for (int round = 0; round < 2; ++round) {
            // The original is no longer selected here. The second round makes the same check on
            // the copies that `Redo` brought back.
            EXPECT_EQ(selected(), (std::vector<double>{110, 210}));
            db->Undo();
            EXPECT_EQ(selected(), std::vector<double>{10});
            EXPECT_EQ(Objects().size(), 3);
            db->Redo();
        }
    }
}
