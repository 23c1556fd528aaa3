// The window for the colors that the menus offer.

#include "Tessagram/Application/Commands.h"
#include "Tessagram/Dialogs/Managers/ColorSwatches.h"
#include "Tessagram/Dialogs/Managers/TableEntries.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/AttributeTablesFile.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

#include <QColorDialog>
#include <QScreen>

namespace {

using Colors = SharedResourceTable<TGColor>;

// The order must match the entries of the palette choice in the constructor.
enum Palette { kNoPalette, kBuiltInPalette, kWebPalette };

Colors WebColors()
{
    Colors colors;
    // Qt's list of names includes "transparent", which the alpha test leaves out.
    for (const QString& name : QColor::colorNames()) {
        if (const QColor color(name); color.alpha() > 0)
            colors.emplace_back(TGColor(Platform::Color(color)));
    }
    return colors;
}

/// Colors can be added, changed in the color dialog, dragged to reorder them, and deleted. OK stores them in
/// the table.
class TGColorManager : public BMDialogBase
{
public:
    TGColorManager() : BMDialogBase(u"ColorManager"_qs, u"Colors"_qs)
    {
        AddSwatches();
        AddButtons();
        // The value read back is constantly kNoPalette, so the choice acts as a menu: it returns
        // to its heading and the same palette can be chosen again.
        choice(
            "choosePaletteButton", {"Choose Palette:", "Tessagram", "Web Colors"}, [] { return kNoPalette; },
            [this](Palette palette) { choosePaletteButtonAction(palette); })
            .Tip(u"Replaces all colors"_qs);
        // Must be a child: other windows get no input while this dialog is modal.
        mPanel->setOptions(QColorDialog::NoButtons | QColorDialog::DontUseNativeDialog);
        // The panel has no buttons of its own, so every change of its color goes straight into the
        // edited swatch.
        connect(mPanel, &QColorDialog::currentColorChanged, this, &TGColorManager::changeColor);
        connect(this, &QDialog::finished, mPanel, &QWidget::hide);
        Load(*tgTable);
    }
    // The base class destroys child widgets after this class's members are gone. A late signal
    // from the grid would otherwise run handlers that use the destroyed list of swatches.
    ~TGColorManager() override { collectionView->disconnect(this); }

private:
    struct Swatch
    {
        Platform::Color color;
        bool isEdited = false; ///< whether the color dialog changes this swatch; true for at most one
    };

    void AddSwatches()
    {
        custom("collectionView", collectionView);
        // The selected rows are sorted, so with rows 2 and 5 selected the color dialog edits row
        // 5. An empty selection leaves the edited swatch as it is, but still refreshes, since Edit
        // and Delete depend on the selection.
        connect(collectionView, &QListWidget::itemSelectionChanged, this, [this] {
            if (const RowNumbers selected = collectionView->Selected(); !selected.empty())
                SetEditingRow(selected.back());
            Refresh();
        });
        connect(collectionView, &QListWidget::itemDoubleClicked, this, &TGColorManager::showColorPicker);
        // MoveRows() works on the list, and the rows it returns become the new selection.
        connect(collectionView, &ColorSwatches::swatchesDropped, this,
                [this](const RowNumbers& dragged, int gap) { Reload(MoveRows(attributes, dragged, gap)); });
        connect(collectionView, &ColorSwatches::colorDropped, this, &TGColorManager::Insert);
    }

    void AddButtons()
    {
        const auto hasSelection = [this] { return !collectionView->Selected().empty(); };
        line("actions", [&] {
            button({"addButton", "Add…"}, [this] { addColorAction(); });
            button({"editButton", "Edit…"}, [this] { showColorPicker(); }).EnabledWhen(hasSelection);
            button({"deleteButton", "Delete"}, [this] { deleteButtonAction(); }).EnabledWhen(hasSelection);
        });
    }

    // Replaces the working list, not the table. The first swatch becomes the edited one, although
    // no swatch is shown as selected.
    void Load(const Colors& colors)
    {
        attributes.clear();
        for (const TGSharedResource<TGColor>& color : colors)
            attributes.push_back({color->Color()});
        SetEditingRow(0);
        Reload({});
    }

    // Must follow every change to the list, since the grid holds copies of the colors. Show()
    // emits no selection signal, so the edited row stays the same and the color dialog is not set
    // again in the middle of a drag.
    void Reload(const RowNumbers& selected)
    {
        QList<QColor> colors;
        for (const Swatch& swatch : attributes)
            colors << swatch.color.ToQColor();
        collectionView->Show(colors, selected);
        Refresh();
    }

    // Marks one swatch and loads its color into the color dialog. A row that does not exist, such
    // as 0 in an empty list, leaves no swatch marked.
    void SetEditingRow(int row)
    {
        const QSignalBlocker quiet(mPanel); // the color dialog would round the color and report a change
        for (int i = 0; i < std::ssize(attributes); ++i) {
            Swatch& swatch = attributes[size_t(i)];
            swatch.isEdited = i == row;
            if (swatch.isEdited)
                mPanel->setCurrentColor(swatch.color.ToQColor());
        }
    }

    // The row may be equal to the count, which appends. The edited row is set after the insertion
    // because the swatches behind it have moved by one, and scrolling comes last because the item
    // for a new last row exists only after Reload().
    void Insert(const QColor& color, int row)
    {
        attributes.insert(attributes.begin() + row, {Platform::Color(color)});
        SetEditingRow(row);
        Reload({row});
        collectionView->scrollToItem(collectionView->item(row));
    }

    void addColorAction()
    {
        // The new swatch starts with the color dialog's current color and becomes the edited one,
        // so the next change there applies to it.
        Insert(mPanel->currentColor(), int(attributes.size()));
        showColorPicker();
    }

    /// On a small screen, moves this window to the left to keep the swatches visible.
    void PlacePanelBeside()
    {
        const QRect desktop = screen()->availableGeometry();
        // The furthest left edge that leaves room for both windows. On a desktop from 0 to 1279,
        // with a panel of 500 and a window of 400 pixels, this is 379: a window at 600 moves
        // there, and the panel goes to 779.
        const int rightmost = desktop.right() - mPanel->sizeHint().width() - frameGeometry().width();
        move(std::max(desktop.left(), std::min(x(), rightmost)), y());
        mPanel->move(x() + frameGeometry().width(), y());
    }

    void showColorPicker()
    {
        // Moving the panel sets this attribute, so it is placed once and later stays where it is.
        if (!mPanel->testAttribute(Qt::WA_Moved))
            PlacePanelBeside();
        mPanel->show();
        mPanel->raise();
    }

    void changeColor(const QColor& color)
    {
        // There may be no edited swatch, for example after it was deleted while the color dialog
        // is still open.
        const auto edited = std::ranges::find_if(attributes, &Swatch::isEdited);
        if (edited == attributes.end())
            return;
        edited->color = Platform::Color(color);
        Reload(collectionView->Selected());
    }

    void deleteButtonAction()
    {
        const RowNumbers selected = collectionView->Selected();
        // Goes from the last row to the first, so that the remaining numbers stay valid. With rows
        // 1 and 3 selected, erasing 1 first would make 3 point at the former row 4.
        for (auto row = selected.rbegin(); row != selected.rend(); ++row)
            attributes.erase(attributes.begin() + *row);
        Reload({});
    }

    void choosePaletteButtonAction(Palette palette)
    {
        if (palette != kNoPalette)
            Load(palette == kWebPalette ? WebColors() : *CreateDefaultTable<TGColor>(kColorTableKey));
    }

    Colors changedTable() const
    {
        Colors colors;
        for (const Swatch& swatch : attributes)
            colors.emplace_back(TGColor(swatch.color));
        return colors;
    }

    void valuesFromDialog() override
    {
        BMDialogBase::valuesFromDialog();
        // The table is changed here and not during editing, so canceling needs no undo.
        ReplaceEntries(*tgTable, changedTable());
    }

    const TGTableRef<TGColor> tgTable = GColorTable();
    // Has the same order and count as the items in the grid after Reload(); row numbers from the
    // grid index this list directly.
    std::vector<Swatch> attributes;
    ColorSwatches* const collectionView = new ColorSwatches;
    QColorDialog* const mPanel = new QColorDialog(this);
};

const Commands kCommands{{cmdEditColor, [](TGDrawingDocument&) { TGColorManager().runModal(); }}};

} // namespace
