// Page Setup, Print and Print Sheets.

#include "BMUtilities/Alerts.h"
#include "Platform/PrintToFile.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/Printing/PrintDialogs.h"
#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Pickboard/TGPickboardWindow.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QAbstractButton>
#include <QApplication>
#include <QDialogButtonBox>
#include <QLoggingCategory>
#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>
#include <QTabWidget>

namespace {

using Platform::PrintInfo;

/// Dialogs round a paper to whole points, so one that the user has left alone keeps its exact size.
void TakePaper(TGPtr<TGDB> db, const PrintInfo& chosen)
{
    Platform::PageFormat format = chosen.format;
    const Platform::PageFormat& before = db->PrintInfo().format;
    const QSizeF difference = format.paperSize - before.paperSize;
    if (std::abs(difference.width()) < 1 && std::abs(difference.height()) < 1) {
        format.paperSize = before.paperSize;
        format.paperName = before.paperName;
    }
    if (format == before)
        return;
    db->PrintInfo().format = format;
    db->SetPrintMargins(db->PrintMargins()); // tells all who show pages
}

/// But for what a dialog's change of units has rounded away.
bool AreAlike(const QMarginsF& one, const QMarginsF& other)
{
    constexpr double kRounding = 0.4; // it may count in hundredths of an inch
    const QMarginsF off = one - other;
    return std::max({std::abs(off.left()), std::abs(off.top()), std::abs(off.right()),
                     std::abs(off.bottom())}) < kRounding;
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
    PrintInfo info = db->PrintInfo();
    const TGEdgeInsets inForce = db->PrintMargins();
    const QMarginsF shown(inForce.left, inForce.top, inForce.right, inForce.bottom);
    info.margins = shown;
    QPrinter printer;
    info.ApplyTo(printer);
    if (NewPageSetupDialog(printer)->exec() != QDialog::Accepted || !db)
        return;
    info.ReadFrom(printer);
    TakePaper(db, info);
    if (AreAlike(info.margins, shown))
        return;
    db->SetUsePrinterMargins(false); // or what was typed would have no effect
    db->SetPrintMargins(
        {info.margins.top(), info.margins.left(), info.margins.bottom(), info.margins.right()});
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

/// The tab is the first that the options show. They open by themselves when a part of the drawing is printed:
/// that choice is saved with it, and must be seen.
void ShowFirst(QPrintDialog& dialog, QWidget& tab, bool opensOptions)
{
    for (QWidget* parent = tab.parentWidget(); parent; parent = parent->parentWidget())
        if (auto* const tabs = qobject_cast<QTabWidget*>(parent))
            tabs->setCurrentWidget(&tab);
    const auto* const buttons = dialog.findChild<QDialogButtonBox*>();
    for (QAbstractButton* const button : buttons ? buttons->buttons() : QList<QAbstractButton*>())
        if (buttons->buttonRole(button) == QDialogButtonBox::ResetRole) { // "Options >>"
            if (opensOptions && !tab.isVisibleTo(&dialog))
                button->click();
            // They make the dialog twice as high.
            QObject::connect(
                button, &QAbstractButton::clicked, &dialog, [&dialog] { KeepOnScreen(dialog); },
                Qt::QueuedConnection);
        }
}

/// Lets the user choose printer, paper and, where `withOptions`, the job's own options. False on Cancel.
bool AskForPrinter(TGPtr<TGDB> db, PrintInfo& job, QPrinter& printer, bool withOptions)
{
    job.ApplyTo(printer);
    QPrintDialog dialog(&printer, QApplication::activeWindow());
    dialog.setOption(QAbstractPrintDialog::PrintSelection, false);
    auto* const settings = withOptions ? new TGPrintSettings(db, job) : nullptr;
    if (settings)
        dialog.setOptionTabs({settings});
    if (settings)
        ShowFirst(dialog, *settings, TGPrinting::PrintSource(job.dictionary) != TGPrintSource::drawing);
    if (dialog.exec() != QDialog::Accepted || !db)
        return false;
    if (settings)
        settings->EndEdits();
    job.ReadFrom(printer);
    TakePaper(db, job);
    return true;
}

PrintInfo NewJob(TGDrawingDocument& document)
{
    PrintInfo job = *document.PrintInfo();
    job.settings = {
        .jobName = document.DisplayName(), .printerName = job.settings.printerName, .outputFile = {}};
    return job;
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
                 printer, [&] { return view.print(printer); }, &problem))
        Error(LocalizedText(u"The drawing could not be printed."_qs),
              QStringList{job.settings.outputFile, problem}.join(u'\n').trimmed());
}

void printDocument(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    if (!TGDrawingToolBase::drawingWillBePrinted(*db))
        return;
    SayWhichReferencesChanged(db);
    PrintInfo job = NewJob(document);
    TGPrinting::SetCropMarks(job.dictionary, db->CropMarks());
    TGPrinting::EnterDefaults(job.dictionary);
    const QVariantMap before = job.dictionary;
    QPrinter printer(QPrinter::HighResolution);
    if (!checkPrintHiddenObjects(db) || !db || !AskForPrinter(db, job, printer, true))
        return;
    db->SetCropMarks(TGPrinting::CropMarks(job.dictionary));
    db->SetPrintScale(job.format.scale);
    db->PrintInfo().dictionary = job.dictionary;
    if (job.dictionary != before)
        db->NoteChange();
    db->PrintInfo().settings.printerName = job.settings.printerName;
    Print(db, job, printer);
}

void printSheets(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    if (!TGDrawingToolBase::drawingWillBePrinted(*db))
        return;
    SayWhichReferencesChanged(db);
    PrintInfo job = NewJob(document);
    job.dictionary.clear(); // whole sheets, plainly
    QPrinter printer(QPrinter::HighResolution);
    TGPrintSheetsDialog dialog(db);
    if (dialog.runModal() == BMDialogBase::kAccepted && db && checkPrintHiddenObjects(db) && db &&
        AskForPrinter(db, job, printer, false))
        Print(db, job, printer, dialog.tickedSheets());
}

const Commands kCommands(Commands::KeepingTheEntry,
                         {{cmdPageSetup, runPageLayout},
                          {cmdPrint, printDocument},
                          {cmdPrintSheets, printSheets,
                           [](TGDrawingDocument& document) { return !document.DB()->Sheets().empty(); }}});

} // namespace
