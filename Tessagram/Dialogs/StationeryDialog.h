#pragma once

#include "Tessagramdb/Forms/BMDialogBase.h"

#include <QUrl>

class QTreeWidget;

/// Offers a blank drawing and the user's stationery. Only returns the choice: the caller opens it.
class StationeryDialog : public BMDialogBase
{
public:
    enum Choice { kNothing, kBlank, kFile };

    explicit StationeryDialog(const QString& message = {});

    /// Closing the window with its close button keeps the choice. Cancel and "Open Existing…" discard it.
    void RunDialog();
    Choice Selected() const { return mSelected; }
    const QUrl& SelectedFile() const { return mSelectedFile; }

private:
    void AddButtons();
    /// Keeps the blank entry first.
    void syncSort();
    void ShowRows();
    void tableViewSelectionDidChange();
    void toggleHelp();

    QTreeWidget* const mTable;
    QDialog* mHelpWindow = nullptr;
    QList<QUrl> mFileList; ///< for the rows after the first
    Choice mSelected = kNothing;
    QUrl mSelectedFile;
};
