/*
 * Polls the active runner in each frame, picks the hazard with the most stacks and drives the
 * fill, arrow, skulls, alert, colour and height of one shared meter from it. The fill image
 * doubles as the memory of the last frame, which tells whether the hazard still rises. Showing and
 * hiding goes through one fade that ignores requests while it plays. A hazard that is new on the
 * meter can also bring a note from the run's display, and a death by poison plays a last
 * animation.
 */
#include "game/run/hud/poison_meter_controller.h"

#include <cmath>

#include "engine/animation/animator.h"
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
      .Field("SkullPoison", &PoisonMeterController::SkullPoison_)
      .Field("SkullNeutral", &PoisonMeterController::SkullNeutral_)
      .Field("SkullRecover", &PoisonMeterController::SkullRecover_)
      .Field("SkullResistance", &PoisonMeterController::SkullResistance_)
      .Field("BarIndicatorResistance", &PoisonMeterController::BarIndicatorResistance_)
      .Field("MeterContainer", &PoisonMeterController::MeterContainer_)
      .Field("ArrowIndicator", &PoisonMeterController::ArrowIndicator_)
      .Field("AlertBar", &PoisonMeterController::AlertBar_)
      .Field("StackSize", &PoisonMeterController::StackSize_)
      .Field("Animator", &PoisonMeterController::Animator_)
      .Operation("UpdatePoisonContact", &PoisonMeterController::UpdatePoisonContact)
      .Operation("UpdatePoisonAlert", &PoisonMeterController::UpdatePoisonAlert)
      .Operation("UpdatePoisonResistance", &PoisonMeterController::UpdatePoisonResistance)
      .Operation("ShakeMeter", &PoisonMeterController::ShakeMeter);
}

void PoisonMeterController::OnEnable() {
  // A fade left from before would go on changing the alpha. With visible_ and the alpha both
  // reset, the next OnUpdate can fade the meter in again.
  fading_.Kill();
  visible_ = false;
  PoisonMeter_->SetAlpha(0);
}

void PoisonMeterController::OnUpdate() {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner || runner->Health().IsDead()) return;  // after a death the meter stays as it was
  // Only a change of runner gets past this, so each new one is subscribed to once and not in every
  // frame. ActiveKillAnim later reads runner_.
  if (std::exchange(runner_, runner) != runner) {
    runner->OnValidActionToBreakIcePerformed.Add(this, &PoisonMeterController::ShakeMeter);
    runner->OnDeath.Add(this, &PoisonMeterController::ActiveKillAnim);
  }
  const ElementalDamageTracker* fullest = nullptr;
  HazardTypes hazard = HazardTypes::Poison;
  for (const auto& [type, meter] : runner->PawnHealth().Meters) {
    // Meters without stacks never win, so fullest stays null when nothing affects the runner. On a
    // tie the earlier meter stays: of 0, 2 and 2 stacks the second is chosen.
    if (meter.CurrentStacks() <= (fullest ? fullest->CurrentStacks() : 0)) continue;
    fullest = &meter;
    hazard = type;
  }
  UpdateMeterVisibility(fullest != nullptr);
  const float fill = fullest ? fullest->FillPercent : 0;
  // Has to be read before the new fill is set below. From 0.4 to 0.5 the alert is on; at a steady
  // 0.5 it goes off.
  const bool rises = fill > PoisonMeterFill_->FillAmount();
  UpdatePoisonAlert(rises);
  PoisonMeterFill_->SetFillAmount(fill);
  ShowLevel();
  // Colour and height stay as they were while the meter fades out.
  if (!fullest) return;
  const bool isTest = PoisonDamageSettings_->TestHazardDebugActive;
  if (isTest) hazard = PoisonDamageSettings_->HazardToTest;
  if (std::exchange(shown_, hazard) != hazard || (rises && !isExplained_)) Explain(hazard);
  const Colour colour = isTest ? PoisonDamageSettings_->Of(hazard).MeterColor : fullest->Settings.MeterColor;
  PoisonMeterFill_->SetColour(colour);
  SkullIcon_->SetColour(colour);
  const Vec2 size = MeterContainer_->Size();
  // Only whole stacks add height: 180 for each and a maximum of 2.5 give 360.
  const float height = StackSize_ * std::floor(fullest->MaxStacks());
  if (size.y != height) MeterContainer_->SetSize({size.x, height});
}

void PoisonMeterController::ShowLevel() {
  const float fill = PoisonMeterFill_->FillAmount();
  // Measured from half height: a fill of 0.75 in a container 360 high gives 90, and 0.5 gives 0.
  ArrowIndicator_->SetAnchoredPosition({0, (fill - 0.5f) * MeterContainer_->Size().y});
  SkullPoison_->SetActive(fill > 0);
  SkullNeutral_->SetActive(fill <= 0);
  for (const auto& hidden : {SkullRecover_, SkullResistance_, BarIndicatorResistance_})
    if (hidden) hidden->SetActive(false);
}

void PoisonMeterController::UpdatePoisonAlert(bool on) {
  AlertBar_->SetActive(on);
  Animator_->SetBool("AlertState", on);
}

void PoisonMeterController::ActiveKillAnim() {
  const Damage* const reason = runner_->PawnHealth().DeathReason();
  if (!reason || (reason->DamageSource() != "PoisonHeartLoss" && reason->DamageSource() != "Poison")) return;
  fading_.Kill();  // the meter may fade out since it was full
  // Must be false as well, or the next call would return at once and leave the meter half faded.
  visible_ = false;
  UpdateMeterVisibility(true);
  Animator_->SetTrigger("Kill");
}

void PoisonMeterController::Explain(HazardTypes hazard) {
  // Set even if no note follows, or a rising hazard would ask again in each frame.
  isExplained_ = true;
  constexpr int RunsWithNote = 10;
  auto* const display = FinishedRuns() < RunsWithNote ? Owner().FindInParents<RunnerPawnHUD>() : nullptr;
  if (!display) return;
  const char* const words = hazard == HazardTypes::Ice    ? "Run_Ice"
                            : hazard == HazardTypes::Fire ? "Run_Fire"
                                                          : "Run_Poison";
  display->ShowWarning(texts->Find(words), isExplained_);
}

void PoisonMeterController::ShakeMeter() {
  const auto& ice = PoisonDamageSettings_->Of(HazardTypes::Ice);
  const auto strength = static_cast<float>(ice.ShakeMeterIntensityForValidActions);
  ShakePosition(Owner(), {strength, strength, 0}, 1);
}

void PoisonMeterController::UpdateMeterVisibility(bool visible) {
  // A request during a fade is dropped without touching visible_. OnUpdate repeats its request in
  // the next frames, so it gets through once the fade has ended.
  if (visible == visible_ || fading_.Playing()) return;
  visible_ = visible;
  fading_ = FadeTo(*PoisonMeter_, visible ? 1 : 0, 0.5f);
}

}  // namespace Vantor::UI
