#pragma once
#include <algorithm>
#include <vector>

#include "framework/collections/ordered_map.h"
#include "framework/grids/coordinates.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

enum class MethodOfAccrual { Total, MaxInOneRun };  // points add up over runs, or only the best run counts

// What the runs on one cell of the map have brought.
struct CellProgress {
  float TotalPointsAccrued = 0, MaxPointsInOneRun = 0;

  static void Describe(TypeBuilder<CellProgress>& type) {
    type.Field("_TotalPointsAccrued", &CellProgress::TotalPointsAccrued, "TotalMetersRan")
        .Field("_MaxPointsInOneRun", &CellProgress::MaxPointsInOneRun, "MaxMetersRanInOneRun");
  }
  static CellProgress Combine(const CellProgress& a, const CellProgress& b) {
    return {a.TotalPointsAccrued + b.TotalPointsAccrued, std::max(a.MaxPointsInOneRun, b.MaxPointsInOneRun)};
  }
  float GetPointsBasedOnAccrual(MethodOfAccrual accrual) const {
    return accrual == MethodOfAccrual::MaxInOneRun ? MaxPointsInOneRun : TotalPointsAccrued;
  }
  std::string ToString() const;
  friend bool operator==(const CellProgress&, const CellProgress&) = default;
};

// Grid coordinates as save files have them.
struct SavedCoordinates {
  int X = 0, Y = 0, Z = 0, HashCode = 0;

  SavedCoordinates() = default;
  SavedCoordinates(Coordinates c) : X(c.X), Y(c.Y), Z(c.Z), HashCode(c.GetHashCode()) {}
  operator Coordinates() const { return {X, Y, Z}; }  // whatever the file says of the hash
  static void Describe(TypeBuilder<SavedCoordinates>& type) {
    type.Field("X", &SavedCoordinates::X)
        .Field("Y", &SavedCoordinates::Y)
        .Field("Z", &SavedCoordinates::Z)
        .Field("_HashCode", &SavedCoordinates::HashCode);
  }
};

// The progress of every cell that has any; (0, 0) for all others.
class CellProgressGroup {
 public:
  CellProgress operator[](Coordinates cell) const {
    const CellProgress* const progress = cells_.Find(cell);
    return progress ? *progress : CellProgress();
  }
  void Set(Coordinates cell, CellProgress progress) { cells_[cell] = progress; }
  void Clear() { cells_.Clear(); }
  int Count() const { return cells_.Count(); }

 private:
  friend struct engine::Value<CellProgressGroup>;
  OrderedMap<Coordinates, CellProgress> cells_;
};

}  // namespace Vantor::ExplorationScoutMode

template <>
struct engine::Value<Vantor::ExplorationScoutMode::CellProgressGroup>
    : engine::PlainValue<Vantor::ExplorationScoutMode::CellProgressGroup> {  // two lists that belong together
  using Group = Vantor::ExplorationScoutMode::CellProgressGroup;
  static void Read(Group& to, const DataNode& data, const Reader& reader);
  static void Write(const Group& from, DataWriter& data);
};
