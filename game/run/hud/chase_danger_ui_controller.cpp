/*
 * Drives a bar that drains with the remaining danger and fades in or out as the danger level
 * starts or ends.
 */
#include "game/run/hud/chase_danger_ui_controller.h"

#include <algorithm>
#include <utility>

#include "engine/tweens/tween.h"
#include "game/enemies/enemy_gameplay_manager.h"

namespace Vantor::UI {

void ChaseDangerUIController::Describe(TypeBuilder<ChaseDangerUIController>& type) {
  type.Field("BarSegmentColors", &ChaseDangerUIController::BarSegmentColors_)
      .Field("ChaseBarFill", &ChaseDangerUIController::ChaseBarFill_)
      .Field("ChaseUIFadeController", &ChaseDangerUIController::ChaseUIFadeController_)
      .Field("FadeOutSeconds", &ChaseDangerUIController::FadeOutSeconds_);
}

void ChaseDangerUIController::OnUpdate() {
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  const int stars = guards ? guards->DangerLevel() : 0;
  const int before = std::exchange(shown_, stars);
  // Only a rise sets the full length: after a rise to 3, DangerLeft of 1.5 fills half, and a fall
  // to 2 keeps dividing by 3, so the bar does not jump.
  if (stars > before) full_ = std::max(stars, 1);
  ChaseBarFill_->SetFillAmount(stars > 0 ? guards->DangerLeft() / static_cast<float>(full_) : 0);
  if (stars == before) return;
  const std::size_t colours = BarSegmentColors_.size();
  // Levels beyond the list use its last colour: 5 stars with 3 colours give index 2.
  if (stars > 0 && colours > 0) ChaseBarFill_->SetColour(BarSegmentColors_[std::min<std::size_t>(stars, colours) - 1]);
  KillTweens(*ChaseUIFadeController_);
  // A negative earlier count marks the first update, which sets the opacity without a fade.
  FadeTo(*ChaseUIFadeController_, stars > 0 ? 1.f : 0.f, before < 0 ? 0 : FadeOutSeconds_);
}

}  // namespace Vantor::UI
