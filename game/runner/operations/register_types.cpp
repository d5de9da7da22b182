/*
 * Makes the types of this folder known to the engine by name, so that data can refer to operations
 * and their configurations. Each string repeats the name of its class or alias exactly.
 */
#include "engine/data/register.h"
#include "game/runner/operations/damage_operations.h"
#include "game/runner/operations/gesture_actions.h"
#include "game/runner/operations/perks_component.h"
#include "game/runner/runner_pawn_extension.h"

// A specialisation chosen by the folder's path, so the string in the template argument has to
// match the one used by the caller.
template <>
void engine::RegisterFolder<"game/runner/operations">() {
  using namespace Vantor;
  Register<AddCoinsModifierOperation>("AddCoinsModifierOperation");
  Register<AddCoinsModifierOperationConfiguration>("AddCoinsModifierOperationConfiguration");
  // This configuration has no "Operation" in its name, unlike its neighbours; the string follows
  // the class.
  Register<AddDamageInvincibilityModifierConfiguration>("AddDamageInvincibilityModifierConfiguration");
  Register<AddDamageInvincibilityModifierOperation>("AddDamageInvincibilityModifierOperation");
  Register<AddGestureActionModifierOperation>("AddGestureActionModifierOperation");
  Register<AddGestureActionOperationConfiguration>("AddGestureActionOperationConfiguration");
  Register<AddHealthModifierOperation>("AddHealthModifierOperation");
  Register<AddHealthModifierOperationConfiguration>("AddHealthModifierOperationConfiguration");
  // An alias of OperationWithoutEffect. Its configuration class is the template argument, which
  // makes it a type distinct from the other operations without an effect, so each can have its own
  // name here.
  Register<AddIntermittencyModifierOperation>("AddIntermittencyModifierOperation");
  Register<AddIntermittencyModifierOperationConfiguration>("AddIntermittencyModifierOperationConfiguration");
  Register<AddInvincibilityDamageModifierOperation>("AddInvincibilityDamageModifierOperation");
  Register<AddInvincibilityDamageModifierOperationConfiguration>(
      "AddInvincibilityDamageModifierOperationConfiguration");
  Register<AddTrackInvulnerabilityOperation>("AddTrackInvulnerabilityOperation");
  Register<AddTrackInvulnerabilityOperationConfiguration>("AddTrackInvulnerabilityOperationConfiguration");
  Register<ChallengeModeModifierOperation>("ChallengeModeModifierOperation");
  Register<ChallengeModeModifierOperationConfiguration>("ChallengeModeModifierOperationConfiguration");
  Register<DamageModifierOperation>("DamageModifierOperation");
  Register<DamageModifierOperationConfiguration>("DamageModifierOperationConfiguration");
  Register<DamageSettingsAsset>("DamageSettingsAsset");
  Register<DestroyObstaclesModifierOperation>("DestroyObstaclesModifierOperation");
  Register<DestroyObstaclesModifierOperationConfiguration>("DestroyObstaclesModifierOperationConfiguration");
  // Adds nothing to AddHealthModifierOperation but a type of its own to register. Its
  // configuration derives from the one for added health, so the inherited ApplyConfiguration can
  // read it.
  Register<HealthReplenisherModifierOperation>("HealthReplenisherModifierOperation");
  Register<HealthReplenisherModifierOperationConfiguration>("HealthReplenisherModifierOperationConfiguration");
  // A configuration without an operation of its own: AddGestureActionModifierOperation takes it in
  // UpdateModifier to raise an existing action by a level.
  Register<ModifyGestureActionOperationConfiguration>("ModifyGestureActionOperationConfiguration");
  Register<PawnToolDamage>("PawnToolDamage");
  // A component rather than an operation; it is in this list because its class belongs to the same
  // folder.
  Register<PerksComponent>("PerksComponent");
  Register<PoisonResistanceModifierOperation>("PoisonResistanceModifierOperation");
  Register<PoisonResistanceModifierOperationConfiguration>("PoisonResistanceModifierOperationConfiguration");
  Register<ReduceDangerModifierOperation>("ReduceDangerModifierOperation");
  Register<ReduceDangerModifierOperationConfiguration>("ReduceDangerModifierOperationConfiguration");
  Register<SpecialHealthModifierOperation>("SpecialHealthModifierOperation");
  Register<SpecialHealthModifierOperationConfiguration>("SpecialHealthModifierOperationConfiguration");
  Register<ToolDamageModifierOperation>("ToolDamageModifierOperation");
  Register<ToolDamageModifierOperationConfiguration>("ToolDamageModifierOperationConfiguration");
  // Neither this operation nor its configuration holds any data; the names are registered so that
  // old settings can still refer to them.
  Register<ToxicLoveModifierOperation>("ToxicLoveModifierOperation");
  Register<ToxicLoveModifierOperationConfiguration>("ToxicLoveModifierOperationConfiguration");
}
