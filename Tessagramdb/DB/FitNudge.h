#pragma once

#include <optional>

class TGDB;

/// The default distance by which an arrow key moves the selection, in points on paper. It is a round length,
/// and the same on every layer. Empty if the user has entered a distance.
std::optional<double> FirstNudge(const TGDB& db);

/// Must be called after the units or the scale have changed: converts the default distance to them.
void FitNudge(TGDB& db);
