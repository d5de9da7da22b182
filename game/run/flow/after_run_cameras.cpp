#include "game/run/flow/after_run_cameras.h"

#include "engine/animation/animator.h"
#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/revive/safe_ground_search_utility.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void AfterRunCameras::Describe(TypeBuilder<AfterRunCameras>& type) {
  type.Field("AroundCamera", &AfterRunCameras::AroundCamera_).Field("ResultCamera", &AfterRunCameras::ResultCamera_);
}

// Coins between the camera and the face would be as large as the runner.
static void ClearView(Vec3 from, Vec3 to) {
  ColliderRef found[32];
  for (const ColliderRef& coin : OverlapCapsule(from, to, 1.5f, found, LayerMasks::Pickups)) {
    coin->Owner().SetActive(false);
  }
}

Routine AfterRunCameras::Show(Ref<RunnerPawnExtension> runner) {
  constexpr int above = 20;  // all other cameras
  runner->TeleportToPosition(SafeGroundSearchUtility::FindSafeReviveLocation(*runner));
  if (auto* const animator = runner->Owner().FindInChildren<Animator>()) {
    animator->Unscaled = true;
    animator->Play("UI_Celebration");
  }
  Owner().SetPose(runner->Position(), runner->Rotation());
  if (auto* const camera = MainCamera::Instance()) camera->Director().Unscaled = true;
  ClearView(runner->Center(), ResultCamera_->Owner().Position());
  AroundCamera_->Priority = above;
  co_await RealSeconds(0.65);
  ResultCamera_->Priority = above + 1;
}

void AfterRunCameras::OnDestroy() {
  if (auto* const camera = MainCamera::Instance()) camera->Director().Unscaled = false;
}

}  // namespace Vantor
