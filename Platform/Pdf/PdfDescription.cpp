#include "Platform/Pdf/PdfDescription.h"

#include "Platform/Pdf/PdfLayers.h"
#include "Platform/Pdf/Qpdf.h"

#include <pwd.h>
#include <unistd.h>

namespace Platform {

namespace {

/// Word processors that save an inserted page in a PDF file of their own copy only those of its resources
/// that are separate objects. The colors of QPdfWriter are not, so the page shows a form that has them.
void PutIntoForm(QPDF& file, QPDFObjectHandle page, const QSizeF& size)
{
    // Larger than the page, since rounding would cut lines along its edges.
    const QPDFObjectHandle::Rectangle box(-1, -1, size.width() + 1, size.height() + 1);
    QPDFObjectHandle form = page.getKey("/Contents"), dictionary = form.getDict();
    dictionary.replaceKey("/Type", QPDFObjectHandle::newName("/XObject"));
    dictionary.replaceKey("/Subtype", QPDFObjectHandle::newName("/Form"));
    dictionary.replaceKey("/BBox", QPDFObjectHandle::newFromRectangle(box));
    dictionary.replaceKey("/Resources", page.getKey("/Resources"));
    QPDFObjectHandle resources = QPDFObjectHandle::parse("<</XObject <<>> >>");
    resources.getKey("/XObject").replaceKey("/Drawing", form);
    page.replaceKey("/Resources", resources);
    page.replaceKey("/Contents", QPDFObjectHandle::newStream(&file, "/Drawing Do"));
}

} // namespace

QByteArray PdfDescription::AppliedTo(const QByteArray& pdf, const PdfLayers& layers) const
{
    try {
        QPDF file;
        file.processMemoryFile("recording", pdf.constData(), size_t(pdf.size()));
        QPDFObjectHandle info = file.getTrailer().getKey("/Info");
        for (const auto& [key, text] :
             {std::pair("/Title", title), {"/Creator", creator}, {"/Author", author}, {"/Subject", subject}})
            info.replaceKey(key, QPDFObjectHandle::newUnicodeString(text.toStdString()));
        file.getRoot().removeKey("/Metadata"); // newer versions of Qt repeat the title there, without a text
        const QPDFObjectHandle::Rectangle box(0, 0, pageSize.width(), pageSize.height());
        for (QPDFObjectHandle page : file.getAllPages()) {
            for (const char* key : {"/MediaBox", "/CropBox"})
                page.replaceKey(key, QPDFObjectHandle::newFromRectangle(box));
            PutIntoForm(file, page, pageSize);
        }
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
