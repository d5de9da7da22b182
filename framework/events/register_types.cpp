#include "engine/data/register.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/events/game_event_tallies.h"
#include "framework/events/static_functions.h"

template <>
void engine::RegisterFolder<"framework/events">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  // What the first scene's objects registered while they were created is not part of the game yet.
  AtStart(Moment::AfterFirstScene, GameEventSystem::DropInstance);
  AtStart(Moment::AfterFirstScene, GameEventTallies::DropInstance);
  AtStart(Moment::AfterFirstScene, CoreEvents::Register);
  Register<TriggerFunctionAsset>("TriggerFunctionAsset");
}
