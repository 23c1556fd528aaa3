/*
 * Lists the references of a drawing in a table and applies commands to the selected rows.
 * Everything rests on position: row n stands for entry n of AllReferences(), which is read afresh
 * each time. Selection travels both ways. A change in the table goes through SelectOnSheet to the
 * drawing, and a change in the drawing comes back through FollowSheet when the rows are filled.
 * mSelectedOnSheet remembers what the drawing last had, so that filling the rows again does not
 * undo a choice made in the table.
 */
#include "Kitextras/Strings.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/References/ReferenceCommands.h"
#include "Tessagram/Documents/References/ReferenceObjects.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QDir>
#include <QFileInfo>
#include <QGridLayout>
#include <QGuiApplication>
#include <QHeaderView>
#include <QTreeWidget>
#include <QWindow>

namespace {

/// Lists the drawing's references with the states of their files. The buttons apply to the selected rows.
class TGReferenceManagerView : public InspectorPane
{
public:
    TGReferenceManagerView() : InspectorPane(u"TGReferenceManagerView"_qs, Own), mTable(new QTreeWidget)
    {
        FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
        mTable->setAccessibleName(Text(u"References"_qs));
        mTable->setHeaderLabels({Text(u"Drawing"_qs), Text(u"State"_qs), Text(u"Folder"_qs)});
        mTable->setRootIsDecorated(false);
        mTable->setFrameShape(QFrame::NoFrame);
        mTable->setFocusPolicy(Qt::NoFocus);
        mTable->setSelectionMode(QTreeWidget::ExtendedSelection);
        // A tree view stretches its last column by default, whatever resize mode that column has.
        // With this off, the folder and the name share the width evenly.
        mTable->header()->setStretchLastSection(false);
        mTable->header()->setSectionResizeMode(QHeaderView::Stretch);
        // Has to follow the call for all columns, which would overwrite it.
        mTable->header()->setSectionResizeMode(kStateColumn, QHeaderView::ResizeToContents);
        connect(mTable, &QTreeWidget::itemSelectionChanged, this,
                [this] { Act([this] { SelectOnSheet(); }); });
        // Files may change while another window has the focus.
        connect(qGuiApp, &QGuiApplication::focusWindowChanged, this, [this] {
            if (isVisible())
                Refresh();
        });

        QBoxLayout* const layout = NewTightLayout(QBoxLayout::TopToBottom, this);
        layout->addWidget(custom("mTable", mTable, [this] { ShowReferences(); }).Widget(), 1);
        layout->addWidget(NewButtons());
    }

private:
    enum Column { kNameColumn, kStateColumn, kFolderColumn };

    QWidget* NewButtons()
    {
        constexpr int kAcross = 3;
        auto* const buttons = new QWidget;
        auto* const grid = new QGridLayout(buttons);
        // The action and the condition are copied or moved into the button, since the locals of
        // this function are gone by the time of a click.
        const auto add = [&](const FormName& name, const char* tip, auto action,
                             FormRow::Condition condition) {
            const auto act = [action] {
                // Ends a running tool before the command changes objects that it may be working
                // on.
                TGDrawingToolBase::cancelToolInSession();
                action();
            };
            FormRow& row = button(name, act).Tip(QString::fromUtf8(tip)).EnabledWhen(std::move(condition));
            // The count is read before the button is added: the fifth button finds 4 and goes to
            // row 1, column 1.
            grid->addWidget(row.Widget(), grid->count() / kAcross, grid->count() % kAcross);
        };
        // Calls Chosen() at the time of the click, not when the button is made.
        const auto onChosen = [this](auto change) { return [this, change] { change(db(), Chosen()); }; };
        const auto anyChosen = [this] { return !Chosen().empty(); };

        add(
            {"placeButton", "Place…"}, "Show another drawing in this one",
            [this] { ChooseAndPlaceReference(db()); },
            [this] { return db() && !db()->GroupEditingActive(); });
        add({"updateButton", "Update"}, "Read the selected drawings again", onChosen(UpdateReferences),
            anyChosen);
        add(
            {"updateAllButton", "Update All"}, "Read all drawings again",
            [this] { UpdateReferences(db(), AllReferences(db())); },
            [this] { return !AllReferences(db()).empty(); });
        add(
            {"locateButton", "Locate…"}, "Find a reference whose file was moved", [this] { Locate(); },
            [this] { return Chosen().size() == 1; });
        add({"bindButton", "Bind"}, "Make the objects of the selected references part of this drawing",
            onChosen(BindReferences), anyChosen);
        add({"deleteButton", "Delete"}, "Delete the selected references", onChosen(DeleteReferences),
            anyChosen);
        add({"resetMaskButton", "Reset Mask"}, "Show the selected references in full again",
            onChosen(ResetReferenceMasks), [this] {
                // One masked reference among the selected ones is enough; the command still
                // receives them all.
                return std::ranges::any_of(Chosen(), [](const TGObjectSpec& each) { return IsMasked(each); });
            });
        return buttons;
    }

    References Chosen() const
    {
        References chosen;
        int row = 0;
        for (const TGObjectSpec& each : AllReferences(db())) {
            // The row number advances for every reference, selected or not, to keep the pairs in
            // step. A reference that was added since the table was last filled may have no row
            // yet, and then counts as not selected.
            if (const QTreeWidgetItem* const item = mTable->topLevelItem(row++); item && item->isSelected())
                chosen.push_back(each);
        }
        return chosen;
    }

    void SelectOnSheet()
    {
        if (!db() || TGDrawingToolBase::toolInSession())
            return;
        SelectReferences(db(), Chosen());
        // Stores what the drawing accepted, not what was asked for. If rows 0 and 1 are chosen but
        // the layer of 1 allows no selection, this holds {true, false}; FollowSheet then finds no
        // difference and leaves row 1 selected.
        mSelectedOnSheet = SelectedOnSheet();
    }

    std::vector<bool> SelectedOnSheet() const
    {
        std::vector<bool> selected;
        for (const TGObjectSpec& each : AllReferences(db()))
            selected.push_back(each->Selected());
        return selected;
    }

    /// Copies the selection of the drawing to the rows, but only if it has changed. Rows stay selected if
    /// their layer allows no selection in the drawing.
    void FollowSheet()
    {
        if (SelectedOnSheet() == mSelectedOnSheet)
            return;
        mSelectedOnSheet = SelectedOnSheet();
        // Needs a row for each reference, which is why ShowReferences calls this last.
        for (int row = 0; row < std::ssize(mSelectedOnSheet); ++row)
            mTable->topLevelItem(row)->setSelected(mSelectedOnSheet[size_t(row)]);
    }

    void Locate()
    {
        // Both are taken before the file dialog opens, so that the path goes to the reference that
        // was selected at the click, even if the table changes meanwhile.
        const TGPtr<TGDB> drawing = db();
        const References chosen = Chosen();
        const QString path = ChooseDrawingFile("Locate Reference");
        if (!path.isEmpty() && drawing && !chosen.empty())
            LocateReference(drawing, chosen.front(), path);
    }

    void ShowReferences()
    {
        const References references = AllReferences(db());
        // Rows are reused instead of rebuilt. Which ones go does not matter, because the rest are
        // filled again from the top: with five rows and three references, the first two go.
        while (mTable->topLevelItemCount() > std::ssize(references))
            delete mTable->topLevelItem(0);
        while (mTable->topLevelItemCount() < std::ssize(references))
            new QTreeWidgetItem(mTable);
        for (int row = 0; row < std::ssize(references); ++row)
            ShowIn(*mTable->topLevelItem(row), references[size_t(row)]);
        FollowSheet();
    }

    void ShowIn(QTreeWidgetItem& row, const TGObject& reference) const
    {
        const TGReferenceDataRef record = reference.ReferenceData();
        // Indexed by the value of StateOf(), so the order must match its enumeration.
        static constexpr const char* kStates[] = {"Missing", "Changed", "Up to date"};
        const QFileInfo file(FindReferencedFile(db(), reference));
        row.setText(kNameColumn, record.CopyDisplayName());
        const QString path = file.exists() ? file.filePath() : record.Source().toLocalFile();
        // The column shows only the innermost folder: /plans/site/house gives "site". The tooltip
        // has the full path.
        row.setText(kFolderColumn, QFileInfo(path).dir().dirName());
        for (const Column column : {kNameColumn, kFolderColumn})
            row.setToolTip(column, LiteralText(path));
        row.setText(kStateColumn, ReferenceText(kStates[int(StateOf(db(), reference))]));
        row.setToolTip(kStateColumn, ReferenceText("Last read: %1")
                                         .arg(locale().toString(record.LastLoadTime().toLocalTime(),
                                                                QLocale::ShortFormat)));
    }

    QTreeWidget* const mTable;
    std::vector<bool> mSelectedOnSheet; ///< as last copied to the rows
};

// The constructor hands the catalogue a factory for the pane, so the class needs no header.
// Nothing refers to this object, but without it the pane is not registered.
const Inspector<TGReferenceManagerView> kReferences(TGAssignedUUID::referenceViewID);

} // namespace
