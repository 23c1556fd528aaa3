#include "TessagramPro/Operations/TransformSelection.h"

#include "TessagramPro/ToolBench.h"

using TransformSelection = ToolBench;

/// Undone objects lie in the list until the next step begins.
TEST_F(TransformSelection, AChangeAfterAnUndoReachesTheSameObjects)
{
    for (const double v : {0, 10, 20, 30})
        Given(LineShape({0, v}, {5, v}))->SetSelected(v == 10 || v == 20);
    const auto widen = [](TGObject& object, size_t = 0) { object.SetLineWidth(object.PenSize() + 4); };
    const auto selected = [this] {
        std::vector<TGObjectSpec> specs;
        for (unsigned long index = 0; index < db->CurrentList().size(); ++index)
            if (const TGObjectSpec object(index, db->CurrentList()); object->Selected())
                specs.push_back(object);
        return specs;
    };
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(round == 0 ? ChangeSelection(db, SelectedUnlockedObjects, widen)
                               : ChangeObjects(db, selected(), widen));
        std::vector<double> widths;
        for (const TGObject& object : Objects())
            widths.push_back(object.PenSize());
        EXPECT_EQ(widths, std::vector<double>({1, 5, 5, 1}));
        db->Undo();
    }
    EXPECT_TRUE(CopySelection(db, SelectedUnlockedObjects, 1, widen, CopyOrder::before));
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({0, 0}, {5, 0}), LineShape({0, 10}, {5, 10}),
                                       LineShape({0, 10}, {5, 10}), LineShape({0, 20}, {5, 20}),
                                       LineShape({0, 20}, {5, 20}), LineShape({0, 30}, {5, 30})}));
}
