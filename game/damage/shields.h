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

// Stands between a hit and the hearts.
class IShield {
 public:
  virtual ~IShield() = default;
  virtual bool Modify(Damage& damage) = 0;  // whether it took something of the hit
  virtual bool IsActive() const = 0;  // others are passed over
  virtual bool HasBeenConsumed() const = 0;  // it leaves at the next hit
  virtual bool Invisible() const { return false; }
  virtual void UpdateTick(float /*deltaTime*/) {}
  virtual std::string_view TypeName() const = 0;  // its look and the log go by it
};

// The shields of one runner. The latest takes a hit first.
class ShieldsState {
 public:
  void AddShield(std::shared_ptr<IShield> shield);
  void RemoveShield(const IShield& shield);  // nothing when it has left already
  void RemoveAllShields();
  void Handle(Damage& damage);  // but not what fills a hazard's meter
  void Tick(float deltaTime);  // recharges them

  template <class T>
  std::shared_ptr<T> TryGetShield() const {  // the oldest of that kind
    for (const auto& shield : shields_) {
      if (auto found = std::dynamic_pointer_cast<T>(shield)) return found;
    }
    return nullptr;
  }
  template <class T>
  void RemoveFirst() {  // the same
    if (const auto found = TryGetShield<T>()) RemoveShield(*found);
  }
  std::span<const std::shared_ptr<IShield>> AllShields() const { return shields_; }

  Event<IShield&> OnShieldAdded, OnShieldRemoved;
  Event<IShield&> OnShieldHit;  // also when it holds

 private:
  std::vector<std::shared_ptr<IShield>> shields_;  // the oldest first
};

struct DamageLimitShieldSettings {
  int ShieldStrength = 0;  // hearts that it saves
  bool StackingReplenishesShieldStrength = true;  // a second one makes the first stronger
  bool StackingIncreasesMaxStrength = false;
  float MeteredDamageConversion = 1;  // hearts for what would fill a hazard's meter; such damage passes it for now
  bool ExcessDamageShouldOverflow = false;  // the hit that breaks it costs what is left over
  float AutomaticRechargeRate = 0;  // hearts a second; with 0 it is used up
  float AutomaticRechargeCooldown = 0;  // seconds from a hit until it recharges

  static void Describe(TypeBuilder<DamageLimitShieldSettings>& type);
};

// The same in a file of its own.
class DamageLimitShieldSettingsAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<DamageLimitShieldSettingsAsset>& type) {
    type.Field("Data", &DamageLimitShieldSettingsAsset::Data);
  }
  DamageLimitShieldSettings Data;
};

// Saves so many hearts.
class DamageLimitShield : public IShield {
 public:
  explicit DamageLimitShield(const DamageLimitShieldSettings& settings, bool invisible = false);

  bool Modify(Damage& damage) override;
  bool IsActive() const override { return strength_ > 0; }
  bool HasBeenConsumed() const override { return rechargeRate_ <= 0 && strength_ <= 0; }
  bool Invisible() const override { return invisible_; }
  std::string_view TypeName() const override { return "DamageLimitShield"; }
  void UpdateTick(float deltaTime) override;

  void Replenish(float amount, bool overflow);  // overflow: also above its cap
  void IncreaseCap(float amount) { cap_ += amount; }

  float ShieldStrength() const { return strength_; }  // hearts; below 0 after a hit that was too much
  float InitialStrength() const { return cap_; }
  float RechargeRate() const { return rechargeRate_; }
  float RechargeCooldownDuration() const { return cooldown_ * cooldownMultiplier_; }
  float CooldownRemaining() const;  // seconds; below 0 when it is over

 protected:
  virtual bool CanBlock(const Damage&) const { return true; }
  virtual void Absorb(Damage& damage);

  float strength_;

 private:
  void BeginCooldown();

  float cap_, rechargeRate_, cooldown_;
  bool overflows_, invisible_;
  double cooldownBegan_ = 0;
  float cooldownMultiplier_ = 1;
  GameVariable<float>& cooldownBuff_;
};

// Those that help against one kind of hit.
class ChaserShield final : public DamageLimitShield {
 public:
  using DamageLimitShield::DamageLimitShield;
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

// Saves all hearts for so many seconds.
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
  double startTime_;  // game time
};

// Saves the coins in the meter; the hearts take the hit.
class CoinDamageLimitShield final : public DamageLimitShield {
 public:
  using DamageLimitShield::DamageLimitShield;
  std::string_view TypeName() const override { return "CoinDamageLimitShield"; }

 private:
  void Absorb(Damage& damage) override;
};

}  // namespace Vantor
