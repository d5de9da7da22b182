/*
 * Places egg models on the nest's anchors and plays the animation that fits each egg's status.
 * ShowEggs runs on changes of the nest and once a second, pairs the sorted slots with the anchors
 * by index, and then lets Gather centre them. Each Place remembers which egg and status its anchor
 * last showed, so repeated calls rebuild and restart nothing.
 */
#include "game/loot/loot_hub_scene_manager.h"

#include "engine/animation/animator.h"
#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "framework/objects/service_locator.h"

namespace Vantor::LootHub {

void LootHubSceneManager::Describe(TypeBuilder<LootHubSceneManager>& type) {
  type.Field("Slots", &LootHubSceneManager::Slots_);
}

void LootHubSceneManager::OnEnable() {
  // Keeps places_ parallel to Slots_; entries from an earlier enabling survive, so their models
  // are not built again.
  places_.resize(Slots_.size());
  Services().Resolve<UnlockablesSystem>().Observe(this, &LootHubSceneManager::ShowEggs);
  StartRoutine(FollowTime());
}
void LootHubSceneManager::OnDisable() {
  if (auto* const nest = ServiceLocator::Find<UnlockablesSystem>()) {
    nest->StopObserving(this, &LootHubSceneManager::ShowEggs);
  }
}

// Updates the eggs every second, so that they start to knock when their time is over.
Routine LootHubSceneManager::FollowTime() {
  for (;;) {
    co_await Seconds(1);
    ShowEggs(Services().Resolve<UnlockablesSystem>());
  }
}

void LootHubSceneManager::ShowEggs(UnlockablesSystem& nest) {
  static const Unlockable none;
  const std::vector<Unlockable> eggs = LootService::SlotsInOrder(nest);
  for (std::size_t i = 0; i < places_.size(); ++i) {
    // Anchors beyond the last slot get an empty egg, which clears them.
    ShowEgg(places_[i], *Slots_[i], i < eggs.size() ? eggs[i] : none);
  }
  Gather();
}

// Moves the nest's anchors so that the eggs lie around the middle, however few there are.
void LootHubSceneManager::Gather() {
  Vec3 middle{0};
  float eggs = 0;
  for (std::size_t i = 0; i < places_.size(); ++i) {
    if (places_[i].InstanceId.empty()) continue;
    middle += Slots_[i]->LocalPosition();
    ++eggs;
  }
  if (eggs == 0) return;
  // Eggs at x 2 and 4 give a mean of 3, and all anchors move by -3, leaving the eggs at -1 and 1.
  // Height is kept, and a repeated call finds a mean of 0.
  const Vec3 aside = Vec3(middle.x, 0, middle.z) / eggs;
  for (const Ref<SceneObject>& slot : Slots_) slot->SetLocalPosition(slot->LocalPosition() - aside);
}

void LootHubSceneManager::ShowEgg(Place& place, SceneObject& anchor, const Unlockable& egg) const {
  if (place.InstanceId != egg.InstanceId) {
    // Stored before the model is looked up, so a missing model is logged once and not every
    // second. The status falls back to Empty, which lets Stir notice the new egg's state.
    place = {.InstanceId = egg.InstanceId};
    anchor.DestroyChildren();
    if (egg.Id.empty()) return;
    const std::string* const model = Lookup(egg.Properties, "modelPath");
    if (!model) return LogError("No 3D model path found for unlockable: " + egg.Id, this);
    const Ref<SceneObject> look = assets->Find<SceneObject>(*model);
    if (!look) return LogError("There is no model for the egg " + egg.Id, this);
    Instantiate(*look, &anchor);
  }
  Stir(place, anchor, LootService::StatusOf(egg));
}

void LootHubSceneManager::Stir(Place& place, const SceneObject& anchor, SlotStatus status) {
  auto* const animator = anchor.FindInChildren<Animator>();
  // The exchange stores the new status and yields the old one; without this test the animation
  // would start afresh every second.
  if (std::exchange(place.Status, status) == status || !animator) return;
  if (status == SlotStatus::Unlocking) animator->Play("ANIM_EggHUB_Incubating");
  if (status == SlotStatus::Ready) animator->Play("ANIM_EggHUB_Hatching");
}

}  // namespace Vantor::LootHub
