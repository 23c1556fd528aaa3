#include "Platform/PrintToFile.h"

#include "Platform/ReplaceFile.h"

#include <QFile>
#include <QPrinter>

#include <sys/mman.h>
#include <unistd.h>

namespace Platform {

namespace {

/// A path that leads to no disk. Printers write to nothing but paths, and don't notice what gets lost there.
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

} // namespace

bool PrintWhole(QPrinter& printer, const std::function<bool()>& print, QString* problem)
{
    const QString path = printer.outputFileName();
    if (path.isEmpty())
        return print();
    const MemoryFile memory;
    printer.setOutputFileName(memory.Path());
    const bool isPrinted = print();
    printer.setOutputFileName(path);
    return isPrinted && ReplaceFile(path, memory.Content(), problem);
}

} // namespace Platform
