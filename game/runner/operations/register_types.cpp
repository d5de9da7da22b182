#include "engine/data/register.h"
#include "game/runner/operations/gesture_actions.h"
#include "game/runner/runner_pawn_extension.h"

template <>
void engine::RegisterFolder<"game/runner/operations">() {
  using namespace Vantor;
  Register<AddCoinsModifierOperation>("AddCoinsModifierOperation");
  Register<AddCoinsModifierOperationConfiguration>("AddCoinsModifierOperationConfiguration");
  Register<AddDamageInvincibilityModifierConfiguration>("AddDamageInvincibilityModifierConfiguration");
  Register<AddDamageInvincibilityModifierOperation>("AddDamageInvincibilityModifierOperation");
  Register<AddGestureActionModifierOperation>("AddGestureActionModifierOperation");
  Register<AddGestureActionOperationConfiguration>("AddGestureActionOperationConfiguration");
  Register<AddHealthModifierOperation>("AddHealthModifierOperation");
  Register<AddHealthModifierOperationConfiguration>("AddHealthModifierOperationConfiguration");
  Register<AddTrackInvulnerabilityOperation>("AddTrackInvulnerabilityOperation");
  Register<AddTrackInvulnerabilityOperationConfiguration>("AddTrackInvulnerabilityOperationConfiguration");
  Register<ChallengeModeModifierOperation>("ChallengeModeModifierOperation");
  Register<ChallengeModeModifierOperationConfiguration>("ChallengeModeModifierOperationConfiguration");
  Register<ModifyGestureActionOperationConfiguration>("ModifyGestureActionOperationConfiguration");
  Register<SpecialHealthModifierOperation>("SpecialHealthModifierOperation");
  Register<SpecialHealthModifierOperationConfiguration>("SpecialHealthModifierOperationConfiguration");
}
