/*
 * Registers this folder's boot step and interface components with the engine, each under a string
 * equal to its class name without the namespace, by specializing RegisterFolder for "game/level".
 */
#include "engine/data/register.h"
#include "game/level/account_level_views.h"
#include "game/level/initialize_account_level_boot_step.h"
#include "game/level/level_progression_animation.h"

template <>
void engine::RegisterFolder<"game/level">() {
  using namespace Vantor::AccountLevel;
  Register<InitializeAccountLevelBootStep>("InitializeAccountLevelBootStep");
  Register<UI_AccountLevelRewardedElement>("UI_AccountLevelRewardedElement");
  Register<UI_LevelProgression_Animation>("UI_LevelProgression_Animation");
  Register<UI_LevelUp_View>("UI_LevelUp_View");
  Register<UI_ViewAccountLevel>("UI_ViewAccountLevel");
}
