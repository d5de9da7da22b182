#include "engine/data/register.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/events/game_event_tallies.h"
#include "framework/events/static_functions.h"

template <>
void engine::RegisterFolder<"framework/events">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  // Drops what objects of the first scene have registered in OnCreate: it does not belong to the game yet.
  AtStart(Moment::AfterFirstScene, GameEventSystem::DropInstance);
  AtStart(Moment::AfterFirstScene, GameEventTallies::DropInstance);
  AtStart(Moment::AfterFirstScene, CoreEvents::Register);
  Register<TriggerFunctionAsset>("TriggerFunctionAsset");
}
