#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// How a touched relic should fly. Does nothing itself.
class TapToActivateIdol final : public Component {
 public:
  static void Describe(TypeBuilder<TapToActivateIdol>& type) {
    type.Field("FlightTime", &TapToActivateIdol::FlightTime).Field("OrbitSpeed", &TapToActivateIdol::OrbitSpeed);
  }
  float FlightTime = 0;  // seconds
  float OrbitSpeed = 0;  // degrees a second
};

}  // namespace Vantor
