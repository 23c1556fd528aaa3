#pragma once

#include <functional>

namespace Platform {

int CountOfCores();

/// Calls work(0), work(1) and so on below the count, each once, shared out among all cores, and returns when
/// all are done. The caller's thread works too.
void OnAllCores(int count, const std::function<void(int)>& work);

} // namespace Platform
