/*
 * Requests the pause and the input stop in the constructor and takes back in the destructor just
 * those requests that this object made.
 */
#include "tools/console/game_on_hold.h"

#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/runner/input/input_actions_instance.h"

namespace Vantor::Tools {

GameOnHold::GameOnHold() {
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) {  // samples have no time-scale manager
    time->RequestPause();
    stopsTime_ = true;
  }
  for (const auto& actions : *activeInputActions) {
    // Only collections that accepted the request are remembered. The pointers are weak, so one
    // destroyed meanwhile is skipped at the end.
    if (actions->RequestDisableActions()) switchedOff_.push_back(actions);
  }
}

GameOnHold::~GameOnHold() {
  auto* const time = ServiceLocator::Find<ITimeScaleManager>();
  if (time && stopsTime_) time->RequestUnpause();
  for (const auto& switchedOff : switchedOff_) {
    if (const auto actions = switchedOff.lock()) actions->RequestEnableActions();
  }
}

}  // namespace Vantor::Tools
