#include "Tessagramdb/Text/TextTables.h"

#include "Platform/Text/RtfReader.h"
#include "Platform/Text/TextFormats.h"
#include "Tessagramdb/Text/TextLists.h"

#include <QTextDocumentFragment>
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
    const QTextTableCell one = table->cellAt(first), other = table->cellAt(last);
    const auto [top, bottom] = std::minmax({one.row(), other.row()});
    const auto [left, right] = std::minmax({one.column(), other.column()});
    QList<Platform::TextRange> cells;
    for (int row = top; row <= bottom; ++row)
        for (int column = left; column <= right; ++column) {
            const QTextTableCell cell = table->cellAt(row, column);
            cells.append({cell.firstPosition(), cell.lastPosition() - cell.firstPosition()});
        }
    return cells;
}

namespace {

QTextTable* TableAt(Platform::RichText& text, int position)
{
    QTextCursor cursor(&text.Document());
    cursor.setPosition(position);
    return cursor.currentTable();
}

/// Counted row by row, from 0.
int CellNumber(const QTextTable& table, int position)
{
    const QTextTableCell cell = table.cellAt(position);
    return cell.row() * table.columns() + cell.column();
}

int StartOfCell(const QTextTable& table, int number)
{
    return table.cellAt(number / table.columns(), number % table.columns()).firstPosition();
}

} // namespace

std::optional<int> NextCell(Platform::RichText& text, int position)
{
    const QTextTable* const table = TableAt(text, position);
    if (!table)
        return {};
    const int next = CellNumber(*table, position) + 1;
    return next < table->rows() * table->columns() ? StartOfCell(*table, next) : table->lastPosition() + 1;
}

std::optional<int> PreviousCell(Platform::RichText& text, int position)
{
    const QTextTable* const table = TableAt(text, position);
    if (!table)
        return {};
    return StartOfCell(*table, std::max(CellNumber(*table, position) - 1, 0));
}

void AppendRows(Platform::RichText& text, int position, int count)
{
    QTextTable* const table = QTextCursor(text.Document().findBlock(position)).currentTable();
    const int rows = table->rows();
    table->appendRows(count);
    for (int column = 0; column < table->columns(); ++column) {
        const Platform::TextAttributes look = text.Attributes(table->cellAt(rows - 1, column).lastPosition());
        QTextBlockFormat paragraph;
        Platform::SetParagraphStyle(
            paragraph, look.value(Platform::TextAttribute::kParagraph).value<Platform::ParagraphStyle>());
        for (int row = rows; row < table->rows(); ++row) {
            QTextCursor cell = table->cellAt(row, column).firstCursorPosition();
            cell.setBlockFormat(paragraph);
            cell.setBlockCharFormat(Platform::ToCharFormat(look));
        }
    }
}

bool IsInEmptyRow(Platform::RichText& text, int position)
{
    QTextCursor cursor(&text.Document());
    cursor.setPosition(position);
    const QTextTable* const table = cursor.currentTable();
    const int row = table ? table->cellAt(cursor).row() : 0;
    for (int column = 0; table && column < table->columns(); ++column)
        if (const QTextTableCell cell = table->cellAt(row, column);
            cell.firstPosition() < cell.lastPosition())
            return false;
    return table;
}

int RemoveRow(Platform::RichText& text, int position)
{
    QTextCursor cursor(&text.Document());
    cursor.setPosition(position);
    QTextTable* const table = cursor.currentTable();
    const int row = table->cellAt(cursor).row();
    if (table->rows() > 1) {
        table->removeRows(row, 1);
        return row > 0 ? table->cellAt(row - 1, table->columns() - 1).lastPosition()
                       : table->cellAt(0, 0).firstPosition();
    }
    cursor.setPosition(table->firstPosition() - 1);
    table->removeRows(0, 1);
    const int end = cursor.position();
    if (!cursor.atBlockStart() && !cursor.atBlockEnd())
        cursor.insertBlock(); // the table stood between two lines
    return end;
}

namespace {

using Row = QList<QTextDocumentFragment>;

QTextDocumentFragment Part(QTextCursor start, int end)
{
    start.setPosition(end, QTextCursor::KeepAnchor);
    return start.selection();
}

/// The one that has nothing around it; null for any other text.
const QTextTable* OnlyTable(const QTextDocument& document)
{
    const QTextTable* only = nullptr;
    const QTextFrame& root = *document.rootFrame();
    for (QTextFrame::iterator it = root.begin(); !it.atEnd(); ++it) {
        const auto* const table = qobject_cast<const QTextTable*>(it.currentFrame());
        if (table ? only != nullptr : it.currentBlock().length() > 1)
            return nullptr;
        if (table)
            only = table;
    }
    return only;
}

QList<Row> RowsOf(const QTextTable& table)
{
    QList<Row> rows(table.rows());
    for (int row = 0; row < table.rows(); ++row)
        for (int column = 0; column < table.columns(); ++column) {
            const QTextTableCell cell = table.cellAt(row, column);
            rows[row] << Part(cell.firstCursorPosition(), cell.lastPosition());
        }
    return rows;
}

QList<Row> RowsBetweenTabs(const QTextDocument& document)
{
    QList<Row> rows;
    for (QTextBlock line = document.begin(); line.isValid(); line = line.next()) {
        if (line.length() == 1 && !line.next().isValid())
            break; // the last row has ended too
        Row& row = rows.emplace_back();
        QTextCursor value(line);
        for (const QString& characters : line.text().split(u'\t')) {
            const int end = value.position() + int(characters.size());
            row << Part(value, end);
            value.setPosition(std::min(end + 1, line.position() + line.length() - 1));
        }
    }
    return rows;
}

} // namespace

bool HoldsCells(const Platform::RichText& text)
{
    if (OnlyTable(text.Document()))
        return true;
    const qsizetype tab = text.PlainText().indexOf(u'\t');
    return tab >= 0 && text.CountTables() == 0 && ListMarkerAt(text, int(tab)).isEmpty();
}

int FillCells(Platform::RichText& text, int position, Platform::RichText values)
{
    const QTextDocument& source = values.Document();
    const QTextTable* const onlyTable = OnlyTable(source);
    const QList<Row> rows = onlyTable ? RowsOf(*onlyTable) : RowsBetweenTabs(source);

    QTextCursor cursor(&text.Document());
    cursor.setPosition(position);
    const QTextTable& table = *cursor.currentTable();
    const int firstRow = table.cellAt(position).row(), firstColumn = table.cellAt(position).column();
    cursor.beginEditBlock();
    if (const int missing = firstRow + int(rows.size()) - table.rows(); missing > 0)
        AppendRows(text, position, missing);
    for (int row = 0; row < rows.size(); ++row)
        for (int column = 0; column < rows[row].size(); ++column) {
            const int place = firstColumn + column, last = table.columns() - 1;
            const QTextTableCell cell = table.cellAt(firstRow + row, std::min(place, last));
            cursor.setPosition(cell.firstPosition());
            cursor.setPosition(cell.lastPosition(),
                               place > last ? QTextCursor::MoveAnchor : QTextCursor::KeepAnchor);
            cursor.insertText(place > last ? u"\t"_qs : QString());
            cursor.insertFragment(rows[row][column]);
        }
    cursor.endEditBlock();
    return cursor.position();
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
