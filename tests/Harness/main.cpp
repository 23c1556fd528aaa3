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
    unsetenv("LANGUAGE"); // would still translate the system's messages
}

// Every test process has its own user folders, so that tests can run in parallel and never change the user's
// files.
int main(int argc, char** argv)
{
    // Both are removed after the preferences, also static, have been saved there. The second one is for
    // sockets: their paths have at most some 100 letters, and TMPDIR may be long.
    static const QTemporaryDir home, session(u"/tmp/tests-XXXXXX"_qs);
    for (const QTemporaryDir* each : {&home, &session})
        if (!each->isValid()) {
            std::fprintf(stderr, "There is no temporary folder for the tests: %s\n",
                         qUtf8Printable(each->errorString()));
            return EXIT_FAILURE;
        }
    for (const char* name : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME"}) {
        const QString folder = home.filePath(QString::fromLatin1(name).toLower());
        QDir().mkpath(folder);
        qputenv(name, folder.toUtf8());
    }
    qputenv("XDG_RUNTIME_DIR", session.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");

    testing::InitGoogleMock(&argc, argv);
    QApplication application(argc, argv);
    QFont::insertSubstitution(u"Sans Serif"_qs, u"DejaVu Sans"_qs); // whatever font the desktop has
    const int result = RUN_ALL_TESTS();
    Platform::WaitForRenderingInBackground();
    return result;
}
