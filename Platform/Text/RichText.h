#pragma once

#include "Platform/Text/TextAttributes.h"

#include <QPainterPath>
#include <QRectF>
#include <QString>

#include <functional>
#include <memory>

class QPainter;
class QTextDocument;

namespace Platform {

class GraphicsContext;
struct Letters;

struct TextRange
{
    int start = 0;
    int length = 0;

    int End() const { return start + length; }
    friend bool operator==(const TextRange&, const TextRange&) = default;
};

template <typename Value>
struct TextRun
{
    TextRange range;
    Value value;

    friend bool operator==(const TextRun&, const TextRun&) = default;
};

/// A line of the layout. All layout coordinates are in points from the text's upper left corner, y downward.
struct TextLine
{
    TextRange range;
    QRectF rect; ///< As wide as the text.
    QRectF used; ///< The part that its characters cover.
    double baseline = 0;
};

struct TextGlyph
{
    quint32 index = 0;    ///< Index in its font; 0 if the font lacks the character.
    QRectF rect;          ///< As wide as the advance, and as high as the line.
    QPointF origin;       ///< Position on the baseline.
    QPainterPath outline; ///< Relative to the origin.
    Color color;
};

/// Text with attributes, paragraphs, pictures and tables. A value type; copies share text and layout until
/// one of them changes.
///
/// Positions count characters, including the end of each paragraph and each picture. Ranges beyond the end of
/// the text are shortened.
///
/// Text has the same proportions at any size, since it is laid out in fonts of thousands of pixels and scaled
/// down when drawn.
class RichText
{
public:
    RichText();
    explicit RichText(const QString& text, const TextAttributes& attributes = {});
    /// Lets a function fill the document. It must not keep a reference to it.
    explicit RichText(const std::function<void(QTextDocument&)>& fill);
    RichText(const RichText& other);
    RichText(RichText&& other) noexcept;
    RichText& operator=(RichText other) noexcept;
    ~RichText();
    friend bool operator==(const RichText& a, const RichText& b);

    /// Changes with each change of the content. Different for each text, except copies.
    quint64 Revision() const;

    int Length() const;
    bool IsEmpty() const { return Length() == 0; }
    TextRange All() const { return {0, Length()}; }
    /// Has the same length as the text. Paragraphs and lines end with a line feed, and a picture is U+FFFC.
    QString PlainText() const;
    int CountTables() const;

    /// The new characters get the attributes of the first replaced character, or else of the one before.
    void Replace(TextRange range, const QString& text);
    void Replace(TextRange range, const QString& text, const TextAttributes& attributes);
    void Insert(int position, const RichText& text);
    void Insert(int position, const TextPicture& picture);

    /// The attributes of the character there. At the end, and in an empty text, those that typed characters
    /// would get.
    TextAttributes Attributes(int position) const;
    QVariant Attribute(const QString& name, int position) const;
    /// The longest runs in which the value, or all values, are equal. The value is invalid if the attribute
    /// is not set.
    QList<TextRun<QVariant>> Runs(const QString& name, TextRange range) const;
    QList<TextRun<TextAttributes>> Runs(TextRange range) const;

    /// An invalid value removes the attribute. The paragraph style is set for every paragraph that the range
    /// touches. In an empty text, the attribute applies to what is typed next.
    void SetAttribute(const QString& name, const QVariant& value, TextRange range);
    void SetAttributes(const TextAttributes& attributes, TextRange range);
    /// From the start of the first to the end of the last paragraph that the range touches.
    TextRange ParagraphsAt(TextRange range) const;

    /// The width at which lines break, in points.
    void SetWidth(double width);
    double Width() const;
    double Height() const;
    /// The bounding box of the characters of all lines.
    QRectF UsedRect() const;
    QList<TextLine> Lines() const;
    QList<TextGlyph> Glyphs() const;
    /// The position between two characters that is nearest to the point.
    int PositionAt(QPointF point) const;
    QRectF CharacterRect(int position) const;
    /// Where the cursor stands before the character. Has no width.
    QRectF CursorRect(int position) const;
    /// Covers the characters line by line. Where a line has two writing directions, a range can consist of
    /// several parts. An empty line has a rectangle without width.
    QList<QRectF> RectsOf(TextRange range) const;

    /// Draws in user space with y downward. `topLeft` is the upper left corner of the text.
    void Draw(GraphicsContext& context, QPointF topLeft) const;
    /// Draws without shadows.
    void Draw(QPainter& painter, QPointF topLeft) const;
    /// Returns null unless the text consists of letters with one look for each paragraph.
    std::shared_ptr<const Letters> GetLetters() const;

    /// The underlying document, for readers, writers and editors. Its formats contain the attributes, from
    /// which the visible formatting is derived whenever the text is laid out. An editor may type into the
    /// document directly, but must paste with Replace or Insert, which are safe for texts of any length.
    /// Since the caller may keep the document, later copies of this text don't share it.
    QTextDocument& Document();
    const QTextDocument& Document() const;
    /// Lays the text out, and returns the document's pixels per inch. While the document records undo steps,
    /// this stays the same unless the text becomes too large for it.
    int Resolution() const;

private:
    struct Private;
    Private& Present() const;
    Private& Own();
    Private& LaidOut() const;
    void SuspendFor(qsizetype length);
    QRectF RectBetween(int start, int end) const;

    mutable std::shared_ptr<Private> d; // null for a text that was never filled
};

} // namespace Platform
