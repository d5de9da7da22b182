#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

// An object lies on one of 32 layers; queries take a mask of them.
namespace Layer {
inline constexpr int Default = 0, IgnoreRaycast = 2, Interface = 5, Pawn = 8, PawnChild = 9, Obstacle = 10, Pickup = 11;
}
using LayerMask = std::uint32_t;
inline constexpr LayerMask AllLayers = ~0u, DefaultLayers = ~(1u << Layer::IgnoreRaycast);

int LayerNamed(std::string_view name);  // -1 when there is none
std::string_view LayerName(int layer);  // empty when it has none

}  // namespace engine
