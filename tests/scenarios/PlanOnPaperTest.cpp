// From an empty drawing to the printed file, through the windows that a person uses.

#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfPage.h"
#include "Story.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Printing/TGPrinting.h"

#include <QFile>
#include <QTemporaryDir>

namespace {

constexpr double kMillimetre = 72 / 25.4;

struct PlanOnPaper : Story
{
    /// Gives the command, does the work in its dialog, and accepts it.
    void In(qint64 command, const std::function<void(QDialog&)>& work)
    {
        player->Do([command] { PerformCommand(command); });
        player->Do([&] {
            QDialog& dialog = OpenDialog();
            work(dialog);
            dialog.accept();
        });
        player->Run();
    }
    void Pick(qint64 pane, const char* outlet, const QString& title)
    {
        In(pane, [&](QDialog& dialog) { ::Pick(dialog, outlet, title); });
    }
    QByteArray Printed(const std::function<void(const QDialog&)>& look = [](const QDialog&) {})
    {
        const QTemporaryDir folder;
        QFile file(folder.filePath(u"plan.pdf"_qs));
        In(cmdPrint, [&](QDialog& dialog) {
            auto& printers = Find<QComboBox>(dialog, u"printers"_qs);
            look(dialog);
            printers.setCurrentIndex(printers.count() - 1); // into a file, wherever the test runs
            Find<QLineEdit>(dialog, u"filename"_qs).setText(file.fileName());
        });
        file.open(QFile::ReadOnly);
        return file.readAll();
    }
};

} // namespace

TEST_F(PlanOnPaper, ThePrintDialogShowsWhenOnlyAPartIsPrinted)
{
    Given({LineShape({100, 100}, {200, 100})});
    for (const TGPrintSource source : {TGPrintSource::drawing, TGPrintSource::window}) {
        TGPrinting::SetPrintSource(db->PrintInfo().dictionary, source);
        bool isShown = false;
        Printed([&](const QDialog& dialog) {
            isShown = dialog.findChild<QWidget*>(u"printArea"_qs)->isVisible();
        });
        EXPECT_EQ(isShown, source == TGPrintSource::window);
    }
}

TEST_F(PlanOnPaper, PrintingSaysThatSomethingIsHidden)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->SelectAll();
    PerformCommand(cmdHideSelection);
    const AlertAnswers answers({"Cancel"});
    player->Do([] { PerformCommand(cmdPrint); });
    player->Do([] {
        if (QWidget* const dialog = QApplication::activeModalWidget())
            dialog->close();
    });
    player->Run();
}

TEST_F(PlanOnPaper, AWallOfFiveMetresAtOneToFiftyIsAHundredMillimetresAndItsLabelIsText)
{
    Pick(cmdDrawingSetupSize, "standardPaperSizes", u"A3"_qs);
    Pick(cmdDrawingSetupUnits, "drawingUnits", u"Millimeters"_qs);
    Pick(cmdDrawingSetupUnits, "drawingUnitsScale", u"1 : 50"_qs);
    Show(document);
    window->showView({0, 0}, 1);

    Step(lineToolID, [&] {
        Click({100, 100});
        Move({200, 110});
        TypeValues({u"5000"_qs, u"0"_qs});
        Key(Qt::Key_Return);
    });
    Step(advancedTextToolID, [&] {
        player->Move(At({100, 200})).Click(At({100, 200})).Type("Kitchen").Click({600, 400}).Run();
    });

    const QByteArray pdf = Printed();
    EXPECT_EQ(Platform::PdfPage::Read(pdf).size(), 1u);
    EXPECT_NEAR(Platform::PdfPage::Read(pdf)[0].MediaBox().width(), 420 * kMillimetre, 1);
    const std::vector<Platform::PdfElement> page = Platform::ReadPdfContent(pdf);
    ASSERT_EQ(page.size(), 2u);
    EXPECT_NEAR(std::get<Platform::PdfOutline>(page[0]).path.length(), 100 * kMillimetre, 0.001);
    EXPECT_EQ(std::get<Platform::PdfCaption>(page[1]).text, u"Kitchen"_qs);
    UndoAndRedoEverything();
}

TEST_F(PlanOnPaper, ADrawingIsToBeSavedOnlyWhereThePrintDialogHasChangedIt)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->SetBeenSaved(true);
    db->UpdateChangeCount(TGDocumentChange::cleared);
    Printed();
    EXPECT_FALSE(document->isEdited());
    Printed([](const QDialog& dialog) { dialog.findChild<QAbstractButton*>("cropMarksButton")->click(); });
    EXPECT_TRUE(document->isEdited());
}
