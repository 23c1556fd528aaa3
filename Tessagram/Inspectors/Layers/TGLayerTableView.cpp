/*
 * Shows a drawing's layers as rows and turns clicks into signals or renaming. Reload hands the
 * model the layers in reverse, because the drawing keeps them from bottom to top. The delegate
 * reads each layer's state while painting, so a changed layer needs a repaint, not a model update.
 * Presses on marks and buttons are kept from the base class, so the selection stays as it is, and
 * the signal follows on release over the same cell. A cancelled renaming must restore the old name
 * before the editor is destroyed, since that step announces the new one.
 */
#include "Tessagram/Inspectors/Layers/TGLayerTableView.h"

#include "Kitextras/Strings.h"
#include "Platform/ThemedIcon.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGReferences.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QHeaderView>
#include <QLineEdit>
#include <QMenu>
#include <QMouseEvent>
#include <QPainter>
#include <QStyledItemDelegate>
#include <QToolTip>

#include <set>

namespace {

constexpr int kIconSide = 16;
constexpr int kMarkWidth = 24;
// Opacity of a gray layer's mark. SpokenMark recognizes gray by comparing with this very value, so
// it must differ from 0 and 1, which mean off and on.
constexpr double kFaint = 0.35;

struct ColumnKind
{
    const char* title;
    const char* picture = nullptr;
    // Null for a column that is always shown. Such a column must stay out of the list in
    // contextMenuEvent, which calls this unchecked.
    bool (*isShown)() = nullptr;
    bool (*setShown)(const bool&) = nullptr;
    const char* tip = nullptr; ///< if the title doesn't say enough

    QString Tip() const { return LayerText(tip ? tip : title); }
};
// Indexed by Column, so the order must be that of the enum. PREFERRED fills both isShown and
// setShown.
constexpr ColumnKind kColumns[TGLayerTableView::kColumnCount] = {
    {"Active", "Active", PREFERRED(LayerWindowActiveColumnVisible), "New objects go on this layer"},
    {"Visibility", "Visible", PREFERRED(LayerWindowVisibilityColumnVisible), "Visible, gray, hidden"},
    {"Name"},
    {"Scale", nullptr, PREFERRED(LayerWindowScaleColumnVisible)},
    {"Locked", "Locked", PREFERRED(LayerWindowLockedColumnVisible)},
    {"Color", "Color", PREFERRED(LayerWindowColorColumnVisible)},
    {"Snap", "Snap", PREFERRED(LayerWindowSnapColumnVisible)},
    {"Print", "Print", PREFERRED(LayerWindowPrintColumnVisible),
     "Print the layer. Each sheet keeps its own setting"},
};

QRect IconRect(const QRect& cell)
{
    return QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, {kIconSide, kIconSide}, cell);
}

QRect ButtonRect(const QRect& cell)
{
    // Takes the last 16 pixels over the full height of the cell. In a color cell 32 wide, the left
    // edge moves by 32 - 16 = 16, and the swatch keeps the other half.
    return cell.adjusted(cell.width() - kIconSide, 0, 0, 0);
}

/// The tip for the × in a cell; null if the cell has none.
const char* TipOfRemoving(const TGLayer& layer, int column)
{
    // ButtonPicture also uses this result to decide whether there is an × at all, so drawing,
    // clicks and tips agree on which cells have one.
    if (column == TGLayerTableView::scale && layer.HasCustomScale())
        return "Remove the layer's custom scale";
    if (column == TGLayerTableView::color && layer.LayerHasCustomColor())
        return "Remove the layer's custom color";
    return nullptr;
}

/// Null if the cell has no button.
const char* ButtonPicture(const TGLayer& layer, int column, bool isSelected)
{
    if (column == TGLayerTableView::layerName)
        return isSelected ? "Settings" : nullptr;
    return TipOfRemoving(layer, column) ? "Remove" : nullptr;
}

/// Describes the current state, and what a click does.
QString TipOfEye(const TGDB& db, const LayerHandle& layer)
{
    // Both arrays are indexed by the number of a LayerLook, so their order must match that enum.
    constexpr const char* kStates[] = {"Visible", "Lines and text gray, fills and pictures unchanged",
                                       "Hidden"};
    constexpr const char* kNext[] = {"click to show the layer", "click to gray its lines and text",
                                     "click to hide the layer"};
    const LayerLook look = LookOf(*layer);
    const bool seemsLocked = look == LayerLook::gray && !layer->Locked();
    // CellAction applies the same NextLook, so the tip promises what the click does. A visible
    // layer that turns gray next reads "Visible; click to gray its lines and text".
    return LayerText(kStates[int(look)]) + (seemsLocked ? LayerText(", but not locked") : QString()) +
           u"; "_qs + LayerText(kNext[int(NextLook(db, layer))]);
}

/// References are found by the name of their layer, even if they are hidden or restored by Undo.
bool MayRename(const LayerHandle& layer)
{
    // Refuses only a layer that has the special name and also holds a reference. The name is
    // compared first, so other layers' objects aren't searched.
    return layer->Name() != ReferencesLayerName() ||
           std::ranges::none_of(layer->LayerList(), [](const TGObject& object) {
               return object.ObjectType() == TGObjectType::kRef;
           });
}

/// Menus show a layer without a name as a separator, and references vanish if another layer takes the name of
/// theirs.
bool MayBeNamed(const LayerHandle& layer, const QString& name)
{
    // Blank names are refused, and so is the references name while a different layer has it. A
    // layer may keep that name, or take it if it is free.
    const LayerHandle references = layer->Owner()->FindLayer(ReferencesLayerName());
    return !name.trimmed().isEmpty() && (name != ReferencesLayerName() || !references || references == layer);
}

} // namespace

QIcon LayerIcon(const char* name)
{
    static QHash<QByteArray, QIcon> icons;
    QIcon& icon = icons[name];
    if (icon.isNull())
        icon = Platform::ThemedIcon(u":/Tessagram/Layers/%1.svg"_qs.arg(QLatin1String(name)));
    return icon;
}

class TGLayerTableView::Model : public QAbstractTableModel
{
public:
    using QAbstractTableModel::QAbstractTableModel;

    void SetLayers(LayerHandles rows)
    {
        // A reset drops the selection, the hiding of rows and an open editor. Reload therefore
        // calls this only if the list has changed, and restores the selection afterwards.
        beginResetModel();
        layers = std::move(rows);
        endResetModel();
    }

    int rowCount(const QModelIndex& parent) const override
    {
        return parent.isValid() ? 0 : int(layers.size());
    }
    int columnCount(const QModelIndex&) const override { return kColumnCount; }

    Qt::ItemFlags flags(const QModelIndex& index) const override
    {
        return QAbstractTableModel::flags(index).setFlag(
            Qt::ItemIsEditable, index.column() == layerName && MayRename(layers[index.row()]));
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        const TGLayer& layer = *layers[index.row()];
        switch (role) {
        case Qt::DisplayRole:
        case Qt::EditRole:
            if (index.column() == layerName)
                return layer.Name();
            return index.column() == scale && layer.HasCustomScale() ? layer.ScaleString() : QVariant();
        case Qt::ToolTipRole:
            return TipOfCell(layers[index.row()], index.column());
        case Qt::AccessibleTextRole:
            return SpokenMark(layer, index.column());
        default:
            return {};
        }
    }

    QVariant headerData(int section, Qt::Orientation, int role) const override
    {
        const ColumnKind& kind = kColumns[section];
        // A column with a picture returns nothing for DisplayRole, so its title doesn't appear
        // beside the icon. Screen readers still get the title.
        if (role == Qt::DecorationRole && kind.picture)
            return LayerIcon(kind.picture);
        if (role == Qt::ToolTipRole)
            return kind.Tip();
        if (role == Qt::AccessibleTextRole || (role == Qt::DisplayRole && !kind.picture))
            return LayerText(kind.title);
        return {};
    }

    /// The opacity of the column's icon in the layer's row, from 0 to 1.
    double MarkStrength(const TGLayer& layer, int column) const
    {
        // A bool becomes 0 or 1, and visibility has a third value: visible 1, gray 0.35, hidden 0.
        // Name, scale and color have no such mark and give 0.
        switch (column) {
        case active:
            return db && db->CurrentLayer().get() == &layer;
        case visible:
            return LookOf(layer) == LayerLook::gray ? kFaint : layer.Visible();
        case locked:
            return layer.Locked();
        case snappable:
            return layer.Snapable();
        case printable:
            return layer.Printable();
        default:
            return 0;
        }
    }

    TGPtr<TGDB> db;
    LayerHandles layers;

private:
    QString TipOfCell(const LayerHandle& layer, int column) const
    {
        if (column == layerName)
            return LiteralText(layer->Name());
        if (column == visible && db)
            return TipOfEye(*db, layer);
        if (column == active && db && db->CurrentLayer() != layer)
            return LayerText("Click to draw new objects on this layer");
        return kColumns[column].Tip();
    }

    /// Returns what screen readers read for a mark, such as "Locked: on".
    QString SpokenMark(const TGLayer& layer, int column) const
    {
        const ColumnKind& kind = kColumns[column];
        if (!kind.picture || (column == color && !layer.LayerHasCustomColor()))
            return {};
        const double strength = MarkStrength(layer, column);
        // The comparison can be exact because MarkStrength returns the constant unchanged. A gray
        // layer gives "Visibility: gray".
        QString state = LayerText(strength == kFaint ? "gray" : strength > 0 ? "on" : "off");
        if (column == color)
            state = layer.Color()->Color().ToQColor().name();
        return LayerText(kind.title) + u": "_qs + state;
    }
};

// Paints the cells and edits names. One renaming is tracked at a time, from createEditor to
// destroyEditor.
class TGLayerTableView::Cells : public QStyledItemDelegate
{
public:
    explicit Cells(Model& model) : QStyledItemDelegate(&model), mModel(model) {}

    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const override
    {
        return {kMarkWidth, std::max(option.fontMetrics.height(), kIconSide) + 6};
    }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override
    {
        const TGLayer& layer = *mModel.layers[index.row()];
        const bool isSelected = option.state.testFlag(QStyle::State_Selected);
        const QIcon::Mode mode = isSelected ? QIcon::Selected : QIcon::Normal;
        QStyleOptionViewItem content = option;
        if (const char* const button = ButtonPicture(layer, index.column(), isSelected)) {
            // The base class will paint only the narrowed rectangle, so the background is drawn
            // here for the whole cell. Otherwise the highlight would end before the button.
            option.widget->style()->drawPrimitive(QStyle::PE_PanelItemViewItem, &option, painter,
                                                  option.widget);
            LayerIcon(button).paint(painter, IconRect(ButtonRect(option.rect)), Qt::AlignCenter, mode);
            content.rect.adjust(0, 0, -kIconSide, 0);
        }
        QStyledItemDelegate::paint(painter, content, index);

        painter->save();
        if (index.column() == color && layer.LayerHasCustomColor()) {
            painter->setPen(option.palette.color(QPalette::PlaceholderText));
            painter->setBrush(layer.Color()->Color().ToQColor());
            painter->drawRect(IconRect(content.rect).adjusted(2, 2, -2, -3));
        } else if (index.column() == scale && !layer.HasCustomScale()) {
            // ButtonPicture doesn't count this icon as a button, so a click on it is a click on
            // the cell, which opens the scale menu.
            painter->setOpacity(kFaint);
            LayerIcon("Choose").paint(painter, IconRect(ButtonRect(option.rect)), Qt::AlignCenter, mode);
        } else if (const double strength = mModel.MarkStrength(layer, index.column()); strength > 0) {
            painter->setOpacity(strength);
            LayerIcon(kColumns[index.column()].picture)
                .paint(painter, IconRect(content.rect), Qt::AlignCenter, mode);
        }
        painter->restore();
    }

    bool helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                   const QModelIndex& index) override
    {
        const char* const tip =
            index.isValid() ? TipOfRemoving(*mModel.layers[index.row()], index.column()) : nullptr;
        if (!tip || event->type() != QEvent::ToolTip || !ButtonRect(option.rect).contains(event->pos()))
            return QStyledItemDelegate::helpEvent(event, view, option, index);
        QToolTip::showText(event->globalPos(), LayerText(tip), view);
        return true;
    }

    /// Renames the layer at every key, so that the new name can't be lost. A name that can't be used leaves
    /// the old one.
    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem&,
                          const QModelIndex& index) const override
    {
        auto* const field = new QLineEdit(parent);
        mRenamed = mModel.layers[index.row()];
        mNameBefore = mRenamed->Name();
        // textEdited reports only what the user types, so filling the field with the current name
        // renames nothing. The connection ends with the field.
        connect(field, &QLineEdit::textEdited, field,
                [layer = mRenamed, before = mNameBefore](const QString& name) {
                    layer->SetName(MayBeNamed(layer, name) ? name : before);
                });
        return field;
    }
    // There is nothing to commit, because the layer already has the name.
    void setModelData(QWidget*, QAbstractItemModel*, const QModelIndex&) const override {}
    void destroyEditor(QWidget* editor, const QModelIndex& index) const override
    {
        QStyledItemDelegate::destroyEditor(editor, index);
        const LayerHandle layer = std::exchange(mRenamed, nullptr);
        // The layer may have left its drawing while the field was open. If the name ends up as it
        // began, nobody is told.
        if (!layer || !layer->Owner() || layer->Name() == mNameBefore)
            return;
        FollowRenamedLayer(layer->Owner(), mNameBefore, layer->Name());
        AnnounceLayerChange(*layer->Owner());
    }
    void TakeBackRenaming() const
    {
        // mRenamed stays set for destroyEditor, which then finds the old name and announces
        // nothing.
        if (mRenamed && mRenamed->Name() != mNameBefore)
            mRenamed->SetName(mNameBefore);
    }

private:
    Model& mModel;
    mutable LayerHandle mRenamed;
    mutable QString mNameBefore;
};

TGLayerTableView::TGLayerTableView() : mModel(new Model(this))
{
    setModel(mModel);
    setItemDelegate(new Cells(*mModel));
    setAccessibleName(LayerText("Layers"));
    // Clicks don't take the keyboard from the canvas, but Tab still reaches the table.
    setFocusPolicy(Qt::TabFocus);
    setEditTriggers(DoubleClicked | EditKeyPressed);
    setAlternatingRowColors(true);
    setupColumns();
}

void TGLayerTableView::setupColumns()
{
    QHeaderView& columns = *header();
    columns.setStretchLastSection(false);
    columns.setSectionsMovable(false);
    columns.setMinimumSectionSize(kMarkWidth);
    columns.setDefaultSectionSize(kMarkWidth);
    // First all columns, then the name, or this call would undo the stretching.
    columns.setSectionResizeMode(QHeaderView::Fixed);
    columns.setSectionResizeMode(layerName, QHeaderView::Stretch);
    columns.resizeSection(scale, fontMetrics().horizontalAdvance(u"1 : 1000"_qs) + kIconSide);
    columns.resizeSection(color, 2 * kIconSide);
}

QSize TGLayerTableView::sizeHint() const
{
    constexpr int kLettersOfAName = 18, kLines = 18;
    // The length includes the stretched name column, so its present width is replaced by 18
    // average letters. With marks of 150 and letters of 7, the width is 150 + 126 = 276.
    const int marks = header()->length() - columnWidth(layerName);
    return {marks + kLettersOfAName * fontMetrics().averageCharWidth(), kLines * fontMetrics().height()};
}

void TGLayerTableView::Reload(TGPtr<TGDB> db, bool hidesInvisible)
{
    mModel->db = db;
    // Layers A, B, C with C on top become the rows C, B, A.
    const LayerHandles rows =
        db ? LayerHandles(db->Layers()->rbegin(), db->Layers()->rend()) : LayerHandles();
    // A reset for a mere change of state would close an open name field.
    if (rows != Layers()) {
        // Must be read before the reset clears it. SelectLayers passes over layers that are gone.
        const LayerHandles selected = SelectedLayers();
        mModel->SetLayers(rows);
        SelectLayers(selected);
    }
    // Comes after the reset, which shows all rows again. Only rows whose state differs are
    // touched.
    for (int row = 0; row < int(rows.size()); ++row) {
        if (const bool hide = hidesInvisible && !rows[row]->Visible(); hide != isRowHidden(row, {}))
            setRowHidden(row, {}, hide);
    }
    for (int column = 0; column < kColumnCount; ++column)
        setColumnHidden(column, kColumns[column].isShown && !kColumns[column].isShown());
    viewport()->update();
}

const LayerHandles& TGLayerTableView::Layers() const
{
    return mModel->layers;
}

LayerHandles TGLayerTableView::SelectedLayers() const
{
    LayerHandles layers;
    for (const int row : SelectedRows())
        layers.push_back(Layers()[row]);
    std::ranges::reverse(layers);
    return layers;
}

void TGLayerTableView::SelectLayers(const LayerHandles& layers)
{
    const std::set<LayerHandle> wanted(layers.begin(), layers.end());
    RowNumbers rows;
    for (int row = 0; row < int(Layers().size()); ++row) {
        if (wanted.contains(Layers()[row]))
            rows.push_back(row);
    }
    SelectRows(rows);
}

void TGLayerTableView::EditName(const LayerHandle& layer)
{
    // The layer must have a row. Otherwise the position is one past the end and the index is
    // invalid.
    const QModelIndex name =
        mModel->index(int(std::ranges::find(Layers(), layer) - Layers().begin()), layerName);
    selectionModel()->setCurrentIndex(name, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    scrollTo(name);
    activateWindow();
    edit(name);
}

void TGLayerTableView::closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint hint)
{
    // This is the hint for Escape. The base call below destroys the editor, and destroyEditor then
    // forgets the layer, so the old name must be back before.
    if (hint == QAbstractItemDelegate::RevertModelCache)
        static_cast<Cells*>(itemDelegate())->TakeBackRenaming();
    // With the original hint, Tab would go on to edit another cell.
    RowList::closeEditor(editor, QAbstractItemDelegate::NoHint);
    // NoHint comes when the field loses the focus, so the keyboard stays where the user has put
    // it.
    if (hint != QAbstractItemDelegate::NoHint)
        ReturnKeyboardToCanvas();
}

bool TGLayerTableView::IsOnButton(const QPoint& point) const
{
    const QModelIndex cell = indexAt(point);
    return cell.isValid() && ButtonRect(visualRect(cell)).contains(point) &&
           ButtonPicture(*Layers()[cell.row()], cell.column(), selectionModel()->isSelected(cell));
}

bool TGLayerTableView::IsOnControl(const QPoint& point) const
{
    const QModelIndex cell = indexAt(point);
    return cell.isValid() && (cell.column() != layerName || IsOnButton(point));
}

void TGLayerTableView::mousePressEvent(QMouseEvent* event)
{
    mPressedControl = QModelIndex();
    if (event->button() != Qt::LeftButton)
        return;
    if (IsOnControl(event->pos()))
        mPressedControl = indexAt(event->pos());
    else
        RowList::mousePressEvent(event);
}

void TGLayerTableView::mouseDoubleClickEvent(QMouseEvent* event)
{
    // Qt sends the second press of a fast pair as a double click. Outside the names it counts as a
    // press, so two quick clicks on a mark act twice.
    if (indexAt(event->pos()).column() == layerName)
        RowList::mouseDoubleClickEvent(event);
    else
        mousePressEvent(event);
}

void TGLayerTableView::mouseReleaseEvent(QMouseEvent* event)
{
    // The persistent index turns invalid if the rows are reset between press and release, and then
    // no signal is sent.
    const QModelIndex cell = std::exchange(mPressedControl, QPersistentModelIndex());
    if (!cell.isValid())
        return RowList::mouseReleaseEvent(event);
    if (indexAt(event->pos()) != cell)
        return;
    // A copy, since a slot may reload the table and replace the list.
    const LayerHandle layer = Layers()[cell.row()];
    if (IsOnButton(event->pos()))
        emit buttonClicked(layer, Column(cell.column()));
    else if (cell.column() != layerName)
        emit cellClicked(layer, Column(cell.column()));
}

void TGLayerTableView::contextMenuEvent(QContextMenuEvent* event)
{
    // popup() returns at once, so the menu lives on the heap and deletes itself on closing.
    auto* const menu = new QMenu(this);
    menu->setObjectName("mColumnVisibilityMenu");
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu->addSection(LayerText("Columns")); // otherwise "Locked" looks like the state of this layer
    for (const Column column : {active, visible, locked, color, snappable, printable, scale}) {
        const auto toggle = [this, column] {
            const bool wasShown = kColumns[column].isShown();
            kColumns[column].setShown(!wasShown);
            setColumnHidden(column, wasShown);
        };
        CheckMenuItem(*menu->addAction(LayerText(kColumns[column].title), this, toggle),
                      kColumns[column].isShown());
    }
    menu->popup(event->globalPos());
}
