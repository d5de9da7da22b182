/*
 * Translates layer numbers to names and back by searching one table from the front. A layer
 * without a row in it is unknown in both directions.
 */
#include "engine/objects/layers.h"

#include <utility>

namespace engine {

static constexpr std::pair<int, std::string_view> Names[] = {
    {Layer::Default, "Default"}, {Layer::IgnoreRaycast, "IgnoreRaycast"}, {Layer::Interface, "Interface"},
    {Layer::Pawn, "Pawn"},       {Layer::PawnChild, "PawnChild"},         {Layer::Obstacle, "Obstacle"},
    {Layer::Pickup, "Pickup"}};

// The comparison is exact, including case: "pawn" gives -1, "Pawn" gives 8.
int LayerNamed(std::string_view wanted) {
  for (const auto& [layer, name] : Names) {
    if (name == wanted) return layer;
  }
  return -1;
}

std::string_view LayerName(int wanted) {
  for (const auto& [layer, name] : Names) {
    if (layer == wanted) return name;
  }
  return {};
}

}  // namespace engine
