/*
 * Registers the folder's two data asset classes with the engine under their class names.
 */
#include "engine/data/register.h"
#include "game/enemies/game_escalation_data.h"

template <>
void engine::RegisterFolder<"game/enemies">() {
  Register<Vantor::Enemies::ChaserEnemySettingsAsset>("ChaserEnemySettingsAsset");
  Register<Vantor::Enemies::GameEscalationData>("GameEscalationData");
}
