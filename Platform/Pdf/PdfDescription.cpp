#include "Platform/Pdf/PdfDescription.h"

#include "Platform/Pdf/Qpdf.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include <pwd.h>
#include <unistd.h>

namespace Platform {

namespace {

/// The numbers of a file's objects by the places where they begin. Last stands the table of them all, with 0.
std::map<qsizetype, int> ObjectsByPlace(const QByteArray& pdf, QPDF& file)
{
    constexpr QByteArrayView kPlaceOfTable("startxref");
    std::map<qsizetype, int> objects;
    for (const auto& [object, entry] : file.getXRefTable())
        objects[entry.getOffset()] = object.getObj();
    const char* const tablePlace = pdf.constData() + pdf.lastIndexOf(kPlaceOfTable) + kPlaceOfTable.size();
    objects[std::atoll(tablePlace)] = 0;
    return objects;
}

/// The file with these objects as they are now. All others are copied: to read and write them takes as long
/// as to make a file of many pictures. Only the length of each stream, which Qt's writer keeps in an object
/// of its own behind it, moves into the stream's, so that small pictures stay small.
QByteArray Rewritten(const QByteArray& pdf, QPDF& file, const std::vector<QPDFObjectHandle>& changed)
{
    constexpr qsizetype kLongestHead = 300; // before a stream
    const std::map<qsizetype, int> objects = ObjectsByPlace(pdf, file);
    QPDFObjectHandle trailer = file.getTrailer();
    std::vector<QByteArray> table(trailer.getKey("/Size").getUIntValueAsUInt(), "0000000000 65535 f \n");
    QByteArray written = pdf.first(objects.begin()->first);
    written.reserve(pdf.size());
    for (auto object = objects.begin(); object->second != 0; ++object) {
        const auto [place, number] = *object;
        const auto [end, next] = *std::next(object);
        table[number] = QByteArray::number(written.size()).rightJustified(10, '0') + " 00000 n \n";
        const auto newer = std::ranges::find(changed, number, &QPDFObjectHandle::getObjectID);
        if (newer != changed.end()) {
            const std::string content = QPDFObjectHandle(*newer).unparseResolved();
            written += QByteArray::number(number) + " 0 obj\n" + content.c_str() + "\nendobj\n";
            continue;
        }
        const QByteArrayView text = QByteArrayView(pdf).sliced(place, end - place);
        const QByteArray reference = "/Length " + QByteArray::number(next) + " 0 R";
        const qsizetype head = text.first(std::min(text.size(), kLongestHead)).indexOf(reference);
        if (head < 0) {
            written += text;
            continue;
        }
        const qint64 length = std::atoll(pdf.constData() + pdf.indexOf("obj", end) + 3);
        written += text.first(head);
        written += "/Length " + QByteArray::number(length);
        written += text.sliced(head + reference.size());
        ++object;
    }
    const QByteArray tablePlace = QByteArray::number(written.size());
    written += "xref\n0 " + QByteArray::number(table.size()) + '\n';
    for (const QByteArray& entry : table)
        written += entry;
    written +=
        QByteArray("trailer\n") + trailer.unparse().c_str() + "\nstartxref\n" + tablePlace + "\n%%EOF\n";
    return written;
}

} // namespace

QByteArray PdfDescription::AppliedTo(const QByteArray& pdf) const
{
    try {
        QPDF file;
        file.processMemoryFile("recording", pdf.constData(), size_t(pdf.size()));
        QPDFObjectHandle info = file.getTrailer().getKey("/Info");
        for (const auto& [key, text] :
             {std::pair("/Title", title), {"/Creator", creator}, {"/Author", author}, {"/Subject", subject}})
            info.replaceKey(key, QPDFObjectHandle::newUnicodeString(text.toStdString()));
        const QPDFObjectHandle::Rectangle box(0, 0, pageSize.width(), pageSize.height());
        std::vector<QPDFObjectHandle> changed = file.getAllPages();
        for (QPDFObjectHandle page : changed)
            for (const char* key : {"/MediaBox", "/CropBox"})
                page.replaceKey(key, QPDFObjectHandle::newFromRectangle(box));
        changed.push_back(info);
        return Rewritten(pdf, file, changed);
    } catch (const std::exception& error) {
        qWarning("A PDF file cannot be described: %s", error.what());
        return pdf;
    }
}

QString FullUserName()
{
    const passwd* const user = getpwuid(getuid());
    if (!user)
        return {};
    const QString name = QString::fromLocal8Bit(user->pw_gecos).section(u',', 0, 0);
    return name.isEmpty() ? QString::fromLocal8Bit(user->pw_name) : name;
}

} // namespace Platform
