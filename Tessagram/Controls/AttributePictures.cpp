/*
 * Paints attribute values into small images, mostly by building a temporary TGObject and passing
 * it to DrawItem. CreateImageForPopupButton leads to CreateImageForPopupButtonInset, which writes
 * line weights as text and sends other types through CreateSampleImage to DrawAttributeInRect.
 * CreateSampleImage sets up the painter, context and TGStrokeworks, and its callback draws in the
 * coordinates of the given rectangle. Text and drawn images both start in ClearImage, so they
 * share size and pixel density; an empty rectangle gives a null image, which is returned without
 * painting.
 */
#include "Tessagram/Controls/AttributePictures.h"

#include "BMUtilities/NumberStrings.h"
#include "Kitextras/Strings.h"
#include "Platform/Appearance.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagram/Controls/StPassingValues.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Object/ObjectExtents.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/StringTable.h"

#include <QGuiApplication>
#include <QPainter>
#include <QPalette>
#include <QScopedValueRollback>

#include <numbers>

namespace {

using Color = TGSharedResource<TGColor>;

constexpr double kFrameWidth = 0.5;
constexpr double kArrowLineWidth = 1;
constexpr double kDashLineWidth = 2;
// Other numbers for kLineWeightAttr and kHatchAttr.
constexpr int kOtherLineWeightAttr = 9;
constexpr int kOtherHatchAttr = 10;

QImage ClearImage(const TGRect& rect)
{
    // A 20 × 10 rectangle at ratio 2 becomes 40 × 20 pixels. Setting the ratio on the image lets
    // painters keep working in the rectangle's units.
    const double ratio = qGuiApp->devicePixelRatio();
    QImage image((QSizeF(rect.Width(), rect.Height()) * ratio).toSize(), QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(ratio);
    image.fill(Qt::transparent);
    return image;
}

QImage TextImage(const TGRect& rect, const QString& text, const QColor& background = Qt::transparent)
{
    QImage image = ClearImage(rect);
    if (image.isNull())
        return image;
    image.fill(background);
    QPainter painter(&image);
    painter.setPen(QGuiApplication::palette().color(QPalette::Text));
    painter.drawText(QRectF(0, 0, rect.Width(), rect.Height()), Qt::AlignCenter, text);
    return image;
}

QString LineWeightText(double size)
{
    if (TGSharedResource<TGPenRecord> pen; PenSizeExists(size, GPenTable(), pen))
        return pen->PenString();
    return AttributeText(u"%1 pt"_qs).arg(StringByRemovingTrailingZerosAndDecimal(NumToString_(size, 4)));
}

// A null color counts as black, so a line sample gets a color even if the attributes have none.
Color InCurrentMode(const Color& color)
{
    return Color(TGColor((color ? color : kBlackColor())->CurrentModeColor()));
}

// Pen colors and patterns are painted as fills as well. If either value is null, the sign for "no
// value" appears, so a pattern without a color is not shown.
void DrawSwatch(TGStrokeworks* env, const TGRect& rect, const Color& color,
                const TGSharedResource<TGPattern>& pattern = kBlackPat())
{
    if (!color || !pattern)
        return DrawNoneImage(env, rect);
    TGObject swatch = SampleRectangle(rect);
    swatch.SetFillColor(color);
    swatch.SetFillPattern(pattern);
    DrawItem(env, &swatch);
}

// Has no fill, so what lies beneath stays visible; DrawHatchSample relies on this for its white
// ground.
TGObject Frame(const TGRect& rect)
{
    TGObject frame = SampleRectangle(rect);
    frame.SetPenPattern(kBlackPat());
    frame.SetPenColor(InCurrentMode(kBlackColor()));
    frame.SetLineWidth(kFrameWidth);
    return frame;
}

void DrawHatchSample(TGStrokeworks* env, const TGRect& rect, const TGSharedResource<TGHatchRecord>& hatch)
{
    if (!hatch)
        return DrawNoneImage(env, rect);
    DrawSwatch(env, rect, kWhiteColor()); // white like paper, as for patterns
    TGObject sample = Frame(rect);
    sample.SetHatch(hatch);
    DrawItem(env, &sample);
}

// The fixed width replaces the pen size of the attributes, so a heavy pen cannot hide the arrows
// or dashes.
TGObject PlainLine(const TGAttributeRec& attributes, double width)
{
    TGObject line(TGObjectType::line);
    line.SetPenColor(InCurrentMode(attributes.PenColor()));
    line.SetLineWidth(width);
    return line;
}

TGObject LineWithArrows(const TGAttributeRec& attributes)
{
    TGObject line = PlainLine(attributes, kArrowLineWidth);
    line.SetPenAlpha(attributes.PenAlpha());
    line.SetArrowAtStart(attributes.ArrowAtStart());
    line.SetArrowAtEnd(attributes.ArrowAtEnd());
    if (attributes.ArrowAtStart())
        line.SetArrow1(attributes.Arrow1());
    if (attributes.ArrowAtEnd())
        line.SetArrow2(attributes.Arrow2());
    return line;
}

// Takes an int, because kOtherHatchAttr is not a value of TGAttributeType.
void DrawAttributeInRect(TGStrokeworks* env, TGRect rect, double insetH, int type,
                         const TGAttributeRec& attributes)
{
    switch (type) {
    case kPenColorAttr:
        return DrawSwatch(env, rect, attributes.PenColor());
    case kPenPatternAttr:
        return DrawSwatch(env, rect, attributes.PenColor(), attributes.PenPattern());
    case kFillColorAttr:
        return DrawSwatch(env, rect, attributes.FillColor());
    case kFillPatternAttr:
        return DrawSwatch(env, rect, attributes.FillColor(), attributes.FillPattern());
    case kArrowsAttr:
        // `rect` is a copy, so the caller's rectangle stays as it is. With left 0, right 60 and an
        // inset of 12, the line ends at 48.
        rect.right -= insetH;
        return DrawSampleLine(env, rect, LineWithArrows(attributes));
    case kDashAttr: {
        TGObject line = PlainLine(attributes, kDashLineWidth);
        line.SetDash(attributes.Dash());
        return DrawSampleLine(env, rect, line);
    }
    case kHatchAttr:
    case kOtherHatchAttr:
        return DrawHatchSample(env, rect, attributes.Hatch());
    case kHatchColorAttr: {
        // A hatch without its own color is shown like a missing hatch: the null color leads to the
        // sign for "no value".
        const auto& hatch = attributes.Hatch();
        return DrawSwatch(env, rect, hatch && hatch->HatchHasColor() ? hatch->HatchColor() : Color());
    }
    case kShadowAttr: {
        if (attributes.Shadow())
            return DrawSwatch(env, rect, attributes.Shadow()->Color());
        // A missing shadow is shown as an empty frame, unlike other missing values.
        const TGObject frame = Frame(rect);
        return DrawItem(env, &frame);
    }
    default:
        TGLogError("No picture for the attribute type %d", type);
    }
}

} // namespace

QImage CreateSampleImage(const TGRect& rect, const std::function<void(TGStrokeworks*)>& draw)
{
    QImage image = ClearImage(rect);
    if (!image.isNull()) {
        const StPassingValues passing;
        // Puts the previous setting back at the end of the block, so the override does not leak
        // into the drawing of documents.
        const QScopedValueRollback showHatches(TGObject::kOverrideHiddenHatchSetting, true);
        QPainter painter(&image);
        // Moves the rectangle's top left corner to the image's origin: with left 100 and top 20,
        // the point (100, 20) lands at (0, 0). Callbacks can therefore use `rect` unchanged.
        painter.translate(-rect.left, -rect.top);
        Platform::GraphicsContext context(&painter);
        // The temporary that owns the TGStrokeworks goes away with this statement, so `draw` must
        // not keep the pointer.
        draw(TGStrokeworks::Create(&context, 1, true, 0.01).get());
    }
    return image;
}

TGObject SampleRectangle(const TGRect& rect)
{
    TGObject rectangle(TGObjectType::rect);
    rectangle.SetDataRect(rect);
    rectangle.SetPenPattern(nullptr);
    rectangle.SetFillPattern(nullptr);
    return rectangle;
}

void DrawSampleLine(TGStrokeworks* env, const TGRect& rect, TGObject line)
{
    const double middle = (rect.top + rect.bottom) / 2;
    line.SetLine({{rect.left, middle}, {rect.right, middle}});
    // Measures the line at full width first; what sticks out at each end is then taken off that
    // end. In a rectangle from 0 to 40 with extents from -6 to 52, the left end moves in by 6 and
    // the right one by 10 instead of 12, so the line runs from 6 to 30.
    const TGRect extents = CalcLineExtents(nullptr, &line);
    // Shortens the line for large arrows, but leaves half of it.
    const auto pulledIn = [&](double overshoot) { return std::min(overshoot, rect.Width() / 4); };
    line.SetLine({{rect.left + pulledIn(rect.left - extents.left), middle},
                  {rect.right - pulledIn(extents.right - rect.right), middle}});
    DrawItem(env, &line);
}

void DrawNoneImage(TGStrokeworks* env, const TGRect& rect)
{
    constexpr double kStroke = 1.5;
    // Leaves room for the ring's stroke. A 20 × 20 rectangle gives a radius of 8.5, and `slant` is
    // then about 6 in each direction, so the bar ends on the ring at 45 degrees.
    const double radius = std::min(rect.Width(), rect.Height()) / 2 - kStroke;
    const TGPoint middle((rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2);
    const TGPoint corner(radius, radius);
    const TGPoint slant(radius / std::numbers::sqrt2, radius / std::numbers::sqrt2);

    TGObject ring(TGObjectType::oval);
    ring.SetDataRect(TGRect(middle - corner, middle + corner));
    ring.SetFillPattern(nullptr);
    TGObject bar(TGObjectType::line);
    bar.SetLine({middle - slant, middle + slant});
    const Color red(TGColor(Platform::Color(ReadableColor(kRedColor()->Color()))));
    for (TGObject* const stroke : {&ring, &bar}) {
        stroke->SetPenColor(red);
        stroke->SetLineWidth(kStroke);
        DrawItem(env, stroke);
    }
}

QImage CreateImageForPopupButton(const TGRect& rect, TGAttributeType type, const TGAttributeRec& attributes)
{
    return CreateImageForPopupButtonInset(rect, {0, 0}, type, attributes);
}

QImage CreateImageForPopupButtonInset(const TGRect& rect, const TGPoint& inset, TGAttributeType type,
                                      const TGAttributeRec& attributes)
{
    // Handled before any drawing is set up, which is why DrawAttributeInRect has no case for line
    // weights.
    if (type == kLineWeightAttr || type == kOtherLineWeightAttr)
        return TextImage(rect, LineWeightText(attributes.PenSize()));
    return CreateSampleImage(
        rect, [&](TGStrokeworks* env) { DrawAttributeInRect(env, rect, inset.h, type, attributes); });
}

QImage CreateNAImage(const TGRect& rect)
{
    // Opaque in the palette's base color, unlike the None and Multiple images, which stay
    // transparent around the text.
    return TextImage(rect, AttributeText(u"N/A"_qs), QGuiApplication::palette().color(QPalette::Base));
}

QImage CreateNoneImage(const TGRect& rect)
{
    return TextImage(rect, AttributeText(u"None"_qs));
}

QImage CreateMultipleSelectionImage(const TGRect& rect)
{
    return TextImage(rect, AttributeText(u"Multiple"_qs));
}
