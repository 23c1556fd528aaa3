#pragma once

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/TGPoint.h"

#include <QtEndian>

// Conversions for numbers in raw big-endian data, in addition to DoubleToHost and HostToDouble.

inline float FloatToHost(float bigEndian)
{
    return qFromBigEndian(bigEndian);
}
inline float HostToFloat(float value)
{
    return qToBigEndian(value);
}
inline TGPoint CDPointToHost(const TGPoint& bigEndian)
{
    return {DoubleToHost(bigEndian.h), DoubleToHost(bigEndian.v)};
}
inline TGPoint HostToCDPoint(const TGPoint& point)
{
    return {HostToDouble(point.h), HostToDouble(point.v)};
}
