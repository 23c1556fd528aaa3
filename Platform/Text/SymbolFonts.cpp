/*
 * Translates letters of symbol fonts into Unicode characters by searching a table of ranges, each
 * for one font and a run of consecutive codes.
 */
#include "Platform/Text/SymbolFonts.h"

#include <QStringView>

namespace Platform {

namespace {

struct Signs
{
    const char* family;
    char16_t first; ///< The letter for the first sign. The others follow it.
    // Indexed by UTF-16 unit, so each sign must be a single unit. One that took two would shift
    // all signs after it.
    QStringView signs;
};

/// Circles, squares and diamonds become the nearest markers of lists.
constexpr Signs kSigns[] = {
    {"Symbol", u' ', u" !∀#∃%&∋()∗+,−./0123456789:;<=>?≅ΑΒΧΔΕΦΓΗΙϑΚΛΜΝΟΠΘΡΣΤΥςΩΞΨΖ[∴]⊥_"},
    {"Symbol", u'`', u"‾αβχδεφγηιϕκλμνοπθρστυϖωξψζ{|}∼"},
    {"Symbol", 0xA0, u"€ϒ′≤⁄∞ƒ♣♦♥♠↔←↑→↓°±″≥×∝∂•÷≠≡≈…⏐⎯↵"},
    {"Symbol", 0xC0, u"ℵℑℜ℘⊗⊕∅∩∪⊃⊇⊄⊂⊆∈∉∠∇®©™∏√⋅¬∧∨⇔⇐⇑⇒⇓"},
    {"Symbol", 0xE0, u"◊〈®©™∑⎛⎜⎝⎡⎢⎣⎧⎨⎩⎪"},
    {"Symbol", 0xF1, u"〉∫⌠⎮⌡⎞⎟⎠⎤⎥⎦⎫⎬⎭"},
    {"Wingdings", u' ', u" ✏✂✁"},
    {"Wingdings", u'(', u"☎✆✉"},
    {"Wingdings", u'E', u"☜☞☝☟"},
    {"Wingdings", u'J', u"☺"},
    {"Wingdings", u'L', u"☹"},
    {"Wingdings", u'l', u"•❍▪☐☐☐"},
    {"Wingdings", u's', u"◆◆◆◆◆⌧"},
    {"Wingdings", 0x9F, u"•▪"},
    {"Wingdings", 0xA7, u"▪☐"},
    {"Wingdings", 0xAB, u"★"},
    {"Wingdings", 0xB7, u"•"},
    {"Wingdings", 0xD8, u"➢"},
    {"Wingdings", 0xDF, u"←→↑↓↖↗↙↘"},
    {"Wingdings", 0xE8, u"➔"},
    {"Wingdings", 0xEF, u"⇦⇨⇧⇩⇔"},
    {"Wingdings", 0xFB, u"✗✓☒☑"},
    {"Wingdings 2", u'O', u"✗✓☒☑"},
    {"Wingdings 2", 0xA3, u"☐"}};

} // namespace

QChar SignOf(QChar letter, const QString& family)
{
    constexpr char16_t kFirstPrivate = 0xF000, kLastPrivate = 0xF0FF;
    char16_t code = letter.unicode();
    // U+F061 becomes 0x61, the letter a, so both forms find the same sign.
    if (code >= kFirstPrivate && code <= kLastPrivate)
        code -= kFirstPrivate;
    // In Symbol, 0x61 is 1 after the start of the range at 0x60 and gives α. Codes between the
    // ranges, and other families, end in the null character below.
    for (const auto& [name, first, signs] : kSigns)
        if (code >= first && code - first < signs.size() && family == QLatin1StringView(name))
            return signs[code - first];
    return {};
}

} // namespace Platform
