/*
 * Removes obstacles from the road and plays a burst sized and coloured after each of them. Burst
 * switches all pieces of an obstacle off, while Slam only hides them for a second through a
 * routine on each piece. DestroySafe puts a check and the reports to the run in front of Burst,
 * and the calls for whole zones go through it. The effect is always started before the piece is
 * hidden, because its size comes from the colliders that are still enabled.
 */
#include "game/runner/strikes/destroy_obstacle_helper.h"

#include <array>
#include <exception>
#include <optional>

#include "engine/log/log.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/routines/waiter.h"
#include "framework/effects/camera_fx.h"
#include "framework/effects/fx.h"
#include "framework/events/game_event_system.h"
#include "framework/values/math_utility.h"
#include "game/game_events.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn.h"
#include "game/track/obstacles/pieced_obstacles.h"
#include "game/track/runner/find_runner.h"

namespace Vantor {

bool DestroyObstacleHelper::IsDestructibleObstacle(Obstacle& obstacle) {
  const auto* const runner = dynamic_cast<const RunnerPawn*>(FindRunner());
  // Without a runner the answer is false, since both the gap test and the volumetric tags below
  // need him.
  if (!runner || !obstacle.Source || obstacle.Traits().IsVolumetric) return false;
  const TagBitfield& tags = obstacle.Source->TagCollection().TagBitfield();
  return !RunnerCollisionHelper::IsGapObstacle(*runner, obstacle) &&
         !tags.MatchesAny(runner->Settings().VolumetricTagsBitfield());
}

void DestroyObstacleHelper::DestroySafe(Obstacle& obstacle, bool shake, bool destroyedByPlayer, bool destroyedByPet) {
  // Burst leaves an obstacle inactive, so a second collider of the same obstacle in one batch
  // neither plays nor reports it again.
  if (!obstacle.Owner().ActiveInScene() || !IsDestructibleObstacle(obstacle)) return;
  Burst(obstacle, shake);
  if (destroyedByPlayer) GameEventSystem::Report(GameEvents::DestroyObstacle);
  if (destroyedByPet) GameEventSystem::Report(GameEvents::PetAbilityDestroyObstacle);
}

void DestroyObstacleHelper::Burst(Obstacle& obstacle, bool shake) {
  for (Obstacle* const piece : PiecesOfWhole(obstacle)) {
    // Each piece gets its own burst, but only the obstacle that was passed in may shake the
    // camera: three pieces give three bursts and at most one jolt.
    PlayDestroyObstacleFX(*piece, shake && piece == &obstacle);
    piece->Owner().SetActive(false);
  }
}

namespace {

// Switches the parts of an object off, but not its routines, and on again at the end.
class PartsOff {
 public:
  explicit PartsOff(SceneObject& whole) {
    for (Component* const part : whole.Components()) {
      // Only what is on now is remembered, so a part that was already off stays off when the rest
      // comes back.
      if (part->Enabled() && !part->Destroyed()) components_.emplace_back(part);
    }
    whole.EachChild([this](SceneObject& child) {
      if (child.ActiveItself()) children_.emplace_back(&child);
    });
    Switch(false);
  }
  // The destructor of a copy would switch the parts on too early.
  PartsOff(const PartsOff&) = delete;
  PartsOff& operator=(const PartsOff&) = delete;
  ~PartsOff() { Switch(true); }

 private:
  void Switch(bool on) {
    for (const Ref<Component>& part : components_) {
      // The reference may have become empty during the wait, if the part was destroyed.
      if (part) part->SetEnabled(on);
    }
    for (const Ref<SceneObject>& child : children_) {
      if (child) child->SetActive(on);
    }
  }

  std::vector<Ref<Component>> components_;
  std::vector<Ref<SceneObject>> children_;
};

// Ends earlier if the obstacle goes back to its pool.
Routine HideForASecond(SceneObject& object) {
  // Lives in the frame of the routine, so its destructor brings the parts back both after the wait
  // and when the routine is ended early.
  const PartsOff hidden(object);
  co_await Seconds(1);
}

}  // namespace

void DestroyObstacleHelper::Slam(Obstacle& obstacle) {
  for (Obstacle* const piece : PiecesOfWhole(obstacle)) {
    PlayDestroyObstacleFX(*piece, piece == &obstacle);
    piece->StartRoutine(HideForASecond(piece->Owner()));
  }
  // Reported once for the whole, however many pieces it has.
  GameEventSystem::Report(GameEvents::DestroyObstacle);
}

void DestroyObstacleHelper::DestroyAll(std::span<const ColliderRef> colliders, bool shake) {
  for (const ColliderRef& collider : colliders) {
    try {
      auto* const obstacle = collider ? collider->Owner().Find<Obstacle>() : nullptr;
      if (obstacle) DestroySafe(*obstacle, shake);
    } catch (const std::exception& e) {
      LogError(e.what());  // the other obstacles are still destroyed
    }
  }
}

void DestroyObstacleHelper::DestroyObstaclesInZone(const Bounds& zone, bool shake) {
  std::array<ColliderRef, 32> found;  // not the shared buffer: a destroyed obstacle may query as well
  DestroyAll(OverlapBox(zone.Centre, zone.Extents, Quat(), found, AllLayers), shake);
}

void DestroyObstacleHelper::PlayDestroyObstacleFX(const Obstacle& obstacle, bool shake) {
  std::optional<Bounds> around;
  for (Component* const component : obstacle.Owner().Components()) {
    const auto* const collider = component->Destroyed() ? nullptr : As<Collider>(*component);
    if (!collider || !collider->Enabled()) continue;
    // The first collider sets the box and later ones widen it. Starting with a default box instead
    // could draw in a point far from the obstacle. With no enabled collider there is no box, and
    // no effect.
    around ? around->Encapsulate(collider->WorldBounds()) : void(around = collider->WorldBounds());
  }
  if (!around) return;
  const Vec3 size = around->Size(), place = obstacle.Owner().Position();
  const auto* const look = obstacle.Owner().FindInChildren<MeshRenderer>();
  // The effect stands at the bottom of the box and takes 80% of its height: 2 metres become 1.6.
  PlayDestroyObstacleFX({place.x, around->Min().y, place.z}, obstacle.Owner().Rotation(),
                        {size.x, size.y * 0.8f, size.z}, shake,
                        look && look->Mesh ? &look->Mesh->In(look->EffectiveTheme()) : nullptr);
}

void DestroyObstacleHelper::PlayDestroyObstacleFX(Vec3 position, Quat rotation, Vec3 size, bool shake,
                                                  const Mesh* colours) {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run) return;  // no run: the result covers the road
  const Ref<FX> prefab = run->DestroyObstacleFXPrefab();
  if (!prefab) return LogError("[DestroyObstacleHelper] missing FX prefab");

  FX& effect = FX::Spawn(*prefab);
  for (const Ref<FXSubState>& stage : effect.RuntimeGetSubStates()) {
    if (auto* const jolt = stage->Owner().Find<InstantImpulseSource>()) jolt->SetChannels(shake ? 1 : 0);
  }
  effect.Owner().SetPose(position, rotation);
  if (auto* const pieces = effect.Owner().FindInChildren<ParticleSystem>()) {
    // The size is along the world's axes, but the particle shape turns with the effect, so it is
    // turned back first. For a quarter turn about the y axis, (4, 1, 2) becomes (-2, 1, 4), and
    // Abs makes it (2, 1, 4).
    const Vec3 local = MathUtility::Abs(glm::inverse(rotation) * size);
    // The centre is raised by half the height, so that the box stands on the position instead of
    // being sunk into it.
    pieces->SetShape({0, local.y / 2, 0}, local);
    if (colours) pieces->TakeColours(*colours);
  }
  effect.Play();
}

}  // namespace Vantor
