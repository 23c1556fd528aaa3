#pragma once

// Chance for the decorative tools. All draw on rand(), so that srand() repeats a pattern.

double GetRandomNbr();          // 0 to 1
double GetRandom(double limit); // 0 to the limit
double GetRandomR(double low, double high);
short GetRandomShort(short low, short high);
bool GetRandomBool();
/// True with that probability.
bool GetRandomBoolInRange(double probability);

constexpr void ToggleBool(bool& flag)
{
    flag = !flag;
}
