#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "framework/values/global_game_values.h"
#include "game/names.h"

namespace Vantor {

// The game variables that our code reads, cached so that none is looked up by name during a run. Powers change them;
// assets/values/game_variables.json has their values at the start of a run. All are null before FetchAllVariables.
struct VNVars {
  using Variable = GameVariable<float>*;

  // The runner's moves
  inline static constinit Variable RunnerSpeedTempBuffs = nullptr;  // m/s added to the speed
  inline static constinit Variable GravityScale = nullptr;  // factor for the usual gravity of 9.81 m/s²
  inline static constinit Variable MaxJumpHeight = nullptr;  // metres
  inline static constinit Variable ExtraJumpCount = nullptr;  // number of extra jumps in the air
  inline static constinit Variable FallSpeed = nullptr;  // metres a second; 0 leaves the fall to gravity
  inline static constinit Variable FastFallSpeed = nullptr;  // metres a second
  // Above 0: bounceable gaps do not throw the runner back.
  inline static constinit Variable IgnoreBounceableGap = nullptr;

  // The runner's attacks
  inline static constinit Variable RunnerTouchAttackDamage = nullptr;  // damage in hit points, as for all attacks
  inline static constinit Variable RunnerSlidingAttackDamage = nullptr;
  inline static constinit Variable RunnerLaneChangeAttackDamage = nullptr;
  inline static constinit Variable RunnerSlamDownAttackDamage = nullptr;
  inline static constinit Variable RunnerSlamDownSplashDamage = nullptr;
  inline static constinit Variable RunnerSlamDownSplashRadius = nullptr;  // metres
  inline static constinit Variable RunnerSlamDownDestroysObstacles = nullptr;  // above 0: yes
  inline static constinit Variable RunnerSlamDownSplashDamageDestroysObstacles = nullptr;  // above 0: yes
  inline static constinit Variable RunnerAllAttackDamageBonus = nullptr;  // added to the damage of each attack
  // Level of obstacles that the runner breaks by running into them.
  inline static constinit Variable DestroyObstaclesLevel = nullptr;

  // Damage to the runner
  inline static constinit Variable ImmunityObstacles = nullptr;  // above 0: yes
  inline static constinit Variable ImmunityCrags = nullptr;  // above 0: yes
  inline static constinit Variable AutoMovementAscendImmunity = nullptr;  // above 0: yes
  inline static constinit Variable PoisonFillMultiplier = nullptr;  // speed at which the meter fills
  inline static constinit Variable IceFillMultiplier = nullptr;
  inline static constinit Variable FireFillMultiplier = nullptr;
  inline static constinit Variable PoisonDrainMultiplier = nullptr;  // speed at which the meter empties
  inline static constinit Variable IceDrainMultiplier = nullptr;
  inline static constinit Variable FireDrainMultiplier = nullptr;
  // Number of additional full meters before the runner loses a heart.
  inline static constinit Variable BonusPoisonStacks = nullptr;
  inline static constinit Variable BonusIceStacks = nullptr;
  inline static constinit Variable BonusFireStacks = nullptr;
  // Factor for the cooldowns of shields and pets.
  inline static constinit Variable UniversalAbilityCooldownMultiplier = nullptr;

  // Coins
  inline static constinit Variable CoinPickupRadius = nullptr;  // metres
  inline static constinit Variable CoinPickupAcceleration = nullptr;  // m/s²
  inline static constinit Variable ExtraCoinsPerSpawn = nullptr;  // coins
  inline static constinit Variable CoinDensityIndex = nullptr;  // steps towards patterns with more valuable coins
  inline static constinit Variable QueuedCoinsToGive = nullptr;  // coins

  // Score
  inline static constinit Variable ScoreMultiplier = nullptr;  // factor for the whole score
  inline static constinit Variable ScoreMultiplierDistance = nullptr;  // factor for one kind of score, like all below
  inline static constinit Variable ScoreMultiplierCoins = nullptr;
  inline static constinit Variable ScoreMultiplierPickups = nullptr;
  inline static constinit Variable ScoreMultiplierEnemies = nullptr;
  inline static constinit Variable ScoreMultiplierPositiveElevation = nullptr;
  inline static constinit Variable ScoreMultiplierNegativeElevation = nullptr;
  inline static constinit Variable ScoreMultiplierSlideUnder = nullptr;
  inline static constinit Variable ScoreMultiplierJumpOver = nullptr;
  inline static constinit Variable ScoreMultiplierSpeed = nullptr;

  // Perks and gifts
  inline static constinit Variable PerkCardsDrawn = nullptr;  // number of cards dealt at once
  inline static constinit Variable MaxPerksHandSize = nullptr;  // cards
  inline static constinit Variable NumPerksSelectedAtOnce = nullptr;  // cards
  // Number of times that the effect of a gift from the road is applied.
  inline static constinit Variable TrackPickupEffectActivationCount = nullptr;

  // Pets
  inline static constinit Variable PetDamageMultiplier = nullptr;
  inline static constinit Variable PetActiveDurationMultiplier = nullptr;
  inline static constinit Variable PetChargeFillSpeedMultiplier = nullptr;
  inline static constinit Variable PetChargeBonusFill = nullptr;  // 0 to 1
  inline static constinit Variable PetFoodPlacementChance = nullptr;  // 0 to 1, for each row of coins
  inline static constinit Variable PetFoodPickupRadius = nullptr;  // metres
  inline static constinit Variable PetFoodPickupAcceleration = nullptr;  // m/s²

  // Their names
  static constexpr std::string_view UNKNOWN = "UNKNOWN";  // stands for none of the variables
  static constexpr std::string_view RUNNERSPEEDTEMPBUFFS = "RunnerSpeedTempBuffs";
  static constexpr std::string_view RUNNERTOUCHATTACKDAMAGE = "RunnerTouchAttackDamage";
  static constexpr std::string_view RUNNERSLIDINGATTACKDAMAGE = "RunnerSlidingAttackDamage";
  static constexpr std::string_view GRAVITYSCALE = "GravityScale";
  static constexpr std::string_view MAXJUMPHEIGHT = "MaxJumpHeight";
  static constexpr std::string_view EXTRAJUMPCOUNT = "ExtraJumpCount";
  static constexpr std::string_view FALLSPEED = "FallSpeed";
  static constexpr std::string_view FASTFALLSPEED = "FastFallSpeed";
  static constexpr std::string_view EXTRACOINSPERSPAWN = "ExtraCoinsPerSpawn";
  static constexpr std::string_view COINPICKUPACCELERATION = "CoinPickupAcceleration";
  static constexpr std::string_view COINPICKUPRADIUS = "CoinPickupRadius";
  static constexpr std::string_view SCOREMULTIPLIER = "ScoreMultiplier";
  static constexpr std::string_view UNIVERSALABILITYCOOLDOWNMULTIPLIER = "UniversalAbilityCooldownMultiplier";
  static constexpr std::string_view PETDAMAGEMULTIPLIER = "PetDamageMultiplier";
  static constexpr std::string_view QUEUEDCOINSTOGIVE = "QueuedCoinsToGive";
  static constexpr std::string_view SCOREMULTIPLIERDISTANCE = "ScoreMultiplierDistance";
  static constexpr std::string_view SCOREMULTIPLIERCOINS = "ScoreMultiplierCoins";
  static constexpr std::string_view SCOREMULTIPLIERPICKUPS = "ScoreMultiplierPickups";
  static constexpr std::string_view SCOREMULTIPLIERENEMIES = "ScoreMultiplierEnemies";
  static constexpr std::string_view IMMUNITYOBSTACLES = "ImmunityObstacles";
  static constexpr std::string_view IMMUNITYCRAGS = "ImmunityCrags";
  static constexpr std::string_view POISONFILLMULTIPLIER = "PoisonFillMultiplier";
  static constexpr std::string_view ICEFILLMULTIPLIER = "IceFillMultiplier";
  static constexpr std::string_view POISONDRAINMULTIPLIER = "PoisonDrainMultiplier";
  static constexpr std::string_view ICEDRAINMULTIPLIER = "IceDrainMultiplier";
  static constexpr std::string_view RUNNERSLAMDOWNATTACKDAMAGE = "RunnerSlamDownAttackDamage";
  static constexpr std::string_view RUNNERSLAMDOWNDESTROYSOBSTACLES = "RunnerSlamDownDestroysObstacles";
  static constexpr std::string_view RUNNERSLAMDOWNSPLASHRADIUS = "RunnerSlamDownSplashRadius";
  static constexpr std::string_view RUNNERSLAMDOWNSPLASHDAMAGE = "RunnerSlamDownSplashDamage";
  static constexpr std::string_view RUNNERSLAMDOWNSPLASHDAMAGEDESTROYSOBSTACLES =
      "RunnerSlamDownSplashDamageDestroysObstacles";
  static constexpr std::string_view RUNNERLANECHANGEATTACKDAMAGE = "RunnerLaneChangeAttackDamage";
  static constexpr std::string_view BONUSPOISONSTACKS = "BonusPoisonStacks";
  static constexpr std::string_view BONUSICESTACKS = "BonusIceStacks";
  static constexpr std::string_view BONUSFIRESTACKS = "BonusFireStacks";
  static constexpr std::string_view FIREFILLMULTIPLIER = "FireFillMultiplier";
  static constexpr std::string_view FIREDRAINMULTIPLIER = "FireDrainMultiplier";
  static constexpr std::string_view MAXPERKSHANDSIZE = "MaxPerksHandSize";
  static constexpr std::string_view PERKCARDSDRAWN = "PerkCardsDrawn";
  static constexpr std::string_view NUMPERKSSELECTEDATONCE = "NumPerksSelectedAtOnce";
  static constexpr std::string_view TRACKPICKUPEFFECTACTIVATIONCOUNT = "TrackPickupEffectActivationCount";
  static constexpr std::string_view PETCHARGEBONUSFILL = "PetChargeBonusFill";
  static constexpr std::string_view RUNNERALLATTACKDAMAGEBONUS = "RunnerAllAttackDamageBonus";
  static constexpr std::string_view DESTROYOBSTACLESLEVEL = "DestroyObstaclesLevel";
  static constexpr std::string_view COINDENSITYINDEX = "CoinDensityIndex";
  static constexpr std::string_view PETFOODPLACEMENTCHANCE = "PetFoodPlacementChance";
  static constexpr std::string_view AUTOMOVEMENTASCENDIMMUNITY = "AutoMovementAscendImmunity";
  static constexpr std::string_view SCOREMULTIPLIERPOSITIVEELEVATION = "ScoreMultiplierPositiveElevation";
  static constexpr std::string_view SCOREMULTIPLIERNEGATIVEELEVATION = "ScoreMultiplierNegativeElevation";
  static constexpr std::string_view SCOREMULTIPLIERSLIDEUNDER = "ScoreMultiplierSlideUnder";
  static constexpr std::string_view SCOREMULTIPLIERJUMPOVER = "ScoreMultiplierJumpOver";
  static constexpr std::string_view SCOREMULTIPLIERSPEED = "ScoreMultiplierSpeed";
  static constexpr std::string_view PETFOODPICKUPRADIUS = "PetFoodPickupRadius";
  static constexpr std::string_view PETFOODPICKUPACCELERATION = "PetFoodPickupAcceleration";
  static constexpr std::string_view PETACTIVEDURATIONMULTIPLIER = "PetActiveDurationMultiplier";
  static constexpr std::string_view PETCHARGEFILLSPEEDMULTIPLIER = "PetChargeFillSpeedMultiplier";
  static constexpr std::string_view IGNOREBOUNCEABLEGAP = "IgnoreBounceableGap";

  static std::vector<std::string_view> AllKeywords();  // UNKNOWN and the names of all variables

  // Call after the authored variables were created, because missing ones are created with 0.
  static void FetchAllVariables();
  static void ForgetAllVariables();
};

}  // namespace Vantor
