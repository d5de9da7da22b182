#pragma once
#include "game/runner/events/elevation_event_provider.h"
#include "game/track/planning/transitions/track_conditions.h"

namespace Ostrel::Nembra::RunnerMode {

template <>
inline constexpr const char* ServiceName<EventProviderLocator> = "EventProviderLocator";

// A condition for transitions: the height of the last ground under the runner, in metres.
class RunnerElevationCondition final : public ComparingCondition<EventProviderLocator, float> {
 public:
  using ComparingCondition::ComparingCondition;
  static void Describe(TypeBuilder<RunnerElevationCondition>& type) { DescribeAs(type, "Elevation"); }

 protected:
  std::string Subject() const override { return "RunnerElevation"; }
  float LiveValue(const EventProviderLocator& providers) const override {
    return providers.GetEventProvider<Vantor::ElevationEventProvider>().Now().CurrentElevation;
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
