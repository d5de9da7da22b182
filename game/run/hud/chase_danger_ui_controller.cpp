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
  const int segments = static_cast<int>(BarSegmentColors_.size());
  const int stars = guards ? std::min(guards->DangerLevel(), segments) : 0;
  const int before = std::exchange(shown_, stars);
  if (stars == before) return;
  if (stars > 0) {  // else it fades as it was
    ChaseBarFill_->SetColour(BarSegmentColors_[stars - 1]);
    ChaseBarFill_->SetFillAmount(static_cast<float>(stars) / static_cast<float>(segments));
  }
  KillTweens(*ChaseUIFadeController_);
  FadeTo(*ChaseUIFadeController_, stars > 0 ? 1.f : 0.f, before < 0 ? 0 : FadeOutSeconds_);
}

}  // namespace Vantor::UI
