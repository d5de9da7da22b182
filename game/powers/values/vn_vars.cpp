#include "game/powers/values/vn_vars.h"

namespace Vantor {

static constexpr std::pair<std::string_view, VNVars::Variable*> all[] = {
    {"RunnerSpeedTempBuffs", &VNVars::RunnerSpeedTempBuffs},
    {"RunnerTouchAttackDamage", &VNVars::RunnerTouchAttackDamage},
    {"RunnerSlidingAttackDamage", &VNVars::RunnerSlidingAttackDamage},
    {"GravityScale", &VNVars::GravityScale},
    {"MaxJumpHeight", &VNVars::MaxJumpHeight},
    {"ExtraJumpCount", &VNVars::ExtraJumpCount},
    {"FallSpeed", &VNVars::FallSpeed},
    {"FastFallSpeed", &VNVars::FastFallSpeed},
    {"ExtraCoinsPerSpawn", &VNVars::ExtraCoinsPerSpawn},
    {"CoinPickupAcceleration", &VNVars::CoinPickupAcceleration},
    {"CoinPickupRadius", &VNVars::CoinPickupRadius},
    {"ScoreMultiplier", &VNVars::ScoreMultiplier},
    {"UniversalAbilityCooldownMultiplier", &VNVars::UniversalAbilityCooldownMultiplier},
    {"PetDamageMultiplier", &VNVars::PetDamageMultiplier},
    {"QueuedCoinsToGive", &VNVars::QueuedCoinsToGive},
    {"ScoreMultiplierDistance", &VNVars::ScoreMultiplierDistance},
    {"ScoreMultiplierCoins", &VNVars::ScoreMultiplierCoins},
    {"ScoreMultiplierPickups", &VNVars::ScoreMultiplierPickups},
    {"ScoreMultiplierEnemies", &VNVars::ScoreMultiplierEnemies},
    {"ImmunityObstacles", &VNVars::ImmunityObstacles},
    {"ImmunityCrags", &VNVars::ImmunityCrags},
    {"PoisonFillMultiplier", &VNVars::PoisonFillMultiplier},
    {"IceFillMultiplier", &VNVars::IceFillMultiplier},
    {"PoisonDrainMultiplier", &VNVars::PoisonDrainMultiplier},
    {"IceDrainMultiplier", &VNVars::IceDrainMultiplier},
    {"RunnerSlamDownAttackDamage", &VNVars::RunnerSlamDownAttackDamage},
    {"RunnerSlamDownDestroysObstacles", &VNVars::RunnerSlamDownDestroysObstacles},
    {"RunnerSlamDownSplashRadius", &VNVars::RunnerSlamDownSplashRadius},
    {"RunnerSlamDownSplashDamage", &VNVars::RunnerSlamDownSplashDamage},
    {"RunnerSlamDownSplashDamageDestroysObstacles", &VNVars::RunnerSlamDownSplashDamageDestroysObstacles},
    {"RunnerLaneChangeAttackDamage", &VNVars::RunnerLaneChangeAttackDamage},
    {"BonusPoisonStacks", &VNVars::BonusPoisonStacks},
    {"BonusIceStacks", &VNVars::BonusIceStacks},
    {"BonusFireStacks", &VNVars::BonusFireStacks},
    {"FireFillMultiplier", &VNVars::FireFillMultiplier},
    {"FireDrainMultiplier", &VNVars::FireDrainMultiplier},
    {"MaxPerksHandSize", &VNVars::MaxPerksHandSize},
    {"PerkCardsDrawn", &VNVars::PerkCardsDrawn},
    {"NumPerksSelectedAtOnce", &VNVars::NumPerksSelectedAtOnce},
    {"TrackPickupEffectActivationCount", &VNVars::TrackPickupEffectActivationCount},
    {"PetChargeBonusFill", &VNVars::PetChargeBonusFill},
    {"RunnerAllAttackDamageBonus", &VNVars::RunnerAllAttackDamageBonus},
    {"DestroyObstaclesLevel", &VNVars::DestroyObstaclesLevel},
    {"CoinDensityIndex", &VNVars::CoinDensityIndex},
    {"PetFoodPlacementChance", &VNVars::PetFoodPlacementChance},
    {"AutoMovementAscendImmunity", &VNVars::AutoMovementAscendImmunity},
    {"ScoreMultiplierPositiveElevation", &VNVars::ScoreMultiplierPositiveElevation},
    {"ScoreMultiplierNegativeElevation", &VNVars::ScoreMultiplierNegativeElevation},
    {"ScoreMultiplierSlideUnder", &VNVars::ScoreMultiplierSlideUnder},
    {"ScoreMultiplierJumpOver", &VNVars::ScoreMultiplierJumpOver},
    {"ScoreMultiplierSpeed", &VNVars::ScoreMultiplierSpeed},
    {"PetFoodPickupRadius", &VNVars::PetFoodPickupRadius},
    {"PetFoodPickupAcceleration", &VNVars::PetFoodPickupAcceleration},
    {"PetActiveDurationMultiplier", &VNVars::PetActiveDurationMultiplier},
    {"PetChargeFillSpeedMultiplier", &VNVars::PetChargeFillSpeedMultiplier},
    {"IgnoreBounceableGap", &VNVars::IgnoreBounceableGap},
    {"DangerForLostHeart", &VNVars::DangerForLostHeart},
};

std::vector<std::string_view> VNVars::AllKeywords() {
  std::vector<std::string_view> keywords{UNKNOWN};
  for (const auto& [name, variable] : all) keywords.push_back(name);
  return keywords;
}

void VNVars::FetchAllVariables() {
  for (const auto& [name, variable] : all) *variable = &GlobalGameValues::Get<float>(name);
}
void VNVars::ForgetAllVariables() {
  for (const auto& [name, variable] : all) *variable = nullptr;
}

}  // namespace Vantor
