#pragma once

// Random numbers for the decorative tools. All use rand(), so that srand() can repeat a pattern.

double GetRandomNbr();          // 0 to 1
double GetRandom(double limit); // 0 to the limit
double GetRandomR(double low, double high);
short GetRandomShort(short low, short high);
bool GetRandomBool();
/// Returns true with that probability.
bool GetRandomBoolInRange(double probability);

constexpr void ToggleBool(bool& flag)
{
    flag = !flag;
}
