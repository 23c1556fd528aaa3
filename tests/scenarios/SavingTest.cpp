/*
 * Saves, closes and reopens drawings as a person would, and checks what ends up in the files and
 * what is asked on the way. A scenario draws something, saves it through a file dialog or Ctrl+S,
 * and reads the file back into a separate database, so that the open drawing can't hide a mistake.
 * AlertAnswers holds the buttons to press in the order of the questions, and keeps their texts.
 * The fixture's document, window and player belong together: when a document may be deleted, the
 * player is reset first, and a new one is set up for the document that follows.
 */
#include "Harness/AlertAnswers.h"
#include "Platform/MainWindow.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/ReplaceFile.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/LaterStarts.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/Files/CloseDocuments.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "TessagramPro/ProceduralScenario.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

#include <gmock/gmock.h>

#include <QDir>
#include <QFile>
#include <QFileDialog>
#include <QLineEdit>
#include <QMenuBar>
#include <QTemporaryDir>

#include <csignal>
#include <filesystem>

using testing::Each;
using testing::ElementsAre;

namespace {

using T = TGObjectType;

struct Saving : ProceduralScenario
{
    /// Performs the command, and enters this name in its file dialog.
    void SaveAs(qint64 command, const QString& name)
    {
        player->Do([&] { PerformCommand(command, document); });
        // The command is still waiting in its modal dialog when this runs, which is why the dialog
        // can be found as the active modal widget. Both parts must be queued before Run().
        player->Do([&] {
            auto* const panel = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
            ASSERT_TRUE(panel);
            panel->selectFile(Path(name)); // otherwise, the drawing's own file stays selected
            panel->findChild<QLineEdit*>()->setText(Path(name));
            // QFileDialog declares accept() as protected, while it is public in QDialog. The call
            // is virtual and still reaches the file dialog's own version.
            static_cast<QDialog*>(panel)->accept();
        });
        player->Run();
    }
    void Save() { Keys({Qt::Key_Control, Qt::Key_S}); }

    QString Path(const QString& name) const { return folder.filePath(name); }
    // Sorted by name, so that a test can compare the whole list.
    QStringList Files() const { return QDir(folder.path()).entryList(QDir::Files, QDir::Name); }
    QByteArray Content(const QString& name) const
    {
        QFile file(Path(name));
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    }
    // Reads the current list of the file alone, through a database of its own.
    std::vector<TGObject> Saved(const QString& name) const
    {
        TGDB saved;
        OpenFileTX10(&saved, Content(name));
        return LiveObjects(saved.CurrentList());
    }

    // Made anew with the fixture for each test, and removed with its content afterwards.
    const QTemporaryDir folder;
};

} // namespace

TEST_F(Saving, WhatAnotherProgramHasSavedIsReplacedOnlyWhenThePersonWantsThat)
{
    Given({LineShape({10, 10}, {60, 30})});
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    Given({LineShape({10, 10}, {60, 30})});
    Save();
    EXPECT_EQ(Saved(u"house.tx10"_qs).size(), 2u) << "its own file asks nothing";

    // Written past the document, which therefore has to notice by itself that the file is no
    // longer the one it saved.
    QFile other(Path(u"house.tx10"_qs));
    ASSERT_TRUE(other.open(QFile::WriteOnly) && other.write("another program's"));
    other.close();
    Given({LineShape({10, 10}, {60, 30})});
    {
        const AlertAnswers answers({u"Cancel"_qs});
        Save();
    }
    EXPECT_EQ(Content(u"house.tx10"_qs), "another program's");
    EXPECT_TRUE(document->isEdited());
    {
        const AlertAnswers answers({u"Replace"_qs});
        Save();
    }
    // After the replacement the file is the drawing's own again, so no answer is prepared here.
    Save();
    EXPECT_EQ(Saved(u"house.tx10"_qs).size(), 3u);
}

TEST_F(Saving, WithoutAChangeTheFileStaysUnlessItIsGoneOrAnother)
{
    Given({LineShape({10, 10}, {60, 30})});
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    const auto written = [this] {
        return std::filesystem::last_write_time(Path(u"house.tx10"_qs).toStdString());
    };
    const auto first = written();
    // Scrolling and zooming alone don't make Save() write, which the unchanged modification time
    // shows.
    window->showView({100, 100}, 2);
    Save();
    EXPECT_EQ(written(), first);

    // Nothing has been edited since the last save, yet a missing file has to be written again once
    // the person agrees.
    ASSERT_TRUE(QFile::remove(Path(u"house.tx10"_qs)));
    const AlertAnswers answers({u"Save There"_qs});
    Save();
    EXPECT_EQ(Saved(u"house.tx10"_qs).size(), 1u);
}

TEST_F(Saving, WhatTheWindowShowsIsNoChangeAndStillSaved)
{
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    const auto shown = [](const TGDB& drawing) {
        return std::vector<bool>{
            drawing.GridOn(),         drawing.RulerOn(),      drawing.GuidelinesVisible(),
            drawing.SidebarVisible(), drawing.ShowPosition(), drawing.WYSIWYG()};
    };
    // These switches don't mark the drawing as edited either, but unlike the scrolled view above
    // they have to reach the file. Each one is compared right after its own save, so a switch that
    // is left out can't be covered by a later one.
    for (const qint64 command : {cmdToggleGrid, cmdToggleRulers, cmdShowHideGuideLines, cmdToggleSidebar,
                                 cmdShiwHidePositionIndicator, cmdWYSIWYGLineWeights}) {
        PerformCommand(command, document);
        EXPECT_FALSE(document->isEdited());
        Save();
        TGDB saved;
        OpenFileTX10(&saved, Content(u"house.tx10"_qs));
        EXPECT_EQ(shown(saved), shown(*db)) << command;
    }
}

TEST_F(Saving, WhatAColleagueHasSavedIsThereWhenTheDrawingIsOpenedAgain)
{
    const QString path = Path(u"house.tx10"_qs);
    Given({LineShape({10, 10}, {60, 30})});
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    size_t lines = 1;
    const auto saveElsewhere = [&](const QByteArray& damage = {}) {
        TGDB other;
        // Grows by two, so that the colleague's file differs from the drawing even after a work
        // has added a line. With 3 lines in both, the file gets 5 and the drawing 4; a step of one
        // would make them equal. It also counts for a damaged file.
        lines += 2;
        for (size_t line = 0; line < lines; ++line)
            other.CurrentList().Append(&other, LineShape({10, 10}, {60, 30}));
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(damage.isEmpty() ? WriteTX10File(&other) : damage);
    };
    const auto openAgain = [&] {
        TGDocument* const shown = OpenDocument(path);
        ASSERT_TRUE(shown);
        // The player works on the canvas of the old window, so it goes before the deferred
        // deletion that may take that window away. Sending these events now makes the count of
        // open documents exact.
        player.reset();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        EXPECT_EQ(TGDBDocument::OpenDocuments().size(), 1u);
        Show(shown);
    };

    EXPECT_FALSE(StateOfCommand(cmdRevertToLastSaved).isEnabled);
    saveElsewhere();
    EXPECT_TRUE(StateOfCommand(cmdRevertToLastSaved).isEnabled);
    openAgain();
    EXPECT_EQ(Objects().size(), lines);

    // One finished change and one polygon that is still being entered: both have to count as work
    // that the person may want to keep.
    const std::function<void()> works[] = {
        [this] {
            Given({LineShape({10, 10}, {60, 30})});
        },
        [this] {
            Choose(polygonToolID);
            Clicks({{100, 100}, {200, 100}, {200, 200}});
        },
    };
    for (const auto& work : works) {
        saveElsewhere();
        work();
        const TGDrawingDocument* const mine = document;
        // The first opening is answered with Return and keeps the same document with its changes.
        // The second is answered with Revert and shows the colleague's lines.
        const AlertAnswers answers({u"Return"_qs, u"Revert"_qs});
        openAgain();
        EXPECT_EQ(document, mine);
        EXPECT_NE(Objects().size(), lines);
        openAgain();
        EXPECT_EQ(Objects().size(), lines);
        EXPECT_FALSE(document->isEdited());
    }

    saveElsewhere("no drawing");
    const AlertAnswers answers({u"OK"_qs});
    openAgain();
    // The unreadable file has raised `lines` from 7 to 9, while the drawing still shows the 7 of
    // the last good one.
    EXPECT_EQ(Objects().size(), lines - 2);
}

TEST_F(Saving, ATextThatIsBeingWrittenIsNotLostToAColleaguesFileUnasked)
{
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    TGDB other;
    QFile file(Path(u"house.tx10"_qs));
    ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(WriteTX10File(&other)) > 0);
    file.close();
    Choose(advancedTextToolID);
    const AlertAnswers answers({u"Cancel"_qs, u"Revert"_qs});
    TGDocument *kept = nullptr, *anew = nullptr;
    player->Move(At({100, 200})).Click(At({100, 200})).Type("Kitchen");
    // Both openings are queued behind the typing and so happen while the text is still open.
    // Cancel has to return the document as it is, and Revert a new one.
    player->Do([&] { kept = OpenDocument(file.fileName()); });
    player->Do([&] { anew = OpenDocument(file.fileName()); });
    player->Run();
    EXPECT_EQ(kept, document);
    EXPECT_NE(anew, document);
    // The old document can go once the text tool has returned from Run(). The player is dropped
    // before that, as it refers to the old canvas.
    player.reset();
    QCoreApplication::processEvents();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    ASSERT_EQ(TGDBDocument::OpenDocuments().size(), 1u);
    Show(anew);
    // The colleague's drawing is empty, so an object here would be left over from the text.
    EXPECT_TRUE(Objects().empty());
}

TEST_F(Saving, AMemoryStickThatNumbersItsFilesAnewAsksNothing)
{
    Given({LineShape({10, 10}, {60, 30})});
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    const std::filesystem::path file = Path(u"house.tx10"_qs).toStdString(), anew = file.string() + "~";
    std::filesystem::copy(file, anew);
    // A copy gets a new time, so the old one is put back. After the rename, content and time are
    // as before and just the file's identity has changed, which must not count as another
    // program's work.
    std::filesystem::last_write_time(anew, std::filesystem::last_write_time(file));
    std::filesystem::rename(anew, file);
    Given({LineShape({10, 10}, {60, 30})});
    Save();
    EXPECT_EQ(Saved(u"house.tx10"_qs).size(), 2u);
}

TEST_F(Saving, WhatAnotherProgramSavesWhileTheFileIsReadIsNotReplacedEither)
{
    // Static, because the reader below is a lambda without captures and can use nothing but static
    // variables from here.
    static QString path;
    path = Path(u"plan.shared"_qs);
    // Overwrites the file in the middle of being read. What the document remembers of its file
    // must therefore not be taken from the disk after the reading, or the other program's content
    // would pass for its own.
    static constexpr auto kRead = [](TGPtr<TGDB> into, QIODevice&) {
        into->SetDefaultDrawingScale(1);
        QFile other(path);
        EXPECT_TRUE(other.open(QFile::WriteOnly) && other.write("another program's"));
    };
    TGFileTranslator::AddFileTranslator(std::make_shared<TGFileTranslator>(TGFileTranslator::Format{
        .name = u"Shared"_qs,
        .extensions = {u"shared"_qs},
        .accepts = [](const QString& extension, const QByteArray&) { return extension == u"shared"; },
        .read = kRead,
        .write = [](TGPtr<TGDB>) { return QByteArray("ours"); }}));
    ASSERT_TRUE(Platform::ReplaceFile(path, "of before"));
    TGDocument* const opened = OpenDocument(path);
    ASSERT_TRUE(opened);
    const AlertAnswers answers({u"Cancel"_qs});
    // Cancel makes the save fail, and neither "ours" nor "of before" may be in the file.
    EXPECT_FALSE(SaveDocument(*opened));
    EXPECT_EQ(Content(u"plan.shared"_qs), "another program's");
    delete opened;
}

TEST_F(Saving, AFolderThatIsAwayIsNotWrittenIntoUnasked)
{
    const QDir disk(Path(u"share"_qs));
    disk.mkpath(u"."_qs);
    SaveAs(cmdSaveAs, u"share/plan.tx10"_qs);
    Given({LineShape({10, 10}, {60, 30})});
    // The drawing's folder now has another name, and an empty one stands in its place. The path is
    // valid, but the file is not there.
    QDir().rename(disk.path(), Path(u"away"_qs));
    disk.mkpath(u"."_qs); // the empty folder of a disk that is not mounted
    {
        const AlertAnswers answers({u"Cancel"_qs});
        Save();
        EXPECT_TRUE(answers.Texts().value(0).startsWith(u"“plan.tx10” is no longer where it was."_qs));
    }
    // After Cancel not even a temporary file may be left in the folder.
    EXPECT_TRUE(disk.isEmpty());
    const AlertAnswers answers({u"Save There"_qs});
    Save();
    EXPECT_EQ(Saved(u"share/plan.tx10"_qs).size(), 1u);
}

TEST_F(Saving, NamesWithDotsGetTheirExtensionAndNoExportReplacesItsDrawing)
{
    // The part after the last dot, "2026", must not be taken for an extension: the real one is
    // added behind it.
    SaveAs(cmdSaveAs, u"Ground floor 12.05.2026"_qs);
    SaveAs(cmdSavePDF, u"Ground floor 12.05.2026"_qs);
    SaveAs(cmdSaveCopy, u"Haus 1.3"_qs);
    const QStringList files{u"Ground floor 12.05.2026.pdf"_qs, u"Ground floor 12.05.2026.tx10"_qs,
                            u"Haus 1.3.tx10"_qs};
    EXPECT_EQ(Files(), files);
    EXPECT_TRUE(Content(files[0]).contains("/Title (Ground floor 12.05.2026)"));

    const QByteArray before = Content(files[1]);
    Given({LineShape({10, 10}, {60, 30})});
    const AlertAnswers answers({u"Replace"_qs, u"OK"_qs});
    // Entered without its extension, the name still has to be recognized as that of the drawing's
    // own file. Agreeing to replace it is not enough; the copy is refused and the content stays.
    SaveAs(cmdSaveCopy, u"Ground floor 12.05.2026"_qs);
    EXPECT_EQ(Content(files[1]), before);
}

TEST_F(Saving, NoDrawingReplacesTheFileOfAnotherWindow)
{
    Given({LineShape({10, 10}, {60, 30})});
    SaveAs(cmdSaveAs, u"part.tx10"_qs);
    const QByteArray part = Content(u"part.tx10"_qs);
    // From here on, `document` is the new drawing, while the first stays open and keeps its hold
    // on part.tx10.
    Show(NewDocument());
    for (const qint64 command : {cmdSaveAs, cmdSaveCopy}) {
        const AlertAnswers answers({u"&Yes"_qs, u"OK"_qs});
        SaveAs(command, u"part.tx10"_qs);
        // The first text is the question whether to replace the file. The refusal comes second,
        // after the person has said yes.
        EXPECT_EQ(answers.Texts().value(1),
                  u"“part.tx10” is open in another window.\nChoose another name."_qs);
    }
    EXPECT_EQ(Content(u"part.tx10"_qs), part);
    EXPECT_TRUE(document->filePath().isEmpty());
}

TEST_F(Saving, DrawingsOfOneNameShowTheFoldersInWhichTheyDiffer)
{
    const auto savePlan = [this](const QString& year) {
        QDir(folder.path()).mkpath(year + u"/house"_qs);
        SaveAs(cmdSaveAs, year + u"/house/plan.tx10"_qs);
        // The window of the drawing that was just saved; it is kept because Show() makes the
        // fixture refer to another one.
        return window;
    };
    const TGDrawingWindowController* const last = savePlan(u"2025"_qs);
    // "[*]" is Qt's placeholder for the mark of a changed document, and windowTitle() returns it
    // as it was set.
    EXPECT_EQ(last->windowTitle(), u"plan.tx10[*]"_qs);
    Show(NewDocument());
    const TGDrawingWindowController* const current = savePlan(u"2026"_qs);
    QCoreApplication::processEvents();
    // The folders are shown from the first one that differs, so the common "house" is part of both
    // titles. The titles follow later, hence the events processed before.
    EXPECT_EQ(last->windowTitle(), u"plan.tx10 (2025/house)[*]"_qs);
    EXPECT_EQ(current->windowTitle(), u"plan.tx10 (2026/house)[*]"_qs);
    SaveAs(cmdSaveAs, u"section.tx10"_qs);
    QCoreApplication::processEvents();
    EXPECT_EQ(last->windowTitle(), u"plan.tx10[*]"_qs);
}

TEST_F(Saving, WhatWasUndoneIsInNoCopyAndCanStillBeRedone)
{
    db->AddLayer();
    db->ChangeCurrentLayer(0);
    Given({LineShape({10, 10}, {60, 30})});
    Given({LineShape({10, 40}, {60, 40})});
    Undo();
    // None of the steps from here to the redo may throw away the undone line: an export, a copy, a
    // save, the clipboard and a change of layers.
    SaveAs(cmdSavePDF, u"house"_qs);
    SaveAs(cmdSaveCopy, u"copy.tx10"_qs);
    SaveAs(cmdSaveAs, u"house.tx10"_qs);
    db->SelectAll();
    PerformCommand(cmdCopy);
    db->ChangeCurrentLayer(1);
    db->ChangeCurrentLayer(0);
    PerformCommand(cmdRedo);
    EXPECT_EQ(Objects().size(), 2u);
    // The file was saved with one line, and the redo has brought back the second.
    EXPECT_TRUE(document->isEdited());
    EXPECT_EQ(Saved(u"copy.tx10"_qs).size(), 1u);
    EXPECT_EQ(Saved(u"house.tx10"_qs).size(), 1u);
    Save();
    EXPECT_EQ(Saved(u"house.tx10"_qs).size(), 2u);
}

TEST_F(Saving, AnEntryGoesOnAndIsNotInTheFile)
{
    Given({BoxShape(T::rect, {300, 300, 400, 400})});
    SaveAs(cmdSaveAs, u"plan.tx10"_qs);
    for (const TGToolID& tool : {polygonToolID, parallelLineToolID}) {
        SCOPED_TRACE(TGPickboard::GetToolByToolID(tool)->ToolName().toStdString());
        Choose(tool);
        Clicks({{100, 100}, {200, 100}});
        // The entry has two points now. Saving in three ways must neither finish it nor put it
        // into a file, which keeps the box alone.
        Save();
        SaveAs(cmdSaveCopy, u"copy.tx10"_qs);
        SaveAs(cmdSavePDF, u"copy.pdf"_qs);
        for (const QString& file : {u"plan.tx10"_qs, u"copy.tx10"_qs})
            EXPECT_EQ(Saved(file).size(), 1u);
        // Removed so that the next tool's round is not asked about replacing them.
        EXPECT_TRUE(QFile::remove(Path(u"copy.tx10"_qs)) && QFile::remove(Path(u"copy.pdf"_qs)));
        ASSERT_TRUE(InEntry());
        Click({200, 200});
        Key(Qt::Key_Return);
        ASSERT_GT(Objects().size(), 1u);
        // The box begins at 300, so an extent below 110 can only come from the point that was
        // clicked at 100 before the save.
        EXPECT_LT(db->ObjectExtents().left, 110) << "the point from before the save is lost";
        EXPECT_TRUE(document->isEdited());
        Undo();
        EXPECT_EQ(Objects().size(), 1u);
    }
}

TEST_F(Saving, ALineOfASpecialToolGoesOnToo)
{
    SaveAs(cmdSaveAs, u"plan.tx10"_qs);
    Given({BoxShape(T::rect, {300, 300, 400, 400})});
    ChooseNamed(u"Line, Guide or Arrow"_qs);
    // The shortcut is queued between the two clicks, so that the save happens inside the tool's
    // gesture instead of after it.
    Clicking({100, 100}).KeyDown(Qt::Key_Control).KeyDown(Qt::Key_S).KeyUp(Qt::Key_S).KeyUp(Qt::Key_Control);
    Clicking({200, 200});
    Tapping(Qt::Key_Escape).Run();
    EXPECT_EQ(Saved(u"plan.tx10"_qs).size(), 1u);
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_TRUE(SameShapes({Objects()[1]}, {LineShape({100, 100}, {200, 200})}));
    EXPECT_TRUE(document->isEdited());
    Undo();
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(Saving, AnObjectThatIsBeingReshapedIsInTheFileAsItIsNow)
{
    TGObject triangle = PolyShape({{100, 100}, {200, 100}, {150, 200}});
    triangle.Select();
    Given({triangle});
    PerformCommand(cmdReshape, document);
    ASSERT_TRUE(InEntry());
    Drag({200, 100}, {300, 100});
    // Unlike the entries above, reshaping ends with the save: the corner that was dragged from 200
    // to 300 is in the file where it is now.
    SaveAs(cmdSaveAs, u"plan.tx10"_qs);
    EXPECT_FALSE(InEntry());
    ASSERT_EQ(Saved(u"plan.tx10"_qs).size(), 1u);
    EXPECT_EQ(Saved(u"plan.tx10"_qs)[0].Bounds().right, 300);
}

TEST_F(Saving, AChainOfCurvesEndsWithWhatIsDrawnOfIt)
{
    Choose(fwEllipticalArcToolID);
    Clicking(OnDock(-10)).Run();
    Clicking({100, 100}), Clicking({200, 150});
    // Undoes the second curve, and draws it again with a bulge to the other side.
    Clicking({300, 100}).Do([] { PerformCommand(cmdUndo); });
    Tapping(Qt::Key_Alt), Clicking({300, 100});
    // The pointer moves on, as if toward a third curve, which was never clicked and must not be
    // saved.
    player->Move(At({500, 20}));
    SaveAs(cmdSaveAs, u"arches.tx10"_qs);
    EXPECT_FALSE(InEntry());
    // Angles run clockwise from the top. The first quarter goes from (100, 100) to (200, 150), and
    // the second starts there at 270 and ends at (300, 100).
    const Shapes arches{ArcShape({0, 100, 200, 200}, 0, 90), ArcShape({200, 100, 400, 200}, 270, 90)};
    EXPECT_TRUE(SameShapes(Saved(u"arches.tx10"_qs), arches));
    EXPECT_TRUE(SameShapes(Objects(), arches));
    Clicking(OnDock(-30)).Run();
}

TEST_F(Saving, AnOpenGroupIsAGroupInEveryFile)
{
    Given({LineShape({10, 10}, {60, 30}), LineShape({10, 40}, {60, 40})});
    db->SelectAll();
    PerformCommand(cmdGroup, document);
    for (const qint64 command : {cmdSaveCopy, cmdSaveAs}) {
        TGObjectSpec group;
        // Opened again in each round, since the save before has closed the group.
        ASSERT_TRUE(db->FirstSelectedObj(group) && db->EnterGroupEdit(group));
        const QString name = u"%1.tx10"_qs.arg(command);
        // Clears the remark of the round before, which would otherwise satisfy the check below.
        SayUntilNextPress({});
        SaveAs(command, name);
        EXPECT_TRUE(RemarkOfLastPress().startsWith("Saving closed the open group"));
        ASSERT_EQ(Saved(name).size(), 1u);
        EXPECT_EQ(Saved(name)[0].GroupList().size(), 2u);
    }
    TGObjectSpec group;
    ASSERT_TRUE(db->FirstSelectedObj(group) && db->EnterGroupEdit(group));
    Given({LineShape({10, 70}, {60, 70})});
    const AlertAnswers answers({u"Save"_qs});
    // Closing with Save goes the same way as the commands: the group is closed first, and the
    // remark says so.
    EXPECT_TRUE(MayClose(*document));
    EXPECT_FALSE(db->GroupEditingActive());
    EXPECT_TRUE(RemarkOfLastPress().startsWith("Saving closed the open group"));
    Show(NewDocument());
    EXPECT_EQ(RemarkOfLastPress(), "") << "it was about the other drawing";
}

TEST_F(Saving, ASystemThatEndsTheProgramLeavesTheQuestionToThePerson)
{
    Given({LineShape({10, 10}, {60, 30})});
    EndWithTheSession();
    const AlertAnswers answers({u"Cancel"_qs});
    // The button is held down when the signal arrives. The question has to wait for the release,
    // so that it doesn't cut into the gesture.
    Press({100, 100});
    std::raise(SIGTERM);
    player->Run();
    EXPECT_TRUE(answers.Texts().isEmpty());
    Release({100, 100});
    // The question comes from the event loop some time after the release, so events are processed
    // until it has been answered.
    for (const QDeadlineTimer patience(5000); answers.Texts().isEmpty() && !patience.hasExpired();)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_EQ(answers.Texts().size(), 1);
    EXPECT_TRUE(document->isEdited());
}

TEST_F(Saving, ASessionThatMayEndAsksOnceAndEndsNothingItself)
{
    EXPECT_FALSE(HasUnsavedWork());
    Given({LineShape({10, 10}, {60, 30})});
    EXPECT_TRUE(HasUnsavedWork());
    {
        const AlertAnswers answers({u"Cancel"_qs, u"Don’t Save"_qs});
        // Cancel stops the preparation and leaves the changes new. With Don’t Save the second call
        // succeeds, but the drawing stays open and edited, as the session may still go on.
        EXPECT_FALSE(PrepareToQuit());
        EXPECT_TRUE(document->hasNewChanges());
        EXPECT_TRUE(PrepareToQuit());
    }
    EXPECT_TRUE(document->Window()->isVisible());
    EXPECT_TRUE(document->isEdited()) << "closing the window asks again, should the session go on";
    EXPECT_FALSE(document->hasNewChanges());
    // Changes that were already asked about are no longer new, but a later one is, even if it
    // can't be undone. That is why QuitPrepared() asks once more, and Cancel keeps the window.
    db->SetDrawingSizeName(u"a setting has no undo step"_qs);
    EXPECT_TRUE(document->hasNewChanges());
    const AlertAnswers answers({u"Cancel"_qs});
    QuitPrepared();
    EXPECT_TRUE(document->Window()->isVisible());
}

TEST_F(Saving, ASessionThatCanNoLongerStayAsksUntilTheChangesAreSavedOrDiscarded)
{
    Given({LineShape({10, 10}, {60, 30})});
    const AlertAnswers answers({u"Save"_qs, u"Don’t Save"_qs});
    bool isPrepared = false;
    // Queues itself again until the file dialog is there, or until the preparation is over. Save
    // needs a name for this new drawing; rejecting the dialog leads back to the question, and
    // Don’t Save then ends it.
    const std::function<void()> cancelName = [&] {
        if (auto* const panel = qobject_cast<QFileDialog*>(QApplication::activeModalWidget()))
            panel->reject();
        else if (!isPrepared)
            player->Do(cancelName); // the question is still open
    };
    player->Do([&] { isPrepared = PrepareToQuit(false); }).Do(cancelName).Run();
    EXPECT_TRUE(isPrepared);
    // Without the way back, no question may offer Cancel.
    EXPECT_THAT(answers.Buttons(), Each(QString(u"Save, Don’t Save"_qs)));
}

TEST_F(Saving, ACopyOpensBesideTheDrawingThatItWasMadeOf)
{
    window->setGeometry(100, 80, 700, 500);
    SaveAs(cmdSaveCopy, u"copy.tx10"_qs);
    const TGDocument* const copy = OpenDocument(Path(u"copy.tx10"_qs));
    ASSERT_TRUE(copy);
    const QPoint way = copy->Window()->geometry().topLeft() - window->geometry().topLeft();
    // Moved both right and down so that the drawing's window stays visible behind it, but by less
    // than 200 in total.
    EXPECT_GT(way.x(), 10);
    EXPECT_GT(way.y(), 10);
    EXPECT_LT(way.manhattanLength(), 200);
}

TEST_F(Saving, OnlyTheEmptyDrawingOfAStartMakesRoomForAnother)
{
    for (const QString& name : {u"plan.tx10"_qs, u"section.tx10"_qs})
        SaveAs(cmdSaveCopy, name);
    player.reset();
    const auto makesRoomFor = [this](const QString& name) {
        // Becomes null when the document is deleted, which tells whether the opened file has taken
        // its place. The deletion is deferred, so its events are sent before looking.
        const QPointer<TGDocument> front(FrontDocument());
        OpenDocuments({Path(name)});
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        return !front;
    };
    // An empty drawing that the person asked for stays. The one from OpenForStart() gives way,
    // even with other drawings open.
    EXPECT_FALSE(makesRoomFor(u"plan.tx10"_qs)) << "begun with New";
    OpenForStart({});
    EXPECT_TRUE(makesRoomFor(u"section.tx10"_qs)) << "beside others";
}

TEST_F(Saving, ADrawingOpensWhereItWasLeftAlsoOverAnother)
{
    const QRect place(100, 80, 700, 500);
    window->setGeometry(place);
    player->Run();
    window->showView({600, 400}, 2);
    const TGRect seen = canvas->VisibleRect();
    SaveAs(cmdSaveAs, u"plan.tx10"_qs);
    player.reset();
    CloseAll();
    Show(NewDocument());
    // A drawing with an unfinished line now covers the saved place. The plan must still open
    // exactly there, without being shifted, and with the same part in view.
    window->setGeometry(place);
    Choose(lineToolID);
    Click({100, 100});
    EXPECT_TRUE(InEntry());
    const TGDocument* const plan = OpenDocument(Path(u"plan.tx10"_qs));
    ASSERT_TRUE(plan);
    player->Run();
    EXPECT_EQ(plan->Window()->geometry(), place);
    EXPECT_EQ(plan->DrawingCanvas()->VisibleRect(), seen);
}

TEST_F(Saving, ADrawingThatFilledTheScreenFillsItAgainBesideThePalette)
{
    window->showMaximized();
    player->Run(); // the desktop reports the state first,
    player->Run(); // then the position
    const QRect whole = window->geometry();
    SaveAs(cmdSaveAs, u"plan.tx10"_qs);
    const int right = TGToolWindow()->window()->geometry().right();
    // The second round opens what the first has saved, so a window that shrinks or moves a little
    // with each save would be noticed.
    for (const char* time : {"first", "second"}) {
        player.reset();
        CloseAll();
        document = dynamic_cast<TGDrawingDocument*>(OpenDocument(Path(u"plan.tx10"_qs)));
        ASSERT_TRUE(document);
        window = document->drawingWindowController();
        player.emplace(*window->drawingCanvas());
        player->Run();
        player->Run();
        EXPECT_EQ(window->geometry(), whole) << time;
        EXPECT_GT(window->findChild<QMenuBar*>()->mapToGlobal(QPoint()).x(), right) << time;
        EXPECT_TRUE(SaveDocument(*document));
    }

    const AlertAnswers answers({u"Revert"_qs});
    RevertToSaved(*document);
    player.reset();
    // Reverting has put another window in place of the old one, so it is looked up anew before the
    // player gets its canvas.
    window = dynamic_cast<TGDrawingWindowController*>(Platform::MainWindow::Current());
    ASSERT_TRUE(window);
    player.emplace(*window->drawingCanvas());
    player->Run();
    player->Run();
    EXPECT_EQ(window->geometry(), whole);
    EXPECT_GT(window->findChild<QMenuBar*>()->mapToGlobal(QPoint()).x(), right);
}

TEST_F(Saving, WhatIsBeingTypedBelongsToTheDrawing)
{
    TGObject box = BoxShape(T::rect, {100, 100, 200, 150});
    box.Select();
    Given({box});
    ShowNewSelection(db);
    SaveAs(cmdSaveAs, u"plan.tx10"_qs);
    // Leaves the number in its field without Return, so it is not yet applied when the next
    // command comes.
    const auto typeWidth = [&](const QString& text) {
        Key(Qt::Key_Tab);
        Type(text);
    };
    // The points in one unit of the field: 72 for inches, otherwise 28.35 for a centimeter. A
    // typed 4 then makes the box 288 or 113.4 points wide.
    const double inch = db->DefaultUnits().Units() == kInches ? 72 : 72 / 2.54;
    typeWidth(u"4"_qs);
    Save();
    EXPECT_NEAR(Saved(u"plan.tx10"_qs)[0].Bounds().Width(), 4 * inch, 1e-6);
    EXPECT_FALSE(document->isEdited());
    // The width that the save has taken over is an ordinary undo step, which leads back to the 100
    // points drawn at first.
    Keys({Qt::Key_Control, Qt::Key_Z});
    EXPECT_EQ(Objects()[0].Bounds().Width(), 100);

    typeWidth(u"5"_qs);
    SaveAs(cmdSaveCopy, u"copy.tx10"_qs);
    EXPECT_NEAR(Saved(u"copy.tx10"_qs)[0].Bounds().Width(), 5 * inch, 1e-6);
    Save();

    typeWidth(u"6"_qs);
    {
        const AlertAnswers answers({u"Cancel"_qs});
        // The number in the field is the one thing not yet saved, and it has to be enough for the
        // question.
        EXPECT_FALSE(window->close());
        EXPECT_EQ(answers.Texts().size(), 1) << "it is a change like any other";
    }
    Save();
}
