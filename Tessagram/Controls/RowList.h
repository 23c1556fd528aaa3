#pragma once

#include <QTreeView>

#include <algorithm>
#include <optional>
#include <vector>

/// Row indexes in ascending order, without duplicates.
using RowNumbers = std::vector<int>;

/// Moves rows into the gap above row `gap`; the number of items stands for the end. The rows keep their
/// order, and end up next to each other. Returns their new indexes, which equal `rows` if nothing moved. Use
/// this for every list whose rows can be dragged.
template <typename T>
RowNumbers MoveRows(std::vector<T>& items, const RowNumbers& rows, int gap)
{
    std::vector<T> moved, others;
    for (int row = 0; row < int(items.size()); ++row)
        (std::ranges::binary_search(rows, row) ? moved : others).push_back(std::move(items[row]));
    const int first = gap - int(std::ranges::lower_bound(rows, gap) - rows.begin());
    others.insert(others.begin() + first, std::move_iterator(moved.begin()), std::move_iterator(moved.end()));
    items = std::move(others);

    RowNumbers places;
    for (int i = 0; i < int(moved.size()); ++i)
        places.push_back(first + i);
    return places;
}

/// A flat table whose selected rows can be dragged into a gap between rows. It accepts no drops from outside.
/// The owner must move its own data when rowsDropped is emitted, with MoveRows.
class RowList : public QTreeView
{
    Q_OBJECT

public:
    explicit RowList(QWidget* parent = nullptr);

    RowNumbers SelectedRows() const;
    void SelectRows(const RowNumbers& rows);

signals:
    void rowsDropped(const RowNumbers& rows, int gap);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    struct Gap
    {
        int row;
        int y;
    };
    Gap GapAt(int y) const;

    std::optional<QPoint> mGrip; // where a selected row was pressed
    std::optional<Gap> mGap;
};
