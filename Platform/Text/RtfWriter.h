#pragma once

#include "Platform/Text/RichText.h"

namespace Platform {

/// RTF that any program reads; ReadRtf gives the same text again, lengths to a thousandth of a point.
QByteArray WriteRtf(const RichText& text);

} // namespace Platform
