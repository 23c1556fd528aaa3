#pragma once

#include "Platform/Text/RichText.h"

namespace Platform {

/// Writes RTF that other programs can read. ReadRtf returns the same text, with lengths rounded to 1/1000
/// point.
QByteArray WriteRtf(const RichText& text);
/// Names the family of each font where possible, since few programs know a face by a name like "Lato-Bold".
QByteArray WriteRtfForOtherPrograms(const RichText& text);

} // namespace Platform
