#pragma once

namespace Vantor {

// How fast a hazard hurts a runner, and how well he bears it.
struct HazardProperties {
  float drainTime = 0, fillTimeHazardMeter = 0;  // seconds
  float hazardResistance = 0;
};
struct HazardObject {
  HazardProperties fire, ice, poison;
};

}  // namespace Vantor
