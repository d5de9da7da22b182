/*
 * Registers the folder's boot step, widgets, scene manager, popup controller and view with the
 * engine, each under its class name.
 */
#include "engine/data/register.h"
#include "game/loot/loot_hub_main_hub_widget.h"
#include "game/loot/loot_hub_scene_manager.h"
#include "game/loot/loot_hub_view.h"

// A specialization for this folder's name, which selects it at compile time.
template <>
void engine::RegisterFolder<"game/loot">() {
  using namespace Vantor::LootHub;
  Register<InitializeLootServiceBootStep>("InitializeLootServiceBootStep");
  Register<LootableSlotWidget>("LootableSlotWidget");
  Register<LootHubMainHubWidget>("LootHubMainHubWidget");
  Register<LootHubSceneManager>("LootHubSceneManager");
  Register<LootQueuePopupController>("LootQueuePopupController");
  Register<LootQueueWidget>("LootQueueWidget");
  Register<UIViewLootHub>("UIViewLootHub");
}
