#include "Tessagramdb/Text/TextTables.h"

#include "Platform/Text/RtfReader.h"

#include <QTextTable>

#include <limits>
#include <map>

/// By the road that pasted tables take.
Platform::RichText EmptyTable(int rows, int columns, const Platform::TextAttributes& attributes)
{
    constexpr int kWidth = 9000; // twips; only the shares count
    QByteArray row = "\\trowd";
    for (int column = 1; column <= columns; ++column)
        row += "\\cellx" + QByteArray::number(kWidth * column / columns);
    row += "\\pard\\intbl " + QByteArray("\\cell ").repeated(columns) + "\\row\n";
    // The first paragraph of what is inserted joins the one that it comes to.
    Platform::RichText table =
        Platform::ReadRtf("{\\rtf1\\ansi\\pard x\\par\n" + row.repeated(rows) + "\\pard}");
    table.Replace({0, 1}, {});
    table.SetAttributes(attributes, table.All());
    return table;
}

double NaturalWidth(const Platform::RichText& text)
{
    constexpr double kTenLetters = 4.5; // line heights
    struct Column
    {
        double unused = std::numeric_limits<double>::max(); // by its widest line
        bool isEmpty = true;
    };
    // What is in no table is a table of one column.
    std::map<const QTextTable*, std::map<int, Column>> tables;
    QTextCursor cursor(const_cast<QTextDocument*>(&text.Document()));
    for (const Platform::TextLine& line : text.Lines()) {
        cursor.setPosition(line.range.start);
        const QTextTable* const table = cursor.currentTable();
        Column& column = tables[table][table ? table->cellAt(cursor).column() : 0];
        const bool isEmpty = table && line.used.width() == 0;
        const double used = isEmpty ? kTenLetters * line.rect.height() : line.used.width();
        if (isEmpty && !column.isEmpty)
            continue;
        column.unused = column.isEmpty && !isEmpty ? line.rect.width() - used
                                                   : std::min(column.unused, line.rect.width() - used);
        column.isEmpty = isEmpty;
    }
    double width = 0;
    for (const auto& [table, columns] : tables) {
        double unused = 0;
        for (const auto& [number, column] : columns)
            unused += column.unused;
        width = std::max(width, text.Width() - unused);
    }
    return width;
}

std::optional<int> FirstCellFrom(Platform::RichText& text, int position)
{
    QTextCursor cursor(&text.Document());
    for (; position <= text.Length(); ++position) {
        cursor.setPosition(position);
        if (const QTextTable* const table = cursor.currentTable())
            return table->cellAt(0, 0).firstPosition();
    }
    return {};
}

QList<Platform::TextRange> CellsWithin(Platform::RichText& text, Platform::TextRange range)
{
    QTextCursor first(&text.Document()), last(&text.Document());
    first.setPosition(range.start);
    last.setPosition(range.End());
    const QTextTable* const table = first.currentTable();
    if (!table || table != last.currentTable() || table->cellAt(first) == table->cellAt(last))
        return {range};
    QList<Platform::TextRange> cells;
    for (int position = range.start; position <= range.End();) {
        const QTextTableCell cell = table->cellAt(position);
        cells.append({cell.firstPosition(), cell.lastPosition() - cell.firstPosition()});
        position = cell.lastPosition() + 1;
    }
    return cells;
}

std::optional<int> NextCell(Platform::RichText& text, int position)
{
    QTextCursor cursor(&text.Document());
    cursor.setPosition(position);
    const QTextTable* const table = cursor.currentTable();
    if (!table)
        return {};
    const QTextTableCell cell = table->cellAt(position);
    const int next = cell.row() * table->columns() + cell.column() + 1;
    return next < table->rows() * table->columns()
               ? table->cellAt(next / table->columns(), next % table->columns()).firstPosition()
               : table->lastPosition() + 1;
}

int EndOfSelection(Platform::RichText& text, int from, const QPointF& point)
{
    QTextCursor cursor(&text.Document());
    cursor.setPosition(from);
    const QTextTable* const table = cursor.currentTable();
    if (!table)
        return text.PositionAt(point);
    QRectF cells;
    for (const Platform::TextLine& line : text.Lines()) {
        cursor.setPosition(line.range.start);
        if (cursor.currentTable() == table)
            cells |= line.rect;
        else if (line.range.length > 0 && line.rect.top() <= point.y() && point.y() < line.rect.bottom())
            return text.PositionAt(point);
    }
    return text.PositionAt({std::clamp(point.x(), cells.left(), cells.right()),
                            std::clamp(point.y(), cells.top(), cells.bottom())});
}
