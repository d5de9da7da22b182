#pragma once
#include "engine/objects/scene_object.h"
#include "game/loot/loot_service.h"

namespace Vantor::LootHub {

// The eggs in the hub's own nest. Each keeps its place until it hatches.
class LootHubSceneManager final : public Component {
 public:
  static void Describe(TypeBuilder<LootHubSceneManager>& type);

  // An egg that is opened stays in sight while this is there, though it is none of the player's any more.
  class KeptInSight {
   public:
    explicit KeptInSight(std::string instanceId);
    ~KeptInSight();
    KeptInSight(const KeptInSight&) = delete;

   private:
    Ref<LootHubSceneManager> nest_;
  };

  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Place {
    std::string InstanceId;  // of the egg that lies there; empty for none
    SlotStatus Status = SlotStatus::Empty;
  };
  void ShowEggs(UnlockablesSystem& nest);
  void ShowEgg(Place& place, SceneObject& anchor, const Unlockable& egg) const;
  static void Stir(Place& place, const SceneObject& anchor, SlotStatus status);
  void Gather();
  Routine FollowTime();

  std::vector<Ref<SceneObject>> Slots_;
  std::vector<Place> places_;
  std::string kept_;  // instance id
};

}  // namespace Vantor::LootHub
