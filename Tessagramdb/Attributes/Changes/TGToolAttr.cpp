/*
 * Keeps what a tool draws with in three parts: general attributes, a text style and an optional
 * map that holds a color. The stream form is a bare sequence of fields, so their order is the
 * format. The dictionary form uses keys and leaves the general attributes with the adapter,
 * storing only what PutAttributes() returns for them.
 */
#include "Tessagramdb/Attributes/Changes/TGToolAttr.h"

#include "BMUtilities/TGStreamBase.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"

namespace {

constexpr qint64 kFirstVersionWithTextStyle = 77;
constexpr qint64 kFirstVersionWithExtendedAttributes = 70;
// Put() writes this many zeros and Get() skips as many, 8 * 4 = 32 bytes; a different count on one
// side would shift all later fields.
constexpr int kReservedNumbers = 8;

} // namespace

TGSharedResource<TGColor> TGToolAttr::GetColor() const
{
    const QVariant color = mExtendedAttributes.toMap().value(toolAttrExtendedAttributeColor);
    return color.isValid() ? TGSharedResource<TGColor>(TGColor(color)) : kBlackColor();
}

void TGToolAttr::SetColor(const TGSharedResource<TGColor>& color)
{
    if (!mExtendedAttributes.isValid() || !color)
        return;
    // toMap() returns a copy, so the changed map has to be assigned back.
    QVariantMap attributes = mExtendedAttributes.toMap();
    attributes.insert(toolAttrExtendedAttributeColor, QVariantMap(*color));
    mExtendedAttributes = attributes;
}

void TGToolAttr::SetTextStyle(const TGTextStyleRecord& style)
{
    mTextStyle = style;
    // The style keeps its color even where SetColor() ignores it for lack of extended attributes.
    SetColor(style.FontColor());
}

void TGToolAttr::Put(TGStreamBase& stream) const
{
    mAttributes.Put(stream);
    for (int i = 0; i < kReservedNumbers; ++i)
        stream.PutSInt32(0);
    if (stream.streamVersion >= kFirstVersionWithTextStyle)
        mTextStyle.Put(stream);
    if (stream.streamVersion >= kFirstVersionWithExtendedAttributes)
        stream.PutDictionary(mExtendedAttributes);
}

void TGToolAttr::Get(TGStreamBase& stream)
{
    mAttributes.Get(stream);
    for (int i = 0; i < kReservedNumbers; ++i)
        stream.GetSInt32();
    if (stream.streamVersion < kFirstVersionWithExtendedAttributes)
        return;
    mTextStyle.Get(stream);
    if (const QVariant attributes = stream.GetDictionary(); attributes.isValid())
        mExtendedAttributes = attributes;
}

QVariantMap TGToolAttr::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    QVariantMap dictionary{
        {toolAttrAttributesKey, adapter->PutAttributes(TGSharedResource<TGAttributeRec>(mAttributes))},
        {toolAttrTextAttributesKey, mTextStyle.NSDictionaryAddingLeavesToContainer(adapter)},
    };
    // Left out when invalid, so that reading the dictionary back gives a tool without extended
    // attributes again.
    if (mExtendedAttributes.isValid())
        dictionary.insert(toolAttrExtendedAttributesKey, mExtendedAttributes);
    return dictionary;
}

TGToolAttr::TGToolAttr(DictionaryAdapter* adapter, const QVariant& dictionary)
{
    const QVariantMap entries = dictionary.toMap();
    if (const auto attributes = adapter->GetAttributes(entries.value(toolAttrAttributesKey).toString()))
        mAttributes = *attributes;
    GetDictionaryValueIf(adapter, entries.value(toolAttrTextAttributesKey), mTextStyle);
    // Assigned only on success: an empty map would be valid and let SetColor() store a color.
    if (QVariantMap extended; GetDictionaryValueIf(entries.value(toolAttrExtendedAttributesKey), extended))
        mExtendedAttributes = extended;
}

void ExtractToolTextAttr(const TGToolAttr& tool, TGTextStyleRecord& style)
{
    style = tool.GetTextStyle();
}

void InjectToolTextAttr(const TGTextStyleRecord& style, TGToolAttr& tool)
{
    tool.SetTextStyle(style);
}

void ToolSettings::Put(TGStreamBase& stream) const
{
    // The name goes first, although it is declared after the attributes.
    stream.PutQString(name);
    attributes.Put(stream);
}

void ToolSettings::Get(TGStreamBase& stream)
{
    name = stream.GetQString();
    attributes.Get(stream);
}
