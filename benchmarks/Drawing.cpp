#include "Platform/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QGuiApplication>
#include <QImage>
#include <QPainter>
#include <benchmark/benchmark.h>

#include <random>

// What a redraw costs: of a whole drawing of plain lines, on top of the painter, and of a small part of a
// large drawing, on top of that part alone.

namespace {

constexpr int kPageSide = 1000;
constexpr std::size_t kLinesInOnePen = 100;
constexpr double kWidths[] = {0.5, 1, 2};

QImage Page()
{
    return QImage(kPageSide, kPageSide, QImage::Format_ARGB32_Premultiplied);
}

std::vector<TGLine> Lines(std::size_t count, double side)
{
    std::mt19937 random(1);
    std::uniform_real_distribution<double> place(0, side), length(-8, 8);
    std::vector<TGLine> lines(count);
    for (TGLine& line : lines) {
        line.p1 = {place(random), place(random)};
        line.p2 = line.p1 + TGPoint(length(random), length(random));
    }
    return lines;
}

/// The lines as objects, or those of them that lie in a part.
TGObjectList Drawing(const std::vector<TGLine>& lines, const TGRect* part = nullptr)
{
    TGObjectList list;
    TGObject object(TGObjectType::line);
    for (std::size_t i = 0; i < lines.size(); ++i) {
        if (i % kLinesInOnePen == 0)
            object.SetLineWidth(kWidths[i / kLinesInOnePen % 3]);
        if (part && !NaiveSectTRect(lines[i].Bounds(), *part))
            continue;
        object.SetLine(lines[i]);
        list.Append(nullptr, object)->Extents();
    }
    return list;
}

void Redraw(QImage& page, const TGObjectList& list, const TGRect& dirty)
{
    Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
    const std::unique_ptr<TGStrokeworks> env = TGStrokeworks::Create(&context, 1, true, 0.1);
    env->SetFillColor(Platform::Colors::White);
    env->FillRect(dirty);
    DrawList(env.get(), list, &dirty);
}

void AllLinesByPainter(benchmark::State& state)
{
    const std::vector<TGLine> lines = Lines(100'000, kPageSide);
    QImage page = Page();
    for (auto _ : state) {
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.fillRect(page.rect(), Qt::white);
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (i % kLinesInOnePen == 0)
                painter.setPen(QPen(Qt::black, kWidths[i / kLinesInOnePen % 3], Qt::SolidLine, Qt::RoundCap,
                                    Qt::SvgMiterJoin));
            painter.drawLine(QLineF(lines[i].p1, lines[i].p2));
        }
    }
}
BENCHMARK(AllLinesByPainter)->Unit(benchmark::kMillisecond);

/// At most twice the painter's time.
void AllLines(benchmark::State& state)
{
    const TGObjectList list = Drawing(Lines(100'000, kPageSide));
    QImage page = Page();
    for (auto _ : state)
        Redraw(page, list, TGRect(0, 0, kPageSide, kPageSide));
}
BENCHMARK(AllLines)->Unit(benchmark::kMillisecond);

constexpr double kLargeSide = 10'000;
constexpr TGRect kPart(0, 0, 316, 316); // a thousandth of the area

void PartAlone(benchmark::State& state)
{
    const TGObjectList list = Drawing(Lines(1'000'000, kLargeSide), &kPart);
    QImage page = Page();
    for (auto _ : state)
        Redraw(page, list, kPart);
}
BENCHMARK(PartAlone)->Unit(benchmark::kMillisecond);

/// At most five times the time of the part alone.
void PartOfLargeDrawing(benchmark::State& state)
{
    const TGObjectList list = Drawing(Lines(1'000'000, kLargeSide));
    QImage page = Page();
    for (auto _ : state)
        Redraw(page, list, kPart);
}
BENCHMARK(PartOfLargeDrawing)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
