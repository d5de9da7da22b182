/*
 * Saves the progress of map cells as two parallel lists and rebuilds the keyed group from them.
 */
#include "game/hub/map/cell_progress.h"

#include "engine/text/format.h"

namespace Vantor::ExplorationScoutMode {

namespace {
// Entry i of Values belongs to entry i of Keys, so both must be filled in step.
struct Lists {
  std::vector<SavedCoordinates> Keys;
  std::vector<CellProgress> Values;
  static void Describe(TypeBuilder<Lists>& type) { type.Field("_Keys", &Lists::Keys).Field("_Values", &Lists::Values); }
};
}  // namespace

std::string CellProgress::ToString() const {
  return Format("{0}: {1}, {2}: {3}", "_TotalPointsAccrued", TotalPointsAccrued, "_MaxPointsInOneRun",
                MaxPointsInOneRun);
}

}  // namespace Vantor::ExplorationScoutMode

using namespace Vantor::ExplorationScoutMode;
using Groups = engine::Value<CellProgressGroup>;

void Groups::Read(Group& to, const DataNode& data, const Reader& reader) {
  Lists lists;
  Value<Lists>::Read(lists, data, reader);
  // Reading replaces the group; cells from before do not survive.
  to.Clear();
  // Stops at the shorter list: 3 different keys with 2 values give 2 cells, and the third key is
  // dropped.
  for (std::size_t i = 0; i < std::min(lists.Keys.size(), lists.Values.size()); ++i) {
    to.Set(lists.Keys[i], lists.Values[i]);
  }
}

void Groups::Write(const Group& from, DataWriter& data) {
  Lists lists;
  for (const auto& [cell, progress] : from.cells_) {
    lists.Keys.emplace_back(cell);
    lists.Values.push_back(progress);
  }
  Value<Lists>::Write(lists, data);
}
