/*
 * Derives numbers, ranges and choices from single draws of rand(), and so advances its shared
 * state.
 */
#include "TessagramPro/Geometry/RandomNumbers.h"

#include <cstdlib>

double GetRandomNbr()
{
    return std::rand() / double(RAND_MAX);
}

double GetRandom(double limit)
{
    return limit * GetRandomNbr();
}

double GetRandomR(double low, double high)
{
    return low + GetRandom(high - low);
}

short GetRandomShort(short low, short high)
{
    return short(GetRandomR(low, high));
}

bool GetRandomBool()
{
    return GetRandomNbr() >= 0.5;
}

bool GetRandomBoolInRange(double probability)
{
    // Strict, so that a probability of 0 never comes true.
    return probability > GetRandomNbr();
}
