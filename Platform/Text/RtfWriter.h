#pragma once

#include "Platform/Text/RichText.h"

namespace Platform {

/// Writes RTF that other programs can read. ReadRtf returns the same text, with lengths rounded to 1/1000
/// point.
QByteArray WriteRtf(const RichText& text);

} // namespace Platform
