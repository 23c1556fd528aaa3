#include "Tessagram/Documents/SymbolLibraryWindow.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Documents/TGSymbolDocument.h"
#include "Tessagram/Documents/TGSymbolDragItem.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QAbstractListModel>
#include <QKeyEvent>
#include <QListView>
#include <QPainter>

#include <algorithm>
#include <map>

namespace {

constexpr int kPictureSize = 96;
constexpr QSize kCell(136, 132);
constexpr QSize kNewWindow(6 * 136 + 24, 540);

/// The symbol as large as the picture allows.
QImage PictureOf(const TGSymbolDataRef& symbol, TGPtr<TGDB> db, double pixelRatio)
{
    constexpr double kMargin = 4;
    constexpr double kLargestZoom = 4;
    QImage picture(QSize(kPictureSize, kPictureSize) * pixelRatio, QImage::Format_ARGB32_Premultiplied);
    picture.setDevicePixelRatio(pixelRatio);
    picture.fill(TGColor(TGUserDefaults::BackgroundColor()).CurrentModeTGDBColor().ToQColor());
    const TGRect bounds = TGListBounds(symbol.List());
    const double side = std::max({bounds.Width(), bounds.Height(), 1.0});
    const double zoom = std::min((kPictureSize - 2 * kMargin) / side, kLargestZoom);

    Platform::GraphicsContext context(&picture, Platform::GraphicsContext::Axis::Down);
    context.SetDrawsToScreen(true);
    const TGPoint middle = bounds.MidPt() * zoom;
    context.Concat({zoom, 0, 0, zoom, kPictureSize / 2 - middle.h, kPictureSize / 2 - middle.v});
    const auto env = TGStrokeworks::Create(&context, zoom, db->WYSIWYG(), db->MinimumThinLine());
    DrawList(env.get(), symbol.List(), nullptr);
    return picture;
}

/// Keys with Ctrl are the window's.
class SymbolList : public QListView
{
public:
    SymbolList()
    {
        constexpr int kMargin = 10;
        setViewportMargins(kMargin, kMargin, 0, 0);
        setBackgroundRole(QPalette::Base);
        setAutoFillBackground(true);
    }

protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        if (event->modifiers() & Qt::ControlModifier)
            event->ignore();
        else
            QListView::keyPressEvent(event);
    }

    void paintEvent(QPaintEvent* event) override
    {
        QListView::paintEvent(event);
        if (model()->rowCount() > 0)
            return;
        QPainter painter(viewport());
        painter.setPen(palette().color(QPalette::PlaceholderText));
        painter.drawText(
            viewport()->rect(), Qt::AlignCenter | Qt::TextWordWrap,
            LocalizedText(QStringLiteral("Copy objects in a drawing and paste them here to make a symbol.")));
    }
};

} // namespace

class SymbolModel : public QAbstractListModel
{
public:
    SymbolModel(TGSymbolDocument& document, QWidget& window)
        : QAbstractListModel(&window), mDocument(document), mWindow(window)
    {
    }

    int rowCount(const QModelIndex& = {}) const override { return int(mDocument.DB()->SymbolList().size()); }

    Qt::ItemFlags flags(const QModelIndex& index) const override
    {
        return QAbstractListModel::flags(index) | Qt::ItemIsEditable | Qt::ItemIsDragEnabled;
    }

    QMimeData* mimeData(const QModelIndexList& indexes) const override
    {
        return TGSymbolDragItem::NewMimeData(mDocument.DB(), (unsigned long)indexes.front().row());
    }

    QVariant data(const QModelIndex& index, int role) const override
    {
        const TGSymbolDataRef symbol = mDocument.DB()->SymbolList()[(unsigned long)index.row()].SymbolData();
        if (role == Qt::DisplayRole || role == Qt::EditRole)
            return symbol.Name();
        if (role != Qt::DecorationRole)
            return {};
        QImage& picture = mPictures[index.row()];
        if (picture.isNull() || picture.devicePixelRatio() != mWindow.devicePixelRatioF())
            picture = PictureOf(symbol, mDocument.DB(), mWindow.devicePixelRatioF());
        return picture;
    }

    bool setData(const QModelIndex& index, const QVariant& value, int role) override
    {
        const QString name = value.toString().trimmed();
        if (role != Qt::EditRole || name.isEmpty() || name == data(index, role))
            return false;
        mDocument.renameSymbol((unsigned long)index.row(), name);
        return true;
    }

    void symbolsChanged()
    {
        mPictures.clear();
        if (rowCount() == mShownCount) { // a name is being edited, perhaps
            emit dataChanged(index(0), index(mShownCount - 1));
            return;
        }
        beginResetModel();
        mShownCount = rowCount();
        endResetModel();
    }

private:
    TGSymbolDocument& mDocument;
    QWidget& mWindow;
    int mShownCount = 0;
    mutable std::map<int, QImage> mPictures; ///< of those that were seen
};

SymbolLibraryWindow::SymbolLibraryWindow(TGSymbolDocument& document)
    : DocumentWindow(TGPtr<TGDBDocument>(&document)), mSymbols(new SymbolModel(document, *this)),
      mList(new SymbolList)
{
    mList->setModel(mSymbols);
    mList->setViewMode(QListView::IconMode);
    mList->setMovement(QListView::Static);
    mList->setDragDropMode(QListView::DragOnly);
    mList->setResizeMode(QListView::Adjust);
    mList->setUniformItemSizes(true);
    mList->setIconSize({kPictureSize, kPictureSize});
    mList->setGridSize(kCell);
    mList->setFrameShape(QFrame::NoFrame);
    setCentralWidget(mList);
    resize(kNewWindow);
    move(RoomBesidePalette(*screen()).center() - rect().center());

    connect(mList->selectionModel(), &QItemSelectionModel::currentChanged, this,
            [this](const QModelIndex& current) {
                const auto index = (unsigned long)current.row(); // none: beyond all
                if (db()->SelectedSymbolIndex() != current.row())
                    db()->SetSelectedSymbolIndex(index);
                if (current.isValid())
                    SetCurrentSymbol(db(), db()->SymbolList()[index]);
            });
    const auto follow = [this](const Platform::Notification&) { symbolsChanged(); };
    auto& center = Platform::NotificationCenter::Default();
    mListObserver =
        center.Observe(QStringLiteral("TGDBSymbolListChangedNotification"), db()->DBValue(), follow);
    mBackgroundObserver =
        center.Observe(TGUserDefaults::_InDarkModeUseDarkBackground_ChangeNotification, follow);
    symbolsChanged();
}

void SymbolLibraryWindow::changeEvent(QEvent* event)
{
    DocumentWindow::changeEvent(event);
    if (event->type() == QEvent::PaletteChange)
        symbolsChanged();
}

void SymbolLibraryWindow::symbolsChanged()
{
    const long selected = db()->SelectedSymbolIndex();
    mSymbols->symbolsChanged();
    mList->setCurrentIndex(mSymbols->index(int(selected)));
}
