/*
 * Turns the damage settings into named game variables and makes Damage objects from their values.
 * OnCreate has to run before any getter, since it sets the pointers that they follow. Attack
 * creates the variable of one attack together with a modifier for the talents. GetDamage and
 * GetSlamDownAttackSplashDamage read the variable at the time of the call and add the tags of that
 * attack.
 */
#include "game/damage/attacks/player_damage_component.h"

#include <algorithm>
#include <cmath>

#include "framework/values/global_game_values.h"

namespace Vantor {

void PlayerDamageSettings::Describe(TypeBuilder<PlayerDamageSettings>& type) {
  type.Field("DefaultTouchDamage", &PlayerDamageSettings::DefaultTouchDamage)
      .Field("DefaultSlidingDamage", &PlayerDamageSettings::DefaultSlidingDamage)
      .Field("DefaultSlamDownDamage", &PlayerDamageSettings::DefaultSlamDownDamage)
      .Field("DefaultSlamDownSplashDamage", &PlayerDamageSettings::DefaultSlamDownSplashDamage)
      .Field("DefaultSlamDownSplashRadius", &PlayerDamageSettings::DefaultSlamDownSplashRadius)
      .Field("DefaultFastFallDestroysObstacles", &PlayerDamageSettings::DefaultFastFallDestroysObstacles)
      .Field("DefaultSlamDownSplashDestroysObstacles", &PlayerDamageSettings::DefaultSlamDownSplashDestroysObstacles)
      .Field("DefaultLaneChangeDamage", &PlayerDamageSettings::DefaultLaneChangeDamage)
      .Field("TouchDamageTags", &PlayerDamageSettings::TouchDamageTags)
      .Field("SlidingDamageTags", &PlayerDamageSettings::SlidingDamageTags)
      .Field("SlamDownDamageTags", &PlayerDamageSettings::SlamDownDamageTags)
      .Field("SlamDownSplashDamageTags", &PlayerDamageSettings::SlamDownSplashDamageTags);
}

void PlayerDamageComponent::Describe(TypeBuilder<PlayerDamageComponent>& type) {
  type.Field("DamageSettings", &PlayerDamageComponent::DamageSettings_);
}

// The talents of any runner: a new one takes the place of the former.
static constexpr char talents = 0;

void PlayerDamageComponent::OnCreate() {
  const PlayerDamageSettings& settings = *DamageSettings_;
  touch_ = Attack("RunnerTouchAttackDamage", settings.DefaultTouchDamage);
  sliding_ = Attack("RunnerSlidingAttackDamage", settings.DefaultSlidingDamage);
  slamDown_ = Attack("RunnerSlamDownAttackDamage", settings.DefaultSlamDownDamage);
  slamDownSplash_ = Attack("RunnerSlamDownSplashDamage", settings.DefaultSlamDownSplashDamage);
  laneChange_ = Attack("RunnerLaneChangeAttackDamage", settings.DefaultLaneChangeDamage);

  // For values that talents do not raise: unlike Attack, this adds no modifier.
  const auto create = [](std::string_view name, float value) { return &GlobalGameValues::Create<float>(name, value); };
  slamDownSplashRadius_ = create("RunnerSlamDownSplashRadius", settings.DefaultSlamDownSplashRadius);
  // Flags are kept as floats, true as 1 and false as 0. The getters test for more than 0.
  slamDownDestroysObstacles_ = create("RunnerSlamDownDestroysObstacles", settings.DefaultFastFallDestroysObstacles);
  slamDownSplashDestroysObstacles_ =
      create("RunnerSlamDownSplashDamageDestroysObstacles", settings.DefaultSlamDownSplashDestroysObstacles);
}

PlayerDamageComponent::Variable PlayerDamageComponent::Attack(std::string_view name, int baseValue) {
  auto& variable = GlobalGameValues::Create<float>(name, static_cast<float>(baseValue));
  // The source is the address of `talents`, which is the same for each component. So this also
  // finds the modifier of an earlier runner, which would otherwise raise the damage a second time.
  variable.RemoveAllModifiersWithSource(&talents);
  // Holds the component by Ref, because the modifier may outlive it; without a component the
  // damage stays as it is. The percentage is read when the modifier runs, so it may be set after
  // OnCreate.
  const auto increase = [component = Ref<PlayerDamageComponent>(this)](const float& damage) {
    const int percentage = component ? component->DamageIncreasePercentage : 0;
    if (percentage <= 0) return damage;
    // The increase is cut to whole points but is at least 1. For a damage of 30, 25 % give 7.5, so
    // 7 are added and 37 result; for 10, 5 % give 0.5, which becomes 1, so 11. An attack with 0
    // damage rises to 1 as well.
    return damage + std::max(1.0f, std::trunc(static_cast<float>(percentage) / 100 * damage));
  };
  variable.AddModifier(
      std::make_shared<SimpleModifier<float>>(increase, &talents, GlobalGameValues::RunnerGameLifetimeGroup));
  return &variable;
}

Damage PlayerDamageComponent::Make(const Variable& value, const std::vector<std::string>& tags) {
  // Modifiers may leave a fraction, which is dropped: 7.9 becomes 7.
  Damage damage(std::floor(value->Value()));
  for (const std::string& tag : tags) damage.AddTag(Damage::GetTagID(tag));
  return damage;
}

Damage PlayerDamageComponent::GetDamage(MeleeAttackState attack) const {
  switch (attack) {
    case MeleeAttackState::Sliding: return Make(sliding_, DamageSettings_->SlidingDamageTags);
    case MeleeAttackState::FastFalling: return Make(slamDown_, DamageSettings_->SlamDownDamageTags);
    case MeleeAttackState::StandingLaneChange: return Make(laneChange_, DamageSettings_->TouchDamageTags);
    // States without a case of their own hit like a plain touch.
    default: return Make(touch_, DamageSettings_->TouchDamageTags);
  }
}
Damage PlayerDamageComponent::GetSlamDownAttackSplashDamage() const {
  return Make(slamDownSplash_, DamageSettings_->SlamDownSplashDamageTags);
}

}  // namespace Vantor
