/*
 * Encodes a number in the pixels of a tiny image, and finds that image again in a written PDF by
 * reading its pixels as text. ForEach recognizes the mark, decodes the number, and hands the first
 * image with that number to the action; later ones become forms that paint the first. MakeForm
 * turns an image into a form in place, so references to the object stay valid.
 */
#include "Platform/Pdf/PdfPlaceholders.h"

#include "Platform/Pdf/Qpdf.h"

#include <map>

namespace Platform {

namespace {

constexpr int kMarkLength = 16, kDigits = 8; // kDigits: digits of the number after the mark
// 24 bytes fill 8 pixels exactly. The number must have at most 8 digits; 42 is written as
// 00000042.
constexpr int kBytesInAPixel = 3, kPixels = (kMarkLength + kDigits) / kBytesInAPixel;

} // namespace

QImage PdfPlaceholders::For(size_t number) const
{
    const QByteArray bytes = mMark + QByteArray::number(number).rightJustified(kDigits, '0');
    // QImage only refers to the bytes, which are gone after this function, so the result needs its
    // own copy.
    return QImage(reinterpret_cast<const uchar*>(bytes.constData()), kPixels, 1, int(bytes.size()),
                  QImage::Format_RGB888)
        .copy();
}

void PdfPlaceholders::ForEach(QPDF& file,
                              const std::function<void(QPDFObjectHandle& image, size_t number)>& action) const
{
    std::map<size_t, QPDFObjectHandle> replaced;
    // The list is made beforehand, so it doesn't contain objects that the action adds.
    for (QPDFObjectHandle object : file.getAllObjects()) {
        if (!object.isStream())
            continue;
        QPDFObjectHandle dictionary = object.getDict();
        if (!dictionary.isDictionaryOfType("/XObject", "/Image") ||
            dictionary.getKey("/Width").getIntValue() != kPixels ||
            dictionary.getKey("/Filter").isNameAndEquals("/DCTDecode")) // a photo, which can't be decoded
            continue;
        const std::shared_ptr<Buffer> pixels = object.getStreamData();
        const QByteArray bytes(reinterpret_cast<const char*>(pixels->getBuffer()),
                               qsizetype(pixels->getSize()));
        if (!bytes.startsWith(mMark))
            continue;
        const size_t number = bytes.mid(kMarkLength).toULong();
        if (const auto [first, isNew] = replaced.try_emplace(number, object); isNew)
            action(object, number);
        else
            MakeForm(object, "/Same Do", {"/XObject", "/Same", first->second});
    }
}

void MakeForm(QPDFObjectHandle& image, const QByteArray& operators, const PdfResource& resource)
{
    QPDFObjectHandle dictionary = image.getDict();
    for (const std::string& key : dictionary.getKeys())
        dictionary.removeKey(key);
    QPDFObjectHandle named = QPDFObjectHandle::newDictionary(), resources = QPDFObjectHandle::newDictionary();
    named.replaceKey(resource.name, resource.object);
    resources.replaceKey(resource.kind, named);
    dictionary.replaceKey("/Type", QPDFObjectHandle::newName("/XObject"));
    dictionary.replaceKey("/Subtype", QPDFObjectHandle::newName("/Form"));
    dictionary.replaceKey("/BBox", QPDFObjectHandle::newFromRectangle({0, 0, 1, 1}));
    dictionary.replaceKey("/Resources", resources);
    // The null filter and parameters mark the data as uncompressed.
    image.replaceStreamData(operators.toStdString(), QPDFObjectHandle::newNull(),
                            QPDFObjectHandle::newNull());
}

} // namespace Platform
