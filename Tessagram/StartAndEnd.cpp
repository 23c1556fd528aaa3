/*
 * Runs two fixed lists of steps, one when the program starts and one as it quits, and times each
 * step. StartTessagram() connects the end list to aboutToQuit before it runs the start list, so
 * the QApplication must exist by then.
 */
#include "Tessagram/StartAndEnd.h"

#include "BMUtilities/AbortThread.h"
#include "BMUtilities/SystemExtensions.h"
#include "Platform/Defaults.h"
#include "Platform/TemporaryFolder.h"
#include "QuorCommon/TGLog.h"
#include "Tessagram/TGDrawingWindow.h"

#include <QApplication>
#include <QDir>

namespace {

struct Step
{
    const char* name;
    void (*run)();
};

void MakeFolderForGeneratedImages()
{
    const QString folder = Platform::TemporaryFolder("Tessagram");
    // QDir takes an empty path as the current directory, so without the null check the folder
    // could end up there. mkpath also succeeds if the folder exists already.
    if (folder.isNull() || !QDir(folder).mkpath("GeneratedImages"))
        TGLogError("There is no folder for generated images.");
}

void OpenFirstWindow()
{
    (new TGDrawingWindow)->show();
}

void SavePreferences()
{
    Platform::Error error;
    if (!Platform::Defaults::Standard().Save(&error))
        TGLogError("Preferences were not saved: %s", qUtf8Printable(error.text));
}

// What stands further down may rely on what stands above it. A step that fails says so itself; the others
// still run.
constexpr Step kStartSteps[] = {
    {"folder for generated images", MakeFolderForGeneratedImages},
    {"system extensions", InitSystemExtensions},
    {"first window", OpenFirstWindow},
};

constexpr Step kEndSteps[] = {
    {"preferences", SavePreferences},
};

template <size_t Count>
void Run(const Step (&steps)[Count])
{
    for (const Step& step : steps) {
        // A new timer for each step, so that no time includes the steps before it.
        const StTimer timer;
        step.run();
        timer.LogElapsedTime_(step.name);
    }
}

} // namespace

void StartTessagram()
{
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, qApp, [] { Run(kEndSteps); });
    Run(kStartSteps);
}
