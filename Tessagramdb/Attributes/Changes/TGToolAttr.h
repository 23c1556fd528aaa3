#pragma once

#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include <QVariant>

/// The attributes with which one tool of the palette draws.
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

    /// The color from the extended attributes; black if there is none. SetColor() does nothing for a tool
    /// without extended attributes.
    TGSharedResource<TGColor> GetColor() const;
    void SetColor(const TGSharedResource<TGColor>& color);

    const TGTextStyleRecord& GetTextStyle() const { return mTextStyle; }
    /// Also sets the tool's color.
    void SetTextStyle(const TGTextStyleRecord& style);

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

private:
    TGAttributeRec mAttributes;
    TGTextStyleRecord mTextStyle;
    QVariant mExtendedAttributes; // a map, or invalid if there is none
};

void ExtractToolTextAttr(const TGToolAttr& tool, TGTextStyleRecord& style);
void InjectToolTextAttr(const TGTextStyleRecord& style, TGToolAttr& tool);

/// A tool's attributes with its name.
struct ToolSettings
{
    TGToolAttr attributes;
    QString name;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
};
