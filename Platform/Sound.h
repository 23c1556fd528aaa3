#pragma once

#include <QString>

namespace Platform {

/// Plays a WAV file through the desktop's sound service and returns at once. Sounds may overlap. `volume` is
/// between 0 (silent) and 1 (as recorded). Does nothing, and reports no error, if there is no sound device or
/// no screen.
void PlaySoundFile(const QString& path, double volume);

} // namespace Platform
