#pragma once

#include <QApplication>
#include <benchmark/benchmark.h>

/// The main function of benchmarks that paint, but don't need the whole program.
inline void RunOffscreen(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
