/*
 * Builds the outline of a line's end mark from one barb point and a few switch bits, and saves and
 * restores those values. The second barb mirrors the first across the line, so a single point
 * fixes the whole shape. The path and the fill anchor both come from MakeOutline(), which keeps
 * them in step with each other.
 */
#include "Tessagramdb/Attributes/TGLineEndType.h"

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGBezier.h"

#include <cmath>

namespace {

constexpr qint64 kFirstVersionWithFlag = 14;

constexpr const char* kTypeKey = "endType";
constexpr const char* kTraitsKey = "extraInfo";
constexpr const char* kLocationKey = "location";

/// Mirrors the point at the line.
TGPoint Mirrored(const TGPoint& point)
{
    // The line lies on the h axis, so only v changes sign: (8, 3) becomes (8, -3).
    return {point.h, -point.v};
}

void Append(QPainterPath& path, const TGBezier& curve)
{
    // The start is dropped because cubicTo() continues from the current position, so the path must
    // already be at the curve's start.
    TGPoint start, control1, control2, end;
    curve.Get(start, control1, control2, end);
    path.cubicTo(control1, control2, end);
}

} // namespace

TGLineEndType::TGLineEndType(const TGPoint& location, TGArrowType type, short traits)
    : mEndType(type), mTraits(traits), mLocation(location)
{
}

TGLineEndType::TGLineEndType(const QVariant& dictionary)
{
    const QVariantMap entries = dictionary.toMap();
    // A code outside the enum is kept as it is; Length() then returns 0 and MakeOutline() an empty
    // path.
    mEndType = TGArrowType(entries.value(kTypeKey).toInt());
    mTraits = short(entries.value(kTraitsKey).toInt());
    mLocation = TGPoint(entries.value(kLocationKey).toMap());
}

double TGLineEndType::Length() const
{
    switch (mEndType) {
    case TGArrowType::arrow:
        return std::abs(mLocation.h);
    case TGArrowType::ball:
        // The location's distance from the origin is the ball's radius, so (3, 4) gives 5, the
        // same radius that MakeOutline() draws.
        return mLocation.Length();
    case TGArrowType::slash:
        break;
    }
    return 0;
}

TGLineEndType::Outline TGLineEndType::MakeOutline() const
{
    Outline outline;
    switch (mEndType) {
    case TGArrowType::arrow:
        return IsCurved() ? MakeCurvedArrowPath() : MakeArrowPath();
    case TGArrowType::ball:
        outline.path.addEllipse(QPointF(), mLocation.Length(), mLocation.Length());
        break;
    case TGArrowType::slash:
        // The two ends lie opposite each other through the origin: location (3, 4) gives a stroke
        // from (-3, 4) to (3, -4). It crosses the line's end, so its length along the line counts
        // as 0.
        outline.path.moveTo(-mLocation.h, mLocation.v);
        outline.path.lineTo(mLocation.h, -mLocation.v);
        break;
    }
    return outline;
}

TGLineEndType::Outline TGLineEndType::MakeArrowPath() const
{
    const TGPoint barb1 = mLocation, tip, barb2 = Mirrored(mLocation);
    Outline outline;
    outline.path.moveTo(barb1);
    outline.path.lineTo(tip);
    outline.path.lineTo(barb2);
    if (IsFilled()) {
        outline.path.closeSubpath();
        // The v parts of the barbs cancel out, so barbs at (8, 3) and (8, -3) put the anchor at
        // (8, 0), on the line. An open arrow leaves the anchor at its default.
        outline.fillAnchor = (barb1 + barb2) / 2;
    }
    return outline;
}

TGLineEndType::Outline TGLineEndType::MakeCurvedArrowPath() const
{
    const TGPoint barb1 = mLocation, tip, barb2 = Mirrored(mLocation);
    // The v factors are smaller than the h factors, so the sides bend in toward the line. For a
    // barb at (12, 6) the control points are about (10, 4) and (6, 2).
    const TGPoint atBarb = mLocation * TGPoint(0.833, 0.666), atTip = mLocation * TGPoint(0.5, 0.333);
    Outline outline;
    outline.path.moveTo(barb1);
    Append(outline.path, {barb1, atBarb, atTip, tip});
    // Runs outward from the tip, so the control points are mirrored and also swapped.
    Append(outline.path, {tip, Mirrored(atTip), Mirrored(atBarb), barb2});
    if (IsFilled()) {
        const TGPoint atBack = mLocation * TGPoint(0.9, 0.48);
        // Starts at barb2, where the path stands now. Its control points lie nearer the tip, so
        // the back is hollow: with barbs at h = 8 its middle, the anchor, is at 7.4.
        const TGBezier back(barb2, Mirrored(atBack), atBack, barb1);
        Append(outline.path, back);
        outline.path.closeSubpath();
        outline.fillAnchor = back.MidPt();
    }
    return outline;
}

bool TGLineEndType::operator==(const TGLineEndType& other) const
{
    return mEndType == other.mEndType && mTraits == other.mTraits &&
           EqualTPt(mLocation, other.mLocation, 0.001);
}

quint64 TGLineEndType::SelfHashID() const
{
    quint64 hash = crc64(0, &mEndType, sizeof mEndType);
    hash = crc64(hash, &mTraits, sizeof mTraits);
    return crc64(hash, &mLocation, sizeof mLocation);
}

TGLineEndType::operator QVariantMap() const
{
    return {
        {kTypeKey, qlonglong(mEndType)},
        {kTraitsKey, qlonglong(mTraits)},
        {kLocationKey, mLocation.Dictionary()},
    };
}

void TGLineEndType::Put(TGStreamBase& stream) const
{
    // Get() reads this number and ignores it, but it must stay so that the following fields keep
    // their places.
    stream.PutSInt32(1);
    stream.PutSInt16(qint16(mEndType));
    stream.PutSInt16(mTraits);
    // In the stream v comes before h, the reverse of the order in which points are built here.
    stream.PutDouble(mLocation.v);
    stream.PutDouble(mLocation.h);
    if (stream.streamVersion >= kFirstVersionWithFlag)
        stream.PutBool(true);
}

void TGLineEndType::Get(TGStreamBase& stream)
{
    stream.GetSInt32();
    mEndType = TGArrowType(stream.GetSInt16());
    mTraits = stream.GetSInt16();
    mLocation.v = stream.GetDouble();
    mLocation.h = stream.GetDouble();
    // The value is not needed, but it has to be consumed so that the next item is read from the
    // right place.
    if (stream.streamVersion >= kFirstVersionWithFlag)
        stream.GetBool();
    SetChanged();
}
