/*
 * Stores a gradient as an optional name plus a TGGradientData with its type, geometry and list of
 * colors, and converts it to and from dictionaries and streams. Both readers pass the type through
 * TypeWithCode() and empty the color list before filling it. The stream has two layouts, chosen by
 * version, so Put() and Get() must change together, field by field.
 */
#include "Tessagramdb/Attributes/TGGradient.h"

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/Crc64.h"

namespace {

// Streams below this version have neither the name nor the alpha of each color, so saving to one
// loses both.
constexpr qint64 kFirstVersionWithNameAndAlpha = 79;

constexpr const char* kNameKey = "name";
constexpr const char* kTypeKey = "type";
constexpr const char* kAngleKey = "angle";
constexpr const char* kStartKey = "start";
constexpr const char* kEndKey = "end";
constexpr const char* kStartRadiusKey = "startRadius";
constexpr const char* kEndRadiusKey = "endRadius";
constexpr const char* kExtendStartKey = "extendStart";
constexpr const char* kExtendEndKey = "extendEnd";
constexpr const char* kColorsKey = "colorList";

/// A damaged file may contain any number, which becomes a linear gradient.
KGradientType TypeWithCode(int code)
{
    return code == kRadialGradient ? kRadialGradient : kLinearGradient;
}

} // namespace

TGGradient::TGGradient(const QVariant& dictionary)
{
    const QVariantMap entries = dictionary.toMap();
    mName = entries.value(kNameKey).toString();
    mData.SetType(TypeWithCode(entries.value(kTypeKey).toInt()));
    mData.SetAngle(entries.value(kAngleKey).toDouble());
    mData.SetStart(TGPoint(entries.value(kStartKey).toMap()));
    mData.SetEnd(TGPoint(entries.value(kEndKey).toMap()));
    mData.SetStartRadius(entries.value(kStartRadiusKey).toDouble());
    mData.SetEndRadius(entries.value(kEndRadiusKey).toDouble());
    mData.SetExtendStart(entries.value(kExtendStartKey).toBool());
    mData.SetExtendEnd(entries.value(kExtendEndKey).toBool());
    // Removes whatever colors the data already holds, so that only those of the dictionary remain,
    // in their order.
    mData.Colors().clear();
    for (const QVariant& color : entries.value(kColorsKey).toList())
        mData.Colors().emplace_back(color.toMap());
}

TGGradient::operator QVariantMap() const
{
    QVariantList colors;
    for (const TGGradientColor& color : mData.Colors())
        colors.append(color.Dictionary());
    QVariantMap dictionary{
        {kTypeKey, int(mData.Type())},
        {kAngleKey, mData.Angle()},
        {kStartKey, mData.Start().Dictionary()},
        {kEndKey, mData.End().Dictionary()},
        {kStartRadiusKey, mData.StartRadius()},
        {kEndRadiusKey, mData.EndRadius()},
        {kExtendStartKey, mData.ExtendStart()},
        {kExtendEndKey, mData.ExtendEnd()},
        {kColorsKey, colors},
    };
    // A null name is left out, while an empty but non-null one is stored. Reading an entry without
    // the key gives a null name again, so the difference survives.
    if (!mName.isNull())
        dictionary.insert(kNameKey, mName);
    return dictionary;
}

void TGGradient::SetName(const QString& name)
{
    mName = name;
    SetChanged();
}

void TGGradient::SetGradientData(const TGGradientData& data)
{
    mData = data;
    SetChanged();
}

quint64 TGGradient::SelfHashID() const
{
    // The hash of the data is the starting value for that of the name, so gradients with the same
    // colors but different names are meant to stay separate. The size is in bytes, two for each
    // QChar.
    return crc64(mData.Hash(), mName.constData(), mName.size() * sizeof(QChar));
}

void TGGradient::Put(TGStreamBase& stream) const
{
    // Decided once, because it governs both the name at the front and the alpha inside each color.
    const bool hasNameAndAlpha = stream.streamVersion >= kFirstVersionWithNameAndAlpha;
    if (hasNameAndAlpha)
        stream.PutQString(mName);
    stream.PutSInt8(qint8(mData.Type()));
    stream.PutDouble(mData.Angle());
    stream.PutTGPoint(mData.Start());
    stream.PutTGPoint(mData.End());
    stream.PutDouble(mData.StartRadius());
    stream.PutDouble(mData.EndRadius());
    stream.PutBool(mData.ExtendStart());
    stream.PutBool(mData.ExtendEnd());
    // The count comes before the colors, since Get() needs it to know how many to read.
    stream.PutUInt16(quint16(mData.Colors().size()));
    for (const TGGradientColor& color : mData.Colors()) {
        stream.PutDouble(color.Red());
        stream.PutDouble(color.Green());
        stream.PutDouble(color.Blue());
        // Alpha sits between blue and percent, so a color takes five doubles in the newer layout
        // and four in the older one.
        if (hasNameAndAlpha)
            stream.PutDouble(color.Alpha());
        stream.PutDouble(color.Percent());
    }
}

void TGGradient::Get(TGStreamBase& stream)
{
    const bool hasNameAndAlpha = stream.streamVersion >= kFirstVersionWithNameAndAlpha;
    if (hasNameAndAlpha)
        mName = stream.GetQString();
    mData.SetType(TypeWithCode(stream.GetSInt8()));
    mData.SetAngle(stream.GetDouble());
    mData.SetStart(stream.GetTGPoint());
    mData.SetEnd(stream.GetTGPoint());
    mData.SetStartRadius(stream.GetDouble());
    mData.SetEndRadius(stream.GetDouble());
    mData.SetExtendStart(stream.GetBool());
    mData.SetExtendEnd(stream.GetBool());
    mData.Colors().clear();
    const int count = stream.GetUInt16();
    // Four doubles, or 32 bytes, is the size of a color in the older layout and a lower limit for
    // the newer one, which uses 40. If the check fails, no colors are read and the list stays
    // empty.
    if (stream.CheckCount(count, 4 * sizeof(double))) {
        for (int i = 0; i < count; ++i) {
            // Each component is read in its own statement because C++ does not fix the order in
            // which function arguments are evaluated. Only the percent is read inside the call,
            // where no other read can get ahead of it.
            const double red = stream.GetDouble();
            const double green = stream.GetDouble();
            const double blue = stream.GetDouble();
            // Colors from older versions become opaque, and nothing is read for alpha, so the next
            // double is still the percent.
            const double alpha = hasNameAndAlpha ? stream.GetDouble() : 1;
            mData.Colors().emplace_back(red, green, blue, alpha, stream.GetDouble());
        }
    }
    SetChanged();
}
