// Stand-in: knows of timers only what their widget shows; no ability has one yet.
#pragma once
#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor {

// The runner's abilities that are active for a while.
class AbilityTimersScriptable final : public DataAsset {
 public:
  struct Timer {
    int Stack = 1;  // how many times it was taken
  };
  struct TimerTypeConfig {
    Ref<Sprite> IconOn, IconOff;
  };
};

}  // namespace Vantor
