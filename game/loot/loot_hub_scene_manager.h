#pragma once
#include "engine/objects/scene_object.h"
#include "game/loot/loot_service.h"

namespace Vantor::LootHub {

// Shows the player's eggs in the hub's nest, in the order of the nest's page.
class LootHubSceneManager final : public Component {
 public:
  static void Describe(TypeBuilder<LootHubSceneManager>& type);

  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Place {
    std::string InstanceId;  // instance id of the egg at this place; empty for none
    SlotStatus Status = SlotStatus::Empty;
  };
  void ShowEggs(UnlockablesSystem& nest);
  void ShowEgg(Place& place, SceneObject& anchor, const Unlockable& egg) const;
  static void Stir(Place& place, const SceneObject& anchor, SlotStatus status);
  void Gather();
  Routine FollowTime();

  std::vector<Ref<SceneObject>> Slots_;
  std::vector<Place> places_;
};

}  // namespace Vantor::LootHub
