#pragma once
#include "game/account/records/debug_menu_state_data.h"
#include "game/account/records/options_save_data.h"
#include "game/account/records/scout_save_data.h"
#include "game/account/save_data_storage.h"

namespace Vantor::SaveSystem {

// All that this device remembers of the player by itself. Who owns a part changes it in place and has the storage save.
struct SaveData {
  int Version = 0;  // of the file's form; all forms so far read alike
  Vantor::OptionsSaveData OptionsSaveData;
  Vantor::DebugMenuStateData DebugMenuStateData;
  ExplorationScoutMode::ExplorationScoutSaveData ExplorationScoutSaveData;  // the map
  ExplorationScoutMode::ExplorationScoutRunnerResults LastScoutRunResults;  // until the map has taken them over

  void ClearLastScoutRunResults() { LastScoutRunResults = {}; }
  static void Describe(TypeBuilder<SaveData>& type);
};

}  // namespace Vantor::SaveSystem
