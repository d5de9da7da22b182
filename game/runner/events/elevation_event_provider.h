#pragma once
#include "framework/events/event_provider_locator.h"
#include "framework/events/game_event_data.h"
#include "game/game_events.h"

namespace Vantor {

// Metres of height of the ground under the runner, in this run.
struct ElevationEventArgs final : IGameEventData {
  float CurrentElevation = 0, HighestElevation = 0, LowestElevation = 0;
  float ElevationDelta = 0;  // change since the last report
  float TotalElevationClimbed = 0, TotalElevationDescended = 0;  // TotalElevationDescended is 0 or negative

  int EventID() const override { return GameEvents::ElevationChanged; }
};

// The values of ElevationEventArgs as six numbers, for listeners that take any event's values.
struct ElevationEventData final : IGameEventData {
  ElevationEventData(float elevationChange, float currentElevation, float min, float max, float ascendedTotal,
                     float descendedTotal)
      : ElevationChange(elevationChange),
        Elevation(currentElevation),
        LowestElevation(min),
        HighestElevation(max),
        TotalAscended(ascendedTotal),
        TotalDescended(descendedTotal) {}
  int EventID() const override { return GameEvents::ElevationChanged; }
  float ValueChange() const { return ElevationChange; }
  float CurrentValue() const { return Elevation; }
  EventArguments RawData() const {
    return {ElevationChange, Elevation, LowestElevation, HighestElevation, TotalAscended, TotalDescended};
  }

  const float ElevationChange, Elevation, LowestElevation, HighestElevation, TotalAscended, TotalDescended;  // metres
};

// Adds up the heights that the runner reports, and passes on the sums as a game event.
class ElevationEventProvider final : public EventProvider {
 public:
  void ElevationChanged(float currentElevation);
  void Reset() override { now_ = {}; }
  const ElevationEventArgs& Now() const { return now_; }

 private:
  ElevationEventArgs now_;
};

}  // namespace Vantor
