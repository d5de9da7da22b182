#include "game/run/hud/ui_frame_events.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/runner/hurt/runner_pawn_health.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

void UI_FrameEvents::Describe(TypeBuilder<UI_FrameEvents>& type) {
  type.Field("FrameImage", &UI_FrameEvents::FrameImage_)
      .Field("Poison", &UI_FrameEvents::Poison_)
      .Field("Ice", &UI_FrameEvents::Ice_)
      .Field("Fire", &UI_FrameEvents::Fire_)
      .Field("Damage", &UI_FrameEvents::Damage_)
      .Field("Death", &UI_FrameEvents::Death_)
      .Field("DamageDuration", &UI_FrameEvents::DamageDuration_);
}

void UI_FrameEvents::Flash(Colour colour) {
  flash_ = colour;
  left_ = DamageDuration_;
}

Colour UI_FrameEvents::OfHazards() const {
  Colour colour{1, 1, 1, 0};
  for (const auto& [hazard, meter] : runner_->PawnHealth().Meters) {
    if (meter.FillPercent <= colour.A) continue;
    colour = hazard == HazardTypes::Poison ? Poison_ : hazard == HazardTypes::Ice ? Ice_ : Fire_;
    colour.A = std::min(meter.FillPercent, 1.f);
  }
  return colour;
}

void UI_FrameEvents::OnUpdate() {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (runner && runner_ != runner) {
    runner_ = runner;
    runner->OnDamageTaken.Add(this, [this](const Damage& damage) {
      if (damage.DamageOverTime()) return;  // the hazard's colour shows this damage already
      // A shot of ice only fills a meter. A shield that absorbs the damage leaves a value of 0.
      if (damage.ModifiedValue > 0 && ElementalDamageHelper::GetElement(damage) == HazardTypes::Hearts) Flash(Damage_);
    });
    runner->OnPawnDeath.Add(this, [this] { Flash(Death_); });
  }
  left_ -= Time::Delta();
  Colour colour = runner_ ? OfHazards() : Colour{1, 1, 1, 0};
  if (left_ > 0) colour = Lerp(colour.A > 0 ? colour : flash_.WithAlpha(0), flash_, left_ / DamageDuration_);
  FrameImage_->SetColour(colour);
  FrameImage_->SetEnabled(colour.A > 0.01f);
}

void UI_FrameEvents::OnDisable() { left_ = 0; }

}  // namespace Vantor::UI
