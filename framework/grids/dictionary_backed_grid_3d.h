#pragma once
#include <unordered_map>

#include "framework/grids/grid_3d.h"

namespace Ostrel::Nembra::GameCore {

// Stores only the cells that have a value. It also accepts cells outside of the box, which iterating and shifting skip.
template <class T>
class SparseCells {
 public:
  explicit SparseCells(GridDimensions = {}) {}
  bool IsEmpty() const { return values_.empty(); }
  bool Has(Coordinates cell) const { return values_.contains(cell); }
  const T& At(Coordinates cell) const {
    const auto found = values_.find(cell);
    return found == values_.end() ? none_ : found->second;
  }
  void Put(Coordinates cell, T value) { values_.insert_or_assign(cell, std::move(value)); }
  void Remove(Coordinates cell) { values_.erase(cell); }

 private:
  std::unordered_map<Coordinates, T> values_;
  T none_{};
};

// A grid for few values in a large box.
template <class T>
using DictionaryBackedGrid3D = Grid3D<T, SparseCells<T>>;

}  // namespace Ostrel::Nembra::GameCore
