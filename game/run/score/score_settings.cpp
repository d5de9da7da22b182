/*
 * Finds the multiplier for a distance by walking the sorted entries and keeping the last one
 * reached.
 */
#include "game/run/score/score_settings.h"

namespace Vantor {

float ScoreSettings::GetDistanceMultiplier(float distance) const {
  float multiplier = 0;
  for (const DistanceMultiplierSettings& from : DistanceMultiplierSettings_) {
    // The early exit needs the rising order. With entries at 0 and 500, a distance of 500 takes
    // the second.
    if (distance < from.Distance) break;
    multiplier = from.Multiplier;
  }
  return multiplier;
}

}  // namespace Vantor
