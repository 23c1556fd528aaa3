#pragma once

#include "Platform/Graphics/GraphicsContext.h"
#include "ShortLines.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

/// It crosses the row of lines, and no others.
constexpr TGLine kStroke({0, 500}, {kPageSide, 500});

/// 100,000 lines, of which so many stand in a row across the page. The others lie below it.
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

/// Each frame tells how many lines the stroke crosses.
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
