#pragma once

#include "Platform/Text/RichText.h"

class TGText;

/// Walks rich text in runs that share one value of an attribute, and changes the value run by run:
///
///     for (TGTextIterator runs(text, TGTextIterator::kFontSize); runs.Next();)
///         runs.SetAttribute(runs.Attribute().toDouble() + 1);
///
/// Beside the attributes of rich text it knows parts of them, such as the size of the font, under names of
/// their own.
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
    static constexpr QLatin1StringView kLigatures = Platform::TextAttribute::kLigatures; // 1 without one
    static constexpr QLatin1StringView kStrike = Platform::TextAttribute::kStrikethrough;

    static constexpr QLatin1StringView kFontName{"BM_FontName"}; // of a family or of a single face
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
    /// All attributes in a map. Setting one adds its entries to those that are there.
    static constexpr QLatin1StringView kAllAttributes{"BM_AllAttributes"};
    /// The same, only to be read.
    static constexpr QLatin1StringView kFontInfo{"BM_FontInfo"};

    /// The whole text. Past the last run the text takes over what was changed.
    TGTextIterator(TGText* text, const QString& name);
    /// Parts of a text that an editor shows, one after the other.
    TGTextIterator(Platform::RichText& text, const QString& name, const QList<Platform::TextRange>& ranges);

    bool Next();
    /// Invalid where the run has none.
    QVariant Attribute() const;
    Platform::TextRange Range() const { return mRuns[mCurrent].range; }
    void SetAttribute(const QVariant& value);
    void Stop() { mStopped = true; }

    struct Aspect;

private:
    TGText* mOwner = nullptr;
    Platform::RichText& mText;
    QString mName;         ///< of the attribute of rich text
    const Aspect* mAspect; ///< of its value; null for the whole
    QList<Platform::TextRun<QVariant>> mRuns;
    qsizetype mCurrent = -1;
    bool mChanged = false;
    bool mStopped = false;
};
