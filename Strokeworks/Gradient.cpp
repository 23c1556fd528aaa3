/*
 * Converts gradient colors to and from dictionaries, hashes gradients, and paints them. Painting a
 * path clips the context to it and then hands over to the free function, which builds the
 * platform's gradient from the data.
 */
#include "Strokeworks/Gradient.h"

#include "Kitextras/Colors.h"
#include "Platform/Graphics/Gradient.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Strokeworks/ScopeGuards.h"

TGGradientColor::TGGradientColor(const RGBColor& color, double position)
    : TGGradientColor(ColorWithRGBColor(color), position)
{
}

// A missing position reads as 0, the start of the gradient.
TGGradientColor::TGGradientColor(const QVariantMap& dictionary)
    : TGGradientColor(ColorWithRGBADictionary(dictionary),
                      dictionary.value(GradientColorPercentKey).toDouble())
{
}

QVariantMap TGGradientColor::Dictionary() const
{
    QVariantMap dictionary = RGBADictionary(Color());
    dictionary[GradientColorPercentKey] = mPosition;
    return dictionary;
}

RGBColor TGGradientColor::ColorRGB() const
{
    return ToRGBColor(Color());
}

// Chains a checksum over the fields one by one, so padding bytes never count. The order of the
// fields and stops matters, and changing it here changes the hashes.
quint64 TGGradientData::Hash() const
{
    quint64 hash = 0;
    const auto add = [&hash](const auto& value) { hash = crc64(hash, &value, sizeof value); };
    add(qint32(mType));
    add(mAngle);
    for (const TGPoint& point : {mStart, mEnd}) {
        add(point.v);
        add(point.h);
    }
    add(mStartRadius);
    add(mEndRadius);
    add(mExtendStart);
    add(mExtendEnd);
    for (const TGGradientColor& stop : mColors)
        for (double value : {stop.Red(), stop.Green(), stop.Blue(), stop.Alpha(), stop.Percent()})
            add(value);
    return hash;
}

void DrawGradient(Platform::GraphicsContext& context, const TGGradientData& data)
{
    if (data.Type() != kLinearGradient && data.Type() != kRadialGradient) {
        TGLog("Gradient type is unknown.  type: %d", int(data.Type()));
        return;
    }
    if (data.Colors().empty())
        return;

    using Kind = Platform::Gradient::Kind;
    Platform::Gradient gradient;
    gradient.kind = data.Type() == kRadialGradient ? Kind::Radial : Kind::Linear;
    gradient.start = data.Start();
    gradient.end = data.End();
    gradient.startRadius = data.StartRadius();
    gradient.endRadius = data.EndRadius();
    gradient.extendStart = data.ExtendStart();
    gradient.extendEnd = data.ExtendEnd();
    // The stops are copied, so sorting them leaves the caller's data alone. Two stops at 0.5 keep
    // their order, which decides the color on each side of a hard edge.
    for (const TGGradientColor& stop : data.Colors())
        gradient.stops.push_back({stop.Percent(), stop.Color()});
    // In an editor, stops can be dragged past each other.
    std::ranges::stable_sort(gradient.stops, {}, &Platform::Gradient::Stop::position);
    context.DrawGradient(gradient);
}

void TGStrokeworks::DrawGradient(const QPainterPath& path, const TGGradientData& gradient)
{
    if (!mContext)
        return;
    // Held until the function returns, so that the clip does not affect later drawing.
    const StContextState saved(mContext);
    const StGeometryCTM geometry(this);
    mContext->BeginPath();
    AddPath(path);
    // The gradient has no outline of its own, so the clip gives it its shape. With the odd-even
    // rule, a shape nested inside another becomes a hole.
    mContext->ClipToPath(Qt::OddEvenFill);
    ::DrawGradient(*mContext, gradient);
}
