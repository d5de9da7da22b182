/*
 * Turns the damage settings into game variables, and game variables into the damage of a strike.
 * OnCreate makes one variable for each setting and hangs the talents' bonus on those that are
 * strikes. Each getter reads its variable at the time of the call, rounds it down and adds the
 * tags from the settings. The variables are global, so OnDestroy has to take the bonus off again.
 */
#include "game/runner/strikes/player_damage_component.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "framework/values/global_game_values.h"

namespace Vantor {
namespace {

using Variable = GameVariable<float>;
constexpr const char *Touch = "RunnerTouchAttackDamage", *Sliding = "RunnerSlidingAttackDamage",
                     *SlamDown = "RunnerSlamDownAttackDamage", *Splash = "RunnerSlamDownSplashDamage",
                     *LaneChange = "RunnerLaneChangeAttackDamage", *SplashRadius = "RunnerSlamDownSplashRadius",
                     *FastFallDestroys = "RunnerSlamDownDestroysObstacles",
                     *SplashDestroys = "RunnerSlamDownSplashDamageDestroysObstacles";
// Only these get the bonus. The splash radius and the two switches are no damage and must not grow
// with it.
constexpr const char* Strikes[] = {Touch, Sliding, SlamDown, Splash, LaneChange};

float ValueOf(const char* variable) { return GlobalGameValues::Get<float>(variable).Value(); }

Damage Strike(const char* variable, const std::vector<std::string>& tags) {
  // Modifiers can leave fractions, which are dropped: 12.9 does 12 damage, and 0.9 does none.
  Damage damage(std::floor(ValueOf(variable)));
  damage.PopulateMetaTags(tags);
  return damage;
}

}  // namespace

void PlayerDamageComponent::Describe(TypeBuilder<PlayerDamageComponent>& type) {
  type.Field("DamageSettings", &PlayerDamageComponent::DamageSettings, "DamageData")
      .Field("pawnSettings", &PlayerDamageComponent::PawnSettings_)
      .Field("PersistentPercentMultiplier", &PlayerDamageComponent::PersistentPercentMultiplier_)
      .Field("PersistentDamageAddition", &PlayerDamageComponent::PersistentDamageAddition_)
      .Field("canDamageEnemies", &PlayerDamageComponent::CanDamageEnemies_)
      .Operation("OnPawnLaneChange", &PlayerDamageComponent::OnPawnLaneChange);
}

void PlayerDamageComponent::OnCreate() {
  // Stops here at once, because the lines below and the getters use the settings without a check.
  if (!DamageSettings) throw InvalidOperation("A PlayerDamageComponent needs its DamageSettings: " + Owner().Path());
  const PlayerDamageSettings& s = *DamageSettings;
  // Takes whole numbers, fractions and switches alike. A switch becomes 1 or 0, which is why its
  // getter tests for more than 0.
  const auto create = [](const char* name, auto base) {
    GlobalGameValues::Create<float>(name, static_cast<float>(base));
  };
  create(Touch, s.DefaultTouchDamage);
  create(Sliding, s.DefaultSlidingDamage);
  create(SlamDown, s.DefaultSlamDownDamage);
  create(Splash, s.DefaultSlamDownSplashDamage);
  create(LaneChange, s.DefaultLaneChangeDamage);
  create(SplashRadius, s.DefaultSlamDownSplashRadius);
  create(FastFallDestroys, s.DefaultFastFallDestroysObstacles);
  create(SplashDestroys, s.DefaultSlamDownSplashDestroysObstacles);

  constexpr int StaysWithTheComponent = -1;  // id of a modifier that a reset of the run's modifiers must not remove
  for (const char* const name : Strikes) {
    // The variables must exist by now. The modifier holds a bare pointer to this component and
    // reads the bonus fields when it runs, so it must not outlive the component.
    GlobalGameValues::Get<float>(name).AddModifier(std::make_shared<SimpleModifier<float>>(
        [this](float damage) { return WithBonus(damage); }, this, StaysWithTheComponent));
  }
}

void PlayerDamageComponent::OnDestroy() {
  // Removes by source, so the modifiers of others on the same variables are left alone.
  for (const char* const name : Strikes) GlobalGameValues::Get<float>(name).RemoveAllModifiersWithSource(this);
}

// The flat bonus comes first, and the percentage is taken from the sum. With +5 and 10%, a strike
// of 50 becomes 55, then gains 5.5 cut to 5, which makes 60. A strike of 3 with 10% alone would
// gain 0.3, cut to 0, and is raised by the minimum of 1 to 4.
float PlayerDamageComponent::WithBonus(float damage) const {
  if (damage <= 0) return damage;  // a mere touch stays harmless for guards
  damage += static_cast<float>(DamageIncrease);
  if (DamageIncreasePercentage <= 0) return damage;
  return damage + std::max(std::trunc(static_cast<float>(DamageIncreasePercentage) / 100 * damage), 1.0f);
}

static Routine HalfASecond() { co_await Seconds(0.5); }
// The routine does no work; that its handle is still running is the whole answer of
// DetectedEnemyWhenChangingLanes.
void PlayerDamageComponent::OnPawnLaneChange() { StartRoutine(laneChange_, HalfASecond()); }

Damage PlayerDamageComponent::GetDamage(MeleeAttackState state) const {
  switch (state) {
    case MeleeAttackState::Sliding: return GetSlidingAttackDamage();
    case MeleeAttackState::FastFalling: return GetSlamDownAttackDamage();
    case MeleeAttackState::StandingLaneChange: return GetLaneChangeAttackDamage();
    // Any state without a case of its own counts as a touch.
    default: return GetTouchAttackDamage();
  }
}

Damage PlayerDamageComponent::GetTouchAttackDamage() const { return Strike(Touch, DamageSettings->TouchDamageTags); }
Damage PlayerDamageComponent::GetSlidingAttackDamage() const {
  return Strike(Sliding, DamageSettings->SlidingDamageTags);
}
Damage PlayerDamageComponent::GetSlamDownAttackDamage() const {
  return Strike(SlamDown, DamageSettings->SlamDownDamageTags);
}
Damage PlayerDamageComponent::GetSlamDownAttackSplashDamage() const {
  return Strike(Splash, DamageSettings->SlamDownSplashDamageTags);
}
Damage PlayerDamageComponent::GetLaneChangeAttackDamage() const {
  // Has its own value, but shares the tags of a touch, so it lacks the knockback that the other
  // strikes have by default.
  return Strike(LaneChange, DamageSettings->TouchDamageTags);
}
float PlayerDamageComponent::GetSlamDownAttackRadius() const { return ValueOf(SplashRadius); }
bool PlayerDamageComponent::DoesFastFallDestroyObstacles() const { return ValueOf(FastFallDestroys) > 0; }
bool PlayerDamageComponent::DoesSlamDownSplashDestroyObstacles() const { return ValueOf(SplashDestroys) > 0; }

}  // namespace Vantor
