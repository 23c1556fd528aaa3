/*
 * Draws the same lines on a white page with a bare QPainter and through TGStrokeworks, so that the
 * difference is the cost of the latter.
 */
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"

#include "ShortLines.h"

// The cost of TGStrokeworks compared with a QPainter: 100,000 short lines in a few pens.

namespace {

BENCHMARK(BarePainter)->Unit(benchmark::kMillisecond);

void Strokeworks(benchmark::State& state)
{
    const std::vector<TGLine> lines = Lines(100'000, kPageSide);
    QImage page = Page();
    for (auto _ : state) {
        // The context and the strokeworks are created anew in each round, as BarePainter does with
        // its painter, so both times include the setup.
        Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
        const std::unique_ptr<TGStrokeworks> strokeworks = TGStrokeworks::Create(&context, 1, true, 0.01);
        strokeworks->SetFillColor(Platform::Colors::White);
        strokeworks->FillRect(QRectF(page.rect()));
        for (std::size_t i = 0; i < lines.size(); ++i) {
            // The color is set again with each width although it stays black, because BarePainter
            // also replaces its whole pen here.
            if (i % kLinesInOnePen == 0) {
                strokeworks->SetStrokeColor(Platform::Colors::Black);
                strokeworks->SetLineWidth(kWidths[i / kLinesInOnePen % 3]);
            }
            strokeworks->StrokeLine(lines[i].p1, lines[i].p2);
        }
    }
}
BENCHMARK(Strokeworks)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
