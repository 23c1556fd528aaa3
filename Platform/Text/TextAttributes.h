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

/// The attributes of a run of rich text: values by name. A text can have attributes with any name, but files
/// only contain these.
using TextAttributes = QVariantMap;

namespace TextAttribute {

inline constexpr QLatin1StringView kFont{"Font"};                       // Platform::Font
inline constexpr QLatin1StringView kColor{"Color"};                     // Platform::Color; black if not set
inline constexpr QLatin1StringView kBackgroundColor{"BackgroundColor"}; // Platform::Color
inline constexpr QLatin1StringView kUnderline{"Underline"}; // int, 0 for none, 1 single, 2 thick, 9 double
inline constexpr QLatin1StringView kStrikethrough{"Strikethrough"}; // int, like Underline
/// double, in percent of the font size. Positive values outline the letters, negative ones also fill them.
inline constexpr QLatin1StringView kOutline{"Outline"};
inline constexpr QLatin1StringView kShadow{"Shadow"};   // TextShadow
inline constexpr QLatin1StringView kKerning{"Kerning"}; // double, additional points between letters
inline constexpr QLatin1StringView kBaselineOffset{"BaselineOffset"}; // double, in points, positive up
inline constexpr QLatin1StringView kSuperscript{"Superscript"}; // int, superscript above 0, subscript below
inline constexpr QLatin1StringView kLigatures{"Ligatures"};     // int, 1 if not set
inline constexpr QLatin1StringView kPicture{"Picture"};         // TextPicture, for the character U+FFFC
inline constexpr QLatin1StringView kParagraph{"Paragraph"};     // ParagraphStyle, one for each paragraph

} // namespace TextAttribute

/// The values are stored in files, and used in command numbers.
enum class TextAlignment { Left = 0, Right = 1, Center = 2, Justified = 3, Natural = 4 };

/// Returns Natural for invalid numbers, which only damaged files contain.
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

/// All lengths are in points.
struct ParagraphStyle
{
    TextAlignment alignment = TextAlignment::Natural;
    double leftIndent = 0;
    double firstLineIndent = 0; ///< Relative to the left indent. Negative for a hanging indent.
    double rightIndent = 0;
    double spaceBefore = 0;
    double spaceAfter = 0;
    double lineSpacing = 0; ///< Additional space below each line.
    double lineHeightMultiple = 1;
    double minimumLineHeight = 0; ///< 0 for no limit, also for the maximum.
    double maximumLineHeight = 0;
    QList<TabStop> tabStops;

    friend bool operator==(const ParagraphStyle&, const ParagraphStyle&) = default;
};

/// Lengths in points, positive y up, independent of the font size.
struct TextShadow
{
    QPointF offset{3, -3};
    double blur = 3;
    Color color{0, 0, 0, 1.0 / 3};

    friend bool operator==(const TextShadow&, const TextShadow&) = default;
};

/// A picture in the text. Keeps its original data, even if it can't be shown.
struct TextPicture
{
    enum Kind { Png, Jpeg, Bitmap, Metafile, EnhancedMetafile, Other };

    QByteArray data;
    Kind kind = Png;
    QSizeF size; ///< In points.

    /// The picture has the size of the image, with one point for each pixel.
    static TextPicture FromImage(const QImage& image);
    static TextPicture FromData(const QByteArray& file);
    /// Returns null if the data can't be shown.
    QImage Image() const;

    friend bool operator==(const TextPicture&, const TextPicture&) = default;
};

} // namespace Platform
