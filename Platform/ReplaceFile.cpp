#include "Platform/ReplaceFile.h"

#include <QSaveFile>

namespace Platform {

namespace {

bool WriteAll(QSaveFile& file, const QByteArray& content)
{
    for (qint64 written = 0; written < content.size();) {
        const qint64 count = file.write(content.constData() + written, content.size() - written);
        if (count <= 0)
            return false;
        written += count;
    }
    return true;
}

} // namespace

bool ReplaceFile(const QString& path, const QByteArray& content, QString* problem)
{
    QSaveFile file(path);
    // Unbuffered, since commit does not notice when what was left in a buffer finds no room on the disk.
    if (file.open(QSaveFile::WriteOnly | QSaveFile::Unbuffered) && WriteAll(file, content) && file.commit())
        return true;
    if (problem)
        *problem = file.errorString();
    return false;
}

} // namespace Platform
