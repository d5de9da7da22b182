#include "engine/data/register.h"
#include "framework/core/events/core_events.h"
#include "framework/core/events/game_event_system.h"
#include "framework/core/events/game_event_tallies.h"

template <>
void engine::RegisterFolder<"framework/core/events">() {
  using namespace Ostrel::Nembra::GameCore;
  // What the first scene's objects registered while they were created is not part of the game yet.
  AtStart(Moment::AfterFirstScene, GameEventSystem::DropInstance);
  AtStart(Moment::AfterFirstScene, GameEventTallies::DropInstance);
  AtStart(Moment::AfterFirstScene, CoreEvents::Register);
}
