/*
 * Checks the text helpers on literal inputs with known results, and with them the tick conversion
 * and the time-ordered identifiers. Removing separators depends on QLocale's default, which is
 * global state, so the tests of numbers set it before they call the helpers. The environment for
 * the German case is prepared during static initialisation, before a test runs.
 */
#include "Kitextras/Strings.h"

#include "Kitextras/Ticks.h"
#include "Kitextras/UUIDv7.h"

#include <QLocale>
#include <QTextDocument>
#include <QThread>

#include <gtest/gtest.h>

namespace {

// LC_ALL has to go first, since it overrides LC_NUMERIC. Both happen before the first test asks
// for QLocale::system().
const bool hasGermanNumbers = qunsetenv("LC_ALL") && qputenv("LC_NUMERIC", "de_DE");

TEST(Strings, SeparatorsAreThoseOfTheNumberFormatNotOfTheLanguage)
{
    EXPECT_TRUE(hasGermanNumbers);
    QLocale::setDefault(QLocale::system());
    EXPECT_EQ(StringByRemovingTrailingZerosAndDecimal(u"2.500,50"_qs), u"2500,5"_qs);
}

TEST(Strings, NumbersLoseWhatSaysNothing)
{
    struct Case
    {
        QLocale::Language language;
        const char16_t* text;
        const char16_t* result;
    };
    const Case table[] = {
        {QLocale::English, u"1,234.500", u"1234.5"}, {QLocale::English, u"12.000", u"12"},
        {QLocale::English, u"1200", u"1200"},        {QLocale::English, u"1.2.30", u"1.2.30"},
        {QLocale::German, u"1.234,500", u"1234,5"},  {QLocale::English, u"", u""},
    };
    for (const Case& row : table) {
        QLocale::setDefault(row.language);
        EXPECT_EQ(StringByRemovingTrailingZerosAndDecimal(QString::fromUtf16(row.text)),
                  QString::fromUtf16(row.result));
    }
    QLocale::setDefault(QLocale::c());
    EXPECT_EQ(StringByRemovingLeadingZeros(u"0.50"_qs), u".50"_qs);
    EXPECT_EQ(StringByRemovingLeadingZeros(u"000"_qs), u""_qs);
    // Works on characters, not on values: 100 loses both zeros and becomes 1.
    EXPECT_EQ(StringByRemovingTrailingZeros(u"100"_qs), u"1"_qs);
    EXPECT_EQ(StringBySettingSignFromValue(u"3"_qs, 3), u"+3"_qs);
    EXPECT_EQ(StringBySettingSignFromValue(u"0"_qs, 0), u"0"_qs);
}

TEST(Strings, TrimsTheEndsThatAreAskedFor)
{
    // The no-break space counts as white space, so trimming the end removes three characters:
    // blank, no-break space and newline.
    const QString text = u"\n\t Wall \u00a0\n"_qs;
    EXPECT_EQ(StringByTrimmingLeadingWhitespaceAndNewlineCharacters(text), u"Wall \u00a0\n"_qs);
    EXPECT_EQ(StringByTrimmingTrailingWhitespaceAndNewlineCharacters(text), u"\n\t Wall"_qs);
    // Newlines stay here: the blank after the newline goes, then the trimming stops.
    EXPECT_EQ(StringByRemovingSurroundingWhiteSpace(u"\t Wall\n "_qs), u"Wall\n"_qs);
    EXPECT_EQ(StringByRemovingSurroundingWhiteSpace(u"  "_qs), u""_qs);
}

TEST(Strings, FractionsBecomeASCII)
{
    EXPECT_EQ(StringBySubstitutingASCIIForUnicodeFractions(u"2½ ¹¹⁄₁₆ ¹⁄₁₆ ¹⁵⁄₁₆ ⅞″"_qs),
              u"21/2 11/16 1/16 15/16 7/8″"_qs);
}

TEST(Strings, TipsShowNamesLiterally)
{
    EXPECT_EQ(LiteralText("Walls & doors, 2 < 3"), "Walls & doors, 2 < 3");
    for (const QString name :
         {"<img src='/dev/zero'>", "a  <b>b</b> &amp;\nc\n\nd", "&lt;i>", "<!doctype html>"}) {
        QTextDocument tip;
        tip.setHtml(LiteralText(name));
        EXPECT_TRUE(Qt::mightBeRichText(LiteralText(name)));
        EXPECT_EQ(tip.toPlainText(), name);
    }
}

TEST(Strings, OldRecordsSpeakMacRoman)
{
    // The literal is split because \xa7 would otherwise take the following e as another hex digit.
    // The length of 10 counts the embedded zero, at which the text ends.
    EXPECT_EQ(StringWithMacRoman(QByteArray("Gr\x9a\xa7"
                                            "e\0rest",
                                            10)),
              u"Größe"_qs);
    EXPECT_EQ(MacRomanBytes(u"Größe 図"_qs), QByteArray("Gr\x9a\xa7"
                                                        "e ?"));
}

TEST(Strings, IdentifiersSortByTheTimeOfMaking)
{
    const QUuid first = UUIDv7();
    // The time in the identifier counts milliseconds, so the pause makes the two times differ.
    QThread::msleep(3);
    const QUuid second = UUIDv7();
    EXPECT_LT(first.toRfc4122(), second.toRfc4122());
    // Eight digits, a hyphen, four digits and a hyphen come before index 14, the version digit.
    EXPECT_EQ(first.toString(QUuid::WithoutBraces)[14], u'7');
    EXPECT_EQ(first.variant(), QUuid::DCE);
    EXPECT_NE(UUIDv7(), UUIDv7());
}

TEST(Strings, TicksAreSixtieths)
{
    EXPECT_EQ(SecondsToTicks(1.99), 119);
    EXPECT_EQ(TicksToSeconds(90), 1.5);
}

} // namespace
