/*
 * Starts the program offscreen with a temporary home for its settings, runs the benchmarks and
 * then closes all documents.
 */
#pragma once

#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QApplication>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

#include <functional>

/// The main function of benchmarks that need the whole program, with its own settings.
inline void RunInWholeProgram(
    int argc, char** argv, const std::function<void()>& run = [] { benchmark::RunSpecifiedBenchmarks(); })
{
    const QTemporaryDir home;
    // Must come before the application starts, or it could read the user's own settings.
    qputenv("XDG_CONFIG_HOME", home.path().toUtf8());
    qputenv("XDG_DATA_HOME", home.path().toUtf8());
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    benchmark::Initialize(&argc, argv);
    const QApplication application(argc, argv);
    StartTessagram();
    run();
    // Ends only because a deleted document leaves this list.
    while (!TGDBDocument::OpenDocuments().empty())
        delete TGDBDocument::OpenDocuments().back();
}
