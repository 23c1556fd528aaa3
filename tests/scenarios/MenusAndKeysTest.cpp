/*
 * Plays clicks and keys into the program's window and checks what its menus, commands and key
 * table make of them. A key is looked up in a table of key commands, which leads to a command
 * number. That command goes first to the text editor, then to a target around the focused widget,
 * and last to the application's handler. The probe handlers and targets write their names to one
 * shared list, which shows who ran and in what order.
 */
#include "Kitextras/Views.h"
#include "Scenario.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Dialogs/KeyCommandOutline.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagram/Pickboard/ToolPopover.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Commands/TGCommandTarget.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Layers/TGLayer.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QSpinBox>

#include <set>

namespace {

// Holds the names of those who handled a probe, in the order they ran. A test that reads it relies
// on the fixture's destructor having emptied it.
QStringList gGiven;

// Command numbers that the program doesn't use.
constexpr qint64 kProbe = 900'000;
constexpr qint64 kProbeSubmenu = 900'001;
// No test refers to this object; constructing it is what makes the probes known to PerformCommand
// and to the key table. The submenu's one item, 900'010, is created by the fill function.
const Commands kProbes{
    {kProbe, [] { gGiven << u"application"_qs; }},
    {.number = kProbeSubmenu,
     .fill = [](QMenu& menu) { AddMenuItem(menu, u"Item"_qs, kProbe + 10, [] { gGiven << u"item"_qs; }); },
     .items = {kProbe + 10, kProbe + 19}},
};

// Claims kProbe alone and answers notMine to other numbers, so performCommand can ignore which
// command it gets.
struct Target : TGCommandTarget
{
    explicit Target(const QString& name) : name(name) {}
    Answer validateUserInterfaceItem(qint64 command) override
    {
        return command == kProbe ? answer : Answer::notMine;
    }
    void performCommand(qint64) override { gGiven << name; }

    QString name;
    // Set to disabled, the target still claims the probe but refuses to run it, which differs from
    // notMine.
    Answer answer = Answer::enabled;
};

// A widget that is also a command target, so that it can be found from a focused widget inside it.
struct Pane : QWidget, Target
{
    explicit Pane(QWidget* window) : QWidget(window), Target(u"pane"_qs) {}
};

struct MenusAndKeys : Scenario
{
    // The key table outlives the test, so changed or removed keys would leak into the next one. A
    // destructor also runs after a failed ASSERT has left the test body.
    ~MenusAndKeys() override
    {
        gGiven.clear();
        TGKeyCommand::LoadDefaultKeyCommands();
    }

    // Adds the shortcut before the reference is made, so the command already has its key when it
    // enters the table.
    static void Bind(const TGKeyCommand& command, TGShortcut shortcut)
    {
        command.AddShortcut(shortcut);
        AddCommand(TGKeyCommandRef(command));
    }
    // Draws with the mouse and selects with Ctrl+A, so it needs the key table to have that key. A
    // failed ASSERT here leaves only this helper, and the calling test goes on.
    void GivenASelectedLine()
    {
        Choose(lineToolID);
        Clicks({{100, 100}, {200, 100}});
        Choose(selectionToolID);
        Keys({Qt::Key_Control, Qt::Key_A});
        ASSERT_EQ(db->CountSelected(), 1u);
    }
};

} // namespace

TEST_F(MenusAndKeys, EveryCommandThatCanRunHasOneItemThatShowsItsKey)
{
    std::set<qint64> numbers;
    for (const MenuItem& row : MenuItems()) {
        if (row.kind != MenuItem::Kind::command && row.kind != MenuItem::Kind::alternate)
            continue;
        // The insertion reports false if an earlier row already had this number, so a command
        // listed twice fails here.
        EXPECT_TRUE(numbers.insert(row.command).second) << row.title;
        const TGMenuItem* const item =
            FindMenuItemMatchingCommand(AllMenuItems(window->menuBar()), row.command);
        const Command* const command = FindCommand(row.command);
        // Fails in both directions: when an offered command has no item, and when an item exists
        // for a command that is unknown or not offered.
        EXPECT_EQ(item != nullptr, command && command->IsOfferedFor(document)) << row.title;
        // The key is shown as text behind a tab, as in "Zoom &Out\tCtrl+-". A shortcut set on the
        // action would make Qt handle the key too, past the table.
        EXPECT_TRUE(!item || item->shortcut().isEmpty()) << row.title;
    }
    EXPECT_EQ(TGMenuItemFullPathMatchingCommand(cmdRotateLeft), u"Object▸Transform▸Rotate Left"_qs);
    EXPECT_EQ(FindKeyCommandsMatchingMenuCommand(cmdSaveAs)->Name(), u"Save As…"_qs);
    EXPECT_EQ(CurrentMenuItem(cmdZoomOut)->text(), u"Zoom &Out\tCtrl+-"_qs);

    FindKeyCommandsMatchingMenuCommand(cmdSave)->SetShortcuts({{Platform::Event::Alt, kF1Character}});
    EXPECT_EQ(CurrentMenuItem(cmdSave)->text(), u"&Save\tAlt+F1"_qs);
    EXPECT_FALSE(CurrentMenuItem(cmdGroup)->isEnabled());
    GivenASelectedLine();
    EXPECT_TRUE(CurrentMenuItem(cmdGroup)->isEnabled());
}

TEST_F(MenusAndKeys, KeysComeFromTheTableAlone)
{
    GivenASelectedLine();
    Key(Qt::Key_Right);
    EXPECT_EQ(db->SelectedBounds().left, 100 + db->NudgeAmount());

    // The menu still has Duplicate, but without its table entry Ctrl+D must leave the one line
    // alone; a second object would mean that the key came from elsewhere.
    RemoveCommand(FindKeyCommandsMatchingMenuCommand(cmdDuplicate));
    Keys({Qt::Key_Control, Qt::Key_D});
    EXPECT_EQ(Objects().size(), 1u);

    // If a command is disabled, its key triggers the next command with the same key. Keyboard shortcuts take
    // precedence over the mnemonics of menus.
    Bind(TGKeyCommand(cmdRedo), {Platform::Event::Alt, u'f'});
    // Nothing was undone, so Redo is disabled and Alt+F passes on to this item.
    Bind(TGKeyCommand(kProbe + 10), {Platform::Event::Alt, u'f'});
    // A shortcut without a character must not react to Alt by itself, or "application" would also
    // be in the list.
    Bind(TGKeyCommand(kProbe), {Platform::Event::Alt, kNoCharacter});
    Keys({Qt::Key_Alt, Qt::Key_F});
    EXPECT_EQ(gGiven, QStringList{u"item"_qs});

    Keys({Qt::Key_Control, Qt::Key_1});
    EXPECT_EQ(Chosen(), zoomToolID);
    Key(Qt::Key_Return);
    EXPECT_EQ(Chosen(), selectionToolID);
}

TEST_F(MenusAndKeys, AnOwnKeyWithShiftOrAltDoesWhatItsItemDoes)
{
    const auto penOf = [](const TGToolID& tool) {
        return TGPickboard::GetToolByToolID(tool)->Attributes().PenColor();
    };
    Choose(lineToolID);
    const auto line = penOf(lineToolID), rectangle = penOf(rectangleToolID);
    // The shortcut names the plain character 4 along with Shift, not the character that Shift+4
    // would type. The colour goes to the chosen tool alone, so the rectangle tool keeps its pen.
    Bind(TGKeyCommand(cmdPenColor + 5), {Platform::Event::Ctrl | Platform::Event::Shift, u'4'});
    Keys({Qt::Key_Control, Qt::Key_Shift, Qt::Key_4});
    EXPECT_NE(penOf(lineToolID), line);
    EXPECT_EQ(penOf(rectangleToolID), rectangle);

    Given({BoxShape(TGObjectType::rect, {100, 100, 200, 200})});
    db->SelectAll();
    Bind(TGKeyCommand(cmdHatchPattern + 2), {Platform::Event::Alt, u'3'});
    Keys({Qt::Key_Alt, Qt::Key_3});
    ASSERT_EQ(Objects().size(), 1u);
    EXPECT_TRUE(Objects()[0].Hatch());
}

TEST_F(MenusAndKeys, AToolThatIsTakenAgainBeginsAnew)
{
    Bind(TGKeyCommand(rectangleToolID, u"Rectangle"_qs), {0, u'j'});
    Choose(rectangleToolID);
    // The first round takes the tool again by its own key, the second by Ctrl+T and Return. Either
    // way the drawn rectangle must be deselected and Tab must open the entry.
    for (const bool hasKey : {true, false}) {
        Drag({100, 100}, {200, 150});
        ASSERT_EQ(db->CountSelected(), 1u);
        Keys(hasKey ? std::vector{Qt::Key_J} : std::vector{Qt::Key_Control, Qt::Key_T});
        if (!hasKey)
            Key(Qt::Key_Return);
        EXPECT_EQ(Chosen(), rectangleToolID);
        EXPECT_EQ(db->CountSelected(), 0u);
        Key(Qt::Key_Tab);
        EXPECT_TRUE(window->findChild<QWidget*>(u"TGCoordinateEntryViewController"_qs));
        Key(Qt::Key_Escape);
    }
}

TEST_F(MenusAndKeys, ATapOnAltIsForTheMenusOnlyWithTheArrow)
{
    const QMenu* const fileMenu = window->menuBar()->actions().first()->menu();
    bool isOpen = false;
    for (const TGToolID& tool : {lineToolID, fwSuperArrowToolID, selectionToolID}) {
        Choose(tool);
        Key(Qt::Key_Alt);
        EXPECT_EQ(canvas->hasFocus(), tool != selectionToolID);
        Key(Qt::Key_Escape);
        // F is pressed while Alt is still down. The menu is looked at from within the queue,
        // because the Escapes that follow have closed it by the time Run returns.
        player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_F).KeyUp(Qt::Key_F).KeyUp(Qt::Key_Alt);
        player->Do([&] { isOpen = fileMenu->isVisible(); });
        player->KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape);
        player->Run();
        EXPECT_TRUE(isOpen);
    }
    Choose(lineToolID);
    Click({100, 100});
    Key(Qt::Key_Tab);
    const QWidget* const field = QApplication::focusWidget();
    EXPECT_NE(field, canvas);
    Key(Qt::Key_Alt);
    EXPECT_EQ(QApplication::focusWidget(), field);
}

TEST_F(MenusAndKeys, ReturnIsForTheDialogWhateverItPressesOnADesk)
{
    // Clicks itself on Return and, by not ignoring the event, keeps it from its parents.
    struct PressedByReturn : QCheckBox
    {
        void keyPressEvent(QKeyEvent*) override { click(); }
    };
    // Swallows the keys that a control passes on, so the dialog can't be accepted merely because
    // Return travelled up through the parents.
    struct KeepsReturn : QGroupBox
    {
        void keyPressEvent(QKeyEvent*) override {}
    };
    const std::pair<QWidget*, bool> controls[] = {
        {new PressedByReturn, true}, {new QPushButton, false}, {new QPlainTextEdit, false}};
    for (const auto& [control, accepts] : controls) {
        QDialog dialog;
        // Declared after the dialog so that it is destroyed first and leaves the dialog's
        // children; otherwise the dialog would delete an object on the stack. The frame in turn
        // deletes the control.
        KeepsReturn frame;
        frame.setParent(&dialog);
        control->setParent(&frame);
        auto* const button = new QPushButton(&dialog);
        button->setDefault(true);
        QObject::connect(button, &QPushButton::clicked, &dialog, &QDialog::accept);
        dialog.show();
        QKeyEvent key(QEvent::KeyPress, Qt::Key_Return, {});
        QCoreApplication::sendEvent(control, &key);
        EXPECT_EQ(dialog.result() == QDialog::Accepted, accepts) << control->metaObject()->className();
    }
}

TEST_F(MenusAndKeys, EveryItemThatIsOfferedAKeyGetsOneOfItsOwnThatReachesIt)
{
    // With an empty table, a key found below can only be one that this loop has set. The
    // characters count up from 一, so no two items share a key.
    gTGkeyCmmds.clear();
    char16_t character = u'一';
    const std::vector<TGKeyCommandChildItem> groups = loadCommandItems();
    for (const TGKeyCommandChildItem& menu : groups.front().children) {
        for (const TGKeyCommandChildItem& item : menu.children) {
            if (item.name.endsWith(u"> Edit…"))
                continue; // also listed under Edit Tables
            SCOPED_TRACE(item.name.toStdString());
            const qint64 number = item.meaning->MenuCommand();
            EXPECT_TRUE(FindCommand(number) || FindSubmenuOfItem(number));
            const std::vector<TGShortcut> keys{{Platform::Event::Ctrl, character++}};
            SetShortcutsOfItem(item, keys);
            // The name is needed as well as the number, since several items can share a number, as
            // the text sizes share cmdSetFontSize.
            const TGKeyCommandRef found = FindKeyCommandsMatchingMenuCommand(number, item.meaning->Name());
            EXPECT_TRUE(found && found->Shortcuts() == keys);
        }
    }
}

TEST_F(MenusAndKeys, WhatNoMenuShowsCanHaveAKey)
{
    const std::vector<TGKeyCommandChildItem> groups = loadCommandItems();
    int count = 0;
    for (const TGKeyCommandChildItem& item : groups[2].children) {
        if (item.meaning->Type() != TGCommandType::menu)
            continue;
        ++count;
        EXPECT_TRUE(FindCommand(item.meaning->MenuCommand())) << item.name.toStdString();
        if (item.name == u"Turn Grid Snap On")
            SetShortcutsOfItem(item, {{0, u'j'}});
    }
    // Without this, the test would pass if the group had no menu commands and the loop checked
    // nothing.
    EXPECT_GT(count, 0);
    db->SetGridSnap(false);
    Key(Qt::Key_J);
    // Pressed twice to tell switching on from toggling: from off, a toggle would end at off again.
    Key(Qt::Key_J);
    EXPECT_TRUE(db->GridSnap());
}

TEST_F(MenusAndKeys, KeysOpenTheFirstPointAndTheOptionsOfATool)
{
    Choose(offsetLineToolID);
    const auto popover = [] {
        for (QWidget* const each : QApplication::topLevelWidgets())
            if (dynamic_cast<ToolPopover*>(each) && each->isVisible())
                return each;
        return static_cast<QWidget*>(nullptr);
    };
    Keys({Qt::Key_Meta, Qt::Key_Tab});
    ASSERT_TRUE(popover());
    popover()->close();

    Choose(lineToolID);
    Bind(TGKeyCommand(TGCommandType::invokeToolCoordinateEntry), {0, u'j'});
    Key(Qt::Key_J);
    EXPECT_TRUE(window->findChild<QWidget*>(u"TGCoordinateEntryViewController"_qs));
}

TEST_F(MenusAndKeys, AKeyGivesTheTextSizeThatItWasSetFor)
{
    Choose(advancedTextToolID);
    loadCommandItems(); // fills the menus
    for (const QString& size : {u"24"_qs, u"13.5"_qs}) {
        Bind(TGKeyCommand(cmdSetFontSize, size), {Platform::Event::Alt, u'j'});
        // Goes through the stored form and back. No key is pressed, so the size must come from the
        // name that survived this, such as "13.5".
        const TGKeyCommand loaded{QVariantMap(TGKeyCommand(cmdSetFontSize, size))};
        EXPECT_EQ(loaded.ItemPath(), u"Format▸Text Size▸"_qs + size);
        EXPECT_TRUE(PerformMenuKeyCommand(loaded));
        EXPECT_EQ(extractCommonAttributes(*document).size, size.toDouble());
    }
}

TEST_F(MenusAndKeys, OnlyContentThatIsSeenCanBeFitted)
{
    EXPECT_FALSE(StateOfCommand(cmdReduceToFitContent).isEnabled);
    GivenASelectedLine();
    EXPECT_TRUE(PerformCommand(cmdReduceToFitContent));
    const double zoom = db->Zoom();

    const auto hidden = db->AddLayer();
    // Reaches far beyond the visible line, so the zoom would change if hidden layers counted.
    hidden->LayerList().Append(db, LineShape({0, 0}, {2000, 1500}));
    hidden->SetVisible(false);
    EXPECT_TRUE(PerformCommand(cmdReduceToFitContent));
    EXPECT_EQ(db->Zoom(), zoom);
    db->GetLayer(0)->SetVisible(false);
    EXPECT_FALSE(StateOfCommand(cmdReduceToFitContent).isEnabled);
}

TEST_F(MenusAndKeys, AFieldKeepsItsKeysAndHasTheEditMenu)
{
    GivenASelectedLine();
    auto* const field = new QLineEdit(window);
    field->show();
    field->setFocus();
    Type(u"12"_qs);
    for (const Qt::Key key : {Qt::Key_Up, Qt::Key_Delete, Qt::Key_Return})
        Key(key);
    EXPECT_EQ(field->text(), u"12"_qs);
    // On the sheet, 1 zooms in, Up nudges and Delete clears. An unchanged zoom and line show that
    // the field kept these keys.
    EXPECT_EQ(db->Zoom(), 1);
    EXPECT_EQ(db->SelectedBounds().top, 100);

    // The line is still selected, but the field has the focus and no selected text, so Clear is
    // off.
    EXPECT_FALSE(CurrentMenuItem(cmdClear)->isEnabled());
    CurrentMenuItem(cmdSelectAll)->trigger();
    CurrentMenuItem(cmdClear)->trigger();
    EXPECT_EQ(field->text(), QString());
    EXPECT_EQ(Objects().size(), 1u);

    Keys({Qt::Key_Control, Qt::Key_Equal});
    EXPECT_GT(db->Zoom(), 1);
}

TEST_F(MenusAndKeys, MenusAndNumbersThatOneTypesInHaveTheEditMenu)
{
    GivenASelectedLine();
    auto* const menu = new QComboBox(window);
    menu->setEditable(true);
    auto* const number = new QSpinBox(window);
    // Both keep the focus themselves and hold a QLineEdit inside, which the Edit menu has to find.
    for (QWidget* const widget : {static_cast<QWidget*>(menu), static_cast<QWidget*>(number)}) {
        widget->show();
        widget->setFocus();
        Type(u"12"_qs);
        CurrentMenuItem(cmdSelectAll)->trigger();
        CurrentMenuItem(cmdClear)->trigger();
        EXPECT_EQ(widget->findChild<QLineEdit*>()->text(), QString());
        EXPECT_EQ(Objects().size(), 1u);
    }
}

TEST_F(MenusAndKeys, EditorAndPaneComeBeforeTheHandler)
{
    auto* const pane = new Pane(window);
    auto* const inPane = new QWidget(pane);
    pane->show();
    inPane->setFocus();
    {
        Target editor(u"editor"_qs);
        TGCommandTarget::SetTextEditor(&editor);
        PerformCommand(kProbe);
        editor.answer = Target::Answer::disabled;
        // A disabled answer ends the search: neither the pane nor the application is asked
        // instead, so the list gains no name here.
        EXPECT_FALSE(StateOfCommand(kProbe).isEnabled);
        EXPECT_FALSE(PerformCommand(kProbe));
    }
    PerformCommand(kProbe);
    canvas->setFocus();
    PerformCommand(kProbe);
    EXPECT_EQ(gGiven, QStringList({u"editor"_qs, u"pane"_qs, u"application"_qs}));
}

TEST_F(MenusAndKeys, AnEntryOutlastsAZoomButNotAChangeOfTheDrawing)
{
    Choose(lineToolID);
    Click({100, 100});
    Key(Qt::Key_1);
    EXPECT_GT(db->Zoom(), 1);
    EXPECT_TRUE(InEntry());
    Keys({Qt::Key_Control, Qt::Key_A});
    EXPECT_FALSE(InEntry());
}

TEST_F(MenusAndKeys, ShowingAllLayersNeverHidesOne)
{
    const auto first = db->CurrentLayer();
    const auto second = db->AddLayer();
    // Expected are shown, hidden, shown, shown. The repeated command would hide a layer if it
    // toggled.
    for (const qint64 command : {cmdShowAll, cmdHideInactive, cmdShowAll, cmdShowAll}) {
        PerformCommand(command);
        EXPECT_EQ(first->Visible() && second->Visible(), command == cmdShowAll);
    }
}

TEST_F(MenusAndKeys, AnOpenMenuGetsTheLettersThatSnapOnTheSheet)
{
    window->showView({0, 0}, 3);
    const QList<QAction*> menus = window->menuBar()->actions();
    QMenu* const view = (*std::ranges::find(menus, u"&View"_qs, &QAction::text))->menu();
    // Unlike exec, popup returns at once, so the key can be played while the menu is open.
    // Starting at zoom 3 makes the return to 1 visible.
    view->popup(window->mapToGlobal(QPoint(50, 50)));
    player->KeyDown(Qt::Key_A, u"a"_qs).KeyUp(Qt::Key_A).Run();
    EXPECT_EQ(db->Zoom(), 1);
}

TEST_F(MenusAndKeys, NoTwoItemsOfAMenuShareTheirLetter)
{
    QList<const QWidget*> menus{window->menuBar()};
    for (const QMenu* const menu : window->menuBar()->findChildren<QMenu*>())
        menus << menu;
    for (const QWidget* const menu : menus) {
        // Begins empty for each menu, since a letter may recur in another menu. Items without a
        // letter share the empty key, which the check lets pass.
        QMap<QKeySequence, QString> taken;
        for (const QAction* const item : menu->actions()) {
            const QKeySequence letter = QKeySequence::mnemonic(item->text());
            EXPECT_TRUE(letter.isEmpty() || !taken.contains(letter))
                << qPrintable(item->text() + u" and "_qs + taken[letter]);
            taken[letter] = item->text();
        }
    }
}
