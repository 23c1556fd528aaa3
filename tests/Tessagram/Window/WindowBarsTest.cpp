/*
 * Operates the bars around the canvas as a user would and compares what they show with the state
 * of the drawing. Controls are looked up by object name, clicked through the player in canvas
 * coordinates, or chosen from their menus. Changes made directly in the database reach the bars
 * only after the player has run, and some need a notification posted first. Later tests open
 * further windows to see which settings carry over and which come from a saved file.
 */
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Application/ScaleMenus.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Window/Bars/TGSnapIndicatorView.h"
#include "Tessagram/Window/Bars/TGToolbar.h"
#include "Tessagram/Window/CanvasSplitViewController.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "scenarios/Onlooker.h"
#include "scenarios/Scenario.h"

#include <QComboBox>
#include <QLabel>
#include <QMenu>
#include <QTemporaryDir>
#include <QToolButton>

namespace {

class WindowBars : public Scenario
{
protected:
    // Without the unit in the text, three inches read as "3". With the grid snap off, positions
    // stay where the mouse is.
    WindowBars()
    {
        TGUnitRecord inches(kInches, 1);
        inches.SetShowUnits(false);
        db->SetDefaultUnits(inches);
        db->SetGridSnap(false);
    }

    // The name must belong to a child of the window, as the result is dereferenced at once. A
    // widget of another type makes the cast throw std::bad_cast.
    template <typename Widget>
    Widget& Outlet(const char* name) const
    {
        return dynamic_cast<Widget&>(*window->findChild<QWidget*>(name));
    }
    std::string Position() const
    {
        return (Outlet<QLabel>("locationStaticField1").text() + ' ' +
                Outlet<QLineEdit>("locationField1").text() + ' ' +
                Outlet<QLabel>("locationStaticField2").text() + ' ' +
                Outlet<QLineEdit>("locationField2").text())
            .toStdString();
    }
    // The player takes canvas coordinates, so the centre of the control goes through global ones.
    // The result may lie outside the canvas, even at negative values.
    void ClickOn(const QWidget& control)
    {
        player->Click(canvas->mapFromGlobal(control.mapToGlobal(control.rect().center()))).Run();
    }
    // Finds the action by the command number in its data. The command must be on the toolbar.
    const QWidget& Button(qint64 command) const
    {
        const auto items = window->toolbar()->actions();
        return *window->toolbar()->widgetForAction(
            *std::ranges::find(items, QVariant(command), &QAction::data));
    }
    // The menu is never opened, so its aboutToShow is emitted by hand to let it prepare its items.
    // The title has to match the whole text. A failed ASSERT_NE leaves only this method, and the
    // calling test goes on.
    void Pick(const char* popup, const QString& title)
    {
        QMenu* const menu = Outlet<QToolButton>(popup).menu();
        emit menu->aboutToShow();
        const auto items = menu->actions();
        const auto item = std::ranges::find(items, title, &QAction::text);
        ASSERT_NE(item, items.end());
        (*item)->trigger();
        player->Run();
    }
};

} // namespace

TEST_F(WindowBars, ThePositionIsShownInThreeWaysFromTheZeroPoint)
{
    // In inches of 72 points, the mouse at (360, 72) is 3 and 3 from the last click, which makes a
    // length of √18, or 4.2, at 45°. From the zero point it is 4 and 4. The vertical values are
    // positive because the axis is flipped. Each click on the indicator goes on to the next way,
    // and the third returns to the first.
    db->GetRuler()->SetZeroPt({72, 360});
    db->SetVerticalAxisFlipped(true);
    db->SetLastClick({144, 288});
    for (const char* expected : {"Δx 3 Δy 3", "L 4.2 ∠ 45.00000°", "X 4 Y 4", "Δx 3 Δy 3"}) {
        // Needed in each round, as ClickOn takes the mouse away to the indicator.
        Move({360, 72});
        EXPECT_EQ(Position(), expected);
        ClickOn(Outlet<QWidget>("locationIndicatorView"));
        EXPECT_TRUE(canvas->hasFocus());
    }
    const QSize view = canvas->size();
    db->SetShowPosition(false);
    player->Run();
    EXPECT_FALSE(Outlet<QWidget>("locationIndicatorView").isVisible());
    // Hiding the position must not resize the canvas.
    EXPECT_EQ(canvas->size(), view);
}

TEST_F(WindowBars, TheLetterOfTheSnapIsLit)
{
    Given({LineShape({100, 100}, {300, 100})});
    Choose(lineToolID);
    auto& letters = Outlet<TGSnapIndicatorView>("snapIndicatorView");
    const auto cell = [&] { return letters.grab(letters.cellOf(TGSnapType::center)).toImage(); };
    const QImage unlit = cell();
    // On the line but 20 points from its centre, so the letter is lit by the key and not by the
    // mouse being there.
    Move({180, 101});
    Hold(Qt::Key_C, "c");
    EXPECT_EQ(letters.nowOn(), TGSnapType::center);
    EXPECT_NE(cell(), unlit);
    LetGo(Qt::Key_C);
    Move({400, 333});
    EXPECT_EQ(cell(), unlit);
}

TEST_F(WindowBars, LayerAndSelectionAreFollowed)
{
    Given({LineShape({0, 0}, {9, 9}), LineShape({5, 0}, {9, 9})});
    db->SelectAll();
    player->Run();
    EXPECT_EQ(Outlet<QLabel>("selectedCount").text(), " 2 ");
    db->UnselectAll();
    db->CurrentLayer()->SetName("<b>Walls");
    // The name was set on the layer itself, so the bars are told by this notification.
    db->PostStateChangeNotification("TGDBLayerStateChangedNotification");
    player->Run();
    EXPECT_EQ(Outlet<QLabel>("selectedCount").text(), " 0 ");
    EXPECT_EQ(Outlet<QLabel>("layerNameField").text(), "<b>Walls");
}

TEST_F(WindowBars, ANarrowWindowShowsTheScaleInPlaceOfTheSelection)
{
    const QFont before = QApplication::font();
    QApplication::setFont(LargeFont());
    // The window is made after the font is set, so its bars are laid out with the large letters
    // from the start.
    Show(NewDocument());
    const QWidget& scale = Outlet<QWidget>("scalePopup");
    for (const int width : {900, 1300}) {
        window->resize(width, 600);
        LetLayoutsSettle();
        // A region equal to the whole rectangle means that nothing cuts off or covers the scale.
        EXPECT_EQ(scale.visibleRegion(), scale.rect()) << width;
        EXPECT_EQ(Outlet<QWidget>("selectedCount").isVisible(), width > 1000);
    }
    // The font belongs to the whole application and would otherwise stay for the tests that
    // follow.
    QApplication::setFont(before);
}

TEST_F(WindowBars, TheScaleThatIsShownIsTheOneThatChanges)
{
    Pick("scalePopup", "1/4\" = 1'");
    // 12 inches divided by 1/4 are 48. The nudge of 0.75 inches below is 1/64 inch on paper at
    // this scale.
    EXPECT_EQ(db->DefaultDrawingScale(), 48);
    EXPECT_EQ(Outlet<QToolButton>("scalePopup").text(), "1/4\" = 1'");
    EXPECT_EQ(Outlet<QComboBox>("nudgeComboBox").currentText(), "0.75") << "as far on paper as before";
    db->SetScaleString("1 = 48"); // as read from a file
    player->Run();
    EXPECT_EQ(Outlet<QToolButton>("scalePopup").text(), "1/4\" = 1'");
    // Scales below 1 are enlargements and are written the other way round: 1 / 0.3125 is 3.2.
    for (const auto& [scale, text] : {std::pair(0.3125, "3.2 : 1"), std::pair(48.5, "1 : 48.5")}) {
        db->SetEffectiveScale(scale);
        db->PostStateChangeNotification("TGDBLayerStateChangedNotification");
        player->Run();
        EXPECT_EQ(Outlet<QToolButton>("scalePopup").text(), text);
    }
    db->SetScaleString("1 = 7200");
    db->SetEffectiveScale(7200);
    db->PostStateChangeNotification("TGDBLayerStateChangedNotification");
    player->Run();
    EXPECT_EQ(Outlet<QToolButton>("scalePopup").text(), "1 : 7200") << "a ratio, as in the menu";
    // The effective scale has been set apart from the default one. The choice changes the
    // effective scale to 12, leaves the default at 48, and is undone in one step.
    Pick("scalePopup", "1\" = 1'");
    EXPECT_EQ(db->DefaultDrawingScale(), 48);
    EXPECT_EQ(db->EffectiveScale(), 12);
    EXPECT_EQ(Outlet<QToolButton>("scalePopup").text(), "1\" = 1'");
    Undo();
    EXPECT_EQ(db->EffectiveScale(), 7200);
}

TEST_F(WindowBars, AnotherScaleSaysThatLengthsHaveChanged)
{
    // Chooses a scale and tells whether the remark about lengths is shown afterwards. The last
    // call also proves that the remark from the choice before doesn't linger.
    const auto saysAfter = [this](const char* scale) {
        Pick("scalePopup", scale);
        return ToolRemark().startsWith("Objects keep their size on paper");
    };
    EXPECT_FALSE(saysAfter("1/4\" = 1'")) << "nothing is drawn yet";
    Given({LineShape({100, 100}, {300, 100})});
    EXPECT_TRUE(saysAfter("1\" = 1'"));
    EXPECT_FALSE(saysAfter("1\" = 1'")) << "the same scale";
}

TEST_F(WindowBars, TheToolbarFollowsTheDrawingAndLeavesTheKeyboardToTheCanvas)
{
    for (const QAction* item : window->toolbar()->actions()) {
        // Items without data, which carry no command, need no icon.
        if (!item->data().isNull())
            EXPECT_FALSE(item->icon().isNull()) << qPrintable(item->text());
    }
    Given({LineShape({100, 100}, {300, 100})});
    player->Run();
    EXPECT_FALSE(Button(cmdRotateLeft).isEnabled());
    Click({150, 100});
    ClickOn(Button(cmdRotateLeft));
    // A turn about the centre, (200, 100), makes the line vertical, with both ends at 200. The
    // tolerance is for rounding in the rotation.
    EXPECT_NEAR(Objects()[0].Line().p1.h, 200, 1e-9);
    EXPECT_TRUE(canvas->hasFocus());
    EXPECT_FALSE(Button(cmdRedo).isEnabled());
    Undo();
    player->Run();
    EXPECT_TRUE(Button(cmdRedo).isEnabled());
    Press({500, 400});
    EXPECT_TRUE(Button(cmdRedo).isEnabled()) << "it doesn't blink with each click";
    Release({500, 400});

    Pick("zoomPopup", "200%");
    EXPECT_EQ(db->Zoom(), 2);
    // 75.5% is rounded up to a whole number.
    window->showView({0, 0}, 0.755);
    EXPECT_EQ(Outlet<QToolButton>("zoomPopup").text(), "76%");
}

TEST_F(WindowBars, ANudgeIsTypedOrChosenAgainAndNonsenseIsRefused)
{
    auto& nudge = Outlet<QComboBox>("nudgeComboBox");
    // Replaces the whole text and ends with the given key: Return takes the value, Escape drops
    // it.
    const auto type = [&](const QString& text, Qt::Key end) {
        ClickOn(nudge);
        nudge.lineEdit()->selectAll();
        Type(text);
        Key(end);
    };
    type("2", Qt::Key_Return);
    type("1/4", Qt::Key_Return);
    // A quarter of an inch is 18 points. The value typed last is at the top of the list.
    EXPECT_EQ(db->NudgeAmount(), 18);
    EXPECT_EQ(nudge.itemText(0), "1/4");
    EXPECT_TRUE(canvas->hasFocus());
    type("3", Qt::Key_Escape);
    type("-1", Qt::Key_Return);
    EXPECT_EQ(db->NudgeAmount(), 18);

    const int listed = nudge.count();
    // A value already in the list is chosen where it stands and not added again, so 2 stays in the
    // second row, under 1/4.
    type("2", Qt::Key_Return);
    EXPECT_EQ(db->NudgeAmount(), 144);
    EXPECT_EQ(nudge.count(), listed);
    ClickOn(nudge);
    // From row 1, counted from 0, the keys go to rows 2, 1 and 0, where Return takes 1/4.
    for (const Qt::Key arrow : {Qt::Key_Down, Qt::Key_Up, Qt::Key_Up, Qt::Key_Return})
        Key(arrow);
    EXPECT_EQ(db->NudgeAmount(), 18) << "the arrow keys went through the list";

    // A nudge that was typed is kept when the scale changes, unlike the one in
    // TheScaleThatIsShownIsTheOneThatChanges, which follows the scale.
    type("1/4", Qt::Key_Return);
    Pick("scalePopup", "1\" = 1'");
    EXPECT_EQ(db->NudgeString(), "1/4") << "what was typed stays";

    ClickOn(nudge);
    nudge.lineEdit()->selectAll();
    QKeyEvent padDecimal(QEvent::KeyPress, Qt::Key_Comma, Qt::KeypadModifier, u","_qs);
    QApplication::sendEvent(&nudge, &padDecimal);
    EXPECT_EQ(nudge.currentText(), ".") << "the decimal key of the number pad types the locale's separator";
}

TEST_F(WindowBars, NewWindowsShowTheBarsThatWereChosenInTheLastOne)
{
    // The first round switches the bars off and the second switches them on again, each time in
    // the window that Show opened last. The Tool Settings are the exception: they are on in every
    // new window, even though each round has just switched them off in the one before.
    const qint64 bars[] = {cmdToggleToolbar, kToggleTextBar, cmdToggleToolSettings};
    for (const bool isShown : {false, true}) {
        for (const qint64 bar : bars)
            PerformCommand(bar, document);
        Show(NewDocument());
        for (const qint64 bar : bars) // without the Tool Settings, no remark would be seen
            EXPECT_EQ(StateOfCommand(bar, document).isOn, isShown || bar == cmdToggleToolSettings);
    }
}

TEST_F(WindowBars, AButtonIsReadByItsOwnName)
{
    EXPECT_EQ(Outlet<QToolButton>("Italic").accessibleName(), "Italic");
}

TEST_F(WindowBars, TheNudgeIsReportedToScreenReadersOnlyWhenItChanges)
{
    // Lets pending updates finish before counting starts.
    player->Run();
    int reports = 0;
    QObject::connect(&Outlet<QComboBox>("nudgeComboBox"), &QComboBox::currentTextChanged, [&] { ++reports; });
    Given({LineShape({100, 100}, {300, 100})});
    db->SelectAll();
    player->Run();
    // Proves that the bars were updated after the selection, so that zero reports mean something.
    EXPECT_TRUE(Button(cmdRotateLeft).isEnabled());
    EXPECT_EQ(reports, 0);
}

TEST(ScaleTexts, GiveExactScales)
{
    // The scale is the right side divided by the left: 5:1 gives 0.2, and 1 1/2 inches to a foot
    // gives 12 / 1.5 = 8. A left side without a unit counts as inches before feet and as
    // centimetres before metres. A zero on the left counts as 1, while a negative scale or plain
    // words give 1. The values are compared exactly, without a tolerance.
    const std::pair<const char*, double> cases[] = {
        {"1 : 50", 50},       {"5:1", 0.2},        {"1 1/2\" = 1'", 8}, {"¼\" = 1'", 48},
        {"3/32\" = 1'", 128}, {"1 cm = 1 m", 100}, {"0 : 20", 20},      {"1 : -4", 1},
        {"fifty", 1},         {"1/4 = 1'", 48},    {"1 = 1 m", 100},
    };
    for (const auto& [text, scale] : cases)
        EXPECT_EQ(scaleMenuStringToScale(QString::fromUtf8(text)), scale) << text;
}

TEST_F(WindowBars, NewWindowsAreAsTheLastOneWasLeft)
{
    const QSplitter& body = *window->canvasSplitViewController();
    const QPointF divider = canvas->mapFromGlobal(body.handle(1)->mapToGlobal(QPoint(1, 100)));
    // Dragging the divider 30 to the left changes the width of the last pane, which the new window
    // has to take over.
    player->Move(divider).Press(divider).Move(divider - QPointF(30, 0)).Release(divider - QPointF(30, 0));
    player->Run();
    const int width = body.sizes().back();
    window->showMaximized();
    Show(NewDocument());
    EXPECT_TRUE(window->isMaximized());
    EXPECT_EQ(window->canvasSplitViewController()->sizes().back(), width);
    // New windows follow the last one, so it isn't left maximized.
    window->showNormal();
}

TEST_F(WindowBars, WindowSidebarAndViewAreAsTheyWereSaved)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("plan.tx10");
    for (const bool withSidebar : {true, false}) {
        window->canvasSplitViewController()->setSidebarVisible(withSidebar);
        window->setGeometry(10, 30, 780, 520);
        player->Run();
        window->showView({1e6, 1e6}, 1.5); // at the limits, where any change of size would move the view
        const TGRect view = canvas->VisibleRect();
        document->setFile(path, TessagramTranslator());
        db->NoteChange(); // otherwise, there would be nothing to save
        ASSERT_TRUE(SaveDocument(*document));
        // Another window is opened and maximized so that the geometry checked below can only come
        // from the file, not from the window used last.
        Show(NewDocument());
        window->showMaximized(); // as new windows are from now on
        // The player is given up before the windows close. Show at the end of the round provides
        // one for the next.
        player.reset();
        CloseAll();

        TGDocument* const again = OpenDocument(path);
        QCoreApplication::processEvents();
        EXPECT_EQ(again->Window()->geometry(), QRect(10, 30, 780, 520));
        EXPECT_EQ(again->DrawingCanvas()->VisibleRect(), view);
        // Restoring the window and the view must not count as a change to the document.
        EXPECT_FALSE(again->isEdited());
        Show(again);
    }
}
