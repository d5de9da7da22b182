/*
 * Turns a table of speed brackets into the acceleration of a run and describes the table's fields
 * to the data system. The force method asks GetBracketIndex for the bracket of the current speed
 * and spreads that bracket's gain evenly over its seconds. CheckContent complains about brackets
 * out of order, because the lookup relies on their order.
 */
#include "game/track/runner/acceleration_settings.h"

#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

void AccelerationSettings::AccelerationBracket::Describe(TypeBuilder<AccelerationBracket>& type) {
  type.Field("SpeedPercentile", &AccelerationBracket::SpeedPercentile)
      .Field("SecondsToNextBracket", &AccelerationBracket::SecondsToNextBracket);
}

void AccelerationSettings::Describe(TypeBuilder<AccelerationSettings>& type) {
  type.Field("StartingSpeed", &AccelerationSettings::StartingSpeed, "MinSpeed")
      .Field("FinalSpeed", &AccelerationSettings::FinalSpeed, "MaxSpeed")
      .Field("AccelerationBrackets", &AccelerationSettings::AccelerationBrackets);
}

int AccelerationSettings::GetBracketIndex(float currentSpeed) const {
  // A final speed of 0 would divide by zero, so the share is then 0; a negative speed counts as
  // standing still.
  const float share = FinalSpeed == 0 ? 0 : std::max(currentSpeed / FinalSpeed, 0.f);
  if (share >= 1) return -1;
  // Going down from the last bracket, the first hit is the highest start already reached. With
  // starts 0, 0.5 and 0.8 and a final speed of 20, a speed of 12 gives 0.6 and thus index 1.
  for (int i = MaxBracket() - 1; i >= 0; --i) {
    if (AccelerationBrackets[i].SpeedPercentile <= share) return i;
  }
  // Below the first start the first bracket applies, so a slow runner still accelerates.
  return AccelerationBrackets.empty() ? -1 : 0;
}

float AccelerationSettings::GetAccelerationForceMetersPerSecondSquared(float currentBaseSpeed) const {
  const int index = GetBracketIndex(currentBaseSpeed);
  if (index < 0) return 0;
  const AccelerationBracket& bracket = AccelerationBrackets[index];
  if (bracket.SecondsToNextBracket == 0) return 0;
  // The last bracket ends at the full final speed. From 0.5 to 0.8 in 3 seconds, at a final speed
  // of 20, gives 0.3 * 20 / 3 = 2.
  const float end = index + 1 < MaxBracket() ? AccelerationBrackets[index + 1].SpeedPercentile : 1;
  return (end - bracket.SpeedPercentile) * FinalSpeed / bracket.SecondsToNextBracket;
}

void AccelerationSettingsAsset::Describe(TypeBuilder<AccelerationSettingsAsset>& type) {
  type.Field("Settings", &AccelerationSettingsAsset::Settings_);
}

void AccelerationSettingsAsset::CheckContent(const Reader& reader) const {
  if (Settings_.FinalSpeed < Settings_.StartingSpeed) reader.Complain("the final speed is below the first one");
  const auto begin = &AccelerationSettings::AccelerationBracket::SpeedPercentile;
  if (!std::ranges::is_sorted(Settings_.AccelerationBrackets, {}, begin)) {
    reader.Complain("the brackets must begin with the slowest");
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
