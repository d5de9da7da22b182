/*
 * Lists the parts of SaveData with their keys in the save file; reading and writing it as JSON
 * rely on this list.
 */
#include "game/account/records/save_data.h"

namespace Vantor::SaveSystem {

// A member without a Field here, or in the base, would not be saved.
void SaveData::Describe(TypeBuilder<SaveData>& type) {
  type.Base<RunnerSaveData>()
      .Field("_Version", &SaveData::Version)
      .Field("_DebugMenuStateData", &SaveData::DebugMenuStateData)
      .Field("_ExplorationSaveData", &SaveData::ExplorationSaveData)
      .Field("_LastRunResults", &SaveData::LastRunResults)
      .Field("_ExplorationScoutSaveData", &SaveData::ExplorationScoutSaveData)
      .Field("_LastScoutRunResults", &SaveData::LastScoutRunResults)
      .Field("_InventorySaveData", &SaveData::InventorySaveData)
      .Field("_OptionsSaveData", &SaveData::OptionsSaveData);
}

}  // namespace Vantor::SaveSystem
