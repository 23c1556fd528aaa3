// Page Setup, Print and Print Sheets.

#include "BMUtilities/Alerts.h"
#include "Platform/PrintToFile.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Printing/PageBoxes.h"
#include "Tessagram/Documents/Printing/PrintDialogs.h"
#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QAbstractButton>
#include <QApplication>
#include <QChildEvent>
#include <QDialogButtonBox>
#include <QDir>
#include <QFileInfo>
#include <QLineEdit>
#include <QLoggingCategory>
#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>
#include <QTabWidget>

namespace {

using Platform::PrintInfo;

TGEdgeInsets Insets(const QMarginsF& margins)
{
    return {margins.top(), margins.left(), margins.bottom(), margins.right()};
}

PrintInfo NewJob(TGDrawingDocument& document)
{
    PrintInfo job = *document.PrintInfo();
    job.settings = {
        .jobName = document.DisplayName(), .printerName = job.settings.printerName, .outputFile = {}};
    TGPrinting::SetUsePrinterMargins(job.dictionary, document.DB()->UsePrinterMargins());
    return job;
}

/// The drawing keeps the paper and the margins that were chosen for a job. Its scale is another matter.
void KeepPage(TGPtr<TGDB> db, PrintInfo& job)
{
    Platform::PageFormat format = job.format;
    format.scale = db->PrintScale();
    const bool usePrinterMargins = TGPrinting::UsePrinterMargins(job.dictionary);
    if (format == db->PrintInfo().format && job.margins == db->PrintInfo().margins &&
        usePrinterMargins == db->UsePrinterMargins())
        return;
    db->PrintInfo().format = format;
    db->SetUsePrinterMargins(usePrinterMargins);
    db->SetPrintMargins(Insets(job.margins)); // tells all who show pages
    db->UpdateChangeCount(TGDocumentChange::done);
}

/// The system's dialogs begin with the margins in force.
void ApplyWithMargins(PrintInfo job, QPrinter& printer)
{
    job.margins = TGPrinting::Margins(job);
    job.ApplyTo(printer);
}

/// All but paper and margins: where nobody has touched those, the system tells the first paper of its list.
void ReadPrinter(PrintInfo& job, const QPrinter& printer)
{
    PrintInfo chosen = job;
    chosen.ReadFrom(printer);
    job.format.printerMargins = chosen.format.printerMargins;
    job.settings = chosen.settings;
}

/// Without any printer the toolkit warns that its dialog cannot be used, though it can.
std::unique_ptr<QPageSetupDialog> NewPageSetupDialog(QPrinter& printer)
{
    QLoggingCategory& messages = *QLoggingCategory::defaultCategory();
    const bool showsWarnings = messages.isWarningEnabled();
    messages.setEnabled(QtWarningMsg, false);
    auto dialog = std::make_unique<QPageSetupDialog>(&printer, QApplication::activeWindow());
    messages.setEnabled(QtWarningMsg, showsWarnings);
    return dialog;
}

void runPageLayout(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    PrintInfo job = NewJob(document);
    QPrinter printer;
    ApplyWithMargins(job, printer);
    const auto dialog = NewPageSetupDialog(printer);
    PageBoxes boxes(*dialog, job);
    if (dialog->exec() != QDialog::Accepted || !db)
        return;
    boxes.ReadChanges(job);
    ReadPrinter(job, printer);
    KeepWholePages(*db, [&] { KeepPage(db, job); });
}

/// Hidden objects are not printed, and it is easy to forget that there are some.
bool checkPrintHiddenObjects(TGPtr<TGDB> db)
{
    for (TGObjectIterator each(db, false, &TGObject::Hidden, VisibleLayers); each.Next();) {
        if (!each.Object()->Deleted())
            return Confirm(LocalizedText(u"Some objects are hidden and will not be printed."_qs));
    }
    return true;
}

/// Desktops tell a window only after a while how large it has become.
class StaysOnScreen : public QObject
{
public:
    explicit StaysOnScreen(QWidget& window) : QObject(&window) { window.installEventFilter(this); }

private:
    bool eventFilter(QObject* window, QEvent* event) override
    {
        if (event->type() == QEvent::Resize)
            QMetaObject::invokeMethod(
                this, [window] { KeepOnScreen(static_cast<QWidget&>(*window)); }, Qt::QueuedConnection);
        return false;
    }
};

/// Waits for the system's "Properties", which are made when they are first asked for and each time that
/// another printer is chosen.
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

/// The tab is the first that the options show.
void ShowFirst(QPrintDialog& dialog, QWidget& tab, bool opensOptions)
{
    for (QWidget* parent = tab.parentWidget(); parent; parent = parent->parentWidget())
        if (auto* const tabs = qobject_cast<QTabWidget*>(parent))
            tabs->setCurrentWidget(&tab);
    const auto* const buttons = dialog.findChild<QDialogButtonBox*>();
    for (QAbstractButton* const button : buttons ? buttons->buttons() : QList<QAbstractButton*>())
        if (buttons->buttonRole(button) == QDialogButtonBox::ResetRole && opensOptions && // "Options >>"
            !tab.isVisibleTo(&dialog))
            button->click();
}

/// What was chosen for one print is saved, and must be seen before it acts again.
bool HasSurprises(const TGDB& db, PrintInfo& job)
{
    QVariantMap plain;
    TGPrinting::SetUsePrinterMargins(plain, TGPrinting::UsePrinterMargins(job.dictionary)); // no option
    TGPrinting::EnterDefaults(plain);
    const auto options = plain.asKeyValueRange();
    const bool isPlain = std::ranges::all_of(
        options, [&](const auto& option) { return job.dictionary.value(option.first) == option.second; });
    return !isPlain || IsMadeForOtherPaper(db, job.format) || job.format.scale != 1;
}

/// Where "Save as PDF" begins, too.
QString FileBeside(const TGDrawingDocument& document)
{
    const QFileInfo file(document.filePath());
    const QDir folder = document.filePath().isEmpty() ? QDir::home() : file.dir();
    return folder.filePath(WithoutExtension(document.DisplayName()) + u".pdf"_qs);
}

/// Lets the user choose printer and paper, with a tab of our own that follows. False on Cancel.
bool AskForPrinter(TGDrawingDocument& document, PrintInfo& job, QPrinter& printer,
                   std::unique_ptr<FormPane> ownTab, bool opensOptions)
{
    const TGPtr<TGDB> db = document.DB();
    ApplyWithMargins(job, printer);
    QPrintDialog dialog(&printer, QApplication::activeWindow());
    dialog.setOption(QAbstractPrintDialog::PrintSelection, false);
    if (auto* const file = dialog.findChild<QLineEdit*>(u"filename"_qs))
        file->setText(FileBeside(document));
    FormPane& tab = *ownTab;
    dialog.setOptionTabs({ownTab.release()});
    ShowFirst(dialog, tab, opensOptions);
    new StaysOnScreen(dialog);
    const PropertiesReader reader(dialog, job, [&tab] { tab.Refresh(); });
    if (dialog.exec() != QDialog::Accepted || !db)
        return false;
    tab.EndEdits();
    ReadPrinter(job, printer);
    job.ApplyTo(printer);
    KeepPage(db, job);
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
                  u"Nothing is selected on the sheet, or the margins leave no room on the paper."_qs));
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
    // What was selected or in view for one print is not meant for the next.
    TGPrinting::SetPrintSource(job.dictionary, TGPrintSource::drawing);
    const QVariantMap before = job.dictionary;
    QPrinter printer(QPrinter::HighResolution);
    if (!checkPrintHiddenObjects(db) || !db ||
        !AskForPrinter(document, job, printer, std::make_unique<TGPrintSettings>(db, job),
                       HasSurprises(*db, job)))
        return;
    db->SetCropMarks(TGPrinting::CropMarks(job.dictionary));
    const bool isRescaled = job.format.scale != db->PrintScale();
    db->SetPrintScale(job.format.scale);
    QVariantMap& kept = db->PrintInfo().dictionary;
    kept = job.dictionary;
    TGPrinting::SetPrintSource(kept, TGPrintSource::drawing);
    if (kept != before || isRescaled) {
        db->InvalWindow();                             // the sheet shows the pages
        db->UpdateChangeCount(TGDocumentChange::done); // the window's title shows it at once
    }
    db->PrintInfo().settings.printerName = job.settings.printerName;
    Print(db, job, printer);
}

void printSheets(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    TGDrawingToolBase::drawingWillBePrinted(*db);
    SayWhichReferencesChanged(db);
    PrintInfo job = NewJob(document);
    job.dictionary = {}; // whole sheets, plainly
    TGPrinting::SetUsePrinterMargins(job.dictionary, db->UsePrinterMargins());
    job.format.scale = 1;
    QPrinter printer(QPrinter::HighResolution);
    TGPrintSheetsDialog dialog(db);
    if (dialog.runModal() != BMDialogBase::kAccepted || !db || !checkPrintHiddenObjects(db) || !db)
        return;
    const std::vector<TGSheet> sheets = dialog.tickedSheets();
    if (AskForPrinter(document, job, printer, std::make_unique<TGSheetPages>(db, job, sheets.size()), true))
        Print(db, job, printer, sheets);
}

const Commands kCommands(Commands::KeepingTheEntry,
                         {{cmdPageSetup, runPageLayout},
                          {cmdPrint, printDocument},
                          {cmdPrintSheets, printSheets,
                           [](TGDrawingDocument& document) { return !document.DB()->Sheets().empty(); }}});

} // namespace
