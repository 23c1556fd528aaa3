#include "Platform/PropertyList.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <QApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QFile>
#include <QLibrary>
#include <QProcess>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

// Both plug-ins together may add at most a fifth to the startup time. Reading the figures of the People tool
// is not part of it.
//
// A process starts only once, so each round runs a copy of this program that exits after painting its first
// window. The copy finds only the plug-ins that were installed next to it.

namespace {

/// This environment variable is set for the copies.
constexpr const char* kOnlyStart = "TESSAGRAM_ONLY_START";

QDir BuiltPlugIns()
{
    return QCoreApplication::applicationDirPath() + u"/../PlugIns"_qs;
}

/// Exits with the number of plug-ins that have registered their tools.
[[noreturn]] void OnlyStart(int argc, char** argv)
{
    const QApplication application(argc, argv);
    StartTessagram();
    QCoreApplication::processEvents();
    const auto isBound = [](const TGToolID& id) {
        const auto item = TGPickboard::GetToolByToolID(id);
        return item && item->DrawingTool();
    };
    std::_Exit(isBound(kDoorToolID) + isBound(linearMoveToolID));
}

/// A copy of this program with these plug-ins and its own settings.
class Installation
{
public:
    explicit Installation(const QStringList& plugIns) : mPlugInCount(plugIns.size())
    {
        for (const char* folder : {"bin", "PlugIns"})
            QDir(mTree.path()).mkdir(folder);
        QFile::copy(QCoreApplication::applicationFilePath(), Program());
        for (const QString& name : plugIns)
            QFile::copy(BuiltPlugIns().filePath(name), mTree.filePath(u"PlugIns/"_qs + name));
    }

    /// Returns false unless the program started with exactly its plug-ins.
    bool Start()
    {
        qputenv("XDG_CONFIG_HOME", mTree.path().toUtf8());
        qputenv("XDG_DATA_HOME", mTree.path().toUtf8());
        qputenv(kOnlyStart, "1");
        QElapsedTimer timer;
        timer.start();
        const int loaded = QProcess::execute(Program());
        mQuickest = std::min(mQuickest, double(timer.nsecsElapsed()) / 1e6);
        return loaded == mPlugInCount;
    }
    double QuickestMilliseconds() const { return mQuickest; }

private:
    QString Program() const { return mTree.filePath(u"bin/StartUp"_qs); }

    QTemporaryDir mTree;
    qsizetype mPlugInCount;
    double mQuickest = INFINITY;
};

/// Alternates between both, so that other load on the computer affects them equally.
void StartWithoutAndWithPlugIns(benchmark::State& state)
{
    Installation bare({}), whole({u"TessagramDoorsWindows.so"_qs, u"TessagramProTools.so"_qs});
    for (auto _ : state) {
        if (!bare.Start() || !whole.Start())
            return state.SkipWithError("The program did not start as it was installed.");
    }
    state.counters["msWithout"] = bare.QuickestMilliseconds();
    state.counters["msWith"] = whole.QuickestMilliseconds();
    state.counters["percentAdded"] = 100 * (whole.QuickestMilliseconds() / bare.QuickestMilliseconds() - 1);
}
BENCHMARK(StartWithoutAndWithPlugIns)->Iterations(30)->UseRealTime()->Unit(benchmark::kMillisecond);

/// The delay when the People tool is used for the first time.
void ReadFigures(benchmark::State& state)
{
    QLibrary(BuiltPlugIns().filePath(u"TessagramDoorsWindows.so"_qs)).load();
    for (auto _ : state) {
        QFile file(u":/TessagramDoorsWindows/PeopleData.plist"_qs);
        if (!file.open(QFile::ReadOnly) || !Platform::PropertyList::Read(file.readAll()).isValid()) {
            state.SkipWithError("There are no figures.");
            break;
        }
    }
}
BENCHMARK(ReadFigures)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    if (qEnvironmentVariableIsSet(kOnlyStart))
        OnlyStart(argc, argv);
    benchmark::Initialize(&argc, argv);
    const QCoreApplication application(argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
