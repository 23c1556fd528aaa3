/*
 * Prints a job into memory first and then passes the finished result to its target, a file or the
 * printer. PrintWhole points the printer at a MemoryFile, lets the callback print, applies the
 * layers, and only then replaces the file or sends the job. A printer with neither a path nor
 * native output is left to the callback alone.
 */
#include "Platform/PrintToFile.h"

#include "Platform/Pdf/PdfLayers.h"
#include "Platform/Pdf/PdfPageSize.h"
#include "Platform/PrintInfo.h"
#include "Platform/ReplaceFile.h"
#include "Platform/SendToPrinter.h"

#include <QFile>
#include <QPageLayout>
#include <QPrinter>

#include <sys/mman.h>
#include <unistd.h>

namespace Platform {

namespace {

/// A file in memory with a path. QPrinter can only write to a path, and does not notice write errors.
class MemoryFile
{
public:
    MemoryFile() : mFile(memfd_create("printed", MFD_CLOEXEC)) {}
    ~MemoryFile()
    {
        if (mFile >= 0)
            close(mFile);
    }
    MemoryFile(const MemoryFile&) = delete;

    // Names a descriptor, so it leads to this file only within the process and while the object
    // lives.
    QString Path() const { return QStringLiteral("/proc/self/fd/%1").arg(mFile); }
    QByteArray Content() const
    {
        QFile file(Path());
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    bool Replace(const QByteArray& content) const
    {
        QFile file(Path());
        // Opening also empties the file, so shorter content leaves no old rest behind. The flush
        // reveals write errors that buffering delays.
        return file.open(QFile::WriteOnly) && file.write(content) == content.size() && file.flush();
    }

private:
    int mFile;
};

/// The printed file with page sizes that are not rounded to whole points.
QByteArray Exact(const QByteArray& printed, const QPrinter& printer)
{
    const QPageLayout page = printer.pageLayout();
    const QSizeF upright = ExactSize(page.pageSize());
    // True for Letter with 612 x 792, but not for A4, whose 595.28 x 841.89 is rounded to 595 x
    // 842.
    const bool isExact = upright == page.pageSize().sizePoints().toSizeF();
    if (isExact || printer.outputFormat() != QPrinter::PdfFormat)
        return printed;
    return WithPagesOfSize(page.orientation() == QPageLayout::Landscape ? upright.transposed() : upright,
                           printed);
}

} // namespace

bool PrintWhole(QPrinter& printer, const std::function<bool(PdfLayers*)>& print, QString* problem)
{
    const QString path = printer.outputFileName();
    const bool isOnPaper = path.isEmpty() && printer.outputFormat() == QPrinter::NativeFormat;
    if (path.isEmpty() && !isOnPaper)
        return print(nullptr);
    const MemoryFile memory;
    PdfLayers layers;
    printer.setOutputFileName(memory.Path());
    // Placeholders are found again by their colors, which printing in gray changes.
    const bool isPrinted = print(printer.colorMode() == QPrinter::Color ? &layers : nullptr);
    // Restored before the early return, so the caller's path is back on the printer in either
    // case.
    printer.setOutputFileName(path);
    if (!isPrinted)
        return false;
    const QByteArray printed = memory.Content(),
                     whole = isOnPaper && layers.AreNone() ? printed : layers.AppliedTo(printed);
    // Applying the layers failed if it made nothing out of something.
    if (whole.isEmpty() && !printed.isEmpty())
        return false;
    if (isOnPaper)
        return memory.Replace(whole) && SendToPrinter(printer, memory.Path(), problem);
    return ReplaceFile(path, Exact(whole, printer), problem);
}

} // namespace Platform
