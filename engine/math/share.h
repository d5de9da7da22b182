#pragma once
#include <cstdint>

namespace engine {

// Held / needed, clamped to 0…1 for progress bars. 1 when nothing is needed.
constexpr float ShareOf(std::int64_t held, std::int64_t needed) {
  if (held >= needed) return 1;
  return held > 0 ? static_cast<float>(static_cast<double>(held) / static_cast<double>(needed)) : 0;
}

}  // namespace engine
