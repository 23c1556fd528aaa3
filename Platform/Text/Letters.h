#pragma once

#include "Platform/Color.h"

#include <QGlyphRun>
#include <QPointF>
#include <QRectF>

#include <memory>
#include <vector>

class QPainter;

namespace Platform {

class GraphicsContext;
struct RtfSummary;

/// What is left of a laid-out text that is nothing but letters, with one look in each paragraph: enough to
/// draw it on screens and into images, in a twentieth of the room that a document takes.
struct Letters
{
    /// Of one colour, in the pixels of the layout.
    struct Run
    {
        QGlyphRun glyphs;
        QPointF origin;
        Color ink;
    };
    using Tint = Color (*)(const Color& ink);

    /// In user space with y down, like RichText.
    void Draw(GraphicsContext& context, QPointF topLeft, Tint tint = nullptr) const;
    /// Changes the painter's transform and pen.
    void Draw(QPainter& painter, QPointF topLeft, Tint tint = nullptr) const;

    /// Around all that is drawn: letters may hang over their line, by less than their size.
    QRectF Bounds() const { return used.adjusted(-largestSize, -largestSize, largestSize, largestSize); }

    std::vector<Run> runs;
    double pixel = 1; ///< Of the layout, in points like all that follows.
    double largestSize = 1;
    QRectF used;             ///< Around what the characters take.
    double width = 0;        ///< At which lines break.
    double height = 0;       ///< Of the whole text.
    double naturalWidth = 0; ///< At which the widest line just fits, with its indents.
};

// Most texts of a drawing are one line with one look, and need no document to be laid out.

/// Null for any other text.
std::shared_ptr<const Letters> LettersOfLine(const RtfSummary& text, double width);
/// For files, which get the words too. False, with nothing drawn, for any other text.
bool DrawLine(GraphicsContext& context, const RtfSummary& text, double width, QPointF topLeft);

} // namespace Platform
