/*
 * Builds the panes that the print dialog shows in its own tab, and the dialog for choosing sheets.
 * The controls for a drawing write directly into the caller's print job, and a refresh compares
 * this job with the last one shown to decide whether the preview must be drawn again. Page counts,
 * the scale and the preview all come from a TGCanvasPrintView made on the spot from the job, so
 * they follow its current options. For sheets, the pane only reports a page count, and the dialog
 * returns the ticked sheets.
 */
#include "Tessagram/Documents/Printing/PrintDialogs.h"

#include "Tessagram/Documents/Printing/TGCanvasPrintView.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/Forms/PaperUnits.h"

#include <QDialogButtonBox>
#include <QListWidget>
#include <QPageSize>
#include <QPrintPreviewWidget>
#include <QPrinter>
#include <QPushButton>

namespace {

constexpr double kSmallestPercent = 1, kLargestPercent = 10'000;
constexpr int kPreviewHeight = 150;

} // namespace

// Keeps a reference to the job, also in the callbacks of the controls, so the job must outlive
// this pane. Only mShown is a copy, to notice later changes.
TGPrintSettings::TGPrintSettings(TGPtr<TGDB> db, Platform::PrintInfo& job)
    : FormPane(u"TGPrintSettings"_qs), mJob(job), mShown(job), mPreviewPrinter(std::make_unique<QPrinter>()),
      mPreview(new QPrintPreviewWidget(mPreviewPrinter.get()))
{
    using namespace TGPrinting;
    QVariantMap& options = job.dictionary;
    setDb(db);
    setWindowTitle(Text(u"Drawing"_qs));
    // These two turn a getter and a setter of TGPrinting into callbacks for a control. They refer
    // to the job's own dictionary, which is still there when the constructor has returned.
    const auto read = [&options](auto get) { return [&options, get] { return get(options); }; };
    // T follows from the setter, so the callback accepts just the type that this option stores.
    const auto store = [&options]<typename T>(void (*set)(QVariantMap&, T)) {
        return [&options, set](T value) { set(options, value); };
    };

    choice({"printArea", "Print:"}, {"Entire Drawing", "Selection", "Window"}, read(PrintSource),
           store(SetPrintSource));
    choice({"printLocation", "Place at:"}, {"Top Left", "Center of Printable Area", "Center of Paper"},
           read(PrintPageLocation), store(SetPrintPageLocation));
    // Shows the scale that the print view works out, but stores a typed one in the job: 50 becomes
    // 0.5.
    number(
        {"scaleField", "Scale:"}, [db, &job] { return TGCanvasPrintView(db, job).scale() * 100; },
        [&job](double percent) { job.format.scale = percent / 100; })
        .Range(kSmallestPercent, kLargestPercent)
        .Suffix(u"%"_qs);
    line({"pages", "Pages:"}, [&] {
        label("pageCount", [db, &job] { return QString::number(TGCanvasPrintView(db, job).pageCount()); });
        check({"singlePageButton", "Shrink to one page"}, read(SinglePage), store(SetSinglePage));
    });
    // The overlap only matters between pages, so it can't be edited while the drawing is shrunk to
    // one page.
    length({"overlapTextField", "Pages overlap by:"}, read(PageOverlap), store(SetPageOverlap))
        .Range(0)
        .InUnits(PaperUnits)
        .EnabledWhen([&options] { return !SinglePage(options); });
    line("pageMarks", [&] {
        check({"printPageBreaksButton", "Page breaks"}, read(TGPrintSettingPrintPageBreaks),
              store(SetTGPrintSettingPrintPageBreaks));
        // Crop marks are available only if the entire drawing is printed and doesn't already fill
        // the paper.
        check({"cropMarksButton", "Crop marks"}, read(CropMarks), store(SetCropMarks))
            .Tip(u"In the margins, at the corners of the drawing"_qs)
            .EnabledWhen([db, &job] {
                return PrintSource(job.dictionary) == TGPrintSource::drawing &&
                       !FillsItsPaper(*db, job.format);
            });
        check({"printTimestampButton", "Time stamp"}, read(PrintTimestamp), store(SetPrintTimestamp));
    });
    line("content", [&] {
        check({"printPointsButton", "Points"}, read(PrintPoints), store(SetPrintPoints));
        check({"printGrayPatternsButton", "Gray patterns for translucent layers"}, read(PrintGrayPatterns),
              store(SetPrintGrayPatterns));
    });

    mPreview->setZoomMode(QPrintPreviewWidget::FitInView);
    mPreview->setMinimumHeight(kPreviewHeight);
    mPreview->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    connect(mPreview, &QPrintPreviewWidget::paintRequested, this,
            [this](QPrinter* printer) { paintPreview(*printer); });
    custom("preview", mPreview);
}

TGPrintSettings::~TGPrintSettings()
{
    // As a child widget, the preview would otherwise be deleted by the base class, after the
    // members and thus after its printer.
    delete mPreview; // before the printer, which it uses
}

void TGPrintSettings::DidRefresh()
{
    // An unchanged job needs no new preview, which would lay out and paint the pages again.
    if (mShown == mJob)
        return;
    mShown = mJob;
    if (mPreview->isVisible())
        mPreview->updatePreview();
}

void TGPrintSettings::paintPreview(QPrinter& printer)
{
    // Keeps the preview quick if a large scale spreads the drawing over many pages.
    constexpr quint32 kMostPages = 20;
    // Works on a copy, so that the limits below don't reach the real print job.
    Platform::PrintInfo job = mJob;
    // More copies would only repeat the same pages in the preview.
    job.settings.firstPage = job.settings.copies = 1;
    job.settings.lastPage = kMostPages;
    job.ApplyTo(printer);
    // Paints nothing if the drawing is gone or the job has no pages.
    if (TGCanvasPrintView view(db(), job); db() && view.pageCount() > 0)
        view.print(printer);
}

// Refers to the job but copies the number of sheets. The text is worked out again whenever the
// label is read, so it follows a change of paper.
TGSheetPages::TGSheetPages(TGPtr<TGDB> db, const Platform::PrintInfo& job, size_t sheets)
    : FormPane(u"TGPrintSettings"_qs)
{
    setDb(db);
    setWindowTitle(Text(u"Sheets"_qs));
    label({"pageCount", "Pages:"}, [this, db, &job, sheets] {
        // QPageSize finds the name that belongs to the size: 595 by 842 points gives A4.
        const QPageSize paper(job.format.paperSize, QPageSize::Point);
        // The view counts the pages of one sheet: 2 pages and 3 sheets give 6.
        return Text(u"%1 on %2"_qs)
            .arg(TGCanvasPrintView(db, job).pageCount() * qint64(sheets))
            .arg(paper.name());
    });
}

// Adds one row for each sheet, in the order of mSheets, on which tickedSheets() relies. A sheet
// that leaves out newer layers is marked with their names, and a single hint below the list
// explains how to add them.
TGPrintSheetsDialog::TGPrintSheetsDialog(TGPtr<TGDB> db)
    : BMDialogBase(u"PrintSheetsDialog"_qs, u"Print Sheets"_qs), mSheets(db->Sheets()),
      mSheetTbl(new QListWidget)
{
    bool hidesNewerLayers = false;
    for (const TGSheet& sheet : mSheets) {
        const QStringList forgotten = LayersForgottenBy(sheet, db);
        hidesNewerLayers |= !forgotten.isEmpty();
        const QString mark = forgotten.isEmpty()
                                 ? QString()
                                 : Text(u" (hides newer layers: %1)"_qs).arg(forgotten.join(u", "_qs));
        (new QListWidgetItem(sheet.SheetName() + mark, mSheetTbl))->setCheckState(Qt::Unchecked);
    }
    mSheetTbl->setWordWrap(true);
    mSheetTbl->setResizeMode(QListView::Adjust);
    custom("mSheetTbl", mSheetTbl);
    if (hidesNewerLayers)
        label(
            {"newerLayersHint",
             "To add them: choose the sheet, show the layers, then Sheets ▸ Update Sheet in the Layers tab"});
    button({"toggleAll", "All or None"}, [this] { toggleAll(); });

    QPushButton* const okButton = Buttons()->button(QDialogButtonBox::Ok);
    // No sheet is ticked at first. From then on, each change of a row checks whether there is
    // anything to print.
    okButton->setEnabled(false);
    connect(mSheetTbl, &QListWidget::itemChanged, okButton,
            [this, okButton] { okButton->setEnabled(!tickedSheets().empty()); });
}

// Row n stands for mSheets[n], so the rows must not be sorted or removed on their own.
std::vector<TGSheet> TGPrintSheetsDialog::tickedSheets() const
{
    std::vector<TGSheet> ticked;
    for (int row = 0; row < mSheetTbl->count(); ++row) {
        if (mSheetTbl->item(row)->checkState() == Qt::Checked)
            ticked.push_back(mSheets[row]);
    }
    return ticked;
}

void TGPrintSheetsDialog::toggleAll()
{
    // The first row decides for all: if it is off and the others are on, all are turned on. The
    // count is tested first because an empty list has no item 0.
    const bool wasOn = mSheetTbl->count() > 0 && mSheetTbl->item(0)->checkState() == Qt::Checked;
    for (int row = 0; row < mSheetTbl->count(); ++row)
        mSheetTbl->item(row)->setCheckState(wasOn ? Qt::Unchecked : Qt::Checked);
}
