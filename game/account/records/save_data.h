#pragma once
#include "game/account/records/debug_menu_state_data.h"
#include "game/account/records/exploration_save_data.h"
#include "game/account/records/options_save_data.h"
#include "game/account/records/scout_save_data.h"
#include "game/account/save_data_storage.h"
#include "game/coins/inventory_system_placeholder.h"

namespace Vantor::SaveSystem {

// The data that is saved on this device only. Each part is changed in place by its owner, who then saves the storage.
struct SaveData final : RunnerSaveData {
  int Version = 0;  // version of the file format; all versions so far are compatible
  Vantor::OptionsSaveData OptionsSaveData;
  Vantor::DebugMenuStateData DebugMenuStateData;
  ExplorationMode::ExplorationSaveData ExplorationSaveData;  // the older map
  ExplorationMode::ExplorationRunnerResults
      LastRunResults;  // of the last run there, until the older map has shown them
  ExplorationScoutMode::ExplorationScoutSaveData ExplorationScoutSaveData;  // the map
  // Results of the last run until the map has shown them.
  ExplorationScoutMode::ExplorationScoutRunnerResults LastScoutRunResults;
  InventorySystemPlaceholder::InventorySaveData InventorySaveData;  // always empty

  Ostrel::Nembra::RunnerMode::DebugSaveData& DebugSaveData() override { return DebugMenuStateData; }
  std::string SerializeJson() const override { return ToJson(*this); }
  void ClearLastRunResults() { LastRunResults = {}; }
  void ClearLastScoutRunResults() { LastScoutRunResults = {}; }
  static void Describe(TypeBuilder<SaveData>& type);
};

}  // namespace Vantor::SaveSystem
