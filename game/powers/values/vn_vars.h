#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "framework/values/global_game_values.h"
#include "game/names.h"

namespace Vantor {

// The game variables that our code reads, held so that nobody looks them up by name while the game runs. Powers change
// them; what each run starts with stands in assets/values/game_variables.json. Null until they are fetched at the
// start.
struct VNVars {
  using Variable = GameVariable<float>*;

  // The runner's moves
  inline static constinit Variable RunnerSpeedTempBuffs = nullptr;  // metres a second on top
  inline static constinit Variable GravityScale = nullptr;  // times 9.81 m/s²
  inline static constinit Variable MaxJumpHeight = nullptr;  // metres
  inline static constinit Variable ExtraJumpCount = nullptr;  // jumps in the air
  inline static constinit Variable FallSpeed = nullptr;  // metres a second; 0 leaves the fall to gravity
  inline static constinit Variable FastFallSpeed = nullptr;  // metres a second
  inline static constinit Variable IgnoreBounceableGap = nullptr;  // above 0: such gaps do not throw the runner back

  // Its attacks
  inline static constinit Variable RunnerTouchAttackDamage = nullptr;  // hit points, as all of them
  inline static constinit Variable RunnerSlidingAttackDamage = nullptr;
  inline static constinit Variable RunnerLaneChangeAttackDamage = nullptr;
  inline static constinit Variable RunnerSlamDownAttackDamage = nullptr;
  inline static constinit Variable RunnerSlamDownSplashDamage = nullptr;
  inline static constinit Variable RunnerSlamDownSplashRadius = nullptr;  // metres
  inline static constinit Variable RunnerSlamDownDestroysObstacles = nullptr;  // above 0: yes
  inline static constinit Variable RunnerSlamDownSplashDamageDestroysObstacles = nullptr;  // above 0: yes
  inline static constinit Variable RunnerAllAttackDamageBonus = nullptr;  // on top of each attack
  inline static constinit Variable DestroyObstaclesLevel = nullptr;  // what it breaks by running into it

  // What hurts it
  inline static constinit Variable ImmunityObstacles = nullptr;  // above 0: yes
  inline static constinit Variable ImmunityCrags = nullptr;  // above 0: yes
  inline static constinit Variable AutoMovementAscendImmunity = nullptr;  // above 0: yes
  inline static constinit Variable PoisonFillMultiplier = nullptr;  // how fast the meter fills
  inline static constinit Variable IceFillMultiplier = nullptr;
  inline static constinit Variable FireFillMultiplier = nullptr;
  inline static constinit Variable PoisonDrainMultiplier = nullptr;  // how fast it empties
  inline static constinit Variable IceDrainMultiplier = nullptr;
  inline static constinit Variable FireDrainMultiplier = nullptr;
  inline static constinit Variable BonusPoisonStacks = nullptr;  // meters more until a heart is lost
  inline static constinit Variable BonusIceStacks = nullptr;
  inline static constinit Variable BonusFireStacks = nullptr;
  inline static constinit Variable UniversalAbilityCooldownMultiplier = nullptr;  // how long shields and pets rest

  // Coins
  inline static constinit Variable CoinPickupRadius = nullptr;  // metres
  inline static constinit Variable CoinPickupAcceleration = nullptr;  // metres a second, squared
  inline static constinit Variable ExtraCoinsPerSpawn = nullptr;  // coins
  inline static constinit Variable CoinDensityIndex = nullptr;  // steps towards rows with more valuable coins
  inline static constinit Variable QueuedCoinsToGive = nullptr;  // coins

  // Score
  inline static constinit Variable ScoreMultiplier = nullptr;  // of everything
  inline static constinit Variable ScoreMultiplierDistance = nullptr;  // of one kind, as all that follow
  inline static constinit Variable ScoreMultiplierCoins = nullptr;
  inline static constinit Variable ScoreMultiplierPickups = nullptr;
  inline static constinit Variable ScoreMultiplierEnemies = nullptr;
  inline static constinit Variable ScoreMultiplierPositiveElevation = nullptr;
  inline static constinit Variable ScoreMultiplierNegativeElevation = nullptr;
  inline static constinit Variable ScoreMultiplierSlideUnder = nullptr;
  inline static constinit Variable ScoreMultiplierJumpOver = nullptr;
  inline static constinit Variable ScoreMultiplierSpeed = nullptr;

  // Perks and gifts
  inline static constinit Variable PerkCardsDrawn = nullptr;  // cards dealt at once
  inline static constinit Variable MaxPerksHandSize = nullptr;  // cards
  inline static constinit Variable NumPerksSelectedAtOnce = nullptr;  // cards
  inline static constinit Variable TrackPickupEffectActivationCount = nullptr;  // how often a gift from the road works

  // Pets
  inline static constinit Variable PetDamageMultiplier = nullptr;
  inline static constinit Variable PetActiveDurationMultiplier = nullptr;
  inline static constinit Variable PetChargeFillSpeedMultiplier = nullptr;
  inline static constinit Variable PetChargeBonusFill = nullptr;  // 0 to 1
  inline static constinit Variable PetFoodPlacementChance = nullptr;  // 0 to 1, of each row of coins
  inline static constinit Variable PetFoodPickupRadius = nullptr;  // metres
  inline static constinit Variable PetFoodPickupAcceleration = nullptr;  // metres a second, squared

  static constexpr std::string_view UNKNOWN = "UNKNOWN";  // stands for none of them
  static std::vector<std::string_view> AllKeywords();  // it, and their names

  static void FetchAllVariables();  // after the authored ones were created: one that is missing is made with 0
  static void ForgetAllVariables();
};

}  // namespace Vantor
