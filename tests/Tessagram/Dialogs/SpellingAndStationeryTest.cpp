#include "BMUtilities/ApplicationFiles.h"
#include "Harness/AlertAnswers.h"
#include "Platform/Defaults.h"
#include "Platform/Text/SpellChecker.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/ProgramDialogs.h"
#include "Tessagram/Dialogs/StationeryDialog.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TGTextIterator.h"
#include "scenarios/Scenario.h"

#include <QAbstractButton>
#include <QDir>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QTimer>
#include <QTreeWidget>

namespace {

struct Spelling : Scenario
{
    void SetUp() override
    {
        if (!Platform::SpellChecker::HasDictionary())
            GTEST_SKIP() << "No dictionary is installed.";
    }

    static TGObject Label(const QString& words)
    {
        TGObject object;
        CreateTextObject(words, 8, false, false, 0, {100, 100}, object);
        return object;
    }

    /// Answers for each misspelled word in turn, with a correction or with the name of a button, then
    /// cancels. Returns the words that were offered.
    QStringList Check(QStringList answers)
    {
        QStringList offered;
        QTimer person;
        person.callOnTimeout([&] {
            auto* const dialog = dynamic_cast<BMDialogBase*>(QApplication::activeModalWidget());
            if (!dialog)
                return;
            const QPlainTextEdit& text = *dialog->findChild<QPlainTextEdit*>();
            offered << text.textCursor().selectedText();
            EXPECT_TRUE(text.viewport()->rect().contains(text.cursorRect())) << "the line is in sight";
            if (answers.isEmpty())
                return dialog->cancelAction();
            const QString answer = answers.takeFirst();
            if (auto* const button = dialog->findChild<QAbstractButton*>(answer))
                return button->click();
            QListWidget& guesses = *dialog->findChild<QListWidget*>();
            guesses.addItem(answer);
            guesses.setCurrentRow(guesses.count() - 1);
            dialog->findChild<QAbstractButton*>("mCorrectBtn")->click();
        });
        person.start(0);
        EXPECT_TRUE(PerformCommand(cmdSpelling, document));
        return offered;
    }
};

using Stationery = Scenario;

} // namespace

TEST_F(Spelling, CorrectionsKeepTheSizesAndAreOneStep)
{
    const TGObject label = Label(u"recieveeeeee xq room"_qs);
    Platform::RichText& view = label.TextData()->GetWorkingView();
    for (TGTextIterator runs(view, TGTextIterator::kFontSize, {{16, 4}}); runs.Next();)
        runs.SetAttribute(10.0);
    label.TextData()->FlushWorkToData();
    label.TextData()->SetAlignment(Platform::TextAlignment::Right);
    TGObject group(TGObjectType::grp), dimension(TGObjectType::grp);
    group.GroupList().Append(db, Label(u"kitchn"_qs));
    dimension.GroupList().Append(db, Label(u"zzqq"_qs));
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    Given({group, label, dimension});

    const AlertAnswers alerts({u"OK"_qs});
    EXPECT_EQ(Check({"get", "ignoreButton", "kitchen"}), QStringList({"recieveeeeee", "xq", "kitchn"}));
    EXPECT_EQ(alerts.Texts().value(0).trimmed(), u"Completed spelling check of document."_qs);
    const TGTextDataRef text = Objects()[1].TextData();
    EXPECT_EQ(text->GetText(), u"get xq room"_qs);
    EXPECT_EQ(text->Size(0), 8);
    EXPECT_EQ(text->Size(8), 10);
    EXPECT_LT(Objects()[1].Bounds().Width(), label.Bounds().Width());
    EXPECT_NEAR(Objects()[1].Bounds().right, label.Bounds().right, 1e-6);
    EXPECT_EQ(Objects()[0].GroupList()[0].TextData()->GetText(), u"kitchen"_qs);
    Undo();
    EXPECT_EQ(Objects()[0].GroupList()[0].TextData()->GetText(), u"kitchn"_qs);
    EXPECT_EQ(Objects()[1].TextData()->GetText(), u"recieveeeeee xq room"_qs);
}

TEST_F(Spelling, AnAbbreviationKeepsOnePeriod)
{
    Given({Label(u"apprx. 20"_qs)});
    const AlertAnswers alerts({u"OK"_qs});
    Check({"approx."});
    EXPECT_EQ(Objects()[0].TextData()->GetText(), u"approx. 20"_qs);
}

TEST_F(Spelling, ALongTextIsScrolledToTheWord)
{
    const QString line = u"A wall of this room\n"_qs;
    Given({Label(line.repeated(30) + u"leads to the kitchn door\n"_qs + line.repeated(30) + u"wndow"_qs)});
    const TGRect all = Objects()[0].Bounds();
    const TGPoint lastLine(all.left + 5, all.bottom - 5);
    ASSERT_FALSE(canvas->VisibleRect().Contains(lastLine));
    EXPECT_EQ(Check({"ignoreButton"}), QStringList({"kitchn", "wndow"}));
    EXPECT_TRUE(canvas->VisibleRect().Contains(lastLine)) << "on the sheet, too";
}

TEST_F(Spelling, WhoLeavesKeepsWhatWasCorrected)
{
    TGObject group(TGObjectType::grp);
    group.GroupList().Append(db, Label(u"kitchn wndow"_qs));
    for (const TGObject& object : {Label(u"kitchn wndow"_qs), group}) {
        db->Clear();
        Given({Label(u"gardn"_qs), object});
        EXPECT_EQ(Check({"kitchen"}), QStringList({"kitchn", "wndow"}));
        const auto words = [&] {
            const TGObject checked = Objects()[1];
            return (checked.TextData() ? checked : checked.GroupList()[0]).TextData()->GetText();
        };
        EXPECT_EQ(words(), u"kitchen wndow"_qs);
        EXPECT_EQ(Objects()[0].TextData()->GetText(), u"gardn"_qs);
        Undo();
        EXPECT_EQ(words(), u"kitchn wndow"_qs);
    }
}

TEST_F(Spelling, LeavingChangesNothingByItselfAndALearnedWordIsRight)
{
    TGObject selected = Label(u"kitchn gyprock"_qs);
    selected.Select();
    Given({selected, Label(u"wndow"_qs)});
    const quint64 place = UndoPlace();
    const AlertAnswers none;
    EXPECT_EQ(Check({"findNextButton", "learnButton"}), QStringList({"kitchn", "gyprock", "kitchn"}));
    EXPECT_EQ(Check({"window", "findNextButton"}), QStringList({"wndow", "kitchn", "kitchn"}));
    EXPECT_EQ(Objects()[1].TextData()->GetText(), u"window"_qs);
    Undo();
    EXPECT_EQ(UndoPlace(), place);
    Platform::SpellChecker::Forget(u"gyprock"_qs);
    EXPECT_EQ(Platform::SpellChecker::MisspelledWords(u"gyprock"_qs).size(), 1);
}

TEST_F(Spelling, ALockedTextStaysUnlessTheUserAgrees)
{
    Given({Label(u"wndow"_qs)});
    db->CurrentList().LastObject()->SetLocked(true);
    const AlertAnswers answers({"Cancel", "OK", "OK", "OK"}); // each check ends with a message
    Check({"window"});
    EXPECT_EQ(Objects()[0].TextData()->GetText(), u"wndow"_qs);
    Check({"window"});
    EXPECT_EQ(Objects()[0].TextData()->GetText(), u"window"_qs);
}

TEST_F(Spelling, TheLayersThatWereLeftOutAreNamed)
{
    for (const QString name : {"Locked", "Hidden", "Other", "Empty", "Current"}) {
        db->AddLayer(name);
        db->SetCurrentLayerIndex(db->FindLayerIndex(name));
        if (name != "Empty")
            Given({Label(u"kitchen"_qs)});
    }
    db->GetLayer(db->FindLayerIndex("Locked"))->SetLocked(true);
    db->GetLayer(db->FindLayerIndex("Hidden"))->SetVisible(false);
    for (const bool editsAll : {false, true}) {
        TGUserDefaults::SetAllLayers(editsAll);
        const AlertAnswers alerts({u"OK"_qs});
        Check({});
        EXPECT_EQ(alerts.Texts().value(0).section(u'\n', 1),
                  editsAll ? u"Layers not checked: Locked"_qs : u"Layers not checked: Locked, Other"_qs);
    }
}

TEST_F(Stationery, TheChoiceIsTheSelectedRowUnlessCancelled)
{
    const QDir folder(FindSecondaryPreferencesFolderURL(u"Stationery"_qs, true).toLocalFile());
    for (const char* name : {"A3.tx10", "Letter.tx10"}) {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly) && file.write(WriteTX10File(db)) > 0);
    }
    const auto run = [](int row, void (BMDialogBase::*end)()) {
        StationeryDialog dialog;
        QTimer::singleShot(0, &dialog, [&] {
            QTreeWidget& table = *dialog.findChild<QTreeWidget*>();
            table.setCurrentItem(table.topLevelItem(row));
            (dialog.*end)();
        });
        dialog.RunDialog();
        return std::pair(dialog.Selected(), dialog.SelectedFile().fileName());
    };
    EXPECT_EQ(run(0, &BMDialogBase::okAction).first, StationeryDialog::kBlank);
    EXPECT_EQ(run(1, &BMDialogBase::okAction), std::pair(StationeryDialog::kFile, u"A3.tx10"_qs));
    EXPECT_EQ(run(1, &BMDialogBase::cancelAction).first, StationeryDialog::kNothing);
    Platform::Defaults::Standard().Set(u"Stationary Sort Ascend"_qs, false);
    EXPECT_EQ(run(1, &BMDialogBase::okAction).second, u"Letter.tx10"_qs);
}

TEST(ResetDialog, OnlyOKConfirms)
{
    TGResetTessagramDialog dialog;
    QTimer::singleShot(0, &dialog, &BMDialogBase::okAction);
    EXPECT_TRUE(dialog.DoResetTessagramControl());
    QTimer::singleShot(0, &dialog, &BMDialogBase::cancelAction);
    EXPECT_FALSE(dialog.DoResetTessagramControl());
}
