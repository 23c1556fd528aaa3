#include "Offscreen.h"
#include "ShortLines.h"
#include "TessagramPro/Tools/Join/JoinPathList.h"
#include "Tessagramdb/DB/TGDB.h"

// Pressing the mouse button with the join tool, among 100,000 lines. A chain of 1,000 lines may take at most
// three times as long as a chain of 10.

namespace {

void FindChain(benchmark::State& state)
{
    constexpr double kSide = 10'000;
    TGDB db;
    TGObject line(TGObjectType::line);
    const auto add = [&](const TGLine& ends) {
        line.SetLine(ends);
        db.CurrentList().Append(&db, line);
    };
    for (const TGLine& ends : Lines(100'000, kSide))
        add(ends);
    const auto first = (unsigned long)db.CurrentList().size();
    for (int i = 0; i < state.range(0); ++i)
        add({{i * 5.0, -100}, {(i + 1) * 5.0, -100}});
    const TGObjectSpec picked(first, db.CurrentList());
    for (auto _ : state) {
        const JoinPathList found(&db, picked, {0, -100});
        if (found.Paths().size() != 1 || std::ssize(found.Paths()[0].Objects()) != state.range(0))
            state.SkipWithError("The chain was not found.");
    }
}
BENCHMARK(FindChain)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
