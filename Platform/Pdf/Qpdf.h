#pragma once

#include <qpdf/DLL.h>

// The one way to qpdf's headers. Before 11.4 its class JSON holds a vector of itself while it is still
// incomplete, which C++20 forbids and Clang refuses. We never use it, so its header is kept out.
#if QPDF_MAJOR_VERSION * 100 + QPDF_MINOR_VERSION < 1104
#define JSON_HH
class JSON;
#endif

#include <qpdf/QPDF.hh>
#include <qpdf/QPDFPageDocumentHelper.hh>
#include <qpdf/QPDFPageObjectHelper.hh>
#include <qpdf/QPDFWriter.hh>

#include <QByteArray>
#include <QRectF>

namespace Platform {

/// Takes the file's bytes, which must stay as long as it does. Its first page is as readers show it: markups
/// and filled-in fields are part of its content. Throws what qpdf throws, as does the next.
void ReadAsShown(QPDF& file, const QByteArray& data);

/// Empty for what is none.
QRectF ToRect(QPDFObjectHandle box);

/// The file as it would be on disk.
QByteArray BytesOf(QPDF& file);

} // namespace Platform
