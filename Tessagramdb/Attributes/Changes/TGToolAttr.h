#pragma once

#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include <QVariant>

/// The attributes that one tool of the palette gives to what it makes.
class TGToolAttr
{
public:
    static constexpr const char* toolAttrAttributesKey = "attributesID";
    static constexpr const char* toolAttrTextAttributesKey = "textAttributes";
    static constexpr const char* toolAttrExtendedAttributesKey = "extendedAttributes";
    static constexpr const char* toolAttrExtendedAttributeColor = "xAttributeColor";

    TGToolAttr() = default;
    TGToolAttr(DictionaryAdapter* adapter, const QVariant& dictionary);

    TGAttributeRec& Attributes() { return mAttributes; }
    const TGAttributeRec& Attributes() const { return mAttributes; }

    /// A colour among the extended attributes; black when there is none. A tool without extended attributes
    /// keeps no such colour.
    TGSharedResource<TGColor> GetColor() const;
    void SetColor(const TGSharedResource<TGColor>& color);

    const TGTextStyleRecord& GetTextStyle() const { return mTextStyle; }
    /// Its colour becomes the tool's colour too.
    void SetTextStyle(const TGTextStyleRecord& style);

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

private:
    TGAttributeRec mAttributes;
    TGTextStyleRecord mTextStyle;
    QVariant mExtendedAttributes; // a map, or invalid for none
};

void ExtractToolTextAttr(const TGToolAttr& tool, TGTextStyleRecord& style);
void InjectToolTextAttr(const TGTextStyleRecord& style, TGToolAttr& tool);

/// The attributes of a tool under its name.
struct ToolSettings
{
    TGToolAttr attributes;
    QString name;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
};
