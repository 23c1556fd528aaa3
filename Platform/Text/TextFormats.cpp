/*
 * Translates the attributes of rich text into document formats and back, and derives from them
 * what Qt needs for drawing. Attributes are kept as user properties, whose numbers come from one
 * shared list of names. Dressing characters or paragraphs reads these and overwrites Qt's own
 * properties, but leaves the attributes intact, so it can be repeated on the same format for
 * another layout.
 */
#include "Platform/Text/TextFormats.h"

#include <QGuiApplication>
#include <QPen>
#include <QRegularExpression>
#include <QScreen>
#include <QTextTable>

#include <algorithm>
#include <cmath>

namespace Platform {

namespace {

// Starts with the known names in their order, so that a number found here equals the one computed
// at compile time. Names may only be appended, since existing formats refer to their positions.
QStringList& Names()
{
    static QStringList names(std::begin(kKnownAttributes), std::end(kKnownAttributes));
    return names;
}

QTextOption::TabType ToQt(TabStop::Kind kind)
{
    switch (kind) {
    case TabStop::Right:
        return QTextOption::RightTab;
    case TabStop::Center:
        return QTextOption::CenterTab;
    case TabStop::Decimal:
        return QTextOption::DelimiterTab;
    case TabStop::Left:
        break;
    }
    return QTextOption::LeftTab;
}

// Every branch sets a line height, so that none remains from an earlier layout. Missing leading is
// added because the layout's own height lacks it: with 2 points of spacing, 1 missing, a multiple
// of 1.5 and a natural height of 14, the distance is 2 + 1 + 7 = 10 points.
void DressLineHeight(QTextBlockFormat& format, const ParagraphStyle& style, double natural, double missing)
{
    constexpr double kNearest = -0.9; // the layout would never end if a line were above the previous one
    const double multiple = LineHeightMultiple(style);
    const double least = style.minimumLineHeight, most = style.maximumLineHeight;
    // Once a limit applies, line spacing is ignored. With a natural height of 14 and a multiple of
    // 1.5, a line needs 21 points, so a maximum of 18 fixes it at 18.
    if (most > 0 && natural * multiple > most)
        format.setLineHeight(ScreenPixels(most), QTextBlockFormat::FixedHeight);
    else if (least > 0 && natural * multiple < least)
        format.setLineHeight(ScreenPixels(least), QTextBlockFormat::MinimumHeight);
    else if (style.lineSpacing != 0) // a format has a distance or a multiple, so both become a distance
        format.setLineHeight(ScreenPixels(std::max(style.lineSpacing + missing + (multiple - 1) * natural,
                                                   kNearest * natural)),
                             QTextBlockFormat::LineDistanceHeight);
    else if (missing > 0)
        format.setLineHeight(multiple * LineHeightPercent(natural, missing),
                             QTextBlockFormat::ProportionalHeight);
    else if (multiple != 1)
        format.setLineHeight(100 * multiple, QTextBlockFormat::ProportionalHeight);
    else
        format.setLineHeight(0, QTextBlockFormat::SingleHeight);
}

/// Returns the decimal separator of the number in a column. Since it may have been typed in another country,
/// this is the first period or comma with one or two digits after it. In the Indian 1,25,000.50, that is the
/// period.
QChar DecimalSeparator(const QString& column)
{
    // The lookahead rejects a separator if a third digit, or another separator with a digit, comes
    // next. In 1,25,000.50 both commas fail, the first because of the second. A number like 1.250
    // has no match and gets the separator of the default locale.
    static const QRegularExpression separator(QStringLiteral("[.,](?=\\d\\d?(?!\\d|[.,]\\d))"));
    const QString found = separator.match(column).captured();
    return (found.isEmpty() ? QLocale().decimalPoint() : found).front();
}

double PossibleSize(double size)
{
    // QFont only accepts sizes above zero, so a size of 0 or less becomes 0.01.
    return std::clamp(size, 0.01, 10'000.0);
}

} // namespace

Qt::Alignment ToQt(TextAlignment alignment)
{
    switch (alignment) {
    case TextAlignment::Left:
        // Without AlignAbsolute, Qt would swap left and right in a right-to-left paragraph.
        return Qt::AlignLeft | Qt::AlignAbsolute;
    case TextAlignment::Right:
        return Qt::AlignRight | Qt::AlignAbsolute;
    case TextAlignment::Center:
        return Qt::AlignHCenter;
    case TextAlignment::Justified:
        return Qt::AlignJustify;
    case TextAlignment::Natural:
        break;
    }
    return Qt::AlignLeft; // means right-aligned in a right-to-left paragraph
}

int TextProperty(const QString& name)
{
    // The first name that isn't among the 14 known ones gets UserProperty + 14. Such numbers
    // depend on the order of first use, so they only hold until the program ends.
    QStringList& names = Names();
    qsizetype place = names.indexOf(name);
    if (place < 0) {
        place = names.size();
        names.append(name);
    }
    return QTextFormat::UserProperty + int(place);
}

QTextCharFormat ToCharFormat(const TextAttributes& attributes)
{
    QTextCharFormat format;
    for (auto it = attributes.begin(); it != attributes.end(); ++it)
        if (it.key() != TextAttribute::kParagraph)
            format.setProperty(TextProperty(it.key()), it.value());
    if (attributes.contains(TextAttribute::kPicture))
        format.setObjectType(kPictureObject);
    return format;
}

TextAttributes ToAttributes(const QTextCharFormat& format)
{
    TextAttributes attributes;
    const QMap<int, QVariant> properties = format.properties();
    // Starts after Qt's own properties, so what was derived for drawing isn't returned as an
    // attribute.
    for (auto it = properties.lowerBound(QTextFormat::UserProperty); it != properties.end(); ++it)
        if (const qsizetype place = it.key() - QTextFormat::UserProperty; place < Names().size())
            attributes.insert(Names().at(place), it.value());
    return attributes;
}

void SetParagraphStyle(QTextBlockFormat& format, const ParagraphStyle& style)
{
    format.setProperty(TextProperty(TextAttribute::kParagraph), QVariant::fromValue(style));
}

ParagraphStyle GetParagraphStyle(const QTextBlockFormat& format)
{
    return format.property(TextProperty(TextAttribute::kParagraph)).value<ParagraphStyle>();
}

double LineHeightMultiple(const ParagraphStyle& style)
{
    constexpr double kLargest = 100;
    return style.lineHeightMultiple > 0 ? std::min(style.lineHeightMultiple, kLargest) : 1;
}

Font FontOf(const QTextCharFormat& format)
{
    const Font font = format.property(TextProperty(TextAttribute::kFont)).value<Font>();
    return font.IsNull() ? Font::User() : font;
}

Color InkOf(const QTextCharFormat& format)
{
    constexpr Color kLinkInk(0.02, 0.39, 0.76);
    const Color color = format.property(TextProperty(TextAttribute::kColor)).value<Color>();
    // Black counts as no color, so a link whose text is set to black is still blue.
    if (!color.IsNull() && color != Colors::Black)
        return color;
    return format.property(TextProperty(TextAttribute::kLink)).isValid() ? kLinkInk : Colors::Black;
}

QFont LayoutFont(const Font& font)
{
    QFont qtFont = font.ToQFont();
    qtFont.setPointSizeF(PossibleSize(font.Size()));
    return qtFont;
}

void DressCharacters(QTextCharFormat& format, int resolution)
{
    Font font = FontOf(format);
    font = font.WithSize(PossibleSize(font.Size()));
    double offset = format.property(TextProperty(TextAttribute::kBaselineOffset)).toDouble();
    if (const int level =
            std::clamp(format.property(TextProperty(TextAttribute::kSuperscript)).toInt(), -3, 3);
        level != 0) {
        // Needs the size before it is reduced. At 10 points, level 1 raises the text by 3.5
        // points, level 2 by 7, and level -1 lowers it by 1.5. The reduced size is 6.5 for each of
        // them.
        offset += level * font.Size() * (level > 0 ? 0.35 : 0.15);
        font = font.WithSize(font.Size() * 0.65);
    }

    QFont qtFont = LayoutFont(font);
    constexpr double kWidest = 1000;
    const double kerning =
        std::clamp(format.property(TextProperty(TextAttribute::kKerning)).toDouble(), -kWidest, kWidest);
    // Letter spacing disables ligatures, so this uses the smallest possible spacing, which is invisible.
    constexpr double kLeastSpacing = 1 / 64.0;
    const bool joins = !format.hasProperty(TextProperty(TextAttribute::kLigatures)) ||
                       format.property(TextProperty(TextAttribute::kLigatures)).toInt() != 0;
    if (kerning != 0)
        qtFont.setLetterSpacing(QFont::AbsoluteSpacing, ScreenPixels(kerning));
    else if (!joins)
        qtFont.setLetterSpacing(QFont::AbsoluteSpacing, kLeastSpacing);
    // Any value but 0 gives the same plain line, also for thick and double. A link is underlined
    // even at 0.
    qtFont.setUnderline(format.property(TextProperty(TextAttribute::kUnderline)).toInt() != 0 ||
                        format.property(TextProperty(TextAttribute::kLink)).isValid());
    qtFont.setStrikeOut(format.property(TextProperty(TextAttribute::kStrikethrough)).toInt() != 0);
    format.setFont(qtFont);
    // The height is that of the reduced font, which the format has just received. If it is 7
    // points, an offset of 3.5 becomes 50.
    format.setBaselineOffset(100 * offset /
                             (font.Ascent() - font.Descent())); // in percent of the height of the letters

    const QColor ink = InkOf(format).ToQColor();
    format.setForeground(ink);
    const Color background = format.property(TextProperty(TextAttribute::kBackgroundColor)).value<Color>();
    if (background.IsNull())
        format.clearBackground();
    else
        format.setBackground(background.ToQColor());

    constexpr double kThickest = 100; // a thicker outline would hide the letter
    const double outline =
        std::clamp(format.property(TextProperty(TextAttribute::kOutline)).toDouble(), -kThickest, kThickest);
    if (outline == 0) {
        format.clearProperty(QTextFormat::TextOutline);
    } else {
        // For an outline of 3 percent at 24 points and a resolution of 144, the pen is 0.72 points
        // or 1.44 pixels wide.
        format.setTextOutline(QPen(ink, std::abs(outline) / 100 * font.Size() * resolution / 72));
        if (outline > 0)
            format.setForeground(QColor(Qt::transparent));
    }
}

void DressParagraph(QTextBlockFormat& format, const QString& text, double width, double lineHeight,
                    double missingLeading, int resolution)
{
    const ParagraphStyle style = GetParagraphStyle(format);
    // A layout uses these three lengths unscaled, in its own pixels.
    const double unit = resolution / 72.0;
    format.setLeftMargin(style.leftIndent * unit);
    format.setRightMargin(style.rightIndent * unit);
    format.setTextIndent(style.firstLineIndent * unit);

    format.setAlignment(ToQt(style.alignment));
    format.setTopMargin(ScreenPixels(std::max(style.spaceBefore, 0.0)));
    format.setBottomMargin(ScreenPixels(std::max(style.spaceAfter, 0.0)));
    DressLineHeight(format, style, lineHeight, missingLeading);
    // Tab stops are relative to the edge of the text. For Qt, they are relative to the start of the line.
    const double start = style.leftIndent + style.firstLineIndent;
    constexpr double kRounding = 0.01;
    const double end = width - style.rightIndent - kRounding;
    QList<QTextOption::Tab> tabs;
    for (const TabStop& stop : style.tabStops) {
        // Text that ends beyond the end of the line would wrap to the next one.
        const double position = stop.kind == TabStop::Right ? std::min(stop.position, end) : stop.position;
        // Stops at or before the start of the line are dropped and don't count as columns. With a
        // start of 36 and stops at 20 and 100, only the second remains, at 64, and belongs to the
        // text after the first tab.
        if (position <= start)
            continue;
        const qsizetype column = tabs.size() + 1;
        tabs.append({ScreenPixels(position - start), ToQt(stop.kind),
                     DecimalSeparator(text.section(u'\t', column, column))});
    }
    format.setTabPositions(tabs);
}

void DressCell(QTextCharFormat& format, const QTextTable& table, const QTextTableCell& cell)
{
    // An outer edge is twice as wide since it also stands for the table's border: 0.5 points, as
    // much as the borders of two neighboring cells together.
    const auto width = [](bool isEdge) {
        return ScreenPixels(isEdge ? 2 * kTableLineWidth : kTableLineWidth);
    };
    QTextTableCellFormat lines;
    lines.setTopBorder(width(cell.row() == 0));
    lines.setBottomBorder(width(cell.row() == table.rows() - 1));
    lines.setLeftBorder(width(cell.column() == 0));
    lines.setRightBorder(width(cell.column() == table.columns() - 1));
    lines.setBorderStyle(QTextFrameFormat::BorderStyle_Solid);
    lines.setBorderBrush(Qt::black);
    // QTextTableCellFormat sets an object type of its own. Merged, it would replace that of a
    // picture in the format.
    lines.clearProperty(QTextFormat::ObjectType);
    format.merge(lines);
}

double LineHeightPercent(double natural, double missing)
{
    // With a natural height of 12 and 2 missing, the layout starts from 10, and 120 percent
    // restores the 12. The missing part must be less than the natural height.
    return missing > 0 ? 100 * natural / (natural - missing) : 100;
}

double ScreenPixels(double points)
{
    const QScreen* const screen = QGuiApplication::primaryScreen();
    // Without a screen, this assumes 96 pixels per inch, so 72 points become 96.
    return points * (screen ? std::round(screen->logicalDotsPerInchY()) : 96) / 72;
}

} // namespace Platform
