#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// How a touched relic should fly. Does nothing itself.
class TapToActivateRelic final : public Component {
 public:
  static void Describe(TypeBuilder<TapToActivateRelic>& type) {
    type.Field("FlightTime", &TapToActivateRelic::FlightTime).Field("OrbitSpeed", &TapToActivateRelic::OrbitSpeed);
  }
  float FlightTime = 0;  // seconds
  float OrbitSpeed = 0;  // degrees a second
};

}  // namespace Vantor
