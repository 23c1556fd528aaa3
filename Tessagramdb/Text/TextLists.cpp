#include "Tessagramdb/Text/TextLists.h"

#include "Platform/Text/Font.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include <optional>

using Platform::ParagraphStyle;
using Platform::RichText;
using Platform::TabStop;
using Platform::TextRange;
namespace TextAttribute = Platform::TextAttribute;

namespace {

constexpr int kLongestList = 500;

QString Latin(int number, char16_t first)
{
    constexpr int kLetters = 26;
    QString text;
    for (; number > 0; number = (number - 1) / kLetters)
        text.prepend(QChar(char16_t(first + (number - 1) % kLetters)));
    return text;
}

QString Roman(int number)
{
    constexpr std::pair<int, const char*> kDigits[] = {
        {1000, "m"}, {900, "cm"}, {500, "d"}, {400, "cd"}, {100, "c"}, {90, "xc"}, {50, "l"},
        {40, "xl"},  {10, "x"},   {9, "ix"},  {5, "v"},    {4, "iv"},  {1, "i"}};
    QString text;
    for (const auto& [value, digits] : kDigits) {
        for (; number >= value; number -= value)
            text += QLatin1String(digits);
    }
    return text;
}

/// Where two commands mean the same, old files hold either.
QString Marker(long long command, int number)
{
    switch (command) {
    case cmdListMarkerBox:
        return u"☐"_qs;
    case cmdListMarkerCheck:
        return u"✓"_qs;
    case cmdListMarkerCircle:
        return u"◦"_qs;
    case cmdListMarkerDiamond:
        return u"◆"_qs;
    case cmdListMarkerDisc:
    case cmdListBulleted:
        return u"•"_qs;
    case cmdListMarkerHyphen:
        return u"–"_qs;
    case cmdListMarkerSquare:
        return u"▪"_qs;
    case cmdListMarkerDecimal:
    case cmdListNumbered:
        return QString::number(number) + u'.';
    case cmdListMarkerLowercaseRoman:
        return Roman(number) + u'.';
    case cmdListMarkerUppercaseRoman:
        return Roman(number).toUpper() + u'.';
    case cmdListMarkerLowercaseAlpha:
    case cmdListMarkerLowercaseLatin:
        return Latin(number, u'a') + u'.';
    case cmdListMarkerUppercaseAlpha:
    case cmdListMarkerUppercaseLatin:
        return Latin(number, u'A') + u'.';
    case cmdListMarkerLowercaseHex:
        return QString::number(number, 16) + u'.';
    case cmdListMarkerUppercaseHex:
        return QString::number(number, 16).toUpper() + u'.';
    case cmdListMarkerrOctal:
        return QString::number(number, 8) + u'.';
    default:
        return {};
    }
}

constexpr long long kSymbols[] = {cmdListMarkerBox,     cmdListMarkerCheck, cmdListMarkerCircle,
                                  cmdListMarkerDiamond, cmdListMarkerDisc,  cmdListMarkerHyphen,
                                  cmdListMarkerSquare};
constexpr long long kNumbers[] = {cmdListMarkerDecimal, cmdListMarkerLowercaseRoman,
                                  cmdListMarkerUppercaseRoman, cmdListMarkerLowercaseLatin,
                                  cmdListMarkerUppercaseLatin};

ParagraphStyle StyleAt(const RichText& text, int position)
{
    return text.Attribute(TextAttribute::kParagraph, position).value<ParagraphStyle>();
}

/// Without its end.
struct Paragraph
{
    TextRange range;
    QString words;
};

/// Of an item; empty for any other paragraph.
QString MarkerOf(const RichText& text, const Paragraph& paragraph)
{
    const qsizetype tab = paragraph.words.indexOf(u'\t');
    if (tab <= 0 || StyleAt(text, paragraph.range.start).firstLineIndent >= 0)
        return {};
    const QString marker = paragraph.words.left(tab);
    const bool isSymbol =
        std::ranges::any_of(kSymbols, [&](long long kind) { return Marker(kind, 1) == marker; });
    return isSymbol || (marker.endsWith(u'.') && !marker.contains(u' ')) ? marker : QString();
}

/// Room for a marker and a space, in letters of this size.
double IndentAt(const RichText& text, int position)
{
    const auto font = text.Attribute(TextAttribute::kFont, position).value<Platform::Font>();
    return 1.5 * (font.IsNull() ? Platform::Font::User() : font).Size();
}

void Indent(RichText& text, TextRange paragraph, double left, bool hangs)
{
    ParagraphStyle style = StyleAt(text, paragraph.start);
    const double step = IndentAt(text, paragraph.start);
    style.leftIndent = std::max(left, 0.0);
    style.firstLineIndent = hangs ? -step : 0;
    style.tabStops = hangs ? QList<TabStop>{{style.leftIndent}} : QList<TabStop>();
    text.SetAttribute(TextAttribute::kParagraph, QVariant::fromValue(style), paragraph);
}

void ChangeItem(RichText& text, const Paragraph& item, long long command, int number)
{
    TextRange paragraph = item.range;
    const double before = StyleAt(text, paragraph.start).leftIndent;
    const double step = IndentAt(text, paragraph.start);
    const QString old = MarkerOf(text, item);
    if (command == cmdListIncreaseLevel || command == cmdListDecreaseLevel) {
        const double left = before + (command == cmdListIncreaseLevel ? step : -step);
        return Indent(text, paragraph, old.isEmpty() ? left : std::max(left, step), !old.isEmpty());
    }
    const QString marker = Marker(command, number);
    text.Replace({paragraph.start, int(old.isEmpty() ? 0 : old.size() + 1)},
                 marker.isEmpty() ? QString() : marker + u'\t');
    paragraph.length += int(marker.size() - old.size());
    const double left = before + (old.isEmpty() ? 0 : -step) + (marker.isEmpty() ? 0 : step);
    Indent(text, paragraph, left, !marker.isEmpty());
}

QList<Paragraph> Paragraphs(const RichText& text, TextRange whole)
{
    QList<Paragraph> paragraphs;
    int start = whole.start;
    for (const QString& words : text.PlainText().mid(whole.start, whole.length).split(u'\n')) {
        paragraphs << Paragraph{{start, int(words.size())}, words};
        start += int(words.size()) + 1;
    }
    if (paragraphs.size() > 1 && paragraphs.last().words.isEmpty())
        paragraphs.removeLast(); // the range ended with the end of a paragraph
    return paragraphs;
}

std::optional<int> NumberOf(const QString& marker, long long kind)
{
    for (int number = 1; number < kLongestList; ++number)
        if (Marker(kind, number) == marker)
            return number;
    return {};
}

/// "i." is the first of some lists and the ninth of others: the shorter list is meant.
long long KindOf(const QString& marker)
{
    const auto* const symbol =
        std::ranges::find_if(kSymbols, [&](long long kind) { return Marker(kind, 1) == marker; });
    return symbol != std::end(kSymbols) ? *symbol : std::ranges::min(kNumbers, {}, [&](long long kind) {
        return NumberOf(marker, kind).value_or(kLongestList);
    });
}

} // namespace

TextRange ChangeLists(RichText& text, TextRange range, long long command)
{
    const TextRange whole = text.ParagraphsAt(range);
    const int behind = text.Length() - whole.End();
    const QList<Paragraph> paragraphs = Paragraphs(text, whole);
    for (int i = int(paragraphs.size()) - 1; i >= 0; --i) // from the end, so that the places stay
        ChangeItem(text, paragraphs[i], command, i + 1);
    const TextRange changed{whole.start, text.Length() - behind - whole.start};
    const bool movesItems = command == cmdListIncreaseLevel || command == cmdListDecreaseLevel;
    const int longer = NumberLevels(text, changed, movesItems);
    return {changed.start, changed.length + longer};
}

int NumberLevels(RichText& text, TextRange changed, bool takesKindOfLevel)
{
    struct Item
    {
        Paragraph paragraph;
        QString marker;
        double left;
    };
    struct Level
    {
        double left;
        long long kind;
        int number;
    };
    constexpr double kSameLevel = 0.5;
    const QList<Paragraph> paragraphs = Paragraphs(text, text.All());
    QList<Item> items;
    for (const Paragraph& each : paragraphs) {
        const QString marker = MarkerOf(text, each);
        if (!marker.isEmpty())
            items << Item{each, marker, StyleAt(text, each.range.start).leftIndent};
        else if (each.range.start > changed.End())
            break;
        else if (each.range.End() < changed.start)
            items.clear();
    }
    const auto isDeeper = [&](const Item& item) {
        return std::abs(item.left - items.front().left) > kSameLevel;
    };
    if (!takesKindOfLevel && std::ranges::none_of(items, isDeeper))
        return 0; // it may begin with any number

    QList<Level> levels;
    QList<QString> markers;
    for (const Item& item : items) {
        while (!levels.isEmpty() && levels.last().left > item.left + kSameLevel)
            levels.removeLast();
        const int start = item.paragraph.range.start;
        const bool isChanged = start == changed.start || (start > changed.start && start < changed.End());
        if (levels.isEmpty() || levels.last().left < item.left - kSameLevel) {
            const long long kind = KindOf(item.marker);
            levels << Level{item.left, kind, levels.isEmpty() ? NumberOf(item.marker, kind).value_or(1) : 1};
        } else if (Level& level = levels.last();
                   (takesKindOfLevel && isChanged) || NumberOf(item.marker, level.kind)) {
            ++level.number;
        } else {
            level.kind = KindOf(item.marker);
            level.number = NumberOf(item.marker, level.kind).value_or(1);
        }
        markers << Marker(levels.last().kind, levels.last().number);
    }
    int longer = 0;
    for (qsizetype i = items.size() - 1; i >= 0; --i) { // from the end, so that the places stay
        const TextRange paragraph = items[i].paragraph.range;
        if (markers[i] == items[i].marker)
            continue;
        text.Replace({paragraph.start, int(items[i].marker.size())}, markers[i]);
        if (paragraph.start >= changed.start && paragraph.start < changed.End())
            longer += int(markers[i].size() - items[i].marker.size());
    }
    return longer;
}

RichText WithHangingLines(RichText text)
{
    for (const auto& run : text.Runs(TextAttribute::kParagraph, text.All())) {
        auto style = run.value.value<ParagraphStyle>();
        if (style.firstLineIndent >= 0 || !style.tabStops.isEmpty())
            continue;
        style.tabStops = {{style.leftIndent}};
        text.SetAttribute(TextAttribute::kParagraph, QVariant::fromValue(style), run.range);
    }
    return text;
}

bool IsItemWithoutWords(const RichText& text, int position)
{
    const Paragraph own = Paragraphs(text, text.ParagraphsAt({position, 0})).first();
    const QString marker = MarkerOf(text, own);
    return !marker.isEmpty() && own.words.size() <= marker.size() + 1;
}

QString NextListMarker(const RichText& text, int position)
{
    const Paragraph own = Paragraphs(text, text.ParagraphsAt({position, 0})).first();
    const QString marker = MarkerOf(text, own);
    if (marker.isEmpty())
        return {};
    const QString before =
        own.range.start > 0
            ? MarkerOf(text, Paragraphs(text, text.ParagraphsAt({own.range.start - 1, 0})).first())
            : QString();
    for (const long long kind : kNumbers) {
        for (int number = 1; number < kLongestList; ++number) {
            // "i." is the first of some lists and the ninth of others: the item before tells.
            const bool follows = number == 1 ? before != Marker(cmdListMarkerLowercaseLatin, 8) &&
                                                   before != Marker(cmdListMarkerUppercaseLatin, 8)
                                             : before.isEmpty() || before == Marker(kind, number - 1);
            if (Marker(kind, number) == marker && follows)
                return Marker(kind, number + 1) + u'\t';
        }
    }
    return marker + u'\t';
}
