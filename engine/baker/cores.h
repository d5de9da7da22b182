#pragma once
#include <algorithm>
#include <thread>
#include <vector>

namespace engine::baker {

// Calls work(worker, workers) on every core at once, and returns when all are done.
template <class Work>
void OnAllCores(Work work) {
  const unsigned workers = std::max(1u, std::thread::hardware_concurrency());
  std::vector<std::jthread> threads;
  for (unsigned i = 0; i < workers; ++i) threads.emplace_back([=] { work(i, workers); });
}

}  // namespace engine::baker
