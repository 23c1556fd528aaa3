#include "Tessagramdb/DB/TGUUID.h"

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/Crc64.h"

#include <QRandomGenerator>
#include <QUuid>
#include <QtEndian>

#include <algorithm>
#include <cstring>
#include <ctime>

namespace {

/// Uses the coarse clock, which is accurate to a few milliseconds. Reading the exact time would take longer
/// than everything else in the constructor.
quint64 MillisecondsSince1970()
{
    timespec now;
    clock_gettime(CLOCK_REALTIME_COARSE, &now);
    return quint64(now.tv_sec) * 1000 + quint64(now.tv_nsec) / 1'000'000;
}

} // namespace

TGUUID::TGUUID()
{
    // Version 7: 48 bits of time, followed by a counter that starts at a random number. This keeps the order
    // even if a million identifiers are created in a second.
    static quint64 sTime = 0;
    static quint64 sCounter = QRandomGenerator::global()->generate64() >> 4;
    sTime = std::max(sTime, MillisecondsSince1970());
    ++sCounter;
    if ((sCounter & 0x0FFFFFFFFFFFFFFF) == 0)
        ++sTime;
    const quint64 counter = sCounter & 0x0FFFFFFFFFFFFFFF;
    qToBigEndian(sTime << 16 | 0x7000 | counter >> 50 << 2, mBytes.data());
    qToBigEndian(0x8000000000000000 | (counter & 0x0003FFFFFFFFFFFF) << 12, mBytes.data() + 8);
}

TGUUID::TGUUID(const QString& text) : mBytes{}
{
    if (text.size() == 36)
        std::memcpy(mBytes.data(), QUuid(text).toRfc4122().constData(), mBytes.size());
}

QString TGUUID::UUIDString() const
{
    return QUuid::fromRfc4122(QByteArrayView(mBytes.data(), 16)).toString(QUuid::WithoutBraces);
}

std::uint64_t TGUUID::Hash() const
{
    return crc64(0, mBytes.data(), mBytes.size());
}

void TGUUID::Put(TGStreamBase& stream) const
{
    stream.PutChars(mBytes.data(), mBytes.size());
}

void TGUUID::Get(TGStreamBase& stream)
{
    stream.GetChars(mBytes.data(), mBytes.size());
}

// A legacy number is stored after eight zero bytes.

void TGUUID::SetLegacyID(long number)
{
    mBytes = {};
    qToBigEndian(qint64(number), mBytes.data() + 8);
}

bool TGUUID::HasLegacyID() const
{
    return std::all_of(mBytes.begin(), mBytes.begin() + 8, [](std::uint8_t byte) { return byte == 0; }) &&
           qFromBigEndian<qint64>(mBytes.data() + 8) != 0;
}

long TGUUID::LegacyID() const
{
    if (HasLegacyID())
        return qFromBigEndian<qint64>(mBytes.data() + 8);
    if (*this == Zero())
        return 0;
    const long standIn = long(Hash() & 0x7FFFFFFF);
    return standIn == 0 ? 1 : standIn;
}
