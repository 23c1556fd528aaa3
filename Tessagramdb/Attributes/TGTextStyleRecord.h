#pragma once

#include "Platform/Text/Font.h"
#include "Tessagramdb/Attributes/TGColor.h"

#include <QString>
#include <QVariantMap>

class DictionaryAdapter;
class TGStreamBase;

namespace Platform {
enum class TextAlignment;
}

/// A text style, as used by tools, palette settings, tables of text styles and the Font menu.
class TGTextStyleRecord
{
public:
    static constexpr const char* textStyleNameKey = "styleName";
    static constexpr const char* textStyleFontAttributesKey = "fontAttributes";
    static constexpr const char* textStyleForegroundColorKey = "foreColor";
    static constexpr const char* textStyleBackgroundColorKey = "backColor";
    static constexpr const char* textStyleStrikethroughKey = "strikethrough";
    static constexpr const char* textStyleUnderlineKey = "underline";
    static constexpr const char* textStyleOutlineKey = "outline";
    static constexpr const char* textStyleAlignmentKey = "alignment";
    static constexpr const char* textStyleSpacingKey = "spacing";

    TGTextStyleRecord();
    /// A null font becomes the user font.
    TGTextStyleRecord(const Platform::Font& font, const TGSharedResource<TGColor>& color,
                      Platform::TextAlignment alignment, double extraLineSpacing);
    TGTextStyleRecord(const QString& fontName, double size, unsigned long traits,
                      const TGSharedResource<TGColor>& color, Platform::TextAlignment alignment,
                      double extraLineSpacing);
    TGTextStyleRecord(DictionaryAdapter* adapter, const QVariant& dictionary);

    const QString& GetStyleName() const { return mName; }
    void SetStyleName(const QString& name) { mName = name; }
    const Platform::Font& Font() const { return mFont; }
    void SetFont(const Platform::Font& font) { mFont = font; }
    double FontSize() const { return mFont.Size(); }
    void SetFontSize(double size) { mFont = mFont.WithSize(size); }
    unsigned long FontTraits() const { return mFont.Traits(); }
    void SetFontTraits(unsigned long traits) { mFont = mFont.WithTraits(quint32(traits)); }
    const TGSharedResource<TGColor>& FontColor() const { return mColor; }
    void SetFontColor(const TGSharedResource<TGColor>& color) { mColor = color; }
    Platform::TextAlignment Alignment() const { return mAlignment; }
    void SetAlignment(Platform::TextAlignment alignment) { mAlignment = alignment; }
    double ExtraLineSpacing() const { return mExtraLineSpacing; }
    void SetExtraLineSpacing(double spacing) { mExtraLineSpacing = spacing; }

    /// Applies a command of the Font menu; `command` is its command number.
    void DoStyleCommand(long long command);
    /// The attributes for rich text.
    QVariantMap GetAttributes() const;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// Stores colors in the dictionary itself, not in the adapter's tables.
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

private:
    QString mName = QStringLiteral("");
    Platform::Font mFont;
    TGSharedResource<TGColor> mColor;
    TGSharedResource<TGColor> mBackgroundColor;
    Platform::TextAlignment mAlignment{};
    double mExtraLineSpacing = 0;
    qint16 mStrikethrough = 0;
    qint16 mUnderline = 0;
    qint16 mOutline = 0;
};

/// Returns the font with the trait added, or removed if the font already has it.
Platform::Font FontByTogglingTrait(const Platform::Font& font, unsigned long trait);
/// The name for a style from an old drawing, where styles have no names.
QString DefaultStyleName(short fontNumber, double size);
