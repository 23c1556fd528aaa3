#pragma once

#include <optional>

class TGDB;

/// How far on paper an arrow key moves the selection until somebody types how far: by a round length, the
/// same on every layer. Nothing once that is typed.
std::optional<double> FirstNudge(const TGDB& db);

/// For after other units or another scale were chosen: the drawing says its first nudge in these.
void FitNudge(TGDB& db);
