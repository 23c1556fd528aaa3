/*
 * Lets the user choose between a blank drawing and the stationery files in a sortable table. Row 0
 * is the blank drawing and the file at index i of mFileList is in row i + 1; sorting, filling and
 * selecting all depend on this. A click on a header reorders mFileList, rewrites the existing rows
 * and moves the selection to the chosen file's new row. The choice ends up in mSelected and
 * mSelectedFile, and RunDialog stores the sort order for the next time.
 */
#include "Tessagram/Dialogs/StationeryDialog.h"

#include "BMUtilities/ApplicationFiles.h"
#include "Platform/Defaults.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagramdb/Forms/WindowPlace.h"

#include <QDateTime>
#include <QDialogButtonBox>
#include <QFileIconProvider>
#include <QHeaderView>
#include <QLabel>
#include <QPushButton>
#include <QTreeWidget>
#include <QVBoxLayout>

namespace {

/// The preference stores these numbers plus 1.
enum Column { kIconColumn, kNameColumn, kDateColumn, kSizeColumn };

// The stored preferences are found by these exact strings, so a changed spelling would lose the
// user's sort order.
const QString kSortColumnKey = u"Stationary Sort Column"_qs;
const QString kSortAscendKey = u"Stationary Sort Ascend"_qs;
// Serves as the window's title and as the name under which its place is remembered.
const QString kHelpWindowName = u"Stationery Help"_qs;

/// The longest form of the date that fits the column.
QString DateText(const QDateTime& time, int width)
{
    // A width of 160 gives a date like "5 Mar 2024" with the time, 130 the short date with the
    // time, and 100 the short date alone.
    constexpr int kLong = 180, kMedium = 140, kWithTime = 120;
    const QLocale locale;
    QString date = locale.toString(time.date(), QLocale::ShortFormat);
    if (width > kMedium)
        date = locale.toString(time.date(), width > kLong ? u"d MMMM yyyy" : u"d MMM yyyy");
    return width < kWithTime ? date : date + u' ' + locale.toString(time.time(), QLocale::ShortFormat);
}

} // namespace

StationeryDialog::StationeryDialog(const QString& message)
    : BMDialogBase(u"Stationary"_qs, u"Stationery"_qs), mTable(new QTreeWidget)
{
    // In the order of Column. The date column starts out wide enough for the medium date with the
    // time.
    constexpr int kWidths[] = {32, 220, 160, 70};
    constexpr int kTableWidth = 510;
    for (const QString& path : readableStationery())
        mFileList.append(QUrl::fromLocalFile(path));

    mTable->setHeaderLabels({{}, Text(u"Name"_qs), Text(u"Modified"_qs), Text(u"Size"_qs)});
    mTable->setRootIsDecorated(false);
    mTable->setMinimumWidth(kTableWidth);
    QHeaderView& header = *mTable->header();
    for (int column = 0; const int width : kWidths)
        header.resizeSection(column++, width);
    const Platform::Defaults& defaults = Platform::Defaults::Standard();
    const bool isStored = defaults.Contains(kSortColumnKey);
    header.setSectionsClickable(true);
    // Only the indicator is used, not the tree's own sorting, which would move the items and break
    // the link between rows and mFileList.
    header.setSortIndicatorShown(true);
    // Undoes the 1 that RunDialog adds: a stored 2 is the name column. Without a stored order,
    // files are sorted by name, ascending.
    header.setSortIndicator(isStored ? int(defaults.Integer(kSortColumnKey)) - 1 : kNameColumn,
                            !isStored || defaults.Bool(kSortAscendKey) ? Qt::AscendingOrder
                                                                       : Qt::DescendingOrder);
    // Makes one row more than there are files, for the blank drawing. ShowRows() only fills rows,
    // so they have to exist before the first sort.
    for (qsizetype row = 0; row <= mFileList.size(); ++row)
        new QTreeWidgetItem(mTable);
    // Called directly, because the header's signals are only connected below.
    syncSort();

    if (!message.isEmpty())
        label({"mMsg", message});
    custom("mTable", mTable);
    AddButtons();
    connect(&header, &QHeaderView::sortIndicatorChanged, this, &StationeryDialog::syncSort);
    // The form of the date depends on the column's width.
    connect(&header, &QHeaderView::sectionResized, this, &StationeryDialog::ShowRows);
    connect(mTable, &QTreeWidget::itemSelectionChanged, this, &StationeryDialog::tableViewSelectionDidChange);
    connect(mTable, &QTreeWidget::itemDoubleClicked, this, &StationeryDialog::okAction);
    // Nothing is selected yet, so this disables Choose.
    tableViewSelectionDidChange();
}

void StationeryDialog::AddButtons()
{
    QPushButton* const choose = Buttons()->button(QDialogButtonBox::Ok);
    choose->setText(Text(u"Choose"_qs));
    choose->setObjectName("mChooseButton");
    connect(Buttons()->addButton(QDialogButtonBox::Help), &QPushButton::clicked, this,
            &StationeryDialog::toggleHelp);
    connect(Buttons()->addButton(Text(u"Open Existing…"_qs), QDialogButtonBox::ActionRole),
            &QPushButton::clicked, this, [this] {
                // Closes this dialog first. The queued call runs when control is back in the event
                // loop, so the file dialog doesn't open on top of this one.
                cancelAction();
                QMetaObject::invokeMethod(qApp, ChooseAndOpenDocuments, Qt::QueuedConnection);
            });
}

void StationeryDialog::RunDialog()
{
    runModal(mTable);
    // A row may still be selected after Cancel, so the choice is reset. mSelectedFile keeps its
    // value and only counts if mSelected is kFile.
    if (Cancelled())
        mSelected = kNothing;
    // Hiding the help through toggleHelp() also remembers its place.
    if (mHelpWindow && mHelpWindow->isVisible())
        toggleHelp();
    Platform::Defaults& defaults = Platform::Defaults::Standard();
    // The sort order is stored even after Cancel.
    defaults.Set(kSortColumnKey, QString::number(mTable->header()->sortIndicatorSection() + 1));
    defaults.Set(kSortAscendKey, mTable->header()->sortIndicatorOrder() == Qt::AscendingOrder);
}

void StationeryDialog::syncSort()
{
    const int column = mTable->header()->sortIndicatorSection();
    // The icon column sorts by name as well.
    const auto compare = column == kDateColumn   ? URLCompareDate
                         : column == kSizeColumn ? URLCompareSize
                                                 : URLCompareName;
    // Being stable, it keeps files that compare as equal in their previous order, so sorting by
    // name and then by size lists equal sizes by name. Descending order reverses these too.
    std::ranges::stable_sort(mFileList,
                             [compare](const QUrl& a, const QUrl& b) { return compare(a, b) < 0; });
    if (mTable->header()->sortIndicatorOrder() == Qt::DescendingOrder)
        std::ranges::reverse(mFileList);
    ShowRows();
    // The table's selection stays with the row, not the file, so it has to follow: a file now at
    // index 2 is in row 3. The blank row doesn't move.
    if (mSelected == kFile)
        mTable->setCurrentItem(mTable->topLevelItem(int(mFileList.indexOf(mSelectedFile)) + 1));
}

void StationeryDialog::ShowRows()
{
    constexpr qint64 kKilobyte = 1024;
    const auto fill = [this](int row, const QIcon& icon, const QStringList& texts) {
        QTreeWidgetItem& item = *mTable->topLevelItem(row);
        item.setIcon(kIconColumn, icon);
        for (int column = kNameColumn; const QString& text : texts)
            item.setText(column++, text);
    };
    const QFileIconProvider icons;
    fill(0, icons.icon(QFileIconProvider::File), {Text(u"*Blank"_qs), Text(u"n/a"_qs), Text(u"n/a"_qs)});
    for (int row = 1; const QUrl& url : mFileList) {
        const QFileInfo file(url.toLocalFile());
        // The size is rounded down, so a file of 1000 bytes shows as 0 KB.
        fill(row++, icons.icon(file),
             {file.fileName(), DateText(file.lastModified(), mTable->columnWidth(kDateColumn)),
              u"%1 KB"_qs.arg(file.size() / kKilobyte)});
    }
}

void StationeryDialog::tableViewSelectionDidChange()
{
    // Without a selection, value(0) is null and the row is -1. For that and for the blank row, the
    // index below is out of range and value() returns an empty URL.
    const int row = mTable->indexOfTopLevelItem(mTable->selectedItems().value(0));
    mSelected = row < 0 ? kNothing : row == 0 ? kBlank : kFile;
    mSelectedFile = mFileList.value(row - 1);
    Buttons()->button(QDialogButtonBox::Ok)->setEnabled(mSelected != kNothing);
}

void StationeryDialog::toggleHelp()
{
    if (!mHelpWindow) {
        // Created on first use. As a child of this dialog it is deleted with it, and stays usable
        // while the dialog is modal.
        mHelpWindow = new QDialog(this);
        mHelpWindow->setWindowTitle(Text(kHelpWindowName));
        auto* const help =
            new QLabel(Text(u"Drawings that you save in the “Stationery” folder of your settings "
                            "appear here. Choose one to open an untitled copy."_qs));
        help->setWordWrap(true);
        (new QVBoxLayout(mHelpWindow))->addWidget(help);
    }
    // The place is remembered before the window is hidden, and restored before it is shown.
    if (mHelpWindow->isVisible())
        RememberWindowPlace(*mHelpWindow, kHelpWindowName);
    else
        PlaceWindow(*mHelpWindow, kHelpWindowName);
    mHelpWindow->setVisible(!mHelpWindow->isVisible());
}
