#pragma once

/// For line weights and opacities. Files and the clipboard hold them as short numbers, so a copy differs from
/// its original in digits that nobody sees.
inline bool SameWhenStored(double a, double b)
{
    return float(a) == float(b);
}
