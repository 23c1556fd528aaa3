/*
 * Turns the content that was collected from RTF into paragraphs and tables of a QTextDocument.
 * Fill() moves one cursor through the document and hands each part to FillParagraph or
 * InsertTable, which leave it where the next part belongs. Both a new document and an inserted
 * table bring empty paragraphs of their own, so the code tracks whether the cursor is in one and
 * adds a paragraph just when it is not.
 */
#include "Platform/Text/RtfContent.h"

#include "Platform/Text/TextFormats.h"

#include <QTextCursor>
#include <QTextTable>

#include <utility>

namespace Platform {

namespace {

QTextCharFormat CharFormatOf(const RtfLook& look)
{
    using namespace TextAttribute;
    QTextCharFormat format;
    // Leaves out attributes with default values, so that such a look equals a format in which they
    // were never set. The value is evaluated even if it is not used, hence the value_or calls
    // below.
    const auto set = [&format](int property, const auto& value, bool isThere) {
        if (isThere)
            format.setProperty(property, QVariant::fromValue(value));
    };
    // In the same order as in ToCharFormat, since formats only compare equal if their properties have the
    // same order.
    set(TextProperty(kBackgroundColor), look.background, !look.background.IsNull());
    set(TextProperty(kBaselineOffset), look.numbers.baselineOffset, look.numbers.baselineOffset != 0);
    set(TextProperty(kColor), look.color, !look.color.IsNull());
    set(TextProperty(kFont), look.font, !look.font.IsNull());
    set(TextProperty(kKerning), look.numbers.kerning, look.numbers.kerning != 0);
    set(TextProperty(kLigatures), look.numbers.ligatures, look.numbers.ligatures != 1);
    set(TextProperty(kLink), look.link, !look.link.isEmpty());
    set(TextProperty(kOutline), look.numbers.outline, look.numbers.outline != 0);
    set(TextProperty(kPicture), look.picture.value_or(TextPicture()), look.picture.has_value());
    set(TextProperty(kShadow), look.shadow.value_or(TextShadow()), look.shadow.has_value());
    set(TextProperty(kStrikethrough), look.numbers.strikethrough, look.numbers.strikethrough != 0);
    set(TextProperty(kSuperscript), look.numbers.superscript, look.numbers.superscript != 0);
    set(TextProperty(kUnderline), look.numbers.underline, look.numbers.underline != 0);
    // The type makes the layout ask the handler registered for it, which LayOut does with
    // PictureHandler, for the picture's size and drawing.
    if (look.picture)
        format.setObjectType(kPictureObject);
    return format;
}

// Expects the cursor in an empty paragraph. The look of the paragraph's end goes to the block,
// where it sets the font if there are no runs.
void FillParagraph(QTextCursor& cursor, const RtfParagraph& paragraph)
{
    QTextBlockFormat format;
    SetParagraphStyle(format, paragraph.style);
    cursor.setBlockFormat(format);
    cursor.setBlockCharFormat(CharFormatOf(paragraph.end));
    for (const RtfParagraph::Run& run : paragraph.runs)
        cursor.insertText(run.text, CharFormatOf(run.look));
}

void FillCell(QTextCursor cursor, const RtfCell& cell)
{
    // A new cell already contains one paragraph, so three paragraphs need two calls of
    // insertBlock.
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
    format.setBorderCollapse(false);
    // If the cells have lines of their own, which Dress adds, a table border would come on top of
    // them.
    format.setBorder(kCellsHaveLines ? 0 : ScreenPixels(kTableLineWidth));
    format.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
    format.setBorderBrush(Qt::black);
    format.setCellSpacing(0);
    format.setCellPadding(ScreenPixels(3));
    format.setWidth(QTextLength(QTextLength::PercentageLength, 100));
    return format;
}

void InsertTable(QTextCursor& cursor, const RtfTable& table)
{
    // Relies on the rule that a table has at least one row and that its rows are equally long,
    // since the first one determines the columns.
    const int rows = int(table.rows.size()), columns = int(table.rows.front().size());
    const QTextTable& inserted = *cursor.insertTable(rows, columns, TableFormat());
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            FillCell(inserted.cellAt(row, column).firstCursorPosition(),
                     table.rows[size_t(row)][size_t(column)]);
    // The position after the last one in the table is the start of the paragraph that follows it.
    cursor.setPosition(inserted.lastPosition() + 1);
}

} // namespace

void Fill(QTextDocument& document, const RtfContent& content)
{
    QTextCursor cursor(&document);
    // Groups the insertions into one edit, so the document reports a single change at the end
    // instead of many small ones.
    cursor.beginEditBlock();
    bool fresh = true; // whether the cursor is in an empty paragraph that the document created itself
    for (const auto& part : content) {
        if (const auto* const table = std::get_if<RtfTable>(&part)) {
            InsertTable(cursor, *table);
            // Lines that are typed above or below the table have the font of its first cell, but not the
            // colors, which can be those of a header.
            const QTextCharFormat look = CharFormatOf({.font = table->rows.front().front().front().end.font});
            // Comparing addresses tells whether the table is the first part, which works since
            // `part` is a reference into `content`. In that case the document's own first
            // paragraph remains empty above the table.
            if (&part == &content.front())
                QTextCursor(&document).setBlockCharFormat(look);
            cursor.setBlockCharFormat(look);
            // The paragraph below the table exists already, so the next part fills it. A
            // paragraph, a table and another paragraph thus need no insertBlock here.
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
