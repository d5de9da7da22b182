/*
 * Runs a hit through a runner's shields, newest first, so that each active one can lower
 * Damage::ModifiedValue before the rest costs hearts. Handle and ProtectCoins both go through Ask,
 * which calls Modify, raises OnShieldHit if that returned true and drops the shield once it is
 * consumed. The strength-based shields share DamageLimitShield::Modify and differ in the CanBlock
 * and Absorb that it calls. Recharging happens in Tick, but the cooldown before it is measured
 * against Time::Now.
 */
#include "game/damage/shields.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/coin_meter.h"

namespace Vantor {

void ShieldsState::AddShield(std::shared_ptr<IShield> shield) {
  // Taken before the move, which leaves `shield` null.
  IShield& added = *shield;
  shields_.push_back(std::move(shield));
  OnShieldAdded(added);
}

void ShieldsState::RemoveShield(const IShield& shield) {
  const auto found = std::ranges::find(shields_, &shield, &std::shared_ptr<IShield>::get);
  if (found == shields_.end()) return;
  // This copy of the pointer keeps the shield alive after the erase, so listeners get a valid
  // object.
  const auto removed = *found;
  shields_.erase(found);
  OnShieldRemoved(*removed);
}

void ShieldsState::RemoveAllShields() {
  // The list is emptied before the first listener is called, so a shield that a listener adds
  // meanwhile stays.
  for (const auto& shield : std::exchange(shields_, {})) OnShieldRemoved(*shield);
}

void ShieldsState::Handle(Damage& damage) {
  // Damage over time arrives every frame and would use up a shield at once; the hazard meter takes it.
  if (damage.DamageOverTime()) return;
  const auto shields = shields_;  // a copy, because listeners add and remove shields
  // The loop goes on when the damage has reached 0, so older active shields still restart their
  // cooldown in Modify.
  for (auto shield = shields.rbegin(); shield != shields.rend(); ++shield) Ask(**shield, damage);
}

void ShieldsState::ProtectCoins() {
  // Stands for the heart that is already lost. What remains of it is dropped; only the strength of
  // the oldest coin shield and the coin meter change.
  Damage heart(1);
  if (const auto shield = TryGetShield<CoinDamageLimitShield>()) Ask(*shield, heart);
}

void ShieldsState::Ask(IShield& shield, Damage& damage) {
  if (shield.IsActive()) {
    Log(Format("Shield is handling damage dmg:{0} dmgf:{1}, shield type: '{2}'", damage.ModifiedValue,
               damage.ModifiedValue, shield.TypeName()));
    if (shield.Modify(damage)) OnShieldHit(shield);
    Log(Format("After shield: damage dmg:{0} dmgf:{1}, shield type: '{2}'", damage.ModifiedValue, damage.ModifiedValue,
               shield.TypeName()));
  }
  // Also checked for inactive shields: a TimeLimitShield whose time is over stays in the list
  // until the next hit and is removed here.
  if (!shield.HasBeenConsumed()) return;
  RemoveShield(shield);
  Log(Format("Shield is removed: '{0}'", shield.TypeName()));
}

void ShieldsState::Tick(float deltaTime) {
  // Iterates over the list itself, so an UpdateTick must not add or remove shields.
  for (const auto& shield : shields_) shield->UpdateTick(deltaTime);
}

void DamageLimitShieldSettings::Describe(TypeBuilder<DamageLimitShieldSettings>& type) {
  using Self = DamageLimitShieldSettings;
  type.Field("ShieldStrength", &Self::ShieldStrength)
      .Field("StackingReplenishesShieldStrength", &Self::StackingReplenishesShieldStrength)
      .Field("StackingIncreasesMaxStrength", &Self::StackingIncreasesMaxStrength)
      .Field("MeteredDamageConversion", &Self::MeteredDamageConversion)
      .Field("ExcessDamageShouldOverflow", &Self::ExcessDamageShouldOverflow)
      .Field("AutomaticRechargeRate", &Self::AutomaticRechargeRate)
      .Field("AutomaticRechargeCooldown", &Self::AutomaticRechargeCooldown);
}

// cap_ is initialised from strength_, which works because strength_ is declared first in the
// class.
DamageLimitShield::DamageLimitShield(const DamageLimitShieldSettings& settings, bool invisible)
    : strength_(static_cast<float>(settings.ShieldStrength)),
      cap_(strength_),
      rechargeRate_(settings.AutomaticRechargeRate),
      cooldown_(settings.AutomaticRechargeCooldown),
      overflows_(settings.ExcessDamageShouldOverflow),
      invisible_(invisible),
      cooldownBuff_(GlobalGameValues::Get<float>("UniversalAbilityCooldownMultiplier", 1)) {}

bool DamageLimitShield::Modify(Damage& damage) {
  BeginCooldown();  // hits that the shield does not block also restart the cooldown
  if (!IsActive() || !CanBlock(damage)) return false;
  // Read before Absorb, which may set the value to 0. A hit of 0 hearts thus never raises
  // OnShieldHit.
  const bool hurts = damage.ModifiedValue > 0;
  Absorb(damage);
  return hurts;
}

void DamageLimitShield::Absorb(Damage& damage) {
  Log(Format("Damage Limit Shield is reducing damage, shield has remaining strength: {0}", strength_));
  if (damage.ModifiedValue > 0) {
    const float left = damage.ModifiedValue - strength_;
    // Goes below 0 on a larger hit: strength 2 against damage 3 leaves -1, and 1 heart passes if
    // the shield overflows, otherwise none. A recharging shield must make up this deficit before
    // it is active again, which takes 2 seconds at 0.5 hearts per second.
    strength_ = -left;
    damage.ModifiedValue = overflows_ ? std::max(left, 0.0f) : 0;
  }
  Log(Format("Damage Limit Shield reduced damage, shield has remaining strength: {0}", strength_));
}

// With a rate of 0, HasBeenConsumed is true as soon as the strength is used up, so the shield is
// removed instead of waiting for a recharge.
static DamageLimitShieldSettings WithoutRecharge(DamageLimitShieldSettings settings) {
  settings.AutomaticRechargeRate = settings.AutomaticRechargeCooldown = 0;
  return settings;
}
ChaserShield::ChaserShield(const DamageLimitShieldSettings& settings) : DamageLimitShield(WithoutRecharge(settings)) {}

// Leaves ModifiedValue as it is, so older shields and the hearts still take the hit. Strength is
// spent even if there is no coin meter.
void CoinDamageLimitShield::Absorb(Damage& damage) {
  Log(Format("Damage Limit Shield is preventing coin damage, shield has remaining strength: {0}", strength_));
  if (damage.ModifiedValue > 0) {
    strength_ -= damage.ModifiedValue;
    if (auto* const meter = ServiceLocator::Find<ICoinMeter>()) meter->SetSingleUseProtection();
  }
  Log(Format("Damage Limit Shield set up coin damage protection, shield has remaining strength: {0}", strength_));
}

// When stacking should also raise the maximum, IncreaseCap has to come first: 2 plus 3 is cut to 3
// under a cap of 3, but gives 5 under a cap of 6.
void DamageLimitShield::Replenish(float amount, bool overflow) {
  strength_ += amount;
  if (!overflow) strength_ = std::min(strength_, cap_);
}

void DamageLimitShield::BeginCooldown() {
  // The multiplier is fixed for the whole cooldown; a later change of the game value counts from
  // the next one.
  cooldownMultiplier_ = cooldownBuff_.Value();
  cooldownBegan_ = Time::Now();
}

float DamageLimitShield::CooldownRemaining() const {
  return RechargeCooldownDuration() - static_cast<float>(Time::Now() - cooldownBegan_);
}

void DamageLimitShield::UpdateTick(float deltaTime) {
  // Strength above the cap, from Replenish with overflow, must leave here, or the minimum below
  // would cut it down.
  if (strength_ >= cap_ || rechargeRate_ <= 0 || CooldownRemaining() > 0) return;
  strength_ = std::min(cap_, strength_ + rechargeRate_ * deltaTime);
}

// The end is exclusive, so a duration of 0 is over at its start time.
bool TimeLimitShield::IsActive() const { return Time::Now() - startTime_ < duration_; }

}  // namespace Vantor
