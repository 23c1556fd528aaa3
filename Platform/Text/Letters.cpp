#include "Platform/Text/Letters.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RichTextPrivate.h"
#include "Platform/Text/RtfContent.h"
#include "Platform/Text/TextFormats.h"

#include <QPainter>
#include <QPen>
#include <QTextLayout>

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace Platform {

void Letters::Draw(QPainter& painter, QPointF topLeft, Tint tint) const
{
    painter.save();
    painter.translate(topLeft);
    painter.scale(pixel, pixel);
    for (const auto& [glyphs, origin, ink] : runs) {
        painter.setPen((tint ? tint(ink) : ink).ToQColor());
        painter.drawGlyphRun(origin, glyphs);
    }
    painter.restore();
}

void Letters::Draw(GraphicsContext& context, QPointF topLeft, Tint tint) const
{
    context.Draw(Bounds().translated(topLeft), [&](QPainter& painter) { Draw(painter, topLeft, tint); });
}

bool IsPlain(const QTextCharFormat& format)
{
    const QFont font = format.font();
    return !font.underline() && !font.strikeOut() && format.background().style() == Qt::NoBrush &&
           !format.hasProperty(QTextFormat::TextOutline) && format.objectType() == QTextFormat::NoObject &&
           format.baselineOffset() == 0 && !format.hasProperty(TextProperty(TextAttribute::kShadow));
}

namespace {

/// Most texts of a drawing are one line with one look. A document would lay them out in the same way, but it
/// takes three times as long to make one.
class OneLine
{
public:
    /// Null for any other text.
    static std::unique_ptr<OneLine> Read(const QByteArray& rtf, double width)
    {
        constexpr double kLargest = 100; // larger letters are laid out in fewer pixels
        std::optional<RtfParagraph::Run> run = OnlyRun(rtf);
        if (!run || !MayBeOneLine(run->text) || FontOf(run->format).Size() > kLargest)
            return {};
        const int resolution = WholeResolution(kHighestResolution);
        DressCharacters(run->format, resolution);
        if (!IsPlain(run->format))
            return {};
        auto line = std::make_unique<OneLine>(*run, std::clamp(width, 0.0, kUnlimited), resolution);
        return line->mLine.textLength() == run->text.size() ? std::move(line) : nullptr;
    }

    OneLine(const RtfParagraph::Run& run, double width, int resolution)
        : mDevice(resolution), mLayout(run.text, run.format.font(), &mDevice)
    {
        QTextOption option = LayoutOption();
        option.setTextDirection(Qt::LeftToRight);
        mLayout.setTextOption(option);
        mLayout.setCacheEnabled(true); // the letters are asked for once more
        mLayout.beginLayout();
        mLine = mLayout.createLine();
        mLine.setLeadingIncluded(true);
        mLine.setLineWidth(width * resolution / 72);
        mLine.setPosition({});
        mLayout.endLayout();

        const auto points = [&](double pixels) { return pixels * 72 / resolution; };
        const QRectF used = mLine.naturalTextRect();
        mLetters.pixel = points(1);
        mLetters.largestSize = std::max(FontOf(run.format).Size(), 1.0);
        mLetters.used = {points(used.x()), points(used.y()), points(used.width()), points(used.height())};
        mLetters.height = points(std::ceil(mLine.ascent() + mLine.descent() + mLine.leading()));
        mLetters.naturalWidth = width - (points(mLine.width()) - points(used.width()));
        mInk = InkOf(run.format);
    }

    std::shared_ptr<const Letters> GetLetters() const
    {
        auto letters = std::make_shared<Letters>(mLetters);
        for (const QGlyphRun& glyphs : mLine.glyphRuns())
            letters->runs.push_back({glyphs, {}, mInk});
        return letters;
    }

    void Draw(GraphicsContext& context, QPointF topLeft) const
    {
        context.Draw(mLetters.Bounds().translated(topLeft), [&](QPainter& painter) {
            painter.translate(topLeft);
            painter.scale(mLetters.pixel, mLetters.pixel);
            painter.setPen(QPen(mInk.ToQColor(), 0));
            mLayout.draw(&painter, {});
        });
    }

private:
    static bool MayBeOneLine(const QString& text)
    {
        constexpr qsizetype kLongest = 1000; // and so are longer texts
        return !text.isEmpty() && text.size() <= kLongest && !text.isRightToLeft() &&
               std::ranges::none_of(text, [](QChar letter) {
                   return letter == u'\t' || letter == QChar::LineSeparator ||
                          letter == QChar::ParagraphSeparator || letter == QChar::ObjectReplacementCharacter;
               });
    }

    ReferenceDevice mDevice;
    QTextLayout mLayout;
    QTextLine mLine;
    Letters mLetters; ///< without the runs
    Color mInk;
};

} // namespace

std::shared_ptr<const Letters> LettersOfLine(const QByteArray& rtf, double width)
{
    const std::unique_ptr<OneLine> line = OneLine::Read(rtf, width);
    return line ? line->GetLetters() : nullptr;
}

bool DrawLine(GraphicsContext& context, const QByteArray& rtf, double width, QPointF topLeft)
{
    const std::unique_ptr<OneLine> line = OneLine::Read(rtf, width);
    if (line)
        line->Draw(context, topLeft);
    return bool(line);
}

} // namespace Platform
