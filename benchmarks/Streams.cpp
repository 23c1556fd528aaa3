/*
 * Measures how fast a million doubles pass through a TGSimpleStream. WriteDoubles fills a new
 * stream in each round, and ReadDoubles reads back bytes that were written before the timing
 * began. SwapAndAppend does the bare work of writing with a plain vector.
 */
#include "Tessagramdb/Files/TGSimpleStream.h"

#include <QtEndian>

#include <benchmark/benchmark.h>

#include <bit>
#include <vector>

namespace {

constexpr int kCount = 1'000'000;

/// For comparison: writing to the stream may take at most 1.5 times as long.
void SwapAndAppend(benchmark::State& state)
{
    for (auto _ : state) {
        // Nothing is reserved, so the time includes the repeated growth of the vector.
        std::vector<quint64> bytes;
        for (int i = 0; i < kCount; ++i)
            bytes.push_back(qToBigEndian(std::bit_cast<quint64>(double(i))));
        benchmark::DoNotOptimize(bytes.data());
    }
}
BENCHMARK(SwapAndAppend)->Unit(benchmark::kMillisecond);

void WriteDoubles(benchmark::State& state)
{
    for (auto _ : state) {
        TGSimpleStream stream(TGStreamBase::kNoHeader);
        for (int i = 0; i < kCount; ++i)
            stream.PutDouble(i);
        benchmark::DoNotOptimize(stream.StreamSize());
    }
}
BENCHMARK(WriteDoubles)->Unit(benchmark::kMillisecond);

void ReadDoubles(benchmark::State& state)
{
    TGSimpleStream out(TGStreamBase::kNoHeader);
    for (int i = 0; i < kCount; ++i)
        out.PutDouble(i);
    const QByteArray data = out.StreamData();
    for (auto _ : state) {
        // A new stream over the same bytes lets each round read from the beginning.
        TGSimpleStream stream(data, TGStreamBase::kNoHeader);
        // The sum uses each value, so the compiler cannot discard the results of reading.
        double sum = 0;
        for (int i = 0; i < kCount; ++i)
            sum += stream.GetDouble();
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(ReadDoubles)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
