#include "Platform/Pdf/PdfDescription.h"

#include "Platform/Pdf/PdfLayers.h"
#include "Platform/Pdf/Qpdf.h"

#include <pwd.h>
#include <unistd.h>

namespace Platform {

QByteArray PdfDescription::AppliedTo(const QByteArray& pdf, const PdfLayers& layers) const
{
    try {
        QPDF file;
        file.processMemoryFile("recording", pdf.constData(), size_t(pdf.size()));
        QPDFObjectHandle info = file.getTrailer().getKey("/Info");
        for (const auto& [key, text] :
             {std::pair("/Title", title), {"/Creator", creator}, {"/Author", author}, {"/Subject", subject}})
            info.replaceKey(key, QPDFObjectHandle::newUnicodeString(text.toStdString()));
        const QPDFObjectHandle::Rectangle box(0, 0, pageSize.width(), pageSize.height());
        for (QPDFObjectHandle page : file.getAllPages())
            for (const char* key : {"/MediaBox", "/CropBox"})
                page.replaceKey(key, QPDFObjectHandle::newFromRectangle(box));
        layers.PutInto(file);
        return BytesOf(file);
    } catch (const std::exception& error) {
        qWarning("A PDF file cannot be described: %s", error.what());
        return {};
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
