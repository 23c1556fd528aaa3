#include "Platform/PrintToFile.h"

#include "Platform/Pdf/PdfLayers.h"
#include "Platform/Pdf/PdfPageSize.h"
#include "Platform/PrintInfo.h"
#include "Platform/ReplaceFile.h"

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

    QString Path() const { return QStringLiteral("/proc/self/fd/%1").arg(mFile); }
    QByteArray Content() const
    {
        QFile file(Path());
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }

private:
    int mFile;
};

/// The printed file with page sizes that are not rounded to whole points.
QByteArray Exact(const QByteArray& printed, const QPrinter& printer)
{
    const QPageLayout page = printer.pageLayout();
    const QSizeF upright = ExactSize(page.pageSize());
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
    if (path.isEmpty())
        return print(nullptr);
    const MemoryFile memory;
    PdfLayers layers;
    printer.setOutputFileName(memory.Path());
    // Placeholders are found again by their colors, which printing in gray changes.
    const bool keepsLayers =
        printer.outputFormat() == QPrinter::PdfFormat && printer.colorMode() == QPrinter::Color;
    const bool isPrinted = print(keepsLayers ? &layers : nullptr);
    printer.setOutputFileName(path);
    if (!isPrinted)
        return false;
    const QByteArray printed = memory.Content(),
                     whole = layers.AreNone() ? printed : layers.AppliedTo(printed);
    return (printed.isEmpty() || !whole.isEmpty()) && ReplaceFile(path, Exact(whole, printer), problem);
}

} // namespace Platform
