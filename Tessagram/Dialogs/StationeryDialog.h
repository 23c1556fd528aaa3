#pragma once

#include "Tessagramdb/Forms/BMDialogBase.h"

#include <QUrl>

class QTreeWidget;

/// Offers a blank drawing and the user's stationery. It only tells what was chosen.
class StationeryDialog : public BMDialogBase
{
public:
    enum Choice { kNothing, kBlank, kFile };

    explicit StationeryDialog(const QString& message = {});

    /// The window's close button keeps the choice; Cancel and "Open Existing…" do not.
    void RunDialog();
    Choice Selected() const { return mSelected; }
    const QUrl& SelectedFile() const { return mSelectedFile; }

private:
    void AddButtons();
    /// The blank entry stays the first.
    void syncSort();
    void ShowRows();
    void tableViewSelectionDidChange();
    void toggleHelp();

    QTreeWidget* const mTable;
    QDialog* mHelpWindow = nullptr;
    QList<QUrl> mFileList; ///< the rows after the first
    Choice mSelected = kNothing;
    QUrl mSelectedFile;
};
