#include "Offscreen.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

#include "ShortLines.h"

// The cost of repainting: a whole drawing of plain lines compared with a QPainter, and a small part of a
// large drawing compared with a drawing of that part only.

namespace {

/// The lines as objects, or only those in a part of the drawing.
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

BENCHMARK(BarePainter)->Unit(benchmark::kMillisecond);

/// May take at most twice as long as BarePainter.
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

/// May take at most five times as long as PartAlone.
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
    RunOffscreen(argc, argv);
}
