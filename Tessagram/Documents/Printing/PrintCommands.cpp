// The commands Page Setup, Print and Print Sheets.

#include "BMUtilities/Alerts.h"
#include "Platform/PrintToFile.h"
#include "Platform/SendToPrinter.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/Printing/PageBoxes.h"
#include "Tessagram/Documents/Printing/PrintDialogs.h"
#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QAbstractButton>
#include <QApplication>
#include <QBoxLayout>
#include <QChildEvent>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QDir>
#include <QFileInfo>
#include <QLineEdit>
#include <QLoggingCategory>
#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>
#include <QRadioButton>
#include <QTabWidget>

namespace {

using Platform::PrintInfo;

TGEdgeInsets Insets(const QMarginsF& margins)
{
    return {margins.top(), margins.left(), margins.bottom(), margins.right()};
}

PrintInfo NewJob(TGDrawingDocument& document)
{
    Platform::KeepLookingForPrinters();
    PrintInfo job = *document.PrintInfo();
    job.settings = {
        .jobName = document.DisplayName(), .printerName = job.settings.printerName, .outputFile = {}};
    TGPrinting::SetUsePrinterMargins(job.dictionary, document.DB()->UsePrinterMargins());
    return job;
}

void KeepPage(TGPtr<TGDB> db, PrintInfo& job)
{
    const bool usePrinterMargins = TGPrinting::UsePrinterMargins(job.dictionary);
    if (job.format == db->PrintInfo().format && job.margins == db->PrintInfo().margins &&
        usePrinterMargins == db->UsePrinterMargins())
        return;
    db->PrintInfo().format = job.format;
    db->SetUsePrinterMargins(usePrinterMargins);
    db->SetPrintMargins(Insets(job.margins)); // also notifies everything that shows pages
    db->UpdateChangeCount(TGDocumentChange::done);
}

/// Makes the system's dialogs start with the current margins.
void ApplyWithMargins(PrintInfo job, QPrinter& printer)
{
    job.margins = TGPrinting::Margins(job);
    job.ApplyTo(printer);
}

/// Suppresses a Qt warning that the dialog can't be used without a printer, which is wrong.
std::unique_ptr<QPageSetupDialog> NewPageSetupDialog(QPrinter& printer)
{
    QLoggingCategory& messages = *QLoggingCategory::defaultCategory();
    const bool showsWarnings = messages.isWarningEnabled();
    messages.setEnabled(QtWarningMsg, false);
    auto dialog = std::make_unique<QPageSetupDialog>(&printer, QApplication::activeWindow());
    messages.setEnabled(QtWarningMsg, showsWarnings);
    return dialog;
}

/// Makes the page above the buttons of a system's dialog scroll if the screen is too small.
void LetPageScroll(const QDialog& dialog)
{
    auto* const column = qobject_cast<QBoxLayout*>(dialog.layout());
    if (!column)
        return;
    auto* const page = new ScrollingPage(column->itemAt(0)->widget());
    column->insertWidget(0, page);
    page->MeasureWindow();
}

/// Limits each margin to the default: a larger one was only needed by another printer.
QMarginsF UsualOrLess(const QMarginsF& margins)
{
    const QMarginsF usual = Platform::PageFormat().printerMargins;
    return usual - ((usual - margins) | QMarginsF());
}

void runPageLayout(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    PrintInfo job = NewJob(document);
    QPrinter printer;
    ApplyWithMargins(job, printer);
    const auto dialog = NewPageSetupDialog(printer);
    LetPageScroll(*dialog);
    PageBoxes boxes(*dialog, job);
    if (dialog->exec() != QDialog::Accepted || !db)
        return;
    boxes.ReadChanges(job);
    Platform::PageFormat printed = job.format;
    if (!printer.printerName().isEmpty())
        printed.printerMargins = UsualOrLess(printed.printerMargins);
    printed.FitTo(printer);
    job.format.printerMargins = printed.printerMargins; // the paper may have been set up for another printer
    const bool isOtherPaper = job.format.paperSize != db->PrintInfo().format.paperSize;
    const TGPoint size = db->DrawingSize();
    KeepWholePages(*db, [&] { KeepPage(db, job); });
    SayUntilNextPress(u"The drawing keeps its size: change it in Drawing ▸ Drawing Setup"_qs,
                      isOtherPaper && db->DrawingSize() == size && !FillsItsPaper(*db));
}

/// Asks before printing if there are hidden objects, since people forget about them.
bool checkPrintHiddenObjects(TGPtr<TGDB> db)
{
    for (TGObjectIterator each(db, false, &TGObject::Hidden, VisibleLayers); each.Next();) {
        if (!each.Object()->Deleted())
            return Confirm(LocalizedText(u"Some objects are hidden and will not be printed."_qs));
    }
    return true;
}

/// Waits for the system's "Properties" dialog, which is created when first opened, and again whenever another
/// printer is chosen.
class PropertiesReader : public QObject
{
public:
    PropertiesReader(QPrintDialog& dialog, PrintInfo& job, std::function<void()> didChange)
        : mJob(job), mDidChange(std::move(didChange))
    {
        dialog.installEventFilter(this);
    }

private:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() != QEvent::ChildPolished)
            return false;
        auto* const properties = qobject_cast<QDialog*>(static_cast<QChildEvent*>(event)->child());
        if (!properties)
            return false;
        connect(properties, &QDialog::accepted, this, [this, boxes = PageBoxes(*properties, mJob)]() mutable {
            boxes.ReadChanges(mJob);
            mDidChange();
        });
        return false;
    }

    PrintInfo& mJob;
    const std::function<void()> mDidChange;
};

/// Expands the options of the dialog, and shows `tab`.
void ShowOptions(const QPrintDialog& dialog, QWidget& tab)
{
    for (QWidget* parent = tab.parentWidget(); parent; parent = parent->parentWidget())
        if (auto* const tabs = qobject_cast<QTabWidget*>(parent))
            tabs->setCurrentWidget(&tab);
    const auto* const buttons = dialog.findChild<QDialogButtonBox*>();
    for (QAbstractButton* const button : buttons ? buttons->buttons() : QList<QAbstractButton*>())
        if (buttons->buttonRole(button) == QDialogButtonBox::ResetRole) // "Options >>"
            button->click();
}

/// Qt ignores what is typed there.
void HideListOfPages(const QPrintDialog& dialog)
{
    for (const QString& name : {u"pagesRadioButton"_qs, u"pagesLineEdit"_qs})
        if (auto* const control = dialog.findChild<QWidget*>(name))
            control->hide();
}

/// Uses the drawing's page format, as far as the printer supports it.
void TakePage(const TGDB& db, PrintInfo& job, QPrinter& printer)
{
    const double scale = job.format.scale;
    job.format = db.PrintInfo().format;
    job.format.scale = scale;
    job.format.FitTo(printer);
    job.margins = db.PrintInfo().margins;
    TGPrinting::SetUsePrinterMargins(job.dictionary, db.UsePrinterMargins());
    job.settings.printerName = printer.printerName();
    ApplyWithMargins(job, printer);
}

/// Whether the job uses the paper of Page Setup.
bool IsOnOwnPaper(const TGDB& db, const PrintInfo& job)
{
    const auto paper = [](const PrintInfo& info) { return ExactPaperSize(TGPoint(info.format.paperSize)); };
    return paper(job) == paper(db.PrintInfo());
}

const QString kScaleOnOtherPaper = u"TGPrintScaleOnOtherPaper"_qs;

/// The scale that was last typed for any other paper, or else that for the drawing's own.
double ScaleOnOtherPaper(const QVariantMap& options, double onOwnPaper)
{
    const double scale = options.value(kScaleOnOtherPaper).toDouble();
    return scale > 0 ? scale : onOwnPaper;
}

/// Keeps the scale for the next print on such paper. That of a printed part is only for one job.
void KeepScale(TGDB& db, PrintInfo& job)
{
    if (TGPrinting::PrintSource(job.dictionary) != TGPrintSource::drawing)
        return;
    if (IsOnOwnPaper(db, job))
        db.SetPrintScale(job.format.scale);
    else if (job.format.scale != ScaleOnOtherPaper(job.dictionary, db.PrintScale()))
        job.dictionary.insert(kScaleOnOtherPaper, job.format.scale);
}

/// The suggested file name, in the same folder as for "Save as PDF".
QString FileBeside(const TGDrawingDocument& document)
{
    return QDir::home().filePath(BesideFile(document, WithoutExtension(document.DisplayName()) + u".pdf"_qs));
}

/// Lets the user choose the printer and paper for this job, in a dialog with our own tab. Returns false if
/// the user cancels.
bool AskForPrinter(TGDrawingDocument& document, PrintInfo& job, QPrinter& printer,
                   std::unique_ptr<FormPane> ownTab, QPrinter::DuplexMode sides)
{
    const TGPtr<TGDB> db = document.DB();
    job.settings.ApplyTo(printer);
    const double onOwnPaper = job.format.scale, onOtherPaper = ScaleOnOtherPaper(job.dictionary, onOwnPaper);
    double suggested = onOwnPaper;
    const auto suggestScale = [&] {
        if (db && job.format.scale == suggested) // otherwise it was typed in this dialog
            job.format.scale = suggested = IsOnOwnPaper(*db, job) ? onOwnPaper : onOtherPaper;
    };
    TakePage(*db, job, printer);
    suggestScale();
    QPrintDialog dialog(&printer, QApplication::activeWindow());
    dialog.setOption(QAbstractPrintDialog::PrintSelection, false);
    if (auto* const file = dialog.findChild<QLineEdit*>(u"filename"_qs))
        file->setText(FileBeside(document));
    FormPane& tab = *ownTab;
    auto* const page = new ScrollingPage(ownTab.release());
    page->setWindowTitle(tab.windowTitle());
    dialog.setOptionTabs({page});
    ShowOptions(dialog, *page);
    page->MeasureWindow();
    dialog.layout()->activate();
    dialog.resize(dialog.size().boundedTo(RoomForWindow(dialog))); // it has grown with the options
    HideListOfPages(dialog);
    // Qt keeps what was clicked when another printer is chosen, even if the first one has no such option.
    if (auto* const oneSide = dialog.findChild<QRadioButton*>(u"noDuplex"_qs);
        oneSide && sides == QPrinter::DuplexNone)
        emit oneSide->clicked();
    if (const auto* const printers = dialog.findChild<QComboBox*>(u"printers"_qs))
        QObject::connect(printers, &QComboBox::currentIndexChanged, &tab, [&] {
            if (db)
                TakePage(*db, job, printer);
            suggestScale();
            tab.Refresh();
        });
    const PropertiesReader reader(dialog, job, [&] {
        suggestScale();
        tab.Refresh();
    });
    const bool isAccepted = dialog.exec() == QDialog::Accepted;
    if (db) // if the user cancels because of too many pages, Page Setup should show this printer
        db->PrintInfo().settings.printerName = job.settings.printerName;
    if (!isAccepted || !db)
        return false;
    tab.EndEdits();
    job.settings.ReadFrom(printer);
    job.ApplyTo(printer);
    return true;
}

void Print(TGPtr<TGDB> db, const PrintInfo& job, QPrinter& printer, std::vector<TGSheet> sheets = {})
{
    TGCanvasPrintView view(db, job);
    view.setSheetsToPrint(std::move(sheets));
    QString problem;
    if (view.pageCount() == 0)
        Error(LocalizedText(u"There is nothing to print."_qs),
              LocalizedText(
                  u"Nothing is selected in the drawing, or the margins leave no room on the paper."_qs));
    else if (!Platform::PrintWhole(
                 printer, [&](Platform::PdfLayers* layers) { return view.print(printer, layers); }, &problem))
        Error(LocalizedText(u"The drawing could not be printed."_qs),
              QStringList{job.settings.outputFile, problem}.join(u'\n').trimmed());
}

void printDocument(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    TGDrawingToolBase::drawingWillBePrinted(*db);
    SayWhichReferencesChanged(db);
    PrintInfo job = NewJob(document);
    TGPrinting::SetCropMarks(job.dictionary, db->CropMarks());
    TGPrinting::EnterDefaults(job.dictionary);
    // Printing the selection or the visible part applies to one job only.
    TGPrinting::SetPrintSource(job.dictionary, TGPrintSource::drawing);
    const QVariantMap before = job.dictionary;
    QPrinter printer(QPrinter::HighResolution);
    constexpr auto kOneSide = QPrinter::DuplexNone; // the pages of a plan are joined
    printer.setDuplex(kOneSide);
    if (!checkPrintHiddenObjects(db) || !db ||
        !AskForPrinter(document, job, printer, std::make_unique<TGPrintSettings>(db, job), kOneSide))
        return;
    db->SetCropMarks(TGPrinting::CropMarks(job.dictionary));
    const double scaleBefore = db->PrintScale();
    KeepScale(*db, job);
    QVariantMap& kept = db->PrintInfo().dictionary;
    kept = job.dictionary;
    TGPrinting::SetPrintSource(kept, TGPrintSource::drawing);
    TGPrinting::SetUsePrinterMargins(kept, db->UsePrinterMargins());
    if (kept != before || db->PrintScale() != scaleBefore) {
        db->InvalWindow();                             // the canvas shows the pages
        db->UpdateChangeCount(TGDocumentChange::done); // updates the window's title at once
    }
    Print(db, job, printer);
}

void printSheets(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    TGDrawingToolBase::drawingWillBePrinted(*db);
    SayWhichReferencesChanged(db);
    PrintInfo job = NewJob(document);
    job.dictionary = {}; // whole sheets without options
    TGPrinting::SetUsePrinterMargins(job.dictionary, db->UsePrinterMargins());
    job.format.scale = 1;
    QPrinter printer(QPrinter::HighResolution);
    TGPrintSheetsDialog dialog(db);
    if (dialog.runModal() != BMDialogBase::kAccepted || !db || !checkPrintHiddenObjects(db) || !db)
        return;
    const std::vector<TGSheet> sheets = dialog.tickedSheets();
    if (AskForPrinter(document, job, printer, std::make_unique<TGSheetPages>(db, job, sheets.size()),
                      QPrinter::DuplexAuto))
        Print(db, job, printer, sheets);
}

const Commands kCommands(Commands::KeepingTheEntry,
                         {{cmdPageSetup, runPageLayout},
                          {cmdPrint, printDocument},
                          {cmdPrintSheets, printSheets,
                           [](TGDrawingDocument& document) { return !document.DB()->Sheets().empty(); }}});

} // namespace
