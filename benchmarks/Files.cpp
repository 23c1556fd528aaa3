/*
 * Measures four operations on the same 100,000 generated lines, in two pairs: saving a database
 * against writing bare fields, and opening the saved bytes against appending to a plain list. The
 * drawing or the bytes are prepared ahead of each timed loop, so only the operation itself counts.
 * Files pass through a QByteArray in memory, and what one benchmark saves has the same form as
 * what the other opens.
 */
#include "Offscreen.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QtEndian>

#include <bit>
#include <memory>
#include <vector>

// Saves and opens a drawing of 100,000 lines. Each is compared with a simpler operation.

namespace {

constexpr int kCount = 100'000;

// The remainder is the place in a row of 1,000 and the quotient is the row, so no two lines
// coincide: 1234 runs from (234, 1) to (239, 4).
TGObject LineAt(int i)
{
    TGObject line(TGObjectType::line);
    line.SetLine({TGPoint(i % 1000, i / 1000), TGPoint(i % 1000 + 5, i / 1000 + 3)});
    return line;
}

std::unique_ptr<TGDB> Lines()
{
    auto db = std::make_unique<TGDB>();
    for (int i = 0; i < kCount; ++i)
        db->CurrentList().Append(db.get(), LineAt(i));
    return db;
}

// OpenLines reads with the same header setting, so change both together.
QByteArray Saved(TGDB& db)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    db.Put(stream, true);
    return stream.StreamData();
}

// The type T alone decides how many bytes are written, which is why most calls name it explicitly.
template <typename T>
void Append(std::vector<char>& bytes, T value)
{
    const T bigEndian = qToBigEndian(value);
    const auto* first = reinterpret_cast<const char*>(&bigEndian);
    bytes.insert(bytes.end(), first, first + sizeof bigEndian);
}

/// SaveLines may take at most 5 times as long as this.
void AppendFields(benchmark::State& state)
{
    const std::unique_ptr<TGDB> db = Lines();
    const TGObjectList lines = db->CurrentList();
    for (auto _ : state) {
        std::vector<char> bytes;
        for (const TGObject& line : lines) {
            // Each line adds 71 bytes: 17 up to the flags, 32 for the rectangle, 16 for the two
            // numbers, 4 for the zero and 2 for H1 and V1.
            Append<quint32>(bytes, 0x4F424A5F);
            Append<quint8>(bytes, 5);
            Append<quint32>(bytes, 0);
            Append<qint16>(bytes, 0);
            Append<qint16>(bytes, qint16(line.ObjectType()));
            Append<quint32>(bytes, line.Flags());
            const TGRect& rect = line.DataRect();
            // The bits of the double are kept; a conversion to an integer would drop the fraction.
            for (const double side : {rect.top, rect.left, rect.bottom, rect.right})
                Append(bytes, std::bit_cast<quint64>(side));
            Append<qint64>(bytes, line.CreateNum());
            Append<qint64>(bytes, line.DeleteNum());
            Append<quint32>(bytes, 0);
            Append<qint8>(bytes, line.H1());
            Append<qint8>(bytes, line.V1());
        }
        benchmark::DoNotOptimize(bytes.data());
    }
}
BENCHMARK(AppendFields)->Unit(benchmark::kMillisecond);

void SaveLines(benchmark::State& state)
{
    const std::unique_ptr<TGDB> db = Lines();
    qsizetype size = 0;
    for (auto _ : state)
        size = Saved(*db).size();
    // Subtracting the size of an empty drawing leaves only what the lines add.
    state.counters["bytes a line"] = double(size - Saved(*std::make_unique<TGDB>()).size()) / kCount;
}
BENCHMARK(SaveLines)->Unit(benchmark::kMillisecond);

/// OpenLines may take at most 3 times as long as this.
void AppendLines(benchmark::State& state)
{
    std::vector<TGObject> lines;
    for (int i = 0; i < kCount; ++i)
        lines.push_back(LineAt(i));
    for (auto _ : state) {
        TGObjectList list;
        for (const TGObject& line : lines)
            list.Append(nullptr, line);
        benchmark::DoNotOptimize(list.size());
    }
}
BENCHMARK(AppendLines)->Unit(benchmark::kMillisecond);

void OpenLines(benchmark::State& state)
{
    const QByteArray file = Saved(*Lines());
    for (auto _ : state) {
        TGSimpleStream stream(file, TGStreamBase::kWithHeader);
        TGDB db;
        db.Get(stream);
        benchmark::DoNotOptimize(db.LayerCount());
    }
}
BENCHMARK(OpenLines)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    RunOffscreen(argc, argv);
}
