#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// The speed of a run without powers. It rises evenly within each bracket.
struct AccelerationSettings {
  struct AccelerationBracket {
    float SpeedPercentile = 0;  // share of the final speed at which the bracket begins
    float SecondsToNextBracket = 0;  // seconds for the bracket; 0: the speed no longer rises

    static void Describe(TypeBuilder<AccelerationBracket>& type);
  };

  float StartingSpeed = 0;  // metres a second
  float FinalSpeed = 0;  // metres a second
  std::vector<AccelerationBracket> AccelerationBrackets;  // sorted by SpeedPercentile

  static void Describe(TypeBuilder<AccelerationSettings>& type);
  int MaxBracket() const { return static_cast<int>(AccelerationBrackets.size()); }
  int GetBracketIndex(float currentSpeed) const;  // -1 at the final speed or without brackets
  float GetAccelerationForceMetersPerSecondSquared(float currentBaseSpeed) const;
};

class AccelerationSettingsAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AccelerationSettingsAsset>& type);
  void CheckContent(const Reader& reader) const;
  const AccelerationSettings& Settings() const { return Settings_; }

 private:
  AccelerationSettings Settings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
