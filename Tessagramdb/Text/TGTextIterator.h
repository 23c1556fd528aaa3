#pragma once

#include "Platform/Text/RichText.h"

class TGText;

/// Iterates over the runs of a rich text that share a value of an attribute, and can change each value:
///
///     for (TGTextIterator runs(text, TGTextIterator::kFontSize); runs.Next();)
///         runs.SetAttribute(runs.Attribute().toDouble() + 1);
///
/// Besides the attributes of rich text, there are names for parts of them, such as the size of the font.
class TGTextIterator
{
public:
    static constexpr QLatin1StringView kFont = Platform::TextAttribute::kFont;
    static constexpr QLatin1StringView kUnderline = Platform::TextAttribute::kUnderline;
    static constexpr QLatin1StringView kOutline = Platform::TextAttribute::kOutline;
    static constexpr QLatin1StringView kShadow = Platform::TextAttribute::kShadow; // bool
    static constexpr QLatin1StringView kColor = Platform::TextAttribute::kColor;
    static constexpr QLatin1StringView kKernAmount = Platform::TextAttribute::kKerning;
    static constexpr QLatin1StringView kBaseline = Platform::TextAttribute::kBaselineOffset;
    static constexpr QLatin1StringView kLigatures = Platform::TextAttribute::kLigatures; // 1 if not set
    static constexpr QLatin1StringView kStrike = Platform::TextAttribute::kStrikethrough;

    static constexpr QLatin1StringView kFontName{"BM_FontName"}; // name of a family or of a single face
    static constexpr QLatin1StringView kFontFace{"BM_FontFace"}; // "Bold Italic"
    static constexpr QLatin1StringView kFontSize{"BM_FontSize"};
    static constexpr QLatin1StringView kFontBold{"BM_FontBold"};
    static constexpr QLatin1StringView kFontItalic{"BM_FontItalic"};
    static constexpr QLatin1StringView kFontCondense{"BM_FontCondense"};
    static constexpr QLatin1StringView kFontExtend{"BM_FontExtend"};
    // These belong to whole paragraphs.
    static constexpr QLatin1StringView kAlign{"BM_Align"}; // the number of a Platform::TextAlignment
    static constexpr QLatin1StringView kLineSpacing{"LineSpacing"};
    static constexpr QLatin1StringView kLineHeightMultiple{"LineHeightMultiple"};
    /// All attributes in a map. Setting it adds its entries to the existing attributes.
    static constexpr QLatin1StringView kAllAttributes{"BM_AllAttributes"};
    /// The same, but read-only.
    static constexpr QLatin1StringView kFontInfo{"BM_FontInfo"};

    /// Iterates over the whole text. Changes are applied to the text when Next() returns false.
    TGTextIterator(TGText* text, const QString& name);
    /// Iterates over several ranges of a text in an editor.
    TGTextIterator(Platform::RichText& text, const QString& name, const QList<Platform::TextRange>& ranges);

    bool Next();
    /// Invalid if the run doesn't have the attribute.
    QVariant Attribute() const;
    Platform::TextRange Range() const { return mRuns[mCurrent].range; }
    void SetAttribute(const QVariant& value);
    void Stop() { mStopped = true; }

    struct Aspect;

private:
    TGText* mOwner = nullptr;
    Platform::RichText& mText;
    QString mName;         ///< name of the attribute in the rich text
    const Aspect* mAspect; ///< the part of its value; null for the whole value
    QList<Platform::TextRun<QVariant>> mRuns;
    qsizetype mCurrent = -1;
    bool mChanged = false;
    bool mStopped = false;
};
