#include "Platform/Pdf/PdfRenderings.h"

#include <QApplication>
#include <QDir>
#include <QFont>
#include <QTemporaryDir>

#include <gmock/gmock.h>

#ifdef TESSAGRAM_SANITIZE_THREADS
/// Qt is built without the sanitizer, which therefore doesn't see Qt's locks and reports false data races.
/// Reports that begin in Qt's libraries are ignored.
extern "C" const char* __tsan_default_options()
{
    return "ignore_noninstrumented_modules=1:external_symbolizer_path=" SYMBOLIZER;
}
#endif

/// Tests expect English texts and numbers, whatever the language of the desktop. Runs before the tests'
/// global variables are initialized, since these may already ask for the locale.
[[gnu::constructor(101)]] static void UseTheSameLocaleEverywhere()
{
    setenv("LC_ALL", "C.UTF-8", true);
}

// Every test process has its own user folders, so that tests can run in parallel and never change the user's
// files.
int main(int argc, char** argv)
{
    static const QTemporaryDir home; // is removed after the preferences, also static, have been saved there
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_RUNTIME_DIR"}) {
        const QString folder = home.filePath(QString::fromLatin1(name).toLower());
        QDir().mkpath(folder);
        QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        qputenv(name, folder.toUtf8());
    }
    qputenv("QT_QPA_PLATFORM", "offscreen");

    testing::InitGoogleMock(&argc, argv);
    QApplication application(argc, argv);
    QFont::insertSubstitution(u"Sans Serif"_qs, u"DejaVu Sans"_qs); // whatever font the desktop has
    const int result = RUN_ALL_TESTS();
    Platform::WaitForRenderingInBackground();
    return result;
}
