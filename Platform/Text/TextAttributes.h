#pragma once

#include "Platform/Color.h"

#include <QByteArray>
#include <QLatin1StringView>
#include <QList>
#include <QPointF>
#include <QSizeF>
#include <QVariantMap>

class QImage;

namespace Platform {

/// What a run of rich text carries beside its characters: values by name. A text keeps values under any other
/// name too; files hold only these.
using TextAttributes = QVariantMap;

namespace TextAttribute {

inline constexpr QLatin1StringView kFont{"Font"};                       // Platform::Font
inline constexpr QLatin1StringView kColor{"Color"};                     // Platform::Color; black without one
inline constexpr QLatin1StringView kBackgroundColor{"BackgroundColor"}; // Platform::Color
inline constexpr QLatin1StringView kUnderline{"Underline"}; // int, 0 for none, 1 single, 2 thick, 9 double
inline constexpr QLatin1StringView kStrikethrough{"Strikethrough"}; // int, likewise
/// double, percent of the font's size: above 0 outlined letters, below 0 filled ones with an outline.
inline constexpr QLatin1StringView kOutline{"Outline"};
inline constexpr QLatin1StringView kShadow{"Shadow"};                 // TextShadow
inline constexpr QLatin1StringView kKerning{"Kerning"};               // double, points between letters
inline constexpr QLatin1StringView kBaselineOffset{"BaselineOffset"}; // double, points upwards
inline constexpr QLatin1StringView kSuperscript{"Superscript"};       // int, above 0 raised, below 0 lowered
inline constexpr QLatin1StringView kLigatures{"Ligatures"};           // int, 1 without one
inline constexpr QLatin1StringView kPicture{"Picture"};               // TextPicture, on U+FFFC
inline constexpr QLatin1StringView kParagraph{"Paragraph"};           // ParagraphStyle, one for a paragraph

} // namespace TextAttribute

/// The numbers are those of files and commands.
enum class TextAlignment { Left = 0, Right = 1, Center = 2, Justified = 3, Natural = 4 };

/// The natural one for a number that stands for none, which only damaged files hold.
constexpr TextAlignment TextAlignmentOf(int number)
{
    const bool isOne = number >= int(TextAlignment::Left) && number <= int(TextAlignment::Natural);
    return isOne ? TextAlignment(number) : TextAlignment::Natural;
}

struct TabStop
{
    enum Kind { Left, Right, Center, Decimal };

    double position = 0;
    Kind kind = Left;

    friend bool operator==(const TabStop&, const TabStop&) = default;
};

/// All lengths in points.
struct ParagraphStyle
{
    TextAlignment alignment = TextAlignment::Natural;
    double leftIndent = 0;
    double firstLineIndent = 0; ///< Added to the left indent; negative for a hanging first line.
    double rightIndent = 0;
    double spaceBefore = 0;
    double spaceAfter = 0;
    double lineSpacing = 0; ///< Added below each line.
    double lineHeightMultiple = 1;
    double minimumLineHeight = 0; ///< 0 for no limit, here and below.
    double maximumLineHeight = 0;
    QList<TabStop> tabStops;

    friend bool operator==(const ParagraphStyle&, const ParagraphStyle&) = default;
};

/// In points, positive y up, whatever the size of the text.
struct TextShadow
{
    QPointF offset{3, -3};
    double blur = 3;
    Color color{0, 0, 0, 1.0 / 3};

    friend bool operator==(const TextShadow&, const TextShadow&) = default;
};

/// A picture within the text. Its bytes are kept as they came, also where they cannot be shown.
struct TextPicture
{
    enum Kind { Png, Jpeg, Bitmap, Metafile, EnhancedMetafile, Other };

    QByteArray data;
    Kind kind = Png;
    QSizeF size; ///< In points.

    /// Of the image's own size, one point a pixel.
    static TextPicture FromImage(const QImage& image);
    static TextPicture FromData(const QByteArray& file);
    /// Null when the bytes are none that can be shown.
    QImage Image() const;

    friend bool operator==(const TextPicture&, const TextPicture&) = default;
};

} // namespace Platform
