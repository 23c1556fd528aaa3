#pragma once

#include <functional>

namespace Platform {

int CountOfCores();

/// Calls work(0), work(1) and so on, each on a thread of its own and all at the same time, and returns when
/// all are done. The caller's thread does nothing meanwhile but what the others hand to it.
void RunTogether(int threads, const std::function<void(int)>& work);

/// Called in such work, for what only the thread that called RunTogether may do: has it done there, and
/// waits.
void InCallersThread(const std::function<void()>& task);

} // namespace Platform
