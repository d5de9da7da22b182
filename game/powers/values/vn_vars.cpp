/*
 * Connects the names of the game variables with the static pointers through which the game reads
 * them. One table holds the pairs, and the three functions below only walk it. FetchAllVariables
 * must run before a pointer is used, and again after ForgetAllVariables has cleared them. The
 * names need neither call, so AllKeywords works at any time.
 */
#include "game/powers/values/vn_vars.h"

namespace Vantor {

// Each entry holds the address of a pointer, not the pointer's value, so the table can be constant
// while the pointers change. A new variable needs its pointer and name in the header and an entry
// here. Without the entry its pointer would stay null after FetchAllVariables, and AllKeywords
// would not list its name.
static constexpr std::pair<std::string_view, VNVars::Variable*> all[] = {
    {VNVars::RUNNERSPEEDTEMPBUFFS, &VNVars::RunnerSpeedTempBuffs},
    {VNVars::RUNNERTOUCHATTACKDAMAGE, &VNVars::RunnerTouchAttackDamage},
    {VNVars::RUNNERSLIDINGATTACKDAMAGE, &VNVars::RunnerSlidingAttackDamage},
    {VNVars::GRAVITYSCALE, &VNVars::GravityScale},
    {VNVars::MAXJUMPHEIGHT, &VNVars::MaxJumpHeight},
    {VNVars::EXTRAJUMPCOUNT, &VNVars::ExtraJumpCount},
    {VNVars::FALLSPEED, &VNVars::FallSpeed},
    {VNVars::FASTFALLSPEED, &VNVars::FastFallSpeed},
    {VNVars::EXTRACOINSPERSPAWN, &VNVars::ExtraCoinsPerSpawn},
    {VNVars::COINPICKUPACCELERATION, &VNVars::CoinPickupAcceleration},
    {VNVars::COINPICKUPRADIUS, &VNVars::CoinPickupRadius},
    {VNVars::SCOREMULTIPLIER, &VNVars::ScoreMultiplier},
    {VNVars::UNIVERSALABILITYCOOLDOWNMULTIPLIER, &VNVars::UniversalAbilityCooldownMultiplier},
    {VNVars::PETDAMAGEMULTIPLIER, &VNVars::PetDamageMultiplier},
    {VNVars::QUEUEDCOINSTOGIVE, &VNVars::QueuedCoinsToGive},
    {VNVars::SCOREMULTIPLIERDISTANCE, &VNVars::ScoreMultiplierDistance},
    {VNVars::SCOREMULTIPLIERCOINS, &VNVars::ScoreMultiplierCoins},
    {VNVars::SCOREMULTIPLIERPICKUPS, &VNVars::ScoreMultiplierPickups},
    {VNVars::SCOREMULTIPLIERENEMIES, &VNVars::ScoreMultiplierEnemies},
    {VNVars::IMMUNITYOBSTACLES, &VNVars::ImmunityObstacles},
    {VNVars::IMMUNITYCRAGS, &VNVars::ImmunityCrags},
    {VNVars::POISONFILLMULTIPLIER, &VNVars::PoisonFillMultiplier},
    {VNVars::ICEFILLMULTIPLIER, &VNVars::IceFillMultiplier},
    {VNVars::POISONDRAINMULTIPLIER, &VNVars::PoisonDrainMultiplier},
    {VNVars::ICEDRAINMULTIPLIER, &VNVars::IceDrainMultiplier},
    {VNVars::RUNNERSLAMDOWNATTACKDAMAGE, &VNVars::RunnerSlamDownAttackDamage},
    {VNVars::RUNNERSLAMDOWNDESTROYSOBSTACLES, &VNVars::RunnerSlamDownDestroysObstacles},
    {VNVars::RUNNERSLAMDOWNSPLASHRADIUS, &VNVars::RunnerSlamDownSplashRadius},
    {VNVars::RUNNERSLAMDOWNSPLASHDAMAGE, &VNVars::RunnerSlamDownSplashDamage},
    {VNVars::RUNNERSLAMDOWNSPLASHDAMAGEDESTROYSOBSTACLES, &VNVars::RunnerSlamDownSplashDamageDestroysObstacles},
    {VNVars::RUNNERLANECHANGEATTACKDAMAGE, &VNVars::RunnerLaneChangeAttackDamage},
    {VNVars::BONUSPOISONSTACKS, &VNVars::BonusPoisonStacks},
    {VNVars::BONUSICESTACKS, &VNVars::BonusIceStacks},
    {VNVars::BONUSFIRESTACKS, &VNVars::BonusFireStacks},
    {VNVars::FIREFILLMULTIPLIER, &VNVars::FireFillMultiplier},
    {VNVars::FIREDRAINMULTIPLIER, &VNVars::FireDrainMultiplier},
    {VNVars::MAXPERKSHANDSIZE, &VNVars::MaxPerksHandSize},
    {VNVars::PERKCARDSDRAWN, &VNVars::PerkCardsDrawn},
    {VNVars::NUMPERKSSELECTEDATONCE, &VNVars::NumPerksSelectedAtOnce},
    {VNVars::TRACKPICKUPEFFECTACTIVATIONCOUNT, &VNVars::TrackPickupEffectActivationCount},
    {VNVars::PETCHARGEBONUSFILL, &VNVars::PetChargeBonusFill},
    {VNVars::RUNNERALLATTACKDAMAGEBONUS, &VNVars::RunnerAllAttackDamageBonus},
    {VNVars::DESTROYOBSTACLESLEVEL, &VNVars::DestroyObstaclesLevel},
    {VNVars::COINDENSITYINDEX, &VNVars::CoinDensityIndex},
    {VNVars::PETFOODPLACEMENTCHANCE, &VNVars::PetFoodPlacementChance},
    {VNVars::AUTOMOVEMENTASCENDIMMUNITY, &VNVars::AutoMovementAscendImmunity},
    {VNVars::SCOREMULTIPLIERPOSITIVEELEVATION, &VNVars::ScoreMultiplierPositiveElevation},
    {VNVars::SCOREMULTIPLIERNEGATIVEELEVATION, &VNVars::ScoreMultiplierNegativeElevation},
    {VNVars::SCOREMULTIPLIERSLIDEUNDER, &VNVars::ScoreMultiplierSlideUnder},
    {VNVars::SCOREMULTIPLIERJUMPOVER, &VNVars::ScoreMultiplierJumpOver},
    {VNVars::SCOREMULTIPLIERSPEED, &VNVars::ScoreMultiplierSpeed},
    {VNVars::PETFOODPICKUPRADIUS, &VNVars::PetFoodPickupRadius},
    {VNVars::PETFOODPICKUPACCELERATION, &VNVars::PetFoodPickupAcceleration},
    {VNVars::PETACTIVEDURATIONMULTIPLIER, &VNVars::PetActiveDurationMultiplier},
    {VNVars::PETCHARGEFILLSPEEDMULTIPLIER, &VNVars::PetChargeFillSpeedMultiplier},
    {VNVars::IGNOREBOUNCEABLEGAP, &VNVars::IgnoreBounceableGap},
};

// UNKNOWN comes first and has no entry in the table, as there is no variable behind it. The others
// follow in the order of the table. The views point to the constants of the header, so they stay
// valid for the whole program.
std::vector<std::string_view> VNVars::AllKeywords() {
  std::vector<std::string_view> keywords{UNKNOWN};
  for (const auto& [name, variable] : all) keywords.push_back(name);
  return keywords;
}

// Looks each variable up by name once and keeps its address. A later change of the variable's
// value is therefore seen through the pointer without another fetch. Calling this again simply
// overwrites the pointers.
void VNVars::FetchAllVariables() {
  for (const auto& [name, variable] : all) *variable = &GlobalGameValues::Get<float>(name);
}
// Registered to run at a reset. It clears only the cached addresses and leaves the variables
// themselves alone. Until the next fetch, code that follows one of these pointers would follow
// null.
void VNVars::ForgetAllVariables() {
  for (const auto& [name, variable] : all) *variable = nullptr;
}

}  // namespace Vantor
