/*
 * Hands out temporary folders and writes diagnostic copies into them. Each folder function keeps
 * its path in a static string and passes it to Kept with a function that makes the folder, which
 * runs on first use and again when the folder is gone. The data and image folders lie below the
 * main one, so asking for them can create that too.
 */
#include "BMUtilities/TemporaryFiles.h"

#include "Platform/Clock.h"
#include "Platform/ReplaceFile.h"
#include "Platform/TemporaryFolder.h"
#include "QuorCommon/TGLog.h"

#include <QDir>

#include <cmath>

namespace {

/// Returns the folder, and creates it again if the system has deleted it.
template <typename Make>
QUrl Kept(QString& path, const char* caller, Make make)
{
    if (path.isEmpty() || !QDir(path).exists()) {
        Platform::Error error;
        path = make(error);
        // The failed result has already cleared the stored path, so the next call tries again
        // instead of keeping the shared folder.
        if (path.isEmpty()) {
            TGLogDebug("Couldn't create %s - using the shared folder.  error: %s", caller,
                       qUtf8Printable(error.text));
            return QUrl::fromLocalFile(QDir::tempPath());
        }
    }
    return QUrl::fromLocalFile(path);
}

QString MakeBelow(const QString& name, Platform::Error& error)
{
    // Asking for the parent here recreates it first if needed. If that fails, the subfolder is
    // made in the shared folder.
    const QString path = TemporaryTGDirectory().toLocalFile() + u'/' + name;
    if (QDir().mkpath(path))
        return path;
    error = {u"TemporaryFiles"_qs, 1, path};
    return {};
}

void WriteTemporaryFile(const QByteArray& data, const QString& name, const QString& fileName)
{
    // Format 'f' without decimals keeps all digits: 12.5 seconds of uptime give 12500000, not
    // 1.25e+07.
    const QString folder =
        TemporaryDataDirectory().toLocalFile() + u'/' + name + u'/' + QString::number(Timestamp(), 'f', 0);
    QDir().mkpath(folder);
    const QString path = folder + u'/' + fileName;
    QString problem;
    if (!Platform::ReplaceFile(path, data, &problem))
        TGLogDebug("%s cannot be written, error: %s", qUtf8Printable(path), qUtf8Printable(problem));
}

} // namespace

QUrl TemporaryTGDirectory()
{
    static QString path;
    return Kept(path, "TemporaryTGDirectory()",
                [](Platform::Error& error) { return Platform::TemporaryFolder(u"Tessagram"_qs, &error); });
}

QUrl TemporaryDataDirectory()
{
    static QString path;
    return Kept(path, "TemporaryDataDirectory()",
                [](Platform::Error& error) { return MakeBelow(u"Data"_qs, error); });
}

QUrl TemporaryImageDirectory()
{
    static QString path;
    return Kept(path, "TemporaryImageDirectory()",
                [](Platform::Error& error) { return MakeBelow(u"Images"_qs, error); });
}

QUrl TemporaryImageURL(const QString& name)
{
    // Builds the name only, without creating a file. The same name gives the same URL while the
    // folder stays the same.
    return QUrl::fromLocalFile(TemporaryImageDirectory().toLocalFile() + u"/Image.%1.pdf"_qs.arg(name));
}

QUrl TemporaryRTFURL(const QString& name)
{
    return QUrl::fromLocalFile(TemporaryDataDirectory().toLocalFile() + u"/RTF.%1.pdf"_qs.arg(name));
}

double Timestamp()
{
    // Rounds to whole microseconds: 1.2345678 seconds become 1234568.
    return std::round(Platform::SystemUptime() * 1'000'000);
}

// Writes below TemporaryDataDirectory, not TemporaryImageDirectory.
void WriteTemporaryImageFile(const QByteArray& data, const QString& name, const QString& fileName)
{
    WriteTemporaryFile(data, name, fileName);
}

void WriteTemporaryDataFile(const QByteArray& data, const QString& name, const QString& fileName)
{
    WriteTemporaryFile(data, name, fileName);
}
