/*
 * Fills the framework's event fields with the numbers that GameEventSystem gives their names.
 * Until Register has run, the fields hold 0 and cannot be told apart.
 */
#include "framework/events/core_events.h"

#include "framework/events/game_event_system.h"

namespace Ostrel::Nembra::GameCore {

void CoreEvents::Register() {
  GameEventSystem::RegisterAll({{"GainScore", &GainScore},
                                {"BeginHoldGesture", &BeginHoldGesture},
                                {"EndHoldGesture", &EndHoldGesture},
                                {"JumpPadUsed", &JumpPadUsed},
                                {"JunctionTaken", &JunctionTaken},
                                {"TapGesture", &TapGesture}});
}

}  // namespace Ostrel::Nembra::GameCore
