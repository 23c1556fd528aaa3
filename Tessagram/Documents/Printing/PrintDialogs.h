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
    /// The job, with its scale and the options of TGPrinting, outlives the pane.
    TGPrintSettings(TGPtr<TGDB> db, Platform::PrintInfo& job);
    ~TGPrintSettings() override;

protected:
    void DidRefresh() override;

private:
    void paintPreview(QPrinter& printer);

    Platform::PrintInfo& mJob;
    Platform::PrintInfo mShown; ///< in the preview
    const std::unique_ptr<QPrinter> mPreviewPrinter;
    QPrintPreviewWidget* const mPreview;
};

/// The tab of a job that prints whole sheets. Those have no options, but the paper may be that of any print.
class TGSheetPages : public FormPane
{
public:
    /// The job outlives the pane.
    TGSheetPages(TGPtr<TGDB> db, const Platform::PrintInfo& job, size_t sheets);
};

/// Asks which of a drawing's sheets are to be printed.
class TGPrintSheetsDialog : public BMDialogBase
{
public:
    explicit TGPrintSheetsDialog(TGPtr<TGDB> db);

    /// In the drawing's order.
    std::vector<TGSheet> tickedSheets() const;

private:
    void toggleAll();

    const std::vector<TGSheet> mSheets;
    QListWidget* const mSheetTbl;
};
