/*
 * Finds out which figure in the hub's scene was touched and opens its page. OnPointerClick tries
 * the pet, the runner and the nest in turn, and IsOn tests each by sending a ray from the camera
 * through the finger. At most one of them reacts to a touch.
 */
#include "game/hub/touched_figures.h"

#include <algorithm>

#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/interface.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/hub/exploration_controller.h"
#include "game/pets/pet_controller.h"
#include "game/runner/body/runner_pawn_body_wrapper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Hub {

using AccountLevel::AccountLevelService;
using AccountLevel::FeatureUnlockKey;

void TouchedFigures::Describe(TypeBuilder<TouchedFigures>& type) {
  type.Field("NestButton", &TouchedFigures::NestButton_).Field("OnTouched", &TouchedFigures::OnTouched_);
}

bool TouchedFigures::IsOn(const SceneObject* figure, const engine::PointerEvent& touch) {
  const Camera* const camera = Camera::Main();
  if (!figure || !camera) return false;
  // Dividing by the screen size gives a position relative to the screen: its middle becomes (0.5,
  // 0.5).
  const Ray ray = camera->View().RayThrough(touch.Position / ui->ScreenSize());
  // Tests the bounds of each mesh, not its triangles, so a near miss can count. A figure without
  // meshes is never hit.
  return std::ranges::any_of(figure->FindAllInChildren<MeshRenderer>(),
                             [&](const MeshRenderer* part) { return part->WorldBounds().EntryOf(ray).has_value(); });
}

void TouchedFigures::OnPointerClick(const engine::PointerEvent& touch) {
  const auto* const hub = ExplorationController::Instance();
  if (!hub || hub->IsStartingRun()) return;
  const auto open = [this](UI::ViewId page) {
    OnTouched_();
    Services().Resolve<UI::UIManager>().LoadView(page);
  };
  const auto* const pet = scenes->FindAny<Pets::PetController>();
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // The order settles overlaps: the pet wins over the runner. While pets are locked, a touch on
  // the pet falls through to the figures after it.
  if (pet && IsOn(&pet->Owner(), touch) && AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Pets)) {
    open(UI::ViewId::Pets);
  } else if (runner && runner->BodyWrapper() && IsOn(&runner->BodyWrapper()->Owner(), touch)) {
    open(UI::ViewId::CharacterHub);
  } else if (NestButton_->Owner().ActiveInScene() && IsOn(scenes->FindByTag("Nest"), touch)) {
    OnTouched_();
    // Goes through the button, so the nest does the same as a press on it.
    NestButton_->Click();
  }
}

}  // namespace Vantor::Hub
