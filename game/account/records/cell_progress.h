#pragma once
#include <algorithm>
#include <vector>

#include "framework/collections/ordered_map.h"
#include "framework/grids/coordinates.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

enum class MethodOfAccrual { Total, MaxInOneRun };  // the points of all runs together, or of the best run

// The player's progress on one cell of the map. Coins, guards and runs are only counted for landmarks, and only while
// the landmark asks for them.
struct CellProgress {
  float TotalPointsAccrued = 0, MaxPointsInOneRun = 0;
  int TotalCoins = 0, MaxCoinsInOneRun = 0;
  int TotalEnemies = 0, MaxEnemiesInOneRun = 0;
  int TotalRuns = 0;

  static void Describe(TypeBuilder<CellProgress>& type);
  static CellProgress Combine(const CellProgress& a, const CellProgress& b);
  float GetPointsBasedOnAccrual(MethodOfAccrual accrual) const {
    return accrual == MethodOfAccrual::MaxInOneRun ? MaxPointsInOneRun : TotalPointsAccrued;
  }
  std::string ToString() const;
  friend bool operator==(const CellProgress&, const CellProgress&) = default;
};

// Grid coordinates in the form of the save files.
struct SavedCoordinates {
  int X = 0, Y = 0, Z = 0, HashCode = 0;

  SavedCoordinates() = default;
  SavedCoordinates(Coordinates c) : X(c.X), Y(c.Y), Z(c.Z), HashCode(c.GetHashCode()) {}
  operator Coordinates() const { return {X, Y, Z}; }  // recomputes the hash instead of trusting the file
  static void Describe(TypeBuilder<SavedCoordinates>& type) {
    type.Field("X", &SavedCoordinates::X)
        .Field("Y", &SavedCoordinates::Y)
        .Field("Z", &SavedCoordinates::Z)
        .Field("_HashCode", &SavedCoordinates::HashCode);
  }
};

// Progress by cell. Cells without an entry have none.
template <class TProgress>
class CellProgressMap {
 public:
  TProgress operator[](Coordinates cell) const {
    const TProgress* const progress = cells_.Find(cell);
    return progress ? *progress : TProgress();
  }
  void Set(Coordinates cell, TProgress progress) { cells_[cell] = progress; }
  void Clear() { cells_.Clear(); }
  int Count() const { return cells_.Count(); }

 private:
  friend struct engine::Value<CellProgressMap>;
  struct Lists {  // the form of the save file: entries with the same index belong together
    std::vector<SavedCoordinates> Keys;
    std::vector<TProgress> Values;
    static void Describe(TypeBuilder<Lists>& type) {
      type.Field("_Keys", &Lists::Keys).Field("_Values", &Lists::Values);
    }
  };
  OrderedMap<Coordinates, TProgress> cells_;
};
using CellProgressGroup = CellProgressMap<CellProgress>;

}  // namespace Vantor::ExplorationScoutMode

template <class TProgress>
struct engine::Value<Vantor::ExplorationScoutMode::CellProgressMap<TProgress>>
    : engine::PlainValue<Vantor::ExplorationScoutMode::CellProgressMap<TProgress>> {
  using Map = Vantor::ExplorationScoutMode::CellProgressMap<TProgress>;

  static void Read(Map& to, const DataNode& data, const Reader& reader) {
    typename Map::Lists lists;
    Value<typename Map::Lists>::Read(lists, data, reader);
    to.Clear();
    for (std::size_t i = 0; i < std::min(lists.Keys.size(), lists.Values.size()); ++i) {
      to.Set(lists.Keys[i], lists.Values[i]);
    }
  }
  static void Write(const Map& from, DataWriter& data) {
    typename Map::Lists lists;
    for (const auto& [cell, progress] : from.cells_) {
      lists.Keys.emplace_back(cell);
      lists.Values.push_back(progress);
    }
    Value<typename Map::Lists>::Write(lists, data);
  }
};
