/*
 * Creates, measures and edits tables in rich text by means of Qt's cursors and table objects. Most
 * functions take a text position, look up the table there, and return positions where the caller
 * can continue. For pasted values, HoldsCells() decides whether they form cells, and FillCells()
 * splits them into fragments, enlarges the table and replaces the contents. InsertRows(),
 * RemoveRows() and FillCells() use the table without a null check, so the position must be inside
 * one.
 */
#include "Tessagramdb/Text/TextTables.h"

#include "Platform/Text/RtfReader.h"
#include "Platform/Text/TextFormats.h"
#include "Tessagramdb/Text/TextLists.h"

#include <QTextDocumentFragment>
#include <QTextTable>

#include <limits>
#include <map>

/// Reads the table from RTF, like pasted tables.
Platform::RichText EmptyTable(int rows, int columns, const Platform::TextAttributes& attributes)
{
    constexpr int kWidth = 9000; // in twips; only the proportions matter
    QByteArray row = "\\trowd";
    // Multiplying before dividing puts the last edge exactly at the full width: three columns end
    // at 3000, 6000 and 9000.
    for (int column = 1; column <= columns; ++column)
        row += "\\cellx" + QByteArray::number(kWidth * column / columns);
    row += "\\pard\\intbl " + QByteArray("\\cell ").repeated(columns) + "\\row\n";
    // The first paragraph of inserted text is joined to the paragraph at the insertion point.
    Platform::RichText table =
        Platform::ReadRtf("{\\rtf1\\ansi\\pard x\\par\n" + row.repeated(rows) + "\\pard}");
    // Removes the "x" but leaves its paragraph in front of the table. That paragraph is the one to
    // be joined, so the table stays whole.
    table.Replace({0, 1}, {});
    table.SetAttributes(attributes, table.All());
    return table;
}

double NaturalWidth(const Platform::RichText& text)
{
    constexpr double kTenLetters = 4.5; // line heights
    struct Column
    {
        double unused = std::numeric_limits<double>::max(); // width not used by the widest line
        bool isEmpty = true;
    };
    // Text outside tables is treated as a table with one column.
    std::map<const QTextTable*, std::map<int, Column>> tables;
    // The cursor needs a document that is not const, although it only moves here and changes
    // nothing.
    QTextCursor cursor(const_cast<QTextDocument*>(&text.Document()));
    for (const Platform::TextLine& line : text.Lines()) {
        cursor.setPosition(line.range.start);
        const QTextTable* const table = cursor.currentTable();
        Column& column = tables[table][table ? table->cellAt(cursor).column() : 0];
        const bool isEmpty = table && line.used.width() == 0;
        const double used = isEmpty ? kTenLetters * line.rect.height() : line.used.width();
        if (isEmpty && !column.isEmpty)
            continue;
        // The first line with words replaces the width reserved for empty cells, even if that was
        // larger. With a line height of 20, an empty cell reserves 90, but words 30 wide bring the
        // column down to 30. From then on empty cells are skipped and the widest line counts.
        column.unused = column.isEmpty && !isEmpty ? line.rect.width() - used
                                                   : std::min(column.unused, line.rect.width() - used);
        column.isEmpty = isEmpty;
    }
    double width = 0;
    for (const auto& [table, columns] : tables) {
        double unused = 0;
        for (const auto& [number, column] : columns)
            unused += column.unused;
        // With a text width of 400, two columns that leave 150 and 120 unused need 130. The widest
        // table decides, or the lines outside tables if they are wider.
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
    // With braces, minmax() returns values; with two separate arguments it would return references
    // to temporaries. A selection from row 0, column 2 to row 1, column 1 gives columns 1 and 2 of
    // both rows, although it runs backward across the columns.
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

/// The number of a cell, counted row by row from 0.
int CellNumber(const QTextTable& table, int position)
{
    const QTextTableCell cell = table.cellAt(position);
    return cell.row() * table.columns() + cell.column();
}

// Reverses CellNumber(). With three columns, row 1 and column 2 give 5, and 5 / 3 and 5 % 3 lead
// back to them.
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
    // After the last cell comes the first position behind the table. PreviousCell() has no such
    // exit and stays in the first cell.
    return next < table->rows() * table->columns() ? StartOfCell(*table, next) : table->lastPosition() + 1;
}

std::optional<int> PreviousCell(Platform::RichText& text, int position)
{
    const QTextTable* const table = TableAt(text, position);
    if (!table)
        return {};
    return StartOfCell(*table, std::max(CellNumber(*table, position) - 1, 0));
}

namespace {

/// Gives the cell the attributes at the end of the model cell, for text typed into it.
void TakeLook(Platform::RichText& text, const QTextTableCell& cell, const QTextTableCell& model)
{
    const Platform::TextAttributes look = text.Attributes(model.lastPosition());
    QTextBlockFormat paragraph;
    Platform::SetParagraphStyle(
        paragraph, look.value(Platform::TextAttribute::kParagraph).value<Platform::ParagraphStyle>());
    // An empty cell has no characters that could carry a font. So the look goes into the character
    // format of the block, which Qt uses for text typed there.
    QTextCursor cursor = cell.firstCursorPosition();
    cursor.setBlockFormat(paragraph);
    cursor.setBlockCharFormat(Platform::ToCharFormat(look));
}

void AppendColumns(Platform::RichText& text, QTextTable& table, int count)
{
    const int last = table.columns() - 1;
    table.appendColumns(count);
    // The old last column is the model in each row, so its index is taken before the table grows.
    for (int row = 0; row < table.rows(); ++row)
        for (int column = last + 1; column < table.columns(); ++column)
            TakeLook(text, table.cellAt(row, column), table.cellAt(row, last));
}

} // namespace

int InsertRows(Platform::RichText& text, int position, int count)
{
    QTextTable* const table = TableAt(text, position);
    const int above = table->cellAt(position).row();
    table->insertRows(above + 1, count);
    for (int column = 0; column < table->columns(); ++column)
        for (int row = above + 1; row <= above + count; ++row)
            TakeLook(text, table->cellAt(row, column), table->cellAt(above, column));
    return table->cellAt(above + 1, 0).firstPosition();
}

bool IsInOneTable(Platform::RichText& text, Platform::TextRange range)
{
    const QTextTable* const table = TableAt(text, range.start);
    return table && table == TableAt(text, range.End());
}

bool HoldsEmptyRows(Platform::RichText& text, Platform::TextRange range)
{
    if (!IsInOneTable(text, range))
        return false;
    const QTextTable& table = *TableAt(text, range.start);
    const QTextTableCell first = table.cellAt(range.start), last = table.cellAt(range.End());
    // A selection must reach from the first column to the last to count as whole rows. An
    // insertion point, with length 0, stands for its entire row.
    if (range.length > 0 && (first.column() > 0 || last.column() < table.columns() - 1))
        return false;
    for (int row = first.row(); row <= last.row(); ++row)
        for (int column = 0; column < table.columns(); ++column)
            if (const QTextTableCell cell = table.cellAt(row, column);
                cell.firstPosition() < cell.lastPosition())
                return false;
    return true;
}

RowsBeside RemoveRows(Platform::RichText& text, Platform::TextRange range)
{
    QTextTable* const table = TableAt(text, range.start);
    const int first = table->cellAt(range.start).row();
    const int count = table->cellAt(range.End()).row() - first + 1;
    if (count < table->rows()) {
        table->removeRows(first, count);
        // After the removal, this index belongs to the row that followed, if there is one. Without
        // a row above, both results are the start of the row below; without a row below, both are
        // the end of the row above.
        const int below = first < table->rows() ? table->cellAt(first, 0).firstPosition() : -1;
        const int above = first > 0 ? table->cellAt(first - 1, table->columns() - 1).lastPosition() : below;
        return {above, below < 0 ? above : below};
    }
    // Removing all rows deletes the table, so only the cursor is used afterwards. Its position is
    // read before insertBlock(), which would move it to the start of the second line.
    QTextCursor cursor(&text.Document());
    cursor.setPosition(table->firstPosition() - 1);
    table->removeRows(0, count);
    const int end = cursor.position();
    if (!cursor.atBlockStart() && !cursor.atBlockEnd())
        cursor.insertBlock(); // the table was between two lines
    return {end, end};
}

namespace {

using Row = QList<QTextDocumentFragment>;

QTextDocumentFragment Part(QTextCursor start, int end)
{
    start.setPosition(end, QTextCursor::KeepAnchor);
    return start.selection();
}

/// Returns the table if the document contains nothing else, otherwise null.
const QTextTable* OnlyTable(const QTextDocument& document)
{
    const QTextTable* only = nullptr;
    const QTextFrame& root = *document.rootFrame();
    for (QTextFrame::iterator it = root.begin(); !it.atEnd(); ++it) {
        const auto* const table = qobject_cast<const QTextTable*>(it.currentFrame());
        // An empty block has length 1, for its separator. Qt needs such blocks around tables, so
        // they are allowed, but a block with words or a second table ends the search.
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
            break; // a line break after the last row
        Row& row = rows.emplace_back();
        QTextCursor value(line);
        for (const QString& characters : line.text().split(u'\t')) {
            const int end = value.position() + int(characters.size());
            row << Part(value, end);
            // Steps over the tab to the next value. The last value has no tab after it, and the
            // minimum then keeps the cursor at the end of its own line.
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
    // The tab behind a list marker does not separate cells: "•\tMilk" remains a list item.
    return tab >= 0 && text.CountTables() == 0 && ListMarkerAt(text, int(tab)).isEmpty();
}

int FillCells(Platform::RichText& text, int position, Platform::RichText values)
{
    const QTextDocument& source = values.Document();
    const QTextTable* const onlyTable = OnlyTable(source);
    const QList<Row> rows = onlyTable ? RowsOf(*onlyTable) : RowsBetweenTabs(source);

    QTextCursor cursor(&text.Document());
    cursor.setPosition(position);
    QTextTable& table = *cursor.currentTable();
    const int firstRow = table.cellAt(position).row(), firstColumn = table.cellAt(position).column();
    // Rows between tabs can differ in length, so the longest sets the width, and cells without a
    // value keep their contents. There must be at least one row here, which is the case if
    // HoldsCells() accepted the values.
    const qsizetype columns = std::ranges::max(rows, {}, &Row::size).size();
    // Combines the enlargement and all replacements into one undo step of the document.
    cursor.beginEditBlock();
    // Three rows pasted at row index 2 of a table with four rows need 2 + 3 - 4 = 1 more. Rows are
    // added before columns, so that the new columns get their look in the new rows too.
    if (const int missing = firstRow + int(rows.size()) - table.rows(); missing > 0)
        InsertRows(text, table.cellAt(table.rows() - 1, 0).firstPosition(), missing);
    if (const int missing = firstColumn + int(columns) - table.columns(); missing > 0)
        AppendColumns(text, table, missing);
    for (int row = 0; row < rows.size(); ++row)
        for (int column = 0; column < rows[row].size(); ++column) {
            const QTextTableCell cell = table.cellAt(firstRow + row, firstColumn + column);
            cursor.setPosition(cell.firstPosition());
            cursor.setPosition(cell.lastPosition(), QTextCursor::KeepAnchor);
            cursor.insertText({});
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
        // A line with text outside the table, at the height of the point, lets the selection leave
        // the table. Anywhere else, such as beside or below the table, the point is moved to the
        // nearest place within the cells.
        if (cursor.currentTable() == table)
            cells |= line.rect;
        else if (line.range.length > 0 && line.rect.top() <= point.y() && point.y() < line.rect.bottom())
            return text.PositionAt(point);
    }
    cells.adjust(0, 0, 0, -cells.height() / 1000); // the bottom edge belongs to the line below
    return text.PositionAt({std::clamp(point.x(), cells.left(), cells.right()),
                            std::clamp(point.y(), cells.top(), cells.bottom())});
}
