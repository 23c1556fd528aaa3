/*
 * Builds a UUID from 48 bits of Unix time in milliseconds, followed by random bits, so that UUIDs
 * from different milliseconds sort by time.
 */
#include "Kitextras/UUIDv7.h"

#include <QDateTime>
#include <QRandomGenerator>
#include <QtEndian>

#include <array>
#include <cstring>

QUuid UUIDv7()
{
    std::array<quint32, 4> random;
    QRandomGenerator::system()->fillRange(random.data(), qsizetype(random.size()));
    std::array<uchar, 16> bytes;
    std::memcpy(bytes.data(), random.data(), bytes.size());

    uchar time[8];
    qToBigEndian(quint64(QDateTime::currentMSecsSinceEpoch()), time);
    // Skips the two highest bytes of the 64-bit time and overwrites the first six random bytes.
    std::memcpy(bytes.data(), time + 2, 6);
    bytes[6] = (bytes[6] & 0x0f) | 0x70; // version 7
    bytes[8] = (bytes[8] & 0x3f) | 0x80; // the RFC 9562 variant
    return QUuid::fromRfc4122(QByteArrayView(bytes.data(), bytes.size()));
}
