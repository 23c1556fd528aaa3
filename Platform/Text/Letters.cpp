#include "Platform/Text/Letters.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RichTextPrivate.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/TextFormats.h"

#include <QPainter>
#include <QPen>
#include <QTextLayout>

#include <algorithm>
#include <cmath>

namespace Platform {

void Letters::Draw(QPainter& painter, QPointF topLeft, Tint tint) const
{
    painter.translate(topLeft);
    painter.scale(pixel, pixel);
    for (const auto& [glyphs, origin, ink] : runs) {
        painter.setPen((tint ? tint(ink) : ink).ToQColor());
        painter.drawGlyphRun(origin, glyphs);
    }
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
        QTextOption option = LayoutOption();
        option.setTextDirection(Qt::LeftToRight);
        option.setAlignment(ToQt(mText.alignment));
        mLayout.setTextOption(option);
        mLayout.setCacheEnabled(true); // the glyphs are requested later
        mLayout.beginLayout();
        mLine = mLayout.createLine();
        mLine.setLeadingIncluded(true);
        mWidth = std::clamp(width, 0.0, kUnlimited);
        mLine.setLineWidth(mWidth * mDevice.resolution / 72);
        mLine.setPosition({});
        mLayout.endLayout();
        return mLine.textLength() == mText.plainText.size();
    }

    Letters GetLetters() const
    {
        Letters letters;
        for (const QGlyphRun& glyphs : mLine.glyphRuns())
            letters.runs.push_back({glyphs, {}, Ink()});
        letters.pixel = Points(1);
        letters.largestSize = std::max(mFont.Size(), 1.0);
        const QRectF used = mLine.naturalTextRect();
        letters.used = {Points(used.x()), Points(used.y()), Points(used.width()), Points(used.height())};
        letters.width = mWidth;
        constexpr double kParts = 64; // QTextDocument counts whole 1/64 pixels
        const double height = std::ceil(mLine.ascent() + mLine.descent() + mLine.leading()) *
                              LineHeightPercent(mFont.LineHeight(), mFont.MissingLeading()) / 100;
        letters.height = Points(std::floor(height * kParts) / kParts);
        letters.naturalWidth = mWidth - (Points(mLine.width()) - Points(used.width()));
        return letters;
    }

    void Draw(GraphicsContext& context, QPointF topLeft) const
    {
        context.Draw(GetLetters().Bounds().translated(topLeft), [&](QPainter& painter) {
            painter.translate(topLeft);
            painter.scale(Points(1), Points(1));
            painter.setPen(QPen(Ink().ToQColor(), 0)); // the same pen as a document uses
            mLayout.draw(&painter, {});
        });
    }

private:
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

    const RtfSummary& mText;
    const Font mFont;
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
