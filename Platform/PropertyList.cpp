/*
 * Converts between QVariant trees and XML property lists. Reading decodes the bytes, rejects
 * costly markup, then lets Reader walk the elements recursively. Writing sends the tree through
 * Writer, which builds the whole document in memory before WriteFile touches the disk. Each
 * direction notes a problem in one place, the error of the XML reader or mProblem, and returns an
 * empty result if it is set. Both apply the same nesting limit, so a tree shallow enough to write
 * is shallow enough to read.
 */
#include "Platform/PropertyList.h"

#include <QDateTime>
#include <QFile>
#include <QStringDecoder>
#include <QXmlStreamReader>
#include <QXmlStreamWriter>

#include <charconv>
#include <cmath>
#include <iterator>
#include <limits>
#include <optional>

namespace Platform::PropertyList {

namespace {

void Report(Error* error, const QString& text)
{
    if (error)
        *error = {u"PropertyList"_qs, 1, text};
}

/// Malicious XML can keep a parser busy for minutes, with entities or with thousands of attributes on one
/// element. Property lists need neither, so such data is rejected.
bool HasOnlyPlainMarkup(QStringView text)
{
    constexpr qsizetype kLongestTag = 1000;
    static const struct
    {
        QStringView start;
        QStringView end;
    } free[] = {{u"<!--", u"-->"}, {u"<![CDATA[", u"]]>"}};

    // Hops from one opening bracket to the next. A tag must close within 1000 characters, while
    // comments and CDATA may be longer and contain brackets themselves, so they are skipped as a
    // whole.
    qsizetype at = text.indexOf(u'<');
    while (at >= 0) {
        const QStringView rest = text.sliced(at);
        qsizetype end = -1;
        bool isFree = false;
        for (const auto& form : free) {
            if (rest.startsWith(form.start)) {
                // The search starts behind the opening mark, so that its own dashes can't count as
                // part of the end.
                end = rest.indexOf(form.end, form.start.size());
                isFree = true;
            }
        }
        if (!isFree) {
            end = rest.first(std::min(rest.size(), kLongestTag)).indexOf(u'>');
            if (end < 0 && rest.size() > kLongestTag)
                return false;
            // A square bracket in the document type opens a list of declarations, where entities
            // are defined.
            if (rest.startsWith(u"<!DOCTYPE") && rest.first(std::max<qsizetype>(end, 0)).contains(u'['))
                return false;
        }
        if (end < 0)
            return true; // the markup is incomplete; QXmlStreamReader reports that better
        at = text.indexOf(u'<', at + end);
    }
    return true;
}

// Walks the document once with a single QXmlStreamReader. Value, Dictionary and Array start at an
// opening tag and, unless there is an error, leave the reader at the matching closing tag, which
// the loops of their callers rely on.
class Reader
{
public:
    explicit Reader(const QString& text) : mXml(text) { mXml.setNamespaceProcessing(false); }

    QVariant Read(Error* error)
    {
        QVariant value;
        if (!mXml.readNextStartElement() || mXml.name() != u"plist")
            Fail(u"it does not start as a property list"_qs);
        else if (!mXml.readNextStartElement())
            Fail(u"it is empty"_qs);
        else
            value = Value(0);
        if (!mXml.hasError() && mXml.readNextStartElement())
            Fail(u"it contains more than one value"_qs);
        // Reads to the end, because errors behind the value, such as a missing closing tag, show
        // up only then.
        while (!mXml.hasError() && !mXml.atEnd())
            mXml.readNext();
        if (!mXml.hasError())
            return value;
        Report(error, u"The property list cannot be read, line %1: %2"_qs.arg(mXml.lineNumber())
                          .arg(mXml.errorString()));
        return {};
    }

private:
    void Fail(const QString& text)
    {
        // Keeps the first error, since later ones may just follow from it. A raised error also
        // makes readNextStartElement return false, so the loops end by themselves.
        if (!mXml.hasError())
            mXml.raiseError(text);
    }

    QVariant Value(int depth)
    {
        const QString kind = mXml.name().toString();
        if (kind == u"dict" || kind == u"array") {
            // Limits the recursion, which could otherwise exhaust the stack. The outermost value
            // has depth 0.
            if (depth >= kMaximumNesting) {
                Fail(u"it is nested too deeply"_qs);
                return {};
            }
            return kind == u"dict" ? Dictionary(depth) : Array(depth);
        }
        const QString text = mXml.readElementText();
        // A null text becomes an empty one, so that an empty string stays distinct from no value.
        if (kind == u"string")
            return text.isNull() ? u""_qs : text;
        if (kind == u"true" || kind == u"false")
            return kind == u"true";
        const std::optional<QVariant> value = Plain(kind, text.trimmed());
        if (!value)
            Fail(u"“%1” is not a valid %2"_qs.arg(text.left(40), kind));
        return value.value_or(QVariant());
    }

    QVariant Dictionary(int depth)
    {
        QVariantMap map;
        while (mXml.readNextStartElement()) {
            if (mXml.name() != u"key") {
                Fail(u"a value has no key"_qs);
                break;
            }
            const QString key = mXml.readElementText();
            if (!mXml.readNextStartElement()) {
                Fail(u"the key “%1” has no value"_qs.arg(key.left(40)));
                break;
            }
            // A repeated key replaces the earlier value.
            map.insert(key, Value(depth + 1));
        }
        return map;
    }

    QVariant Array(int depth)
    {
        QVariantList list;
        while (mXml.readNextStartElement())
            list.append(Value(depth + 1));
        return list;
    }

    // Returns nothing both for malformed text and for an unknown element, so Value reports the two
    // alike.
    static std::optional<QVariant> Plain(const QString& kind, const QString& text)
    {
        bool good = false;
        if (kind == u"integer") {
            // Base 0 accepts prefixes, so 0x1F gives 31. Numbers beyond the signed range, such as
            // 9223372036854775808, are tried as unsigned next.
            if (const qlonglong number = text.toLongLong(&good, 0); good)
                return number;
            if (const qulonglong number = text.toULongLong(&good, 0); good)
                return number;
        } else if (kind == u"real") {
            const double number = text.toDouble(&good);
            if (good)
                return number;
            if (text.endsWith(u"infinity", Qt::CaseInsensitive))
                return text.startsWith(u'-') ? -std::numeric_limits<double>::infinity()
                                             : std::numeric_limits<double>::infinity();
        } else if (kind == u"date") {
            if (const QDateTime date = QDateTime::fromString(text, Qt::ISODate); date.isValid())
                return date.toUTC();
        } else if (kind == u"data") {
            QByteArray packed = text.toLatin1();
            // Long data is often wrapped and indented, but the strict decoding below would stop at
            // white space.
            packed.removeIf([](char c) { return c == ' ' || c == '\n' || c == '\t' || c == '\r'; });
            const auto data = QByteArray::fromBase64Encoding(packed, QByteArray::AbortOnBase64DecodingErrors);
            if (data)
                return *data;
        }
        return std::nullopt;
    }

    QXmlStreamReader mXml;
};

// Serves for one value only, since the text and the problem stay in its fields. After a problem,
// the unfinished text is dropped.
class Writer
{
public:
    QByteArray Write(const QVariant& value, Error* error)
    {
        mXml.setAutoFormatting(true);
        mXml.setAutoFormattingIndent(-1); // indent with one tab
        mXml.writeStartDocument();
        mXml.writeDTD(u"<!DOCTYPE plist>"_qs);
        mXml.writeStartElement(u"plist"_qs);
        mXml.writeAttribute(u"version"_qs, u"1.0"_qs);
        Value(value, 0);
        mXml.writeEndDocument();
        if (mProblem.isEmpty())
            return mData;
        Report(error, u"The property list cannot be written: %1."_qs.arg(mProblem));
        return {};
    }

private:
    void Value(const QVariant& value, int depth)
    {
        switch (value.typeId()) {
        case QMetaType::Bool:
            mXml.writeEmptyElement(value.toBool() ? u"true"_qs : u"false"_qs);
            break;
        case QMetaType::Char:
        case QMetaType::SChar:
        case QMetaType::UChar:
        case QMetaType::Short:
        case QMetaType::UShort:
        case QMetaType::Int:
        case QMetaType::UInt:
        case QMetaType::Long:
        case QMetaType::LongLong:
            mXml.writeTextElement(u"integer"_qs, QString::number(value.toLongLong()));
            break;
        // Kept apart from the other integers, because toLongLong can't hold values above
        // 9223372036854775807.
        case QMetaType::ULong:
        case QMetaType::ULongLong:
            mXml.writeTextElement(u"integer"_qs, QString::number(value.toULongLong()));
            break;
        case QMetaType::Float:
        case QMetaType::Double:
            mXml.writeTextElement(u"real"_qs, Real(value.toDouble()));
            break;
        case QMetaType::QString:
            Text(u"string"_qs, value.toString());
            break;
        case QMetaType::QByteArray:
            mXml.writeTextElement(u"data"_qs, QString::fromLatin1(value.toByteArray().toBase64()));
            break;
        case QMetaType::QDateTime:
            // Converted to UTC and cut to whole seconds: 14:30:15.250 at two hours ahead of UTC
            // becomes 12:30:15.
            mXml.writeTextElement(u"date"_qs,
                                  value.toDateTime().toUTC().toString(u"yyyy-MM-dd'T'HH:mm:ss'Z'"_qs));
            break;
        case QMetaType::QVariantMap:
        case QMetaType::QVariantHash:
            // A hash becomes a sorted map first, so equal data gives equal bytes, which WriteFile
            // compares.
            Dictionary(value.toMap(), depth);
            break;
        case QMetaType::QVariantList:
        case QMetaType::QStringList:
            Array(value.toList(), depth);
            break;
        default:
            mProblem = u"values of the type %1 cannot be stored"_qs.arg(
                QString::fromLatin1(value.isValid() ? value.typeName() : "nil"));
        }
    }

    bool IsTooDeep(int depth)
    {
        if (depth >= kMaximumNesting)
            mProblem = u"it is nested too deeply"_qs;
        return depth >= kMaximumNesting;
    }

    void Dictionary(const QVariantMap& map, int depth)
    {
        if (IsTooDeep(depth))
            return;
        mXml.writeStartElement(u"dict"_qs);
        for (auto entry = map.begin(); entry != map.end(); ++entry) {
            Text(u"key"_qs, entry.key());
            Value(entry.value(), depth + 1);
            if (!mProblem.isEmpty())
                return;
        }
        mXml.writeEndElement();
    }

    void Array(const QVariantList& list, int depth)
    {
        if (IsTooDeep(depth))
            return;
        mXml.writeStartElement(u"array"_qs);
        for (const QVariant& value : list)
            Value(value, depth + 1);
        mXml.writeEndElement();
    }

    /// XML can't contain most control characters or unpaired surrogates, so they are replaced. A carriage
    /// return is escaped, since reading would turn it into a line feed.
    void Text(const QString& element, const QString& text)
    {
        // The detour through UTF-8 replaces unpaired surrogates. The loop then handles the control
        // characters.
        QString clean = QString::fromUtf8(text.toUtf8());
        for (QChar& c : clean)
            if ((c < u' ' && c != u'\t' && c != u'\n' && c != u'\r') || c == u'\xfffe' || c == u'\xffff')
                c = QChar::ReplacementCharacter;
        mXml.writeStartElement(element);
        // A text with one carriage return gives two parts, written with a character reference
        // between them. A text without any stays a single part.
        const QStringList lines = clean.split(u'\r');
        for (qsizetype i = 0; i < lines.size(); ++i) {
            if (i > 0)
                mXml.writeEntityReference(u"#13"_qs);
            mXml.writeCharacters(lines[i]);
        }
        mXml.writeEndElement();
    }

    static QString Real(double value)
    {
        if (std::isinf(value))
            return value > 0 ? u"+infinity"_qs : u"-infinity"_qs;
        if (std::isnan(value))
            return u"nan"_qs;
        // At most 24 characters are needed, as for -2.2250738585072014e-308.
        char text[32]; // the shortest text that reads back as the same number; keeps the sign of -0
        return QString::fromLatin1(text, std::to_chars(text, std::end(text), value).ptr - text);
    }

    // mXml holds a pointer to mData, so mData must be declared first to outlive it.
    QByteArray mData;
    QXmlStreamWriter mXml{&mData};
    QString mProblem;
};

} // namespace

QVariant Read(const QByteArray& data, Error* error)
{
    // Takes the encoding from a byte order mark, or else UTF-8. Decoding here means that the
    // markup check and the parser see the same characters, whatever encoding the XML declaration
    // names.
    QStringDecoder decoder(QStringConverter::encodingForData(data).value_or(QStringConverter::Utf8));
    const QString text = decoder(data);
    if (decoder.hasError() || !HasOnlyPlainMarkup(text)) {
        Report(error, u"The data is not a property list."_qs);
        return {};
    }
    return Reader(text).Read(error);
}

QVariant ReadFile(const QString& path, Error* error)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        Report(error, file.errorString());
        return {};
    }
    return Read(file.readAll(), error);
}

QByteArray Write(const QVariant& value, Error* error)
{
    return Writer().Write(value, error);
}

bool WriteFile(const QString& path, const QVariant& value, Error* error, const MayReplace& mayReplace)
{
    const QByteArray data = Write(value, error);
    // A written document is never empty, so empty data means that Write failed and has already
    // reported why.
    if (data.isEmpty())
        return false;
    QString problem;
    // A file that already has this content is not written again, and mayReplace isn't passed on
    // then.
    if (ContentOf(path) == data || ReplaceFile(path, data, &problem, mayReplace))
        return true;
    Report(error, problem);
    return false;
}

} // namespace Platform::PropertyList
