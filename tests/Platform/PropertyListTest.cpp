/*
 * Checks the XML property lists that PropertyList writes and reads. Most tests send a value
 * through Write and then Read and expect it back with its type, or feed Read a document built by
 * List() from a bare body. Bad input must give an invalid QVariant together with an error text,
 * and within a bounded time. The reader and the writer have to agree on the limit of nesting, so
 * that whatever can be written can be read again.
 */
#include "Platform/PropertyList.h"

#include <QDateTime>

#include <gmock/gmock.h>

#include <limits>

#include "Harness/WorkTimer.h"

namespace PropertyList = Platform::PropertyList;

namespace {

QByteArray List(const QByteArray& body)
{
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<!DOCTYPE plist PUBLIC \"-//x//DTD\" "
           "\"http://x/x.dtd\">\n"
           "<plist version=\"1.0\">" +
           body + "</plist>";
}

// Each value is one that a careless format would change. The large negative number is one beyond
// 2^53 and would be rounded as a double, 1.0 could come back as an integer, 0.1 + 0.2 needs 17
// digits, \r falls victim to XML's line end rules unless escaped, and "1" must remain text.
TEST(PropertyList, GivesBackEveryValueAsWhatItWas)
{
    const QVariantList values = {
        true,
        false,
        qlonglong(1),
        qlonglong(-9'007'199'254'740'993),
        std::numeric_limits<qulonglong>::max(),
        1.0,
        0.1 + 0.2,
        -0.0,
        5e-324,
        std::numeric_limits<double>::infinity(),
        u""_qs,
        u" Wände & <Türen>\r\n\t\"1 ⅜″\" 𝄞 "_qs,
        u"1"_qs,
        QByteArray(),
        QByteArray("\0\xff plan", 7),
        QDateTime(QDate(2024, 2, 29), QTime(23, 59, 58), Qt::UTC),
        QVariantList(),
        QVariantMap(),
    };
    const QVariantMap whole{{u"values"_qs, values}, {u"<key>"_qs, QVariantMap{{u""_qs, u"empty key"_qs}}}};
    const QVariant read = PropertyList::Read(PropertyList::Write(whole));
    EXPECT_EQ(read, whole);
    const QVariantList readValues = read.toMap().value(u"values"_qs).toList();
    ASSERT_EQ(readValues.size(), values.size());
    // Equality of QVariants converts between numbers, so 1 and 1.0 would pass as equal without
    // this look at the types.
    for (qsizetype i = 0; i < values.size(); ++i)
        EXPECT_EQ(readValues[i].typeId(), values[i].typeId()) << i;
    // -0.0 == 0.0, so only the sign bit tells them apart. Indexes 7 and 10 are the places of -0.0
    // and the empty string in the list above.
    EXPECT_TRUE(std::signbit(readValues[7].toDouble()));
    EXPECT_FALSE(readValues[10].toString().isNull());
}

// XML 1.0 cannot hold the characters 1, 0xffff and 0, not even escaped; each becomes U+FFFD, while
// the text around them survives.
TEST(PropertyList, StaysReadableWhateverTextHolds)
{
    const QString text = u"a\x01"_qs + QChar(0xd800) + QChar(0xffff) + QChar(0) + u"z"_qs;
    const QVariant read = PropertyList::Read(PropertyList::Write(text));
    // Half of a surrogate pair becomes a question mark or disappears, depending on the version of Qt.
    EXPECT_EQ(read.toString().remove(u'?'), u"a\xfffd\xfffd\xfffdz"_qs);
}

// A byte order mark, a comment with a stray "<", spaces around a number, hexadecimal, base64
// broken over lines and CDATA are all accepted.
TEST(PropertyList, ReadsFilesOfOtherWriters)
{
    const QVariant read = PropertyList::Read(
        "\xef\xbb\xbf" +
        List("<!-- < --><dict> <key>a</key><integer> 0x10 </integer>\n<key>b</key>\n"
             "<data>\n\tAAEC\n\tAw==\n</data><key>c</key><string><![CDATA[<b>]]></string></dict>"));
    EXPECT_EQ(read,
              QVariant(QVariantMap{
                  {u"a"_qs, qlonglong(16)}, {u"b"_qs, QByteArray("\0\1\2\3", 4)}, {u"c"_qs, u"<b>"_qs}}));
}

TEST(PropertyList, RefusesWhatIsDamagedOrHostileQuickly)
{
    // 200,000 distinct attributes on one element. Comparing each with all before it would take
    // some 20 billion steps and exceed the time limit below.
    QByteArray attributes = "<string";
    for (int i = 0; i < 200'000; ++i)
        attributes += " a" + QByteArray::number(i) + "=''";
    const QByteArray whole =
        List("<dict><key>k</key><array><real>1.5</real><data>AAEC</data></array></dict>");
    QList<QByteArray> table = {
        "",
        "bplist00",
        "<html></html>",
        List(""),
        List("<string>a</string><string>b</string>"),
        List("<dict><string>no key</string></dict>"),
        List("<dict><key>no value</key></dict>"),
        List("<integer>12a</integer>"),
        List("<integer>99999999999999999999999</integer>"),
        List("<real>one</real>"),
        List("<date>yesterday</date>"),
        List("<data>A*==</data>"),
        List("<colour>red</colour>"),
        List("<string>a<b/></string>"),
        List("<string>\xff\xfe</string>"),
        List(QByteArray("<array>").repeated(101) + QByteArray("</array>").repeated(101)),
        List(QByteArray("<dict><key>k</key>").repeated(1'000'000)),
        List(attributes + "></string>"),
        "<!DOCTYPE plist [<!ENTITY a \"&b;&b;\"><!ENTITY b \"&a;&a;\">]><plist><string>&a;</string></plist>",
    };
    // Cutting a valid list at every length covers an end inside each tag, value and entry of its
    // header and body.
    for (qsizetype length = 1; length < whole.size(); ++length)
        table.append(whole.first(length));

    const WorkTimer timer;
    for (const QByteArray& data : table) {
        // New for each document, so a text left by an earlier one cannot satisfy the check.
        Platform::Error error;
        EXPECT_FALSE(PropertyList::Read(data, &error).isValid()) << data.left(200).constData();
        EXPECT_FALSE(error.text.isEmpty()) << data.left(200).constData();
    }
    EXPECT_LT(timer.Milliseconds(), 5000);

    Platform::Error error;
    PropertyList::Read(List("\n\n<integer>x</integer>"), &error);
    EXPECT_THAT(error.text.toStdString(), testing::HasSubstr("line 5"));
}

// A string inside kMaximumNesting lists passes both ways. One list more is refused when writing,
// not only when reading, and so is a QVariant without a value.
TEST(PropertyList, ReadsAnythingThatItWrites)
{
    QVariant nested = u"core"_qs;
    for (int i = 0; i < PropertyList::kMaximumNesting; ++i)
        nested = QVariantList{nested};
    EXPECT_EQ(PropertyList::Read(PropertyList::Write(nested)), nested);

    Platform::Error error;
    EXPECT_TRUE(PropertyList::Write(QVariantList{nested}, &error).isEmpty());
    EXPECT_TRUE(error);
    EXPECT_TRUE(PropertyList::Write(QVariantMap{{u"nil"_qs, QVariant()}}).isEmpty());
}

} // namespace
