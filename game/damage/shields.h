#pragma once
#include <memory>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "framework/values/game_variable.h"
#include "game/damage/damage.h"
#include "game/names.h"

namespace Vantor {

// Reduces damage before it costs hearts.
class IShield {
 public:
  virtual ~IShield() = default;
  virtual bool Modify(Damage& damage) = 0;  // returns whether the shield reduced the damage
  virtual bool IsActive() const = 0;  // inactive shields are skipped
  virtual bool HasBeenConsumed() const = 0;  // checked at each hit: a consumed shield is removed
  virtual bool Invisible() const { return false; }
  virtual void UpdateTick(float /*deltaTime*/) {}
  virtual std::string_view TypeName() const = 0;  // for the log
};

// The shields of one runner. The latest one takes a hit first.
class ShieldsState {
 public:
  void AddShield(std::shared_ptr<IShield> shield);
  void RemoveShield(const IShield& shield);  // does nothing if the shield was already removed
  void RemoveAllShields();
  void Handle(Damage& damage);  // ignores damage over time, which fills hazard meters
  void ProtectCoins();  // when a heart is lost in a way that no shield can stop, as in a hole or by poison
  void Tick(float deltaTime);  // recharges the shields

  template <class T>
  std::shared_ptr<T> TryGetShield() const {  // the oldest shield of this type, or null
    for (const auto& shield : shields_) {
      if (auto found = std::dynamic_pointer_cast<T>(shield)) return found;
    }
    return nullptr;
  }
  template <class T>
  void RemoveFirst() {  // removes the oldest shield of this type
    if (const auto found = TryGetShield<T>()) RemoveShield(*found);
  }
  std::span<const std::shared_ptr<IShield>> AllShields() const { return shields_; }

  Event<IShield&> OnShieldAdded, OnShieldRemoved;
  Event<IShield&> OnShieldHit;  // also raised if the shield is still intact

 private:
  void Ask(IShield& shield, Damage& damage);  // `shield` must outlive the call

  std::vector<std::shared_ptr<IShield>> shields_;  // oldest first
};

struct DamageLimitShieldSettings {
  int ShieldStrength = 0;  // hearts of damage that the shield absorbs
  // Another shield of the same kind adds its strength to the existing one.
  bool StackingReplenishesShieldStrength = true;
  bool StackingIncreasesMaxStrength = false;
  // Hearts for each unit of damage over time; not used, as such damage bypasses shields.
  float MeteredDamageConversion = 1;
  bool ExcessDamageShouldOverflow = false;  // damage beyond the remaining strength costs hearts
  float AutomaticRechargeRate = 0;  // hearts per second; 0: the shield is removed when it is used up
  float AutomaticRechargeCooldown = 0;  // seconds after a hit until recharging starts

  static void Describe(TypeBuilder<DamageLimitShieldSettings>& type);
};

// The same settings as a separate asset.
class DamageLimitShieldSettingsAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DamageLimitShieldSettingsAsset>& type) {
    type.Field("Data", &DamageLimitShieldSettingsAsset::Data);
  }
  DamageLimitShieldSettings Data;
};

// Absorbs a limited number of hearts.
class DamageLimitShield : public IShield {
 public:
  explicit DamageLimitShield(const DamageLimitShieldSettings& settings, bool invisible = false);

  bool Modify(Damage& damage) override;
  bool IsActive() const override { return strength_ > 0; }
  bool HasBeenConsumed() const override { return rechargeRate_ <= 0 && strength_ <= 0; }
  bool Invisible() const override { return invisible_; }
  std::string_view TypeName() const override { return "DamageLimitShield"; }
  void UpdateTick(float deltaTime) override;

  void Replenish(float amount, bool overflow);  // overflow: may exceed the maximum strength
  void IncreaseCap(float amount) { cap_ += amount; }
  void BeginCooldown();  // recharging waits anew, as after a hit

  float ShieldStrength() const { return strength_; }  // hearts; negative after a hit beyond the remaining strength
  float InitialStrength() const { return cap_; }
  float RechargeRate() const { return rechargeRate_; }
  float RechargeCooldownDuration() const { return cooldown_ * cooldownMultiplier_; }
  float CooldownRemaining() const;  // seconds; negative when the cooldown is over

 protected:
  virtual bool CanBlock(const Damage&) const { return true; }
  virtual void Absorb(Damage& damage);

  float strength_;

 private:
  float cap_, rechargeRate_, cooldown_;
  bool overflows_, invisible_;
  double cooldownBegan_ = 0;
  float cooldownMultiplier_ = 1;
  GameVariable<float>& cooldownBuff_;
};

// These shields block only one kind of damage.
class ChaserShield final : public DamageLimitShield {
 public:
  explicit ChaserShield(const DamageLimitShieldSettings& settings);  // never recharges, whatever the settings say
  std::string_view TypeName() const override { return "ChaserShield"; }

 private:
  bool CanBlock(const Damage& damage) const override { return damage.HasTag(DamageTags::ChaserTag); }
};

class EnemyShield final : public DamageLimitShield {
 public:
  using DamageLimitShield::DamageLimitShield;
  std::string_view TypeName() const override { return "EnemyShield"; }

 private:
  bool CanBlock(const Damage& damage) const override { return damage.HasTag(DamageTags::EnemyMeleeTag); }
};

class ObstacleShield final : public DamageLimitShield {
 public:
  using DamageLimitShield::DamageLimitShield;
  std::string_view TypeName() const override { return "ObstacleShield"; }

 private:
  bool CanBlock(const Damage& damage) const override { return damage.HasTag(DamageTags::ObstacleTag); }
};

class ProjectileShield final : public DamageLimitShield {
 public:
  using DamageLimitShield::DamageLimitShield;
  std::string_view TypeName() const override { return "ProjectileShield"; }

 private:
  bool CanBlock(const Damage& damage) const override { return damage.IsProjectile(); }
};

// Absorbs all damage for a number of seconds.
class TimeLimitShield final : public IShield {
 public:
  TimeLimitShield(float durationSeconds, double startTime) : duration_(durationSeconds), startTime_(startTime) {}

  bool Modify(Damage& damage) override { return std::exchange(damage.ModifiedValue, 0.f) > 0; }
  bool IsActive() const override;
  bool HasBeenConsumed() const override { return !IsActive(); }
  bool Invisible() const override { return true; }
  std::string_view TypeName() const override { return "TimeLimitShield"; }

 private:
  float duration_;
  double startTime_;  // seconds of game time
};

// Protects the coins in the coin meter. The damage still costs hearts.
class CoinDamageLimitShield final : public DamageLimitShield {
 public:
  using DamageLimitShield::DamageLimitShield;
  std::string_view TypeName() const override { return "CoinDamageLimitShield"; }

 private:
  void Absorb(Damage& damage) override;
};

}  // namespace Vantor
