/*
 * Draws glyphs that were laid out before, and lays out a single line of uniform text without a
 * QTextDocument. For such a line, OneLine::LayOut must have returned true before GetLetters or
 * Draw is used. GetLetters hands the glyph runs to Letters::Add, which notes missing fonts and
 * drops the places of spaces. Letters::Draw then scales from layout pixels to points, and paints
 * frames for runs without a font. Painting into a PDF also adds emoji as pictures and remembers
 * their font in gWrittenEmoji, which ReopenEmojiFont checks before the next layout or drawing.
 */
#include "Platform/Text/Letters.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RichTextPrivate.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/TextFormats.h"

#include <QCache>
#include <QImage>
#include <QPaintEngine>
#include <QPainter>
#include <QPainterPath>
#include <QPen>
#include <QRawFont>
#include <QTextLayout>

#include <algorithm>
#include <cmath>

namespace Platform {

namespace {

/// Qt gives letters that no installed font has a font without a size.
bool IsMissing(const QGlyphRun& glyphs)
{
    return glyphs.rawFont().pixelSize() < 0;
}

/// Draws a frame for each letter.
void DrawFrames(QPainter& painter, const Letters::Run& run)
{
    const double size = run.glyphs.rawFont().ascent(); // the letters are squares
    const QRectF outside(0.1 * size, -0.7 * size, 0.8 * size, 0.7 * size);
    const double line = 0.05 * size;
    QPainterPath frames; // filled with the odd-even rule
    for (const QPointF& place : run.glyphs.positions()) {
        frames.addRect(outside.translated(place + run.origin));
        // The inner rectangle lies within the outer one, so its area is covered twice and stays
        // empty.
        frames.addRect(outside.adjusted(line, line, -line, -line).translated(place + run.origin));
    }
    painter.fillPath(frames, painter.pen().color());
}

constexpr int kEmojiSize = 128; ///< in pixels, as in the usual font
// The glyph's origin within the picture: 8 pixels from the left and 120 from the top, which leaves
// 40 below the baseline.
constexpr QPointF kEmojiOrigin(8, 120);

// The key has no font size, because the glyph is always painted at kEmojiSize. One picture thus
// serves a letter at any size.
QImage EmojiPicture(const QRawFont& font, quint32 index)
{
    // A picture takes 160 * 160 * 4 = 102,400 bytes. Each entry has the default cost of 1, so
    // kMost counts pictures.
    constexpr int kSide = 160, kMost = 100; // 10 megabytes
    static QCache<std::pair<QString, quint32>, QImage> cache(kMost);
    const std::pair key(font.familyName(), index);
    if (const QImage* const known = cache.object(key))
        return *known;
    QImage image(kSide, kSide, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.translate(kEmojiOrigin);
    // A font of 1280 pixels is scaled by 0.1. The translation comes first, so that it isn't scaled
    // as well.
    painter.scale(kEmojiSize / font.pixelSize(), kEmojiSize / font.pixelSize());
    QGlyphRun glyph;
    glyph.setRawFont(font);
    glyph.setGlyphIndexes({index});
    glyph.setPositions({QPointF()});
    painter.drawGlyphRun({}, glyph);
    // Copying an image that is still being painted would duplicate its pixels instead of sharing
    // them.
    painter.end();
    cache.insert(key, new QImage(image));
    return image;
}

/// The font of emoji that were written into a file. Kept until the program ends, since fonts can't be deleted
/// after the application.
QRawFont* gWrittenEmoji = nullptr;

} // namespace

void ReopenEmojiFont()
{
    // A closed font is recognized by having no units per em.
    const bool isClosed = gWrittenEmoji && gWrittenEmoji->unitsPerEm() == 0;
    if (isClosed)
        QRawFont(*gWrittenEmoji).setPixelSize(gWrittenEmoji->pixelSize() + 1);
}

// Must be called in the coordinates of the layout, after the run itself was drawn.
void DrawEmojiIntoFile(QPainter& painter, const QGlyphRun& glyphs, QPointF origin)
{
    if (painter.paintEngine()->type() != QPaintEngine::Pdf)
        return;
    const QRawFont font = glyphs.rawFont();
    if (font.fontTable("CBLC").isEmpty()) // the list of its pictures
        return;
    if (!gWrittenEmoji)
        gWrittenEmoji = new QRawFont(font);
    // Size of a picture's pixel in layout pixels. For a font of 1280 it is 10, so the picture
    // becomes 1600 wide, and its corner lies 80 to the left of the glyph's origin and 1200 above
    // it.
    const double pixel = font.pixelSize() / kEmojiSize;
    const QList<QPointF> places = glyphs.positions();
    const QList<quint32> indexes = glyphs.glyphIndexes();
    for (qsizetype i = 0; i < indexes.size(); ++i) {
        const QImage picture = EmojiPicture(font, indexes[i]);
        const QPointF corner = origin + places[i] - kEmojiOrigin * pixel;
        painter.drawImage(QRectF(corner, QSizeF(picture.size()) * pixel), picture);
    }
}

void Letters::Draw(QPainter& painter, QPointF topLeft, Tint tint) const
{
    ReopenEmojiFont();
    // Moves before scaling, since topLeft is in points while the runs are in layout pixels.
    painter.translate(topLeft);
    painter.scale(pixel, pixel);
    for (const Run& run : runs) {
        painter.setPen((tint ? tint(run.ink) : run.ink).ToQColor());
        if (lacksFonts && IsMissing(run.glyphs))
            DrawFrames(painter, run);
        else
            painter.drawGlyphRun(run.origin, run.glyphs);
        DrawEmojiIntoFile(painter, run.glyphs, run.origin);
    }
}

void Letters::Add(Run run, const QTextLine& line, const std::function<QString()>& text)
{
    if (IsMissing(run.glyphs)) {
        lacksFonts = true;
        // Spaces are missing, too, but need no frame.
        const QString characters = text();
        // Half the side of the square that stands for a letter. Looking up its middle finds the
        // character even if the left edge falls on a boundary.
        const double half = run.glyphs.rawFont().ascent() / 2;
        QList<QPointF> places = run.glyphs.positions();
        places.removeIf([&](const QPointF& place) {
            const int index = line.xToCursor(place.x() + half, QTextLine::CursorOnCharacter);
            return QStringView(characters).mid(index, 1).trimmed().isEmpty();
        });
        run.glyphs.setPositions(places);
        // Qt pairs indexes with positions, so both lists need the same length. Which indexes
        // remain doesn't matter, as DrawFrames uses only the positions.
        run.glyphs.setGlyphIndexes(run.glyphs.glyphIndexes().first(places.size()));
    }
    runs.push_back(std::move(run));
}

void Letters::Draw(GraphicsContext& context, QPointF topLeft, Tint tint) const
{
    context.Draw(Bounds().translated(topLeft), [&](QPainter& painter) { Draw(painter, topLeft, tint); });
}

namespace {

/// Lays out a single line with one look, as most texts in a drawing are. The result is the same as with a
/// QTextDocument, which takes three times as long to create.
class OneLine
{
public:
    explicit OneLine(const RtfSummary& text)
        : mText(text), mFont(text.font.IsNull() ? Font::User() : text.font),
          mDevice(WholeResolution(kHighestResolution)), mLayout(text.plainText, LayoutFont(mFont), &mDevice)
    {
    }

    /// Returns false if the text is not a single line with one look.
    bool LayOut(double width)
    {
        if (!mText.isPlain || !MayBeOneLine())
            return false;
        ReopenEmojiFont();
        QTextOption option = LayoutOption();
        option.setTextDirection(Qt::LeftToRight);
        option.setAlignment(ToQt(mText.alignment));
        mLayout.setTextOption(option);
        mLayout.setCacheEnabled(true); // the glyphs are requested later
        mLayout.beginLayout();
        mLine = mLayout.createLine();
        mLine.setLeadingIncluded(true);
        mWidth = std::clamp(width, 0.0, kUnlimited);
        // From points to layout pixels: at 720 pixels per inch, 100 points are 1000 pixels.
        mLine.setLineWidth(mWidth * mDevice.resolution / 72);
        mLine.setPosition({});
        mLayout.endLayout();
        // Only one line was created. If the width made it break early, it holds fewer characters
        // than the text, and the caller has to use a document.
        return mLine.textLength() == mText.plainText.size();
    }

    Letters GetLetters() const
    {
        Letters letters;
        for (const QGlyphRun& glyphs : mLine.glyphRuns())
            letters.Add({glyphs, {}, Ink()}, mLine, [this] { return mText.plainText; });
        letters.pixel = Points(1);
        letters.largestSize = std::max(mFont.Size(), 1.0);
        const QRectF used = mLine.naturalTextRect();
        letters.used = {Points(used.x()), Points(used.y()), Points(used.width()), Points(used.height())};
        letters.width = mWidth;
        constexpr double kParts = 64; // QTextDocument counts whole 1/64 pixels
        // For example, 100.3 pixels are rounded up to 101. At 115 percent this is 116.15, which is
        // cut to 7433/64 = 116.140625.
        const double height = std::ceil(mLine.ascent() + mLine.descent() + mLine.leading()) *
                              LineHeightPercent(mFont.LineHeight(), mFont.MissingLeading()) / 100;
        letters.height = Points(std::floor(height * kParts) / kParts);
        letters.naturalWidth = mWidth - (Points(mLine.width()) - Points(used.width()));
        return letters;
    }

    void Draw(GraphicsContext& context, QPointF topLeft) const
    {
        const Letters letters = GetLetters();
        // The layout itself can't draw the frames, so Letters does it.
        if (letters.lacksFonts)
            return letters.Draw(context, topLeft);
        context.Draw(letters.Bounds().translated(topLeft), [&](QPainter& painter) {
            painter.translate(topLeft);
            painter.scale(Points(1), Points(1));
            painter.setPen(QPen(Ink().ToQColor(), 0)); // the same pen as a document uses
            mLayout.draw(&painter, {});
            for (const Letters::Run& run : letters.runs)
                DrawEmojiIntoFile(painter, run.glyphs, run.origin);
        });
    }

private:
    // Checks what is known before the layout. Right-to-left text is excluded because LayOut fixes
    // the direction to left to right, and the replacement character because it stands for a
    // picture.
    bool MayBeOneLine() const
    {
        // Longer or larger texts have a lower layout resolution.
        constexpr qsizetype kLongest = 1000;
        constexpr double kLargest = 100;
        const QString& text = mText.plainText;
        return !text.isEmpty() && text.size() <= kLongest && mFont.Size() <= kLargest &&
               !text.isRightToLeft() && std::ranges::none_of(text, [](QChar letter) {
                   return letter == u'\n' || letter == u'\t' || letter == QChar::ObjectReplacementCharacter;
               });
    }
    Color Ink() const { return mText.color.IsNull() ? Colors::Black : mText.color; }
    double Points(double pixels) const { return pixels * 72 / mDevice.resolution; }

    // Not a copy, so the text must outlive this object.
    const RtfSummary& mText;
    const Font mFont;
    // Must stay before mLayout, which is constructed with its address.
    ReferenceDevice mDevice;
    QTextLayout mLayout;
    QTextLine mLine;
    double mWidth = 0;
};

} // namespace

std::shared_ptr<const Letters> LettersOfLine(const RtfSummary& text, double width)
{
    OneLine line(text);
    return line.LayOut(width) ? std::make_shared<const Letters>(line.GetLetters()) : nullptr;
}

bool DrawLine(GraphicsContext& context, const RtfSummary& text, double width, QPointF topLeft)
{
    OneLine line(text);
    const bool isLine = line.LayOut(width);
    if (isLine)
        line.Draw(context, topLeft);
    return isLine;
}

} // namespace Platform
