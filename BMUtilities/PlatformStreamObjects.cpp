/*
 * Writes and reads colors, fonts, dictionaries and print settings as tagged objects in a stream.
 * The typed functions wrap their value in a PlatformObject, and PutPlatformObject() writes either
 * a full body or the number of an equal object written before. GetPlatformObject() rebuilds the
 * same numbered list in mReferences while reading, so both sides must add entries in the same
 * order. BodyWriter and GetBody() mirror each other field by field, and a change in one needs the
 * same change in the other.
 */
#include "BMUtilities/PlatformStreamObjects.h"

#include "BMUtilities/PrintInfoDictionary.h"
#include "BMUtilities/StreamReferences.h"
#include "BMUtilities/TGStreamBase.h"
#include "Platform/Values.h"
#include "QuorCommon/TGLog.h"

#include <QJsonDocument>

#include <algorithm>
#include <cmath>

using Platform::Color;
using Platform::Font;
using Platform::PrintInfo;

namespace {

// These values and those of Coding are stored as single bytes, so changing one makes existing
// files unreadable.
enum ObjectTag : quint8 { kNull = 0, kNew = 1, kKnown = 2 };
enum Coding : quint8 { kArchive = 0, kOwnBody = 1 };

// Class names in files.
const QString kColorName = u"NSColor"_qs;
const QString kFontName = u"NSFont"_qs;
const QString kDictionaryName = u"NSDictionary"_qs;
const QString kChangeableDictionaryName = u"NSMutableDictionary"_qs;
const QString kPrintInfoName = u"NSPrintInfo"_qs;

constexpr quint16 kColorVersion = 1;

/// Excludes dates, byte arrays and infinite numbers, which QJsonDocument would silently convert to text or
/// null.
bool HasJSONForm(const QVariant& value)
{
    switch (value.typeId()) {
    case QMetaType::QVariantMap: {
        const QVariantMap map = value.toMap();
        // One unsuitable value at any depth rejects the whole container. An empty container
        // passes.
        return std::ranges::all_of(map, HasJSONForm);
    }
    case QMetaType::QVariantList: {
        const QVariantList list = value.toList();
        return std::ranges::all_of(list, HasJSONForm);
    }
    case QMetaType::QString:
    case QMetaType::QStringList:
    case QMetaType::Nullptr:
        return true;
    default:
        // Numbers must be finite. All types not listed above fail here.
        return Platform::IsNumber(value) && std::isfinite(value.toDouble());
    }
}

void PutJSON(TGStreamBase& stream, const QVariant& value)
{
    if (HasJSONForm(value)) {
        stream.PutData(QJsonDocument::fromVariant(value).toJson(QJsonDocument::Compact));
        return;
    }
    TGLogError("error encoding dictionary. error: a value has no form in JSON");
    // The reader expects a data block after the class name, so an empty one keeps the stream in
    // step.
    stream.PutData({});
}

QVariant GetJSON(TGStreamBase& stream)
{
    const QByteArray text = stream.GetData();
    // Null data means no value and is not treated as a parse error.
    if (text.isNull())
        return {};
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(text, &error);
    if (error.error != QJsonParseError::NoError) {
        TGLogError("error decoding dictionary. error: %s", qUtf8Printable(error.errorString()));
        // Only the content is lost. The block has been read completely, so reading can go on with
        // the next object, unlike after SetFailed().
        stream.NoteLoss();
    }
    return document.toVariant();
}

/// Writes the class name and the content of an object.
struct BodyWriter
{
    TGStreamBase& stream;

    // PutPlatformObject() handles the empty state before it calls std::visit, which still needs an
    // overload for each alternative.
    void operator()(std::monostate) const {}
    void operator()(const Color& color) const
    {
        stream.PutQString(kColorName);
        stream.PutUInt16(kColorVersion);
        // GetBody() reads the components in this order: red, green, blue, alpha.
        for (const double component : {color.Red(), color.Green(), color.Blue(), color.Alpha()})
            stream.PutDouble(component);
    }
    void operator()(const Font& font) const
    {
        stream.PutQString(kFontName);
        stream.PutQString(font.Name());
        stream.PutDouble(font.Size());
        stream.PutUInt32(font.Traits());
    }
    void operator()(const QVariant& dictionary) const
    {
        stream.PutQString(kDictionaryName);
        PutJSON(stream, dictionary);
    }
    void operator()(const PrintInfo& info) const
    {
        QVariantMap settings = PrintInfoToDictionary(info);
        // Unsuitable entries are removed one by one, because PutJSON() would otherwise drop all
        // settings for a single one of them.
        settings.removeIf([](const auto& entry) {
            const bool isLeftOut = !HasJSONForm(entry.value());
            if (isLeftOut)
                TGLogDebug("Print JSON omitted key %s (class %s)", qUtf8Printable(entry.key()),
                           entry.value().typeName());
            return isLeftOut;
        });
        stream.PutQString(kPrintInfoName);
        PutJSON(stream, settings);
    }
};

PlatformObject GetBody(TGStreamBase& stream, const QString& name)
{
    if (name == kColorName) {
        stream.GetUInt16(); // the version, of which there is only one
        // Separate variables fix the order of reading, since C++ doesn't define the order in which
        // function arguments are evaluated.
        const double red = stream.GetDouble();
        const double green = stream.GetDouble();
        const double blue = stream.GetDouble();
        const double alpha = stream.GetDouble();
        return {Color(red, green, blue, alpha)};
    }
    if (name == kFontName) {
        const QString fontName = stream.GetQString();
        const double size = stream.GetDouble();
        // Reading inside the call is possible here because it is the only read in the expression.
        return {Font(fontName, size, stream.GetUInt32())};
    }
    // Both names lead to the same type. Writing uses only the first, so a changeable dictionary
    // gets the plain name when it is saved again.
    if (name == kDictionaryName || name == kChangeableDictionaryName)
        return {GetJSON(stream)};
    if (name == kPrintInfoName)
        return {PrintInfoFromDictionary(GetJSON(stream).toMap())};

    TGLogError("No class '%s' for what is being read.", qUtf8Printable(name));
    stream.SetFailed(); // the length of its content is unknown
    return {};
}

PlatformObject GetNewObject(TGStreamBase& stream)
{
    switch (stream.GetUInt8()) {
    case kOwnBody:
        return GetBody(stream, stream.GetQString());
    case kArchive:
        // Reads past the archive, so that the stream stands at the next object. The content is not
        // used.
        stream.GetData();
        TGLogError("An object of another system's archive was left out.");
        return {};
    default:
        stream.SetFailed();
        return {};
    }
}

/// The object if it has the expected type, otherwise a null value.
template <typename T>
T As(const PlatformObject& object)
{
    // get_if() returns null for another type, so a mismatch gives a default value and no
    // exception.
    const T* value = std::get_if<T>(&object.value);
    return value ? *value : T();
}

} // namespace

void TGStreamBase::PutPlatformObject(const PlatformObject& object)
{
    if (std::holds_alternative<std::monostate>(object.value)) {
        // An empty object takes one byte and gets no number, in writing as in reading.
        PutUInt8(kNull);
        return;
    }
    auto& known = mReferences->platform;
    const auto isSame = [&object](const auto& entry) { return *entry == object; };
    const bool isFont = std::holds_alternative<Font>(object.value); // always written completely, but counted
    const auto found = isFont ? known.end() : std::ranges::find_if(known, isSame);
    if (found != known.end()) {
        PutUInt8(kKnown);
        // The number is the index in the list, from 0.
        PutUInt32(quint32(found - known.begin()));
        return;
    }
    PutUInt8(kNew);
    PutUInt8(kOwnBody);
    std::visit(BodyWriter{*this}, object.value);
    // Fonts are added each time. After a color, a font and the same font again, the list has
    // entries 0, 1 and 2, and writing the color once more stores just the number 0.
    known.push_back(std::make_shared<PlatformObject>(object));
}

PlatformObject TGStreamBase::GetPlatformObject()
{
    auto& known = mReferences->platform;
    switch (GetUInt8()) {
    case kNull:
        return {};
    case kKnown: {
        const quint32 number = GetUInt32();
        // A number can only refer to an object that has been read already. Any other means that
        // the stream is damaged or out of step.
        if (number < known.size())
            return *known[number];
        SetFailed();
        return {};
    }
    default:
        // Unreadable objects also get a number, as they did when the file was written.
        known.push_back(std::make_shared<PlatformObject>(GetNewObject(*this)));
        return *known.back();
    }
}

void TGStreamBase::PutColor(const Color& color)
{
    // A null color is stored as an empty object, which GetColor() turns back into a default Color.
    // Fonts and invalid dictionaries are handled in the same way.
    PutPlatformObject(color.IsNull() ? PlatformObject() : PlatformObject{color});
}

Color TGStreamBase::GetColor()
{
    // The object is read completely whatever its type is, so a mismatch costs this value but not
    // the position in the stream.
    return As<Color>(GetPlatformObject());
}

void TGStreamBase::PutFont(const Font& font)
{
    PutPlatformObject(font.IsNull() ? PlatformObject() : PlatformObject{font});
}

Font TGStreamBase::GetFont()
{
    return As<Font>(GetPlatformObject());
}

void TGStreamBase::PutDictionary(const QVariant& dictionary)
{
    PutPlatformObject(dictionary.isValid() ? PlatformObject{dictionary} : PlatformObject());
}

QVariant TGStreamBase::GetDictionary()
{
    return As<QVariant>(GetPlatformObject());
}

void TGStreamBase::PutPrintInfo(const PrintInfo& info)
{
    // There is no test for null here: print settings are stored as an object even if they hold
    // only defaults.
    PutPlatformObject({info});
}

PrintInfo TGStreamBase::GetPrintInfo()
{
    return As<PrintInfo>(GetPlatformObject());
}
