/*
 * Stores and edits attributed text in a QTextDocument behind a shared pointer, which stays null
 * until it is needed. Changes call Own first, which clones data that other copies still use, then
 * shorten the range with Cut and edit through cursors. SetAttribute writes character formats with
 * ChangeCharacters and block formats with ChangeParagraphs, while Runs and comparisons read them
 * back through CollectRuns. The end of a paragraph counts as a character, except the last one,
 * which Length leaves out. Long insertions suspend the layout beforehand.
 */
#include "Platform/Text/RichText.h"

#include "Platform/Text/RichTextPrivate.h"
#include "Platform/Text/TextFormats.h"
#include "Platform/Text/TextLink.h"

#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocumentFragment>
#include <QTextTable>

#include <algorithm>
#include <functional>
#include <optional>

namespace Platform {

namespace {

constexpr char16_t kFrameStart = 0xFDD0, kFrameEnd = 0xFDD1; // QTextDocument has these between cells

// With a length of 10, {8, 5} becomes {8, 2} and {12, 3} becomes {10, 0}. A negative start moves
// to 0 without shortening the range.
TextRange Cut(TextRange range, int length)
{
    const int start = std::clamp(range.start, 0, length);
    return {start, std::clamp(range.length, 0, length - start)};
}

// The range must lie within the document, since a cursor refuses positions beyond its end.
QTextCursor Select(QTextDocument& document, TextRange range)
{
    QTextCursor cursor(&document);
    cursor.setPosition(range.start);
    cursor.setPosition(range.End(), QTextCursor::KeepAnchor);
    return cursor;
}

/// For characters next to a picture, which must not inherit its format.
QTextCharFormat WithoutPicture(QTextCharFormat format)
{
    format.clearProperty(TextProperty(TextAttribute::kPicture));
    // Without this, ordinary characters would still be marked as an inline object, even with the
    // attribute gone.
    format.setObjectType(QTextFormat::NoObject);
    return format;
}

/// For characters before or after a picture or link, neither of which they continue.
QTextCharFormat Beside(const QTextCharFormat& neighbour)
{
    QTextCharFormat format = WithoutPicture(neighbour);
    format.clearProperty(TextProperty(TextAttribute::kLink));
    return format;
}

/// The end of a paragraph has the format of the character before it.
QTextCharFormat FormatAt(const QTextDocument& document, int position)
{
    const QTextBlock block = document.findBlock(position);
    // An empty paragraph consists only of its end, so there is no character to ask, just the
    // format kept for typing.
    if (block.length() <= 1)
        return Beside(block.charFormat());
    // A cursor reports the format of the character before it, hence the + 1 below. In a paragraph
    // at 10 with five characters, last is 14. Position 12 puts the cursor at 13, while the
    // paragraph's end at 15 puts it at 15 and reads character 14.
    const int last = block.position() + block.length() - 2;
    QTextCursor cursor(block);
    cursor.setPosition(std::min(position, last) + 1);
    return position > last ? Beside(cursor.charFormat()) : cursor.charFormat();
}

template <typename Value, typename Read>
QList<TextRun<Value>> CollectRuns(const QTextDocument& document, TextRange range, Read read)
{
    QList<TextRun<Value>> runs;
    // Clips a piece to the range and joins it to the previous run if the values are equal.
    // Comparing values is enough, because pieces arrive in text order and adjoin each other.
    const auto add = [&](int start, int end, const Value& value) {
        start = std::max(start, range.start);
        end = std::min(end, range.End());
        if (start >= end)
            return;
        if (!runs.isEmpty() && runs.last().value == value)
            runs.last().range.length += end - start;
        else
            runs.append({{start, end - start}, value});
    };
    for (QTextBlock block = document.findBlock(range.start);
         block.isValid() && block.position() < range.End(); block = block.next()) {
        // These starting values are used for an empty paragraph, which has no fragments.
        int end = block.position();
        QTextCharFormat format = block.charFormat();
        for (auto it = block.begin(); !it.atEnd(); ++it) {
            const QTextFragment fragment = it.fragment();
            format = fragment.charFormat();
            end = fragment.position() + fragment.length();
            add(fragment.position(), end, read(format, block.blockFormat()));
        }
        // The paragraph's end is a piece of one character. For "ab" and "c" the pieces are 0-2,
        // 2-3, 3-4 and 4-5, the last of which is clipped, since the text's length is 4.
        add(end, end + 1, read(Beside(format), block.blockFormat()));
    }
    return runs;
}

void ChangeParagraphs(QTextDocument& document, TextRange range, const ParagraphStyle& style)
{
    QTextCursor edit(&document);
    edit.beginEditBlock();
    // A range that stops where a paragraph starts doesn't touch it: with paragraphs at 0 and 3,
    // {0, 3} changes only the first. The maximum lets an empty range still touch the paragraph it
    // stands in.
    const int last = std::max(range.start, range.End() - 1);
    for (QTextBlock block = document.findBlock(range.start); block.isValid() && block.position() <= last;
         block = block.next()) {
        QTextBlockFormat format = block.blockFormat();
        SetParagraphStyle(format, style);
        QTextCursor(block).setBlockFormat(format);
    }
    edit.endEditBlock();
}

// Finds only tables directly in the text, not those nested in a cell.
QList<QTextTable*> Tables(const QTextDocument& document)
{
    QList<QTextTable*> tables;
    for (QTextFrame* const frame : document.rootFrame()->childFrames())
        if (auto* const table = qobject_cast<QTextTable*>(frame))
            tables.append(table);
    return tables;
}

} // namespace

// The function must depend on nothing but the format it gets, as it isn't called again for
// consecutive equal formats.
void ChangeCharacters(QTextDocument& document, TextRange range,
                      const std::function<void(QTextCharFormat&)>& change)
{
    struct Piece
    {
        TextRange range;
        QTextCharFormat format;
    };
    // Cached, since most characters of a text have the same format.
    std::optional<QTextCharFormat> last;
    QTextCharFormat lastChanged;
    const auto changed = [&](const QTextCharFormat& format) {
        if (last != format) {
            last = lastChanged = format;
            change(lastChanged);
        }
        return lastChanged;
    };
    QTextCursor edit(&document);
    edit.beginEditBlock();
    // Also visits a paragraph that starts right at the end of the range, which matters if that
    // paragraph is empty.
    for (QTextBlock block = document.findBlock(range.start);
         block.isValid() && block.position() <= range.End(); block = block.next()) {
        QList<Piece> pieces; // collected first, since changing formats invalidates the iterator
        for (auto it = block.begin(); !it.atEnd(); ++it) {
            const QTextFragment fragment = it.fragment();
            const int start = std::max(fragment.position(), range.start);
            const int end = std::min(fragment.position() + fragment.length(), range.End());
            const QTextCharFormat format = changed(fragment.charFormat());
            if (start < end && format != fragment.charFormat())
                pieces.append({{start, end - start}, format});
        }
        // Replaces the whole format instead of merging, since merging could not remove a property.
        for (const Piece& piece : pieces)
            Select(document, piece.range).setCharFormat(piece.format);

        // If the range includes the end of the paragraph, also changes the format for text typed into an
        // empty paragraph.
        const QTextCharFormat format = changed(block.charFormat());
        // Reaching the place after the last character is enough. For five characters starting at
        // 10, the range must extend to 15.
        if (range.End() >= block.position() + block.length() - 1 && format != block.charFormat())
            QTextCursor(block).setBlockCharFormat(format);
    }
    edit.endEditBlock();
}

RichText::Private::Private() : document(std::make_unique<QTextDocument>())
{
    document->setUndoRedoEnabled(false);
    // Otherwise the document's default margin would shift the text away from its upper left
    // corner.
    document->setDocumentMargin(0);
    Suspend();
}

RichText::Private::Private(const Private& other) : document(other.document->clone()), width(other.width)
{
    // The copy records no undo steps, even if the other document does.
    document->setUndoRedoEnabled(false);
    // The toolkit forgets them if the first paragraph is empty.
    const QTextBlock first = other.document->begin();
    QTextCursor start(document.get());
    start.setBlockFormat(first.blockFormat());
    start.setBlockCharFormat(first.charFormat());
    Suspend();
}

RichText::RichText() = default;
RichText::RichText(RichText&& other) noexcept = default;
RichText::~RichText() = default;

RichText::RichText(const QString& text, const TextAttributes& attributes)
{
    Replace({}, text, attributes);
}

RichText::RichText(const std::function<void(QTextDocument&)>& fill)
{
    // Doesn't mark the document as lent, so copies may share it. This is why the function must not
    // keep a reference.
    fill(*Own().document);
}

// Whoever borrowed the document could change it at any time, so a copy of a lent text gets its own
// clone. Otherwise both share the data until Own separates them.
RichText::RichText(const RichText& other)
    : d(other.d && other.d->isLent ? std::make_shared<Private>(*other.d) : other.d)
{
}

// The parameter is already a separate copy, made by the rule for lent documents if it wasn't
// moved. Assigning a text to itself therefore works.
RichText& RichText::operator=(RichText other) noexcept
{
    d = std::move(other.d);
    return *this;
}

bool operator==(const RichText& a, const RichText& b)
{
    // Runs stop before the end of the last paragraph, so the attributes there are compared
    // separately.
    if (a.PlainText() != b.PlainText() || a.Attributes(a.Length()) != b.Attributes(b.Length()) ||
        a.Runs(a.All()) != b.Runs(b.All()))
        return false;
    // Must come before the tables are compared, because d can be null in an empty text.
    if (a.IsEmpty())
        return true;
    const auto sameShape = [](const QTextTable* one, const QTextTable* other) {
        return one->rows() == other->rows() && one->columns() == other->columns();
    };
    // The characters don't tell how cells are arranged: tables of 2 by 3 and 3 by 2 both have six.
    return std::ranges::equal(Tables(*a.d->document), Tables(*b.d->document), sameShape);
}

// Creates the document on demand, even for a const text. The result may be shared with copies, so
// changes need Own instead.
RichText::Private& RichText::Present() const
{
    if (!d)
        d = std::make_shared<Private>();
    return *d;
}

/// Returns data that is not shared. Call this before any change.
RichText::Private& RichText::Own()
{
    if (d && d.use_count() > 1)
        d = std::make_shared<Private>(*d);
    return Present();
}

QTextDocument& RichText::Document()
{
    Private& own = Own();
    // Set after Own, so that the mark lands on this text's own data and not on data shared with
    // copies.
    own.isLent = true;
    return *own.document;
}

const QTextDocument& RichText::Document() const
{
    return *Present().document;
}

quint64 RichText::Revision() const
{
    // The upper half identifies the data, the lower half counts its changes without those in
    // dressings. With number 3, revision 12 and 5 dressings, the result is 3 * 2^32 + 7.
    return d ? d->number << 32 | quint32(d->document->revision() - d->dressings) : 0;
}

/// Suspends layout until all of a long, pasted text has been inserted. Typed text is laid out immediately.
void RichText::SuspendFor(qsizetype length)
{
    // A text of exactly this length is still laid out immediately.
    constexpr qsizetype kMostTyped = 100;
    if (length > kMostTyped)
        Own().Suspend();
}

int RichText::Length() const
{
    // A document always has a final paragraph end, which isn't counted here. An empty one has one
    // character and thus length 0.
    return d ? d->document->characterCount() - 1 : 0;
}

QString RichText::PlainText() const
{
    if (!d)
        return {};
    // Unlike toPlainText, this keeps no-break spaces. The replacements below are one for one, so
    // indexes into the string are positions in the text.
    QString text = d->document->toRawText();
    for (QChar& character : text)
        if (character == QChar::ParagraphSeparator || character == QChar::LineSeparator ||
            character == QChar(kFrameStart) || character == QChar(kFrameEnd))
            character = u'\n';
    return text;
}

int RichText::CountTables() const
{
    return d ? int(Tables(*d->document).size()) : 0;
}

void RichText::Replace(TextRange range, const QString& text)
{
    QTextDocument& document = *Own().document;
    SuspendFor(text.size());
    range = Cut(range, Length());
    const bool startsParagraph = document.findBlock(range.start).position() == range.start;
    // Inserting at 5 in a paragraph that starts at 3 follows character 4. Inserting at 3 follows
    // character 3, since 2 belongs to the paragraph before.
    const int model = range.length > 0 || startsParagraph ? range.start : range.start - 1;
    const QTextCharFormat neighbour = FormatAt(document, model);
    // Replaced characters pass on their link but not their picture. Inserted ones get neither.
    const QTextCharFormat format = range.length > 0 ? WithoutPicture(neighbour) : Beside(neighbour);
    Select(document, range).insertText(text, format);
}

void RichText::Replace(TextRange range, const QString& text, const TextAttributes& attributes)
{
    range = Cut(range, Length());
    // The number of characters that stay. What was inserted is measured afterwards, as a carriage
    // return with a line feed becomes a single paragraph end: if 6 stay and the length is then 9,
    // 3 were inserted.
    const int left = Length() - range.length;
    SuspendFor(text.size());
    Select(*Own().document, range).insertText(text, ToCharFormat(attributes));
    const TextRange inserted{range.start, Length() - left};
    if (attributes.contains(TextAttribute::kParagraph))
        SetAttribute(TextAttribute::kParagraph, attributes.value(TextAttribute::kParagraph), inserted);
    // Nothing was inserted that could carry the attributes, so they are kept for what is typed
    // next.
    if (IsEmpty())
        SetAttributes(attributes, {});
}

void RichText::Insert(int position, const RichText& text)
{
    if (!text.d)
        return;
    SuspendFor(text.Length());
    QTextDocument& document = *Own().document;
    position = Cut({position, 0}, Length()).start;
    Select(document, {position, 0}).insertFragment(QTextDocumentFragment(text.d->document.get()));
    // The empty paragraph before a table is only needed at the start of the text.
    if (position > 0 && document.characterAt(position) == QChar(kFrameStart) &&
        document.characterAt(position - 1) == QChar::ParagraphSeparator)
        Select(document, {position - 1, 1}).removeSelectedText();
}

void RichText::Insert(int position, const TextPicture& picture)
{
    TextAttributes attributes = Attributes(position);
    // A picture inserted into a paragraph must leave the paragraph's style alone.
    attributes.remove(TextAttribute::kParagraph);
    attributes.insert(TextAttribute::kPicture, QVariant::fromValue(picture));
    Replace({position, 0}, QString(QChar::ObjectReplacementCharacter), attributes);
}

TextAttributes RichText::Attributes(int position) const
{
    if (!d)
        return {};
    // The length itself is allowed, and stands for the end of the last paragraph.
    position = std::clamp(position, 0, Length());
    TextAttributes attributes = ToAttributes(FormatAt(*d->document, position));
    const QTextBlockFormat block = d->document->findBlock(position).blockFormat();
    attributes.insert(TextAttribute::kParagraph, QVariant::fromValue(GetParagraphStyle(block)));
    return attributes;
}

QVariant RichText::Attribute(const QString& name, int position) const
{
    return Attributes(position).value(name);
}

QList<TextRun<QVariant>> RichText::Runs(const QString& name, TextRange range) const
{
    if (!d)
        return {};
    const int property = TextProperty(name);
    const bool ofParagraph = name == TextAttribute::kParagraph;
    return CollectRuns<QVariant>(*d->document, Cut(range, Length()),
                                 [&](const QTextCharFormat& format, const QTextBlockFormat& block) {
                                     // An unset property reads as an invalid value, so stretches
                                     // without the attribute form runs of their own.
                                     return ofParagraph ? QVariant::fromValue(GetParagraphStyle(block))
                                                        : format.property(property);
                                 });
}

QList<TextRun<TextAttributes>> RichText::Runs(TextRange range) const
{
    if (!d)
        return {};
    return CollectRuns<TextAttributes>(
        *d->document, Cut(range, Length()), [](const QTextCharFormat& format, const QTextBlockFormat& block) {
            TextAttributes attributes = ToAttributes(format);
            attributes.insert(TextAttribute::kParagraph, QVariant::fromValue(GetParagraphStyle(block)));
            return attributes;
        });
}

void RichText::SetAttribute(const QString& name, const QVariant& value, TextRange range)
{
    QTextDocument& document = *Own().document;
    range = Cut(range, Length());
    // A length of 1 means that the paragraph has only its end. Its style can be set with an empty
    // range, which otherwise changes nothing in a text that isn't empty.
    const bool isEmptyParagraph =
        name == TextAttribute::kParagraph && document.findBlock(range.start).length() == 1;
    if (range.length == 0 && !IsEmpty() && !isEmptyParagraph)
        return;
    if (name == TextAttribute::kParagraph)
        ChangeParagraphs(document, range, value.value<ParagraphStyle>());
    else
        ChangeCharacters(document, range, [property = TextProperty(name), &value](QTextCharFormat& format) {
            // Qt removes a property that is set to an invalid value.
            format.setProperty(property, value);
        });
}

// Attributes that aren't in the map keep their values.
void RichText::SetAttributes(const TextAttributes& attributes, TextRange range)
{
    for (auto it = attributes.begin(); it != attributes.end(); ++it)
        SetAttribute(it.key(), it.value(), range);
}

TextRange RichText::ParagraphsAt(TextRange range) const
{
    if (!d)
        return {};
    range = Cut(range, Length());
    const int start = d->document->findBlock(range.start).position();
    const QTextBlock last = d->document->findBlock(std::max(range.start, range.End() - 1));
    // The last paragraph includes an end that Length doesn't count. In "ab" and "cd", the range
    // {4, 0} finds the paragraph at 3 with length 3, and 6 is cut to 5, which gives {3, 2}.
    return {start, std::min(last.position() + last.length(), Length()) - start};
}

} // namespace Platform
