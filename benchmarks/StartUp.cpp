#include "Platform/PropertyList.h"
#include "Tessagram/Application/StartAndEnd.h"

#include <QApplication>
#include <QDir>
#include <QFile>
#include <QLibrary>
#include <QProcess>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

// Both plug-ins together add at most a fifth to the start, and the figures are no part of it.
//
// A process starts once. So each round runs a copy of this program, which ends when its first window has been
// painted; the copy finds plug-ins only where the round has put them beside it.

namespace {

/// In the environment of a copy.
constexpr const char* kOnlyStart = "TESSAGRAM_ONLY_START";

QDir BuiltPlugIns()
{
    return QCoreApplication::applicationDirPath() + u"/../PlugIns"_qs;
}

[[noreturn]] void OnlyStart(int argc, char** argv)
{
    const QApplication application(argc, argv);
    StartTessagram();
    QCoreApplication::processEvents();
    std::_Exit(EXIT_SUCCESS);
}

void Start(benchmark::State& state, const QStringList& plugIns)
{
    const QTemporaryDir tree;
    const QString program = tree.filePath(u"bin/StartUp"_qs);
    bool isReady = QDir(tree.path()).mkdir(u"bin"_qs) && QDir(tree.path()).mkdir(u"PlugIns"_qs) &&
                   QFile::copy(QCoreApplication::applicationFilePath(), program);
    for (const QString& name : plugIns)
        isReady &= QFile::copy(BuiltPlugIns().filePath(name), tree.filePath(u"PlugIns/"_qs + name));
    qputenv("XDG_CONFIG_HOME", tree.path().toUtf8());
    qputenv("XDG_DATA_HOME", tree.path().toUtf8());
    qputenv(kOnlyStart, "1");

    for (auto _ : state) {
        if (!isReady || QProcess::execute(program) != EXIT_SUCCESS) {
            state.SkipWithError("The program did not start.");
            break;
        }
    }
}
BENCHMARK_CAPTURE(Start, WithoutPlugIns, QStringList())
    ->Iterations(20)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Start, WithBothPlugIns, QStringList({"TessagramDoorsWindows.so", "TessagramProTools.so"}))
    ->Iterations(20)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

/// What the people tool pays at its first use.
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
