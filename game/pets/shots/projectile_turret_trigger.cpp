/*
 * Gathers the obstacles that touch a trigger zone and keeps one of them outlined as the target.
 * The collider callbacks fill and empty the list, and OnUpdate picks the nearest entry only while
 * there is no target, so an obstacle that comes nearer later does not take over. StartDetection
 * has to come first: an inactive zone adds nothing and its update returns at once.
 */
#include "game/pets/shots/projectile_turret_trigger.h"

#include <algorithm>
#include <utility>

#include "engine/log/log.h"
#include "engine/physics/collider.h"
#include "game/pets/shots/fx_outline.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor::Pets {

void ProjectileTurretTrigger::Describe(TypeBuilder<ProjectileTurretTrigger>& type) {
  type.Field("PetsShooting", &ProjectileTurretTrigger::PetsShooting)
      .Field("OutlineMaterial", &ProjectileTurretTrigger::OutlineMaterial_)
      .Field("FollowPlayer", &ProjectileTurretTrigger::FollowPlayer_)
      .Field("SubColliders", &ProjectileTurretTrigger::SubColliders_);
}

static void EndOutline(const Ref<SceneObject>& thing) {
  if (auto* const outline = thing ? thing->Find<FX_Outline>() : nullptr) outline->DisableOutline();
}

void ProjectileTurretTrigger::StartDetection(SceneObject* player) {
  IsActive_ = true;
  PlayerTransform_ = player;
  // The sub-zones get no player, so they do not move by themselves even if their own FollowPlayer
  // is set.
  for (const Ref<ProjectileTurretTrigger>& zone : SubColliders_) zone->StartDetection(nullptr);
}

void ProjectileTurretTrigger::StopDetection() {
  IsActive_ = false;
  // The target's outline is not ended here because the target is still in the list, and the loop
  // below ends the outline of each entry.
  PlayerTransform_ = CurrentTarget_ = nullptr;
  for (const Ref<SceneObject>& thing : std::exchange(ObstaclesInCollider_, {})) EndOutline(thing);
  for (const Ref<ProjectileTurretTrigger>& zone : SubColliders_) zone->StopDetection();
}

void ProjectileTurretTrigger::OnUpdate() {
  if (!IsActive_) return;
  if (!CurrentTarget_) {
    UpdateCurrentObstacle();
  } else if (!CurrentTarget_->ActiveInScene()) {
    // The replacement is picked in the next update, since this one has already taken the other
    // branch.
    RemoveObstacleToList(*CurrentTarget_);
  }
  if (!FollowPlayer_ || !PlayerTransform_) return;
  const Vec3 place = Owner().Position();
  Owner().SetPosition({PlayerTransform_->Position().x, place.y, place.z});
}

// This runs on stay, so obstacles that were inside before the zone became active are added too.
// The duplicate check in AddObstacleToList absorbs the repeated calls.
void ProjectileTurretTrigger::OnTriggerStay(Collider& other) { AddObstacleToList(other.Owner()); }
void ProjectileTurretTrigger::OnTriggerExit(Collider& other) { RemoveObstacleToList(other.Owner()); }

void ProjectileTurretTrigger::AddObstacleToList(SceneObject& thing) {
  if (!IsActive_ || !thing.Find<Obstacle>() || std::ranges::count(ObstaclesInCollider_, Ref(&thing))) return;
  ObstaclesInCollider_.emplace_back(&thing);
}

void ProjectileTurretTrigger::RemoveObstacleToList(SceneObject& thing) {
  if (CurrentTarget_ == &thing) EndOutline(std::exchange(CurrentTarget_, nullptr));
  std::erase(ObstaclesInCollider_, Ref(&thing));
}

void ProjectileTurretTrigger::UpdateCurrentObstacle() {
  // Empty references have to go first, because GetClosestObject dereferences each entry.
  std::erase(ObstaclesInCollider_, nullptr);
  CurrentTarget_ = GetClosestObject(PetsShooting ? PetsShooting->Owner().Position() : Owner().Position());
  if (!CurrentTarget_) return;
  auto* const outline = CurrentTarget_->Find<FX_Outline>();
  Log("<color=cyan>_OutlineMaterial</color>", this);
  (outline ? *outline : CurrentTarget_->Add<FX_Outline>()).EnableOutline(OutlineMaterial_);
}

SceneObject* ProjectileTurretTrigger::GetClosestObject(Vec3 position) const {
  const auto closest = std::ranges::min_element(
      ObstaclesInCollider_, {}, [position](const auto& thing) { return Distance(thing->Position(), position); });
  return closest == ObstaclesInCollider_.end() ? nullptr : closest->Get();
}

}  // namespace Vantor::Pets
