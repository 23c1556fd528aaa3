/*
 * Plays the move and repeat tools with typed distances and angles, in a drawing set to metres at
 * 1:100 without grid snap. Expected shapes are built from metres and compared with what each step
 * replaced or added, and at the end the steps are undone and redone.
 */
#include "scenarios/Story.h"

#include <QKeyEvent>
#include <QLineEdit>

namespace {

// Points on the sheet for one metre: 72 / 0.0254 is about 2834.6, and a hundredth of that about
// 28.35.
constexpr double kMetre = 72 / 0.0254 / 100; // at 1:100

class MovingAndRepeating : public Story
{
protected:
    MovingAndRepeating()
    {
        db->SetEffectiveUnits__(TGUnitRecord(kMetres, 2));
        db->SetEffectiveScale(100);
        db->SetGridSnap(false);
    }

    // Vertical values grow downwards, so {0, -1.25} lies about 35.4 points above the start, where
    // a move at 90 degrees ends.
    static TGObject Column(const TGPoint& metres)
    {
        TGRect box(100, 200, 120, 230);
        box.Offset(metres * kMetre);
        return BoxShape(TGObjectType::rect, box);
    }

    /// These tools have their own event loop, so the whole gesture is queued and played at once.
    void ClickAndType(const TGPoint& point, const QStringList& values)
    {
        player->Move(At(point)).Click(At(point));
        for (const QString& value : values)
            player->KeyDown(Qt::Key_Tab).KeyUp(Qt::Key_Tab).Type(value);
        player->KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
    }

    /// Sets the spacing in the options, which a button at the bottom of the window opens.
    void SetSpacing(const QString& text)
    {
        const QPointF gear = At({db->ViewRect().MidPt().h - 14, db->ViewRect().bottom - 25});
        // The dialog is modal, so its field is filled from within the queue, before the release is
        // played. The added Return confirms it.
        player->Move(gear).Press(gear).Do([&] {
            QWidget* const dialog = QApplication::activeModalWidget();
            ASSERT_TRUE(dialog);
            auto* const field = dialog->findChild<QLineEdit*>("mOffsetTextGlobal");
            field->selectAll();
            for (const QChar character : text + u'\r') {
                QKeyEvent key(QEvent::KeyPress, character == u'\r' ? Qt::Key_Return : character.unicode(), {},
                              character);
                QApplication::sendEvent(field, &key);
            }
        });
        player->Release(gear).Run();
        Show(document);
    }
};

TEST_F(MovingAndRepeating, NothingIsMovedFartherThanAFileCanKeep)
{
    Given({Column({0, 0})});
    db->SelectAll();
    Choose(linearMoveToolID);
    ClickAndType({100, 200}, {"2900000000", "0"});
    const TGRect there = Objects()[0].Bounds();
    const quint64 place = UndoPlace();
    EXPECT_GT(there.left, 0.7 * kMaxCoordinate);
    // The first move already passed 0.7 of the limit, so an equal second one would exceed it. It
    // must change nothing and add no undo step.
    ClickAndType({100, 200}, {"2900000000", "0"});
    EXPECT_EQ(Objects()[0].Bounds(), there);
    EXPECT_EQ(UndoPlace(), place);
}

TEST_F(MovingAndRepeating, AColumnIsMovedByATypedDistanceAndRepeatedEveryThreeMetres)
{
    Step(rectangleToolID, [&] { Drag({100, 200}, {120, 230}); });

    Step(linearMoveToolID, [&] { ClickAndType({100, 200}, {"1.25", "90"}); });
    EXPECT_TRUE(Replaced({Column({})}, {Column({0, -1.25})}));

    Step(linearRepeatToolID, [&] {
        SetSpacing("3");
        ClickAndType({300, 300}, {"12", "0"});
    });
    // 12 metres at a spacing of 3 make four copies, the last at the full distance.
    EXPECT_TRUE(Added({Column({3, -1.25}), Column({6, -1.25}), Column({9, -1.25}), Column({12, -1.25})}));

    UndoAndRedoEverything();
}

} // namespace
