#pragma once
#include <cstdint>

namespace engine {

// How much of what is needed is there, 0 to 1, as bars show it. Where nothing is needed they are full.
constexpr float ShareOf(std::int64_t held, std::int64_t needed) {
  if (held >= needed) return 1;
  return held > 0 ? static_cast<float>(static_cast<double>(held) / static_cast<double>(needed)) : 0;
}

}  // namespace engine
