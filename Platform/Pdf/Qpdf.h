#pragma once

// The one way to qpdf's headers. Its class JSON holds a vector of itself while it is still incomplete, which
// C++20 forbids and Clang refuses. We never use it, so its header is kept out.
#define JSON_HH
class JSON;

#include <qpdf/QPDF.hh>
#include <qpdf/QPDFPageDocumentHelper.hh>
#include <qpdf/QPDFPageObjectHelper.hh>
#include <qpdf/QPDFWriter.hh>
