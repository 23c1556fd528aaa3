#include "Platform/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"

#include <QImage>
#include <QPainter>
#include <benchmark/benchmark.h>

#include <random>

// What the drawing surface costs on top of the painter: 100,000 short lines in a few pens.

namespace {

struct ShortLine
{
    TGPoint from;
    TGPoint to;
};

std::vector<ShortLine> ShortLines()
{
    std::mt19937 random(1);
    std::uniform_real_distribution<double> place(0, 1000), length(-8, 8);
    std::vector<ShortLine> lines(100000);
    for (ShortLine& line : lines) {
        line.from = {place(random), place(random)};
        line.to = line.from + TGPoint(length(random), length(random));
    }
    return lines;
}

QImage Page()
{
    return QImage(1000, 1000, QImage::Format_ARGB32_Premultiplied);
}

constexpr std::size_t kLinesInOnePen = 100;
constexpr double kWidths[] = {0.5, 1, 2};

void BarePainter(benchmark::State& state)
{
    const std::vector<ShortLine> lines = ShortLines();
    QImage page = Page();
    for (auto _ : state) {
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillRect(page.rect(), Qt::white);
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (i % kLinesInOnePen == 0)
                painter.setPen(QPen(Qt::black, kWidths[i / kLinesInOnePen % 3], Qt::SolidLine, Qt::RoundCap,
                                    Qt::SvgMiterJoin));
            painter.drawLine(QLineF(lines[i].from, lines[i].to));
        }
    }
}
BENCHMARK(BarePainter)->Unit(benchmark::kMillisecond);

void Strokeworks(benchmark::State& state)
{
    const std::vector<ShortLine> lines = ShortLines();
    QImage page = Page();
    for (auto _ : state) {
        Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
        const std::unique_ptr<TGStrokeworks> strokeworks = TGStrokeworks::Create(&context, 1, true, 0.01);
        strokeworks->SetFillColor(Platform::Colors::White);
        strokeworks->FillRect(QRectF(page.rect()));
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (i % kLinesInOnePen == 0) {
                strokeworks->SetStrokeColor(Platform::Colors::Black);
                strokeworks->SetLineWidth(kWidths[i / kLinesInOnePen % 3]);
            }
            strokeworks->StrokeLine(lines[i].from, lines[i].to);
        }
    }
}
BENCHMARK(Strokeworks)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
