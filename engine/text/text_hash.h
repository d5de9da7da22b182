#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

// The hash by which stored data refers to a name, over its UTF-16 code units up to the first zero. It must never
// change.
std::int32_t TextHash(std::string_view text);

}  // namespace engine
