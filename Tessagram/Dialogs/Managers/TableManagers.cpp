// The windows for the pens, dashes, arrows, hatches and patterns that the menus offer: one dialog with five
// descriptions.

#include "BMUtilities/Alerts.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagram/Dialogs/Managers/TGArrowEditor.h"
#include "Tessagram/Dialogs/Managers/TGDashEditor.h"
#include "Tessagram/Dialogs/Managers/TGPenEditor.h"
#include "Tessagram/Dialogs/Managers/TableEntries.h"
#include "Tessagram/Dialogs/Managers/TableRows.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/LocalizedText.h"

#include <QAbstractTableModel>
#include <QHeaderView>

namespace {

// Column numbers of RowModel. They also index the titles that TableManager passes in, so both
// orders must agree.
constexpr int kMarkColumn = 0;
constexpr int kValueColumn = 1;
// Sets the width of the drawn pictures, of their cells and, in part, of the whole list. Changing
// it here keeps the three in step.
constexpr int kPictureWidth = 220;
constexpr int kLineHeight = 20;
constexpr int kAreaHeight = 32;
constexpr int kBetweenPictures = 4;
constexpr int kBesideTheColumns = 40; // for frame, margins and scroll bar
constexpr int kListHeight = 360;

// Draws one attribute of the record at the common width. Only the height and the horizontal inset
// differ between the kinds.
QImage Picture(TGAttributeType type, const TGAttributeRec& attributes, int height, double inset = 0)
{
    return CreateImageForPopupButtonInset(TGRect(TGPoint(0, 0), TGPoint(kPictureWidth, height)), {inset, 0},
                                          type, attributes);
}

/// The defaults for all kinds.
struct AnyKind
{
    using Editor = void;
    // Hatches and Patterns declare a constant of the same name, which hides this one. The
    // templates read it through Kind, so the declaration in the kind wins.
    static constexpr int kPictureHeight = kLineHeight;
    // The number of entries at the start of the table that get no row. TableRows keeps them aside
    // and puts them back in front.
    static constexpr size_t kPlaceholders = 0;
    /// The number of entries at the start of the table that can't be deleted.
    static constexpr int kLastingEntries = 0;
};

// Shown() returns a text here, and RowModel takes the return type as the sign to show text instead
// of a picture.
struct Pens : AnyKind
{
    using Record = TGPenRecord;
    using Editor = TGPenEditor;
    static constexpr const char* kName = "TGPenManager";
    static constexpr const char* kTitle = "Line Weights";
    // The function that gives the table, not the table itself. A manager calls it when it is
    // created, so it gets the table that is current then.
    static constexpr auto kTable = GPenTable;

    static QString Shown(const TGSharedResource<Record>& pen) { return pen->PenString(); }
    static Record defaultAAttribute(const TableRows<Record>&) { return {}; }
};

struct Dashes : AnyKind
{
    using Record = TGDashedLine;
    using Editor = TGDashEditor;
    static constexpr const char* kName = "TGDashManager";
    static constexpr const char* kTitle = "Dashes";
    static constexpr auto kTable = GDashTable;

    // The drawing function takes a whole attribute record, so the dash is put into a fresh one.
    static QImage Shown(const TGSharedResource<Record>& dash)
    {
        TGAttributeRec attributes;
        attributes.SetDash(dash);
        return Picture(kDashAttr, attributes, kPictureHeight);
    }
    static Record defaultAAttribute(const TableRows<Record>& rows)
    {
        // A new dash starts as a copy of the second row, in the order that the rows have at that
        // moment, checked or not. With fewer than two rows there is no rows[1] to read, and a
        // fixed dash is used.
        return rows.Count() > 1 ? *rows[1] : Record(0, 0, {9, 3});
    }
};

struct Arrows : AnyKind
{
    using Record = TGLineEndType;
    using Editor = TGArrowEditor;
    static constexpr const char* kName = "TGArrowManager";
    static constexpr const char* kTitle = "Arrows";
    static constexpr auto kTable = GArrowTable;

    // Puts the same arrow on both ends, so that one picture shows it in both directions.
    static QImage Shown(const TGSharedResource<Record>& arrow)
    {
        constexpr double kInset = 40;
        TGAttributeRec attributes;
        attributes.SetArrow1(arrow);
        attributes.SetArrow2(arrow);
        attributes.SetArrowAtStart(true);
        attributes.SetArrowAtEnd(true);
        return Picture(kArrowsAttr, attributes, kPictureHeight, kInset);
    }
    static Record defaultAAttribute(const TableRows<Record>& rows)
    {
        // The table may be empty, and then rows[0] doesn't exist.
        return rows.Count() > 0 ? *rows[0] : *DefaultArrow();
    }
};

/// There is no editor for hatches. The user draws one in the drawing, and the selected objects become the
/// pattern.
class SelectionAsHatch
{
public:
    // Has the constructor, runModal() and attribute() that TableManager::Edited() expects of an
    // editor, so it can stand in for a dialog.
    explicit SelectionAsHatch(const TGHatchRecord& before) : mHatch(before) {}

    int runModal()
    {
        const TGPtr<TGDB> db = ActiveDrawingWindow();
        // Cancelling makes Edited() return null, so the rows stay as they are after the message.
        if (!db || db->CountSelected() == 0) {
            Error(LocalizedText(u"Nothing is selected."_qs),
                  LocalizedText(
                      u"Draw the pattern and select it first: the selected objects become the hatch."_qs));
            return BMDialogBase::kCancelled;
        }
        // The previous hatch goes in as well: the edited entry for Edit, or a default record for
        // New.
        mHatch = *HatchOfSelection(db, mHatch);
        return BMDialogBase::kAccepted;
    }
    const TGHatchRecord& attribute() const { return mHatch; }

private:
    TGHatchRecord mHatch;
};

struct Hatches : AnyKind
{
    using Record = TGHatchRecord;
    using Editor = SelectionAsHatch;
    static constexpr const char* kName = "TGHatchManager";
    static constexpr const char* kTitle = "Hatches";
    static constexpr auto kTable = GHatchTable;
    static constexpr size_t kPlaceholders = 1;
    static constexpr int kLastingEntries = 3;
    static constexpr int kPictureHeight = kAreaHeight;

    static QImage Shown(const TGSharedResource<Record>& hatch)
    {
        TGAttributeRec attributes;
        attributes.SetHatch(hatch);
        return Picture(kHatchAttr, attributes, kPictureHeight);
    }
    static Record defaultAAttribute(const TableRows<Record>&) { return {}; }
};

// Declares no Editor and so inherits void: this manager gets neither New nor Edit, only
// reordering, checking and deleting.
struct Patterns : AnyKind
{
    using Record = TGPattern;
    static constexpr const char* kName = "TGPatternManager";
    static constexpr const char* kTitle = "Patterns";
    static constexpr auto kTable = GPatternTable;
    static constexpr size_t kPlaceholders = 2;
    static constexpr int kLastingEntries = 3;
    static constexpr int kPictureHeight = kAreaHeight;

    static QImage Shown(const TGSharedResource<Record>& pattern)
    {
        TGAttributeRec attributes;
        attributes.SetFillColor(kBlackColor()); // the background of a pattern is white, even in dark mode
        attributes.SetFillPattern(pattern);
        return Picture(kFillPatternAttr, attributes, kPictureHeight);
    }
};

/// The rows as a table model: a check box, and a text or a picture.
template <typename Kind>
class RowModel : public QAbstractTableModel
{
public:
    using Rows = TableRows<typename Kind::Record>;

    RowModel(Rows rows, QStringList titles) : mRows(std::move(rows)), mTitles(std::move(titles)) {}

    const Rows& rows() const { return mRows; }
    // Resets the whole model, since a change may insert, remove and move rows at once. A reset
    // clears the selection of the view, so callers go through
    // TableManager::ChangePreservingSelection().
    void Change(const std::function<void(Rows&)>& change)
    {
        beginResetModel();
        change(mRows);
        endResetModel();
    }

    // A valid parent is a cell, and cells of a flat table have no children.
    int rowCount(const QModelIndex& parent) const override { return parent.isValid() ? 0 : mRows.Count(); }
    int columnCount(const QModelIndex&) const override { return int(mTitles.size()); }
    QVariant headerData(int column, Qt::Orientation, int role) const override
    {
        // Uses value() instead of an index, since the number may be outside the titles, for
        // example that of a row. The result is then an empty string.
        return role == Qt::DisplayRole ? mTitles.value(column) : QVariant();
    }
    Qt::ItemFlags flags(const QModelIndex& cell) const override
    {
        return QAbstractTableModel::flags(cell).setFlag(Qt::ItemIsUserCheckable,
                                                        cell.column() == kMarkColumn);
    }
    QVariant data(const QModelIndex& cell, int role) const override
    {
        // Decided at compile time from the return type. Shown() isn't called here, so the empty
        // argument does no harm.
        constexpr bool kShowsText = std::is_same_v<decltype(Kind::Shown({})), QString>;
        if (cell.column() == kMarkColumn && role == Qt::CheckStateRole)
            return mRows.IsMarked(cell.row()) ? Qt::Checked : Qt::Unchecked;
        if (cell.column() == kValueColumn && role == (kShowsText ? Qt::DisplayRole : Qt::DecorationRole))
            return Kind::Shown(mRows[cell.row()]);
        // A picture has no text that a screen reader could read, so the cell gets the title and a
        // number. It counts from zero and includes the placeholders: the first row of the patterns
        // gets 0 + 2 = 2.
        if (role == Qt::AccessibleTextRole && !kShowsText && cell.column() == kValueColumn)
            return u"%1 %2"_qs.arg(mTitles[kValueColumn]).arg(cell.row() + int(Kind::kPlaceholders));
        // For hatches and patterns the height is 32 + 4 = 36, for dashes and arrows 20 + 4 = 24.
        // The extra keeps neighboring pictures apart.
        if (role == Qt::SizeHintRole && !kShowsText && cell.column() == kValueColumn)
            return QSize(kPictureWidth, Kind::kPictureHeight + kBetweenPictures);
        return {};
    }
    // Ignores the passed value and toggles the mark, which is enough for a check box with two
    // states.
    bool setData(const QModelIndex& cell, const QVariant&, int role) override
    {
        if (role != Qt::CheckStateRole)
            return false;
        mRows.ToggleMark(cell.row());
        emit dataChanged(index(0, kMarkColumn), index(mRows.Count() - 1, kMarkColumn)); // also of equal rows
        return true;
    }

private:
    Rows mRows;
    QStringList mTitles;
};

/// Rows can be checked, dragged to reorder them, deleted and, if the kind has an editor, added and edited. OK
/// stores the checked rows in the table.
template <typename Kind>
class TableManager : public BMDialogBase
{
public:
    // Each run builds a new manager, so the rows are collected again from the table and from the
    // values known by then.
    static void Run(TGDrawingDocument&) { TableManager().runModal(); }

private:
    using Record = typename Kind::Record;
    using Value = TGSharedResource<Record>;
    using Rows = TableRows<Record>;

    TableManager() : BMDialogBase(QString::fromLatin1(Kind::kName), QString::fromLatin1(Kind::kTitle))
    {
        AddTable();
        // The test for an editor must happen at compile time. AddEditing() leads to Edited(),
        // which can't be compiled with void as the editor.
        line("actions", [this] {
            if constexpr (!std::is_void_v<typename Kind::Editor>)
                AddEditing();
            button({"deleteButton", "Delete"}, [this] { deleteButtonAction(); }).EnabledWhen([this] {
                return !table->SelectedRows().empty();
            });
        });
    }
    // Members such as mModel are destroyed before the base classes. A change of the selection
    // during that time would call Refresh() on a half-destroyed manager, so the connection is cut
    // first.
    ~TableManager() override { table->selectionModel()->disconnect(this); }

    void AddTable()
    {
        // Must come first: the header has no sections before there is a model, and setModel()
        // gives the view a new selection model, to which the connection below has to be made.
        table->setModel(&mModel);
        table->header()->setSectionsMovable(false);
        table->header()->setSectionResizeMode(kMarkColumn, QHeaderView::ResizeToContents);
        table->setMinimumSize(
            kPictureWidth + table->header()->sectionSizeHint(kMarkColumn) + kBesideTheColumns, kListHeight);
        custom("table", table).Tip(u"Drag rows to change their order"_qs);
        // Whether Edit and Delete are enabled depends on the selection, so each change of it must
        // refresh the controls.
        connect(table->selectionModel(), &QItemSelectionModel::selectionChanged, this, [this] { Refresh(); });
        connect(table, &RowList::rowsDropped, this, [this](const RowNumbers& dragged, int gap) {
            ChangePreservingSelection([&](Rows& rows) { rows.Move(dragged, gap); });
        });
    }

    void AddEditing()
    {
        button({"itemNewButton", "New…"}, [this] { newButtonAction(); });
        button({"editButton", "Edit…"}, [this] { editButtonAction(); }).EnabledWhen([this] {
            return firstSelectedRow().has_value();
        });
        // Double-clicks on the check box column are left out, since quick clicks there are meant
        // to toggle the mark.
        connect(table, &RowList::doubleClicked, this, [this](const QModelIndex& cell) {
            if (cell.column() == kValueColumn)
                editButtonAction();
        });
    }

    // Edit works on one row. If several are selected, it is the first in the list.
    std::optional<int> firstSelectedRow() const
    {
        const RowNumbers rows = table->SelectedRows();
        return rows.empty() ? std::nullopt : std::optional(rows.front());
    }

    void ChangePreservingSelection(const std::function<void(Rows&)>& change)
    {
        // Read before the change, since the reset clears the selection. The row number is kept,
        // not the value: after deleting row 4 of 10, the entry that moved up to row 4 is selected.
        // After deleting the last row, nothing is. Of several selected rows, only the first is
        // restored.
        const std::optional<int> selected = firstSelectedRow();
        mModel.Change(change);
        if (selected && *selected < mModel.rows().Count())
            table->SelectRows({*selected});
        Refresh();
    }

    /// Returns null if the user cancels.
    static Value Edited(const Record& record)
    {
        typename Kind::Editor editor(record);
        return editor.runModal() == kAccepted ? Value(editor.attribute()) : nullptr;
    }

    void newButtonAction()
    {
        const Value value = Edited(Kind::defaultAAttribute(mModel.rows()));
        if (!value)
            return;
        int row = 0;
        // If the value already has a row, Add() only marks that row and returns its number. The
        // list then scrolls to the existing entry instead of showing a duplicate.
        ChangePreservingSelection([&](Rows& rows) { row = rows.Add(value); });
        table->scrollTo(mModel.index(row, kMarkColumn));
    }

    /// Changes the entry of the menu. Objects keep their previous value.
    void editButtonAction()
    {
        const std::optional<int> edited = firstSelectedRow();
        // Without a selection no editor opens, and the null value ends the method as a cancelled
        // editor does.
        const Value value = edited ? Edited(*mModel.rows()[*edited]) : nullptr;
        if (!value)
            return;
        int row = 0;
        // The returned row can differ from the edited one, as Replace() removes other rows with
        // the same value. If row 5 becomes equal to row 2, row 2 goes and the result is row 4.
        // That is why the row is selected again below, after the old number was restored.
        ChangePreservingSelection([&](Rows& rows) { row = rows.Replace(*edited, value); });
        table->SelectRows({row});
    }

    void deleteButtonAction()
    {
        // The selection is captured before the model is reset. Lasting entries are counted in the
        // table, but rows start after the placeholders: for hatches 3 - 1 = 2 rows are only
        // unmarked instead of deleted, for patterns 3 - 2 = 1.
        ChangePreservingSelection([selected = table->SelectedRows()](Rows& rows) {
            rows.Delete(selected, Kind::kLastingEntries - int(Kind::kPlaceholders));
        });
    }

    void valuesFromDialog() override
    {
        BMDialogBase::valuesFromDialog();
        // Writes the placeholders and then the marked rows in their present order. If that equals
        // the old contents, ReplaceEntries() does nothing, so the drawing isn't marked as changed
        // without need.
        ReplaceEntries(*tgTable, mModel.rows().changedTable());
    }

    // Taken once, so that the rows are written back to the table they came from. Must be declared
    // before mModel, whose initializer reads it.
    const TGTableRef<Record> tgTable = Kind::kTable();
    RowModel<Kind> mModel{Rows(*tgTable, Kind::kPlaceholders), {Text(u"In Menu"_qs), windowTitle()}};
    RowList* const table = new RowList;
};

using TGPenManager = TableManager<Pens>;
using TGDashManager = TableManager<Dashes>;
using TGArrowManager = TableManager<Arrows>;
using TGHatchManager = TableManager<Hatches>;
using TGPatternManager = TableManager<Patterns>;

void AddHatchOfSelection(TGPtr<TGDB> db)
{
    // Works on a copy, because ReplaceEntries() compares the new entries with the table. Adding to
    // the table directly would make them equal, and the drawing wouldn't be marked as changed.
    SharedResourceTable<TGHatchRecord> hatches = *GHatchTable();
    // Must be appended at the end, since the remark below tells the user to look there.
    hatches.push_back(HatchOfSelection(db, {}));
    ReplaceEntries(*GHatchTable(), std::move(hatches));
    SayUntilNextPress(kHatchIsLast);
}

// The commands for editing and deleting hatches open the same window, which has a button for each.
const Commands kCommands{
    {cmdCreateHatch, OnDrawing<AddHatchOfSelection>, HasSelection},
    {cmdEditLines, TGPenManager::Run},
    {cmdEditDashes, TGDashManager::Run},
    {cmdEditArrows, TGArrowManager::Run},
    {cmdEditPattern, TGPatternManager::Run},
    {cmdEditHatch, TGHatchManager::Run},
    {cmdDeleteHatch, TGHatchManager::Run},
};

} // namespace
