/*
 * Lists the symbols of one drawing as pictures with names, and keeps the selected row and the
 * drawing's selected symbol equal in both directions. Model reads the symbols from the view's mDB
 * when asked and caches their pictures. setDb attaches a drawing and its observers, which lead to
 * symbolsChanged; user selections go through choose to the drawing and to the program's current
 * symbol. Model's row count changes only in a reset, so it can differ from the drawing's own count
 * until a notification arrives.
 */
#include "Tessagram/Controls/SymbolListView.h"

#include "Kitextras/Strings.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Documents/TGSymbolDragItem.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAbstractItemDelegate>
#include <QAbstractListModel>
#include <QKeyEvent>
#include <QPainter>

#include <algorithm>
#include <map>

QImage PictureOfSymbol(const TGSymbolDataRef& symbol, TGPtr<TGDB> db, int size, double pixelRatio)
{
    constexpr double kMargin = 4;
    constexpr double kLargestZoom = 4;
    QImage picture(QSize(size, size) * pixelRatio, QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(pixelRatio);
    picture.fill(TGColor(TGUserDefaults::BackgroundColor()).CurrentModeTGDBColor().ToQColor());
    // The larger side decides the zoom. With size 64, 56 pixels remain inside the margins: bounds
    // of 112 by 50 give zoom 0.5, while 10 by 10 would give 5.6 and is held at 4. The minimum side
    // of 1 prevents a division by zero for an empty list or a single point.
    const TGRect bounds = TGListBounds(symbol.List());
    const double side = std::max({bounds.Width(), bounds.Height(), 1.0});
    const double zoom = std::min((size - 2 * kMargin) / side, kLargestZoom);

    Platform::GraphicsContext context(&picture, Platform::GraphicsContext::Axis::Down);
    context.SetDrawsToScreen(true);
    const TGPoint middle = bounds.MidPt() * zoom;
    // Moves the middle of the bounds to the middle of the picture. With size 64, zoom 0.5 and a
    // middle at (100, 50), the shift is 32 - 50 = -18 and 32 - 25 = 7, so the middle lands on (32,
    // 32).
    context.Concat({zoom, 0, 0, zoom, size / 2.0 - middle.h, size / 2.0 - middle.v});
    const auto env = TGStrokeworks::Create(&context, zoom, db->WYSIWYG(), db->MinimumThinLine());
    DrawList(env.get(), symbol.List(), nullptr);
    return picture;
}

class SymbolListView::Model : public QAbstractListModel
{
public:
    Model(SymbolListView& view, Rename rename)
        : QAbstractListModel(&view), mView(view), mRename(std::move(rename))
    {
    }

    // The count at the last reset, not the live one: views require that rows change only between
    // beginResetModel and endResetModel.
    int rowCount(const QModelIndex& = {}) const override { return mShownCount; }

    Qt::ItemFlags flags(const QModelIndex& index) const override
    {
        return QAbstractListModel::flags(index) | Qt::ItemIsEditable | Qt::ItemIsDragEnabled;
    }

    QMimeData* mimeData(const QModelIndexList& indexes) const override
    {
        return TGSymbolDragItem::NewMimeData(mView.mDB, (unsigned long)indexes.front().row());
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        // Rows can outlive their symbols until the next reset. SymbolCount is 0 without a drawing,
        // so this check also protects the use of mDB below.
        if (index.row() >= SymbolCount()) // the drawing has been closed
            return {};
        const TGSymbolDataRef symbol = mView.mDB->SymbolList()[(unsigned long)index.row()].SymbolData();
        if (role == Qt::DisplayRole || role == Qt::EditRole)
            return symbol.Name();
        if (role == Qt::ToolTipRole)
            return LiteralText(
                symbol.Name() +
                u": drag it into the drawing. To snap it, choose the Symbol tool and click"_qs);
        if (role == Qt::SizeHintRole)
            return SizeOfItem();
        if (role != Qt::DecorationRole)
            return {};
        // A row asked for the first time gets a null image here, which the next line replaces. A
        // picture is also redrawn when the window moves to a screen with another pixel ratio.
        QImage& picture = mPictures[index.row()];
        if (picture.isNull() || picture.devicePixelRatio() != mView.devicePixelRatioF())
            picture = PictureOfSymbol(symbol, mView.mDB, mView.iconSize().width(), mView.devicePixelRatioF());
        return picture;
    }

    bool setData(const QModelIndex& index, const QVariant& value, int role) override
    {
        const QString name = value.toString().trimmed();
        // Refuses blank names, and unchanged ones so that closing the editor without typing does
        // not count as a renaming.
        if (role != Qt::EditRole || name.isEmpty() || name == data(index, role))
            return false;
        // The model does not store the name. The callback has to change the symbol, and data then
        // reads the new name from the drawing.
        mRename((unsigned long)index.row(), name);
        return true;
    }

    void symbolsChanged()
    {
        if (SymbolCount() != mShownCount)
            return reset();
        mPictures.clear(); // a reset would close the editor of a name
        emit dataChanged(index(0), index(mShownCount - 1));
    }

    void reset()
    {
        beginResetModel();
        mPictures.clear();
        mShownCount = SymbolCount();
        endResetModel();
    }

private:
    /// All items have the size of the first. Without this, the length of its name would decide how much of
    /// the other names is visible.
    QSize SizeOfItem() const
    {
        constexpr int kAroundName = 4;
        return {mView.gridSize().width(),
                mView.iconSize().height() + mView.fontMetrics().height() + kAroundName};
    }

    // The live count, which symbolsChanged compares with mShownCount to choose between a repaint
    // and a reset.
    int SymbolCount() const { return mView.mDB ? int(mView.mDB->SymbolList().size()) : 0; }

    SymbolListView& mView;
    Rename mRename;
    int mShownCount = 0;
    mutable std::map<int, QImage> mPictures; ///< only of symbols that have been visible
};

SymbolListView::SymbolListView(int pictureSize, const QString& hint, Rename rename)
    : mHint(hint), mSymbols(new Model(*this, std::move(rename)))
{
    constexpr int kMargin = 10;
    constexpr QSize kAroundPicture(40, 36);
    setViewportMargins(kMargin, kMargin, 0, 0);
    setBackgroundRole(QPalette::Base);
    setAutoFillBackground(true);
    setModel(mSymbols);
    setViewMode(IconMode);
    setMovement(Static);
    setDragDropMode(DragOnly);
    setResizeMode(Adjust);
    setUniformItemSizes(true);
    setIconSize({pictureSize, pictureSize});
    // Pictures of 64 pixels give cells of 104 by 100; the additional height has to hold the name.
    setGridSize(iconSize() + kAroundPicture);
    setFrameShape(NoFrame);
    // Has to follow setModel, which gives the view a new selection model; a connection to the
    // earlier one would no longer report anything.
    connect(selectionModel(), &QItemSelectionModel::currentChanged, this, &SymbolListView::choose);
    connect(this, &QListView::pressed, this, &SymbolListView::choose); // again, if another list was used
}

void SymbolListView::setDb(TGPtr<TGDB> db)
{
    // A name that is being typed belongs to the previous drawing.
    if (QWidget* const editor = mDB ? indexWidget(currentIndex()) : nullptr)
        commitData(editor);
    mDB = db;
    // Stops the notifications of the previous drawing before the rows are read anew. The handlers
    // below use mDB, so none may remain that was registered for another drawing.
    mObservers.clear();
    mSymbols->reset();
    if (!db)
        return;
    const auto follow = [this](const Platform::Notification&) { symbolsChanged(); };
    auto& center = Platform::NotificationCenter::Default();
    mObservers.push_back(center.Observe(u"TGDBSymbolListChangedNotification"_qs, db->DBValue(), follow));
    mObservers.push_back(
        center.Observe(TGUserDefaults::_InDarkModeUseDarkBackground_ChangeNotification, follow));
    mObservers.push_back(
        center.Observe(u"TGDBSSelectedSymbolChangedNotification"_qs, db->DBValue(), [this](const auto&) {
            // This leads to choose through currentChanged. There the selected index already equals
            // the row, so the drawing is not set again and the exchange ends.
            setCurrentIndex(mSymbols->index(int(mDB->SelectedSymbolIndex())));
        }));
    symbolsChanged();
}

void SymbolListView::symbolsChanged()
{
    // Read before the model is updated, since a reset clears the list's current item. The last
    // line then restores the selection from this number; -1 gives an invalid index, which selects
    // nothing.
    const long selected = mDB ? mDB->SelectedSymbolIndex() : -1;
    mSymbols->symbolsChanged();
    setCurrentIndex(mSymbols->index(int(selected)));
}

void SymbolListView::choose(const QModelIndex& index)
{
    if (!mDB)
        return;
    // An invalid index has row -1, which becomes the largest unsigned long. The size check below
    // then fails, and the program's current symbol stays as it was.
    const auto place = (unsigned long)index.row(); // beyond the list if the index is invalid
    if (mDB->SelectedSymbolIndex() != index.row())
        mDB->SetSelectedSymbolIndex(place);
    if (place < mDB->SymbolList().size())
        SetCurrentSymbol(mDB, mDB->SymbolList()[place]);
}

void SymbolListView::changeEvent(QEvent* event)
{
    QListView::changeEvent(event);
    // The pictures contain the background color, so the cached ones have to be dropped when the
    // colors change.
    if (event->type() == QEvent::PaletteChange)
        symbolsChanged();
}

/// Finishes typing a name first, since the list ignores a press on an item whose name is open. A new symbol
/// could not be dragged otherwise.
void SymbolListView::mousePressEvent(QMouseEvent* event)
{
    if (QWidget* const editor = indexWidget(currentIndex())) {
        commitData(editor);
        emit itemDelegate()->closeEditor(editor);
    }
    QListView::mousePressEvent(event);
}

/// Leaves keys with Ctrl to the window.
void SymbolListView::keyPressEvent(QKeyEvent* event)
{
    if (event->modifiers() & Qt::ControlModifier)
        event->ignore();
    else
        QListView::keyPressEvent(event);
}

void SymbolListView::paintEvent(QPaintEvent* event)
{
    QListView::paintEvent(event);
    if (mSymbols->rowCount() > 0)
        return;
    QPainter painter(viewport());
    painter.setPen(palette().color(QPalette::PlaceholderText));
    const int besideText = viewportMargins().left();
    // The viewport is inset on the left but not on the right. Taking the same width from the right
    // centers the hint in the whole widget: if that is 200 wide, the text gets 10 to 190.
    painter.drawText(viewport()->rect().adjusted(0, 0, -besideText, 0), Qt::AlignCenter | Qt::TextWordWrap,
                     mHint);
}
