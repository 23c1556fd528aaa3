/*
 * Fills menus from the tables of a drawing and checks their titles, their check marks and the
 * commands they send. The fixture owns the drawing, one menu and the list of chosen commands, and
 * the update functions are called repeatedly on that same menu, so the tests also show what
 * happens to items from an earlier call. The last two tests go further, to held keys in an open
 * menu and to finding items in a main window.
 */
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"

#include "Harness/EventPlayer.h"
#include "Platform/MainWindow.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>

using testing::ElementsAre;

namespace {

// Leaves out hidden items, so an index into this list equals one into menu.actions() only while no
// item before it is hidden. A separator counts as visible and gives an empty title.
std::vector<std::string> VisibleTitles(const QWidget& menu)
{
    std::vector<std::string> titles;
    for (const QAction* item : menu.actions()) {
        if (item->isVisible())
            titles.push_back(FindMenuItemPath(item).toStdString());
    }
    return titles;
}

class AttributeMenus : public testing::Test
{
protected:
    // The menu functions look at the active drawing, so it has to be set before they are called.
    // The destructor's body runs before the members are destroyed, so the drawing is no longer
    // active when db goes away.
    AttributeMenus() { SetActiveDrawingWindow(&db); }
    ~AttributeMenus() override { SetActiveDrawingWindow(nullptr); }

    TGDB db;
    QMenu menu;
    std::vector<qint64> chosen;
    // Records each command in the order of the clicks, so a test can check several triggers, even
    // from different menus, at once.
    TGMenuChoice choose = [this](qint64 command) { chosen.push_back(command); };
};

} // namespace

TEST_F(AttributeMenus, ArrowsAndDashesFollowTheTables)
{
    db.ArrowTable()->resize(1);
    UpdateArrowMenu(&menu, choose);
    EXPECT_THAT(VisibleTitles(menu), ElementsAre("Remove Arrows", "Arrow at Start", "Arrow at End",
                                                 "Arrow at Both", "", "Arrow 0"));
    // Index 2 is "Arrow at End" and sends 2302. Index 5 is "Arrow 0", as the separator takes index
    // 4, and sends 2400.
    menu.actions()[2]->trigger();
    menu.actions()[5]->trigger();
    db.DashTable()->resize(2);
    UpdateDashMenu(&menu, choose);
    EXPECT_THAT(VisibleTitles(menu), ElementsAre("Solid Line", "Dash 0", "Dash 1"));
    // The dash items have replaced the arrow items in the same menu, so index 2 is now "Dash 1"
    // and sends 2101.
    menu.actions()[2]->trigger();
    EXPECT_THAT(chosen, ElementsAre(2302, 2400, 2101));
    EXPECT_EQ(GetSpecialMenuItemText(5001, 12), "Pen Color 12");
}

TEST_F(AttributeMenus, LineWeightsKeepTheirItems)
{
    // Replaces the whole pen table and updates the same menu again, so a second call shows whether
    // items are reused and surplus ones disappear.
    const auto setPens = [this](std::initializer_list<double> sizes) {
        db.PenTable()->clear();
        for (const double size : sizes)
            db.PenTable()->push_back(TGSharedResource<TGPenRecord>(TGPenRecord(size)));
        UpdateLineWeightMenu(&menu, choose);
    };
    const auto isChecked = [this](int index) { return menu.actions()[index]->isChecked(); };
    // An item that is not a line weight must not remain visible after the update.
    menu.addAction("something else");
    // No attributes have been set here, so the check mark goes by the default width of 1. The pen
    // of 1.0005 gets it, which shows that the widths need not be exactly equal.
    setPens({0.5, 1.0005, 2, 3});
    const QAction* const first = menu.actions()[0];
    EXPECT_THAT(VisibleTitles(menu), ElementsAre("0.5 pt", "1.0005 pt", "2 pt", "3 pt"));
    EXPECT_TRUE(!isChecked(0) && isChecked(1) && !isChecked(2));

    TGAttributeRec attributes;
    attributes.SetPenSize(4);
    SetCheckedMenuAttributes(TGSharedResource<TGAttributeRec>(attributes), ~0u);
    setPens({4, 5});
    // Clears the attributes again so that they do not reach other tests. The check mark was set by
    // the update before, so it can still be tested below.
    SetCheckedMenuAttributes(nullptr, 0);
    EXPECT_THAT(VisibleTitles(menu), ElementsAre("4 pt", "5 pt"));
    // The same action object must serve again with its new title, although the table has changed
    // completely.
    EXPECT_EQ(menu.actions()[0], first);
    EXPECT_TRUE(isChecked(0));
    menu.actions()[1]->trigger();
    EXPECT_THAT(chosen, ElementsAre(1901));
}

TEST_F(AttributeMenus, HeldKeysTurnStylesIntoEditAndDelete)
{
    db.AttrStylesTable()->clear();
    for (const char* name : {"Walls & doors", "Axes"}) {
        TGAttributeStyle style;
        style.SetName(name);
        db.AttrStylesTable()->push_back(TGSharedResource<TGAttributeStyle>(style));
    }
    std::string done;
    // Makes a callback that appends its name and index to done. The final text "edit1" thus proves
    // that one callback ran, once, and that neither select nor delete did.
    const auto note = [&done](const char* what) {
        return [&done, what](unsigned long index) { done += what + std::to_string(index); };
    };
    UpdateAttributeStylesMenu(&menu, {[] {}, note("select"), note("edit"), note("delete")});

    menu.popup({0, 0});
    EXPECT_EQ(VisibleTitles(menu)[3], "Walls & doors");
    // The menu has to be open by now, as the position is needed for the pointer and later to look
    // up the item there.
    const QPointF place = menu.actionGeometry(menu.actions()[6]).center();
    EventPlayer player(menu);
    // What is passed to Do runs at this point of the sequence, while Control is still held, so it
    // sees the title that belongs to that key.
    player.Move(place).KeyDown(Qt::Key_Control).Do([&] {
        EXPECT_EQ(VisibleTitles(menu)[3], "Delete \"Walls & doors\".");
    });
    player.KeyUp(Qt::Key_Control).KeyDown(Qt::Key_Meta).Do([&] {
        EXPECT_EQ(VisibleTitles(menu)[3], "Edit \"Walls & doors\".");
        // Looks the item up by position while Meta is held, so the one triggered is the one that
        // the user would see there.
        menu.actionAt(place.toPoint())->trigger();
    });
    player.KeyUp(Qt::Key_Meta).Run();
    EXPECT_EQ(done, "edit1");
}

TEST_F(AttributeMenus, MainMenuItemsAreFoundByNumber)
{
    QMainWindow window;
    Platform::MainWindow::Register(window);
    window.show();
    QMenu* const edit = window.menuBar()->addMenu("&Edit");
    QMenu* const transform = edit->addMenu("Transform");
    TGMenuItem rotate("Rotate", 77), square, bevel;
    square.SetCommandName("cmdEndCapsSquare");
    bevel.SetCommandName("cmdLineJoinBevel");
    bevel.SetCommandName("no such command");
    transform->addActions({&rotate, &square, &bevel});
    // The path has the titles of the menus above the item, without the ampersand that marks the
    // shortcut in "&Edit". An unknown number gives an empty path.
    EXPECT_EQ(TGMenuItemFullPathMatchingCommand(77), "Edit▸Transform▸Rotate");
    EXPECT_EQ(TGMenuItemFullPathMatchingCommand(78), "");
    // This item was never given a title, so its path ends with the submenu.
    EXPECT_EQ(TGMenuItemFullPath(&square), "Edit▸Transform");

    // The line is selected before it is added to the active drawing, so its square caps decide
    // which item the update checks.
    TGObject line(TGObjectType::line);
    line.SetEndCaps(TGLineCap::square);
    line.Select();
    db.SetUndo();
    db.CurrentList().Append(&db, line);
    UpdateLineJoinsAndCapsMenu();
    EXPECT_TRUE(square.isChecked());
    EXPECT_FALSE(bevel.isChecked());
}
