/*
 * Holds the settings of an area and perimeter label and carries them through streams, dictionaries
 * and the hash. The text size is kept apart from the font. A stream holds only a font number,
 * which Get() turns into a font for older versions, while a dictionary holds the font's name.
 */
#include "Tessagramdb/Attributes/TGLiveArea.h"

#include "QuorCommon/Crc64.h"
#include "Shimlayer/QDFonts.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"

namespace {

constexpr qint64 kFirstVersionWithColor = 70;
// Put() writes this number whatever the font is, just to fill the field's place.
constexpr quint32 kLegacyFontNumber = 20;
constexpr double kLegacyFontSize = 12;

} // namespace

TGLiveArea::TGLiveArea(EAreaUnits units, EAccuracy accuracy) : mAreaUnits(units), mAreaAccuracy(accuracy) {}

bool TGLiveArea::operator==(const TGLiveArea& other) const
{
    // The text offset does not count either, whereas SelfHashID() takes in both it and the color.
    return mAreaUnits == other.mAreaUnits && mAreaAccuracy == other.mAreaAccuracy &&
           mTextFont == other.mTextFont && mTextSize == other.mTextSize && mShowArea == other.mShowArea &&
           mShowPerimeter == other.mShowPerimeter;
}

quint64 TGLiveArea::SelfHashID() const
{
    const QString& font = mTextFont.Name();
    // The length is in bytes: a QChar has two, so the nine letters of "Helvetica" give 18.
    quint64 hash = crc64(0, font.constData(), font.size() * sizeof(QChar));
    const auto add = [&hash](const auto&... values) { ((hash = crc64(hash, &values, sizeof values)), ...); };
    add(mTextFont.Size(), mTextFont.Traits(), mAreaUnits, mAreaAccuracy, mTextSize);
    // The color enters as an address, so the hash is good only within one run of the program.
    add(mShowArea, mShowPerimeter, static_cast<const void*>(mColor.get()), mTextOffset.v, mTextOffset.h);
    return hash;
}

void TGLiveArea::Put(TGStreamBase& stream) const
{
    stream.PutSInt16(qint16(mAreaUnits));
    stream.PutSInt16(qint16(mAreaAccuracy));
    stream.PutUInt32(kLegacyFontNumber);
    stream.PutDouble(mTextSize);
    stream.PutBool(mShowArea);
    stream.PutBool(mShowPerimeter);
    // Older streams end after the two switches, so Get() must make the same version test.
    if (stream.streamVersion >= kFirstVersionWithColor) {
        PutRCP(stream, mColor);
        stream.PutTGPoint(mTextOffset);
    }
}

void TGLiveArea::Get(TGStreamBase& stream)
{
    mAreaUnits = EAreaUnits(stream.GetSInt16());
    mAreaAccuracy = stream.GetSInt16();
    // Read for every version to move the stream on, though only streams before version 70 use it.
    const quint32 fontNumber = stream.GetUInt32();
    mTextSize = stream.GetDouble();
    mShowArea = stream.GetBool();
    mShowPerimeter = stream.GetBool();
    if (stream.streamVersion >= kFirstVersionWithColor) {
        GetRCP(stream, mColor);
        mTextOffset = stream.GetTGPoint();
    } else {
        // The font is built with a fixed size of 12, while the size read above stays in mTextSize.
        // For newer streams mTextFont is left untouched.
        mTextFont = QD::LegacyFontIDToFont(qint16(fontNumber), kLegacyFontSize, 0);
    }
    SetChanged();
}

QVariantMap TGLiveArea::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    QVariantMap dictionary{
        {"units", int(mAreaUnits)},
        {"accuracy", int(mAreaAccuracy)},
        {"fontName", mTextFont.Name()},
        {"fontSize", mTextSize},
        {"showArea", mShowArea},
        {"showPerimeter", mShowPerimeter},
        {"textOffset", mTextOffset.Dictionary()},
    };
    // Without this entry the constructor below keeps the default black.
    if (mColor)
        dictionary.insert("textColorID", adapter->PutColor(mColor));
    return dictionary;
}

TGLiveArea::TGLiveArea(DictionaryAdapter* adapter, const QVariant& dictionary) : TGLiveArea()
{
    const QVariantMap entries = dictionary.toMap();
    mAreaUnits = EAreaUnits(entries.value("units").toInt());
    mAreaAccuracy = EAccuracy(entries.value("accuracy").toInt());
    // Must be read before the font, which is built with this size on the next line.
    mTextSize = entries.value("fontSize").toDouble();
    mTextFont = Platform::Font(entries.value("fontName").toString(), mTextSize);
    mShowArea = entries.value("showArea").toBool();
    mShowPerimeter = entries.value("showPerimeter").toBool();
    if (const QVariant color = entries.value("textColorID"); color.isValid())
        mColor = adapter->GetColor(color.toString());
    mTextOffset = TGPoint(entries.value("textOffset").toMap());
}
