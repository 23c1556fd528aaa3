// From an empty drawing to the printed file, through the same windows as a user.

#include "Harness/AlertAnswers.h"
#include "Harness/Controls.h"
#include "Harness/TestPrinter.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfPage.h"
#include "Story.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/DB/TGPrinting.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Layers/TGSheet.h"

#include <QDialogButtonBox>
#include <QDoubleSpinBox>
#include <QFile>
#include <QLabel>
#include <QMessageBox>
#include <QPushButton>
#include <QRadioButton>
#include <QTemporaryDir>
#include <QTimer>
#include <QUrl>

namespace {

// Drawing units and PDF units are both 1/72 inch, so one factor of about 2.835 serves for both:
// the 297 mm of an A4 page are about 842 units.
constexpr double kMillimetre = 72 / 25.4;

// Drives the print, page setup and drawing setup dialogs and reads the resulting PDF back. The
// helpers queue a command and the handling of its dialog as separate steps and then run the
// player; tests with more than one dialog queue their own steps. A print goes either to a
// TestPrinter, which keeps the job and its options, or to a file in a temporary folder, which
// `Printed` and `AllSheetsPrinted` return as bytes. Several tests depend on this difference, as a
// file can have paper that the printer lacks.
struct PlanOnPaper : Story
{
    /// Performs the command, calls `work` with its dialog, and accepts it.
    void In(qint64 command, const std::function<void(QDialog&)>& work)
    {
        player->Do([command] { PerformCommand(command); });
        // Queued before the first step runs, so that it can reach the dialog while the command is
        // still waiting for it. It refers to `work`, so both steps must have been played before
        // this method returns.
        player->Do([&] {
            QDialog& dialog = OpenDialog();
            work(dialog);
            dialog.accept();
        });
        player->Run();
    }
    void Pick(qint64 pane, const char* outlet, const QString& title)
    {
        // The colons are needed: without them the call would find this method, which hides the
        // free function of the same name.
        In(pane, [&](QDialog& dialog) { ::Pick(dialog, outlet, title); });
    }
    QByteArray Printed(const std::function<void(QDialog&)>& look = [](QDialog&) {})
    {
        QFile file(mFolder.filePath(u"plan.pdf"_qs));
        // Without this, a print that fails could go unnoticed, as the result of an earlier one
        // would be read.
        file.remove();
        In(cmdPrint, [&](QDialog& dialog) {
            // `look` comes before PrintInto, so it sees the file name that the dialog suggests. A
            // printer or file name that it sets itself is replaced afterwards.
            look(dialog);
            PrintInto(file.fileName(), dialog);
        });
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    }
    QByteArray AllSheetsPrinted(const QString& pages)
    {
        QFile file(mFolder.filePath(u"sheets.pdf"_qs));
        player->Do([] { PerformCommand(cmdPrintSheets); });
        // The first dialog is the choice of sheets. Accepting it leads to the print dialog, which
        // the next step handles.
        player->Do([] {
            Push(OpenDialog(), u"toggleAll"_qs);
            OpenDialog().accept();
        });
        player->Do([&] {
            const auto& told = Find<QLabel>(OpenDialog(), u"pageCount"_qs);
            EXPECT_TRUE(told.isVisible());
            // Read before the job is sent to a file, so the text is about the printer and its
            // paper. The file that is returned can have fewer pages.
            EXPECT_EQ(told.text(), pages);
            PrintInto(file.fileName(), OpenDialog());
            OpenDialog().accept();
        });
        player->Run();
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    }

    static void PrintInto(const QString& file, QDialog& dialog)
    {
        auto& printers = Find<QComboBox>(dialog, u"printers"_qs);
        // Printing to a file is the last entry of the list, however many printers come before it.
        printers.setCurrentIndex(printers.count() - 1); // print to a file
        Find<QLineEdit>(dialog, u"filename"_qs).setText(file);
    }

    const QTemporaryDir mFolder;
};

} // namespace

TEST_F(PlanOnPaper, APrinterThatLacksThePaperPrintsItOnSeveralPages)
{
    // The drawing is on A3, 1191 by 842 units, and the printer has A4, which lies sideways with
    // 842 by 595. That takes two pages across and two down.
    TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    Pick(cmdDrawingSetupSize, "standardPaperSizes", u"A3"_qs);
    Given({LineShape({100, 100}, {200, 100}), LineShape({1000, 700}, {1100, 700})});
    db->SetBeenSaved(true);
    // The drawing counts as saved from here on, so that the last check shows whether printing
    // alone has changed it.
    db->UpdateChangeCount(TGDocumentChange::cleared);
    const double paper = db->PaperSize().h;
    In(cmdPrint, [](QDialog& dialog) {
        const auto& pages = Find<QLabel>(dialog, u"pageCount"_qs);
        EXPECT_TRUE(pages.isVisible());
        EXPECT_EQ(pages.text(), u"4"_qs);
        auto& printers = Find<QComboBox>(dialog, u"printers"_qs);
        printers.setCurrentIndex(printers.count() - 1); // print to a file
        EXPECT_EQ(pages.text(), u"1"_qs);
        // Back to the test printer, which receives the job when `In` accepts the dialog. The count
        // must follow the printer in both directions: 1 for a file, which can be A3, and 4 for A4.
        printers.setCurrentIndex(0);
        EXPECT_EQ(pages.text(), u"4"_qs);
    });
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(printer.printed);
    ASSERT_EQ(pages.size(), 4u);
    EXPECT_NEAR(pages[0].MediaBox().width(), 297 * kMillimetre, 1);
    EXPECT_EQ(db->PaperSize().h, paper);
    EXPECT_FALSE(document->isEdited());

    db->Sheets() = {CreateSheet(db, u"Walls"_qs), CreateSheet(db, u"Wiring"_qs)};
    // The dialog counts four A4 pages for each of the two sheets. The file then gets one A3 page
    // for each.
    EXPECT_EQ(Platform::PdfPage::Read(AllSheetsPrinted(u"8 on A4"_qs)).size(), 2u) << "a file has the paper";
}

TEST_F(PlanOnPaper, PageSetupNamesAPaperThatThePrinterLacks)
{
    const TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    Pick(cmdDrawingSetupSize, "standardPaperSizes", u"A3"_qs);
    In(cmdPageSetup, [](QDialog& dialog) {
        EXPECT_EQ(Find<QComboBox>(dialog, u"pageSizeCombo"_qs).currentText(), u"A3"_qs);
    });
}

TEST_F(PlanOnPaper, OnlySheetsComeOnBothSidesUnlessTheUserChoosesThem)
{
    TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    Given({LineShape({100, 100}, {200, 100})});
    In(cmdPrint, [](QDialog&) {});
    EXPECT_TRUE(printer.options.contains("sides=one-sided"));
    In(cmdPrint, [](QDialog& dialog) {
        auto& printers = Find<QComboBox>(dialog, u"printers"_qs);
        printers.setCurrentIndex(printers.count() - 1); // print to a file
        // Going to a file and back must not count as a choice of the user: the next job is still
        // one-sided.
        printers.setCurrentIndex(0);
    });
    EXPECT_TRUE(printer.options.contains("sides=one-sided"));
    In(cmdPrint, [](QDialog& dialog) { Find<QRadioButton>(dialog, u"duplexLong"_qs).click(); });
    EXPECT_TRUE(printer.options.contains("sides=two-sided-long-edge"));

    db->Sheets() = {CreateSheet(db, u"Walls"_qs)};
    // The job before was two-sided because the user chose it. Without clearing, its options could
    // satisfy the check on the sheets.
    printer.options.clear();
    player->Do([] { PerformCommand(cmdPrintSheets); });
    player->Do([] {
        Push(OpenDialog(), u"toggleAll"_qs);
        OpenDialog().accept();
    });
    // Accepts the print dialog untouched, so the two sides are what sheets get by themselves.
    player->Do([] { OpenDialog().accept(); });
    player->Run();
    EXPECT_TRUE(printer.options.contains("sides=two-sided-long-edge"));
}

TEST_F(PlanOnPaper, AJobThatThePrinterRefusesIsAnAlert)
{
    TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    // The refusal must be set before the job is sent. The alert is expected to end with the
    // printer's name, "Test", and this reason.
    printer.refusal = "It accepts no jobs.";
    const AlertAnswers alerts({"OK"});
    In(cmdPrint, [](QDialog&) {});
    EXPECT_TRUE(alerts.Texts().join(u' ').endsWith(u"Test: It accepts no jobs."_qs));
}

TEST_F(PlanOnPaper, EachPaperKeepsItsScale)
{
    const TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    Pick(cmdDrawingSetupSize, "standardPaperSizes", u"A3"_qs);
    Given({LineShape({100, 100}, {200, 100})});
    db->CurrentList()[0].Select();
    // The printer only has A4, and a file has A3.
    const auto print = [&](const QStringList& scales, const QString& typed = {}, const char* part = nullptr) {
        In(cmdPrint, [&](QDialog& dialog) {
            if (part)
                ::Pick(dialog, "printArea", QString::fromLatin1(part));
            auto& printers = Find<QComboBox>(dialog, u"printers"_qs);
            QStringList suggested;
            for (const int place : {printers.count() - 1, 0}) {
                printers.setCurrentIndex(place);
                suggested << Find<QLineEdit>(dialog, u"scaleField"_qs).text();
            }
            EXPECT_EQ(suggested, scales);
            if (typed.isEmpty())
                return;
            Enter(dialog, u"scaleField"_qs, typed);
            for (const int place : {printers.count() - 1, 0}) {
                printers.setCurrentIndex(place);
                EXPECT_EQ(Find<QLineEdit>(dialog, u"scaleField"_qs).text(), typed + u".00"_qs);
            }
        });
    };
    print({u"100.00"_qs, u"100.00"_qs}, u"70"_qs);
    // The 70 typed before was used on the printer's A4, so A4 suggests it again while A3 stays at
    // 100. The 200 typed now is for a selection, and the next call shows that it is not kept.
    print({u"100.00"_qs, u"70.00"_qs}, u"200"_qs, "Selection");
    print({u"100.00"_qs, u"70.00"_qs});
    // The scale typed for A4 must not have become the scale of the drawing. Once that is set to
    // 0.5, the file suggests 50 and A4 still 70.
    EXPECT_EQ(db->PrintScale(), 1);
    db->SetPrintScale(0.5);
    print({u"50.00"_qs, u"70.00"_qs});
}

TEST_F(PlanOnPaper, PageSetupMakesRoomForTheMarginsOfThePrinter)
{
    // QMargins takes left, top, right and bottom, so the first printer needs the most room below.
    constexpr QMargins kWideBelow(18, 18, 18, 36), kNarrow(12, 12, 12, 12);
    Given({LineShape({100, 100}, {200, 100})});
    const auto expectPages = [&](const QString& pages) {
        In(cmdPrint,
           [&](QDialog& dialog) { EXPECT_EQ(Find<QLabel>(dialog, u"pageCount"_qs).text(), pages); });
    };
    const TGPoint before = db->PrintableSize();
    // The drawing fills the printable area exactly. Any printer that can print less of the page
    // therefore needs a second one.
    db->SetDrawingSize(before);
    {
        const TestPrinter printer({QPageSize::A4}, kWideBelow);
        expectPages(u"2"_qs);
        // Printing alone leaves the size as it was, even though it took two pages. Accepting Page
        // Setup is what brings the drawing down to one.
        EXPECT_EQ(db->DrawingSize(), before);
        In(cmdPageSetup, [](QDialog&) {});
        expectPages(u"1"_qs);
    }
    // The first printer went out of scope with its block, so this one takes its place. With its
    // smaller margins the drawing must end up at the size it began with.
    const TestPrinter another({QPageSize::A4}, kNarrow);
    In(cmdPageSetup, [](QDialog&) {});
    EXPECT_EQ(db->DrawingSize(), before) << "it needs less";
}

TEST_F(PlanOnPaper, PageSetupIsForThePrinterThatWasLookedAtLast)
{
    const TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    player->Do([] { PerformCommand(cmdPrint); });
    // The dialog is cancelled, which `In` cannot do, so the steps are queued here. Having the
    // printer in view is enough for the drawing to remember it.
    player->Do([] { OpenDialog().reject(); });
    player->Run();
    EXPECT_EQ(db->PrintInfo().settings.printerName, "Test");
}

TEST_F(PlanOnPaper, ThePrintAfterThatOfASelectionIsOfTheWholeDrawing)
{
    Given({LineShape({100, 100}, {200, 100}), LineShape({100, 150}, {200, 150})});
    db->SetDrawingSize(db->PrintableSize());
    const qsizetype whole = Printed().size();
    db->CurrentList()[0].Select();
    db->InvalSelectionInfo();
    // The lengths of the files stand in for their content: with one line instead of two, the file
    // must be shorter.
    const qsizetype selection =
        Printed([](QDialog& dialog) { ::Pick(dialog, "printArea", u"Selection"_qs); }).size();
    EXPECT_LT(selection, whole);
    db->UnselectAll(false);
    // With nothing selected the dialog must be back at the whole drawing, although the last print
    // was of a selection.
    Printed([](const QDialog& dialog) {
        EXPECT_EQ(Find<QComboBox>(dialog, u"printArea"_qs).currentText(), u"Entire Drawing"_qs);
        EXPECT_TRUE(Find<QComboBox>(dialog, u"printArea"_qs).isVisible());
    });
}

TEST_F(PlanOnPaper, TheSheetShowsThePagesOfTheLastPrintAtOnce)
{
    const double page = db->PrintableSize().h;
    const auto beginsAt = [this](double h) {
        const QImage seen = canvas->grab().toImage();
        const QPoint place = At({h, 50}).toPoint();
        // Looks for the colour of page breaks in three neighbouring pixels, because rounding can
        // put the line one pixel to either side.
        return std::ranges::any_of(std::array{-1, 0, 1}, [&](int aside) {
            return seen.pixel(place + QPoint(aside, 0)) == TG_DMA_Color::PageBreakColor().ToQColor().rgb();
        });
    };
    // Two pages wide and one high, so at first there is a single break across, at the width of one
    // page.
    db->SetDrawingSize(db->PrintableSize() * TGPoint(2, 1));
    db->SetUsePrinterPages(true);
    const auto size = InspectorFactories().Make(TGAssignedUUID::drawingSetupSizeID);
    size->setDb(db);
    size->view()->show();
    const auto pagesAcross = [&size] {
        // Lets the inspector take in the change before its field is read.
        QApplication::processEvents();
        return Find<QLineEdit>(*size->view(), u"drawingWidthStepper"_qs).text();
    };
    Seen();
    EXPECT_EQ(pagesAcross(), "2");
    EXPECT_TRUE(beginsAt(page));
    EXPECT_FALSE(beginsAt(page / 2));

    // At 200 percent a page covers half as much of the drawing. The breaks move to half a page,
    // and the drawing takes four pages instead of two.
    Printed([](const QDialog& dialog) { Enter(dialog, u"scaleField"_qs, u"200"_qs); });
    EXPECT_TRUE(beginsAt(page / 2));
    EXPECT_EQ(pagesAcross(), "4");

    // The scale is still 200 percent from the print before. One inch of overlap is 72 units on
    // paper, so pages begin every (page - 72) / 2 in the drawing. Four pages now fall 3 * 72 units
    // short of the width, and a fifth is needed.
    Printed([](const QDialog& dialog) { Enter(dialog, u"overlapTextField"_qs, u"1\""_qs); });
    EXPECT_EQ(pagesAcross(), "5");
    EXPECT_TRUE(beginsAt((page - 72) / 2));
    EXPECT_FALSE(beginsAt(page / 2));
}

TEST_F(PlanOnPaper, APaperThatIsChosenForAPrintIsForThatOneAlone)
{
    const auto width = [](const QByteArray& pdf) {
        return Platform::PdfPage::Read(pdf).at(0).MediaBox().width() / kMillimetre;
    };
    const auto inProperties = [](const std::function<void(QDialog&)>& work) {
        // `work` is copied, because the function returned here is called after the parameter is
        // gone.
        return [work](const QDialog& dialog) {
            // The button opens a second dialog and waits for it, so the work on that dialog is put
            // on a timer first. The timer finds it open, and the references stay valid until Push
            // returns.
            QTimer::singleShot(0, [&] {
                QDialog& properties = OpenDialog();
                work(properties);
                properties.accept();
            });
            Push(dialog, u"properties"_qs);
        };
    };
    Given({LineShape({100, 100}, {200, 100})});
    db->SetDrawingSize({480 * kMillimetre, 380 * kMillimetre});
    // The paper is given upright, 400 by 500 mm, but the drawing is wider than high. It is printed
    // on the paper turned sideways, hence the width of 500.
    db->PrintInfo().format.paperSize = {400 * kMillimetre, 500 * kMillimetre};
    EXPECT_NEAR(width(Printed()), 500, 0.4);
    // Accepting the properties without a change must leave the paper alone, even though it is no
    // standard size.
    EXPECT_NEAR(width(Printed(inProperties([](QDialog&) {}))), 500, 0.4);
    EXPECT_EQ(db->PaperSize().h, 500 * kMillimetre);
    EXPECT_TRUE(db->UsePrinterMargins());
    db->SetBeenSaved(true);
    db->UpdateChangeCount(TGDocumentChange::cleared);

    const auto turnToA3 = inProperties([](QDialog& properties) {
        ::Pick(properties, u"pageSizeCombo"_qs, u"A3"_qs);
        // A margin is changed along with the paper. Neither may reach the drawing, which must go
        // on using the margins of the printer.
        Find<QDoubleSpinBox>(properties, u"topMargin"_qs).setValue(15);
    });
    const QByteArray pdf = Printed([&](const QDialog& dialog) {
        turnToA3(dialog);
        // A3 lies sideways with 420 by 297 mm, and the drawing has 480 by 380. It is too large
        // both ways, so it takes two pages by two.
        EXPECT_EQ(Find<QLabel>(dialog, u"pageCount"_qs).text(), u"4"_qs);
    });
    EXPECT_NEAR(width(pdf), 420, 0.4);
    EXPECT_EQ(Platform::PdfPage::Read(pdf).size(), 4u);
    EXPECT_NEAR(width(Printed()), 500, 0.4) << "A3 was meant for that print alone";
    EXPECT_TRUE(db->UsePrinterMargins());
    EXPECT_FALSE(window->isWindowModified());
}

TEST_F(PlanOnPaper, ThePrinterIsToldWhichOfSeveralPapersOfOneSizeWasChosen)
{
    TestPrinter printer({QPageSize::A4}, {12, 12, 12, 12});
    Given({LineShape({100, 100}, {200, 100})});
    // Has the size of plain A4 but a name of its own, so the size alone cannot tell the printer
    // which paper is meant.
    const QString chosen = u"A4 (Full Bleed)"_qs;
    In(cmdPrint, [&](QDialog& dialog) {
        // Queued before the button is pushed, since Push waits for the dialog that it opens.
        QTimer::singleShot(0, [&] {
            ::Pick(OpenDialog(), u"pageSizeCombo"_qs, chosen);
            OpenDialog().accept();
        });
        Push(dialog, u"properties"_qs);
    });
    EXPECT_TRUE(printer.options.contains("media=A4.FB"));
    // The same choice made in Page Setup must reach the printer too. Plain A4 comes second, to
    // show that the special paper can be left again.
    for (const auto& [paper, told] : {std::pair(chosen, "media=A4.FB"), {u"A4"_qs, "media=A4"}}) {
        In(cmdPageSetup, [&](QDialog& dialog) { ::Pick(dialog, u"pageSizeCombo"_qs, paper); });
        In(cmdPrint, [](QDialog&) {});
        EXPECT_TRUE(printer.options.contains(told));
    }
}

TEST_F(PlanOnPaper, AnOpenedDrawingPrintsAsItDidBefore)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(u"plan.tx10"_qs);
    Pick(cmdDrawingSetupSize, "standardPaperSizes", u"A2"_qs);
    Given({LineShape({100, 100}, {1600, 1100})});
    // 595 by 842 units are A4. Without margins an A2 drawing takes two pages by two of it.
    db->PrintInfo().format.paperSize = {595, 842};
    db->SetUsePrinterMargins(false);
    db->SetPrintMargins({0, 0, 0, 0});
    const auto pages = [this] {
        std::vector<QSizeF> sizes;
        for (const Platform::PdfPage& page : Platform::PdfPage::Read(Printed()))
            sizes.push_back(page.MediaBox().size());
        return sizes;
    };
    const std::vector<QSizeF> before = pages();
    EXPECT_EQ(before.size(), 4u);
    ASSERT_TRUE(WriteFileWithXTNLTranslator(TessagramTranslator(), db, QUrl::fromLocalFile(path)));
    // From here on `Printed` works on the opened drawing. Equal page sizes mean that paper,
    // margins and number of pages have survived saving and opening.
    Show(OpenDocument(path));
    EXPECT_EQ(pages(), before);
}

TEST_F(PlanOnPaper, SheetsArePrintedInTheirSizeWhateverTheLastPrintWas)
{
    Pick(cmdDrawingSetupSize, "standardPaperSizes", u"A3"_qs);
    Given({LineShape({100, 100}, {200, 100})});
    db->Sheets() = {CreateSheet(db, u"Walls"_qs), CreateSheet(db, u"Wiring"_qs)};
    // Leaves behind what an earlier print might have: half scale and just the visible part. Sheets
    // must ignore both.
    db->SetPrintScale(0.5);
    TGPrinting::SetPrintSource(db->PrintInfo().dictionary, TGPrintSource::window);
    const QByteArray pdf = AllSheetsPrinted(u"2 on A3"_qs);
    ASSERT_EQ(Platform::PdfPage::Read(pdf).size(), 2u);
    const auto line = std::get<Platform::PdfOutline>(Platform::ReadPdfContent(pdf).at(0));
    // The line keeps its full 100 units; at the scale of the drawing it would have 50. That scale
    // must still be there afterwards.
    EXPECT_NEAR(line.path.length(), 100, 0.001);
    EXPECT_EQ(db->PrintScale(), 0.5);

    // 298 by 420 units are A6, so both A3 sheets are divided, into 16 pages each.
    db->PrintInfo().format.paperSize = {298, 420};
    EXPECT_EQ(Platform::PdfPage::Read(AllSheetsPrinted(u"32 on A6"_qs)).size(), 32u);
}

TEST_F(PlanOnPaper, APrintedFileGoesWhereTheDrawingIs)
{
    document->setFile(u"/plans/house 2.5.tx10"_qs, TessagramTranslator());
    Printed([](const QDialog& dialog) {
        // The name has a dot of its own. Just the last suffix gives way to "pdf", so "2.5" stays
        // whole. PrintInto then enters another path, and nothing is written to this folder.
        EXPECT_EQ(Find<QLineEdit>(dialog, u"filename"_qs).text(), u"/plans/house 2.5.pdf"_qs);
    });
}

TEST_F(PlanOnPaper, AFileOfThatNameIsReplacedOnceThatIsConfirmed)
{
    Given({LineShape({100, 100}, {200, 100})});
    const QByteArray first = Printed();
    QFile file(mFolder.filePath(u"plan.pdf"_qs));
    // Empties the file but leaves it in place, so the question about replacing it comes up and the
    // old content cannot pass for the new.
    EXPECT_TRUE(file.open(QFile::WriteOnly | QFile::Truncate));
    file.close();
    player->Do([] { PerformCommand(cmdPrint); });
    player->Do([&] {
        PrintInto(file.fileName(), OpenDialog());
        // Clicks the button as a user would. The question that follows is a dialog of its own and
        // is answered in the next step.
        Find<QDialogButtonBox>(OpenDialog()).button(QDialogButtonBox::Ok)->click();
    });
    player->Do([] { OpenDialog<QMessageBox>().button(QMessageBox::Yes)->click(); });
    player->Run();
    EXPECT_EQ(file.size(), first.size());
}

TEST_F(PlanOnPaper, PrintingSaysThatSomethingIsHidden)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->SelectAll();
    PerformCommand(cmdHideSelection);
    // The alert about the hidden line is answered with Cancel, so the print dialog should not
    // follow.
    const AlertAnswers answers({"Cancel"});
    player->Do([] { PerformCommand(cmdPrint); });
    player->Do([] {
        // Closes whatever dialog is open all the same, so that the run can end. With none open
        // there is nothing to do.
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
        // The mouse is moved a little off the level; the typed 5000 and 0 replace its place and
        // make the wall horizontal.
        Move({200, 110});
        TypeValues({u"5000"_qs, u"0"_qs});
        Key(Qt::Key_Return);
    });
    Step(advancedTextToolID, [&] {
        // The last click, away from the text, ends the typing.
        player->Move(At({100, 200})).Click(At({100, 200})).Type("Kitchen").Click({600, 400}).Run();
    });

    const QByteArray pdf = Printed();
    EXPECT_EQ(Platform::PdfPage::Read(pdf).size(), 1u);
    EXPECT_NEAR(Platform::PdfPage::Read(pdf)[0].MediaBox().width(), 420 * kMillimetre, 1);
    const std::vector<Platform::PdfElement> page = Platform::ReadPdfContent(pdf);
    // The elements are expected in the order they were drawn, first the wall and then the label.
    // The count is asserted because the lines below use both places.
    ASSERT_EQ(page.size(), 2u);
    // 5000 mm at 1 : 50 are 100 mm on paper, about 283.46 units.
    EXPECT_NEAR(std::get<Platform::PdfOutline>(page[0]).path.length(), 100 * kMillimetre, 0.001);
    EXPECT_EQ(std::get<Platform::PdfCaption>(page[1]).text, u"Kitchen"_qs);
    UndoAndRedoEverything();
}

TEST_F(PlanOnPaper, ADrawingIsToBeSavedOnlyWhereThePrintDialogHasChangedIt)
{
    Given({LineShape({100, 100}, {200, 100})});
    db->SetBeenSaved(true);
    db->UpdateChangeCount(TGDocumentChange::cleared);
    // A plain print, even one that changes from the printer to a file, leaves the drawing as
    // saved.
    Printed();
    EXPECT_FALSE(document->isEdited());
    // Crop marks are a setting that stays with the drawing, so this print does leave something to
    // save.
    Printed([](const QDialog& dialog) { dialog.findChild<QAbstractButton*>("cropMarksButton")->click(); });
    EXPECT_TRUE(document->isEdited());
}
