/*
 * Hashes a shadow and converts it to and from streams and dictionaries, with a shorter stream
 * layout for versions below 27.
 */
#include "Tessagramdb/Attributes/TGShadow.h"

#include "QuorCommon/Crc64.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"

namespace {

constexpr qint64 kFirstVersionWithAlpha = 27;

}

quint64 TGShadow::SelfHashID() const
{
    const double numbers[] = {mAlpha, mOffset.v, mOffset.h, mBlur};
    return crc64(mColor ? mColor->Hash() : 0, numbers, sizeof numbers);
}

void TGShadow::Put(TGStreamBase& stream) const
{
    if (stream.streamVersion >= kFirstVersionWithAlpha) {
        stream.PutDouble(mAlpha);
        stream.PutTGPoint(mOffset);
    } else {
        // Older streams hold one offset and no alpha: alpha 0.5 with offset h 5, v 3 is written as
        // 5 and read back as alpha 1 with 5 both ways.
        stream.PutDouble(mOffset.h);
    }
    stream.PutDouble(mBlur);
    PutRCP(stream, mColor);
}

void TGShadow::Get(TGStreamBase& stream)
{
    if (stream.streamVersion >= kFirstVersionWithAlpha) {
        mAlpha = stream.GetDouble();
        mOffset = stream.GetTGPoint();
    } else {
        const double offset = stream.GetDouble();
        mAlpha = 1;
        mOffset = {offset, offset};
    }
    mBlur = stream.GetDouble();
    GetRCP(stream, mColor);
    // The fields were assigned without Set, so the change is reported here.
    SetChanged();
}

QVariantMap TGShadow::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    QVariantMap dictionary{{"alpha", mAlpha}, {"offset", mOffset.Dictionary()}, {"blur", mBlur}};
    if (mColor)
        dictionary.insert("colorID", adapter->PutColor(mColor));
    return dictionary;
}

TGShadow::TGShadow(DictionaryAdapter* adapter, const QVariant& dictionary)
{
    const QVariantMap entries = dictionary.toMap();
    // A missing number reads as 0, not as the field's default, so a dictionary without alpha gives
    // alpha 0.
    mAlpha = entries.value("alpha").toDouble();
    mOffset = TGPoint(entries.value("offset").toMap());
    mBlur = entries.value("blur").toDouble();
    mColor = adapter->GetColor(entries.value("colorID").toString());
}
