#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/component.h"
#include "framework/values/game_variable.h"
#include "game/damage/damage.h"
#include "game/names.h"
#include "game/runner/runner_pawn_status.h"

namespace Vantor {

// How hard the runner hits before powers. Damage is in hit points.
class PlayerDamageSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlayerDamageSettings>& type);

  int DefaultTouchDamage = 0;
  int DefaultSlidingDamage = 0;
  int DefaultSlamDownDamage = 0;
  int DefaultSlamDownSplashDamage = 0;  // all around the landing
  float DefaultSlamDownSplashRadius = 0;  // metres
  bool DefaultFastFallDestroysObstacles = false;
  bool DefaultSlamDownSplashDestroysObstacles = false;
  int DefaultLaneChangeDamage = 0;
  std::vector<std::string> TouchDamageTags;  // also of lane changes
  std::vector<std::string> SlidingDamageTags{"knockback"};
  std::vector<std::string> SlamDownDamageTags{"knockback"};
  std::vector<std::string> SlamDownSplashDamageTags{"knockback"};
};

// The runner's attacks, as powers and the player's talents make them.
class PlayerDamageComponent final : public Component {
 public:
  static void Describe(TypeBuilder<PlayerDamageComponent>& type);
  void OnCreate() override;

  Damage GetDamage(MeleeAttackState attack) const;  // to whom the runner meets that way
  Damage GetSlamDownAttackSplashDamage() const;
  float GetSlamDownAttackRadius() const { return slamDownSplashRadius_->Value(); }  // metres
  bool DoesFastFallDestroyObstacles() const { return slamDownDestroysObstacles_->Value() > 0; }
  bool DoesSlamDownSplashDestroyObstacles() const { return slamDownSplashDestroysObstacles_->Value() > 0; }

  int DamageIncreasePercentage = 0;  // by talents; any of it adds at least 1

 private:
  using Variable = GameVariable<float>*;
  static Damage Make(const Variable& value, const std::vector<std::string>& tags);
  Variable Attack(std::string_view name, int baseValue);

  Ref<PlayerDamageSettings> DamageSettings_;

  Variable touch_ = nullptr, sliding_ = nullptr, slamDown_ = nullptr, slamDownSplash_ = nullptr, laneChange_ = nullptr;
  Variable slamDownSplashRadius_ = nullptr;
  Variable slamDownDestroysObstacles_ = nullptr, slamDownSplashDestroysObstacles_ = nullptr;
};

}  // namespace Vantor
