#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/KeyCommandOutline.h"
#include "Tessagram/Dialogs/ProgramDialogs.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/KeyCommandList.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "scenarios/Scenario.h"

#include <QAbstractButton>
#include <QAbstractTextDocumentLayout>
#include <QDialog>
#include <QDialogButtonBox>
#include <QFileDialog>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPainter>
#include <QPushButton>
#include <QRegularExpression>
#include <QScrollBar>
#include <QTemporaryDir>
#include <QTextBlock>
#include <QTextBrowser>
#include <QTreeWidget>

namespace {

struct Settings : Scenario
{
    ~Settings() override
    {
        if (opened)
            opened->close();
        TGKeyCommand::LoadDefaultKeyCommands();
    }

    void Open(qint64 command, const QString& name)
    {
        ASSERT_TRUE(PerformCommand(command));
        for (QWidget* const each : QApplication::topLevelWidgets()) {
            if (each->objectName() == name)
                opened = each;
        }
        ASSERT_TRUE(opened);
    }
    void Push(const char* outlet) { opened->findChild<QAbstractButton*>(outlet)->click(); }

    QTreeWidgetItem* RowOf(const QString& name)
    {
        return opened->findChild<QTreeWidget*>()->findItems(name, Qt::MatchRecursive).value(0);
    }
    /// Opens the dialog of this row, calls `work`, and clicks OK.
    void Edit(const QString& name, const std::function<void(QWidget&)>& work)
    {
        player->Do([&] { emit opened->findChild<QTreeWidget*>()->itemActivated(RowOf(name), 0); });
        player->Do([&] {
            QWidget& dialog = *QApplication::activeModalWidget();
            work(dialog);
            dialog.findChild<QDialogButtonBox*>()->button(QDialogButtonBox::Ok)->click();
        });
        player->Run();
    }
    static void PressIn(QWidget& dialog, Qt::Key key, const QString& text)
    {
        QKeyEvent press(QEvent::KeyPress, key, {}, text);
        QApplication::sendEvent(&dialog, &press);
    }

    QWidget* opened = nullptr;
};

} // namespace

TEST_F(Settings, HelpShowsTheGuideAndFindsWordsAndHeadings)
{
    Show(document);
    Key(Qt::Key_F1);
    for (QWidget* const each : QApplication::topLevelWidgets()) {
        if (each->objectName() == u"TGHelpWindow"_qs && each->isVisible())
            opened = each;
    }
    ASSERT_TRUE(opened);
    auto& guide = *opened->findChild<QTextBrowser*>();
    auto& headings = *opened->findChild<QListWidget*>();
    ASSERT_GT(headings.count(), 5);
    const QRect screen = opened->screen()->availableGeometry();
    EXPECT_EQ(opened->geometry().bottomRight(), screen.bottomRight());
    EXPECT_LE(opened->width(), screen.width() / 2);
    EXPECT_FALSE(headings.isVisible());

    int pictures = 0;
    QTextImageFormat walls;
    for (QTextBlock block = guide.document()->begin(); block.isValid(); block = block.next()) {
        const QTextImageFormat picture = block.begin().fragment().charFormat().toImageFormat();
        if (!picture.isValid())
            continue;
        ++pictures;
        if (picture.name() == u"room-3-walls.png"_qs)
            walls = picture;
        EXPECT_TRUE(guide.document()->resource(QTextDocument::ImageResource, picture.name()).isValid())
            << qPrintable(picture.name());
    }
    EXPECT_GT(pictures, 5);
    QImage small(310, 272, QImage::Format_Grayscale8);
    QPainter painter(&small);
    guide.document()
        ->documentLayout()
        ->handlerForObject(QTextFormat::ImageObject)
        ->drawObject(&painter, small.rect(), guide.document(), 0, walls);
    painter.end();
    for (const int line : {12, 26, 237, 250})
        EXPECT_LT(qGray(small.pixel(100, line)), 190) << "a wall lost the line at " << line;
    opened->resize(screen.size() * 0.99);
    EXPECT_TRUE(headings.isVisible());
    opened->resize(opened->width() - 50, opened->height());
    EXPECT_LE(guide.document()->size().width(), guide.viewport()->width());

    headings.setCurrentRow(headings.count() - 1);
    EXPECT_GT(guide.verticalScrollBar()->value(), 0);

    auto& find = *opened->findChild<QLineEdit*>();
    find.setText(u"symbol"_qs);
    emit find.textEdited(find.text());
    const int first = guide.textCursor().position();
    EXPECT_EQ(guide.textCursor().selectedText().toLower(), u"symbol"_qs);
    EXPECT_EQ(guide.cursorForPosition({}).block(), guide.textCursor().block()) << "with what follows";
    emit find.returnPressed();
    EXPECT_GT(guide.textCursor().position(), first);

    QStringList tools;
    for (const TGPickboardItemRef& tool : GetTGPickboard()->Tools()) {
        const int row = TGToolWindow()->toolView()->gridLocationForTool(tool).row + 1;
        tools += u"%1, palette row %2"_qs.arg(tool->ToolDisplayName()).arg(row);
    }
    const QRegularExpression named(u"[^\\n]+, palette row \\d+"_qs);
    int found = 0;
    for (const QRegularExpressionMatch& match : named.globalMatch(guide.toPlainText())) {
        EXPECT_TRUE(tools.contains(match.captured())) << qPrintable(match.captured());
        ++found;
    }
    EXPECT_GT(found, 5);
}

TEST_F(Settings, TheLineToolGetsAKeyThatIsKeptAndLosesItAgain)
{
    Open(cmdKeyboardShortcuts, u"KeyCommands"_qs);
    Edit(u"Line"_qs, [](QWidget& dialog) { PressIn(dialog, Qt::Key_L, u"l"_qs); });
    EXPECT_EQ(RowOf(u"Line"_qs)->text(1), u"L"_qs);

    TGKeyCommand::LoadKeyCmmds();
    Show(document);
    Key(Qt::Key_L);
    EXPECT_EQ(Chosen(), lineToolID);

    Open(cmdKeyboardShortcuts, u"KeyCommands"_qs);
    Edit(u"Line"_qs, [](QWidget& dialog) { dialog.findChild<QAbstractButton*>("clearButton")->click(); });
    EXPECT_FALSE(FindKeyCommandsMatchingToolID(lineToolID));
}

TEST_F(Settings, TheMarkOfTheNumberPadGoesWithItsKey)
{
    Open(cmdKeyboardShortcuts, u"KeyCommands"_qs);
    Edit(u"Line"_qs, [](QWidget& dialog) {
        PressIn(dialog, Qt::Key_Up, {});
        PressIn(dialog, Qt::Key_L, u"l"_qs);
    });
    EXPECT_EQ(RowOf(u"Line"_qs)->text(1), u"L"_qs);
}

TEST_F(Settings, EscapeCanBeAShortcutAndItsConflictIsShown)
{
    Open(cmdKeyboardShortcuts, u"KeyCommands"_qs);
    Edit(u"Undo"_qs, [](QWidget& dialog) {
        dialog.findChild<QAbstractButton*>("plusButton")->click();
        PressIn(dialog, Qt::Key_Escape, u"\x1b"_qs);
        EXPECT_FALSE(dialog.findChildren<QAbstractButton*>("warningButton").last()->isHidden());
        EXPECT_TRUE(dialog.findChildren<QAbstractButton*>("warningButton").first()->isHidden());
        EXPECT_TRUE(dialog.findChildren<QLabel*>("conflictLabel").last()->text().endsWith("comes after"));
    });
    EXPECT_EQ(RowOf(u"Undo"_qs)->text(1), u"Ctrl+Z ⚠, Esc ⚠"_qs);

    const AlertAnswers answers({"OK"});
    Push("factoryDefaults");
    EXPECT_EQ(RowOf(u"Undo"_qs)->text(1), u"Ctrl+Z"_qs);
}

TEST_F(Settings, SavedKeyCommandsHaveTheirEnding)
{
    const QTemporaryDir folder;
    Open(cmdKeyboardShortcuts, u"KeyCommands"_qs);
    for (const QString& name : {u"mine"_qs, u"mine 2.1"_qs, u"yours.keys"_qs}) {
        player->Do([this] { Push("save"); }).Do([&] {
            auto& panel = OpenDialog<QFileDialog>();
            panel.setDirectory(folder.path());
            panel.findChild<QLineEdit*>()->setText(name);
            static_cast<QDialog&>(panel).accept();
        });
        player->Run();
    }
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files),
              QStringList({"mine 2.1.keys", "mine.keys", "yours.keys"}));
}

TEST_F(Settings, KeysLeaveTheDrawingBehindThemAlone)
{
    Given({BoxShape(TGObjectType::rect, {10, 20, 110, 70})});
    db->SelectAll();
    const auto press = [this](Qt::Key key) {
        EventPlayer(*opened).KeyDown(Qt::Key_Control).KeyDown(key).KeyUp(key).KeyUp(Qt::Key_Control).Run();
    };
    const struct
    {
        qint64 command;
        QString name;
        size_t objects;
    } windows[] = {{cmdTessagramPreferences, u"Preferences"_qs, 1},
                   {cmdKeyboardShortcuts, u"KeyCommands"_qs, 1},
                   {cmdAttachOptions, u"TGAttachOptionsWindow"_qs, 2}}; // can stay open while drawing
    for (const auto& [command, name, objects] : windows) {
        SCOPED_TRACE(name.toStdString());
        Open(command, name);
        if (auto* const field = opened->findChild<QLineEdit*>())
            field->setFocus();
        press(Qt::Key_D);
        EXPECT_EQ(Objects().size(), objects);
        EXPECT_TRUE(opened->isActiveWindow());
        press(Qt::Key_W);
        EXPECT_FALSE(opened->isVisible());
        EXPECT_TRUE(window->isVisible());
    }
}

TEST_F(Settings, PreferencesAreStoredAtOnceAndReset)
{
    Open(cmdTessagramPreferences, u"Preferences"_qs);
    Push("quickClickButton");
    Push("gridBehindObjects");
    EXPECT_FALSE(TGUserDefaults::QuickClickToolFallOut());
    EXPECT_TRUE(TGUserDefaults::GridInFront());

    const AlertAnswers answers({"Cancel", "OK", "OK"});
    Push("useGlobalAttributes");
    EXPECT_FALSE(TGUserDefaults::UseGlobalSettings());
    EXPECT_FALSE(opened->findChild<QAbstractButton*>("useGlobalAttributes")->isChecked());
    const auto reset = [this](const std::vector<const char*>& without) {
        player->Do([&] { Push("resetPreferences"); }).Do([&] {
            auto& dialog = OpenDialog<TGResetTessagramDialog>();
            for (const char* const box : without)
                dialog.findChild<QAbstractButton*>(box)->click();
            dialog.okAction();
        });
        player->Run();
    };
    const TGPickboardItemRef line = TGPickboard::GetToolByToolID(lineToolID);
    const auto usual = line->PenColor();
    line->SetPenColor(kRedColor());
    reset({"mPreferences"});
    EXPECT_EQ(line->PenColor(), usual);
    EXPECT_FALSE(TGUserDefaults::QuickClickToolFallOut());
    line->SetPenColor(kRedColor());
    reset({"mCustomToolPal"});
    EXPECT_EQ(line->PenColor(), kRedColor());
    EXPECT_TRUE(TGUserDefaults::QuickClickToolFallOut());
    EXPECT_TRUE(opened->findChild<QAbstractButton*>("gridBehindObjects")->isChecked());
    line->SetPenColor(usual);
}
