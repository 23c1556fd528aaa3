/*
 * Supplies the starting values, the hash and the storage of a named style. A dictionary entry
 * wraps the bytes that Put() writes, and Get() reads them back in the same order: name,
 * attributes, then switches. Entries with a "Name" key bypass the stream and go to
 * SetStyleAttributes().
 */
#include "Tessagramdb/Attributes/TGAttributeStyle.h"

#include "Platform/Bundle.h"
#include "QuorCommon/Crc64.h"
#include "Tessagramdb/Attributes/LegacyText.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/PlainEntries.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <stdexcept>

namespace {

constexpr qint64 kFirstVersionWithUnicodeName = 70;
constexpr const char* kDataKey = "CAttrStyleData";

// The record is built on the first call and then shared by each new style and by Get() when it
// finds no attributes.
const TGSharedResource<TGAttributeRec>& StartingAttributes()
{
    static const TGSharedResource<TGAttributeRec> attributes = [] {
        TGAttributeRec record;
        record.SetPenPattern(kBlackPat());
        record.SetFillColor(kBlackColor());
        record.SetPenSize(1);
        return TGSharedResource<TGAttributeRec>(record);
    }();
    return attributes;
}

} // namespace

TGAttributeStyle::TGAttributeStyle()
    : mAttributes(StartingAttributes()), mName(Platform::Bundle(u":/Tessagram"_qs).Text(u"New Style"_qs))
{
    mOn.fill(true);
}

// The address holds only while the program runs, so this hash must not be saved or compared
// between runs.
quint64 TGAttributeStyle::SelfHashID() const
{
    // Equal attributes are the same record, so its address identifies them.
    const void* attributes = mAttributes.get();
    quint64 hash = crc64(0, mName.constData(), mName.size() * sizeof(QChar));
    hash = crc64(hash, &attributes, sizeof attributes);
    return crc64(hash, mOn.data(), mOn.size());
}

void TGAttributeStyle::Put(TGStreamBase& stream) const
{
    if (stream.streamVersion >= kFirstVersionWithUnicodeName)
        stream.PutQString(mName);
    else
        stream.PutString(mName.toStdString());
    PutRCP(stream, mAttributes);
    for (const bool on : mOn)
        stream.PutBool(on);
}

void TGAttributeStyle::Get(TGStreamBase& stream)
{
    if (stream.streamVersion >= kFirstVersionWithUnicodeName)
        mName = stream.GetQString();
    else
        mName = TextWithLegacyBytes(QByteArray::fromStdString(stream.GetString()));
    GetRCP(stream, mAttributes);
    // Restores the rule that mAttributes is never null, on which users of Attributes() may rely.
    if (!mAttributes)
        mAttributes = StartingAttributes();
    // Reads one value per switch in enum order, so reordering the enum would give old files the
    // wrong switches.
    for (bool& on : mOn)
        on = stream.GetBool();
    SetChanged();
}

QVariantMap CreateDictionaryFromElement(const TGAttributeStyle& style)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    style.Put(stream);
    return {{kDataKey, stream.StreamData()}};
}

void CreateElementFromDictionary(const QVariantMap& dictionary, TGAttributeStyle& style)
{
    if (dictionary.contains("Name"))
        return SetStyleAttributes(style, dictionary);
    TGSimpleStream stream(dictionary.value(kDataKey).toByteArray(), TGStreamBase::kWithHeader);
    style.Get(stream);
    // The check follows the whole read, so the style has already been changed when this throws,
    // and the caller should discard it.
    if (!stream.Good())
        throw std::runtime_error("damaged attribute style");
}
