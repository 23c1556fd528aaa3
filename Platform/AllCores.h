#pragma once

#include <functional>

namespace Platform {

int CountOfCores();

/// Calls work(0) to work(count - 1), each once, spread over all cores, and returns when all calls have
/// finished. The calling thread does its share.
void OnAllCores(int count, const std::function<void(int)>& work);

} // namespace Platform
