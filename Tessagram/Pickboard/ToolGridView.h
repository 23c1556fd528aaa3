#pragma once

#include "QuorCommon/TGPoint.h"
#include "Tessagramdb/Commands/TGPickboard.h"

#include <QWidget>

enum class PaletteOrientation { groupsAreRows = 0, groupsAreColumns = 1 };

/// Lays the tools of a palette out in cells: a row for each group, a column for each of its tools, or the
/// other way round. Tools that nothing has bound, and groups without any other, take no place.
class ToolGridView : public QWidget
{
public:
    using QWidget::QWidget;

    const std::shared_ptr<TGPickboard>& pickboard() const { return mPickboard; }
    void setPickboard(std::shared_ptr<TGPickboard> pickboard);
    /// Of one cell.
    TGPoint toolSize() const { return mToolSize; }
    void setToolSize(const TGPoint& size);
    PaletteOrientation orientation() const { return mOrientation; }
    void setOrientation(PaletteOrientation orientation);

    QRect itemRectForRow(int row, int column) const;
    /// Lays everything out anew, as after tools were bound, and fits the window to it.
    void resize();
    using QWidget::resize;

protected:
    /// As of the last resize.
    const std::vector<TGPickboard::Items>& rows() const { return mRows; }
    virtual double scale() const { return 1; }
    /// Makes and places the views of the tools, and gives the area of those that show.
    virtual QRect syncViews() = 0;
    virtual void placeWindow() {}

private:
    std::shared_ptr<TGPickboard> mPickboard;
    std::vector<TGPickboard::Items> mRows;
    TGPoint mToolSize = QPointF(29, 21);
    PaletteOrientation mOrientation = PaletteOrientation::groupsAreRows;
};

/// All tools of a palette at once, for menus and pop-up panels.
class ToolMenuView : public ToolGridView
{
public:
    using ToolGridView::ToolGridView;

    void track() { update(); }

protected:
    QRect syncViews() override;
};
