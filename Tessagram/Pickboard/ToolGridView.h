#pragma once

#include "QuorCommon/TGPoint.h"
#include "Tessagramdb/Commands/TGPickboard.h"

#include <QWidget>

enum class PaletteOrientation { groupsAreRows = 0, groupsAreColumns = 1 };

/// Shows the tools of a palette in cells: a row for each group and a column for each of its tools, or vice
/// versa. Leaves out tools that are not bound, and groups without any others.
class ToolGridView : public QWidget
{
public:
    using QWidget::QWidget;

    const std::shared_ptr<TGPickboard>& pickboard() const { return mPickboard; }
    void setPickboard(std::shared_ptr<TGPickboard> pickboard);
    /// The size of a cell.
    TGPoint toolSize() const { return mToolSize; }
    void setToolSize(const TGPoint& size);
    PaletteOrientation orientation() const { return mOrientation; }
    void setOrientation(PaletteOrientation orientation);

    QRect itemRectForRow(int row, int column) const;
    /// Updates the layout, for example after tools were bound, and fits the window to it.
    void resize();
    /// The same, but never moves the window.
    void fitInPlace();
    using QWidget::resize;

protected:
    /// The tools as of the last resize().
    const std::vector<TGPickboard::Items>& rows() const { return mRows; }
    virtual double scale() const { return 1; }
    /// Creates and positions the views of the tools. Returns the area of the visible ones.
    virtual QRect syncViews() = 0;
    virtual void placeWindow() {}

private:
    std::shared_ptr<TGPickboard> mPickboard;
    std::vector<TGPickboard::Items> mRows;
    TGPoint mToolSize = QPointF(29, 21);
    PaletteOrientation mOrientation = PaletteOrientation::groupsAreRows;
};

/// Shows all tools of a palette at once, for menus and pop-ups.
class ToolMenuView : public ToolGridView
{
public:
    using ToolGridView::ToolGridView;

    void track() { update(); }

protected:
    QRect syncViews() override;
};
