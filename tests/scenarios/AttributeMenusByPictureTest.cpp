/*
 * Exercises the menus and buttons that offer attributes as pictures, and the images they show.
 * Most tests start from two selected boxes, fetch the grid inside a submenu, send mouse or key
 * events to it and then read the attributes of the first box. Others leave out the menus and check
 * the pixels of the images, the checked samples, or a hatch that is put together in a modal
 * dialog. The grid is looked up again after a choice, because looking it up also updates the menu
 * and its check marks.
 */
#include "Scenario.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Controls/GridView.h"
#include "Tessagram/Controls/SampleMenuItems.h"
#include "Tessagram/Controls/TGAttributeButton.h"
#include "Tessagram/Dialogs/TGCrosshatchController.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGMenuItem.h"

#include <QKeyEvent>
#include <QMenu>
#include <QTimer>

namespace {

struct AttributeMenus : Scenario
{
    void GivenBoxes()
    {
        // The second box lies inside the first, and both end up selected, so a choice in a menu
        // applies to them together.
        Given({BoxShape(TGObjectType::rect, {100, 100, 300, 300}),
               BoxShape(TGObjectType::rect, {150, 150, 200, 200})});
        db->SelectAll();
    }
    static GridView& GridOf(QMenu* menu)
    {
        // The update comes first because the grid is taken from the first action of the menu. The
        // cast to a reference throws if that widget is something else, which fails the test
        // instead of passing on a null pointer.
        menuNeedsUpdate(menu);
        return dynamic_cast<GridView&>(
            *static_cast<QWidgetAction*>(menu->actions().first())->defaultWidget());
    }
    static GridView& Grid(qint64 submenu) { return GridOf(CurrentMenuItem(submenu)->menu()); }
    static void Pick(GridView& grid, int cell)
    {
        const QPointF at = grid.getItemRect(cell).center();
        // The events go straight to the widget, so the menu needn't be open on the screen.
        for (const QEvent::Type type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            QMouseEvent event(type, at, at, Qt::LeftButton, {}, {});
            QCoreApplication::sendEvent(&grid, &event);
        }
    }
    TGAttributeRec Attributes() { return Objects()[0].Attributes(); }
};

} // namespace

TEST_F(AttributeMenus, ACellGivesItsValueAndIsCheckedAfterwards)
{
    GivenBoxes();
    for (const qint64 submenu : {cmdPenColorSubMenu, cmdFillColorSubMenu, cmdPenPatternSubMenu,
                                 cmdFillPatternSubMenu, cmdHatchSubMenu}) {
        // 3 - cell is the other one of the two cells, so each round also proves that the previous
        // check mark is gone.
        for (const int cell : {3, 0}) {
            Pick(Grid(submenu), cell);
            EXPECT_TRUE(Grid(submenu).items()[size_t(cell)]->IsChecked()) << submenu;
            EXPECT_FALSE(Grid(submenu).items()[size_t(3 - cell)]->IsChecked()) << submenu;
        }
    }
    // The last two picks were hatch cell 3 and then cell 0, which means no hatch. One Undo
    // therefore has to bring back hatch 3.
    EXPECT_FALSE(Attributes().Hatch());
    Undo();
    EXPECT_EQ(Attributes().Hatch(), GHatchTable()->at(3));
}

TEST_F(AttributeMenus, KeysReachTheCells)
{
    GivenBoxes();
    // The command carries its number as an offset from cmdPenColor, and the same number is the
    // position in the color table.
    EXPECT_TRUE(PerformMenuKeyCommand(TGKeyCommand(cmdPenColor + 4, u"Pen Color 4"_qs)));
    EXPECT_EQ(Attributes().PenColor(), GColorTable()->at(4));

    GridView& grid = Grid(cmdPenColorSubMenu);
    // The arrows just move within the grid; Return makes the choice.
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Down, Qt::Key_Right, Qt::Key_Return}) {
        QKeyEvent event(QEvent::KeyPress, key, {});
        QCoreApplication::sendEvent(&grid, &event);
    }
    EXPECT_EQ(Attributes().PenColor(), GColorTable()->at(17));
    EXPECT_EQ(grid.findChild<QWidget*>()->accessibleName(),
              "Pen Color 17, " + Attributes().PenColor()->Color().ToQColor().name());
}

TEST_F(AttributeMenus, TheClickOrDoubleClickThatOpensAListOverItsButtonChoosesNothing)
{
    std::vector<qint64> chosen;
    // The button reports each choice to this callback, so the length of chosen tells whether a
    // gesture chose something.
    TGAttributeButton button(kFillPatternAttr, [&](qint64 command) { chosen.push_back(command); });
    button.move(button.screen()->availableGeometry().center()); // the list fits neither above nor below
    button.show();
    EventPlayer hand(button);
    const QPointF at = QRectF(button.rect()).center(), beside = at + QPointF(1, 1);
    const QPointF farther = at - QPointF(0, 40);
    // The steps in Do() stand among the mouse events, and Run() comes at the very end. Each check
    // therefore sees the state right after the gesture before it.
    hand.DoubleClick(at).Do([&] { EXPECT_TRUE(chosen.empty()); });
    // exchange() empties the list while its size is checked, so the next gesture starts from zero
    // again.
    hand.Click(beside).Do([&] { EXPECT_EQ(std::exchange(chosen, {}).size(), 1u); });
    // The pointer moves by one pixel here, which still counts as a click that opens the list. In
    // the last gesture it moves 40 pixels before the release, and that does choose.
    hand.Press(at).Move(beside).Release(beside).Do([&] { EXPECT_TRUE(chosen.empty()); });
    hand.Click(beside).Do([&] { EXPECT_EQ(chosen.size(), 1u); });
    hand.Press(at).Move(farther).Release(farther).Run();
    EXPECT_EQ(chosen.size(), 2u);
}

TEST_F(AttributeMenus, SeveralObjectsAreHatchedAsOneRegion)
{
    GivenBoxes();
    Pick(Grid(kHatchRegionSubmenu), 2);
    // The region is a third object beside the two boxes, which stay without a hatch. Undo has to
    // remove it in one step.
    ASSERT_EQ(Objects().size(), 3u);
    EXPECT_EQ(std::ranges::count_if(Objects(), [](const TGObject& each) { return bool(each.Hatch()); }), 1);
    Undo();
    EXPECT_EQ(Objects().size(), 2u);
}

TEST_F(AttributeMenus, SamplesAreCheckedByWhatTheyShow)
{
    SetCheckedMenuAttributes(
        TGSharedResource<TGAttributeRec>(GetConfiguredObjectWithArrows(cmdArrow + 3).Attributes()), ~0u);
    std::vector<qint64> checked;
    // The whole range is searched, so an extra check mark fails the test just like a missing one.
    for (qint64 command = cmdRemoveDash; command <= cmdLastArrow; ++command) {
        if (SampleItemIsChecked(command))
            checked.push_back(command);
    }
    EXPECT_EQ(checked, (std::vector<qint64>{cmdRemoveDash, cmdArrowAtBoth, cmdArrow + 3}));
}

TEST_F(AttributeMenus, PicturesShowTheirAttribute)
{
    const TGRect rect(TGPoint(10, 10), TGPoint(110, 30));
    TGAttributeRec attributes = GetConfiguredObjectWithArrows(cmdArrowAtBoth).Attributes();
    attributes.SetPenColor(kRedColor());
    attributes.SetPenPattern(nullptr);
    const auto at = [&](TGAttributeType type, int x) {
        // The rectangle is 20 high, so row 10 runs through its middle.
        return CreateImageForPopupButtonInset(rect, {40, 0}, type, attributes).pixelColor(x, 10);
    };
    EXPECT_EQ(at(kPenColorAttr, 2).rgba(), kRedColor()->Color().ToQColor().rgba());
    EXPECT_EQ(at(kPenPatternAttr, 2).alpha(), 0);
    EXPECT_GT(at(kArrowsAttr, 30).alpha(), 0);
    // At 62 the arrow picture is already empty, while the dash picture still reaches there.
    EXPECT_EQ(at(kArrowsAttr, 62).alpha(), 0);
    EXPECT_GT(at(kDashAttr, 62).alpha(), 0);
}

TEST_F(AttributeMenus, InTheDarkAHatchIsShownAsItPrints)
{
    TGAttributeRec attributes;
    attributes.SetHatch((*GHatchTable())[0]);
    const auto inner = [&] {
        // Cuts a border of 2 pixels off the image of 60 by 30, so just the inside is compared.
        return CreateImageForPopupButton(TGRect(TGPoint(0, 0), TGPoint(60, 30)), kHatchAttr, attributes)
            .copy(2, 2, 56, 26);
    };
    const QImage onLight = inner();
    const QPalette usual = QApplication::palette();
    QApplication::setPalette(QPalette(Qt::black, Qt::black));
    const QImage onDark = inner();
    // The palette belongs to the whole application and would otherwise stay dark for later tests.
    QApplication::setPalette(usual);
    EXPECT_EQ(onDark, onLight);
    // Two equally dark images would also be equal, so the light one has to be bright as well.
    EXPECT_GT(onLight.pixelColor(1, 1).lightness(), 100);
}

TEST_F(AttributeMenus, ALineHatchIsBuiltInStages)
{
    const size_t before = GHatchTable()->size();
    for (const bool accepts : {false, true}) {
        TGCrosshatchController dialog(db);
        // runModal() doesn't return until the dialog is closed, so the work is scheduled
        // beforehand and runs in the event loop of the dialog.
        QTimer::singleShot(0, &dialog, [&] {
            for (const char* const name : {"addButton", "addButton", "subtractButton"})
                dialog.findChild<QAbstractButton*>(name)->click();
            Pick(GridOf(dialog.findChild<QToolButton*>("penColorButton")->menu()), 5);
            accepts ? dialog.okAction() : dialog.cancelAction();
        });
        dialog.runModal();
        // accepts counts as 0 or 1: canceling leaves the table as it was, and accepting adds one
        // hatch.
        ASSERT_EQ(GHatchTable()->size(), before + accepts);
    }
    const TGObjectList lines = GHatchTable()->back()->HatchObject().GroupList();
    ASSERT_EQ(lines.size(), 2u);
    constexpr double kMillimetre = 72 / 25.4;
    EXPECT_EQ(lines[1].Line().p1, TGPoint(kMillimetre, 0));
    EXPECT_NEAR(lines[1].Line().Length(), 5 * kMillimetre, 1e-9);
    // Vertical coordinates grow downward, so a line that rises to the right has a negative angle.
    EXPECT_NEAR(lines[1].Line().Angle(), -M_PI / 4, 1e-9) << "45° rises to the right";
    EXPECT_EQ(lines[1].PenColor(), GColorTable()->at(5));
    // The color was picked after the last line was added, and must not have reached the first one.
    EXPECT_NE(lines[0].PenColor(), lines[1].PenColor());
}
