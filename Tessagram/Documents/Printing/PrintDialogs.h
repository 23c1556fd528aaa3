#pragma once

#include "Platform/PrintInfo.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Layers/TGSheet.h"

class QListWidget;
class QPrinter;
class QPrintPreviewWidget;

/// The program's own tab in the print dialog.
class TGPrintSettings : public FormPane
{
public:
    /// The job must outlive the pane. It contains the scale and the options of TGPrinting.
    TGPrintSettings(TGPtr<TGDB> db, Platform::PrintInfo& job);
    ~TGPrintSettings() override;

protected:
    void DidRefresh() override;

private:
    void paintPreview(QPrinter& printer);

    Platform::PrintInfo& mJob;
    Platform::PrintInfo mShown; ///< the job that the preview shows
    const std::unique_ptr<QPrinter> mPreviewPrinter;
    QPrintPreviewWidget* const mPreview;
};

/// The tab for a job that prints whole sheets. These have no options, but show the number of pages on the
/// chosen paper.
class TGSheetPages : public FormPane
{
public:
    /// The job must outlive the pane.
    TGSheetPages(TGPtr<TGDB> db, const Platform::PrintInfo& job, size_t sheets);
};

/// Asks which of a drawing's sheets to print.
class TGPrintSheetsDialog : public BMDialogBase
{
public:
    explicit TGPrintSheetsDialog(TGPtr<TGDB> db);

    /// In the order of the drawing.
    std::vector<TGSheet> tickedSheets() const;

private:
    void toggleAll();

    const std::vector<TGSheet> mSheets;
    QListWidget* const mSheetTbl;
};
