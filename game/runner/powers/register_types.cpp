/*
 * Ties names and keywords to the types of this folder, so that effects can be made from data. Most
 * types go through RegisterEffect under their class name, some with a second, shorter word. The
 * ethereal effect is registered plainly and gets its keywords from MapEtherealParts, because each
 * group of words stands for a differently configured object.
 */
#include "game/powers/rows/power_effect_parsing.h"
#include "game/runner/powers/ability_timers_scriptable.h"
#include "game/runner/powers/charge_effects.h"
#include "game/runner/powers/coin_effects.h"
#include "game/runner/powers/debug_effects.h"
#include "game/runner/powers/ethereal_effects.h"
#include "game/runner/powers/guard_effects.h"
#include "game/runner/powers/health_effects.h"
#include "game/runner/powers/listen_for_gesture_effect.h"
#include "game/runner/powers/make_runner_invincible_effect.h"
#include "game/runner/powers/obstacle_effects.h"
#include "game/runner/powers/run_effects.h"
#include "game/runner/powers/shield_effects.h"
#include "game/runner/powers/sub_power_effects.h"

// Several words for one effect, all without a value.
static void MapEtherealParts(std::initializer_list<std::string_view> keywords, Vantor::Powers::EtherealPartsType type) {
  // All keywords of a call share this one object, which the lambdas keep alive after the function
  // returns. Sharing works because Activate is const and the state of an activation lives in its
  // own instance data.
  const auto effect = std::make_shared<Vantor::Powers::EnableEtherealPartsEffect>(type);
  for (const std::string_view keyword : keywords) {
    Vantor::Powers::PowerEffectParsing::MapKeyword(keyword, [=](const std::string&) { return effect; });
  }
}

// The folder's path is part of this specialization's identity: a call reaches it only with exactly
// the same text.
template <>
void engine::RegisterFolder<"game/runner/powers">() {
  using namespace Vantor::Powers;
  Register<Vantor::AbilityTimersScriptable>("AbilityTimersScriptable");

  // The names are written out, so renaming a class does not change what data has to say as long as
  // the text here stays.
  RegisterEffect<ActivateSubPowerEffect>("ActivateSubPowerEffect");
  RegisterEffect<ListenForGestureEffect>("ListenForGestureEffect");
  RegisterEffect<DecreaseChargesOnTriggerEffect>("DecreaseChargesOnTriggerEffect");

  RegisterEffect<MakeRunnerInvincibleEffect>("MakeRunnerInvincibleEffect");
  RegisterEffect<AddHeartsEffect>("AddHeartsEffect");
  RegisterEffect<HealHeartsEffect>("HealHeartsEffect");
  RegisterEffect<IncreasePawnMaxHealthEffect>("IncreasePawnMaxHealthEffect");
  RegisterEffect<DamageRunnerEffect>("DamageRunnerEffect");

  RegisterEffect<AddChaserShieldEffect>("AddChaserShieldEffect");
  // The second word drops "Add" as well as "Effect": "AddDamageLimitShieldEffect" is also
  // "DamageLimitShield".
  RegisterEffect<AddDamageLimitShieldEffect>("AddDamageLimitShieldEffect", "DamageLimitShield");
  RegisterEffect<AddCoinDamageLimitShieldEffect>("AddCoinDamageLimitShieldEffect", "CoinDamageLimitShield");
  RegisterEffect<AddEnemyShieldEffect>("AddEnemyShieldEffect", "EnemyShield");
  RegisterEffect<AddObstacleShieldEffect>("AddObstacleShieldEffect", "ObstacleShield");
  RegisterEffect<AddProjectileShieldEffect>("AddProjectileShieldEffect", "ProjectileShield");

  RegisterEffect<SetRunSpeedEffect>("SetRunSpeedEffect");
  RegisterEffect<AddScoreEffect>("AddScoreEffect");
  RegisterEffect<RaiseCombatDangerStarLevelEffect>("RaiseCombatDangerStarLevelEffect");
  RegisterEffect<SetCombatDangerStarLevelEffect>("SetCombatDangerStarLevelEffect");
  RegisterEffect<GiveCoinsEffect>("GiveCoinsEffect");
  RegisterEffect<GiveCoinMeterFillEffect>("GiveCoinMeterFillEffect");

  RegisterEffect<EnableHazardsToCoinsEffect>("EnableHazardsToCoinsEffect");
  RegisterEffect<SpendChargeEffect>("SpendChargeEffect");
  RegisterEffect<SetChargesEffect>("SetChargesEffect");
  RegisterEffect<DoubleJumpSpendsChargeEffect>("DoubleJumpSpendsChargeEffect");
  RegisterEffect<SlamDownSpendsChargeEffect>("SlamDownSpendsChargeEffect");
  RegisterEffect<IncreaseAllPowerChargesEffect>("IncreaseAllPowerChargesEffect");
  RegisterEffect<AddJumpChargesEffect>("AddJumpChargesEffect");

  RegisterEffect<DestroyEnemiesEffect>("DestroyEnemiesEffect");
  RegisterEffect<TurnEnemiesToGoldEffect>("TurnEnemiesToGoldEffect");
  // AssignFormula is not virtual, so the concrete type matters here. Called through
  // DestroyEnemiesEffect, it would take a pickup's name such as "Power_Pickup_Heart" for a
  // distance formula.
  RegisterEffect<TurnEnemiesToPickupsEffect>("TurnEnemiesToPickupsEffect");
  RegisterEffect<DestroyObstaclesEffect>("DestroyObstaclesEffect");
  RegisterEffect<EnableObstacleBreakPerkEffect>("EnableObstacleBreakPerkEffect");
  Register<EnableEtherealPartsEffect>("EnableEtherealPartsEffect");
  // These words need objects of their own, as an effect made by the default constructor has the
  // type All.
  MapEtherealParts({"EtherealBridge", "EtherealBridges", "SpikeProtection"}, EtherealPartsType::OnlyBridges);
  MapEtherealParts({"EtherealRamp", "EtherealRamps", "Ramps"}, EtherealPartsType::OnlyRamps);

  RegisterEffect<DebugPrintEffect>("DebugPrintEffect");
  RegisterEffect<DebugPrintValueEffect>("DebugPrintValueEffect");
}
