#include "engine/data/register.h"
#include "game/enemies/fallback_settings_assets.h"
#include "game/enemies/game_escalation_data.h"

template <>
void engine::RegisterFolder<"game/enemies">() {
  using namespace Vantor;
  Register<FallbackSettingsAssets>("FallbackSettingsAssets");
  Register<Enemies::GameEscalationData>("GameEscalationData");
}
