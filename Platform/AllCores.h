#pragma once

#include <functional>

namespace Platform {

/// Calls work(0), work(1) and so on below the count, each once, on all cores, and returns when all are done.
/// The caller's thread does nothing but what the others hand to it.
void OnAllCores(int count, const std::function<void(int)>& work);

/// For what only the thread that called OnAllCores may do: has it done there, and waits. In that thread
/// itself it is simply done.
void InCallersThread(const std::function<void()>& task);

} // namespace Platform
