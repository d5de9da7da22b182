#include "game/powers/values/vn_vars.h"

namespace Vantor {

static constexpr std::pair<std::string_view, VNVars::Variable*> all[] = {
    {"RunnerSpeedTempBuffs", &VNVars::RunnerSpeedTempBuffs},
    {"GravityScale", &VNVars::GravityScale},
    {"MaxJumpHeight", &VNVars::MaxJumpHeight},
    {"ExtraJumpCount", &VNVars::ExtraJumpCount},
    {"FallSpeed", &VNVars::FallSpeed},
    {"FastFallSpeed", &VNVars::FastFallSpeed},
    {"IgnoreBounceableGap", &VNVars::IgnoreBounceableGap},
    {"RunnerTouchAttackDamage", &VNVars::RunnerTouchAttackDamage},
    {"RunnerSlidingAttackDamage", &VNVars::RunnerSlidingAttackDamage},
    {"RunnerLaneChangeAttackDamage", &VNVars::RunnerLaneChangeAttackDamage},
    {"RunnerSlamDownAttackDamage", &VNVars::RunnerSlamDownAttackDamage},
    {"RunnerSlamDownSplashDamage", &VNVars::RunnerSlamDownSplashDamage},
    {"RunnerSlamDownSplashRadius", &VNVars::RunnerSlamDownSplashRadius},
    {"RunnerSlamDownDestroysObstacles", &VNVars::RunnerSlamDownDestroysObstacles},
    {"RunnerSlamDownSplashDamageDestroysObstacles", &VNVars::RunnerSlamDownSplashDamageDestroysObstacles},
    {"RunnerAllAttackDamageBonus", &VNVars::RunnerAllAttackDamageBonus},
    {"DestroyObstaclesLevel", &VNVars::DestroyObstaclesLevel},
    {"ImmunityObstacles", &VNVars::ImmunityObstacles},
    {"ImmunityCrags", &VNVars::ImmunityCrags},
    {"AutoMovementAscendImmunity", &VNVars::AutoMovementAscendImmunity},
    {"PoisonFillMultiplier", &VNVars::PoisonFillMultiplier},
    {"IceFillMultiplier", &VNVars::IceFillMultiplier},
    {"FireFillMultiplier", &VNVars::FireFillMultiplier},
    {"PoisonDrainMultiplier", &VNVars::PoisonDrainMultiplier},
    {"IceDrainMultiplier", &VNVars::IceDrainMultiplier},
    {"FireDrainMultiplier", &VNVars::FireDrainMultiplier},
    {"BonusPoisonStacks", &VNVars::BonusPoisonStacks},
    {"BonusIceStacks", &VNVars::BonusIceStacks},
    {"BonusFireStacks", &VNVars::BonusFireStacks},
    {"UniversalAbilityCooldownMultiplier", &VNVars::UniversalAbilityCooldownMultiplier},
    {"CoinPickupRadius", &VNVars::CoinPickupRadius},
    {"CoinPickupAcceleration", &VNVars::CoinPickupAcceleration},
    {"ExtraCoinsPerSpawn", &VNVars::ExtraCoinsPerSpawn},
    {"CoinDensityIndex", &VNVars::CoinDensityIndex},
    {"QueuedCoinsToGive", &VNVars::QueuedCoinsToGive},
    {"ScoreMultiplier", &VNVars::ScoreMultiplier},
    {"ScoreMultiplierDistance", &VNVars::ScoreMultiplierDistance},
    {"ScoreMultiplierCoins", &VNVars::ScoreMultiplierCoins},
    {"ScoreMultiplierPickups", &VNVars::ScoreMultiplierPickups},
    {"ScoreMultiplierEnemies", &VNVars::ScoreMultiplierEnemies},
    {"ScoreMultiplierPositiveElevation", &VNVars::ScoreMultiplierPositiveElevation},
    {"ScoreMultiplierNegativeElevation", &VNVars::ScoreMultiplierNegativeElevation},
    {"ScoreMultiplierSlideUnder", &VNVars::ScoreMultiplierSlideUnder},
    {"ScoreMultiplierJumpOver", &VNVars::ScoreMultiplierJumpOver},
    {"ScoreMultiplierSpeed", &VNVars::ScoreMultiplierSpeed},
    {"PerkCardsDrawn", &VNVars::PerkCardsDrawn},
    {"MaxPerksHandSize", &VNVars::MaxPerksHandSize},
    {"NumPerksSelectedAtOnce", &VNVars::NumPerksSelectedAtOnce},
    {"TrackPickupEffectActivationCount", &VNVars::TrackPickupEffectActivationCount},
    {"PetDamageMultiplier", &VNVars::PetDamageMultiplier},
    {"PetActiveDurationMultiplier", &VNVars::PetActiveDurationMultiplier},
    {"PetChargeFillSpeedMultiplier", &VNVars::PetChargeFillSpeedMultiplier},
    {"PetChargeBonusFill", &VNVars::PetChargeBonusFill},
    {"PetFoodPlacementChance", &VNVars::PetFoodPlacementChance},
    {"PetFoodPickupRadius", &VNVars::PetFoodPickupRadius},
    {"PetFoodPickupAcceleration", &VNVars::PetFoodPickupAcceleration},
};

void VNVars::FetchAllVariables() {
  for (const auto& [name, variable] : all) *variable = &GlobalGameValues::Get<float>(name);
}
void VNVars::ForgetAllVariables() {
  for (const auto& [name, variable] : all) *variable = nullptr;
}

}  // namespace Vantor
