/*
 * Shows the symbols of a drawing in a list, with buttons to create, rename and delete them and two
 * preferences below. setDb binds the list to a drawing and listens for symbols created there.
 * Create only performs a command; the notification of the new symbol then opens the name editor in
 * the list. Rename reaches the same editor through EditName, and the closing of the editor gives
 * the keyboard back to the canvas.
 */
#include "BMUtilities/Alerts.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Controls/RowKeys.h"
#include "Tessagram/Controls/SymbolListView.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAbstractItemDelegate>

namespace {

/// The symbols of the drawing. They can be chosen for the symbol tool, dragged into the drawing, created,
/// renamed and deleted.
class TGDrawingSymbolsView : public InspectorPane
{
public:
    TGDrawingSymbolsView() : InspectorPane(u"TGDrawingSymbolsView"_qs, Own)
    {
        constexpr int kPictureSize = 56;
        FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
        mList = new SymbolListView(
            kPictureSize, Text(u"To make a symbol, select objects and click Create."_qs),
            [this](unsigned long index, const QString& name) { RenameSymbol(db(), index, name); });
        mList->setObjectName("mSymbolList");
        mList->setAccessibleName(Text(u"Symbols"_qs));
        // A click on a row leaves the keyboard focus where it was, so choosing a symbol doesn't
        // take it from the canvas.
        mList->setFocusPolicy(Qt::NoFocus);
        LetKeysChooseRows(*mList);
        // The delegate emits closeEditor whether the name was accepted or cancelled, so the
        // keyboard goes back in both cases.
        connect(mList->itemDelegate(), &QAbstractItemDelegate::closeEditor, this, ReturnKeyboardToCanvas);

        QBoxLayout* const layout = NewTightLayout(QBoxLayout::TopToBottom, this);
        layout->addWidget(mList, 1);
        layout->addWidget(NewControls());
    }

    void setDb(TGPtr<TGDB> db) override
    {
        mList->setDb(db);
        // Comes before the null test, so a pane without a drawing no longer reacts to symbols of
        // the previous one.
        mNewSymbols.reset();
        if (db)
            mNewSymbols = Platform::NotificationCenter::Default().Observe(
                kSymbolWasCreatedNotification, db->DBValue(), [this](const auto&) { EditNameOfNewSymbol(); });
        InspectorPane::setDb(db);
    }

private:
    QWidget* NewControls()
    {
        // A negative index means that no symbol is chosen.
        const auto hasSymbol = [this] { return db() && db()->SelectedSymbolIndex() >= 0; };
        auto* const buttons = new QHBoxLayout;
        buttons->addWidget(button({"createButton", "Create"},
                                  [this] {
                                      // Uses db() without a test and relies on the condition of
                                      // EnabledWhen below, which needs a drawing.
                                      PerformCommand(cmdCreateSymbol,
                                                     dynamic_cast<TGDocument*>(db()->Document().Get()));
                                  })
                               .Tip("Make a symbol of the selected objects")
                               .EnabledWhen([this] { return db() && db()->GetSelectionInfo()->Count() > 0; })
                               .Widget());
        buttons->addWidget(
            button({"renameButton", "Rename"}, [this] { EditName(); }).EnabledWhen(hasSymbol).Widget());
        buttons->addWidget(
            button({"deleteButton", "Delete"}, [this] { Delete(); }).EnabledWhen(hasSymbol).Widget());

        auto* const controls = new QWidget;
        auto* const layout = new QVBoxLayout(controls);
        layout->addLayout(buttons);
        layout->addWidget(check({"replaceSelection", "A new symbol replaces the selection"},
                                PREFERRED(ReplaceSelectionOnSymbolCreate))
                              .Widget());
        layout->addWidget(
            check({"scaleSymbols", "Scale symbols to the drawing"}, PREFERRED(ScaleSymbols)).Widget());
        return controls;
    }

    /// The list of symbols is not part of the drawing's undo steps.
    void Delete()
    {
        // The local pointer keeps question and deletion on the same drawing, even if the pane gets
        // another one while the alert is open.
        const TGPtr<TGDB> drawing = db();
        // The cast turns -1 into the largest unsigned number, so one comparison rejects both no
        // choice and an index past the end: with 3 symbols, -1 and 3 both return.
        const auto index = (unsigned long)drawing->SelectedSymbolIndex();
        if (index >= drawing->SymbolList().size())
            return;
        const QString name = drawing->SymbolList()[index].SymbolName();
        if (TGStandardAlert2(0, Text(u"Delete “%1” from the list?"_qs).arg(name),
                             Text(u"Symbols in the drawing are not deleted. This cannot be undone."_qs),
                             Text(u"Delete"_qs), Text(u"Cancel"_qs)))
            drawing->DeleteSymbol(index);
    }

    /// People usually type the name at once.
    void EditNameOfNewSymbol()
    {
        // A hidden pane must not take the keyboard from the canvas.
        if (!mList->isVisible())
            return;
        // The editor opens at the current row, so the list must have made the new symbol current
        // by now.
        mList->scrollTo(mList->currentIndex());
        // The pane may be in another window than the canvas, and typed letters go to the active
        // window.
        activateWindow();
        EditName();
    }

    /// The editor may already be open, as for a new symbol.
    void EditName()
    {
        // indexWidget also returns an open editor of the row, and then there is nothing to start.
        if (const QModelIndex symbol = mList->currentIndex(); !mList->indexWidget(symbol))
            mList->edit(symbol);
    }

    SymbolListView* mList;
    std::optional<Platform::NotificationObserver> mNewSymbols;
};

const Inspector<TGDrawingSymbolsView> kSymbols(TGAssignedUUID::symbolViewID);

} // namespace
