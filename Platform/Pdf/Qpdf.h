#pragma once

#include <qpdf/DLL.h>

// Include qpdf only through this header. Before version 11.4, its class JSON contains a vector of itself
// while still incomplete, which C++20 forbids and Clang rejects. We don't use that class, so its header is
// skipped.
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

/// Opens a file from its bytes, which must outlive `file`. Adds annotations and completed form fields to the
/// content of the first page, as viewers show them. Throws the exceptions of qpdf, like BytesOf.
void ReadAsShown(QPDF& file, const QByteArray& data);

/// Returns an empty rectangle if the object is none.
QRectF ToRect(QPDFObjectHandle box);

/// The complete file as written to disk.
QByteArray BytesOf(QPDF& file);

} // namespace Platform
