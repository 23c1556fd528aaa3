#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"
#include "Platform/Text/TextLink.h"

#include <QTextCharFormat>

#include <string_view>

class QTextTable;
class QTextTableCell;

namespace Platform {

// Rich text is stored in a QTextDocument. Its formats contain each attribute as a user property. The Dress
// functions derive from them the properties with which Qt draws, whenever the text is laid out.

inline constexpr int kPictureObject = QTextFormat::UserObject + 1;

/// The index of a name determines the number of its property. Other names get the next numbers when they are
/// first used.
inline constexpr QLatin1StringView kKnownAttributes[] = {
    TextAttribute::kFont,        TextAttribute::kColor,         TextAttribute::kBackgroundColor,
    TextAttribute::kUnderline,   TextAttribute::kStrikethrough, TextAttribute::kOutline,
    TextAttribute::kShadow,      TextAttribute::kKerning,       TextAttribute::kBaselineOffset,
    TextAttribute::kSuperscript, TextAttribute::kLigatures,     TextAttribute::kPicture,
    TextAttribute::kParagraph,   TextAttribute::kLink};

/// The number of the property that stores this attribute.
int TextProperty(const QString& name);
/// The same at compile time. An unknown name does not compile.
consteval int TextProperty(QLatin1StringView name)
{
    const auto letters = [](QLatin1StringView each) {
        return std::string_view(each.data(), std::size_t(each.size()));
    };
    int place = 0;
    while (letters(kKnownAttributes[place]) != letters(name))
        ++place;
    return QTextFormat::UserProperty + place;
}

QTextCharFormat ToCharFormat(const TextAttributes& attributes);
/// Without the paragraph style, which belongs to the block.
TextAttributes ToAttributes(const QTextCharFormat& format);

void SetParagraphStyle(QTextBlockFormat& format, const ParagraphStyle& style);
ParagraphStyle GetParagraphStyle(const QTextBlockFormat& format);

Qt::Alignment ToQt(TextAlignment alignment);
/// A font of its own size, unlike Font::ToQFont.
QFont LayoutFont(const Font& font);
void DressCharacters(QTextCharFormat& format, int resolution);
/// `text` is the paragraph's, `width` is that of the whole text, `lineHeight` and `missingLeading` are those
/// of the largest font in the paragraph. Lengths are in points.
void DressParagraph(QTextBlockFormat& format, const QString& text, double width, double lineHeight,
                    double missingLeading, int resolution);

inline constexpr double kTableLineWidth = 0.25; ///< of the table's border, and of each cell's border
/// Newer versions of Qt only draw the borders of cells, so those also replace the border of the table.
inline constexpr bool kCellsHaveLines = QT_VERSION >= QT_VERSION_CHECK(6, 8, 0);
/// Sets the borders of a cell in the character format of one of its paragraphs. The first paragraph
/// determines the look of the cell.
void DressCell(QTextCharFormat& format, const QTextTable& table, const QTextTableCell& cell);

/// The line height as used in the layout, which limits what the style contains.
double LineHeightMultiple(const ParagraphStyle& style);
/// The line height as a percentage of what a layout uses by default, which excludes the font's missing
/// leading.
double LineHeightPercent(double natural, double missing);

/// The font of a run, or the default font if none is set.
Font FontOf(const QTextCharFormat& format);
/// The color in which a run is drawn. A link is blue, unless its text has a color.
Color InkOf(const QTextCharFormat& format);

/// Converts to screen pixels, in which QTextDocument stores most lengths. It scales them to the resolution of
/// the layout.
double ScreenPixels(double points);

} // namespace Platform
