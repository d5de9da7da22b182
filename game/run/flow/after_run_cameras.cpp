#include "game/run/flow/after_run_cameras.h"

#include "engine/animation/animator.h"
#include "engine/physics/queries.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_body.h"
#include "game/layer_masks.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/revive/safe_ground_search_utility.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

void AfterRunCameras::Describe(TypeBuilder<AfterRunCameras>& type) {
  type.Field("ResultCamera", &AfterRunCameras::ResultCamera_);
}

// What stands between the camera and the face, or so near that it would be larger than the runner.
static void ClearView(Vec3 from, Vec3 to) {
  constexpr float around = 5;  // metres: up to the outer lanes
  ColliderRef found[64];
  for (const ColliderRef& coin : OverlapCapsule(from, to, 1.5f, found, LayerMasks::Pickups)) {
    coin->Owner().SetActive(false);
  }
  for (const ColliderRef& collider : OverlapCapsule(from, to, around, found, LayerMasks::Obstacles)) {
    if (auto* const obstacle = collider->Owner().FindInParents<Obstacle>()) obstacle->Owner().SetActive(false);
    if (auto* const guard = collider->Owner().FindInParents<Enemies::EnemyBody>()) guard->Owner().SetActive(false);
  }
}

static void TurnRound(SceneObject& object, Vec3 centre) {
  const Quat halfATurn = AngleAxis(180, Up);
  object.SetPose(centre + halfATurn * (object.Position() - centre), halfATurn * object.Rotation());
}

// The runner turns, not the camera: from ahead the scenery beside the road has no faces.
void AfterRunCameras::Show(RunnerPawnExtension& runner) {
  constexpr int above = 20;  // all other cameras
  runner.TeleportToPosition(SafeGroundSearchUtility::FindSafeReviveLocation(runner));
  if (auto* const animator = runner.Owner().FindInChildren<Animator>()) {
    animator->Unscaled = true;
    animator->Play("UI_Celebration");
  }
  TurnRound(runner.Owner(), runner.Position());
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const Ref<Enemies::ChaserEnemyBehaviour> chaser = run && run->Chaser() ? run->Chaser()->Chaser() : nullptr;
  if (chaser) TurnRound(chaser->Owner(), runner.Position());
  Owner().SetPose(runner.Position(), runner.Owner().Rotation());
  if (auto* const camera = MainCamera::Instance()) camera->Director().Unscaled = true;
  ClearView(runner.Center(), ResultCamera_->Owner().Position());
  ResultCamera_->Priority = above;
}

void AfterRunCameras::OnDestroy() {
  if (auto* const camera = MainCamera::Instance()) camera->Director().Unscaled = false;
}

}  // namespace Vantor
