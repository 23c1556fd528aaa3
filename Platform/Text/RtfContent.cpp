#include "Platform/Text/RtfContent.h"

#include "Platform/Text/TextFormats.h"

#include <QTextCursor>
#include <QTextTable>

#include <utility>

namespace Platform {

namespace {

void FillParagraph(QTextCursor& cursor, const RtfParagraph& paragraph)
{
    cursor.setBlockFormat(paragraph.format);
    cursor.setBlockCharFormat(paragraph.end);
    for (const RtfParagraph::Run& run : paragraph.runs)
        cursor.insertText(run.text, run.format);
}

void FillCell(QTextCursor cursor, const RtfCell& cell)
{
    bool fresh = true;
    for (const RtfParagraph& paragraph : cell) {
        if (!std::exchange(fresh, false))
            cursor.insertBlock();
        FillParagraph(cursor, paragraph);
    }
}

QTextTableFormat TableFormat()
{
    QTextTableFormat format;
    format.setBorder(ScreenPixels(0.25));
    format.setCellSpacing(0);
    format.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
    format.setBorderBrush(Qt::black);
    format.setCellPadding(ScreenPixels(3));
    format.setWidth(QTextLength(QTextLength::PercentageLength, 100));
    return format;
}

void InsertTable(QTextCursor& cursor, const RtfTable& table)
{
    const int rows = int(table.rows.size()), columns = int(table.rows.front().size());
    const QTextTable& inserted = *cursor.insertTable(rows, columns, TableFormat());
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            FillCell(inserted.cellAt(row, column).firstCursorPosition(),
                     table.rows[size_t(row)][size_t(column)]);
    cursor.setPosition(inserted.lastPosition() + 1);
}

} // namespace

void Fill(QTextDocument& document, const RtfContent& content)
{
    QTextCursor cursor(&document);
    cursor.beginEditBlock();
    bool fresh = true; // the cursor is in a paragraph that the document made by itself
    for (const auto& part : content) {
        if (const auto* const table = std::get_if<RtfTable>(&part)) {
            InsertTable(cursor, *table);
            fresh = true;
        } else {
            if (!std::exchange(fresh, false))
                cursor.insertBlock();
            FillParagraph(cursor, std::get<RtfParagraph>(part));
        }
    }
    cursor.endEditBlock();
}

} // namespace Platform
