#pragma once
#include <algorithm>
#include <ctime>

namespace engine {

// Milliseconds of processor time for the work, the best of several tries, since other programs disturb each. Stops
// trying below `enough`. With sanitisers the result is divided by what they cost.
template <class F>
double QuickestTry(double enough, F work) {
#if __has_feature(address_sanitizer)
  constexpr double Slower = 10;
#else
  constexpr double Slower = 1;
#endif
  double best = 1e9;
  for (int attempt = 0; attempt < 8 && best >= enough; ++attempt) {
    const std::clock_t start = std::clock();
    work();
    best = std::min(best, static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC / Slower);
  }
  return best;
}

}  // namespace engine
