#include "Offscreen.h"
#include "ShortLines.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGIterators.h"

// Finding a closed area among a million objects may take at most ten box queries longer than with the room
// alone.

namespace {

constexpr double kSide = 10'000;
constexpr TGRect kRoom(5000, 5000, 5200, 5150);

/// A drawing that is completely visible: a room with a round bay, and short lines everywhere else.
TGDB* NewDrawing(std::size_t others)
{
    auto* db = new TGDB;
    db->SetViewRect({0, 0, kSide, kSide});
    const auto add = [db](const TGLine& ends) {
        TGObject line(TGObjectType::line);
        line.SetLine(ends);
        db->CurrentList().Append(db, line)->Extents();
    };
    TGRect clear = kRoom;
    clear.Outset(20);
    for (const TGLine& line : Lines(others, kSide)) {
        if (!clear.Contains(line.p1))
            add(line);
    }
    for (int side = 0; side < 4; ++side)
        add({kRoom.GetPt(side), kRoom.GetPt(side + 1)});
    TGObject bay(TGObjectType::oval);
    bay.SetDataRect({kRoom.MidRight(), 50, 50});
    db->CurrentList().Append(db, bay);
    return db;
}

TGDB* Drawing(bool crowded)
{
    static TGDB* const drawings[] = {NewDrawing(0), NewDrawing(1'000'000)};
    return drawings[crowded];
}

void Flood(benchmark::State& state, bool crowded)
{
    TGDB* const db = Drawing(crowded);
    for (auto _ : state) {
        if (!FindClosedArea(db, kRoom.MidPt()))
            return state.SkipWithError("the room was not found");
    }
}
BENCHMARK_CAPTURE(Flood, FigureAlone, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Flood, AmongAMillion, true)->Unit(benchmark::kMicrosecond);

void BoxQuery(benchmark::State& state)
{
    TGDB* const db = Drawing(true);
    for (auto _ : state) {
        TGObjectIterator objects(db, false, &TGObject::VisibleObjectTest, AllLayers);
        for (objects.Within(kRoom); objects.Next();)
            benchmark::DoNotOptimize(objects.Object());
    }
}
BENCHMARK(BoxQuery)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
