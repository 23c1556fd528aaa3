#pragma once

#include <QString>

namespace Platform {

/// Hands a WAV file to the desktop's sound service and returns at once; sounds may overlap. The volume goes
/// from 0, silent, to 1, as recorded. Without a sound device, or without a screen, nothing is heard and
/// nothing said.
void PlaySoundFile(const QString& path, double volume);

} // namespace Platform
