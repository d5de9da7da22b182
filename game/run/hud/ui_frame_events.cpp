#include "game/run/hud/ui_frame_events.h"

#include <utility>

#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

void FrameStateSettings::Describe(TypeBuilder<FrameStateSettings>& type) {
  type.Field("FrameColor", &FrameStateSettings::FrameColor).Field("FrameFade", &FrameStateSettings::FrameFade);
}

void UI_FrameEvents::Describe(TypeBuilder<UI_FrameEvents>& type) {
  type.Field("FrameImage", &UI_FrameEvents::FrameImage_)
      .Field("FrameStateSettingsEmpty", &UI_FrameEvents::FrameStateSettingsEmpty_)
      .Field("FrameStateSettingsPoisonMax", &UI_FrameEvents::FrameStateSettingsPoisonMax_)
      .Field("FrameStateSettingsIceDamageMax", &UI_FrameEvents::FrameStateSettingsIceDamageMax_)
      .Field("FrameStateSettingsFireMax", &UI_FrameEvents::FrameStateSettingsFireMax_)
      .Field("FrameStateDamage", &UI_FrameEvents::FrameStateDamage_)
      .Field("FrameStateDeath", &UI_FrameEvents::FrameStateDeath_)
      .Field("DamageDuration", &UI_FrameEvents::DamageDuration_)
      .Field("OutsidePoisonZoneTolerance", &UI_FrameEvents::OutsidePoisonZoneTolerance_)
      .Operation("OnIsInsidePoisonZoneChanged", &UI_FrameEvents::OnIsInsidePoisonZoneChanged);
}

void UI_FrameEvents::OnUpdate() {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (runner && runner_ != runner) {
    runner_ = runner;
    runner->OnDamageTaken.Add(this, &UI_FrameEvents::OnReceiveDamage);
    runner->OnPawnDeath.Add(this, &UI_FrameEvents::OnPawnDeath);
  }
  OnIsInsidePoisonZoneChanged(std::exchange(isHurtByZone_, false));
}

void UI_FrameEvents::OnEnable() {
  isInside_ = isDamaged_ = false;
  Apply(FrameStateSettingsEmpty_);
}

void UI_FrameEvents::OnReceiveDamage(const Damage& damage) {
  if (damage.DamageOverTime()) {
    zone_ = ElementalDamageHelper::GetElement(damage);
    isHurtByZone_ = true;
  } else {
    StartRoutine(Flash());
  }
}

void UI_FrameEvents::OnPawnDeath() {
  isDead_ = true;
  StartRoutine(Flash());
}

void UI_FrameEvents::OnIsInsidePoisonZoneChanged(bool inside) {
  if (std::exchange(isInside_, inside) == inside) return;
  if (!inside) return StartRoutine(leaving_, Leave());
  ShowState();
}

Routine UI_FrameEvents::Leave() {
  co_await Seconds(OutsidePoisonZoneTolerance_);
  ShowState();
}

Routine UI_FrameEvents::Flash() {
  isDamaged_ = true;
  ShowState();
  co_await Seconds(DamageDuration_);
  isDamaged_ = false;
  ShowState();
}

void UI_FrameEvents::ShowState() {
  const FrameStateSettings& ofHit = isDead_ ? FrameStateDeath_ : FrameStateDamage_;
  Apply(isDamaged_                   ? ofHit
        : !isInside_                 ? FrameStateSettingsEmpty_
        : zone_ == HazardTypes::Ice  ? FrameStateSettingsIceDamageMax_
        : zone_ == HazardTypes::Fire ? FrameStateSettingsFireMax_
                                     : FrameStateSettingsPoisonMax_);
}

void UI_FrameEvents::Apply(const FrameStateSettings& look) {
  FrameImage_->SetColour(look.FrameColor);
  FrameImage_->OwnMaterial().Values.SetFloat("_FrameFade", look.FrameFade);
  FrameImage_->SetEnabled(look.FrameColor.A > 0);
}

}  // namespace Vantor::UI
