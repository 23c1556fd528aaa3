/*
 * Lays out a QTextDocument at a resolution that suits its font sizes and length, answers questions
 * about its geometry and paints it. The layout counts in pixels of the ReferenceDevice, whereas
 * callers give and get points, so results go through Points() on their way out. LaidOut() is the
 * way in: it calls LayOut(), which measures the text, chooses a resolution, adds derived
 * formatting and sets the text width, in this order, and skips what is still current. GetLetters()
 * keeps the glyphs of plainly formatted text until LayOut() resets them.
 */
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RichText.h"
#include "Platform/Text/RichTextPrivate.h"
#include "Platform/Text/TextFormats.h"

#include <QAbstractTextDocumentLayout>
#include <QCache>
#include <QGlyphRun>
#include <QImage>
#include <QPaintEngine>
#include <QPainter>
#include <QRawFont>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextLayout>
#include <QTextTable>

#include <algorithm>
#include <cmath>
#include <functional>

namespace Platform {

namespace {

constexpr double kTabInterval = 28; ///< Points between tab stops if a paragraph defines none.

// In pixels. It is higher than kLargestFont, so a font can grow in an editor for a while before
// ChooseResolution has to pick another resolution.
constexpr int kFontLimit = 17'000;
// QTextDocument loops endlessly if a layout is higher than 8,388,607 pixels.
constexpr double kHighestText = 8'000'000;

// A format without the property gives a default TextPicture, because QVariant converts an invalid
// value to a default one. HeightAtMost relies on this for ordinary letters.
TextPicture PictureOf(const QTextFormat& format)
{
    return format.property(TextProperty(TextAttribute::kPicture)).value<TextPicture>();
}

// The key is the encoded data, so equal pictures in different texts share one decoded image. A
// failed decoding is cached too, as a null image.
QImage Decoded(const TextPicture& picture)
{
    constexpr int kCacheInKilobytes = 100'000;
    static QCache<QByteArray, QImage> cache(kCacheInKilobytes);
    if (const QImage* const known = cache.object(picture.data))
        return *known;
    const QImage image = picture.Image();
    // The cache owns the new object and deletes it at once if it costs more than the whole limit,
    // so the function returns its own copy instead. The added 1 keeps images below a kilobyte from
    // counting as free.
    cache.insert(picture.data, new QImage(image), image.sizeInBytes() / 1024 + 1);
    return image;
}

/// Calls `visit` with each line, its block, and the block's position in the layout.
void ForEachLine(const QTextDocument& document,
                 const std::function<void(const QTextLine&, const QTextBlock&, QPointF)>& visit)
{
    for (QTextBlock block = document.begin(); block.isValid(); block = block.next()) {
        const QPointF origin = document.documentLayout()->blockBoundingRect(block).topLeft();
        for (int i = 0; i < block.layout()->lineCount(); ++i)
            visit(block.layout()->lineAt(i), block, origin);
    }
}

bool IsRightToLeft(QChar letter)
{
    return letter.direction() == QChar::DirR || letter.direction() == QChar::DirAL;
}

/// The parts of a line that a range of its characters covers. `text` is that of the whole paragraph, or empty
/// if nothing in it is written from right to left.
QList<QRectF> PartsOf(const QTextLine& line, const QString& text, int start, int end)
{
    const auto between = [&line](double one, double other) {
        return QRectF(std::min(one, other), line.y(), std::abs(other - one), line.height());
    };
    // Without right-to-left letters, the characters between two cursors are adjacent on the
    // screen, so one rectangle is enough.
    if (text.isEmpty())
        return {between(line.cursorToX(start), line.cursorToX(end))};

    // Letters that share a glyph are covered together.
    const auto isJoinedToNext = [&line](int place) {
        // If the cursor after this letter stands strictly inside the letter's own extent, both
        // belong to one glyph. Places count from the start of the paragraph, like the indexes of
        // `text`.
        const double next = line.cursorToX(place + 1);
        const auto [left, right] =
            std::minmax({line.cursorToX(place), line.cursorToX(place, QTextLine::Trailing)});
        return left < next && next < right;
    };
    while (start > line.textStart() && isJoinedToNext(start - 1))
        --start;
    while (end < line.textStart() + line.textLength() && isJoinedToNext(end - 1))
        ++end;

    // In mixed text a range can fall into separate pieces on the screen. Each glyph run has one
    // direction, so its bounds give one piece.
    QList<QRectF> parts;
    for (const QGlyphRun& run : line.glyphRuns(start, end - start)) {
        const QRectF part = between(run.boundingRect().left(), run.boundingRect().right());
        if (!parts.contains(part)) // repeated for each font in it
            parts.append(part);
    }
    for (int place = start; place < end; ++place) // tabs and pictures have no glyphs
        if (text[place] == u'\t' || text[place] == QChar::ObjectReplacementCharacter)
            parts.append(between(line.cursorToX(place), line.cursorToX(place + 1)));
    return parts;
}

// `measure` selects what is compared, such as Font::Size or Font::LineHeight, so one loop serves
// several measurements.
double LargestFont(const QTextBlock& block, double (Font::*measure)() const)
{
    double largest = 0;
    // A length of 1 is just the paragraph separator. Without fragments, the format of the block
    // itself determines the height of the empty line.
    if (block.length() <= 1)
        largest = std::max(largest, (FontOf(block.charFormat()).*measure)());
    for (auto it = block.begin(); !it.atEnd(); ++it)
        largest = std::max(largest, (FontOf(it.fragment().charFormat()).*measure)());
    return largest;
}

/// Whether a character is just a glyph, without decoration.
bool IsPlain(const QTextCharFormat& format)
{
    const QFont font = format.font();
    return !font.underline() && !font.strikeOut() && format.background().style() == Qt::NoBrush &&
           !format.hasProperty(QTextFormat::TextOutline) && format.objectType() == QTextFormat::NoObject &&
           format.baselineOffset() == 0 && !format.hasProperty(TextProperty(TextAttribute::kShadow));
}

// True for an empty paragraph or one with a single plain fragment. The increment comes after the
// look at the first fragment, so a second one makes this false. GetLetters depends on it when it
// takes one color for a whole paragraph.
bool HasOnePlainLook(const QTextBlock& block)
{
    auto fragments = block.begin();
    return fragments.atEnd() || (IsPlain(fragments.fragment().charFormat()) && (++fragments).atEnd());
}

/// An upper limit for the height of a paragraph, in points.
double HeightAtMost(const QTextBlock& block, double width)
{
    // In points, and also a guard against fonts with a line height of 0, which would make the
    // estimate too low.
    constexpr double kSmallest = 1; // letters are at least one pixel high
    double widest = std::max(FontOf(block.charFormat()).LineHeight(), kSmallest);
    double highest = widest;
    for (auto it = block.begin(); !it.atEnd(); ++it) {
        const QTextCharFormat format = it.fragment().charFormat();
        const QSizeF picture = PictureOf(format).size;
        const double letter = FontOf(format).LineHeight();
        const double kerning = std::abs(format.property(TextProperty(TextAttribute::kKerning)).toDouble());
        widest = std::max({widest, letter + kerning, picture.width()});
        highest = std::max({highest, letter, picture.height()});
    }

    // Two successive lines are together wider than the text, unless the first one ends in a break, and each
    // line contains at least one letter.
    const ParagraphStyle style = GetParagraphStyle(block.blockFormat());
    // Negative indents widen the lines, so they count as 0 here. The first line can be indented
    // either way, so its absolute value is subtracted to stay on the high side.
    const double indents =
        std::max(style.leftIndent, 0.0) + std::abs(style.firstLineIndent) + std::max(style.rightIndent, 0.0);
    // The width of a table column is not known here, so a room of 0 stands for the worst case of
    // one letter per line.
    const double room = QTextCursor(block).currentTable() ? 0 : width - indents;
    const double letters = block.length();
    // For example, 100 letters of at most 12 points in a room of 400 fill at most 2 * 100 * 12 /
    // 400 = 6 lines. With the extra line below and a line height of 12, that makes 84 points plus
    // the paragraph spacing.
    const double filled = room > 0 ? std::min(2 * letters * widest / room, letters) : letters;
    const double ended = std::ranges::count_if(
        block.text(), [](QChar letter) { return letter == QChar::LineSeparator || letter == u'\t'; });
    // A multiple below 1 is ignored, since the result must not be lower than the real height.
    const double line =
        std::max(highest * std::max(LineHeightMultiple(style), 1.0), style.minimumLineHeight) +
        std::max(style.lineSpacing, 0.0);
    return std::max(style.spaceBefore, 0.0) + std::max(style.spaceAfter, 0.0) + (1 + filled + ended) * line;
}

} // namespace

// Logical and physical resolution are the same on both axes, so the layout sees one scale wherever
// it asks.
int ReferenceDevice::metric(PaintDeviceMetric metric) const
{
    switch (metric) {
    case PdmDpiX:
    case PdmDpiY:
    case PdmPhysicalDpiX:
    case PdmPhysicalDpiY:
        return resolution;
    default:
        return QPaintDevice::metric(metric);
    }
}

// Converts points to pixels of the layout: a picture 36 points wide takes 3600 pixels at a
// resolution of 7200. The document needs its paint device by then, which is why LayOut sets it
// before it registers this handler.
QSizeF PictureHandler::intrinsicSize(QTextDocument* document, int, const QTextFormat& format)
{
    return PictureOf(format).size * document->documentLayout()->paintDevice()->logicalDpiX() / 72;
}

// `rect` is in pixels of the layout. RichText::Draw has already scaled the painter, so nothing is
// converted here.
void PictureHandler::drawObject(QPainter* painter, const QRectF& rect, QTextDocument*, int,
                                const QTextFormat& format)
{
    const QImage image = Decoded(PictureOf(format));
    if (!image.isNull()) {
        painter->save();
        painter->setRenderHint(QPainter::SmoothPixmapTransform);
        painter->drawImage(rect, image);
        painter->restore();
        return;
    }
    // The picture has an unknown format, so this shows a gray rectangle.
    painter->fillRect(rect, QColor(0, 0, 0, 25));
}

QRectF RichText::Private::Points(const QRectF& pixels) const
{
    return {Points(pixels.x()), Points(pixels.y()), Points(pixels.width()), Points(pixels.height())};
}

/// Rounds down to a multiple of the screen's resolution, since QTextDocument scales letter spacing by whole
/// multiples of it.
int WholeResolution(double resolution)
{
    const int screen = int(ScreenPixels(72));
    // With 96 pixels per inch on the screen, 1000 becomes 10 * 96 = 960. A value below 96 becomes
    // 96, so the result can be higher than the argument in this case.
    return std::max(int(resolution) / screen, 1) * screen;
}

QTextOption LayoutOption()
{
    QTextOption option;
    option.setUseDesignMetrics(true);
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    option.setTabStopDistance(ScreenPixels(kTabInterval));
    return option;
}

// The null page size is also a mark: LayOut sees it and sets the text width again, which restarts
// the layout.
void RichText::Private::Suspend()
{
    if (!document->pageSize().isNull())
        document->setPageSize(QSizeF(0, 0));
}

// Must run before ChooseResolution, which divides by both results. They start at 1 so that an
// empty text does not cause a division by zero.
void RichText::Private::Measure()
{
    // WholeResolution does not go below the resolution of the screen, so this is the height that
    // still fits at the lowest one. With 96 pixels per inch, it is 8,000,000 * 72 / 96 = 6,000,000
    // points.
    const double mostPoints = kHighestText * 72 / ScreenPixels(72);
    largestSize = 1;
    heightAtMost = 1;
    for (QTextBlock block = document->begin(); block.isValid(); block = block.next()) {
        largestSize = std::max(largestSize, LargestFont(block, &Font::Size));
        const double height = HeightAtMost(block, width);
        const bool fits = heightAtMost + height <= mostPoints; // text beyond this would be kilometers away
        if (fits)
            heightAtMost += height;
        // Paragraphs that do not fit are hidden and add nothing to the sum, so a shorter one after
        // them can still be shown. If the text shrinks later, the same comparison shows them
        // again. Suspending makes LayOut set the text width anew, so that the change has an
        // effect.
        if (block.isVisible() != fits) {
            Suspend();
            block.setVisible(fits);
        }
    }
}

// Keeps the current resolution of an editable text while its fonts and height stay within the
// limits, since a new one means dressing and laying out everything again.
int RichText::Private::ChooseResolution() const
{
    const bool laidOut = dressedRevision >= 0;
    if (laidOut && document->isUndoRedoEnabled() && largestSize * device.resolution / 72 < kFontLimit &&
        heightAtMost * device.resolution / 72 <= kHighestText)
        return device.resolution;
    // A largest font of 12 points would allow 72 * 10,000 / 12 = 60,000, so the limit of 7200
    // applies. One of 200 points allows 3600, which becomes 3552 on a screen with 96 pixels per
    // inch. For long texts, the height sets the limit.
    return WholeResolution(std::min(
        {72 * kLargestFont / largestSize, 72 * kHighestText / heightAtMost, double(kHighestResolution)}));
}

// Writes formatting that depends on the width and the resolution into the document. It reads
// device.resolution, so LayOut must set that first.
void RichText::Private::Dress()
{
    QTextCursor edit(document.get());
    edit.joinPreviousEditBlock(); // for an editor, this belongs to the undo step that made it necessary
    ChangeCharacters(*document, {0, document->characterCount() - 1},
                     [this](QTextCharFormat& format) { DressCharacters(format, device.resolution); });
    for (QTextBlock block = document->begin(); block.isValid(); block = block.next()) {
        QTextBlockFormat format = block.blockFormat();
        const QTextTable* const table = QTextCursor(block).currentTable();
        const double room = table ? kUnlimited : width;
        DressParagraph(format, block.text(), room, LargestFont(block, &Font::LineHeight),
                       LargestFont(block, &Font::MissingLeading), device.resolution);
        // An unneeded change would still raise the document's revision and add to the undo step,
        // so equal formats are left alone.
        if (format != block.blockFormat())
            QTextCursor(block).setBlockFormat(format);
        if (kCellsHaveLines && table) {
            QTextCharFormat cell = block.charFormat();
            DressCell(cell, *table, table->cellAt(block.position()));
            if (cell != block.charFormat())
                QTextCursor(block).setBlockCharFormat(cell);
        }
    }
    edit.endEditBlock();
}

// Calling this again without a change of text or width does little more than a few comparisons, so
// queries can call it freely.
void RichText::Private::LayOut()
{
    ReopenEmojiFont();
    QAbstractTextDocumentLayout& layout = *document->documentLayout();
    if (layout.paintDevice() != &device) {
        layout.setPaintDevice(&device);
        layout.registerHandler(kPictureObject, &pictures);
        document->setDefaultTextOption(LayoutOption());
    }
    // Dress itself raises the revision. The new one is therefore stored after it, or the next call
    // would take the derived formatting for an edit and dress the text again.
    if (dressedRevision != document->revision() || dressedWidth != width) {
        letters.reset();
        Measure();
        const int resolution = ChooseResolution();
        // The document must not be laid out between the change of resolution and the end of Dress,
        // when its formats still belong to the old one.
        if (resolution != device.resolution)
            Suspend();
        device.resolution = resolution;
        const int revision = document->revision();
        Dress();
        // If Dress takes the revision from 10 to 13, this adds 3, which keeps derived changes
        // apart from real edits.
        dressings += document->revision() - revision;
        dressedRevision = document->revision();
        dressedWidth = width;
    }
    const double pixels = width * device.resolution / 72;
    // Comes last, since this is the step that starts the layout, and the resolution and formats
    // must be final by then. A null page size forces it even if the width is the same.
    if (document->textWidth() != pixels || document->pageSize().isNull()) {
        letters.reset();
        document->setTextWidth(pixels);
    }
}

// The result is stored before it is filled, so an unsuitable text also leaves an object behind,
// one without runs, and is not examined again until LayOut resets it.
const std::shared_ptr<const Letters>& RichText::Private::GetLetters()
{
    if (letters)
        return letters;
    const auto made = std::make_shared<Letters>();
    letters = made;
    bool arePlain = document->rootFrame()->childFrames().isEmpty();
    for (QTextBlock block = document->begin(); block.isValid(); block = block.next())
        arePlain = arePlain && HasOnePlainLook(block);
    if (!arePlain)
        return letters;
    made->pixel = Points(1);
    made->largestSize = largestSize;
    made->width = width;
    made->height = Points(document->size().height());
    ForEachLine(*document, [&](const QTextLine& line, const QTextBlock& block, QPointF origin) {
        const QRectF used = Points(line.naturalTextRect().translated(origin));
        made->used |= used;
        // Subtracts the unused room of the line from the full width, which keeps indents in the
        // result. With a width of 300, a line of 280 after an indent of 20, and 100 of it used,
        // this gives 300 - (280 - 100) = 120.
        made->naturalWidth =
            std::max(made->naturalWidth, width - (Points(line.rect()).width() - used.width()));
        const auto fragment = block.begin();
        // An empty paragraph counts for the sizes above, but has no fragment that could provide a
        // color.
        if (!block.isVisible() || fragment.atEnd())
            return;
        const Color ink = InkOf(fragment.fragment().charFormat());
        for (const QGlyphRun& glyphs : line.glyphRuns())
            made->Add({glyphs, origin, ink}, line, [&] { return block.text(); });
    });
    return letters;
}

RichText::Private& RichText::LaidOut() const
{
    Present().LayOut();
    return *d;
}

// Just stores the width. The next LayOut notices that it differs from dressedWidth. Setting the
// present width again does not call Own().
void RichText::SetWidth(double width)
{
    width = std::clamp(width, 0.0, kUnlimited);
    if (width != Width())
        Own().width = width;
}

double RichText::Width() const
{
    return d ? d->width : kUnlimited;
}

double RichText::Height() const
{
    const Private& layout = LaidOut();
    return layout.Points(layout.document->size().height());
}

QRectF RichText::UsedRect() const
{
    QRectF used;
    for (const TextLine& line : Lines())
        used |= line.used;
    return used;
}

QList<TextLine> RichText::Lines() const
{
    const Private& layout = LaidOut();
    QList<TextLine> lines;
    ForEachLine(*layout.document, [&](const QTextLine& line, const QTextBlock& block, QPointF origin) {
        // Lines count from the start of their paragraph: a line at 20 in a paragraph at 50 starts
        // at 70 in the text.
        lines.append({.range = {block.position() + line.textStart(), line.textLength()},
                      .rect = layout.Points(line.rect().translated(origin)),
                      .used = layout.Points(line.naturalTextRect().translated(origin)),
                      .baseline = layout.Points(origin.y() + line.y() + line.ascent())});
    });
    return lines;
}

QList<TextGlyph> RichText::Glyphs() const
{
    const Private& layout = LaidOut();
    const double scale = layout.Points(1);
    QList<TextGlyph> glyphs;
    const auto add = [&](const QGlyphRun& run, const QTextCharFormat& format, const QRectF& line,
                         QPointF origin) {
        const QRawFont font = run.rawFont();
        const QList<quint32> indexes = run.glyphIndexes();
        const QList<QPointF> places = run.positions(), advances = font.advancesForGlyphIndexes(indexes);
        // The offset is a percentage of the font's height: 50 with an ascent of 800 and a descent
        // of 200 raises the glyph by 500 pixels. It is subtracted below, since y grows downward.
        const double raised = format.baselineOffset() / 100 * (font.ascent() + font.descent());
        const Color color = InkOf(format);
        for (qsizetype i = 0; i < indexes.size(); ++i) {
            const QPointF place = places[i] + origin - QPointF(0, raised);
            // The rectangle is as wide as the advance and as high as the line. The outline is
            // relative to the glyph's own origin, so it is scaled but not moved.
            glyphs.append({.index = indexes[i],
                           .rect = layout.Points({place.x(), line.top(), advances[i].x(), line.height()}),
                           .origin = place * scale,
                           .outline = QTransform::fromScale(scale, scale).map(font.pathForGlyph(indexes[i])),
                           .color = color});
        }
    };
    ForEachLine(*layout.document, [&](const QTextLine& line, const QTextBlock& block, QPointF origin) {
        for (auto it = block.begin(); !it.atEnd(); ++it) {
            // Intersects the fragment with the line, both counted from the start of the paragraph.
            // A fragment at 110 with 20 characters in a paragraph at 100 covers 10 to 30, and on a
            // line from 0 to 25 that leaves 10 to 25.
            const int start = std::max(it.fragment().position() - block.position(), line.textStart());
            const int end = std::min(it.fragment().position() + it.fragment().length() - block.position(),
                                     line.textStart() + line.textLength());
            if (start < end)
                for (const QGlyphRun& run : line.glyphRuns(start, end - start))
                    add(run, it.fragment().charFormat(), line.rect().translated(origin), origin);
        }
    });
    return glyphs;
}

int RichText::PositionAt(QPointF point) const
{
    const Private& layout = LaidOut();
    // Divides by the size of a pixel to get from points to pixels: at a resolution of 7200, 5
    // points become 500 pixels. The fuzzy search finds the nearest position if the point is beside
    // the text.
    return layout.document->documentLayout()->hitTest(point / layout.Points(1), Qt::FuzzyHit);
}

QRectF RichText::CharacterRect(int position) const
{
    return RectBetween(position, position + 1);
}

QRectF RichText::CursorRect(int position) const
{
    return RectBetween(position, position);
}

/// Between two cursors on the line of the first one.
QRectF RichText::RectBetween(int start, int end) const
{
    const Private& layout = LaidOut();
    const QTextBlock block = layout.document->findBlock(std::clamp(start, 0, Length()));
    // `start` is limited to the text, and `end` is used just for its distance from `start`, so a
    // position beyond the end gives a place at the end.
    const int place = std::clamp(start, 0, Length()) - block.position();
    const QTextLine line = block.layout()->lineForTextPosition(place);
    if (!line.isValid())
        return {};
    const QPointF origin = layout.document->documentLayout()->blockBoundingRect(block).topLeft();
    // In right-to-left text the second cursor is left of the first one, hence the minimum and the
    // absolute value below.
    const double left = line.cursorToX(place), right = line.cursorToX(place + end - start);
    return layout.Points(
        QRectF(std::min(left, right), line.y(), std::abs(right - left), line.height()).translated(origin));
}

QList<QRectF> RichText::RectsOf(TextRange range) const
{
    const Private& layout = LaidOut();
    QList<QRectF> rects;
    QTextBlock paragraph;
    QString text; // searched once for each paragraph, since a paragraph can have thousands of lines
    ForEachLine(*layout.document, [&](const QTextLine& line, const QTextBlock& block, QPointF origin) {
        const int lineStart = line.textStart(), lineEnd = lineStart + line.textLength();
        const int start = std::max(range.start - block.position(), lineStart);
        const int end = std::min(range.End() - block.position(), lineEnd);
        // An empty paragraph has no characters to intersect with, but it counts if the range
        // contains its separator. It then gets a rectangle without width.
        const bool isEmptyLine = block.length() == 1 && start == 0 && range.End() > block.position();
        if (start >= end && !isEmptyLine)
            return;
        // The exchange stores the new paragraph and returns the previous one, so the search runs
        // at the first visited line of each paragraph. The text stays empty if nothing in it runs
        // from right to left, which selects the short way in PartsOf.
        if (block != std::exchange(paragraph, block))
            text = std::ranges::any_of(block.text(), IsRightToLeft) ? block.text() : QString();
        for (const QRectF& part : PartsOf(line, text, start, end))
            rects.append(layout.Points(part.translated(origin)));
    });
    return rects;
}

void RichText::Draw(QPainter& painter, QPointF topLeft) const
{
    Private& layout = LaidOut();
    // Glyphs are cached for images, since QTextDocument shapes the text at each repaint. Files get the
    // document, since that also contains the characters.
    const bool isImage = painter.paintEngine()->type() == QPaintEngine::Raster;
    if (const Letters& letters = *layout.GetLetters();
        letters.lacksFonts || (isImage && !letters.runs.empty())) {
        painter.save();
        letters.Draw(painter, topLeft);
        return painter.restore();
    }
    // Text without a color of its own gets that of the palette. This makes it black whatever the
    // colors of the desktop are.
    static const QPalette inBlack = [] {
        QPalette palette;
        palette.setColor(QPalette::Text, Qt::black);
        return palette;
    }();
    painter.save();
    // Moves before it scales, since `topLeft` is in points and must not be scaled itself.
    painter.translate(topLeft);
    painter.scale(layout.Points(1), layout.Points(1));
    QAbstractTextDocumentLayout::PaintContext context;
    context.palette = inBlack;
    layout.document->documentLayout()->draw(&painter, context);
    if (!isImage) {
        ForEachLine(*layout.document, [&](const QTextLine& line, const QTextBlock&, QPointF origin) {
            for (const QGlyphRun& glyphs : line.glyphRuns())
                DrawEmojiIntoFile(painter, glyphs, origin);
        });
    }
    painter.restore();
}

// Returns null if the text must be drawn from its document, so callers need not look at the runs.
std::shared_ptr<const Letters> RichText::GetLetters() const
{
    const std::shared_ptr<const Letters>& letters = LaidOut().GetLetters();
    return letters->runs.empty() ? nullptr : letters;
}

void RichText::Draw(GraphicsContext& context, QPointF topLeft) const
{
    if (IsEmpty())
        return;
    // One size of the largest font on each side leaves room for ink that reaches beyond the lines.
    const double margin = LaidOut().largestSize;
    const std::shared_ptr<const Letters> letters = GetLetters();
    // The borders of tables lie outside the lines of text, so a text with tables uses its full
    // width and height.
    const QRectF used = letters             ? letters->used
                        : CountTables() > 0 ? QRectF(0, 0, Width(), Height())
                                            : UsedRect();
    const QRectF bounds = used.adjusted(-margin, -margin, margin, margin).translated(topLeft);
    // Saving and restoring around each part keeps a shadow from affecting the next one.
    const auto drawPart = [&](const QVariant& shadow, const QPainterPath& clip) {
        context.Save();
        if (shadow.isValid()) {
            const auto [offset, blur, color] = shadow.value<TextShadow>();
            context.SetShadow(offset, blur, color);
        }
        context.Draw(bounds, [&](QPainter& painter) {
            if (!clip.isEmpty())
                painter.setClipPath(clip, Qt::IntersectClip);
            Draw(painter, topLeft);
        });
        context.Restore();
    };

    // IsPlain excludes shadows, so letters need a single pass without one.
    if (letters)
        return drawPart({}, {});
    const QList<TextRun<QVariant>> shadows = Runs(TextAttribute::kShadow, All());
    if (shadows.size() == 1)
        return drawPart(shadows.first().value, {});
    // With several looks, the whole text is drawn once per shadowed run, clipped to the area of
    // that run, and once more for the rest. If just the middle one of three runs has a shadow,
    // that makes two passes.
    QPainterPath rest;
    rest.addRect(bounds);
    for (const TextRun<QVariant>& run : shadows) {
        if (!run.value.isValid())
            continue;
        QPainterPath area;
        for (const QRectF& rect : RectsOf(run.range))
            if (!rect.isEmpty())
                area.addRect(rect.translated(topLeft));
        drawPart(run.value, area);
        rest -= area;
    }
    drawPart({}, rest);
}

int RichText::Resolution() const
{
    // Lays the text out first, since that can change the resolution.
    return LaidOut().device.resolution;
}

} // namespace Platform
