#pragma once

#include "Platform/Input/Event.h"
#include "Tessagram/Controls/AttributeWrappers.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"

#include <QWidget>

/// A grid of equal cells in a menu, filled column by column. A click, or Return after the arrow keys, closes
/// the menus and passes the cell's command to `choose`.
class GridView : public QWidget
{
public:
    struct Measures
    {
        QSizeF itemSize;
        unsigned rowsPerColumn = 1;
        double cellPadding = 0;
        double borderPadding = 3;
    };

    GridView(AttributeCells items, const Measures& measures, TGMenuChoice choose);

    const AttributeCells& items() const { return mItems; }
    QRect getItemRect(qsizetype index) const;
    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void leaveEvent(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    static constexpr qsizetype kNoCell = -1;

    qsizetype CellAt(const QPoint& point) const;
    void Highlight(qsizetype index);
    void ChooseHighlighted();
    void DrawCell(QPainter& painter, qsizetype index) const;
    void SayHighlighted();

    AttributeCells mItems;
    Measures mMeasures;
    TGMenuChoice mChoose;
    qsizetype mHighlighted = kNoCell;
    QWidget* mSpoken = nullptr;                   ///< never visible
    std::optional<Platform::Event> mOpeningPress; ///< until the next click
};
