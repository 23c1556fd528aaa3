#include "Platform/Pdf/Qpdf.h"

#include <qpdf/Pl_Function.hh>
#include <qpdf/QPDFAcroFormDocumentHelper.hh>

#include <algorithm>
#include <exception>

namespace Platform {

namespace {

/// Viewers show pages without a valid size in this one.
const QPDFObjectHandle::Rectangle kLetter(0, 0, 612, 792);

bool HasMarkups(QPDFPageObjectHelper& page)
{
    return std::ranges::any_of(page.getAnnotations(), [](QPDFAnnotationObjectHelper& markup) {
        return markup.getObjectHandle().hasKey("/AP") || markup.getSubtype() == "/Widget";
    });
}

/// Annotations such as stamps and comments, and form fields, are stored separately from the content of a
/// page. Most files have none on the first page, so that is checked first: processing all pages is slow.
void PutMarkupsIntoContent(QPDF& file, QPDFPageDocumentHelper& pages)
{
    std::vector<QPDFPageObjectHelper> all = pages.getAllPages();
    if (all.empty() || !HasMarkups(all.front()))
        return;
    try {
        QPDFAcroFormDocumentHelper(file).generateAppearancesIfNeeded();
        pages.flattenAnnotations(0, an_invisible | an_hidden | an_no_view);
    } catch (const std::exception& error) {
        qWarning("Not all markups of a PDF file can be shown: %s", error.what());
    }
}

} // namespace

void ReadAsShown(QPDF& file, const QByteArray& data)
{
    file.setSuppressWarnings(true);
    file.processMemoryFile("PDF", data.constData(), size_t(data.size()));
    QPDFPageDocumentHelper pages(file);
    pages.pushInheritedAttributesToPage();
    for (QPDFPageObjectHelper& page : pages.getAllPages())
        if (ToRect(page.getMediaBox()).isEmpty())
            page.getObjectHandle().replaceKey("/MediaBox", QPDFObjectHandle::newFromRectangle(kLetter));
    PutMarkupsIntoContent(file, pages);
}

QRectF ToRect(QPDFObjectHandle box)
{
    if (!box.isRectangle())
        return {};
    const QPDFObjectHandle::Rectangle rect = box.getArrayAsRectangle();
    return QRectF(QPointF(rect.llx, rect.lly), QPointF(rect.urx, rect.ury)).normalized();
}

QByteArray BytesOf(QPDF& file)
{
    QByteArray bytes; // QPDFWriter's own buffer would be copied twice more
    Pl_Function append("bytes", nullptr, [&bytes](const unsigned char* data, size_t size) {
        bytes.append(reinterpret_cast<const char*>(data), qsizetype(size));
    });
    QPDFWriter writer(file);
    writer.setOutputPipeline(&append);
    writer.setDecodeLevel(qpdf_dl_none);
    for (QPDFObjectHandle object : file.getAllObjects())
        if (object.isStream() && object.getDict().hasKey("/Filter"))
            object.setFilterOnWrite(false); // it may be damaged, which would stop the writer
    writer.write();
    return bytes;
}

} // namespace Platform
