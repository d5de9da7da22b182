#include "game/run/hud/poison_meter_controller.h"

#include <cmath>

#include "engine/loop/time.h"
#include "engine/ui/text/texts.h"
#include "game/account/records/past_runs.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

void PoisonMeterController::Describe(TypeBuilder<PoisonMeterController>& type) {
  type.Field("PoisonDamageSettings", &PoisonMeterController::PoisonDamageSettings_)
      .Field("PoisonMeter", &PoisonMeterController::PoisonMeter_)
      .Field("PoisonMeterFill", &PoisonMeterController::PoisonMeterFill_)
      .Field("SkullIcon", &PoisonMeterController::SkullIcon_)
      .Field("MeterContainer", &PoisonMeterController::MeterContainer_)
      .Field("ArrowIndicator", &PoisonMeterController::ArrowIndicator_)
      .Field("AlertBar", &PoisonMeterController::AlertBar_)
      .Field("StackSize", &PoisonMeterController::StackSize_)
      .Field("PoisonIcon", &PoisonMeterController::PoisonIcon_)
      .Field("IceIcon", &PoisonMeterController::IceIcon_)
      .Field("FireIcon", &PoisonMeterController::FireIcon_);
}

void PoisonMeterController::OnEnable() {
  fading_.Kill();
  visible_ = false;
  PoisonMeter_->SetAlpha(0);
}

void PoisonMeterController::OnUpdate() {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;
  if (std::exchange(runner_, runner) != runner) {
    runner->OnValidActionToBreakIcePerformed.Add(this, &PoisonMeterController::ShakeMeter);
  }
  const ElementalDamageTracker* fullest = nullptr;
  HazardTypes hazard = HazardTypes::Poison;
  for (const auto& [type, meter] : runner->PawnHealth().Meters) {
    if (meter.CurrentStacks() <= (fullest ? fullest->CurrentStacks() : 0)) continue;
    fullest = &meter;
    hazard = type;
  }
  UpdateMeterVisibility(fullest != nullptr);
  const float fill = fullest ? fullest->FillPercent : 0;
  const bool rises = fill > PoisonMeterFill_->FillAmount();
  AlertBar_->SetActive(rises && std::fmod(Time::Now(), 0.4) < 0.2);  // blinks while the hazard builds up
  PoisonMeterFill_->SetFillAmount(fill);
  if (!fullest) return;
  const bool isTest = PoisonDamageSettings_ && PoisonDamageSettings_->TestHazardDebugActive;
  if (isTest) hazard = PoisonDamageSettings_->HazardToTest;
  if (std::exchange(shown_, hazard) != hazard || (rises && !isExplained_)) Show(hazard);
  PoisonMeterFill_->SetColour(isTest ? PoisonDamageSettings_->Of(hazard).MeterColor : fullest->Settings.MeterColor);
  const Vec2 size = MeterContainer_->Size();
  const float height = StackSize_ * fullest->MaxStacks();
  if (size.y != height) MeterContainer_->SetSize({size.x, height});
  ArrowIndicator_->SetAnchoredPosition({0, (fill - 0.5f) * height});
}

void PoisonMeterController::Show(HazardTypes hazard) {
  const bool isIce = hazard == HazardTypes::Ice, isFire = hazard == HazardTypes::Fire;
  SkullIcon_->SetSprite(isIce ? IceIcon_ : isFire ? FireIcon_ : PoisonIcon_);
  isExplained_ = true;
  constexpr int RunsWithNote = 10;
  auto* const display = FinishedRuns() < RunsWithNote ? Owner().FindInParents<RunnerPawnHUD>() : nullptr;
  if (!display) return;
  display->ShowWarning(texts->Find(isIce ? "Run_Ice" : isFire ? "Run_Fire" : "Run_Poison"), isExplained_);
}

void PoisonMeterController::ShakeMeter() {
  if (!PoisonDamageSettings_) return;
  const auto& ice = PoisonDamageSettings_->Of(HazardTypes::Ice);
  const auto strength = static_cast<float>(ice.ShakeMeterIntensityForValidActions);
  ShakePosition(Owner(), {strength, strength, 0}, 1);
}

void PoisonMeterController::UpdateMeterVisibility(bool visible) {
  if (visible == visible_ || fading_.Playing()) return;
  visible_ = visible;
  fading_ = FadeTo(*PoisonMeter_, visible ? 1 : 0, 0.5f);
}

}  // namespace Vantor::UI
