#pragma once

#include "Tessagramdb/DB/TGSheet.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/FormPane.h"

class QListWidget;

/// The program's own tab in the print dialog.
class TGPrintSettings : public FormPane
{
public:
    /// The options, of TGPrinting, outlive the pane.
    TGPrintSettings(TGPtr<TGDB> db, QVariantMap& options);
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
