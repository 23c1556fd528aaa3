// The dialogs for a drawing's sheets, views and text styles: one dialog with three descriptions.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/RowList.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagram/Inspectors/Layers/LayerCommands.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Layers/TGSheet.h"

#include <QStandardItemModel>
#include <QTimer>

namespace {

// Describes sheets to NamedListDialog, which reaches its records through these members alone.
// Views and TextStyles offer the same set, so a member that the dialog starts to use must be added
// to each of them. Of() returns a reference because OK assigns the edited list to it, while
// OfNow() returns the record for a new row.
struct Sheets
{
    using Record = TGSheet;
    static constexpr bool kEndsUndo = true;
    static constexpr const char* kTable = "DrawingSheets";
    static constexpr const char* kTitle = "Sheets";
    static constexpr const char* kUntitled = "Untitled Sheet";
    static constexpr auto kName = &TGSheet::SheetName;
    static constexpr auto kSetName = &TGSheet::SetSheetName;
    static std::vector<TGSheet>& Of(TGDB& db) { return db.Sheets(); }
    static TGSheet OfNow(TGDB& db) { return CreateSheet(&db, {}); }
};

struct Views
{
    using Record = ViewRec;
    static constexpr bool kEndsUndo = true;
    static constexpr const char* kTable = "DrawingViews";
    static constexpr const char* kTitle = "Views";
    static constexpr const char* kUntitled = "Untitled View";
    static constexpr auto kName = &ViewRec::Name;
    static constexpr auto kSetName = &ViewRec::SetName;
    static std::vector<ViewRec>& Of(TGDB& db) { return db.Views(); }
    static ViewRec OfNow(TGDB& db) { return db.GetCurrentView(); }
};

struct TextStyles
{
    using Record = TGTextStyleRecord;
    static constexpr bool kEndsUndo = false;
    static constexpr const char* kTable = "TextStyles";
    static constexpr const char* kTitle = "Text Styles";
    static constexpr const char* kUntitled = "Untitled Style";
    // A free function here, but a pointer to member in the other descriptions. The dialog calls it
    // with std::invoke, which accepts both. kSetName is applied with .* and so must be a member
    // function.
    static constexpr auto kName = &ShownStyleName;
    static constexpr auto kSetName = &TGTextStyleRecord::SetStyleName;
    static std::vector<TGTextStyleRecord>& Of(TGDB& db) { return db.GetStyleTable(); }
    static TGTextStyleRecord OfNow(TGDB& db)
    {
        // The cast to a reference throws std::bad_cast if the document is of another type.
        return CurrentTextStyle(dynamic_cast<TGDrawingDocument&>(*db.Document()));
    }
};

/// Rows can be added, deleted, renamed and dragged to reorder them. OK stores them in the drawing.
template <typename List>
class NamedListDialog : public BMDialogBase
{
public:
    static bool runDialogWithDB(TGPtr<TGDB> db, bool addNew)
    {
        NamedListDialog dialog(db);
        // The timer fires once the event loop of runModal() is running, so the new row's editor
        // opens in a dialog that is already shown. The dialog is also the timer's context, so the
        // reference in the lambda can't outlive it.
        if (addNew)
            QTimer::singleShot(0, &dialog, [&dialog] { dialog.addRecord(); });
        return dialog.runModal() == kAccepted;
    }

private:
    using Record = typename List::Record;

    explicit NamedListDialog(TGPtr<TGDB> db)
        : BMDialogBase(QString::fromLatin1(List::kTable), QString::fromLatin1(List::kTitle))
    {
        setDb(db);
        table->setModel(&mRows);
        table->setHeaderHidden(true);
        for (const Record& record : List::Of(*db))
            addRow(record, std::invoke(List::kName, record));
        custom("table", table);
        line("addDelete", [this] {
            button({"add", "Add"}, [this] { addRecord(); });
            button({"delete", "Delete"}, [this] { deleteRows(); }).EnabledWhen([this] {
                return !table->SelectedRows().empty();
            });
        });
        // Delete is only enabled while rows are selected, so its state has to follow the
        // selection.
        connect(table->selectionModel(), &QItemSelectionModel::selectionChanged, this, [this] { Refresh(); });
        connect(table, &RowList::rowsDropped, this, &NamedListDialog::moveRows);
    }
    // mRows is destroyed before the base class, at a time when the table may still exist. A
    // selection change reported then would call Refresh() on a half destroyed dialog.
    ~NamedListDialog() override { table->selectionModel()->disconnect(this); }

    QModelIndex addRow(const Record& record, const QString& name)
    {
        auto* const row = new QStandardItem(name);
        // Read before push_back, so it is the index of the record added next: the third record
        // gets 2. The number stays with the item when rows are dragged or deleted.
        row->setData(qulonglong(mRecords.size()));
        mRecords.push_back(record);
        mRows.appendRow(row);
        return row->index();
    }

    /// Stores a name that is being typed in its row.
    void endRenaming() { table->selectionModel()->clearCurrentIndex(); }

    void deleteRows()
    {
        const RowNumbers rows = table->SelectedRows();
        // Goes from the last row to the first, so that a removal doesn't shift the rows still to
        // come: of rows 1 and 3, 3 goes first. The records stay in mRecords, which keeps the
        // indexes in the other rows valid.
        for (auto row = rows.rbegin(); row != rows.rend(); ++row)
            mRows.removeRow(*row);
    }

    void moveRows(const RowNumbers& rows, int gap)
    {
        // Must come before the rows are taken out, since the open editor belongs to one of them.
        endRenaming();
        std::vector<QStandardItem*> items;
        // takeRow() hands the items over to this method, and appendRow() below gives them back to
        // the model. Each row has a single column, hence front().
        while (mRows.rowCount() > 0)
            items.push_back(mRows.takeRow(0).front());
        const RowNumbers places = MoveRows(items, rows, gap);
        for (QStandardItem* const item : items)
            mRows.appendRow(item);
        // The selection was lost with the rows, so it is made again at the places that MoveRows
        // returned.
        table->SelectRows(places);
    }

    void addRecord()
    {
        if (!db())
            return;
        // Uses the number of rows before the new one is added, so a list of two gets "Untitled
        // Sheet - 2". After deletions a number can occur again.
        const QString name =
            u"%1 - %2"_qs.arg(Text(QString::fromLatin1(List::kUntitled))).arg(mRows.rowCount());
        const QModelIndex row = addRow(List::OfNow(*db()), name);
        table->selectionModel()->setCurrentIndex(row, QItemSelectionModel::ClearAndSelect);
        table->edit(row);
    }

    void valuesFromDialog() override
    {
        BMDialogBase::valuesFromDialog();
        // A name still being typed isn't in its item yet and would be missed below.
        endRenaming();
        if (!db())
            return;
        std::vector<Record>& list = List::Of(*db());
        // Catches lists that grew or shrank. If as many rows were added as deleted, the indexes
        // show it: after the last of three is deleted and one is added, place 2 holds index 3.
        bool isChanged = std::ssize(list) != mRows.rowCount();
        std::vector<Record> edited;
        for (int place = 0; place < mRows.rowCount(); ++place) {
            const QStandardItem& row = *mRows.item(place);
            const size_t index = row.data().toULongLong();
            Record& record = edited.emplace_back(mRecords[index]);
            // Compares with the name as shown, so a row that wasn't edited keeps its stored name
            // even where the two differ.
            const bool isRenamed = row.text() != std::invoke(List::kName, record);
            isChanged |= isRenamed || index != size_t(place);
            if (isRenamed)
                (record.*List::kSetName)(row.text());
        }
        // Without a change, OK leaves the undo steps alone and doesn't mark the drawing as
        // changed.
        if (!isChanged)
            return;
        list = std::move(edited);
        if (List::kEndsUndo)
            db()->ClearUndo();
        db()->NoteChange();
        AnnounceLayerChange(*db());
    }

    QStandardItemModel mRows; ///< each with the index of its record
    RowList* const table = new RowList;
    std::vector<Record> mRecords; ///< of all rows, including deleted ones
};

using TGDrawingSheetsDialog = NamedListDialog<Sheets>;
using ViewsDialog = NamedListDialog<Views>;

// Opens the sheets with a new one ready to be named. After OK, the sheet that
// SheetExistsForLayerConfig finds becomes the current one; if it finds none, the current sheet
// stays.
void saveSheet(TGDrawingDocument& document)
{
    const TGPtr<TGDB> db = document.DB();
    TGUUID sheet;
    if (TGDrawingSheetsDialog::runDialogWithDB(db, true) && db && SheetExistsForLayerConfig(db, sheet))
        db->SetCurrentSheet(sheet);
}

} // namespace

void EditTextStyles(TGDrawingDocument& document)
{
    // A drawing without text styles starts with a new row.
    NamedListDialog<TextStyles>::runDialogWithDB(document.DB(), document.DB()->GetStyleTable().empty());
}

namespace {

const Commands kSheetCommands{
    {cmdSaveSheet, saveSheet},
    {cmdSheetsDialog, [](TGDrawingDocument& d) { TGDrawingSheetsDialog::runDialogWithDB(d.DB(), false); }},
};

const Commands kViewCommands{
    Commands::KeepingTheEntry,
    {
        {cmdStoreView, [](TGDrawingDocument& d) { ViewsDialog::runDialogWithDB(d.DB(), true); }},
        {cmdViewsDialog, [](TGDrawingDocument& d) { ViewsDialog::runDialogWithDB(d.DB(), false); }},
    }};

} // namespace
