/*
 * Draws the same 100,000 random lines in three ways: with a bare QPainter, with single calls of
 * GraphicsContext, and with a saved state and a path for each line. All three take their lines
 * from Lines(), their colors from PenColor() and a fresh image from Canvas(), so the differences
 * in time come from the calls alone. The benchmark argument is the line width.
 */
#include "Platform/Graphics/GraphicsContext.h"
#include "Offscreen.h"

#include <QImage>
#include <QPainter>

#include <random>
#include <vector>

// The cost of GraphicsContext for many short lines, compared with a QPainter that draws the same lines with
// the same pens.

namespace {

struct Line
{
    QPointF from;
    QPointF to;
};

constexpr int kLines = 100'000;
constexpr int kLinesWithOnePen = 100;
constexpr double kWidth = 1200, kHeight = 800;

// The fixed seed gives the same lines in every run, and the static keeps them for all benchmarks.
const std::vector<Line>& Lines()
{
    static const std::vector<Line> lines = [] {
        std::mt19937 random(1);
        std::uniform_real_distribution<double> across(0, kWidth), down(0, kHeight), length(-10, 10);
        std::vector<Line> made(kLines);
        for (Line& line : made) {
            line.from = {across(random), down(random)};
            // An end lies at most 10 away in each direction, so lines near the edge may leave the
            // image.
            line.to = line.from + QPointF(length(random), length(random));
        }
        return made;
    }();
    return lines;
}

// The color changes after every 100 lines, in turns of three: 99 is black, 100 red, 250 blue and
// 300 black again.
const Platform::Color& PenColor(int index)
{
    static constexpr Platform::Color colors[] = {Platform::Colors::Black, Platform::Colors::Red,
                                                 Platform::Colors::Blue};
    return colors[index / kLinesWithOnePen % 3];
}

QImage Canvas()
{
    QImage image(int(kWidth), int(kHeight), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    return image;
}

void BarePainter(benchmark::State& state)
{
    const double width = double(state.range(0));
    const std::vector<Line>& lines = Lines();
    QImage image = Canvas();
    for ([[maybe_unused]] auto _ : state) {
        // The painter is created in the loop, so its start and end on the image are part of the
        // time.
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        for (int i = 0; i < kLines; ++i) {
            // The pen is set only when its color changes, whereas the two benchmarks below set
            // color and width for each line.
            if (i % kLinesWithOnePen == 0)
                painter.setPen(
                    QPen(PenColor(i).ToQColor(), width, Qt::SolidLine, Qt::FlatCap, Qt::SvgMiterJoin));
            painter.drawLine(lines[i].from, lines[i].to);
        }
    }
}

void DrawingContext(benchmark::State& state)
{
    const double width = double(state.range(0));
    const std::vector<Line>& lines = Lines();
    QImage image = Canvas();
    for ([[maybe_unused]] auto _ : state) {
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        for (int i = 0; i < kLines; ++i) {
            context.SetStrokePaint(PenColor(i));
            context.SetLineWidth(width);
            context.StrokeLine(lines[i].from, lines[i].to);
        }
    }
}

/// Like objects are drawn: each saves the state, sets its pen and draws a path.
void DrawingContextWithPaths(benchmark::State& state)
{
    const double width = double(state.range(0));
    const std::vector<Line>& lines = Lines();
    QImage image = Canvas();
    for ([[maybe_unused]] auto _ : state) {
        Platform::GraphicsContext context(&image, Platform::GraphicsContext::Axis::Down);
        for (int i = 0; i < kLines; ++i) {
            context.Save();
            context.SetStrokePaint(PenColor(i));
            context.SetLineWidth(width);
            context.MoveTo(lines[i].from);
            context.LineTo(lines[i].to);
            context.DrawPath(Platform::PathMode::Stroke);
            // Restoring drops the color and width set since Save, so the next line has to set both
            // again.
            context.Restore();
        }
    }
}

// Keep the arguments of the three equal, as only results for the same width can be compared.
BENCHMARK(BarePainter)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);
BENCHMARK(DrawingContext)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);
BENCHMARK(DrawingContextWithPaths)->Arg(1)->Arg(2)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
