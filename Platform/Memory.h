#pragma once

namespace Platform {

/// Bytes of memory that the machine has.
double MemorySize();

} // namespace Platform
