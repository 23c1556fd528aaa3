#pragma once

#include "Platform/Color.h"

#include <QGlyphRun>
#include <QPointF>
#include <QRectF>

#include <functional>
#include <memory>
#include <vector>

class QPainter;
class QTextLine;

namespace Platform {

class GraphicsContext;
struct RtfSummary;

/// The glyphs of a text layout with one look for each paragraph and nothing but letters. That is enough to
/// draw it on screen and into images, and takes a twentieth of the memory of a document.
struct Letters
{
    /// Glyphs of one color, in the pixels of the layout.
    struct Run
    {
        QGlyphRun glyphs;
        QPointF origin;
        Color ink;
    };
    using Tint = Color (*)(const Color& ink);

    /// `text` returns the characters of the whole paragraph.
    void Add(Run run, const QTextLine& line, const std::function<QString()>& text);

    /// In user space with y downward, like RichText.
    void Draw(GraphicsContext& context, QPointF topLeft, Tint tint = nullptr) const;
    /// Changes the painter's transform and pen.
    void Draw(QPainter& painter, QPointF topLeft, Tint tint = nullptr) const;

    /// The bounding box of everything drawn. Letters can extend beyond their line, by less than their size.
    QRectF Bounds() const { return used.adjusted(-largestSize, -largestSize, largestSize, largestSize); }

    std::vector<Run> runs;
    bool lacksFonts = false; ///< Whether no installed font has some of the letters.
    double pixel = 1;        ///< Size of a layout pixel in points. All members below are also in points.
    double largestSize = 1;
    QRectF used;             ///< Bounds of the characters.
    double width = 0;        ///< Width at which lines break.
    double height = 0;       ///< Height of the whole text.
    double naturalWidth = 0; ///< Width at which the widest line just fits, including its indents.
};

/// Files get the characters and outlines of letters. Emoji are pictures in their font, so this adds those.
/// Does nothing for other glyphs, and on other devices.
void DrawEmojiIntoFile(QPainter& painter, const QGlyphRun& glyphs, QPointF origin);
/// Call this before text is laid out or drawn. After a file with emoji was written, Qt would draw nothing in
/// their place, and measure them wrongly, until their font is used in a new size.
void ReopenEmojiFont();

// Most texts in a drawing are a single line with one look. These functions lay it out without a document.

/// Returns null for any other text.
std::shared_ptr<const Letters> LettersOfLine(const RtfSummary& text, double width);
/// For files, which must also contain the characters. For any other text, draws nothing and returns false.
bool DrawLine(GraphicsContext& context, const RtfSummary& text, double width, QPointF topLeft);

} // namespace Platform
