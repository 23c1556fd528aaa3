/*
 * Reads the headers and .cpp files below the program's library folders into a map, with paths
 * relative to the parent of the tests folder as keys.
 */
#include "Harness/ProgramSources.h"

#include <QDir>
#include <QDirIterator>

QMap<QString, QString> ProgramSources()
{
    QMap<QString, QString> sources;
    const QDir root(QStringLiteral(TESTS_FOLDER "/.."));
    for (const QString& library : root.entryList({u"Tessagram*"_qs, u"BMUtilities"_qs}, QDir::Dirs)) {
        QDirIterator files(root.filePath(library), {u"*.cpp"_qs, u"*.h"_qs}, QDir::Files,
                           QDirIterator::Subdirectories);
        while (files.hasNext()) {
            QFile file(files.next());
            // A file that can't be opened is left out silently.
            if (file.open(QFile::ReadOnly))
                sources[root.relativeFilePath(file.fileName())] = QString::fromUtf8(file.readAll());
        }
    }
    return sources;
}
