#pragma once

#include <QString>

#include <functional>

class QPrinter;

namespace Platform {

class PdfLayers;

/// Calls `print`, which prints everything on the printer. For a PDF file it gets layers to keep, else null.
/// Where that makes a file it takes its place whole and at once: when it does not work, also because the disk
/// is full, the old file stays as it was. `problem` then says why, if that is known.
bool PrintWhole(QPrinter& printer, const std::function<bool(PdfLayers*)>& print, QString* problem = nullptr);

} // namespace Platform
