#pragma once

#include "Platform/Text/Font.h"
#include "Platform/Text/TextAttributes.h"
#include "Platform/Text/TextLink.h"

#include <QTextCharFormat>

#include <string_view>

class QTextTable;
class QTextTableCell;

namespace Platform {

// Rich text lives in a QTextDocument. Its formats carry each attribute as a property of its own; what Qt
// draws with is derived from these, when the text is laid out, by the Dress functions.

inline constexpr int kPictureObject = QTextFormat::UserObject + 1;

/// The place of a name is its property's number; other names follow as they are first used.
inline constexpr QLatin1StringView kKnownAttributes[] = {
    TextAttribute::kFont,        TextAttribute::kColor,         TextAttribute::kBackgroundColor,
    TextAttribute::kUnderline,   TextAttribute::kStrikethrough, TextAttribute::kOutline,
    TextAttribute::kShadow,      TextAttribute::kKerning,       TextAttribute::kBaselineOffset,
    TextAttribute::kSuperscript, TextAttribute::kLigatures,     TextAttribute::kPicture,
    TextAttribute::kParagraph,   TextAttribute::kLink};

/// The property under which formats keep the attribute of a name.
int TextProperty(const QString& name);
/// The same without a search when the program runs. An unknown name does not compile.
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
/// Without the paragraph's style, which belongs to the block.
TextAttributes ToAttributes(const QTextCharFormat& format);

void SetParagraphStyle(QTextBlockFormat& format, const ParagraphStyle& style);
ParagraphStyle GetParagraphStyle(const QTextBlockFormat& format);

Qt::Alignment ToQt(TextAlignment alignment);
/// Of the font's own size, unlike Font::ToQFont.
QFont LayoutFont(const Font& font);
void DressCharacters(QTextCharFormat& format, int resolution);
/// `width`: of the text; `lineHeight` and `missingLeading`: of the largest font in the paragraph. All are
/// points.
void DressParagraph(QTextBlockFormat& format, double width, double lineHeight, double missingLeading,
                    int resolution);

inline constexpr double kTableLineWidth = 0.25; ///< of the table, and of each cell beside it
/// Newer versions of the toolkit draw the lines of cells alone, so that these have those of the table, too.
inline constexpr bool kCellsHaveLines = QT_VERSION >= QT_VERSION_CHECK(6, 8, 0);
/// The format of a paragraph in the cell, whose first one tells how it looks.
void DressCell(QTextCharFormat& format, const QTextTable& table, const QTextTableCell& cell);

/// As text is laid out, whatever the style says.
double LineHeightMultiple(const ParagraphStyle& style);
/// Of the height that layouts give a line by themselves, without the font's missing leading.
double LineHeightPercent(double natural, double missing);

/// The font of a run, also where none was chosen.
Font FontOf(const QTextCharFormat& format);
/// What its letters are drawn in: a link is blue, unless a colour was chosen for its words.
Color InkOf(const QTextCharFormat& format);

/// Qt's documents hold most lengths in pixels of the screen and scale them to the resolution of the layout.
double ScreenPixels(double points);

} // namespace Platform
