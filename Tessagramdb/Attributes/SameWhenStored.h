#pragma once

/// Compares line weights and opacities. Files and the clipboard store them in single precision, so a copy
/// differs from its original in insignificant digits.
inline bool SameWhenStored(double a, double b)
{
    return float(a) == float(b);
}
