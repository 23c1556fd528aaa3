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

/// A line as it was laid out. Coordinates of a layout are points from the text's upper left corner, y down.
struct TextLine
{
    TextRange range;
    QRectF rect; ///< As wide as the text is.
    QRectF used; ///< What its characters take of it.
    double baseline = 0;
};

struct TextGlyph
{
    quint32 index = 0;    ///< In its font; 0 when the font has no such letter.
    QRectF rect;          ///< As wide as the advance, as high as its line.
    QPointF origin;       ///< Where it stands on the baseline.
    QPainterPath outline; ///< From the origin.
    Color color;
};

/// Text with attributes, paragraphs, pictures and tables. Copies are values of their own, but share text and
/// layout until one of them changes.
///
/// Positions count characters; the end of a paragraph is one, a picture too. Whatever reaches past the text
/// is cut to it.
///
/// The same text has the same proportions at any size: it is laid out with fonts of thousands of pixels and
/// scaled down when drawn.
class RichText
{
public:
    RichText();
    explicit RichText(const QString& text, const TextAttributes& attributes = {});
    /// What the function puts into the document, which it must not keep.
    explicit RichText(const std::function<void(QTextDocument&)>& fill);
    RichText(const RichText& other);
    RichText(RichText&& other) noexcept;
    RichText& operator=(RichText other) noexcept;
    ~RichText();
    friend bool operator==(const RichText& a, const RichText& b);

    /// Another number after each change of the content, and in any text that did not come of copying.
    quint64 Revision() const;

    int Length() const;
    bool IsEmpty() const { return Length() == 0; }
    TextRange All() const { return {0, Length()}; }
    /// Of the same length; paragraphs and lines end with a line feed, a picture is U+FFFC.
    QString PlainText() const;
    int CountTables() const;

    /// The new characters take the attributes of the first one replaced, or else of the one before.
    void Replace(TextRange range, const QString& text);
    void Replace(TextRange range, const QString& text, const TextAttributes& attributes);
    void Insert(int position, const RichText& text);
    void Insert(int position, const TextPicture& picture);

    /// Of the character there; at the end, and in an empty text, what would be typed next.
    TextAttributes Attributes(int position) const;
    QVariant Attribute(const QString& name, int position) const;
    /// The longest runs over which the value, or all values, are equal; an invalid value where there is none.
    QList<TextRun<QVariant>> Runs(const QString& name, TextRange range) const;
    QList<TextRun<TextAttributes>> Runs(TextRange range) const;

    /// An invalid value takes the attribute away. A paragraph's style goes to every paragraph that the range
    /// touches. In an empty text it holds for what will be typed.
    void SetAttribute(const QString& name, const QVariant& value, TextRange range);
    void SetAttributes(const TextAttributes& attributes, TextRange range);
    /// From the start of the first paragraph to the end of the last that the range touches.
    TextRange ParagraphsAt(TextRange range) const;

    /// The width at which lines break, in points.
    void SetWidth(double width);
    double Width() const;
    double Height() const;
    /// Around what the characters of all lines take.
    QRectF UsedRect() const;
    QList<TextLine> Lines() const;
    QList<TextGlyph> Glyphs() const;
    /// The place between two characters nearest to a point.
    int PositionAt(QPointF point) const;
    QRectF CharacterRect(int position) const;

    /// In user space with y down, the upper left corner at `topLeft`.
    void Draw(GraphicsContext& context, QPointF topLeft) const;
    /// The same without shadows.
    void Draw(QPainter& painter, QPointF topLeft) const;
    /// Null for a text that is more than letters with one look in each paragraph.
    std::shared_ptr<const Letters> GetLetters() const;

    /// The document behind the text, for readers, writers and editors. Its formats carry the attributes; what
    /// it shows follows from them whenever the text is laid out. An editor types into it directly and pastes
    /// with Replace or Insert, which are safe for texts of any length. As it may keep the document, copies
    /// share nothing with the text from then on.
    QTextDocument& Document();
    const QTextDocument& Document() const;
    /// Lays the text out and tells how many of the document's pixels are an inch. While the document records
    /// undo steps that stays the same, unless the text outgrows it.
    int Resolution() const;

private:
    struct Private;
    Private& Present() const;
    Private& Own();
    Private& LaidOut() const;
    void SuspendFor(qsizetype length);
    QPainterPath AreaOf(TextRange range) const;

    mutable std::shared_ptr<Private> d; // null for a text that nothing was put into
};

} // namespace Platform
