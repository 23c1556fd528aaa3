// Geometry classes compared with the same calculations on plain doubles: both must take the same time.

#include "QuorCommon/PolygonClip.h"
#include "QuorCommon/TGMatrix3x3.h"

#include <benchmark/benchmark.h>

#include <vector>

namespace {

// With two doubles each, 4096 Plain structures take 64 KB. A much larger count would measure
// memory access instead of arithmetic.
constexpr int sCount = 4096; // fits into the processor's cache

struct Plain
{
    // The brace initializers below rely on this order, v before h.
    double v, h;
};

std::vector<TGPoint> Points()
{
    std::vector<TGPoint> points;
    for (int i = 0; i < sCount; ++i)
        points.emplace_back(i * 0.5, i * 0.25);
    return points;
}

std::vector<Plain> PlainPoints()
{
    std::vector<Plain> points;
    for (const TGPoint& point : Points())
        points.push_back({point.v, point.h});
    return points;
}

void PointSums(benchmark::State& state)
{
    std::vector<TGPoint> points = Points();
    // The first argument is h and the second is v, so PointSumsPlain adds 2 to v and 1 to h.
    const TGPoint step(1, 2);
    for (auto _ : state) {
        // The points keep their values between rounds, but repeated halving only draws them toward
        // -step: an h of 3 becomes 1, 0, -0.5 and so on toward -1. The numbers therefore stay
        // finite in a run of any length.
        for (TGPoint& point : points)
            point = (point + step) * 0.5 - step;
        // Exposing the address and then clobbering memory makes the compiler store the results in
        // each round. Without both it could drop the loop.
        benchmark::DoNotOptimize(points.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PointSums);

void PointSumsPlain(benchmark::State& state)
{
    std::vector<Plain> points = PlainPoints();
    for (auto _ : state) {
        for (Plain& point : points)
            point = {(point.v + 2) * 0.5 - 2, (point.h + 1) * 0.5 - 1};
        benchmark::DoNotOptimize(points.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(PointSumsPlain);

void RectBounds(benchmark::State& state)
{
    const std::vector<TGPoint> points = Points();
    for (auto _ : state) {
        const TGRect bounds = PointBounds<double>(points);
        benchmark::DoNotOptimize(&bounds);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(RectBounds);

void RectBoundsPlain(benchmark::State& state)
{
    const std::vector<Plain> points = PlainPoints();
    for (auto _ : state) {
        // Starting from the first point requires a vector that is not empty, which sCount
        // guarantees.
        double top = points[0].v, left = points[0].h, bottom = top, right = left;
        for (const Plain& point : points) {
            top = std::min(top, point.v);
            left = std::min(left, point.h);
            bottom = std::max(bottom, point.v);
            right = std::max(right, point.h);
        }
        // The array gives the four results one address, so they must be written to memory just as
        // the TGRect is in RectBounds.
        const double bounds[] = {top, left, bottom, right};
        benchmark::DoNotOptimize(&bounds);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(RectBoundsPlain);

void MatrixTransforms(benchmark::State& state)
{
    std::vector<TGPoint> points = Points();
    const TGMatrix3x3 matrix = TGMatrix3x3().Rotate(0.1, {7, 8});
    for (auto _ : state) {
        for (TGPoint& point : points)
            point.Transform(matrix);
        benchmark::DoNotOptimize(points.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(MatrixTransforms);

void MatrixTransformsPlain(benchmark::State& state)
{
    std::vector<Plain> points = PlainPoints();
    double a, b, c, d, tx, ty;
    // The coefficients come from the same matrix as in MatrixTransforms, so both loops calculate
    // h' = a*h + c*v + tx and v' = b*h + d*v + ty.
    TGMatrix3x3().Rotate(0.1, {7, 8}).Value(a, b, c, d, tx, ty);
    for (auto _ : state) {
        for (Plain& point : points)
            point = {b * point.h + d * point.v + ty, a * point.h + c * point.v + tx};
        benchmark::DoNotOptimize(points.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(MatrixTransformsPlain);

void ClipHatchLines(benchmark::State& state)
{
    TGPoly outline;
    // The radius alternates between 100 and 80 while the angle grows by 1.8 degrees, which gives a
    // star with 100 tips.
    for (int i = 0; i < 200; ++i) {
        TGPoint point(i % 2 ? 80 : 100, 0);
        point.Rotate(i * 2 * std::numbers::pi / 200);
        outline.Append(point);
    }
    outline.Close();
    for (auto _ : state) {
        // One round clips 200 slanted lines. The first runs from (-100, -100) to (100, -50).
        for (int v = -100; v < 100; ++v)
            benchmark::DoNotOptimize(outline.Clip({TGPoint(-100, v), TGPoint(100, v + 50)}));
    }
}
BENCHMARK(ClipHatchLines)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
