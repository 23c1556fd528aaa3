#pragma once

// The one way to qpdf's headers. Its class JSON holds a vector of itself while it is still incomplete, which
// C++20 forbids and Clang refuses. We never use it, so its header is kept out.
#define JSON_HH
class JSON;

#include <qpdf/QPDF.hh>
#include <qpdf/QPDFPageDocumentHelper.hh>
#include <qpdf/QPDFPageObjectHelper.hh>
#include <qpdf/QPDFWriter.hh>

#include <QByteArray>

namespace Platform {

/// The file as it would be on disk. Throws what qpdf throws.
inline QByteArray BytesOf(QPDF& file)
{
    QPDFWriter writer(file);
    writer.setOutputMemory();
    writer.setDecodeLevel(qpdf_dl_none);
    writer.write();
    const std::shared_ptr<Buffer> buffer = writer.getBufferSharedPointer();
    return {reinterpret_cast<const char*>(buffer->getBuffer()), qsizetype(buffer->getSize())};
}

} // namespace Platform
