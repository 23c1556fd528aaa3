/*
 * Finds, changes and renumbers list items that exist only as text with a hanging indent.
 * Paragraphs() splits the text, MarkerOf() recognizes items, and ItemsAround() gathers the list
 * around a range. For a change, ListNumbers first records which later items were numbered
 * consecutively, then ChangeItem() edits each paragraph, and Renew() writes new numbers with the
 * help of ListCounter. Later items are identified by their distance from the end of the text,
 * which the change before them does not affect. WithHangingLines() brings imported text into the
 * same form.
 */
#include "Tessagramdb/Text/TextLists.h"

#include "Platform/Text/Font.h"
#include "Platform/Text/SymbolFonts.h"
#include "Platform/Text/TextLink.h"
#include "Tessagramdb/Commands/MenuCommands.h"

#include <optional>

using Platform::ParagraphStyle;
using Platform::RichText;
using Platform::TabStop;
using Platform::TextRange;
namespace TextAttribute = Platform::TextAttribute;

namespace {

constexpr int kLongestList = 500;

// Counts in letters without a digit for zero, so 1 is subtracted before each division. For 28, 27
// % 26 gives "b" and 27 / 26 leaves 1, which gives "a": the result is "ab".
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
    // The values must fall, since the loop takes the largest one that still fits. 14 takes "x" and
    // then "iv"; without the pair for 4 it would end in "iiii".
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

/// Some commands mean the same, since old files contain either of them.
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
    // An empty marker means a plain paragraph: ChangeItem() then removes the old marker with its
    // tab.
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

/// A paragraph without its line break.
struct Paragraph
{
    TextRange range;
    QString words;
};

/// The marker of an item; empty for any other paragraph.
QString MarkerOf(const RichText& text, const Paragraph& paragraph)
{
    const qsizetype tab = paragraph.words.indexOf(u'\t');
    if (tab <= 0 || StyleAt(text, paragraph.range.start).firstLineIndent >= 0)
        return {};
    const QString marker = paragraph.words.left(tab);
    const bool isSymbol =
        std::ranges::any_of(kSymbols, [&](long long kind) { return Marker(kind, 1) == marker; });
    // The condition covers both sides of ||, because ?: binds more weakly. A typed "1.1." passes
    // as a marker, while "see p." does not because of its space.
    return isSymbol || (marker.endsWith(u'.') && !marker.contains(u' ')) ? marker : QString();
}

/// Room for a marker and a space in the font size at the position.
double IndentAt(const RichText& text, int position)
{
    const auto font = text.Attribute(TextAttribute::kFont, position).value<Platform::Font>();
    return 1.5 * (font.IsNull() ? Platform::Font::User() : font).Size();
}

// With a font size of 12 the step is 18. An item with left indent 36 then has its marker at 18,
// and the tab stop at 36 aligns its words with the following lines. Earlier tab stops of the
// paragraph are lost, even if it becomes plain.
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
        // A plain paragraph can move out to the margin, but an item needs one step of room for its
        // marker. With a step of 18, an item at 18 stays there.
        return Indent(text, paragraph, old.isEmpty() ? left : std::max(left, step), !old.isEmpty());
    }
    const QString marker = Marker(command, number);
    text.Replace({paragraph.start, int(old.isEmpty() ? 0 : old.size() + 1)},
                 marker.isEmpty() ? QString() : marker + u'\t');
    paragraph.length += int(marker.size() - old.size());
    // Exchanging one marker for another cancels out, so the level stays. With a step of 18, a
    // plain paragraph at 0 goes to 18 when it becomes an item, and back to 0 when it loses its
    // marker.
    const double left = before + (old.isEmpty() ? 0 : -step) + (marker.isEmpty() ? 0 : step);
    Indent(text, paragraph, left, !marker.isEmpty());
}

// The result has at least one paragraph, even for an empty text, and callers of first() rely on
// that. "a\nbc\n" gives ranges starting at 0 and 2.
QList<Paragraph> Paragraphs(const RichText& text, TextRange whole)
{
    QList<Paragraph> paragraphs;
    int start = whole.start;
    for (const QString& words : text.PlainText().mid(whole.start, whole.length).split(u'\n')) {
        paragraphs << Paragraph{{start, int(words.size())}, words};
        start += int(words.size()) + 1;
    }
    if (paragraphs.size() > 1 && paragraphs.last().words.isEmpty())
        paragraphs.removeLast(); // the range ended with a line break
    return paragraphs;
}

// Builds the markers from 1 to 499 and compares them. A symbol ignores the number and matches at
// 1, so bullets can be counted like numbers.
std::optional<int> NumberOf(const QString& marker, long long kind)
{
    for (int number = 1; number < kLongestList; ++number)
        if (Marker(kind, number) == marker)
            return number;
    return {};
}

/// Returns the command for a marker. A marker like "i." is the first of one kind and the ninth of another:
/// uses the kind with the lower number. Returns cmdListMarkerNone for other markers that the user typed, such
/// as "1.1.".
long long KindOf(const QString& marker)
{
    const auto* const symbol =
        std::ranges::find_if(kSymbols, [&](long long kind) { return Marker(kind, 1) == marker; });
    if (symbol != std::end(kSymbols))
        return *symbol;
    // A kind without a match counts as 500. "c." is 3 in letters but 100 in Roman numerals, so
    // letters win. If no kind matches, min() still returns the first one, which the second
    // NumberOf() call rejects.
    const long long kind = std::ranges::min(
        kNumbers, {}, [&](long long each) { return NumberOf(marker, each).value_or(kLongestList); });
    return NumberOf(marker, kind) ? kind : cmdListMarkerNone;
}

struct Item
{
    TextRange paragraph;
    QString marker;
    double left;
};

/// The items of the list that contains the range.
QList<Item> ItemsAround(const RichText& text, TextRange range)
{
    QList<Item> items;
    // A plain paragraph before the range starts the collection again, so lists further up are
    // dropped. One within the range does not split the list, which lets the items after a
    // paragraph that lost its marker count on. End() - 1 matters if the range includes its last
    // line break: the next paragraph starts at End() and is already outside.
    for (const Paragraph& each : Paragraphs(text, text.All())) {
        const QString marker = MarkerOf(text, each);
        if (!marker.isEmpty())
            items << Item{each.range, marker, StyleAt(text, each.range.start).leftIndent};
        else if (each.range.start > std::max(range.start, range.End() - 1))
            break;
        else if (each.range.End() < range.start)
            items.clear();
    }
    return items;
}

constexpr double kSameLevel = 0.5;

bool HasLevels(const QList<Item>& items)
{
    return std::ranges::any_of(
        items, [&](const Item& item) { return std::abs(item.left - items.front().left) > kSameLevel; });
}

/// Iterates over the items of a list, and counts the numbers of each level.
class ListCounter
{
public:
    /// Returns the next marker in the item's level, or the first if the item starts a new level.
    QString Next(const Item& item, bool takesKindOfLevel)
    {
        // Deeper levels end here, so they start again when they next occur. After "1." with "a."
        // and "b." below it, an item back at the outer indent finds that level at 1 and gets "2.".
        while (!mLevels.isEmpty() && mLevels.last().left > item.left + kSameLevel)
            mLevels.removeLast();
        if (mLevels.isEmpty())
            return item.marker; // a list may begin with any number
        const Level& level = mLevels.last();
        const bool begins = level.left < item.left - kSameLevel;
        // An item whose marker does not fit its level keeps that marker, unless it was moved here
        // and has to adopt the level's kind.
        const bool isOfLevel = !begins && (takesKindOfLevel || NumberOf(item.marker, level.kind));
        const long long kind = begins ? KindOf(item.marker) : isOfLevel ? level.kind : cmdListMarkerNone;
        return kind == cmdListMarkerNone ? item.marker : Marker(kind, begins ? 1 : level.number + 1);
    }

    /// Call it after Next(), with the marker that the item actually has.
    void Note(const Item& item, const QString& marker)
    {
        if (mLevels.isEmpty() || mLevels.last().left < item.left - kSameLevel)
            mLevels << Level{item.left};
        Level& level = mLevels.last();
        // The kind changes only if the marker does not fit it. So "i." after "h." counts as the
        // ninth letter, although KindOf() alone would read it as a Roman one.
        if (!NumberOf(marker, level.kind))
            level.kind = KindOf(marker);
        level.number = NumberOf(marker, level.kind).value_or(0);
    }

private:
    struct Level
    {
        double left;
        long long kind = cmdListMarkerNone;
        int number = 0;
    };

    QList<Level> mLevels;
};

} // namespace

ListNumbers::ListNumbers(const RichText& text, TextRange range)
{
    const int behind = text.ParagraphsAt(range).End();
    const QList<Item> items = ItemsAround(text, range);
    if (!items.isEmpty())
        mFirst = items.front().marker;
    ListCounter counter;
    for (const Item& item : items) {
        // Next() has to see the levels before Note() adds this item. If "1.", "5." and "6." follow
        // the change, "5." is not consecutive and is left out, but "6." is stored because Note()
        // continued from the actual 5.
        if (counter.Next(item, false) == item.marker && item.paragraph.start >= behind)
            mCounting.insert(text.Length() - item.paragraph.start);
        counter.Note(item, item.marker);
    }
}

int ListNumbers::Renew(RichText& text, TextRange changed, bool takesKindOfLevel) const
{
    const QList<Item> items = ItemsAround(text, changed);
    // The new markers are all decided before the text changes, because replacing one would shift
    // the distances from the end that mCounting holds.
    QStringList markers;
    ListCounter counter;
    for (const Item& item : items) {
        const int start = item.paragraph.start;
        const bool isChanged = start >= changed.start && start < changed.End();
        const bool countedOn = mCounting.contains(text.Length() - start);
        QString next = counter.Next(item, takesKindOfLevel && isChanged);
        // If "3." is removed from "3.", "4.", "5.", the former "4." comes first and would keep its
        // number. It takes over "3." here, and the next item becomes "4.".
        if (markers.isEmpty() && countedOn && NumberOf(mFirst, KindOf(item.marker)))
            next = mFirst; // the item before it was removed
        markers << (isChanged || countedOn ? next : item.marker);
        counter.Note(item, markers.last());
    }
    int longer = 0;
    for (qsizetype i = items.size() - 1; i >= 0; --i) { // from the end, so that the positions stay valid
        const int start = items[i].paragraph.start;
        if (markers[i] == items[i].marker)
            continue;
        text.Replace({start, int(items[i].marker.size())}, markers[i]);
        // Replacing "9." by "10." adds one character. Growth behind the changed range does not
        // count.
        if (start >= changed.start && start < changed.End())
            longer += int(markers[i].size() - items[i].marker.size());
    }
    return longer;
}

TextRange ChangeLists(RichText& text, TextRange range, long long command)
{
    const TextRange whole = text.ParagraphsAt(range);
    const int behind = text.Length() - whole.End();
    const ListNumbers numbers(text, whole);
    const QList<Paragraph> paragraphs = Paragraphs(text, whole);
    for (int i = int(paragraphs.size()) - 1; i >= 0; --i) // from the end, so that the positions stay valid
        ChangeItem(text, paragraphs[i], command, i + 1);
    const TextRange changed{whole.start, text.Length() - behind - whole.start};
    const bool movesItems = command == cmdListIncreaseLevel || command == cmdListDecreaseLevel;
    // On a single level, the numbers from ChangeItem() already run from 1. Otherwise Renew()
    // counts each level separately, and moved items adopt the kind of marker they find there.
    // Removing a marker also gets here: if the second of three items becomes plain, the "3." after
    // it becomes "2.".
    if (!movesItems && command != cmdListMarkerNone && !HasLevels(ItemsAround(text, changed)))
        return changed; // keeps the numbers of the command
    return {changed.start, changed.length + numbers.Renew(text, changed, movesItems)};
}

int EndList(RichText& text, int position)
{
    const TextRange plain = ChangeLists(text, {position, 0}, cmdListMarkerNone);
    // The command above moves the paragraph out by only one step, so a deeper item would otherwise
    // remain indented.
    Indent(text, {plain.start, 0}, 0, false);
    return plain.start;
}

namespace {

/// The marker for a letter in a symbol font, or for a private code in any font.
QChar SignOf(QChar letter, const QString& font)
{
    constexpr QChar kFirstPrivate(0xF000), kLastPrivate(0xF0FF);
    if (font.startsWith(u"Courier") && letter == u'o')
        return u'◦';
    const QChar sign = Platform::SignOf(letter, font);
    const bool isPrivate = letter >= kFirstPrivate && letter <= kLastPrivate;
    // A private code that its own font does not explain gets a second lookup as Wingdings, but not
    // if the font is Symbol.
    const bool isSymbol = font.startsWith(u"Wingdings") || (isPrivate && font != u"Symbol");
    return sign.isNull() && isSymbol ? Platform::SignOf(letter, u"Wingdings"_qs) : sign;
}

/// Replaces a marker in a symbol font. The new marker has the attributes of the text after it.
void ReplaceSignOf(RichText& text, Paragraph& item)
{
    const auto font = text.Attribute(TextAttribute::kFont, item.range.start).value<Platform::Font>();
    const QChar sign = SignOf(item.words.front(), font.IsNull() ? QString() : font.FamilyName());
    if (sign.isNull())
        return;
    // The marker and the tab take one character each, so the words start at 2. A picture or link
    // there must not spread to the marker.
    Platform::TextAttributes look = text.Attributes(item.range.start + 2);
    look.remove(TextAttribute::kPicture);
    look.remove(TextAttribute::kLink);
    text.Replace({item.range.start, 1}, sign, look);
    item.words.front() = sign;
}

// Works on a copy of the paragraph. The leading space is cut from the copy first, and from the
// text only if a known marker follows. ReplaceSignOf() updates the copy's words too, so that this
// test sees the new sign.
void AdaptMarker(RichText& text, Paragraph item)
{
    if (StyleAt(text, item.range.start).firstLineIndent >= 0)
        return;
    const int spaces = item.words.startsWith(u' ') ? 1 : 0; // LibreOffice writes one before each marker
    item.words.remove(0, spaces);
    item.range.start += spaces;
    if (item.words.indexOf(u'\t') == 1)
        ReplaceSignOf(text, item);
    if (spaces > 0 && !MarkerOf(text, item).isEmpty())
        text.Replace({item.range.start - spaces, spaces}, {});
}

} // namespace

RichText WithHangingLines(RichText text)
{
    constexpr double kUsualSize = 12;
    const QList<Paragraph> paragraphs = Paragraphs(text, text.All());
    for (auto item = paragraphs.rbegin(); item != paragraphs.rend(); ++item) // so that positions stay valid
        AdaptMarker(text, *item);
    for (const auto& run : text.Runs(TextAttribute::kFont, text.All())) {
        const auto font = run.value.value<Platform::Font>();
        if (!font.IsNull() && font.Size() == 0)
            text.SetAttribute(TextAttribute::kFont, QVariant::fromValue(font.WithSize(kUsualSize)),
                              run.range);
    }
    for (const auto& run : text.Runs(TextAttribute::kParagraph, text.All())) {
        auto style = run.value.value<ParagraphStyle>();
        const bool isSaid = std::ranges::any_of(style.tabStops, [&](const TabStop& stop) {
            return stop.kind == TabStop::Left || stop.position <= style.leftIndent;
        });
        if (style.firstLineIndent >= 0 || isSaid)
            continue;
        // The other tab stops are all to the right of the left indent here, so the new one belongs
        // in front.
        style.tabStops.prepend({style.leftIndent});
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

bool IsBesideMarker(const RichText& text, int position)
{
    const Paragraph own = Paragraphs(text, text.ParagraphsAt({position, 0})).first();
    const QString marker = MarkerOf(text, own);
    const qsizetype place = position - own.range.start;
    // In "10.\tMilk" these are the positions 0 and 4, not those within the marker.
    return !marker.isEmpty() && (place == 0 || place == marker.size() + 1);
}

QString ListMarkerAt(const RichText& text, int position)
{
    return MarkerOf(text, Paragraphs(text, text.ParagraphsAt({position, 0})).first());
}
