/*
 * Finds the program, its resources and the user's data, starts neighbouring programs and compares
 * files for sorting. FindSecondaryPreferencesFolderURL() builds on FindPrefsFile(), which only
 * composes a path and doesn't touch the disk for the file itself.
 */
#include "BMUtilities/ApplicationFiles.h"

#include "Kitextras/Files.h"
#include "QuorCommon/TGLog.h"

#include <QCoreApplication>
#include <QDir>
#include <QProcess>

QUrl ApplicationURL()
{
    return QUrl::fromLocalFile(QCoreApplication::applicationFilePath());
}

QUrl ApplicationParentURL()
{
    return QUrl::fromLocalFile(QCoreApplication::applicationDirPath());
}

QUrl ApplicationResourcesURL()
{
    return QUrl("qrc:/Tessagram");
}

void LaunchApplication(const QString& name)
{
    const QString program = QDir(QCoreApplication::applicationDirPath()).filePath(name);
    QProcess process;
    process.setProgram(program);
    // Being detached, the program goes on running after the local QProcess is destroyed.
    if (!process.startDetached())
        TGLogError("fileURL: %s,\nerror: %s", qUtf8Printable(program), qUtf8Printable(process.errorString()));
}

QUrl FindPrefsFile(const QString& name)
{
    const QString folder = ApplicationSupportPath();
    // Without this test, the name alone would become a path relative to the current directory.
    return folder.isNull() ? QUrl() : QUrl::fromLocalFile(QDir(folder).filePath(name));
}

QUrl FindSecondaryPreferencesFolderURL(const QString& name, bool create)
{
    const QUrl url = FindPrefsFile(name);
    // mkpath() also succeeds if the folder exists. After a failure the URL is still returned, so
    // it doesn't prove that the folder is there.
    if (create && !QDir().mkpath(url.toLocalFile()))
        TGLogError("The folder %s could not be made.", qUtf8Printable(url.toLocalFile()));
    return url;
}

int URLCompareSize(const QUrl& left, const QUrl& right)
{
    return FileSize(left) < FileSize(right) ? -1 : 1;
}

int URLCompareDate(const QUrl& left, const QUrl& right)
{
    const QDateTime leftDate = ModificationDate(left), rightDate = ModificationDate(right);
    return leftDate == rightDate ? 0 : leftDate < rightDate ? -1 : 1;
}

int URLCompareName(const QUrl& left, const QUrl& right)
{
    return QString::compare(left.fileName(), right.fileName());
}
