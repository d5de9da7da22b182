#pragma once
#include <algorithm>
#include <array>
#include <limits>
#include <optional>
#include <vector>

#include "engine/math/bounds.h"
#include "game/account/records/scout_save_data.h"

namespace Vantor::ExplorationScoutMode {

// The cells of a board in the world, in the order of its grid; the goal comes last.
template <class CellView>
struct CellsOfBoard : std::vector<Ref<CellView>> {
  CellView& At(const GameBoardSelection& place) const {  // the goal if there is no such cell
    const auto found = std::ranges::find_if(*this, [&](const Ref<CellView>& cell) { return cell->Place() == place; });
    return found == this->end() ? *this->back() : **found;
  }
  // The first and last cell of the first column, then of the last one.
  std::array<Ref<CellView>, 4> Corners() const {
    const Coordinates last = (*this)[this->size() - 2]->Place().Coordinates;
    const auto at = [this](int x, int z) { return &At({.Coordinates = Coordinates{x, 0, z}}); };
    return {at(0, 0), at(last.X, 0), at(0, last.Z), at(last.X, last.Z)};
  }
  CellView* FindTouched(const Ray& finger) const {  // null if the ray misses all cells
    CellView* nearest = nullptr;
    float distance = std::numeric_limits<float>::infinity();
    for (const Ref<CellView>& cell : *this) {
      const std::optional<float> entry = cell->TouchArea().EntryOf(finger);
      if (!entry || *entry >= distance) continue;
      distance = *entry;
      nearest = cell.Get();
    }
    return nearest;
  }
};

}  // namespace Vantor::ExplorationScoutMode
