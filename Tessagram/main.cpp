#include "Platform/X11Windows.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/Application/CommandLine.h"
#include "Tessagram/Application/LaterStarts.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Application/TGApplication.h"

#include <QDir>
#include <QThread>

#include <cstdio>
#include <cstdlib>

namespace {

int RunApplication(int argc, char** argv)
{
    QThread::currentThread()->setObjectName("Tessagram10 main-thread");
    InitLogging(true, true, true);
    constexpr char kChosenDisplay[] = "QT_QPA_PLATFORM";
    const bool prefersX11 =
        !qEnvironmentVariableIsSet(kChosenDisplay) && !qEnvironmentVariableIsEmpty("DISPLAY");
    if (prefersX11) { // X11 lets the program position palettes and keep them above drawings
        qputenv(kChosenDisplay, "xcb;wayland");
        Platform::WaitForScaleOfScreen();
    }
    TGApplication application(argc, argv);
    if (prefersX11)
        qunsetenv(kChosenDisplay); // programs started from here choose for themselves
    const CommandLine line;
    if (!line.problem.isEmpty()) {
        constexpr int kWrongUse = 2;
        std::fprintf(stderr, "%s Try --help.\n", qUtf8Printable(line.problem));
        return kWrongUse;
    }
    const QStringList files = Platform::BringOpenFilesToFront(line.files);
    if (files.isEmpty() && !line.files.isEmpty())
        return 0;
    ListenToLaterStarts();
    if (OpenInRunningProgram(files))
        return 0;
    StartTessagram(files);
    // File managers start the program in the file's folder, and its disk could not be ejected.
    QDir::setCurrent(QDir::homePath());
    EndWithTheSession();
    return application.exec();
}

} // namespace

int main(int argc, char** argv)
{
    if (AnswerCommandLine(argc, argv))
        return 0;
    const int result = RunApplication(argc, argv);
    std::fflush(nullptr);
    std::_Exit(result); // skips waiting for a thread that may still render a large PDF page for a minute
}
