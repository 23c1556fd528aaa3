/*
 * Plays key presses, clicks and menu commands into the running program and checks the open
 * documents, the alerts and the bytes on disk. The tests share one started program, so windows,
 * settings and environment variables outlive a test unless it or the fixture puts them back. The
 * fixture gives each test a folder of its own and follows one document, which New and Open replace
 * without closing the one before. Dialogs and alerts keep the triggering call from returning, so
 * answers are prepared before it: steps for dialogs are queued, and button texts for alerts lie
 * ready in AlertAnswers.
 */
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"

#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Harness/EventPlayer.h"
#include "Harness/Pictures.h"
#include "Harness/SavedDrawing.h"
#include "Kitextras/Files.h"
#include "Kitextras/Views.h"
#include "Platform/Clock.h"
#include "Platform/Defaults.h"
#include "Platform/MainWindow.h"
#include "Platform/ReplaceFile.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/RecentFiles.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gmock/gmock.h>

#include <QApplication>
#include <QDialogButtonBox>
#include <QDir>
#include <QFile>
#include <QFileDialog>
#include <QLineEdit>
#include <QMenuBar>
#include <QPointer>
#include <QPushButton>
#include <QSettings>
#include <QTemporaryDir>
#include <QThread>
#include <QTreeView>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

using testing::HasSubstr;

/// A folder on a share that doesn't answer, and whether the program has waited for it.
static constexpr char kShare[] = "/share";
// Nothing sets it back to false, so a check covers the whole run up to that point.
static bool gHasWaited = false;

/// Replaces the system's function. Also root can't write files that are read-only.
extern "C" int access(const char* path, int mode) noexcept
{
    struct stat file = {};
    // For root the system allows writing whatever the mode says, so the owner's write bit decides
    // here. A file with mode 0400 gives EACCES, just as it would for an ordinary user.
    if (mode == W_OK && stat(path, &file) == 0 && !(file.st_mode & S_IWUSR)) {
        errno = EACCES;
        return -1;
    }
    // Other paths get the system's real answer. It has to come from faccessat, since calling
    // access would end up in this function again.
    if (!std::string_view(path).starts_with(kShare))
        return faccessat(AT_FDCWD, path, mode, 0);
    // Only waiting in the main thread counts, because that is what freezes the windows. A worker
    // thread may ask about the share without failing the test.
    gHasWaited |= QThread::currentThread() == qApp->thread();
    QThread::sleep(2);
    return -1;
}

namespace {

// Follows one document at a time. A test that opens several has to keep its own pointers to the
// others and close or delete them, since TearDown knows only the last.
class Documents : public testing::Test
{
protected:
    /// The first drawing stays open behind the others, so that the program doesn't quit.
    static void SetUpTestSuite() { StartTessagram(); }

    /// Makes another folder the temporary one, so that the drawings don't count as temporary.
    void SetUp() override
    {
        // The test's folder exists already, as it is a member and is made before SetUp runs. The
        // new temporary folder therefore lies inside it, and files directly in the test's folder
        // are outside the temporary one.
        QDir(folder.path()).mkdir("temporary");
        qputenv("TMPDIR", Path("temporary").toUtf8());
    }

    void TearDown() override
    {
        // The next test makes its folder before its SetUp runs. With the variable still set, it
        // would try to do so inside this test's folder, which is deleted with the fixture.
        qunsetenv("TMPDIR");
        if (document)
            document->deleteLater();
        // No event loop runs between two tests, so the deletion is carried out here and the next
        // test doesn't find this document's window.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    void New() { document = NewDocument(); }
    // The pointer is null when nothing was opened or when the document is not a drawing, so tests
    // that depend on success check it first.
    void Open(const QString& path) { document = dynamic_cast<TGDrawingDocument*>(OpenDocument(path)); }
    // Needs a document; after one has been closed, call New or Open first.
    TGDB& Drawing() { return *document->DB(); }

    void DrawLine()
    {
        TGObject line(TGObjectType::line);
        line.SetLine({{40, 60}, {240, 160}});
        // The undo step is set before the list changes, so that one undo takes away exactly this
        // line.
        Drawing().SetUndo();
        Drawing().CurrentList().Append(&Drawing(), line);
    }
    // Hidden objects don't count, and neither do those on hidden layers; the test of hidden
    // imports relies on both.
    unsigned long Objects() { return Drawing().NumberOfObjects(&TGObject::VisibleObjectTest, AllLayers); }

    /// Presses the keys in the drawing's window, and calls `inDialog` when they have opened a dialog.
    void Press(QKeyCombination keys, std::function<void()> inDialog = {})
    {
        // Modifiers are pressed as keys of their own, as on a real keyboard. For Ctrl+Alt+S,
        // Control and Alt go down before S and are released at the end.
        std::vector<int> held;
        for (const auto& [modifier, key] : {std::pair{Qt::ControlModifier, Qt::Key_Control},
                                            {Qt::ShiftModifier, Qt::Key_Shift},
                                            {Qt::AltModifier, Qt::Key_Alt}}) {
            if (keys.keyboardModifiers() & modifier)
                held.push_back(key);
        }
        EventPlayer player(*document->drawingWindowController());
        for (const int key : held)
            player.KeyDown(key);
        player.KeyDown(keys.key());
        // Has to be queued before Run: a modal dialog can be answered only by a step that is
        // played while it is open.
        if (inDialog)
            player.Do(inDialog);
        player.Run();

        // The drawing's window may have been closed.
        EventPlayer end(*Platform::MainWindow::Current());
        for (const int key : held)
            end.KeyUp(key);
        end.Run();
    }
    void Press(Qt::Key key) { Press(QKeyCombination(key)); }

    static std::function<void()> ChooseFile(const QString& path)
    {
        // The path is copied, because callers pass temporary strings and the function runs only
        // later, when the dialog is open.
        return [path] {
            auto* const panel = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            ASSERT_TRUE(panel);
            panel->selectFile(path); // otherwise, the drawing's own file stays selected
            panel->findChild<QLineEdit*>()->setText(path);
            // QFileDialog makes accept protected while QDialog has it public. The call is virtual,
            // so the file dialog's own checks of the name still run.
            static_cast<QDialog*>(panel)->accept();
        };
    }

    /// Saves, and calls `inDialog` whenever a file dialog is open, even after alerts.
    bool SaveElsewhere(const std::function<void()>& inDialog)
    {
        // Stays empty as long as SaveDocument has not returned, which tells waitForDialog whether
        // to look again.
        std::optional<bool> isSaved;
        EventPlayer player(*document->Window());
        // Queues itself again until the saving has ended. With an alert first, it finds no file
        // dialog and tries again; then it calls inDialog, and once more for each time the dialog
        // comes back. It is captured by reference, so it must live until Run returns.
        const std::function<void()> waitForDialog = [&] {
            if (qobject_cast<QFileDialog*>(QApplication::activeModalWidget()))
                inDialog();
            if (!isSaved)
                player.Do(waitForDialog); // an alert is still open, or the dialog comes back
        };
        player.Do([&] { isSaved = SaveDocument(*document); }).Do(waitForDialog).Run();
        return *isSaved;
    }

    /// The menu item in the state in which an open menu shows it.
    QAction* MenuItem(qint64 command)
    {
        QMenuBar* const bar = document->drawingWindowController()->menuBar();
        const QList<QMenu*> menus = AllMenus(bar);
        for (QMenu* menu : QList<QPointer<QMenu>>(menus.begin(), menus.end())) // updating one deletes others
            menuNeedsUpdate(menu);
        // The items are collected only after the update, since those found earlier may belong to
        // menus that it deleted.
        return FindMenuItemMatchingCommand(AllMenuItems(bar), command);
    }

    QString Path(const QString& name) const { return folder.filePath(name); }

    // Made anew for each test and deleted with all its content afterwards.
    QTemporaryDir folder;
    // Becomes null by itself when the document is deleted, which is how the tests see that a
    // window has really closed.
    QPointer<TGDrawingDocument> document;
};

} // namespace

/// The first test, since only the first file dialog of a program looks for such a folder.
TEST_F(Documents, NothingWaitsForAShareThatDoesNotAnswer)
{
    const QString file = QString(kShare) + "/house.tx10";
    NoteRecentFile(file);
    // The entry must be listed although nobody can tell whether the file exists; looking for it in
    // the main thread would set gHasWaited.
    EXPECT_EQ(RecentFiles(), QStringList(file));
    ClearRecentFiles();

    // Qt's file dialog reads this setting to find the folder it begins in, so the share is offered
    // to it there as well as through the drawing's own file.
    QSettings(QSettings::UserScope, "QtProject")
        .setValue("FileDialog/lastVisited", QUrl::fromLocalFile(kShare));
    New();
    document->setFile(file, document->DB()->Translator());
    Press(Qt::CTRL | Qt::ALT | Qt::Key_S, [] {
        EXPECT_EQ(OpenDialog<QFileDialog>().directory(), QDir::home());
        OpenDialog().reject();
    });
    EXPECT_FALSE(gHasWaited);
}

TEST_F(Documents, FileDialogsBeginInTheFolderOfTheLastDrawingOrDialog)
{
    // Uses a new drawing each time, because one without a file has no folder of its own and Ctrl+S
    // has to ask. That drawing stays in `document` for the next step.
    const auto expectFolder = [this](const QString& path) {
        New();
        Press(Qt::CTRL | Qt::Key_S, [&] {
            EXPECT_EQ(OpenDialog<QFileDialog>().directory(), path);
            OpenDialog().reject();
        });
    };
    for (const char* name : {"plans", "photos"})
        QDir(folder.path()).mkdir(name);
    New();
    DrawLine();
    for (const char* name : {"plans/house.tx10", "temporary/mailed.tx10"})
        ASSERT_TRUE(Platform::ReplaceFile(Path(name), Saved(Drawing())));
    Open(Path("plans/house.tx10"));
    Open(Path("temporary/mailed.tx10"));
    // The mailed drawing was opened last, but it lies in the temporary folder, so the folder of
    // the one before it is expected.
    expectFolder(Path("plans"));
    const QString stationery = StationeryFolder() + "/house.tx10";
    // The first pass saves into photos, which becomes the folder to begin in. The second saves
    // among the stationery, which must not change that, so both passes expect photos.
    for (const QString& file : {Path("photos/house.tx10"), stationery}) {
        Press(Qt::CTRL | Qt::Key_S, ChooseFile(file));
        expectFolder(Path("photos"));
    }
    // This folder is not the test's own, so the file would otherwise be left for later tests.
    EXPECT_TRUE(QFile::remove(stationery));
}

TEST_F(Documents, AnAttachmentIsSavedInTheHomeFolder)
{
    New();
    DrawLine();
    const QString path = Path("temporary/mailed.tx10");
    ASSERT_TRUE(Platform::ReplaceFile(path, Saved(Drawing())));
    // Makes the replaced access function refuse writing, so that the drawing has to be saved
    // somewhere else even when root runs the test.
    QFile::setPermissions(path, QFile::ReadOwner);
    Open(path);
    DrawLine();
    const AlertAnswers answers({"OK"});
    // The dialog must leave the temporary folder but keep the name. Rejecting it makes the saving
    // return false.
    EXPECT_FALSE(SaveElsewhere([] {
        EXPECT_EQ(OpenDialog<QFileDialog>().directory(), QDir::home());
        EXPECT_EQ(OpenDialog().findChild<QLineEdit*>()->text(), "mailed.tx10");
        OpenDialog().reject();
    }));
}

/// Qt saves the sidebar for all programs.
TEST_F(Documents, FileDialogsShowTheUsersFoldersAndLeaveNoTraceOfThem)
{
    QFile folders(qEnvironmentVariable("XDG_CONFIG_HOME") + "/user-dirs.dirs");
    ASSERT_TRUE(folders.open(QFile::WriteOnly));
    // Qt takes the user's folders from this file. Documents is pointed into the test's folder,
    // where it can't be mistaken for an entry that the sidebar has anyway.
    folders.write("XDG_DOCUMENTS_DIR=\"" + Path("temporary").toUtf8() + "/\"\n");
    folders.write("XDG_DOWNLOAD_DIR=\"$HOME/\"\n");
    folders.close();
    const QUrl documents = QUrl::fromLocalFile(Path("temporary"));
    QList<QUrl> before;
    New();
    // The second pass would show an entry left over from the first, as the count would then be 2
    // instead of 1.
    for (int i = 0; i < 2; ++i) {
        Press(Qt::CTRL | Qt::Key_S, [&] {
            EXPECT_EQ(OpenDialog<QFileDialog>().sidebarUrls().count(documents), 1);
            OpenDialog().reject();
        });
        // A fresh dialog shows the sidebar as Qt has stored it for all programs, so only the
        // computer and the home folder may be in it.
        EXPECT_EQ(QFileDialog().sidebarUrls(),
                  (QList<QUrl>{QUrl("file:"), QUrl::fromLocalFile(QDir::homePath())}));
    }
    // The configuration folder outlives the test, and later dialogs would go on showing these
    // folders.
    folders.remove();
}

TEST_F(Documents, AfterAClickIntoAFolderTheNameIsTyped)
{
    // Together with the temporary folder and house.tx10 this makes the three entries that the loop
    // below waits for. Folders come first, so plans ends up in row 0.
    QDir(folder.path()).mkdir("plans");
    New();
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path("house.tx10")));
    enum { byDoubleClick, byButton, byKey };
    for (const auto way : {byDoubleClick, byButton, byKey}) {
        Press(Qt::CTRL | Qt::ALT | Qt::Key_S, [&] {
            auto& panel = OpenDialog<QFileDialog>();
            auto& list = Find<QTreeView>(panel, "treeView");
            QModelIndex plans;
            // Another thread reads the folder. Until it has found all three entries, another one may be first.
            while (list.model()->rowCount(list.rootIndex()) < 3 || plans.data().toString() != "plans") {
                QCoreApplication::processEvents();
                plans = list.model()->index(0, 0, list.rootIndex());
            }
            const QPoint place = list.visualRect(plans).center();
            if (way == byDoubleClick) {
                EventPlayer(*list.viewport()).DoubleClick(place).Run();
            } else if (way == byButton) {
                EventPlayer(*list.viewport()).Click(place).Run();
                // With a folder selected in the list, the Save button enters it instead of saving.
                QPushButton& open =
                    *Find<QDialogButtonBox>(panel, "buttonBox").button(QDialogButtonBox::Save);
                EventPlayer(open).Click(open.rect().center()).Run();
            } else {
                list.setFocus();
                list.setCurrentIndex(plans);
                EventPlayer(list).KeyDown(Qt::Key_Return).KeyUp(Qt::Key_Return).Run();
            }
            EXPECT_EQ(panel.directory(), Path("plans"));
            EventPlayer(panel).Type("Table").Run();
            // After a click, what is typed must arrive in the name field. After Return, the user
            // is moving through the list by keyboard, so the letters must not go there.
            EXPECT_EQ(Find<QLineEdit>(panel, "fileNameEdit").text() == "Table", way != byKey);
            // Nothing was saved, so the drawing keeps its file and the next way starts in the same
            // folder again.
            panel.reject();
        });
    }
}

TEST_F(Documents, ADrawingIsChangedUndoneSavedAndOpenedAgain)
{
    New();
    QWidget* const window = document->Window();
    EXPECT_FALSE(document->isEdited());
    DrawLine();
    EXPECT_TRUE(document->isEdited());
    Press(Qt::CTRL | Qt::Key_Z);
    EXPECT_EQ(Objects(), 0u);
    // Undoing back to the saved state must clear the mark, not just take the line away.
    EXPECT_FALSE(document->isEdited());
    EXPECT_FALSE(window->isWindowModified());
    Press(Qt::CTRL | Qt::SHIFT | Qt::Key_Z);
    EXPECT_EQ(Objects(), 1u);
    EXPECT_TRUE(window->isWindowModified());

    const QImage before = Picture(Drawing());
    // Typed without an extension; the saved file must get the one of the standard format.
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path("house")));
    EXPECT_FALSE(document->isEdited());
    EXPECT_EQ(document->DisplayName(), "house.tx10");
    // The file now gets two lines. Undoing leaves one in the drawing, so drawing and file differ
    // although the last command was an undo.
    DrawLine();
    Press(Qt::CTRL | Qt::Key_S); // doesn't ask for a file name again
    Press(Qt::CTRL | Qt::Key_Z);
    EXPECT_EQ(Objects(), 1u);
    EXPECT_TRUE(document->isEdited()) << "the file has what was undone";
    // Everything is selected when the file is saved, so the check after reopening shows that the
    // selection does not come back.
    Press(Qt::CTRL | Qt::Key_A);
    Press(Qt::CTRL | Qt::Key_S);
    Press(Qt::CTRL | Qt::Key_W);
    EXPECT_FALSE(document);

    Open(Path("house.tx10"));
    ASSERT_TRUE(document);
    EXPECT_FALSE(document->isEdited());
    EXPECT_EQ(Drawing().CountSelected(), 0u) << "the arrow keys would move it";
    EXPECT_TRUE(SamePicture(Picture(Drawing()), before, "reopened"));
    // A file that is already open gives its existing document, not a second one.
    EXPECT_EQ(OpenDocument(Path("house.tx10")), document);
}

TEST_F(Documents, AnotherFormatIsChosenByTheNameOrTheFilter)
{
    New();
    DrawLine();
    Press(Qt::CTRL | Qt::ALT | Qt::Key_S, ChooseFile(Path("old.tx9")));
    QFile file(Path("old.tx9"));
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    // The length is given because the text contains a zero byte, at which a plain C string would
    // end.
    EXPECT_EQ(file.read(6), QByteArray("Tg%4\0\x45", 6));
}

TEST_F(Documents, AChangedDrawingAsksBeforeItCloses)
{
    New();
    DrawLine();
    // The order matters: Cancel has to leave the drawing open so that the second case can close
    // the same one.
    const struct
    {
        const char* answer;
        bool stays;
    } cases[] = {{"Cancel", true}, {"Don’t Save", false}};
    for (const auto& [answer, stays] : cases) {
        const AlertAnswers answers({answer});
        Press(Qt::CTRL | Qt::Key_W);
        EXPECT_EQ(!document.isNull(), stays);
        // Ends the test when there was no alert, since front needs at least one text.
        ASSERT_EQ(answers.Texts().size(), 1);
        EXPECT_TRUE(answers.Texts().front().startsWith("Do you want to save the changes in “Untitled"));
    }

    New();
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path("kept.tx10")));
    // Changes the drawing without touching the undo history, so a comparison of undo steps alone
    // would close it without asking and lose the name.
    Drawing().SetDrawingSizeName("a setting has no undo step");
    const AlertAnswers answers({"Save"});
    Press(Qt::CTRL | Qt::Key_W);
    EXPECT_FALSE(document);
    Open(Path("kept.tx10"));
    EXPECT_EQ(Drawing().DrawingSizeName(), "a setting has no undo step");
}

TEST_F(Documents, QuittingAsksForAllBeforeAnythingCloses)
{
    New();
    DrawLine();
    const QPointer<TGDrawingDocument> first = document;
    New();
    DrawLine();
    // The first answer is for closing one window, the other two are for quitting. One drawing has
    // then already been given up when the second question is cancelled, and even so both must stay
    // open and edited.
    const AlertAnswers answers({"Cancel", "Don’t Save", "Cancel"});
    // Has to be set up before close is called, because that call returns only when the question
    // has been answered.
    QTimer::singleShot(0, [&first] { // while the first question is open
        EXPECT_EQ(QApplication::activeModalWidget()->parentWidget(), first->Window());
    });
    first->Window()->close();
    Press(Qt::CTRL | Qt::Key_Q);
    ASSERT_TRUE(document && first);
    EXPECT_TRUE(document->isEdited() && first->isEdited());
    // TearDown doesn't know this one, and deleting it directly asks no question.
    delete first;
}

TEST_F(Documents, ADrawingThatCannotBeSavedSaysWhyAndIsSavedElsewhere)
{
    New();
    QDir(folder.path()).mkdir("disk");
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path("disk/house.tx10")));
    DrawLine();
    // The drawing's folder disappears as if its disk had been removed, so the dialog can't begin
    // there and falls back to the home folder.
    QDir(Path("disk")).removeRecursively();
    // Each of the two attempts to save uses up two answers. After the first, exactly two texts are
    // therefore expected.
    const AlertAnswers answers({"Save There", "OK", "Save There", "OK"});
    EXPECT_FALSE(SaveElsewhere([] {
        auto* const panel = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
        EXPECT_EQ(panel->directory(), QDir::home());
        EXPECT_EQ(panel->findChild<QLineEdit*>()->text(), "house.tx10");
        panel->reject();
    }));
    ASSERT_EQ(answers.Texts().size(), 2);
    EXPECT_EQ(answers.Texts().back(), "“house.tx10” cannot be saved.\nNo such file or directory");
    EXPECT_TRUE(document->isEdited());
    EXPECT_TRUE(SaveElsewhere(ChooseFile(Path("house.tx10"))));
    EXPECT_EQ(document->filePath(), Path("house.tx10"));
}

TEST_F(Documents, TheFileDialogComesBackInTheSameFolderForEachNameThatCannotBeUsed)
{
    New();
    DrawLine();
    ASSERT_TRUE(Platform::ReplaceFile(Path("Room 1.50.tx10"), "theirs"));
    ASSERT_TRUE(QFile::link("loop.tx10", Path("loop.tx10")));
    // Each name meets another obstacle: a slash that leads into a missing folder, a file that
    // exists already, a link that points to itself, and a leading dot that would hide the file.
    // The answers follow the same order, with Return for the question about replacing.
    QStringList names{"Room 1/50", "Room 1.50", "loop", ".250 shim"};
    const AlertAnswers answers({"OK", "Return", "OK", "OK"});
    EXPECT_FALSE(SaveElsewhere([&] {
        // Tries the four names one after the other. When the dialog comes back a fifth time, it
        // must still show the test's folder, and only then is it cancelled.
        if (!names.isEmpty())
            return ChooseFile(Path(names.takeFirst()))();
        EXPECT_EQ(OpenDialog<QFileDialog>().directory(), folder.path());
        OpenDialog().reject();
    }));
    EXPECT_THAT(answers.Texts().value(0).toStdString(), HasSubstr("There is no folder “Room 1”."));
    EXPECT_THAT(answers.Texts().value(3).toStdString(), HasSubstr("would be hidden"));
    // Shows that .50 was taken as part of the name, and that declining to replace left the other
    // file alone.
    EXPECT_EQ(Platform::ContentOf(Path("Room 1.50.tx10")), "theirs");
}

TEST_F(Documents, ATypedNameIsThatOfOneFile)
{
    const struct
    {
        // Straight quotes turn into double primes, a tab into a space, and a line break at the end
        // is dropped. Then the extension is added.
        const char *typed, *saved;
    } cases[] = {{"Bracket 5\"", "Bracket 5″.tx10"},
                 {"\"South\" 30\" x 40\"", "″South″ 30″ x 40″.tx10"},
                 {"A-101\tGround floor\r\n", "A-101 Ground floor.tx10"}};
    New();
    for (const auto& [typed, saved] : cases) {
        // After the first case the drawing has a file, and Ctrl+S would save there without asking
        // for a name.
        Press(Qt::CTRL | Qt::ALT | Qt::Key_S, ChooseFile(Path(typed)));
        EXPECT_EQ(document->filePath(), Path(saved));
    }
}

TEST_F(Documents, PlaceListsPicturesAndSaysHowToAddThem)
{
    New();
    ASSERT_TRUE(QImage(9, 9, QImage::Format_RGB32).save(Path("IMG_1.JPG")));
    const AlertAnswers answers({"OK"});
    EventPlayer(*document->Window())
        .Do([] { PerformCommand(cmdPlace); })
        .Do([this] {
            // The list has the extension in lower case while the chosen file has it in capitals.
            // It must be accepted all the same and lead to the alert, not to a complaint about its
            // kind.
            const QStringList listed = OpenDialog<QFileDialog>().nameFilters().filter("All Importable");
            EXPECT_THAT(listed.join("").toStdString(), HasSubstr("*.jpg"));
            ChooseFile(Path("IMG_1.JPG"))();
        })
        .Run();
    EXPECT_THAT(answers.Texts().value(0).toStdString(), HasSubstr("copy the file and paste it"));
}

TEST_F(Documents, AfterAFolderThatCannotBeWrittenTheFileDialogShowsThatOfTheDrawing)
{
    New();
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path("house.tx10")));
    DrawLine();
    QFile::remove(Path("house.tx10"));
    bool isFirst = true;
    const AlertAnswers answers({"Save As…", "OK"});
    EXPECT_FALSE(SaveElsewhere([&] {
        // True only for the first call. Files can't be created under /proc/sys even by root, so
        // the dialog has to come back: in the drawing's folder, but with the name just typed.
        if (std::exchange(isFirst, false))
            return ChooseFile("/proc/sys/plan.tx10")();
        EXPECT_EQ(OpenDialog<QFileDialog>().directory(), folder.path());
        EXPECT_EQ(OpenDialog().findChild<QLineEdit*>()->text(), "plan.tx10");
        OpenDialog().reject();
    }));
}

TEST_F(Documents, ADiskThatRefusesTheNameIsNamedAsTheReason)
{
    // Fails in the way a disk does that refuses a character such as the colon. The return type is
    // written out, because a body that only throws would otherwise return void.
    const TGFileTranslator::Format format{.name = "On a stick", .write = [](TGPtr<TGDB>) -> QByteArray {
                                              throw std::runtime_error(qt_error_string(EINVAL).toStdString());
                                          }};
    New();
    DrawLine();
    document->setFile(Path("Room 1:50.tx10"), std::make_shared<TGFileTranslator>(format));
    const AlertAnswers answers({"OK"});
    EXPECT_FALSE(SaveElsewhere([] { OpenDialog().reject(); }));
    EXPECT_THAT(answers.Texts().join("").toStdString(), HasSubstr("This disk does not accept the name"));
}

TEST_F(Documents, WhatAnotherProgramSavesMeanwhileIsReplacedOnlyWhenTheUserSaysSo)
{
    static QString path;
    // Assigned apart from the declaration, since a static variable is initialised only once while
    // the folder is new for each run. Being static, it can be used in the lambda without a
    // capture.
    path = Path("shared.tx10");
    // Writes to the same file while the drawing is being converted, so the other program's change
    // falls between the first look at the file and its replacement.
    const TGFileTranslator::Format slow{.name = "Slow", .write = [](TGPtr<TGDB>) {
                                            EXPECT_TRUE(Platform::ReplaceFile(path, "theirs"));
                                            return QByteArray("ours");
                                        }};
    const auto content = [](const QString& name) {
        QFile file(name);
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    };
    New();
    DrawLine();
    document->setFile(path, std::make_shared<TGFileTranslator>(slow));
    {
        const AlertAnswers answers({"Cancel"});
        Press(Qt::CTRL | Qt::Key_S);
        EXPECT_THAT(answers.Texts().join("\n").toStdString(), HasSubstr("has been changed elsewhere"));
    }
    EXPECT_EQ(content(path), "theirs");
    EXPECT_TRUE(document->isEdited());
    {
        const AlertAnswers answers({"Replace", "Replace"}); // the earlier change, and the one during saving
        Press(Qt::CTRL | Qt::Key_S);
    }
    EXPECT_EQ(content(path), "ours");
    EXPECT_FALSE(document->isEdited());
    DrawLine();
    {
        // Saving starts with the shared file and is turned to another one by the alert, so the
        // other program's content survives there.
        const AlertAnswers answers({"Save As…"});
        EXPECT_TRUE(SaveElsewhere(ChooseFile(Path("own.tx10"))));
    }
    EXPECT_EQ(content(path), "theirs");
    EXPECT_EQ(document->filePath(), Path("own.tx10"));
    // Hidden files are listed too, so that a temporary file left behind by one of the attempts
    // would show up.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden),
              (QStringList{"own.tx10", "shared.tx10"}));
}

TEST_F(Documents, AFileThatIsOnlyDatedAnewHasNotChanged)
{
    const QString path = Path("synchronised.tx10");
    QDateTime date = QDateTime::currentDateTime();
    // Each call dates the file another 9 seconds later, so the date always differs and only the
    // content can decide. The flush comes first, since writing afterwards would set the date to
    // the present again.
    const auto changedAfter = [&](const std::function<void(QFile&)>& change) {
        QFile file(path);
        EXPECT_TRUE(file.open(QFile::ReadWrite));
        change(file);
        file.flush();
        date = date.addSecs(9);
        EXPECT_TRUE(file.setFileTime(date, QFile::FileModificationTime));
        return document->isFileChanged();
    };
    // Replaces the last byte, which leaves the size the same; only a look at the content can
    // notice it.
    const auto putAtEnd = [](char last) {
        return [last](QFile& file) {
            file.seek(file.size() - 1);
            file.putChar(last);
        };
    };
    New();
    DrawLine();
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(path));
    const char last = Platform::ContentOf(path)->back();
    // What is known about the file comes from saving it in the first pass and from opening it in
    // the second, and both must lead to the same answers.
    for (const char* how : {"saved", "opened"}) {
        SCOPED_TRACE(how);
        EXPECT_FALSE(changedAfter([](QFile&) {}));
        EXPECT_TRUE(changedAfter(putAtEnd(char(last + 1))));
        // Putting the old byte back makes the file count as unchanged again, and leaves it whole
        // for the reopening below.
        EXPECT_FALSE(changedAfter(putAtEnd(last)));
        Press(Qt::CTRL | Qt::Key_W);
        Open(path);
        ASSERT_TRUE(document);
    }
}

TEST_F(Documents, AFileThatIsDatedAnewWhileItIsSavedHasNotChanged)
{
    static QString path;
    path = Path("synchronised.tx10");
    const TGFileTranslator::Format slow{.name = "Slow", .write = [](TGPtr<TGDB>) {
                                            QFile file(path);
                                            EXPECT_TRUE(file.open(QFile::ReadWrite));
                                            // Only the date moves while the drawing is converted;
                                            // the content stays as it was, so no question is due.
                                            file.setFileTime(QDateTime::currentDateTime().addSecs(9),
                                                             QFile::FileModificationTime);
                                            return QByteArray("new");
                                        }};
    ASSERT_TRUE(Platform::ReplaceFile(path, "old"));
    Platform::FileState state = Platform::FileState::Of(path);
    // Without the hash of what was read, a new date could not be told from new content.
    state.content = qHash(QByteArray("old"));
    New();
    DrawLine();
    document->setFile(path, std::make_shared<TGFileTranslator>(slow), state);
    // No answer is prepared, as no alert is expected.
    const AlertAnswers answers;
    EXPECT_TRUE(SaveDocument(*document));
    EXPECT_EQ(Platform::ContentOf(path), "new");
}

TEST_F(Documents, DamagedFilesAreRefusedOrOpenedInPartWithAMessage)
{
    New();
    // Makes the file long enough that cutting 2000 bytes from its end still leaves objects to
    // read.
    for (int i = 0; i < 200; ++i)
        DrawLine();
    const QByteArray whole = Saved(Drawing());
    // The cut files differ in how much is left: 200 bytes are too few to open, while a missing end
    // still gives a drawing. The lengths of the last two are written out because of their zero
    // bytes.
    const struct
    {
        const char* name;
        QByteArray content;
        bool opens;
        const char* message;
    } cases[] = {
        {"empty.tx10", "", false, "cannot be opened"},
        {"text.txt", "no drawing", false, "cannot read files of this kind"},
        {"begin.tx10", whole.left(200), false, "cannot be opened"},
        {"most.tx10", whole.left(whole.size() - 2000), true, "Only a part"},
        {"newer.tx10", QByteArray("Tg%4\0\x60\0\0%PDF", 12), false, "newer and incompatible"},
        {"newer.tx10Lib", QByteArray("Tg%L\0\x60\0\0", 8), false, "newer and incompatible"},
    };
    for (const auto& [name, content, opens, message] : cases) {
        QFile file(Path(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(content);
        file.close();
        const AlertAnswers answers({"OK"});
        const QPointer<TGDocument> opened = OpenDocument(Path(name));
        EXPECT_EQ(!opened.isNull(), opens) << name;
        // Without a file name, Ctrl+S has to ask where to save instead of replacing the damaged
        // file.
        EXPECT_TRUE(!opened || opened->filePath().isEmpty()) << "saving would lose the rest for good";
        EXPECT_THAT(answers.Texts().join("\n").toStdString(), HasSubstr(message)) << name;
        delete opened;
    }
    const AlertAnswers answers({"OK"});
    EXPECT_EQ(OpenDocument(Path("missing.tx10")), nullptr);
    EXPECT_THAT(answers.Texts().join("\n").toStdString(), HasSubstr("No such file"));
}

TEST_F(Documents, ObjectsAreSelectedCopiedPastedAndDeletedFromMenusAndKeys)
{
    New();
    DrawLine();
    EXPECT_FALSE(MenuItem(cmdCopy)->isEnabled());
    MenuItem(cmdSelectAll)->trigger();
    EXPECT_EQ(Drawing().CountSelected(), 1u);
    // The text of a menu item holds its shortcut after a tab, so section 1 is the shortcut alone.
    EXPECT_EQ(MenuItem(cmdCopy)->text().section('\t', 1), "Ctrl+C");
    MenuItem(cmdCopy)->trigger();
    Press(Qt::CTRL | Qt::Key_V);
    EXPECT_EQ(Objects(), 2u);
    Press(Qt::CTRL | Qt::Key_A);
    Press(Qt::Key_Delete);
    EXPECT_EQ(Objects(), 0u);
    MenuItem(cmdUndo)->trigger();
    // Both lines were deleted in one step and return in one.
    EXPECT_EQ(Objects(), 2u);
    Press(Qt::CTRL | Qt::Key_A);
    const double left = Drawing().SelectedBounds().left;
    Press(Qt::Key_Right);
    EXPECT_EQ(Drawing().SelectedBounds().left, left + Drawing().NudgeAmount());
}

TEST_F(Documents, TheViewChangesAtOnceAndComesBack)
{
    New();
    document->showView({100, 50}, 2);
    EXPECT_EQ(document->visibleRect().TopLeft(), TGPoint(100, 50));
    const TGPoint middle = document->visibleRect().MidPt();
    Press(Qt::Key_1);
    Press(Qt::CTRL | Qt::Key_Equal);
    EXPECT_DOUBLE_EQ(Drawing().Zoom(), 4);
    // Zooming keeps the middle of the view in place, here to within one unit.
    EXPECT_NEAR(document->visibleRect().MidPt().h, middle.h, 1);
    Press(Qt::Key_2);
    Press(Qt::Key_3);
    EXPECT_DOUBLE_EQ(Drawing().Zoom(), 4);

    const TGRect wanted(10, 20, 110, 60);
    document->zoomToFitRect(wanted);
    TGRect shown = document->visibleRect();
    // Allows for rounding, which could otherwise put an edge a hair inside the wanted rectangle.
    shown.Outset(1e-6);
    EXPECT_TRUE(QRectF(shown).contains(wanted)) << shown.Description().toStdString();
    // The rectangle must fill the view in at least one direction, to 2 percent. A view that is
    // twice as wide but just as high gives the ratios 2 and 1, and the smaller one passes.
    EXPECT_NEAR(std::min(shown.Width() / wanted.Width(), shown.Height() / wanted.Height()), 1, 0.02);
}

TEST_F(Documents, ANewDrawingLiesExactlyOverNoOther)
{
    New();
    const QPointer<TGDrawingDocument> first = document;
    New();
    const QPointer<TGDrawingDocument> second = document;
    // As many windows are open now as when the second was made. A place chosen by their number
    // alone would therefore be the second's again.
    first->Window()->close();
    New();
    EXPECT_NE(document->Window()->pos(), second->Window()->pos());
    delete second;
}

TEST_F(Documents, AFileKeepsItsViewAndOneThatWasNeverSeenIsShownWhole)
{
    New();
    Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path("seen.tx10")));
    document->showView({100, 50}, 2);
    DrawLine();
    Press(Qt::CTRL | Qt::Key_S);
    Press(Qt::CTRL | Qt::Key_W);
    Open(Path("seen.tx10"));
    EXPECT_EQ(document->visibleRect().TopLeft(), TGPoint(100, 50));
    EXPECT_EQ(Drawing().Zoom(), 2);
    Press(Qt::CTRL | Qt::Key_W);

    // Was never shown in a window, so its file has no view to come back to.
    TGDB made;
    made.SetDrawingSize({5000, 3000});
    QFile file(Path("made.tx10"));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(Saved(made));
    // Closing writes out what is still buffered; otherwise the file might be opened incomplete.
    file.close();
    Open(file.fileName());
    EXPECT_TRUE(document->visibleRect().Contains(Drawing().DrawingRect()));
    // Fitting the view on opening must not count as a change, or closing would ask about saving.
    EXPECT_FALSE(document->isEdited());
}

TEST_F(Documents, AFileOpensWholeIfNothingCanBeSeenWhereItWasLeft)
{
    // The view begins at (100, 50) and, at zoom 20, covers little of the drawing. An unfilled
    // rectangle around it shows none of its edges there, a filled one covers it, and a left edge
    // at 105 passes through it.
    const struct
    {
        const char* name;
        TGRect box;
        bool isFilled, isSeen;
    } cases[] = {{"beside the view", {10, 10, 50, 50}, true, false},
                 {"walls around the view", {10, 10, 700, 500}, false, false},
                 {"a floor that covers the view", {10, 10, 700, 500}, true, true},
                 {"a wall across the view", {105, 10, 700, 500}, false, true}};
    for (const auto& [name, box, isFilled, isSeen] : cases) {
        New();
        TGObject rectangle(TGObjectType::rect);
        rectangle.SetDataRect(box);
        rectangle.SetFillPattern(isFilled ? kDarkGrayPat() : kNonePat());
        Drawing().CurrentList().Append(&Drawing(), rectangle);
        document->showView({100, 50}, 20);
        Press(Qt::CTRL | Qt::Key_S, ChooseFile(Path(QString(name) + ".tx10")));
        Press(Qt::CTRL | Qt::Key_W);
        Open(Path(QString(name) + ".tx10"));
        // With something in sight the file must open where it was left, and only otherwise be
        // shown whole.
        EXPECT_EQ(document->visibleRect().Contains(Drawing().DrawingRect()), !isSeen) << name;
        document->Window()->close();
    }
}

TEST_F(Documents, TheFrontWindowsDrawingIsTheActiveOne)
{
    New();
    const QPointer<TGDrawingDocument> first = document;
    New();
    EXPECT_EQ(ActiveDrawingWindow(), document->DB());
    Press(Qt::CTRL | Qt::Key_W);
    EXPECT_FALSE(document);
    EXPECT_EQ(ActiveDrawingWindow(), first->DB());
    delete first;
}

TEST_F(Documents, AnImportIsOneStepAndIsRememberedOnce)
{
    New();
    DrawLine();
    DrawLine();
    for (const char* name : {"one.tx10", "two.tx10"}) {
        QFile file(Path(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(Saved(Drawing()));
    }
    // Each file holds two lines and the drawing has two already, so three imports make 2 + 3 × 2 =
    // 8. One undo takes back a single import, which leaves 6.
    for (const char* name : {"one.tx10", "two.tx10", "one.tx10"})
        EXPECT_TRUE(ImportFile(*document, Path(name), nullptr));
    EXPECT_EQ(Objects(), 8u);
    Press(Qt::CTRL | Qt::Key_Z);
    EXPECT_EQ(Objects(), 6u);
    // The file imported twice is listed once and comes first, as it was also the last. Undoing the
    // import doesn't take it off the list.
    EXPECT_EQ(TGUserDefaults::RecentImportFiles(), (QVariantList{Path("one.tx10"), Path("two.tx10")}));
    EXPECT_EQ(TGUserDefaults::RecentImportTranslatorNames(), (QVariantList{"Tessagram 10", "Tessagram 10"}));

    const AlertAnswers answers({"OK"});
    EXPECT_FALSE(ImportFile(*document, Path("missing"), nullptr));
    EXPECT_EQ(Objects(), 6u);
}

TEST_F(Documents, FilesWithTheSameNameAreListedWithTheirFolders)
{
    New();
    DrawLine();
    // South is noted after north and so has to be the first entry in both menus.
    for (const char* house : {"north", "south"}) {
        QDir(folder.path()).mkdir(house);
        const QString path = Path(house) + "/EG.tx10";
        ASSERT_TRUE(Platform::ReplaceFile(path, Saved(Drawing())));
        NoteRecentFile(path);
        EXPECT_TRUE(ImportFile(*document, path, nullptr));
    }
    // The cast gives both values in the braces the same type, without which the loop would not
    // compile.
    for (const qint64 first : {qint64(cmdRecentFile), kRecentImportsSubmenu + 1}) {
        EXPECT_EQ(MenuItem(first)->text(), "EG.tx10 (south)");
        EXPECT_EQ(MenuItem(first + 1)->text(), "EG.tx10 (north)");
    }
}

TEST_F(Documents, AnImportBringsWhatIsHiddenAndLeavesItHidden)
{
    New();
    // The first pass hides the object on a visible layer, the second a visible object's layer.
    for (const bool hidesLayer : {false, true}) {
        DrawLine();
        Drawing().CurrentList()[0].SetHidden(!hidesLayer);
        Drawing().AddLayer();
        Drawing().GetLayer(0)->SetVisible(!hidesLayer);
        QFile file(Path("hidden.tx10"));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(Saved(Drawing()));
        file.close();
        // Empties the drawing, so that the counts below are about the imported objects alone.
        Drawing().Clear();
        ASSERT_TRUE(ImportFile(*document, file.fileName(), nullptr));
        EXPECT_EQ(Objects(), 0u);
        MenuItem(cmdShowAllObjects)->trigger();
        EXPECT_EQ(Objects(), 1u);
        Drawing().Clear();
    }
}

TEST_F(Documents, APageKeepsItsSizeWhenThingsAreImportedAtScale)
{
    New();
    DrawLine();
    QFile file(Path("page.pdf"));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(ObjectsToPDFData(document->DB(), &TGObject::AllObjectTest, AllLayers));
    file.close();
    // Set after the PDF has been written, so the page was made at the old scale. Together with the
    // setting below, it would change the size of the page if pages were treated like other
    // imports.
    Drawing().SetDefaultDrawingScale(50);
    const Platform::TemporaryDefault atScale(u"TX10_PasteSpecialPasteAtScale"_qs, true);
    ASSERT_TRUE(ImportFile(*document, file.fileName(), nullptr));
    const TGObjectList objects = Drawing().CurrentList();
    // Object 0 is the drawn line and object 1 the imported page; equal widths show that the factor
    // of 50 was not applied.
    EXPECT_NEAR(objects[1].Bounds().Width(), objects[0].Bounds().Width(), 10);
}

TEST_F(Documents, StationeryOpensAsAnUntitledCopy)
{
    New();
    DrawLine();
    const QDir stationery(ApplicationSupportPath() + "/Stationery");
    for (const auto& [name, content] :
         {std::pair{"Letter.tx10", Saved(Drawing())}, {"notes.txt", QByteArray("no drawing")}}) {
        QFile file(stationery.filePath(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(content);
    }
    // The whole list is compared, so the text file must be left out and earlier tests must leave
    // no readable stationery behind.
    EXPECT_EQ(readableStationery(), QStringList(stationery.filePath("Letter.tx10")));
    openStationery(readableStationery().front());
    // The copy is opened without the fixture's help, so it is found through the active window and
    // deleted at the end.
    auto* const copy = TGDrawingDocument::Find(ActiveDrawingWindow());
    EXPECT_EQ(copy->DisplayName(), "Letter");
    // A copy that kept the path would overwrite the stationery when it is saved.
    EXPECT_TRUE(copy->filePath().isEmpty());
    EXPECT_EQ(copy->DB()->CountWindow(), 1u);
    delete copy;
}

TEST_F(Documents, ChangesThatAreNotSavedForLongAreCalledToMind)
{
    New();
    DrawLine();
    double now = 1000;
    Platform::SetClock([&now] { return now; });
    // Makes the document's own timer fire at once, so that only the clock set above decides
    // whether the reminder is due.
    const auto look = [this] {
        QTimer* const timer = document->findChild<QTimer*>("reminder");
        timer->start(0);
        QCoreApplication::processEvents();
    };
    look();
    // Watches the window during the following looks and lets every event pass on.
    struct : QObject
    {
        bool eventFilter(QObject*, QEvent* event) override
        {
            EXPECT_NE(event->type(), QEvent::ModifiedChange)
                << "the desktop would repaint the window's frame";
            return false;
        }
    } title;
    document->Window()->installEventFilter(&title);
    // With the first look at 1000, this one comes a second before the delay has passed and the
    // next one a second after it.
    now += TGUserDefaults::SaveDelay() - 1;
    look(); // an alert would make the test fail
    now += 2;
    const AlertAnswers answers({"Not Now"});
    {
        // While someone types in a field, an alert would take the keys, so the reminder has to
        // wait although it is due.
        QLineEdit number; // a number is being typed
        number.show();
        QApplication::setActiveWindow(&number);
        number.setFocus();
        look();
        EXPECT_EQ(answers.Texts().size(), 0);
    }
    look(); // another program is in front
    EXPECT_EQ(answers.Texts().size(), 0);
    QApplication::setActiveWindow(document->Window());
    // The second look finds the time still past the delay, but the answer Not Now has to hold, so
    // there is only one text.
    look();
    look();
    EXPECT_EQ(answers.Texts().size(), 1);
    // The clock refers to the local variable `now` and must be taken away before that goes out of
    // scope.
    Platform::SetClock({});
}
