#pragma once
#include "game/game_state.h"
#include "game/map/landmark_objectives.h"

namespace Vantor {

class PlayerData;

// What the player data links beside purse and backpack. It holds what authors give it, and loads nothing.
class Inventory final : public ScriptableObjectWithPersistentData {
 public:
  static void Describe(TypeBuilder<Inventory>& type) {
    type.Field("GameState", &Inventory::GameState)
        .Field("LandmarkObjectivesScriptables", &Inventory::LandmarkObjectivesScriptables_);
  }

  void LoadInventory() {}
  Task<> InitializeData() override { co_return; }
  void SaveState() {}
  void ClearInventory() { InitializeData(); }

  Ref<Vantor::GameState> GameState;
  Ref<PlayerData> playerData;

 private:
  std::vector<Ref<LandmarkObjectivesScriptable>> LandmarkObjectivesScriptables_;
};

}  // namespace Vantor
