#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"

#include <QListView>

#include <functional>

class TGDB;
class TGSymbolDataRef;

/// The symbol scaled to fit a square of `size` logical pixels, on the background color of drawings.
QImage PictureOfSymbol(const TGSymbolDataRef& symbol, TGPtr<TGDB> db, int size, double pixelRatio);

/// The symbols of a drawing or a library, each with its picture and its name. They can be dragged into
/// drawings, and the one that is selected becomes the program's current symbol.
class SymbolListView : public QListView
{
public:
    using Rename = std::function<void(unsigned long index, const QString& name)>;

    /// An empty list shows the hint.
    SymbolListView(int pictureSize, const QString& hint, Rename rename);

    /// May be null.
    void setDb(TGPtr<TGDB> db);

protected:
    void changeEvent(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    class Model;

    void symbolsChanged();
    void choose(const QModelIndex& index);

    TGPtr<TGDB> mDB;
    QString mHint;
    Model* const mSymbols;
    std::vector<Platform::NotificationObserver> mObservers;
};
