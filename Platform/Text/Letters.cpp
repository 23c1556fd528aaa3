#include "Platform/Text/Letters.h"

#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/RichTextPrivate.h"
#include "Platform/Text/TextFormats.h"

#include <QPainter>
#include <QTextLayout>

#include <algorithm>
#include <cmath>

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
    // They may hang over their line, by less than their size.
    const QRectF bounds =
        used.adjusted(-largestSize, -largestSize, largestSize, largestSize).translated(topLeft);
    context.Draw(bounds, [&](QPainter& painter) { Draw(painter, topLeft, tint); });
}

bool IsPlain(const QTextCharFormat& format)
{
    const QFont font = format.font();
    return !font.underline() && !font.strikeOut() && format.background().style() == Qt::NoBrush &&
           !format.hasProperty(QTextFormat::TextOutline) && format.objectType() == QTextFormat::NoObject &&
           format.baselineOffset() == 0 && !format.hasProperty(TextProperty(TextAttribute::kShadow));
}

std::shared_ptr<const Letters> LettersOfLine(const QString& text, QTextCharFormat format, double width)
{
    constexpr qsizetype kLongest = 1000;
    constexpr double kLargest = 100; // larger letters and longer texts are laid out in fewer pixels
    const double size = FontOf(format).Size();
    const bool isOneLine = std::ranges::none_of(text, [](QChar letter) {
        return letter == u'\t' || letter == QChar::LineSeparator || letter == QChar::ParagraphSeparator ||
               letter == QChar::ObjectReplacementCharacter;
    });
    if (!isOneLine || text.isEmpty() || text.size() > kLongest || text.isRightToLeft() || size > kLargest)
        return {};

    width = std::clamp(width, 0.0, kUnlimited);
    ReferenceDevice device;
    device.resolution = WholeResolution(kHighestResolution);
    DressCharacters(format, device.resolution);
    if (!IsPlain(format))
        return {};
    QTextLayout layout(text, format.font(), &device);
    QTextOption option = LayoutOption();
    option.setTextDirection(Qt::LeftToRight);
    layout.setTextOption(option);
    layout.setCacheEnabled(true); // the letters are asked for once more
    layout.beginLayout();
    QTextLine line = layout.createLine();
    line.setLeadingIncluded(true);
    line.setLineWidth(width * device.resolution / 72);
    line.setPosition({});
    layout.endLayout();
    if (line.textLength() < text.size())
        return {};

    const auto points = [&](double pixels) { return pixels * 72 / device.resolution; };
    auto letters = std::make_shared<Letters>();
    letters->pixel = points(1);
    letters->largestSize = std::max(size, 1.0);
    const QRectF used = line.naturalTextRect();
    letters->used = {points(used.x()), points(used.y()), points(used.width()), points(used.height())};
    letters->height = points(std::ceil(line.ascent() + line.descent() + line.leading()));
    letters->naturalWidth = width - (points(line.width()) - points(used.width()));
    for (const QGlyphRun& glyphs : line.glyphRuns())
        letters->runs.push_back({glyphs, {}, InkOf(format)});
    return letters;
}

} // namespace Platform
