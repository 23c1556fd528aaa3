#include "Tessagramdb/Text/TextTables.h"

#include "Platform/Text/RtfReader.h"

#include <QTextTable>

/// By the road that pasted tables take.
Platform::RichText EmptyTable(int rows, int columns)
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
    return table;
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
