#pragma once

#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

/// Crosses the lines in the row, and no others.
constexpr TGLine kStroke({0, 500}, {kPageSide, 500});

/// Creates a drawing of 100,000 lines. The given number of them are in a row across the page, the others
/// below it.
inline TGDB* DrawingWithRow(int crossed)
{
    auto* const db = new TGDB;
    TGObject object(TGObjectType::line);
    const auto add = [&](const TGLine& line) {
        object.SetLine(line);
        db->CurrentList().Append(db, object)->Extents();
    };
    for (const TGLine& line : Lines(100'000 - size_t(crossed), 10'000))
        add(line + TGPoint(0, kPageSide));
    for (int number = 0; number < crossed; ++number) {
        const double h = (number + 0.5) * kPageSide / crossed;
        add({{h, 490}, {h, 510}});
    }
    return db;
}

/// `frame` returns the number of lines that the stroke crosses.
template <typename Frame>
void StrokeFrames(benchmark::State& state, TGDB& db, long crossed, Frame frame)
{
    QImage page = Page();
    Platform::GraphicsContext context(&page, Platform::GraphicsContext::Axis::Down);
    const auto env = TGStrokeworks::Create(&context, 1, true, 0.1);
    for (auto _ : state)
        if (frame(&db, env.get()) != crossed)
            state.SkipWithError("The stroke crosses other lines.");
}
