#pragma once

#include <QString>

#include <functional>

class QPrinter;

namespace Platform {

class PdfLayers;

/// Calls `print`, which must print the whole job on the printer. In color it gets layers to pass to
/// GraphicsContext::KeepLayers, in gray null. When printing to a file, the old file is replaced in one step,
/// and only after success. If anything fails, even for lack of disk space or because the printer refuses the
/// job, the old file is unchanged, and `problem` gets the reason if it is known.
bool PrintWhole(QPrinter& printer, const std::function<bool(PdfLayers*)>& print, QString* problem = nullptr);

} // namespace Platform
